/*
 * Declares the banner provider that the game sees as IBannerAds. Its signals are injected and
 * handed out by reference, so that listeners subscribe to the same objects on which the private
 * handlers dispatch.
 */
#pragma once

#include "engine/injection/Inject.h"
#include "publishing/HalvoServices.h"
#include "publishing/IBannerAds.h"

namespace Orvane {

// Each promise resolves when banners are next shown or hidden; never where the publisher's side has none.
class HalvoBannerAdsProvider : public Injectable, public IBannerAds {
 public:
  BannerAdsShownSignal& bannerAdsShownSignal() override { return *bannerAdsShownSignal_; }
  BannerAdsHiddenSignal& bannerAdsHiddenSignal() override { return *bannerAdsHiddenSignal_; }
  BannerAdsWillDisplaySignal& bannerAdsWillDisplaySignal() override { return *bannerAdsWillDisplaySignal_; }
  BannerAdsClosedSignal& bannerAdsClosedSignal() override { return *bannerAdsClosedSignal_; }
  bool IsShowing() const override { return isShowingBanners_; }
  Promise<> Show() override;
  Promise<> Hide() override;
  bool IsAlignedToTop() const override;
  float GetAdHeight() const override;
  float GetAdHeightInPercentage() const override;
  bool IsActive() const override;

  // Must run before Show or Hide can have an effect, as it fetches banners_ and subscribes the
  // handlers.
  void OnInjected() override;

 private:
  void OnShown();
  void OnHidden();
  void OnWillDisplay() { bannerAdsWillDisplaySignal_->Dispatch(); }
  void OnClosed() { bannerAdsClosedSignal_->Dispatch(); }

  Inject<BannerAdsShownSignal> bannerAdsShownSignal_{this};
  Inject<BannerAdsHiddenSignal> bannerAdsHiddenSignal_{this};
  Inject<BannerAdsWillDisplaySignal> bannerAdsWillDisplaySignal_{this};
  Inject<BannerAdsClosedSignal> bannerAdsClosedSignal_{this};

  Ref<IHalvoBanners> banners_;
  // Each holds the promise for the next event of its kind and is replaced by an empty one as it
  // resolves.
  Promise<> showBannersPromise_, hideBannersPromise_;
  // Follows the shown and hidden events, not the calls to Show and Hide.
  bool isShowingBanners_ = false;
};

}  // namespace Orvane

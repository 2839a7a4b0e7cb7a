// Buttons for trying banners and full-screen ads by hand.
#pragma once

#include "publishing/PublishingSignals.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class IBannerAds;

class TovoDemo : public GameView {
 public:
  void ShowBanners();
  void HideBanners();
  void ShowInterstitial() { requestInterstitialSignal_->Dispatch(nullptr); }
  void Members(MemberList& list) override;

 private:
  Inject<IBannerAds> bannersAds_{this};
  Inject<RequestInterstitialSignal> requestInterstitialSignal_{this};
};

}  // namespace Orvane

/*
 * Describes how the game shows and hides a banner, asks for its place and size, and hears of its
 * changes. Show and Hide answer with a promise, while the four signals are handed out by
 * reference, so that all who ask the same object listen to the same ones. NullBannerAds fills the
 * place where there are no banners.
 */
#pragma once

#include "engine/injection/Inject.h"
#include "engine/injection/Promise.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

// The strip of advertisement at the edge of the screen.
class IBannerAds {
 public:
  virtual ~IBannerAds() = default;
  virtual BannerAdsShownSignal& bannerAdsShownSignal() = 0;
  virtual BannerAdsHiddenSignal& bannerAdsHiddenSignal() = 0;
  virtual BannerAdsWillDisplaySignal& bannerAdsWillDisplaySignal() = 0;
  virtual BannerAdsClosedSignal& bannerAdsClosedSignal() = 0;
  virtual bool IsShowing() const = 0;
  virtual Promise<> Show() = 0;
  virtual Promise<> Hide() = 0;
  virtual bool IsAlignedToTop() const = 0;
  // In pixels, and as a part of the screen's height.
  virtual float GetAdHeight() const = 0;
  virtual float GetAdHeightInPercentage() const = 0;
  // Whether this game has banners at all.
  virtual bool IsActive() const = 0;
};

// Its promises never resolve.
class NullBannerAds : public Injectable, public IBannerAds {
 public:
  BannerAdsShownSignal& bannerAdsShownSignal() override { return *shownSignal_; }
  BannerAdsHiddenSignal& bannerAdsHiddenSignal() override { return *hiddenSignal_; }
  BannerAdsWillDisplaySignal& bannerAdsWillDisplaySignal() override { return *willDisplaySignal_; }
  BannerAdsClosedSignal& bannerAdsClosedSignal() override { return *closedSignal_; }
  bool IsShowing() const override { return true; }
  // Nothing that waits on this promise will run, so a caller should ask IsActive before making
  // other work depend on it.
  Promise<> Show() override { return {}; }
  Promise<> Hide() override { return {}; }
  bool IsAlignedToTop() const override { return false; }
  // With no height, a layout that makes room for the banner keeps its full size.
  float GetAdHeight() const override { return 0; }
  float GetAdHeightInPercentage() const override { return 0; }
  bool IsActive() const override { return false; }

 private:
  // Filled by injection, so the signal getters above can be used only after it. Nothing in this
  // class raises them.
  Inject<BannerAdsShownSignal> shownSignal_{this};
  Inject<BannerAdsHiddenSignal> hiddenSignal_{this};
  Inject<BannerAdsWillDisplaySignal> willDisplaySignal_{this};
  Inject<BannerAdsClosedSignal> closedSignal_{this};
};

}  // namespace Orvane

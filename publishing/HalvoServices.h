// The services of the publisher's side, as the game's own providers see them. HalvoMgr gives them out.
#pragma once

#include <cstdint>
#include <string>

#include "publishing/IHalvoAnalytics.h"

namespace Orvane {

// Shows something full-screen at a named moment of the game.
class IHalvoLocationManagerService {
 public:
  virtual ~IHalvoLocationManagerService() = default;
  virtual bool Setup() = 0;
  // The attributes of what is shown; 0 when nothing is.
  virtual std::int64_t Show(const std::string& location) = 0;
  virtual std::int64_t LocationStatus(const std::string& location) = 0;
  virtual bool IsLocationReady(const std::string& location) = 0;
  virtual bool IsViewVisible() const = 0;
  // All names, with commas between them.
  virtual std::string GetLocations() const = 0;
};

class IHalvoRewardedAds {
 public:
  virtual ~IHalvoRewardedAds() = default;
  virtual bool Setup() = 0;
  virtual bool ShowAd() = 0;
  virtual bool IsAdReady() = 0;
  virtual bool IsAdPlaying() const = 0;
};

// No class of this build has banners.
class IHalvoBanners {
 public:
  virtual ~IHalvoBanners() = default;
  virtual void Hide() = 0;
  virtual bool Show() = 0;
  // In pixels of a screen with 160 dots an inch.
  virtual float GetAdHeight() = 0;
  virtual bool IsBlockingViewNeeded() = 0;
  virtual bool IsActive() = 0;
  virtual bool IsAlignedToTop() = 0;
  virtual bool Setup() = 0;
};

}  // namespace Orvane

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

// Where players come from, and how far they get.
class IHalvoAppsFlyer {
 public:
  using EventParams = IAnalyticsService::EventParams;

  virtual ~IHalvoAppsFlyer() = default;
  // False when nobody is told.
  virtual bool LogEvent(const std::string& eventName, const EventParams& eventParams) = 0;
};

// When to ask the player to rate the game.
class IHalvoRateUs {
 public:
  virtual ~IHalvoRateUs() = default;
  // The player has just succeeded in something. True when it is time to ask.
  virtual bool SmallSatisfactionPointReached() = 0;
  virtual bool LargeSatisfactionPointReached() = 0;
  // Sets the points back when it is.
  virtual bool ShouldShowRateUs() = 0;
  // Leads to the shop.
  virtual void Show(bool userAction) = 0;
  virtual void NeverShow() = 0;
};

// The phone's game service. What comes of signing in and out is told by the hub.
class IHalvoSocial {
 public:
  virtual ~IHalvoSocial() = default;
  // Signs in whoever has done so before, and asks nobody.
  virtual void Init() = 0;
  virtual void Authenticate() = 0;
  virtual void SignOut() = 0;
  virtual bool ReportProgress(const std::string& achievementID, double progress) = 0;
  virtual void ResetAllAchievements() = 0;
  virtual void SetPlayerScore(const std::string& leaderboardId, std::int64_t score) = 0;
  virtual void ShowLeaderboard() = 0;
  virtual void ShowLeaderboard(const std::string& gameId) = 0;
  virtual void ShowAchievements() = 0;
  virtual bool IsAuthenticated() = 0;
  // Nobody here has one.
  virtual std::string SocialId() = 0;
};

class IHalvoShare {
 public:
  virtual ~IHalvoShare() = default;
  virtual void ShareScreenshot() = 0;
  virtual void ShareVideo(const std::string& pathToVideo) = 0;
  virtual void ShareImage(const std::string& pathToImage) = 0;
  virtual void ShareLink(const std::string& link) = 0;
  virtual void ShareAppLink() = 0;
};

}  // namespace Orvane

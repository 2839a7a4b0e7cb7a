#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Foundation.h"

namespace Orvane {

// A moment of the game at which something full-screen may be shown, such as an ad. Each name has one location
// for the whole program, so that locations are compared by their address.
class ApplicationLocation {
 public:
  using Shared = std::shared_ptr<ApplicationLocation>;

  static const Shared AppLoaded, MoreApps, MoreAppsInSeries, Terminated, SceneStart, SceneEnd, FocusGained,
      FocusLost, GameOver, LevelStart, LevelEnd, GameStart, RewardedAds, Interstitial, BannerAds,
      SceneTransitions;

  // The location of that name, a new one when there is none yet.
  static Shared NameToEvent(std::string_view name);
  // All of them, in the order in which they were first named.
  static const std::vector<Shared>& Events();

  const std::string& Name() const { return name_; }
  const std::string& ToString() const { return name_; }

 private:
  explicit ApplicationLocation(std::string_view name) : name_(name) {}
  std::string name_;
};

}  // namespace Orvane

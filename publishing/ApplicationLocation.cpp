#include "publishing/ApplicationLocation.h"

#include <algorithm>

namespace Orvane {
namespace {

std::vector<ApplicationLocation::Shared>& Known() {
  static std::vector<ApplicationLocation::Shared> locations;
  return locations;
}

}  // namespace

using Location = ApplicationLocation;

// The names are the publisher's, in its spelling.
const Location::Shared Location::AppLoaded = NameToEvent("sessionStart");
const Location::Shared Location::MoreApps = NameToEvent("moreApps");
const Location::Shared Location::MoreAppsInSeries = NameToEvent("MoreAppsInSeries");
const Location::Shared Location::Terminated = NameToEvent("SessionEnded");
const Location::Shared Location::SceneStart = NameToEvent("SceneStart");
const Location::Shared Location::SceneEnd = NameToEvent("SceneEnd");
const Location::Shared Location::FocusGained = NameToEvent("FocusGained");
const Location::Shared Location::FocusLost = NameToEvent("FocusLost");
const Location::Shared Location::GameOver = NameToEvent("GameOver");
const Location::Shared Location::LevelStart = NameToEvent("LevelStart");
const Location::Shared Location::LevelEnd = NameToEvent("LevelEnd");
const Location::Shared Location::GameStart = NameToEvent("GameStart");
const Location::Shared Location::RewardedAds = NameToEvent("RewardedAds");
const Location::Shared Location::Interstitial = NameToEvent("interstitial");
const Location::Shared Location::BannerAds = NameToEvent("BannerAds");
const Location::Shared Location::SceneTransitions = NameToEvent("sceneTransitions");

Location::Shared Location::NameToEvent(std::string_view name) {
  const auto known = std::ranges::find(Known(), name, [](const Shared& location) { return location->name_; });
  if (known != Known().end()) return *known;
  return Known().emplace_back(new ApplicationLocation(name));
}

const std::vector<Location::Shared>& Location::Events() {
  return Known();
}

}  // namespace Orvane

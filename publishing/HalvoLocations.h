// Ads at the game's locations, from the game's question down to the phone.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/injection/Binder.h"
#include "engine/injection/Inject.h"
#include "publishing/HalvoServices.h"
#include "publishing/ICrashTools.h"
#include "publishing/ILocationManager.h"

namespace Orvane {

// What a location's content is, as a sum.
struct LocationMgrAttributes {
  static constexpr std::int64_t LOCATION_MGR_ATTR_NO_SOURCE = 0;
  static constexpr std::int64_t LOCATION_MGR_ATTR_SOURCE_EXIST = 1;
  static constexpr std::int64_t LOCATION_MGR_ATTR_PLAYING_MUSIC = 2;
};

// Decides who fills a location: the publisher's other games at the start of a session and on their shelf, ads
// everywhere else. Shows it, and tells the hub how that goes.
class HalvoLocationManagerService : public Object, public IHalvoLocationManagerService {
 public:
  static constexpr char SESSION_START[] = "sessionStart";
  static constexpr char MORE_APPS[] = "moreApps";
  static constexpr char PLAYER_PREFS_SESSION_KEY[] = "halvoQvpSessionNum";

  bool Setup() override;
  std::int64_t Show(const std::string& location) override;
  std::int64_t LocationStatus(const std::string& location) override;
  bool IsLocationReady(const std::string& location) override { return LocationStatus(location) != 0; }
  bool IsViewVisible() const override { return shown_; }
  std::string GetLocations() const override;

 private:
  void ReadLocations();
  // None while the session has had its start already.
  std::optional<std::int64_t> DetermineSessionStart() const;
  void OnInterstitialReady(bool isReady);
  void OnPromotionReady(bool isReady);
  void OnCrossPromotionReady(bool isReady);
  Callback<> CloseOf(const std::string& location, std::int64_t attributes);

  std::vector<std::string> interstitialLocations_;
  std::int64_t lastSessionNumber_ = 0;  // the session whose start was shown last
  bool shown_ = false;
};

// One promise for each request, and signals for all that happens.
class HalvoLocationManagerProvider : public Injectable, public ILocationManager {
 public:
  Promise<std::shared_ptr<LocationResult>> Show(const Location& location) override;
  bool IsReady(const Location& location) const override;
  bool IsViewVisible() const override;
  std::shared_ptr<IPopupHandle> Get(const Location& location) override;
  LocationLoadedSignal& locationLoadedSignal() override { return *locationLoadedSignal_; }
  LocationClosedSignal& locationClosedSignal() override { return *locationClosedSignal_; }

  void OnInjected() override;

 private:
  using Result = std::shared_ptr<LocationResult>;

  void PauseMusic(bool pause);
  void OnLoaded(std::string name, std::int64_t attributes);
  void OnClosed(std::string name, std::int64_t attributes);
  void OnShown(std::string name, std::int64_t attributes);
  void OnShownFailed(std::string name, std::int64_t attributes);
  void Settle(const Result& result);

  Inject<ICrashTools> crashTools_{this};
  Inject<PauseGameMusicSignal> pauseGameMusicSignal_{this};
  Inject<LocationLoadedSignal> locationLoadedSignal_{this};
  Inject<LocationShownSignal> locationShownSignal_{this};
  Inject<LocationClosedSignal> locationClosedSignal_{this};
  Inject<Binder> injector_{this};

  std::map<Location, Promise<Result>> locationResultPromises_;  // those that nobody has answered yet
};

}  // namespace Orvane

// What the phone is told about the course of the game. Nothing here names the player. A service that the
// build leaves out notes its events in the log instead.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "foundation/DataElement.h"
#include "publishing/IAnalyticsService.h"
#include "publishing/QvPCore.h"

namespace Orvane {

using EventParams = IAnalyticsService::EventParams;

class QvPAnalytics : public QvPService {
 public:
  // Who gets an event: the sum of some of these. Other tables of this side have other numbers.
  struct AnalyticsTargets {
    static constexpr std::int64_t ANALYTICS_TARGET_FLURRY = 0;
    static constexpr std::int64_t ANALYTICS_TARGET_QV_ANALYTICS = 1;
    static constexpr std::int64_t ANALYTICS_TARGET_DELTA_DNA = 2;
    static constexpr std::int64_t ANALYTICS_TARGET_FIREBASE = 4;
    static constexpr std::int64_t ANALYTICS_HALVO_INTERNAL_TARGETS = 1;
  };

  QvPAnalytics();

  // A timed event lasts until EndLogEvent. "internal": it is about the publisher's own services.
  void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                bool timed, bool internal);
  void EndLogEvent(const std::string& eventName, const EventParams& eventParams);
  Event<bool> OnDeltaDnaReadyEvent;

  // Nobody decides here: always false, and the response comes at the end of the frame without an answer.
  bool CallDecisionPoint(const std::string& decisionPoint, Callback<std::string> onResponse);

  // From the start of a mission to its end, the phone adds what it is to every event.
  void LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
               const EventParams& params);
  void MissionStarted(const std::string& id, const std::string& name, const std::string& type,
                      const DataElement& missionStartedType, const EventParams& params);
  void MissionComplete(const std::string& eventName, const EventParams& params);

 protected:
  bool IsIncluded() const override;

 private:
  Routine Respond(std::string decisionPoint, Callback<std::string> onResponse);
};

// Tells those who have brought the player here how far that led.
class QvPAppsFlyer : public QvPService {
 public:
  QvPAppsFlyer();
  void LogEvent(const std::string& eventName, const EventParams& eventParams);

 protected:
  bool IsIncluded() const override;
};

// How far the player is.
class QvPGameProgression : public QvPService {
 public:
  QvPGameProgression();
  void OnCreated() override;

  void UpdateCurrentLevel(int level);
  void LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
               const EventParams& params);
  void MissionStarted(const std::string& id, const std::string& name, const std::string& type,
                      const DataElement& missionStartedType, const EventParams& params);
  // "params" may be none; otherwise it gets the level and the caller.
  void MissionComplete(EventParams* params);

 private:
  int currentLevel_ = 0;
};

// Throws when the key is there already.
void AddParam(EventParams& params, const std::string& key, const DataElement& value);

}  // namespace Orvane

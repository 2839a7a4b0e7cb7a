#pragma once

#include "publishing/IAnalyticsService.h"

namespace Orvane {

// The publisher's own analytics, which carries events to those who want them.
class IHalvoAnalytics {
 public:
  using EventParams = IAnalyticsService::EventParams;

  virtual ~IHalvoAnalytics() = default;
  virtual bool Setup() = 0;
  virtual void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                        bool timed) = 0;
  // "halvoEvent": it is about the publisher's own services.
  virtual void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                        bool timed, bool halvoEvent) = 0;
  virtual void EndLogEvent(const std::string& eventName, const EventParams& eventParams) = 0;
  virtual void TutorialStep(bool isMandatory, int tutorialStepID, const std::string& tutorialName,
                            const std::string& tutorialStepName, const EventParams& additionalParams) = 0;
  virtual void ReachedMainScreen(const EventParams& params) = 0;
  virtual void LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
                       const EventParams& params) = 0;
  virtual void LogEvent(const std::string& eventName, const TextMap<std::string>& eventParams,
                        bool timed) = 0;
  virtual void LogComplexEvent(const std::string& eventName, const EventParams& params) = 0;
  // Asks what the player should get now. False when nobody will answer; the hub raises its event all the
  // same.
  virtual bool RequestEngagement(const std::string& decisionPoint) = 0;
  // Takes the parameter "missionStartedType" out of the map.
  virtual void MissionStarted(int id, const std::string& name, const std::string& type,
                              EventParams& params) = 0;
  // "params" may be none; otherwise it gets the level and the caller.
  virtual void MissionComplete(EventParams* params) = 0;
};

}  // namespace Orvane

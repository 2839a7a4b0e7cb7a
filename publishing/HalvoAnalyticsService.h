/*
 * Declares the analytics and AppsFlyer services behind the interfaces that the game calls. Events
 * carry a number that says who receives them, and the overloads of LogEvent differ in whether the
 * caller picks that number or gets a fixed one.
 */
#pragma once

#include "engine/core/Object.h"
#include "publishing/HalvoServices.h"

namespace Orvane {

class HalvoAnalyticsService : public Object, public IHalvoAnalytics {
 public:
  // Who gets an event: the sum of some of these. Masks of others pass unchanged.
  struct AnalyticsTargets {
    // Being 0, this adds nothing to a mask: together with DeltaDNA the sum is 0 + 2 = 2, the same
    // as DeltaDNA alone.
    static constexpr std::int64_t ANALYTICS_TARGET_FLURRY = 0;
    static constexpr std::int64_t ANALYTICS_TARGET_QV_ANALYTICS = 1;
    static constexpr std::int64_t ANALYTICS_TARGET_DELTA_DNA = 2;
    // Has the same value as ANALYTICS_TARGET_QV_ANALYTICS, so a mask cannot tell the two apart.
    // Never add both, as 1 + 1 = 2 is the DeltaDNA target.
    static constexpr std::int64_t ANALYTICS_HALVO_INTERNAL_TARGETS = 1;
  };

  bool Setup() override;
  void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                bool timed) override;
  void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                bool timed, bool halvoEvent) override;
  void EndLogEvent(const std::string& eventName, const EventParams& eventParams) override;
  void TutorialStep(bool isMandatory, int tutorialStepID, const std::string& tutorialName,
                    const std::string& tutorialStepName, const EventParams& additionalParams) override;
  void ReachedMainScreen(const EventParams& params) override;
  void LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
               const EventParams& params) override;
  void LogEvent(const std::string& eventName, const TextMap<std::string>& eventParams, bool timed) override;
  void LogComplexEvent(const std::string& eventName, const EventParams& params) override;
  bool RequestEngagement(const std::string& decisionPoint) override;
  // params is not const because an entry named "missionStartedType" is removed from it; pass a
  // copy if it is needed later.
  void MissionStarted(int id, const std::string& name, const std::string& type, EventParams& params) override;
  void MissionComplete(EventParams* params) override;

 private:
  void OnDeltaDnaReady(bool isReady);
};

class HalvoAppsFlyerService : public Object, public IHalvoAppsFlyer {
 public:
  bool LogEvent(const std::string& eventName, const EventParams& eventParams) override;
};

// For a build that tells nobody.
class AppsFlyerStub : public Object, public IHalvoAppsFlyer {
 public:
  bool LogEvent(const std::string&, const EventParams&) override { return false; }
};

}  // namespace Orvane

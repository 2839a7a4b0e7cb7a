/*
 * Passes the game's analytics calls on to the publisher's objects, QvPAnalytics,
 * QvPGameProgression and QvPAppsFlyer, and keeps no state of its own. General events narrow down
 * to the five-argument LogEvent, while mission and level events go to the progression object
 * instead. Two answers travel the other way, through HalvoEventSystem: that DeltaDNA is ready,
 * which is heard only after Setup has run, and that a decision point has been answered.
 */
#include "publishing/HalvoAnalyticsService.h"

#include "engine/core/JsonWriter.h"
#include "engine/core/Number.h"
#include "foundation/DataElement.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/QvPAnalytics.h"

namespace Orvane {

using Targets = HalvoAnalyticsService::AnalyticsTargets;

bool HalvoAnalyticsService::Setup() {
  QvP<QvPAnalytics>()->OnDeltaDnaReadyEvent.Add(this, &HalvoAnalyticsService::OnDeltaDnaReady);
  return true;
}

// The flag is not looked at, so a call with false raises the configuration event just as one with
// true does.
void HalvoAnalyticsService::OnDeltaDnaReady(bool /*isReady*/) {
  HalvoEventSystem::Instance()->onConfigurationLoaded.Raise();
}

void HalvoAnalyticsService::LogEvent(std::int64_t targets, const std::string& eventName,
                                     const EventParams& eventParams, bool timed) {
  LogEvent(targets, eventName, eventParams, timed, false);
}

void HalvoAnalyticsService::LogEvent(std::int64_t targets, const std::string& eventName,
                                     const EventParams& eventParams, bool timed, bool halvoEvent) {
  QvP<QvPAnalytics>()->LogEvent(targets, eventName, eventParams, timed, halvoEvent);
}

// The plain text values are copied into an EventParams first, since the shared path takes only
// that type. The target is fixed at 1 here, so callers of this overload cannot choose another.
void HalvoAnalyticsService::LogEvent(const std::string& eventName, const TextMap<std::string>& eventParams,
                                     bool timed) {
  EventParams values;
  for (const auto& [key, value] : eventParams) values[key] = value;
  LogEvent(Targets::ANALYTICS_TARGET_QV_ANALYTICS, eventName, values, timed);
}

void HalvoAnalyticsService::EndLogEvent(const std::string& eventName, const EventParams& eventParams) {
  QvP<QvPAnalytics>()->EndLogEvent(eventName, eventParams);
}

void HalvoAnalyticsService::LogComplexEvent(const std::string& eventName, const EventParams& params) {
  LogEvent(Targets::ANALYTICS_TARGET_DELTA_DNA, eventName, params, false);
}

void HalvoAnalyticsService::TutorialStep(bool isMandatory, int tutorialStepID,
                                         const std::string& tutorialName, const std::string& tutorialStepName,
                                         const EventParams& additionalParams) {
  EventParams params{{"stepType", isMandatory ? "mandatory" : "optional"},
                     {"tutorialStepID", tutorialStepID},
                     {"tutorialName", tutorialName},
                     {"tutorialStepName", tutorialStepName}};
  for (const auto& [key, value] : additionalParams) AddParam(params, key, value);
  LogComplexEvent("tutorialStep", params);
}

void HalvoAnalyticsService::ReachedMainScreen(const EventParams& params) {
  LogComplexEvent("mainScreen", params);
}

void HalvoAnalyticsService::LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
                                    const EventParams& params) {
  QvP<QvPGameProgression>()->LevelUp(skinName, levelUpName, level, params);
}

// Takes "missionStartedType" out of the caller's own params, so it is passed on as a separate
// argument and not a second time among the rest. The caller sees the entry gone afterwards.
void HalvoAnalyticsService::MissionStarted(int id, const std::string& name, const std::string& type,
                                           EventParams& params) {
  DataElement startedType = "NA";
  if (const DataElement* given = params.Find("missionStartedType")) {
    // A missing entry leaves "NA", a string is kept as it is, and a value of another type, such as
    // 5, becomes null. The copy must be made before Remove, because given points into params.
    startedType = given->DataType() == DataType::String ? *given : DataElement(nullptr);
    params.Remove("missionStartedType");
  }
  QvP<QvPGameProgression>()->MissionStarted(NumberText(id), name, type, startedType, params);
}

void HalvoAnalyticsService::MissionComplete(EventParams* params) {
  QvP<QvPGameProgression>()->MissionComplete(params);
}

// The result is what CallDecisionPoint returns, not the engagement itself. The callback wraps the
// name as {"parameters":{},"decisionPoint":"shop"}, the form that the hub's
// OnRequestEngagementComplete parses, so listeners get an empty set of parameters.
bool HalvoAnalyticsService::RequestEngagement(const std::string& decisionPoint) {
  return QvP<QvPAnalytics>()->CallDecisionPoint(decisionPoint, [](const std::string& asked) {
    std::string message;
    JsonWriter out(message);
    out.StartObject();
    out.Name("parameters");
    out.StartObject();
    out.EndObject();
    out.Name("decisionPoint");
    out.Text(asked);
    out.EndObject();
    HalvoEventSystem::Instance()->OnRequestEngagementComplete(message);
  });
}

bool HalvoAppsFlyerService::LogEvent(const std::string& eventName, const EventParams& eventParams) {
  QvP<QvPAppsFlyer>()->LogEvent(eventName, eventParams);
  // True says only that the event was handed on; no outcome is read from the call above.
  return true;
}

}  // namespace Orvane

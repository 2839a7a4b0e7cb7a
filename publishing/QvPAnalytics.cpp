/*
 * Turns the game's progress into events for the phone's analytics services. QvPGameProgression is
 * the upper layer: it remembers the level and passes level-ups and missions on to QvPAnalytics,
 * and a finished mission to QvPAppsFlyer too. Event parameters travel as JSON text, and AddParam
 * refuses a key that is there already, so callers must not supply the names that these methods add
 * themselves. MissionStarted leaves four extras with the phone and MissionComplete takes them
 * away, so the two belong together in that order.
 */
#include "publishing/QvPAnalytics.h"

#include <stdexcept>
#include <utility>

#include "engine/core/Log.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"

namespace Orvane {
namespace {

using Services = QvPIncludedServicesScriptableObject;

constexpr char kLevelKey[] = "qvpGameProgressionLevel";
// Targets are bits: 2 | 4 gives 6, so progress events go to these two and to no other.
constexpr std::int64_t kProgressTargets = QvPAnalytics::AnalyticsTargets::ANALYTICS_TARGET_DELTA_DNA |
                                          QvPAnalytics::AnalyticsTargets::ANALYTICS_TARGET_FIREBASE;

std::string Json(const EventParams& params) {
  return params.Empty() ? "{}" : DataElement::ToDataElement(params).ToString();
}

// For developers, where the build leaves the phone's service out.
void Note(const char* call, const std::string& eventName, const EventParams& params) {
  Log::Info(std::string(call) + ": " + eventName + " " + Json(params));
}

void AddAll(EventParams& params, const EventParams& others) {
  for (const auto& [key, value] : others) AddParam(params, key, value);
}

}  // namespace

void AddParam(EventParams& params, const std::string& key, const DataElement& value) {
  if (params.Has(key)) throw std::invalid_argument("the event has a parameter \"" + key + "\" already");
  params[key] = value;
}

// ---- QvPAnalytics

QvPAnalytics::QvPAnalytics()
    : QvPService("getAnalytics", "QvPAnalytics::AndroidImpl: failed to get analytics native instance.") {}

bool QvPAnalytics::IsIncluded() const {
  return QvPCore::Instance()->IsIncluded(&Services::analytics, true);
}

void QvPAnalytics::LogEvent(std::int64_t targets, const std::string& eventName,
                            const EventParams& eventParams, bool timed, bool internal) {
  // Only a service left out by the build ends here. One that is included but that the phone lacks
  // goes on to Call, which logs its failure line and not the event.
  if (!IsIncluded())
    return Note(timed ? "QvPAnalytics::LogEvent (timed)" : "QvPAnalytics::LogEvent", eventName, eventParams);
  Call("logEvent", targets, eventName, Json(eventParams), timed, internal);
}

void QvPAnalytics::EndLogEvent(const std::string& eventName, const EventParams& eventParams) {
  if (!IsIncluded()) return Note("QvPAnalytics::EndLogEvent", eventName, eventParams);
  Call("endLogEvent", eventName, Json(eventParams));
}

bool QvPAnalytics::CallDecisionPoint(const std::string& decisionPoint, Callback<std::string> onResponse) {
  Log::Info("QvPAnalytics::CallDecisionPoint:decisionPoint=" + decisionPoint);
  Log::Warning("QvPAnalytics::CallDecisionPoint: could not find class QvPDeltaDnaAgent");
  Run(Respond(decisionPoint, std::move(onResponse)));
  return false;
}

// Both parameters are taken by value: the routine goes on after CallDecisionPoint has returned,
// when references to its arguments could be dangling.
Routine QvPAnalytics::Respond(std::string decisionPoint, Callback<std::string> onResponse) {
  co_await EndOfFrame();
  Log::Warning(
      "QvPAnalytics::CallDecisionPointResponseAction: failed to reach DDNA for decision point, calling "
      "action "
      "for " +
      decisionPoint);
  onResponse(decisionPoint);
}

void QvPAnalytics::LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
                           const EventParams& params) {
  // The level travels as an extra, ahead of the event, so that the phone has it when the event
  // arrives. The event's own parameters hold the two names and what the caller adds.
  Call("addExtras", Json({{"userLevel", level}}));
  EventParams event{{"levelUpName", levelUpName}, {"skinName", skinName}};
  AddAll(event, params);
  LogEvent(kProgressTargets, "levelUp", event, false, false);
}

void QvPAnalytics::MissionStarted(const std::string& id, const std::string& name, const std::string& type,
                                  const DataElement& missionStartedType, const EventParams& params) {
  EventParams event{{"missionID", id},
                    {"missionName", name},
                    {"missionType", type},
                    {"missionStartedType", missionStartedType}};
  // Sent before the caller's parameters come in: only these four mission fields become extras,
  // while the rest and isTutorial belong to this one event.
  Call("addExtras", Json(event));
  AddAll(event, params);
  AddParam(event, "isTutorial", false);
  LogEvent(kProgressTargets, "missionStarted", event, false, false);
}

void QvPAnalytics::MissionComplete(const std::string& eventName, const EventParams& params) {
  EventParams event = params;
  AddParam(event, "isTutorial", false);
  LogEvent(kProgressTargets, eventName, event, false, false);
  // Comes after the event, which still needs the mission's extras. The names must match the four
  // that MissionStarted sends; userLevel is not among them and stays.
  Call("removeExtras", "missionID;missionName;missionType;missionStartedType");
}

// ---- QvPAppsFlyer

QvPAppsFlyer::QvPAppsFlyer()
    : QvPService("getAppsFlyer", "QvPAppsFlyer::AndroidImpl: failed to get AppsFlyer Tool native instance.") {
}

bool QvPAppsFlyer::IsIncluded() const {
  return QvPCore::Instance()->IsIncluded(&Services::appsFlyer, true);
}

void QvPAppsFlyer::LogEvent(const std::string& eventName, const EventParams& eventParams) {
  if (!IsIncluded()) return Note("QvPAppsFlyer::LogEvent", eventName, eventParams);
  Call("logEvent", eventName, Json(eventParams));
}

// ---- QvPGameProgression

QvPGameProgression::QvPGameProgression()
    : QvPService("getPopUpMgr", "QvPGameProgression::AndroidImpl: failed to get popupmgr native instance.") {}

void QvPGameProgression::OnCreated() {
  currentLevel_ = QvPlayerPrefs::GetValue(kLevelKey, 0);
}

// Keeps the field and the stored value equal, so that OnCreated finds the same level next time.
// The phone is not told here; LevelUp does that with setLevel.
void QvPGameProgression::UpdateCurrentLevel(int level) {
  currentLevel_ = level;
  QvPlayerPrefs::SetValue(kLevelKey, level);
}

void QvPGameProgression::LevelUp(const std::string& skinName, const std::string& levelUpName, int level,
                                 const EventParams& params) {
  Log::Warning("DDNAEvents:LevelUp used from GameProgression plugin");
  UpdateCurrentLevel(level);
  QvP<QvPAnalytics>()->LevelUp(skinName, levelUpName, level, params);
  Call("setLevel", level);
}

void QvPGameProgression::MissionStarted(const std::string& id, const std::string& name,
                                        const std::string& type, const DataElement& missionStartedType,
                                        const EventParams& params) {
  Log::Warning("DDNAEvents:MissionStarted used from GameProgression plugin");
  QvP<QvPAnalytics>()->MissionStarted(id, name, type, missionStartedType, params);
}

void QvPGameProgression::MissionComplete(EventParams* params) {
  Log::Warning("DDNAEventsMissionComplete used from GameProgression plugin");
  EventParams none;
  EventParams& reached = params ? *params : none;
  // These go into the caller's own object, so it cannot serve for a second mission: AddParam would
  // throw on "level". Without params, at level 7, AppsFlyer gets level 7 and caller "ddna", while
  // analytics starts from an empty set and sends only isTutorial.
  AddParam(reached, "level", currentLevel_);
  AddParam(reached, "caller", "ddna");
  QvP<QvPAppsFlyer>()->LogEvent("levelComplete", reached);
  QvP<QvPAnalytics>()->MissionComplete("missionCompleted", params ? *params : EventParams());
}

}  // namespace Orvane

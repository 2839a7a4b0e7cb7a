#include "publishing/AnalyticsService.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "foundation/DataElement.h"
#include "publishing/HalvoMgr.h"
#include "publishing/QvPAnalytics.h"

namespace Orvane {
namespace {

// None without the publisher's side: nobody wants to hear events then.
Ref<IHalvoAnalytics> Halvo() {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  return manager ? manager->GetAnalyticsService() : nullptr;
}

}  // namespace

void AnalyticsService::LogEvent(const std::string& eventName, const EventParams& eventParams, bool timed) {
  LogEvent(targets_, eventName, eventParams, timed);
}

void AnalyticsService::LogEvent(std::int64_t targets, const std::string& eventName,
                                const EventParams& eventParams, bool timed) {
  if (const auto halvo = Halvo()) halvo->LogEvent(targets, eventName, eventParams, timed);
}

void AnalyticsService::EndLogEvent(const std::string& eventName, const EventParams& eventParams) {
  if (const auto halvo = Halvo()) halvo->EndLogEvent(eventName, eventParams);
}

void AnalyticsService::ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable,
                                    bool videoUsed, bool lifeUsed, int reviveCounter, int popupType) {
  tovoAnalytics_->ReviveReport(levelConfigId, rvAvailable, lifeAvailable, videoUsed, lifeUsed, reviveCounter,
                               popupType);
}

void AnalyticsService::LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime,
                                   bool firstWin, int score) {
  tovoAnalytics_->LevelReport(levelConfigId, won, firstTime, firstWin, score);
}

void AnalyticsService::CinemaReport(const std::string& seriesId, const std::string& episodeId,
                                    const std::string& actionType, int duration,
                                    const std::string& completedStatus) {
  tovoAnalytics_->CinemaReport(seriesId, episodeId, actionType, duration, completedStatus);
}

void AnalyticsService::CustomReport(const std::string& endPoint, const std::string& data) {
  tovoAnalytics_->CustomReport(endPoint, data);
}

// ---- AnalyticsEvents

std::string ToName(GeneralAnalyticsEvents event) {
  return event == GeneralAnalyticsEvents::AdShow ? "ad_show" : "";
}

int AnalyticsEvents::GamePlayMinutes() {
  return static_cast<int>(std::min(Time::Real() / 60, double{MAX_REPORT_MINUTES}));
}

void AnalyticsEvents::ReportGenericEvent(const std::string& eventName,
                                         const IAnalyticsService::EventParams& additionalEventParams) {
  IAnalyticsService::EventParams params{{"game_time", GamePlayMinutes()}};
  for (const auto& [key, value] : additionalEventParams) AddParam(params, key, value);
  analyticsService_->LogEvent(AnalyticsTargets::ANALYTICS_TARGET_FLURRY, eventName, params, false);
  if (additionalEventParams.Empty()) return;
  for (const auto& [key, value] : params)
    Log::Info("<color=green>" + key + " :: " + value.ToString() + "</color>");
}

}  // namespace Orvane

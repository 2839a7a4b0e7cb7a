#pragma once

#include "engine/injection/Inject.h"
#include "foundation/DataElement.h"
#include "publishing/IHalvoAnalytics.h"

namespace Orvane {

// The one service for reports and events: events go to the publisher's analytics, reports to the game server.
class AnalyticsService : public Injectable, public IAnalyticsService {
 public:
  std::int64_t Targets() const override { return targets_; }
  void SetTargets(std::int64_t targets) override { targets_ = targets; }
  void LogEvent(const std::string& eventName, const EventParams& eventParams, bool timed) override;
  void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                bool timed) override;
  void EndLogEvent(const std::string& eventName, const EventParams& eventParams) override;

  void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed,
                    bool lifeUsed, int reviveCounter, int popupType) override;
  void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime, bool firstWin,
                   int score) override;
  void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType,
                    int duration, const std::string& completedStatus) override;
  void CustomReport(const std::string& endPoint, const std::string& data) override;

 private:
  Inject<ITovoAnalyticsProvider> tovoAnalytics_{this};

  std::int64_t targets_ = AnalyticsTargets::ANALYTICS_TARGET_FLURRY;
};

// Events that any game has.
enum class GeneralAnalyticsEvents { AdShow };
// Empty for what is no such event.
std::string ToName(GeneralAnalyticsEvents event);

// Reports them with how long the game has been played.
class AnalyticsEvents : public Injectable {
 public:
  static constexpr int MAX_REPORT_MINUTES = 300;

  // Since the start of the program, at most the above.
  static int GamePlayMinutes();
  void ReportGenericEvent(GeneralAnalyticsEvents event) { ReportGenericEvent(ToName(event)); }
  // Throws when a parameter is called "game_time".
  void ReportGenericEvent(const std::string& eventName,
                          const IAnalyticsService::EventParams& additionalEventParams = {});

 private:
  Inject<IAnalyticsService> analyticsService_{this};
};

}  // namespace Orvane

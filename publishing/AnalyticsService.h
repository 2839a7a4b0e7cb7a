#pragma once

#include "engine/injection/Inject.h"
#include "publishing/IHalvoAnalytics.h"

namespace Orvane {

// The one service for reports and events: events go to the publisher's analytics, reports to the game server.
class AnalyticsService : public Injectable, public IAnalyticsService {
 public:
  std::int64_t Targets() const override { return targets_; }
  void SetTargets(std::int64_t targets) override { targets_ = targets; }
  void LogEvent(const std::string& eventName, const EventParams& eventParams, bool timed) override {
    LogEvent(targets_, eventName, eventParams, timed);
  }
  void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                bool timed) override {
    halvoAnalytics_->LogEvent(targets, eventName, eventParams, timed);
  }
  void EndLogEvent(const std::string& eventName, const EventParams& eventParams) override {
    halvoAnalytics_->EndLogEvent(eventName, eventParams);
  }

  void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed,
                    bool lifeUsed, int reviveCounter, int popupType) override {
    tovoAnalytics_->ReviveReport(levelConfigId, rvAvailable, lifeAvailable, videoUsed, lifeUsed,
                                 reviveCounter, popupType);
  }
  void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime, bool firstWin,
                   int score) override {
    tovoAnalytics_->LevelReport(levelConfigId, won, firstTime, firstWin, score);
  }
  void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType,
                    int duration, const std::string& completedStatus) override {
    tovoAnalytics_->CinemaReport(seriesId, episodeId, actionType, duration, completedStatus);
  }
  void CustomReport(const std::string& endPoint, const std::string& data) override {
    tovoAnalytics_->CustomReport(endPoint, data);
  }

 private:
  Inject<ITovoAnalyticsProvider> tovoAnalytics_{this};
  Inject<IHalvoAnalytics> halvoAnalytics_{this};

  std::int64_t targets_ = AnalyticsTargets::ANALYTICS_TARGET_FLURRY;
};

}  // namespace Orvane

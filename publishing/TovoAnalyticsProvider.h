#pragma once

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"
#include "kernel/ITovoAnalyticsProvider.h"

namespace Orvane {

class ConnectionHandler;
class IGameDB;
class IRoutineRunner;

// Sends each report once, as JSON, and does not wait for an answer.
class TovoAnalyticsProvider : public Injectable, public ITovoAnalyticsProvider {
 public:
  // These two are dropped when the level's id is no number.
  void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed,
                    bool lifeUsed, int reviveCounter, int popupType) override;
  void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime, bool firstWin,
                   int score) override;
  void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType,
                    int duration, const std::string& completedStatus) override;
  void CustomReport(const std::string& endPoint, const std::string& data) override;

 private:
  class Body;
  void Send(TovoAnalyticsEventType type, std::string data, std::string endPoint = "");

  Inject<IGameDB> gameDB_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<ConnectionHandler> connectionHandler_{this};
};

}  // namespace Orvane

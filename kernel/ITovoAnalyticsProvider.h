#pragma once

#include <optional>
#include <string>

namespace Orvane {

enum class TovoAnalyticsEventType { LevelReport, ReviveReport, CinemaReport, CustomReport };

// Reports to the game server.
class ITovoAnalyticsProvider {
 public:
  virtual ~ITovoAnalyticsProvider() = default;
  virtual void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable,
                            bool videoUsed, bool lifeUsed, int reviveCounter, int popupType) = 0;
  // A match may have no level.
  virtual void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime,
                           bool firstWin, int score) = 0;
  virtual void CinemaReport(const std::string& seriesId, const std::string& episodeId,
                            const std::string& actionType, int duration,
                            const std::string& completedStatus) = 0;
  virtual void CustomReport(const std::string& endPoint, const std::string& data) = 0;
};

}  // namespace Orvane

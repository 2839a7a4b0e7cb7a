#pragma once

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"
#include "publishing/ITovoAnalyticsProvider.h"

namespace Orvane {

// The one service for reports and events.
class AnalyticsService : public Injectable {
 public:
  void LevelReport(const std::optional<std::string>& levelConfigId, bool won, bool firstTime, bool firstWin,
                   int score) {
    tovoAnalytics->LevelReport(levelConfigId, won, firstTime, firstWin, score);
  }

 private:
  Inject<ITovoAnalyticsProvider> tovoAnalytics{this};
};

}  // namespace Orvane

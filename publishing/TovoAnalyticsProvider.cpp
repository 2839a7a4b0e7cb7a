#include "publishing/TovoAnalyticsProvider.h"

#include <utility>

#include "data/IGameDB.h"
#include "data/PlayerInfoService.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Number.h"
#include "kernel/IRoutineRunner.h"
#include "network/ConnectionHandler.h"

namespace Orvane {

// A JSON object, which begins with who reports.
class TovoAnalyticsProvider::Body {
 public:
  explicit Body(IGameDB& gameDB) {
    out_.StartObject();
    Add("playerId", PlayerInfoService().PlayerId());
    Add("createdDate", gameDB.LoadSyncInfo("createdDate"));
    Add("configVersion", gameDB.LoadSyncInfo("configVersion"));
    Add("platform", "Android");
  }

  Body& Add(const char* name, std::string_view value) {
    out_.Name(name);
    out_.Text(value);
    return *this;
  }
  Body& Add(const char* name, const char* value) { return Add(name, std::string_view(value)); }
  Body& Add(const char* name, bool value) {
    out_.Name(name);
    out_.Bool(value);
    return *this;
  }
  Body& Add(const char* name, int value) {
    out_.Name(name);
    out_.Number(value);
    return *this;
  }
  std::string End() {
    out_.EndObject();
    return std::move(text_);
  }

 private:
  std::string text_;
  JsonWriter out_{text_};
};

void TovoAnalyticsProvider::LevelReport(const std::optional<std::string>& levelConfigId, bool won,
                                        bool firstTime, bool firstWin, int score) {
  const auto level = ParseInt32(levelConfigId.value_or(""));
  if (!level) return;
  Send(TovoAnalyticsEventType::LevelReport, Body(*gameDB_)
                                                .Add("level", *level)
                                                .Add("win", won)
                                                .Add("firstTime", firstTime)
                                                .Add("firstWin", firstWin)
                                                .Add("score", score)
                                                .End());
}

void TovoAnalyticsProvider::ReviveReport(const std::string& levelConfigId, bool rvAvailable,
                                         bool lifeAvailable, bool videoUsed, bool lifeUsed, int reviveCounter,
                                         int popupType) {
  const auto level = ParseInt32(levelConfigId);
  if (!level) return;
  Send(TovoAnalyticsEventType::ReviveReport, Body(*gameDB_)
                                                 .Add("level", *level)
                                                 .Add("videoAvailable", rvAvailable)
                                                 .Add("lifeAvailable", lifeAvailable)
                                                 .Add("videoUsed", videoUsed)
                                                 .Add("lifeUsed", lifeUsed)
                                                 .Add("nothingUsed", !videoUsed && !lifeUsed)
                                                 .Add("ReviveCounter", reviveCounter)
                                                 .Add("popupType", popupType)
                                                 .End());
}

void TovoAnalyticsProvider::CinemaReport(const std::string& seriesId, const std::string& episodeId,
                                         const std::string& actionType, int duration,
                                         const std::string& completedStatus) {
  Send(TovoAnalyticsEventType::CinemaReport, Body(*gameDB_)
                                                 .Add("seriesId", seriesId)
                                                 .Add("episodeId", episodeId)
                                                 .Add("actionType", actionType)
                                                 .Add("duration", duration)
                                                 .Add("completedStatus", completedStatus)
                                                 .End());
}

void TovoAnalyticsProvider::CustomReport(const std::string& endPoint, const std::string& data) {
  Send(TovoAnalyticsEventType::CustomReport, data, endPoint);
}

void TovoAnalyticsProvider::Send(TovoAnalyticsEventType type, std::string data, std::string endPoint) {
  routineRunner_->StartRoutine(
      connectionHandler_->SendAnalyticsReport(type, std::move(data), std::move(endPoint)));
}

}  // namespace Orvane

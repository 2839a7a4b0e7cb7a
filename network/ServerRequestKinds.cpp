// The vocabulary of the game server. Some of its words are misspelt; it knows them so.
#include <utility>

#include "data/EventStateModel.h"
#include "data/IGameDB.h"
#include "data/SocialStateModel.h"
#include "engine/core/Text.h"
#include "network/ConnectionHandler.h"

namespace Orvane {
namespace {

ServerRequest Get(std::string name, std::string path) {
  return {.name = std::move(name), .path = std::move(path)};
}
ServerRequest Post(std::string name, std::string path, std::string body) {
  return {.name = std::move(name), .path = std::move(path), .body = body, .loggedBody = body};
}
// Without a body that is worth a word.
ServerRequest Post(std::string name, std::string path) {
  return {.name = std::move(name), .path = std::move(path), .body = kEmptyBody, .loggedBody = ""};
}

std::string Player(std::string_view playerId) {
  return "players/" + InPath(playerId);
}

}  // namespace

ServerRequest ConnectionHandler::Build(RequestType type, const std::string& data,
                                       const SocialConnectData& socialConnectData,
                                       const std::string& uploadTableName) {
  using enum RequestType;
  switch (type) {
    case Login:
      return {.name = "LoginRequest",
              .path = "players/login?playerId=" + InQuery(PlayerId()) + "&platform=Android",
              .body = kEmptyBody,
              .isSecret = true};
    case GetData:
      return BuildGetDataRequest();
    case SyncData:
      return BuildSyncStateRequest(data);
    case ConnectToSocialNetwork:
      return BuildConnectToNetworkRequest(socialConnectData);
    case GetVersion:
      return Get("GetVersionRequest", "version");
    case GetAvatar:
      return Get("GetAvatarRequest", Player(data) + "/avatar");
    case UploadConfig: {
      if (uploadTableName.empty()) throw BadPathValue("There is no table to upload to");
      ServerRequest request =
          Post("UploadConfigDataRequest", "admin/gamedata/" + InPath(uploadTableName), data);
      request.loggedBody = CutUtf16(data, 100);
      return request;
    }
    case GetRelationshipsScores:
      return Get("GetRelationshipsScoresRequest", Player(PlayerId()) + "/realtionshipsScore/" + InPath(data));
    case PushNotificationData:
      return Get("GetTokenRequest",
                 "players" + InPath(PlayerId()) + "pushToken?registerToken=" + InQuery(data));
    case GetServerTime:
      return Get("GetServerTime", "serverTime");
    case RefreshRelationships:
      return Post("RefreshRelationshipsRequest", Player(PlayerId()) + "/refreshRelationships");
    case EventSystemRegistration:
      return BuildEventRegistrationRequest(data);
    case GetTopLeaderboardRequest:
      return BuildTopLeaderboardRequest(data);
    case GetRankAndNeighboursRequest:
      return BuildRankAndNeighboursRequest(data);
    case GetCountry:
      return Get("GetCountryRequest", "country");
  }
  throw BadPathValue("There is no request of this kind");
}

ServerRequest ConnectionHandler::BuildGetDataRequest() {
  ServerRequest request = Get("GetDataRequest", Player(PlayerId()));
  gameDB_->Batch([&] {
    // Configs are the same for all players.
    const auto own = [&](const char* key, const char* ofOthers) {
      return InQuery(other_ ? ofOthers : gameDB_->LoadSyncInfo(key));
    };
    request.path += "?lastStateUpdate=" + own("lastStateUpdate", kNeverSynced) +
                    "&lastConfigUpdate=" + InQuery(gameDB_->LoadSyncInfo("lastConfigUpdate")) +
                    "&lastSharedUpdate=" + own("lastSharedStateUpdate", kNeverSynced) +
                    "&maxProgress=" + own("maxProgress", "0");
  });
  return request;
}

ServerRequest ConnectionHandler::BuildSyncStateRequest(const std::string& data) {
  ServerRequest request = Post("SaveRequest", Player(PlayerId()), data);
  gameDB_->Batch([&] {
    request.path += "?lastStateUpdate=" + InQuery(gameDB_->LoadSyncInfo("lastStateUpdate")) +
                    "&lastSharedUpdate=" + InQuery(gameDB_->LoadSyncInfo("lastSharedStateUpdate")) +
                    "&maxProgress=" + InQuery(gameDB_->LoadSyncInfo("maxProgress"));
  });
  return request;
}

ServerRequest ConnectionHandler::BuildConnectToNetworkRequest(const SocialConnectData& data) {
  const auto escaped = [](const SocialConnectData::Text& text) { return EscapeForm(text.value_or("")); };
  const std::string path = Player(PlayerId()) + "/socialstate?type=" + EnumName(data.network) +
                           "&id=" + InQuery(data.userId.value_or("")) +
                           "&socialToken=" + InQuery(data.userToken.value_or("")) +
                           "&playerName=" + escaped(data.userName) + "&playerEmail=" + escaped(data.email) +
                           "&playerImage=" + escaped(data.photoUrl);
  ServerRequest request = data.firstTimeConnect ? Post("ConnectToNetworkRequest", path, "FirstTimeConnect")
                                                : Get("ConnectToNetworkRequest", path);
  request.isSecret = true;  // a name and an e-mail address
  return request;
}

ServerRequest ConnectionHandler::BuildEventRegistrationRequest(const std::string& eventId) {
  ServerRequest request =
      Post("RegisterEventRequest", "events/" + InPath(eventId) + "/" + Player(PlayerId()) + "?playerName=" +
                                       EscapeForm(socialStateModel_->GetPlayerName().value_or("")));
  request.isSecret = true;
  return request;
}

ServerRequest ConnectionHandler::BuildTopLeaderboardRequest(const std::string& eventId) {
  return Get("TopEventLeaderboardRequest", "events/" + InPath(eventId) + "/bucket/" +
                                               std::to_string(eventStateModel_->GetPlayerBucket(eventId)) +
                                               "/leaderboard/top");
}

ServerRequest ConnectionHandler::BuildRankAndNeighboursRequest(const std::string& eventId) {
  return Get("RankAndNeighboursRequest",
             "events/" + InPath(eventId) + "/bucket/" +
                 std::to_string(eventStateModel_->GetPlayerBucket(eventId)) +
                 "/leaderboard/neighbors?score=" + std::to_string(eventStateModel_->GetEventScore(eventId)));
}

ServerRequest ConnectionHandler::BuildAnalyticsReport(TovoAnalyticsEventType eventType,
                                                      const std::string& data,
                                                      const std::string& customEndPoint) {
  using enum TovoAnalyticsEventType;
  switch (eventType) {
    case LevelReport:
      return Post("AnalyticsLevelReport", "analytics/levelReport", data);
    case ReviveReport:
      return Post("AnalyticsReviveReport", "analytics/reviveReport", data);
    case CinemaReport:
      return Post("AnalyticsCinemaReport", "analytics/cinemaReport", data);
    case CustomReport:
      break;
  }
  return Post("AnalyticsCustomReport(endPoint:" + customEndPoint + ")", customEndPoint, data);
}

Routine ConnectionHandler::SendRequest(RequestType type, Answer callback) {
  return SendRequest(type, std::move(callback), "");
}

Routine ConnectionHandler::SendRequest(RequestType type, Answer callback, std::string data,
                                       SocialConnectData socialConnectData, std::string uploadTableName) {
  // The routine keeps this handler alive for as long as it may ask.
  return Send(
      EnumName(type),
      [this, type, data = std::move(data), socialConnectData = std::move(socialConnectData),
       uploadTableName = std::move(uploadTableName)] {
        return Build(type, data, socialConnectData, uploadTableName);
      },
      std::move(callback));
}

}  // namespace Orvane

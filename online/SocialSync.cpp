#include "online/SocialSync.h"

#include <algorithm>
#include <set>
#include <utility>
#include <vector>

#include "data/GeneralParameterConfigModel.h"
#include "data/IGameDB.h"
#include "data/RelationshipStateModel.h"
#include "data/SocialStateModel.h"
#include "data/TovoSettingsData.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "foundation/CoreLogger.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringExtensions.h"
#include "kernel/GameApplication.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ModelSignals.h"
#include "online/ModelSyncService.h"
#include "online/SyncReply.h"

namespace Orvane {
namespace {

constexpr char kSocialTag[] = "SocialSync";
constexpr char kScores[] = "relationship_score_state";
constexpr char kLastRefresh[] = "rslt_";  // and the level: when its scores were last asked for

// Ids and answers tell who the player is: they are for developers.
void LogPersonal(const std::string& text) {
  CoreLogger::LogDebug(kSocialTag, text);
}

// How developers name another login than the phone's, in the configuration.
const char* KeyOfFakeId(SocialNetwork network) {
  switch (network) {
    case SocialNetwork::Facebook:
      return "fakeSFacebookId";
    case SocialNetwork::GameCenter:
      return "fakeGameCenterId";
    case SocialNetwork::PlayServices:
      return "fakePlayServicesId";
    case SocialNetwork::NoNetwork:
      break;
  }
  return "";
}

// Times are stored as the count of ticks since then.
std::int64_t FileTime(DateTime time) {
  return time.Ticks() - DateTime(1601, 1, 1).Ticks();
}

// An absent element when the text is no JSON.
DataElement Parse(const std::string& text) {
  try {
    return DataElement::Parse(text);
  } catch (const JsonError& error) {
    Log::Warning(kSocialTag, error.what());
    return {};
  }
}

std::string ReadAnyId(const DataElement& id) {
  const bool isId = id.DataType() == DataType::String || id.DataType() == DataType::Number;
  return isId ? id.As<std::string>() : "";
}

// Empty when it is no number: the game must not go on as nobody.
std::string ReadPlayerId(const DataElement& reply) {
  const std::string text = ReadAnyId(reply["playerId"]);
  const bool isNumber = std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  return isNumber ? text : "";
}

}  // namespace

void SocialSync::Init() {
  Log::Info("SocialSync.Init");
  CoreLogger::RegisterModule(kSocialTag);
}

// ---- Logins

void SocialSync::ConnectToNetwork(const SocialConnectData& socialConnectData) {
  SocialConnectData data = socialConnectData;
  const std::string fakeId =
      ReadAnyId(GameApplication::GetConfiguration("connection")[KeyOfFakeId(data.network)]);
  std::string line =
      Format("SocialSync.ConnectToNetwork: network={0} userId={1}", EnumName(data.network), data.userId);
  if (fakeId.empty() || fakeId == "0") {
    line += " (not overriden by config)";
  } else {
    line += " (after config override=" + fakeId + ")";
    data.userId = fakeId;
  }
  LogPersonal(line);
  // The phone's game service may keep the id to itself. The server would take all such players for one.
  if (IsNullOrEmpty(data.userId)) return Log::Info(kSocialTag, "ConnectToNetwork - the login has no id");
  routineRunner_->StartRoutine(Connect(Shared(this), std::move(data)));
}

Routine SocialSync::Connect(Self self, SocialConnectData data) {
  const std::string network = EnumName(data.network);
  if (self->socialStateModel_->GetNetworkUserId(data.network) == data.userId) {
    Log::Info(kSocialTag, "ConnectToNetwork - connected to " + network);
    if (data.initiatedByUser) self->handleSocialServerVerificationSignal_->Dispatch(data.network);
    self->socialSyncCompletedSignal_->Dispatch();
    co_return;
  }
  if (!self->connectionHandler_->HasServer()) co_return;
  LogPersonal(Format("ConnectToNetworkCoro - attempting to set user id of {0} to {1}", network, data.userId));
  Log::Info(kSocialTag, "ConnectToNetworkCoro - waiting for ModelSync to connect");
  co_await self->modelSyncService_->Connect();
  if (self->gameDB_->LoadSyncInfo("token").empty()) {
    Log::Info(kSocialTag,
              "ConnectToNetworkCoro - the game server lets nobody in, the next login tries again");
    co_return;
  }
  Log::Info(kSocialTag, "ConnectToNetworkCoro - sending request");
  const auto previous = self->socialStateModel_->GetNetworkUserId(data.network);
  data.firstTimeConnect = IsNullOrEmpty(previous);
  LogPersonal(Format("firstTimeConnect= {0} previousUserId=[{1}]", data.firstTimeConnect, previous));
  self->socialSyncStartedSignal_->Dispatch();
  co_await self->connectionHandler_->SendRequest(
      ConnectionHandler::RequestType::ConnectToSocialNetwork,
      [self, data](RequestResult result, const std::string& response) {
        self->HandleConnectToNetworkResponse(data, result, response);
      },
      "", data);
}

void SocialSync::HandleConnectToNetworkResponse(const SocialConnectData& data, RequestResult result,
                                                const std::string& response) {
  LogPersonal(Format("HandleConnectToNetworkResponse (result={0})\nresponse={1}", EnumName(result),
                     ForLog(response)));
  if (result != RequestResult::Ok) return modelSyncService_->HandleErrorResponse(result, response);
  const DataElement reply = Parse(response);
  const std::string received = ReadPlayerId(reply);
  if (received.empty())
    return Log::Warning(kSocialTag, "HandleConnectToNetworkResponse - the answer names no player");
  const std::string own = QvPlayerPrefs::GetValue("playerId", "0");
  if (received != "0" && received != own) {
    Log::Info(kSocialTag,
              Format("HandleConnectToNetworkResponse - got new user id from server: {0}, switching to it "
                     "from {1}",
                     received, own));
    routineRunner_->StartRoutine(PlayAs(Shared(this), received, data));
    return;
  }
  const DataElement state = reply["socialState"];
  if (state.DataType() == DataType::Object && state.Count() > 0) {
    Log::Info(kSocialTag, "Got social update");
    gameDB_->SyncState("socialState", StandardJson(state.ToString()));
    syncStatesSignal_->Dispatch({"socialState"});
  }
  if (received == "0") {
    Log::Info(kSocialTag, "HandleConnectToNetworkResponse - got \"0\", no action required");
  } else {
    Log::Info(
        kSocialTag,
        "HandleConnectToNetworkResponse - got same user id, first time connected to this network => saving "
        "new network user id in state.");
    socialStateModel_->SetNetworkUserId(data.network, data.userId);
  }
  socialSyncCompletedSignal_->Dispatch();
}

Routine SocialSync::PlayAs(Self self, std::string playerId, SocialConnectData data) {
  co_await self->modelSyncService_->SwitchUserAndRestartFlow(playerId);
  // Somebody new has no login in her record yet: the next child who signs in here would be taken for her.
  const bool isNoted = self->socialStateModel_->GetNetworkUserId(data.network) == data.userId;
  if (QvPlayerPrefs::GetValue("playerId", "0") == playerId && !isNoted)
    self->socialStateModel_->SetNetworkUserId(data.network, data.userId);
}

void SocialSync::SwitchUser(const std::string& playerId) {
  Log::Info(kSocialTag, playerId == "0" ? "SwitchUser - staring new game"
                                        : "SwitchUser - switching to playerId " + playerId);
  routineRunner_->StartRoutine(modelSyncService_->SwitchUserAndRestartFlow(playerId));
}

// ---- Friends

void SocialSync::RefreshRelationships() {
  routineRunner_->StartRoutine(
      connectionHandler_->SendRequest(ConnectionHandler::RequestType::RefreshRelationships, nullptr));
}

bool SocialSync::IsRefreshDue(const std::string& levelConfigId) const {
  bool isDue = false;
  if (!relationshipScoreStateModel_->GetScores(levelConfigId)) {
    Log::Info("SocialSync.RefreshRelationsScores - No scores found for level");
    isDue = true;
  }
  const auto last = ParseInt64(QvPlayerPrefs::GetValue(kLastRefresh + levelConfigId, "0")).value_or(0);
  const float hours = generalParameterConfigModel_->GetFloat("RelationsScoreRequestInterval", 1);
  // The phone's clock may have been ahead then.
  if (std::abs(FileTime(DateTime::UtcNow()) - last) > TimeSpan::FromHours(hours).Ticks()) {
    Log::Info("SocialSync.RefreshRelationsScores - Relations score request interval time passed");
    isDue = true;
  }
  if (TovoSettingsData::Instance()->SocialScoreRefreshCoolDownEnabled()) return isDue;
  Log::Info("SocialSync.RefreshRelationsScores - Cooldown is disabled");
  return true;
}

void SocialSync::RefreshRelationsScores(const std::string& levelConfigId) {
  if (!ParseInt64(levelConfigId)) {
    Log::Error(
        "SocialSync.RefreshRelationsScores - cannot get score for a non-numeric level config id. "
        "levelConfigId=" +
        levelConfigId);
  }
  if (!IsRefreshDue(levelConfigId))
    return Log::Info("SocialSync.RefreshRelationsScores - Skipping scores refresh...");
  Log::Info("SocialSync.RefreshRelationsScores - Attempting to refresh friends scores");
  routineRunner_->StartRoutine(connectionHandler_->SendRequest(
      ConnectionHandler::RequestType::GetRelationshipsScores,
      [self = Shared(this), levelConfigId](RequestResult result, const std::string& response) {
        self->HandleGetRelationshipsScoresResponse(levelConfigId, result, response);
      },
      levelConfigId));
}

void SocialSync::HandleGetRelationshipsScoresResponse(const std::string& levelConfigId, RequestResult result,
                                                      const std::string& response) {
  QvPlayerPrefs::SetValue(kLastRefresh + levelConfigId, std::to_string(FileTime(DateTime::UtcNow())));
  QvPlayerPrefs::Save();
  if (result != RequestResult::Ok) return Log::Info("error getting relationships scores");
  LogPersonal(Format("HandleGetRelationshipsScoresResponse (result={0})\nresponse={1}", EnumName(result),
                     ForLog(response)));
  const DataElement scores = Parse(response);
  if (scores.DataType() != DataType::Array) return Log::Warning("relationships scores response bad format A");
  std::set<std::string> saved;
  gameDB_->Batch([&] {
    for (const DataElement& score : scores.GetItems()) {
      const std::string text = score.DataType() == DataType::Object ? score.ToString() : "{}";
      const auto id = ReadId(text);
      if (id && gameDB_->SaveSharedState(kScores, *id, StandardJson(text))) saved.insert(*id);
    }
  });
  if (saved.empty()) return;
  syncSharedStateSignal_->Dispatch({kScores});
  relationshipsScoresUpdateSignal_->Dispatch(saved);
}

}  // namespace Orvane

// What the sync sends in each of its steps, and what the answers change.
#include <algorithm>
#include <utility>
#include <vector>

#include "data/IGameDB.h"
#include "data/ServerTime.h"
#include "engine/core/Background.h"
#include "engine/core/Format.h"
#include "engine/core/JsonReader.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/SequenceExtensions.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ModelSignals.h"
#include "online/ModelSyncService.h"
#include "online/ModelSyncTag.h"
#include "online/SentRows.h"
#include "online/SyncReply.h"

namespace Orvane {

struct ModelSyncService::Answer {
  RequestResult result = RequestResult::InternalServerError;
  std::string text;
  std::optional<SyncReply> reply;  // of a download, once it was read and its configs are stored
};

namespace {

// Before the id of the player whose records the database holds. Older versions left a mere id there, which
// may be a former one's.
constexpr char kOwner[] = "player ";

// Answers hold all that the player has: only developers see them.
void LogAnswer(const char* handler, ConnectionHandler::RequestResult result, const std::string& text) {
  CoreLogger::LogDebug(ModelSyncTag(),
                       Format("{0} (result={1})\nresponse={2}", handler, EnumName(result), ForLog(text)));
}

// To the object of which "out" holds the beginning.
void AppendMember(std::string& out, const std::string& name, const std::string& value) {
  if (out.back() != '{') out += ',';
  JsonWriter(out).Text(name);
  out += ':' + value;
}

// Whether a stored text can be sent; it is standard JSON then. One that is damaged must not keep all others
// from the server, nor replace the sound one there.
bool MakeStandard(std::string& text, const std::string& place) {
  try {
    text = StandardJson(text);
    return true;
  } catch (const JsonError& error) {
    Log::Error(ModelSyncTag(), Format("{0} is not sent: {1}", place, error.what()));
    return false;
  }
}

std::vector<std::string> TablesOf(const std::vector<SyncReply::Row>& rows) {
  return Select(rows, [](const SyncReply::Row& row) { return row.table; });
}

// Our own text of the row when it has changed and the server has not got that; else none.
const std::string* FindChange(const SyncReply::Row& row, const SyncUpdates& own) {
  if (row.table.empty()) return own.playerData.Find(row.id);
  const auto* rows = own.listStateData.Find(row.table);
  if (!rows) return nullptr;
  const auto found =
      std::ranges::find_if(*rows, [&](const std::string& text) { return ReadId(text) == row.id; });
  return found == rows->end() ? nullptr : &*found;
}

// The server's name for a table: "ItemGroup" for "item_group_config".
std::string ServerTableName(const std::string& table) {
  std::string name;
  for (const std::string& word : Split(Replace(Replace(table, "_Config", ""), "_config", ""), "_")) {
    if (!word.empty()) name += ConnectionHandler::FirstCharToUpper(word);
  }
  if (name.empty()) throw std::invalid_argument("Error - empty or null input as table name");
  return name;
}

ConnectionHandler::Answer TakeInto(const auto& answer) {
  return [answer](ConnectionHandler::RequestResult result, std::string text) {
    answer->result = result;
    answer->text = std::move(text);
  };
}

}  // namespace

// Whether the game has gone on without the answer.
bool ModelSyncService::IsTooLate() const {
  if (isTimedOut_) Log::Warning(ModelSyncTag(), "ModelSync - Stopping sync flow due to time out");
  return isTimedOut_;
}

// ---- Login

Routine ModelSyncService::TryLogin(Self self) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  if (self->syncState_ != SyncLoopState::LoggingIn) co_return;
  Log::Info(ModelSyncTag(), "TryLogin");
  self->gameDB_->SaveSyncInfo("token", "");
  const auto answer = std::make_shared<Answer>();
  co_await self->connectionHandler_->SendRequest(RequestType::Login, TakeInto(answer));
  self->HandleLoginResponse(*answer);
}

// The text is never logged: it holds the token.
void ModelSyncService::HandleLoginResponse(const Answer& answer) {
  if (IsTooLate()) return;
  Log::Info(ModelSyncTag(), Format("HandleLoginResponse (result={0})", EnumName(answer.result)));
  if (answer.result != RequestResult::Ok) return HandleErrorResponse(answer.result, answer.text);
  const auto reply = SyncReply::Read(answer.text);
  if (!reply || !reply->playerId || !reply->token)
    return HandleErrorResponse(RequestResult::InternalServerError, "a login without a player or a token");
  Log::Info(ModelSyncTag(), "Got playerId:" + *reply->playerId);
  SavePlayerId(*reply->playerId);  // at once: a program that ends now would come back as somebody new
  gameDB_->SaveSyncInfo("token", *reply->token);
  syncState_ = SyncLoopState::GettingSync;
}

// ---- Download

Routine ModelSyncService::TryGetPlayerData(Self self) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  if (self->syncState_ != SyncLoopState::GettingSync) co_return;
  Log::Info(ModelSyncTag(), "TryGetPlayerData");
  // The request names an earlier time than the latest that is known.
  const std::string latest = self->gameDB_->LoadSyncInfo("lastStateUpdate");
  SentRows::BeginDownload(*self->gameDB_);
  const auto answer = std::make_shared<Answer>();
  co_await self->connectionHandler_->SendRequest(RequestType::GetData, TakeInto(answer));
  self->gameDB_->SaveSyncInfo("lastStateUpdate", latest);
  if (self->IsTooLate()) co_return;
  LogAnswer("HandleGetdataResponse", answer->result, answer->text);
  if (answer->result != RequestResult::Ok) {
    self->HandleErrorResponse(answer->result, answer->text);
    co_return;
  }
  co_await StoreConfigs(self, answer);
  if (answer->reply && answer->reply->lastStateUpdate.value_or(latest) < latest) {
    Log::Warning(ModelSyncTag(),
                 "The server's answer is older than what it has sent before: it is asked again");
    co_return;
  }
  if (!answer->reply || !self->StoreRows(*answer->reply, SyncStatus::Outdated)) {
    self->HandleErrorResponse(RequestResult::InternalServerError, "the answer cannot be read or stored");
    co_return;
  }
  SentRows::EndDownload(*answer->reply);
  self->FinishSync(*answer->reply);
}

// Thousands of rows may have come. No frame waits for them.
Routine ModelSyncService::StoreConfigs(Self self, std::shared_ptr<Answer> answer) {
  const auto work = std::make_shared<Background>([gameDB = std::shared_ptr<IGameDB>(self->gameDB_), answer] {
    auto reply = SyncReply::Read(answer->text);
    const bool isStored = reply && gameDB->Batch([&] {
      for (const SyncReply::Row& row : reply->configs) gameDB->SaveConfig(row.table, row.id, row.data);
      if (reply->lastConfigUpdate) gameDB->SaveSyncInfo("lastConfigUpdate", *reply->lastConfigUpdate);
    });
    if (isStored) answer->reply = std::move(reply);
  });
  co_await work;
}

void ModelSyncService::FinishSync(const SyncReply& reply, const std::vector<std::string>& all) {
  if (reply.lastConfigUpdate) SetServerTime(*reply.lastConfigUpdate);
  // A phone that was offline may be ahead of the server.
  if (reply.maxProgress && GetMaxProgress() < *reply.maxProgress) ReportMaxProgress(*reply.maxProgress);
  // The models read their records again before anybody can save an old one.
  if (!reply.configs.empty()) syncConfigsSignal_->Dispatch(TablesOf(reply.configs));
  const auto tables = all.empty() ? TablesOf(reply.shared) : all;
  if (!tables.empty()) syncSharedStateSignal_->Dispatch(tables);
  const auto states =
      all.empty() ? Select(reply.states, [](const SyncReply::Row& row) { return row.id; }) : all;
  if (!states.empty()) syncStatesSignal_->Dispatch(states);
  isLoggedIn_ = true;
  syncState_ = SyncLoopState::Connected;
  if (reply.runFullSync) {
    Log::Info(ModelSyncTag(), "ModelSync - Running full sync");
    gameDB_->SetStateDataAsOutdated();
    routineRunner_->StartRoutine(TrySyncData(Shared(this)));
  }
  Log::Info(ModelSyncTag(), "Sending event OnModelSyncCompleted");
  isTimedOut_ = false;
  modelSyncCompletedSignal_->Dispatch();
  connected_.Resolve();
}

// All that the reply holds for the player, or nothing of it. What was being sent gets the given flag: it has
// arrived, or it is to be sent again.
bool ModelSyncService::StoreRows(const SyncReply& reply, SyncStatus sent) {
  return gameDB_->Batch([&] {
    gameDB_->SetSyncStatus(SyncStatus::InProgress, sent);
    SaveNotes(reply);
    if (reply.shared.empty() && reply.states.empty()) return;
    // They are in progress while they are being looked at.
    const SyncUpdates own = gameDB_->GetOutdatedData();
    // An upload's answer is about what was sent; what has changed meanwhile is newer. A download may bring
    // what another phone did, but also old copies of our own.
    const auto isOld = [&](const SyncReply::Row& row) {
      const std::string* ours = FindChange(row, own);
      return ours && (sent == SyncStatus::Updated || SentRows::IsBehind(row, *ours));
    };
    for (const SyncReply::Row& row : reply.shared) {
      if (!isOld(row)) gameDB_->SaveSharedState(row.table, row.id, row.data);
    }
    for (const SyncReply::Row& row : reply.states) {
      if (!isOld(row)) gameDB_->SyncState(row.id, row.data);
    }
    gameDB_->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Outdated);
  });
}

void ModelSyncService::SaveNotes(const SyncReply& reply) {
  const auto save = [&](const char* key, const std::optional<std::string>& value) {
    if (!value) return;
    Log::Info(ModelSyncTag(), Format("Got {0}:{1}", key, ForLog(*value)));
    gameDB_->SaveSyncInfo(key, *value);
  };
  save("lastStateUpdate", reply.lastStateUpdate);
  save("lastSharedStateUpdate", reply.lastSharedStateUpdate);
  save("createdDate", reply.createdDate);
}

void ModelSyncService::SetServerTime(const std::string& time) {
  try {
    serverTime_->Set(time);
  } catch (const std::invalid_argument& error) {
    Log::Warning(ModelSyncTag(), error.what());
  }
}

// ---- Upload

// Starts only where the server knows the player: rows must not go to somebody else's account.
Routine ModelSyncService::TrySyncData(Self self) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  if (self->syncState_ != SyncLoopState::Connected) co_return;
  co_await SendChanges(self);
}

Routine ModelSyncService::SendChanges(Self self) {
  const auto answer = std::make_shared<Answer>();
  co_await self->connectionHandler_->SendRequest(RequestType::SyncData, TakeInto(answer),
                                                 self->CollectChanges());
  self->HandleSyncStateResponse(*answer);
}

// With what an earlier upload has left unanswered.
std::string ModelSyncService::CollectChanges() {
  SyncUpdates updates;
  gameDB_->Batch([&] {
    gameDB_->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Outdated);
    updates = gameDB_->GetOutdatedData();
  });
  std::string states = "{", tables = "{";
  for (auto& [id, text] : updates.playerData) {
    if (MakeStandard(text, id)) AppendMember(states, id, text);
  }
  for (auto& [table, rows] : updates.listStateData) {
    std::string list;
    for (std::string& row : rows) {
      if (MakeStandard(row, table)) list += (list.empty() ? "" : ",") + row;
    }
    AppendMember(tables, table, "[" + list + "]");
  }
  if (!updates.playerData.Empty() || !updates.listStateData.Empty()) SentRows::Remember(updates);
  std::string body = R"({"playerData":)" + states + "}";
  if (tables != "{") body += R"(,"listStateData":)" + tables + "}";
  CoreLogger::LogDebug(ModelSyncTag(), "TrySyncData updates:\n" + body + "}");
  return body + "}";
}

void ModelSyncService::HandleSyncStateResponse(const Answer& answer) {
  if (IsTooLate()) return;
  LogAnswer("HandleSyncStateResponse", answer.result, answer.text);
  if (answer.result != RequestResult::Ok) return HandleErrorResponse(answer.result, answer.text);
  const auto reply = SyncReply::Read(answer.text);
  if (!reply) return HandleErrorResponse(RequestResult::InternalServerError, "the answer cannot be read");
  SentRows::NoteArrival();
  StoreRows(*reply, SyncStatus::Updated);
  if (reply->maxProgress) ReportMaxProgress(*reply->maxProgress);
  if (reply->serverTime) SetServerTime(*reply->serverTime);
  if (!reply->shared.empty()) syncSharedStateSignal_->Dispatch(TablesOf(reply->shared));
}

// ---- Another player

// Nobody waits: the game goes on as it is, and changes only once all is here. A server that fails in between
// changes nothing.
Routine ModelSyncService::TrySwitchUser(Self self, std::string playerId) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  self->modelSyncStartSignal_->Dispatch();
  ConnectionHandler& server = *self->otherPlayersHandler_;
  const auto answer = std::make_shared<Answer>();
  server.AskAs(playerId);
  co_await server.SendRequest(RequestType::Login, TakeInto(answer));
  const auto login = answer->result == RequestResult::Ok ? SyncReply::Read(answer->text) : std::nullopt;
  if (login && login->playerId && login->token) {
    server.AskAs(*login->playerId, *login->token);
    co_await server.SendRequest(RequestType::GetData, TakeInto(answer));
    if (answer->result == RequestResult::Ok) co_await StoreConfigs(self, answer);
  }
  if (!answer->reply) {
    Log::Warning(ModelSyncTag(),
                 Format("The other player's records cannot be had (result={0}): the player stays",
                        EnumName(answer->result)));
    co_return;
  }
  // The last that the present one has done here. What does not arrive waits on this phone for that player: if
  // all others had to wait, a server that refuses one child's records would keep her sister from playing.
  if (self->syncState_ == SyncLoopState::Connected) co_await SendChanges(self);
  const std::vector<std::string> all = self->StoreOtherPlayer(*login->playerId, *answer->reply);
  if (all.empty()) co_return;
  self->gameDB_->SaveSyncInfo("token", *login->token);
  self->FinishSync(*answer->reply, all);
}

// Gives the names of all that has been replaced.
std::vector<std::string> ModelSyncService::StoreOtherPlayer(const std::string& playerId,
                                                            const SyncReply& reply) {
  const std::string formerId = QvPlayerPrefs::GetValue("playerId", "0");
  // All that somebody has done whom the server does not know is here, and nobody could ever come back to it.
  if (formerId == "0" || formerId == playerId) return {};
  std::vector<std::string> all;
  SentRows::SwitchPlayer(formerId, playerId);
  const bool isStored = gameDB_->Batch([&] {
    all = gameDB_->SwitchPlayer(formerId, playerId);
    gameDB_->SaveSyncInfo("playerId", kOwner + playerId);
    gameDB_->SaveSyncInfo("maxProgress", "0");
    StoreRows(reply, SyncStatus::Outdated);
  });
  if (!isStored) {
    SentRows::SwitchPlayer(playerId, formerId);
    return {};
  }
  SavePlayerId(playerId);
  SentRows::EndDownload(reply);
  return all;
}

// The database knows best whose records it holds: it is written first, and with them.
void ModelSyncService::SavePlayerId(const std::string& playerId) {
  gameDB_->SaveSyncInfo("playerId", kOwner + playerId);
  QvPlayerPrefs::SetValue("playerId", playerId);
  QvPlayerPrefs::Save();
}

// The program may have ended before the settings knew.
void ModelSyncService::FindPlayer() {
  const std::string owner = gameDB_->LoadSyncInfo("playerId"),
                    known = QvPlayerPrefs::GetValue("playerId", "0");
  if (owner.starts_with(kOwner) && owner != kOwner + known) {
    const std::string playerId = owner.substr(std::size(kOwner) - 1);
    SentRows::SwitchPlayer(known, playerId);
    SavePlayerId(playerId);
  }
  SentRows::ForgetLostRows(*gameDB_);
}

// ---- The server's time and the player's highest level

void ModelSyncService::GetServerTime() {
  if (connectionHandler_->HasServer()) routineRunner_->StartRoutine(TryGetServerTime(Shared(this)));
}

Routine ModelSyncService::TryGetServerTime(Self self) {
  const auto answer = std::make_shared<Answer>();
  co_await self->connectionHandler_->SendRequest(RequestType::GetServerTime, TakeInto(answer));
  LogAnswer("HandleServerTimeResponse", answer->result, answer->text);
  const auto reply = answer->result == RequestResult::Ok ? SyncReply::Read(answer->text) : std::nullopt;
  if (!reply) {
    self->HandleErrorResponse(
        answer->result == RequestResult::Ok ? RequestResult::InternalServerError : answer->result,
        answer->text);
  } else if (reply->serverTime) {
    self->SetServerTime(*reply->serverTime);
  }
}

int ModelSyncService::GetMaxProgress() {
  return ParseInt32(gameDB_->LoadSyncInfo("maxProgress")).value_or(0);
}

void ModelSyncService::ReportMaxProgress(int maxProgress) {
  gameDB_->SaveSyncInfo("maxProgress", std::to_string(maxProgress));
}

// ---- For developers

Routine ModelSyncService::UploadConfig(std::shared_ptr<IConfigData> row) {
  return Upload(Shared(this), std::move(row));
}

Routine ModelSyncService::Upload(Self self, std::shared_ptr<IConfigData> row) {
  if (!Application::IsEditor() || Scenes::Name().find("Upload") == std::string::npos) {
    Log::Error(ModelSyncTag(), "Uploading is allowed only from the upload scene inside the editor");
    co_return;
  }
  DataObject object(DataElement::Parse(ToJson(*row)));
  if (row->IsBlob()) object = DataObject{{"data", ToBase64(object.ToString())}};
  object.Set("id", row->GetId());
  const auto answer = std::make_shared<Answer>();
  co_await self->connectionHandler_->SendRequest(RequestType::UploadConfig, TakeInto(answer),
                                                 "[" + StandardJson(object.ToString()) + "]", {},
                                                 ServerTableName(row->GetTableName()));
  if (answer->result == RequestResult::Ok) {
    LogAnswer("HandleUploadConfigRepsonse", answer->result, answer->text);
  } else {
    Log::Error(ModelSyncTag(),
               Format("Error response: {0} response: {1}", EnumName(answer->result), ForLog(answer->text)));
    self->HandleErrorResponse(answer->result, answer->text);
  }
}

}  // namespace Orvane

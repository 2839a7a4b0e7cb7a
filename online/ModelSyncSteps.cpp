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
  int player = 0;  // for whom it was asked
  RequestResult result = RequestResult::InternalServerError;
  std::string text;
};

namespace {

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

// Whether there is a change of the row that the server has not got.
bool IsChanged(const SyncReply::Row& row, const SyncUpdates& own) {
  if (row.table.empty()) return own.playerData.Has(row.id);
  const auto* rows = own.listStateData.Find(row.table);
  return rows && std::ranges::any_of(*rows, [&](const std::string& text) { return ReadId(text) == row.id; });
}

// May run on any thread.
bool StoreConfigs(IGameDB& gameDB, const SyncReply& reply) {
  return gameDB.Batch([&] {
    for (const SyncReply::Row& row : reply.configs) gameDB.SaveConfig(row.table, row.id, row.data);
    if (reply.lastConfigUpdate) gameDB.SaveSyncInfo("lastConfigUpdate", *reply.lastConfigUpdate);
    // A phone that was offline may be ahead of the server.
    const auto known = ParseInt32(gameDB.LoadSyncInfo("maxProgress"));
    if (reply.maxProgress && known.value_or(0) < *reply.maxProgress)
      gameDB.SaveSyncInfo("maxProgress", std::to_string(*reply.maxProgress));
  });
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

Routine ModelSyncService::Ask(Self self, RequestType type, std::shared_ptr<Answer> answer, std::string data) {
  answer->player = self->player_;
  co_await self->connectionHandler_->SendRequest(type, TakeInto(answer), std::move(data));
}

// Whether the game has gone on without it, or as somebody else, whose records it must not touch.
bool ModelSyncService::IsTooLate(const Answer& answer) const {
  if (!isTimedOut_ && answer.player == player_) return false;
  Log::Warning(ModelSyncTag(), "ModelSync - Stopping sync flow due to time out");
  return true;
}

// ---- Login

Routine ModelSyncService::TryLogin(Self self) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  if (self->syncState_ != SyncLoopState::LoggingIn) co_return;
  Log::Info(ModelSyncTag(), "TryLogin");
  self->gameDB_->SaveSyncInfo("token", "");
  const auto answer = std::make_shared<Answer>();
  co_await Ask(self, RequestType::Login, answer);
  self->HandleLoginResponse(*answer);
}

// The text is never logged: it holds the token.
void ModelSyncService::HandleLoginResponse(const Answer& answer) {
  if (IsTooLate(answer)) return;
  Log::Info(ModelSyncTag(), Format("HandleLoginResponse (result={0})", EnumName(answer.result)));
  if (answer.result != RequestResult::Ok) return HandleErrorResponse(answer.result, answer.text);
  const auto reply = SyncReply::Read(answer.text);
  if (!reply || !reply->playerId || !reply->token)
    return HandleErrorResponse(RequestResult::InternalServerError, "a login without a player or a token");
  Log::Info(ModelSyncTag(), "Got playerId:" + *reply->playerId);
  if (*reply->playerId != QvPlayerPrefs::GetValue("playerId", "0")) {
    // At once: a program that ends now would come back as somebody new.
    QvPlayerPrefs::SetValue("playerId", *reply->playerId);
    QvPlayerPrefs::Save();
  }
  gameDB_->SaveSyncInfo("token", *reply->token);
  syncState_ = SyncLoopState::GettingSync;
}

// ---- Download

Routine ModelSyncService::TryGetPlayerData(Self self) {
  const Turns::Turn turn = self->steps_.Take();
  co_await turn;
  if (self->syncState_ != SyncLoopState::GettingSync) co_return;
  Log::Info(ModelSyncTag(), "TryGetPlayerData");
  SentRows::BeginDownload(*self->gameDB_);
  const auto answer = std::make_shared<Answer>();
  co_await Ask(self, RequestType::GetData, answer);
  if (self->IsTooLate(*answer)) co_return;
  LogAnswer("HandleGetdataResponse", answer->result, answer->text);
  if (answer->result != RequestResult::Ok) {
    self->HandleErrorResponse(answer->result, answer->text);
    co_return;
  }
  // Thousands of rows may have come. No frame waits for them.
  const auto reply = std::make_shared<std::optional<SyncReply>>();
  const auto isStored = std::make_shared<bool>();
  const auto work = std::make_shared<Background>(
      [gameDB = std::shared_ptr<IGameDB>(self->gameDB_), answer, reply, isStored] {
        *reply = SyncReply::Read(answer->text);
        *isStored = *reply && StoreConfigs(*gameDB, **reply);
      });
  co_await work;
  if (answer->player != self->player_) co_return;
  if (!*isStored || !self->StoreRows(**reply, SyncStatus::Outdated)) {
    self->HandleErrorResponse(RequestResult::InternalServerError, "the answer cannot be read or stored");
    co_return;
  }
  QvPlayerPrefs::DeleteKey(kSwitching);
  SentRows::EndDownload(**reply);
  self->FinishSync(**reply);
}

void ModelSyncService::FinishSync(const SyncReply& reply) {
  if (reply.lastConfigUpdate) SetServerTime(*reply.lastConfigUpdate);
  // The models read their records again before anybody can save an old one.
  if (!reply.configs.empty()) syncConfigsSignal_->Dispatch(TablesOf(reply.configs));
  if (!reply.shared.empty()) syncSharedStateSignal_->Dispatch(TablesOf(reply.shared));
  if (!reply.states.empty())
    syncStatesSignal_->Dispatch(Select(reply.states, [](const SyncReply::Row& row) { return row.id; }));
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
bool ModelSyncService::StoreRows(SyncReply& reply, SyncStatus sent) {
  return gameDB_->Batch([&] {
    gameDB_->SetSyncStatus(SyncStatus::InProgress, sent);
    // Later answers leave out what is here by now. The settings alone may not know: the program ended before
    // they were saved.
    const bool isFirst = gameDB_->LoadSyncInfo("lastStateUpdate") == SentRows::kNever;
    SaveNotes(reply);
    if (isFirst && QvPlayerPrefs::GetValue(kSwitching, false) && !reply.states.empty())
      ForgetFormerPlayer(reply);
    if (reply.shared.empty() && reply.states.empty()) return;
    // They are in progress while they are being looked at.
    const SyncUpdates own = gameDB_->GetOutdatedData();
    // An upload's answer is about what was sent; what has changed meanwhile is newer. A download may bring
    // what another phone did, but also old copies of our own.
    const auto isOld = [&](const SyncReply::Row& row) {
      return IsChanged(row, own) &&
             (sent == SyncStatus::Updated || SentRows::Hold(row.table, row.id, row.data));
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

// The server leaves out what a player has not touched yet. It is not what the former one has done.
void ModelSyncService::ForgetFormerPlayer(SyncReply& reply) {
  gameDB_->SetStateDataAsOutdated();
  for (const auto& [id, _] : gameDB_->GetOutdatedData().playerData) {
    gameDB_->SyncState(id, "{}");
    if (std::ranges::count(reply.states, id, &SyncReply::Row::id) == 0)
      reply.states.push_back({"", id, "{}"});
  }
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
  const auto answer = std::make_shared<Answer>();
  co_await Ask(self, RequestType::SyncData, answer, self->CollectChanges());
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
  if (IsTooLate(answer)) return;
  LogAnswer("HandleSyncStateResponse", answer.result, answer.text);
  if (answer.result != RequestResult::Ok) return HandleErrorResponse(answer.result, answer.text);
  auto reply = SyncReply::Read(answer.text);
  if (!reply) return HandleErrorResponse(RequestResult::InternalServerError, "the answer cannot be read");
  SentRows::NoteArrival();
  StoreRows(*reply, SyncStatus::Updated);
  if (reply->maxProgress) ReportMaxProgress(*reply->maxProgress);
  if (reply->serverTime) SetServerTime(*reply->serverTime);
  if (!reply->shared.empty()) syncSharedStateSignal_->Dispatch(TablesOf(reply->shared));
}

// ---- The server's time and the player's highest level

void ModelSyncService::GetServerTime() {
  if (connectionHandler_->HasServer()) routineRunner_->StartRoutine(TryGetServerTime(Shared(this)));
}

Routine ModelSyncService::TryGetServerTime(Self self) {
  const auto answer = std::make_shared<Answer>();
  co_await Ask(self, RequestType::GetServerTime, answer);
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

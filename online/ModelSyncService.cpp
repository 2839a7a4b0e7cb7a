// How the sync goes on from step to step. What the steps carry is in ModelSyncSteps.cpp.
#include "online/ModelSyncService.h"

#include <algorithm>
#include <utility>

#include "data/IGameDB.h"
#include "data/TovoSettingsData.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "kernel/GameApplication.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ModelSignals.h"
#include "online/ModelSyncTag.h"
#include "online/SentRows.h"

namespace Orvane {
namespace {

constexpr int kTimeBetweenSaves = 5, kTimeOnHold = 1;  // seconds
constexpr float kTimeAfterFailure = 1;
constexpr int kWakeUpAttempts = 5;
// Spelt so by the server.
constexpr char kPlayerNotFound[] = "User not foundPlayer not found";

}  // namespace

// ---- The start

ModelSyncService::SyncType ModelSyncService::ReadSettings() {
  const DataElement settings = GameApplication::GetConfiguration("connection");
  if (settings["syncLoopLength"].DataType() == DataType::Number)
    syncLoopLength_ = settings["syncLoopLength"].As<float>();
  if (settings["syncEnabled"].DataType() == DataType::Boolean)
    isDataSyncEnabled_ = settings["syncEnabled"].As<bool>();
  if (!settings.ContainsKey("syncType")) return SyncType::Continuous;
  const std::string wanted = settings["syncType"].As<std::string>();
  for (const SyncType type : {SyncType::Continuous, SyncType::OnDemand, SyncType::Off}) {
    if (EqualsIgnoreCase(EnumName(type), wanted)) return type;
  }
  Log::Error(
      ModelSyncTag(),
      Format("Wrong configuraton in connection config file, the {0} key is not of the type SyncType \n "
             "Message received:{1}",
             "syncType", "there is no \"" + wanted + "\""));
  return SyncType::OnDemand;
}

Promise<> ModelSyncService::TryConnectToServer() {
  FindPlayer();
  const bool isUploadTool = Scenes::Name().find("Upload") != std::string::npos;
  const bool isForbidden = Application::IsEditor() && !TovoSettingsData::Instance()->IsConnectionEnabled();
  if (isUploadTool) {
    Log::Info(ModelSyncTag(), "Running in upload mode - skipping connection with the server...");
  } else if (isForbidden) {
    Log::Info(ModelSyncTag(),
              "The connection is disabled in the settings of the editor: nothing is fetched from the server");
  } else if (connectionHandler_->HasServer()) {
    syncType_ = ReadSettings();
  }
  if (syncType_ == SyncType::Off) {
    connected_.Resolve();
    return connected_;
  }
  const auto events = GameApplication::Instance()->ApplicationEvents();
  events->Paused().Add(this, &ModelSyncService::OnPaused);
  events->Resumed().Add(this, &ModelSyncService::OnResumed);
  routineRunner_->StartRoutine(WaitForState(SyncLoopState::Connected));
  routineRunner_->StartRoutine(syncType_ == SyncType::Continuous ? RunContinuously(Shared(this))
                                                                 : RunOnDemand(Shared(this), false));
  return connected_;
}

Routine ModelSyncService::Wait(Self self, SyncLoopState state) {
  Log::Info(ModelSyncTag(),
            Format("Waiting for state={0} (current={1})", EnumName(state), EnumName(self->syncState_)));
  int waited = 0;
  for (; self->syncState_ != state && waited < self->syncLoopLength_; ++waited) co_await RealSeconds(1);
  Log::Info(ModelSyncTag(), Format("ModelSyncService state: {0} Waited for state={1} {2} seconds.",
                                   EnumName(self->syncState_), EnumName(state), waited));
  if (self->syncState_ == state) co_return;
  if (self->gameDB_->LoadSyncInfo("token").empty()) {
    Log::Warning(
        ModelSyncTag(),
        Format("There is no login at the game server after {0} seconds: the game begins without it. Its "
               "address is in the configuration \"connection\".",
               waited));
  }
  self->isTimedOut_ = true;
  Log::Info(ModelSyncTag(), "ModelSync - Timing out...");
  self->connected_.Resolve();
  self->modelSyncCompletedSignal_->Dispatch();
}

// ---- The two ways to sync

Routine ModelSyncService::RunContinuously(Self self) {
  for (;;) {
    switch (self->syncState_) {
      case SyncLoopState::LoggingIn:
      case SyncLoopState::GettingSync:
        // Only the answer that was late is dropped, not all that follow: or the game would never connect.
        self->isTimedOut_ = false;
        co_await Advance(self);
        break;
      case SyncLoopState::Connected:
        co_await WaitWhileInState(self, kTimeBetweenSaves, SyncLoopState::Connected);
        co_await TrySyncData(self);
        break;
      case SyncLoopState::DisconnectedOnHold:
        co_await WaitWhileInState(self, kTimeOnHold, SyncLoopState::DisconnectedOnHold);
        break;
    }
  }
}

Routine ModelSyncService::RunOnDemand(Self self, bool isSyncing) {
  self->isTimedOut_ = false;
  while (!self->isTimedOut_ && self->syncState_ != SyncLoopState::Connected &&
         self->syncState_ != SyncLoopState::DisconnectedOnHold) {
    co_await Advance(self);
  }
  if (isSyncing) co_await TrySyncData(self);
}

Routine ModelSyncService::WaitWhileInState(Self self, int seconds, SyncLoopState state) {
  self->isTimedOut_ = false;
  for (int waited = 0; waited < seconds && self->syncState_ == state; ++waited) co_await RealSeconds(1);
}

// One step towards Connected. A server that has not let the game get on is left alone for a moment.
Routine ModelSyncService::Advance(Self self) {
  const SyncLoopState before = self->syncState_;
  co_await (before == SyncLoopState::LoggingIn ? TryLogin(self) : TryGetPlayerData(self));
  const SyncLoopState now = self->syncState_;
  const bool isFurther = now == SyncLoopState::Connected ||
                         (before == SyncLoopState::LoggingIn && now == SyncLoopState::GettingSync);
  if (!isFurther) co_await RealSeconds(kTimeAfterFailure);
}

void ModelSyncService::SyncData() {
  if (syncType_ != SyncType::OnDemand) {
    Log::Warning(ModelSyncTag(), "SyncData will only work when syncType is OnDemand, sync type is now " +
                                     EnumName(syncType_));
  } else if (!isDataSyncEnabled_) {
    Log::Warning(ModelSyncTag(), "DataSync is disabled, will not attempt to sync player state");
  } else {
    isTimedOut_ = false;
    if (syncState_ == SyncLoopState::Connected) {
      routineRunner_->StartRoutine(TrySyncData(Shared(this)));
    } else if (!isLoggedIn_) {
      syncState_ = SyncLoopState::LoggingIn;
      routineRunner_->StartRoutine(RunOnDemand(Shared(this), true));
    } else {
      Log::Warning(
          ModelSyncTag(),
          "Sync Data was called before sync state is ready, listen to the ModelSyncCompletedSignal to "
          "know when it is safe to sync data. Current Sync State:" +
              EnumName(syncState_));
    }
  }
}

// ---- Beginning anew

Routine ModelSyncService::TryConnect(Self self) {
  if (self->syncState_ == SyncLoopState::DisconnectedOnHold) self->ResumeConnectionAfterHold();
  // The start does not wait for a slow server, a login does.
  while (self->syncState_ == SyncLoopState::LoggingIn || self->syncState_ == SyncLoopState::GettingSync)
    co_await RunOnDemand(self, false);
}

// She may go on with another phone.
void ModelSyncService::OnPaused() {
  if (syncType_ == SyncType::Continuous) routineRunner_->StartRoutine(TrySyncData(Shared(this)));
}

void ModelSyncService::OnResumed(float /*seconds*/) {
  routineRunner_->StartRoutine(WakeUp(Shared(this)));
}

// Another phone may have been played meanwhile: what it has done comes before anything is sent from here.
Routine ModelSyncService::WakeUp(Self self) {
  self->RestartFlowAfterBackground();
  for (int i = 0; i < kWakeUpAttempts; ++i) {
    co_await TryConnect(self);
    if (self->syncState_ == SyncLoopState::Connected) co_return;
    co_await RealSeconds(kTimeBetweenSaves);  // the phone may have to find its network first
  }
}

void ModelSyncService::RestartFlow(bool isSyncing) {
  syncState_ = SyncLoopState::GettingSync;
  modelSyncStartSignal_->Dispatch();
  routineRunner_->StartRoutine(RunOnDemand(Shared(this), isSyncing));
}

void ModelSyncService::LogInAnew() {
  syncState_ = SyncLoopState::LoggingIn;
  modelSyncStartSignal_->Dispatch();
}

// ---- Errors

void ModelSyncService::HandleErrorResponse(RequestResult result, const std::string& reply) {
  Log::Info(ModelSyncTag(), Format("ModelSync.HandleErrorResponse (result={0})\nresponse: {1}",
                                   EnumName(result), ForLog(reply)));
  syncState_ = SyncLoopState::DisconnectedOnHold;
  switch (result) {
    case RequestResult::NoInternet:
      flowDisconnectReason_ = FlowDisconnectReason::NoInternet;
      break;
    case RequestResult::CantReachServer:
      flowDisconnectReason_ = FlowDisconnectReason::CantReachServer;
      break;
    case RequestResult::UnAuthorized:
      flowDisconnectReason_ = FlowDisconnectReason::ExpiredToken;
      break;
    case RequestResult::InternalServerError:
      flowDisconnectReason_ = FlowDisconnectReason::ServerInternalError;
      break;
    case RequestResult::OkWithErrorInside:
      HandleServerError(reply);
      break;
    default:
      break;
  }
  connectionDisconnectedSignal_->Dispatch(flowDisconnectReason_);
}

void ModelSyncService::HandleServerError(const std::string& reply) {
  const auto error = ServerErrorData::Read(reply);
  if (!error) {
    flowDisconnectReason_ = FlowDisconnectReason::ServerInternalError;
    return;
  }
  Log::Info(ModelSyncTag(), "Handling server error message: " + ForLog(error->ToString()));
  if (error->code == 17) {
    flowDisconnectReason_ = FlowDisconnectReason::ClientUpdateStarted;
  } else if (error->code == 401) {
    flowDisconnectReason_ = FlowDisconnectReason::ExpiredToken;
  } else if (error->code == 500 && error->message == kPlayerNotFound) {
    Log::Info(ModelSyncTag(),
              "ModelSync.HandleErrorResponse() - PlayerId not found on server => staring new game");
    SentRows::Forget();
    SavePlayerId("0");
    gameDB_->SaveSyncInfo("lastStateUpdate", "");
    LogInAnew();
  }
}

}  // namespace Orvane

// Keeps the player's records and the config tables in step with the game server: logs in, takes what the
// server has, then sends what changes here.
//
// The game never waits for it but at its start, and there no longer than a few seconds. A row that was
// changed while it was being sent is sent again; what a broken upload has left is sent after the next start.
// When two phones have changed a row, the copy in which more is new stays; SentRows tells.
// Without a server ("syncType" is "Off") nothing is sent, and nothing waits.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "data/StoredData.h"
#include "engine/injection/Inject.h"
#include "engine/injection/Promise.h"
#include "engine/scene/Routine.h"
#include "kernel/ISyncService.h"
#include "network/ConnectionHandler.h"
#include "network/Turns.h"

namespace Orvane {

class IRoutineRunner;
class ServerTime;
struct ConnectionDisconnectedSignal;
struct ModelSyncCompletedSignal;
struct ModelSyncStartSignal;
struct SyncConfigsSignal;
struct SyncReply;
struct SyncSharedStateSignal;
struct SyncStatesSignal;

// Why the sync has stopped.
enum class FlowDisconnectReason {
  Undefined,
  NoInternet,
  CantReachServer,
  ServerInternalError,
  ExpiredToken,
  SwitchUser,
  ClientUpdateStarted
};
BOOST_DESCRIBE_ENUM(FlowDisconnectReason, Undefined, NoInternet, CantReachServer, ServerInternalError,
                    ExpiredToken, SwitchUser, ClientUpdateStarted)

class ModelSyncService : public Injectable, public ISyncService {
 public:
  enum class SyncLoopState {
    LoggingIn,
    GettingSync,
    Connected,
    DisconnectedOnHold  // until somebody begins anew
  };
  BOOST_DESCRIBE_NESTED_ENUM(SyncLoopState, LoggingIn, GettingSync, Connected, DisconnectedOnHold)
  enum class SyncType {
    Continuous,  // every few seconds
    OnDemand,    // when the game calls SyncData
    Off
  };
  BOOST_DESCRIBE_NESTED_ENUM(SyncType, Continuous, OnDemand, Off)

  // Resolves once the first sync is done, has taken too long, or is not wanted. The start of the game waits
  // for it.
  virtual Promise<> TryConnectToServer();

  int GetMaxProgress() override;
  void ReportMaxProgress(int maxProgress) override;
  void SyncData() override;
  void GetServerTime() override;

  // Ends in that state, or after as many seconds as the start waits for it. Then IsTimeOut() is true, and the
  // answer that is under way will be dropped.
  Routine WaitForState(SyncLoopState state) { return Wait(Shared(this), state); }
  bool IsTimeOut() const { return isTimedOut_; }
  SyncLoopState State() const { return syncState_; }

  // Ends once the game is connected, or cannot be. After a failure it logs in anew.
  Routine Connect() { return TryConnect(Shared(this)); }
  // Plays on as another player of the server, "0" as a new one, once that one's records are here. Until then,
  // and when they cannot be had, nothing changes. Ends then.
  Routine SwitchUserAndRestartFlow(const std::string& newPlayerId) {
    return TrySwitchUser(Shared(this), newPlayerId);
  }
  // Takes what the server has, without a new login; then sends what has changed here, if wanted.
  void RestartFlow(bool isSyncing);
  void RestartFlowAfterUserSwitch() { LogInAnew(); }
  void RestartFlowAfterBackground() { LogInAnew(); }
  void ResumeConnectionAfterHold() { LogInAnew(); }

  // For every answer of the server that is not Ok, whoever has asked: the sync stops, and the reason is told.
  void HandleErrorResponse(ConnectionHandler::RequestResult result, const std::string& reply);

  // For developers: sends one config row to the server.
  virtual Routine UploadConfig(std::shared_ptr<IConfigData> row);

 private:
  using RequestResult = ConnectionHandler::RequestResult;
  using RequestType = ConnectionHandler::RequestType;
  // Routines keep the service alive; they end with the context.
  using Self = std::shared_ptr<ModelSyncService>;
  struct Answer;

  SyncType ReadSettings();
  void LogInAnew();
  void OnPaused();
  void OnResumed(float seconds);

  static Routine Wait(Self self, SyncLoopState state);
  static Routine RunContinuously(Self self);
  static Routine RunOnDemand(Self self, bool isSyncing);
  static Routine TryConnect(Self self);
  static Routine WakeUp(Self self);
  static Routine WaitWhileInState(Self self, int seconds, SyncLoopState state);

  // The steps. Each sends one request and deals with its answer before the next one begins.
  static Routine Advance(Self self);
  static Routine TryLogin(Self self);
  static Routine TryGetPlayerData(Self self);
  static Routine TrySyncData(Self self);
  static Routine TrySwitchUser(Self self, std::string playerId);
  static Routine TryGetServerTime(Self self);
  static Routine SendChanges(Self self);
  static Routine StoreConfigs(Self self, std::shared_ptr<Answer> answer);

  static Routine Upload(Self self, std::shared_ptr<IConfigData> row);

  bool IsTooLate() const;
  void HandleLoginResponse(const Answer& answer);
  void HandleSyncStateResponse(const Answer& answer);
  // "all" names the player's records when each of them was replaced.
  void FinishSync(const SyncReply& reply, const std::vector<std::string>& all = {});
  bool StoreRows(const SyncReply& reply, SyncStatus sent);
  void SaveNotes(const SyncReply& reply);
  std::vector<std::string> StoreOtherPlayer(const std::string& playerId, const SyncReply& reply);
  void SavePlayerId(const std::string& playerId);
  void FindPlayer();
  void SetServerTime(const std::string& time);
  std::string CollectChanges();
  void HandleServerError(const std::string& reply);

  Inject<IGameDB> gameDB_{this};
  Inject<ServerTime> serverTime_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<ConnectionHandler> connectionHandler_{this};
  Inject<ConnectionHandler> otherPlayersHandler_{this};
  Inject<ModelSyncStartSignal> modelSyncStartSignal_{this};
  Inject<ModelSyncCompletedSignal> modelSyncCompletedSignal_{this};
  Inject<ConnectionDisconnectedSignal> connectionDisconnectedSignal_{this};
  Inject<SyncConfigsSignal> syncConfigsSignal_{this};
  Inject<SyncSharedStateSignal> syncSharedStateSignal_{this};
  Inject<SyncStatesSignal> syncStatesSignal_{this};

  const Promise<> connected_;
  SyncLoopState syncState_ = SyncLoopState::LoggingIn;
  FlowDisconnectReason flowDisconnectReason_ = FlowDisconnectReason::Undefined;
  SyncType syncType_ = SyncType::Off;
  float syncLoopLength_ = 5;  // seconds that the start waits
  bool isDataSyncEnabled_ = true;
  bool isLoggedIn_ = false;
  bool isTimedOut_ = false;

  Turns steps_;  // the player changes within one: no answer ever meets another player's records
};

}  // namespace Orvane

// Links the player's logins at social networks to the player on the game server, so that the same login
// brings the same player back on every phone.
#pragma once

#include <memory>
#include <string>

#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "network/ConnectionHandler.h"
#include "network/SocialConnectData.h"

namespace Orvane {

class GeneralParameterConfigModel;
class IRoutineRunner;
class ModelSyncService;
class RelationshipScoreStateModel;
struct RelationshipsScoresUpdateSignal;
struct SocialNetworkServerVerificationCompleteSignal;
struct SocialSyncCompletedSignal;
struct SocialSyncStartedSignal;
struct SyncSharedStateSignal;
struct SyncStatesSignal;

class ISocialSync {
 public:
  virtual ~ISocialSync() = default;
  // Of the player's friends in that level; not more often than the general parameters allow.
  virtual void RefreshRelationsScores(const std::string& levelConfigId) = 0;
  virtual void RefreshRelationships() = 0;
};

class SocialSync : public Injectable, public ISocialSync {
 public:
  void OnInjected() override { Init(); }
  void Init();

  // Goes on after the call; signals tell how it ends. A login that the server knows as another player's makes
  // the game go on as that player.
  virtual void ConnectToNetwork(const SocialConnectData& socialConnectData);
  // Goes on as another player of the server; "0" begins a new game.
  void SwitchUser(const std::string& playerId);

  void RefreshRelationsScores(const std::string& levelConfigId) override;
  void RefreshRelationships() override;

 private:
  using RequestResult = ConnectionHandler::RequestResult;
  // Routines keep the service alive; they end with the context.
  using Self = std::shared_ptr<SocialSync>;

  static Routine Connect(Self self, SocialConnectData data);
  static Routine PlayAs(Self self, std::string playerId, SocialConnectData data);
  void HandleConnectToNetworkResponse(const SocialConnectData& data, RequestResult result,
                                      const std::string& response);
  bool IsRefreshDue(const std::string& levelConfigId) const;
  void HandleGetRelationshipsScoresResponse(const std::string& levelConfigId, RequestResult result,
                                            const std::string& response);

  Inject<SocialStateModel> socialStateModel_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<ModelSyncService> modelSyncService_{this};
  Inject<ConnectionHandler> connectionHandler_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<RelationshipScoreStateModel> relationshipScoreStateModel_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<SocialNetworkServerVerificationCompleteSignal> handleSocialServerVerificationSignal_{this};
  Inject<SocialSyncStartedSignal> socialSyncStartedSignal_{this};
  Inject<SocialSyncCompletedSignal> socialSyncCompletedSignal_{this};
  Inject<RelationshipsScoresUpdateSignal> relationshipsScoresUpdateSignal_{this};
  Inject<SyncSharedStateSignal> syncSharedStateSignal_{this};
  Inject<SyncStatesSignal> syncStatesSignal_{this};
};

}  // namespace Orvane

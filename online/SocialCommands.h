// What follows from logins at social networks and at the phone's game service, from friends and from teams.
#pragma once

#include "data/MatchStateModel.h"
#include "data/RelationshipStateModel.h"
#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "kernel/GameCommand.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/IModalityManager.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/ISyncService.h"
#include "kernel/SocialSignals.h"
#include "network/RemoteImageService.h"
#include "online/ITeamSyncService.h"
#include "online/SocialSync.h"
#include "publishing/ISocialService.h"

namespace Orvane {

// ---- Logins, which are handed on to the game server

class SocialNetworkAuthenticateCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<bool> isLoggedIn_{this};
  Inject<ISocialNetworkService> socialNetworkService_{this};
  Inject<SocialSync> socialSync_{this};
  Inject<SocialStateModel> socialStateModel_{this};
};

class SocialServiceAuthenticateCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<ISocialService> socialService_{this};
  Inject<SocialSync> socialSync_{this};
};

class SocialNetworkUserEmailReadyCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<std::string> email_{this};
  Inject<SocialStateModel> socialStateModel_{this};
};

class HandleSocialServerVerificationCompleteCommand : public Command {
 public:
  void Execute() override {}
  std::string GetSocialNetworkName() const;

 private:
  Inject<SocialNetwork> socialNetwork_{this};
  Inject<IGeneralDialogService> generalDialog_{this};
  Inject<SocialStateModel> socialStateModel_{this};
};

class SocialNetworkAppRequestResultCommand : public Command {
 public:
  void Execute() override {}
  void ShowAppRequestDialog();

 private:
  Inject<bool> actionSucceed_{this};
  Inject<std::string> result_{this};
  Inject<IGeneralDialogService> generalDialog_{this};
  Inject<IModalityManager> modalityManager_{this};
};

class OnSocialNetworkInitCommand : public Command {
 public:
  void Execute() override {}
};

// ---- Friends and requests

// Loads the friends' pictures, so that they are there when they are shown.
class HandleRelationshipsUpdateCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<RemoteImageService> remoteImageService_{this};
  Inject<RelationshipStateModel> relationshipStateModel_{this};
};

class OnRequestReceivedCommand : public GameCommand {
 public:
  void Execute() override;
};

// ---- The phone's own screens

class ShowLeaderboardButtonCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<ISocialService> socialService_{this};
};

class ShowAchievementsCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<ISocialService> socialService_{this};
};

// ---- For games that bind them to signals of their own

// Adds the score of the match to that of the player's team.
class RefreshTeamStateCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void OnUpdated(int teamScore);
  void OnFailed(std::string error);

  Inject<ITeamSyncService> teamSyncService_{this};
  Inject<TeamStateModel> teamStateModel_{this};
  Inject<MatchStateModel> matchStateModel_{this};
};

// The signal carries the level.
class ReportMaxProgressCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<int> levelReached_{this};
  Inject<ISyncService> syncService_{this};
};

class OnTimerLoopCompleteCommand : public Command {
 public:
  void Execute() override {}
};

}  // namespace Orvane

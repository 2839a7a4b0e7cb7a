// What follows from logins at social networks and at the phone's game service, from friends and from teams.
#pragma once

#include "data/MatchStateModel.h"
#include "data/RelationshipStateModel.h"
#include "data/RequestStateModel.h"
#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "kernel/GameCommand.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/ISocialService.h"
#include "kernel/SocialSignals.h"
#include "online/ISyncService.h"
#include "online/ITeamSyncService.h"
#include "online/SocialSync.h"
#include "publishing/RemoteImageService.h"
#include "scenes-ui/IGeneralDialogService.h"
#include "scenes-ui/IModalityManager.h"

namespace Orvane {

// ---- Logins, which are handed on to the game server

class SocialNetworkAuthenticateCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<bool> isLoggedIn{this};
  Inject<ISocialNetworkService> socialNetworkService{this};
  Inject<SocialSync> socialSync{this};
  Inject<SocialStateModel> socialStateModel{this};
};

class SocialServiceAuthenticateCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<ISocialService> socialService{this};
  Inject<SocialSync> socialSync{this};
};

class SocialNetworkUserEmailReadyCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<std::string> email{this};
  Inject<SocialStateModel> socialStateModel{this};
};

class HandleSocialServerVerificationCompleteCommand : public Command {
 public:
  void Execute() override {}
  std::string GetSocialNetworkName() const;

 private:
  Inject<SocialNetwork> socialNetwork{this};
  Inject<IGeneralDialogService> generalDialog{this};
  Inject<SocialStateModel> socialStateModel{this};
};

class SocialNetworkAppRequestResultCommand : public Command {
 public:
  void Execute() override {}
  void ShowAppRequestDialog();

 private:
  Inject<bool> actionSucceed{this};
  Inject<std::string> result{this};
  Inject<IGeneralDialogService> generalDialog{this};
  Inject<IModalityManager> modalityManager{this};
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
  Inject<RemoteImageService> remoteImageService{this};
  Inject<RelationshipStateModel> relationshipStateModel{this};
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
  Inject<ISocialService> socialService{this};
};

class ShowAchievementsCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<ISocialService> socialService{this};
};

// ---- For games that bind them to signals of their own

// Adds the score of the match to that of the player's team.
class RefreshTeamStateCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void OnUpdated(int teamScore);
  void OnFailed(std::string error);

  Inject<ITeamSyncService> teamSyncService{this};
  Inject<TeamStateModel> teamStateModel{this};
  Inject<MatchStateModel> matchStateModel{this};
};

// The signal carries the level.
class ReportMaxProgressCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<int> levelReached{this};
  Inject<ISyncService> syncService{this};
};

class OnTimerLoopCompleteCommand : public Command {
 public:
  void Execute() override {}
};

}  // namespace Orvane

#include "online/SocialCommands.h"

#include "engine/core/Format.h"
#include "engine/device/Application.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {

// ---- Logins

void SocialNetworkAuthenticateCommand::Execute() {
  CoreLogger::LogDebug(LoggerModules::SocialServices(), Format("Execute IsLoggedIn {0}", *isLoggedIn_));
  SocialStateModel::SetWaitingForSocialLogin(false);
  if (!*isLoggedIn_) return;
  SocialConnectData data;
  data.network = SocialNetwork::Facebook;
  data.email = socialNetworkService_->Email();
  data.photoUrl = socialNetworkService_->PhotoUrl();
  data.userName = socialNetworkService_->UserName();
  data.userId = socialNetworkService_->UserId();
  data.userToken = socialNetworkService_->UserToken();
  data.initiatedByUser = true;
  socialSync_->ConnectToNetwork(data);
}

void SocialServiceAuthenticateCommand::Execute() {
  CoreLogger::LogDebug("SocialServiceAuthenticateCommand",
                       Format("Execute IsAuthenticated:{0} SocialId:{1}", socialService_->IsAuthenticated(),
                              socialService_->SocialId()));
  // The player may have signed out since the signal.
  if (!socialService_->IsAuthenticated()) return;
  SocialConnectData data;
  data.userId = socialService_->SocialId();
  data.network = Application::Platform() == RuntimePlatform::Android ? SocialNetwork::PlayServices
                                                                     : SocialNetwork::GameCenter;
  socialSync_->ConnectToNetwork(data);
}

void SocialNetworkUserEmailReadyCommand::Execute() {
  socialStateModel_->SetEmail(*email_);
}

std::string HandleSocialServerVerificationCompleteCommand::GetSocialNetworkName() const {
  switch (*socialNetwork_) {
    case SocialNetwork::Facebook:
      return "facebook";
    case SocialNetwork::GameCenter:
      return "Game Center";
    case SocialNetwork::PlayServices:
      return "Google Play";
    default:
      return "No Network";
  }
}

void SocialNetworkAppRequestResultCommand::ShowAppRequestDialog() {
  const auto data = std::make_shared<GeneralDialogData>();
  data->title = "Notification";
  data->message = *result_;
  generalDialog_->Show(data, true, false, false);
}

// ---- Friends and requests

void HandleRelationshipsUpdateCommand::Execute() {
  Log::Info("HandleRelationshipsUpdageCommand.Execute - Updating all images");
  for (const auto& friendState : relationshipStateModel_->GetAllSharedState()) {
    const std::string address = relationshipStateModel_->GetFriendImage(friendState->id);
    if (address.empty()) continue;
    Log::Info("HandleRelationshipsUpdateCommand - Adding image to cache...");
    remoteImageService_->getCachedWWW(address);
  }
}

void OnRequestReceivedCommand::Execute() {
  logger_->Info(tag_, "Execute");
}

// ---- The phone's own screens

void ShowLeaderboardButtonCommand::Execute() {
  CoreLogger::LogDebug("ShowLeaderboardCommand", "Execute");
  socialService_->ShowLeaderboard();
}

void ShowAchievementsCommand::Execute() {
  CoreLogger::LogDebug("AchievementsButtonCommand", "Execute");
  socialService_->ShowAchievements();
}

// ---- Teams and levels

void RefreshTeamStateCommand::Execute() {
  logger_->Info("RefreshTeamScoreCommand.Execute");
  const int score = matchStateModel_->GetScore("");
  if (!teamStateModel_->PlayerHasATeam() || score <= 0) return;
  teamSyncService_->UpdateTeamScore(score)
      .Then({Shared(this), &RefreshTeamStateCommand::OnUpdated})
      .OnError({Shared(this), &RefreshTeamStateCommand::OnFailed});
}

void RefreshTeamStateCommand::OnUpdated(int teamScore) {
  logger_->Info(tag_, Format("Team state score updated successfully :{0}", teamScore));
}

void RefreshTeamStateCommand::OnFailed(std::string /*error*/) {
  logger_->Info(tag_, "Team state score update failed");
}

void ReportMaxProgressCommand::Execute() {
  Log::Info(Format("ReportMaxProgressCommand.Execute : reporting max progress for new level reached - {0}",
                   *levelReached_));
  syncService_->ReportMaxProgress(*levelReached_);
}

}  // namespace Orvane

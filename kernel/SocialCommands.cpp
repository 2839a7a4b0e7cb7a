#include "kernel/SocialCommands.h"

#include "engine/core/Format.h"
#include "engine/device/Application.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {

// ---- Logins

void SocialNetworkAuthenticateCommand::Execute() {
  CoreLogger::LogDebug(LoggerModules::SocialServices(), Format("Execute IsLoggedIn {0}", *isLoggedIn));
  SocialStateModel::SetWaitingForSocialLogin(false);
  if (!*isLoggedIn) return;
  SocialConnectData data;
  data.network = SocialNetwork::Facebook;
  data.email = socialNetworkService->Email();
  data.photoUrl = socialNetworkService->PhotoUrl();
  data.userName = socialNetworkService->UserName();
  data.userId = socialNetworkService->UserId();
  data.userToken = socialNetworkService->UserToken();
  data.initiatedByUser = true;
  socialSync->ConnectToNetwork(data);
}

void SocialServiceAuthenticateCommand::Execute() {
  CoreLogger::LogDebug("SocialServiceAuthenticateCommand",
                       Format("Execute IsAuthenticated:{0} SocialId:{1}", socialService->IsAuthenticated(),
                              socialService->SocialId()));
  // The player may have signed out since the signal.
  if (!socialService->IsAuthenticated()) return;
  SocialConnectData data;
  data.userId = socialService->SocialId();
  data.network = Application::Platform() == RuntimePlatform::Android ? SocialNetwork::PlayServices
                                                                     : SocialNetwork::GameCenter;
  socialSync->ConnectToNetwork(data);
}

void SocialNetworkUserEmailReadyCommand::Execute() {
  socialStateModel->SetEmail(*email);
}

std::string HandleSocialServerVerificationCompleteCommand::GetSocialNetworkName() const {
  switch (*socialNetwork) {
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
  data->message = *result;
  generalDialog->Show(data, true, false, false);
}

// ---- Friends and requests

void HandleRelationshipsUpdateCommand::Execute() {
  Log::Info("HandleRelationshipsUpdageCommand.Execute - Updating all images");
  for (const auto& friendState : relationshipStateModel->GetAllSharedState()) {
    const std::string address = relationshipStateModel->GetFriendImage(friendState->id);
    if (address.empty()) continue;
    Log::Info("HandleRelationshipsUpdateCommand - Adding image to cache...");
    remoteImageService->getCachedWWW(address);
  }
}

void OnRequestReceivedCommand::Execute() {
  logger->Info(Tag, "Execute");
}

// ---- The phone's own screens

void ShowLeaderboardButtonCommand::Execute() {
  CoreLogger::LogDebug("ShowLeaderboardCommand", "Execute");
  socialService->ShowLeaderboard();
}

void ShowAchievementsCommand::Execute() {
  CoreLogger::LogDebug("AchievementsButtonCommand", "Execute");
  socialService->ShowAchievements();
}

// ---- Teams and levels

void RefreshTeamStateCommand::Execute() {
  logger->Info("RefreshTeamScoreCommand.Execute");
  const int score = matchStateModel->GetScore("");
  if (!teamStateModel->PlayerHasATeam() || score <= 0) return;
  teamSyncService->UpdateTeamScore(score)
      .Then({Shared(this), &RefreshTeamStateCommand::OnUpdated})
      .OnError({Shared(this), &RefreshTeamStateCommand::OnFailed});
}

void RefreshTeamStateCommand::OnUpdated(int teamScore) {
  logger->Info(Tag, Format("Team state score updated successfully :{0}", teamScore));
}

void RefreshTeamStateCommand::OnFailed(std::string /*error*/) {
  logger->Info(Tag, "Team state score update failed");
}

void ReportMaxProgressCommand::Execute() {
  Log::Info(Format("ReportMaxProgressCommand.Execute : reporting max progress for new level reached - {0}",
                   *levelReached));
  syncService->ReportMaxProgress(*levelReached);
}

}  // namespace Orvane

#include "publishing/QvPSocial.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "publishing/SocialNotConnectedCanvas.h"

namespace Orvane {

QvPSocial::QvPSocial() : QvPService("getSocial", "QvPSocial::AndroidImpl: failed to get native instance.") {}

void QvPSocial::Members(MemberList& list) {
  QvPService::Members(list);
  list.Operation("OnSocialSignInSuccess", &QvPSocial::OnSocialSignInSuccess);
  list.Operation("OnSocialSignInFail", &QvPSocial::OnSocialSignInFail);
  list.Operation("OnSocialSignOut", &QvPSocial::OnSocialSignOut);
}

void QvPSocial::SignIn(bool force, Callback<bool> onSignIn) {
  if (!QvPCore::Instance()->IsConnectedToTheInternet()) {
    force ? InformNoInternet() : onSignIn(false);
    return;
  }
  onSignIn_ = std::move(onSignIn);
  const NativeObject service = Native();
  service ? service.Call("signIn", force) : onSignIn_(false);
}

void QvPSocial::SignOut(Callback<> onSignOut) {
  if (!QvPCore::Instance()->IsConnectedToTheInternet()) return InformNoInternet();
  onSignOut_ = std::move(onSignOut);
  const NativeObject service = Native();
  service ? service.Call("signOut") : onSignOut_();
}

void QvPSocial::SetPlayerScore(std::int64_t score, const std::string& leaderboardId) {
  Call("setPlayerScore", score, leaderboardId);
}

void QvPSocial::ReportProgress(const std::string& achievementId, double progress) {
  Call("reportProgress", achievementId, progress);
}

void QvPSocial::ShowLeaderboard(const std::optional<std::string>& leaderboardId) {
  if (CanOpen()) Call("showLeaderboard", leaderboardId);
}

void QvPSocial::ShowAchievements() {
  if (CanOpen()) Call("showAchievements");
}

void QvPSocial::ResetAllAchievements() {
  Log::Info("QvPSocial::AndroidImpl: ResetAllAchievements not implemented.");
}

bool QvPSocial::CanOpen() {
  if (QvPCore::Instance()->IsConnectedToTheInternet() || IsSignedIn()) return true;
  InformNoInternet();
  return false;
}

void QvPSocial::InformNoInternet() {
  Log::Info("QvPSocial::InformNoInternet:");
  SocialNotConnectedCanvas::Show("SocialNotConnectedCanvas");
}

void QvPSocial::OnSocialSignInSuccess() {
  onSignIn_(true);
}
void QvPSocial::OnSocialSignInFail() {
  onSignIn_(false);
}
void QvPSocial::OnSocialSignOut() {
  onSignOut_();
}

}  // namespace Orvane

/*
 * Decides when the player may be asked for a rating, and hands sign-in, scores and sharing on to
 * the phone through QvP. The rating rules rest on the points, the refusal and the last showing,
 * read from the stored preferences at construction. Both point methods look for a new version,
 * then set the points, then ask ShouldShow; showing is left to the caller, and Show starts the
 * wait anew. The outcome of signing in or out comes back through OnSignIn and OnSignOut, which
 * tell HalvoEventSystem.
 */
#include "publishing/HalvoSmallServices.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/device/Application.h"
#include "foundation/QvPlayerPrefs.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/QvPRateUs.h"
#include "publishing/QvPSocial.h"

namespace Orvane {
namespace {

// Saved values are found by these names; under a changed name, what a player has stored would no
// longer be read.
constexpr char kNeverShowKey[] = "QvPRateUsNeverShow", kPointsKey[] = "satisfactionPoints",
               kLastDisplayedKey[] = "lastDisplayed", kLastVersionKey[] = "lastUpdatedVersion";

}  // namespace

// ---- HalvoRateUsService

HalvoRateUsService::HalvoRateUsService()
    : satisfactionPoints_(QvPlayerPrefs::GetValue(kPointsKey, 0)),
      neverShow_(QvPlayerPrefs::GetValue(kNeverShowKey, false)),
      lastDisplayed_(
          DateTime::Parse(QvPlayerPrefs::GetValue(kLastDisplayedKey, "")).value_or(DateTime::Earliest())) {}

void HalvoRateUsService::UpdateInfo() {
  std::string digits = Application::Version();
  // Without its dots the version is read as one number: 1.4.2 becomes 142. Text that is still no
  // number counts as 0.
  std::erase(digits, '.');
  const int version = ParseInt32(digits).value_or(0), last = QvPlayerPrefs::GetValue(kLastVersionKey, -1);
  // With nothing stored, as on a first run, this is -1, so the version is then saved and the
  // points cleared.
  if (last == -1)
    Log::Warning("[RateUsService] Warning - Could not parse last version updated by rate us service");
  if (last >= version) return;
  QvPlayerPrefs::SetValue(kLastVersionKey, version);
  ResetPoints();
}

void HalvoRateUsService::ResetPoints() {
  satisfactionPoints_ = 0;
  QvPlayerPrefs::SetValue(kPointsKey, 0);
}

bool HalvoRateUsService::SmallSatisfactionPointReached() {
  UpdateInfo();
  // Counted after UpdateInfo, which may clear the points: the first success in a new version
  // leaves 1, not 0.
  ++satisfactionPoints_;
  return ShouldShow(false);
}

bool HalvoRateUsService::LargeSatisfactionPointReached() {
  UpdateInfo();
  satisfactionPoints_ = kSatisfactionPointsThreshold + 1;
  return ShouldShow(false);
}

bool HalvoRateUsService::ShouldShow(bool resetPoints) {
  // A gap of 2 minutes refuses, one of exactly 3 passes. If the clock went back an hour, the gap
  // of -60 counts as 60 and passes too.
  constexpr double kCoolDown = 3;  // minutes
  if (neverShow_) {
    Log::Info("ShouldShow return false since _neverShow = true");
    return false;
  }
  // The clock may have been ahead then.
  if (std::abs((DateTime::Now() - lastDisplayed_).TotalMinutes()) < kCoolDown) {
    Log::Info("ShouldShow return false since CoolDown is not over");
    return false;
  }
  if (satisfactionPoints_ < kSatisfactionPointsThreshold) {
    Log::Info("ShouldShow return false since _satisfactionPoints '" + NumberText(satisfactionPoints_) +
              "' < _satisfactionPointsThreshold '" + NumberText(kSatisfactionPointsThreshold) + "'");
    return false;
  }
  // Reached only when every check has passed, so a refusal costs no points.
  if (resetPoints) ResetPoints();
  return true;
}

void HalvoRateUsService::Show(bool /*userAction*/) {
  // The wait runs from here, not from a true answer of ShouldShow. Nothing here looks at
  // neverShow_, so the caller has to ask first.
  lastDisplayed_ = DateTime::Now();
  QvPlayerPrefs::SetValue(kLastDisplayedKey, lastDisplayed_.Text());
  QvP<QvPRateUs>()->Button();
}

void HalvoRateUsService::NeverShow() {
  neverShow_ = true;
  QvPlayerPrefs::SetValue(kNeverShowKey, true);
}

// ---- HalvoSocialService

void HalvoSocialService::Init() {
  QvP<QvPSocial>()->SignIn(false, {this, &HalvoSocialService::OnSignIn});
}

void HalvoSocialService::Authenticate() {
  QvP<QvPSocial>()->SignIn(true, {this, &HalvoSocialService::OnSignIn});
}

void HalvoSocialService::OnSignIn(bool success) {
  Log::Info(std::string("SocialService::OnAuthenticate: ") + (success ? "True" : "False"));
  // Failure is told as well, and in the same way for Init and Authenticate.
  HalvoEventSystem::Instance()->NotifyOnSocialAuthenticate(success);
}

void HalvoSocialService::SignOut() {
  Log::Info("SocialService::SignOut");
  QvP<QvPSocial>()->SignOut({this, &HalvoSocialService::OnSignOut});
}

void HalvoSocialService::OnSignOut() {
  Log::Info("SocialService::OnSignOut");
  HalvoEventSystem::Instance()->onSocialSignOut.Raise();
}

bool HalvoSocialService::ReportProgress(const std::string& achievementID, double progress) {
  QvP<QvPSocial>()->ReportProgress(achievementID, progress);
  // Says only that the call was passed on, not that the progress was accepted.
  return true;
}

void HalvoSocialService::ResetAllAchievements() {
  QvP<QvPSocial>()->ResetAllAchievements();
}

void HalvoSocialService::SetPlayerScore(const std::string& leaderboardId, std::int64_t score) {
  Log::Info("SocialService::SetPlayerScore:" + NumberText(score) + ",Leaderboard id:" + leaderboardId);
  QvP<QvPSocial>()->SetPlayerScore(score, leaderboardId);
}

void HalvoSocialService::ShowLeaderboard() {
  QvP<QvPSocial>()->ShowLeaderboard(std::nullopt);
}
void HalvoSocialService::ShowLeaderboard(const std::string& gameId) {
  QvP<QvPSocial>()->ShowLeaderboard(gameId);
}
void HalvoSocialService::ShowAchievements() {
  QvP<QvPSocial>()->ShowAchievements();
}
bool HalvoSocialService::IsAuthenticated() {
  return QvP<QvPSocial>()->IsSignedIn();
}

// ---- HalvoShareService

void HalvoShareService::ShareScreenshot() {
  QvP<QvPShare>()->ShareScreenshot();
}
void HalvoShareService::ShareVideo(const std::string& pathToVideo) {
  QvP<QvPShare>()->ShareVideo(pathToVideo);
}
void HalvoShareService::ShareImage(const std::string& pathToImage) {
  QvP<QvPShare>()->ShareImage(pathToImage);
}
void HalvoShareService::ShareLink(const std::string& link) {
  QvP<QvPShare>()->ShareLink(link);
}
void HalvoShareService::ShareAppLink() {
  QvP<QvPShare>()->ShareAppLink();
}

}  // namespace Orvane

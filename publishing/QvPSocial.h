#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "publishing/QvPCore.h"

namespace Orvane {

// The phone's game service: signing in, achievements, leaderboards. Without the internet the player is told
// so wherever it was the player's own wish.
class QvPSocial : public QvPService {
 public:
  QvPSocial();

  // "force": the player wants it, and is asked. The callback hears of later sign-ins, too.
  void SignIn(bool force, Callback<bool> onSignIn);
  void SignOut(Callback<> onSignOut);
  bool IsSignedIn() { return Call<bool>("isSignedIn"); }
  void SetPlayerScore(std::int64_t score, const std::string& leaderboardId);
  // All of them when none is named.
  void ShowLeaderboard(const std::optional<std::string>& leaderboardId);
  // In percent.
  void ReportProgress(const std::string& achievementId, double progress);
  void ShowAchievements();
  void ResetAllAchievements();

  void Members(MemberList& list) override;

 private:
  // Otherwise the player is told why nothing opens.
  bool CanOpen();
  void InformNoInternet();
  void OnSocialSignInSuccess();
  void OnSocialSignInFail();
  void OnSocialSignOut();

  Callback<bool> onSignIn_;
  Callback<> onSignOut_;
};

}  // namespace Orvane

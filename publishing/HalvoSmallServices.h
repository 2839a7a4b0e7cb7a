// The publisher's services that only pass on to the phone, and its rules for asking for a rating.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Object.h"
#include "publishing/HalvoServices.h"

namespace Orvane {

// Not twice within three minutes, and never again once the player has said so.
class HalvoRateUsService : public Object, public IHalvoRateUs {
 public:
  HalvoRateUsService();

  bool SmallSatisfactionPointReached() override;
  bool LargeSatisfactionPointReached() override;
  bool ShouldShowRateUs() override { return ShouldShow(true); }
  void Show(bool userAction) override;
  void NeverShow() override;

 private:
  // A new version of the game begins without points.
  void UpdateInfo();
  bool ShouldShow(bool resetPoints);
  void ResetPoints();

  static constexpr int kSatisfactionPointsThreshold = 0;

  int satisfactionPoints_;
  bool neverShow_;
  DateTime lastDisplayed_;
};

class HalvoSocialService : public Object, public IHalvoSocial {
 public:
  void Init() override;
  void Authenticate() override;
  void SignOut() override;
  bool ReportProgress(const std::string& achievementID, double progress) override;
  void ResetAllAchievements() override;
  void SetPlayerScore(const std::string& leaderboardId, std::int64_t score) override;
  void ShowLeaderboard() override;
  void ShowLeaderboard(const std::string& gameId) override;
  void ShowAchievements() override;
  bool IsAuthenticated() override;
  std::string SocialId() override { return ""; }

 private:
  void OnSignIn(bool success);
  void OnSignOut();
};

class HalvoShareService : public Object, public IHalvoShare {
 public:
  void ShareScreenshot() override;
  void ShareVideo(const std::string& pathToVideo) override;
  void ShareImage(const std::string& pathToImage) override;
  void ShareLink(const std::string& link) override;
  void ShareAppLink() override;
};

}  // namespace Orvane

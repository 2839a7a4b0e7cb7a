// The phone's game service as the game uses it: achievements, leaderboards, and the age that the player gave.
// Whoever is not older than twelve, or never told, has nothing to do with it.
#pragma once

#include <string>

#include "game/progress/GameRecordStateModel.h"
#include "kernel/IModalityManager.h"
#include "publishing/ISocialService.h"
#include "scenes-ui/GameView.h"

namespace Orvane {
class AchievementsConfigModel;
class LeaderboardConfigModel;
}  // namespace Orvane

namespace Game {

class MivoGcGpgsService : public GameView {
 public:
  // Made when it is first asked for; it outlives scenes.
  static Ref<MivoGcGpgsService> Instance();

  bool AgeGateAgeSelected() const;
  void SetAgeGateAge(int age);
  bool IsGcGpgsAllowed() const;

  // Asks for the age, once. A player who gave it is signed in instead.
  void ShowAgeGatePopup();
  void AuthenticateGcGpgs();
  bool IsGcGpgsReady() const { return socialService_->IsAuthenticated(); }

  void ShowLeaderboard() { socialService_->ShowLeaderboard(); }
  void ShowAchievements() { socialService_->ShowAchievements(); }
  void SetLeaderboardScoreByName(const std::string& name, int score);
  void SetLeaderboardScoreById(const std::string& id, int score) {
    socialService_->SetPlayerScore(id, score);
  }
  // In percent.
  void SetAchievementProgressByName(const std::string& name, int progress);
  void SetAchievementProgressById(const std::string& id, int progress) {
    socialService_->ReportProgress(id, progress);
  }

 private:
  void OnAgeGatePopupClose(Ref<IModalHandle> handle);
  void onAuthenticateEvent(bool success);

  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<IModalityManager> modalityManager_{this};
  Inject<ISocialService> socialService_{this};
  Inject<LeaderboardConfigModel> leaderboardConfigModel_{this};
  Inject<AchievementsConfigModel> achieveConfigModel_{this};

  static inline Ref<MivoGcGpgsService> instance_;
  bool processingAgeGate_ = false;
};

}  // namespace Game

// The rules of dance battles. Fans decide them: each side's number follows from how many battles the player
// has finished, and bonuses from the activities since the last one raise the player's. Also draws what an
// opponent dances.
#pragma once

#include <string>
#include <vector>

#include "game/progress/GameGlobalData.h"
#include "game/progress/GameVideoData.h"
#include "game/progress/GameVideoRecordModel.h"

namespace Game {

class ContestGlobalData : public Injectable {
 public:
  // Reads the moves.
  void OnInjected() override;
  // For the start, long before the moves are needed: whether the lists of them are whole, and name clips that
  // there are. Keeps nothing.
  static bool AllCanDance();

  const ListOf<GameSkillsData>& GameSkillsConfigDatas(RoleGender gender) const {
    return gender == RoleGender::Female ? gameSkillsConfigDatasGirl_ : gameSkillsConfigDatasBoy_;
  }

  // ---- Fans of this battle. They end it: the player has won with as many as the opponent, or more.

  // bounsRatio is the part of them that bonuses have brought.
  int GetMyFunsNum(float& bounsRatio) const;
  int GetOpponentFunsNum() const;
  // What so many bonuses, or videos of the opponent's, add to the thousand that everybody starts with.
  static int GetPlayerStarBonus(int bounsCount);
  static int GetOpporenceStarBonus(int watchedVideos);

  // ---- The opponent

  // The same move may come twice. Empty when there are no moves.
  ListOf<GameSkillsData> GetRandomAnimData(RoleGender gender, int randomCount) const;
  static ListOf<GameSceneEffectData> GetRandomEffectList();

  // ---- Shows by chance, for a ranking that has none yet: one for each place but the player's

  static void InitVideoData(GameVideoRecordModel& videos);
  static GameVideoData RandomVideoData();
  // A wall, a floor, loudspeakers and music, as they look by day.
  static std::vector<std::string> GetRandomStageData();

 private:
  // None before the fifteenth battle, and then 1 to 4.
  int OpponentRvWatchTime() const;
  int FinishedBattles() const { return globalData_->recordStateModel()->ShowCompleteTimes(); }

  Inject<GameGlobalData> globalData_{this};

  ListOf<GameSkillsData> gameSkillsConfigDatasGirl_, gameSkillsConfigDatasBoy_;
};

}  // namespace Game

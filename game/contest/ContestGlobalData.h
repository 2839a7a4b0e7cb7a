// The rules of dance battles. Fans decide them: each side's number follows from how many battles the player
// has finished, and bonuses from the activities since the last one raise the player's. Also draws what an
// opponent dances.
#pragma once

#include <string>

#include "game/progress/GameGlobalData.h"
#include "game/progress/GameVideoData.h"

namespace Game {

class ContestGlobalData : public Injectable {
 public:
  // Reads the moves.
  void OnInjected() override;

  const ListOf<GameSkillsData>& GameSkillsConfigDatas(RoleGender gender) const {
    return gender == RoleGender::Female ? gameSkillsConfigDatasGirl_ : gameSkillsConfigDatasBoy_;
  }

  // ---- Fans of this battle. They end it: the player has won with as many as the opponent, or more.

  // bounsRatio is the part of them that bonuses have brought.
  int GetMyFunsNum(float& bounsRatio) const;
  int GetOpponentFunsNum() const;
  // What so many bonuses add to the thousand that everybody starts with.
  static int GetPlayerStarBonus(int bounsCount);

  // ---- The opponent

  // The same move may come twice. Empty when there are no moves.
  ListOf<GameSkillsData> GetRandomAnimData(RoleGender gender, int randomCount) const;
  static ListOf<GameSceneEffectData> GetRandomEffectList();

 private:
  // From 1 to 4 from the fifteenth battle on. Where the game has no videos nobody can watch any: the player
  // gets no bonus either, and could not win.
  int OpponentRvWatchTime() const;
  int FinishedBattles() const { return globalData_->recordStateModel()->ShowCompleteTimes(); }

  Inject<GameGlobalData> globalData_{this};

  ListOf<GameSkillsData> gameSkillsConfigDatasGirl_, gameSkillsConfigDatasBoy_;
};

}  // namespace Game

#include "game/contest/ContestResult.h"

#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/TutorialPosition.h"

namespace Game {

ContestResult::Fans ContestResult::CalculateScore(const std::string& contestName) {
  Fans fans;
  gameDB_->Batch([&] {
    fans = CountFans();
    Finish(contestName);
  });
  return fans;
}

ContestResult::Fans ContestResult::CountFans() {
  Fans fans;
  float bounsRatio = 0;
  fans.mine = contestGlobalData_->GetMyFunsNum(bounsRatio);
  fans.theirs = contestGlobalData_->GetOpponentFunsNum();
  fans.bonus = fans.mine - static_cast<int>((1 - bounsRatio) * static_cast<float>(fans.mine));

  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  gameGlobalData_->AddFans(fans.mine);
  if (isGirl) {
    recordStateModel_->SetBoyFans(recordStateModel_->BoyFans() + fans.theirs);
  } else {
    recordStateModel_->SetGirlFans(recordStateModel_->GirlFans() + fans.theirs);
  }

  contestData_->ThisRoundWin = fans.mine >= fans.theirs;
  recordStateModel_->SetLastContestWin(contestData_->ThisRoundWin);
  recordStateModel_->SetLastContesGirltWin(isGirl == contestData_->ThisRoundWin);
  return fans;
}

void ContestResult::Finish(const std::string& contestName) {
  recordStateModel_->SetShowCompleteTimes(recordStateModel_->ShowCompleteTimes() + 1);
  MoveTutorialOn();
  recordStateModel_->SetData("Scenes_entered_after_3stars_reached", 0);
  recordStateModel_->SetData("Scenes_completed_after_3stars_reached", 0);
  if (contestData_->ThisRoundWin) {
    const int wins = recordStateModel_->contestWinCount() + 1;
    recordStateModel_->SetContestWinCount(wins);
    if (BringsTrophy(wins)) recordStateModel_->SetData(kNewTrophy, true);
  } else {
    recordStateModel_->SetContestLoseCount(recordStateModel_->contestLoseCount() + 1);
  }
  recordStateModel_->SetData("ContestName", contestName);
  const std::string visits(EnumName(MivoSceneID::Contest));
  recordStateModel_->SetData(visits, recordStateModel_->GetInt(visits) + 1);
  GameChallengeControl::Instance()->SetChallengeComplete();
  gameGlobalData_->m_curChallengeData = nullptr;
  gameGlobalData_->ResetBounsData();
  CountCrew();
}

// Whoever leaves before the last words goes on from the map.
void ContestResult::MoveTutorialOn() {
  using enum TutorialPosition;
  const TutorialPosition position = PositionOf(*recordStateModel_);
  if (position == FirstBattle) {
    recordStateModel_->SetFTUESceneID(MivoSceneID::Map);
  } else if (position == SecondChallenge) {
    SetPosition(*recordStateModel_, SecondBattleDanced);
  }
  if (recordStateModel_->ShowCompleteTimes() == 3) {
    SetPosition(*recordStateModel_, contestData_->ThisRoundWin ? ThirdBattleWon : ThirdBattleLost);
  } else if (position == MapAfterThirdBattle || position == LaterBattles) {
    SetPosition(*recordStateModel_, LaterBattles);
    recordStateModel_->SetNeedPlayBattle4FTUE(true);
  }
}

void ContestResult::CountCrew() {
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    if (const auto member = roleStateModel_->TeamData()->GetRole(position, isGirl)) {
      GameCenterData::Instance()->SetCrewAchievements((isGirl ? "Girl_crew_" : "Boy_crew_") +
                                                      std::to_string(member->teamIndex));
    }
  }
}

}  // namespace Game

// The second half of a battle: the referee gives the word, fans race up both bars, one crew cheers, and the
// way leads back to the map.
#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "engine/motion/Tween.h"
#include "game/common/GameBounsView.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestSceneManager.h"
#include "game/contest/GameFollowName.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "kernel/IRateUsService.h"
#include "studio/KvRandom.h"
#include "studio/MivoAudio.h"
#include "studio/MivoMainController.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kAboveTower = 175;  // the bonus counter must not cover the player's fans
constexpr float kWinnerLightX = 1.48f;
constexpr Vector3 kWinnerView(0.24f, 1.11f, 4.18f), kWinnerAngles(0, 155, 0);
constexpr float kWinnerCameraTime = 0.8f;

constexpr int kAskForRatingFrom = 2;  // battles finished

// Missions of the tutorial

}  // namespace

void ContestSceneManager::OnDialogClose(DanceDialogType type) {
  if (type == DanceDialogType::DanceDialog_DanceResult) {
    CalculateScore();
  } else {
    PauseSound();
  }
}

// The record is written at once: the player may leave while the numbers still run.
void ContestSceneManager::CalculateScore() {
  const Result result = CountFans();
  Run(ShowScorePanel(result));
  judgment_->Animation()->animator()->Play(AnimationConfig::SHOW_POSE_B->AnimName);
  mic_->Play("show_pose");
  Finish();
}

ContestSceneManager::Result ContestSceneManager::CountFans() {
  Result result;
  float bounsRatio = 0;
  result.mine = contestGlobalData_->GetMyFunsNum(bounsRatio);
  result.theirs = contestGlobalData_->GetOpponentFunsNum();
  result.bonus = result.mine - static_cast<int>((1 - bounsRatio) * static_cast<float>(result.mine));

  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  recordStateModel_->SetGirlFans(recordStateModel_->GirlFans() + (isGirl ? result.mine : result.theirs));
  recordStateModel_->SetBoyFans(recordStateModel_->BoyFans() + (isGirl ? result.theirs : result.mine));

  contestData_->ThisRoundWin = result.mine >= result.theirs;
  result.girlWon = isGirl == contestData_->ThisRoundWin;
  recordStateModel_->SetLastContestWin(contestData_->ThisRoundWin);
  recordStateModel_->SetLastContesGirltWin(result.girlWon);
  return result;
}

void ContestSceneManager::Finish() {
  recordStateModel_->SetShowCompleteTimes(recordStateModel_->ShowCompleteTimes() + 1);
  if (PositionOf(*recordStateModel_) == TutorialPosition::SecondChallenge)
    SetPosition(*recordStateModel_, TutorialPosition::SecondBattleDanced);
  // Whoever leaves before the last words goes on from the map.
  if (IsFirstBattleAhead(*recordStateModel_)) recordStateModel_->SetFTUESceneID(MivoSceneID::Map);
  if (recordStateModel_->ShowCompleteTimes() == 3)
    SetPosition(*recordStateModel_, contestData_->ThisRoundWin ? TutorialPosition::ThirdBattleWon
                                                               : TutorialPosition::ThirdBattleLost);
  recordStateModel_->SetData("Scenes_entered_after_3stars_reached", 0);
  recordStateModel_->SetData("Scenes_completed_after_3stars_reached", 0);
  if (contestData_->ThisRoundWin) {
    recordStateModel_->SetContestWinCount(recordStateModel_->contestWinCount() + 1);
  } else {
    recordStateModel_->SetContestLoseCount(recordStateModel_->contestLoseCount() + 1);
  }
  recordStateModel_->SetData("ContestName", Host().Name());
  const std::string visits(EnumName(MivoSceneID::Contest));
  recordStateModel_->SetData(visits, recordStateModel_->GetInt(visits) + 1);
  GameChallengeControl::Instance()->SetChallengeComplete();
  gameGlobalData_->m_curChallengeData = nullptr;
  gameGlobalData_->ResetBounsData();

  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    if (const auto member = roleStateModel_->TeamData()->GetRole(position, isGirl)) {
      GameCenterData::Instance()->SetCrewAchievements((isGirl ? "Girl_crew_" : "Boy_crew_") +
                                                      std::to_string(member->teamIndex));
    }
  }
}

// ---- The show of it

Routine ContestSceneManager::ShowScorePanel(Result result) {
  ScorePanelControl& panel = *scorePanelControl_;
  panel.Host().SetActive(true);
  panel.ShowPanel();
  co_await Seconds(2);

  const int base = result.mine - result.bonus;
  panel.SetMaxScore(result.mine + result.theirs);
  panel.AddScore(base, result.theirs);
  co_await Seconds(static_cast<float>(std::max(base, result.theirs)) / panel._myScore->ScoreSpeed());

  const auto onScreen = [](const Ref<Transform>& target) {
    return MivoMainController::UICamera()->WorldToViewport(target->Position());
  };
  const Vector3 mine = onScreen(panel.FlyCenter1()), theirs = onScreen(panel.FlyCenter2());
  if (result.bonus > 0) {
    MivoTransformExtensions::SetLocal_Y(bounsView_->Host().Transform(), kAboveTower);
    co_await bounsView_->BounsClean(mine);
    panel._myScore->AddScore(result.bonus);
    co_await Seconds(1.5f);
  }

  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  roleScorePanel_->SetPanelEnable(true);
  roleScorePanel_->UpdateGirlScore(isGirl ? result.mine : result.theirs, isGirl ? mine : theirs);
  roleScorePanel_->UpdateBoyScore(isGirl ? result.theirs : result.mine, isGirl ? theirs : mine);
  co_await Seconds(1.5f);

  panel.PlayWinnerAnim(contestData_->ThisRoundWin);
  roleScorePanel_->ShowWinnerCorwn(result.girlWon);
  Run(ShowResultEffect());
  const auto& winner = contestData_->ThisRoundWin ? myTeam_ : opponentTeam_;
  winnerFollowName_->InitFollowParent(winner->MainDancerControl()->Host().Transform());
}

Routine ContestSceneManager::ShowResultEffect() {
  const bool isWon = contestData_->ThisRoundWin;
  MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_08_applauded"
                                        : "sound_effect/contest_07_handclap");
  MivoTransformExtensions::SetLocal_X(winnerLightEffect_->Transform(),
                                      isWon ? kWinnerLightX : -kWinnerLightX);
  winnerLightEffect_->SetActive(true);
  MivoAudio::PlaySound(isWon ? "sound_effect/celabrate_sfx_1" : "sound_effect/lose_regret_2");
  (isWon ? myTeam_ : opponentTeam_)->PlayWin();
  (isWon ? opponentTeam_ : myTeam_)->PlayFail();
  co_await Seconds(2);

  Tween::MoveLocal(mainCamera_->Host(), kWinnerView, kWinnerCameraTime);
  Tween::Rotate(mainCamera_->Host(), kWinnerAngles, kWinnerCameraTime);
  co_await Seconds(4);
  ShowGameOverPopup();
}

// ---- The way back to the map

void ContestSceneManager::ShowGameOverPopup() {
  gameIsOver_ = true;
  if (contestData_->ThisRoundWin) AddEvent([] { MivoMainController::ShowPopup("Popup/TrophyPopup"); });
  if (recordStateModel_->ShowCompleteTimes() >= kAskForRatingFrom && rateUsService_->ShouldShowRateUs()) {
    AddEvent([] { MivoMainController::ShowPopup("Panel_RateUSPop"); });
  }
  AddEvent([this] { Run(showStory()); });
  designStageControl_->UpdateMusic(contestData_->MineMusicIndex);
  AddEvent([] { MivoMainController::EnterScene(MivoSceneID::Map); });
}

void ContestSceneManager::AddEvent(std::function<void()> action) {
  if (MivoMainController::isPopupShowing()) {
    openPopupQueue_.push_back(std::move(action));
  } else {
    action();
  }
}

void ContestSceneManager::OnPopupClose(const std::string& key) {
  if (gameIsOver_ && !openPopupQueue_.empty() && !MivoMainController::isPopupShowing()) {
    const auto next = std::move(openPopupQueue_.front());
    openPopupQueue_.pop_front();
    next();
  }
  if (key == "SaveVideo") {
    stepSignal_->Dispatch(ContestStep::ShowFinalScore);
  } else if (key == "recordVideo") {
    stepSignal_->Dispatch(ContestStep::ShowFinalScore);
    ResumeSound();
  } else {
    GameGenericSceneBase::OnPopupClose(key);
  }
}

Routine ContestSceneManager::showStory() {
  const auto tell = [this](const FTUEStoryFactory::Story& story) {
    story->DoNextStep(this, gameGlobalData_);
    return story->ID();
  };
  if (recordStateModel_->ShowCompleteTimes() == 3) {
    recordStateModel_->SetMissionID(tell(contestData_->ThisRoundWin
                                             ? FTUEStoryFactory::GetBattle3WinFTUE()
                                             : FTUEStoryFactory::GetBattle3LoseFTUE()));
  } else if (const TutorialPosition position = PositionOf(*recordStateModel_);
             position == TutorialPosition::MapAfterThirdBattle ||
             position == TutorialPosition::LaterBattles) {
    recordStateModel_->SetMissionID(tell(FTUEStoryFactory::GetBattle4FTUE()));
    recordStateModel_->SetNeedPlayBattle4FTUE(true);
  }
  if (IsFirstBattleAhead(*recordStateModel_)) {
    tell(FTUEStoryFactory::GetContestStoryFTUE());
    recordStateModel_->SetFTUESceneID(MivoSceneID::Map);
  }
  co_await Seconds(0.2f);
  while (FTUEDoDialogEvent::m_isRunning) co_await NextFrame();
  OnPopupClose("FTUE");
}

}  // namespace Game

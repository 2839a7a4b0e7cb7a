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
constexpr int kFirstBattle = 4, kMapAfterFirst = -5, kAfterSecondBattle = 6;
constexpr int kThirdWon = 9, kThirdLost = 10, kMapAfterThird = -11, kLaterBattles = 12;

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
  _Judgment->Animation()->animator()->Play(AnimationConfig::SHOW_POSE_B->AnimName);
  _mic->Play("show_pose");
  Finish();
}

ContestSceneManager::Result ContestSceneManager::CountFans() {
  Result result;
  float bounsRatio = 0;
  result.mine = ContestGlobalData->GetMyFunsNum(bounsRatio);
  result.theirs = ContestGlobalData->GetOpponentFunsNum();
  result.bonus = result.mine - static_cast<int>((1 - bounsRatio) * static_cast<float>(result.mine));

  const bool isGirl = gameGlobalData->CurRoleIsGirl();
  recordStateModel->SetGirlFans(recordStateModel->GirlFans() + (isGirl ? result.mine : result.theirs));
  recordStateModel->SetBoyFans(recordStateModel->BoyFans() + (isGirl ? result.theirs : result.mine));

  contestData->ThisRoundWin = result.mine >= result.theirs;
  result.girlWon = isGirl == contestData->ThisRoundWin;
  recordStateModel->SetLastContestWin(contestData->ThisRoundWin);
  recordStateModel->SetLastContesGirltWin(result.girlWon);
  return result;
}

void ContestSceneManager::Finish() {
  recordStateModel->SetShowCompleteTimes(recordStateModel->ShowCompleteTimes() + 1);
  if (recordStateModel->MissionID() == kMapAfterFirst) recordStateModel->SetMissionID(kAfterSecondBattle);
  // Whoever leaves before the last words goes on from the map.
  if (recordStateModel->MissionID() == kFirstBattle) recordStateModel->SetFTUESceneID(MivoSceneID::Map);
  if (recordStateModel->ShowCompleteTimes() == 3)
    recordStateModel->SetMissionID(contestData->ThisRoundWin ? kThirdWon : kThirdLost);
  recordStateModel->SetData("Scenes_entered_after_3stars_reached", 0);
  recordStateModel->SetData("Scenes_completed_after_3stars_reached", 0);
  if (contestData->ThisRoundWin) {
    recordStateModel->SetContestWinCount(recordStateModel->contestWinCount() + 1);
  } else {
    recordStateModel->SetContestLoseCount(recordStateModel->contestLoseCount() + 1);
  }
  recordStateModel->SetData("ContestName", Host().Name());
  const std::string visits(EnumName(MivoSceneID::Contest));
  recordStateModel->SetData(visits, recordStateModel->GetInt(visits) + 1);
  GameChallengeControl::Instance()->SetChallengeComplete();
  gameGlobalData->m_curChallengeData = nullptr;
  gameGlobalData->ResetBounsData();

  const bool isGirl = gameGlobalData->CurRoleIsGirl();
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    if (const auto member = roleStateModel->TeamData()->GetRole(position, isGirl)) {
      GameCenterData::Instance()->SetCrewAchievements((isGirl ? "Girl_crew_" : "Boy_crew_") +
                                                      std::to_string(member->teamIndex));
    }
  }
}

// ---- The show of it

Routine ContestSceneManager::ShowScorePanel(Result result) {
  ScorePanelControl& panel = *_scorePanelControl;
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
    MivoTransformExtensions::SetLocal_Y(_bounsView->Host().Transform(), kAboveTower);
    co_await _bounsView->BounsClean(mine);
    panel._myScore->AddScore(result.bonus);
    co_await Seconds(1.5f);
  }

  const bool isGirl = gameGlobalData->CurRoleIsGirl();
  _roleScorePanel->SetPanelEnable(true);
  _roleScorePanel->UpdateGirlScore(isGirl ? result.mine : result.theirs, isGirl ? mine : theirs);
  _roleScorePanel->UpdateBoyScore(isGirl ? result.theirs : result.mine, isGirl ? theirs : mine);
  co_await Seconds(1.5f);

  panel.PlayWinnerAnim(contestData->ThisRoundWin);
  _roleScorePanel->ShowWinnerCorwn(result.girlWon);
  Run(ShowResultEffect());
  const auto& winner = contestData->ThisRoundWin ? _myTeam : _opponentTeam;
  _winnerFollowName->InitFollowParent(winner->MainDancerControl()->Host().Transform());
}

Routine ContestSceneManager::ShowResultEffect() {
  const bool isWon = contestData->ThisRoundWin;
  MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_08_applauded"
                                        : "sound_effect/contest_07_handclap");
  MivoTransformExtensions::SetLocal_X(_winnerLightEffect->Transform(),
                                      isWon ? kWinnerLightX : -kWinnerLightX);
  _winnerLightEffect->SetActive(true);
  MivoAudio::PlaySound(isWon ? "sound_effect/celabrate_sfx_1" : "sound_effect/lose_regret_2");
  (isWon ? _myTeam : _opponentTeam)->PlayWin();
  (isWon ? _opponentTeam : _myTeam)->PlayFail();
  co_await Seconds(2);

  Tween::MoveLocal(mainCamera->Host(), kWinnerView, kWinnerCameraTime);
  Tween::Rotate(mainCamera->Host(), kWinnerAngles, kWinnerCameraTime);
  co_await Seconds(4);
  ShowGameOverPopup();
}

// ---- The way back to the map

void ContestSceneManager::ShowGameOverPopup() {
  GameIsOver = true;
  if (contestData->ThisRoundWin) AddEvent([] { MivoMainController::ShowPopup("Popup/TrophyPopup"); });
  if (recordStateModel->ShowCompleteTimes() >= kAskForRatingFrom && rateUsService->ShouldShowRateUs()) {
    AddEvent([] { MivoMainController::ShowPopup("Panel_RateUSPop"); });
  }
  AddEvent([this] { Run(showStory()); });
  designStageControl->UpdateMusic(contestData->MineMusicIndex);
  AddEvent([] { MivoMainController::EnterScene(MivoSceneID::Map); });
}

void ContestSceneManager::AddEvent(std::function<void()> action) {
  if (MivoMainController::isPopupShowing()) {
    OpenPopupQueue.push_back(std::move(action));
  } else {
    action();
  }
}

void ContestSceneManager::OnPopupClose(const std::string& key) {
  if (GameIsOver && !OpenPopupQueue.empty() && !MivoMainController::isPopupShowing()) {
    const auto next = std::move(OpenPopupQueue.front());
    OpenPopupQueue.pop_front();
    next();
  }
  if (key == "SaveVideo") {
    stepSignal->Dispatch(ContestStep::ShowFinalScore);
  } else if (key == "recordVideo") {
    stepSignal->Dispatch(ContestStep::ShowFinalScore);
    ResumeSound();
  } else {
    GameGenericSceneBase::OnPopupClose(key);
  }
}

Routine ContestSceneManager::showStory() {
  const auto tell = [this](const FTUEStoryFactory::Story& story) {
    story->DoNextStep(this, gameGlobalData);
    return story->ID();
  };
  if (recordStateModel->ShowCompleteTimes() == 3) {
    recordStateModel->SetMissionID(tell(contestData->ThisRoundWin ? FTUEStoryFactory::GetBattle3WinFTUE()
                                                                  : FTUEStoryFactory::GetBattle3LoseFTUE()));
  } else if (const int mission = recordStateModel->MissionID();
             mission == kMapAfterThird || mission == kLaterBattles) {
    recordStateModel->SetMissionID(tell(FTUEStoryFactory::GetBattle4FTUE()));
    recordStateModel->SetNeedPlayBattle4FTUE(true);
  }
  if (recordStateModel->MissionID() == kFirstBattle) {
    tell(FTUEStoryFactory::GetContestStoryFTUE());
    recordStateModel->SetFTUESceneID(MivoSceneID::Map);
  }
  co_await Seconds(0.2f);
  while (FTUEDoDialogEvent::m_isRunning) co_await NextFrame();
  OnPopupClose("FTUE");
}

}  // namespace Game

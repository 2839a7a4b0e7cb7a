#include "game/contest/ContestPerformance.h"

#include "engine/core/Random.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/ContestSceneManager.h"
#include "studio/KvShot.h"

namespace Game {

ContestPerformance::ContestPerformance(ContestSceneManager& scene)
    : DancePerformance({.host = &scene,
                        .scene = scene._sceneModelRoot->Host(),
                        .rigs = scene.CameraAnimRoot,
                        .effects = scene._EffectRoot,
                        .camera = scene.mainCamera,
                        .places = scene._positionControl,
                        .isDay = scene.contestData->IsDay()},
                       {scene._myTeam, scene.contestData->m_SelectSkills},
                       {scene._opponentTeam, scene.contestData->OppoentGameSkillsDatas}),
      scene_(scene) {
  scene.contestData->InitOpponentMusic();
  scene.SetBGMEnable(false);
}

void ContestPerformance::ShowVs(bool isOn) {
  const ContestData& battle = *scene_.contestData;
  scene_.playDanceUIControl->SetVsPanelEnable(isOn, battle.MineChallengeData, battle.OpponentChallengeData);
}

void ContestPerformance::ShowTurn(Side side, const std::string& title) {
  const ContestData& battle = *scene_.contestData;
  scene_.playDanceUIControl->ShowTurn(
      title, *(side == Side::Mine ? battle.MineChallengeData : battle.OpponentChallengeData));
}

void ContestPerformance::HideTurn() {
  scene_.playDanceUIControl->HideTurn();
}

void ContestPerformance::StartMusic(Side side) {
  if (side == Side::Mine) {
    scene_.SetBGMEnable(true);
  } else {
    scene_.designStageControl->UpdateMusic(scene_.contestData->OpponentMusicIndex);
  }
}

// The opponent never dances to the player's own song.
void ContestPerformance::StopMusic() {
  scene_.SetBGMEnable(false);
  scene_.designStageControl->StopMusic();
}

std::string ContestPerformance::OpponentName() const {
  return scene_.contestData->OpponentName();
}

void ContestPerformance::OnTurnStarted(Side side) {
  if (side == Side::Mine) {
    scene_.playDanceUIControl->ShowProgress();
    scene_.Run(ScreenShoot());
  } else {
    StartEffects(side, scene_.contestData->OpponentEffectData);
  }
}

void ContestPerformance::OnTurnEnded(Side side) {
  Cheer();
  if (side == Side::Mine) scene_.playDanceUIControl->HideProgress();
}

void ContestPerformance::OnMoveProgress(int move, float part) {
  scene_.playDanceUIControl->SetProgress(move, part);
}

Routine ContestPerformance::ScreenShoot() {
  constexpr Rect kPicture{0, 0, 870, 520.5f};
  co_await Seconds(Random::Float(2, 10));
  scene_.contestData->m_CurVideoImage = KvShot::GetScreenShotWithRect(kPicture, scene_.mainCamera);
}

}  // namespace Game

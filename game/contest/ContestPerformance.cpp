#include "game/contest/ContestPerformance.h"

#include "engine/core/Random.h"
#include "game/contest/ContestCamera.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/ContestSceneManager.h"
#include "studio/pictures/KvShot.h"

namespace Game {

ContestPerformance::ContestPerformance(ContestSceneManager& scene)
    : DancePerformance({.host = &scene,
                        .scene = scene.sceneModelRoot_->Host(),
                        .rigs = scene.cameraAnimRoot_,
                        .effects = scene.effectRoot_,
                        .camera = scene.mainCamera_,
                        .places = scene.positionControl_,
                        .isDay = scene.contestData_->IsDay()},
                       {scene.myTeam_, scene.contestData_->m_SelectSkills},
                       {scene.opponentTeam_, scene.contestData_->OppoentGameSkillsDatas}),
      scene_(scene) {
  scene.contestData_->InitOpponentMusic();
  scene.SetBGMEnable(false);
}

void ContestPerformance::ShowVs(bool isOn) {
  const ContestData& battle = *scene_.contestData_;
  scene_.playDanceUIControl_->SetVsPanelEnable(isOn, battle.MineChallengeData, battle.OpponentChallengeData);
}

void ContestPerformance::ShowTurn(Side side, const std::string& title) {
  const ContestData& battle = *scene_.contestData_;
  scene_.playDanceUIControl_->ShowTurn(
      title, *(side == Side::Mine ? battle.MineChallengeData : battle.OpponentChallengeData));
}

void ContestPerformance::HideTurn() {
  scene_.playDanceUIControl_->HideTurn();
}

void ContestPerformance::StartMusic(Side side) {
  if (side == Side::Mine) {
    scene_.SetBGMEnable(true);
  } else {
    scene_.designStageControl_->UpdateMusic(scene_.contestData_->OpponentMusicIndex);
  }
}

// The opponent never dances to the player's own song.
void ContestPerformance::StopMusic() {
  if (scene_.contestData_->havePickedSong) scene_.SetBGMEnable(false);
  scene_.designStageControl_->FadeMusic();
}

std::string ContestPerformance::OpponentName() const {
  return scene_.contestData_->OpponentName();
}

void ContestPerformance::OnTurnStarted(Side side) {
  if (side == Side::Mine) {
    scene_.playDanceUIControl_->ShowProgress();
    scene_.Run(ScreenShoot());
  } else {
    StartEffects(side, scene_.contestData_->OpponentEffectData);
  }
}

void ContestPerformance::OnTurnEnded(Side side) {
  Cheer();
  if (side == Side::Mine) scene_.playDanceUIControl_->HideProgress();
}

float ContestPerformance::Aside(Side side) const {
  return side == Side::Mine ? scene_.camera_->DancersAside() : 0;
}

void ContestPerformance::OnMoveProgress(int move, float part) {
  scene_.playDanceUIControl_->SetProgress(move, part);
}

Routine ContestPerformance::ScreenShoot() {
  constexpr Rect kPicture{0, 0, 870, 520.5f};
  co_await Seconds(Random::Float(2, 10));
  scene_.contestData_->m_CurVideoImage = KvShot::GetScreenShotWithRect(kPicture, scene_.mainCamera_);
}

}  // namespace Game

#include "game/contest/ContestPlayDanceUIControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/VSPanelControl.h"
#include "studio/MivoSprite.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kSlideTime = 0.5f;
constexpr float kPauseOn = 64, kPauseOff = -200;
constexpr float kProgressOn = -42, kProgressOff = 84;
constexpr float kEffectsOff = 380;

// A move is to come, danced now, or done.
void ShowMove(const SceneObject& cell, float part) {
  constexpr float kNearlyAll = 0.97f;
  const bool isDone = part > kNearlyAll;
  const Ref<SceneObject> now = cell.Child("now");
  now->SetActive(!isDone);
  now->Child("fill")->Get<Image>()->SetFill(part);
  cell.Child("done")->SetActive(isDone);
}

}  // namespace

void ContestPlayDanceUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("pauseButton", pauseButton);
  list("danceProgress", DanceProgress);
  list("selectEffectPanel", selectEffectPanel);
  list("effectControl", effectControl);
  list("vsPanelControl", _vsPanelControl);
  list("turnPanelControl", _turnPanelControl);
}

void ContestPlayDanceUIControl::AddListeners() {
  GameView::AddListeners();
  stepSignal->AddListener(this, &ContestPlayDanceUIControl::OnStep);
}

void ContestPlayDanceUIControl::RemoveListeners() {
  stepSignal->RemoveListener(this, &ContestPlayDanceUIControl::OnStep);
  GameView::RemoveListeners();
}

void ContestPlayDanceUIControl::OnStarted() {
  GameView::OnStarted();
  MivoTransformExtensions::SetLocal_Y(DanceProgress->Transform(), kProgressOff);
  // It was made by the very step that shows it.
  OnStep(contestData->curDanceStep);
}

void ContestPlayDanceUIControl::OnStep(ContestStep step) {
  const bool isOn = step == ContestStep::PlayDance;
  Tween::MoveLocalX(pauseButton, isOn ? kPauseOn : kPauseOff, kSlideTime)
      .Ease(isOn ? Ease::BackOut : Ease::BackIn);
}

// ---- The player's turn

void ContestPlayDanceUIControl::ShowProgress() {
  Tween::MoveLocalY(DanceProgress, kProgressOn, kSlideTime).Ease(Ease::CubicOut);
  Tween::MoveLocalX(selectEffectPanel, 0, kSlideTime).Ease(Ease::CubicOut);
  InitProgress();
  effectControl->OnSelectEffect = {this, &ContestPlayDanceUIControl::OnSelectEffect};
  Run(CountFrames());
}

void ContestPlayDanceUIControl::HideProgress() {
  Tween::MoveLocalY(DanceProgress, kProgressOff, kSlideTime).Ease(Ease::CubicIn);
  Tween::MoveLocalX(selectEffectPanel, kEffectsOff, kSlideTime).Ease(Ease::CubicIn);
  effectControl->OnSelectEffect = nullptr;
}

// Cells without a move stay grey.
void ContestPlayDanceUIControl::InitProgress() {
  int i = 0;
  for (const auto& move : contestData->m_SelectSkills) {
    if (i == DanceProgress->ChildCount() || !move) break;
    const Ref<SceneObject> cell = DanceProgress->Child(i++);
    cell->Child("grey")->SetActive(false);
    const Ref<SceneObject> icon = cell->Child("icon");
    icon->SetActive(true);
    MivoSprite::SetSprite(*icon->Get<Image>(), move->IconPath);
  }
}

void ContestPlayDanceUIControl::SetProgress(int index, float percentage) {
  if (index >= DanceProgress->ChildCount()) return;
  if (index > 0) ShowMove(*DanceProgress->Child(index - 1), 1);  // its last frame may have been early
  ShowMove(*DanceProgress->Child(index), percentage);
}

Routine ContestPlayDanceUIControl::CountFrames() {
  for (time = 0;;) {
    co_await EndOfFrame();
    if (Time::Scale() > 0) ++time;
  }
}

void ContestPlayDanceUIControl::OnSelectEffect(ContestCategory category, int index) {
  auto& effects = contestData->CurPlayerEffectData;
  if (!effects) effects.emplace();
  effects->push_back(std::make_shared<GameSceneEffectData>(time, category, index));
}

// ---- Titles

void ContestPlayDanceUIControl::SetVsPanelEnable(bool enable,
                                                 const std::shared_ptr<GameChallengerData>& myData,
                                                 const std::shared_ptr<GameChallengerData>& opponentData) {
  _vsPanelControl->Host().SetActive(enable);
  if (enable) _vsPanelControl->ShowCountry(*myData, *opponentData);
}

void ContestPlayDanceUIControl::ShowTurn(const std::string& name, GameChallengerData& who) {
  _turnPanelControl->Host().SetActive(true);
  _turnPanelControl->Play(name, who);
}

void ContestPlayDanceUIControl::HideTurn() {
  _turnPanelControl->Host().SetActive(false);
}

}  // namespace Game

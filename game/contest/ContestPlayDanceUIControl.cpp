#include "game/contest/ContestPlayDanceUIControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ShownEffects.h"
#include "game/contest/VSPanelControl.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"

namespace Game {
namespace {

constexpr float kControlsSlideTime = 0.5f;
constexpr float kPauseOn = 64, kPauseOff = -200;
constexpr float kProgressOn = -64, kProgressOff = 84;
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
  list("pauseButton", pauseButton_);
  list("danceProgress", danceProgress_);
  list("countDownImage", countDownImage_);
  list("selectEffectPanel", selectEffectPanel_);
  list("effectControl", effectControl_);
  list("vsPanelControl", vsPanelControl_);
  list("turnPanelControl", turnPanelControl_);
}

void ContestPlayDanceUIControl::AddListeners() {
  GameView::AddListeners();
  Listen(stepSignal_, &ContestPlayDanceUIControl::OnStep);
}

void ContestPlayDanceUIControl::OnStarted() {
  GameView::OnStarted();
  MivoTransformExtensions::SetLocal_Y(danceProgress_->Transform(), kProgressOff);
  // It was made by the very step that shows it.
  OnStep(contestData_->curDanceStep);
}

void ContestPlayDanceUIControl::OnStep(ContestStep step) {
  const bool isOn = step == ContestStep::PlayDance;
  Tween::MoveLocalX(pauseButton_, isOn ? kPauseOn : kPauseOff, kControlsSlideTime)
      .Ease(isOn ? Ease::BackOut : Ease::BackIn);
}

// ---- The player's turn

void ContestPlayDanceUIControl::ShowProgress() {
  Tween::MoveLocalY(danceProgress_, kProgressOn, kControlsSlideTime).Ease(Ease::CubicOut);
  Tween::MoveLocalX(selectEffectPanel_, 0, kControlsSlideTime).Ease(Ease::CubicOut);
  InitProgress();
  effectControl_->OnSelectEffect = {this, &ContestPlayDanceUIControl::OnSelectEffect};
  Run(CountTime());
}

void ContestPlayDanceUIControl::HideProgress() {
  Tween::MoveLocalY(danceProgress_, kProgressOff, kControlsSlideTime).Ease(Ease::CubicIn);
  Tween::MoveLocalX(selectEffectPanel_, kEffectsOff, kControlsSlideTime).Ease(Ease::CubicIn);
  effectControl_->OnSelectEffect = nullptr;
}

// Cells without a move stay grey.
void ContestPlayDanceUIControl::InitProgress() {
  int i = 0;
  for (const auto& move : contestData_->m_SelectSkills) {
    if (i == danceProgress_->ChildCount() || !move) break;
    const Ref<SceneObject> cell = danceProgress_->Child(i++);
    cell->Child("grey")->SetActive(false);
    const Ref<SceneObject> icon = cell->Child("icon");
    icon->SetActive(true);
    MivoSprite::SetSprite(*icon->Get<Image>(), move->IconPath);
  }
}

void ContestPlayDanceUIControl::SetProgress(int index, float percentage) {
  if (index >= danceProgress_->ChildCount()) return;
  if (index > 0) ShowMove(*danceProgress_->Child(index - 1), 1);  // its last frame may have been early
  ShowMove(*danceProgress_->Child(index), percentage);
}

Routine ContestPlayDanceUIControl::CountTime() {
  for (EffectClock clock;; clock.Tick()) {
    effectControl_->time = clock.Now();
    co_await EndOfFrame();
  }
}

void ContestPlayDanceUIControl::OnSelectEffect(ContestCategory category, int index) {
  auto& effects = contestData_->CurPlayerEffectData;
  if (!effects) effects.emplace();
  effects->push_back(std::make_shared<GameSceneEffectData>(effectControl_->time, category, index));
}

// ---- Titles

void ContestPlayDanceUIControl::SetVsPanelEnable(bool enable,
                                                 const std::shared_ptr<GameChallengerData>& myData,
                                                 const std::shared_ptr<GameChallengerData>& opponentData) {
  vsPanelControl_->Host().SetActive(enable);
  if (enable) vsPanelControl_->ShowCountry(*myData, *opponentData);
}

void ContestPlayDanceUIControl::ShowTurn(const std::string& name, GameChallengerData& who) {
  turnPanelControl_->Host().SetActive(true);
  turnPanelControl_->Play(name, who);
}

void ContestPlayDanceUIControl::HideTurn() {
  turnPanelControl_->Host().SetActive(false);
}

Routine ContestPlayDanceUIControl::ShowCountDown() {
  constexpr float kPopTime = 0.4f;
  const Ref<SceneObject> word = countDownImage_->Host();
  word->SetActive(true);
  for (const char* name : {"3", "2", "1", "go"}) {
    MivoSprite::SetSprite(*countDownImage_, std::string("ui/title/") + name, true);
    word->Transform().SetLocalScale(Vector3(1));
    Tween::Scale(word, Vector3(2), kPopTime).Ease(Ease::SineOut).PingPong(1);
    co_await Seconds(1);
  }
  word->SetActive(false);
}

}  // namespace Game

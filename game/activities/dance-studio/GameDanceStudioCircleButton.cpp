#include "game/activities/dance-studio/GameDanceStudioCircleButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"

namespace Game {

void GameDanceStudioCircleButton::Members(MemberList& list) {
  GameView::Members(list);
  list("skillIcon", skillIcon_);
  list("circle", circle_);
  list("right", right_);
  list("wrong", wrong_);
}

void GameDanceStudioCircleButton::AddListeners() {
  GameView::AddListeners();
  Listen(clickSignal_, &GameDanceStudioCircleButton::OnMoveTapped);
}

void GameDanceStudioCircleButton::OnStarted() {
  GameView::OnStarted();
  for (const auto& object : {circle_, right_, wrong_}) object->SetActive(false);
}

void GameDanceStudioCircleButton::ShowCircle() {
  Tween::CancelAll(circle_);
  circle_->SetActive(true);
  circle_->Transform().SetLocalScale(Vector3(1));
  Tween::Scale(circle_, Vector3(0), 1);
}

void GameDanceStudioCircleButton::OnMoveTapped(Ref<GameDanceStudioSkillIconButton> button) {
  studioData_->m_SkillIconCanTouch = false;
  const auto& mark = button->Icon() == skillIcon_ ? right_ : wrong_;
  mark->SetActive(true);
  mark->Transform().SetLocalScale(Vector3(0));
  Tween::Scale(mark, Vector3(1), 0.5f).Ease(Ease::BackOut);
}

}  // namespace Game

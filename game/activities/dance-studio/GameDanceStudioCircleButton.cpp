#include "game/activities/dance-studio/GameDanceStudioCircleButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/PopUp.h"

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
  PopUp(button->Icon() == skillIcon_ ? right_ : wrong_, 0.5f);
}

}  // namespace Game

#include "game/map/GameMapViews.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "characters/AnimationConfig.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/values/MivoData.h"

namespace Game {
namespace {

constexpr float kBallReach = 50;  // of a finger that means it
constexpr float kScaleTime = 0.3f;
constexpr float kBeyond = 200;  // how far the border leaves the screen
constexpr float kStepTime = 0.5f;

void ScaleTo(const Ref<SceneObject>& object, float size, bool withAnim) {
  if (!object) return;
  Tween::CancelAll(object);
  if (withAnim) {
    Tween::Scale(object, Vector3(size), kScaleTime);
  } else {
    object->Transform().SetLocalScale(Vector3(size));
  }
}

// As long as a challenge is new, its opponent is what comes next.
bool IsNext(MivoSceneID scene) {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  const auto task = challenge && !challenge->m_isNew ? challenge->GetNextTask() : nullptr;
  return task && task->m_sceneID == scene;
}

}  // namespace

// ---- GameMapBackgrounMoveControl

void GameMapBackgrounMoveControl::Members(MemberList& list) {
  GameView::Members(list);
  list("boyRoot", boyRoot_);
  list("girlRoot", girlRoot_);
  list("moveTime", moveTime_);
}

// The border hangs on a part of the screen's width, and stays there when a window changes its own.
void GameMapBackgrounMoveControl::Move(float part, float beyond, bool pWithAnim) {
  UiRect& border = *UiRect::Of(Host());
  const float from = border.AnchorLow().x, fromBeyond = border.Offset().x;
  const auto step = [=, &border](float way) {
    const float x = Lerp(from, part, way);
    border.SetAnchorLow({x, 0});
    border.SetAnchorHigh({1 + x, 1});
    border.SetOffset({Lerp(fromBeyond, beyond, way), 0, 0});
  };
  Tween::CancelAll(Host());
  if (!pWithAnim) return step(1);
  Tween::Value(Host(), 0, 1, moveTime_, step);
}

void GameMapBackgrounMoveControl::RoleScale(EMoveDirection direction, bool pWithAnim) {
  const bool isMiddle = direction == EMoveDirection::Middle, isLeft = direction == EMoveDirection::Left;
  ScaleTo(boyRoot_, isMiddle ? 5.0f : isLeft ? 6.0f : 3.0f, pWithAnim);
  ScaleTo(girlRoot_, isMiddle ? 5.3f : isLeft ? 4.0f : 6.0f, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToLeft(bool pWithAnim) {
  Move(0.25f, 0, pWithAnim);
  RoleScale(EMoveDirection::Left, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToRight(bool pWithAnim) {
  Move(-0.25f, 0, pWithAnim);
  RoleScale(EMoveDirection::Right, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToLeftEnd(bool pWithAnim) {
  Move(0.5f, kBeyond, pWithAnim);
  RoleScale(EMoveDirection::Left, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToRightEnd(bool pWithAnim) {
  Move(-0.5f, -kBeyond, pWithAnim);
  RoleScale(EMoveDirection::Right, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToMiddle(bool pWithAnim) {
  Move(0, 0, pWithAnim);
  RoleScale(EMoveDirection::Middle, pWithAnim);
}

// ---- GameMapRoleFollowUI

void GameMapRoleFollowUI::Members(MemberList& list) {
  GameView::Members(list);
  list("middle", middleTrans_);
  list("camera", sceneCamera_);
  list("uiCamera", uiCamera_);
  list("left", left_);
}

void GameMapRoleFollowUI::StepAside(float place) {
  isAside_ = true;
  place_ = place;
}

void GameMapRoleFollowUI::OnLateFrame() {
  if (!middleTrans_ || !sceneCamera_ || !uiCamera_) return;
  const Vector3 middle = uiCamera_->WorldToViewport(middleTrans_->Position());
  const float step = Time::UnscaledDelta() / kStepTime;
  way_ += std::clamp((isAside_ ? 1 : 0) - way_, -step, step);
  const float home = left_ ? middle.x * 0.5f : middle.x + (1 - middle.x) * 0.5f;
  const float x = home + (place_ - home) * way_ * way_ * (3 - 2 * way_);
  Transform& stand = Host().Transform();
  const float depth = stand.Position().z;
  Vector3 place = sceneCamera_->ViewportToWorld({x, middle.y, depth});
  place.z = depth;
  stand.SetPosition(place);
}

// ---- MapBall

void MapBall::Members(MemberList& list) {
  GameView::Members(list);
  list("camera", camera_);
}

void MapBall::AddListeners() {
  GameView::AddListeners();
  Listen(tapGestureSignal_, &MapBall::OnTap);
}

void MapBall::OnStarted() {
  GameView::OnStarted();
  ground_ = Host().Transform().LocalPosition().y;
}

void MapBall::OnActivated() {
  GameView::OnActivated();
  Run(Play());
}

Routine MapBall::Play() {
  for (;;) {
    co_await Seconds(Random::Float(4, 7));
    Jump(40);
  }
}

void MapBall::OnTap(FingerGesture gesture) {
  const Vector2 finger = UiRect::Of(Host())->FromScreen(gesture.position, camera_);
  if (glm::length(finger) > kBallReach || MivoMainController::IsPointerOverUIObject(gesture.position)) return;
  MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonJump);
  Jump(260);
}

void MapBall::Jump(float height) {
  if (Tween::Running(Host())) return;
  MivoTransformExtensions::SetLocal_Y(Host().Transform(), ground_);  // it may have been hidden in the air
  const float time = 0.035f * std::sqrt(height);
  Tween::MoveLocalY(Host(), ground_ + height, time).Ease(Ease::QuadOut).PingPong(1);
  Tween::MoveLocalY(Host(), ground_ + height / 4, time / 2).Ease(Ease::QuadOut).PingPong(1).Delay(2 * time);
  Tween::TurnBy(Host(), {0, 0, 1}, -360, 3 * time);
}

// ---- GameMapButton

void GameMapButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("lock", lock_);
  list("task", task_);
  list("next", next_);
}

void GameMapButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  UpdateLockState();
}

void GameMapButton::UpdateLockState() {
  const auto scene = ParseEnum<MivoSceneID>(ButtonKey());
  sceneID_ = scene.value_or(MivoSceneID::None);
  if (!scene) Log::Error("No scene has the name of this button: " + ButtonKey());
  if (lock_) lock_->SetActive(GameGlobalData::IsSceneLock(sceneID_) || !GameGlobalData::HasScene(sceneID_));
  if (task_) task_->SetActive(GameChallengeControl::HasOpenTask(sceneID_));
  // Whoever gives a hint names a place, which then stands out in place of the next task's.
  const MivoSceneID named = TaskDialog::Place();
  if (next_) next_->SetActive(named == MivoSceneID::None ? IsNext(sceneID_) : named == sceneID_);
}

void GameMapButton::OnClick() {
  if (GameGlobalData::HasScene(sceneID_)) return sceneSignal_->Dispatch(sceneID_);
  if (lock_) ShakeLock(lock_);
}

// ---- GameMapAnimationData

GameMapAnimationData::GameMapAnimationData(bool pIsGirl, KvAnimation standby)
    : standbyData_(std::move(standby)) {
  using A = AnimationConfig;
  if (!standbyData_) standbyData_ = pIsGirl ? A::COM_STANDBY : A::DU_STANDBY_B;
  if (pIsGirl) {
    poseData_ = {A::DU_JACKET, A::DU_PANTS, A::DU_HEAD};
  } else {
    poseData_ = {A::DU_OK_B, A::DU_TOP_B, A::PHOTO_02_B, A::PHOTO_03_B};
  }
  if (Random::Float(0, 1) > 0.5f) pose_ = poseData_.front();  // it begins by standing
}

KvAnimation GameMapAnimationData::GetNextAnimData() {
  if (pose_ && !nextPose_) return Stand();
  pose_ = std::exchange(nextPose_, nullptr);
  if (!pose_) pose_ = MivoData::GetRandomItem(poseData_);
  if (pointsNowhere_ && pose_ == AnimationConfig::PHOTO_02_B) pose_ = poseData_.front();
  return pose_;
}

void GameMapAnimationData::LeavePointing(bool toThem) {
  if (std::exchange(pointsNowhere_, toThem) == toThem || !toThem) return;
  if (pose_ == AnimationConfig::PHOTO_02_B) m_action(this);
}

KvAnimation GameMapAnimationData::Stand() {
  pose_ = nullptr;
  start_ = true;
  waitTime_ = Random::Float(6, 10);
  return standbyData_;
}

void GameMapAnimationData::Update(const KvAnimation& playing) {
  if (!start_ || playing != standbyData_) return;
  waitTime_ -= Time::kFixedStep;
  if (waitTime_ >= 0) return;
  start_ = false;
  m_action(this);
}

}  // namespace Game

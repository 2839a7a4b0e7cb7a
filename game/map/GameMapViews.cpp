#include "game/map/GameMapViews.h"

#include "characters/AnimationConfig.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameGlobalData.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kScaleTime = 0.3f;
constexpr float kOverlap = 10;  // of the halves, below the border
constexpr float kBeyond = 200;  // how far the border leaves the screen

void ScaleTo(const Ref<SceneObject>& object, float size, bool withAnim) {
  if (!object) return;
  Tween::CancelAll(object);
  if (withAnim) {
    Tween::Scale(object, Vector3(size), kScaleTime);
  } else {
    object->Transform().SetLocalScale(Vector3(size));
  }
}

}  // namespace

// ---- GameMapBackgrounMoveControl

void GameMapBackgrounMoveControl::Members(MemberList& list) {
  GameView::Members(list);
  list("leftBackground", m_LeftBg);
  list("rightBackground", m_Right_Bg);
  list("boyRoot", m_BoyRoot);
  list("girlRoot", m_GirlRoot);
  list("moveTime", moveTime);
}

void GameMapBackgrounMoveControl::OnCreated() {
  GameView::OnCreated();
  Init();
}

void GameMapBackgrounMoveControl::Init() {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  if (canvas) _ScreenSize = canvas->Size();
  if (!m_LeftBg || !m_Right_Bg) return;
  for (const auto& half : {m_LeftBg, m_Right_Bg}) UiRect::Of(*half)->SetWidth(2 * _ScreenSize.x);
  MivoTransformExtensions::SetLocal_X(m_LeftBg->Transform(), kOverlap - _ScreenSize.x);
  MivoTransformExtensions::SetLocal_X(m_Right_Bg->Transform(), _ScreenSize.x - kOverlap);
}

void GameMapBackgrounMoveControl::Move(float pOffset, bool pWithAnim) {
  Tween::CancelAll(Host());
  if (pWithAnim) {
    Tween::MoveLocalX(Host(), pOffset, moveTime);
  } else {
    MivoTransformExtensions::SetLocal_X(Host().Transform(), pOffset);
  }
}

void GameMapBackgrounMoveControl::RoleScale(EMoveDirection direction, bool pWithAnim) {
  const bool isMiddle = direction == EMoveDirection::Middle, isLeft = direction == EMoveDirection::Left;
  ScaleTo(m_BoyRoot, isMiddle ? 5.0f : isLeft ? 6.0f : 3.0f, pWithAnim);
  ScaleTo(m_GirlRoot, isMiddle ? 5.3f : isLeft ? 4.0f : 6.0f, pWithAnim);
}

void GameMapBackgrounMoveControl::ShowBoth(bool girlInFront, bool pWithAnim) {
  Move((girlInFront ? -0.25f : 0.25f) * _ScreenSize.x, pWithAnim);
  RoleScale(girlInFront ? EMoveDirection::Right : EMoveDirection::Left, pWithAnim);
}

void GameMapBackgrounMoveControl::ShowOne(bool girlInFront, bool pWithAnim) {
  const float edge = _ScreenSize.x / 2 + kBeyond;
  Move(girlInFront ? -edge : edge, pWithAnim);
  RoleScale(girlInFront ? EMoveDirection::Right : EMoveDirection::Left, pWithAnim);
}

void GameMapBackgrounMoveControl::MoveToMiddle(bool pWithAnim) {
  Move(0, pWithAnim);
  RoleScale(EMoveDirection::Middle, pWithAnim);
}

// ---- GameMapRoleFollowUI

void GameMapRoleFollowUI::Members(MemberList& list) {
  GameView::Members(list);
  list("middle", m_MiddleTrans);
  list("camera", m_3DCamera);
  list("uiCamera", m_UICamera);
  list("left", m_Left);
}

void GameMapRoleFollowUI::OnLateFrame() {
  if (!m_MiddleTrans || !m_3DCamera || !m_UICamera) return;
  const Vector3 middle = m_UICamera->WorldToViewport(m_MiddleTrans->Position());
  const float x = m_Left ? middle.x * 0.5f : middle.x + (1 - middle.x) * 0.5f;
  Transform& stand = Host().Transform();
  const float depth = stand.Position().z;
  Vector3 place = m_3DCamera->ViewportToWorld({x, middle.y, depth});
  place.z = depth;
  stand.SetPosition(place);
}

// ---- GameMapButton

void GameMapButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("lock", m_lock);
}

void GameMapButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  UpdateLockState();
}

void GameMapButton::UpdateLockState() {
  const auto scene = ParseEnum<MivoSceneID>(ButtonKey());
  m_sceneID = scene.value_or(MivoSceneID::None);
  if (!scene) Log::Error("No scene has the name of this button: " + ButtonKey());
  if (m_lock)
    m_lock->SetActive(GameGlobalData::IsSceneLock(m_sceneID) || !GameGlobalData::HasScene(m_sceneID));
}

void GameMapButton::OnClick() {
  if (GameGlobalData::HasScene(m_sceneID)) return SceneSignal->Dispatch(m_sceneID);
  if (m_lock) ShakeLock(m_lock);
}

// ---- GameMapAnimationData

GameMapAnimationData::GameMapAnimationData(bool pIsGirl) : oldIndex(Random::Float(0, 1) <= 0.5f ? -1 : 1) {
  using A = AnimationConfig;
  m_StandbyData = pIsGirl ? A::COM_STANDBY : A::DU_STANDBY_B;
  if (pIsGirl) {
    m_PoseData = {A::DU_JACKET, A::DU_PANTS, A::DU_HEAD};
  } else {
    m_PoseData = {A::DU_OK_B, A::DU_TOP_B, A::PHOTO_02_B, A::PHOTO_03_B};
  }
}

KvAnimation GameMapAnimationData::GetNextAnimData() {
  if (oldIndex != -1) return Stand();
  oldIndex = Random::Int(0, static_cast<int>(m_PoseData.size()));
  return m_PoseData[static_cast<std::size_t>(oldIndex)];
}

KvAnimation GameMapAnimationData::Stand() {
  oldIndex = -1;
  m_start = true;
  m_waitTime = Random::Float(6, 10);
  return m_StandbyData;
}

void GameMapAnimationData::Update() {
  if (!m_start) return;
  m_waitTime -= Time::kFixedStep;
  if (m_waitTime >= 0) return;
  m_start = false;
  m_action(this);
}

}  // namespace Game

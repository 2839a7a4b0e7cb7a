#include "game/tutorial/KvGuideManager.h"

#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "studio/KvAction.h"
#include "studio/KvTool.h"
#include "studio/MivoLoad.h"

namespace {

constexpr int kPasses = 3;         // of a finger that does not go on without end
constexpr float kDragTime = 0.8f;  // one way
constexpr float kSpeed = 5.2f;     // of a finger that slides, in units a second

}  // namespace

// ---- KvGuideCircle

void KvGuideCircle::Members(MemberList& list) {
  Component::Members(list);
  list("arrow", targetArrow);
  list("circle", targetCircle);
}

void KvGuideCircle::SetTipPosition(Vector3 position, GuideArrowType type) {
  m_TipPos = position;
  m_ArrowType = type;
}

void KvGuideCircle::ShowTip(Vector3 position, GuideArrowType type) {
  SetTipPosition(position, type);
  ShowTip(8);
}

void KvGuideCircle::ShowTip(int count) {
  HideTip();
  InitPosition();
  targetArrow->Host().SetActive(ArrowEnable);
  circle_ = Run(ShowCircle(count));
}

void KvGuideCircle::HideTip() {
  Stop(circle_);
  targetArrow->Host().SetActive(false);
  targetCircle->SetActive(false);
}

// The arrow swings between two points beside the circle, and points at it.
void KvGuideCircle::InitPosition() {
  struct Side {
    Vector3 direction;
    float angle;
  };
  static constexpr Side kSides[] = {{{-1, 0, 0}, -90}, {{1, 0, 0}, 90}, {{0, 1, 0}, 180}, {{0, -1, 0}, 0}};
  const Side& side = kSides[static_cast<int>(m_ArrowType)];
  targetCircle->Transform().SetPosition(m_TipPos);
  const Vector3 middle = targetCircle->Transform().LocalPosition();
  targetArrow->Init(middle + side.direction * 140.0f, middle + side.direction * 80.0f, 0.5f);
  targetArrow->Host().Transform().SetLocalAngles({0, 0, side.angle});
}

Routine KvGuideCircle::ShowCircle(int count) {
  co_await Seconds(0.25f);
  targetCircle->SetActive(true);
  for (int i = 0; count <= 0 || i < count; ++i) {
    co_await Seconds(0.5f);
    targetCircle->SetActive(!targetCircle->Active());
  }
  HideTip();
}

// ---- KvGuideArea

void KvGuideArea::Members(MemberList& list) {
  Component::Members(list);
  list("up", Collider_Up);
  list("down", Collider_Down);
  list("left", Collider_Left);
  list("right", Collider_Right);
}

void KvGuideArea::SetArea(Vector3 position, Vector2 size) {
  const Vector2 window = KvTool::GetWindowSize();
  Host().Transform().SetLocalPosition(position);
  // Each reaches from the free place to the edge of the screen and beyond.
  const auto place = [](const Ref<UiRect>& rect, Vector2 extent, Vector2 middle) {
    rect->SetWidth(extent.x);
    rect->SetHeight(extent.y);
    rect->SetLocalPosition({middle, 0});
  };
  const Vector2 aside = (size + window) * 0.5f;
  place(Collider_Up, {window.x * 2, window.y}, {0, aside.y});
  place(Collider_Down, {window.x * 2, window.y}, {0, -aside.y});
  place(Collider_Left, {window.x, size.y}, {-aside.x, 0});
  place(Collider_Right, {window.x, size.y}, {aside.x, 0});
}

// ---- KvGuideDrag

void KvGuideDrag::Members(MemberList& list) {
  Component::Members(list);
  list("hand", m_HandeImage);
  list("sprites", m_SpriteList);
}

void KvGuideDrag::Play(Vector3 start, Vector3 end, bool loop) {
  Stop();
  Host().Transform().SetPosition(start);
  Host().SetActive(true);
  drag_ = Run(Drag(start, end, loop));
}

void KvGuideDrag::Stop() {
  KvAction::Stop(Host());
  Stop(drag_);
  Host().SetActive(false);
}

Routine KvGuideDrag::Drag(Vector3 start, Vector3 end, bool loop) {
  co_await Seconds(0.1f);
  for (int pass = 0; loop || pass < kPasses; ++pass) {
    Host().Transform().SetPosition(start);
    m_HandeImage->Host().SetActive(true);
    for (const auto& sprite : m_SpriteList) {
      m_HandeImage->SetSprite(sprite);
      co_await Seconds(0.1f);
    }
    co_await Seconds(0.3f);
    KvAction::Move(Host(), end, kDragTime);
    co_await Seconds(kDragTime + 0.5f);
    m_HandeImage->Host().SetActive(false);
    co_await Seconds(0.3f);
  }
  Host().SetActive(false);
}

// ---- KvGuideManager

Ref<KvGuideManager> KvGuideManager::Create(const Ref<Transform>& parent) {
  const Ref<SceneObject> canvas = parent ? nullptr : Scenes::FindTagged("Canvas_UI");
  return Tamsel::MivoLoad::Instantiate<KvGuideManager>("UI_Guide",
                                                       canvas ? Ref<Transform>(canvas->Transform()) : parent);
}

void KvGuideManager::Members(MemberList& list) {
  Component::Members(list);
  list("circle", m_Circle);
  list("finger", targetFinger);
  list("touch", targetTouch);
  list("mirrorTouch", targetMirrorTouch);
  list("handAnimation", m_HandAnimation);
  list("handClick", m_HandClick);
  list("area", m_GuideArea);
  list("drag", m_GuideDrag);
  list("touchPoint", TouchPoint);
  list("touchPointEnabled", ToucPpointEnable);
}

void KvGuideManager::ShowAt(const Ref<SceneObject>& part, Vector3 position) {
  part->Transform().SetPosition(position);
  part->SetActive(true);
}

void KvGuideManager::Frame(const SceneObject& part, Vector2 size) {
  m_GuideArea->Host().SetActive(true);
  m_GuideArea->SetArea(part.Transform().LocalPosition(), size);
}

void KvGuideManager::ShowTouch(Vector3 position) {
  ShowAt(targetTouch, position);
}

void KvGuideManager::ShowTouch(Vector3 position, Vector2 size) {
  TouchPoint->Host().SetActive(ToucPpointEnable);
  ShowTouch(position);
  Frame(*targetTouch, size);
}

void KvGuideManager::ShowMirrorTouch(Vector3 position) {
  ShowAt(targetMirrorTouch, position);
}

void KvGuideManager::ShowTouchAnimation(Vector3 position, Vector2 size) {
  ShowAt(m_HandAnimation, position);
  Frame(*m_HandAnimation, size);
}

void KvGuideManager::ShowHandClick(Vector3 position) {
  ShowAt(m_HandClick, position);
}

void KvGuideManager::HideTouch() {
  targetTouch->SetActive(false);
  m_GuideArea->Host().SetActive(false);
}

void KvGuideManager::HideMirrorTouch() {
  targetMirrorTouch->SetActive(false);
  m_GuideArea->Host().SetActive(false);
}

void KvGuideManager::HideTouchAnimation() {
  m_HandAnimation->SetActive(false);
  m_GuideArea->Host().SetActive(false);
}

void KvGuideManager::HideHandClick() {
  m_HandClick->SetActive(false);
}

// ---- The finger

void KvGuideManager::ShowFinger(Vector3 start, Vector3 end, bool loop) {
  HideFinger();
  finger_ = Run(FingerTip(start, end, loop));
}

void KvGuideManager::StartOnceFingerTip(Vector3 start, Vector3 end) {
  HideFinger();
  targetFinger->Transform().SetPosition(start);
  finger_ = Run(OnceFingerTip(end));
}

void KvGuideManager::HideFinger() {
  Stop(finger_);
  KvAction::Stop(targetFinger);
  targetFinger->SetActive(false);
}

Routine KvGuideManager::FingerTip(Vector3 start, Vector3 end, bool loop) {
  co_await Seconds(0.1f);
  targetFinger->SetActive(true);
  const float time = glm::distance(start, end) / kSpeed;
  for (int pass = 0; loop || pass < kPasses; ++pass) {
    targetFinger->Transform().SetPosition(start);
    KvAction::Move(targetFinger, end, time);
    co_await Seconds(time + 0.5f);
  }
  targetFinger->SetActive(false);
}

Routine KvGuideManager::OnceFingerTip(Vector3 end) {
  targetFinger->SetActive(true);
  KvAction::Move(targetFinger, end, kDragTime);
  co_await Seconds(1);
  targetFinger->SetActive(false);
}

void KvGuideManager::Stop() {
  HideFinger();
  HideTip();
  HideTouch();
  HideTouchAnimation();
  HideHandClick();
  HideMirrorTouch();
  StopDrag();
}

#include "game/tutorial/KvGuideManager.h"

#include <algorithm>
#include <cmath>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleEntity.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/view/Camera.h"
#include "game/common/ChallengePanel.h"
#include "game/tutorial/LiftedOut.h"
#include "studio/motion/KvAction.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoUINormalButton.h"

namespace {

constexpr int kPasses = 3;         // of a finger that does not go on without end
constexpr float kDragTime = 0.8f;  // one way
constexpr float kSpeed = 5.2f;     // of a finger that slides, in units a second

// ---- How a hand points at a button

struct Pose {
  Vector2 fingertip;  // where it lies on the button, in parts of that
  float angle;
  Vector3 mirror;
};
constexpr float kInside = 0.1f;  // the rest of the button stays in sight
constexpr float kOnItsSide = 56;
// From below, or from above, with a right hand or a left one. From the right, or from the left.
constexpr Pose kUpright[] = {{{0.5f, kInside}, 0, {1, 1, 1}},
                             {{0.5f, kInside}, 0, {-1, 1, 1}},
                             {{0.5f, 1 - kInside}, 0, {1, -1, 1}},
                             {{0.5f, 1 - kInside}, 0, {-1, -1, 1}}};
constexpr Pose kLevel[] = {{{1 - kInside, 0.5f}, kOnItsSide, {1, 1, 1}},
                           {{kInside, 0.5f}, -kOnItsSide, {-1, 1, 1}}};

// In the hand's own space, where its fingertip is the origin.
constexpr Vector3 kKnuckles(30, -60, 0), kWrist(85, -110, 0);
constexpr Vector3 kFace(0, 0.13f, 0);  // its middle, in the head's space, where the chin is the origin
// How far from there, in ways to the chin, the face comes as the dancer sways, and as one poses for a photo.
constexpr float kSwaying = 1.3f, kPosing = 2;
constexpr float kHandReach = 0.75f;  // of the hand from its knuckles, in lengths of its finger

void Take(Transform& hand, const Pose& pose, const SceneObject& button) {
  const Rect area = UiRect::Of(button)->Area();
  const Vector2 fingertip = area.Low() + pose.fingertip * Vector2(area.width, area.height);
  hand.SetPosition(button.Transform().ToWorld({fingertip, 0}));
  hand.SetLocalAngles({0, 0, pose.angle});
  hand.SetLocalScale(pose.mirror);
}

bool IsOnScreen(const Transform& hand, const SceneObject& button) {
  const Ref<Canvas> canvas = Canvas::Above(button);
  const Vector3 wrist = canvas->Host().Transform().ToLocal(hand.ToWorld(kWrist));
  const Vector2 corner = canvas->Size() / 2.0f;
  return std::abs(wrist.x) < corner.x && std::abs(wrist.y) < corner.y;
}

bool LiesOver(const Transform& hand, const SceneObject& button) {
  const Vector2 knuckles(button.Transform().ToLocal(hand.ToWorld(kKnuckles)));
  return UiRect::Of(button)->Area().Contains(knuckles);
}

// Another button of the same list, which a child may look at, too.
bool HidesNeighbour(const Transform& hand, const SceneObject& button) {
  const auto own = button.FindAbove<Tamsel::MivoUINormalButton>();
  if (!own) return false;
  for (const auto& other : Game::LiftedOut::Home(own->Host())->Children()) {
    if (!other->Active() || other.get() == &own->Host() || !other->Get<Tamsel::MivoUINormalButton>())
      continue;
    if (LiesOver(hand, *other)) return true;
  }
  return false;
}

// What the children look at first.
bool HidesFace(const Transform& hand, const SceneObject& button, float faceReach) {
  const Ref<Camera> room = Camera::Main(), interface = Canvas::Above(button)->Camera();
  if (!room) return false;
  const auto onScreen = [&](Vector3 point) {
    return Vector2(interface ? interface->WorldToScreen(point) : point);
  };
  const Vector2 knuckles = onScreen(hand.ToWorld(kKnuckles));
  const float handReach = kHandReach * glm::distance(knuckles, onScreen(hand.Position()));
  return std::ranges::any_of(Scenes::FindComponents<Tamsel::MivoRoleEntity>(), [&](const auto& role) {
    const auto& body = role->Body();
    const auto head = body ? body->GetBone(Tamsel::MivoRoleBoneID::Head) : nullptr;
    const auto skin = body ? body->GetRenderer(Tamsel::MivoRoleRendererID::Head) : nullptr;
    if (!head || !skin || !skin->Enabled()) return false;  // who speaks is hidden in the scene
    const Vector2 face(room->WorldToScreen(head->ToWorld(kFace)));
    const Vector2 chin(room->WorldToScreen(head->Position()));
    return glm::distance(knuckles, face) < faceReach * glm::distance(chin, face) + handReach;
  });
}

}  // namespace

// ---- KvGuideCircle

void KvGuideCircle::Members(MemberList& list) {
  Component::Members(list);
  list("arrow", targetArrow_);
  list("circle", targetCircle_);
}

void KvGuideCircle::SetTipPosition(Vector3 position, GuideArrowType type) {
  tipPos_ = position;
  arrowType_ = type;
}

void KvGuideCircle::ShowTip(Vector3 position, GuideArrowType type) {
  SetTipPosition(position, type);
  ShowTip(8);
}

void KvGuideCircle::ShowTip(int count) {
  HideTip();
  InitPosition();
  targetArrow_->Host().SetActive(arrowEnable_);
  circle_ = Run(ShowCircle(count));
}

void KvGuideCircle::HideTip() {
  Stop(circle_);
  targetArrow_->Host().SetActive(false);
  targetCircle_->SetActive(false);
}

// The arrow swings between two points beside the circle, and points at it.
void KvGuideCircle::InitPosition() {
  struct Side {
    Vector3 direction;
    float angle;
  };
  static constexpr Side kSides[] = {{{-1, 0, 0}, -90}, {{1, 0, 0}, 90}, {{0, 1, 0}, 180}, {{0, -1, 0}, 0}};
  const Side& side = kSides[static_cast<int>(arrowType_)];
  targetCircle_->Transform().SetPosition(tipPos_);
  const Vector3 middle = targetCircle_->Transform().LocalPosition();
  targetArrow_->Init(middle + side.direction * 140.0f, middle + side.direction * 80.0f, 0.5f);
  targetArrow_->Host().Transform().SetLocalAngles({0, 0, side.angle});
}

Routine KvGuideCircle::ShowCircle(int count) {
  co_await Seconds(0.25f);
  targetCircle_->SetActive(true);
  for (int i = 0; count <= 0 || i < count; ++i) {
    co_await Seconds(0.5f);
    targetCircle_->SetActive(!targetCircle_->Active());
  }
  HideTip();
}

// ---- KvGuideArea

void KvGuideArea::Members(MemberList& list) {
  Component::Members(list);
  list("up", colliderUp_);
  list("down", colliderDown_);
  list("left", colliderLeft_);
  list("right", colliderRight_);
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
  place(colliderUp_, {window.x * 2, window.y}, {0, aside.y});
  place(colliderDown_, {window.x * 2, window.y}, {0, -aside.y});
  place(colliderLeft_, {window.x, size.y}, {-aside.x, 0});
  place(colliderRight_, {window.x, size.y}, {aside.x, 0});
}

// ---- KvGuideDrag

void KvGuideDrag::Members(MemberList& list) {
  Component::Members(list);
  list("hand", handeImage_);
  list("sprites", spriteList_);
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
    handeImage_->Host().SetActive(true);
    co_await Tap();
    // No ring on the way: it would mark places that mean nothing.
    handeImage_->SetSprite(spriteList_.front());
    co_await Seconds(0.3f);
    KvAction::Move(Host(), end, kDragTime);
    co_await Seconds(kDragTime);
    co_await Tap();
    handeImage_->Host().SetActive(false);
    co_await Seconds(0.2f);
  }
  Host().SetActive(false);
}

Routine KvGuideDrag::Tap() {
  for (const auto& sprite : spriteList_) {
    handeImage_->SetSprite(sprite);
    co_await Seconds(0.1f);
  }
}

// ---- KvGuideManager

Ref<KvGuideManager> KvGuideManager::Create(const Ref<Transform>& parent) {
  const Ref<SceneObject> canvas = parent ? nullptr : Scenes::FindTagged("Canvas_UI");
  return Tamsel::MivoLoad::Instantiate<KvGuideManager>("UI_Guide",
                                                       canvas ? Ref<Transform>(canvas->Transform()) : parent);
}

void KvGuideManager::Members(MemberList& list) {
  Component::Members(list);
  list("circle", circle_);
  list("finger", targetFinger_);
  list("touch", targetTouch_);
  list("mirrorTouch", targetMirrorTouch_);
  list("handAnimation", handAnimation_);
  list("handClick", handClick_);
  list("area", guideArea_);
  list("drag", guideDrag_);
  list("touchPoint", touchPoint_);
  list("touchPointEnabled", toucPpointEnable_);
}

void KvGuideManager::ShowAt(const Ref<SceneObject>& part, Vector3 position) {
  part->Transform().SetPosition(position);
  part->SetActive(true);
}

void KvGuideManager::Frame(const SceneObject& part, Vector2 size) {
  guideArea_->Host().SetActive(true);
  guideArea_->SetArea(part.Transform().LocalPosition(), size);
}

void KvGuideManager::ShowTouch(Vector3 position) {
  ShowAt(targetTouch_, position);
}

void KvGuideManager::ShowTouch(Vector3 position, Vector2 size) {
  touchPoint_->Host().SetActive(toucPpointEnable_);
  ShowTouch(position);
  Frame(*targetTouch_, size);
}

void KvGuideManager::ShowMirrorTouch(Vector3 position) {
  ShowAt(targetMirrorTouch_, position);
}

void KvGuideManager::ShowTouchAnimation(Vector3 position, Vector2 size) {
  ShowAt(handAnimation_, position);
  Frame(*handAnimation_, size);
}

void KvGuideManager::ShowHandClick(Vector3 position) {
  clicked_ = nullptr;
  handClick_->Transform().SetLocalAngles(Vector3(0));
  handClick_->Transform().SetLocalScale(Vector3(1));
  ShowAt(handClick_, position);
}

void KvGuideManager::ShowHandClick(const SceneObject& button) {
  clicked_ = button.Transform().Host();
  PointAt(handClick_->Transform(), button);
  handClick_->SetActive(true);
}

void KvGuideManager::PointAt(Transform& hand, const SceneObject& button, bool keepsSide) {
  const Vector3 side = hand.LocalScale();
  const bool wasLevel = std::abs(std::remainder(hand.LocalAngles().z, 360.0f)) > 1;
  const auto fits = [&](const Pose& pose) {
    Take(hand, pose, button);
    return IsOnScreen(hand, button);
  };
  const auto hidesNeighbour = [&](const Pose& pose) {
    Take(hand, pose, button);
    return HidesNeighbour(hand, button);
  };
  // All buttons of a column are pointed at from the same side, the last one, too. On a card with an arrow,
  // the words stay in sight.
  if (std::ranges::any_of(kUpright, hidesNeighbour)) {
    const SceneObject& card = button.FindAbove<Tamsel::MivoUINormalButton>()->Host();
    for (const Pose& pose : kLevel) {
      if (fits(pose) && !hidesNeighbour(pose) && !LiesOver(hand, card)) return;
    }
  }
  const auto takeOneOf = [&](const auto& poses, float faceReach) {
    return std::ranges::any_of(poses, [&](const Pose& pose) {
      if (!fits(pose)) return false;
      if (keepsSide) return pose.mirror == side && (pose.angle != 0) == wasLevel;
      return !HidesFace(hand, button, faceReach);
    });
  };
  // From the side when a face is right below the button.
  if (takeOneOf(kUpright, kPosing) || takeOneOf(kUpright, kSwaying) || takeOneOf(kLevel, kSwaying)) return;
  const Pose* upright = std::ranges::find_if(kUpright, fits);
  Take(hand, upright == std::end(kUpright) ? kUpright[0] : *upright, button);
}

void KvGuideManager::PointFromRight(Transform& hand, const SceneObject& button) {
  Take(hand, kLevel[0], button);
}

void KvGuideManager::OnActivated() {
  if (clicked_) PointAt(handClick_->Transform(), *clicked_);
}

void KvGuideManager::OnResized() {
  if (clicked_) Run(PointAgain());
}

// Rows and columns take their new places only at the end of the frame.
Routine KvGuideManager::PointAgain() {
  co_await EndOfFrame();
  if (clicked_) PointAt(handClick_->Transform(), *clicked_);
}

void KvGuideManager::HideTouch() {
  targetTouch_->SetActive(false);
  guideArea_->Host().SetActive(false);
}

void KvGuideManager::HideMirrorTouch() {
  targetMirrorTouch_->SetActive(false);
  guideArea_->Host().SetActive(false);
}

void KvGuideManager::HideTouchAnimation() {
  handAnimation_->SetActive(false);
  guideArea_->Host().SetActive(false);
}

void KvGuideManager::HideHandClick() {
  handClick_->SetActive(false);
}

// What a card of tasks lies over cannot be reached. The hand comes back once the card has gone.
void KvGuideManager::OnLateFrame() {
  for (const SceneObject* hint : {handClick_.Get(), targetFinger_.Get(), &guideDrag_->Host()}) {
    const bool isCovered = Game::ChallengePanel::Covers(hint->Transform().Position());
    hint->Get<FadeGroup>()->SetOpacity(isCovered ? 0 : 1);
  }
}

// ---- The finger

void KvGuideManager::ShowFinger(Vector3 start, Vector3 end, bool loop) {
  HideFinger();
  finger_ = Run(FingerTip(start, end, loop));
}

void KvGuideManager::StartOnceFingerTip(Vector3 start, Vector3 end) {
  HideFinger();
  targetFinger_->Transform().SetPosition(start);
  finger_ = Run(OnceFingerTip(end));
}

void KvGuideManager::HideFinger() {
  Stop(finger_);
  KvAction::Stop(targetFinger_);
  targetFinger_->SetActive(false);
}

Routine KvGuideManager::FingerTip(Vector3 start, Vector3 end, bool loop) {
  co_await Seconds(0.1f);
  targetFinger_->SetActive(true);
  const float time = glm::distance(start, end) / kSpeed;
  for (int pass = 0; loop || pass < kPasses; ++pass) {
    targetFinger_->Transform().SetPosition(start);
    KvAction::Move(targetFinger_, end, time);
    co_await Seconds(time + 0.5f);
  }
  targetFinger_->SetActive(false);
}

Routine KvGuideManager::OnceFingerTip(Vector3 end) {
  targetFinger_->SetActive(true);
  KvAction::Move(targetFinger_, end, kDragTime);
  co_await Seconds(1);
  targetFinger_->SetActive(false);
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

#include "scenes-ui/SmallViews.h"

#include <vector>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {
namespace {

// Clicks on the object's button, or on the object itself when it has hooks for them.
template <class T>
void ListenToClicks(T& component, void (T::*onClick)()) {
  if (const auto button = component.Host().template Get<Button>()) {
    button->Clicked().Add(&component, onClick);
  } else if (const auto hooks = component.Host().template Get<PointerHooks>()) {
    hooks->Add(PointerKind::Click, [self = Ref<T>(component), onClick](const PointerEvent&) {
      if (self) ((*self).*onClick)();
    });
  }
}

}  // namespace

// ---- Clicks

void ButtonClickSound::OnCreated() {
  View::OnCreated();
  ListenToClicks(*this, &ButtonClickSound::OnClick);
}

void ButtonClickSound::OnClick() {
  soundManager_->PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
}

void ButtonClickBasicSound::Members(MemberList& list) {
  View::Members(list);
  list("sound", sound);
}

void ButtonClickBasicSound::OnCreated() {
  View::OnCreated();
  ListenToClicks(*this, &ButtonClickBasicSound::OnClick);
}

// The publisher's panels also come without a game, and are silent then.
void ButtonClickBasicSound::OnClick() {
  if (Registered()) soundManager_->PlaySound({sound}, SoundLayer::Main, false);
}

// ---- GestureController

void GestureController::Members(MemberList& list) {
  View::Members(list);
  list("OnSwipeEvent", OnSwipeEvent);
  list("dragThreshold", dragThreshold);
}

void GestureController::OnStarted() {
  View::OnStarted();
  Reset();
}

void GestureController::OnFrame() {
  const RuntimePlatform platform = Application::Platform();
  if (platform == RuntimePlatform::Android || platform == RuntimePlatform::IPhone) {
    FollowTouches();
  } else {
    FollowMouse();
  }
}

// A finger has swiped when it lifts elsewhere than it landed.
void GestureController::FollowTouches() {
  if (Input::MouseDown()) OnTouchBegin(Input::PointerPosition());
  if (!Input::MouseUp()) return;
  const Vector2 way = glm::abs(Input::PointerPosition() - firstPosition_);
  if (std::max(way.x, way.y) > dragThreshold) OnBeginDrag();
}

// A mouse swipes as soon as it is dragged.
void GestureController::FollowMouse() {
  const Vector2 position = Input::PointerPosition();
  if (!isDown_) {
    isDown_ = Input::MouseDown();
    if (isDown_) OnTouchBegin(position);
  } else if (Input::MouseUp()) {
    isDown_ = false;
    OnTouchEnd(position);
  } else {
    OnTouchMove(position);
  }
}

void GestureController::OnTouchMove(Vector2 position) {
  if (isDrag_ || glm::distance(position, firstPosition_) <= dragThreshold) return;
  isDrag_ = true;
  OnBeginDrag();
}

// ---- ShowDropRoseView

void ShowDropRoseView::Members(MemberList& list) {
  GameView::Members(list);
  list("roseTemplate", roseTemplate_);
  list.Operation("ShowRoseEffectEvent", &ShowDropRoseView::ShowRoseEffectEvent);
  list.Operation("HideRoseEffect", &ShowDropRoseView::HideRoseEffect);
}

void ShowDropRoseView::OnUnRegister() {
  for (const auto& rose : Host().Children()) Destroy(*rose);
  GameView::OnUnRegister();
}

void ShowDropRoseView::ShowRoseEffectEvent() {
  if (roseEffectRoutine_.Ended()) roseEffectRoutine_ = Run(DropRoses());
}

void ShowDropRoseView::HideRoseEffect() {
  Stop(roseEffectRoutine_);
}

Routine ShowDropRoseView::DropRoses() {
  for (float next = 0;;) {
    if (next < Time::Now()) {
      next = Time::Now() + Random::Float(0.1f, 0.5f);
      CreateRose();
    }
    co_await EndOfFrame();
  }
}

void ShowDropRoseView::CreateRose() {
  const Ref<SceneObject> rose = Instantiate(roseTemplate_);
  rose->SetParent(Host());
  Transform& transform = rose->Transform();
  transform.SetLocalPosition({Random::Float(-1, 1), 0, 0});
  transform.LookAt({0, Random::Float(1, 1.8f), 0});
  transform.SetLocalAngles(transform.LocalAngles() + Vector3(0, Random::Float(0, 180), 0));

  const float from = Random::Float(-1, 1), high = Random::Float(0.2f, 1), deep = Random::Float(-0.2f, 0);
  const float to = Random::Float(-1.2f, 1.2f), front = Random::Float(-6, -4), top = Random::Float(1.5f, 2.2f);
  const std::vector<Vector3> way = {{from, high, deep},
                                    {(from - to) * 0.7f, top, (deep + front) * 0.3f},
                                    {(from - to) * 0.3f, top, (deep + front) * 0.7f},
                                    {to, 0, front}};
  Tween::MoveLocalAlong(rose, way, Random::Float(1, 2));
}

// ---- CircularProgressBar

void CircularProgressBar::Members(MemberList& list) {
  Component::Members(list);
  list("progressBarFront", progressBarFront_);
  list("fillDirection", fillDirection_);
  list("resolution", resolution_);
  list("speed", speed_);
}

void CircularProgressBar::StartProgressUpdate() {
  Run(UpdateProgress());
}

Routine CircularProgressBar::UpdateProgress() {
  while (progressBarFront_) {
    Image& ring = *progressBarFront_;
    if ((ring.Fill() <= 0 && fillDirection_ > 0) || (ring.Fill() >= 1 && fillDirection_ < 0)) {
      ring.SetClockwise(!ring.Clockwise());
      fillDirection_ = -fillDirection_;
    } else {
      ring.SetFill(ring.Fill() - resolution_ * speed_ * static_cast<float>(fillDirection_));
    }
    co_await Seconds(resolution_);
  }
}

}  // namespace Orvane

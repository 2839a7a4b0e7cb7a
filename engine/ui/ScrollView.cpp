#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

// What is left of the speed after a second of gliding.
constexpr float kGlide = 0.135f;
// About how long the way back inside the ends takes.
constexpr float kSpringTime = 0.1f;
// Slower than this is at rest, in units a second.
constexpr float kRest = 1;
// Content this near to its end lies there. Sums of places are no more exact.
constexpr float kExact = 0.01f;
// What a notch of the wheel moves, in units, and how much of its way it would go in a second.
constexpr float kNotch = 100, kWheelSpeed = 20;

// How far content is pulled beyond its end by a finger that has gone "way" beyond it: less and less.
float Stretch(float way, float size) {
  return (1 - 1 / (std::abs(way) * 0.55f / size + 1)) * size * (way < 0 ? -1.0f : 1.0f);
}

bool IsDown(int finger) {
  const auto& touches = Input::Touches();
  return std::any_of(touches.begin(), touches.end(),
                     [finger](const Touch& touch) { return touch.finger == finger; });
}

// One frame of a critically damped spring: the way to go of the way that is left.
float Spring(float left, float& velocity, float delta) {
  const float strength = 2 / kSpringTime, x = strength * delta;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float change = (velocity - strength * left) * delta;
  velocity = (velocity - strength * change) * decay;
  return left - (left - change) * decay;
}

}  // namespace

void ScrollView::Members(MemberList& list) {
  Component::Members(list);
  list("content", content_);
  list("viewport", viewport_);
  list("horizontal", isHorizontal_);
  list("vertical", isVertical_);
  list("elastic", isElastic_);
}

UiRect& ScrollView::Window() const {
  return viewport_ ? *viewport_ : static_cast<UiRect&>(Host().Transform());
}

ScrollView::Frame ScrollView::Measure() const {
  const UiRect& window = Window();
  // Not by way of the world: in a popup that has not begun to grow, nothing has a size there.
  const auto toWindow = [&](Vector3 point) {
    for (const Transform* space = content_.Get(); space && space != &window; space = space->Parent())
      point = space->LocalPosition() + space->LocalRotation() * (space->LocalScale() * point);
    return point;
  };
  Frame frame{window.Area(), {}, toWindow(Vector3(0))};
  const Rect area = content_->Area();
  Bounds bounds;
  bounds.Add(toWindow(Vector3(area.Low(), 0)));
  bounds.Add(toWindow(Vector3(area.High(), 0)));
  const Vector3 size = bounds.Size();
  frame.content = {bounds.low.x, bounds.low.y, size.x, size.y};
  return frame;
}

Vector2 ScrollView::Overhang(const Frame& frame) const {
  Vector2 back(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!(axis == 0 ? isHorizontal_ : isVertical_)) continue;
    float low = frame.content.Low()[axis], high = frame.content.High()[axis];
    const float from = frame.window.Low()[axis], to = frame.window.High()[axis];
    // Content that is smaller than the window rests where its pivot says.
    const float spare = (to - from) - (high - low);
    if (spare > 0) {
      low -= spare * content_->Pivot()[axis];
      high = low + (to - from);
    }
    if (high < to - kExact) back[axis] = to - high;
    if (low > from + kExact) back[axis] = from - low;
  }
  return back;
}

void ScrollView::MoveBy(Vector2 way) {
  if (way == Vector2(0)) return;
  const UiRect& window = Window();
  const Transform* parent = content_->Parent();
  Vector3 step(way, 0);
  if (parent && parent != &window) {
    step = parent->ToLocal(window.ToWorld(step)) - parent->ToLocal(window.ToWorld(Vector3(0)));
  }
  content_->SetOffset(content_->Offset() + step);
}

Vector2 ScrollView::PointAt(const PointerEvent& event) const {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  return Window().FromScreen(event.position, canvas ? canvas->Camera() : nullptr);
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  if (!IsOn() || !content_) return;
  const Vector2 place = Measure().place;
  SetVelocity(Vector2(0));
  drag_ = Drag{event.finger, IsDown(event.finger), PointAt(event) - place, place};
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!drag_ || event.finger != drag_->finger || !content_) return;
  Frame frame = Measure();
  Vector2 way = PointAt(event) - drag_->grip - frame.place;
  if (!isHorizontal_) way.x = 0;
  if (!isVertical_) way.y = 0;
  frame.content.x += way.x;
  frame.content.y += way.y;
  const Vector2 back = Overhang(frame), window(frame.window.width, frame.window.height);
  for (int axis = 0; axis < 2; ++axis) {
    if (back[axis] == 0) continue;
    way[axis] += back[axis];
    if (isElastic_ && window[axis] > 0) way[axis] -= Stretch(back[axis], window[axis]);
  }
  MoveBy(way);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
  if (!drag_ || event.finger != drag_->finger) return;
  // The last frame of a quick finger counts, too: on a slow phone it may be the only one. But the finger
  // lifts amid it: less way than before does not mean that it was slower.
  const float usual = glm::length(velocity_) * static_cast<float>(Time::RealDelta());
  if (content_ && glm::distance(Measure().place, drag_->last) > usual) TakeSpeed(Measure().place);
  drag_.reset();
}

// By the real clock, as the finger does not wait for slow frames.
void ScrollView::TakeSpeed(Vector2 place) {
  const auto delta = static_cast<float>(Time::RealDelta());
  if (delta <= 0) return;
  const Vector2 now = (place - std::exchange(drag_->last, place)) / delta;
  velocity_ += (now - velocity_) * std::min(delta * 10, 1.0f);
}

void ScrollView::OnWheel(float notches) {
  const int axis = isVertical_ ? 1 : 0;
  if (!content_ || !(isVertical_ || isHorizontal_)) return;
  Frame frame = Measure();
  if (frame.Hidden(axis) <= 0) return;
  velocity_ = Vector2(0);
  turned_[axis] += isVertical_ ? -notches * kNotch : notches * kNotch;
  frame.content.x += turned_.x;
  frame.content.y += turned_.y;
  turned_ += Overhang(frame);
}

void ScrollView::SetVelocity(Vector2 velocity) {
  velocity_ = velocity;
  turned_ = Vector2(0);
}

void ScrollView::OnDeactivated() {
  drag_.reset();
  SetVelocity(Vector2(0));
}

// The way of one frame along one axis, when no finger drags.
float ScrollView::Glide(int axis, float back, float delta) {
  float& velocity = velocity_[axis];
  if (back == 0) {
    velocity *= std::pow(kGlide, delta);
    if (std::abs(velocity) < kRest) velocity = 0;
    return velocity * delta;
  }
  if (isElastic_) {
    const float way = Spring(back, velocity, delta);
    // Nobody sees the last bit.
    if (std::abs(velocity) >= kRest || std::abs(back) >= 0.1f) return way;
  }
  velocity = 0;
  return back;
}

void ScrollView::OnLateFrame() {
  const float delta = Time::UnscaledDelta();
  if (!content_ || delta <= 0) return;
  const Frame frame = Measure();
  // The item that handed its events on may have gone with its finger.
  if (drag_ && drag_->isTouch && !IsDown(drag_->finger)) drag_.reset();
  if (drag_) return TakeSpeed(frame.place);
  if (turned_ != Vector2(0)) {
    const float part = std::min(delta * kWheelSpeed, 1.0f);
    const Vector2 way = glm::length(turned_) < 1 ? turned_ : turned_ * part;
    turned_ -= way;
    return MoveBy(way);
  }
  if (!isHorizontal_) velocity_.x = 0;
  if (!isVertical_) velocity_.y = 0;
  const Vector2 back = Overhang(frame);
  MoveBy({Glide(0, back.x, delta), Glide(1, back.y, delta)});
  if (!isElastic_) MoveBy(Overhang(Measure()));
}

float ScrollView::Frame::Hidden(int axis) const {
  return content.High()[axis] - content.Low()[axis] - window.High()[axis] + window.Low()[axis];
}

float ScrollView::Part(int axis) const {
  if (!content_) return 0;
  const Frame frame = Measure();
  const float hidden = frame.Hidden(axis);
  const float before = frame.window.Low()[axis] - frame.content.Low()[axis];
  if (hidden <= 0) return before > 0 ? 1 : 0;
  return before / hidden;
}

void ScrollView::SetPart(int axis, float part) {
  if (!content_) return;
  const Frame frame = Measure();
  const float hidden = frame.Hidden(axis);
  if (hidden <= 0) return;
  Vector2 way(0);
  way[axis] = frame.window.Low()[axis] - part * hidden - frame.content.Low()[axis];
  velocity_[axis] = turned_[axis] = 0;
  MoveBy(way);
}

}  // namespace engine

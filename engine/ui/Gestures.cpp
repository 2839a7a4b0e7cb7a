#include "engine/ui/Gestures.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

// In centimetres. Fingers that lie still tremble, so pinches and twists need a beginning too.
constexpr float kSwipeWay = 1, kPinchWay = 0.2f;
constexpr float kTwistDegrees = 5;
constexpr double kSwipeTime = 0.3;

std::vector<Gestures*> all;

// From one direction to the other, the short way.
float DegreesBetween(Vector2 from, Vector2 to) {
  return glm::degrees(std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to)));
}

Vector2 Middle(const std::vector<Touch>& touches) {
  return touches.size() == 2 ? (touches[0].position + touches[1].position) * 0.5f : touches.front().position;
}

Vector2 Span(const std::vector<Touch>& touches) {
  return touches.size() == 2 ? touches[1].position - touches[0].position : Vector2(0);
}

}  // namespace

void Gestures::Members(MemberList& list) {
  Component::Members(list);
  list("fingerDown", fingerDown_);
  list("fingerUp", fingerUp_);
  list("tap", tap_);
  list("drag", drag_);
  list("twoFingerDrag", twoFingerDrag_);
  list("pinch", pinch_);
  list("twist", twist_);
  list("swipe", swipe_);
}

void Gestures::OnActivated() {
  all.push_back(this);
  // Whatever was going on has been silent since.
  fingers_.clear();
  isDragging_ = isPinching_ = isTwisting_ = false;
}

void Gestures::OnDeactivated() {
  std::erase(all, this);
}

void Gestures::UpdateAll() {
  const std::vector<Ref<Gestures>> snapshot(all.begin(), all.end());
  for (const Ref<Gestures>& gestures : snapshot) {
    if (gestures && gestures->TakesEvents()) gestures->Follow();
  }
}

void Gestures::Follow() {
  const std::vector<Touch> touches = Input::Touches();
  std::vector<Touch> known, lifted, landed, down;
  for (const Touch& touch : touches) {
    (touch.phase == TouchPhase::Began ? landed : known).push_back(touch);
    (touch.phase == TouchPhase::Ended ? lifted : down).push_back(touch);
  }
  const bool areSame = std::equal(known.begin(), known.end(), fingers_.begin(), fingers_.end(),
                                  [](const Touch& touch, int finger) { return touch.finger == finger; });
  if (areSame && !known.empty()) Move(known);
  if (areSame && landed.empty() && lifted.empty()) return;

  Finish();
  if (areSame && known.size() == 1 && !lifted.empty()) LiftLast();
  for (const Touch& touch : lifted) Report(fingerUp_, {touch.position});
  for (const Touch& touch : landed) Report(fingerDown_, {touch.position});
  if (IsOn()) Begin(down);
}

void Gestures::Begin(const std::vector<Touch>& touches) {
  fingers_.clear();
  for (const Touch& touch : touches) fingers_.push_back(touch.finger);
  way_.clear();
  if (touches.empty()) return;
  mayTap_ = touches.size() == 1 && touches.front().phase == TouchPhase::Began;
  start_ = position_ = reported_ = Middle(touches);
  span_ = Span(touches);
  pinched_ = twisted_ = 0;
  way_.push_back({Time::Real(), position_});
}

void Gestures::Move(const std::vector<Touch>& touches) {
  position_ = Middle(touches);
  way_.push_back({Time::Real(), position_});
  // The last step counts, however long its frame took.
  while (way_.size() > 2 && way_.front().time < Time::Real() - kSwipeTime - 1e-6) way_.pop_front();
  if (touches.size() > 2) return;

  const bool isFar = glm::distance(position_, start_) > Input::TapWay();
  if (isDragging_ ? position_ != reported_ : isFar) {
    const GesturePhase phase = isDragging_ ? GesturePhase::Updated : GesturePhase::Started;
    isDragging_ = true;
    const DragGesture record{phase, position_, position_ - std::exchange(reported_, position_),
                             position_ - start_};
    Report(touches.size() == 1 ? drag_ : twoFingerDrag_, record);
  }
  if (touches.size() == 1) return;

  const Vector2 span = Span(touches);
  pinched_ += glm::length(span) - glm::length(span_);
  twisted_ += DegreesBetween(span_, span);
  span_ = span;
  if (isPinching_ ? pinched_ != 0 : std::abs(pinched_) > Screen::Pixels(kPinchWay)) {
    const GesturePhase phase = isPinching_ ? GesturePhase::Updated : GesturePhase::Started;
    isPinching_ = true;
    Report(pinch_, {phase, position_, std::exchange(pinched_, 0.0f)});
  }
  if (isTwisting_ ? twisted_ != 0 : std::abs(twisted_) > kTwistDegrees) {
    const GesturePhase phase = isTwisting_ ? GesturePhase::Updated : GesturePhase::Started;
    isTwisting_ = true;
    Report(twist_, {phase, position_, std::exchange(twisted_, 0.0f)});
  }
}

// Ends what is going on, as the number of fingers has changed.
void Gestures::Finish() {
  if (std::exchange(isDragging_, false)) {
    mayTap_ = false;
    const DragGesture record{GesturePhase::Ended, position_, Vector2(0), position_ - start_};
    Report(fingers_.size() == 1 ? drag_ : twoFingerDrag_, record);
  }
  if (std::exchange(isPinching_, false)) Report(pinch_, {GesturePhase::Ended, position_, 0});
  if (std::exchange(isTwisting_, false)) Report(twist_, {GesturePhase::Ended, position_, 0});
}

// What the only finger has done, now that it is up.
void Gestures::LiftLast() {
  if (mayTap_) Report(tap_, {start_});  // small fingers roll, and may lift over something else
  const Vector2 way = position_ - way_.front().position;
  if (glm::length(way) < Screen::Pixels(kSwipeWay)) return;
  const bool isSideways = std::abs(way.x) >= std::abs(way.y);
  const SwipeDirection direction = isSideways ? (way.x > 0 ? SwipeDirection::Right : SwipeDirection::Left)
                                              : (way.y > 0 ? SwipeDirection::Up : SwipeDirection::Down);
  Report(swipe_, {position_, direction});
}

}  // namespace engine

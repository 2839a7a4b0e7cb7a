#include "game/contest/ContestCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"

namespace Game {
namespace {

constexpr float kUsualWidth = 1366;

// The field of view whose picture is so many times as large.
float Scaled(float fieldOfView, float share) {
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView / 2)) * share));
}

float FieldOfView(const ContestCamera::View& view) {
  if (!view.keepsWidth) return view.fieldOfView;
  constexpr float kNarrowest = 768;
  const float width = std::clamp(Canvas::ScreenWidth(), kNarrowest, kUsualWidth);
  return Scaled(view.fieldOfView, (kUsualWidth - view.covered) / (width - view.covered));
}

Vector3 Angles(const ContestCamera::View& view) {
  constexpr float kHalfScreen = 768 / 2.0f;
  const float reach = std::tan(glm::radians(FieldOfView(view) / 2)) / kHalfScreen;
  return view.angles + Vector3(0, glm::degrees(std::atan(view.aside * reach)), 0);
}

}  // namespace

void ContestCamera::View::Members(MemberList& list) {
  list("position", position);
  list("angles", angles);
  list("fieldOfView", fieldOfView);
  list("keepsWidth", keepsWidth);
  list("covered", covered);
  list("aside", aside);
}

void ContestCamera::Members(MemberList& list) {
  Component::Members(list);
  list("speakers", speakers_);
  list("wallByDay", wallByDay_);
  list("wallByNight", wallByNight_);
  list("floor", floor_);
  list("music", music_);
  list("moves", moves_);
  list("dance", dance_);
  list("crews", crews_);
  list("lastWon", lastWon_);
  list("lastLost", lastLost_);
  list("podium", podium_);
}

void ContestCamera::OnCreated() {
  camera_ = Host().Get<Camera>();
}

void ContestCamera::Show(const View& view) {
  // A tween to the last view would go on.
  Tween::CancelAll(Host());
  followed_ = nullptr;
  Host().Transform().SetLocalPosition(view.position);
  Host().Transform().SetLocalAngles(Angles(view));
  camera_->SetFieldOfView(FieldOfView(view));
}

void ContestCamera::GoTo(const View& view, float seconds, Ease ease) {
  Tween::CancelAll(Host());
  followed_ = nullptr;
  Tween::MoveLocal(Host(), view.position, seconds).Ease(ease);
  Tween::RotateLocal(Host(), Angles(view), seconds).Ease(ease);
  Tween::Value(Host(), camera_->FieldOfView(), FieldOfView(view), seconds, {camera_, &Camera::SetFieldOfView})
      .Ease(ease);
}

// ---- Design

const ContestCamera::View& ContestCamera::PartView(ContestCategory part, bool isDay) const {
  switch (part) {
    case ContestCategory::Wall:
      return isDay ? wallByDay_ : wallByNight_;
    case ContestCategory::Floor:
      return floor_;
    case ContestCategory::Music:
      return music_;
    default:
      return speakers_;
  }
}

void ContestCamera::ShowPart(ContestCategory part, bool isDay) {
  Show(PartView(part, isDay));
}

void ContestCamera::GoToPart(ContestCategory part, bool isDay) {
  GoTo(PartView(part, isDay), 0.6f, Ease::QuadOut);
}

void ContestCamera::ShowMoves(const Ref<Transform>& hips, float aside) {
  Show(moves_);
  followed_ = hips;
  followedAside_ = aside;
}

void ContestCamera::OnLateFrame() {
  if (!followed_) return;
  Vector3 place = Host().Transform().Position();
  place.x = followed_->Position().x + followedAside_;
  Host().Transform().SetPosition(place);
}

// ---- The show and its end

void ContestCamera::Rest() {
  followed_ = nullptr;
  camera_->SetFieldOfView(FieldOfView(crews_));
}

void ContestCamera::ShowDance() {
  followed_ = nullptr;
  camera_->SetFieldOfView(dance_.fieldOfView);
}

float ContestCamera::ShowCrews() {
  constexpr float kAside = 1.45f, kAsideNarrow = 1.1f, kNearer = 0.78f, kNarrowWidth = 1024;
  const float share =
      std::clamp((Canvas::ScreenWidth() - kNarrowWidth) / (kUsualWidth - kNarrowWidth), 0.0f, 1.0f);
  Show(crews_);
  camera_->SetFieldOfView(Scaled(FieldOfView(crews_), glm::mix(kNearer, 1.0f, share)));
  return glm::mix(kAsideNarrow, kAside, share);
}

void ContestCamera::GoToWinners(Vector3 place) {
  View view = lastWon_;
  view.position += place;
  GoTo(view, kLastTime, Ease::Linear);
}

void ContestCamera::GoToBothCrews(Vector3 middle, float width) {
  View view = lastLost_;
  const float distance = glm::length(Vector2(view.position.x, view.position.z));
  const float whole = glm::degrees(2 * std::atan(width / 2 / camera_->Aspect() / distance));
  view.fieldOfView = std::max(view.fieldOfView, whole);
  view.position += middle;
  GoTo(view, kLastTime, Ease::Linear);
}

void ContestCamera::GoToPodium(float seconds) {
  GoTo(podium_, seconds, Ease::Linear);
}

}  // namespace Game

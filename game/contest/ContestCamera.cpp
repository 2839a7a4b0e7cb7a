#include "game/contest/ContestCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"

namespace Game {
namespace {

constexpr float kUsualWidth = 1366;

constexpr float kNearer = 0.78f;  // where crews stand together

// From a narrow screen to a usual one.
float Between(float narrow, float usual) {
  constexpr float kNarrowWidth = 1024;
  const float share = (Canvas::ScreenWidth() - kNarrowWidth) / (kUsualWidth - kNarrowWidth);
  return glm::mix(narrow, usual, std::clamp(share, 0.0f, 1.0f));
}

// The field of view whose picture is so many times as large.
float Scaled(float fieldOfView, float share) {
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView / 2)) * share));
}

float FieldOfView(const ContestCamera::View& view) {
  if (view.spread > 0) {
    const float aspect = Canvas::ScreenWidth() / Canvas::kHeight;
    return std::max(view.fieldOfView, glm::degrees(2 * std::atan(view.spread / aspect)));
  }
  if (!view.keepsWidth) return view.fieldOfView;
  constexpr float kNarrowest = 768;
  const float width = std::clamp(Canvas::ScreenWidth(), kNarrowest, kUsualWidth);
  const float share = view.showsCrews ? Between(kNearer, 1) : 1;
  return Scaled(view.fieldOfView, (kUsualWidth - view.covered) / (width - view.covered) * share);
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
  shown_ = view;
  followed_ = nullptr;
  OnResized();
}

void ContestCamera::OnResized() {
  if (!shown_) return;
  // A tween to the last view would go on.
  Tween::CancelAll(Host());
  Host().Transform().SetLocalPosition(shown_->position);
  Host().Transform().SetLocalAngles(Angles(*shown_));
  camera_->SetFieldOfView(FieldOfView(*shown_));
}

void ContestCamera::GoTo(const View& view, float seconds, Ease ease) {
  Tween::CancelAll(Host());
  shown_ = view;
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
  shown_.reset();
  followed_ = nullptr;
  camera_->SetFieldOfView(FieldOfView(crews_));
}

void ContestCamera::ShowDance() {
  shown_.reset();
  followed_ = nullptr;
  camera_->SetFieldOfView(dance_.fieldOfView);
}

float ContestCamera::DancersAside() const {
  return Between(0.08f, 0);
}

void ContestCamera::ShowCrews() {
  View view = crews_;
  view.showsCrews = true;
  Show(view);
}

std::optional<float> ContestCamera::CrewsAside() const {
  constexpr float kAside = 1.45f, kAsideNarrow = 1.04f;
  if (!shown_ || !shown_->showsCrews) return std::nullopt;
  return Between(kAsideNarrow, kAside);
}

void ContestCamera::GoToWinners(Vector3 place, float width) {
  GoToLast(lastWon_, place, width);
}

void ContestCamera::GoToBothCrews(Vector3 middle, float width) {
  GoToLast(lastLost_, middle, width);
}

void ContestCamera::GoToLast(View view, Vector3 middle, float width) {
  view.spread = width / 2 / glm::length(Vector2(view.position.x, view.position.z));
  view.position += middle;
  GoTo(view, kLastTime, Ease::Linear);
}

void ContestCamera::GoToPodium(float seconds) {
  GoTo(podium_, seconds, Ease::Linear);
}

}  // namespace Game

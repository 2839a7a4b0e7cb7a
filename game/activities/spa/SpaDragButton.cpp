#include "game/activities/spa/SpaDragButton.h"

#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/Members.h"
#include "engine/view/Screen.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kStep = 0.1f;  // of the screen's height

}  // namespace

void SpaDragButton::Members(MemberList& list) {
  MivoUIDragButton::Members(list);
  list("category", category_);
  list("icon", icon_);
  list("iconPos", iconPos_);
  list("shadow", shadow_);
}

void SpaDragButton::OnStarted() {
  MivoUIDragButton::OnStarted();
  iconParent_ = icon_->Host().Parent()->Transform();
  iconOriginPos_ = icon_->LocalPosition();
  iconEulerAngles_ = icon_->LocalAngles();
  plantControl_ = Host().FindAbove<SpaPlantControl>();
  dragRoot_ = plantControl_->DragRoot();
  plantControl_->Leaving().Add(this, &SpaDragButton::PutAway);
}

void SpaDragButton::PutAway() {
  SetEnabled(false);
  StopAll();
}

// ---- In the hand

void SpaDragButton::OnKvDragStart(const PointerEvent& eventData) {
  if (!MayDrag()) return;
  MivoUIDragButton::OnKvDragStart(eventData);
  touchLock_.emplace();
  MivoLoad::SetParent(icon_->Host(), dragRoot_);
  PlaceIcon();
  if (shadow_) shadow_->SetActive(false);
  Character().FaceToCamera();
  Character().SetEyeOpenEnable(false);
  SpaData::Instance().canDrag = false;
  OnTaken();
}

void SpaDragButton::OnKvDragMove(const PointerEvent& eventData) {
  // Slow frames see only where a quick finger has come to, but the tool works all along its way.
  const float longest = kStep * static_cast<float>(Screen::Height());
  const int steps = 1 + static_cast<int>(glm::length(eventData.move) / longest);
  const Vector2 step = eventData.move / static_cast<float>(steps);
  for (int left = steps - 1; left >= 0 && IsHeld(); --left) {
    const Vector2 ahead = step * static_cast<float>(left);
    MivoUIDragButton::OnKvDragMove({eventData.finger, eventData.position - ahead, step});
    PlaceIcon();
    OnUsed();
  }
}

void SpaDragButton::OnKvDragEnd(const PointerEvent& eventData) {
  if (!IsHeld()) return;
  LetGo();
  MivoUIDragButton::OnKvDragEnd(eventData);
  OnReleased();
}

void SpaDragButton::PlaceIcon() const {
  icon_->SetPosition(iconPos_->Position());
  icon_->SetLocalRotation(iconPos_->LocalRotation());
}

void SpaDragButton::ReturnIcon() const {
  MivoLoad::SetParent(icon_->Host(), iconParent_);
  icon_->SetLocalPosition(iconOriginPos_);
  icon_->SetLocalAngles(iconEulerAngles_);
}

void SpaDragButton::LetGo() {
  touchLock_.reset();
  lastTouch_.reset();
  if (icon_ && iconParent_) ReturnIcon();
  if (shadow_) shadow_->SetActive(true);
  StopLoop();
  OnLeft();
  if (SpaData::CharacterControl()) FreeFace();
}

void SpaDragButton::FreeFace() {
  Character().SetEyeOpenEnable(true);
  SpaData::Instance().canDrag = true;
}

void SpaDragButton::OnReleased() {
  if (!isDone_) return;
  isCanDrag_ = false;
  nextSingal_->Dispatch(Step());
}

void SpaDragButton::AbandonDrag() {
  MivoUIDragButton::AbandonDrag();
  if (IsHeld()) LetGo();
}

// A picture that still hangs elsewhere goes with its tool.
void SpaDragButton::OnDestroyed() {
  MivoUIDragButton::OnDestroyed();
  if (icon_ && !icon_->Host().IsBelow(Host())) Destroy(icon_->Host());
}

// ---- Its work

Vector2 SpaDragButton::ScreenPoint(const Transform& place) {
  return KvTool::GetUIToScreenPos(place.Position());
}

std::optional<SpaTouch> SpaDragButton::TouchFace() {
  const auto hit = Character().FaceHit(ScreenPoint(*icon_));
  const auto last = std::exchange(lastTouch_, hit ? std::optional(hit->uv1) : std::nullopt);
  if (!hit) return std::nullopt;
  const bool isLine = last && MivoMakeupPaintKit::IsLine(*last, hit->uv1);
  return SpaTouch{isLine ? *last : hit->uv1, hit->uv1};
}

void SpaDragButton::Finish() {
  isDone_ = true;
  Character().PlayFaceEffect();
}

void SpaDragButton::PlayLoop(const std::string& sound) const {
  MivoAudio::PlayOnTarget(Host(), "sound_effect/" + sound, true);
}

void SpaDragButton::StopLoop() const {
  MivoAudio::StopOnTarget(Host());
}

}  // namespace Game

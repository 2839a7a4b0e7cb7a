#include "game/activities/spa/SpaSprayButtons.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "game/activities/spa/SpaParticleControl.h"

namespace Game {
namespace {

constexpr float kSpeed = 0.4f;  // of the bar, a second

}  // namespace

// ---- SpaSprayButton

void SpaSprayButton::Members(MemberList& list) {
  SpaDragButton::Members(list);
  list("progress", progress_);
  list("particlePos", particlePos_);
}

void SpaSprayButton::Show(float amount) {
  amount_ = std::clamp(amount, 0.0f, 1.0f);
  progress_->SetFill(amount_);
}

void SpaSprayButton::OnTaken() {
  isDone_ = false;
  Show(0);
  progress_->Host().Parent()->SetActive(true);
  PlayLoop(Sound());
}

void SpaSprayButton::OnFrame() {
  if (!IsHeld()) return;
  if (!Spray(ScreenPoint(*particlePos_)) || isDone_) return;
  Show(amount_ + Time::Delta() * kSpeed);
  if (amount_ < 1) return;
  OnFull();
  Finish();
}

void SpaSprayButton::OnLeft() {
  progress_->Host().Parent()->SetActive(false);
}

// ---- SpaSteamButton

void SpaSteamButton::Members(MemberList& list) {
  SpaSprayButton::Members(list);
  list("iconImage", iconImage_);
  list("spriteNormal", spriteNormal_);
  list("spriteDrag", spriteDrag_);
}

void SpaSteamButton::OnTaken() {
  SpaSprayButton::OnTaken();
  iconImage_->SetSprite(spriteDrag_);
}

void SpaSteamButton::OnLeft() {
  SpaSprayButton::OnLeft();
  iconImage_->SetSprite(spriteNormal_);
  if (const auto& particle = SpaData::Particle()) particle->HideSteam();
}

bool SpaSteamButton::Spray(Vector2 point) {
  SpaData::Particle()->ShowSteam(point);
  return Character().IsTouchFace(point);
}

// ---- SpaPerfumeButton

bool SpaPerfumeButton::Spray(Vector2 point) {
  SpaData::Particle()->ShowPerfume(point);
  return true;
}

void SpaPerfumeButton::OnReleased() {
  const SpaData& data = SpaData::Instance();
  if (isDone_) Character().spaAnimtion()->Play(IsGirl() ? data.CA_Face_Perfume : data.CA_Face_Perfume_boy);
  SpaSprayButton::OnReleased();
}

}  // namespace Game

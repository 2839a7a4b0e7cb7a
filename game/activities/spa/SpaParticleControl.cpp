#include "game/activities/spa/SpaParticleControl.h"

#include "engine/core/Members.h"
#include "game/activities/spa/SpaData.h"

namespace Game {
namespace {

constexpr float kNear = 1, kFar = 3.2f;  // from the camera

}  // namespace

void SpaParticleControl::Members(MemberList& list) {
  Component::Members(list);
  list("pimple", pimple_);
  list("steam", steam_);
  list("perfume", perfume_);
}

void SpaParticleControl::OnStarted() {
  SpaData::Instance().m_Particle = this;
  camera_ = Host().Get<Camera>();
}

void SpaParticleControl::Place(Particles& particles, Vector2 screenPoint, float depth) const {
  particles.Host().Transform().SetPosition(camera_->ScreenToWorld(Vector3(screenPoint, depth)));
}

void SpaParticleControl::ShowSteam(Vector2 screenPoint) {
  Place(*steam_, screenPoint, kNear);
  if (!inShowSteam_) steam_->Play();
  inShowSteam_ = true;
}

void SpaParticleControl::HideSteam() {
  steam_->Stop();
  inShowSteam_ = false;
}

void SpaParticleControl::ShowPerfume(Vector2 screenPoint) {
  Place(*perfume_, screenPoint, kNear);
  if (!perfume_->Playing()) perfume_->Play();
}

void SpaParticleControl::HidePerfume() {
  perfume_->Stop();
}

void SpaParticleControl::ShowPimple(Vector2 screenPoint) {
  if (!pimple_) return;
  Place(*pimple_, screenPoint, kFar);
  pimple_->Play();
}

// ---- ParticleAutoDestory

void ParticleAutoDestory::Members(MemberList& list) {
  Component::Members(list);
  list("effect", effect_);
}

void ParticleAutoDestory::OnStarted() {
  if (!effect_) effect_ = Host().Get<Particles>();
}

void ParticleAutoDestory::OnFrame() {
  if (effect_ && !(effect_->Alive() && effect_->Playing())) Destroy(Host());
}

}  // namespace Game

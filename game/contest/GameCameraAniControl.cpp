#include "game/contest/GameCameraAniControl.h"

#include "engine/core/Members.h"
#include "engine/motion/ClipPlayer.h"
#include "studio/MivoLoad.h"

namespace Game {

void GameCameraAniControl::Members(MemberList& list) {
  Component::Members(list);
  list("mode", _mode);
}

Ref<GameCameraAniControl> GameCameraAniControl::CreateCameraAnim(const std::string& path,
                                                                 const Ref<Transform>& parent) {
  ClearCameraAnim();
  cameraControl_ = MivoLoad::InstantiateOrCreate<GameCameraAniControl>(path, parent);
  cameraControl_->Play();
  return cameraControl_;
}

void GameCameraAniControl::ClearCameraAnim() {
  if (cameraControl_) Destroy(cameraControl_->Host());
  cameraControl_ = nullptr;
}

void GameCameraAniControl::Advance(float seconds) {
  if (!cameraControl_ || !cameraControl_->IsPlaying()) return;
  const auto clip = cameraControl_->ani->State("");
  clip->SetTime(clip->Time() + seconds);
}

void GameCameraAniControl::Play() {
  ani = Host().Get<ClipPlayer>();
  if (!ani || Host().ChildCount() < 2) return;
  m_MoveTrans = Host().Child(0)->Transform();
  m_LookTrans = Host().Child(1)->Transform();
  ani->Play();
  // Names above the dancers are placed before the camera moves, and must not lag behind a cut.
  MoveCamera();
}

float GameCameraAniControl::Length() const {
  return ani && ani->Clip() ? ani->Clip()->Length() : 0;
}

bool GameCameraAniControl::IsPlaying() const {
  return ani && ani->Playing();
}

void GameCameraAniControl::OnLateFrame() {
  if (_mode == CameraUpdateMode::Normal) MoveCamera();
}

void GameCameraAniControl::OnFixedStep() {
  if (_mode == CameraUpdateMode::AnimatePhysics) MoveCamera();
}

void GameCameraAniControl::MoveCamera() const {
  if (!mainCamera || !m_MoveTrans || !m_LookTrans || !IsPlaying()) return;
  Transform& eye = mainCamera->Host().Transform();
  eye.SetPosition(m_MoveTrans->Position());
  eye.LookAt(m_LookTrans->Position());
}

}  // namespace Game

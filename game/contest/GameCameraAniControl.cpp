#include "game/contest/GameCameraAniControl.h"

#include "engine/core/Members.h"
#include "engine/motion/ClipPlayer.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void GameCameraAniControl::Members(MemberList& list) {
  Component::Members(list);
  list("mode", mode_);
}

Ref<GameCameraAniControl> GameCameraAniControl::CreateCameraAnim(const std::string& path,
                                                                 const Ref<Transform>& parent, float aside) {
  ClearCameraAnim();
  cameraControl_ = MivoLoad::InstantiateOrCreate<GameCameraAniControl>(path, parent);
  cameraControl_->aside_ = aside;
  cameraControl_->Play();
  return cameraControl_;
}

void GameCameraAniControl::ClearCameraAnim() {
  if (cameraControl_) Destroy(cameraControl_->Host());
  cameraControl_ = nullptr;
}

void GameCameraAniControl::Advance(float seconds) {
  if (!cameraControl_ || !cameraControl_->IsPlaying()) return;
  const auto clip = cameraControl_->ani_->State("");
  clip->SetTime(clip->Time() + seconds);
}

void GameCameraAniControl::Play() {
  ani_ = Host().Get<ClipPlayer>();
  if (!ani_ || Host().ChildCount() < 2) return;
  moveTrans_ = Host().Child(0)->Transform();
  lookTrans_ = Host().Child(1)->Transform();
  ani_->Play();
  // Names above the dancers are placed before the camera moves, and must not lag behind a cut.
  MoveCamera();
}

float GameCameraAniControl::Length() const {
  return ani_ && ani_->Clip() ? ani_->Clip()->Length() : 0;
}

bool GameCameraAniControl::IsPlaying() const {
  return ani_ && ani_->Playing();
}

void GameCameraAniControl::OnLateFrame() {
  if (mode_ == CameraUpdateMode::Normal) MoveCamera();
}

void GameCameraAniControl::OnFixedStep() {
  if (mode_ == CameraUpdateMode::AnimatePhysics) MoveCamera();
}

void GameCameraAniControl::MoveCamera() const {
  if (!mainCamera || !moveTrans_ || !lookTrans_ || !IsPlaying()) return;
  Transform& eye = mainCamera->Host().Transform();
  eye.SetPosition(moveTrans_->Position());
  eye.LookAt(lookTrans_->Position());
  if (aside_ != 0) eye.LookAt(mainCamera->ViewportToWorld({0.5f + aside_, 0.5f, 1}));
}

}  // namespace Game

#pragma once

#include "studio/objects/MivoRay.h"

namespace Game {

using namespace Tamsel;

// A point in a transform's space, or in the world without one, as a camera sees it. Without a camera, or once
// it is gone, that is the scene's main one.
class MivoInCameraPos {
 public:
  explicit MivoInCameraPos(Vector3 pos, Ref<Camera> camera = nullptr, Ref<Transform> trans = nullptr)
      : pos_(pos), trans_(std::move(trans)), inCamera_(std::move(camera)) {}

  Vector3 Pos() const { return pos_; }
  const Ref<Transform>& Trans() const { return trans_; }
  Ref<Camera> InCamera() const { return inCamera_ ? inCamera_ : Camera::Main(); }
  Vector3 WorldPos() const { return trans_ ? trans_->ToWorld(pos_) : pos_; }
  Vector3 ScreenPos() const { return InCamera()->WorldToScreen(WorldPos()); }
  // The point that the other camera shows at the same place of the screen.
  Vector3 GetPosByCamera(const Ref<Camera>& camera) const {
    return MivoRay::ConvertCameraPos(WorldPos(), InCamera(), camera);
  }

 private:
  Vector3 pos_;
  Ref<Transform> trans_;
  Ref<Camera> inCamera_;
};

}  // namespace Game

// Lets the camera ride on a rig: an object with a clip that moves its first child, the eye, and its second,
// at which the camera looks. There is one rig at a time. When its clip has ended the camera stays where it
// is.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Camera.h"
#include "game/Game.h"

namespace engine {
class ClipPlayer;
}

namespace Game {

class GameCameraAniControl : public Component {
 public:
  // The camera that rides. Each scene with rigs names its own.
  static inline Ref<Camera> mainCamera;

  // Starts the rig of that template in place of the present one.
  static Ref<GameCameraAniControl> CreateCameraAnim(const std::string& path, const Ref<Transform>& parent);
  static void ClearCameraAnim();

  void Play();
  // In seconds.
  float Length() const;

  void OnLateFrame() override;

 private:
  bool IsPlaying() const;

  static inline Ref<GameCameraAniControl> cameraControl_;

  Ref<Transform> m_MoveTrans, m_LookTrans;
  Ref<ClipPlayer> ani;
};

}  // namespace Game

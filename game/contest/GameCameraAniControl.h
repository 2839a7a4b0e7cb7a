// Lets the camera ride on a rig: an object with a clip that moves its first child, the eye, and its second,
// at which the camera looks. There is one rig at a time. When its clip has ended the camera stays where it
// is.
#pragma once

#include <boost/describe/enum.hpp>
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
  // When the camera follows: each frame, or with each step of physics.
  enum class CameraUpdateMode { Normal, AnimatePhysics };
  BOOST_DESCRIBE_NESTED_ENUM(CameraUpdateMode, Normal, AnimatePhysics)

  // The camera that rides. Each scene with rigs names its own.
  static inline Ref<Camera> mainCamera;

  // Starts the rig of that template in place of the present one. What the camera looks at is seen so far to
  // the left of the middle, as a part of the screen's width.
  static Ref<GameCameraAniControl> CreateCameraAnim(const std::string& path, const Ref<Transform>& parent,
                                                    float aside = 0);
  static void ClearCameraAnim();
  // The present rig goes on by so much.
  static void Advance(float seconds);

  void Play();
  // In seconds.
  float Length() const;

  void OnLateFrame() override;
  void OnFixedStep() override;
  void Members(MemberList& list) override;

 private:
  bool IsPlaying() const;
  void MoveCamera() const;

  static inline Ref<GameCameraAniControl> cameraControl_;

  CameraUpdateMode mode_ = CameraUpdateMode::Normal;
  float aside_ = 0;
  Ref<Transform> moveTrans_, lookTrans_;
  Ref<ClipPlayer> ani_;
};

}  // namespace Game

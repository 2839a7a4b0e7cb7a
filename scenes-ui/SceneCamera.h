#pragma once

#include "engine/scene/SceneObject.h"
#include "scenes-ui/GameView.h"

namespace engine {
class Camera;
}

namespace Orvane {

// Keeps the camera on its object in front of a background, at a distance that suits the background's size.
class SceneCamera : public GameView {
 public:
  Ref<SceneObject> background;  // none is the middle of the world
  float orthographicSize = 0;
  Vector3 normal{0, 0, 1};  // of the background, as it sees itself

  void OnFrame() override;
  void Members(MemberList& list) override;
};

// Where a scene lets its camera go.
class CameraMovementData : public Component {
 public:
  Ref<Camera> contentCamera;
  Ref<Transform> cameraTransform;
  bool allowHorizontalMove = false, allowVerticalMove = false;

  void Members(MemberList& list) override;
};

}  // namespace Orvane

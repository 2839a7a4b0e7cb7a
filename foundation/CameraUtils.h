// Copies of cameras, pictures made by them, and cameras that stay inside a scene's bounds.
#pragma once

#include <cmath>
#include <memory>
#include <vector>

#include "engine/scene/Transform.h"
#include "engine/view/Camera.h"
#include "engine/view/Curve.h"
#include "engine/view/Drawing.h"
#include "foundation/Foundation.h"

namespace Orvane {

// The bounds of a scene: the x of left and right, the y of top and bottom, each with the depth at which it
// lies.
struct Edges {
  Vector3 left{}, right{}, top{}, bottom{};
};

struct CameraUtils {
  // Named like the original with "_clone" behind, and without an ear: one listener is enough. All else that
  // is on the original's object or below it comes along and begins anew.
  static Ref<Camera> CloneCamera(const Ref<Camera>& original);
  static std::vector<Ref<Camera>> CloneCameras(const std::vector<Ref<Camera>>& originals);
  static Ref<Camera> CloneMainCamera() { return CloneCamera(Camera::Main()); }

  // An endless cameraZ, here and below, is the camera's own.

  // Half of what the camera sees at that depth.
  static Vector3 GetViewportCenterInWorldPoint(const Ref<Camera>& camera, float targetZ,
                                               float cameraZ = INFINITY);
  // Half of what it sees at depth 0 of the world.
  static Vector3 GetScreenCenterInWorldPoint(const Ref<Camera>& camera);

  // How far the camera may go until it sees beyond an edge.
  static float GetLeftMostCameraPosInScene(const Ref<Camera>& camera, Vector3 leftEdge,
                                           float cameraZ = INFINITY);
  static float GetRightMostCameraPosInScene(const Ref<Camera>& camera, Vector3 rightEdge,
                                            float cameraZ = INFINITY);
  static float GetTopMostCameraPosInScene(const Ref<Camera>& camera, Vector3 topEdge,
                                          float cameraZ = INFINITY);
  static float GetBottomMostCameraPosInScene(const Ref<Camera>& camera, Vector3 bottomEdge,
                                             float cameraZ = INFINITY);

  // The nearest point for the camera that shows nothing beyond the edges. Where they are too close together,
  // the left and the bottom one count.
  static Vector2 GetAdjustedWorldCenterPoint(const Ref<Camera>& camera, const Edges& rect, float x, float y);
  static void FixCameraToBoundries(const Ref<Camera>& camera, const Ref<Transform>& cameraTransform,
                                   const Edges& bounds, bool allowHorizontalMove, bool allowVerticalMove);
};

// Draws what a camera sees into a picture, whenever it is asked to. The picture outlives it.
class CaptureCamera {
 public:
  explicit CaptureCamera(const Ref<Camera>& camera = Camera::Main());

  void Capture() { camera_->Render(texture_); }
  const std::shared_ptr<RenderTarget>& Texture() const { return texture_; }

 private:
  Ref<Camera> camera_;
  std::shared_ptr<RenderTarget> texture_;
};

// Passes the picture of the camera beside it through a material.
class ShaderProcessor : public Component, public ImagePassHandler {
 public:
  std::shared_ptr<Material> material;

  void OnImagePass(const std::shared_ptr<RenderTarget>& source,
                   const std::shared_ptr<RenderTarget>& destination) override;
  void Members(MemberList& list) override;
};

class ICurve {
 public:
  virtual ~ICurve() = default;
  virtual float Get(float ratio) const = 0;
};

class EngineCurve : public ICurve {
 public:
  explicit EngineCurve(Curve curve) : animationCurve_(std::move(curve)) {}
  float Get(float ratio) const override { return animationCurve_.At(ratio); }

 private:
  Curve animationCurve_;
};

}  // namespace Orvane

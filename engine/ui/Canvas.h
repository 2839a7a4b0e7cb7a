// Canvas: the root of one layer of the interface. It places itself, lays out what lies below it and draws it
// in the order of the hierarchy: parents before children, later siblings on top, without depth test or
// clipping by depth.
//
// Every canvas is 768 units high; its width follows the view. With a camera it stands upright across the
// view, evenly scaled to fill it, so interface objects have true places in the world. Without one, world
// units are pixels from the lower left of the screen.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/view/Camera.h"
#include "engine/view/Painter.h"

namespace engine {

class UiRect;

class Canvas final : public CanvasLayer {
 public:
  // Of one that fills the screen.
  static float ScreenWidth();

  // Those that are switched on, in the order of drawing.
  static std::vector<Ref<Canvas>> All();
  // Places every canvas and lays out everything, now.
  static void UpdateAll();
  // When the screen has another size or safe area than in the last frame, lays out everything and lets all
  // know.
  static void FollowScreen();
  // The canvas that an object belongs to; none outside of the interface.
  static Ref<Canvas> Above(const SceneObject& object);

  // The only camera that draws it; none is the screen itself.
  const Ref<engine::Camera>& Camera() const { return camera_; }
  void SetCamera(const Ref<engine::Camera>& camera);
  // In front of the camera.
  float Distance() const { return distance_; }
  void SetDistance(float distance);
  // Higher ones are drawn over lower ones of the same camera.
  int Order() const { return order_; }
  void SetOrder(int order) { order_ = order; }
  // Under the scene instead of over it.
  bool Behind() const { return isBehind_; }
  void SetBehind(bool behind) { isBehind_ = behind; }
  Vector2 Size() const;

  // Goes where the camera is now. What lies below moves along.
  void Place();

  void Members(MemberList& list) override;
  void Made() override;
  void OnCreated() override { Place(); }
  void OnActivated() override { Place(); }
  void OnDestroyed() override;

  engine::Camera* DrawnBy() const override { return camera_.Get(); }
  bool IsBehind() const override { return isBehind_; }
  int LayerOrder() const override { return order_; }
  bool IsVeiled() const override;
  void LayOut() override;
  void Paint(Painter& painter) override;

 private:
  Ref<engine::Camera> camera_;
  float distance_ = 100;
  int order_ = 0;
  bool isBehind_ = false;
};

}  // namespace engine

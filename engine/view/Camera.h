// A camera draws the scene from its object's place, onto the screen or into a render target.
//
// Points on the screen have three parts: pixels from the lower left (or fractions of the view), and the
// distance in front of the camera along its forward axis. Distance 0 is the camera's own plane and works:
// dragged interface objects are placed there.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/view/Material.h"
#include "engine/view/RenderTarget.h"

namespace engine {

// Sky draws the sky material; without one it is the same as Colour.
enum class CameraClear { Sky, Colour, Depth, Nothing };
BOOST_DESCRIBE_ENUM(CameraClear, Sky, Colour, Depth, Nothing)

class Camera : public Component {
 public:
  static constexpr std::uint32_t kAllLayers = 0xFFFFFFFF;

  // The first enabled camera with the main mark; none without one.
  static Ref<Camera> Main();
  // Enabled cameras in the order of drawing, equal ones by age.
  static std::vector<Ref<Camera>> All();
  // Younger cameras have higher numbers.
  std::int64_t Age() const { return age_; }

  bool IsMain() const { return settings_.isMain; }
  void SetMain(bool isMain) { settings_.isMain = isMain; }

  bool Orthographic() const { return settings_.isOrthographic; }
  void SetOrthographic(bool orthographic) { settings_.isOrthographic = orthographic; }
  // Half the height of an orthographic view, in units.
  float Size() const { return settings_.size; }
  void SetSize(float size) { settings_.size = size; }
  // The whole vertical angle. It is larger than what was set where the view is narrower than "wholeAspect":
  // everything becomes smaller, rather than that the edges are cut.
  float FieldOfView() const;
  void SetFieldOfView(float degrees) { settings_.fieldOfView = degrees; }
  float Near() const { return settings_.near; }
  void SetNear(float distance) { settings_.near = distance; }
  float Far() const { return settings_.far; }
  void SetFar(float distance) { settings_.far = distance; }

  // The part of the target that is drawn into, as fractions.
  const Rect& Viewport() const { return settings_.viewport; }
  void SetViewport(const Rect& viewport) { settings_.viewport = viewport; }
  // The same in whole pixels of the target.
  Rect PixelArea() const;
  Vector2 PixelSize() const;
  // Width / height. Follows the target until it is set; none lets it follow again.
  float Aspect() const;
  void SetAspect(std::optional<float> aspect) { settings_.aspect = aspect; }

  // Lower ones first: later cameras draw over earlier ones, in a shared target too.
  float DrawOrder() const { return settings_.drawOrder; }
  void SetDrawOrder(float order) { settings_.drawOrder = order; }

  CameraClear Clear() const { return settings_.clear; }
  void SetClear(CameraClear clear) { settings_.clear = clear; }
  const Colour& ClearColour() const { return settings_.clearColour; }
  void SetClearColour(const Colour& colour) { settings_.clearColour = colour; }
  const std::shared_ptr<Material>& SkyMaterial() const { return settings_.skyMaterial; }

  // One bit for each layer that it draws.
  std::uint32_t Layers() const { return settings_.layers; }
  void SetLayers(std::uint32_t layers) { settings_.layers = layers; }
  // Layers whose interface objects get pointer events through it.
  std::uint32_t TouchLayers() const { return settings_.touchLayers; }
  void SetTouchLayers(std::uint32_t layers) { settings_.touchLayers = layers; }

  // None is the screen.
  const std::shared_ptr<RenderTarget>& Target() const { return settings_.target; }
  void SetTarget(std::shared_ptr<RenderTarget> target) { settings_.target = std::move(target); }

  // Computed until they are set; none lets them be computed again. Camera space looks along -z, and what is
  // seen has clip z from -w to w.
  Matrix ViewMatrix() const;
  void SetViewMatrix(const std::optional<Matrix>& matrix) { settings_.view = matrix; }
  Matrix Projection() const;
  void SetProjection(const std::optional<Matrix>& matrix) { settings_.projection = matrix; }

  // The part of the screen, as fractions, where earlier cameras can still be seen, as this one's interface
  // covers all else. They draw nowhere else then. At first it is the whole screen.
  const Rect& Gap() const { return gap_; }
  void SetGap(const Rect& gap) { gap_ = gap; }

  // Draws once, now, from any handler or routine, also while disabled or inactive.
  void Render();
  // The same into a picture. Its target stays.
  void Render(std::shared_ptr<RenderTarget> picture);
  void CopySettings(const Camera& other) { settings_ = other.settings_; }

  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 ViewportToWorld(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 WorldToViewport(Vector3 point) const;
  // Rays start in the camera's plane.
  Ray ScreenToRay(Vector2 point) const;
  Ray ViewportToRay(Vector2 point) const;

  void Members(MemberList& list) override;
  void OnCreated() override;
  void OnActivated() override;
  void OnDeactivated() override;

 private:
  struct Settings {
    bool isMain = false, isOrthographic = false;
    float size = 5, fieldOfView = 60, wholeAspect = 0, near = 0.1f, far = 1000;
    Rect viewport{0, 0, 1, 1};
    std::optional<float> aspect;
    float drawOrder = 0;
    CameraClear clear = CameraClear::Colour;
    Colour clearColour{0, 0, 0, 0};
    std::shared_ptr<Material> skyMaterial;
    std::uint32_t layers = kAllLayers, touchLayers = kAllLayers;
    std::shared_ptr<RenderTarget> target;
    std::optional<Matrix> view, projection;
  };
  Settings settings_;
  Rect gap_{0, 0, 1, 1};
  std::int64_t age_ = 0;
};

}  // namespace engine

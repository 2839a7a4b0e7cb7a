// A plane mirror: put it beside a renderer whose material has the texture "_Ref", such as one with the shader
// "Mirror". Whenever a camera is about to see it, the scene is drawn once more as the mirror shows it to that
// camera. So it costs as much as a second, small picture.
#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Drawing.h"
#include "engine/view/Renderer.h"
#include "studio/Studio.h"

namespace Tamsel {

// The renderer for a mirror whose picture is clear where nothing stands before it: nothing is drawn there.
// Its mesh lies flat on the object's ground, as large as it is in the world.
class MirrorSurface : public ModelRenderer {
 public:
  void Draw(DrawList& list) override;
};

class Mirror : public Component, public BeforeDrawHandler {
 public:
  // Not on a frozen or just resumed screen, and not without a surface.
  bool CanRendered() const;
  Ref<Renderer> MirrorRenderer() const;

  void OnBeforeDraw(Camera& camera) override;
  void OnDeactivated() override;
  void OnPause(bool isPaused) override;
  void Members(MemberList& list) override;

 private:
  void CreateMirrorObjects(Camera& camera);
  Camera& ReflectionOf(Camera& camera);
  void Reflect(const Camera& camera, Camera& reflection);
  Routine Resume();

  bool disablePixelLights_ = true;
  int textureSize_ = 256;  // pixels in a row
  int textureRows_ = 0;    // as many, unless it is set: a wide view wants fewer
  float clipPlaneOffset_ = 0.07f;
  bool isFlatMirror_ = true;  // off: it faces whoever looks
  std::uint32_t reflectLayers_ = Camera::kAllLayers;

  // One hidden camera for each that sees the mirror.
  std::vector<std::pair<Ref<Camera>, Ref<Camera>>> reflectionCameras_;
  std::shared_ptr<RenderTarget> reflectionTexture_;
  bool isRenderPaused_ = false, isRenderResuming_ = false;
  static inline bool isInsideRendering_ = false;  // mirrors do not show each other's pictures
};

}  // namespace Tamsel

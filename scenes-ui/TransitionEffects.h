// How scene changes look.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Colour.h"
#include "engine/view/Overlay.h"
#include "scenes-ui/SceneTransition.h"

namespace engine {
class Material;
class RenderTarget;
}  // namespace engine

namespace Orvane {

class ShaderProcessor;

// Fills the screen with a colour. With a flag off, that phase shows the full colour from its beginning.
class SceneFadeOutIn : public SceneTransition, public OverlayHandler {
 public:
  Colour fadeColor{0, 0, 0, 1};
  bool fadeIn = true, fadeOut = true;

  void OnOverlay() override;
  void Members(MemberList& list) override;
};

// Fades the last picture of the old scene over the new one.
class SceneCrossfade : public SceneTransition, public OverlayHandler {
 public:
  void OnOverlay() override;

 protected:
  void OnActivate() override;
  void OnStartTransitionOut() override;

 private:
  std::shared_ptr<RenderTarget> targetTexture_;
};

// Passes the picture of the new scene through a material, which gets a picture of the old scene as "_tex1",
// and the time of the phase as "_startTime", "_now" and "_endTime". Without a material nothing is seen.
class ShaderSceneTransition : public SceneTransition {
 public:
  std::shared_ptr<Material> material;
  // A part of the name of the camera that gets the effect; the main camera when there is none.
  std::string targetCameraName = "<unknown>";

  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnStartTransitionOut() override;
  void OnStartTransitionIn() override;
  void OnEndTransitionIn() override;

 private:
  Routine Update();

  std::shared_ptr<RenderTarget> oldSceneTexture_;
  Ref<ShaderProcessor> shaderProcessor_;
};

}  // namespace Orvane

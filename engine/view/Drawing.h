// How a frame comes to the screen, and what components can do on the way. One camera's picture is made in
// this order:
//
//   1. clear
//   2. its canvases that lie behind the scene
//   3. renderers outside canvases: by sort order, then by the queue of their materials; above 2500, far ones
//   first
//   4. its other canvases, by order
//   5. image passes
//
// After all cameras come the canvases without a camera, then the overlay.
#pragma once

#include <cstddef>
#include <memory>

#include "engine/view/Material.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Texture.h"

namespace engine {

class Camera;

// For components beside a renderer: called for each camera that sees it, before anything of that camera's
// picture is drawn. Mirrors let other cameras draw in here.
class BeforeDrawHandler {
 public:
  virtual ~BeforeDrawHandler() = default;
  virtual void OnBeforeDraw(Camera& camera) = 0;
};

// For components beside a camera: changes its finished picture. Several run in the order of the components.
class ImagePassHandler {
 public:
  virtual ~ImagePassHandler() = default;
  // Must draw the whole destination.
  virtual void OnImagePass(const std::shared_ptr<RenderTarget>& source,
                           const std::shared_ptr<RenderTarget>& destination) = 0;
};

class Drawing {
 public:
  // One whole frame: every camera, the canvases without one, the overlay. The frame loop calls it.
  static void Frame();

  // For tests that play for minutes: off, frames are laid out but not drawn, unless one is to be captured.
  // What is drawn by hand, such as a photo, is drawn all the same.
  static void SetFrames(bool on);
  static bool DrawsFrames();

  // Draws one picture into another, stretched. The material sees it as "_MainTex". No destination is the
  // screen.
  static void Copy(const std::shared_ptr<Texture>& source, const std::shared_ptr<RenderTarget>& destination,
                   const std::shared_ptr<Material>& material = nullptr);

  // Turns the visible side of triangles round, for cameras that look through a mirror.
  static bool InvertCulling();
  static void SetInvertCulling(bool invert);

  // Only a stored number: surfaces are lit in one fixed way.
  static int PixelLights();
  static void SetPixelLights(int count);

  // What the last frame took, for benchmarks and the developers' display.
  struct Counts {
    int drawCalls = 0, triangles = 0;
    int movedCorners = 0;          // of meshes with bones
    std::size_t textureBytes = 0;  // of all that are on the graphics device now
  };
  static Counts LastFrame();
};

}  // namespace engine

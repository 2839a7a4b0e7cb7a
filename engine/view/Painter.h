// How the interface is drawn: pictures and texts one over the other, in the order of the calls, without depth
// test or near and far clipping. Neighbours with the same texture and material become one call to the
// graphics device.
//
// A canvas derives CanvasLayer and paints its whole hierarchy when it is asked to.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/view/Material.h"
#include "engine/view/Text.h"
#include "engine/view/Texture.h"

namespace engine {

class Camera;
class Renderer;
struct DrawSpace;

class Painter {
 public:
  struct Corner {
    Vector2 place;  // in the space that "toWorld" leads out of
    Vector2 uv;
    float opacity = 1;
  };

  // For who draws canvases. A unit of the canvas is "unit" long in the world and "pixels" on the screen.
  Painter(const DrawSpace& space, std::uint32_t layers, float unit, float pixels);
  // Draws what is still waiting.
  ~Painter();
  Painter(const Painter&) = delete;
  Painter& operator=(const Painter&) = delete;

  // Half a pixel of the screen in units of that space, where edges must be softened by hand: over one pixel,
  // so that what moves slowly glides. Elsewhere 0.
  Vector2 Softness(const Matrix& toWorld) const;

  // Whether anything of the rectangle may be seen. Long lists have many items that are not.
  bool Sees(const Matrix& toWorld, const Rect& place) const;
  // Its edges lie along those of the screen.
  bool IsUpright(const Matrix& toWorld) const;

  // A stretched picture; no texture is the material's own, or plain white. "part" is the piece of the texture
  // that is shown.
  void Picture(const Matrix& toWorld, const Rect& place, Texture* texture, const Rect& part,
               const Colour& colour, const Material* material = nullptr);
  // Any flat shape; three indices for each triangle, either way round.
  void Shape(const Matrix& toWorld, std::span<const Corner> corners, std::span<const std::uint16_t> triangles,
             Texture* texture, const Colour& colour, const Material* material = nullptr);
  // The text's upper left corner lies at "origin". Marks in the text replace the colour, but not its alpha.
  void Text(const Matrix& toWorld, Vector2 origin, const TextLayout& text, const Colour& colour,
            const Material* material = nullptr);
  // A renderer at its place in the hierarchy. With a sort order above 0 it comes after everything else.
  void Draw(Renderer& renderer);

  // Only what lies inside the rectangle, and inside those pushed before, is drawn until it is popped.
  void PushClip(const Matrix& toWorld, const Rect& area);
  void PopClip();
  bool IsClipped() const;
  // Sets all of them aside until they are taken up again.
  void PushOpen();
  void PopOpen();

  // The layers that are drawn, one bit each; objects on others must be left out.
  std::uint32_t Layers() const;

 private:
  // A picture whose edges are left as they are.
  void Plate(const Matrix& toWorld, const Rect& place, Texture* texture, const Rect& part,
             const Colour& colour, const Material* material);

  struct State;
  std::unique_ptr<State> state_;
};

// An interface canvas as cameras see it.
class CanvasLayer : public Component {
 public:
  static constexpr float kHeight = 768;

  CanvasLayer();
  ~CanvasLayer() override;

  // Only this camera draws it; none is the screen itself, where world units are pixels from the lower left.
  virtual Camera* DrawnBy() const = 0;
  // Under the scene instead of over it.
  virtual bool IsBehind() const = 0;
  // Lower ones are drawn first.
  virtual int LayerOrder() const = 0;
  // A colour lies over the whole canvas and lets little through, as behind popups.
  virtual bool IsVeiled() const { return false; }
  // Places the canvas before its camera, and everything in it.
  virtual void LayOut() = 0;
  virtual void Paint(Painter& painter) = 0;

  // All that exist, switched off ones too: what hangs below them is never drawn as a part of the scene.
  static const std::vector<CanvasLayer*>& AllLayers();
};

}  // namespace engine

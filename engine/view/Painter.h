// How the interface is drawn: pictures and texts one over the other, in the order of the calls, without depth test or
// near and far clipping. Neighbours with the same texture and material become one call to the graphics device.
//
// A canvas derives CanvasLayer and draws its whole hierarchy when it is asked to.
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

class Painter {
 public:
  struct Corner {
    Vector2 place;  // in the space that "toWorld" leads out of
    Vector2 uv;
  };

  // A stretched picture; no texture is plain white. "part" is the piece of the texture that is shown.
  void Picture(const Matrix& toWorld, const Rect& place, const Texture* texture, const Rect& part,
               const Colour& colour, const Material* material = nullptr);
  // Any flat shape; three indices for each triangle, either way round.
  void Shape(const Matrix& toWorld, std::span<const Corner> corners, std::span<const std::uint16_t> triangles,
             const Texture* texture, const Colour& colour, const Material* material = nullptr);
  // The text's upper left corner lies at "origin". The colour multiplies the text's own ones.
  void Text(const Matrix& toWorld, Vector2 origin, const TextLayout& text, const Colour& colour,
            const Material* material = nullptr);
  // A renderer at its place in the hierarchy.
  void Draw(Renderer& renderer);

  // Only what lies inside the rectangle, and inside those pushed before, is drawn until it is popped.
  void PushClip(const Matrix& toWorld, const Rect& area);
  void PopClip();

  // The layers that the camera draws; objects on others must be left out. All of them without a camera.
  std::uint32_t Layers() const { return layers_; }

 private:
  friend class ViewDrawer;
  Painter() = default;
  struct Vertex {
    Vector3 place;
    Vector2 uv;
    Colour32 colour;
  };
  struct Edge {
    Vector3 inwards;
    float distance;
  };

  void Use(const Texture* texture, const Material* material);
  void AddClipped(const Vertex* corners, int count);
  void FlushPictures();
  void FlushRenderers();
  void Flush();

  std::vector<Vertex> vertices_;
  std::vector<std::uint16_t> indices_;
  const engine::Texture* texture_ = nullptr;
  const Material* material_ = nullptr;
  std::vector<Edge> clip_;
  std::vector<Renderer*> renderers_;
  std::uint32_t layers_ = 0xFFFFFFFF;
};

// An interface canvas as cameras see it.
class CanvasLayer : public Component {
 public:
  CanvasLayer();
  ~CanvasLayer() override;

  // Only this camera draws it; none is the screen itself, where world units are pixels from the lower left.
  virtual Camera* DrawnBy() const = 0;
  // Under the scene instead of over it.
  virtual bool IsBehind() const = 0;
  // Lower ones are drawn first.
  virtual int LayerOrder() const = 0;
  // Places everything in it, and the canvas itself before its camera.
  virtual void LayOut() = 0;
  virtual void Paint(Painter& painter) = 0;
  // From canvas units, counted from the canvas's centre, to the world.
  virtual Matrix CanvasMatrix() const = 0;

  // All that exist, switched off ones too: what hangs below them is never drawn as a part of the scene.
  static const std::vector<CanvasLayer*>& AllLayers();
};

}  // namespace engine

// A part of a texture that is shown as one picture.
#pragma once

#include <memory>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/view/Texture.h"

namespace engine {

class Sprite : public Asset {
 public:
  Sprite() = default;
  // The whole texture.
  explicit Sprite(std::shared_ptr<engine::Texture> texture);
  // The rectangle in pixels, the pivot as a fraction of it.
  Sprite(std::shared_ptr<engine::Texture> texture, const Rect& rectangle, Vector2 pivot = {0.5f, 0.5f})
      : texture_(std::move(texture)), rectangle_(rectangle), pivot_(pivot) {}

  const std::shared_ptr<engine::Texture>& Texture() const { return texture_; }
  const Rect& Rectangle() const { return rectangle_; }
  Vector2 Pivot() const { return pivot_; }

  std::shared_ptr<Sprite> Copy() const;

  // In units of the interface: one for each pixel, or less for a texture of a higher density.
  Vector2 Size() const;
  // The rectangle in texture coordinates.
  Rect Part() const;

 private:
  std::shared_ptr<engine::Texture> texture_;
  Rect rectangle_;
  Vector2 pivot_{0.5f, 0.5f};
};

}  // namespace engine

// A part of a texture that is shown as one picture.
#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <optional>
#include <utility>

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

  // The whole texture, which has only what the trim keeps of a picture.
  Sprite(std::shared_ptr<engine::Texture> texture, const PictureTrim& trim);

  const std::shared_ptr<engine::Texture>& Texture() const { return texture_; }
  // With what is left out of the texture.
  const Rect& Rectangle() const { return rectangle_; }
  Vector2 Pivot() const { return pivot_; }

  std::shared_ptr<Sprite> Copy() const;

  // In units of the interface: one for each pixel, or less for a texture of a higher density.
  Vector2 Size() const;
  // The rectangle in texture coordinates, where nothing is left out.
  Rect Part() const;

  // Where a place along one side, from 0 to 1, lies in the texture. Between two neighbours the picture runs
  // on evenly; before the first and behind the last it is clear.
  struct Stop {
    float place, part;
  };
  struct Stops {
    std::array<Stop, 4> all;
    std::size_t count;
    const Stop* begin() const { return all.data(); }
    const Stop* end() const { return all.data() + count; }
    float PartAt(float place) const;
    float PlaceOf(float part) const;

   private:
    float Follow(float Stop::*given, float Stop::*wanted, float value) const;
  };
  Stops Across() const;
  Stops Up() const;
  bool IsTrimmed() const { return trim_.has_value(); }

 private:
  std::shared_ptr<engine::Texture> texture_;
  Rect rectangle_;
  Vector2 pivot_{0.5f, 0.5f};
  std::optional<PictureTrim> trim_;
};

}  // namespace engine

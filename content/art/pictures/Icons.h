// Every icon of the interface, each drawn in a square of 100.
#pragma once

#include <string_view>
#include <vector>

#include "content/art/pictures/Canvas.h"

namespace art {

class Icon {
 public:
  // A hole shows the colour below the icon, or a darker one on a button. A pale part is half as strong.
  enum class Tone { Solid, Pale, Hole, PaleHole, Rim };

  Icon&& Add(Shape shape) && { return std::move(*this).Put(std::move(shape), Tone::Solid); }
  Icon&& Pale(Shape shape) && { return std::move(*this).Put(std::move(shape), Tone::Pale); }
  Icon&& Cut(Shape shape) && { return std::move(*this).Put(std::move(shape), Tone::Hole); }
  Icon&& PaleCut(Shape shape) && { return std::move(*this).Put(std::move(shape), Tone::PaleHole); }

  // Where a plain icon stays solid, a coloured one shows the colour of its holes.
  Icon&& Rim(Shape shape) && { return std::move(*this).Put(std::move(shape), Tone::Rim); }

  // Draws it round a centre, as wide as `size`.
  void Draw(Canvas& canvas, Point centre, float size, const Colour& colour, const Colour& holes) const;
  // In white with real holes, so that it can take any colour on the screen.
  void DrawPlain(Canvas& canvas, float size) const;
  // The first part's own shape, for use on a wall.
  const Shape& Outline() const { return layers_.front().shape; }

 private:
  Icon&& Put(Shape shape, Tone tone) && {
    layers_.push_back({std::move(shape), tone});
    return std::move(*this);
  }

  struct Layer {
    Shape shape;
    Tone tone;
  };
  std::vector<Layer> layers_;
};

struct NamedIcon {
  std::string_view name;
  Icon icon;
};

const std::vector<NamedIcon>& Icons();
const Icon& FindIcon(std::string_view name);  // an unknown name ends the program

}  // namespace art

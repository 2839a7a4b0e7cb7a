// A texture for any shape: its surface is cut into pieces that lie flat, packed side by side. Each pixel
// knows the place on the shape that it shows, so that patterns are written as colours in space and fit across
// every seam.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/dolls/Paint.h"
#include "content/art/dolls/Shape.h"

namespace art {

class Atlas {
 public:
  // Cuts the shape: corners on seams are doubled. `places` runs parallel to the points of `Cut()`.
  Atlas(const Shape& shape, int size);

  const Shape& Cut() const { return shape_; }
  const std::vector<glm::vec2>& Places() const { return places_; }
  const std::vector<std::uint32_t>& Sources() const {
    return sources_;
  }  // the shape's point behind each point

  // Measures once how much light reaches each place, for every picture painted after it.
  void Light(const Field& field, float step);

  struct Spot {
    glm::vec3 point, normal;
    float soft;            // half the width of a clean edge, in lengths of the shape
    float light;           // as measured by Light, else 1
    std::uint32_t source;  // a point of the shape nearby

    // What folds leave of the colour of cloth.
    Colour Shadow() const { return Shade(0.45f + 0.55f * light); }
  };
  Picture Paint(const std::function<Colour(const Spot&)>& colour) const;

 private:
  struct Texel {
    glm::vec3 point, normal;
    float inside = -1e9f;  // pixels to the piece's edge; negative in the rim around it
    int piece = -1;
    std::uint32_t source = 0;
  };

  void CutPieces(const Shape& shape);
  void Pack();
  void Trace();

  int size_;
  float scale_ = 1;  // pixels for one length
  Shape shape_;
  std::vector<int> pieces_;  // of each point
  std::vector<std::uint32_t> sources_;
  std::vector<glm::vec2> places_;
  std::vector<Texel> texels_;
  std::vector<float> light_;
};

}  // namespace art

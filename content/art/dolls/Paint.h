// Colours and small flat shapes from which faces and prints are painted. Flat shapes are distance fields too:
// negative inside, in whatever length the caller counts.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/dolls/Field.h"

namespace art {

using Colour = glm::vec3;

constexpr Colour Hex(std::uint32_t rgb) {
  return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255};
}

// Lays a colour over another wherever `distance` is negative; `soft` is half the width of the edge.
inline void Lay(Colour& under, const Colour& colour, float distance, float soft) {
  under = glm::mix(under, colour, std::clamp(0.5f - distance / (2 * soft), 0.0f, 1.0f));
}

// The light that occlusion leaves: shadows on cloth are violet rather than black.
inline Colour Shade(float openness) {
  return glm::mix(Hex(0x6B4D70), Colour(1), openness);
}

namespace flat {

float Oval(const glm::vec2& p, const glm::vec2& radii);
float Squircle(const glm::vec2& p, const glm::vec2& radii, float exponent);
float Line(const glm::vec2& p, const glm::vec2& from, const glm::vec2& to);  // distance without width
float Polygon(const glm::vec2& p, const std::vector<glm::vec2>& corners);
float Box(const glm::vec2& p, const glm::vec2& half, float round = 0);
float Star(const glm::vec2& p, float radius);
float Heart(const glm::vec2& p, float radius);
float Bolt(const glm::vec2& p, float radius);
float Flower(const glm::vec2& p, float radius);
float Moon(const glm::vec2& p, float radius);

// A brush stroke through all points; z is half its width there.
class Stroke {
 public:
  explicit Stroke(const std::vector<glm::vec3>& points);
  float operator()(const glm::vec2& p) const;

 private:
  std::vector<glm::vec3> way_;
};

}  // namespace flat

// A picture being painted, with lengths counted by the caller: x to the right, y up, (0, 0) amid the picture.
class Canvas {
 public:
  Canvas(int width, int height, float unitsAcross);

  using Shape = std::function<float(const glm::vec2&)>;
  using Tint = std::function<glm::vec4(const glm::vec2&)>;  // colour and opacity at a place

  void Fill(const Shape& shape, const Tint& tint,
            float soft = 0);  // soft: half the width of the edge in units
  void Fill(const Shape& shape, const Colour& colour, float opacity = 1, float soft = 0);
  // Works on a part of the picture until the next call; the part's middle is (0, 0) then.
  void Within(const glm::vec2& low, const glm::vec2& high);

  // Clear pixels take the colour of their neighbours, or edges would show a dark rim.
  Picture Finish() const;

 private:
  int width_, height_;
  float unit_;  // pixels
  glm::vec2 low_, high_, middle_;
  std::vector<glm::vec4> pixels_;  // colours not multiplied by opacity
};

Pixel ToPixel(const glm::vec4& colour);
// Cloth seen from inside: dark, but never grey, or an open jacket would seem to have a hole.
Colour InnerSide(const Colour& cloth);

// Light that lies on hair and beards whatever their colour: on black ones nothing else shows the strands.
// `tones` are painted in grey. So faint a picture needs half as many pixels in a row.
Picture HairShine(const Picture& tones);

}  // namespace art

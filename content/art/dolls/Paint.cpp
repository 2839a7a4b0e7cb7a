/*
 * Paints small pictures from distance fields. The flat shapes tell how far a point lies from an
 * edge; a canvas turns that distance into cover for each pixel and blends a colour over what is
 * there, so later fills lie on top of earlier ones. Choosing a part of the canvas moves the origin
 * for the fills that follow. Pixels stay floating point until the canvas is finished, which gives
 * a picture in bytes.
 */
#include "content/art/dolls/Paint.h"

#include <array>
#include <limits>
#include <numbers>

namespace art {
namespace flat {

// Exact on the axes and close to it near the edge: with radii (2, 1), the point (4, 0) has size 2
// and slope 1, which gives 2. In the middle the slope is 0 and cannot divide.
float Oval(const glm::vec2& p, const glm::vec2& radii) {
  const float size = glm::length(p / radii), slope = glm::length(p / (radii * radii));
  return slope > 1e-9f ? size * (size - 1) / slope : -std::min(radii.x, radii.y);
}

// Exponent 2 gives an ellipse, higher ones squarer corners. Distances go by the smaller radius, so
// along the longer axis they come out short: with radii (4, 2), the point (8, 0) gives 2, not 4.
float Squircle(const glm::vec2& p, const glm::vec2& radii, float exponent) {
  const glm::vec2 q = glm::abs(p) / radii;
  const float size = std::pow(std::pow(q.x, exponent) + std::pow(q.y, exponent), 1 / exponent);
  return (size - 1) * std::min(radii.x, radii.y);
}

// The two ends must differ, as the length of the way divides.
float Line(const glm::vec2& p, const glm::vec2& from, const glm::vec2& to) {
  const glm::vec2 way = to - from, arm = p - from;
  return glm::length(arm - way * std::clamp(glm::dot(arm, way) / glm::dot(way, way), 0.0f, 1.0f));
}

float Polygon(const glm::vec2& p, const std::vector<glm::vec2>& corners) {
  float distance = std::numeric_limits<float>::max();
  bool inside = false;
  for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
    const glm::vec2 &a = corners[i], &b = corners[j];
    distance = std::min(distance, Line(p, a, b));
    // Each edge crossed to the right of the point flips `inside`, so corners may run either way
    // round. The unequal comparisons count a shared corner once and keep level edges from dividing
    // by zero.
    if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside ? -distance : distance;
}

// `half` includes the rounding, which must not exceed its smaller side: with half (3, 2) and round
// 1, the point (3, 0) gives 1 - 1 = 0, right on the edge.
float Box(const glm::vec2& p, const glm::vec2& half, float round) {
  const glm::vec2 q = glm::abs(p) - half + round;
  return glm::length(glm::max(q, glm::vec2(0))) + std::min(std::max(q.x, q.y), 0.0f) - round;
}

float Star(const glm::vec2& p, float radius) {
  std::vector<glm::vec2> corners;
  for (int i = 0; i < 10; ++i) {
    const float turn = static_cast<float>(i) * std::numbers::pi_v<float> / 5,
                size = i % 2 == 0 ? 0.9f : 0.46f;
    corners.push_back(glm::vec2(std::sin(turn), std::cos(turn)) * radius * size);
  }
  // Growing the outline rounds the tips and brings them from 0.9 to the full radius.
  return Polygon(p, corners) - radius * 0.1f;
}

float Heart(const glm::vec2& p, float radius) {
  const glm::vec2 q = glm::vec2(std::abs(p.x), p.y + 0.52f * radius) / (radius * 1.02f);
  auto square = [](const glm::vec2& v) { return glm::dot(v, v); };
  // Up here the nearest edge is the round lobe. Below, it is either the notch at (0, 1) or the
  // slanting side, where x equals y; `low` is the nearest place on that side.
  if (q.y + q.x > 1) return (std::sqrt(square(q - glm::vec2(0.25f, 0.75f))) - std::sqrt(2.0f) / 4) * radius;
  const float low = std::max(q.x + q.y, 0.0f) / 2;
  const float distance = std::sqrt(std::min(square(q - glm::vec2(0, 1)), square(q - low)));
  return (q.x > q.y ? distance : -distance) * radius;
}

float Bolt(const glm::vec2& p, float radius) {
  static const std::vector<glm::vec2> kCorners = {{0.22f, 1},   {-0.42f, -0.12f}, {-0.06f, -0.08f},
                                                  {-0.24f, -1}, {0.44f, 0.2f},    {0.08f, 0.16f}};
  return Polygon(p / radius, kCorners) * radius - radius * 0.04f;
}

float Flower(const glm::vec2& p, float radius) {
  float flower = std::numeric_limits<float>::max();
  for (int i = 0; i < 5; ++i) {
    const float turn = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / 5;
    flower = std::min(flower, glm::length(p - glm::vec2(std::sin(turn), std::cos(turn)) * radius * 0.58f));
  }
  // Petals reach 0.58 + 0.42 = 1 radius. The very middle stays open, as it lies 0.58 - 0.42 = 0.16
  // outside them.
  return flower - radius * 0.42f;
}

float Moon(const glm::vec2& p, float radius) {
  // The larger distance keeps what is inside the first disc and outside the second.
  return std::max(glm::length(p) - radius, 0.8f * radius - glm::length(p - glm::vec2(0.42f, 0.2f) * radius));
}

Stroke::Stroke(const std::vector<glm::vec3>& points) {
  // A smooth curve that passes through every point.
  auto at = [&](int i) {
    // Beyond either end the last point repeats, so the curve needs no extra points. Half widths in
    // z are smoothed along with the places.
    return points[static_cast<std::size_t>(std::clamp<int>(i, 0, static_cast<int>(points.size()) - 1))];
  };
  constexpr int kSteps = 8;
  for (int i = 0; i + 1 < static_cast<int>(points.size()); ++i) {
    const glm::vec3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    for (int k = 0; k < kSteps; ++k) {
      const float t = static_cast<float>(k) / kSteps;
      way_.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                             (3.0f * b - a - 3.0f * c + d) * t * t * t));
    }
  }
  // The steps stop short of t = 1, so the end is added here: 3 points give 2 * 8 + 1 = 17. A
  // single point makes no stretch and paints nothing.
  way_.push_back(points.back());
}

float Stroke::operator()(const glm::vec2& p) const {
  float distance = std::numeric_limits<float>::max();
  for (std::size_t i = 0; i + 1 < way_.size(); ++i) {
    const glm::vec2 from(way_[i]), way = glm::vec2(way_[i + 1]) - from, arm = p - from;
    const float part = std::clamp(glm::dot(arm, way) / std::max(glm::dot(way, way), 1e-9f), 0.0f, 1.0f);
    distance = std::min(distance, glm::length(arm - way * part) - glm::mix(way_[i].z, way_[i + 1].z, part));
  }
  return distance;
}

}  // namespace flat

Canvas::Canvas(int width, int height, float unitsAcross)
    : width_(width),
      height_(height),
      unit_(static_cast<float>(width) / unitsAcross),
      pixels_(static_cast<std::size_t>(width) * height, glm::vec4(0)) {
  // One scale serves both directions: 512 by 256 pixels with 4 units across reach from (-2, -1) to
  // (2, 1).
  high_ = glm::vec2(width, height) / (2 * unit_), low_ = -high_, middle_ = {0, 0};
}

void Canvas::Within(const glm::vec2& low, const glm::vec2& high) {
  low_ = low, high_ = high, middle_ = (low + high) / 2.0f;
}

void Canvas::Fill(const Shape& shape, const Tint& tint, float soft) {
  const glm::vec2 centre = glm::vec2(width_, height_) / 2.0f;
  // Even a hard edge fades over 1.2 pixels, or it would look jagged.
  const float edge = std::max(soft, 0.6f / unit_);
  const int left = std::max(0, static_cast<int>(centre.x + low_.x * unit_));
  const int right = std::min(width_, static_cast<int>(std::ceil(centre.x + high_.x * unit_)));
  const int top = std::max(0, static_cast<int>(centre.y - high_.y * unit_));
  const int bottom = std::min(height_, static_cast<int>(std::ceil(centre.y - low_.y * unit_)));
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      const glm::vec2 p =
          glm::vec2(static_cast<float>(x) + 0.5f - centre.x, centre.y - static_cast<float>(y) - 0.5f) /
              unit_ -
          middle_;
      // Cover is 1 at `edge` inside, one half on the outline and 0 at `edge` outside.
      const float cover = std::clamp(0.5f - shape(p) / (2 * edge), 0.0f, 1.0f);
      if (cover <= 0) continue;
      const glm::vec4 paint = tint(p);
      const float over = paint.a * (soft > 0 ? cover * cover * (3 - 2 * cover) : cover);
      glm::vec4& pixel = pixels_[static_cast<std::size_t>(y) * width_ + x];
      // Colours are kept undivided by opacity, so the blend is divided by the new alpha: half over
      // half gives 0.75, of which the new paint has two thirds. Alpha 0 must not divide.
      const float alpha = over + pixel.a * (1 - over);
      if (alpha <= 0) continue;
      pixel = {(glm::vec3(paint) * over + glm::vec3(pixel) * pixel.a * (1 - over)) / alpha, alpha};
    }
  }
}

void Canvas::Fill(const Shape& shape, const Colour& colour, float opacity, float soft) {
  Fill(
      shape, [&](const glm::vec2&) { return glm::vec4(colour, opacity); }, soft);
}

Picture Canvas::Finish() const {
  std::vector<glm::vec4> pixels = pixels_;
  std::vector<std::uint8_t> known(pixels.size());
  for (std::size_t i = 0; i < pixels.size(); ++i) known[i] = pixels[i].a > 0.004f;
  for (int pass = 0; pass < 4; ++pass) {
    // Reading from a copy lets colour spread just one pixel in each pass, four in all. Filled
    // pixels stay fully clear.
    std::vector<std::uint8_t> before = known;
    for (int y = 0; y < height_; ++y) {
      for (int x = 0; x < width_; ++x) {
        const std::size_t at = static_cast<std::size_t>(y) * width_ + x;
        if (before[at]) continue;
        Colour sum(0);
        float count = 0;
        for (const auto& [dx, dy] : std::array<std::pair<int, int>, 4>{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}}) {
          if (x + dx < 0 || x + dx >= width_ || y + dy < 0 || y + dy >= height_) continue;
          const std::size_t next = static_cast<std::size_t>(y + dy) * width_ + (x + dx);
          if (before[next]) sum += Colour(pixels[next]), ++count;
        }
        if (count > 0) pixels[at] = {sum / count, 0}, known[at] = 1;
      }
    }
  }
  Picture picture(width_, height_);
  for (std::size_t i = 0; i < pixels.size(); ++i) picture.pixels[i] = ToPixel(pixels[i]);
  return picture;
}

Picture HairShine(const Picture& tones) {
  Picture shine(tones.width / 2, tones.height / 2);
  for (int y = 0; y < shine.height; ++y) {
    for (int x = 0; x < shine.width; ++x) {
      int sum = 0;
      for (const int i : {0, 1, 2, 3}) sum += tones.At(2 * x + i % 2, 2 * y + i / 2).r;
      const float tone = static_cast<float>(sum) / (4 * 255);
      // Squaring holds the shine to the bright strands: tone 1 gives an opacity of 0.34, tone 0.5
      // only 0.115.
      shine.At(x, y) = ToPixel({Hex(0xE4E9FF), 0.04f + 0.30f * tone * tone});
    }
  }
  return shine;
}

Pixel ToPixel(const glm::vec4& colour) {
  // Adding a half rounds to the nearest byte, and after clamping 1 gives 255.5, which still fits
  // as 255.
  const glm::vec4 bytes = glm::clamp(colour, 0.0f, 1.0f) * 255.0f + 0.5f;
  return {static_cast<std::uint8_t>(bytes.r), static_cast<std::uint8_t>(bytes.g),
          static_cast<std::uint8_t>(bytes.b), static_cast<std::uint8_t>(bytes.a)};
}

Colour InnerSide(const Colour& cloth) {
  // Multiplying by the root darkens deep colours more than pale ones, and green is lowered most,
  // which leans towards violet.
  return cloth * glm::sqrt(cloth) * Colour(0.78f, 0.74f, 0.80f);
}

}  // namespace art

#include "content/art/dolls/Paintings.h"

#include <glm/gtc/constants.hpp>

namespace art {
namespace {

using glm::vec2, glm::vec4;
using Flat = float (*)(const vec2& p, float radius);

constexpr vec2 kPaintedCheek(90, -72);

vec2 Turned(const vec2& p, float degrees) {
  const float c = std::cos(glm::radians(degrees)), s = std::sin(glm::radians(degrees));
  return {c * p.x + s * p.y, c * p.y - s * p.x};
}

// From above to below, over twice the radius.
Canvas::Tint Fade(std::uint32_t high, std::uint32_t low, float radius) {
  return [=](const vec2& p) { return vec4(glm::mix(Hex(low), Hex(high), Ramp(-radius, radius, p.y)), 1); };
}

// One figure with a white edge, which keeps it apart from any skin, and a glint.
struct Figure {
  Flat shape;
  vec2 place;
  float radius, turn;
  std::uint32_t high, low;
};

void Add(FacePaint& paint, const Figure& figure) {
  const auto shape = [figure](const vec2& p) { return figure.shape(Turned(p, figure.turn), figure.radius); };
  const float rim = 1.2f + figure.radius * 0.07f, reach = figure.radius * 1.3f + 4;
  paint.push_back({figure.place, reach, [=](const vec2& p) { return shape(p) - rim; }, Plain(0xFFFFFF)});
  paint.push_back({figure.place, reach, shape, Fade(figure.high, figure.low, figure.radius)});
  if (figure.radius < 12) return;
  const vec2 glint = vec2(-0.24f, 0.26f) * figure.radius;
  paint.push_back({figure.place, reach,
                   [=, size = figure.radius](const vec2& p) {
                     return flat::Oval(Turned(p - glint, -35), vec2(0.16f, 0.09f) * size);
                   },
                   Plain(0xFFFFFF, 0.85f)});
}

FacePaint Figures(std::initializer_list<Figure> figures) {
  FacePaint paint;
  for (const Figure& figure : figures) Add(paint, figure);
  return paint;
}

// A tapered line, on both cheeks; its points count from between the eyes.
void AddLines(FacePaint& paint, const std::vector<glm::vec3>& points, std::uint32_t colour, float rim) {
  vec2 middle(0);
  for (const glm::vec3& point : points) middle += vec2(point) / static_cast<float>(points.size());
  for (const float side : {1.0f, -1.0f}) {
    std::vector<glm::vec3> own;
    for (const glm::vec3& point : points)
      own.emplace_back((point.x - middle.x) * side, point.y - middle.y, point.z);
    const flat::Stroke line(own);
    const vec2 place(middle.x * side, middle.y);
    if (rim > 0)
      paint.push_back({place, 60, [=](const vec2& p) { return line(p) - rim; }, Plain(0xFFFFFF, 0.85f)});
    paint.push_back({place, 60, line, Plain(colour)});
  }
}

FacePaint Cat() {
  FacePaint paint;
  AddLines(paint, {{54, -58, 2.6f}, {92, -50, 2.2f}, {132, -34, 0.5f}}, 0x3B2A4A, 1.4f);
  AddLines(paint, {{50, -70, 2.6f}, {92, -70, 2.2f}, {136, -64, 0.5f}}, 0x3B2A4A, 1.4f);
  AddLines(paint, {{54, -82, 2.6f}, {90, -89, 2.2f}, {122, -98, 0.5f}}, 0x3B2A4A, 1.4f);
  for (const vec2& dot : {vec2(34, -58), {42, -68}, {30, -70}, {-34, -58}, {-42, -68}, {-30, -70}})
    paint.push_back({dot, 5, [](const vec2& p) { return glm::length(p) - 2.4f; }, Plain(0x3B2A4A)});
  Add(paint, {flat::Heart, {0, -44}, 22, 0, 0xFF9AC0, 0xF0609E});
  return paint;
}

FacePaint Tiger() {
  FacePaint paint;
  for (const float side : {1.0f, -1.0f})
    paint.push_back({{side * 104, -52},
                     90,
                     [](const vec2& p) {
                       return flat::Oval(p, {40, 46});
                     },
                     Plain(0xFF9A2E, 0.85f),
                     16});
  paint.push_back({{0, 46},
                   60,
                   [](const vec2& p) {
                     return flat::Oval(p, {26, 30});
                   },
                   Plain(0xFF9A2E, 0.85f),
                   12});
  constexpr std::uint32_t kStripe = 0x3A2420;
  AddLines(paint, {{140, -26, 4.5f}, {122, -38, 4}, {106, -44, 0.5f}}, kStripe, 0);
  AddLines(paint, {{140, -54, 5}, {112, -60, 4.2f}, {84, -58, 0.5f}}, kStripe, 0);
  AddLines(paint, {{126, -86, 4.5f}, {102, -80, 3.8f}, {80, -76, 0.5f}}, kStripe, 0);
  AddLines(paint, {{0, 72, 3.2f}, {0, 44, 3.4f}, {0, 20, 0.5f}}, kStripe, 0);
  AddLines(paint, {{16, 70, 3}, {12, 52, 2.8f}, {11, 34, 0.5f}}, kStripe, 0);
  paint.push_back({{0, -44}, 20, [](const vec2& p) { return flat::Heart(p, 21); }, Plain(kStripe)});
  return paint;
}

FacePaint Hero() {
  const auto mask = [](const vec2& p) {
    const vec2 q(std::abs(p.x), p.y);
    const float eye = flat::Oval(Turned(q - vec2(78, 2), 8), {62, 53}),
                bridge = flat::Oval(q - vec2(0, 6), {46, 20});
    return Join(eye, bridge, 26);
  };
  const auto glow = [](const vec2& p) {
    return vec4(glm::mix(Hex(0x2450C8), Hex(0x4FA2FF), Ramp(-40, 50, p.y)), 1);
  };
  FacePaint paint = {{{0, 0}, 160, mask, Plain(0xFFC92E)},
                     {{0, 0}, 160, [=](const vec2& p) { return mask(p) + 5; }, glow}};
  Add(paint, {flat::Star, {0, 10}, 13, 0, 0xFFE96B, 0xFFC92E});
  return paint;
}

void AddCloud(FacePaint& paint, const vec2& place, float size) {
  const auto cloud = [size](const vec2& p) {
    const vec2 q = p / size;
    const float puffs =
        std::min({glm::length(q - vec2(-0.62f, -0.08f)) - 0.42f, glm::length(q - vec2(0, 0.16f)) - 0.56f,
                  glm::length(q - vec2(0.62f, -0.06f)) - 0.44f});
    return std::max(puffs, -0.42f - q.y) * size;
  };
  paint.push_back({place, 2 * size, cloud, Fade(0xFFFFFF, 0xCFE4FF, size)});
}

FacePaint Rainbow() {
  FacePaint paint;
  constexpr std::uint32_t kBands[] = {0xF2545B, 0xFF9A2E, 0xFFDF3F, 0x3CC46E, 0x3F9CF0, 0x9B61E0};
  const vec2 foot = kPaintedCheek + vec2(-4, -16);
  for (int i = 0; i < 6; ++i) {
    const float radius = 41 - 4.4f * static_cast<float>(i);
    paint.push_back(
        {foot, 50,
         [=](const vec2& p) { return std::max(std::abs(glm::length(p) - radius) - 2.5f, -p.y - 2); },
         Plain(kBands[i])});
  }
  AddCloud(paint, foot + vec2(-29, 0), 15), AddCloud(paint, foot + vec2(29, 0), 15);
  const vec2 sun = kPaintedCheek * vec2(-1, 1);
  const auto rays = [](const vec2& p) {
    return glm::length(p) - 22 - 5 * std::cos(std::atan2(p.x, p.y) * 10);
  };
  paint.push_back({sun, 36, rays, Plain(0xFFA62B)});
  paint.push_back({sun, 36, [](const vec2& p) { return glm::length(p) - 17; }, Fade(0xFFEF8A, 0xFFD23F, 17)});
  return paint;
}

void AddButterfly(FacePaint& paint, const vec2& place, float size, float turn, std::uint32_t high,
                  std::uint32_t low) {
  const auto wings = [=](const vec2& p) {
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    const float upper = flat::Oval(Turned(q - vec2(0.5f, 0.34f), -38), {0.34f, 0.52f});
    return std::min(upper, flat::Oval(Turned(q - vec2(0.38f, -0.38f), 35), {0.26f, 0.38f})) * size;
  };
  const float reach = 1.4f * size;
  paint.push_back({place, reach, [=](const vec2& p) { return wings(p) - 2.2f; }, Plain(0x4A2A78)});
  paint.push_back({place, reach, wings, Fade(high, low, size * 0.8f)});
  const auto spots = [=](const vec2& p) {
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    return std::min(glm::length(q - vec2(0.64f, 0.5f)) - 0.13f, glm::length(q - vec2(0.42f, -0.42f)) - 0.1f) *
           size;
  };
  paint.push_back({place, reach, spots, Plain(0xFFFFFF, 0.95f)});
  const auto trunk = [=](const vec2& p) {
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    return std::min(flat::Oval(q, {0.09f, 0.5f}), flat::Line(q, {0.02f, 0.4f}, {0.24f, 0.86f}) - 0.04f) *
           size;
  };
  paint.push_back({place, reach, trunk, Plain(0x4A2A78)});
}

FacePaint Butterflies() {
  FacePaint paint;
  AddButterfly(paint, kPaintedCheek, 37, -14, 0xFF9AD5, 0x9B6BF2);
  AddButterfly(paint, {-102, -66}, 23, 20, 0x8FE8FF, 0x4F8CF2);
  AddButterfly(paint, {-66, -86}, 13, -18, 0xFFE27A, 0xFF9A5C);
  return paint;
}

FacePaint LeftCheek(const FacePaint& paint) {
  FacePaint left;
  for (const Dab& dab : paint)
    if (dab.middle.x > 0) left.push_back(dab);
  return left;
}

// A plain face to show what belongs all over one.
FacePaint OnFace(const FacePaint& paint) {
  FacePaint all = {{{0, -24},
                    170,
                    [](const vec2& p) {
                      return flat::Squircle(p, {146, 128}, 2.3f);
                    },
                    Fade(0xFFDDBE, 0xF9B792, 150)}};
  all.insert(all.end(), paint.begin(), paint.end());
  for (const float x : {-72.0f, 72.0f}) {
    all.push_back({{x, 0}, 60, [](const vec2& p) { return flat::Oval(p, {25, 31}); }, Plain(0x3B2026)});
    all.push_back({{x - 8, 12}, 20, [](const vec2& p) { return flat::Oval(p, {9, 10}); }, Plain(0xFFFFFF)});
  }
  all.push_back(
      {{0, -88}, 50, flat::Stroke({{-30, 6, 2.5f}, {0, -7, 4.5f}, {30, 6, 2.5f}}), Plain(0x7A2430)});
  return all;
}

}  // namespace

std::vector<Painting> MakePaintings() {
  std::vector<Painting> paintings;
  const auto addCheeks = [&](FacePaint paint) {
    for (Dab& dab : paint) dab.wraps = true;
    paintings.push_back({paint, LeftCheek(paint)});
  };
  const auto addFace = [&](FacePaint paint) { paintings.push_back({paint, OnFace(paint)}); };
  // Saved looks count them. The referee wears the first one, above a full beard.
  addFace(Hero());
  addCheeks(Figures({{flat::Star, {90, -72}, 33, 8, 0xFFEF7A, 0xFFB31F},
                     {flat::Star, {54, -100}, 11, -12, 0xFF8FC4, 0xF0609E},
                     {flat::Star, {128, -46}, 13, 14, 0x7FE8E0, 0x20B9C2},
                     {flat::Star, {-102, -62}, 22, -10, 0x7FE8E0, 0x20B9C2},
                     {flat::Star, {-68, -84}, 14, 12, 0xFFEF7A, 0xFFB31F}}));
  addCheeks(Figures({{flat::Heart, {90, -74}, 44, -10, 0xFF7FA6, 0xE83A6A},
                     {flat::Heart, {126, -52}, 18, 12, 0xFFB3D0, 0xFF7FB0},
                     {flat::Heart, {-102, -64}, 29, 14, 0xFFB3D0, 0xFF7FB0},
                     {flat::Heart, {-66, -84}, 18, -12, 0xFF7FA6, 0xE83A6A}}));
  addFace(Cat());
  addCheeks(Figures({{flat::Bolt, {90, -74}, 38, -8, 0xFFF07A, 0xFFB81F},
                     {flat::Bolt, {-98, -68}, 26, 10, 0x8FD8FF, 0x2F8CEB},
                     {flat::Star, {-64, -86}, 13, 10, 0xFFF07A, 0xFFB81F}}));
  addCheeks(Butterflies());
  addCheeks(Rainbow());
  addFace(Tiger());
  return paintings;
}

}  // namespace art

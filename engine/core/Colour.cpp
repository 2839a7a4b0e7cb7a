#include "engine/core/Colour.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

std::uint8_t Byte(float part) {
  // The negated test also catches what is not a number.
  if (!(part > 0)) return 0;
  return static_cast<std::uint8_t>(std::nearbyint(std::min(part, 1.0f) * 255.0f));
}

}  // namespace

Colour::Colour(Colour32 c) : r(c.r / 255.0f), g(c.g / 255.0f), b(c.b / 255.0f), a(c.a / 255.0f) {}

Colour Colour::FromHsv(float hue, float saturation, float value, float alpha) {
  const float sector = (hue - std::floor(hue)) * 6;
  auto part = [&](float shift) {
    const float k = std::fmod(shift + sector, 6.0f);
    return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
  };
  return {part(5), part(3), part(1), alpha};
}

void Colour::ToHsv(float& hue, float& saturation, float& value) const {
  value = std::max({r, g, b});
  const float range = value - std::min({r, g, b});
  saturation = value > 0 ? range / value : 0;
  if (range <= 0) {
    hue = 0;
    return;
  }
  if (value == r) {
    hue = (g - b) / range;
  } else if (value == g) {
    hue = 2 + (b - r) / range;
  } else {
    hue = 4 + (r - g) / range;
  }
  hue = (hue < 0 ? hue + 6 : hue) / 6;
}

Colour32 Colour::Bytes() const {
  return {Byte(r), Byte(g), Byte(b), Byte(a)};
}

bool Colour::operator==(const Colour& o) const {
  const float dr = r - o.r, dg = g - o.g, db = b - o.b, da = a - o.a;
  return dr * dr + dg * dg + db * db + da * da < 1e-10f;
}

Colour Lerp(const Colour& from, const Colour& to, float factor) {
  const float f = std::clamp(factor, 0.0f, 1.0f);
  return {std::lerp(from.r, to.r, f), std::lerp(from.g, to.g, f), std::lerp(from.b, to.b, f),
          std::lerp(from.a, to.a, f)};
}

}  // namespace engine

#include "foundation/ColorUtils.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vector>

#include "engine/core/Text.h"

namespace Orvane {
namespace {

// Single precision all the way: the greys of shipped pictures depend on it.
float Brightness(const Colour& color) {
  return color.b * 0.11f + (color.r * 0.3f + color.g * 0.59f);
}

Colour Grey(const Colour& color, float part) {
  const int grey = static_cast<int>(part * 255);
  return ColorUtils::FromArgb(ColorUtils::A(color), grey, grey, grey);
}

}  // namespace

std::string ColorUtils::ColorToHex(Colour32 color, bool alpha) {
  const char bytes[] = {static_cast<char>(color.r), static_cast<char>(color.g), static_cast<char>(color.b),
                        static_cast<char>(color.a)};
  return Upper(engine::ToHex({bytes, alpha ? std::size_t{4} : std::size_t{3}}));
}

Colour ColorUtils::HexToColor(std::string_view hex) {
  const auto bytes = FromHex(hex);
  if (!bytes || (bytes->size() != 3 && bytes->size() != 4))
    throw std::invalid_argument("\"" + std::string(hex) + "\" is no colour");
  const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>((*bytes)[i]); };
  return FromArgb(bytes->size() == 4 ? part(3) : 255, part(0), part(1), part(2));
}

Colour ColorUtils::FromArgb(int alpha, int red, int green, int blue) {
  const auto part = [](int byte) { return static_cast<float>(byte) / 255; };
  return {part(red), part(green), part(blue), part(alpha)};
}

float ColorUtils::GetHue(const Colour& color) {
  const int r = R(color), g = G(color), b = B(color);
  const int max = std::max({r, g, b}), min = std::min({r, g, b});
  if (max == min) return 0;
  const auto distance = [&](int part) {
    return static_cast<float>(max - part) / static_cast<float>(max - min);
  };
  float hue = (distance(b) + 6 - distance(g)) * 60;
  // Of two parts that are both the greatest, the later one counts.
  if (g == max) hue = (distance(r) + 2 - distance(b)) * 60;
  if (b == max) hue = (distance(g) + 4 - distance(r)) * 60;
  return hue > 360 ? hue - 360 : hue;
}

Hsv ColorUtils::ColorToHSV(const Colour& color) {
  const int max = std::max({R(color), G(color), B(color)}), min = std::min({R(color), G(color), B(color)});
  return {GetHue(color), max == 0 ? 0 : 1 - static_cast<double>(min) / max, max / 255.0};
}

Colour ColorUtils::ColorFromHSV(double hue, double saturation, double value) {
  const double sixths = hue / 60, whole = std::floor(sixths), part = sixths - whole;
  const auto byte = [&](double loss) { return static_cast<int>(std::nearbyint(value * 255 * (1 - loss))); };
  const int v = byte(0), p = byte(saturation), q = byte(part * saturation), t = byte((1 - part) * saturation);
  switch (static_cast<int>(std::fmod(whole, 6))) {
    case 0:
      return FromArgb(255, v, t, p);
    case 1:
      return FromArgb(255, q, v, p);
    case 2:
      return FromArgb(255, p, v, t);
    case 3:
      return FromArgb(255, p, q, v);
    case 4:
      return FromArgb(255, t, p, v);
    default:
      return FromArgb(255, v, p, q);
  }
}

Colour ColorUtils::RGB2GRAY(const Colour& color) {
  return Grey(color, Brightness(color) * 0.3f + 0.42000002f);
}

Colour ColorUtils::RGB2GRAYBlack(const Colour& color) {
  return Grey(color, (Brightness(color) * 0.3f + 0.35f) * 0.5f);
}

Colour ColorUtils::Opposite(const Colour& color) {
  return FromArgb(A(color), 255 - R(color), 255 - G(color), 255 - B(color));
}

void ColorUtils::SetTextureColor(Texture& texture, const Colour& color) {
  const auto count = static_cast<std::size_t>(texture.Width()) * static_cast<std::size_t>(texture.Height());
  texture.SetPixels(std::vector(count, color.Bytes()));
}

}  // namespace Orvane

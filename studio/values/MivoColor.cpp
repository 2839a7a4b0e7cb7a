#include "studio/values/MivoColor.h"

#include <algorithm>

namespace Tamsel {
namespace {

float HueOf(const Colour& colour) {
  float hue = 0, saturation = 0, value = 0;
  colour.ToHsv(hue, saturation, value);
  return hue;
}

// One channel of the colour. "hue" is turned by a third for red and blue.
float Channel(float low, float high, float hue) {
  if (hue < 0) hue += 1;
  if (hue > 1) hue -= 1;
  if (6 * hue < 1) return low + (high - low) * 6 * hue;
  if (2 * hue < 1) return high;
  if (3 * hue < 2) return low + (high - low) * (2.0f / 3 - hue) * 6;
  return low;
}

}  // namespace

Colour MivoColorBlend::ReplaceHue(const Colour& color, float hue) {
  float old = 0, saturation = 0, value = 0;
  color.ToHsv(old, saturation, value);
  return Colour::FromHsv(hue, saturation, value);
}

Colour MivoColorBlend::ReplaceHue(const Colour& colorA, const Colour& colorB) {
  return ReplaceHue(colorA, HueOf(colorB));
}

Colour MivoColorBlend::ReplaceHue(const Colour& color, float hue, Vector3 saturationFix, Vector3 lightFix) {
  float old = 0, saturation = 0, value = 0;
  color.ToHsv(old, saturation, value);
  if (saturation < saturationFix.x) saturation = saturationFix.z + saturationFix.y * saturation;
  if (value > lightFix.x) value = lightFix.z + lightFix.y * value;
  return Colour::FromHsv(hue, saturation, value);
}

Colour MivoColorBlend::ReplaceHue(const Colour& colorA, const Colour& colorB, Vector3 saturationFix,
                                  Vector3 lightFix) {
  return ReplaceHue(colorA, HueOf(colorB), saturationFix, lightFix);
}

Colour MivoColorConvert::Hsl2Rgb(float hue, float saturation, float lightness) {
  if (saturation == 0) return {lightness, lightness, lightness};
  const float high =
      lightness < 0.5f ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const float low = 2 * lightness - high;
  return {Channel(low, high, hue + 1.0f / 3), Channel(low, high, hue), Channel(low, high, hue - 1.0f / 3)};
}

Vector3 MivoColorConvert::Rgb2Hsl(const Colour& rgb) {
  const auto [low, high] = std::minmax({rgb.r, rgb.g, rgb.b});
  const float delta = high - low, lightness = (high + low) / 2;
  if (delta == 0) return {0, 0, lightness};
  const float saturation = lightness < 0.5f ? delta / (high + low) : delta / (2 - high - low);
  float hue = rgb.r == high   ? (rgb.g - rgb.b) / delta / 6
              : rgb.g == high ? 1.0f / 3 + (rgb.b - rgb.r) / delta / 6
                              : 2.0f / 3 + (rgb.r - rgb.g) / delta / 6;
  if (hue < 0) hue += 1;
  return {hue, saturation, lightness};
}

}  // namespace Tamsel

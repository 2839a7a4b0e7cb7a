// Sums with colours, whose parts run from 0 to 1.
#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoColorBlend {
 public:
  using BlendAlgorithm = Colour (*)(const Colour& colorA, const Colour& colorB);

  static Colour Multiply(const Colour& colorA, const Colour& colorB) { return colorA * colorB; }
  // Keeps the first one's alpha.
  static Colour Multiply_NoAlpha(const Colour& colorA, const Colour& colorB) {
    return {colorA.r * colorB.r, colorA.g * colorB.g, colorA.b * colorB.b, colorA.a};
  }

  // The same saturation and brightness in another hue, opaque.
  static Colour ReplaceHue(const Colour& color, float hue);
  // In the hue of the second one.
  static Colour ReplaceHue(const Colour& colorA, const Colour& colorB);
  // With a saturation s below fix.x lifted to fix.z + fix.y * s, and a brightness above its fix.x lowered
  // alike: so that grey and glaring colours take a hue too.
  static Colour ReplaceHue(const Colour& color, float hue, Vector3 saturationFix, Vector3 lightFix);
  static Colour ReplaceHue(const Colour& colorA, const Colour& colorB, Vector3 saturationFix,
                           Vector3 lightFix);
};

// Hue, saturation and lightness.
class MivoColorConvert {
 public:
  static Colour Hsl2Rgb(float hue, float saturation, float lightness);
  static Colour Hsl2Rgb(Vector3 hsl) { return Hsl2Rgb(hsl.x, hsl.y, hsl.z); }
  static Vector3 Rgb2Hsl(const Colour& rgb);
};

}  // namespace Tamsel

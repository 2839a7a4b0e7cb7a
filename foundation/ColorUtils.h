// Colours as bytes, as hexadecimal text and by their hue.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/Colour.h"
#include "engine/view/Texture.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Hue in degrees, 360 for pure red; the others from 0 to 1.
struct Hsv {
  double hue = 0, saturation = 0, value = 0;
};

struct ColorUtils {
  // "FF8000", and two digits more with alpha.
  static std::string ColorToHex(Colour32 color, bool alpha);
  // Six or eight digits, without "#". Throws std::invalid_argument for anything else.
  static Colour HexToColor(std::string_view hex);
  static Colour FromArgb(int alpha, int red, int green, int blue);

  // From 0 to 255, cut off.
  static int R(const Colour& color) { return static_cast<int>(color.r * 255); }
  static int G(const Colour& color) { return static_cast<int>(color.g * 255); }
  static int B(const Colour& color) { return static_cast<int>(color.b * 255); }
  static int A(const Colour& color) { return static_cast<int>(color.a * 255); }

  static float GetHue(const Colour& color);
  static Hsv ColorToHSV(const Colour& color);
  static Colour ColorFromHSV(double hue, double saturation, double value);

  // A light and a darker grey, as bright as the colour is.
  static Colour RGB2GRAY(const Colour& color);
  static Colour RGB2GRAYBlack(const Colour& color);
  static Colour Opposite(const Colour& color);

  // The caller uploads the texture.
  static void SetTextureColor(Texture& texture, const Colour& color);
};

inline std::string ToHex(const Colour& color, bool alpha) {
  return ColorUtils::ColorToHex(color.Bytes(), alpha);
}

// A colour in data files.
struct SimpleColor {
  float r = 0, g = 0, b = 0, a = 0;

  Colour ToEngineColor() const { return {r, g, b, a}; }
  static Colour GetEngineColor(const SimpleColor& color) { return color.ToEngineColor(); }
  static SimpleColor GetSimpleColor(const Colour& color) { return {color.r, color.g, color.b, color.a}; }

  void Members(auto& list) {
    list("r", r);
    list("g", g);
    list("b", b);
    list("a", a);
  }
};

}  // namespace Orvane

// Colours, stored and blended as they are: no linear conversion anywhere.
#pragma once

#include <cstdint>

namespace engine {

struct Colour32 {
  std::uint8_t r = 0, g = 0, b = 0, a = 255;

  bool operator==(const Colour32&) const = default;
};

// Four parts from 0 to 1.
struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Colour() = default;
  constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  Colour(Colour32 bytes);

  static Colour FromHsv(float hue, float saturation, float value, float alpha = 1);
  void ToHsv(float& hue, float& saturation, float& value) const;

  // Clamps and rounds to the nearest byte, halves to the even one.
  Colour32 Bytes() const;

  Colour operator*(const Colour& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  Colour operator+(const Colour& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  Colour operator-(const Colour& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  // Allows for rounding.
  bool operator==(const Colour& other) const;
};

// The factor is kept within 0..1.
Colour Lerp(const Colour& from, const Colour& to, float factor);

}  // namespace engine

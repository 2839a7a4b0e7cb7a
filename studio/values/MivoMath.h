// Small sums with angles, ranges and rectangles. Halves are rounded to the even neighbour.
#pragma once

#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoMath {
 public:
  // Zero has a sign of its own.
  static bool IsSameSign(float a, float b) { return (a > 0) == (b > 0) && (a < 0) == (b < 0); }
  // No part differs by more than the range.
  static bool Approximately(float a, float b, float errorRange) { return std::abs(a - b) <= errorRange; }
  static bool Approximately(Vector2 a, Vector2 b, float errorRange);
  static bool Approximately(Vector3 a, Vector3 b, float errorRange);
  // From -180 to 180 degrees.
  static float WrapAngle(float angle);

  // Without "max"; "min" when there is nothing between them.
  static int RandomInRange(int min, int max);
  // These may give both ends. Each part of a vector is drawn by itself, whichever of its ends is lower.
  static float RandomInRange(float min, float max);
  static Vector2 RandomInRange(Vector2 a, Vector2 b);
  static Vector3 RandomInRange(Vector3 a, Vector3 b);

  static Vector2 Divide(Vector2 a, Vector2 b) { return a / b; }
  static Vector3 Divide(Vector3 a, Vector3 b) { return a / b; }
  static Vector2 Divide(float a, Vector2 b) { return a / b; }
  static Vector3 Divide(float a, Vector3 b) { return a / b; }

  // Position and size alike.
  static Rect Scale(const Rect& rect, float scale) { return Scale(rect, Vector2(scale)); }
  static Rect Scale(const Rect& rect, Vector2 scale);
  static Rect Scale(const Rect& rect, const Rect& scale);

  static Vector2 Round(Vector2 vector);
  static Vector3 Round(Vector3 vector);
  static Rect Round(const Rect& rect);
};

}  // namespace Tamsel

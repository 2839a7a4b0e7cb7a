/*
 * Does the longer sums on angles, vectors, draws and rectangles, mostly by splitting a vector into
 * parts and passing them to the narrower overload.
 */
#include "studio/values/MivoMath.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace Tamsel {

bool MivoMath::Approximately(Vector2 a, Vector2 b, float errorRange) {
  return Approximately(a.x, b.x, errorRange) && Approximately(a.y, b.y, errorRange);
}

bool MivoMath::Approximately(Vector3 a, Vector3 b, float errorRange) {
  return Approximately(Vector2(a), Vector2(b), errorRange) && Approximately(a.z, b.z, errorRange);
}

// The remainder keeps the sign of the angle and stays within one turn of zero, so a single
// correction is enough: 270 gives -90, and -190 gives 170. Both ends can come out, as 540 gives
// 180 and -540 gives -180.
float MivoMath::WrapAngle(float angle) {
  const float rest = std::fmod(angle, 360.0f);
  return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
}

int MivoMath::RandomInRange(int min, int max) {
  return min < max ? Random::Int(min, max) : min;
}

float MivoMath::RandomInRange(float min, float max) {
  return min < max ? Random::Float(min, max) : min;
}

// The ends are sorted for each part first, because the float draw returns its first argument when
// the ends are reversed.
Vector2 MivoMath::RandomInRange(Vector2 a, Vector2 b) {
  const float x = RandomInRange(std::min(a.x, b.x), std::max(a.x, b.x));
  return {x, RandomInRange(std::min(a.y, b.y), std::max(a.y, b.y))};
}

Vector3 MivoMath::RandomInRange(Vector3 a, Vector3 b) {
  const Vector2 plane = RandomInRange(Vector2(a), Vector2(b));
  return {plane, RandomInRange(std::min(a.z, b.z), std::max(a.z, b.z))};
}

Rect MivoMath::Scale(const Rect& rect, Vector2 scale) {
  return {rect.x * scale.x, rect.y * scale.y, rect.width * scale.x, rect.height * scale.y};
}

// The x and y of the scale act on the position, its width and height on the size.
Rect MivoMath::Scale(const Rect& rect, const Rect& scale) {
  return {rect.x * scale.x, rect.y * scale.y, rect.width * scale.width, rect.height * scale.height};
}

Vector2 MivoMath::Round(Vector2 vector) {
  return {std::nearbyint(vector.x), std::nearbyint(vector.y)};
}

Vector3 MivoMath::Round(Vector3 vector) {
  return {Round(Vector2(vector)), std::nearbyint(vector.z)};
}

Rect MivoMath::Round(const Rect& rect) {
  const Vector2 low = Round(rect.Low()), size = Round(Vector2(rect.width, rect.height));
  return {low.x, low.y, size.x, size.y};
}

}  // namespace Tamsel

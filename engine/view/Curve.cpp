#include "engine/view/Curve.h"

#include <algorithm>

namespace engine {

float Curve::At(float time) const {
  if (points.empty()) return 0;
  if (time <= points.front().x) return points.front().y;
  if (time >= points.back().x) return points.back().y;
  const auto next = std::upper_bound(points.begin(), points.end(), time,
                                     [](float t, const Vector2& point) { return t < point.x; });
  const std::size_t i = static_cast<std::size_t>(next - points.begin()) - 1;
  const Vector2 &a = points[i], &b = points[i + 1];
  // The slope at a point is that between its neighbours, and 0 where the values turn round, so that no curve
  // swings beyond its points.
  const auto slope = [&](std::size_t at) {
    if (at == 0 || at + 1 == points.size()) return 0.0f;
    const Vector2 before = points[at] - points[at - 1], behind = points[at + 1] - points[at];
    if (before.y * behind.y <= 0) return 0.0f;
    const float mean = (points[at + 1].y - points[at - 1].y) / (points[at + 1].x - points[at - 1].x);
    const float limit = 3 * std::min(std::abs(before.y / before.x), std::abs(behind.y / behind.x));
    return std::clamp(mean, -limit, limit);
  };
  const bool isStraight = points.size() == 2;
  const float length = b.x - a.x, t = (time - a.x) / length;
  if (isStraight) return a.y + (b.y - a.y) * t;
  const float t2 = t * t, t3 = t2 * t;
  return a.y * (2 * t3 - 3 * t2 + 1) + slope(i) * length * (t3 - 2 * t2 + t) + b.y * (3 * t2 - 2 * t3) +
         slope(i + 1) * length * (t3 - t2);
}

}  // namespace engine

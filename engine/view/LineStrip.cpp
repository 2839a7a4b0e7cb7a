/*
 * Builds a ribbon of triangles afresh each time it is drawn, turned towards the viewer of that
 * draw list. Draw carries the points into the world, sets one corner on either side of each, and
 * joins every pair to the pair before with two triangles. Nothing is kept between calls, so new
 * points or a new width show at the next drawing.
 */
#include "engine/view/LineStrip.h"

#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/DrawList.h"

namespace engine {

void LineStrip::Members(MemberList& list) {
  Renderer::Members(list);
  list("points", points_);
  list("localPoints", isLocal_);
  list("width", width_);
}

Bounds LineStrip::Bounds() const {
  engine::Bounds bounds;
  for (const Vector3& point : points_) bounds.Add(point);
  if (bounds.Empty()) return bounds;
  bounds.low -= Vector3(width_ / 2);
  bounds.high += Vector3(width_ / 2);
  return isLocal_ ? bounds.Transformed(Host().Transform().WorldMatrix()) : bounds;
}

void LineStrip::Draw(DrawList& list) {
  // Each point takes two corners with 16-bit numbers: 32000 points end at corner 63999, which
  // still fits.
  if (points_.size() < 2 || points_.size() > 32000) return;
  const Matrix toWorld = isLocal_ ? Host().Transform().WorldMatrix() : Matrix(1);
  const Matrix& view = list.Space().view;
  const Vector3 towardsViewer(view[0][2], view[1][2], view[2][2]);
  const float half = width_ / 2 * (isLocal_ ? glm::length(Vector3(toWorld[1])) : 1);
  std::vector<Vector3> points;
  for (const Vector3& point : points_) points.emplace_back(toWorld * Vector4(point, 1));

  std::vector<FlatVertex> corners;
  std::vector<std::uint16_t> triangles;
  for (std::size_t i = 0; i < points.size(); ++i) {
    // The direction at a point runs from its neighbour before to the one after, while the ends
    // stand in for a missing neighbour.
    const Vector3 along = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
    const Vector3 across = glm::cross(towardsViewer, along);
    const float length = glm::length(across);
    // Where the line runs straight at the viewer or its points coincide there is no sideways
    // direction, and the ribbon shrinks to nothing instead of dividing by zero.
    const Vector3 side = length > 0 ? across * (half / length) : Vector3(0);
    const float u = static_cast<float>(i) / static_cast<float>(points.size() - 1);
    corners.push_back({points[i] - side, {u, 0}, {255, 255, 255, 255}});
    corners.push_back({points[i] + side, {u, 1}, {255, 255, 255, 255}});
    if (i == 0) continue;
    const auto start = static_cast<std::uint16_t>(2 * i - 2);
    for (const int index : {0, 1, 3, 0, 3, 2}) triangles.push_back(static_cast<std::uint16_t>(start + index));
  }
  list.AddFlat(*this, corners, triangles, Bounds().Centre());
}

}  // namespace engine

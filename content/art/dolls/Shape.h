// Triangles in the making: from a field to a fine skin, to few triangles that still bend well.
// Lengths are thousandths of a unit.
#pragma once

#include <cstdint>
#include <functional>
#include <glm/vec3.hpp>
#include <vector>

#include "content/art/dolls/Field.h"

namespace art {

struct Shape {
  std::vector<glm::vec3> points, normals;
  std::vector<std::uint32_t> triangles;  // three each, counter-clockwise from outside

  std::size_t Count() const { return triangles.size() / 3; }
  glm::vec3 Middle(std::size_t triangle) const;
  void Add(const Shape& other);
  // Leaves out triangles whose middle passes the test, and points that nobody uses then.
  void Remove(const std::function<bool(const glm::vec3&)>& test);
};

// Removing triangles leaves teeth; this makes the edges of what is open run straight.
void SmoothRims(Shape& shape);

Shape Mirrored(Shape shape);  // the left side becomes the right one

struct Box {
  glm::vec3 low, high;
};

// Direction in which the field grows.
glm::vec3 Slope(const Field& field, const glm::vec3& point, float step = 0.5f);

// The surface inside the box. Features much thinner than a cell get lost.
Shape Skin(const Field& field, const Box& box, float cell);

// A rope through all points. It is closed, or has a round end at the first and the last one.
Shape Rope(const std::vector<glm::vec3>& points, float radius, bool closed);

// A small ball of twenty triangles at each point.
Shape Beads(const std::vector<glm::vec3>& points, float radius);

// Leaves out what changes the surface least until `triangles` are left, but never moves it by more than
// `error`. Where `worth` is below 1, that much less is taken care of.
void Simplify(Shape& shape, std::size_t triangles, float error = 3,
              const std::function<float(const glm::vec3&)>& worth = {});

// Cuts triangles near `point` along a plane, so that the surface can bend there. New points lie on the
// field's surface.
void CutRing(Shape& shape, const Field& field, const glm::vec3& point, const glm::vec3& normal, float reach);

// Ends an open surface at a ring of points that lies across `way`, so that all that end there meet. What lies
// beyond is cut off.
void EndAt(Shape& shape, const Field& field, const Shape& ring, const glm::vec3& way);

// How much light reaches a point of the surface, 0.. 1, judged by what stands around it.
float Openness(const Field& field, const glm::vec3& point, const glm::vec3& normal, float step);

}  // namespace art

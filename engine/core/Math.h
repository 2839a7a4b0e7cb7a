// Points, turns and boxes. Space is left-handed: x right, y up, z forward. Angles are degrees, applied z,
// then x, then y: a yaw of a looks along (sin a, 0, cos a), a positive pitch looks down.
#pragma once

#include <array>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix = glm::mat4;

Quaternion FromAngles(Vector3 degrees);
// Each angle from 0 up to 360.
Vector3 ToAngles(const Quaternion& rotation);
// The turn after which "forward" is the z axis, with y as near to "up" as possible.
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});

// The factor is kept within 0..1. At the ends the result is exactly "from" or "to".
float Lerp(float from, float to, float factor);
Vector3 Lerp(Vector3 from, Vector3 to, float factor);
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor);

// Position, rotation and scale as one matrix, scale first.
Matrix Compose(Vector3 position, const Quaternion& rotation, Vector3 scale);

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  Vector2 Low() const { return {x, y}; }
  Vector2 High() const { return {x + width, y + height}; }
  Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 point) const {
    return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
  }
  bool operator==(const Rect&) const = default;
};

struct Ray {
  Vector3 origin, direction{0, 0, 1};

  Vector3 At(float distance) const { return origin + direction * distance; }
};

// A box along the axes; empty until a point is added.
struct Bounds {
  Vector3 low{INFINITY}, high{-INFINITY};

  bool Empty() const { return low.x > high.x; }
  Vector3 Centre() const { return (low + high) * 0.5f; }
  Vector3 Size() const { return high - low; }
  std::array<Vector3, 8> Corners() const;
  void Add(Vector3 point);
  void Add(const Bounds& other);
  Bounds Transformed(const Matrix& matrix) const;
  // True when the ray meets the box; "distance" then tells how far away, 0 from inside.
  bool Hit(const Ray& ray, float* distance = nullptr) const;
};

}  // namespace engine

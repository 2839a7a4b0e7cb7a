#include "engine/core/Math.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine {
namespace {

// In degrees, from 0 up to 360.
float FullCircle(double radians) {
  const double degrees = std::fmod(glm::degrees(radians), 360.0);
  const auto full = static_cast<float>(degrees < 0 ? degrees + 360 : degrees);
  return full < 360 ? full : 0;
}

}  // namespace

Quaternion FromAngles(Vector3 degrees) {
  const Vector3 half = glm::radians(degrees) * 0.5f;
  const Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
  const Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
  const Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
  return y * x * z;
}

Vector3 ToAngles(const Quaternion& q) {
  // Half the difference and half the sum of yaw and roll each have a pair of parts to themselves, and the
  // lengths of these pairs tell the pitch. Unlike an arc sine, this stays exact near straight up and down.
  const double w = q.w, x = q.x, y = q.y, z = q.z;
  const double down = std::hypot(w + x, y - z), up = std::hypot(w - x, y + z);
  double difference = std::atan2(y - z, w + x), sum = std::atan2(y + z, w - x);
  // Straight up or down, yaw and roll turn about one axis: all of it is given to yaw.
  constexpr double kNothing = 1e-6;
  if (up < kNothing) sum = difference;
  if (down < kNothing) difference = sum;
  const double pitch = 2 * std::atan2(down, up) - glm::half_pi<double>();
  return {FullCircle(pitch), FullCircle(sum + difference), FullCircle(sum - difference)};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
  const float length = glm::length(forward);
  if (length < 1e-12f) return Quaternion(1, 0, 0, 0);
  forward /= length;
  Vector3 right = glm::cross(up, forward);
  // Along "up" any turn would do: the one that a pitch leads to.
  if (glm::length(right) < 1e-6f) right = glm::cross(Vector3(0, 0, forward.y > 0 ? -1 : 1), forward);
  if (glm::length(right) < 1e-6f) right = {1, 0, 0};
  right = glm::normalize(right);
  return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

float Lerp(float from, float to, float factor) {
  return std::lerp(from, to, std::clamp(factor, 0.0f, 1.0f));
}

Vector3 Lerp(Vector3 from, Vector3 to, float factor) {
  return {Lerp(from.x, to.x, factor), Lerp(from.y, to.y, factor), Lerp(from.z, to.z, factor)};
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor) {
  return glm::normalize(glm::slerp(from, to, std::clamp(factor, 0.0f, 1.0f)));
}

Matrix Compose(Vector3 position, const Quaternion& rotation, Vector3 scale) {
  Matrix matrix = glm::mat4_cast(rotation);
  matrix[0] *= scale.x;
  matrix[1] *= scale.y;
  matrix[2] *= scale.z;
  matrix[3] = Vector4(position, 1);
  return matrix;
}

void Bounds::Add(Vector3 point) {
  low = glm::min(low, point);
  high = glm::max(high, point);
}

void Bounds::Add(const Bounds& other) {
  low = glm::min(low, other.low);
  high = glm::max(high, other.high);
}

std::array<Vector3, 8> Bounds::Corners() const {
  std::array<Vector3, 8> corners;
  for (unsigned i = 0; i < corners.size(); ++i)
    corners[i] = {i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z};
  return corners;
}

Bounds Bounds::Transformed(const Matrix& matrix) const {
  if (Empty()) return {};
  const Vector3 centre = matrix * Vector4(Centre(), 1), half = Size() * 0.5f;
  const Vector3 reach = glm::abs(Vector3(matrix[0])) * half.x + glm::abs(Vector3(matrix[1])) * half.y +
                        glm::abs(Vector3(matrix[2])) * half.z;
  return {centre - reach, centre + reach};
}

bool Bounds::Hit(const Ray& ray, float* distance) const {
  if (Empty()) return false;
  float near = 0, far = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    if (ray.direction[axis] == 0) {
      if (ray.origin[axis] < low[axis] || ray.origin[axis] > high[axis]) return false;
      continue;
    }
    float enter = (low[axis] - ray.origin[axis]) / ray.direction[axis];
    float leave = (high[axis] - ray.origin[axis]) / ray.direction[axis];
    if (enter > leave) std::swap(enter, leave);
    near = std::max(near, enter);
    far = std::min(far, leave);
    if (near > far) return false;
  }
  if (distance) *distance = near;
  return true;
}

}  // namespace engine

#include "engine/core/Math.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine {
namespace {

float FullCircle(float degrees) {
  degrees = std::fmod(degrees, 360.0f);
  if (degrees < 0) degrees += 360.0f;
  return degrees >= 360.0f ? 0.0f : degrees;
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
  const float sinPitch = 2 * (q.w * q.x - q.y * q.z);
  Vector3 angles;
  if (std::abs(sinPitch) > 0.999999f) {
    // Straight up or down, yaw and roll turn about one axis: all of it is given to yaw.
    angles.x = std::copysign(glm::half_pi<float>(), sinPitch);
    angles.y = 2 * std::atan2(q.y, q.w);
    angles.z = 0;
  } else {
    angles.x = std::asin(sinPitch);
    angles.y = std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y));
    angles.z = std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z));
  }
  angles = glm::degrees(angles);
  return {FullCircle(angles.x), FullCircle(angles.y), FullCircle(angles.z)};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
  const float length = glm::length(forward);
  if (length < 1e-12f) return Quaternion(1, 0, 0, 0);
  forward /= length;
  Vector3 right = glm::cross(up, forward);
  if (glm::length(right) < 1e-6f) right = glm::cross(Vector3(0, 0, forward.y > 0 ? -1 : 1), forward);
  right = glm::normalize(right);
  return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

float Lerp(float from, float to, float factor) {
  return from + (to - from) * std::clamp(factor, 0.0f, 1.0f);
}

Vector3 Lerp(Vector3 from, Vector3 to, float factor) {
  return from + (to - from) * std::clamp(factor, 0.0f, 1.0f);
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

Bounds Bounds::Transformed(const Matrix& matrix) const {
  if (Empty()) return {};
  const Vector3 centre = matrix * Vector4(Centre(), 1), half = Size() * 0.5f;
  const Vector3 reach = glm::abs(Vector3(matrix[0])) * half.x + glm::abs(Vector3(matrix[1])) * half.y +
                        glm::abs(Vector3(matrix[2])) * half.z;
  return {centre - reach, centre + reach};
}

bool Bounds::Hit(const Ray& ray, float* distance) const {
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

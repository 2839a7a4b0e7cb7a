#include "engine/ui/UiRect.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"

namespace engine {

void Edges::Members(MemberList& list) {
  list("left", left);
  list("right", right);
  list("top", top);
  list("bottom", bottom);
}

void UiRect::Members(MemberList& list) {
  Component::Members(list);
  list("anchorLow", anchorLow_);
  list("anchorHigh", anchorHigh_);
  list("pivot", pivot_);
  list("extraSize", extraSize_);
  list("offset", offset_);
  list.Property("angles", &Transform::LocalAngles, &Transform::SetLocalAngles);
  list.Property("scale", &Transform::LocalScale, &Transform::SetLocalScale);
}

void UiRect::TakePose(const Transform& other) {
  Transform::TakePose(other);
  // What lay at the parent's place lies at its anchors now.
  SetOffset(other.LocalPosition());
}

Rect UiRect::ParentArea() const {
  const auto* parent = dynamic_cast<const UiRect*>(Parent());
  return parent ? parent->Area() : Rect();
}

Vector2 UiRect::Size() const {
  if (canvas_) return canvas_->Size();
  // Most rectangles do not stretch, and need not ask all the way up.
  if (anchorLow_ == anchorHigh_) return extraSize_;
  const Rect parent = ParentArea();
  return (anchorHigh_ - anchorLow_) * Vector2(parent.width, parent.height) + extraSize_;
}

Rect UiRect::Area() const {
  const Vector2 size = Size();
  return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

Vector3 UiRect::LocalPosition() const {
  const Rect parent = ParentArea();
  const Vector2 anchor = anchorLow_ + (anchorHigh_ - anchorLow_) * pivot_;
  return Vector3(parent.Low() + anchor * Vector2(parent.width, parent.height), 0) + offset_;
}

void UiRect::SetLocalPosition(Vector3 position) {
  offset_ += position - LocalPosition();
  Changed();
}

void UiRect::HangOn(Vector2 anchor) {
  const Vector3 place = LocalPosition();
  SetAnchor(anchor);
  SetLocalPosition(place);
}

Vector2 UiRect::MarginLow() const {
  return Vector2(offset_) - extraSize_ * pivot_;
}

void UiRect::SetMarginLow(Vector2 margin) {
  const Vector2 grow = MarginLow() - margin;
  extraSize_ += grow;
  offset_ -= Vector3(grow * (Vector2(1) - pivot_), 0);
  Changed();
}

Vector2 UiRect::MarginHigh() const {
  return Vector2(offset_) + extraSize_ * (Vector2(1) - pivot_);
}

void UiRect::SetMarginHigh(Vector2 margin) {
  const Vector2 grow = margin - MarginHigh();
  extraSize_ += grow;
  offset_ += Vector3(grow * pivot_, 0);
  Changed();
}

void UiRect::SetWidth(float width) {
  SetExtraSize({extraSize_.x + width - Width(), extraSize_.y});
}
void UiRect::SetHeight(float height) {
  SetExtraSize({extraSize_.x, extraSize_.y + height - Height()});
}

Ray SightLine(Vector2 point, const Camera* camera) {
  return camera ? camera->ScreenToRay(point) : Ray{{point, 0}, {0, 0, 1}};
}

std::optional<Vector2> UiRect::Meet(const Ray& ray) const {
  // Solves origin + right * x + up * y = ray.origin + ray.direction * way. The depth of the scale does not
  // matter.
  const Matrix& world = WorldMatrix();
  const Vector3 right = world[0], up = world[1], to = ray.origin - Vector3(world[3]);
  const Vector3 normal = glm::cross(right, up);
  const float slope = glm::dot(normal, ray.direction);
  if (std::abs(slope) <= 1e-6f * glm::length(normal) || slope == 0) return std::nullopt;
  const Vector3 point = to - ray.direction * (glm::dot(normal, to) / slope);
  const float area = glm::dot(normal, normal);
  return Vector2(glm::dot(glm::cross(point, up), normal), glm::dot(glm::cross(right, point), normal)) / area;
}

Vector2 UiRect::FromScreen(Vector2 point, const Ref<Camera>& camera) const {
  return Meet(SightLine(point, camera.Get())).value_or(Vector2(0));
}

}  // namespace engine

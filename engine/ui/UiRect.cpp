#include "engine/ui/UiRect.h"

#include "engine/core/Members.h"

namespace engine {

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

Rect UiRect::ParentArea() const {
  const auto* parent = dynamic_cast<const UiRect*>(Parent());
  return parent ? parent->Area() : Rect();
}

Vector2 UiRect::Size() const {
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

void UiRect::SetAnchorLow(Vector2 anchor) {
  anchorLow_ = anchor;
  Changed();
}

void UiRect::SetAnchorHigh(Vector2 anchor) {
  anchorHigh_ = anchor;
  Changed();
}

void UiRect::SetPivot(Vector2 pivot) {
  pivot_ = pivot;
  Changed();
}

void UiRect::SetExtraSize(Vector2 size) {
  extraSize_ = size;
  Changed();
}

void UiRect::SetOffset(Vector3 offset) {
  offset_ = offset;
  Changed();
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

}  // namespace engine

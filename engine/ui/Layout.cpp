#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Members.h"
#include "engine/ui/UiElement.h"

namespace engine {
namespace {

// Gives the child a size along one axis and hangs it so many units away from the parent's left or upper edge.
void Hang(UiRect& child, int axis, float distance, float size) {
  Vector2 low = child.AnchorLow(), high = child.AnchorHigh(), extra = child.ExtraSize();
  Vector3 offset = child.Offset();
  const float pivot = child.Pivot()[axis];
  low[axis] = high[axis] = axis == 0 ? 0 : 1;
  extra[axis] = size;
  offset[axis] = axis == 0 ? distance + size * pivot : -distance - size * (1 - pivot);
  child.SetAnchorLow(low);
  child.SetAnchorHigh(high);
  child.SetExtraSize(extra);
  child.SetOffset(offset);
}

}  // namespace

void Layout::Members(MemberList& list) {
  Component::Members(list);
  list("padding", padding_);
}

void Layout::Arrange() {
  const UiRect* own = UiRect::Of(Host());
  if (!own) return;
  static std::vector<UiRect*> kept;  // for its memory
  std::vector<UiRect*> children = std::exchange(kept, {});
  for (const auto& child : Host().Children()) {
    // What is about to go leaves its place now.
    UiRect* rect = child->Active() && !child->Going() ? UiRect::Of(*child) : nullptr;
    if (rect) children.push_back(rect);
  }
  Arrange(children, own->Size());
  children.clear();
  kept = std::move(children);
}

void GridLayout::Members(MemberList& list) {
  Layout::Members(list);
  list("cellSize", cellSize_);
  list("spacing", spacing_);
  list("constraint", constraint_);
  list.Property("constraintCount", &GridLayout::ConstraintCount, &GridLayout::SetConstraintCount);
}

void GridLayout::Arrange(const std::vector<UiRect*>& children, Vector2 size) {
  const int count = static_cast<int>(children.size());
  int columns = constraintCount_;
  if (constraint_ == GridConstraint::Rows) columns = (count + constraintCount_ - 1) / constraintCount_;
  if (constraint_ == GridConstraint::Free) {
    const float free = size.x - static_cast<float>(Padding().left + Padding().right) + spacing_.x;
    const float step = cellSize_.x + spacing_.x;
    // A little less than a whole cell still is one, where sizes were computed.
    columns = step > 0 ? static_cast<int>(std::min(free / step + 0.001f, static_cast<float>(count))) : count;
  }
  columns = std::max(columns, 1);
  for (int i = 0; i < count; ++i) {
    const Vector2 cell(i % columns, i / columns);
    const Vector2 corner = Vector2(Padding().left, Padding().top) + cell * (cellSize_ + spacing_);
    for (int axis = 0; axis < 2; ++axis) {
      Hang(*children[static_cast<std::size_t>(i)], axis, corner[axis], cellSize_[axis]);
    }
  }
}

void LineLayout::Members(MemberList& list) {
  Layout::Members(list);
  list("vertical", isVertical_);
  list("centred", isCentred_);
  list("spacing", spacing_);
}

void LineLayout::Arrange(const std::vector<UiRect*>& children, Vector2 room) {
  const int along = isVertical_ ? 1 : 0, across = 1 - along;
  const Vector2 padding(Padding().left, Padding().top);
  room -= padding + Vector2(Padding().right, Padding().bottom);
  float length = -spacing_;
  for (UiRect* child : children) {
    const auto* preferred = Part<PreferredSize>(child->Host());
    if (preferred && preferred->Enabled()) child->SetWidth(preferred->Width());
    length += child->Size()[along] + spacing_;
  }
  const auto free = [&](int axis, float taken) { return isCentred_ ? (room[axis] - taken) / 2 : 0; };
  float distance = padding[along] + free(along, length);
  for (UiRect* child : children) {
    const Vector2 size = child->Size();
    Hang(*child, along, distance, size[along]);
    // A child that stretches across the line goes on doing so.
    if (child->AnchorLow()[across] == child->AnchorHigh()[across])
      Hang(*child, across, padding[across] + free(across, size[across]), size[across]);
    distance += size[along] + spacing_;
  }
}

void PreferredSize::Members(MemberList& list) {
  Component::Members(list);
  list("width", width_);
}

}  // namespace engine

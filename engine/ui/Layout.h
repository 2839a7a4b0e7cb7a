// Layouts place the active children of their object, in sibling order, whenever the canvas is laid out. A
// layout that is switched off leaves the children where they are, free for tweens.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiRect.h"

namespace engine {

class Layout : public Component {
 public:
  const Edges& Padding() const { return padding_; }
  void SetPadding(const Edges& padding) { padding_ = padding; }

  // Places the children now.
  void Arrange();

  void Members(MemberList& list) override;

 protected:
  virtual void Arrange(const std::vector<UiRect*>& children, Vector2 size) = 0;

 private:
  Edges padding_;
};

// How many cells stand in a row: a given count; as many as make a given count of rows; as many as fit.
enum class GridConstraint { Free, Columns, Rows };
BOOST_DESCRIBE_ENUM(GridConstraint, Free, Columns, Rows)

// Gives its children the size of a cell and fills row after row from the upper left.
class GridLayout final : public Layout {
 public:
  Vector2 CellSize() const { return cellSize_; }
  void SetCellSize(Vector2 size) { cellSize_ = size; }
  Vector2 Spacing() const { return spacing_; }
  void SetSpacing(Vector2 spacing) { spacing_ = spacing; }
  GridConstraint Constraint() const { return constraint_; }
  void SetConstraint(GridConstraint constraint) { constraint_ = constraint; }
  // At least 1.
  int ConstraintCount() const { return constraintCount_; }
  void SetConstraintCount(int count) { constraintCount_ = count < 1 ? 1 : count; }

  void Members(MemberList& list) override;

 protected:
  void Arrange(const std::vector<UiRect*>& children, Vector2 size) override;

 private:
  Vector2 cellSize_{100}, spacing_{0};
  GridConstraint constraint_ = GridConstraint::Free;
  int constraintCount_ = 1;
};

// One child after the other, from the left or from the top. They keep their size, or take the width of their
// PreferredSize.
class LineLayout final : public Layout {
 public:
  bool Vertical() const { return isVertical_; }
  void SetVertical(bool vertical) { isVertical_ = vertical; }
  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing) { spacing_ = spacing; }
  // The children stand together in the middle of the room inside the padding, along the line and across it.
  bool Centred() const { return isCentred_; }
  void SetCentred(bool centred) { isCentred_ = centred; }

  void Members(MemberList& list) override;

 protected:
  void Arrange(const std::vector<UiRect*>& children, Vector2 size) override;

 private:
  bool isVertical_ = false, isCentred_ = false;
  float spacing_ = 0;
};

class PreferredSize final : public Component {
 public:
  float Width() const { return width_; }
  void SetWidth(float width) { width_ = width; }
  void Members(MemberList& list) override;

 private:
  float width_ = 100;
};

}  // namespace engine

// UiRect: the transform of an interface object. It is a rectangle that hangs on its parent's rectangle by
// anchors.
//
// Size = (AnchorHigh - AnchorLow) x the parent's size + ExtraSize. The pivot lies at the parent's point
// AnchorLow + (AnchorHigh - AnchorLow) x Pivot, moved by Offset. All of it is computed when it is read, so it
// is always right.
#pragma once

#include <optional>

#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Camera;
class Canvas;

// Along the edges of a rectangle, in whole units.
struct Edges {
  int left = 0, right = 0, top = 0, bottom = 0;

  bool operator==(const Edges&) const = default;
  void Members(MemberList& list);
};

class UiRect final : public Transform {
 public:
  // The rectangle of an object; none when it has a plain transform.
  static UiRect* Of(const SceneObject& object) { return dynamic_cast<UiRect*>(&object.Transform()); }

  // Fractions of the parent's rectangle; values outside 0..1 are allowed. Writing them keeps ExtraSize and
  // Offset.
  Vector2 AnchorLow() const { return anchorLow_; }
  void SetAnchorLow(Vector2 anchor) { Change(anchorLow_, anchor); }
  Vector2 AnchorHigh() const { return anchorHigh_; }
  void SetAnchorHigh(Vector2 anchor) { Change(anchorHigh_, anchor); }
  // Both at one point: the rectangle does not stretch.
  void SetAnchor(Vector2 anchor) { SetAnchorLow(anchor), SetAnchorHigh(anchor); }
  // The same for one that stays where it is, and will follow another point of its parent.
  void HangOn(Vector2 anchor);
  // Fraction of the own rectangle. A new size grows away from it.
  Vector2 Pivot() const { return pivot_; }
  void SetPivot(Vector2 pivot) { Change(pivot_, pivot); }
  // The own size beyond the anchors.
  Vector2 ExtraSize() const { return extraSize_; }
  void SetExtraSize(Vector2 size) { Change(extraSize_, size); }
  // From the anchor point to the pivot.
  Vector3 Offset() const { return offset_; }
  void SetOffset(Vector3 offset) { Change(offset_, offset); }

  // The lower left and the upper right corner, from their anchors.
  Vector2 MarginLow() const;
  void SetMarginLow(Vector2 margin);
  Vector2 MarginHigh() const;
  void SetMarginHigh(Vector2 margin);

  // The true size. Setting one changes ExtraSize.
  Vector2 Size() const;
  float Width() const { return Size().x; }
  void SetWidth(float width);
  float Height() const { return Size().y; }
  void SetHeight(float height);
  // The rectangle in its own space, where the pivot is the origin.
  Rect Area() const;

  // A screen point in the rectangle's own space. Without a camera, world units are screen pixels.
  Vector2 FromScreen(Vector2 point, const Ref<Camera>& camera) const;
  // Where a line of sight meets the rectangle's plane, in its own space. None when it never does, and when
  // the rectangle has a scale of 0.
  std::optional<Vector2> Meet(const Ray& ray) const;

  // Counted from the parent's pivot; writing it changes Offset, and the reverse.
  Vector3 LocalPosition() const override;
  void SetLocalPosition(Vector3 position) override;

  void Members(MemberList& list) override;

 protected:
  void TakePose(const Transform& other) override;

 private:
  friend class Canvas;
  // Of the parent's rectangle; of size 0 when the parent has none.
  Rect ParentArea() const;
  // Only true changes reach everything below.
  template <class T>
  void Change(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Changed();
  }

  Vector2 anchorLow_{0.5f}, anchorHigh_{0.5f}, pivot_{0.5f}, extraSize_{100};
  Vector3 offset_;
  Ref<Canvas> canvas_;  // the one on this object, which tells the size
};

// The line of sight through a point of the screen. Without a camera, world units are screen pixels.
Ray SightLine(Vector2 point, const Camera* camera);

}  // namespace engine

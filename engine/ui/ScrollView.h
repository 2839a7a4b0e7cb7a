// A window onto content that is larger than it. The player drags the content; released, it glides to rest and
// springs back inside its ends, also when idle after code has moved it out. Switched off, it never touches
// its content.
#pragma once

#include <optional>

#include "engine/ui/Pointers.h"

namespace engine {

class UiRect;

class ScrollView final : public Component,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler,
                         public WheelHandler {
 public:
  const Ref<UiRect>& Content() const { return content_; }
  void SetContent(const Ref<UiRect>& content) { content_ = content; }
  // The window; none is the own rectangle.
  const Ref<UiRect>& Viewport() const { return viewport_; }
  void SetViewport(const Ref<UiRect>& viewport) { viewport_ = viewport; }
  // The ways in which it can be moved.
  bool Horizontal() const { return isHorizontal_; }
  void SetHorizontal(bool horizontal) { isHorizontal_ = horizontal; }
  bool Vertical() const { return isVertical_; }
  void SetVertical(bool vertical) { isVertical_ = vertical; }
  // Off: the content stops at its ends.
  bool Elastic() const { return isElastic_; }
  void SetElastic(bool elastic) { isElastic_ = elastic; }

  // Of the content, in units a second. 0 stops it.
  Vector2 Velocity() const { return velocity_; }
  void SetVelocity(Vector2 velocity);
  // How far it is scrolled: 0 shows the left or lower end, 1 the right or upper one.
  float PartX() const { return Part(0); }
  void SetPartX(float part) { SetPart(0, part); }
  float PartY() const { return Part(1); }
  void SetPartY(float part) { SetPart(1, part); }

  // Items of the list may hand their own events on. An end or a drag without a beginning does nothing.
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  // Inside its ends.
  void OnWheel(float notches) override;

  void Members(MemberList& list) override;
  void OnLateFrame() override;
  void OnDeactivated() override;

 private:
  // All in the space of the window.
  struct Frame {
    Rect window, content;
    Vector2 place;  // of the content's pivot
    // How much longer the content is than the window.
    float Hidden(int axis) const;
  };
  UiRect& Window() const;
  Frame Measure() const;
  // The way back inside the ends.
  Vector2 Overhang(const Frame& frame) const;
  void MoveBy(Vector2 way);
  void TakeSpeed(Vector2 place);
  float Glide(int axis, float back, float delta);
  Vector2 PointAt(const PointerEvent& event) const;
  float Part(int axis) const;
  void SetPart(int axis, float part);

  Ref<UiRect> content_, viewport_;
  bool isHorizontal_ = true, isVertical_ = true, isElastic_ = true;
  Vector2 velocity_{0};
  Vector2 turned_{0};  // what the wheel has still to move

  struct Drag {
    int finger;
    bool isTouch;  // of a finger that is really down
    Vector2 grip;  // from the content's pivot to the finger
    Vector2 last;  // the pivot in the last frame
  };
  std::optional<Drag> drag_;
};

}  // namespace engine

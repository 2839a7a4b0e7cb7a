// Pointer events: what fingers do to interface objects. A component takes part by implementing one or more of
// the small interfaces below, or without a class, by PointerHooks.
//
// An event goes to the nearest object, from the one that was hit upwards, that has a handler of its kind;
// there, every such handler gets it. For each finger by itself, this is the order:
//
//   1. Press: Down. Its receiver (without one, the nearest object with Click) is the press target. The
//      nearest objects with Click and with a drag handler are remembered as click target and drag target.
//      Lists that glide there stop, and whoever stops a fast one clicks nothing.
//   2. Travel beyond the threshold: BeginDrag to the drag target. If the press target is another object, it
//      gets Up now and no click will follow: scrolling a list by its buttons selects nothing.
//   3. Dragging: at most one Drag a frame, the first in the frame of BeginDrag, the last where the finger
//      lifts. All drag events stay with the drag target, whatever appears above it.
//   4. Release: Up to the press target; Click, if the release hits the click target; EndDrag. A finger that
//      has not travelled hits it, too, when it has rolled off or the target has moved away. The click comes
//      even after a drag when press and drag target are one object: such objects refuse it by the state that
//      EndDrag clears.
//
// A target that is switched off or destroyed by then gets nothing more.
//
// The mouse wheel, or two fingers on a touchpad, turn what the pointer lies over, while nothing is pressed.
#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// In pixels from the lower left of the screen.
struct PointerEvent {
  int finger = 0;
  Vector2 position;
  Vector2 move;  // since the last frame
};

struct PointerDownHandler {
  virtual ~PointerDownHandler() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct PointerUpHandler {
  virtual ~PointerUpHandler() = default;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct PointerClickHandler {
  virtual ~PointerClickHandler() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct BeginDragHandler {
  virtual ~BeginDragHandler() = default;
  virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
struct DragHandler {
  virtual ~DragHandler() = default;
  virtual void OnDrag(const PointerEvent& event) = 0;
};
struct EndDragHandler {
  virtual ~EndDragHandler() = default;
  virtual void OnEndDrag(const PointerEvent& event) = 0;
};
struct WheelHandler {
  virtual ~WheelHandler() = default;
  // In notches or parts of one, away from the player.
  virtual void OnWheel(float notches) = 0;
};

enum class PointerKind { Down, Up, Click, BeginDrag, Drag, EndDrag };
BOOST_DESCRIBE_ENUM(PointerKind, Down, Up, Click, BeginDrag, Drag, EndDrag)

struct PointerHook {
  PointerKind kind = PointerKind::Click;
  Event<PointerEvent> calls;

  void Members(MemberList& list);
};

// Handlers without a class of their own, from templates and from code.
class PointerHooks final : public Component {
 public:
  std::vector<PointerHook>& Hooks() { return hooks_; }
  const std::vector<PointerHook>& Hooks() const { return hooks_; }
  void Add(PointerKind kind, Callback<PointerEvent> function);

  void Members(MemberList& list) override;

 private:
  std::vector<PointerHook> hooks_;
};

class Pointers {
 public:
  // The whole event system. Switched off, it lets go of what is pressed: Up and EndDrag come, Click does not.
  static bool Enabled();
  static void SetEnabled(bool enabled);
  // In whole pixels.
  static int DragThreshold();
  static void SetDragThreshold(int pixels);

  // Whether any touchable element lies there, or a finger that has to rest.
  static bool IsOver(Vector2 point);
  static bool IsFingerOver(int finger);
  // The object whose element a finger would meet there: the first in reverse drawing order.
  static Ref<SceneObject> Hit(Vector2 point);

  // To be called where a click brings something else under the fingers. Children tap on until they see it: in
  // the places where they tap, nothing feels them before they have stopped for a moment. Drags count. Who
  // still taps after seconds means what has come, and is heard again.
  static void LetFingerRest();
  // The same where it may come by itself. Whoever taps about can land anywhere on it, and cannot mean it
  // before having seen it: at first it feels no tap. Whoever has clicked or waited for it is heard at once.
  static void LetPlayerLook();
  // The same where the next tap would take something for good: slow fingers have to stop, too, however long
  // they tap on.
  static void LetFingerStop();
  // Whether it has still to rest there.
  static bool TapsOn(Vector2 point);

  // For the frame: sends what the input's touches make of it.
  static void Update();
};

}  // namespace engine

// Gestures: what fingers do on the whole screen, over the interface too. Who wants the scene only asks
// Pointers::IsOver. Switched off, the component is silent.
//
// A gesture begins only while exactly its number of fingers is down, and ends when that number changes. It
// shuts out nothing else: one fast movement gives a drag and a swipe. Up to half a centimetre of travel a
// touch is a tap, beyond it a drag; a swipe covers a centimetre within the last 0.3 seconds before the finger
// lifts.
#pragma once

#include <boost/describe/enum.hpp>
#include <deque>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

namespace engine {

enum class GesturePhase { Started = 1, Updated = 2, Ended = 3 };
BOOST_DESCRIBE_ENUM(GesturePhase, Started, Updated, Ended)
enum class SwipeDirection { Right = 1, Left = 2, Up = 4, Down = 8 };
BOOST_DESCRIBE_ENUM(SwipeDirection, Right, Left, Up, Down)

// All in pixels from the lower left. The position of two fingers is their middle.
struct FingerGesture {
  Vector2 position;
};
struct DragGesture {
  GesturePhase phase = GesturePhase::Started;
  Vector2 position;
  Vector2 move;  // since the last report; the first one covers the way since the finger landed
  Vector2 totalMove;

  // Where the finger landed. A quick one is far from there when its drag begins.
  Vector2 Start() const { return position - totalMove; }
};
struct PinchGesture {
  GesturePhase phase = GesturePhase::Started;
  Vector2 position;
  float change = 0;  // since the last report, positive when the fingers move apart
};
struct TwistGesture {
  GesturePhase phase = GesturePhase::Started;
  Vector2 position;
  float change = 0;  // since the last report, in degrees, positive against the clock
};
struct SwipeGesture {
  Vector2 position;
  SwipeDirection direction = SwipeDirection::Right;
};

class Gestures final : public Component {
 public:
  // FingerDown comes before all that it begins, FingerUp after all that it ends.
  Event<FingerGesture>& FingerDown() { return fingerDown_; }
  Event<FingerGesture>& FingerUp() { return fingerUp_; }
  Event<FingerGesture>& Tap() { return tap_; }  // where the finger landed
  Event<DragGesture>& Drag() { return drag_; }
  Event<DragGesture>& TwoFingerDrag() { return twoFingerDrag_; }
  Event<PinchGesture>& Pinch() { return pinch_; }
  Event<TwistGesture>& Twist() { return twist_; }
  Event<SwipeGesture>& Swipe() { return swipe_; }

  void Members(MemberList& list) override;
  void OnActivated() override;
  void OnDeactivated() override;

  // For the frame: every component that is on looks at the input's touches.
  static void UpdateAll();

 private:
  struct Place {
    double time;
    Vector2 position;
  };

  void Follow();
  void Begin(const std::vector<Touch>& touches);
  void Move(const std::vector<Touch>& touches);
  void Finish();
  void LiftLast();
  template <class Record>
  void Report(const Event<Record>& event, const Record& record) {
    if (IsOn()) event.Raise(record);
  }

  Event<FingerGesture> fingerDown_, fingerUp_, tap_;
  Event<DragGesture> drag_, twoFingerDrag_;
  Event<PinchGesture> pinch_;
  Event<TwistGesture> twist_;
  Event<SwipeGesture> swipe_;

  // Since the number of fingers changed last.
  std::vector<int> fingers_;
  bool mayTap_ = false, isDragging_ = false, isPinching_ = false, isTwisting_ = false;
  Vector2 start_{0}, position_{0}, reported_{0};  // of one finger, or the middle of two
  Vector2 span_{0};                               // from the first finger to the second
  float pinched_ = 0, twisted_ = 0;               // not reported yet
  std::deque<Place> way_;                         // of the last moments
};

}  // namespace engine

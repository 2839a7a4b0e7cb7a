#include "engine/ui/Gestures.h"

#include "engine/core/Enum.h"
#include "engine/scene/Time.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// 254 pixels an inch are 100 a centimetre.
class GesturesTest : public PlayTest {
 protected:
  GesturesTest() {
    Screen::Simulate(1024, 768, {}, 254);
    gestures = SceneObject::Create("gestures")->Add<Gestures>();
    const auto hear = [this](auto& event, const std::string& name) {
      event.Add(Callback<FingerGesture>([this, name](const FingerGesture&) { trace.push_back(name); }));
    };
    hear(gestures->FingerDown(), "down");
    hear(gestures->FingerUp(), "up");
    hear(gestures->Tap(), "tap");
    for (const bool isDouble : {false, true}) {
      (isDouble ? gestures->TwoFingerDrag() : gestures->Drag())
          .Add(Callback<DragGesture>([this, isDouble](const DragGesture& drag) {
            trace.push_back((isDouble ? "double drag " : "drag ") + EnumName(drag.phase));
            moved = drag.phase == GesturePhase::Started ? drag.move : moved + drag.move;
            last = drag;
          }));
    }
    gestures->Pinch().Add(Callback<PinchGesture>([this](const PinchGesture& pinch) {
      trace.push_back("pinch " + EnumName(pinch.phase));
      pinched += pinch.change;
    }));
    gestures->Twist().Add(Callback<TwistGesture>([this](const TwistGesture& twist) {
      trace.push_back("twist " + EnumName(twist.phase));
      twisted += twist.change;
    }));
    gestures->Swipe().Add(Callback<SwipeGesture>(
        [this](const SwipeGesture& swipe) { trace.push_back("swipe " + EnumName(swipe.direction)); }));
  }
  std::vector<std::string> Take() { return std::exchange(trace, {}); }

  Ref<Gestures> gestures;
  std::vector<std::string> trace;
  Vector2 moved{0};
  DragGesture last;
  float pinched = 0, twisted = 0;
};

TEST_F(GesturesTest, ATapTravelsUpToHalfACentimetre) {
  gestures->Tap().Add(Callback<FingerGesture>(
      [](const FingerGesture& tap) { EXPECT_EQ(tap.position, Vector2(300)) << "it means where it landed"; }));
  Play::Press({300, 300});
  Play::Move({349, 300});
  Play::Release({340, 300});
  EXPECT_THAT(Take(), ElementsAre("down", "tap", "up"));
  Play::Press({300, 300});
  Play::Move({351, 300});
  Frames(20);
  Play::Move({351, 310});
  Frames(20);
  Play::Release({351, 310});
  EXPECT_THAT(Take(), ElementsAre("down", "drag Started", "drag Updated", "drag Ended", "up"));
  EXPECT_EQ(moved, Vector2(51, 10)) << "the moves add up";
  EXPECT_EQ(last.totalMove, Vector2(51, 10));
  EXPECT_EQ(last.position, Vector2(351, 310));
  EXPECT_EQ(last.Start(), Vector2(300, 300));
}

TEST_F(GesturesTest, AFastMovementIsADragAndASwipe) {
  struct {
    Vector2 way;
    const char* swipe;
  } const cases[] = {{{150, 40}, "swipe Right"},
                     {{-150, 40}, "swipe Left"},
                     {{40, 150}, "swipe Up"},
                     {{40, -150}, "swipe Down"}};
  for (const auto& test : cases) {
    Play::Press({400, 400});
    Frames(60);
    Play::Move(Vector2(400, 400) + test.way * 0.5f);
    Play::Release(Vector2(400, 400) + test.way);
    EXPECT_THAT(Take(), ElementsAre("down", "drag Started", "drag Updated", "drag Ended", test.swipe, "up"));
  }
  // While the game is busy.
  Play::Press({400, 400});
  Time::Skip(0.4);
  Play::Release({550, 400});
  EXPECT_THAT(Take(), testing::Contains("swipe Right"));
  // The same way, but slowly: a centimetre takes more than 0.3 seconds.
  Play::Press({400, 400});
  for (int i = 1; i <= 30; ++i) Play::Move({400 + i * 5, 400});
  Play::Release({550, 400});
  EXPECT_THAT(Take(), testing::Not(testing::Contains("swipe Right")));
}

TEST_F(GesturesTest, AGestureEndsWithItsNumberOfFingers) {
  const auto step = [this](const std::vector<Touch>& touches) {
    Input::Simulate(touches);
    Frames(1);
    return Take();
  };
  using enum TouchPhase;
  EXPECT_THAT(step({{0, {400, 400}, Began}}), ElementsAre("down"));
  EXPECT_THAT(step({{0, {460, 400}, Moved}}), ElementsAre("drag Started"));
  EXPECT_THAT(step({{1, {600, 400}, Began}}), ElementsAre("drag Ended", "down"));
  EXPECT_THAT(step({{0, {360, 400}, Moved}, {1, {700, 400}, Moved}}), ElementsAre("pinch Started"));
  EXPECT_FLOAT_EQ(pinched, 200);
  EXPECT_THAT(step({{0, {530, 230}, Moved}, {1, {530, 570}, Moved}}), ElementsAre("twist Started"));
  EXPECT_NEAR(twisted, 90, 0.01f) << "against the clock";
  EXPECT_THAT(step({{0, {530, 290}, Moved}, {1, {530, 630}, Moved}}), ElementsAre("double drag Started"));
  EXPECT_EQ(last.position, Vector2(530, 460)) << "the middle";
  EXPECT_THAT(step({{1, {530, 630}, Ended}}),
              ElementsAre("double drag Ended", "pinch Ended", "twist Ended", "up"));
  EXPECT_THAT(step({{0, {530, 330}, Moved}}), IsEmpty()) << "a new drag has its own beginning";
  EXPECT_THAT(step({{0, {530, 350}, Moved}}), ElementsAre("drag Started"));
  // Taken away, the finger makes no tap and no swipe.
  Input::Forget();
  EXPECT_THAT(step({}), ElementsAre("drag Ended"));
}

TEST_F(GesturesTest, SwitchedOffItIsSilent) {
  gestures->SetEnabled(false);
  Play::Tap({300, 300});
  Play::Press({300, 300});
  EXPECT_THAT(Take(), IsEmpty());
  gestures->SetEnabled(true);
  Play::Release({300, 300});
  EXPECT_THAT(Take(), ElementsAre("up")) << "no tap, as it did not see the finger land";
}

}  // namespace
}  // namespace engine

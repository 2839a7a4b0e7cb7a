#include "engine/input/Input.h"

#include <SDL.h>

#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum TouchPhase;

class InputTest : public GameTest {
 protected:
  InputTest() {
    RegisterInputTypes();
    Screen::Open("Test");
    Screen::Simulate(1000, 500);
    Input::Poll();
    Input::Forget();
    Frames(1);
  }
  ~InputTest() override {
    Input::SetMultiTouch(true);
    Input::SetLetterKeys(false);
    Input::SetTyping(false);
  }

  static void Finger(std::uint32_t type, std::int64_t id, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    event.tfinger.y = y;
    Input::TakeEvent(event);
  }
  static void Press(std::uint32_t type, SDL_Keycode code) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = code;
    Input::TakeEvent(event);
  }
  void NextFrame() {
    Input::Poll();
    Frames(1);
  }
};

TEST_F(InputTest, FingersCountInPixelsFromTheLowerLeft) {
  Finger(SDL_FINGERDOWN, 77, 0.25f, 0.2f);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {250, 400}, Began}));
  EXPECT_TRUE(Input::MouseDown() && Input::MouseHeld());
  Finger(SDL_FINGERDOWN, 5, 0.5f, 0.5f);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {250, 400}, Still}, Touch{1, {500, 250}, Began}));
  Finger(SDL_FINGERMOTION, 77, 0.25f, 0.5f);
  Finger(SDL_FINGERUP, 77, 0.3f, 0.5f);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {300, 250}, Ended}, Touch{1, {500, 250}, Still}));
  EXPECT_EQ(Input::PointerPosition(), Vector2(300, 250));
  EXPECT_TRUE(Input::MouseUp());
  NextFrame();
  Finger(SDL_FINGERDOWN, 9, 0, 0);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{1, {500, 250}, Still}, Touch{0, {0, 500}, Began}))
      << "in order of landing, with the lowest free number";
}

TEST_F(InputTest, AFastTapIsNotLost) {
  for (int i = 0; i < 2; ++i) {
    Finger(SDL_FINGERDOWN, 1, 0.5f, 0.5f);
    Finger(SDL_FINGERUP, 1, 0.5f, 0.5f);
    Press(SDL_KEYDOWN, SDLK_AC_BACK);
    Press(SDL_KEYUP, SDLK_AC_BACK);
  }
  for (int i = 0; i < 2; ++i) {
    NextFrame();
    EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {500, 250}, Began}));
    EXPECT_TRUE(Input::KeyDown(Key::Escape) && !Input::KeyUp(Key::Escape));
    NextFrame();
    EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {500, 250}, Ended}));
    EXPECT_TRUE(Input::KeyUp(Key::Escape) && !Input::KeyDown(Key::Escape));
  }
  NextFrame();
  EXPECT_THAT(Input::Touches(), IsEmpty());
}

TEST_F(InputTest, ANarrowWindowHasBarsThatNobodyTouches) {
  Screen::ResizeWindow(600, 900);
  EXPECT_EQ(Screen::Height(), 450);
  Finger(SDL_FINGERDOWN, 1, 0.5f, 0.1f);
  NextFrame();
  EXPECT_THAT(Input::Touches(), IsEmpty());
  Finger(SDL_FINGERUP, 1, 0.5f, 0.1f);
  Finger(SDL_FINGERDOWN, 2, 0.5f, 0.5f);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {300, 225}, Began}));
  EXPECT_EQ(Screen::ToWindow(Screen::FromWindow({0.25f, 0.75f})), Vector2(0.25f, 0.75f));
}

TEST_F(InputTest, TheLeftMouseButtonIsAFinger) {
  int width = 0, height = 0;
  SDL_Window* const window = SDL_GL_GetCurrentWindow();
  SDL_GetWindowSize(window, &width, &height);
  SDL_Event event{};
  event.type = SDL_MOUSEMOTION;
  event.motion.windowID = SDL_GetWindowID(window);
  event.motion.x = width / 2;
  event.motion.y = height - 1;
  Input::TakeEvent(event);
  NextFrame();
  EXPECT_EQ(Input::PointerPosition(), Vector2(500, 0));
  EXPECT_THAT(Input::Touches(), IsEmpty());

  event = {};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.windowID = SDL_GetWindowID(window);
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = width / 2;
  event.button.y = height - 1;
  Input::TakeEvent(event);
  event.button.which = SDL_TOUCH_MOUSEID;
  Input::TakeEvent(event);
  event.button.which = 0;
  event.button.button = SDL_BUTTON_RIGHT;
  Input::TakeEvent(event);
  NextFrame();
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {500, 0}, Began})) << "touches come once";
  EXPECT_TRUE(Input::MouseDown(MouseButton::Right));
  EXPECT_FALSE(Input::MouseDown(MouseButton::Middle));
}

TEST_F(InputTest, TwoFingersOnATouchpadAreAWheel) {
  for (const auto& [x, y, expected] :
       {std::tuple(0.0f, -1.0f, -1.0f), {0.1f, 0.5f, 0.5f}, {2.0f, 1.0f, -2.0f}}) {
    SDL_Event event{};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.preciseX = x;
    event.wheel.preciseY = y;
    Input::TakeEvent(event);
    NextFrame();
    EXPECT_EQ(Input::Wheel(), expected) << "to the right is onward, as down is";
  }
}

TEST_F(InputTest, OnlyTheFirstFingerCounts) {
  Input::Simulate({{0, {1, 1}, Began}, {1, {2, 2}, Began}});
  Frames(1);
  Input::SetMultiTouch(false);
  Input::Simulate({{2, {3, 3}, Began}});
  Frames(1);
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {1, 1}, Still}));
  Input::SetMultiTouch(true);
  Input::Simulate({{0, {1, 1}, Ended}, {1, {2, 4}, Moved}});
  Frames(2);
  EXPECT_THAT(Input::Touches(), IsEmpty()) << "the others stay out until they lift";
  Input::SetMultiTouch(false);
  Input::Simulate({{3, {5, 5}, Began}});
  Frames(1);
  EXPECT_EQ(Input::Touches().size(), 1u) << "a new finger may come all the same";
}

// A child holds the phone by its edge, or lays the hand down beside the finger that plays.
TEST_F(InputTest, AHandThatRestsOnTheGlassIsNoFinger) {
  for (const bool multiTouch : {false, true}) {
    Input::SetMultiTouch(multiTouch);
    const auto landBeside = [&](Vector2 to, double time) {
      Input::Simulate({{0, {10, 10}, Began}});
      Frames(1);
      Input::Simulate({{0, to, Moved}});
      RunFor(time);
      Input::Simulate({{1, {500, 200}, Began}});
      Frames(1);
      const auto touches = Input::Touches();
      Input::Simulate({{0, to, Ended}, {1, {500, 200}, Ended}});
      Frames(2);
      return touches;
    };
    EXPECT_THAT(landBeside({14, 12}, 1), ElementsAre(Touch{1, {500, 200}, Began}));
    EXPECT_EQ(Input::PointerPosition(), Vector2(500, 200));
    EXPECT_EQ(landBeside({10, 60}, 1).front().finger, 1) << "a thumb that has found its hold";
    EXPECT_EQ(landBeside({10, 10}, 0.3).front().finger, 0) << "a slow tap";
    EXPECT_EQ(landBeside({100, 10}, 1).front().finger, 0) << "a drag that has come to a halt";
  }
}

// The other one lands before it lifts, in a frame that lasts longer than any tap.
TEST_F(InputTest, ATapInASlowFrameIsNoHand) {
  Input::SetMultiTouch(false);
  Input::Simulate({{0, {300, 200}, Began}});
  Frames(1);
  Time::Skip(1);
  Input::Simulate({{1, {600, 200}, Began}, {0, {300, 200}, Ended}});
  Frames(1);
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {300, 200}, Ended}));
}

TEST_F(InputTest, WhoeverOnlyHoldsThePhoneIsAtRest) {
  Input::Simulate({{0, {10, 10}, Began}});
  Frames(1);
  EXPECT_FALSE(Input::HandsRest());
  RunFor(1);
  EXPECT_TRUE(Input::HandsRest());
  Input::Simulate({{0, {300, 200}, Moved}});
  RunFor(1);
  EXPECT_FALSE(Input::HandsRest()) << "it has come to a halt with what it drags";
}

TEST_F(InputTest, ASlowPinchHasTwoFingers) {
  Input::SetMultiTouch(true);
  Input::Simulate({{0, {300, 200}, Began}});
  RunFor(1);
  Input::Simulate({{1, {400, 200}, Began}});
  Frames(1);
  EXPECT_EQ(Input::Touches().size(), 2u) << "the thumb may lie still while the other one moves";
  Input::Simulate({{0, {270, 200}, Moved}, {1, {430, 200}, Moved}});
  Frames(1);
  EXPECT_THAT(Input::Touches(), ElementsAre(Touch{0, {270, 200}, Moved}, Touch{1, {430, 200}, Moved}));
}

TEST_F(InputTest, ThumbsThatTakeTurnsBothCount) {
  Input::SetMultiTouch(false);
  Finger(SDL_FINGERDOWN, 1, 0.1f, 0.5f);
  NextFrame();
  // One lifts and the other one taps between two frames.
  Finger(SDL_FINGERUP, 1, 0.1f, 0.5f);
  Finger(SDL_FINGERDOWN, 2, 0.9f, 0.5f);
  Finger(SDL_FINGERUP, 2, 0.9f, 0.5f);
  for (const Touch& expected :
       {Touch{0, {100, 250}, Ended}, Touch{0, {900, 250}, Began}, Touch{0, {900, 250}, Ended}}) {
    NextFrame();
    EXPECT_THAT(Input::Touches(), ElementsAre(expected));
    EXPECT_EQ(Input::MouseUp(), expected.phase == Ended);
  }
}

TEST_F(InputTest, LetterKeysAreSilentUntilSwitchedOn) {
  Input::Simulate({}, {Key::K, Key::Digit3});
  Frames(1);
  EXPECT_FALSE(Input::KeyDown(Key::K));
  EXPECT_TRUE(Input::KeyDown(Key::Digit3));
  Input::SetLetterKeys(true);
  EXPECT_TRUE(Input::KeyDown(Key::K));
}

class Listener : public Component {
 public:
  void OnFocus(bool has) override { heard.push_back(has ? "focus" : "no focus"); }
  void OnPause(bool is) override { heard.push_back(is ? "pause" : "resume"); }
  std::vector<std::string> heard;
};

TEST_F(InputTest, TheWindowIsHeardBetweenFrames) {
  auto listener = SceneObject::Create("listener")->Add<Listener>();
  Input::Simulate({{0, {1, 1}, Began}});
  Frames(1);
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  for (const auto kind : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED}) {
    event.window.event = static_cast<std::uint8_t>(kind);
    SDL_PushEvent(&event);
  }
  Input::Poll();
  EXPECT_THAT(listener->heard, ElementsAre("no focus", "pause"));
  EXPECT_THAT(Input::Touches(), IsEmpty());
  event.window.event = SDL_WINDOWEVENT_RESTORED;
  SDL_PushEvent(&event);
  event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
  event.window.data1 = 640;
  event.window.data2 = 360;
  SDL_PushEvent(&event);
  Input::Poll();
  EXPECT_THAT(listener->heard, ElementsAre("no focus", "pause", "resume"));
  EXPECT_EQ(Screen::Width(), 640);
  EXPECT_EQ(Screen::Height(), 360);

  event.type = SDL_QUIT;
  SDL_PushEvent(&event);
  EXPECT_FALSE(FrameLoop::Quitting());
  Input::Poll();
  EXPECT_TRUE(FrameLoop::Quitting());
}

// The system sends texts, and shows its keyboard, only while it is told to.
TEST_F(InputTest, TheSystemHearsWhenSomebodyTypes) {
  for (const bool isTyping : {false, true, false}) {
    Input::SetTyping(isTyping);
    EXPECT_EQ(SDL_IsTextInputActive(), isTyping ? SDL_TRUE : SDL_FALSE);
  }
}

// Some input methods hand a word over only behind the key that ends it, or once somebody types again.
TEST_F(InputTest, AnOpenWordIsTypedOnceAndInItsPlace) {
  const auto send = [](std::uint32_t type, const char* text) {
    SDL_Event event{};
    event.type = type;
    SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, sizeof event.text.text);
    Input::TakeEvent(event);
  };
  Input::SetTyping(true);
  for (const auto& [key, text, typed] :
       {std::tuple(SDLK_RETURN, "", "Ánh\n"), {SDLK_SPACE, " ", "Ánh "}, {SDLK_PERIOD, ".", "Ánh."}}) {
    send(SDL_TEXTEDITING, "Ánh");
    Press(SDL_KEYDOWN, SDLK_LSHIFT);
    NextFrame();
    EXPECT_EQ(Input::Unfinished(), "Ánh");
    EXPECT_EQ(Input::Typed(), "");
    Press(SDL_KEYDOWN, key);
    if (*text) send(SDL_TEXTINPUT, text);
    send(SDL_TEXTEDITING, "");
    send(SDL_TEXTINPUT, "Ánh");
    NextFrame();
    EXPECT_EQ(Input::Typed(), typed);
    EXPECT_EQ(Input::Unfinished(), "");
  }

  send(SDL_TEXTEDITING, "글");
  NextFrame();
  Input::SetTyping(false);
  Input::SetTyping(true);
  EXPECT_EQ(Input::Unfinished(), "");
  send(SDL_TEXTINPUT, "글");
  NextFrame();
  EXPECT_EQ(Input::Typed(), "") << "whoever typed before has it";
  send(SDL_TEXTINPUT, "글");
  NextFrame();
  EXPECT_EQ(Input::Typed(), "글");
}

}  // namespace
}  // namespace engine

// What the player's fingers, mouse and keys do. The devices are sampled once at the start of a frame; until
// the next one nothing here changes.
//
// Points are pixels from the lower left corner of the screen. A fast tap is never lost: a finger or key that
// goes down and up between two frames is down in the first and goes up in the second.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/core/Math.h"

union SDL_Event;

namespace engine {

enum class TouchPhase { Began, Moved, Still, Ended };
BOOST_DESCRIBE_ENUM(TouchPhase, Began, Moved, Still, Ended)

struct Touch {
  // Small numbers, each the lowest that was free when the finger landed.
  int finger = 0;
  Vector2 position;
  TouchPhase phase = TouchPhase::Began;

  bool operator==(const Touch&) const = default;
};

enum class MouseButton { Left, Right, Middle };
BOOST_DESCRIBE_ENUM(MouseButton, Left, Right, Middle)

// Escape is also the phone's back key.
BOOST_DEFINE_ENUM_CLASS(Key, Escape, Return, Space, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End,
                        Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, A, B,
                        C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z)

class Input {
 public:
  // In order of landing. The left mouse button is a finger. One that is gone without having ended was taken
  // away, as when the player left the program: what it had begun must not count.
  static const std::vector<Touch>& Touches();
  // All that this frame hears of has come since then, by the real clock. After a slow frame that is long ago:
  // who asks how soon after something a tap came has to ask by this.
  static double Since();
  // It has lain where it is for longer than a tap takes, though it may roll.
  static bool LiesStill(int finger);
  // So far, in pixels: half a centimetre. A tap travels no further.
  static float TapWay();
  // Nobody does anything: no finger is down but a hand that only lies there.
  static bool HandsRest();

  // Of the mouse or the first finger.
  static Vector2 PointerPosition();
  // The first finger is the left button.
  static bool MouseDown(MouseButton button = MouseButton::Left);
  static bool MouseUp(MouseButton button = MouseButton::Left);
  static bool MouseHeld(MouseButton button = MouseButton::Left);
  static Vector2 MouseMove();
  // In notches, away from the player.
  static float Wheel();

  static bool KeyDown(Key key);
  static bool KeyUp(Key key);

  // Off: only the first finger counts, for pointer events and gestures too. A hand that lies still on the
  // glass is none: once another finger lands, it counts no more until it lifts. Where all count, only one at
  // the side of the phone is a hand.
  static bool MultiTouch();
  static void SetMultiTouch(bool multiTouch);
  // Letter keys are developers' short cuts, silent until this is on. Typing into texts is not concerned.
  static void SetLetterKeys(bool letterKeys);

  // What was typed in this frame, while somebody takes it: characters, "\b" for one that is taken back, "\n"
  // for Return, "\x1b" for Escape. On phones the keyboard shows.
  static const std::string& Typed();
  // A word that an input method still works on, as in Korean, Japanese and Chinese. Once it is ready it is
  // typed.
  static const std::string& Unfinished();
  static void SetTyping(bool isTyping);
  // Where on the screen the text stands: an input method shows beside it what there is to choose from.
  static void SetTypingPlace(const Rect& place);
  // It lies before the player at all times, and covers nothing of the screen.
  static bool HasKeyboard();

  // For tests; all of it takes the same way as what the devices report. Fingers that are not mentioned stay
  // as they are. Each key goes down in the next frame and up in the one after it.
  static void Simulate(const std::vector<Touch>& touches, const std::vector<Key>& keys = {});
  static void SimulateTyping(const std::string& text);
  static void SimulateUnfinished(const std::string& text);
  static void SimulateWheel(Vector2 pointer, float notches);
  // One of the reports that Poll() takes. Through SDL's own queue a program cannot send all of them.
  static void TakeEvent(const SDL_Event& event);

  // To be called between frames: takes what the devices report, tells about size, focus and pause, and ends
  // the game when its window is closed. While the game is paused it waits a little for something to happen.
  static void Poll();
  // No finger and no key is down any more, and none of them counts as lifted.
  static void Forget();
  // For what lies over the whole game: gives all touches, and nobody else gets them, or any key, in this
  // frame. These fingers stay hidden from the game until they lift.
  static std::vector<Touch> TakeAll();
};

// Hangs the sampling into the frame.
void RegisterInputTypes();

}  // namespace engine

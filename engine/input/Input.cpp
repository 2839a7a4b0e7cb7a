#include "engine/input/Input.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/view/Overlay.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

constexpr std::size_t kKeys = static_cast<std::size_t>(Key::Z) + 1, kButtons = 3;
// Devices number their fingers as they like. The mouse is one of them, and tests have their own.
constexpr std::int64_t kMouse = -1, kFirstSimulated = -1000;

// Something that a device reported and no frame has seen yet.
struct Report {
  enum Kind { Finger, Button, Key, PointerMove, Wheel, Text } kind;
  std::int64_t subject = 0;  // finger, button or key
  TouchPhase phase = TouchPhase::Began;
  Vector2 position{0};
  float amount = 0;
  std::string text = {};
};

struct Finger {
  std::int64_t device;
  Touch touch;
  bool counts;    // off while only the first one does, and for a hand that only lies there
  Vector2 place;  // where it lies, though it may roll
  double since;   // it does, in real time
  bool hasMoved = false;
};

// A key or button within one frame.
struct Switch {
  bool isHeld = false, wentDown = false, wentUp = false;

  // A key that is held goes down again and again while it repeats itself.
  void Set(bool down) {
    wentDown = down;
    wentUp = !down && isHeld;
    isHeld = down;
  }
};

struct {
  std::vector<Report> reports;
  std::vector<Finger> fingers;
  std::vector<Touch> touches;
  std::array<Switch, kKeys> keys;
  std::array<Switch, kButtons> buttons;
  std::optional<std::int64_t> first;  // the finger that is the pointer
  Vector2 pointer{0}, pointerMove{0};
  float wheel = 0;
  std::string typed, unfinished;
  std::string late;  // a word that has been typed, but that its input method has yet to hand over
  SDL_Rect typingPlace;
  bool isTyping = false, hasMultiTouch = true, hasLetterKeys = false, isPaused = false;
} input;

Finger* FindFinger(std::int64_t device) {
  const auto found = std::find_if(input.fingers.begin(), input.fingers.end(),
                                  [device](const Finger& finger) { return finger.device == device; });
  return found == input.fingers.end() ? nullptr : &*found;
}

int LowestFreeNumber() {
  int number = 0;
  while (std::any_of(input.fingers.begin(), input.fingers.end(),
                     [&](const Finger& finger) { return finger.touch.finger == number; })) {
    ++number;
  }
  return number;
}

void MovePointer(Vector2 to) {
  input.pointerMove += to - input.pointer;
  input.pointer = to;
}

// The hand that holds the phone by its side, or the ball of the one that plays. But in the middle a finger
// may have come to a halt with what it drags, or wait for the other one of a pinch.
bool Rests(const Finger& finger) {
  constexpr float kThumb = 1.5f;  // centimetres that it reaches in from the side
  if (!Input::LiesStill(finger.touch.finger)) return false;
  const float side = std::min(finger.place.x, static_cast<float>(Screen::Width()) - finger.place.x);
  return side < Screen::Pixels(kThumb) || !(finger.hasMoved || input.hasMultiTouch);
}

void Land(const Report& report) {
  for (Finger& finger : input.fingers) finger.counts = finger.counts && !Rests(finger);
  const bool isFirst =
      std::none_of(input.fingers.begin(), input.fingers.end(), [](auto& f) { return f.counts; });
  const Touch touch{LowestFreeNumber(), report.position, TouchPhase::Began};
  input.fingers.push_back(
      {report.subject, touch, isFirst || input.hasMultiTouch, report.position, Time::Real()});
  if (!isFirst) return;
  input.first = report.subject;
  input.buttons[0].Set(true);
  // A finger jumps, where a mouse moves.
  if (report.subject == kMouse) MovePointer(report.position);
  input.pointer = report.position;
}

// No finger is left that counts, but one was until this frame: the pointer cannot go up and down in one.
bool IsLastLifting() {
  bool isLifting = false;
  for (const Finger& finger : input.fingers) {
    if (!finger.counts) continue;
    if (finger.touch.phase != TouchPhase::Ended) return false;
    isLifting = true;
  }
  return isLifting;
}

// False when the report has to wait for the next frame, because a finger has just landed or lifted.
bool TakeFinger(const Report& report) {
  Finger* finger = FindFinger(report.subject);
  if (!finger) {
    const bool isInBar = report.position.y < 0 || report.position.y > static_cast<float>(Screen::Height());
    if (report.phase != TouchPhase::Began || isInBar) return true;
    if (IsLastLifting()) return false;
    Land(report);
    return true;
  }
  Touch& touch = finger->touch;
  if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended) return false;
  touch.position = report.position;
  if (glm::distance(touch.position, finger->place) > Input::TapWay()) {
    finger->place = touch.position;
    finger->since = Time::Real();
    finger->hasMoved = true;
  }
  if (report.phase == TouchPhase::Ended) {
    touch.phase = TouchPhase::Ended;
  } else if (report.phase == TouchPhase::Moved) {
    touch.phase = TouchPhase::Moved;
  }
  if (input.first != report.subject) return true;
  MovePointer(report.position);
  if (touch.phase == TouchPhase::Ended) input.buttons[0].Set(false);
  return true;
}

bool TakeSwitch(Switch& changed, bool down) {
  if (changed.wentDown || changed.wentUp) return false;
  changed.Set(down);
  return true;
}

bool IsForCursor(Key key) {
  return key >= Key::Left && key <= Key::End && key != Key::Up && key != Key::Down;
}

bool TakeKey(const Report& report) {
  const auto key = static_cast<Key>(report.subject);
  const bool isDown = report.phase == TouchPhase::Began;
  // A key that is typed with does nothing else: the phone's back key only puts the keyboard away.
  if (isDown && input.isTyping && key != Key::Delete && !IsForCursor(key)) {
    if (key == Key::Backspace) input.typed += '\b';
    if (key == Key::Return) input.typed += '\n';
    if (key == Key::Escape) input.typed += '\x1b';
    return true;
  }
  return TakeSwitch(input.keys[static_cast<std::size_t>(report.subject)], isDown);
}

bool Take(const Report& report) {
  switch (report.kind) {
    case Report::Finger:
      return TakeFinger(report);
    case Report::Key:
      return TakeKey(report);
    case Report::Button:
      return TakeSwitch(input.buttons[static_cast<std::size_t>(report.subject)],
                        report.phase == TouchPhase::Began);
    case Report::PointerMove:
      MovePointer(report.position);
      return true;
    case Report::Wheel:
      input.wheel += report.amount;
      return true;
    case Report::Text:
      if (input.isTyping) input.typed += report.text;
      return true;
  }
  return true;
}

void StartFrame() {
  std::erase_if(input.fingers, [](const Finger& finger) { return finger.touch.phase == TouchPhase::Ended; });
  for (Finger& finger : input.fingers) finger.touch.phase = TouchPhase::Still;
  if (input.first && !FindFinger(*input.first)) input.first.reset();
  for (Switch& key : input.keys) key.wentDown = key.wentUp = false;
  for (Switch& button : input.buttons) button.wentDown = button.wentUp = false;
  input.pointerMove = Vector2(0);
  input.wheel = 0;
  input.typed.clear();
}

// Makes this frame's state of what the devices have reported.
void Sample() {
  StartFrame();
  std::vector<Report> reports = std::exchange(input.reports, {});
  std::set<std::pair<int, std::int64_t>> waiting;
  for (Report& report : reports) {
    const std::pair<int, std::int64_t> subject(report.kind, report.subject);
    if (!waiting.contains(subject) && Take(report)) continue;
    waiting.insert(subject);
    input.reports.push_back(std::move(report));
  }
  input.touches.clear();
  for (const Finger& finger : input.fingers) {
    if (finger.counts) input.touches.push_back(finger.touch);
  }
  Overlay::SetPointer(input.pointer, input.buttons[0].isHeld);
}

// ---- The devices

std::optional<Key> KeyOf(SDL_Keycode code) {
  if (code >= SDLK_a && code <= SDLK_z) return static_cast<Key>(static_cast<int>(Key::A) + code - SDLK_a);
  if (code >= SDLK_0 && code <= SDLK_9)
    return static_cast<Key>(static_cast<int>(Key::Digit0) + code - SDLK_0);
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Return;
    case SDLK_SPACE:
      return Key::Space;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    default:
      return std::nullopt;
  }
}

// Nobody waits for the input method any longer.
void CloseWord() {
  if (!input.unfinished.empty()) input.late = std::exchange(input.unfinished, {});
}

// The mouse counts in units of the window, from its upper left corner.
Vector2 MousePoint(std::uint32_t windowId, int x, int y) {
  int width = 0, height = 0;
  if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
  if (width <= 0 || height <= 0) width = Screen::Width(), height = Screen::Height();
  return Screen::FromWindow({static_cast<float>(x) / static_cast<float>(width),
                             static_cast<float>(y + 1) / static_cast<float>(height)});
}

void SetPaused(bool isPaused) {
  if (isPaused == std::exchange(input.isPaused, isPaused)) return;
  // Fingers and keys that are lifted meanwhile are not heard of.
  if (isPaused) Input::Forget();
  FrameLoop::SetPaused(isPaused);
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
      int width = event.data1, height = event.data2;
      if (SDL_Window* window = SDL_GetWindowFromID(event.windowID))
        SDL_GL_GetDrawableSize(window, &width, &height);
      return Screen::ResizeWindow(width, height);
    }
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return FrameLoop::SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return FrameLoop::SetFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      return SetPaused(true);
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
      return SetPaused(false);
    default:
      return;
  }
}

}  // namespace

void Input::TakeEvent(const SDL_Event& event) {
  auto& reports = input.reports;
  switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const Vector2 position = Screen::FromWindow({event.tfinger.x, event.tfinger.y});
      const TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                               : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                            : TouchPhase::Moved;
      reports.push_back({Report::Finger, event.tfinger.fingerId, phase, position});
      return;
    }
    case SDL_MOUSEMOTION: {
      // Touches come as such already.
      if (event.motion.which == SDL_TOUCH_MOUSEID) return;
      const Vector2 position = MousePoint(event.motion.windowID, event.motion.x, event.motion.y);
      if (event.motion.state & SDL_BUTTON_LMASK) {
        reports.push_back({Report::Finger, kMouse, TouchPhase::Moved, position});
      } else {
        reports.push_back({Report::PointerMove, 0, TouchPhase::Moved, position});
      }
      return;
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      if (event.button.which == SDL_TOUCH_MOUSEID) return;
      const TouchPhase phase = event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended;
      const Vector2 position = MousePoint(event.button.windowID, event.button.x, event.button.y);
      if (event.button.button == SDL_BUTTON_LEFT)
        reports.push_back({Report::Finger, kMouse, phase, position});
      if (event.button.button == SDL_BUTTON_RIGHT) reports.push_back({Report::Button, 1, phase});
      if (event.button.button == SDL_BUTTON_MIDDLE) reports.push_back({Report::Button, 2, phase});
      return;
    }
    case SDL_MOUSEWHEEL: {
      // To the right is onward, as down is.
      const float x = event.wheel.preciseX, y = event.wheel.preciseY;
      reports.push_back(
          {Report::Wheel, 0, TouchPhase::Moved, Vector2(0), std::abs(x) > std::abs(y) ? -x : y});
      return;
    }
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      const SDL_Keycode code = event.key.keysym.sym;
      const std::optional<Key> key = KeyOf(code);
      const bool isTypedWith = key || !(code & SDLK_SCANCODE_MASK);
      // An input method lets such a key through only when it is done with its word. But it may hand over the
      // word behind the key.
      if (event.type == SDL_KEYDOWN && isTypedWith) {
        Input::SimulateTyping(input.unfinished);
        CloseWord();
      }
      // Keys that repeat themselves do so for typing only.
      if (!key || (event.key.repeat && !input.isTyping)) return;
      const TouchPhase phase = event.type == SDL_KEYDOWN ? TouchPhase::Began : TouchPhase::Ended;
      reports.push_back({Report::Key, static_cast<std::int64_t>(*key), phase});
      return;
    }
    case SDL_TEXTINPUT:
      if (event.text.text == input.late) return input.late.clear();
      return Input::SimulateTyping(event.text.text);
    case SDL_TEXTEDITING:
      return Input::SimulateUnfinished(event.edit.text);
    case SDL_TEXTEDITING_EXT:
      Input::SimulateUnfinished(event.editExt.text);
      return SDL_free(event.editExt.text);
    case SDL_WINDOWEVENT:
      return TakeWindowEvent(event.window);
    case SDL_APP_DIDENTERBACKGROUND:
      return SetPaused(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return SetPaused(false);
    case SDL_QUIT:
      return FrameLoop::Quit();
    default:
      return;
  }
}

const std::vector<Touch>& Input::Touches() {
  return input.touches;
}
double Input::Since() {
  return Time::FrameReal() - Time::RealDelta();
}
bool Input::LiesStill(int finger) {
  constexpr double kLongestTap = 0.8;
  return std::ranges::any_of(input.fingers, [finger](const Finger& known) {
    return known.touch.finger == finger && Input::Since() - known.since > kLongestTap;
  });
}
float Input::TapWay() {
  return Screen::Pixels(0.5f);
}
bool Input::HandsRest() {
  return std::ranges::none_of(input.fingers,
                              [](const Finger& finger) { return finger.counts && !Rests(finger); });
}
Vector2 Input::PointerPosition() {
  return input.pointer;
}
bool Input::MouseDown(MouseButton button) {
  return input.buttons[static_cast<std::size_t>(button)].wentDown;
}
bool Input::MouseUp(MouseButton button) {
  return input.buttons[static_cast<std::size_t>(button)].wentUp;
}
bool Input::MouseHeld(MouseButton button) {
  return input.buttons[static_cast<std::size_t>(button)].isHeld;
}
Vector2 Input::MouseMove() {
  return input.pointerMove;
}
float Input::Wheel() {
  return input.wheel;
}

bool Input::KeyDown(Key key) {
  return (key < Key::A || input.hasLetterKeys) && input.keys[static_cast<std::size_t>(key)].wentDown;
}
bool Input::KeyUp(Key key) {
  return (key < Key::A || input.hasLetterKeys) && input.keys[static_cast<std::size_t>(key)].wentUp;
}

bool Input::MultiTouch() {
  return input.hasMultiTouch;
}
void Input::SetMultiTouch(bool multiTouch) {
  input.hasMultiTouch = multiTouch;
  if (multiTouch) return;
  for (Finger& finger : input.fingers) finger.counts = finger.counts && finger.device == input.first;
}
void Input::SetLetterKeys(bool letterKeys) {
  input.hasLetterKeys = letterKeys;
}

const std::string& Input::Typed() {
  return input.typed;
}
const std::string& Input::Unfinished() {
  return input.unfinished;
}
void Input::SetTyping(bool isTyping) {
  if (isTyping == std::exchange(input.isTyping, isTyping)) return;
  CloseWord();
  if (isTyping) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
}
void Input::SetTypingPlace(const Rect& place) {
  SDL_Window* window = SDL_GetKeyboardFocus();
  // A phone would move the whole game up.
  if (!window || !HasKeyboard()) return;
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  const Vector2 size(width, height);
  const Vector2 from = Screen::ToWindow({place.Low().x, place.High().y}) * size;
  const Vector2 to = Screen::ToWindow({place.High().x, place.Low().y}) * size;
  const SDL_Rect area{static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x - from.x),
                      static_cast<int>(to.y - from.y)};
  if (SDL_RectEquals(&area, &input.typingPlace)) return;
  input.typingPlace = area;
  SDL_SetTextInputRect(&area);
}
bool Input::HasKeyboard() {
  return !SDL_HasScreenKeyboardSupport();
}

void Input::Simulate(const std::vector<Touch>& touches, const std::vector<Key>& keys) {
  for (const Touch& touch : touches) {
    input.reports.push_back({Report::Finger, kFirstSimulated - touch.finger, touch.phase, touch.position});
  }
  for (const Key key : keys) {
    input.reports.push_back({Report::Key, static_cast<std::int64_t>(key), TouchPhase::Began});
    input.reports.push_back({Report::Key, static_cast<std::int64_t>(key), TouchPhase::Ended});
  }
}

void Input::SimulateTyping(const std::string& text) {
  input.reports.push_back({Report::Text, 0, TouchPhase::Began, Vector2(0), 0, text});
}

void Input::SimulateUnfinished(const std::string& text) {
  if (!input.isTyping) return;
  input.unfinished = text;
  if (!text.empty()) input.late.clear();
}

void Input::SimulateWheel(Vector2 pointer, float notches) {
  input.reports.push_back({Report::PointerMove, 0, TouchPhase::Moved, pointer});
  input.reports.push_back({Report::Wheel, 0, TouchPhase::Moved, Vector2(0), notches});
}

void Input::Poll() {
  if (Screen::IsGone()) return FrameLoop::Quit();
  constexpr int kPausedWait = 100;  // milliseconds
  if (input.isPaused) SDL_WaitEventTimeout(nullptr, kPausedWait);
  SDL_Event event;
  while (SDL_PollEvent(&event)) TakeEvent(event);
}

void Input::Forget() {
  input.reports.clear();
  input.fingers.clear();
  input.touches.clear();
  input.keys = {};
  input.buttons = {};
  input.first.reset();
}

std::vector<Touch> Input::TakeAll() {
  std::vector<Touch> taken;
  for (Finger& finger : input.fingers) {
    taken.push_back(finger.touch);
    finger.counts = false;
  }
  input.touches.clear();
  for (Switch& key : input.keys) key = {};
  for (Switch& button : input.buttons) button = {};
  input.pointerMove = Vector2(0);
  input.wheel = 0;
  input.typed.clear();
  return taken;
}

void RegisterInputTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  FrameLoop::Add(Stage::Input, Sample);
}

}  // namespace engine

// Plays as a child does: fingers and keys that take the same way as those of the devices, and a look at the
// screen. Every call lets the frames pass that it needs. Points are pixels from the lower left of the screen.
#pragma once

#include <filesystem>
#include <memory>

#include "engine/core/Files.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Drawing.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "tests/support/GameTest.h"

namespace engine {

struct Play {
  // The middle of an interface object, as the player sees it.
  static Vector2 PointOf(const SceneObject& object) {
    const Ref<Canvas> canvas = Canvas::Above(object);
    const UiRect* rect = UiRect::Of(object);
    const Vector3 point = object.Transform().ToWorld(rect ? Vector3(rect->Area().Centre(), 0) : Vector3(0));
    return canvas && canvas->Camera() ? Vector2(canvas->Camera()->WorldToScreen(point)) : Vector2(point);
  }

  static void Press(Vector2 point, int finger = 0) { Touch(finger, point, TouchPhase::Began); }
  static void Move(Vector2 point, int finger = 0) { Touch(finger, point, TouchPhase::Moved); }
  static void Release(Vector2 point, int finger = 0) { Touch(finger, point, TouchPhase::Ended); }

  // Held for a tenth of a second, as by real fingers: shorter taps miss what moves or shrinks below them.
  static void Tap(Vector2 point) {
    Press(point);
    for (int i = 0; i < 6; ++i) FrameLoop::Step();
    Release(point);
  }
  static void Tap(const SceneObject& object) { Tap(PointOf(object)); }
  static void Tap(const Ref<SceneObject>& object) { Tap(*object); }

  // The finger rests at the end before it lifts, so that nothing glides on.
  static void Drag(Vector2 from, Vector2 to, int frames = 10) {
    Press(from);
    for (int i = 1; i <= frames; ++i)
      Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
    for (int i = 0; i < 30; ++i) FrameLoop::Step();
    Release(to);
  }

  // Two fingers beside the middle, from one distance to another.
  static void Pinch(Vector2 middle, float from, float to, int frames = 10) {
    const auto place = [&](TouchPhase phase, float distance) {
      const Vector2 half(distance / 2, 0);
      Input::Simulate({{0, middle - half, phase}, {1, middle + half, phase}});
      FrameLoop::Step();
    };
    place(TouchPhase::Began, from);
    for (int i = 1; i <= frames; ++i) {
      place(TouchPhase::Moved, from + (to - from) * static_cast<float>(i) / static_cast<float>(frames));
    }
    place(TouchPhase::Ended, to);
  }

  static void TurnWheel(Vector2 pointer, float notches) {
    Input::SimulateWheel(pointer, notches);
    FrameLoop::Step();
  }

  static void PressKey(Key key) {
    Input::Simulate({}, {key});
    FrameLoop::Step();
    FrameLoop::Step();
  }

  static void Type(const std::string& text) {
    Input::SimulateTyping(text);
    FrameLoop::Step();
  }

  // What the screen shows now. Where frames are not drawn, this draws one.
  static std::shared_ptr<Texture> Picture() {
    if (!Drawing::DrawsFrames()) {
      Drawing::SetFrames(true);
      Drawing::Frame();
      Drawing::SetFrames(false);
    }
    auto picture = std::make_shared<Texture>(Screen::Width(), Screen::Height(), TextureFormat::Rgb24);
    RenderTarget::SetActive(nullptr);
    picture->ReadActive({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
    return picture;
  }
  static void SaveScreen(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    Files::Write(file, Picture()->EncodePng());
  }

 private:
  static void Touch(int finger, Vector2 point, TouchPhase phase) {
    Input::Simulate({{finger, point, phase}});
    FrameLoop::Step();
  }
};

// Tests of what is seen and touched, on a screen of 1024 x 768 pixels, where a canvas unit is a pixel. Frames
// are laid out but not drawn, which is most of their time, until the test asks for a picture.
class PlayTest : public GameTest {
 protected:
  PlayTest() {
    RegisterViewTypes();
    RegisterUiTypes();
    // Opened first, as a screen that opens takes a size of its own.
    Screen::Open("Test");
    Screen::Simulate(1024, 768);
    Drawing::SetFrames(false);
    Input::Forget();
    Input::SetMultiTouch(true);
    Input::SetLetterKeys(false);
    Pointers::SetEnabled(true);
    Pointers::SetDragThreshold(10);
  }
  ~PlayTest() override { Drawing::SetFrames(true); }
};

}  // namespace engine

// The cover page's own widgets.
#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Camera.h"
#include "game/shell/Shell.h"

// Grows and shows another picture while a finger holds it.
class PressFeedback : public Component, public PointerDownHandler, public PointerUpHandler {
 public:
  void OnCreated() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void Members(MemberList& list) override;

  // The picture at rest, from now on.
  void SetPictures(std::shared_ptr<Sprite> rest, std::shared_ptr<Sprite> pressed);

 private:
  void Show(bool isPressed);

  Ref<Image> image_;  // what grows; its own object when none is given
  std::shared_ptr<Sprite> rest_, pressed_;
  Ref<SoundSource> sound_;
  int tween_ = 0;
};

// Pops up and then breathes, so that a child finds the way without a word.
class StartButtonShow : public Component {
 public:
  void OnStarted() override;

 private:
  Routine Show();
};

// Lets each of its children sway in its own time, as confetti in the air does.
class Sway : public Component {
 public:
  void OnStarted() override;
};

// Places the cover page's parts for the width of the screen: the dancers stand free beside the title, the
// picture behind them leaves no gap, and the buttons keep clear of notches.
class CoverStage : public Component {
 public:
  void OnCreated() override { Arrange(); }
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void Arrange();

  Ref<engine::Camera> camera_;
  Ref<SceneObject> left_, right_, title_, picture_, buttons_;
  float width_ = 0;                        // of the floor that is always in sight
  float fieldOfView_ = 0, eyeHeight_ = 0;  // as the scene sets them
  Vector2 screen_{0};
  Rect safeArea_;
};

// Switches the music off and on.
class MusicSwitch : public Component {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Ref<SoundSource> music_;
  std::shared_ptr<Sprite> on_, onPressed_, off_, offPressed_;
};

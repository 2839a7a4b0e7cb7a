// Small things that several screens place on their objects.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Game.h"
#include "studio/screens/SceneSignals.h"
#include "studio/widgets/MivoScoundButton.h"

namespace Game {

// A button that can also start something which the template names.
class GameUINormalButton : public MivoUINormalButton {
 public:
  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  bool handleEvents_ = false;
  Event<> targetEvent_;
};

// Shows after each change of scenes whether the sound is on now.
class GameSoundButton : public MivoScoundButton {
 protected:
  void AddListeners() override;

 private:
  Inject<MivoSceneLoadingFinishSignal> sceneLoadingFinish_{this};
};

// For developers: switches ads between scenes off and on. Nobody else sees it.
class GameShowInterstitialButton : public MivoUINormalButton {
 public:
  void OnClick() override;

 protected:
  void OnRegister() override;

 private:
  void ShowState();
  Ref<Label> nameText_;
};

// Shows one picture after the other on its object's image.
class SpriteAnimation : public Component {
 public:
  // Called when a play has ended by itself.
  Callback<> m_endAction;

  void Play();
  // Back to the first picture.
  void Stop();
  using Component::Stop;

  void OnActivated() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 private:
  Routine Show();

  std::vector<std::shared_ptr<Sprite>> sprites_;
  float timeDuration_ = 0.1f;  // of one picture
  int startFarme_ = 0;         // of the first pass
  bool autoPlayOnActive_ = true;
  bool loop_ = true;
  int playCount_ = 2;  // further passes when it does not loop. They are used up for good
};

// Makes its object as wide or as high as a canvas, once.
class GameSetUISize : public Component {
 public:
  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  bool width_ = false, height_ = false;
  Ref<Canvas> canvas_;
};

// Fits a panel into a part of the screen, in pixels from the lower left.
class CanvasBounds : public Component {
 public:
  Rect GetSafeArea() const;
  void ApplySafeArea(const Rect& rect);
  // The part that it was fitted into last; nothing at first.
  const Rect& LastSafeArea() const { return lastSafeArea_; }
  // The share of the screen's width that the panel has.
  float GetLandscapeRatio() const { return panel_->AnchorHigh().x - panel_->AnchorLow().x; }

  void Members(MemberList& list) override;

 private:
  Ref<UiRect> panel_;
  Rect lastSafeArea_{};
};

struct CommonTransform {
  static void SetPositionZero(Transform& transform) { transform.SetLocalPosition(Vector3(0)); }
  static void SetRotationZero(Transform& transform) { transform.SetLocalAngles(Vector3(0)); }
  // Its natural size, which is 1.
  static void SetScaleZero(Transform& transform) { transform.SetLocalScale(Vector3(1)); }
  // Back to the place, turn and size of its parent.
  static void SetTransformZero(Transform& transform);

  // The first one of this name below the object, at any depth, active or not. None when there is none.
  static Ref<SceneObject> GetChild(const SceneObject& object, std::string_view name);
  static std::string GetObjectPath(const SceneObject& object) { return object.Path(); }
};

// How a lock answers a tap: it shakes its head.
void ShakeLock(const Ref<SceneObject>& lock);

// Takes its object away after so many seconds, such as a firework that was made for one moment.
class AutoDestroy : public Component {
 public:
  void OnStarted() override { Destroy(Host(), time_); }
  void Members(MemberList& list) override;

 private:
  float time_ = 2;
};

// The word "Skip", underlined.
class TextUnderLine : public Component {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Ref<Label> underlineText_;
};

// A speech bubble with a hint about the player's task. There may be several, but only one shows.
class TaskDialog : public Component {
 public:
  // A story is speaking, and hints wait. The tutorial answers it.
  static inline bool (*storyTalks)() = [] { return false; };

  static bool Showing() { return !showButtonName_.empty(); }
  // The name of the object that let it show.
  static const std::string& ShowButtonName() { return showButtonName_; }
  // The place to which the hint that shows invites; none when it names none.
  static MivoSceneID Place() { return place_; }

  // Where it stands while it shows, seen from whoever speaks, and how large.
  void SetPosition(Vector3 position, float size = 1) { position_ = position, size_ = size; }
  // Only who showed it can hide it, and nothing changes while a story talks. False when nothing has changed.
  bool ShowDialog(bool enable, const std::string& objName);

  // The one that shows leaves whoever speaks, and hangs over the button that leads to its place.
  static void HangOver(const SceneObject& button);

  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  // Its key, and the place that it names.
  static std::pair<std::string, MivoSceneID> AnyHint();
  void ComeFrom(Vector3 home);
  void Move(Vector3 position, float size);
  void TurnTail();

  static inline std::string showButtonName_;
  static inline MivoSceneID place_ = MivoSceneID::None;
  static inline TaskDialog* shown_ = nullptr;

  Ref<Label> contentText_;
  Ref<SceneObject> tail_;  // towards whoever speaks
  Vector3 home_{0};        // grows out of it, and shrinks back: whoever speaks, or the button below
  Vector3 position_{0};    // while it shows
  float size_ = 1;
};

}  // namespace Game

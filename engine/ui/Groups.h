// What an interface object does to everything below it.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

// Its rectangle cuts drawing and touches.
class ClipArea final : public Component {};

// It is drawn outside the clip areas above it as well: for list items that fly in and out.
class Unclipped final : public Component {};

// Hidden by opacity is not inactive: it still catches touches.
class FadeGroup final : public Component {
 public:
  float Opacity() const { return opacity_; }
  void SetOpacity(float opacity) { opacity_ = opacity; }
  // Controls react.
  bool Usable() const { return isUsable_; }
  void SetUsable(bool usable) { isUsable_ = usable; }
  bool Touchable() const { return isTouchable_; }
  void SetTouchable(bool touchable) { isTouchable_ = touchable; }

  // Every group at the object and above it lets controls react.
  static bool LetsUse(const SceneObject& object);

  void Members(MemberList& list) override;

 private:
  float opacity_ = 1;
  bool isUsable_ = true, isTouchable_ = true;
};

}  // namespace engine

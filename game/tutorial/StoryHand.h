// The hand with which a story points at something in its scene, and the mask that keeps fingers off all else.
// Each scene that tells stories has one above its interface.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

class StoryHand : public Component {
 public:
  // "offset" is added to the place that KvGuideManager::PointAt finds. The mask is black, so dark.
  void PointAt(const SceneObject& target, Vector2 offset, bool showMask, float alpha);
  // The mask stays as it is.
  void Hide() { Host().SetActive(false); }
  // At which it points, or did last.
  const Ref<SceneObject>& Target() const { return target_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void Place(bool keepsSide);

  Ref<SceneObject> mask_, target_;
  Matrix seen_{1};  // where the target was when the hand was placed
  Vector2 offset_{0};
};

}  // namespace Game

// Points at what the player could do next, whenever nobody has touched the screen for a while. The next touch
// ends it.
#pragma once

#include <functional>
#include <vector>

#include "game/tutorial/KvGuideManager.h"

namespace Game {

class RestGuide {
 public:
  explicit RestGuide(float longestRest) : longestRest_(longestRest) {}

  // To be called in each frame. "isBusy": there is nothing to do for the player now. "point" shows something
  // with the guide, which lies below that parent. Behind what covers the scene it never points, but in a
  // popup it does.
  void OnFrame(bool isBusy, const Ref<Transform>& parent, const std::function<void(KvGuideManager&)>& point);
  // The same for who is only led to a button. None: there is nothing to do now.
  void OnFrame(const Ref<SceneObject>& button, const Ref<Transform>& parent = nullptr);
  // For so many seconds the player could have done something and has not.
  float RestTime() const { return restTime_; }

 private:
  float longestRest_;
  float restTime_ = 0;
  Rect screen_;                // clear of notches, when it pointed
  Ref<KvGuideManager> guide_;  // none before the first rest
};

// On a popup, whose template says where the way on is.
class RestHand : public Component {
 public:
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  std::vector<Ref<SceneObject>> buttons_;  // the first that is there
  Ref<SceneObject> unless_;                // there is something else to look at while this is there
  RestGuide guide_{5};
};

}  // namespace Game

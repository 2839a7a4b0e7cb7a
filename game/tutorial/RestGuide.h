// Points at what the player could do next, whenever nobody has touched the screen for a while. The next touch
// ends it.
#pragma once

#include <functional>

#include "game/tutorial/KvGuideManager.h"

namespace Game {

class RestGuide {
 public:
  explicit RestGuide(float longestRest) : longestRest_(longestRest) {}

  // To be called in each frame. "isBusy": there is nothing to do for the player now. "point" shows something
  // with the guide, which lies below that parent. Behind an open popup it never points.
  void OnFrame(bool isBusy, const Ref<Transform>& parent, const std::function<void(KvGuideManager&)>& point);

 private:
  float longestRest_;
  float restTime_ = 0;
  Rect screen_;                // clear of notches, when it pointed
  Ref<KvGuideManager> guide_;  // none before the first rest
};

}  // namespace Game

#pragma once

#include <vector>

#include "engine/view/Camera.h"
#include "game/common/ChallengePanel.h"

namespace Game {

// While the panel shows the tasks, the scene moves to the left, as far as its picture reaches: whoever stands
// there is seen beside the panel.
class StepAside : public Component {
 public:
  // Who stands there, counted from the picture's middle, stays in view on a narrow screen, too.
  void Keep(float place) { kept_ = place; }

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<ChallengePanel> panel_;
  Ref<Camera> camera_;
  std::vector<Ref<SceneObject>> interface_;  // moves along
  std::vector<float> places_;                // of these, at rest
  Ref<SceneObject> hung_;                    // is pulled up, or it would hang behind the interface
  float height_ = 0;                         // of that, at rest
  float width_ = 1794;                       // of the picture behind the scene
  float longest_ = 1000;                     // way that it may move
  float kept_ = 1000;                        // nobody
  float share_ = 0;                          // of the way
};

}  // namespace Game

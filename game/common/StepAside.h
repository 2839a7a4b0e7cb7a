#pragma once

#include <vector>

#include "engine/view/Camera.h"
#include "game/common/ChallengePanel.h"

namespace Game {

// While the panel shows the tasks, the scene moves to the left, as far as its picture reaches: whoever stands
// there is seen beside the panel. On a narrow screen a crew becomes smaller, too, so that all of it is seen.
class StepAside : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override { hasNewSize_ = true; }
  void Members(MemberList& list) override;

 private:
  Ref<ChallengePanel> panel_;
  Ref<Camera> camera_;
  std::vector<Ref<SceneObject>> interface_;  // moves along
  std::vector<Vector3> places_;              // of these, at rest
  Ref<SceneObject> hung_;                    // is pulled up, or it would hang behind the interface
  float height_ = 0;                         // of that, at rest
  Ref<SceneObject> wall_;                    // of these, what a smaller scene shows above itself
  float width_ = 1794;                       // of the picture behind the scene
  float crew_ = 0;                           // reaches so far from the picture's middle to both sides
  float share_ = 0;                          // of the way
  bool hasNewSize_ = false;                  // the screen, and perhaps the panel
};

}  // namespace Game

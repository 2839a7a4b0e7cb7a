// A hand that shows how to paint: it taps, moves to a point of the face and comes back. For scenes that want
// it; the makeup scene points at its lists instead (MakeupGuideControl).
#pragma once

#include <memory>
#include <vector>

#include "game/activities/makeup/MakeupButtons.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

class MakeupGestureMove : public Component {
 public:
  Vector3 toPos{0};  // in the world

  // Three times, then again after a rest, until it is stopped.
  void StartGesture(bool wait);
  using Component::Stop;
  void Stop();

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Routine PlayAnimation(bool wait);
  void Show(bool isOn) {
    if (image_) image_->SetEnabled(isOn);
  }

  float time_ = 0.2f;  // of each picture
  std::vector<std::shared_ptr<Sprite>> sprites_;
  Ref<Image> image_;
  Vector3 oriPos_{0};
  RoutineHandle hand_;
};

class MakeupGestureManager : public GameView {
 public:
  std::vector<Ref<MakeupItemButton>> itemDataList;

  // These are for the scene to call.
  void OnCategoryClick(const Ref<MakeupCategoryButton>& button);
  void OnSceneDown();
  void OnSceneUP();

  void Members(MemberList& list) override;

 private:
  void InitTargetPosition(MivoMakeupCategory category);
  Routine StartKeepTime();
  void InitStartPosition();

  Ref<MakeupGestureMove> gestureMove_;
  Ref<Transform> eyeBrowPos_, eyePos_, lipPos_, cheekPos_, paintPos_;
  RoutineHandle keepTime_;
};

}  // namespace Game

// Pictures that are shown while the game starts. It is a task queue: the pictures stay for as long as it has
// something to do. Its object carries a WorldSprite and stands below a parent, where a camera may be.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "foundation/CameraUtils.h"
#include "foundation/TaskQueue.h"

namespace Orvane {

class SplashScreen : public TaskQueue {
 public:
  struct SplashScreenSegment {
    std::shared_ptr<Sprite> sprite;
    float delay = 0;  // it stays for so many seconds at least

    void Members(MemberList& list);
  };

  struct Transition {
    std::shared_ptr<Material> effect;  // from one picture to the next; none changes them at once
    float duration = 2;

    void Members(MemberList& list);
  };

  bool autoFit = true;  // the camera shows the whole height of each picture
  std::vector<SplashScreenSegment> segments;
  bool cyclic = false;  // starts again after the last picture, which otherwise stays
  Transition transition;

  // Once, when all is done.
  Event<>& Done() { return done_; }
  bool TasksPending() const { return Count() > 0; }
  // Gives the seconds to wait.
  float SetSprite(const SplashScreenSegment& segment);
  void AutoFit();

  void ManualStart() override;

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Routine Show();

  Ref<Camera> camera_;
  Ref<WorldSprite> renderer_;
  std::optional<CaptureCamera> captureCamera_;
  Ref<ShaderProcessor> processor_;
  float switchTime_ = 0;  // when the last change between pictures began; 0 before the first one
  int loggerModule_ = 0;
  Event<> done_;
};

}  // namespace Orvane

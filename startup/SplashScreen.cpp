#include "startup/SplashScreen.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "foundation/TransformExtensions.h"

namespace Orvane {

void SplashScreen::OnCreated() {
  TaskQueue::OnCreated();
  loggerModule_ = CoreLogger::RegisterModule("SplashScreen");
}

void SplashScreen::OnStarted() {
  renderer_ = Host().Get<WorldSprite>();
  camera_ = Host().Parent()->Find<Camera>();
  if (!camera_) camera_ = SceneObject::Create("Splash_Camera")->Add<Camera>();
  camera_->SetOrthographic(true);
  const Vector3 place = Host().Transform().Position();
  camera_->Host().Transform().SetPosition({0, 0, -1});
  Host().Transform().SetPosition(place);  // the camera may be its parent
  captureCamera_.emplace(camera_);
  if (transition.effect) {
    processor_ = AddMissingComponent<ShaderProcessor>(camera_->Host());
    processor_->material = transition.effect->Copy();
    processor_->material->SetTexture("_tex1", captureCamera_->Texture());
    processor_->material->SetNumber("_startTime", 0);
    processor_->material->SetNumber("_endTime", transition.duration);
    processor_->material->SetNumber("_now", transition.duration);
  }
  Start();
}

void SplashScreen::OnFrame() {
  if (processor_ && switchTime_ > 0) processor_->material->SetNumber("_now", Time::Now() - switchTime_);
}

void SplashScreen::ManualStart() {
  Run(Show());
  TaskQueue::ManualStart();
}

Routine SplashScreen::Show() {
  renderer_->SetSprite(nullptr);
  const int taskCount = Count();
  CoreLogger::LogDebug(loggerModule_,
                       Format("starting with {0} sprites and {1} tasks...", segments.size(), taskCount));
  if (segments.empty()) {
    while (TasksPending()) co_await EndOfFrame();
    CoreLogger::LogDebug(loggerModule_, Format("finished with 0 sprites and {0} tasks", taskCount));
    co_return done_.Raise();
  }

  std::size_t index = 0;
  int shown = 0;
  while (TasksPending()) {
    // Without the effect, which shows this very picture.
    if (processor_) processor_->SetEnabled(false);
    captureCamera_->Capture();
    if (processor_) processor_->SetEnabled(true);
    // The first picture comes without a transition.
    if (renderer_->Sprite()) switchTime_ = Time::Now();
    co_await NextFrame();
    co_await Seconds(SetSprite(segments[index]));
    ++shown;
    index = cyclic ? (index + 1) % segments.size() : std::min(index + 1, segments.size() - 1);
  }
  CoreLogger::LogDebug(loggerModule_, Format("done showing {0} sprites out of {1}, with {2} tasks", shown,
                                             segments.size(), taskCount));
  done_.Raise();
}

float SplashScreen::SetSprite(const SplashScreenSegment& segment) {
  if (renderer_->Sprite() == segment.sprite) return 0;
  CoreLogger::LogDebug(loggerModule_, "setting new sprite");
  renderer_->SetSprite(segment.sprite);
  if (autoFit) AutoFit();
  return processor_ ? std::max(segment.delay, transition.duration) : segment.delay;
}

void SplashScreen::AutoFit() {
  camera_->SetSize(renderer_->Bounds().Size().y / 2);
}

void SplashScreen::SplashScreenSegment::Members(MemberList& list) {
  list("sprite", sprite);
  list("delay", delay);
}

void SplashScreen::Transition::Members(MemberList& list) {
  list("effect", effect);
  list("duration", duration);
}

void SplashScreen::Members(MemberList& list) {
  TaskQueue::Members(list);
  list("autoFit", autoFit);
  list("segments", segments);
  list("cyclic", cyclic);
  list("transition", transition);
}

}  // namespace Orvane

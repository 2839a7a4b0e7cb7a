#include "scenes-ui/SceneTransition.h"

#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "foundation/ModuleLog.h"

namespace Orvane {
namespace {

constexpr const char* kOutRoutine = "TransitionOut";
constexpr const char* kInRoutine = "TransitionIn";

}  // namespace

void SceneTransition::OnActivate() {
  Debugger::Assert(stage_ == Stage::Inactive, "Activated twice!");
  SceneLog::Debug("{0} activated!", Host().Name());
  Scenes::KeepAlive(Host());
  stage_ = Stage::Out;
  Run(TransitionOut(), kOutRoutine);
}

Routine SceneTransition::TransitionOut() {
  SceneLog::Info("starting transition out...");
  startTransitionOut_.Raise(this);
  OnStartTransitionOut();
  const float start = Time::Now();
  for (float elapsed = 0; elapsed < transitionOutMinimalDuration; elapsed = Time::Now() - start) {
    HandleOut(elapsed);
    co_await NextFrame();
  }
  SceneLog::Info("breaking from transition out - timeout...");
  stage_ = Stage::Limbo;
  SceneLog::Info("ending transition out...");
  endTransitionOut_.Raise(this);
  OnEndTransitionOut();
  SceneLog::Info("transition out ended");
  // Only objects at the root outlive their scene.
  Host().SetParent(nullptr);
  outDone_ = true;
  co_await NextFrame();
  done_ = true;
}

void SceneTransition::OnSceneLoaded(int /*index*/) {
  SceneLog::Info("Received Level Loaded event - stopping fade out if still running");
  // One that is in the new scene already goes on over the next load.
  if (stage_ != Stage::Out && stage_ != Stage::Limbo) return;
  stage_ = Stage::In;
  Stop(kOutRoutine);
  outDone_ = done_ = true;
  Run(TransitionIn(), kInRoutine);
}

Routine SceneTransition::TransitionIn() {
  SceneLog::Info("staring transition in...");
  startTransitionIn_.Raise(this);
  OnStartTransitionIn();
  SceneLog::Info("transition in started");
  const float start = Time::Now();
  for (float elapsed = 0; elapsed < transitionInMinimalDuration; elapsed = Time::Now() - start) {
    HandleIn(elapsed);
    co_await NextFrame();
  }
  stage_ = Stage::Done;
  SceneLog::Info("ending transition in...");
  endTransitionIn_.Raise(this);
  OnEndTransitionIn();
  SceneLog::Info("transition in ended");
  inDone_ = true;
  co_await NextFrame();
  Destroy(Host());
}

RoutineFactory SceneTransition::WaitForFadeout() {
  return [self = Ref<SceneTransition>(this)] {
    return EnumerableAction::WaitForPredicate([self] { return !self || self->outDone_; });
  };
}

RoutineFactory SceneTransition::WaitForFadein() {
  return [self = Ref<SceneTransition>(this)] {
    return EnumerableAction::WaitForPredicate([self] { return !self || self->inDone_; });
  };
}

void SceneTransition::Members(MemberList& list) {
  SceneExit::Members(list);
  list("transitionOutMinimalDuration", transitionOutMinimalDuration);
  list("transitionInMinimalDuration", transitionInMinimalDuration);
}

}  // namespace Orvane

#include "scenes-ui/SceneTransition.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"

namespace Orvane {
namespace {

constexpr const char* kOutRoutine = "TransitionOut";
constexpr const char* kInRoutine = "TransitionIn";

void Info(std::string_view text) {
  CoreLogger::LogInfo(LoggerModules::SceneManager(), text);
}

}  // namespace

void SceneTransition::OnActivate() {
  Debugger::Assert(stage_ == Stage::Inactive, "Activated twice!");
  CoreLogger::LogDebug(LoggerModules::SceneManager(), Format("{0} activated!", Host().Name()));
  Scenes::KeepAlive(Host());
  stage_ = Stage::Out;
  Run(TransitionOut(), kOutRoutine);
}

Routine SceneTransition::TransitionOut() {
  Info("starting transition out...");
  startTransitionOut_.Raise(this);
  OnStartTransitionOut();
  const float start = Time::Now();
  for (float elapsed = 0; elapsed < transitionOutMinimalDuration; elapsed = Time::Now() - start) {
    HandleOut(elapsed);
    co_await NextFrame();
  }
  Info("breaking from transition out - timeout...");
  stage_ = Stage::Limbo;
  Info("ending transition out...");
  endTransitionOut_.Raise(this);
  OnEndTransitionOut();
  Info("transition out ended");
  // Only objects at the root outlive their scene.
  Host().SetParent(nullptr);
  outDone_ = true;
  co_await NextFrame();
  done_ = true;
}

void SceneTransition::OnSceneLoaded(int /*index*/) {
  Info("Received Level Loaded event - stopping fade out if still running");
  // One that is in the new scene already goes on over the next load.
  if (stage_ != Stage::Out && stage_ != Stage::Limbo) return;
  stage_ = Stage::In;
  Stop(kOutRoutine);
  outDone_ = done_ = true;
  Run(TransitionIn(), kInRoutine);
}

Routine SceneTransition::TransitionIn() {
  Info("staring transition in...");
  startTransitionIn_.Raise(this);
  OnStartTransitionIn();
  Info("transition in started");
  const float start = Time::Now();
  for (float elapsed = 0; elapsed < transitionInMinimalDuration; elapsed = Time::Now() - start) {
    HandleIn(elapsed);
    co_await NextFrame();
  }
  stage_ = Stage::Done;
  Info("ending transition in...");
  endTransitionIn_.Raise(this);
  OnEndTransitionIn();
  Info("transition in ended");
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

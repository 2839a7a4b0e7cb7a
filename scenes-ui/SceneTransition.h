// An effect that covers a scene change. It begins in the old scene, which waits for its first phase, outlives
// the load, and ends in the new scene, where it destroys its own object.
//
//   Inactive -> Out -> Limbo -> In -> Done
//
// Both phases count game time: while that stands still, so do they.
#pragma once

#include <algorithm>

#include "scenes-ui/SceneParts.h"

namespace Orvane {

class SceneTransition : public SceneExit {
 public:
  enum class Stage { Inactive, Out, Limbo, In, Done };

  float transitionOutMinimalDuration = 0;
  float transitionInMinimalDuration = 3;

  // With the transition itself.
  Event<Ref<SceneTransition>>& StartTransitionIn() { return startTransitionIn_; }
  Event<Ref<SceneTransition>>& EndTransitionIn() { return endTransitionIn_; }
  Event<Ref<SceneTransition>>& StartTransitionOut() { return startTransitionOut_; }
  Event<Ref<SceneTransition>>& EndTransitionOut() { return endTransitionOut_; }

  // Make routines that end with the phase.
  RoutineFactory WaitForFadeout();
  RoutineFactory WaitForFadein();

  Stage CurrentStage() const { return stage_; }
  // How much of the screen is covered, from 0 to 1.
  float Progress() const { return progress_; }

  void OnSceneLoaded(int index) override;
  void Members(MemberList& list) override;

 protected:
  // The progress of a phase that has gone on for so many seconds.
  void HandleOut(float elapsed) { progress_ = Part(elapsed, transitionOutMinimalDuration); }
  void HandleIn(float elapsed) { progress_ = 1 - Part(elapsed, transitionInMinimalDuration); }

  void OnActivate() override;
  // For what an effect must prepare and tidy up.
  virtual void OnStartTransitionIn() {}
  virtual void OnEndTransitionIn() {}
  virtual void OnStartTransitionOut() {}
  virtual void OnEndTransitionOut() {}

 private:
  static float Part(float elapsed, float duration) { return std::clamp(elapsed / duration, 0.0f, 1.0f); }
  Routine TransitionOut();
  Routine TransitionIn();

  Event<Ref<SceneTransition>> startTransitionIn_, endTransitionIn_, startTransitionOut_, endTransitionOut_;
  Stage stage_ = Stage::Inactive;
  bool outDone_ = false, inDone_ = false;
  float progress_ = 0;
};

}  // namespace Orvane

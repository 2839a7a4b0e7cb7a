#pragma once

#include "engine/injection/Inject.h"
#include "engine/scene/SceneObject.h"
#include "kernel/IRoutineRunner.h"

namespace Orvane {

// Only carries routines.
class RoutineRunnerBehaviour : public Component {};

// Its routines end with the root object of the context that made it.
class RoutineRunner : public Injectable, public IRoutineRunner {
 public:
  RoutineHandle StartRoutine(Routine method) override;
  void StopRoutine(const RoutineHandle& routine) override;

  void OnInjected() override;

 private:
  Inject<SceneObject> contextView_{this, "contextView"};
  Ref<RoutineRunnerBehaviour> mb_;
};

}  // namespace Orvane

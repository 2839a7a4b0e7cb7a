#pragma once

#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Runs routines for objects that are no components.
class IRoutineRunner {
 public:
  virtual ~IRoutineRunner() = default;
  // The first step runs within the call.
  virtual RoutineHandle StartRoutine(Routine method) = 0;
  virtual void StopRoutine(const RoutineHandle& routine) = 0;
};

}  // namespace Orvane

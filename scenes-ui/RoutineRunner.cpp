#include "scenes-ui/RoutineRunner.h"

namespace Orvane {

void RoutineRunner::OnInjected() {
  mb_ = contextView_->Add<RoutineRunnerBehaviour>();
}

RoutineHandle RoutineRunner::StartRoutine(Routine method) {
  return mb_->Run(std::move(method));
}

void RoutineRunner::StopRoutine(const RoutineHandle& routine) {
  // When the program ends, who stops a routine may outlive it.
  if (mb_) mb_->Stop(routine);
}

}  // namespace Orvane

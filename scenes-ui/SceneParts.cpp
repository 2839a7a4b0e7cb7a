#include "scenes-ui/SceneParts.h"

namespace Orvane {

RoutineFactory SceneExit::ExitSequence() {
  return
      [self = Ref<SceneExit>(this)] { return self ? self->ExitSequence_() : EnumerableAction::NullAction(); };
}

Routine SceneExit::ExitSequence_() {
  // The application runs this, and the scene may go before its exit is done.
  const Ref<SceneExit> self(this);
  OnActivate();
  while (self && !self->done_) co_await NextFrame();
}

}  // namespace Orvane

// What a scene must have ready before it counts as started (entries), and what must come to its end before
// the scene goes (exits). The scene's controller finds both on and below its own object.
#pragma once

#include "engine/scene/Component.h"
#include "foundation/EnumerableAction.h"

namespace Orvane {

class ISceneEntry {
 public:
  virtual ~ISceneEntry() = default;
  virtual bool Done() const = 0;
};

class ISceneExit {
 public:
  virtual ~ISceneExit() = default;
  // Makes the routine that performs the exit.
  virtual RoutineFactory ExitSequence() = 0;
};

class SceneEntry : public Component, public ISceneEntry {
 public:
  bool Done() const override { return done_; }

 protected:
  bool done_ = false;  // for subclasses to set
};

class SceneExit : public Component, public ISceneExit {
 public:
  RoutineFactory ExitSequence() override;

 protected:
  // Begins the exit.
  virtual void OnActivate() {}
  virtual Routine ExitSequence_();

  bool done_ = false;  // for subclasses to set
};

}  // namespace Orvane

// The loading screen: comes up over the old scene and goes away from the new one. It sits on the object of
// the MivoSceneSwitchControl or below it, whose first child holds all that is seen.
#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoSceneTransitionBase : public Component {
 public:
  virtual Routine TransitionInAsync() = 0;
  virtual Routine TransitionOutAsync() = 0;

  void TransitionIn(Callback<> endAction);
  void TransitionOut(Callback<> endAction);
};

}  // namespace Tamsel

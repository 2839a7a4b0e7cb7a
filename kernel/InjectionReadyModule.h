// For an application without injection contexts: reports them ready, or the start-up would wait for them for
// ever.
#pragma once

#include "kernel/Module.h"

namespace Orvane {

class InjectionReadyModule : public Module {
 public:
  void StartModule() override;

 protected:
  Routine ModuleInitializer() override { return EnumerableAction::NullAction(); }
};

}  // namespace Orvane

#pragma once

#include "engine/injection/Context.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Whoever builds the injection contexts: a component of the application's object.
class IInjectionContexts {
 public:
  virtual ~IInjectionContexts() = default;
  virtual Ref<Context> MainContext() = 0;
  // None when its object is missing or was destroyed.
  virtual Ref<Context> GameContext() = 0;
};

}  // namespace Orvane

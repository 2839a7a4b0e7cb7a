#pragma once

#include "engine/injection/Binder.h"
#include "foundation/Foundation.h"

namespace Orvane {

// One object of each class, made when it is first asked for, for all contexts.
template <class... T>
void BindShared(Binder& binder) {
  (binder.Bind<T>().Singleton().CrossContext(), ...);
}

}  // namespace Orvane

#pragma once

#include <string>

#include "foundation/StringLoggingExtensions.h"

namespace Orvane {

inline std::string ModelSyncTag() {
  return Bold(Colored("ModelSync", Colors::teal));
}

}  // namespace Orvane

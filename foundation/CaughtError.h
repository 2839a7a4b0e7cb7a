// What log lines tell of an exception.
#pragma once

#include <string>

#include "foundation/Foundation.h"

namespace Orvane {

struct CaughtError {
  std::string message, stack;

  // To be called while the exception is being handled.
  static CaughtError Now();
};

}  // namespace Orvane

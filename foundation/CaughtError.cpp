#include "foundation/CaughtError.h"

#include <exception>

#include "engine/core/Log.h"

namespace Orvane {

CaughtError CaughtError::Now() {
  std::string message = "unknown exception";
  try {
    throw;
  } catch (const std::exception& exception) {
    message = exception.what();
  } catch (...) {
  }
  return {std::move(message), LogLine().CallStack()};
}

}  // namespace Orvane

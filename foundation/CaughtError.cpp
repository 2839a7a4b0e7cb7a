#include "foundation/CaughtError.h"

#include <exception>

#include "engine/core/Log.h"
#include "engine/device/Application.h"

namespace Orvane {

CaughtError CaughtError::Now() {
  std::string message = "unknown exception";
  try {
    throw;
  } catch (const std::exception& exception) {
    message = exception.what();
  } catch (...) {
  }
  // Whoever plays could only wonder at it.
  return {std::move(message), Application::IsDevelopment() ? LogLine().CallStack() : ""};
}

}  // namespace Orvane

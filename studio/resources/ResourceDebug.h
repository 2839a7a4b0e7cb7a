#pragma once

#include <string>

#include "engine/core/Format.h"
#include "studio/Studio.h"

namespace Tamsel {

// The log of the resource layer, for developers who have switched it on.
class ResourceDebug {
 public:
  template <class... Values>
  static void Log(std::string_view format, const Values&... values) {
    if (IsOn()) Write(engine::Format(format, values...));
  }

 private:
  static bool IsOn();
  static void Write(const std::string& line);
};

}  // namespace Tamsel

// Lines of one module of the log, written by a pattern: SceneLog::Debug("scene {0} is ready", name).
#pragma once

#include <string_view>

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

// Binds the log functions of CoreLogger to one module, so that callers give only a pattern and its
// values. The module comes as a function, not a number, and is asked anew for each line. Format
// fills in the pattern before CoreLogger is called, so the text is built whatever the logger then
// does with it. There is no state, and nothing needs to be created.
template <int (*module)()>
struct ModuleLog {
  template <class... Values>
  static void Debug(std::string_view pattern, const Values&... values) {
    CoreLogger::LogDebug(module(), Format(pattern, values...));
  }
  template <class... Values>
  static void Info(std::string_view pattern, const Values&... values) {
    CoreLogger::LogInfo(module(), Format(pattern, values...));
  }
  template <class... Values>
  static void Notice(std::string_view pattern, const Values&... values) {
    CoreLogger::LogNotice(module(), Format(pattern, values...));
  }
  template <class... Values>
  static void Warning(std::string_view pattern, const Values&... values) {
    CoreLogger::LogWarning(module(), Format(pattern, values...));
  }
  template <class... Values>
  static void Error(std::string_view pattern, const Values&... values) {
    CoreLogger::LogError(module(), Format(pattern, values...));
  }
};

using ApplicationLog = ModuleLog<&LoggerModules::GameApplication>;
using SceneLog = ModuleLog<&LoggerModules::SceneManager>;
using AssetLog = ModuleLog<&LoggerModules::AssetManager>;

}  // namespace Orvane

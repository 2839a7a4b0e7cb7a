#include "foundation/CoreLogger.h"

#include <atomic>
#include <map>
#include <thread>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

namespace Orvane {
namespace {

// Known before the program begins: the first line may come from another thread.
const std::thread::id kMainThread = std::this_thread::get_id();

LogKind KindOf(int severity) {
  if (severity >= CoreLogger::Severity::Error) return LogKind::Error;
  return severity >= CoreLogger::Severity::Warning ? LogKind::Warning : LogKind::Info;
}

}  // namespace

struct CoreLogger::State {
  struct Module {
    std::string name;
    int threshold;
  };

  std::atomic<bool> isEnabled = false;
  std::vector<Module> modules{{std::string(DefaultModuleName), 0}};
  std::map<std::string, int, std::less<>> byName{{std::string(DefaultModuleName), 0}};
  ConsoleLoggerProvider console;
  Ref<ILoggerProvider> provider;
  LogActions actions;

  const Module& Find(LogModule module) const {
    if (module.index_ >= 0) return modules.at(static_cast<std::size_t>(module.index_));
    const auto found = byName.find(module.name_);
    return modules[found == byName.end() ? 0 : static_cast<std::size_t>(found->second)];
  }
};

CoreLogger::State& CoreLogger::Shared() {
  // Never destroyed: what ends after main may still log.
  static State* const state = [] {
    auto* fresh = new State;
    fresh->provider = fresh->console;
    fresh->actions = fresh->console.Actions();
    return fresh;
  }();
  return *state;
}

int CoreLogger::Severity::ParseSeverity(std::string_view name) {
  static constexpr std::string_view kNames[] = {"Trace",   "Info",  "Debug",   "Notice",
                                                "Warning", "Error", "Critical"};
  for (int i = 0; i < 7; ++i) {
    if (name == kNames[i]) return (i + 1) * 100;
  }
  return Trace;
}

bool CoreLogger::Enabled() {
  return Shared().isEnabled;
}
void CoreLogger::SetEnabled(bool enabled) {
  Shared().isEnabled = enabled;
}

Ref<CoreLogger::ILoggerProvider> CoreLogger::Provider() {
  return Shared().provider;
}

const CoreLogger::LogActions& CoreLogger::Actions() {
  return Shared().actions;
}

void CoreLogger::SetProvider(ILoggerProvider& provider) {
  State& state = Shared();
  state.provider = provider;
  state.actions = provider.Actions();
}

void CoreLogger::Write(int severity, LogModule module, std::string_view message) {
  State& state = Shared();
  const bool isQuiet = severity == Severity::Info || severity == Severity::Debug;
  if (isQuiet && !state.isEnabled) return;
  // Modules and providers are not made for other threads, such as the one on which the database works.
  if (std::this_thread::get_id() != kMainThread)
    return engine::Log::Write(KindOf(severity), module.name_, message);
  if (severity != Severity::Trace && state.Find(module).threshold > severity) return;
  // A name that is not registered goes out as it was given. Both are copies: while it writes, the provider
  // may register modules, or put another one in its place.
  const std::string name(module.index_ >= 0 ? state.Find(module).name : module.name_);
  const LogAction action = state.actions[static_cast<std::size_t>(severity / 100 - 1)];
  action(name, message);
}

void CoreLogger::LogTrace(LogModule module, std::string_view message) {
  Write(Severity::Trace, module, message);
}
void CoreLogger::LogInfo(LogModule module, std::string_view message) {
  Write(Severity::Info, module, message);
}
void CoreLogger::LogDebug(LogModule module, std::string_view message) {
  Write(Severity::Debug, module, message);
}
void CoreLogger::LogNotice(LogModule module, std::string_view message) {
  Write(Severity::Notice, module, message);
}
void CoreLogger::LogWarning(LogModule module, std::string_view message) {
  Write(Severity::Warning, module, message);
}
void CoreLogger::LogError(LogModule module, std::string_view message) {
  Write(Severity::Error, module, message);
}
void CoreLogger::LogCritical(LogModule module, std::string_view message) {
  Write(Severity::Critical, module, message);
}

void CoreLogger::Log(int severity, LogModule module, std::string_view message) {
  if (severity >= Severity::Error) {
    LogError(module, message);
  } else if (severity < Severity::Warning) {
    LogDebug(module, message);
  } else {
    LogWarning(module, message);
  }
}

std::vector<std::string> CoreLogger::Modules() {
  std::vector<std::string> names;
  for (const auto& module : Shared().modules) names.push_back(module.name);
  return names;
}

int CoreLogger::RegisterModule(std::string_view name) {
  State& state = Shared();
  if (const auto known = state.byName.find(name); known != state.byName.end()) return known->second;
  const int index = static_cast<int>(state.modules.size());
  if (index >= MaxModules) {
    LogWarning("Logger", Format("unable to register module {0} - too many modules already!", name));
    return 0;
  }
  LogDebug("Logger", Format("module {0} registered as {1}", name, index));
  state.modules.push_back({std::string(name), state.modules[0].threshold});
  state.byName.emplace(name, index);
  return index;
}

int CoreLogger::RegisterModule(std::string_view name, int defaultThreshold) {
  const std::size_t before = Shared().modules.size();
  const int index = RegisterModule(name);
  if (Shared().modules.size() > before) SetThreshold(index, defaultThreshold);
  return index;
}

int CoreLogger::GetThreshold(LogModule module) {
  return Shared().Find(module).threshold;
}

void CoreLogger::SetThreshold(LogModule module, int threshold) {
  const int index = module.index_ >= 0 ? module.index_ : RegisterModule(module.name_);
  Shared().modules.at(static_cast<std::size_t>(index)).threshold = threshold;
}

namespace {

CoreLogger::LogAction ToConsole(LogKind kind, std::string_view severity) {
  return [kind, severity](std::string_view module, std::string_view message) {
    Log::Write(kind, {}, Format("{0}:{1}:                  {2}:{3}", Time::Now(), severity, module, message));
  };
}

}  // namespace

CoreLogger::LogAction ConsoleLoggerProvider::LogTrace() {
  return ToConsole(LogKind::Info, "Trace");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogInfo() {
  return ToConsole(LogKind::Info, "Info");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogDebug() {
  return ToConsole(LogKind::Info, "Debug");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogNotice() {
  return ToConsole(LogKind::Info, "Notice");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogWarning() {
  return ToConsole(LogKind::Warning, "Warning");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogError() {
  return ToConsole(LogKind::Error, "Error");
}
CoreLogger::LogAction ConsoleLoggerProvider::LogCritical() {
  return ToConsole(LogKind::Error, "Critical");
}

const LoggerModules::Indexes& LoggerModules::All() {
  // Braces keep the order.
  static const Indexes indexes{
      CoreLogger::RegisterModule("SceneManager"), CoreLogger::RegisterModule("SocialServices"),
      CoreLogger::RegisterModule("AssetManager"), CoreLogger::RegisterModule("GameApplication"),
      CoreLogger::RegisterModule("Tasks"),        CoreLogger::RegisterModule("InputSystem")};
  return indexes;
}

void Debugger::Assert(bool condition, std::string_view message) {
  if (condition) return;
  CoreLogger::LogError(message);
  throw AssertionFailed(std::string(message));
}

}  // namespace Orvane

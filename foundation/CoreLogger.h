// The one log of the framework and the game. A line has a severity and a module: a named source with a
// threshold. Lines that pass go to a provider: the engine's console, unless another one takes its place.
//
// Trace always passes. Info and Debug need the log to be enabled and the module's threshold to let them
// through, Notice and above the threshold alone.
//
// Any thread may log. What other threads than the main one say goes straight to the engine's log, whatever
// the thresholds. All else here belongs to the main thread.
#pragma once

#include <array>
#include <exception>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Format.h"
#include "engine/core/Object.h"
#include "foundation/Foundation.h"

namespace Orvane {

// The source of a line: the index that RegisterModule gave, or any name. A name that is not registered goes
// by the default module's threshold.
class LogModule {
 public:
  LogModule(int index) : index_(index) {}
  LogModule(const char* name) : name_(name) {}
  LogModule(std::string_view name) : name_(name) {}
  LogModule(const std::string& name) : name_(name) {}

 private:
  friend class CoreLogger;
  int index_ = -1;
  std::string_view name_;
};

class CoreLogger {
 public:
  struct Severity {
    static constexpr int Trace = 100;
    static constexpr int Info = 200;
    static constexpr int Debug = 300;
    static constexpr int Notice = 400;
    static constexpr int Warning = 500;
    static constexpr int Error = 600;
    static constexpr int Critical = 700;

    // Any other text is Trace.
    static int ParseSeverity(std::string_view name);
  };

  using LogAction = std::function<void(std::string_view module, std::string_view message)>;
  using LogActions = std::array<LogAction, 7>;  // from Trace to Critical

  // Where lines go. Its actions are read once, when it is installed. Providers are engine objects.
  class ILoggerProvider {
   public:
    virtual ~ILoggerProvider() = default;
    virtual LogAction LogTrace() = 0;
    virtual LogAction LogInfo() = 0;
    virtual LogAction LogDebug() = 0;
    virtual LogAction LogNotice() = 0;
    virtual LogAction LogWarning() = 0;
    virtual LogAction LogError() = 0;
    virtual LogAction LogCritical() = 0;

    LogActions Actions() {
      return {LogTrace(), LogInfo(), LogDebug(), LogNotice(), LogWarning(), LogError(), LogCritical()};
    }
  };

  static constexpr int MaxModules = 100;
  static constexpr std::string_view DefaultModuleName = "Default";

  // Off at the start.
  static bool Enabled();
  static void SetEnabled(bool enabled);

  static Ref<ILoggerProvider> Provider();
  static void SetProvider(ILoggerProvider& provider);
  // Those of the provider. They outlive it.
  static const LogActions& Actions();

  static void LogTrace(LogModule module, std::string_view message);
  static void LogInfo(LogModule module, std::string_view message);
  static void LogDebug(LogModule module, std::string_view message);
  static void LogNotice(LogModule module, std::string_view message);
  static void LogWarning(LogModule module, std::string_view message);
  static void LogError(LogModule module, std::string_view message);
  static void LogCritical(LogModule module, std::string_view message);
  // Under the default module.
  static void LogTrace(std::string_view message) { LogTrace(0, message); }
  static void LogInfo(std::string_view message) { LogInfo(0, message); }
  static void LogDebug(std::string_view message) { LogDebug(0, message); }
  static void LogNotice(std::string_view message) { LogNotice(0, message); }
  static void LogWarning(std::string_view message) { LogWarning(0, message); }
  static void LogError(std::string_view message) { LogError(0, message); }
  static void LogCritical(std::string_view message) { LogCritical(0, message); }

  // Knows three ways only: below 500 is Debug, from 600 on Error, between them Warning.
  static void Log(int severity, LogModule module, std::string_view message);
  static void Log(LogModule module, const std::exception& exception) { LogError(module, exception.what()); }

  // In order of their indexes; the default module is the first.
  static std::vector<std::string> Modules();
  // Gives the old index to a name that is known. Once the table is full, a new name counts as the default
  // module.
  static int RegisterModule(std::string_view name);
  // The threshold is for a new module only.
  static int RegisterModule(std::string_view name, int defaultThreshold);

  static int GetThreshold(LogModule module);
  // Registers a name that is new.
  static void SetThreshold(LogModule module, int threshold);
  // Of the default module, and of those that are registered from now on.
  static void SetThreshold(int threshold) { SetThreshold(0, threshold); }

 private:
  struct State;
  static State& Shared();
  static void Write(int severity, LogModule module, std::string_view message);
};

// Writes to the engine's log, with the game time.
class ConsoleLoggerProvider : public Object, public CoreLogger::ILoggerProvider {
 public:
  CoreLogger::LogAction LogTrace() override;
  CoreLogger::LogAction LogInfo() override;
  CoreLogger::LogAction LogDebug() override;
  CoreLogger::LogAction LogNotice() override;
  CoreLogger::LogAction LogWarning() override;
  CoreLogger::LogAction LogError() override;
  CoreLogger::LogAction LogCritical() override;
};

// The framework's own modules. The first use registers all of them; their indexes depend on what was
// registered before.
class LoggerModules {
 public:
  static void Register() { All(); }
  static int SceneManager() { return All().sceneManager; }
  static int SocialServices() { return All().socialServices; }
  static int AssetManager() { return All().assetManager; }
  static int GameApplication() { return All().gameApplication; }
  static int Tasks() { return All().tasks; }
  static int InputSystem() { return All().inputSystem; }

 private:
  struct Indexes {
    int sceneManager, socialServices, assetManager, gameApplication, tasks, inputSystem;
  };
  static const Indexes& All();
};

struct AssertionFailed : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Debugger {
 public:
  // Logs the message as an error and throws when the condition does not hold.
  static void Assert(bool condition, std::string_view message);
};

}  // namespace Orvane

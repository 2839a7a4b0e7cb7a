#include "foundation/CoreLogger.h"

#include <cstdlib>
#include <iostream>
#include <thread>

#include "engine/scene/Time.h"
#include "foundation/StringLoggingExtensions.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps "severity|module|message" of each line.
class Recorder : public Object, public CoreLogger::ILoggerProvider {
 public:
  CoreLogger::LogAction LogTrace() override { return Keep("trace"); }
  CoreLogger::LogAction LogInfo() override { return Keep("info"); }
  CoreLogger::LogAction LogDebug() override { return Keep("debug"); }
  CoreLogger::LogAction LogNotice() override { return Keep("notice"); }
  CoreLogger::LogAction LogWarning() override { return Keep("warning"); }
  CoreLogger::LogAction LogError() override { return Keep("error"); }
  CoreLogger::LogAction LogCritical() override { return Keep("critical"); }

  std::vector<std::string> Take() { return std::exchange(lines_, {}); }

 private:
  CoreLogger::LogAction Keep(std::string severity) {
    return [this, severity](std::string_view module, std::string_view message) {
      lines_.push_back(Format("{0}|{1}|{2}", severity, module, message));
    };
  }
  std::vector<std::string> lines_;
};

class CoreLoggerTest : public GameTest {
 protected:
  CoreLoggerTest() { CoreLogger::SetProvider(recorder_); }
  ~CoreLoggerTest() override {
    static ConsoleLoggerProvider console;
    CoreLogger::SetProvider(console);
    CoreLogger::SetEnabled(false);
    CoreLogger::SetThreshold(0);
  }

  Recorder recorder_;
};

TEST_F(CoreLoggerTest, PassesLinesBySeverityThresholdAndSwitch) {
  struct Level {
    void (*log)(LogModule, std::string_view);
    const char* name;
    int severity;
  };
  const Level levels[] = {{&CoreLogger::LogTrace, "trace", 100},      {&CoreLogger::LogInfo, "info", 200},
                          {&CoreLogger::LogDebug, "debug", 300},      {&CoreLogger::LogNotice, "notice", 400},
                          {&CoreLogger::LogWarning, "warning", 500},  {&CoreLogger::LogError, "error", 600},
                          {&CoreLogger::LogCritical, "critical", 700}};
  const int index = CoreLogger::RegisterModule("Strict");
  CoreLogger::SetThreshold(index, 500);
  CoreLogger::SetThreshold(300);  // also for names that are not registered
  struct Source {
    LogModule module;
    std::string name;
    int threshold;
  };
  const Source sources[] = {{index, "Strict", 500}, {"Strict", "Strict", 500}, {"Stranger", "Stranger", 300}};

  for (const bool isEnabled : {false, true}) {
    CoreLogger::SetEnabled(isEnabled);
    recorder_.Take();
    for (const Source& source : sources) {
      for (const Level& level : levels) {
        level.log(source.module, "text");
        const bool isQuiet = level.severity == 200 || level.severity == 300;
        const bool passes =
            level.severity == 100 || (source.threshold <= level.severity && (isEnabled || !isQuiet));
        const std::string line = Format("{0}|{1}|text", level.name, source.name);
        EXPECT_EQ(recorder_.Take(), passes ? std::vector{line} : std::vector<std::string>())
            << line << " with threshold " << source.threshold << (isEnabled ? ", enabled" : ", not enabled");
      }
    }
  }
  EXPECT_THAT(CoreLogger::Modules(), testing::Not(testing::Contains("Stranger")));
}

TEST_F(CoreLoggerTest, RoutesBySeverityNumber) {
  CoreLogger::SetEnabled(true);
  for (const int severity : {400, 500, 599, 700}) CoreLogger::Log(severity, "Module", "text");
  CoreLogger::Log("Module", std::runtime_error("reason"));
  EXPECT_THAT(recorder_.Take(), ElementsAre("debug|Module|text", "warning|Module|text", "warning|Module|text",
                                            "error|Module|text", "error|Module|reason"));
}

TEST_F(CoreLoggerTest, RegistersEachModuleOnce) {
  const int count = static_cast<int>(CoreLogger::Modules().size());
  // Names that no run before has left in the table.
  const std::string first = Format("First {0}", count), second = Format("Second {0}", count),
                    third = Format("Third {0}", count);
  CoreLogger::SetThreshold(400);
  EXPECT_EQ(CoreLogger::RegisterModule(first), count);
  EXPECT_EQ(CoreLogger::GetThreshold(first), 400);
  EXPECT_EQ(CoreLogger::RegisterModule(first, 700), count);
  EXPECT_EQ(CoreLogger::GetThreshold(count), 400);
  EXPECT_EQ(CoreLogger::RegisterModule(second, 700), count + 1);
  EXPECT_EQ(CoreLogger::GetThreshold(second), 700);
  // By name, a threshold registers too.
  CoreLogger::SetThreshold(third, 500);
  EXPECT_EQ(CoreLogger::GetThreshold(count + 2), 500);
  EXPECT_EQ(CoreLogger::Modules().back(), third);
  const int tasks = LoggerModules::Tasks();
  EXPECT_EQ(CoreLogger::Modules().at(static_cast<std::size_t>(tasks)), "Tasks");
}

// Looks up modules of its own and makes room for another provider, all while it writes a line.
class Restless : public Recorder {
 public:
  CoreLogger::LogAction LogError() override {
    return [this, text = std::string("a text that is too long to lie inside the function itself")](
               std::string_view module, std::string_view) {
      for (int i = 0; i < 40; ++i) CoreLogger::RegisterModule(Format("Restless {0}", i));
      CoreLogger::SetProvider(next);
      seen = std::string(module) + text;
    };
  }
  Recorder next;
  std::string seen;
};

TEST_F(CoreLoggerTest, AProviderMayChangeTheLogWhileItWrites) {
  Restless restless;
  const int index = CoreLogger::RegisterModule("A module with a name of some length");
  CoreLogger::SetProvider(restless);
  CoreLogger::LogError(index, "text");
  EXPECT_EQ(restless.seen,
            "A module with a name of some lengtha text that is too long to lie inside the function itself");
  CoreLogger::LogError(index, "text");
  EXPECT_THAT(restless.next.Take(), ElementsAre("error|A module with a name of some length|text"));
}

// The database works beside the game. Modules and providers are not made for that.
TEST_F(CoreLoggerTest, OtherThreadsReachTheConsoleOnly) {
  std::thread([] {
    CoreLogger::LogInfo("quiet");
    CoreLogger::LogWarning(LoggerModules::Tasks(), "slow");
    CoreLogger::LogError("DB", "gone");
  }).join();
  EXPECT_THAT(recorder_.Take(), IsEmpty());
  ASSERT_EQ(Logged().size(), 2u);
  EXPECT_EQ(Logged()[0].kind, LogKind::Warning);
  EXPECT_EQ(Logged()[1].tag + ": " + Logged()[1].text, "DB: gone");
}

TEST_F(CoreLoggerTest, AssertsAloud) {
  Debugger::Assert(true, "fine");
  EXPECT_THAT(recorder_.Take(), IsEmpty());
  EXPECT_THROW(Debugger::Assert(false, "broken"), AssertionFailed);
  EXPECT_THAT(recorder_.Take(), ElementsAre("error|Default|broken"));
}

TEST_F(CoreLoggerTest, WritesToTheConsole) {
  ConsoleLoggerProvider console;
  CoreLogger::SetProvider(console);
  Frames(1);
  const std::string time = Format("{0}", Time::Now());
  CoreLogger::LogNotice("Map", "opened");
  CoreLogger::LogWarning("Map", "slow");
  CoreLogger::LogCritical("Map", "gone");
  ASSERT_EQ(Logged().size(), 3u);
  EXPECT_EQ(Logged()[0].text, time + ":Notice:                  Map:opened");
  EXPECT_EQ(Logged()[0].kind, LogKind::Info);
  EXPECT_EQ(Logged()[1].kind, LogKind::Warning);
  EXPECT_EQ(Logged()[2].text, time + ":Critical:                  Map:gone");
  EXPECT_EQ(Logged()[2].kind, LogKind::Error);
}

// In a process of its own, since nothing takes a module out of the table again.
TEST_F(CoreLoggerTest, TreatsModulesBeyondTheTableAsTheDefault) {
  const auto fill = [this] {
    while (static_cast<int>(CoreLogger::Modules().size()) < CoreLogger::MaxModules)
      CoreLogger::RegisterModule(Format("Module {0}", CoreLogger::Modules().size()));
    recorder_.Take();
    const int index = CoreLogger::RegisterModule("One more");
    std::cerr << index << ' ' << recorder_.Take().at(0);
    std::_Exit(0);
  };
  EXPECT_EXIT(fill(), testing::ExitedWithCode(0),
              "0 warning.Logger.unable to register module One more - too many modules already!");
}

TEST(StringLoggingTest, MarksTexts) {
  EXPECT_EQ(Bold(Colored("Sync", Colors::teal)), "<b><color=teal>Sync</color></b>");
  EXPECT_EQ(Sized(Italics("small"), 9), "<size=9><i>small</i></size>");
}

}  // namespace
}  // namespace Orvane

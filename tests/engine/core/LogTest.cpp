/*
 * Checks where log lines go, how repeated ones are thinned out, and what happens if handlers log,
 * fail or are called from many threads. The handler and the filter are global, so the fixture
 * starts each test with the console and puts both back. Console captures what an action prints,
 * and other tests install a handler that collects or counts lines.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"

namespace engine {
namespace {

class LogTest : public testing::Test {
 protected:
  ~LogTest() override {
    Log::SetHandler(before_);
    Log::SetFilter(LogFilter::All);
  }

  // What a piece of code writes to the standard output and the error output.
  template <class Action>
  static std::pair<std::string, std::string> Console(Action&& action) {
    // Both outputs are caught for the length of the action, and fetching the text ends the
    // capture. An action that throws would leave it running.
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    action();
    std::string out = testing::internal::GetCapturedStdout();
    return {out, testing::internal::GetCapturedStderr()};
  }

 private:
  // Takes the current handler out and keeps it for the destructor. As a member's initial value it
  // runs before the test body, so each test starts with the plain console.
  Log::Handler before_ = Log::SetHandler(nullptr);
};

TEST_F(LogTest, WritesToTheConsole) {
  const auto [out, errors] = Console([] {
    Log::Info("one");
    Log::Main().Info("Tag", "two");
    Log::Warning("three");
    Log::Error("Tag", "four");
    Log::Main().Exception("five");
    // From here on plain information is dropped, so "six" appears nowhere, while "seven" does.
    Log::SetFilter(LogFilter::WarningsAndErrors);
    Log::Info("six");
    Log::Warning("seven");
  });
  EXPECT_EQ(out, "one\n[Tag] two\n");
  EXPECT_EQ(errors, "Warning: three\nError: [Tag] four\nException: five\nWarning: seven\n");
}

TEST_F(LogTest, WritesAFaultOfEveryFrameOnceWithItsCount) {
  const auto [out, errors] = Console([] {
    // Of 150 equal lines the first, the 10th and the 100th are written. Lines are counted by tag
    // and text together, and other lines in between do not start the count again.
    for (int frame = 0; frame < 150; ++frame) {
      Log::Error("Door", "is stuck");
      Log::Error("Window", "is stuck");
    }
  });
  EXPECT_EQ(errors,
            "Error: [Door] is stuck\nError: [Window] is stuck\n"
            "Error: [Door] is stuck (10 times)\nError: [Window] is stuck (10 times)\n"
            "Error: [Door] is stuck (100 times)\nError: [Window] is stuck (100 times)\n");
}

TEST_F(LogTest, AHandlerTakesTheConsolesPlaceAndCanPassLinesOn) {
  std::vector<std::string> seen;
  const auto [out, errors] = Console([&] {
    // Declared apart from its assignment because the handler refers to it and is created before
    // SetHandler returns the value.
    Log::Handler previous;
    previous = Log::SetHandler([&](const LogLine& line) {
      // Copied into a string of its own, as the line's tag and text may not last beyond the call.
      seen.push_back(std::string(line.tag) + "/" + std::string(line.text));
      EXPECT_FALSE(line.CallStack().empty());
      // A line logged inside the handler goes straight to the console. Passed to the handler
      // again, it would never come to an end.
      Log::Info("from the handler");
      if (line.kind == LogKind::Error) previous(line);
    });
    Log::Info("Tag", "kept");
    Log::Error("passed on");
  });
  EXPECT_EQ(seen, (std::vector<std::string>{"Tag/kept", "/passed on"}));
  EXPECT_EQ(out, "from the handler\nfrom the handler\n");
  EXPECT_EQ(errors, "Error: passed on\n");
}

TEST_F(LogTest, AHandlerThatFailsLosesNoLine) {
  // A line whose handler throws falls back to the console, and the handler's own error is not
  // printed in addition.
  Log::SetHandler([](const LogLine&) { throw std::runtime_error("full"); });
  const auto [out, errors] = Console([] {
    Log::Error("one");
    Log::Error("two");
  });
  EXPECT_EQ(errors, "Error: one\nError: two\n");
}

TEST_F(LogTest, ManyThreadsLogOneLineAtATime) {
  int lines = 0;  // no atomic: lines come one after another
  Log::SetHandler([&](const LogLine&) { ++lines; });
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([] {
      for (int k = 0; k < 5000; ++k) Log::Info("line");
    });
  }
  // The count may be read only after all threads have ended.
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(lines, 20000);
}

// Each number makes a class of its own with its own name, so each thread needs a name that was not
// looked up before.
template <int number>
struct Fault : std::runtime_error {
  Fault() : std::runtime_error("here") {}
};

template <int number>
void Fail() {
  // The guard catches the exception and logs it, so it does not leave the thread, which would end
  // the process.
  Guard(nullptr, [] { throw Fault<number>(); });
}

// Each of them looks up the names of classes that nobody has named before.
TEST_F(LogTest, ThreadsMayFailAtTheSameTime) {
  std::atomic<int> count = 0;
  Log::SetHandler([&](const LogLine& line) { count += line.text.ends_with(": here"); });
  constexpr int kFaults = 50;
  // Turns the numbers 0 to 49 into a parameter pack, since a template argument cannot come from a
  // loop. Each number starts one thread.
  [&]<int... number>(std::integer_sequence<int, number...>) {
    std::vector<std::thread> threads;
    (threads.emplace_back(&Fail<number>), ...);
    for (std::thread& thread : threads) thread.join();
  }
  (std::make_integer_sequence<int, kFaults>());
  EXPECT_EQ(count, kFaults);
}

}  // namespace
}  // namespace engine

// The base of tests that start the application: the package is an empty folder of the test's own, all log
// lines pass.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Files.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"
#include "kernel/Kernel.h"
#include "kernel/Module.h"
#include "tests/support/GameTest.h"

namespace Orvane {

// What happened, in order. Parts of the application that are made for tests write here.
inline std::vector<std::string> trace;

class KernelTest : public GameTest {
 protected:
  KernelTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterFoundationTypes(), RegisterKernelTypes(), true);
    trace.clear();
    Files::SetPackagedFolder(Folder() / "package");
    Application::Simulate(Application::Simulated{.isDevelopment = true});
    CoreLogger::SetEnabled(true);
  }
  ~KernelTest() override {
    CoreLogger::SetEnabled(false);
    Application::Simulate(std::nullopt);
    Files::SetPackagedFolder({});
  }

  // Before anything is loaded.
  void WriteResource(const std::string& file, std::string_view text) {
    ASSERT_TRUE(Files::Write(Folder() / "package/resources" / file, text));
  }

  int Logged(std::string_view text) const {
    int count = 0;
    for (const Line& line : GameTest::Logged()) count += line.text.find(text) != std::string::npos;
    return count;
  }
};

// One that does what the test wants. Each number is a class of its own, since an application has one module
// of each.
template <int kNumber>
class TestModule : public Module {
 public:
  inline static std::function<Routine()> initialise;
  inline static std::function<void()> start;

  void StartModule() override {
    trace.push_back("start " + std::to_string(kNumber));
    if (start) start();
  }

 protected:
  Routine ModuleInitializer() override {
    trace.push_back("module " + std::to_string(kNumber));
    return initialise ? initialise() : EnumerableAction::NullAction();
  }
};

}  // namespace Orvane

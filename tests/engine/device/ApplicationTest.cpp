#include "engine/device/Application.h"

#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/core/Files.h"
#include "tests/engine/device/DeviceTest.h"
#include "tests/support/EnvironmentVariable.h"

namespace engine {
namespace {

using ApplicationTest = DeviceTest;

TEST_F(ApplicationTest, TheSystemNamesLanguageAndCountry) {
  const std::pair<const char*, const char*> cases[] = {
      {"de_DE.UTF-8", "de_DE"}, {"pt_BR@latin", "pt_BR"}, {"zh_HK", "zh_HK"}, {"C", "en_US"}};
  for (const auto& [locale, known] : cases) {
    const EnvironmentVariable all("LC_ALL", locale);
    EXPECT_EQ(Application::Locale(), known) << locale;
  }
}

// An address may come from a server: it must not become a second argument, an option or a command.
TEST_F(ApplicationTest, AddressesAreHandedOverAsTheyAre) {
  const auto program = Folder() / "xdg-open", result = Folder() / "result";
  Files::Write(program, "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" > \"" + (Folder() / "new").string() +
                            "\"\nmv \"" + (Folder() / "new").string() + "\" \"" + result.string() + "\"\n");
  std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  if (::access(program.c_str(), X_OK) != 0) GTEST_SKIP() << "no program runs in the temporary folder";
  const EnvironmentVariable path("PATH", Folder().string() + ":" + std::getenv("PATH"));
  Application::OpenAddress("--help");
  Application::OpenAddress("https://example.com/?a=1&b=$(id) ;'x\"");
  for (int i = 0; i < 500 && !Files::Exists(result); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_EQ(Files::ReadText(result), "1|https://example.com/?a=1&b=$(id) ;'x\"|");
}

TEST_F(ApplicationTest, FramesKeepTheirDistance) {
  const auto start = std::chrono::steady_clock::now();
  Application::SetFrameRate(50);
  for (int i = 0; i < 5; ++i) Application::KeepFrameRate();
  Application::SetFrameRate(-1);
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(80));
}

}  // namespace
}  // namespace engine

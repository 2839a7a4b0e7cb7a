#include "tests/support/GameTest.h"

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/assets/Resources.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Background.h"
#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/core/Random.h"
#include "engine/device/Application.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "tests/support/WebServer.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

namespace engine {
namespace {

// Work that goes by the real clock, and is done as soon as the machine can.
bool HasWorkBeside() {
  return Background::Running() > 0 || WebRequest::Running() > WebServer::HeldBack();
}

// Many tests read what the build has made, by paths inside its folder.
class StartFolder : public testing::Environment {
  void SetUp() override {
    constexpr char kMark[] = "CMakeCache.txt";
    if (std::filesystem::exists(kMark)) return;
    auto wanted = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (wanted.has_relative_path() && !std::filesystem::exists(wanted / kMark))
      wanted = wanted.parent_path();
    std::fprintf(stderr, "Start this program in the folder %s\n", wanted.c_str());
    std::exit(2);
  }
};
[[maybe_unused]] const auto* const kStartFolder = testing::AddGlobalTestEnvironment(new StartFolder);

// The driver that draws on the processor frees a lock which its own threads may still hold, when the machine
// is busy. Without threads tests take as long.
[[maybe_unused]] const int kDrawsWithoutThreads = ::setenv("LP_NUM_THREADS", "0", 0);

}  // namespace

GameTest::GameTest() {
  Files::SetPersistentFolder(folder_ / "data");
  Files::SetCacheFolder(folder_ / "cache");
  previous_ = Log::SetHandler([this](const LogLine& line) {
    lines_.push_back({line.kind, std::string(line.tag), std::string(line.text)});
    if (line.kind == LogKind::Exception && !expectsExceptions_) ADD_FAILURE() << line.text;
  });
  [[maybe_unused]] static const bool areTypesKnown = (RegisterAssetTypes(), true);
  Preferences::Reload();
  // Whatever the build: a program that ships logs less.
  Application::Simulate(Application::Simulated{.isDevelopment = true, .isDebug = true});
  Log::SetFilter(LogFilter::All);
  Time::Simulate(kFrame);
  Time::SetScale(1);
  Random::Simulate(1);
}

GameTest::~GameTest() {
  FrameLoop::Shutdown();
  Resources::Reset();
  Log::SetHandler(previous_);
  Application::Simulate(std::nullopt);
}

void GameTest::Frames(int count) {
  const auto rest = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };
  for (int i = 0; i < count; ++i) {
    // On a busy machine seconds of the simulated clock would pass meanwhile, and the game would go on without
    // an answer.
    while (HasWorkBeside()) rest();
    if (WebRequest::Running() > 0) rest();  // for an answer that is late by the real clock
    FrameLoop::Step();
  }
}

void GameTest::RunFor(double seconds) {
  const double end = Time::Real() + seconds;
  while (!Time::Reached(Time::Real(), end)) Frames(1);
}

bool GameTest::WaitFor(const std::function<bool()>& condition, double seconds, std::source_location place) {
  const double end = Time::Real() + seconds;
  while (!condition()) {
    if (Time::Reached(Time::Real(), end)) {
      ADD_FAILURE_AT(place.file_name(), place.line()) << "waited " << seconds << " s for nothing";
      return false;
    }
    Frames(1);
  }
  return true;
}

Ref<SceneObject> GameTest::Find(std::string_view path, std::source_location place) {
  auto found = Scenes::Find(path);
  if (!found) ADD_FAILURE_AT(place.file_name(), place.line()) << "there is no object \"" << path << "\"";
  return found;
}

void GameTest::LoadScene(const std::string& json) {
  Scenes::Offer("Test", [json] { return json; });
  Scenes::Load("Test");
  Frames(1);
  Scenes::Withdraw("Test");
}

std::size_t GameTest::UsedMemory() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  const struct mallinfo2 info = ::mallinfo2();
  return info.uordblks + info.hblkhd;
#endif
}

int GameTest::Count(LogKind kind) const {
  return static_cast<int>(
      std::count_if(lines_.begin(), lines_.end(), [kind](const Line& line) { return line.kind == kind; }));
}

bool GameTest::HasLogged(std::string_view part) const {
  return std::any_of(lines_.begin(), lines_.end(),
                     [part](const Line& line) { return line.text.find(part) != std::string::npos; });
}

}  // namespace engine

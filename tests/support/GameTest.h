// The base of tests that run the engine: without a window, on the simulated clock (60 frames a second), with
// empty folders and a fixed seed. An exception that the engine caught fails the test unless it expects one;
// error lines do not, since normal play writes many.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "engine/injection/Context.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestFolder.h"

namespace engine {

class GameTest : public testing::Test {
 public:
  static constexpr double kFrame = 1.0 / 60;

 protected:
  GameTest();
  ~GameTest() override;

  // Lets that many frames pass.
  void Frames(int count = 1);
  void RunFor(double seconds);
  // Lets frames pass until the condition holds; false, and a failure at the caller's line, when it does not
  // within the time.
  bool WaitFor(const std::function<bool()>& condition, double seconds = 10,
               std::source_location place = std::source_location::current());
  // The same until the game dispatches the signal, as the first context knows it.
  template <class S>
  bool WaitForSignal(double seconds = 10, std::source_location place = std::source_location::current()) {
    const auto signal = Context::First()->Binder().Get<S>();
    bool hasCome = false;
    const typename S::Listener listener([&](const auto&...) { hasCome = true; });
    signal->AddListener(listener);
    WaitFor([&] { return hasCome; }, seconds, place);
    signal->RemoveListener(listener);
    return hasCome;
  }

  // The object at a path such as "A/B/C", or the first of a name; a failure when there is none.
  Ref<SceneObject> Find(std::string_view path, std::source_location place = std::source_location::current());

  // The button of a class with a ButtonKey() that answers to the key; a failure when there is none.
  template <class Button>
  static Ref<Button> FindByKey(std::string_view key,
                               std::source_location place = std::source_location::current()) {
    for (const Ref<Button>& button : Scenes::FindComponents<Button>()) {
      if (button->ButtonKey() == key) return button;
    }
    ADD_FAILURE_AT(place.file_name(), place.line()) << "there is no button \"" << key << "\"";
    return nullptr;
  }

  // Loads a scene from its JSON and lets it start.
  void LoadScene(const std::string& json);

  // Bytes that are in use, those of the graphics driver included: for tests that memory stays level.
  static std::size_t UsedMemory();

  struct Line {
    LogKind kind;
    std::string tag, text;
  };
  // All that was logged since the start of the test or the last call of ForgetLog.
  const std::vector<Line>& Logged() const { return lines_; }
  int Count(LogKind kind) const;
  bool HasLogged(std::string_view part) const;
  void ForgetLog() { lines_.clear(); }
  // From now on exceptions may be caught.
  void ExpectExceptions() { expectsExceptions_ = true; }

  // An empty folder of this test's own; the game's persistent and cache folders lie in it.
  const std::filesystem::path& Folder() const { return folder_; }

 private:
  const TestFolder folder_;
  std::vector<Line> lines_;
  bool expectsExceptions_ = false;
  Log::Handler previous_;
};

}  // namespace engine

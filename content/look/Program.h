// The whole game, run by a look tool: with all its services, out of sight, and for a player of its own who
// begins anew each time.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "app/Program.h"
#include "engine/core/Files.h"
#include "engine/core/Random.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "startup/GameInitializer.h"

namespace engine {

class LookProgram {
 public:
  LookProgram(int width, int height) {
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
    std::string folder = (std::filesystem::temp_directory_path() / "look-XXXXXX").string();
    if (!::mkdtemp(folder.data())) return;
    folder_ = folder;
    Files::SetPersistentFolder(folder_);
    Files::SetCacheFolder(folder_);
    Time::Simulate(1.0 / 60);
    Random::Simulate(1);  // the same words give the same picture
    Screen::Simulate(width, height);
    Screen::Open("Look");
    RegisterAllTypes();
  }
  ~LookProgram() {
    FrameLoop::Shutdown();
    Screen::Close();
    if (!folder_.empty()) std::filesystem::remove_all(folder_);
  }
  LookProgram(const LookProgram&) = delete;
  LookProgram& operator=(const LookProgram&) = delete;

  // Begins as the game does for its players.
  bool StartGame() {
    if (folder_.empty()) return false;
    Scenes::Load("Startup");
    FrameLoop::Step();
    return !!Scenes::FindComponent<Orvane::GameInitializer>();
  }

  // Opens a scene with a camera and a canvas in place of the game's first one.
  bool Start() {
    Scenes::Offer("Look", [] { return kScene; });
    if (!StartGame()) return false;
    Scenes::FindComponent<Orvane::GameInitializer>()->openingScene = "Look";
    for (int i = 0; i < 60 * 30 && Scenes::Name() != "Look"; ++i) FrameLoop::Step();
    return Scenes::Name() == "Look";
  }

 private:
  static constexpr const char* kScene = R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": { "main": true, "fieldOfView": 20, "clearColour": "#23B5C0" } } ] },
    { "name": "Canvas", "components": [ { "Canvas": {} } ] } ] })";

  std::filesystem::path folder_;
};

}  // namespace engine

#include "bench/Game.h"

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>

#include "engine/assets/WebRequest.h"
#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"
#include "studio/screens/MivoMainController.h"

using namespace engine;

bool StartGame() {
  FrameLoop::Shutdown();
  // Another run at the same time has a player of its own.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("dress-and-dance-figures-" + std::to_string(::getpid()));
  std::filesystem::remove_all(folder);
  Files::SetPersistentFolder(folder);
  Preferences::Reload();
  Time::Simulate(1.0 / 60);
  Drawing::SetFrames(true);  // the figure before may have switched it off
  Screen::Open("figures");
  Screen::Simulate(1, 1);
  Scenes::Load("Startup");
  // The first scene takes away what was made before it.
  for (int i = 0; i < 1000 && Scenes::Name() != "CoverPage"; ++i) {
    // What is asked of the network takes its time, however quickly frames pass.
    if (WebRequest::Running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    FrameLoop::Step();
  }
  // Its music, its dancers and its button begin in its first second, which is no part of what is measured.
  for (int i = 0; i < 90; ++i) FrameLoop::Step();
  return !!Tamsel::MivoMainController::Instance();
}

bool EnterScene(MivoSceneID id, const std::string& name) {
  Tamsel::MivoMainController::EnterScene(id);
  for (int i = 0; i < 1000; ++i) {
    FrameLoop::Step();
    if (Scenes::Name() == name && !Tamsel::MivoMainController::SceneSwitchControl()) return true;
  }
  return false;
}

bool OpenScene(MivoSceneID id, const std::string& name) {
  Drawing::SetFrames(false);
  const bool isOpen = EnterScene(id, name);
  Drawing::SetFrames(true);
  FrameLoop::Step();
  return isOpen;
}

void EndGame() {
  FrameLoop::Shutdown();
  std::filesystem::remove_all(Files::PersistentFolder());
  Screen::Simulate(1280, 720);
}

#include "bench/Game.h"

#include <chrono>
#include <thread>

#include "engine/assets/Resources.h"
#include "engine/assets/WebRequest.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"
#include "studio/screens/MivoMainController.h"

using namespace engine;

bool StartGame() {
  Time::Simulate(1.0 / 60);
  Screen::Open("figures");
  // Rooms fit themselves to its shape when they open, and fingers move centimetres.
  Screen::Simulate(16, 9, {}, 1.2f);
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

Figure Opening(const std::string& figure, MivoSceneID id, const std::string& name,
               const std::function<void()>& prepare) {
  return {figure, 3, [=](benchmark::State& state) {
            if (!StartGame()) return state.SkipWithError("the game does not start");
            prepare();
            const auto open = [&] {
              Drawing::SetFrames(false);
              if (!EnterScene(id, name)) state.SkipWithError("the scene does not open");
              Drawing::SetFrames(true);
              FrameLoop::Step();
            };
            open();
            for (auto _ : state) {
              state.PauseTiming();
              if (!EnterScene(MivoSceneID::Map, "Map")) return state.SkipWithError("the map does not open");
              Resources::Reset();  // all files are read anew
              state.ResumeTiming();
              open();
            }
          }};
}

Figure Frames(const std::string& figure, const std::function<bool()>& open,
              const std::function<void()>& draw) {
  return {figure, 200, [=](benchmark::State& state) {
            if (!StartGame() || !open()) return state.SkipWithError("the scene does not open");
            for (int i = 0; i < 60; ++i) draw();
            for (auto _ : state) draw();
          }};
}

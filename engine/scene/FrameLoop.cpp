#include "engine/scene/FrameLoop.h"

#include <deque>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Preferences.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int kStages = static_cast<int>(Stage::Draw) + 1;

struct Loop {
  std::deque<std::function<void()>> work[kStages];  // stays in place while work adds more
  std::vector<std::function<bool()>> later;
  double fixedTime = 0;  // game time up to which fixed steps were made
  bool isPaused = false, isQuitting = false;
  int depth = 0;
} loop;

struct Inside {
  Inside() { ++loop.depth; }
  ~Inside() { --loop.depth; }
};

void RunStage(Stage stage) {
  const auto& works = loop.work[static_cast<int>(stage)];
  for (std::size_t i = 0; i < works.size(); ++i) Guard(nullptr, works[i]);
}

void RunLater() {
  std::vector<std::function<bool()>> left;
  for (auto& work : std::exchange(loop.later, {})) {
    bool isDone = true;
    Guard(nullptr, [&] { isDone = work(); });
    if (!isDone) left.push_back(std::move(work));
  }
  // What was put off meanwhile is younger.
  std::move(loop.later.begin(), loop.later.end(), std::back_inserter(left));
  loop.later = std::move(left);
}

}  // namespace

void FrameLoop::Add(Stage stage, std::function<void()> work) {
  loop.work[static_cast<int>(stage)].push_back(std::move(work));
}

void FrameLoop::Later(std::function<bool()> work) {
  loop.later.push_back(std::move(work));
}

void FrameLoop::Step() {
  if (loop.isPaused) return;
  const Inside inside;
  World& world = World::Get();
  RoutineRunner& routines = RoutineRunner::Get();

  Time::Advance();
  RunLater();
  RunStage(Stage::Input);
  // Before scenes change: what a start handler binds is there for the next scene's objects.
  world.RunStarts();
  Scenes::TakeRequests();
  RunStage(Stage::Messages);
  RunStage(Stage::Pointers);
  RunStage(Stage::Gestures);

  Time::SetInsideFixedStep(true);
  while (Time::Reached(Time::Clock(), loop.fixedTime + Time::kFixedStep)) {
    loop.fixedTime += Time::kFixedStep;
    world.RunFixedStep();
  }
  Time::SetInsideFixedStep(false);

  world.RunStarts();
  world.RunFrame();
  // A tween and a wait of equal length, started together, end in this order.
  RunStage(Stage::Tweens);
  routines.RunDue();
  RunStage(Stage::Animation);
  world.RunStarts();
  world.RunLateFrame();
  // Layout, and code that waited for the end of the frame, must not count dead children.
  world.DestroyDoomed();
  RunStage(Stage::Draw);
  routines.RunEndOfFrame();
}

void FrameLoop::Run(const std::function<void()>& betweenFrames) {
  {
    const Inside inside;
    while (!loop.isQuitting) {
      betweenFrames();
      Step();
    }
  }
  Shutdown();
}

void FrameLoop::Quit() {
  loop.isQuitting = true;
}
bool FrameLoop::Quitting() {
  return loop.isQuitting;
}

bool FrameLoop::IsInside() {
  return loop.depth > 0;
}

void FrameLoop::SetFocus(bool hasFocus) {
  World::Get().ForAllOn([hasFocus](Component& component) { component.OnFocus(hasFocus); });
}

void FrameLoop::SetPaused(bool isPaused) {
  if (isPaused == loop.isPaused) return;
  loop.isPaused = isPaused;
  World::Get().ForAllOn([isPaused](Component& component) { component.OnPause(isPaused); });
  if (!isPaused) Time::EndPause();  // until here, the last frame's time tells how long it was
  // A paused program may never come back, and some values are never saved by hand.
  if (isPaused) Guard(nullptr, Preferences::Save);
}

void FrameLoop::Shutdown() {
  World& world = World::Get();
  world.ForAllOn([](Component& component) { component.OnQuit(); });
  Guard(nullptr, Preferences::Save);
  // What belongs to a scene may still need the kept objects at its end.
  std::vector<Scene*> all = world.AllScenes();
  world.Clear(all);
  all.push_back(&world.kept);
  world.Clear(all);
  world.DestroyDoomed();
  Scenes::Forget();
  std::exchange(loop.later, {});
  loop.isQuitting = loop.isPaused = false;
}

}  // namespace engine

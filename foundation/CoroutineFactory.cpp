#include "foundation/CoroutineFactory.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"

namespace Orvane {
namespace {

Ref<CoroutineFactory> shared;

Routine WaitForBoth(RoutineHandle first, RoutineHandle second) {
  co_await first;
  co_await second;
}

Routine WaitUntil(std::function<bool()> predicate, double deadline) {
  while (!predicate() && Time::Real() < deadline) co_await NextFrame();
}

}  // namespace

RoutineHandle ICoroutineFactory::StartCoroutine(const RoutineFactory& factory) {
  Debugger::Assert(static_cast<bool>(factory), "serialAction parameter cannot be null!");
  return StartCoroutine(factory());
}

RoutineHandle ICoroutineFactory::StartCoroutine(const std::shared_ptr<IEnumerableAction>& action) {
  return StartCoroutine(action ? RoutineFactory([&] { return action->Run(); }) : RoutineFactory());
}

RoutineHandle ICoroutineFactory::Concat(RoutineHandle first, RoutineHandle second) {
  return StartCoroutine(WaitForBoth(std::move(first), std::move(second)));
}

RoutineHandle ICoroutineFactory::StartWait(const std::shared_ptr<ITask>& task, float timeout) {
  auto hasEnded = std::make_shared<bool>(false);
  RoutineHandle handle = StartWait([hasEnded] { return *hasEnded; });
  task->Start([hasEnded](TaskEnding) { *hasEnded = true; }, timeout);
  return handle;
}

RoutineHandle ICoroutineFactory::Wait(std::shared_ptr<ITask> task) {
  return StartWait([task = std::move(task)] { return IsDone(task->State()); });
}

RoutineHandle ICoroutineFactory::Wait(std::shared_ptr<ITask> task, float timeout) {
  return StartWait([task = std::move(task)] { return IsDone(task->State()); }, timeout);
}

RoutineHandle ICoroutineFactory::StartWait(std::function<bool()> predicate) {
  return StartCoroutine(EnumerableAction::WaitForPredicate(std::move(predicate)));
}

RoutineHandle ICoroutineFactory::StartWait(std::function<bool()> predicate, float timeout) {
  return StartCoroutine(WaitUntil(std::move(predicate), Time::Real() + timeout));
}

Ref<CoroutineFactory> CoroutineFactory::Instance() {
  if (!shared) {
    const auto object = SceneObject::Create("CoroutineFactory");
    Scenes::KeepAlive(object);
    object->Add<CoroutineFactory>();
  }
  return shared;
}

void CoroutineFactory::OnCreated() {
  if (!shared) shared = this;
}

}  // namespace Orvane

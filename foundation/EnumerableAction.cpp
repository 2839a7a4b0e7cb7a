#include "foundation/EnumerableAction.h"

#include "engine/scene/Time.h"

namespace Orvane {
namespace {

Routine RunSerially(std::vector<RoutineFactory> members) {
  for (const RoutineFactory& member : members) {
    Routine routine = member();
    // Stepped by hand, so that a fault in one ends them all.
    while (routine.Step()) co_await routine.Current();
  }
}

Routine RunInParallel(std::vector<RoutineFactory> members) {
  std::vector<Routine> live, next;
  for (const RoutineFactory& member : members) live.push_back(member());
  do {
    next.clear();
    for (Routine& routine : live) {
      if (routine.Step()) next.push_back(std::move(routine));
    }
    live.swap(next);
    co_await NextFrame();
  } while (!live.empty());
}

RoutineFactory FactoryOf(std::shared_ptr<IEnumerableAction> action) {
  return [action = std::move(action)] { return action->Run(); };
}

}  // namespace

std::shared_ptr<IEnumerableAction> EnumerableAction::Create(RoutineFactory factory, int estimatedIterations,
                                                            std::string name) {
  return std::make_shared<Action<IEnumerableAction>>(std::move(factory), estimatedIterations,
                                                     std::move(name));
}

std::shared_ptr<IEnumerableAction> EnumerableAction::Create(std::function<bool()> predicate,
                                                            std::string name) {
  return Create([predicate = std::move(predicate)] { return WaitForPredicate(predicate); }, UnknownLength,
                std::move(name));
}

const std::shared_ptr<IEnumerableAction>& EnumerableAction::Null() {
  static const std::shared_ptr<IEnumerableAction> action = Create(&NullAction, 1, "NullAction");
  return action;
}

Routine EnumerableAction::WrapAction(std::function<void()> action) {
  action();
  co_return;
}

Routine EnumerableAction::NullAction() {
  co_return;
}

Routine EnumerableAction::WaitForPredicate(std::function<bool()> predicate, float timeout) {
  const float start = Time::Now();
  while ((timeout < 0 || Time::Now() - start <= timeout) && !predicate()) co_await NextFrame();
}

Routine EnumerableAction::FromActions(std::vector<std::function<void()>> actions) {
  for (const auto& action : actions) {
    action();
    co_await NextFrame();
  }
}

RoutineFactory EnumerableAction::Serialize(std::vector<RoutineFactory> factories) {
  return [factories = std::move(factories)] { return RunSerially(factories); };
}

std::shared_ptr<IEnumerableAction> EnumerableAction::Serialize(
    std::vector<std::shared_ptr<IEnumerableAction>> actions) {
  std::vector<RoutineFactory> factories;
  for (auto& action : actions) factories.push_back(FactoryOf(std::move(action)));
  return Create(Serialize(std::move(factories)));
}

RoutineFactory EnumerableAction::Concat(RoutineFactory first, RoutineFactory second) {
  return Serialize(std::vector{std::move(first), std::move(second)});
}

std::shared_ptr<IEnumerableAction> EnumerableAction::Concat(std::shared_ptr<IEnumerableAction> first,
                                                            std::shared_ptr<IEnumerableAction> second) {
  return Serialize(std::vector{std::move(first), std::move(second)});
}

RoutineFactory EnumerableAction::Parallelize(std::vector<RoutineFactory> factories) {
  return [factories = std::move(factories)] { return RunInParallel(factories); };
}

}  // namespace Orvane

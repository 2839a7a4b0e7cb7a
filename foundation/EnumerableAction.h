// Named sources of routines, and ways to combine routines: one after another, side by side.
//
// What must be able to start a routine anew takes a RoutineFactory: a function that makes a fresh routine for
// each run. A plain function serves too; it is a routine of one step.
#pragma once

#include <concepts>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace Orvane {

class RoutineFactory {
 public:
  RoutineFactory() = default;
  template <std::invocable F>
  requires std::same_as<std::invoke_result_t<F&>, Routine> RoutineFactory(F make) : make_(std::move(make)) {}
  template <std::invocable F>
  requires std::is_void_v<std::invoke_result_t<F&>> RoutineFactory(F action);

  explicit operator bool() const { return make_ != nullptr; }
  Routine operator()() const { return make_(); }

 private:
  std::function<Routine()> make_;
};

class IEnumerableAction {
 public:
  virtual ~IEnumerableAction() = default;
  // A fresh routine.
  virtual Routine Run() = 0;
  // Of a run that has made so many steps.
  virtual float EstimateProgress(int iteration) const = 0;
  virtual const std::string& Name() const = 0;
};

// One that gives a result at the end of each run.
template <class T>
class IEnumerableActionOf : public IEnumerableAction {
 public:
  virtual Event<T>& ResultSet() = 0;
  using IEnumerableAction::Run;
  Routine Run(Callback<T> handler) {
    ResultSet().Add(std::move(handler));
    return Run();
  }
};

class EnumerableAction {
 public:
  // So many steps that the estimated progress stays near 0.
  static constexpr int UnknownLength = std::numeric_limits<int>::max();

  static std::shared_ptr<IEnumerableAction> Create(RoutineFactory factory,
                                                   int estimatedIterations = UnknownLength,
                                                   std::string name = "");
  // Waits until the predicate holds.
  static std::shared_ptr<IEnumerableAction> Create(std::function<bool()> predicate, std::string name = "");
  // The getter is called at the end of each run.
  template <class T>
  static std::shared_ptr<IEnumerableActionOf<T>> Create(
      RoutineFactory factory, std::type_identity_t<std::function<T()>> resultGetter) {
    return Create<T>(std::move(factory), std::move(resultGetter), UnknownLength, "");
  }
  template <class T>
  static std::shared_ptr<IEnumerableActionOf<T>> Create(RoutineFactory factory,
                                                        std::type_identity_t<std::function<T()>> resultGetter,
                                                        int estimatedIterations,
                                                        std::string name = "<unkonwn>");
  // Ends at once.
  static const std::shared_ptr<IEnumerableAction>& Null();

  static Routine WrapAction(std::function<void()> action);
  static Routine NullAction();
  // Ends when the predicate holds or after so many seconds of game time; less than 0 is without a limit.
  static Routine WaitForPredicate(std::function<bool()> predicate, float timeout = -1);
  // One a frame.
  static Routine FromActions(std::vector<std::function<void()>> actions);

  // One after another, without a frame between them. Each routine is made when its turn comes.
  static RoutineFactory Serialize(std::vector<RoutineFactory> factories);
  static std::shared_ptr<IEnumerableAction> Serialize(
      std::vector<std::shared_ptr<IEnumerableAction>> actions);
  static RoutineFactory Concat(RoutineFactory first, RoutineFactory second);
  static std::shared_ptr<IEnumerableAction> Concat(std::shared_ptr<IEnumerableAction> first,
                                                   std::shared_ptr<IEnumerableAction> second);

  // Side by side: each makes one step a frame, whatever it waits for. Lasts a frame longer than the longest.
  static RoutineFactory Parallelize(std::vector<RoutineFactory> factories);
  static RoutineFactory ParallelizeExpanded(std::vector<RoutineFactory> factories) {
    return Parallelize(std::move(factories));
  }

 private:
  template <class Interface>
  class Action;
  template <class T>
  class ResultAction;
};

template <std::invocable F>
requires std::is_void_v<std::invoke_result_t<F&>> RoutineFactory::RoutineFactory(F action)
    : make_([action = std::function<void()>(std::move(action))] {
        return EnumerableAction::WrapAction(action);
      }) {}

template <class Interface>
class EnumerableAction::Action : public Interface {
 public:
  Action(RoutineFactory factory, int estimatedIterations, std::string name)
      : factory_(std::move(factory)), estimatedIterations_(estimatedIterations), name_(std::move(name)) {}

  Routine Run() override { return factory_(); }
  float EstimateProgress(int iteration) const override {
    return static_cast<float>(iteration) / static_cast<float>(estimatedIterations_);
  }
  const std::string& Name() const override { return name_; }

 private:
  RoutineFactory factory_;
  int estimatedIterations_;
  std::string name_;
};

template <class T>
class EnumerableAction::ResultAction final : public Action<IEnumerableActionOf<T>>,
                                             public std::enable_shared_from_this<ResultAction<T>> {
 public:
  ResultAction(RoutineFactory factory, std::function<T()> resultGetter, int estimatedIterations,
               std::string name)
      : Action<IEnumerableActionOf<T>>(std::move(factory), estimatedIterations, std::move(name)),
        resultGetter_(std::move(resultGetter)) {}

  Event<T>& ResultSet() override { return resultSet_; }
  Routine Run() override { return Follow(this->shared_from_this(), Action<IEnumerableActionOf<T>>::Run()); }

 private:
  static Routine Follow(std::shared_ptr<ResultAction> self, Routine routine) {
    while (routine.Step()) co_await routine.Current();
    self->resultSet_.Raise(self->resultGetter_());
  }

  std::function<T()> resultGetter_;
  Event<T> resultSet_;
};

template <class T>
std::shared_ptr<IEnumerableActionOf<T>> EnumerableAction::Create(
    RoutineFactory factory, std::type_identity_t<std::function<T()>> resultGetter, int estimatedIterations,
    std::string name) {
  return std::make_shared<ResultAction<T>>(std::move(factory), std::move(resultGetter), estimatedIterations,
                                           std::move(name));
}

}  // namespace Orvane

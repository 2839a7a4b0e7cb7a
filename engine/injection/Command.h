// Commands: what happens when a signal is dispatched.
//
//   context.Commands().Bind<StartSignal>().To<InitCommand>().To<StartCommand>().Once().InSequence();
//
// Each run makes new commands. Their members take the signal's values first, by exact type, then what the
// context has bound.
#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Types.h"
#include "engine/injection/Binder.h"
#include "engine/injection/Inject.h"
#include "engine/injection/Signal.h"

namespace engine {

class Command;
class CommandBinder;

// The commands of one Bind(), in the order in which they run.
struct CommandChain {
  Ref<CommandBinder> binder;
  std::vector<const Type*> commands;
  bool isOnce = false;
  bool isInSequence = false;
  std::function<void()> onFailure;
};

// One dispatch on its way through a chain.
struct CommandRun {
  std::shared_ptr<CommandChain> chain;
  std::vector<SignalValue> values;
  std::size_t next = 0;
};

class Command : public Injectable {
 public:
  virtual void Execute() = 0;

 protected:
  // Keeps the command going after Execute(), until Release(). It stays usable for as long as a callback holds
  // it.
  void Retain();
  void Release();

  // Of the command's context.
  engine::Binder& Binder() const { return *binder_; }

 private:
  friend class CommandBinder;
  enum class State { Executing, Waiting, Finished };

  Ref<engine::Binder> binder_;
  Ref<CommandBinder> commands_;
  std::shared_ptr<CommandRun> run_;
  State state_ = State::Executing;
  bool isRetained_ = false;
};

class CommandBinding {
 public:
  template <std::derived_from<Command> C>
  CommandBinding& To() {
    chain_->commands.push_back(&TypeOf<C>());
    return *this;
  }
  // Only the first dispatch runs the commands.
  CommandBinding& Once() {
    chain_->isOnce = true;
    return *this;
  }
  // Each command is made when the one before has finished, since that one may bind what the next one needs.
  // Without it all run at once, in order.
  CommandBinding& InSequence() {
    chain_->isInSequence = true;
    return *this;
  }
  // Called for a command that cannot be made or throws, while its exception is being handled: the sequence
  // ends there, and whoever waits for its end would wait for ever.
  CommandBinding& OnFailure(std::function<void()> handler) {
    chain_->onFailure = std::move(handler);
    return *this;
  }

  // No dispatch runs them any more.
  void Remove() {
    chain_->binder = nullptr;
    chain_->commands.clear();
  }

 private:
  friend class CommandBinder;
  explicit CommandBinding(std::shared_ptr<CommandChain> chain) : chain_(std::move(chain)) {}
  std::shared_ptr<CommandChain> chain_;
};

class CommandBinder : public Object {
 public:
  // Makes and fills commands with the binder.
  explicit CommandBinder(Binder& binder);
  ~CommandBinder() override;
  CommandBinder(const CommandBinder&) = delete;
  CommandBinder& operator=(const CommandBinder&) = delete;

  // Hangs commands on the signal object that S leads to now, not on the type: they stay with that object and
  // go with it. An unbound S becomes a singleton of this context. Binding again adds more commands.
  template <std::derived_from<SignalBase> S>
  CommandBinding Bind(const BindingName& name = {}) {
    if (!binder_->Has<S>(name)) binder_->Bind<S>(name).Singleton();
    return Attach(*binder_->Get<S>(name));
  }

 private:
  friend class Command;
  friend class SignalBase;

  CommandBinding Attach(SignalBase& signal);
  void Run(const std::shared_ptr<CommandChain>& chain, const std::vector<SignalValue>& values);
  void GoOn(const std::shared_ptr<CommandRun>& run);
  // True when the command has finished.
  bool RunNext(const std::shared_ptr<CommandRun>& run);
  void Finish(Command& command);

  Ref<Binder> binder_;
  std::vector<std::shared_ptr<Command>> waiting_;
};

}  // namespace engine

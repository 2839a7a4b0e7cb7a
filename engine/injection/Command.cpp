#include "engine/injection/Command.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/scene/FrameLoop.h"

namespace engine {
namespace {

// True when the action ended without an exception.
template <class Action>
bool Try(const CommandChain& chain, const Object* owner, Action&& action) {
  return Guard(owner, [&] {
    try {
      action();
    } catch (...) {
      if (chain.onFailure) chain.onFailure();
      throw;
    }
  });
}

}  // namespace

void SignalBase::ThrowMisfit(std::size_t given, std::size_t wanted) const {
  throw std::invalid_argument(ClassName(*this) + " has " + std::to_string(wanted) + " values; it was given " +
                              std::to_string(given) + ", or some of another type");
}

void SignalBase::RunCommands(CommandChains& chains, const std::vector<SignalValue>& values) {
  const CommandChains snapshot = chains;
  for (const auto& chain : snapshot) {
    const Ref<CommandBinder> binder = chain->binder;
    // Whoever detaches a chain is the only one to run it, also when dispatches are nested.
    if ((chain->isOnce || !binder) && std::erase(chains, chain) == 0) continue;
    if (binder) binder->Run(chain, values);
  }
}

void Command::Retain() {
  isRetained_ = true;
}

void Command::Release() {
  const bool isWaiting = state_ == State::Waiting;
  state_ = State::Finished;
  if (isWaiting && commands_) commands_->Finish(*this);
}

CommandBinder::CommandBinder(Binder& binder) : binder_(binder) {}

CommandBinder::~CommandBinder() {
  Vanish();  // before destructors of its commands look for it
  // Those that a callback holds live on, but nothing follows them.
  for (const auto& command : waiting_) command->state_ = Command::State::Finished;
}

CommandBinding CommandBinder::Attach(SignalBase& signal) {
  auto chain = std::make_shared<CommandChain>();
  chain->binder = this;
  if (!signal.chains_) signal.chains_ = std::make_shared<CommandChains>();
  signal.chains_->push_back(chain);
  return CommandBinding(std::move(chain));
}

void CommandBinder::Run(const std::shared_ptr<CommandChain>& chain, const std::vector<SignalValue>& values) {
  const auto run = std::make_shared<CommandRun>(chain, values);
  if (chain->isInSequence) {
    GoOn(run);
  } else {
    const Ref<CommandBinder> self = this;
    while (self && run->next < chain->commands.size()) RunNext(run);
  }
}

void CommandBinder::GoOn(const std::shared_ptr<CommandRun>& run) {
  while (run->next < run->chain->commands.size() && RunNext(run)) {
  }
}

bool CommandBinder::RunNext(const std::shared_ptr<CommandRun>& run) {
  // A command may end its context, and this with it: then none follows.
  const Ref<CommandBinder> self = this;
  const Type& type = *run->chain->commands[run->next++];
  std::shared_ptr<Command> command;
  const bool isMade = Try(*run->chain, nullptr, [&] {
    command = std::dynamic_pointer_cast<Command>(MakeInjected(type));
    command->binder_ = binder_;
    command->commands_ = this;
    binder_->Fill(*command, run->values);
  });
  if (!isMade) return false;
  const bool isDone = Try(*run->chain, command.get(), [&] { command->Execute(); });
  if (self && isDone && command->isRetained_ && command->state_ == Command::State::Executing) {
    command->state_ = Command::State::Waiting;
    command->run_ = run;
    waiting_.push_back(std::move(command));
    return false;
  }
  command->state_ = Command::State::Finished;
  return self && isDone;
}

void CommandBinder::Finish(Command& command) {
  const auto entry = std::find_if(waiting_.begin(), waiting_.end(),
                                  [&](const auto& waiting) { return waiting.get() == &command; });
  // A function of the command may still be running.
  FrameLoop::Later([command = std::move(*entry)] { return true; });
  waiting_.erase(entry);
  const auto run = std::move(command.run_);
  if (run->chain->isInSequence) GoOn(run);
}

}  // namespace engine

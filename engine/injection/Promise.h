// Promise<T>: an answer that may come later. Copies share it: the one who asked adds handlers, the one who
// answers settles it. Only the first settling counts. Some promises never settle; their handlers are dropped
// with them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

// Promise<> has no value.
template <class... T>
requires(sizeof...(T) <= 1) class Promise {
 public:
  using Handler = Callback<T...>;
  using ErrorHandler = Callback<std::string>;

  // The handlers run inside the call, in the order of adding.
  void Resolve(T... value) const {
    if (state_->IsSettled()) return;
    const auto state = state_;
    state->value.emplace(std::move(value)...);
    for (const Handler& handler : state->TakeHandlers()) state->Call(handler);
  }
  void Reject(std::string error) const {
    if (state_->IsSettled()) return;
    const auto state = state_;
    state->error = std::move(error);
    for (const ErrorHandler& handler : state->TakeErrorHandlers()) handler.CallGuarded(*state->error);
  }

  // Added to a promise that has settled already, a handler runs at once.
  const Promise& Then(Handler handler) const {
    if (state_->value) {
      state_->Call(handler);
    } else if (!state_->error) {
      state_->handlers.push_back(std::move(handler));
    }
    return *this;
  }
  const Promise& OnError(ErrorHandler handler) const {
    if (state_->error) {
      handler.CallGuarded(*state_->error);
    } else if (!state_->value) {
      state_->errorHandlers.push_back(std::move(handler));
    }
    return *this;
  }

 private:
  struct State {
    std::optional<std::tuple<T...>> value;
    std::optional<std::string> error;
    std::vector<Handler> handlers;
    std::vector<ErrorHandler> errorHandlers;

    bool IsSettled() const { return value || error; }

    // What the handlers keep alive goes with them.
    std::vector<Handler> TakeHandlers() {
      errorHandlers.clear();
      return std::exchange(handlers, {});
    }
    std::vector<ErrorHandler> TakeErrorHandlers() {
      handlers.clear();
      return std::exchange(errorHandlers, {});
    }

    void Call(const Handler& handler) const {
      std::apply([&](const auto&... values) { handler.CallGuarded(values...); }, *value);
    }
  };

  std::shared_ptr<State> state_ = std::make_shared<State>();
};

}  // namespace engine

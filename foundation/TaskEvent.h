#pragma once

#include <algorithm>
#include <iterator>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "foundation/Foundation.h"

namespace Orvane {

// An Event whose handlers may come and go on any thread; the main thread raises it. Other threads give it
// functions: an object and its member function belong to the main thread.
template <class... A>
class TaskEvent {
 public:
  using Handler = Callback<A...>;

  template <class... Parts>
  void Add(Parts&&... parts) {
    Handler handler(std::forward<Parts>(parts)...);
    if (!handler) return;
    const std::lock_guard hold(lock_);
    handlers_.push_back(std::move(handler));
  }
  // Removes one handler, the last equal one.
  template <class... Parts>
  void Remove(Parts&&... parts) {
    const Handler handler(std::forward<Parts>(parts)...);
    const std::lock_guard hold(lock_);
    const auto last = std::find(handlers_.rbegin(), handlers_.rend(), handler);
    if (last != handlers_.rend()) handlers_.erase(std::next(last).base());
  }
  void Clear() {
    std::vector<Handler> old;  // goes after the lock does
    const std::lock_guard hold(lock_);
    old.swap(handlers_);
  }
  bool Empty() const { return Handlers().empty(); }

  // Calls those of this moment. One of them may end the task, and this with it.
  void Raise(A... values) const {
    for (const Handler& handler : Handlers()) handler.CallGuarded(values...);
  }

 private:
  std::vector<Handler> Handlers() const {
    const std::lock_guard hold(lock_);
    return handlers_;
  }

  mutable std::mutex lock_;
  std::vector<Handler> handlers_;
};

}  // namespace Orvane

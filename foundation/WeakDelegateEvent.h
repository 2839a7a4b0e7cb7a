// A list of callbacks that others keep alive.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Format.h"
#include "engine/core/Types.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

// False for every type but the Callback specialisations below, which keeps other types out of
// WeakDelegateEvent.
template <class T>
inline constexpr bool isCallback = false;
template <class... A>
inline constexpr bool isCallback<Callback<A...>> = true;

template <class TDelegate>
requires isCallback<TDelegate>
class WeakDelegateEvent {
 public:
  void Add(const std::shared_ptr<TDelegate>& callback) { callbacks_.push_back(callback); }
  // Takes out all entries of this callback, should it have been added twice. Expired entries lock
  // to null, so removing a null callback clears them.
  void Remove(const std::shared_ptr<TDelegate>& callback) {
    std::erase_if(callbacks_, [&](const auto& own) { return own.lock() == callback; });
  }

  // Only tells the log who would be called.
  void Invoke() {
    // Expired entries go first, so the log gets one line for each callback still alive.
    std::erase_if(callbacks_, [](const auto& own) { return own.expired(); });
    for (std::size_t i = 0; i < callbacks_.size(); ++i) {
      CoreLogger::LogInfo(Format("calling delegate {0}", ShortTypeText(typeid(TDelegate))));
    }
  }

 private:
  std::vector<std::weak_ptr<TDelegate>> callbacks_;
};

}  // namespace Orvane

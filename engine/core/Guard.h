// The boundary round everything that the engine calls: an exception is logged with the object's path, that
// call ends, and the game goes on.
#pragma once

#include <utility>

namespace engine {

class Object;

// Logs the exception that is being handled. "owner" may be none.
void ReportException(const Object* owner);

// True when the action ended without an exception.
template <class Action>
bool Guard(const Object* owner, Action&& action) {
  try {
    std::forward<Action>(action)();
    return true;
  } catch (...) {
    ReportException(owner);
    return false;
  }
}

}  // namespace engine

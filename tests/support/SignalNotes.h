// For tests that watch a signal: what it does from now on is noted, also after the test has let go of the notes.
#pragma once

#include <memory>
#include <vector>

#include "engine/injection/Signal.h"

namespace engine {

// The values that it carries.
template <class Value, class S>
std::shared_ptr<std::vector<Value>> NoteValues(S& signal) {
  auto values = std::make_shared<std::vector<Value>>();
  signal.AddListener(Callback<Value>([values](Value value) { values->push_back(value); }));
  return values;
}

// How often one without a value comes.
template <class S>
std::shared_ptr<int> NoteCalls(S& signal) {
  auto count = std::make_shared<int>(0);
  signal.AddListener(Callback<>([count] { ++*count; }));
  return count;
}

}  // namespace engine

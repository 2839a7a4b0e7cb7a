// A stored text that is left out while it is empty. A record that gets such a member reads and writes its old
// texts as before.
#pragma once

#include <string>

#include "engine/core/Members.h"

namespace engine {

struct SparseText {
  std::string text;
};

template <>
const MemberKind& KindOf<SparseText>();

}  // namespace engine

// What elements of the data tree share. For the tree's own sources.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "foundation/DataElement.h"

namespace Orvane {

// The JSON text that was last read or written, if any, and when that was, counted in changes of all trees.
struct TreeText {
  std::string text;
  std::uint64_t textAt = 0, changedAt = 0;
};

struct ObjectNode : TreeText {
  TextMap<DataElement> members;
};

struct ArrayNode : TreeText {
  std::vector<DataElement> items;
};

}  // namespace Orvane

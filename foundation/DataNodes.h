// What elements of the data tree share. For the tree's own sources.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "foundation/DataElement.h"

namespace Orvane {

// A JSON text that was read or written, and when that was, counted in changes of all trees.
struct TreeText {
  std::string text;
  std::uint64_t at = 0;
};

struct TreeNode {
  std::unique_ptr<TreeText> text;  // few nodes are ever asked for theirs
  std::uint64_t changedAt = 0;
};

struct ObjectNode : TreeNode {
  TextMap<DataElement> members;
};

struct ArrayNode : TreeNode {
  std::vector<DataElement> items;
};

}  // namespace Orvane

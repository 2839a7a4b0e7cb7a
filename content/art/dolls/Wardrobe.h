// Everything that the dolls can wear. An item is one row of a table: a family of shapes, its measures, its
// colours.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"

namespace art {

// One piece of work for each row, to be done in any order.
std::vector<std::function<void()>> WardrobeOf(const Package& package, const Body& body);

}  // namespace art

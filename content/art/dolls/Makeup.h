// The lenses and eyebrows that the beauty salon offers, and that saved looks and crew members wear.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

std::vector<std::function<void()>> MakeMakeup(const Package& package);

}  // namespace art

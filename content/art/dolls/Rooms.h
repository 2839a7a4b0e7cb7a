// The furniture of the rooms in which a face is seen close up.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

std::vector<std::function<void()>> MakeSalon(const Package& package);
std::vector<std::function<void()>> MakeBath(const Package& package);

}  // namespace art

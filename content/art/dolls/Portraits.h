// Heads of people who never appear themselves: the players in the ranking.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

// Work for after all models are made, since it shows them.
std::vector<std::function<void()>> MakePortraits(const Package& package, const Body& girl, const Body& boy);

}  // namespace art

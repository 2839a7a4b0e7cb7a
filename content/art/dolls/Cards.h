// Pictures of the eight outfits from which crew members choose theirs.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

bool IsOnCard(const std::string& item);

// Work for after all models are made, since it shows them.
std::vector<std::function<void()>> MakeCards(const Package& package, const Body& girl, const Body& boy);

}  // namespace art

// What spa and clinic treat: layers on the face, in the layout of its texture.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

std::vector<std::function<void()>> MakeCare(const Package& package, const Body& girl, const Body& boy);

}  // namespace art

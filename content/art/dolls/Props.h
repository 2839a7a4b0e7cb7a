// Things of the stage that nobody wears: speakers, the microphone, and what lands on a loser's head.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

std::vector<std::function<void()>> MakeProps(const Package& package);

}  // namespace art

// The furniture of rooms, each thing a model of its own.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

std::vector<std::function<void()>> MakeSalon(const Package& package);
std::vector<std::function<void()>> MakeBath(const Package& package);
std::vector<std::function<void()>> MakeClinic(
    const Package& package);  // with the towels on its patients' laps

}  // namespace art

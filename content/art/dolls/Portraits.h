// Heads of people who never appear themselves: the players in the ranking.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

// A face without some of the patches in front of it, by how their bones' names end: not all show at once.
std::vector<Glb::Part> WithoutPatches(const Skeleton& skeleton, std::vector<Glb::Part> parts,
                                      const std::vector<std::string_view>& hidden);

// The skin once more, a hair's breadth above itself, for what is painted on it.
std::vector<Glb::Part> JustAbove(std::vector<Glb::Part> skin, bool isSecondLayer);

// Work for after all models are made, since it shows them.
std::vector<std::function<void()>> MakePortraits(const Package& package, const Body& girl, const Body& boy);

}  // namespace art

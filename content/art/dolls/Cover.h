// What of a bare doll nobody can see below a piece of clothing, however it dances. The game leaves that out.
#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "content/art/dolls/Body.h"

namespace art {

// A doll's meshes by their names.
using Bare = std::map<std::string, std::vector<Glb::Part>>;
// Triangles of each of them, then those of its lighter shapes.
using Cover = std::map<std::string, std::vector<bool>>;

Cover FindCovered(const Body& body, const Bare& bare, std::span<const Glb::Part> clothes);

}  // namespace art

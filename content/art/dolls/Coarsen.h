// Takes triangles away from clothes and limbs that bend.
#pragma once

#include <array>
#include <cstdint>
#include <glm/vec3.hpp>
#include <vector>

namespace art {

// Where a corner is in several poses.
using Places = std::array<glm::vec3, 3>;

// The same surface with fewer triangles, whose corners are some of the old ones. In each of the poses it lies
// within about `error` of the old surface. So does every thread of it: seen flat, a sleeve needs few
// triangles, but stripes and shadows on it would slip wherever it bends or twists. Corners at the same places
// stay together, so that seams close. Those that are `kept` stay where they are.
std::vector<std::uint32_t> Coarsen(const std::vector<std::uint32_t>& triangles,
                                   const std::vector<Places>& corners, float error,
                                   const std::vector<bool>& kept);

}  // namespace art

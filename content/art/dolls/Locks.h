// How locks of hair lie, as tables: Hair.h makes a shape of them.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <span>
#include <vector>

#include "content/art/dolls/Hair.h"

namespace art {

// Runs along the skull from one direction to another, given in degrees to the left of the front and up.
struct CombedLock {
  glm::vec2 from, to;
  float radius;    // at its back
  float height;    // there, above the skull
  float bend = 0;  // how far its middle lies aside, in degrees
  float tip = 4;   // the radius of its end
};

// A soft curve through points: how far out to the side, up and to the front each lies, and the lock's radius
// there.
using LooseLock = std::vector<glm::vec4>;

std::span<const CombedLock> CombedLocks(Fringe fringe);
// They stand up from the top of the head.
std::span<const LooseLock> Spikes();
// What hangs from the ribbon: one tail, or the left one of two. None for tails that are not drawn lock by
// lock.
std::span<const LooseLock> TailLocks(Back back);

}  // namespace art

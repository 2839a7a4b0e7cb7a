// Hairstyles: a shell over the skull, locks that run along it, and what hangs from it. A style is one row of
// choices.
#pragma once

#include <cstdint>
#include <string>

#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"

namespace art {

// Any fringe goes with any back, but curls cover the whole head: they go with Curls, Bob and Undercut.
enum class Fringe { Points, Swept, Spikes, Curls, Parted, Quiff };
enum class Back {
  Short,
  Bob,
  Long,
  Curls,
  Buns,
  Ponytail,
  Pigtails,
  SideTail,
  Braids,
  Puffs,
  Undercut,
  Knot
};

struct HairStyle {
  const char* id;
  Fringe fringe;
  Back back;
  float volume;                       // how far the hair stands off, 1 = usual
  std::uint32_t dark, middle, light;  // saturated throughout: dyeing changes only the hue
};

void MakeHair(const Package& package, const Body& body, const HairStyle& style);

}  // namespace art

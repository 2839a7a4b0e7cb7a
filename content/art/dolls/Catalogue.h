// The list of all that can be worn, in the form in which the game reads it: which model, material and icon an
// item has, which part of the body it covers, and what each character starts with.
#pragma once

#include "content/art/dolls/Model.h"

namespace art {

// The fifth boys' crew asks for its shorts under a name of its own.
inline constexpr const char *kShorts = "boy_bottom_001_001", *kCrewShorts = "boy_bottom_001_001_001";

// The coach's. Boys find it among their clothes, but not in the beauty salon.
inline constexpr const char* kWhistle = "boy_accessory_009";

void WriteCatalogue(const Package& package);

}  // namespace art

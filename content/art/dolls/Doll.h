// The bare dolls: skeleton, head and body, each for itself and all together.
#pragma once

#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"

namespace art {

void MakeDoll(const Package& package, const Body& body);
// The soft shadow on the floor, for both.
void MakeShadow(const Package& package);

}  // namespace art

// The paintings for faces: stars, hearts, a cat and their like for her, a pirate and flames for him.
#pragma once

#include <vector>

#include "content/art/dolls/FacePaint.h"

namespace art {

struct Painting {
  FacePaint paint;
  FacePaint sticker;  // what its button shows: all of it, or the cheek that says more
};

std::vector<Painting> MakePaintings(Doll doll);

}  // namespace art

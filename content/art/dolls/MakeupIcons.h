// Pictures of makeup for lists: close-ups of the doll who wears it, on cards with a white edge.
#pragma once

#include <string>

#include "content/art/common/Picture.h"
#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"
#include "content/art/dolls/Paint.h"

namespace art {

struct CloseUp {
  glm::vec2 middle;  // from between the eyes
  float across;
  int width, height;              // pixels
  float turn = 0;                 // degrees to the doll's left
  bool isShut = false;            // eyes closed
  Colour ground = Hex(0xBFE6F5);  // beside the head
};

// Layers lie on the skin; brows take the place of the doll's own.
enum class Worn { Layer1, Layer2, Brows };

// Works once the heads are made.
Picture DrawCloseUp(const Package& package, const Body& body, const CloseUp& view, Worn worn,
                    const Picture& makeup);

// Works once the wardrobe is made.
Picture DrawCloseUp(const Package& package, const Body& body, const CloseUp& view, const std::string& id);

// A face in one of the game's colours. Works once the heads are made.
Picture DrawSkin(const Package& package, const Body& body, CloseUp view, int index);

// One eye alone, as it fits both dolls.
Picture DrawLens(const Picture& eye);

}  // namespace art

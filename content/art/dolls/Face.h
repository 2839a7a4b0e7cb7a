// A doll's head: the skin, and in front of it flat patches with eyes, brows, lashes and mouths. Each patch
// has a bone of its own, so that a motion can wink, speak or raise a brow.
#pragma once

#include <array>

#include "content/art/common/Picture.h"
#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"
#include "content/art/dolls/Paint.h"

namespace art {

struct Iris {
  std::uint32_t dark, middle, light;
};

struct Brow {
  std::uint32_t colour;
  float width;          // half the thickness at its thickest
  float arch = 0;       // how much higher it bends than a calm one
  float tail = 0;       // how much higher its outer end lies
  float taper = 0.25f;  // what is left of the width at the outer end
  bool notched = false;
  bool jagged = false;    // like lightning
  std::uint32_t tip = 0;  // the outer end's colour, if another one
};

struct FaceLook {
  Iris iris;
  glm::vec2 eye;  // half the size of its white
  Brow brow;
  bool longLashes;
};

// Patches that show only while a motion asks for them.
inline constexpr std::array<const char*, 8> kHidden = {"L Closed", "R Closed", "Mouth Laugh", "Mouth Oh",
                                                       "L Fist",   "R Fist",   "L Finger",    "R Finger"};

// Which place of a face a texture shows. Each doll has a layout of its own for its head and the first layer
// of makeup; the second layer keeps proportions and fits both.
enum class Layout { Girl, Boy, Both };
// Seen from the front, in lengths from the head's centre; `uv` counts from the upper left.
glm::vec2 FacePlace(Layout layout, const glm::vec2& uv);

const FaceLook& LookOf(Doll doll);
// What the skin colours of the game are multiplied with. His are lighter than hers, so his skin is darker.
Colour SkinOf(Doll doll);

Picture PaintHead(const Body& body);
Picture PaintEye(const Iris& colours, const glm::vec2& half);
Picture PaintBrow(const Brow& brow);
Picture PaintLashes(const FaceLook& look);

// Adds the four renderers "head", "eyeball", "eyebrow" and "eyelash". The girl's have a blend shape for each
// face of her crew. `materials` names one material for each renderer.
void AddHead(Model& model, const Body& body, const std::vector<std::string>& materials);

}  // namespace art

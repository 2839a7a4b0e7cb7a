// What is painted on a face: dabs of colour, placed as one sees the face from the front. The same dabs are
// laid into the layouts of both dolls' textures, and shown as stickers in lists.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "content/art/common/Picture.h"
#include "content/art/dolls/Body.h"
#include "content/art/dolls/Face.h"
#include "content/art/dolls/Paint.h"

namespace art {

struct Dab {
  glm::vec2 middle;  // from between the eyes; shape and tint count from here
  float reach;       // nothing of it lies further away
  Canvas::Shape shape;
  Canvas::Tint tint;
  float soft = 0;      // half the width of the edge
  bool wraps = false;  // keeps its shape on the round cheek, else as one sees it from the front
};
using FacePaint = std::vector<Dab>;  // later ones lie on earlier ones

// The same colour everywhere.
Canvas::Tint Plain(std::uint32_t colour, float opacity = 1);

// One of many places strewn over an oval round (0, 0), without rows. `share` of the oval lies further in.
glm::vec2 Strewn(const glm::vec2& radii, int index, float share);

// A layer of makeup with everything in its place on this doll's face. Both dolls share `Layout::Both`.
Picture PaintLayer(const FacePaint& paint, const Body& body, Layout layout);

// The painting alone on a white rim, as large as fits.
Picture DrawSticker(const FacePaint& paint, int width, int height);

}  // namespace art

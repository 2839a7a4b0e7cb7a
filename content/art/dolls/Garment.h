// What all clothes have in common: from a field and colours in space to a model, and one item for each
// colourway.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "content/art/dolls/Atlas.h"
#include "content/art/dolls/Body.h"
#include "content/art/dolls/Model.h"
#include "content/art/dolls/Thumbnail.h"

namespace art {

// Weaves and prints that any garment can carry.
enum class Weave {
  Plain,
  Stripes,
  Wide,
  Upright,
  Checks,
  Dots,
  Denim,
  Sequins,
  Patches,
  Flames,
  Stars,
  Zigzag
};
enum class Motif { None, Star, Heart, Bolt, Flower, Moon, Whistle, Seven, Rocket, Gamepad };

// The colours of one item. Every style uses all four in its own way.
struct Colourway {
  std::uint32_t main, second, trim, print;
};

// Points of a shape that were added as one piece.
struct Span {
  std::size_t from = ~std::size_t{0}, to = ~std::size_t{0};
  bool Has(std::size_t point) const { return point >= from && point < to; }
};

struct Garment {
  std::string renderer;  // no two things that are worn together have the same
  std::string style;     // as "girl_top_001"
  Shape shape;
  Field field;            // for the shadows in its folds
  float fold = 12;        // how deep those are
  bool mirrored = false;  // the shape is the left half of a pair
  // Triangles that a coat hides form a second part.
  std::function<bool(const std::array<glm::vec3, 3>&)> hidden{};
  Span hiddenPiece{};  // belongs to it, too
  Weigh weigh;
  // What moves in another way: a skirt that hangs from the waist, the shorts below a dress.
  Span otherPiece{};
  Weigh weighOther{};
  std::function<Colour(const Atlas::Spot&, const Colourway&)> paint;
  std::function<float(const Atlas::Spot&)> shine{};  // see HairShine
  // A blend shape, and where it takes each point.
  std::string morph{};
  std::function<glm::vec3(const glm::vec3&)> moved{};
  View view{};                                          // in its thumbnail
  std::function<glm::vec3(const glm::vec3&)> packed{};  // where a point lies there, if elsewhere
  int texture = 384;                                    // pixels across
  Errors lighter = {3, 5};                              // see Lighten
};

// Of trousers in their lightest shape: where legs bend, coarse ones would show what is worn below them.
constexpr float kLightTrousers = 5.5f;

// A garment with the surface and the colours of `cut`, which has to outlive it.
template <class Cut>
Garment MakeGarment(std::string renderer, std::string style, const Cut& cut) {
  Garment garment;
  garment.renderer = std::move(renderer);
  garment.style = std::move(style);
  garment.field = [&cut](const glm::vec3& p) { return cut(p); };
  garment.paint = [&cut](const Atlas::Spot& spot, const Colourway& colours) {
    return cut.Paint(spot, colours);
  };
  return garment;
}

// Saves an item for each colourway, which adds its number to the style's name.
void SaveGarment(const Package& package, const Body& body, const Garment& garment,
                 const std::vector<Colourway>& colourways);
// Saves a style that comes in one colour and is itself the item.
void SaveGarment(const Package& package, const Body& body, const Garment& garment, const Colourway& colours);

// At rest the arms are spread; pictures show them hanging.
std::vector<Glb::Part> HangArms(const Body& body, std::vector<Glb::Part> parts);

// From a place on the cloth to the middle of the nearest dot.
glm::vec2 ToDot(const glm::vec2& at);
// The cloth's own colour at a place that lies so far across and up on it. Flames burn from height 0.
Colour WeaveColour(Weave weave, const Colour& main, const Colour& second, const glm::vec2& at, float soft);
float MotifShape(Motif motif, const glm::vec2& at, float radius);

}  // namespace art

/*
 * Makes trousers and skirts in two different ways. Trousers are a field around the body's legs and
 * trunk, which is turned into a surface, rid of what lies inside the body and simplified. A skirt
 * is a grid of points placed directly, pleat by pleat, and is added behind a pair of short
 * trousers worn under it. MakeBottom notes where the skirt's points begin, and by that mark
 * weighing and painting tell the two pieces apart.
 */
#include "content/art/dolls/Bottoms.h"

#include <glm/gtc/constants.hpp>

namespace art {
namespace {

constexpr std::size_t kTrouserTriangles = 1020, kShortsTriangles = 260;

}  // namespace

// A fit below 3 puts the waist 66 lower than others have it. Length is a share of the way from the
// hip, 0, down to a height of 34, 1.
Trousers::Trousers(const Body& body, const BottomStyle& style) : body_(body), style_(style) {
  waist_ = body.Joint("Pelvis").y + (style.fit < 3 ? -8 : 58);
  hem_ = glm::mix(body.hip.y, 34.0f, style.length);
}

// First finds how far the cloth stands off the leg at this height, then subtracts that from the
// leg's field, which moves the surface outwards. Trunk and legs are joined and cut at last between
// the legs, at the waist and at the hem.
float Trousers::operator()(const glm::vec3& p) const {
  const float low = Ramp(body_.hip.y - 30, hem_, p.y);
  // Shirts hang over the waist, so it lies close.
  float fit =
      glm::mix(5.0f, glm::mix(style_.fit, style_.hemFit, low), Ramp(body_.hip.y + 36, body_.hip.y - 44, p.y));
  if (style_.gathered) fit -= 9 * Ramp(hem_ + 34, hem_ + 16, p.y);
  // The calf is slim, but cloth falls from the knee. Tight legs go into the socks, all others over them.
  const bool tight = style_.hemFit < 4;
  if (!style_.gathered && !tight) fit += 6 * Ramp(body_.knee.y, body_.ankle.y, p.y);
  if (!tight) fit = std::max(fit, 16 * Ramp(body_.knee.y, 180, p.y));
  // Underwear ends where tight legs begin to bend.
  if (tight) fit = std::max(fit, 6 * Ramp(body_.hip.y - 120, body_.hip.y - 84, p.y));
  if (style_.turnUp) fit += 3.5f * Ramp(hem_ + 25, hem_ + 21, p.y);
  const float legs = body_.Leg(p) - fit;
  float cloth = Join(body_.Trunk(p) - 6, legs, 30);
  // Wide legs would melt into one and hang between the knees like a tent.
  const float gap = glm::mix(-12.0f, 6.0f, Ramp(body_.hip.y - 62, body_.hip.y - 112, p.y));
  cloth = Meet(cloth, gap - std::abs(p.x), 5);
  cloth = Meet(cloth, p.y - waist_, 5);
  return Meet(cloth, hem_ - p.y, 6);
}

Colour Trousers::Paint(const Atlas::Spot& spot, const Colourway& colours) const {
  const glm::vec3& p = spot.point;
  const float soft = spot.soft;
  const Colour trim = Hex(colours.trim), print = Hex(colours.print);
  // The angle about the body's middle at the waist, and about a leg's own axis, 66 to the side,
  // further down: 0 in front, a quarter turn on the outside. Multiplied by a radius, it gives
  // lengths along the cloth.
  const float turn =
      std::atan2(std::abs(p.x) - glm::mix(0.0f, 66.0f, Ramp(body_.hip.y + 20, body_.hip.y - 60, p.y)), p.z);
  const float low = style_.weave == Weave::Flames ? hem_ + 8 : 0;
  Colour colour =
      WeaveColour(style_.weave, Hex(colours.main), Hex(colours.second), {turn * 58, p.y - low}, soft);
  const float side = std::abs(turn - glm::half_pi<float>()) * 55;
  const float outer = p.x == 0 ? 99 : side;
  if (style_.sideStripe) {
    // The wide band must come first, as the narrow one is laid over its middle.
    Lay(colour, trim, outer - 8, soft);
    Lay(colour, print, outer - 3.2f, soft);
  } else {
    // Darkest, by a fifth, on the seam itself and gone about 2 away from it.
    colour *= 1 - 0.20f * std::clamp(1.3f - outer / 1.6f, 0.0f, 1.0f);  // seam
  }
  // This edge at 23 falls in the middle of the step that the field makes between 21 and 25 above
  // the hem.
  if (style_.turnUp) Lay(colour, trim, p.y - hem_ - 23, soft);
  if (style_.gathered)
    Lay(colour, glm::mix(Hex(colours.main), Colour(0.1f, 0.05f, 0.2f), 0.2f), p.y - hem_ - 18, soft);
  if (!style_.turnUp && !style_.gathered)
    colour *= 1 - 0.16f * std::clamp(1.5f - std::abs(p.y - hem_ - 13) / 1.5f, 0.0f, 1.0f);
  if (p.z > 0) {  // pockets
    // The line of a circle with radius 44 about a point at the side, just below the waist. It
    // fades out between 84 and 98 from the middle, before it gets to the side seam.
    const float pocket = std::abs(glm::distance(glm::vec2(std::abs(p.x), p.y), {104, waist_ - 30}) - 44);
    colour *= 1 - 0.20f * std::clamp(1.5f - pocket / 1.4f, 0.0f, 1.0f) * Ramp(98, 84, std::abs(p.x));
  }
  return colour;
}

namespace {

// Half the waist's width and half its depth.
constexpr glm::vec2 kWaist(89, 69);

// A skirt is drawn, not carved: its pleats are sharp.
class Skirt {
 public:
  Skirt(const Body& body, const BottomStyle& style) : style_(style), top_(body.Joint("Pelvis").y + 44) {}

  // `turn` counts pleats, `down` runs from the waist to the hem.
  glm::vec3 Place(float turn, float down, float inwards) const {
    const float pleat = turn - std::floor(turn);
    // Rises from 0 to 1 over the first 72 hundredths of a pleat and drops back over the rest: 0.36
    // and 0.86 both give a half.
    const float fold = pleat < 0.72f ? pleat / 0.72f : (1 - pleat) / 0.28f;
    // Towards the hem the crest leans over the next pleat. There a turn of 0.72 is moved to 0.94
    // while the valley at 1 stays, so the falling side is squeezed from 0.28 to 0.06 of a pleat
    // and looks like a sharp fold.
    const float angle =
        (turn + 0.22f * fold * down) / static_cast<float>(style_.pleats) * glm::two_pi<float>();
    // It lies close to the hips where shirts hang over it, and flares below them.
    const float below = style_.length * down, hips = std::pow(std::min(below / 58, 1.0f), 1.6f);
    // 0 down to 40 below the waist, 1 at the hem. The skirt must be longer than 40, or this
    // division fails.
    const float open = std::max(below - 40, 0.0f) / (style_.length - 40);
    // The flare reaches hemFit at the hem. The pleats add from -6 in a valley to 6 on a crest, at
    // full depth from half of the flaring part on.
    const float out =
        style_.hemFit * std::pow(open, 0.9f) + (fold - 0.5f) * 12 * Ramp(0, 0.5f, open) - inwards;
    return {std::sin(angle) * (kWaist.x + 14 * hips + out), top_ - below - 3 * fold * open,
            std::cos(angle) * (kWaist.y + 8 * hips + out)};
  }

  Shape Draw() const {
    Shape shape;
    constexpr float kFolds[] = {0, 0.36f, 0.72f, 0.86f};
    Add(shape, std::vector<float>(std::begin(kFolds), std::end(kFolds)), 6, 0);
    // One column for each pleat, at half its fold, is enough for a smooth surface. Being 8
    // inwards, it stays behind the valleys, which go in by 6.
    Add(shape, {0.36f}, 6, 8);  // the lining
    return shape;
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3& p = spot.point;
    const float down = (top_ - p.y) / style_.length;
    Colour colour = WeaveColour(style_.weave, Hex(colours.main), Hex(colours.second),
                                {std::atan2(p.x, p.z) * 98, p.y}, spot.soft);
    const float up = (1 - down) * style_.length;
    const float turn =
        std::atan2(p.x / kWaist.x, p.z / kWaist.y) / glm::two_pi<float>() * static_cast<float>(style_.pleats);
    // Takes back the lean that Place gives the pleats, by about its size at a crest, so that the
    // shadows follow the folds down.
    const float pleat = turn - 0.2f * down - std::floor(turn - 0.2f * down);
    const float valley = std::max(Ramp(0.20f, 0.0f, pleat), Ramp(0.78f, 1.0f, pleat));
    colour *= glm::mix(Colour(1), Colour(0.80f, 0.68f, 0.74f), valley * Ramp(0.05f, 0.35f, down));
    // A band from 12.5 to 21.5 above the hem.
    Lay(colour, Hex(colours.trim), std::abs(up - 17) - 4.5f, spot.soft);
    // A normal that points to the axis belongs to the inside, as Add turns those of the lining.
    // This comes last because it replaces all the colours laid before.
    if (glm::dot(glm::vec2(spot.normal.x, spot.normal.z), glm::vec2(p.x, p.z)) < 0)
      colour = Hex(colours.main) * Colour(0.62f, 0.52f, 0.60f);
    return colour;
  }

  float Top() const { return top_; }

 private:
  void Add(Shape& shape, const std::vector<float>& folds, int rows, float inwards) const {
    // Points are appended, so the triangles' indices must start after those already there. Draw
    // relies on this for its second call.
    const std::uint32_t first = static_cast<std::uint32_t>(shape.points.size());
    const int columns = style_.pleats * static_cast<int>(folds.size());
    const float side = inwards > 0 ? -1.0f : 1.0f;
    for (int column = 0; column < columns; ++column) {
      const int count = static_cast<int>(folds.size());
      const float turn = static_cast<float>(column / count) + folds[column % count];
      for (int row = 0; row <= rows; ++row) {
        const float down = static_cast<float>(row) / static_cast<float>(rows);
        shape.points.push_back(Place(turn, down, inwards));
        // Normals come from neighbours on the drawn surface itself, 0.12 of a pleat to each side,
        // which softens the light on the folds. At the waist the step upwards is held at 0, so
        // only the one below counts.
        const glm::vec3 across = Place(turn + 0.12f, down, inwards) - Place(turn - 0.12f, down, inwards);
        const glm::vec3 along =
            Place(turn, down + 0.02f, inwards) - Place(turn, std::max(down - 0.02f, 0.0f), inwards);
        shape.normals.push_back(glm::normalize(glm::cross(along, across)) * side);
      }
    }
    for (int column = 0; column < columns; ++column) {
      for (int row = 0; row < rows; ++row) {
        const std::uint32_t height = static_cast<std::uint32_t>(rows) + 1;
        // Points lie column by column. With 6 rows a column has 7 of them, and row 3 of column 2
        // is first + 17. The remainder below joins the last column to the first and closes the
        // ring.
        const std::uint32_t a =
            first + static_cast<std::uint32_t>(column) * height + static_cast<std::uint32_t>(row);
        const std::uint32_t b = first + static_cast<std::uint32_t>((column + 1) % columns) * height +
                                static_cast<std::uint32_t>(row);
        // The lining has the opposite winding, to match its turned normals and face inwards.
        if (inwards > 0) {
          shape.triangles.insert(shape.triangles.end(), {a, b, a + 1, b, b + 1, a + 1});
        } else {
          shape.triangles.insert(shape.triangles.end(), {a, a + 1, b, b, a + 1, b + 1});
        }
      }
    }
  }

  const BottomStyle& style_;
  float top_;
};

// What belongs to skirts and dresses, so that a high knee shows no underwear.
const BottomStyle kShortTrousers = {.id = "", .length = 0.20f, .fit = 2.5f, .hemFit = 5};

// The box goes 20 beyond waist and hem, so the field's cuts lie inside it. These cuts close the
// trousers with lids across the body, and Remove takes out what is deeper than 8 in it. Simplify
// comes afterwards, so no triangles are spent on hidden parts.
Shape Sew(const Body& body, const Trousers& trousers, std::size_t triangles) {
  Shape shape = Skin([&](const glm::vec3& p) { return trousers(p); },
                     {{-190, trousers.Hem() - 20, -120}, {190, trousers.Waist() + 20, 130}}, 8.5f);
  shape.Remove([&](const glm::vec3& p) { return body.Form(p) < -8; });
  Simplify(shape, triangles, 1.4f);
  return shape;
}

}  // namespace

Shape MakeShorts(const Body& body) {
  return Sew(body, Trousers(body, kShortTrousers), kShortsTriangles);
}

void CutKnees(Shape& shape, const Body& body, const Field& field, float length) {
  // Shorter legs end above the knee or close to it and need no edges for its bend.
  if (length <= 0.6f) return;
  for (const float side : {-1.0f, 1.0f}) {
    // All three rings lie within the 38 on either side of the knee over which Weigh passes from
    // thigh to calf.
    for (const float step : {-18.0f, 0.0f, 18.0f})
      CutRing(shape, field, body.knee * glm::vec3(side, 1, 1) + glm::vec3(0, step, 0), {0, 1, 0}, 80);
  }
}

void MakeBottom(const Package& package, const Body& body, const BottomStyle& style) {
  const Trousers trousers(body, style.skirt ? kShortTrousers : style);
  const Skirt skirt(body, style);

  Garment garment = MakeGarment("bottom", style.id, trousers);
  garment.lighter = {3.6f, kLightTrousers};
  Shape& shape = garment.shape;
  shape = style.skirt ? MakeShorts(body) : Sew(body, trousers, kTrouserTriangles);
  if (!style.skirt) body.CutHips(shape, garment.field);
  if (style.skirt) {
    // Must be read after the shorts are made and before the skirt is added, since points from this
    // index on are weighed and painted as the skirt.
    garment.otherPiece.from = shape.points.size();
    garment.weighOther = [&](const glm::vec3& p, Glb::Vertex& vertex) { body.WeighSkirt(p, vertex); };
    shape.Add(skirt.Draw());
  } else {
    CutKnees(shape, body, garment.field, style.length);
  }

  garment.weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) { body.Weigh(p, vertex); };
  // Like the functions for weighing, this one holds references to locals, the garment among them,
  // and so is of use only until MakeBottom returns.
  garment.paint = [&](const Atlas::Spot& spot, const Colourway& colours) {
    if (garment.otherPiece.Has(spot.source)) return skirt.Paint(spot, colours);
    return style.skirt ? Hex(colours.main) * 0.86f : trousers.Paint(spot, colours);
  };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

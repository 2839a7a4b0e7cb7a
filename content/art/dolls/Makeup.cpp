/*
 * Turns tables of make-up into textures and icons. The Paint functions make dabs out of a row: a
 * place, a shape whose value is negative inside, and a colour. Places are measured from the point
 * between the eyes, x to the side and y up, and what belongs to one side of the face is drawn
 * again on the other. MakeMakeup draws nothing itself but queues jobs. A texture job saves its
 * picture and keeps it in the package's gallery; the icon job of the same row fetches it there by
 * name, so it must run later. The jobs refer to the package, the bodies and the rows, which must
 * outlive them.
 */
#include "content/art/dolls/Makeup.h"

#include <fmt/format.h>

#include <iterator>

#include "content/art/dolls/Catalogue.h"
#include "content/art/dolls/Face.h"
#include "content/art/dolls/MakeupIcons.h"
#include "content/art/dolls/Paintings.h"
#include "content/art/dolls/Portraits.h"
#include "content/art/dolls/Wardrobe.h"
#include "game/progress/SkinColours.h"

namespace art {
namespace {

using glm::vec2, glm::vec4;

// Saved looks count the rows: add new ones at the end.
constexpr Iris kLenses[] = {
    {0x33160E, 0x7E3F1E, 0xDE9350},  // chestnut
    {0x12306E, 0x2F7FD6, 0xA6E4FF},  // sky
    {0x1B4A1C, 0x4C9A35, 0xCDF08A},  // leaf
    {0x5A2E08, 0xC98313, 0xFFE07A},  // honey
    {0x2C3648, 0x71839C, 0xD6E4F0},  // mist
    {0x35186E, 0x8450D0, 0xDDB8FF},  // violet
    {0x6E1446, 0xE0489A, 0xFFC0DC},  // candy
    {0x0B4A5E, 0x12B5BE, 0xA8FFE6},  // lagoon
};
// Between her eyes and his, so that one set fits below the lashes of both.
constexpr glm::vec2 kLensHalf(37, 38.5f);

// A row's place is its number in the file names: the first becomes texture/eyebrow/eyebrow_001 and
// sprite/eyebrow/eyebrow_001. Moving or removing a row therefore gives every later one another
// name.
constexpr Brow kGirlBrows[] = {
    {.colour = 0x2E1E1C, .width = 3.6f},
    {.colour = 0x4A2A1C, .width = 3.4f, .arch = 4, .taper = 0.15f},
    {.colour = 0x6B3A20, .width = 4.6f, .tail = 3, .taper = 0.4f},
    {.colour = 0x3A2420, .width = 2.6f, .arch = 2},
    {.colour = 0x2E1E1C, .width = 4.4f, .arch = 5, .tail = 2, .taper = 0.12f},
    {.colour = 0x8F4A26, .width = 3.6f},
    {.colour = 0xA8431E, .width = 4.0f, .arch = 3},
    {.colour = 0xB07A3C, .width = 3.8f, .tail = 2},
    {.colour = 0xE8402E, .width = 3.8f, .arch = 5, .taper = 0.15f, .tip = 0xFFC02E},
    {.colour = 0x6B3A20, .width = 5.4f, .arch = 1, .tail = 4, .taper = 0.5f},
    {.colour = 0x2E1E1C, .width = 4.2f, .arch = 2, .notched = true},
    {.colour = 0xE0489A, .width = 4.2f, .arch = 3, .tip = 0x3E9BE8},
    {.colour = 0xD9488F, .width = 4.0f, .arch = 3},
    {.colour = 0x7B4FC0, .width = 4.4f, .tail = 5, .taper = 0.15f},
    {.colour = 0x2E7FC8, .width = 3.8f, .arch = 5},
    {.colour = 0x1E9C8A, .width = 4.6f, .arch = 2, .notched = true},
};

// Numbered apart from hers, under boy_brow, and heavier: the widths run from 4.4 to 6.2, hers from
// 2.6 to 5.4.
constexpr Brow kBoyBrows[] = {
    {.colour = 0x3A2420, .width = 5.2f},
    {.colour = 0x241A1C, .width = 6.2f, .tail = 3, .taper = 0.45f},
    {.colour = 0xE8402E, .width = 5.6f, .tail = 2, .taper = 0.4f, .tip = 0xFFC02E},
    {.colour = 0x241A1C, .width = 5.0f, .arch = 1, .notched = true},
    {.colour = 0x6B3A20, .width = 5.6f, .tail = 2, .taper = 0.4f},
    {.colour = 0x241A1C, .width = 4.4f, .arch = 2},
    {.colour = 0x2E7FC8, .width = 5.2f, .tail = 4, .jagged = true},
    {.colour = 0x1E9C8A, .width = 5.6f, .arch = 2, .notched = true},
};

// White grains, the same each time, within a square of twice the reach.
FacePaint Glitter(const vec2& middle, float reach, int count) {
  FacePaint grains;
  for (int i = 1; i <= count; ++i) {
    // Counting from 1 lets the share end at exactly 1. With a count of 0 the loop is never
    // entered, so nothing is divided by it. Every third grain is a big one: 7 of the 22 on the
    // lips.
    const vec2 place = Strewn(vec2(reach), i, static_cast<float>(i) / static_cast<float>(count));
    const float size = i % 3 == 0 ? 3.2f : 1.9f;
    grains.push_back({middle + place, 6, [size](const vec2& p) { return flat::Star(p, size); },
                      [](const vec2&) { return vec4(1, 1, 1, 0.95f); }});
  }
  return grains;
}

struct Lipstick {
  std::uint32_t colour;
  bool glitters = false;
};
constexpr Lipstick kLipsticks[] = {
    {0xF27A93},       {0xE0405E},       {0xC41E3A},       {0xF0609E},       {0xFF8A6B}, {0xB8324F},
    {0x8E2A4C},       {0xD98A7A},       {0xC86BD8},       {0x8450D0},       {0x3F8CE8}, {0x25B8AE},
    {0xFF8FC4, true}, {0xE8344A, true}, {0xF2A93B, true}, {0x9B7BF2, true},
};

// Round the line of the resting smile.
constexpr vec2 kMouth(0, -86);
// Negative between the edges of the lips, with p measured from kMouth. The smile is a parabola, at
// -8.4 in the middle and about 5.3 at x = 37. Each lip's fullness sinks from 1 in the middle to 0
// at its half width; without the max, pow would get a negative base beyond that and return NaN.
// The bow dents the upper lip: at x = 0 it rises 12.5 * 0.66 = 8.25 to about -0.15, while the
// lower one reaches -8.4 - 15 = -23.4. The largest of the three distances keeps only what lies
// within all bounds.
float Lips(const vec2& p) {
  const float smile = -8.4f + 16 * (p.x / 40) * (p.x / 40);
  const auto full = [&](float half) { return std::pow(std::max(0.0f, 1 - p.x * p.x / (half * half)), 0.7f); };
  const float bow = 1 - 0.34f * std::exp(-p.x * p.x / 30);
  const float above = p.y - (smile + 12.5f * full(37) * bow), below = smile - 15 * full(34) - p.y;
  return std::max({above, below, std::abs(p.x) - 37});
}

FacePaint PaintLips(const Lipstick& stick) {
  const Colour colour = Hex(stick.colour);
  FacePaint paint = {
      {kMouth, 40, Lips,
       [=](const vec2& p) {
         // The colour is darkened to 0.86 at the top and mixed with a little white further down,
         // so that the lower lip looks fuller. An opacity of 0.86 lets some skin through.
         return vec4(glm::mix(colour * 0.86f, glm::mix(colour, Colour(1), 0.16f), Ramp(-2, -16, p.y)), 0.86f);
       },
       1.6f}};
  const flat::Stroke shine({{-13, -15.5f, 0.6f}, {-4, -17.5f, 1.9f}, {7, -17, 1}});
  paint.push_back({kMouth, 40, shine, [](const vec2&) { return vec4(1, 1, 1, 0.7f); }, 1});
  if (stick.glitters) {
    for (Dab& grain : Glitter(kMouth + vec2(0, -9), 26, 22)) {
      // A grain's middle is a place on the face, but Lips wants one relative to the mouth. Only
      // grains more than 2.5 inside the outline are kept, or the stars would stick out over the
      // edge of the lips.
      if (Lips(grain.middle - kMouth) < -2.5f) paint.push_back(std::move(grain));
    }
  }
  return paint;
}

struct Blush {
  // Lines, Freckles and Glitter are laid over the same soft oval that Round has alone; Heart and
  // Swept replace it.
  enum class Form { Round, Heart, Swept, Lines, Freckles, Glitter };
  std::uint32_t colour;
  Form form = Form::Round;
};
constexpr Blush kBlushes[] = {
    {0xFF7A8A},
    {0xFF9A6B},
    {0xF0559A},
    {0xFF6B6B, Blush::Form::Swept},
    {0xD078D8},
    {0xFF5C8A, Blush::Form::Heart},
    {0xFF7A8A, Blush::Form::Lines},
    {0xF08A5C, Blush::Form::Freckles},
    {0xFF8FC4, Blush::Form::Glitter},
    {0xFFB04A, Blush::Form::Glitter},
};
constexpr vec2 kCheek(94, -62);

FacePaint PaintBlush(const Blush& blush) {
  using enum Blush::Form;
  FacePaint paint;
  // The function it returns holds copies of the colour and the opacity, because the dabs are still
  // called when PaintBlush has returned.
  const auto tint = [&](float opacity) {
    return [=, colour = Hex(blush.colour)](const vec2&) { return vec4(colour, opacity); };
  };
  for (const float side : {1.0f, -1.0f}) {
    const vec2 middle = kCheek * vec2(side, 1);
    const auto add = [&](const Canvas::Shape& shape, float opacity, float soft = 0) {
      paint.push_back({middle, 60, shape, tint(opacity), soft});
    };
    if (blush.form == Heart) {
      add([](const vec2& p) { return flat::Heart(p, 24); }, 0.7f, 4);
    } else if (blush.form == Swept) {  // up to the temples
      add(
          [side](const vec2& p) {
            // Turns the left and the right cheek into the same one, where positive x leads
            // outwards. The stripe then rises from (-14, -8) to (26, 16) towards either temple.
            const vec2 q(p.x * side, p.y);
            return flat::Line(q, {-14, -8}, {26, 16}) - 6;
          },
          0.75f, 17);
    } else {
      add([](const vec2& p) { return flat::Oval(p, {19, 14}); }, 0.74f, 20);
    }
    if (blush.form == Lines) {
      // These are not mirrored: p.x is used as it comes, so the strokes lean the same way on both
      // cheeks.
      for (const float x : {-12.0f, 0.0f, 12.0f})
        paint.push_back({middle, 60,
                         [x](const vec2& p) {
                           return flat::Line(p, {x - 3, -8}, {x + 3, 8}) - 2;
                         },
                         [](const vec2&) { return vec4(Hex(0xC8304C), 0.9f); }});
    }
    if (blush.form == Freckles) {
      // Here the places are mirrored by hand, as each freckle is a dab of its own: the one at -20
      // lies 20 nearer to the nose on either side.
      for (const vec2& dot : {vec2(-20, 4), {-9, -6}, {-6, 8}, {5, 0}, {14, -8}, {17, 7}})
        paint.push_back({middle + dot * vec2(side, 1), 6, [](const vec2& p) { return glm::length(p) - 2.3f; },
                         [](const vec2&) { return vec4(Hex(0x9A4E30), 0.9f); }});
    }
    if (blush.form == Blush::Form::Glitter) {
      // The using enum above puts an enumerator called Glitter into this scope, where it hides the
      // function; hence the art:: in front. Both cheeks get the same pattern, shifted but not
      // mirrored.
      for (Dab& grain : art::Glitter(middle, 26, 14)) paint.push_back(std::move(grain));
    }
  }
  return paint;
}

struct Shadow {
  std::uint32_t inner, outer;
  bool glitters = false;
};
constexpr Shadow kShadows[] = {
    {0xFFB3C9, 0xF0609E},       {0xC9AEF0, 0x8450D0},       {0x9FDCFF, 0x2F8CEB},
    {0xA8F0DC, 0x20B9A8},       {0xFFE27A, 0xFF9A2E},       {0xFFC2A8, 0xE0604A},
    {0xFFDF5C, 0xF0559A},       {0xD6DCEC, 0x6E7A9C},       {0xFF8FC4, 0x8450D0},
    {0xFFE2B8, 0xBC8A5E},       {0x7FE8C0, 0x3F7CF0},       {0xB8F070, 0x25A86B},
    {0xFFD0E4, 0xF078B8, true}, {0xD8C4FF, 0x7B5FE8, true}, {0xBDEBFF, 0x4FA2FF, true},
    {0xFFE9A0, 0xEEA828, true},
};

// The whole lid: it is seen when the eye is shut.
constexpr vec2 kEye(74, 0), kLid(55, 51);
FacePaint PaintShadow(const Shadow& shadow) {
  FacePaint paint;
  for (const float side : {1.0f, -1.0f}) {
    const vec2 middle = kEye * vec2(side, 1);
    paint.push_back({middle, 90,
                     [side](const vec2& p) {
                       // An oval cut off from below, with the corners rounded by Meet. The cut
                       // lies at y = -6 on the half towards the nose and climbs by 0.3 for each
                       // unit outwards, so at x = 40 it is at 6.
                       const vec2 q(p.x * side, p.y);
                       const float lid =
                           Meet(flat::Oval(q - vec2(4, 10), kLid), 0.3f * std::max(q.x, 0.0f) - 6 - q.y, 10);
                       return Join(lid, flat::Line(q, {34, 20}, {66, 36}) - 9, 20);  // drawn out like a wing
                     },
                     [=](const vec2& p) {
                       // Two things lead from the inner to the outer colour: the way outwards, and
                       // thinness. The strength is at most 0.9, by the lashes, where at least 1.15
                       // - 0.9 = 0.25 of the outer colour is mixed in. High on the lid it sinks to
                       // 0.36 and that share grows to 0.79, even near the nose.
                       const float out = Ramp(-30, 40, p.x * side);
                       // Powder: most of it lies by the lashes, and none has an edge.
                       const float strength = glm::mix(0.9f, 0.36f, Ramp(12, 56, p.y)) *
                                              glm::mix(0.6f, 1.0f, Ramp(-46, 0, p.x * side));
                       // Where it is thin it is purer, or it would look like ash on dark skin.
                       const Colour colour =
                           glm::mix(Hex(shadow.inner), Hex(shadow.outer), std::max(out, 1.15f - strength));
                       const float grey = (colour.r + colour.g + colour.b) / 3;
                       // A factor above 1 pushes the colour away from its own grey instead of
                       // towards it. At a strength of 0.9 it is 1.08, at 0.36 about 1.51. Channels
                       // can leave the range from 0 to 1 this way, so the result is clamped.
                       const Colour pure = glm::mix(Colour(grey), colour, 1 + 0.8f * (1 - strength));
                       return vec4(glm::clamp(pure, 0.0f, 1.0f), strength);
                     },
                     13});
    if (!shadow.glitters) continue;
    for (Dab& grain : Glitter(middle + vec2(4 * side, 26), 50, 44)) {
      const vec2 q = grain.middle - middle;
      // The grains are strewn over a square that is larger than the lid. Those that stay are above
      // y = 2 and at least 3 inside the oval from which the shadow was cut; keep the two ovals
      // alike when changing one.
      if (q.y > 2 && flat::Oval(q - vec2(4 * side, 10), kLid) < -3) paint.push_back(std::move(grain));
    }
  }
  return paint;
}

struct Liner {
  std::uint32_t colour;
  float width = 2.6f;
  float wing = 18;      // how far it is drawn out beyond the eye
  bool isBelow = true;  // round the whole eye
};
constexpr Liner kLiners[] = {
    {0x2E1E2C},
    {0x2E1E2C, 3.8f, 30, false},
    {0x5A3320, 2.6f, 14},
    {0x2F4A8A, 3.2f, 24},
    {0x1E9C8A, 3.2f, 24},
    {0x8450D0, 3.2f, 24},
    {0xE0489A, 3.2f, 24},
    {0xFFFFFF, 3.0f, 20},
    {0xF2A93B, 3.4f, 30, false},
    {0x2F8CEB, 4.2f, 34, false},
};

constexpr vec2 kEyeCorner(43, 45);  // just outside the eye
FacePaint PaintLiner(const Liner& liner) {
  FacePaint paint;
  for (const float side : {1.0f, -1.0f}) {
    // Three points with a radius each, running outwards and up to a fine end. With a width of 2.6
    // and a wing of 18 the end lies at (40 + 14.4, 27 + 9) = (54.4, 36).
    const flat::Stroke wing({{26, 36, liner.width},
                             {38, 27, 1.3f * liner.width},
                             {40 + 0.8f * liner.wing, 27 + 0.5f * liner.wing, 0.6f}});
    paint.push_back({kEye * vec2(side, 1), 90,
                     [=](const vec2& p) {
                       const vec2 q(p.x * side, p.y);
                       // The eye's outline, moved up and made larger on all sides. Moving the
                       // outer one up is what makes the line uneven: for a width of 2.6 its top is
                       // at 2.6 + 40 + 1.56 = 44.16 and its bottom at -38.96, while the hole cut
                       // out below ends at 37 and -37. That leaves about 7 above and 2 below.
                       const auto oval = [&](float up, float size) {
                         return flat::Squircle(q - vec2(0, up), vec2(38, 40) + size, 2.45f);
                       };
                       // Thick above the eye, thin below. The lid itself stays free, for when the eye is
                       // shut.
                       float line = oval(liner.width, 0.6f * liner.width);
                       // Adds an outline that is not moved up: its bottom lies at -41.8, which
                       // makes the line below the eye nearly 5 thick. Above, the first outline
                       // still reaches further.
                       if (liner.isBelow) line = std::min(line, oval(0, 1.8f));
                       // The hole is cut before the wing is added, so that the wing stays whole
                       // where it starts at the eye.
                       return std::min(std::max(line, -oval(0, -3)), wing(q));
                     },
                     [=](const vec2&) { return vec4(Hex(liner.colour), 0.95f); }});
  }
  return paint;
}

struct Lashes {
  std::uint32_t colour;
  // At least 2: PaintLashes divides by one less than this to spread them.
  int count = 5;
  float length = 17;
  float width = 2.4f;
  bool isBelow = false;  // some below the eye, too
};
constexpr Lashes kLashes[] = {
    {0x2E1E2C},
    {0x2E1E2C, 7},
    {0x2E1E2C, 3, 24, 3.2f},
    {0x2E1E2C, 5, 17, 2.4f, true},
    {0x2E1E2C, 9, 22, 2.2f, true},
    {0x5A3320},
    {0x2F6FD6, 6, 20},
    {0x1E9C8A, 6, 20},
    {0x8450D0, 6, 20},
    {0xE0489A, 6, 20},
    {0xF2A93B, 7, 23, 2.6f, true},
    {0xFFFFFF, 7, 23, 2.6f, true},
};

FacePaint PaintLashes(const Lashes& lashes) {
  FacePaint paint;
  const auto add = [&](float side, float turn, float length) {
    // The root lies on an oval slightly larger than kEyeCorner, at an angle counted from the
    // temple upwards: 90 degrees gives (0, 45.9). The tip follows the same direction, pushed
    // outwards by 0.35 of the length, and the middle point is moved out and down, which curves the
    // hair.
    const vec2 way(std::cos(glm::radians(turn)), std::sin(glm::radians(turn)));
    // They bend towards the temples.
    const vec2 root = way * kEyeCorner * 1.02f, tip = root + (way + vec2(0.35f, 0)) * length;
    const vec2 middle = glm::mix(root, tip, 0.5f) + vec2(0.1f, -0.12f) * length;
    const flat::Stroke hair({{root, lashes.width}, {middle, 0.8f * lashes.width}, {tip, 0.5f}});
    paint.push_back({kEye * vec2(side, 1), 95,
                     [=](const vec2& p) {
                       return hair({p.x * side, p.y});
                     },
                     [=](const vec2&) { return vec4(Hex(lashes.colour), 0.96f); }});
  };
  for (const float side : {1.0f, -1.0f}) {
    for (int i = 0; i < lashes.count; ++i) {
      // Runs from 0 at the outer corner to 1 just past the top of the eye, at 104 degrees. Lashes
      // get shorter on the way, down to 0.55 of the length: 17 becomes 9.35.
      const float share = static_cast<float>(i) / static_cast<float>(lashes.count - 1);
      add(side, glm::mix(16.0f, 104.0f, share), lashes.length * (1 - 0.45f * share));
    }
    // Negative angles lie below the eye. These three are the same for every row that has them,
    // whatever its count, and half as long as the longest above.
    for (const float turn : {-24.0f, -42.0f, -60.0f})
      if (lashes.isBelow) add(side, turn, 0.5f * lashes.length);
  }
  return paint;
}

// Eyes that people have whom nobody made up.
constexpr Iris kOwnEyes[] = {{0x2A1410, 0x5E3220, 0xB87A4C}, {0x33160E, 0x7E3F1E, 0xDE9350},
                             {0x3A2410, 0x8F6428, 0xE6BC6A}, {0x4A3A14, 0x8C8A34, 0xD8DC8A},
                             {0x1B3A1C, 0x4C8A45, 0xB8E09A}, {0x0F4A4A, 0x1FA08F, 0x9FF0C0},
                             {0x12406E, 0x3F8FCF, 0xB0E4FA}, {0x1C2C5E, 0x4468B8, 0xAEC8F6},
                             {0x2C3648, 0x71839C, 0xD6E4F0}, {0x1C1820, 0x40384A, 0x8A8098}};

// Where a finger may paint. Only clear or not counts.
FacePaint Area(const vec2& middle, const vec2& radii) {
  // For the mouth, whose x is 0, both ovals fall on the same place, which changes nothing as only
  // clear or not counts.
  FacePaint area;
  for (const float side : {1.0f, -1.0f})
    area.push_back({middle * vec2(side, 1), std::max(radii.x, radii.y) + 2,
                    [radii](const vec2& p) { return flat::Oval(p, radii); },
                    [](const vec2&) { return vec4(1); }});
  return area;
}

Picture PaintBrush() {
  Canvas canvas(64, 64, 2);
  canvas.Fill([](const vec2& p) { return glm::length(p) - 0.62f; }, Colour(1), 1, 0.36f);
  return canvas.Finish();
}

// The salon's own names for the pictures of what its dolls put on.
void AddWornIcons(const Package& package, const Body& boy, std::vector<std::function<void()>>& work) {
  // Takes the styles whose id starts with the prefix and carries the three characters after it
  // over to the new name: girl_hair_004 would become sprite/girl_hair/girls_hairs_004. The four
  // kinds of accessories share one numbering, so their ids must differ in those characters or one
  // icon would replace another.
  const auto add = [&](const auto& styles, std::string_view prefix, std::string_view name) {
    for (const auto& style : styles) {
      const std::string id = style.id;
      if (!id.starts_with(prefix) || id == kWhistle) continue;
      work.push_back([&package, id, icon = "sprite/" + std::string(name) + id.substr(prefix.size(), 3)] {
        package.Copy("role/icon/" + id, icon);
      });
    }
  };
  add(GirlWardrobe().hair, "girl_hair_", "girl_hair/girls_hairs_");
  add(BoyWardrobe().hair, "boy_hair_", "boys_hairs/Hairs_");
  const auto addAccessories = [&](const Wardrobe& wardrobe, std::string_view prefix, std::string_view name) {
    add(wardrobe.necklaces, prefix, name), add(wardrobe.earrings, prefix, name);
    add(wardrobe.bracelets, prefix, name), add(wardrobe.headbands, prefix, name);
  };
  addAccessories(GirlWardrobe(), "girl_accessory_", "girls_accessories/girl_accessory_");
  addAccessories(BoyWardrobe(), "boy_accessory_", "boys_accessories/boy_accessory_");
  // Beards look like nothing without a face.
  const auto addBeards = [&](std::string_view prefix, std::string_view name, const CloseUp& view) {
    // Beards and moustaches stand in one table; each of the two calls picks its own by the prefix
    // and frames them differently. The picture is drawn from the model kept in the gallery under
    // the style's id.
    for (const BeardStyle& style : BoyWardrobe().beards) {
      const std::string id = style.id;
      if (!id.starts_with(prefix)) continue;
      work.push_back(
          [&package, &boy, id, view, icon = "sprite/" + std::string(name) + id.substr(prefix.size(), 3)] {
            package.Save(icon, DrawCloseUp(package, boy, view, id));
          });
    }
  };
  addBeards("boy_beards_", "boys_beards/beards_",
            {.middle = {0, -84}, .across = 264, .width = 148, .height = 124});
  addBeards("boy_moustache_", "boys_moustache/boy_moustache_",
            {.middle = {0, -62}, .across = 200, .width = 148, .height = 124});
  // Hats have two: one of the shape, and one of each colour.
  const auto copy = [&](std::string from, std::string to) {
    work.push_back([&package, from, to] { package.Copy("role/icon/" + from, "sprite/girl_hat/" + to); });
  };
  for (const HatStyle& hat : BoyWardrobe().hats) copy(std::string(hat.id) + "_001", hat.id);
  // Her hats get a picture for each colour, counted from 1 as their icons are, while his above get
  // just the first one under the plain id. Both end up in the same folder.
  for (const HatStyle& hat : GirlWardrobe().hats) {
    for (std::size_t i = 1; i <= hat.colours.size(); ++i)
      copy(fmt::format("{}_{:03}", hat.id, i), fmt::format("{}_mat_001_color_{:03}", hat.id, i));
  }
}

}  // namespace

MakeupWork MakeMakeup(const Package& package, const Body& girl, const Body& boy) {
  MakeupWork work;
  // Textures and their icons are numbered from 1.
  const auto nameOf = [](const char* path, std::size_t i) {
    return fmt::format("texture/{}_{:03}", path, i + 1);
  };
  const auto add = [&](const char* path, const auto& rows, const auto& paint,
                       Colours colours = Colours::Few) {
    for (std::size_t i = 0; i < std::size(rows); ++i) {
      // The job keeps a reference to the row but its own copies of the name and the painter.
      // Tables passed here must therefore be static; a local one would be gone when the job runs.
      // The gallery gets the texture without any parts, since only the picture is asked for later.
      work.textures.push_back([&package, &row = rows[i], paint, colours, name = nameOf(path, i)] {
        const Picture texture = paint(row);
        package.Save(name, texture, colours);
        package.Shown().Keep(name, {}, texture);
      });
    }
  };
  const auto addIcons = [&](const char* path, const char* icons, const auto& rows, const auto& draw,
                            Colours colours = Colours::Few) {
    // Path and table must be the same as in the call of add, or the job would look for a name that
    // was never kept. The pattern comes in as an argument, so fmt can only check it at run time.
    for (std::size_t i = 0; i < std::size(rows); ++i) {
      const std::string icon = "sprite/" + fmt::format(fmt::runtime(icons), i + 1);
      work.icons.push_back([&package, icon, draw, colours, name = nameOf(path, i)] {
        package.Save(icon, draw(package.Shown().At(name).texture), colours);
      });
    }
  };
  // Fixes the body and the view, and leaves a function of the texture alone, which is the form
  // addIcons calls. The view is copied; package and body stay references.
  const auto closeUp = [&package](const Body& body, const CloseUp& view, Worn worn) {
    return [=, &package, &body](const Picture& makeup) {
      return DrawCloseUp(package, body, view, worn, makeup);
    };
  };
  const auto her = [&girl](const FacePaint& paint) { return PaintLayer(paint, girl, Layout::Girl); };

  add("eye/eye", kLenses, [](const Iris& lens) { return PaintEye(lens, kLensHalf); });
  addIcons("eye/eye", "eyecolor/coloreye_{:03}", kLenses, DrawLens);
  // These have textures but no icons.
  add("eye/eyecolor", kOwnEyes, [](const Iris& own) { return PaintEye(own, kLensHalf); });

  const CloseUp brow = {.middle = {74, 40}, .across = 140, .width = 148, .height = 104};
  add("eyebrow/eyebrow", kGirlBrows, PaintBrow);
  addIcons("eyebrow/eyebrow", "eyebrow/eyebrow_{:03}", kGirlBrows, closeUp(girl, brow, Worn::Brows));
  add("boy_brow/boy_brow", kBoyBrows, PaintBrow);
  addIcons("boy_brow/boy_brow", "boy_brow/boy_brow_{:03}", kBoyBrows, closeUp(boy, brow, Worn::Brows));

  const CloseUp mouth = {.middle = kMouth + vec2(0, -6), .across = 112, .width = 152, .height = 72};
  add("lipstick/lipstick", kLipsticks, [=](const Lipstick& row) { return her(PaintLips(row)); });
  addIcons("lipstick/lipstick", "lipstick/lipstick{:02}", kLipsticks, closeUp(girl, mouth, Worn::Layer1));

  const CloseUp cheek = {.middle = {84, -44}, .across = 130, .width = 148, .height = 124, .turn = 30};
  // Powder fades: with few colours it would show steps.
  add(
      "cheek/cheek", kBlushes, [=](const Blush& row) { return her(PaintBlush(row)); }, Colours::All);
  addIcons("cheek/cheek", "cheek/cheek_{:02}", kBlushes, closeUp(girl, cheek, Worn::Layer1), Colours::All);

  // The eyes are shut so that the icon shows the whole lid; liner and lashes below are shown on an
  // open eye.
  const CloseUp lid = {
      .middle = {76, 20}, .across = 150, .width = 148, .height = 112, .turn = 15, .isShut = true};
  add(
      "eyeshadow/eyeshadow", kShadows,
      [&girl](const Shadow& row) { return PaintLayer(PaintShadow(row), girl, Layout::Both); }, Colours::All);
  addIcons("eyeshadow/eyeshadow", "eyeshadow/eyeshadow_{:02}", kShadows, closeUp(girl, lid, Worn::Layer2),
           Colours::All);

  const auto around = [&girl](const auto& paint) { return PaintLayer(paint, girl, Layout::Both); };
  const CloseUp eye = {.middle = {80, 6}, .across = 150, .width = 148, .height = 112, .turn = 15};
  add("eyeline/eyeline", kLiners, [=](const Liner& row) { return around(PaintLiner(row)); });
  addIcons("eyeline/eyeline", "eyeline/eyeline{:02}", kLiners, closeUp(girl, eye, Worn::Layer2));
  add("eyelash/eyelash", kLashes, [=](const Lashes& row) { return around(PaintLashes(row)); });
  addIcons("eyelash/eyelash", "eyelash/eyelash{:02}", kLashes, closeUp(girl, eye, Worn::Layer2));

  // Eyes shut: only the skin is to be chosen.
  const CloseUp face = {.middle = {0, -8}, .across = 342, .width = 148, .height = 192, .isShut = true};
  for (const Body* body : {&girl, &boy}) {
    const char* name = body->Kind() == Doll::Girl ? "skincolor" : "boy_skincolor";
    for (int i = 0; i < static_cast<int>(std::size(Game::kSkinColours)); ++i) {
      work.icons.push_back(
          [&package, body, face, i, icon = fmt::format("sprite/skin/{}_{:03}", name, i + 1)] {
            package.Save(icon, DrawSkin(package, *body, face, i));
          });
    }
  }

  // Static because the jobs refer to single paintings in these vectors after this function has
  // returned. They are made at the first call and used again by later ones.
  static const std::vector<Painting> kHers = MakePaintings(Doll::Girl), kHis = MakePaintings(Doll::Boy);
  add("painting/girl_tattoo", kHers, [=](const Painting& row) { return her(row.paint); });
  add("boypainting/boy_tattoo", kHis,
      [&boy](const Painting& row) { return PaintLayer(row.paint, boy, Layout::Boy); });
  for (const auto& [paintings, name] : {std::pair(&kHers, "tattoo"), {&kHis, "boy_tattoo"}}) {
    for (std::size_t i = 0; i < paintings->size(); ++i) {
      work.icons.push_back(
          [&package, &row = (*paintings)[i], icon = fmt::format("sprite/tattoo/{}_{:03}", name, i + 1)] {
            package.Save(icon, DrawSticker(row.sticker, 148, 132));
          });
    }
  }

  // The masks are roomier than the paint: lips reach 37 to either side, their mask 44. Each has
  // the layout of the texture it belongs to, Girl for lips and cheeks and Both for eyeshadow, so
  // that the same spot on the face is meant.
  work.textures.push_back([&package, her, &girl] {
    package.Save("brush/brush", PaintBrush());
    package.Save("mask/lipstick_mask", her(Area(kMouth + vec2(0, -6), {44, 30})));
    package.Save("mask/cheek_mask", her(Area(kCheek, {46, 46})));
    package.Save("mask/Eyeshadow_mask", PaintLayer(Area(kEye + vec2(4, 18), {76, 56}), girl, Layout::Both));
  });
  // These go with the icons because they copy or draw what the models' own jobs have to make
  // first.
  AddWornIcons(package, boy, work.icons);
  return work;
}

}  // namespace art

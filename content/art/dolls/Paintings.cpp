/*
 * Builds the face paintings as lists of dabs, each with a middle, a reach, a shape and a tint. A
 * shape takes a point counted from its dab's middle, y upwards, and is below zero inside, so
 * subtracting widens it and adding narrows it. Later dabs lie over earlier ones, which is why
 * grounds and outlines are pushed first. One function per painting combines the small helpers for
 * figures, mirrored lines and cut-offs. MakePaintings then chooses a doll's list and pairs each
 * painting with its button picture.
 */
#include "content/art/dolls/Paintings.h"

#include <glm/gtc/constants.hpp>

namespace art {
namespace {

using glm::vec2, glm::vec4;
using Flat = float (*)(const vec2& p, float radius);

// The x must stay positive: LeftCheek keeps dabs by that sign, so what is painted round here is
// what the button shows.
constexpr vec2 kPaintedCheek(90, -72);

// Turns the point, not the figure, and so the figure turns the other way: counterclockwise for
// positive degrees. At 90 degrees the point (0, 1) becomes (1, 0), so the right side of a shape
// shows at the top.
vec2 Turned(const vec2& p, float degrees) {
  const float c = std::cos(glm::radians(degrees)), s = std::sin(glm::radians(degrees));
  return {c * p.x + s * p.y, c * p.y - s * p.x};
}

// From above to below, over twice the radius.
Canvas::Tint Fade(std::uint32_t high, std::uint32_t low, float radius) {
  // The height counts from the dab's own middle, so a figure has its full range of colour wherever
  // it lies. Beyond the radius the colour stays at high or low.
  return [=](const vec2& p) { return vec4(glm::mix(Hex(low), Hex(high), Ramp(-radius, radius, p.y)), 1); };
}

// One figure with a white edge, which keeps it apart from any skin, and a glint.
struct Figure {
  // A plain function pointer, so a lambda fits here only if it captures nothing, like the pearls
  // in Mermaid.
  Flat shape;
  vec2 place;
  float radius, turn;
  std::uint32_t high, low;
};

// Pushes the white rim, then the figure, then the glint, as each has to lie over the one before.
void Add(FacePaint& paint, const Figure& figure) {
  const auto shape = [figure](const vec2& p) { return figure.shape(Turned(p, figure.turn), figure.radius); };
  // The rim grows slowly with the figure: a radius of 33 gives about 3.5, one of 11 about 2. The
  // reach has to hold the turned figure together with its rim.
  const float rim = 1.2f + figure.radius * 0.07f, reach = figure.radius * 1.3f + 4;
  paint.push_back({figure.place, reach, [=](const vec2& p) { return shape(p) - rim; }, Plain(0xFFFFFF)});
  paint.push_back({figure.place, reach, shape, Fade(figure.high, figure.low, figure.radius)});
  // Small figures go without a glint; one with a radius of exactly 12 still gets it.
  if (figure.radius < 12) return;
  // The glint is placed without the figure's turn, so it stays at the upper left however the
  // figure is tilted, as if the light came from one side.
  const vec2 glint = vec2(-0.24f, 0.26f) * figure.radius;
  paint.push_back({figure.place, reach,
                   [=, size = figure.radius](const vec2& p) {
                     return flat::Oval(Turned(p - glint, -35), vec2(0.16f, 0.09f) * size);
                   },
                   Plain(0xFFFFFF, 0.85f)});
}

// Cuts off what lies outside of an area.
FacePaint Within(const Canvas::Shape& area, FacePaint paint) {
  for (Dab& dab : paint) {
    // The area is given in places on the face, while a dab's shape counts from its middle, hence
    // the sum for the area alone. The larger of two values is below zero only where both are,
    // which leaves the common part. The old shape is captured as a copy because the new one takes
    // its place in the same dab.
    dab.shape = [=, shape = dab.shape, middle = dab.middle](const vec2& p) {
      return std::max(shape(p), area(p + middle));
    };
  }
  return paint;
}

FacePaint Figures(std::initializer_list<Figure> figures) {
  FacePaint paint;
  for (const Figure& figure : figures) Add(paint, figure);
  return paint;
}

// A tapered line, on both cheeks; its points count from between the eyes.
void AddLines(FacePaint& paint, const std::vector<glm::vec3>& points, std::uint32_t colour, float rim) {
  // The mean of the points becomes the dab's middle, and the points are then counted from it. The
  // dab has a fixed reach of 60, so a line must not stretch further than that from its mean. The
  // first whisker of the cat has its mean at about (97, -45).
  vec2 middle(0);
  for (const glm::vec3& point : points) middle += vec2(point) / static_cast<float>(points.size());
  for (const float side : {1.0f, -1.0f}) {
    std::vector<glm::vec3> own;
    // Only x is mirrored; the third number is the thickness at that point and stays as it is. A
    // line at x 0, like the one below the nose, is laid twice in the same place.
    for (const glm::vec3& point : points)
      own.emplace_back((point.x - middle.x) * side, point.y - middle.y, point.z);
    const flat::Stroke line(own);
    const vec2 place(middle.x * side, middle.y);
    // With a rim of 0 there is no white dab at all, as for stripes on fur.
    if (rim > 0)
      paint.push_back({place, 60, [=](const vec2& p) { return line(p) - rim; }, Plain(0xFFFFFF, 0.85f)});
    paint.push_back({place, 60, line, Plain(colour)});
  }
}

constexpr std::uint32_t kFur = 0x3A2420;

// White cheeks below a nose, with the roots of whiskers.
void AddMuzzle(FacePaint& paint) {
  for (const float side : {1.0f, -1.0f}) {
    // Mirroring the point before it is turned mirrors the tilt too, so the two cheeks lean against
    // each other.
    const auto cheek = [side](const vec2& p) { return flat::Oval(Turned({p.x * side, p.y}, -12), {35, 25}); };
    paint.push_back({{22 * side, -66}, 60, cheek, Plain(0xFFF8EC), 3});
  }
  AddLines(paint, {{0, -50, 1.8f}, {0, -66, 1.6f}}, kFur, 0);
  for (const vec2& dot : {vec2(30, -60), {42, -68}, {30, -74}, {-30, -60}, {-42, -68}, {-30, -74}})
    paint.push_back({dot, 5, [](const vec2& p) { return glm::length(p) - 2.3f; }, Plain(kFur)});
  // The nose comes last, as it has to cover the upper end of the line that runs down from it.
  Add(paint, {flat::Heart, {0, -43}, 18, 0, 0xFF8FB4, 0xF0507E});
}

FacePaint Cat() {
  FacePaint paint;
  AddMuzzle(paint);
  AddLines(paint, {{62, -56, 2.8f}, {96, -48, 2.4f}, {134, -32, 0.5f}}, 0x3B2A4A, 1.6f);
  AddLines(paint, {{64, -69, 2.8f}, {96, -69, 2.4f}, {128, -63, 0.5f}}, 0x3B2A4A, 1.6f);
  AddLines(paint, {{62, -82, 2.8f}, {86, -87, 2.4f}, {110, -93, 0.5f}}, 0x3B2A4A, 1.6f);
  return paint;
}

// Down to the chin, and as far to the sides and up.
Canvas::Shape WholeFace(const vec2& reach) {
  constexpr float kChin = 116;
  // An oval-like shape has one middle, so the uneven distances up and down are evened out by
  // moving it. A reach of (142, 100) puts the middle at -8 with a half height of 108, which ends
  // at 100 above and at -116 below.
  const vec2 middle(0, (reach.y - kChin) / 2), radii(reach.x, (reach.y + kChin) / 2);
  return [=](const vec2& p) { return flat::Squircle(p - middle, radii, 2.8f); };
}

FacePaint Tiger(const vec2& reach) {
  FacePaint paint = {{{0, 0}, 170, WholeFace(reach), Fade(0xFFB53C, 0xFF8420, 90), 4}};
  for (const float side : {1.0f, -1.0f}) {
    const auto brow = [side](const vec2& p) { return flat::Oval(Turned({p.x * side, p.y}, 14), {30, 13}); };
    paint.push_back({{64 * side, 60}, 60, brow, Plain(0xFFF8EC), 3});
  }
  // The side stripes start further out than the face reaches, at 150 against 142 or 128, so that
  // their ends are cut along its edge by Within below.
  AddLines(paint, {{150, -2, 5}, {128, -14, 4.4f}, {116, -16, 0.5f}}, kFur, 0);
  AddLines(paint, {{150, -32, 5.5f}, {122, -42, 4.8f}, {96, -42, 0.5f}}, kFur, 0);
  AddLines(paint, {{144, -62, 5.5f}, {116, -66, 4.8f}, {84, -58, 0.5f}}, kFur, 0);
  AddLines(paint, {{126, -92, 5}, {104, -86, 4.2f}, {80, -76, 0.5f}}, kFur, 0);
  AddLines(paint, {{0, 96, 4}, {0, 62, 4.4f}, {0, 26, 0.5f}}, kFur, 0);
  AddLines(paint, {{22, 92, 4}, {17, 66, 3.8f}, {14, 42, 0.5f}}, kFur, 0);
  AddMuzzle(paint);
  // The same shape that made the ground cuts everything laid on it, so stripes can't run past the
  // orange even with the smaller reach.
  return Within(WholeFace(reach), paint);
}

// The same on both sides, from the outer edge inwards. It ends before the ears: what lies further out on the
// jaw is drawn out round the back of the head.
using Edge = std::pair<float, std::uint32_t>;
void AddBoth(FacePaint& paint, const std::vector<flat::Stroke>& strokes, std::initializer_list<Edge> edges) {
  // Joins the strokes into one smooth shape and mirrors it by the absolute x, so strokes are given
  // for positive x only. The huge first value lies outside of any stroke and lets the first one
  // through.
  const auto shape = [strokes](const vec2& p) {
    float shape = 1e9f;
    for (const flat::Stroke& stroke : strokes) shape = Join(shape, stroke({std::abs(p.x), p.y}), 6);
    return std::max(shape, flat::Squircle(p - vec2(0, 10), {149, 141}, 2.3f));
  };
  // A positive number moves the border inwards and a negative one outwards. With -2, 0, 6 and 12
  // each colour covers all but a strip of the one before, so edges must come in rising order.
  // Where a stroke is thinner than the number, that colour vanishes, and so the thin tips of the
  // flames stay red.
  for (const auto& [inwards, colour] : edges)
    paint.push_back(
        {{0, 0}, 175, [=, way = inwards](const vec2& p) { return shape(p) + way; }, Plain(colour)});
}

FacePaint Flames() {
  FacePaint paint;
  AddBoth(paint,
          {flat::Stroke({{104, -104, 24}, {128, -64, 20}, {122, -14, 12}, {138, 44, 0.5f}}),
           flat::Stroke({{92, -100, 20}, {90, -74, 15}, {72, -60, 8}, {70, -46, 0.5f}}),
           flat::Stroke({{136, -70, 20}, {154, -30, 12}, {150, 14, 0.5f}}),
           flat::Stroke({{84, -108, 16}, {56, -104, 11}, {44, -88, 0.5f}})},
          {{-2, 0xFFF3D0}, {0, 0xE8303A}, {6, 0xFF8A1F}, {12, 0xFFD83A}});
  return paint;
}

FacePaint Dinosaur() {
  FacePaint paint = {{{0, 0}, 170, WholeFace({142, 100}), Fade(0x7ED957, 0x2FA34B, 100), 4}};
  paint.push_back({{0, -66},
                   80,
                   [](const vec2& p) {
                     return flat::Squircle(p, {62, 34}, 2.5f);
                   },
                   Fade(0xE4F58A, 0xB5E060, 34),
                   2});
  // Given for one side only; multiplying by (side, 1) mirrors the place. The ovals are symmetric
  // and need no mirroring themselves.
  for (const vec2& scale :
       {vec2(112, 28), {130, 10}, {120, -56}, {130, -32}, {100, -74}, {30, 66}, {54, 80}, {12, 42}, {84, 72}})
    for (const float side : {1.0f, -1.0f})
      paint.push_back({scale * vec2(side, 1), 14,
                       [](const vec2& p) {
                         return flat::Oval(p, {8, 6.5f});
                       },
                       Plain(0x1E8240)});
  for (const float side : {1.0f, -1.0f}) {
    paint.push_back({{side * 10, -42},
                     10,
                     [=](const vec2& p) {
                       // Turned by the sign of the side, so the nostrils lean against each other.
                       return flat::Oval(Turned(p, 24 * side), {4.4f, 3});
                     },
                     Plain(0x1B5A34)});
    for (const vec2& fang : {vec2(15, -98), {34, -92}, {50, -82}}) {
      // Taking 1 off the triangle widens it and rounds its corners. The dark dab takes off 2 more
      // and so shows as an even outline round the white tooth.
      const auto tooth = [](const vec2& p) { return flat::Polygon(p, {{-8, 7}, {8, 7}, {0, -11}}) - 1; };
      paint.push_back(
          {fang * vec2(side, 1), 20, [=](const vec2& p) { return tooth(p) - 2; }, Plain(0x1B5A34)});
      paint.push_back({fang * vec2(side, 1), 20, tooth, Plain(0xFFFFFF)});
    }
  }
  return paint;
}

FacePaint Pirate() {
  constexpr std::uint32_t kInk = 0x2A2230;
  FacePaint paint;
  // A patch round one eye, with ribbons. Beards and moustaches are for the player to choose.
  const flat::Stroke ribbons({{160, 74, 5}, {118, 34, 5}, {40, 34, 5}, {4, 78, 5}});
  const auto patch = [=](const vec2& p) {
    // The dabs of patch and scarf have their middle at (0, 0), so their points are places on the
    // face; the patch moves to its eye here.
    const vec2 q = p - vec2(78, -4);
    // It is 42 high above its middle and 52 below. The two halves meet without a step, since at
    // q.y = 0 the height has no influence.
    return std::min(flat::Squircle(q, {56, q.y > 0 ? 42 : 52}, 2.6f), ribbons(p));
  };
  paint.push_back({{0, 0}, 200, [=](const vec2& p) { return patch(p) - 2.5f; }, Plain(0xFFF3DE)});
  paint.push_back({{0, 0}, 200, patch, Plain(kInk)});
  // A scarf with dots across the forehead. It ends above the brows, with a tip between them.
  const auto edge = [](float x) { return 82 - 0.0003f * x * x - 15 * std::exp(-x * x / 800); };
  const auto scarf = [=](const vec2& p) { return edge(p.x) - p.y; };
  paint.push_back({{0, 0}, 200, [=](const vec2& p) { return scarf(p) - 2.5f; }, Plain(0xFFF3DE)});
  paint.push_back({{0, 0}, 200, scarf, Plain(0xE0383E)});
  for (int i = -4; i <= 4; ++i) {
    const auto x = static_cast<float>(i) * 30;
    for (const float up : {10.0f, 34.0f}) {
      // The upper row is shifted by half the distance of 30, so its dots lie between those of the
      // lower one. Both rows count their height from the edge and follow its curve.
      const float across = x + (up > 20 ? 15 : 0);
      paint.push_back({{across, edge(across) + up},
                       10,
                       [](const vec2& p) { return glm::length(p) - 5.5f; },
                       Plain(0xFFFFFF)});
    }
  }
  // An anchor on one cheek.
  const flat::Stroke arms(
      {{-23, -6, 1.5f}, {-17, -20, 3.6f}, {0, -27, 4.2f}, {17, -20, 3.6f}, {23, -6, 1.5f}});
  const auto anchor = [=](const vec2& p) {
    // The distance to a circle of radius 6.5, less 2.6, gives a ring from 3.9 to 9.1 round its
    // middle.
    const float ring = std::abs(glm::length(p - vec2(0, 24)) - 6.5f) - 2.6f;
    const float stock = flat::Line(p, {-12, 10}, {12, 10}) - 3,
                shank = flat::Line(p, {0, 17}, {0, -24}) - 3.2f;
    return std::min({arms(p), ring, stock, shank});
  };
  const vec2 cheek(-98, -76);
  // Enlarging the point makes the anchor smaller by 1.12. The result is divided by the same number
  // to be a length on the face again, or the white rim of 3 would come out thinner.
  const auto turned = [=](const vec2& p) { return anchor(Turned(p, -12) * 1.12f) / 1.12f; };
  paint.push_back({cheek, 50, [=](const vec2& p) { return turned(p) - 3; }, Plain(0xFFFFFF), 0, true});
  paint.push_back({cheek, 50, turned, Plain(0x2459B0), 0, true});
  return paint;
}

// On one cheek, with a tail of light.
FacePaint ShootingStar() {
  const vec2 star(88, -72);
  FacePaint paint;
  // The points of a tail count from the star, whose place is the middle of these dabs too. So
  // LeftCheek keeps tails and star together.
  const auto tail = [&](const std::vector<glm::vec3>& points, std::uint32_t colour) {
    const flat::Stroke line(points);
    paint.push_back({star, 75, [=](const vec2& p) { return line(p) - 1.8f; }, Plain(0xFFFFFF)});
    paint.push_back({star, 75, line, Plain(colour)});
  };
  tail({{6, 14, 6}, {22, 34, 4}, {32, 52, 1}}, 0xFF5FA8);
  tail({{10, 8, 6}, {32, 24, 4}, {48, 42, 1}}, 0xFFA02E);
  tail({{14, 0, 6}, {38, 10, 4}, {58, 24, 1}}, 0x2EB4F0);
  // The star is added last and hides the blunt starts of the three tails.
  Add(paint, {flat::Star, star, 27, -14, 0xFFEF7A, 0xFFB31F});
  return paint;
}

// The colours of a club on both cheeks, and a ball.
FacePaint Football() {
  FacePaint paint;
  const auto flag = [&](const vec2& place, float turn) {
    const auto field = [=](const vec2& p) { return flat::Box(Turned(p, turn), {38, 27}, 7); };
    paint.push_back({place, 60, [=](const vec2& p) { return field(p) - 2.4f; }, Plain(0xFFFFFF)});
    paint.push_back({place, 60, field, [=](const vec2& p) {
                       // Stripes are 16 wide and turn with the flag. From -40 to 40 they get the
                       // numbers 0 to 4, and the even ones are blue, so both outer stripes have
                       // the same colour.
                       const auto stripe = static_cast<int>(std::floor((Turned(p, turn).x + 40) / 16));
                       return vec4(Hex(stripe % 2 == 0 ? 0x2459D6 : 0xFFD02E), 1);
                     }});
  };
  flag({-94, -72}, 10);
  constexpr float kBall = 33;
  const vec2 ball(92, -74);
  paint.push_back({ball, 50, [](const vec2& p) { return glm::length(p) - kBall - 2.6f; }, Plain(0x2A2A44)});
  paint.push_back(
      {ball, 50, [](const vec2& p) { return glm::length(p) - kBall; }, Fade(0xFFFFFF, 0xDCE4F4, kBall)});
  const auto patches = [](const vec2& p) {
    // The largest distance to five straight sides, each at the given radius from the middle. The
    // sides face half steps, so a corner points straight up, about 12.4 from the middle for a
    // radius of 10.
    const auto pentagon = [](const vec2& q, float radius) {
      float edge = -1e9f;
      for (int i = 0; i < 5; ++i) {
        const float turn = (static_cast<float>(i) + 0.5f) * glm::two_pi<float>() / 5;
        edge = std::max(edge, glm::dot(q, {std::sin(turn), std::cos(turn)}) - radius);
      }
      return edge;
    };
    float dark = pentagon(p, 10);
    for (int i = 0; i < 5; ++i) {
      const float turn = static_cast<float>(i) * glm::two_pi<float>() / 5;
      const vec2 way(std::sin(turn), std::cos(turn));
      // From each corner a seam runs outwards to another pentagon, whose middle is 33 away. The
      // minus turns that one round, so its corner points back at about 20.6. The seam goes from 10
      // to 26 and so ends inside of both.
      dark =
          std::min({dark, flat::Line(p, way * 10.0f, way * 26.0f) - 1.3f, pentagon(-(p - way * 33.0f), 10)});
    }
    // The outer pentagons lie half beyond the ball, whose outline cuts them off.
    return std::max(dark, glm::length(p) - kBall);
  };
  paint.push_back({ball, 50, patches, Plain(0x2A2A44)});
  return paint;
}

// From the forehead over one eye to the cheek.
FacePaint GreatBolt() {
  FacePaint paint;
  const auto bolt = [](const vec2& p) {
    // Dividing x by 1.5 makes the bolt half as wide again while its height stays.
    return flat::Bolt(Turned(p - vec2(76, -8), -6) / vec2(1.5f, 1), 100);
  };
  paint.push_back({{0, 0}, 175, [=](const vec2& p) { return bolt(p) - 7; }, Plain(0xFFFFFF)});
  paint.push_back({{0, 0}, 175, [=](const vec2& p) { return bolt(p) - 5; }, Plain(0x2450C8)});
  paint.push_back({{0, 0}, 175, bolt, Fade(0xFFF07A, 0xFFB01A, 90)});
  Add(paint, {flat::Bolt, {-98, -70}, 30, 10, 0x8FE4FF, 0x2F8CEB});
  Add(paint, {flat::Star, {-62, -90}, 12, 10, 0xFFF07A, 0xFFB81F});
  return paint;
}

FacePaint Hero() {
  const auto mask = [](const vec2& p) {
    const vec2 q(std::abs(p.x), p.y);
    // The absolute x gives both eyes from one oval. The bridge is joined softly with them, so no
    // notch is left above the nose.
    const float eye = flat::Oval(Turned(q - vec2(78, 2), 8), {62, 53}),
                bridge = flat::Oval(q - vec2(0, 6), {46, 20});
    return Join(eye, bridge, 26);
  };
  const auto glow = [](const vec2& p) {
    return vec4(glm::mix(Hex(0x2450C8), Hex(0x4FA2FF), Ramp(-40, 50, p.y)), 1);
  };
  // The blue is the same mask drawn in by 5, which leaves a yellow border of that width.
  FacePaint paint = {{{0, 0}, 160, mask, Plain(0xFFC92E)},
                     {{0, 0}, 160, [=](const vec2& p) { return mask(p) + 5; }, glow}};
  Add(paint, {flat::Star, {0, 10}, 13, 0, 0xFFE96B, 0xFFC92E});
  return paint;
}

void AddCloud(FacePaint& paint, const vec2& place, float size) {
  const auto cloud = [size](const vec2& p) {
    // Works in units of the cloud's size and multiplies the result by it at the end, so the value
    // is a length on the face again. The last term cuts the puffs flat at 0.42 sizes below the
    // middle.
    const vec2 q = p / size;
    const float puffs =
        std::min({glm::length(q - vec2(-0.62f, -0.08f)) - 0.42f, glm::length(q - vec2(0, 0.16f)) - 0.56f,
                  glm::length(q - vec2(0.62f, -0.06f)) - 0.44f});
    return std::max(puffs, -0.42f - q.y) * size;
  };
  paint.push_back({place, 2 * size, cloud, Fade(0xFFFFFF, 0xCFE4FF, size)});
}

FacePaint Rainbow() {
  FacePaint paint;
  constexpr std::uint32_t kBands[] = {0xF2545B, 0xFF9A2E, 0xFFDF3F, 0x3CC46E, 0x3F9CF0, 0x9B61E0};
  const vec2 foot = kPaintedCheek + vec2(-4, -16);
  for (int i = 0; i < 6; ++i) {
    // Each band is 5 wide but only 4.4 from the next, so they overlap a little and no skin shows
    // in between. The radii run from 41 down to 19, and the arch is cut off just below its foot.
    const float radius = 41 - 4.4f * static_cast<float>(i);
    paint.push_back(
        {foot, 50,
         [=](const vec2& p) { return std::max(std::abs(glm::length(p) - radius) - 2.5f, -p.y - 2); },
         Plain(kBands[i])});
  }
  // The clouds come after the bands and hide their cut ends.
  AddCloud(paint, foot + vec2(-29, 0), 15), AddCloud(paint, foot + vec2(29, 0), 15);
  const vec2 sun = kPaintedCheek * vec2(-1, 1);
  const auto rays = [](const vec2& p) {
    // The edge swings ten times round between 17 and 27. The disc laid on top has a radius of 17
    // and so just fills the space between the rays.
    return glm::length(p) - 22 - 5 * std::cos(std::atan2(p.x, p.y) * 10);
  };
  paint.push_back({sun, 36, rays, Plain(0xFFA62B)});
  paint.push_back({sun, 36, [](const vec2& p) { return glm::length(p) - 17; }, Fade(0xFFEF8A, 0xFFD23F, 17)});
  return paint;
}

void AddButterfly(FacePaint& paint, const vec2& place, float size, float turn, std::uint32_t high,
                  std::uint32_t low) {
  const auto wings = [=](const vec2& p) {
    // First turned, then mirrored: the butterfly is symmetric about its own tilted body, not about
    // the upright. The spots and the trunk below repeat these steps so that they stay on the
    // wings.
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    const float upper = flat::Oval(Turned(q - vec2(0.5f, 0.34f), -38), {0.34f, 0.52f});
    return std::min(upper, flat::Oval(Turned(q - vec2(0.38f, -0.38f), 35), {0.26f, 0.38f})) * size;
  };
  const float reach = 1.4f * size;
  paint.push_back({place, reach, [=](const vec2& p) { return wings(p) - 2.2f; }, Plain(0x4A2A78)});
  paint.push_back({place, reach, wings, Fade(high, low, size * 0.8f)});
  const auto spots = [=](const vec2& p) {
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    return std::min(glm::length(q - vec2(0.64f, 0.5f)) - 0.13f, glm::length(q - vec2(0.42f, -0.42f)) - 0.1f) *
           size;
  };
  paint.push_back({place, reach, spots, Plain(0xFFFFFF, 0.95f)});
  const auto trunk = [=](const vec2& p) {
    const vec2 t = Turned(p, turn) / size, q(std::abs(t.x), t.y);
    return std::min(flat::Oval(q, {0.09f, 0.5f}), flat::Line(q, {0.02f, 0.4f}, {0.24f, 0.86f}) - 0.04f) *
           size;
  };
  paint.push_back({place, reach, trunk, Plain(0x4A2A78)});
}

FacePaint Butterflies() {
  FacePaint paint;
  AddButterfly(paint, kPaintedCheek, 37, -14, 0xFF9AD5, 0x9B6BF2);
  AddButterfly(paint, {-102, -66}, 23, 20, 0x8FE8FF, 0x4F8CF2);
  AddButterfly(paint, {-66, -86}, 13, -18, 0xFFE27A, 0xFF9A5C);
  return paint;
}

// Scales from the temples to the cheeks, and pearls.
FacePaint Mermaid() {
  constexpr float kScale = 15;
  const auto place = [](const vec2& p) { return vec2(std::abs(p.x), p.y); };
  const auto area = [=](const vec2& p) {
    return std::min(
        flat::Stroke({{106, 66, 12}, {132, 22, 24}, {118, -40, 25}, {84, -74, 13}, {58, -78, 2}})(place(p)),
        flat::Stroke({{30, 78, 3}, {66, 72, 11}, {106, 66, 12}})(place(p)));
  };
  // Each scale hides the upper edge of the one below.
  const auto tint = [=](const vec2& p) {
    const vec2 q = place(p);
    float depth = 1;
    // Tries the rows from the upper to the lower and stops at the first scale that holds the
    // point, so the upper one wins. For (30, 40) the first row is 3, at a height of 45. Its
    // nearest middle is at x = 33.75, the depth is about 0.42, and the search ends there.
    for (float row = std::floor(q.y / kScale) + 1; depth >= 1 && row > std::floor(q.y / kScale) - 2; --row) {
      // Odd rows are moved by half a column, so a scale hangs between two of the row below.
      const float shift = std::fmod(std::abs(row), 2.0f) * 0.5f;
      const float column = std::round(q.x / (1.5f * kScale) - shift) + shift;
      depth = glm::length(q - vec2(column * 1.5f * kScale, row * kScale)) / kScale;
    }
    const Colour colour = glm::mix(Hex(0xB45CF0), Hex(0x1FC8C4), Ramp(-80, 70, p.y));
    // Light in the middle of a scale and darker towards its rim, which sets it off from its
    // neighbours.
    return vec4(glm::mix(glm::mix(colour, Colour(1), 0.42f), colour * 0.82f, Ramp(0.35f, 1.0f, depth)), 1);
  };
  FacePaint paint = {{{0, 0}, 175, [=](const vec2& p) { return area(p) - 2; }, Plain(0xFFFFFF)},
                     {{0, 0}, 175, area, tint}};
  for (const vec2& pearl : {vec2(92, -96), {70, -94}, {112, -90}, {24, 64}, {10, 54}})
    for (const float side : {1.0f, -1.0f})
      Add(paint, {[](const vec2& p, float radius) { return glm::length(p) - radius; }, pearl * vec2(side, 1),
                  5, 0, 0xFFFFFF, 0xFFD0EC});
  return paint;
}

FacePaint LeftCheek(const FacePaint& paint) {
  FacePaint left;
  for (const Dab& dab : paint)
    if (dab.middle.x > 0) left.push_back(dab);
  return left;
}

// A plain face to show what belongs all over one.
FacePaint OnFace(const FacePaint& paint) {
  constexpr vec2 kMiddle(0, -24);
  const auto face = [](const vec2& p) { return flat::Squircle(p, {146, 128}, 2.3f); };
  FacePaint all = {{kMiddle, 170, face, Fade(0xFFDDBE, 0xF9B792, 150)}};
  // The face is shifted by its middle here, as Within asks about places on the face. Eyes and
  // mouth are added after the painting, or a mask would cover them.
  for (Dab& dab : Within([=](const vec2& p) { return face(p - kMiddle); }, paint))
    all.push_back(std::move(dab));
  for (const float x : {-72.0f, 72.0f}) {
    all.push_back({{x, 0}, 60, [](const vec2& p) { return flat::Oval(p, {25, 31}); }, Plain(0x3B2026)});
    all.push_back({{x - 8, 12}, 20, [](const vec2& p) { return flat::Oval(p, {9, 10}); }, Plain(0xFFFFFF)});
  }
  all.push_back(
      {{0, -88}, 50, flat::Stroke({{-30, 6, 2.5f}, {0, -7, 4.5f}, {30, 6, 2.5f}}), Plain(0x7A2430)});
  return all;
}

}  // namespace

std::vector<Painting> MakePaintings(Doll doll) {
  std::vector<Painting> paintings;
  const auto addCheeks = [&](FacePaint paint) {
    // Set before LeftCheek copies the dabs, so the sticker's dabs carry it too.
    for (Dab& dab : paint) dab.wraps = true;
    paintings.push_back({paint, LeftCheek(paint)});
  };
  const auto addFace = [&](FacePaint paint) { paintings.push_back({paint, OnFace(paint)}); };
  // Saved looks count them. The referee wears his first one, of which little is seen on the stage.
  if (doll == Doll::Boy) {
    addCheeks(ShootingStar());
    addCheeks(Football());
    addFace(Pirate());
    addFace(Dinosaur());
    addFace(GreatBolt());
    addFace(Hero());
    addFace(Flames());
    addFace(Tiger({142, 100}));
    return paintings;
  }
  addFace(Hero());
  addCheeks(Figures({{flat::Star, {90, -72}, 33, 8, 0xFFEF7A, 0xFFB31F},
                     {flat::Star, {54, -100}, 11, -12, 0xFF8FC4, 0xF0609E},
                     {flat::Star, {128, -46}, 13, 14, 0x7FE8E0, 0x20B9C2},
                     {flat::Star, {-102, -62}, 22, -10, 0x7FE8E0, 0x20B9C2},
                     {flat::Star, {-68, -84}, 14, 12, 0xFFEF7A, 0xFFB31F}}));
  addCheeks(Figures({{flat::Heart, {90, -74}, 44, -10, 0xFF7FA6, 0xE83A6A},
                     {flat::Heart, {126, -52}, 18, 12, 0xFFB3D0, 0xFF7FB0},
                     {flat::Heart, {-102, -64}, 29, 14, 0xFFB3D0, 0xFF7FB0},
                     {flat::Heart, {-66, -84}, 18, -12, 0xFF7FA6, 0xE83A6A}}));
  addFace(Cat());
  addFace(Mermaid());
  addCheeks(Butterflies());
  addCheeks(Rainbow());
  addFace(Tiger({128, 82}));
  return paintings;
}

}  // namespace art

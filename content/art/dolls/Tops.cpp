#include "content/art/dolls/Tops.h"

#include <glm/common.hpp>
#include <glm/gtc/constants.hpp>
#include <optional>

#include "content/art/dolls/Dungarees.h"
#include "content/art/dolls/PatientCap.h"

namespace art {
namespace {

constexpr std::size_t kTopTriangles = 1250, kPatternedTriangles = 760, kCoatTriangles = 1300,
                      kHoodTriangles = 460;
constexpr float kFrill = 50;

class Top {
 public:
  Top(const Body& body, const TopStyle& style) : body_(body), style_(style) {
    chest_ = body.Joint("Spine1").y + 28;
    hem_ = body.Joint("Pelvis").y - style.hem;
    neck_ = body.Joint("Neck") + glm::vec3(0, 14, 0);
    neckRadius_ = (body.Kind() == Doll::Girl ? 51 : 55) + (style.open > 0 ? 10 : 0);
    if (style.neck == Neckline::Wide) neckRadius_ += 16;
    if (style.neck == Neckline::Hood) neckRadius_ -= 10;  // it covers the hole
    belt_ = body.Joint("Spine").y - 16;
    sleeveEnd_ = style.sleeve * body.armLength + (style.sleeve > 0.9f ? -8 : 0);
    hips_ = (body.Kind() == Doll::Girl ? glm::vec2(88, 67) : glm::vec2(84, 65)) + style.fit + 1.0f;
    half_ = (body.Kind() == Doll::Girl ? glm::vec2(78, 58) : glm::vec2(90, 62)) + style.fit + 1.0f;
  }

  float operator()(const glm::vec3& p) const {
    const float surface = Surface(p);
    float top = surface;
    // What has a rolled collar closes round the neck.
    if (style_.neck == Neckline::Bare) {
      top = Meet(top, -BelowShoulder(p), 5);
    } else if (style_.neck != Neckline::Roll) {
      top = Meet(top, -Throat(p), 5);
    }
    top = Meet(top, hem_ - p.y, 7);
    if (style_.ribbed) top = Join(top, std::hypot(p.y - hem_ - 9, (surface + 5) * 1.3f) - 10, 6);
    if (style_.open > 0) top = Meet(top, -Opening(p), 7);
    if (style_.sleeve == 0 && style_.open == 0) top = Meet(top, body_.ArmSide(p) - 5, 6);
    if (style_.neck == Neckline::Roll) top = Join(top, Roll(p), 8);
    return top;
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3& p = spot.point;
    // The seam of the sleeve runs up to the collar.
    const float soft = spot.soft, arm = body_.ArmSide(p) + 13 + 22 * Ramp(neck_.y - 50, neck_.y - 6, p.y),
                along = body_.AlongArm(p);
    const bool bare = p.z < 0;
    const Colour main = Hex(colours.main), second = Hex(colours.second), trim = Hex(colours.trim);
    const bool patterned = style_.weave == Weave::Stripes || style_.weave == Weave::Wide ||
                           style_.weave == Weave::Upright || style_.weave == Weave::Flames;
    const glm::vec2 at(std::atan2(p.x, p.z) * 84, p.y - hem_ - 4);
    Colour colour = style_.weave == Weave::Dots && IsDotCut(p, ToDot(at))
                        ? main
                        : WeaveColour(style_.weave, main, patterned ? trim : second, at, soft);
    if (style_.neck == Neckline::Roll) Lay(colour, main, neck_.y - 22 - p.y, soft);

    if (style_.motif != Motif::None && !bare && style_.open == 0) {
      const float shape = MotifShape(style_.motif, {p.x, p.y - chest_ + 24}, style_.motifSize);
      Lay(colour, glm::mix(Hex(colours.print), Colour(0.45f, 0.2f, 0.1f), 0.28f), shape - 2.2f, soft);
      Lay(colour, Hex(colours.print), shape, soft);
    }
    if (style_.open > 0) PaintFront(spot, colours, colour);
    if (style_.padding > 0) {
      const float at = (arm > 0 ? along : p.y) / style_.padding - 0.5f;
      const float seam = std::abs(at - std::round(at)) * style_.padding;
      colour *= 1 - 0.22f * Ramp(7, 0, seam);
    }
    if (style_.neck == Neckline::Hood && !bare) {  // cords
      for (const float x : {-11.0f, 11.0f}) {
        const float cord = flat::Line({p.x, p.y}, {x, neck_.y - 52}, {x * 1.25f, neck_.y - 78 - x * 0.4f});
        Lay(colour, Colour(1, 0.98f, 0.95f), cord - 1.9f, soft);
      }
    }

    // Sleeves, and the seam where they are sewn in.
    if (style_.sleeve > 0) {
      Colour sleeve = second;
      float border = 99;
      if (style_.weave == Weave::Checks || style_.weave == Weave::Dots || style_.weave == Weave::Denim ||
          style_.weave == Weave::Sequins || style_.weave == Weave::Patches)
        sleeve = WeaveColour(style_.weave, main, second, {along, body_.RoundArm(p) * 38}, soft);
      const float end = sleeveEnd_ - along;
      if (style_.bands) {
        const Colour band[] = {Hex(colours.print), Colour(1, 0.98f, 0.94f), Hex(0x8FE3C4)};
        for (int i = 0; i < 3; ++i)
          Lay(sleeve, band[i], std::abs(along - 0.42f * body_.armLength - 13 * static_cast<float>(i)) - 6.5f,
              soft);
      }
      if (style_.ribbed) {
        Lay(sleeve, trim, end - 21, soft);
      } else if (style_.neck == Neckline::Bare) {
        Lay(sleeve, trim, std::abs(end - 9) - 4, soft);
      } else if (style_.sleeve < 0.6f) {
        // Below a raised arm the stripe runs on past the sleeve's seam.
        border = std::max(std::abs(end - 17) - 3.6f, body_.Arm(p) - style_.fit - 13);
      } else {
        Lay(sleeve, trim, end - 10, soft);
      }
      if (style_.padding == 0) Lay(colour, sleeve, -arm, soft);
      Lay(colour, Colour(1, 0.98f, 0.94f), border, soft);
    }

    if (style_.neck == Neckline::Bare) {
      const float down = BelowShoulder(p);
      Lay(colour, second, down - kFrill, soft);
      Lay(colour, trim, std::abs(down - kFrill + 5) - 4, soft);
      Lay(colour, trim, down - 8, soft);
    }
    if (IsLong()) Lay(colour, trim, p.y - hem_ - 12, soft);
    if (style_.neck == Neckline::Round || style_.neck == Neckline::Wide)
      Lay(colour, trim, Throat(p) - 11, soft);
    if (style_.neck == Neckline::Collar) Lay(colour, main * 0.93f, Throat(p) - 17, soft);
    if (style_.ribbed) {
      const float band = p.y - hem_ - 20;
      Lay(colour, trim, std::max(band, arm), soft);
      const float ribs = std::sin(std::atan2(p.x, p.z) * 46);
      if (band < 0 && arm < 0) colour *= 0.97f + 0.03f * ribs;
    }
    return colour;
  }

  // The edge round the neck is bound with a band, which begins and ends where a coat stands open.
  Shape Binding() const {
    const float thick = style_.neck == Neckline::Collar ? 10.5f : style_.open > 0 ? 8 : 6.5f;
    const float radius = neckRadius_ + thick / 2;
    // A place on the cloth in a direction from the neck: the edge rises over it or sinks to it.
    auto edge = [&](float turn) {
      auto at = [&](float down) {
        const float out = down > 0 ? std::cos(down / radius) : 1;
        glm::vec3 q(std::sin(turn) * out * radius, 0, std::cos(turn) * out * radius);
        q.y = (down > 0 ? -std::sin(down / radius) * radius : -down) - Deep(q.z);
        return neck_ + q;
      };
      float high = -60, low = radius * 1.5f;
      for (int i = 0; i < 18; ++i) {
        const float middle = (high + low) / 2;
        (Surface(at(middle)) + 3 > 0 ? high : low) = middle;
      }
      return at(low);
    };
    float open = 0;
    while (style_.open > 0 && open < 1.5f && edge(open).x < Gap(edge(open).y) + 0.4f * thick) open += 0.01f;
    constexpr int kPoints = 24;
    std::vector<glm::vec3> way;
    for (int i = 0; i < kPoints; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(style_.open > 0 ? kPoints - 1 : kPoints);
      way.push_back(edge(glm::mix(open, glm::two_pi<float>() - open, share)));
    }
    // It has no corner where the neck ends and the shoulder begins.
    const Field surface = [&](const glm::vec3& p) { return Surface(p); };
    const int loose = style_.open > 0 ? 1 : 0;  // ends stay where they are
    for (int pass = 0; pass < 3; ++pass) {
      const std::vector<glm::vec3> sharp = way;
      for (int i = loose; i < kPoints - loose; ++i) {
        way[i] = (sharp[(i + kPoints - 1) % kPoints] + 2.0f * sharp[i] + sharp[(i + 1) % kPoints]) / 4.0f;
        way[i] -= glm::normalize(Slope(surface, way[i])) * (Surface(way[i]) + 3);
      }
    }
    return Rope(way, thick, style_.open == 0);
  }

  // Lies round the waist, from edge to edge of an open front.
  Shape Belt() const {
    return Sheet({{belt_ - 10, 1}, {belt_ - 9, -9}, {belt_ + 9, -9}, {belt_ + 10, 1}}, 24, 1);
  }
  Colour PaintBelt(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3& p = spot.point;
    Colour colour = Hex(colours.trim) * 0.94f;
    if (p.z < 0) return colour;
    const float buckle = flat::Box({p.x - (style_.open > 0 ? style_.open + 18 : 0), p.y - belt_}, {13, 9}, 3);
    Lay(colour, Hex(colours.print) * 0.72f, buckle, spot.soft);
    Lay(colour, Hex(colours.print), std::abs(buckle + 2.5f) - 2, spot.soft);
    return colour;
  }

  // Long coats swing open and show their inside.
  Shape Lining() const {
    constexpr int kRows = 4;
    const float top = body_.Joint("Skirt 0").y + 8;  // behind the end of the inner edge
    std::vector<glm::vec2> rows;
    for (int row = kRows; row >= 0; --row) {
      const float share = static_cast<float>(row) / kRows;
      rows.emplace_back(glm::mix(top, hem_ + 2, share), glm::mix(10.0f, 4.0f, share));
    }
    return Sheet(rows, 22, -1);
  }
  // A rolled edge hides where outside and lining end.
  Shape Seam() const {
    std::vector<glm::vec3> way = Round(hem_ + 4, 4, 28);
    if (style_.open == 0) way.pop_back();  // the last point is the first one again
    return Rope(way, 6.5f, style_.open == 0);
  }

  bool IsLong() const { return hem_ < body_.Joint("Pelvis").y - 90; }

  float Hood(const glm::vec3& p) const {
    // It lies folded round the neck and hangs down at the back.
    const glm::vec3 q = Tilt(p - (neck_ + glm::vec3(0, -10, -5)), -9);
    const float thick = 14 + 6 * Ramp(30, -50, q.z);
    const float fold = Ring(q, {52, 50}, thick);
    const float out = style_.fit - 13;
    const float bag = Egg(p, neck_ + glm::vec3(0, -40, -74 - out), {52, 44, 25});
    const float hollow = Egg(p, neck_ + glm::vec3(0, 2, -62 - out), {30, 26, 15});
    return Meet(Join(fold, bag, 22), -hollow, 8);
  }

  // What every coat covers, whatever its cut: the sleeves, and the trunk beside the open front. Only what is
  // not there can't show through.
  bool UnderCoat(const std::array<glm::vec3, 3>& corners) const {
    // A triangle that begins in the opening would leave a hole there.
    for (const glm::vec3& p : corners)
      if (glm::distance(p, neck_) < CoatCollar() || (p.z > 0 && std::abs(p.x) < 50)) return false;
    const glm::vec3 middle = (corners[0] + corners[1] + corners[2]) / 3.0f;
    return body_.ArmSide(middle) > -10 || middle.y > body_.Joint("Pelvis").y + 26;
  }
  // How far the widest collar of a coat stands off the neck. A wide neckline keeps its band, or one sees the
  // torn ends in an open front.
  float CoatCollar() const { return std::max(body_.Kind() == Doll::Girl ? 62.0f : 66.0f, neckRadius_ + 12); }
  float Hem() const { return hem_; }
  float SleeveEnd() const { return sleeveEnd_; }
  // The cloth without openings and edges.
  float Surface(const glm::vec3& p) const {
    float fit = style_.fit;
    if (style_.padding > 0) fit += Puff(p.y);
    const float low = std::clamp((chest_ - p.y) / (chest_ - hem_), 0.0f, 1.0f);
    // A dress opens only below the waist, so that it fits below a jacket.
    const float waist = body_.Joint("Pelvis").y + 20;
    const float open =
        IsDress(style_) ? std::pow(std::clamp((waist - p.y) / (waist - hem_), 0.0f, 1.0f), 1.2f) : low;
    const glm::vec2 half = glm::mix(half_, glm::max(half_, hips_), low) + style_.flare * open +
                           (style_.padding > 0 ? Puff(p.y) : 0);
    // Cloth falls straight from the chest.
    const float fall = Meet(flat::Oval({p.x, p.z}, half), p.y - chest_ - 12, 24);
    float surface = Join(body_.Torso(p) - fit, fall, 14);
    if (style_.sleeve > 0) surface = Join(surface, Sleeve(p), 22);
    if (style_.neck == Neckline::Bare) {
      const float down = BelowShoulder(p);
      surface -= 11 * Ramp(0, kFrill, down) * Ramp(kFrill + 4, kFrill, down);
    }
    // A rolled collar goes on over the crease between neck and shoulder.
    if (style_.neck == Neckline::Roll)
      surface = Join(surface, Meet(body_.Neck(p) - 12, neck_.y - 46 - p.y, 8), 26);
    return surface;
  }

 private:
  // A dot that would be cut by the neckline, or drawn out over the shoulder or below the arm.
  bool IsDotCut(const glm::vec3& p, const glm::vec2& way) const {
    const glm::vec3 dot = p + glm::vec3(way, 0);
    return Throat(dot) < 22 || dot.y > body_.shoulder.y - 16 ||
           (style_.sleeve > 0 && std::abs(body_.ArmSide(dot) + 8) < 18);
  }
  // How far the cloth reaches below the edge that leaves the shoulders free; negative where there is none.
  float BelowShoulder(const glm::vec3& p) const {
    return std::max(body_.shoulder.y - 36 - p.y, body_.AlongArm(p) - 26);
  }
  // The opening for the neck: negative inside, and everywhere above.
  float Throat(const glm::vec3& p) const {
    const glm::vec3 q = p - neck_;
    return glm::length(glm::vec3(q.x, std::min(q.y + Deep(q.z), 0.0f), q.z)) - neckRadius_;
  }
  // It is lower in front than at the back.
  static float Deep(float z) { return 9 * Ramp(-10, 45, z); }

  float Sleeve(const glm::vec3& p) const {
    const float along = body_.AlongArm(p);
    float fit = style_.fit + 2 + 5 * Ramp(0, sleeveEnd_, along) * (style_.sleeve < 0.6f ? 1.0f : 0.4f);
    if (style_.padding > 0) fit += Puff(along);
    if (style_.ribbed) fit -= 5 * Ramp(sleeveEnd_ - 30, sleeveEnd_ - 16, along);
    return Meet(body_.Arm(p) - fit, along - sleeveEnd_, 7);
  }

  float Puff(float at) const {
    const float wave = std::abs(std::cos(at / style_.padding * 3.14159f));
    return 6.5f * std::pow(wave, 0.6f) - 4;
  }

  // Cloth round the body through rows that rise, each with its height and its depth below the surface. It
  // faces outwards, or with -1 inwards.
  Shape Sheet(const std::vector<glm::vec2>& rows, int steps, float side) const {
    const Field surface = [&](const glm::vec3& p) { return Surface(p); };
    Shape shape;
    for (const glm::vec2& row : rows) {
      for (const glm::vec3& point : Round(row.x, row.y, steps)) {
        shape.points.push_back(point);
        shape.normals.push_back(glm::normalize(Slope(surface, point)) * side);
      }
    }
    const std::uint32_t width = static_cast<std::uint32_t>(steps) + 1;
    for (std::uint32_t a = 0; a + width < shape.points.size(); ++a) {
      if (a % width == width - 1) continue;
      const std::uint32_t b = a + 1, c = a + width, d = c + 1;
      if (side > 0) {
        shape.triangles.insert(shape.triangles.end(), {a, b, c, b, d, c});
      } else {
        shape.triangles.insert(shape.triangles.end(), {a, c, b, b, c, d});
      }
    }
    return shape;
  }

  // Points round the cloth at one height, `depth` below its surface. Those of a coat run from edge to edge.
  std::vector<glm::vec3> Round(float y, float depth, int steps) const {
    auto place = [&](float turn) {
      const glm::vec3 way(std::sin(turn), 0, std::cos(turn));
      float low = 20, high = 260;
      for (int i = 0; i < 16; ++i) {
        const float middle = (low + high) / 2;
        (Surface(way * middle + glm::vec3(0, y, 0)) < -depth ? low : high) = middle;
      }
      return way * low + glm::vec3(0, y, 0);
    };
    float open = 0;
    while (style_.open > 0 && open < 1.5f && place(open).x < Gap(y) + 5) open += 0.01f;
    std::vector<glm::vec3> points;
    for (int i = 0; i <= steps; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(steps);
      points.push_back(place(glm::mix(open, glm::two_pi<float>() - open, share)));
    }
    return points;
  }

  // Negative where the front stands open.
  float Opening(const glm::vec3& p) const { return std::max(std::abs(p.x) - Gap(p.y), -p.z); }
  // It widens upwards, but never so far that one sees where the shirt's covered part begins.
  float Gap(float y) const {
    const float open = std::max(style_.open, 5.0f);
    return glm::mix(open, std::max(open, std::min(1.5f * open, 46.0f)), Ramp(chest_ - 10, neck_.y - 20, y));
  }

  float Roll(const glm::vec3& p) const { return Ring(p - (neck_ + glm::vec3(0, 0, -8)), {41, 41}, 15); }

  void PaintFront(const Atlas::Spot& spot, const Colourway& colours, Colour& colour) const {
    const glm::vec3& p = spot.point;
    if (p.z < 0) return;
    const glm::vec2 q(std::abs(p.x), p.y);
    const float soft = spot.soft, edge = std::abs(p.x) - style_.open;
    const Colour trim = Hex(colours.trim), print = Hex(colours.print);
    switch (style_.weave) {
      case Weave::Denim: {  // pockets and stitches
        const glm::vec2 pocket = q - glm::vec2(style_.open + 32, chest_ + 4);
        Lay(colour, trim, std::abs(flat::Box(pocket, {15, 17}, 5)) - 1.1f, soft);
        Lay(colour, trim, std::max(std::abs(pocket.y - 8) - 1.0f, std::abs(pocket.x) - 14), soft);
        Lay(colour, trim, std::abs(edge - 9) - 0.9f, soft);
        break;
      }
      default:
        if (style_.padding > 0) break;
        for (int i = 0; i < 4; ++i) {  // buttons
          const float y = chest_ + 4 - 46 * static_cast<float>(i);
          if (y < hem_ + 24) break;
          const float button = glm::distance(q, {Gap(y) + 13, y}) - 5.2f;
          Lay(colour, print * 0.75f, button - 0.8f, soft);
          Lay(colour, print, button + 0.8f, soft);
        }
        if (style_.motif != Motif::None) {
          Lay(colour, print, MotifShape(style_.motif, {p.x - style_.open - 36, p.y - chest_ - 4}, 14), soft);
        }
    }
    if (!style_.ribbed && style_.padding == 0 && style_.weave != Weave::Denim) {
      colour = glm::mix(Hex(colours.main) * 0.9f, colour, Ramp(-3, 1, edge));
      Lay(colour, trim, std::abs(edge - 3) - 3, soft);
    }
  }

  const Body& body_;
  const TopStyle& style_;
  float chest_, hem_, neckRadius_, sleeveEnd_, belt_;
  glm::vec3 neck_;
  glm::vec2 half_, hips_;  // of the chest, and at the hem
};

// Lines show how the cloth bends; others hide it.
bool IsPatterned(const TopStyle& style) {
  switch (style.weave) {
    case Weave::Stripes:
    case Weave::Wide:
    case Weave::Upright:
    case Weave::Checks:
    case Weave::Dots:
      return true;
    default:
      return false;
  }
}

// The cloth alone. What dungarees cover is left out.
Shape SewCloth(const Body& body, const TopStyle& style, const Top& top, const Field& field,
               const Dungarees* dungarees) {
  const bool coat = style.open > 0;
  const float sides = 0.55f * body.armLength * style.sleeve / 0.6f + 150;
  Shape shape = Skin(field,
                     {{-std::min(sides, 420.0f), top.Hem() - 20, -170},
                      {std::min(sides, 420.0f), body.Joint("Head").y + 20, 150}},
                     6.6f);
  // Below the trunk of a coat lies a shirt, but its cuffs close round the bare wrist, and a waistcoat round
  // the bare shoulder.
  const float cuffs = style.sleeve > 0 ? 40 : -40;
  shape.Remove([&](const glm::vec3& p) {
    if (dungarees && dungarees->Covers(p)) return true;
    const float depth = p.y < top.Hem() + 9 ? -4 : -13;
    const bool isInside = top.IsLong() && p.y < body.Joint("Skirt 0").y && top.Surface(p) < depth;
    return isInside || body.Form(p) < (coat && body.ArmSide(p) < cuffs ? 6 : -10);
  });
  Simplify(shape, coat                 ? kCoatTriangles - (top.IsLong() ? 500 : 0)
                  : IsPatterned(style) ? kPatternedTriangles
                                       : kTopTriangles - (style.neck == Neckline::Hood ? kHoodTriangles : 0));
  return shape;
}

void CutWhereItBends(Shape& shape, const Body& body, const TopStyle& style, const Top& top,
                     const Field& field) {
  // Layers stay apart, and stripes straight, only where edges run round the trunk at the heights at which it
  // bends.
  auto bend = [&](float height) {
    for (const float step : {-20.0f, 0.0f, 20.0f})
      CutRing(shape, field, {0, height + step, 0}, {0, 1, 0}, 165);
  };
  bend(body.Joint("Skirt 0").y - 42);
  if (IsPatterned(style)) bend(body.Joint("Spine").y), bend(body.Joint("Spine1").y);
  // The hem hangs from bones round the hips and has a corner at each of them.
  for (int i = 0; i < kSkirtBones; ++i) {
    const float turn = static_cast<float>(i) * glm::two_pi<float>() / kSkirtBones;
    const glm::vec3 way(std::sin(turn), 0, std::cos(turn));
    CutRing(shape, field, glm::vec3(0, top.Hem() + 20, 0) + way * 105.0f, {way.z, 0, -way.x}, 70);
  }
  for (const float side : {-1.0f, 1.0f}) {
    const glm::vec3 mirror(side, 1, 1), way = glm::normalize(body.wrist - body.shoulder) * mirror;
    // Long sleeves bend at the elbow; short ones have a stripe that must stay even.
    const bool isLong = style.sleeve > 0.6f;
    const glm::vec3 bend = isLong ? body.elbow : body.shoulder + way * mirror * (top.SleeveEnd() - 18);
    for (const float step : isLong ? std::vector{-16.0f, 0.0f, 16.0f} : std::vector{-7.0f, 7.0f})
      if (style.sleeve > 0) CutRing(shape, field, bend * mirror + way * step, way, 75);
    // What a coat covers begins beside its collar.
    if (style.open == 0)
      CutRing(shape, field, {side * (top.CoatCollar() + 5), body.shoulder.y, 0}, {1, 0, 0}, 90);
  }
}

Shape SewHood(const Body& body, const Top& top) {
  const Field field = [&](const glm::vec3& p) { return top.Hood(p); };
  Shape hood = Skin(field, {{-100, body.shoulder.y - 90, -170}, {100, body.Joint("Head").y + 20, 90}}, 6.6f);
  hood.Remove([&](const glm::vec3& p) { return top(p) < -9 || body.Neck(p) < -4; });
  Simplify(hood, kHoodTriangles);
  return hood;
}

}  // namespace

void MakeTop(const Package& package, const Body& body, const TopStyle& style) {
  const Top top(body, style);
  const bool coat = style.open > 0;
  Garment garment = MakeGarment(coat ? "outfitter" : "top", style.id, top);

  // Coats have to stay above shirts.
  garment.lighter = {coat ? 2.3f : 3.6f, style.legs > 0 ? kLightTrousers : 7};
  std::optional<Dungarees> dungarees;
  if (style.legs > 0)
    dungarees.emplace(
        body, [&](const glm::vec3& p) { return top.Surface(p); }, style.legs);
  Shape& shape = garment.shape;
  shape = SewCloth(body, style, top, garment.field, dungarees ? &*dungarees : nullptr);
  CutWhereItBends(shape, body, style, top, garment.field);
  if (style.neck != Neckline::Roll && style.neck != Neckline::Bare) shape.Add(top.Binding());
  if (top.IsLong()) shape.Add(top.Seam());
  Span lining{.from = shape.points.size()};
  if (top.IsLong()) shape.Add(top.Lining());
  lining.to = shape.points.size();
  Span belt{.from = shape.points.size()};
  if (style.belt) shape.Add(top.Belt());
  belt.to = shape.points.size();
  if (dungarees || (!coat && style.hem > 60)) {
    garment.otherPiece.from = shape.points.size();
    garment.weighOther = [&](const glm::vec3& p, Glb::Vertex& vertex) { body.Weigh(p, vertex); };
    shape.Add(dungarees ? dungarees->Sew() : MakeShorts(body));
    garment.otherPiece.to = shape.points.size();
  }
  if (dungarees) {
    garment.field = [&](const glm::vec3& p) { return std::min(top(p), (*dungarees)(p)); };
    // Their picture has shorter legs, or all of it would be tiny.
    garment.packed = [&](const glm::vec3& p) {
      return p - glm::vec3(0, 0.45f * std::min(p.y - body.hip.y, 0.0f), 0);
    };
  }
  if (style.neck == Neckline::Hood) {
    // A piece of its own, which vanishes below a coat.
    garment.hiddenPiece.from = shape.points.size();
    shape.Add(SewHood(body, top));
    garment.field = [&](const glm::vec3& p) { return std::min(top(p), top.Hood(p)); };
  }

  std::optional<PatientCap> cap;
  if (style.cap) {
    cap.emplace(body);
    shape.Add(cap->Sew());
    garment.field = [&](const glm::vec3& p) { return cap->Has(p) ? (*cap)(p) : top(p); };
    garment.texture = 512;
  }
  const auto isCap = [&](const glm::vec3& p) { return cap && cap->Has(p); };

  if (!coat)
    garment.hidden = [&](const auto& corners) { return !isCap(corners[0]) && top.UnderCoat(corners); };
  // A raised knee pushes the hem up and out. A short one gives way mostly in front, or it would stand off the
  // hips like a frill.
  const float beside = glm::mix(0.45f, 1.0f, Ramp(20, 70, body.Joint("Pelvis").y - top.Hem()));
  garment.weigh = [&, beside](const glm::vec3& p, Glb::Vertex& vertex) {
    if (isCap(p)) return body.Fix("Head", vertex);
    const float front = Ramp(-0.4f, 0.9f, p.z / std::hypot(p.x, p.z));
    body.WeighSkirt(p, vertex, glm::mix(beside, 1 - style.stiff, front));
  };
  garment.paint = [&](const Atlas::Spot& spot, const Colourway& colours) {
    if (isCap(spot.point)) return cap->Paint(spot, colours);
    // Linings lie in the dark of the cloth; they and the inner edge of an open front look alike.
    const Colour inside = InnerSide(Hex(colours.main)) / spot.Shadow();
    if (lining.Has(spot.source)) return inside;
    if (belt.Has(spot.source)) return top.PaintBelt(spot, colours);
    if (dungarees && garment.otherPiece.Has(spot.source)) return dungarees->Paint(spot, colours.print);
    if (coat) return glm::mix(top.Paint(spot, colours), inside, Ramp(-3, -9, top.Surface(spot.point)));
    return garment.otherPiece.Has(spot.source) ? Hex(colours.main) * 0.86f : top.Paint(spot, colours);
  };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

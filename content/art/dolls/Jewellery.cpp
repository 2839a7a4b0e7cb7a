/*
 * Builds earrings, bracelets and headbands as signed distance fields, negative inside. Each Make
 * function hands a shaping object to MakeGarment, gets its triangles, ties them to a bone and
 * saves them in the style's colours. Paint asks the same distance helpers as the call operator
 * which part a point is on, so colours follow a part that is moved. A beaded bracelet differs: its
 * triangles come from Beads and not from its field, and the two must agree on where the beads are.
 */
#include "content/art/dolls/Jewellery.h"

#include <glm/gtc/constants.hpp>

namespace art {
namespace {

constexpr std::size_t kEarringTriangles = 80, kBandTriangles = 170, kHeadbandTriangles = 860;

// A flat thing of some thickness, seen from the side to which `out` points. x runs to the viewer's right.
struct Plate {
  glm::vec3 middle, out;

  // out must have length one, since it is not normalized here, and must not point straight up or
  // down, where the cross product vanishes. For out = (0, 0, 1), right is +x and up is +y.
  glm::vec3 Own(const glm::vec3& p) const {
    const glm::vec3 right = glm::normalize(glm::cross({0, 1, 0}, out)), up = glm::cross(out, right);
    const glm::vec3 q = p - middle;
    return {glm::dot(q, right), glm::dot(q, up), glm::dot(q, out)};
  }
};

class Earring {
 public:
  Earring(const Body& body, const EarringStyle& style)
      : style_(style),
        // Her hair hides the ears, and must not hide what hangs there.
        lobe_(body.headCentre + glm::vec3(body.Kind() == Doll::Girl ? 172 : 162, -46, 10)),
        // Turned outwards, so that it is seen from the front and from the side.
        plate_{lobe_ + glm::vec3(9, -style.drop - 0.5f * style.size, 9),
               glm::normalize(glm::vec3(0.6f, 0, 0.8f))} {}

  float operator()(const glm::vec3& p) const { return std::min(Hook(p), Hanging(p)); }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    if (Hook(spot.point) < Hanging(spot.point)) return Hex(colours.main);
    Colour colour = Hex(colours.trim);
    Lay(colour, Hex(colours.print), Outline(spot.point) + 2.5f, spot.soft);
    return colour;
  }

  Box Bounds() const {
    const float reach = 2 * style_.size + style_.drop;
    return {lobe_ - glm::vec3(30, reach + 10, 32), lobe_ + glm::vec3(32, 16, 32)};
  }

 private:
  float Hook(const glm::vec3& p) const {
    return std::min(Ball(p, lobe_, 6.5f),
                    Cone(p, lobe_, lobe_ + glm::vec3(5, -style_.drop - 3, 5), 2.6f, 2.6f));
  }
  float Outline(const glm::vec3& p) const {
    return MotifShape(style_.motif, glm::vec2(plate_.Own(p)), style_.size);
  }
  float Hanging(const glm::vec3& p) const { return Meet(Outline(p), std::abs(plate_.Own(p).z) - 5, 4); }

  const EarringStyle& style_;
  // Stays declared before plate_, whose initializer reads it.
  glm::vec3 lobe_;
  Plate plate_;
};

class Bracelet {
 public:
  Bracelet(const Body& body, const BraceletStyle& style)
      : style_(style),
        out_(glm::normalize(body.wrist - body.elbow)),
        up_(glm::normalize(glm::cross({0, 0, 1}, out_))),
        middle_(body.wrist + out_ * 7.0f),
        radius_((body.Kind() == Doll::Girl ? 21.0f : 23.0f) + 0.8f * style.thick) {
    // An even number, so that two colours take turns.
    if (style.beads > 0) beads_ = 2 * std::round(glm::two_pi<float>() * radius_ / style.beads / 2);
  }

  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Own(p);
    const float round = std::hypot(q.y, q.z) - radius_;
    // The three parts are how far the point is off the ring, along the arm, and along the arc from
    // the nearest bead's middle. Together they give the distance to that middle, and thick is the
    // bead's radius.
    if (beads_ > 0) return std::hypot(round, q.x, radius_ * (Turn(q) - Bead(q) * Step())) - style_.thick;
    // radius_ already holds 0.8 of thick, so the inner face moves in by only 0.2 of it and a
    // thicker band grows mostly outwards.
    return Meet(std::abs(round) - style_.thick, std::abs(q.x) - style_.breadth / 2, 5);
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3 q = Own(spot.point);
    // Beads are numbered both ways from the one at +z. With ten of them the one opposite is both 5
    // and -5, which are both odd, so it has one colour and its neighbours, 4 and -4, have the
    // other.
    if (beads_ > 0) return Hex(std::abs(static_cast<int>(Bead(q))) % 2 == 0 ? colours.main : colours.second);
    Colour colour = Hex(colours.main);
    const float quarter = style_.breadth / 4;
    // Each stripe covers everything from its edge towards the hand, and the next lies over it, so
    // their order counts. With a breadth of 20, main runs from -10 to -5, second to 0, trim to 5
    // and print to 10.
    Lay(colour, Hex(colours.second), -q.x - quarter, spot.soft);
    Lay(colour, Hex(colours.trim), -q.x, spot.soft);
    Lay(colour, Hex(colours.print), quarter - q.x, spot.soft);
    return colour;
  }

  Shape Cut() const {
    if (beads_ > 0) {
      std::vector<glm::vec3> places;
      for (int i = 0; i < static_cast<int>(beads_); ++i) {
        // The same angle that Turn measures, from +z towards up_. Otherwise the paint would change
        // colour in the middle of a bead.
        const float turn = static_cast<float>(i) * Step();
        places.push_back(middle_ + radius_ * (std::sin(turn) * up_ + std::cos(turn) * glm::vec3(0, 0, 1)));
      }
      return Beads(places, style_.thick);
    }
    // The box reaches 46 each way, so radius_ plus thick must stay below that or the band is cut
    // open.
    Shape shape =
        Skin([this](const glm::vec3& p) { return (*this)(p); }, {middle_ - 46.0f, middle_ + 46.0f}, 2.4f);
    Simplify(shape, kBandTriangles, 1.6f);
    return shape;
  }

 private:
  // Along the arm, then round it.
  glm::vec3 Own(const glm::vec3& p) const {
    // Left brings the right arm over to the left one, so a single frame serves both wrists.
    const glm::vec3 q = Left(p) - middle_;
    return {glm::dot(q, out_), glm::dot(q, up_), q.z};
  }
  float Turn(const glm::vec3& q) const { return std::atan2(q.y, q.z); }
  float Step() const { return glm::two_pi<float>() / beads_; }
  float Bead(const glm::vec3& q) const { return std::round(Turn(q) / Step()); }

  const BraceletStyle& style_;
  // up_ and middle_ are computed from out_, so it stays first. Own takes z as the third axis,
  // which fits an arm that hardly slants to the front or back.
  glm::vec3 out_, up_, middle_;
  // beads_ is 0 for a plain band. Otherwise it is the spacing style.beads fitted to the ring:
  // radius 25 and spacing 15 give 157 / 15 = 10.5, half of which rounds to 5, so there are 10
  // beads.
  float radius_, beads_ = 0;
};

// A band from ear to ear, and what sits on it. It lies on combed hair and sinks into curls; what sits on it
// is seen on both. Headphones have nothing on top: their own band is an arch above all hair.
class Headband {
 public:
  Headband(const Body& body, const HeadbandStyle& style) : body_(body), style_(style) {}

  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Own(p);
    return std::min(Band(q), Thing(q));
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3 q = Own(spot.point);
    const Colour main = Hex(colours.main), second = Hex(colours.second), print = Hex(colours.print);
    if (Band(q) < Thing(q)) return Hex(colours.trim);
    Colour colour = main;
    const float soft = spot.soft;
    switch (style_.kind) {
      case Headdress::Bow: {
        const glm::vec3 b = kBow.Own(q);
        // Scaling the point by 1.6 makes the dots smaller, and soft is scaled too so that their
        // edges stay as sharp. The knot is laid afterwards and covers them.
        Lay(colour, print, glm::length(ToDot(glm::vec2(b) * 1.6f)) - 8, soft * 1.6f);
        Lay(colour, second, Knot(b) - 1, soft);
        break;
      }
      case Headdress::Ears:
        if (q.z > kForward) Lay(colour, second, EarOutline(q) + 13, soft);
        break;
      case Headdress::Crown: {
        const glm::vec3 c = q - CrownAt();
        const float turn = std::atan2(c.x, c.z), step = glm::two_pi<float>() / kPoints;
        const float beside = (turn - step * std::round(turn / step)) * kCrown;
        Lay(colour, second, std::abs(c.y + 20) - 7, soft);
        Lay(colour, print, std::hypot(beside, c.y - 10) - 10, soft);
        if (Tips(c) < 1) colour = print;
        break;
      }
      case Headdress::Headphones: {
        const glm::vec3 c = Left(q) - Cup();
        if (c.x < 5) return second;  // the soft side
        Lay(colour, print, std::abs(std::hypot(c.y, c.z) - 21) - 5, soft);
        break;
      }
      case Headdress::Horns: {
        const float high = Left(q).y - kRoot.y;
        Lay(colour, second, std::abs(high - 26) - 7, soft);
        // A fixed softness of 5 lets the tip's colour come in gradually around height 230.
        Lay(colour, print, kTip.y - 26 - Left(q).y, 5);
        break;
      }
    }
    return colour;
  }

  Box Bounds() const {
    return {body_.skullCentre - glm::vec3(240, 110, 130), body_.skullCentre + glm::vec3(240, 330, 150)};
  }

 private:
  static constexpr float kForward = 12, kCrown = 89, kPoints = 6;
  static constexpr float kEars = 1.25f;  // so large that they stand out of curls
  // A constant of this kind needs Plate to stay a plain aggregate. The direction is close to
  // length one, as Plate::Own requires.
  static constexpr Plate kBow{{80, 164, 44}, {0.35f, 0.35f, 0.87f}};

  // From the middle of the skull, tilted back like a hat.
  glm::vec3 Own(const glm::vec3& p) const { return Tilt(p - body_.skullCentre, 8); }

  float Band(const glm::vec3& q) const {
    const bool isWide = style_.kind == Headdress::Headphones;
    // So far away that a crown gets no band, and Paint does not take its wall for one.
    if (style_.kind == Headdress::Crown) return 1e9f;
    const glm::vec3 height(isWide ? 40 : 18, isWide ? 72 : 18, 0);
    const float half = isWide ? 15 : 10;
    // With z left out this is an arch of the same section all along z, cut to its width below. It
    // ends 24 below the skull's centre; the cups of headphones reach up to 14 above it and so
    // cover the ends.
    const float shell = std::abs(Egg({q.x, q.y, 0}, {0, 0, 0}, body_.skullRadii + height)) - (isWide ? 8 : 6);
    return Meet(Meet(shell, std::abs(q.z - kForward) - half, 5), -24 - q.y, 4);
  }

  float Thing(const glm::vec3& q) const {
    switch (style_.kind) {
      case Headdress::Bow: {
        const glm::vec3 b = kBow.Own(q);
        return std::min(Knot(b), Loops(b));
      }
      case Headdress::Ears:
        return Meet(EarOutline(q), std::abs(q.z - kForward) - 10, 9);
      case Headdress::Crown: {
        const glm::vec3 c = q - CrownAt();
        const float turn = std::atan2(c.x, c.z) * kPoints / glm::two_pi<float>();
        const float aside = std::abs(turn - std::round(turn));  // 0 at a point, 0.5 between two
        const float wall = std::abs(std::hypot(c.x, c.z) - kCrown - 0.16f * c.y) - 5;
        // The top edge is at 48 at a point and at 48 - 34 = 14 halfway between two. The 0.6 below
        // allows for the slant, since the height above a sloping edge is more than the distance to
        // it.
        const float edge = c.y - 48 + 68 * aside;
        return std::min(Meet(Meet(wall, 0.6f * edge, 4), -70 - c.y, 4), Tips(c));
      }
      case Headdress::Headphones: {
        const glm::vec3 c = Left(q) - Cup();
        return Join(Egg(c, {12, 0, 0}, {24, 45, 45}), Egg(c, {-6, 0, 0}, {17, 50, 50}), 4);
      }
      case Headdress::Horns: {  // out, then up
        const glm::vec3 p = Left(q);
        // Both cones have radius 24 at kBend, so the horn turns there without a step.
        return Join(Cone(p, kRoot, kBend, 30, 24), Cone(p, kBend, kTip, 24, 5), 8);
      }
    }
    return 1e9f;
  }

  float Knot(const glm::vec3& b) const { return Egg(b, {0, 0, 5}, {15, 17, 16}); }
  float Loops(const glm::vec3& b) const {
    // The absolute value makes both loops and both tails out of one. Stretching z flattens the bow
    // but overstates distances that way, which the factor 0.7 tones down.
    const glm::vec3 flat(std::abs(b.x), b.y, 1.7f * b.z);
    const float loop = Cone(flat, {10, 0, 0}, {52, 7, 0}, 10, 30);
    const float tail = Cone(flat, {7, -10, 0}, {31, -56, 0}, 8, 13);
    return 0.7f * Join(loop, tail, 4);
  }

  float EarOutline(const glm::vec3& q) const {
    static const std::vector<glm::vec2> kCorners = {{-46, -36}, {46, -36}, {0, 66}};
    const glm::vec2 at(std::abs(q.x) - 102, q.y - 148);  // they lean outwards
    // Dividing by kEars and multiplying again enlarges the ear while its distances keep their
    // scale. Taking off 9 rounds the corners, by 11.25 at full size.
    return kEars * (flat::Polygon(glm::vec2(0.91f * at.x - 0.42f * at.y, 0.42f * at.x + 0.91f * at.y) / kEars,
                                  kCorners) -
                    9);
  }

  glm::vec3 CrownAt() const { return {0, body_.skullRadii.y + 48, 0}; }
  float Tips(const glm::vec3& c) const {
    float tips = 1e9f;
    for (int i = 0; i < static_cast<int>(kPoints); ++i) {
      // The wall leans out by 0.16 of its height, so at 50, where the balls sit, it has moved out
      // by 8. Changing the lean or that height means changing this too.
      const float turn = static_cast<float>(i) * glm::two_pi<float>() / kPoints, out = kCrown + 8;
      tips = std::min(tips, Ball(c, {std::sin(turn) * out, 50, std::cos(turn) * out}, 10));
    }
    return tips;
  }

  glm::vec3 Cup() const { return {184, -36, -2}; }

  static constexpr glm::vec3 kRoot{104, 104, kForward}, kBend{176, 152, kForward + 6},
      kTip{186, 256, kForward + 24};

  const Body& body_;
  const HeadbandStyle& style_;
};

}  // namespace

void MakeEarring(const Package& package, const Body& body, const EarringStyle& style) {
  const Earring earring(body, style);
  Garment garment = MakeGarment("earring", style.id, earring);
  garment.texture = 128;
  // The field and its box hold only the earring at the lobe on the positive x side; the mirrored
  // one serves the other ear.
  garment.mirrored = true;
  garment.fold = 4;
  garment.shape = Skin(garment.field, earring.Bounds(), 2.2f);
  Simplify(garment.shape, kEarringTriangles, 2);
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

void MakeBracelet(const Package& package, const Body& body, const BraceletStyle& style) {
  const Bracelet bracelet(body, style);
  Garment garment = MakeGarment("bracelet", style.id, bracelet);
  garment.texture = 128;
  garment.mirrored = true;
  garment.fold = 4;
  garment.view = {.rise = 34};
  garment.shape = bracelet.Cut();
  // One garment holds both wrists, so the sign of x picks the hand that carries each vertex.
  garment.weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) {
    body.Fix(p.x > 0 ? "L Hand" : "R Hand", vertex);
  };
  SaveGarment(package, body, garment, style.colours);
}

void MakeHeadband(const Package& package, const Body& body, const HeadbandStyle& style) {
  const Headband headband(body, style);
  Garment garment = MakeGarment("headband", style.id, headband);
  garment.texture = 256;
  garment.fold = 7;
  garment.view = {.turn = style.kind == Headdress::Headphones ? 42.0f : 18.0f, .rise = 12};
  garment.shape = Skin(garment.field, headband.Bounds(), 3.8f);
  Simplify(garment.shape, kHeadbandTriangles, 1.6f);
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

/*
 * Builds the mesh of a shoe or sandal for a given body, with its paint and the way it follows the
 * bones. Shoe describes the solid as a field, negative inside, and colours points by asking the
 * same part fields which one they belong to. MakeShoes turns that field into triangles, opens and
 * thins them, cuts edges for the ankle to bend at and hands the filled garment to SaveGarment. The
 * fields work in two spaces: Straps, Upper, Leg and Sock take body positions, while Sole expects
 * one already turned by Own.
 */
#include "content/art/dolls/Shoes.h"

namespace art {
namespace {

constexpr std::size_t kShoeTriangles = 660, kSandalTriangles = 600;

// Specks, each of which catches the light in its own way.
Colour Glitter(const Colour& colour, const glm::vec3& at) {
  // Every point in the same cube of 4.5 gives the same value here, so chance is constant across a
  // speck and the same each time it is painted.
  const float cell = glm::dot(glm::floor(at / 4.5f), {12.9898f, 78.233f, 37.719f});
  const float chance = std::abs(std::fmod(std::sin(cell) * 43758.547f, 1.0f));
  // A chance of 0.5 dims the colour to 0.95 of itself, while the highest ones go nearly white.
  return glm::mix(colour * (0.8f + 0.3f * chance), Colour(1), 0.9f * Ramp(0.8f, 0.95f, chance));
}

class Shoe {
 public:
  // Keeps references to body and style, so both must outlive the shoe. The direction of the foot
  // is flattened to the floor, and start_ has height 0, so heights in the shoe's own space count
  // from the floor.
  Shoe(const Body& body, const ShoeStyle& style)
      : body_(body), style_(style), laces_(style.laces && !style.IsBoot()) {
    const glm::vec3 way = body.toe - body.ankle;
    front_ = glm::normalize(glm::vec3(way.x, 0, way.z));
    start_ = glm::vec3(body.ankle.x + 1, 0, body.ankle.z);
  }

  float operator()(const glm::vec3& p) const {
    // The smaller of two fields is the union of their solids.
    return style_.open ? std::min(Straps(p), Sole(Own(p))) : std::min(Upper(p), Sock(p));
  }

  // Round the foot and open in front alone: gaps in the sides would show the floor.
  float Straps(const glm::vec3& p) const {
    const glm::vec3 q = Own(p);
    const float toes = std::abs(q.z - 46 + 0.2f * q.x) - 15;
    const float ankle = std::abs(q.y - 64 + 0.1f * q.z) - 8;
    // Covers heights 0 to 68, from the back up to 40 along the foot.
    const float heel = std::max(std::abs(q.y - 34) - 34, q.z - 40);
    const float reach = std::min({std::max(toes, q.y - 70), ankle, heel});
    const float foot = Leg(p);
    // The straps are a shell from 2.5 below the skin to 5.5 above it, limited to the three bands.
    // They begin 6 below the top of the sole, so that they are rooted in it.
    return Meet(Meet(std::max(foot - 5.5f, -foot - 2.5f), reach, 4), style_.sole - 6 - q.y, 2);
  }

  float Upper(const glm::vec3& p) const {
    const glm::vec3 q = Own(p);
    float upper = Join(Egg(q, {2, 28, 60}, {38, 33, 45}), Egg(q, {0, 32, -10}, {32, 40, 35}), 26);
    upper = Join(upper, Cone(q, {0, std::min(style_.collar, 90.0f) - 14, -2}, {1, 40, 46}, 29, 27), 18);
    // The edge rises towards the front, by 4.2 at 30 along the foot. Whatever should stand above
    // it, such as the padding or the tongue, has to be added after this cut.
    upper = Meet(upper, q.y - style_.collar - 0.14f * q.z, 6);
    if (style_.IsBoot()) {
      // It follows the leg, and has a padded edge.
      upper = Join(upper, Meet(Leg(p) - 10, std::max(q.y - style_.collar, 50 - q.y), 5), 12);
      // A roll of radius 6 round the leg, centred 5 below the collar and 8 out from the skin.
      upper = Join(upper, std::hypot(q.y - style_.collar + 5, Leg(p) - 8) - 6, 4);
    } else {
      upper = Join(upper, Ring(Tilt(q - glm::vec3(0, style_.collar - 5, -2), -8), {28, 30}, 7.5f), 5);
    }
    if (laces_) upper = Join(upper, Cone(q, {0, 62, 34}, {0, style_.collar + 9, 27}, 9, 8), 7);
    // Cuts off the round underside below a height of 5 before the sole is joined, or it could show
    // through.
    upper = Meet(upper, 5 - q.y, 4);
    return Join(upper, Sole(q), 2.5f);
  }

  // Later layers cover earlier ones, so the order matters: the sole's colour comes near the end
  // and hides the lower ends of bands and toe cap.
  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3 q = Own(spot.point);
    const float soft = spot.soft;
    const Colour main = Hex(colours.main), trim = Hex(colours.print);
    if (style_.open) {
      Colour colour = main;
      const glm::vec2 at(q.x - 1, q.z - 46);
      if (style_.toeCap && spot.normal.y > 0.1f) {
        Lay(colour, trim, flat::Flower(at, 13), soft);
        Lay(colour, Hex(colours.second), flat::Oval(at, glm::vec2(3.5f)), soft);
      }
      // The part with the lower field is the one the point belongs to. What remains is sole, with
      // its upper 2.5 in a colour of its own.
      if (Sole(q) > Straps(spot.point)) return colour;
      return q.y > style_.sole - 2.5f ? Hex(colours.second) : Hex(colours.trim);
    }
    // Where it bulges out below the shoe's edge it is painted as the shoe.
    if (Sock(spot.point) < Upper(spot.point) - 1 && q.y > style_.collar + 0.14f * q.z - 2) {
      Colour sock(1, 0.985f, 0.97f);
      Lay(sock, trim, std::abs(q.y - style_.sock + 19) - 4, soft);
      // Twenty-four ribs round the leg, darkened by up to 6 percent.
      return sock * (1 - 0.06f * std::clamp(std::sin(std::atan2(q.x, q.z) * 24), 0.0f, 1.0f));
    }
    Colour colour = main;
    if (style_.glitter) colour = Glitter(main, q);
    const float height = q.y - style_.sole;
    const float instep = std::abs(q.x - 1);
    if (laces_ && spot.normal.y > 0.1f) {
      const float tongue = std::max(instep - 13, std::abs(q.z - 40) - 24);
      if (!style_.glitter) Lay(colour, main * 0.84f, tongue, soft);
      for (const float z : {24.0f, 37.0f, 50.0f}) {
        // Laces reach 17 to either side, 4 more than the tongue, and slant a little across the
        // foot.
        const float lace = std::max(std::abs(q.z - z - 0.14f * q.x) - 3.4f, instep - 17);
        Lay(colour, Colour(1, 0.99f, 0.96f), lace, soft);
      }
    }
    // Two bands at the side.
    for (const float z : {-2.0f, 13.0f}) {
      // Bands lean back as they rise, by 11 for each 20 of height. They end 44 above the sole and
      // keep 15 away from the middle line.
      const float band =
          std::max({std::abs(q.z - z + 0.55f * (height - 20)) - 3.6f, height - 44, 15 - instep});
      if (!style_.IsBoot()) Lay(colour, trim, band, soft);
    }
    if (style_.toeCap) Lay(colour, Hex(colours.second), 70 - q.z - 0.10f * q.y, soft);
    Lay(colour, Hex(colours.trim), height - 1, soft);
    Lay(colour, Hex(colours.trim) * 0.86f, std::abs(height + 8) - 1.1f, soft);
    return colour;
  }

  // Compares the bare fields, whereas Paint also asks for a margin and a height, so a point at the
  // shoe's edge can count as sock here and still be painted as shoe.
  bool IsSock(const glm::vec3& p) const { return Sock(p) < Upper(p); }

 private:
  // From below the ankle: to the outside, up, and along the foot.
  glm::vec3 Own(const glm::vec3& p) const {
    const glm::vec3 q = Left(p) - start_;
    // A turn about the vertical axis. It keeps lengths, since front_ is level and of length 1, so
    // distances stay valid.
    return {q.x * front_.z - q.z * front_.x, q.y, q.x * front_.x + q.z * front_.z};
  }

  float Sole(const glm::vec3& q) const {
    // Height is set to 0, so this gives the same outline at every level. The next line limits it
    // to between the floor and the sole's thickness.
    const float outline = Cone({q.x, 0, q.z}, {0, 0, -8}, {3, 0, 64}, 34, 42);
    return Meet(outline, std::abs(q.y - style_.sole / 2) - style_.sole / 2, 6);
  }

  float Leg(const glm::vec3& p) const { return Join(body_.Leg(p), body_.Foot(p), 14); }

  float Sock(const glm::vec3& p) const {
    const float leg = Leg(p);
    // High boots leave no room for more than its edge.
    const float from = std::max(50.0f, style_.IsBoot() ? style_.collar - 18 : 0);
    const float sock = Meet(Meet(leg - 9, p.y - style_.sock, 5), from - p.y, 5);
    // A rolled edge of radius 5, whose top lies exactly at the sock's height.
    return Join(sock, std::hypot(p.y - style_.sock + 5, leg - 7.5f) - 5, 3);
  }

  const Body& body_;
  const ShoeStyle& style_;
  bool laces_;  // high boots have none
  glm::vec3 front_, start_;
};

}  // namespace

void MakeShoes(const Package& package, const Body& body, const ShoeStyle& style) {
  const Shoe shoe(body, style);
  // The functions set on the garment below refer to locals, so it has to be saved before this
  // function returns.
  Garment garment = MakeGarment("shoes", style.id, shoe);
  garment.mirrored = true;
  garment.texture = 256;
  garment.view = {.turn = 28, .rise = 14};
  garment.fold = 7;
  // Most of the sock is rolled down there, or all shoes would be small below the same white socks.
  garment.packed = [&](const glm::vec3& p) {
    // Takes away 65 percent of the height above collar + 10. With a collar of 40, a point at 150
    // is 100 above that and comes down to 85.
    return p - glm::vec3(0, 0.65f * std::max(p.y - style.collar - 10, 0.0f), 0);
  };
  garment.lighter = {4.2f, 6};
  // The box holds one foot only, and reaches below the floor and above the sock so that the solid
  // ends inside it. Sandals get smaller cells because their straps are only 8 thick.
  garment.shape = Skin(garment.field, {{20, -4, -90}, {170, style.sock + 12, 130}}, style.open ? 4 : 5.8f);
  // The field describes a filled solid. Taking out what lies inside the leg opens the top of
  // closed shoes, and sock hidden deep in the shoe goes too; sandals stay whole.
  garment.shape.Remove([&](const glm::vec3& p) {
    return !style.open && (body.Leg(p) < -1 || (shoe.IsSock(p) && shoe.Upper(p) < -3));
  });
  if (style.open) {
    Simplify(garment.shape, kSandalTriangles, 2.5f);
  } else {
    Simplify(garment.shape, kShoeTriangles, 1.3f);
  }
  // Cut after simplifying, which could otherwise remove these edges again.
  for (const float step : {-12.0f, 12.0f})  // socks bend with the ankle
    CutRing(garment.shape, garment.field, body.ankle + glm::vec3(0, step, 0), {0, 1, 0}, 48);
  garment.weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) {
    const bool isShaft = style.IsBoot() && p.y > 50;
    // Whatever hugs the leg or foot follows the body's own weights, so that it bends exactly as
    // the skin below it.
    if (style.open || shoe.IsSock(p) || isShaft) return body.Weigh(p, vertex);
    // Only the toes bend; a sole stays as it is.
    const std::string side = p.x > 0 ? "L " : "R ";
    // The change from foot to toe is spread over 40, centred 12 behind the toe joint.
    const float toes = Ramp(-20, 20, p.z - (body.toe.z - 12));
    vertex.joints = {static_cast<std::uint8_t>(body.Bones().Find(side + "Foot")),
                     static_cast<std::uint8_t>(body.Bones().Find(side + "Toe0")), 0, 0};
    // Both weights add up to 1, and the two unused joints count for nothing.
    vertex.weights = {1 - toes, toes, 0, 0};
  };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

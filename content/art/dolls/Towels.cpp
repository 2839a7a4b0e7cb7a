#include "content/art/dolls/Towels.h"

namespace art {
namespace {

constexpr std::size_t kTowelTriangles = 2200;

class Towel {
 public:
  Towel(const Body& body, const TowelStyle& style) : body_(body) {
    top_ = style.fromWaist ? body.Joint("Pelvis").y + 40 : body.Joint("Spine1").y + 26;
    hem_ = body.Joint("Pelvis").y - 150;
  }

  float operator()(const glm::vec3& p) const { return std::min({Wrap(p), Turban(p), Scarf(p)}); }

  float Wrap(const glm::vec3& p) const {
    // It hangs straight from where it is held.
    const float fall = flat::Oval({p.x, p.z}, glm::vec2(95, 75) + 27 * Ramp(top_, hem_, p.y));
    float cloth = Join(body_.Trunk(p) - 14, fall, 16);
    cloth = Meet(Meet(cloth, p.y - top_, 8), hem_ - p.y, 8);
    // Its upper edge is rolled.
    return Join(cloth, std::hypot(p.y - top_ + 8, body_.Trunk(p) - 13) - 10, 6);
  }

  // A small one lies round the neck and covers the shoulders.
  float Scarf(const glm::vec3& p) const {
    const glm::vec3 q = Left(p), chest(36, body_.Joint("Spine1").y - 34, 84),
                    collar(70, body_.shoulder.y + 14, 26), nape(0, body_.Joint("Neck").y - 14, -66);
    const float way = std::min(Cone(q, chest, collar, 40, 36), Cone(q, collar, nape, 36, 36));
    return Meet(std::abs(body_.Form(p) - 13) - 9, way, 9);
  }

  // Covers all hair: high at the forehead, low at the neck, with a knot over the forehead.
  float Turban(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    float cloth = Egg(p, body_.skullCentre + glm::vec3(0, 10, -4), body_.skullRadii + glm::vec3(17, 26, 18));
    cloth -= 3.5f * std::sin(Winding(q) * 0.16f);
    const float edge = glm::mix(-86.0f, 56.0f, Ramp(-110, 110, q.z));
    cloth = Meet(cloth, edge - q.y, 14);
    const glm::vec3 knot(0, 0.80f * body_.skullRadii.y, 0.62f * body_.skullRadii.z);
    return Join(cloth, Egg(q, knot, {58, 44, 46}), 14);
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3& p = spot.point;
    Colour colour = Hex(colours.main);
    if (Turban(p) < Wrap(p))
      return colour * (0.95f + 0.05f * std::sin(Winding(p - body_.skullCentre) * 0.16f));
    const bool isScarf = Scarf(p) < Wrap(p);
    const float border = isScarf ? body_.Joint("Spine1").y - 42 : hem_ + 26;
    Lay(colour, Hex(colours.second), std::abs(p.y - border) - 9, spot.soft);
    return colour;
  }

  float Hem() const { return hem_; }

 private:
  // The cloth is wound upwards from both sides.
  static float Winding(const glm::vec3& q) { return q.y * 0.9f + 0.5f * std::abs(q.x); }

  const Body& body_;
  float top_, hem_;
};

}  // namespace

void MakeTowel(const Package& package, const Body& body, const TowelStyle& style) {
  const Towel towel(body, style);
  Garment garment = MakeGarment("towel", style.id, towel);
  garment.shape =
      Skin(garment.field, {{-200, towel.Hem() - 16, -210}, {200, body.skullCentre.y + 260, 230}}, 8);
  garment.shape.Remove([&](const glm::vec3& p) {
    const bool isHead = p.y > body.Joint("Neck").y + 20;
    return isHead ? body.Skull(p) < 4
                  : body.Form(p) < -8 || (p.y < body.Joint("Pelvis").y - 20 && towel.Wrap(p) < -6);
  });
  SmoothRims(garment.shape);
  Simplify(garment.shape, kTowelTriangles, 1.6f);
  garment.weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) {
    if (p.y > body.Joint("Neck").y + 20) return body.Fix("Head", vertex);
    if (towel.Scarf(p) < towel.Wrap(p)) return body.Weigh(p, vertex);
    body.WeighSkirt(p, vertex);
  };
  // Its picture shows the large towel alone; far above it, the one for the hair would be a loose scrap.
  garment.packed = [&](const glm::vec3& p) {
    return p.y > body.Joint("Neck").y + 20 ? glm::vec3(0, towel.Hem() + 50, 0) : p;
  };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

#include "content/art/dolls/Dungarees.h"

#include "content/art/dolls/Cloth.h"

namespace art {
namespace {

constexpr std::size_t kTriangles = 1350;
constexpr float kThick = 4.5f, kStrap = 9.5f;

}  // namespace

Dungarees::Dungarees(const Body& body, Field shirt, float length)
    : body_(body),
      shirt_(std::move(shirt)),
      style_{.id = "", .length = length, .fit = 12.5f, .hemFit = 17, .turnUp = true, .weave = Weave::Denim},
      trousers_(body, style_),
      waist_(trousers_.Waist() + 6),
      top_(body.Joint("Spine1").y + 44),
      shoulder_(body.shoulder.x - 15) {}

float Dungarees::operator()(const glm::vec3& p) const {
  // Below the waist the shirt's width runs out into the trousers'.
  const float low = waist_ - 110, slim = 24 * Ramp(waist_ - 4, waist_ - 90, p.y);
  const float upper = Meet(Meet(shirt_(p) - kThick + slim, Reach(p), 4), low - p.y, 4);
  return Join(trousers_(p), upper, 16);
}

float Dungarees::Reach(const glm::vec3& p) const {
  const float side = std::abs(p.x);
  const bool isFront = p.z > 0;
  // The back rises to where the straps meet.
  const float edge = isFront ? 0.0f : 44 * Ramp(62, 8, side);
  float reach = p.y - waist_ - edge;
  if (isFront)
    reach = Join(reach, flat::Box({p.x, p.y - (top_ + waist_) / 2}, {45, (top_ - waist_) / 2}, 12), 34);
  const float rise = isFront ? Ramp(top_ - 20, body_.shoulder.y + 14, p.y)
                             : std::clamp((p.y - waist_ - 36) / (body_.shoulder.y - waist_ - 36), 0.0f, 1.0f);
  const float strap = std::abs(side - glm::mix(isFront ? 34.0f : 8.0f, shoulder_, rise)) - kStrap;
  return std::min(reach, std::max(strap, waist_ - p.y));
}

Colour Dungarees::Paint(const Atlas::Spot& spot, std::uint32_t cloth) const {
  const glm::vec3& p = spot.point;
  const float soft = spot.soft;
  const Colour main = Hex(cloth), stitch = glm::mix(main, Hex(kCream), 0.6f);
  if (p.y < waist_ - 12) return trousers_.Paint(spot, {cloth, cloth, kCream, kCream});
  Colour colour = WeaveColour(style_.weave, main, main, {p.x, p.y}, soft);
  Lay(colour, stitch, std::abs(Reach(p) + 5) - 0.8f, soft);
  if (p.z < 0) return colour;
  const glm::vec2 pocket(p.x, p.y - (top_ + waist_) / 2 - 6);
  Lay(colour, stitch, std::abs(flat::Box(pocket, {24, 20}, 6)) - 1.1f, soft);
  Lay(colour, stitch, std::max(std::abs(pocket.y - 12) - 1.0f, std::abs(pocket.x) - 23), soft);
  const float button = glm::distance(glm::vec2(std::abs(p.x), p.y), {33, top_ - 11}) - 7;
  Lay(colour, Hex(kSun) * 0.75f, button - 1, soft);
  Lay(colour, Hex(kSun), button + 0.8f, soft);
  return colour;
}

Shape Dungarees::Sew() const {
  const Field field = [this](const glm::vec3& p) { return (*this)(p); };
  Shape shape = Skin(field, {{-190, trousers_.Hem() - 20, -130}, {190, body_.shoulder.y + 70, 130}}, 7);
  shape.Remove([&](const glm::vec3& p) { return p.y > waist_ - 6 ? shirt_(p) < -1 : body_.Form(p) < -8; });
  Simplify(shape, kTriangles, 1.4f);
  body_.CutHips(shape, field);
  CutKnees(shape, body_, field, style_.length);
  return shape;
}

}  // namespace art

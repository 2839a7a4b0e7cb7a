/*
 * Shapes, paints and saves a hat as a signed distance field, negative inside, and draws in hair
 * that would poke through it. The call operator of Hat gives the surface that Skin turns into
 * triangles, and Paint colours points on it. Both start with Own, so a height such as kEdge means
 * the same in shaping and in painting. UnderHat uses the same tilt and edge, so changing either
 * moves the hair along with the hat.
 */
#include "content/art/dolls/Hat.h"

namespace art {
namespace {

constexpr std::size_t kHatTriangles = 780;
constexpr float kSlope = 0.5f;           // of a peak
constexpr float kEdge = 28, kTilt = 11;  // above the skull's centre, in the hat's own space

class Hat {
 public:
  Hat(const Body& body, const HatStyle& style) : body_(body), style_(style) {}

  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Own(p);
    if (style_.crest) return Join(Crown(q), Crest(q), 6);
    return style_.ears ? Join(Crown(q), Ear(q), 8) : Crown(q);
  }

  float Crown(const glm::vec3& q) const {
    const glm::vec3 radii = Radii();
    switch (style_.shape) {
      case HatShape::Cap: {
        float cap = Meet(Egg(q, {0, 0, 0}, radii + glm::vec3(0, 3, 0)), kEdge - q.y, 6);
        // It slopes more than the hat is tilted back, so that its top is seen from the front.
        const float bent = q.y - (kEdge + 12 - 0.0017f * q.x * q.x - kSlope * (q.z - 150));
        // In the middle the peak is at height 40 where z is 150 and at -10 where z is 250; at 100
        // to either side it hangs 17 lower. The oval ends it at z = 263, and 60 - q.z keeps it out
        // of the back of the crown.
        const float outline = flat::Oval({q.x, q.z - 118}, {132, 145});
        cap = Join(cap, Meet(std::abs(bent) - 7, std::max(outline, 60 - q.z), 6), 4);
        return Join(cap, Egg(q, {0, radii.y + 3, 0}, {13, 8, 13}), 3);
      }
      case HatShape::Knitted: {
        float hat = Meet(Egg(q, {0, 0, 0}, radii + glm::vec3(0, 12, 0)), kEdge - 8 - q.y, 6);
        // With y held at kEdge this measures sideways only, so the cuff gets upright walls. It
        // runs from height 15 to 61, which is why Paint ends the trim at 62.
        const float skull = Egg({q.x, kEdge, q.z}, {0, 0, 0}, radii);
        hat = Join(hat, Meet(std::abs(skull - 3) - 9, std::abs(q.y - kEdge - 10) - 23, 9), 4);
        return style_.pompom ? std::min(hat, Ball(q, {0, radii.y + 40, 0}, 38)) : hat;
      }
      case HatShape::Brim: {
        float hat = Meet(Egg(q, {0, 0, 0}, radii + glm::vec3(0, 4, 0)), kEdge - q.y, 6);
        // Distance from the head as seen from above. The brim starts 14 inside it, hidden in the
        // crown, and drops 0.45 per unit outwards: 28 in all at the default width of 62.
        const float far = Egg({q.x, 0, q.z}, {0, 0, 0}, {radii.x, radii.x, radii.z});
        return Join(hat,
                    Meet(std::abs(q.y - kEdge - 2 + 0.45f * std::max(far, 0.0f)) - 6,
                         std::max(far - style_.brim, -far - 14), 6),
                    8);
      }
    }
    return 1e9f;
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3 q = Own(spot.point);
    const float soft = spot.soft, turn = std::atan2(q.x, q.z);
    const Colour main = Hex(colours.main), second = Hex(colours.second), trim = Hex(colours.trim);
    const float out = Egg(q, {0, 0, 0}, Radii());
    Colour colour = WeaveColour(style_.weave, main, second, {turn * 160, q.y - kEdge}, soft);
    if (style_.shape == HatShape::Cap) {
      // Six panels.
      const float seam = std::abs(turn - glm::radians(60.0f) * std::round(turn / glm::radians(60.0f))) *
                         std::hypot(q.x, q.z);
      colour *= 1 - 0.14f * std::clamp(1.5f - seam / 1.5f, 0.0f, 1.0f);
      if ((out > 5 || q.y < kEdge) && q.z > 60 && q.y < 90) colour = second;
      if (style_.back) Lay(colour, second, Gap(q), soft);
    }
    if (style_.shape == HatShape::Knitted) {
      // A whole number of ribs, so that they close where turn jumps from pi to -pi. They fade out
      // from height 110 to 150, where they would crowd together.
      colour *= 0.93f + 0.07f * std::cos(turn * 32) * Ramp(150, 110, q.y);
      Lay(colour, trim, q.y - kEdge - 34, soft);
      if (style_.pompom && q.y > Radii().y + 15) {  // wool
        colour =
            second * (0.95f + 0.09f * std::sin(q.x * 0.5f) * std::sin(q.y * 0.5f) * std::sin(q.z * 0.5f + 1));
      }
    }
    if (style_.shape == HatShape::Brim) Lay(colour, trim, std::abs(q.y - kEdge - 18) - 8, soft);
    if (style_.crest) {
      Lay(colour, second, Crest(q) - Crown(q) - 3, soft);
      const glm::vec2 eye = glm::vec2(Left(q)) - glm::vec2(44, kEdge + 75);
      if (q.z > 0) {
        Lay(colour, Colour(1, 0.99f, 0.95f), flat::Oval(eye, {23, 27}), soft);
        Lay(colour, Hex(0x35335E), flat::Oval(eye + glm::vec2(5, 3), {11, 15}), soft);
        // Left folds both eyes into one, so the real side decides where the gleam goes: x = 36 and
        // x = -44, on the same side of the pupils at 39 and -39.
        Lay(colour, Colour(1), flat::Oval(eye + glm::vec2(q.x > 0 ? 8 : 0, -2), {4.5f, 5}), soft);
      }
    }
    if (style_.ears && q.z > 0) {
      const glm::vec2 ear = glm::vec2(Left(q) - EarAt());
      if (Ear(q) < 2) Lay(colour, second, std::max(glm::length(ear) - 28, 4 - out), soft);
    }
    if (style_.motif != Motif::None && q.z > 0 && out < 6) {
      const float shape = MotifShape(style_.motif, {q.x, q.y - kEdge - 62}, 32);
      Lay(colour, Hex(colours.print), shape, soft);
    }
    return colour;
  }

 private:
  // The flip comes after the tilt, so a cap turned round sits at the same angle with its peak
  // behind. What is painted where q.z > 0 then lies at the back of the head.
  glm::vec3 Own(const glm::vec3& p) const {
    const glm::vec3 q = Tilt(p - body_.skullCentre, kTilt);
    return style_.back ? glm::vec3(q.x, q.y, -q.z) : q;
  }
  // The patch above the strap by which a cap is made tighter.
  static float Gap(const glm::vec3& q) {
    return std::max({flat::Oval({q.x, q.y - kEdge - 17}, {46, 34}), kEdge + 17 - q.y, q.z + 60});
  }
  // A row of spikes from the brow to the nape.
  float Crest(const glm::vec3& q) const {
    constexpr float kThin = 1.8f;
    float crest = 1e9f;
    for (int i = 0; i < 4; ++i) {
      const float turn = glm::radians(30 - 29 * static_cast<float>(i));
      const glm::vec3 way(0, std::cos(turn), std::sin(turn)), foot = way * (Radii() + glm::vec3(0, 8, 0));
      const float size = i == 0 ? 0.75f : 1.05f - 0.07f * static_cast<float>(i);
      crest = std::min(crest, Cone({q.x * kThin, q.y, q.z}, foot,
                                   foot + size * (way * 62.0f - glm::vec3(0, 0, 22)), size * 32, 4));
    }
    // Stretching x made the field change up to 1.8 times too fast; dividing makes up for it.
    return crest / kThin;
  }
  glm::vec3 Radii() const { return body_.skullRadii + 18.0f + glm::vec3(0, style_.crown, 0); }
  // Round and flat, half sunk into the crown.
  float Ear(const glm::vec3& q) const { return Egg(Left(q), EarAt(), {44, 44, 13}); }
  glm::vec3 EarAt() const { return {0.62f * Radii().x, 0.86f * Radii().y, 0}; }

  const Body& body_;
  const HatStyle& style_;
};

}  // namespace

void MakeHat(const Package& package, const Body& body, const HatStyle& style) {
  const Hat hat(body, style);
  Garment garment = MakeGarment("hat", style.id, hat);
  garment.texture = 320;
  garment.view = {.turn = style.back ? 66.0f : 24.0f, .rise = style.crest ? 10.0f : 20.0f};
  garment.shape = Skin(garment.field,
                       {body.skullCentre - glm::vec3(260, 60, style.back ? 300 : 260),
                        body.skullCentre + glm::vec3(260, 270, 300)},
                       7);
  // The crown is solid, so its flat underside runs through the head and is taken away here. This
  // comes before Simplify, so that the triangles left go to what can be seen.
  garment.shape.Remove([&](const glm::vec3& p) { return body.Skull(p) < 6; });
  Simplify(garment.shape, kHatTriangles, 2.2f);
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

// Hair is drawn towards the skull's centre until it is 9 off the skull, half the crown's clearance
// of 18. Where the skull is 100 away, a point at 150 goes to 109 and one at 105 stays. The pull
// grows from nothing at 46 below the hat's edge to full at 6 below it, so the hair comes out from
// under the hat without a step. p must not be the skull's centre, which gives no direction.
glm::vec3 UnderHat(const Body& body, const glm::vec3& p) {
  const glm::vec3 q = p - body.skullCentre;
  const float size = glm::length(q / body.skullRadii);
  const glm::vec3 close = q / size + glm::normalize(q) * 9.0f;
  if (glm::length(close) > glm::length(q)) return p;
  return glm::mix(p, body.skullCentre + close, Ramp(-46, -6, Tilt(q, kTilt).y - kEdge));
}

}  // namespace art

#include "content/art/dolls/Beards.h"

#include <array>

namespace art {
namespace {

constexpr std::size_t kBeardTriangles = 430, kMoustacheTriangles = 250;

class Beard {
 public:
  Beard(const Body& body, const BeardStyle& style) : body_(body), style_(style) {
    chin_ = On(0, -128);
    // Between nose and smile, and round the smile's corners.
    lip_ = {On(3, -70), On(0.5f * style.ends, -75), On(style.ends, -74 + style.curl)};
  }

  float operator()(const glm::vec3& p) const { return style_.width > 0 ? Chin(p) : Lip(p); }

  // From the shadows between strands, 0, to where light falls on them, 1, as hair is drawn.
  float Tone(const Atlas::Spot& spot) const {
    // They run down from the mouth, and outwards on the lip.
    const glm::vec3 q = spot.point - body_.headCentre;
    const bool isLip = style_.ends > 0;
    const float across =
        isLip ? q.y * 0.9f : std::atan2(q.x, -q.y - 60) * 22 + 1.2f * std::sin(q.y * 0.11f + q.x * 0.03f);
    const float strand = 0.6f * std::sin(across * 1.4f) + 0.4f * std::sin(across * 3.1f + 1);
    const float light = Ramp(-0.5f, 0.9f, 0.85f * spot.normal.y + 0.35f * spot.normal.z);
    // So small a thing must be darker than the hair to be seen on brown skin.
    return std::clamp((isLip ? 0.22f : 0.3f) + 0.05f * strand + (isLip ? 0.3f : 0.42f) * light * spot.light,
                      0.0f, 1.0f);
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const float tone = Tone(spot);
    const Colour lower = glm::mix(Hex(colours.second), Hex(colours.main), Ramp(0.05f, 0.56f, tone));
    return glm::mix(lower, Hex(colours.trim), 0.8f * Ramp(0.6f, 1.0f, tone));
  }

 private:
  // On the face, as seen from the front.
  glm::vec3 On(float x, float y) const {
    float low = 0, high = 260;
    for (int i = 0; i < 16; ++i) {
      const float depth = (low + high) / 2;
      (body_.Head(body_.headCentre + glm::vec3(x, y, depth)) < 0 ? low : high) = depth;
    }
    return body_.headCentre + glm::vec3(x, y, low);
  }

  float Lip(const glm::vec3& p) const {
    // Fullest beside the nose, then ever thinner.
    constexpr float kFull[] = {0.6f, 0.95f, 1.0f, 0.8f, 0.5f, 0.2f};
    const glm::vec3 q = Left(p), bend = 2.0f * lip_[1] - (lip_[0] + lip_[2]) / 2.0f;
    const auto at = [&](float way) {
      return glm::mix(glm::mix(lip_[0], bend, way), glm::mix(bend, lip_[2], way), way);
    };
    float hair = 1e9f;
    for (int i = 0; i < 5; ++i) {
      const float way = static_cast<float>(i) / 5;
      hair = Join(hair,
                  Cone(q, at(way), at(way + 0.2f), style_.thick * kFull[i], style_.thick * kFull[i + 1]), 3);
    }
    return hair;
  }

  float Chin(const glm::vec3& p) const {
    const glm::vec3 q = Left(p) - body_.headCentre;
    // Round, with ends that turn up like a smile and leave the cheeks free. It grows out of the skin: a step
    // along its edge would look like a strap.
    const float inside = -Egg({q.x, q.y - 0.003f * q.x * q.x, q.z}, {0, -150, 90},
                              {style_.width, 54, 0.5f * style_.width + 42});
    float hair = body_.Head(p) - style_.thick * glm::mix(0.5f, 1.0f, Ramp(0, 26, inside));
    hair = Meet(hair, -inside, 12);
    if (style_.length > 0) hair = Join(hair, Locks(p), 22);
    return Meet(hair, -flat::Oval({q.x, q.y + 98}, {42, 28}), 8);
  }

  // Side by side below the chin, the longest in the middle.
  float Locks(const glm::vec3& p) const {
    float locks = 1e9f;
    for (int i = 0; i < style_.locks; ++i) {
      const float side = static_cast<float>(i) - 0.5f * static_cast<float>(style_.locks - 1);
      const glm::vec3 from = chin_ + glm::vec3(36 * side, 6 * side * side, -26 - 8 * side * side);
      const glm::vec3 to = from + glm::vec3(5 * side, -style_.length * (1 - 0.14f * side * side), 12);
      locks = Join(locks, Cone(p, from, to, 28, style_.locks > 1 ? 19.0f : 12.0f), 10);
    }
    return locks;
  }

  const Body& body_;
  const BeardStyle& style_;
  glm::vec3 chin_;
  std::array<glm::vec3, 3> lip_;  // of the left half
};

}  // namespace

void MakeBeard(const Package& package, const Body& body, const BeardStyle& style) {
  const Beard beard(body, style);
  const bool isBeard = style.width > 0;
  Garment garment = MakeGarment(isBeard ? "beards" : "moustache", style.id, beard);
  garment.texture = 256;
  garment.shape = Skin(
      garment.field,
      {body.headCentre - glm::vec3(180, 195 + style.length, 30), body.headCentre + glm::vec3(180, 0, 190)},
      isBeard ? 4.0f : 2.5f);  // a moustache's tips are thin
  garment.shine = [&](const Atlas::Spot& spot) { return 0.7f * beard.Tone(spot); };
  garment.shape.Remove([&](const glm::vec3& p) { return body.Head(p) < -3; });
  if (isBeard) {
    Simplify(garment.shape, kBeardTriangles, 1.4f);
  } else {
    Simplify(garment.shape, kMoustacheTriangles, 0.8f);
  }
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

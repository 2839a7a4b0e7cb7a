#include "content/art/dolls/Trinkets.h"

#include <array>
#include <glm/gtc/constants.hpp>

namespace art {
namespace {

constexpr std::size_t kGlassesTriangles = 400, kPendantTriangles = 100;

class Glasses {
 public:
  Glasses(const Body& body, const GlassesStyle& style)
      : style_(style), eye_(body.Joint("L Eye")), ear_(body.headCentre + glm::vec3(162, -8, 8)) {}

  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Left(p);
    const float outline = Outline(q), depth = q.z - Plane(q.x);
    float glasses = std::hypot(outline, depth) - style_.thick;
    if (style_.dark) glasses = std::min(glasses, Meet(outline, std::abs(depth) - 2.6f, 2));
    const float inner = eye_.x - Half(), outer = eye_.x + Half();
    auto rim = [&](float x, float up) { return glm::vec3(x, eye_.y + up, Plane(x)); };
    glasses = Join(glasses, Cone(q, rim(0, 9), rim(inner + 3, 5), style_.thick, style_.thick), 3);
    return Join(glasses, Cone(q, rim(outer - 2, 8), ear_, style_.thick, style_.thick * 0.8f), 3);
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const glm::vec3 q = Left(spot.point);
    Colour colour = Hex(q.x > eye_.x + Half() + 6 ? colours.trim : colours.main);
    if (!style_.dark) return colour;
    const float glass = Outline(q) + style_.thick * 0.8f;
    Lay(colour, Hex(colours.second), glass, spot.soft);
    // One stripe of light on each, from the same side.
    const glm::vec2 at(spot.point.x - std::copysign(eye_.x, spot.point.x), q.y - eye_.y);
    Lay(colour, Hex(colours.print), std::max(std::abs(at.x + 0.6f * at.y + 10) - 5, glass + 5), spot.soft);
    return colour;
  }

 private:
  float Half() const { return style_.lens == Motif::None ? style_.size : 0.77f * style_.size; }
  // They bend round the face, clear of the lashes.
  float Plane(float x) const { return eye_.z + 27 - 0.0021f * x * x; }
  float Outline(const glm::vec3& q) const {
    const glm::vec2 at(q.x - eye_.x, q.y - eye_.y);
    // A heart or a star reaches as far below the eye as above it.
    if (style_.lens != Motif::None)
      return MotifShape(style_.lens, at + glm::vec2(0, 0.12f * style_.size), style_.size * 1.25f);
    return flat::Squircle(at, {style_.size, style_.size * 0.95f}, style_.square);
  }

  const GlassesStyle& style_;
  glm::vec3 eye_, ear_;
};

class Necklace {
 public:
  Necklace(const Body& body, const NecklaceStyle& style) : style_(style) {
    links_ = Hang(body, 42, 7), covered_ = Hang(body, 30, 0);
    if (style.beads > 0) {
      const auto pairs = static_cast<int>(std::round(Length(links_) / style.beads / 2));  // for two colours
      links_ = Spread(links_, 2 * pairs), covered_ = Spread(covered_, 2 * pairs);
    }
    float top = style.size;  // where the pendant meets the chain
    while (top > 0 && MotifShape(style.pendant, {0, top}, style.size) > 0) --top;
    pendant_ = links_.front() - glm::vec3(0, 0.5f * style.thick + top, 0);
    while (body.Form(pendant_ - glm::vec3(0, style.size, 0)) < 20) ++pendant_.z;  // clear of the shirt
  }

  float operator()(const glm::vec3& p) const { return std::min(Chain(p).distance, Pendant(p)); }
  float Pendant(const glm::vec3& p) const { return Meet(Outline(p), std::abs(p.z - pendant_.z) - 4.5f, 4); }

  Shape Cut() const {
    Shape shape = style_.beads > 0 ? Beads(links_, style_.thick) : Rope(links_, style_.thick, true);
    if (style_.pendant == Motif::None) return shape;
    const float reach = 1.3f * style_.size;
    Shape pendant =
        Skin([this](const glm::vec3& p) { return Pendant(p); },
             {pendant_ - glm::vec3(reach, reach, 12), pendant_ + glm::vec3(reach, reach, 12)}, 2.4f);
    Simplify(pendant, kPendantTriangles, 1.5f);
    shape.Add(pendant);
    return shape;
  }

  // Where a point of it lies below a coat: closer to the neck, to be seen between the coat's edges.
  glm::vec3 Covered(const glm::vec3& p) const {
    const Link link = Chain(p);
    const std::size_t index = link.distance < Pendant(p) ? link.index : 0;
    return p + covered_[index] - links_[index];
  }

  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const {
    const Link link = Chain(spot.point);
    if (link.distance < Pendant(spot.point)) {
      return Hex(style_.beads > 0 && link.index % 2 == 1 ? colours.second : colours.main);
    }
    Colour colour = Hex(colours.trim);
    Lay(colour, Hex(colours.print), Outline(spot.point) + 3.5f, spot.soft);
    return colour;
  }

 private:
  using Loop = std::vector<glm::vec3>;
  struct Link {
    float distance = 1e9f;
    std::size_t index = 0;
  };

  // A loop from the nape to the chest that settles on the shirt; `collar` is how far it stays off the neck in
  // front.
  Loop Hang(const Body& body, float wide, float collar) const {
    const glm::vec3 neck = body.Joint("Neck"), nape = neck + glm::vec3(0, 18, -40),
                    chest = neck + glm::vec3(0, 20 - style_.drop, 66);
    const Field shirt = [&](const glm::vec3& p) {
      const float below = Ramp(neck.y + 16, neck.y, p.y);
      return body.Form(p) - style_.thick - glm::mix(collar * Ramp(-30, 0, p.z), 13.0f, below);
    };
    constexpr int kPoints = 24, kTension = 5;
    Loop loop;
    for (int i = 0; i < kPoints; ++i) {
      const float turn = glm::two_pi<float>() * static_cast<float>(i) / kPoints;
      const float side = std::sin(turn);  // high on the shoulders, or it would slip under the arms
      glm::vec3 point = glm::mix(chest, nape, 0.5f - 0.5f * std::cos(turn)) +
                        glm::vec3(wide * side, 0.4f * style_.drop * side * side, 0);
      for (int pass = 0; pass < 6; ++pass) point -= glm::normalize(Slope(shirt, point)) * shirt(point);
      loop.push_back(point);
    }
    // Drawn tight, or it would follow each fold of the shoulders.
    const auto half = loop.size() / 2;
    for (int pass = 0; pass < kTension; ++pass) {
      for (std::size_t i = 1; i < loop.size(); ++i) {
        if (i == half) continue;
        loop[i] = (loop[i - 1] + loop[(i + 1) % loop.size()]) / 2.0f;
        loop[i] -= glm::normalize(Slope(shirt, loop[i])) * std::min(shirt(loop[i]), 0.0f);
      }
    }
    return loop;
  }

  static float Length(const Loop& loop) {
    float length = 0;
    for (std::size_t i = 0; i < loop.size(); ++i)
      length += glm::distance(loop[i], loop[(i + 1) % loop.size()]);
    return length;
  }
  // Places that lie evenly on the loop.
  static Loop Spread(const Loop& loop, int count) {
    const float every = Length(loop) / static_cast<float>(count);
    Loop places;
    float ahead = 0;  // from a corner of the loop to the next place
    for (std::size_t i = 0; i < loop.size(); ++i) {
      const glm::vec3 &from = loop[i], &to = loop[(i + 1) % loop.size()];
      const float step = glm::distance(from, to);
      for (; ahead < step && static_cast<int>(places.size()) < count; ahead += every)
        places.push_back(glm::mix(from, to, ahead / step));
      ahead -= step;
    }
    return places;
  }

  Link Chain(const glm::vec3& p) const {
    Link nearest;
    for (std::size_t i = 0; i < links_.size(); ++i) {
      const float distance =
          style_.beads > 0 ? Ball(p, links_[i], style_.thick)
                           : Cone(p, links_[i], links_[(i + 1) % links_.size()], style_.thick, style_.thick);
      if (distance < nearest.distance) nearest = {distance, i};
    }
    return nearest;
  }
  float Outline(const glm::vec3& p) const {
    return MotifShape(style_.pendant, glm::vec2(p) - glm::vec2(pendant_), style_.size);
  }

  const NecklaceStyle& style_;
  Loop links_, covered_;
  glm::vec3 pendant_;
};

}  // namespace

void MakeGlasses(const Package& package, const Body& body, const GlassesStyle& style) {
  const Glasses glasses(body, style);
  Garment garment = MakeGarment("glasses", style.id, glasses);
  garment.texture = 256;
  garment.shape =
      Skin(garment.field,
           {body.headCentre - glm::vec3(190, 70, 40), body.headCentre + glm::vec3(190, 70, 200)}, 3.4f);
  Simplify(garment.shape, kGlassesTriangles, 2);
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

void MakeNecklace(const Package& package, const Body& body, const NecklaceStyle& style) {
  const Necklace necklace(body, style);
  Garment garment = MakeGarment("necklace", style.id, necklace);
  garment.texture = 256;
  garment.shape = necklace.Cut();
  garment.view = {.rise = 22};
  garment.weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) { body.Weigh(p, vertex); };
  garment.morph = "under a coat";
  garment.moved = [&](const glm::vec3& p) { return necklace.Covered(p); };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

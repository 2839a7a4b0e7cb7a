#include "content/art/dolls/Beards.h"

#include <array>
#include <limits>

namespace art {
namespace {

constexpr std::size_t kBeardTriangles = 400, kMoustacheTriangles = 250;
constexpr float kRibbon = 6;  // half its width

// Wool in the shadow, and where light falls on it.
Colour Toned(const Colour& wool, float tone) {
  const Colour lower = glm::mix(wool * Colour(0.76f, 0.68f, 0.80f), wool, Ramp(0.05f, 0.5f, tone));
  return glm::mix(lower, Colour(1), 0.35f * Ramp(0.6f, 1.0f, tone));
}

// As hair is drawn before it is dyed.
Colour HairColour(float tone) {
  const Colour lower = glm::mix(Hex(0x30191A), Hex(0x6E3F2C), Ramp(0.05f, 0.56f, tone));
  return glm::mix(lower, Hex(0xB87A4C), 0.8f * Ramp(0.6f, 1.0f, tone));
}

class Beard {
 public:
  Beard(const Body& body, const BeardStyle& style) : body_(body), style_(style) {
    const float lip = style.ends > 0 ? 0.3f * style.thick : 0;
    const float sag = style.curl > 0 ? 7 : 2;  // below the cheeks, or it would be a bar
    lip_ = {On(3, -69, lip), On(0.5f * style.ends, -72 - sag, lip), On(style.ends, -72 + style.curl, lip)};
    if (style.width > 0) HangTufts();
    if (style.ends > 0) AddLipTufts();
  }

  float operator()(const glm::vec3& p) const {
    float wool = 1e9f;
    for (const glm::vec4& tuft : tufts_) wool = Join(wool, Ball(p, tuft, tuft.w), IsLoose() ? 2 : 15);
    for (const Tongue& tongue : tongues_)
      wool = Join(wool, Cone(p, tongue.from, tongue.to, tongue.thick, tongue.thin), 5);
    if (style_.width > 0 && (style_.tuft == Tuft::Plush || style_.tuft == Tuft::Flames))
      wool = Join(wool, Plush(p), 6);
    return style_.width > 0 ? Meet(wool, -flat::Oval({p.x, p.y - body_.headCentre.y + 92}, {47, 24}), 5)
                            : wool;
  }

  // From below the corner of the beard up to the ear and behind it.
  Shape Ribbon() const {
    const bool isNarrow = style_.tuft == Tuft::Wound;
    const float x = isNarrow ? 8 : std::min(style_.width - 12, 128.0f), y = Edge(x) - (isNarrow ? 34 : 16);
    const glm::vec3 from(x, y, 0), ear(156, -14, 6);
    const Field head = [this](const glm::vec3& p) { return body_.Head(p); };
    constexpr int kSteps = 7;
    Shape ribbon;
    for (int i = 0; i <= kSteps; ++i) {
      const float way = static_cast<float>(i) / kSteps;
      const glm::vec2 at = glm::mix(glm::vec2(from), glm::vec2(ear), way);
      glm::vec3 place = On(std::min(at.x, 143.0f), at.y, 0);
      place = glm::mix(place, body_.headCentre + ear, way * way * way);
      for (int k = 0; k < 4; ++k) place -= glm::normalize(Slope(head, place)) * (head(place) - 3.5f);
      ribbon.points.push_back(place);
      ribbon.normals.push_back(glm::normalize(Slope(head, place)));
    }
    Shape band;
    for (std::size_t i = 0; i <= kSteps; ++i) {
      const glm::vec3 along =
          ribbon.points[std::min<std::size_t>(i + 1, kSteps)] - ribbon.points[i > 0 ? i - 1 : 0];
      const glm::vec3 side = kRibbon * glm::normalize(glm::cross(ribbon.normals[i], along));
      for (const float share : {-1.0f, 1.0f}) {
        band.points.push_back(ribbon.points[i] + share * side);
        band.normals.push_back(ribbon.normals[i]);
      }
      const auto last = static_cast<std::uint32_t>(band.points.size());
      if (i > 0)
        band.triangles.insert(band.triangles.end(),
                              {last - 4, last - 2, last - 3, last - 3, last - 2, last - 1});
    }
    band.Add(Mirrored(band));
    return band;
  }
  bool IsPasted() const { return style_.width < 20; }  // too small for a ribbon
  void SetRibbon(const Span& ribbon) { ribbon_ = ribbon; }

  struct Look {
    Colour colour;
    float own;   // how much of it stays when the hair is dyed
    float tone;  // from the shadows between tufts, 0, to where light falls on them, 1
  };

  Look At(const Atlas::Spot& spot, const Colourway& colours) const {
    if (ribbon_.Has(spot.source)) return {Hex(colours.trim), 1, 0};
    const float tone = Tone(spot);
    const Colour second = style_.dyed ? HairColour(tone) : Toned(Hex(colours.second), tone);
    const Colour third = Toned(Hex(colours.trim), tone);
    Look look{Toned(Hex(colours.main), tone), 1, tone};
    const glm::vec3 q = spot.point - body_.headCentre;
    const bool isLip = style_.ends > 0;
    const float out = isLip ? std::abs(q.x) / style_.ends : (Edge(std::abs(q.x)) - q.y) / 78;  // 0 to 1
    const glm::vec2 at(isLip ? q.x : std::atan2(q.x, q.z + 30) * 140, q.y);
    if (IsLoose() && !tufts_.empty()) {
      constexpr std::uint32_t kWool[] = {0xFF5F86, 0xFFC93C, 0x35C4B8, 0x8E73E8};
      const std::size_t tuft = Nearest(spot.point).first;
      look.colour = Toned(Hex(kWool[(tuft + 1) / 2 % std::size(kWool)]), tone);
      return look;
    }
    auto lay = [&](const Colour& colour, float distance) {
      const float share = std::clamp(0.5f - distance / (2 * spot.soft), 0.0f, 1.0f);
      look.colour = glm::mix(look.colour, colour, share);
      if (style_.dyed) look.own = 1 - share;
    };
    switch (style_.pattern) {
      case Pattern::Plain:
        break;
      case Pattern::Stripes: {
        const float every = isLip && style_.dyed ? 34 : 23, side = std::abs(at.x);
        const float across = isLip ? side + 0.5f * at.y : style_.dyed ? at.y - 0.3f * side : at.y;
        // A tiger's are pointed, and leave the middle free.
        const float half = !style_.dyed ? every / 4 : isLip ? every / 6 : 0.5f * side - 4;
        lay(second, std::abs(across - every * std::round(across / every)) - half);
        break;
      }
      case Pattern::Rainbow: {
        constexpr std::uint32_t kBow[] = {0xF2504E, 0xFF9A3C, 0xFFD53F, 0x4CC47A, 0x45A6F2, 0x9166E0};
        const float band = std::clamp(out * 6, 0.0f, 5.99f);
        look.colour = Toned(Hex(kBow[static_cast<std::size_t>(band)]), tone);
        break;
      }
      case Pattern::Fire: {
        const float tongue = out + 0.09f * std::sin(at.x * 0.21f) + 0.04f * std::sin(at.x * 0.5f + 1);
        lay(second, (tongue - 0.66f) * 60);
        lay(third, (tongue - 0.3f) * 60);
        break;
      }
      case Pattern::Stars: {
        const float scale = isLip ? 1.3f : 0.95f;
        lay(second, MotifShape(Motif::Star, -ToDot(at * scale + glm::vec2(0, isLip ? 94 : 0)) / scale,
                               isLip ? 8 : 11));
        break;
      }
    }
    return look;
  }
  Colour Paint(const Atlas::Spot& spot, const Colourway& colours) const { return At(spot, colours).colour; }

 private:
  struct Tongue {
    glm::vec3 from, to;
    float thick, thin;
  };

  bool IsLoose() const { return style_.tuft == Tuft::Pompoms; }

  // On the face, as seen from the front.
  glm::vec3 On(float x, float y, float above) const {
    float low = 0, high = 260;
    for (int i = 0; i < 16; ++i) {
      const float depth = (low + high) / 2;
      (body_.Head(body_.headCentre + glm::vec3(x, y, depth)) < 0 ? low : high) = depth;
    }
    return body_.headCentre + glm::vec3(x, y, low + above);
  }

  // The upper edge climbs from the corner of the mouth to the ear.
  static float Edge(float x) { return -110 + 66 * Ramp(34, 150, x); }

  float Plush(const glm::vec3& p) const {
    const glm::vec3 q = Left(p) - body_.headCentre;
    const float edge = q.y - Edge(q.x);
    const float back = glm::mix(62.0f, -24 - 0.4f * q.y, Ramp(40, 150, style_.width));
    float wool = body_.Head(p) - style_.thick * glm::mix(1.0f, 0.7f, Ramp(50, 140, q.x));
    if (style_.length > 0) {
      const glm::vec3 chin(0, -132, 62);
      wool = Join(wool, Cone(q, chin, chin - glm::vec3(0, style_.length, -12), 0.42f * style_.width, 7), 30);
    }
    const float side = style_.width < 100 ? flat::Oval({q.x, q.y + 116}, {style_.width, 60 + style_.length})
                                          : q.x - style_.width;
    return Meet(wool, std::max({edge, side, back - q.z}), 18);
  }

  void HangTufts() {
    const glm::vec3 chin = On(0, -128, 0);
    switch (style_.tuft) {
      case Tuft::Plush:
        break;
      case Tuft::Curls: {
        // Rows from the edge down to the chin, and on into the air, ever shorter.
        int number = 0;
        constexpr float kEvery = 42;
        for (int row = 0; row < 8; ++row) {
          for (float x = row % 2 == 0 ? 0 : kEvery / 2; x <= style_.width; x += kEvery, ++number) {
            const float chance = std::sin(static_cast<float>(number) * 2.4f);
            const float y = Edge(x) - (IsPasted() ? 32 : 16) - static_cast<float>(row) * 33 + 4 * chance;
            if (y < glm::mix(-150 - style_.length, Edge(x) - 44, Ramp(0, style_.width, x))) continue;
            const float size = (IsPasted() ? 21.0f : 26.0f) + 3 * chance;
            glm::vec3 place = On(x, y, IsPasted() ? 6 : -2);
            const float front = chin.z - 14 - 0.0034f * x * x;
            if (y < -140 || place.z < front) place.z = front;  // beyond the face
            tufts_.emplace_back(place, size);
            if (x > 0) tufts_.emplace_back(place * glm::vec3(-1, 1, 1), size);
          }
        }
        break;
      }
      case Tuft::Pompoms:
        for (const float x : {0.0f, 37.0f, 72.0f, 102.0f}) {
          const glm::vec3 place = On(x, Edge(x) - 24, 6);
          tufts_.emplace_back(place, 20);
          if (x > 0) tufts_.emplace_back(place * glm::vec3(-1, 1, 1), 20);
        }
        break;
      case Tuft::Flames:
        for (const float x : {0.0f, 34.0f, 66.0f, 95.0f}) {
          for (const float side : {-1.0f, 1.0f}) {
            if (x == 0 && side < 0) continue;
            // Flames lick outwards, locks fall together.
            const bool isLock = style_.pattern != Pattern::Fire;
            const glm::vec3 from = On(x, Edge(x) - 30, 0);
            const glm::vec3 way = isLock ? glm::vec3(-0.1f * x, -style_.length + 0.8f * x, -6)
                                         : glm::vec3(0.35f * x, -style_.length + 0.3f * x, 0);
            tongues_.push_back({from * glm::vec3(side, 1, 1), (from + way) * glm::vec3(side, 1, 1),
                                isLock ? 23.0f : 18.0f, 3});
          }
        }
        break;
      case Tuft::Wound: {
        const glm::vec3 from = chin + glm::vec3(0, -8, -8), to = chin + glm::vec3(0, -style_.length, 4);
        tongues_.push_back({from, to, 0.42f * style_.width, 0.62f * style_.width});
        break;
      }
    }
  }

  void AddLipTufts() {
    // Narrow between nose and smile, fullest beside the mouth, pointed at the ends.
    constexpr float kFull[] = {0.5f, 0.62f, 0.88f, 1.0f, 0.66f, 0.14f};
    for (const glm::vec3& side : {glm::vec3(1), glm::vec3(-1, 1, 1)}) {
      if (style_.tuft == Tuft::Curls || style_.tuft == Tuft::Pompoms) {
        for (const auto& [way, size] : {std::pair(0.09f, 0.6f), {0.34f, 0.8f}, {0.64f, 1.0f}, {0.96f, 0.8f}})
          tufts_.emplace_back(Lip(way) * side, style_.thick * size);
        continue;
      }
      const bool isEven = style_.tuft == Tuft::Wound;
      for (std::size_t i = 0; i < 5; ++i) {
        const auto way = static_cast<float>(i) / 5;
        tongues_.push_back({Lip(way) * side, Lip(way + 0.2f) * side,
                            style_.thick * (isEven ? 0.7f : kFull[i]),
                            style_.thick * (isEven ? 0.7f : kFull[i + 1])});
      }
      if (style_.tuft == Tuft::Flames)
        for (const float way : {0.35f, 0.65f})
          tongues_.push_back(
              {Lip(way) * side, (Lip(way) + glm::vec3(26, -26, -4)) * side, 0.8f * style_.thick, 2});
    }
  }

  // The way along the lip, from 0 below the nose to 1 at the tip.
  glm::vec3 Lip(float way) const {
    const glm::vec3 bend = 2.0f * lip_[1] - (lip_[0] + lip_[2]) / 2.0f;
    return glm::mix(glm::mix(lip_[0], bend, way), glm::mix(bend, lip_[2], way), way);
  }

  // The tuft to which a place belongs, and how much further away the next one is.
  std::pair<std::size_t, float> Nearest(const glm::vec3& p) const {
    std::size_t nearest = 0;
    float first = std::numeric_limits<float>::max(), second = first;
    for (std::size_t i = 0; i < tufts_.size(); ++i) {
      const float distance = Ball(p, tufts_[i], tufts_[i].w);
      if (distance < first) {
        second = first, first = distance, nearest = i;
      } else {
        second = std::min(second, distance);
      }
    }
    return {nearest, second - first};
  }

  float Tone(const Atlas::Spot& spot) const {
    const float light = Ramp(-0.5f, 0.9f, 0.85f * spot.normal.y + 0.35f * spot.normal.z);
    if (!tufts_.empty() && (style_.width > 0 || style_.tuft == Tuft::Curls)) {
      // Round, with a dark crease to the next one, and woolly.
      const auto [tuft, gap] = Nearest(spot.point);
      const glm::vec3 out = glm::normalize(spot.point - glm::vec3(tufts_[tuft]));
      const float top = Ramp(-0.7f, 1, glm::dot(out, glm::normalize(glm::vec3(0, 0.8f, 0.5f))));
      const glm::vec3 wool = spot.point * 0.55f;
      return std::clamp(0.2f + 0.72f * top - 0.3f * Ramp(9, 0, gap) +
                            0.07f * std::sin(wool.x) * std::sin(wool.y + 1) * std::sin(wool.z),
                        0.0f, 1.0f);
    }
    const glm::vec3 q = spot.point - body_.headCentre;
    const float across = style_.ends > 0 ? q.y * 0.9f : std::atan2(q.x, -q.y - 60) * 22;
    const float strand = 0.6f * std::sin(across * 1.4f) + 0.4f * std::sin(across * 3.1f + 1);
    const float depth = style_.tuft == Tuft::Flames ? 0.15f : 0.07f;
    return std::clamp(0.36f + depth * strand + 0.5f * light * spot.light, 0.0f, 1.0f);
  }

  const Body& body_;
  const BeardStyle& style_;
  std::array<glm::vec3, 3> lip_;  // of the left half
  std::vector<glm::vec4> tufts_;
  std::vector<Tongue> tongues_;
  Span ribbon_;
};

}  // namespace

void MakeBeard(const Package& package, const Body& body, const BeardStyle& style) {
  Beard beard(body, style);
  const bool isBeard = style.width > 0;
  Garment garment = MakeGarment(isBeard ? "beards" : "moustache", style.id, beard);
  garment.texture = 256;
  garment.shape = Skin(
      garment.field,
      {body.headCentre - glm::vec3(190, 200 + style.length, 30), body.headCentre + glm::vec3(190, 20, 200)},
      isBeard ? 4.4f : 3.0f);
  garment.shape.Remove([&](const glm::vec3& p) { return body.Head(p) < -3; });
  Simplify(garment.shape, isBeard ? kBeardTriangles : kMoustacheTriangles, isBeard ? 4 : 3);
  if (isBeard && !beard.IsPasted()) {
    const std::size_t first = garment.shape.points.size();
    garment.shape.Add(beard.Ribbon());
    beard.SetRibbon({first, garment.shape.points.size()});
  }
  garment.dyed = [&](const Atlas::Spot& spot) {
    const auto look = beard.At(spot, style.colours);
    return Garment::Dyed{HairColour(look.tone), look.tone, 1 - look.own};
  };
  garment.weigh = [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix("Head", vertex); };
  SaveGarment(package, body, garment, style.colours);
}

}  // namespace art

#include "content/art/dolls/Hair.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Hat.h"
#include "content/art/dolls/Paint.h"

namespace art {
namespace {

constexpr std::size_t kHairTriangles = 3900, kTailTriangles = 740, kRibbonTriangles = 220;
constexpr int kRibbonRow = 232;  // of 256 rows; those above hold the hair

float Smooth(float t) {
  return Ramp(0, 1, t);
}

// A height for each direction: from the front (0) over the ear (90) to the back (180).
float Along(std::initializer_list<glm::vec2> line, float turn) {
  const glm::vec2* before = line.begin();
  for (const glm::vec2& next : line) {
    if (turn <= next.x)
      return next.x > before->x
                 ? glm::mix(before->y, next.y, Smooth((turn - before->x) / (next.x - before->x)))
                 : next.y;
    before = &next;
  }
  return before->y;
}

class Hair {
 public:
  Hair(const Body& body, const HairStyle& style)
      : body_(body), style_(style), tie_(body.headCentre + glm::vec3(166, 44, -18)) {
    AddFringe();
    AddBack();
  }

  float operator()(const glm::vec3& p) const {
    float hair = Locks(locks_, Shell(p), p);
    for (const glm::vec4& curl : curls_) hair = Join(hair, Ball(p, curl, curl.w), 11);
    return hair;
  }

  // The left pigtail hangs on a bone of its own, and so does the ribbon that ties it.
  float Tail(const glm::vec3& p) const { return Locks(tail_, 1e9f, p); }
  float Ribbon(const glm::vec3& p) const {
    // A ring round the tail's beginning, frilled like gathered cloth.
    const glm::vec3 q = p - tie_ - glm::vec3(24, 14, 0), out = glm::normalize(glm::vec3(0.86f, 0.5f, 0));
    const float along = glm::dot(q, out);
    const glm::vec3 flat = q - out * along;
    return std::hypot(glm::length(flat) - 27, along) - 11.5f - 3 * std::sin(std::atan2(flat.z, flat.y) * 7);
  }
  const glm::vec3& Tie() const { return tie_; }

 private:
  struct Lock {
    std::vector<glm::vec3> points;
    std::vector<float> radii;
    glm::vec3 centre;
    float reach;
  };

  static float Locks(const std::vector<Lock>& locks, float hair, const glm::vec3& p) {
    for (const Lock& lock : locks) {
      if (glm::distance(p, lock.centre) - lock.reach > hair + 8) continue;
      float one = 1e9f;
      for (std::size_t i = 0; i + 1 < lock.points.size(); ++i) {
        one = std::min(one, Cone(p, lock.points[i], lock.points[i + 1], lock.radii[i], lock.radii[i + 1]));
      }
      hair = Join(hair, one, 7);
    }
    return hair;
  }

  // A place over the skull: degrees to the left and up, and the way above it.
  glm::vec3 On(float turn, float rise, float height) const {
    const float a = glm::radians(turn), b = glm::radians(rise);
    const glm::vec3 way(std::sin(a) * std::cos(b), std::sin(b), std::cos(a) * std::cos(b));
    return body_.skullCentre + way * (1 / glm::length(way / body_.skullRadii) + height);
  }

  // A soft curve through all points.
  void AddCurve(const std::vector<glm::vec3>& points, const std::vector<float>& radii) {
    auto at = [&](int i) {
      const std::size_t k =
          static_cast<std::size_t>(std::clamp<int>(i, 0, static_cast<int>(points.size()) - 1));
      return glm::vec4(points[k], radii[k]);
    };
    std::vector<glm::vec3> way;
    std::vector<float> sizes;
    constexpr int kSteps = 3;
    for (int i = 0; i + 1 < static_cast<int>(points.size()); ++i) {
      for (int k = 0; k < kSteps; ++k) {
        const float t = static_cast<float>(k) / kSteps;
        const glm::vec4 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        const glm::vec4 p = 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                    (3.0f * b - a - 3.0f * c + d) * t * t * t);
        way.emplace_back(p), sizes.push_back(std::max(p.w, 3.0f));
      }
    }
    way.push_back(points.back()), sizes.push_back(radii.back());
    AddLock(std::move(way), std::move(sizes));
  }

  void AddLock(std::vector<glm::vec3> points, std::vector<float> radii) {
    Lock lock{std::move(points), std::move(radii), {}, 0};
    for (const glm::vec3& point : lock.points) lock.centre += point / static_cast<float>(lock.points.size());
    for (std::size_t i = 0; i < lock.points.size(); ++i) {
      lock.reach = std::max(lock.reach, glm::distance(lock.centre, lock.points[i]) + lock.radii[i]);
    }
    locks_.push_back(std::move(lock));
  }

  // Runs along the skull from one direction to another, `height` above it at its back, and ends in a point.
  void Comb(glm::vec2 from, glm::vec2 to, float radius, float height, float bend = 0, float tip = 4) {
    constexpr int kSteps = 6;
    std::vector<glm::vec3> points;
    std::vector<float> radii;
    for (int i = 0; i <= kSteps; ++i) {
      const float t = static_cast<float>(i) / kSteps;
      const glm::vec2 at = glm::mix(from, to, t) + glm::vec2(bend * std::sin(t * glm::pi<float>()), 0);
      const float size = glm::mix(radius, tip, std::pow(t, 2.6f)) * glm::mix(0.72f, 1.0f, Smooth(t * 2.5f));
      points.push_back(On(at.x, at.y, height * style_.volume - size * (1 - 0.25f * t * t)));
      radii.push_back(size);
    }
    AddLock(std::move(points), std::move(radii));
  }

  float Edge(float turn) const {
    switch (style_.back) {
      case Back::Bob:
        return Along({{0, 30}, {34, 20}, {52, -62}, {180, -62}}, turn);
      case Back::Long:
        return Along({{0, 30}, {40, 16}, {62, -50}, {180, -60}}, turn);
      case Back::Curls:
        return Along({{0, 17}, {36, 13}, {62, -20}, {78, -14}, {100, 0}, {122, -36}, {180, -46}}, turn);
      case Back::Short:
        return Along({{0, 26}, {42, 20}, {66, -22}, {80, -12}, {100, 0}, {122, -36}, {180, -46}}, turn);
      default:
        return Along({{0, 26}, {40, 18}, {64, -14}, {92, 0}, {118, -32}, {180, -42}}, turn);
    }
  }

  float Shell(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    const float turn = glm::degrees(std::atan2(std::abs(q.x), q.z));
    const float rise = glm::degrees(std::atan2(q.y, std::hypot(q.x, q.z)));
    const float under = (Edge(turn) - rise) * 2.3f;  // about 150 from the centre a degree is 2.6 long
    float shell = Egg(p, body_.skullCentre, body_.skullRadii + 14.0f * style_.volume);
    if (style_.back == Back::Bob) {
      // Full at the ears, turned in towards the neck.
      const glm::vec3 low = body_.headCentre + glm::vec3(0, -34, -22);
      shell = Join(shell, Egg(p, low, {179, 118, 154}), 40);
      const float waves =
          7 * (std::abs(std::cos(glm::radians(turn) * 8.5f)) - 0.6f) * Ramp(80, 10, q.y) * Ramp(40, 70, turn);
      shell = Meet(shell - waves, body_.headCentre.y - 112 - p.y, 16);
    }
    // Long hair hides the ears.
    if (style_.back == Back::Long)
      shell = Join(shell, Egg(Left(p), body_.headCentre + glm::vec3(140, -34, -14), {46, 70, 70}), 24);
    return Meet(shell, under, 10);
  }

  void AddFringe() {
    switch (style_.fringe) {
      case Fringe::Points:
        Comb({-4, 76}, {-3, 16}, 33, 26, -3, 7);
        Comb({22, 74}, {17, 12}, 34, 27, 5, 7);
        Comb({-24, 74}, {-21, 11}, 34, 26, -5, 7);
        Comb({42, 72}, {38, 8}, 35, 26, 7, 7);
        Comb({-44, 72}, {-41, 6}, 35, 26, -7, 7);
        Comb({62, 68}, {58, -10}, 35, 25, 7, 6);
        Comb({-64, 68}, {-60, -8}, 35, 25, -7, 6);
        Comb({84, 64}, {75, -29}, 33, 22, 5, 5);
        Comb({-84, 64}, {-74, -31}, 33, 22, -5, 5);
        break;
      case Fringe::Swept:
        Comb({34, 76}, {-38, 8}, 34, 27, -14, 7);
        Comb({44, 70}, {-16, 15}, 32, 29, -10, 7);
        Comb({30, 66}, {8, 15}, 30, 27, 2, 7);
        Comb({46, 64}, {30, 8}, 30, 26, 4, 6);
        Comb({60, 60}, {47, 1}, 32, 26, 6, 7);
        Comb({10, 78}, {-57, -6}, 34, 26, -14, 7);
        break;
      case Fringe::Spikes:
        Comb({30, 80}, {-34, 12}, 30, 25, -12);
        Comb({36, 74}, {-14, 16}, 29, 28, -8);
        Comb({34, 70}, {5, 15}, 28, 29, -2);
        Comb({44, 68}, {24, 13}, 28, 27, 4);
        Comb({56, 62}, {42, 8}, 28, 25, 4);
        Comb({0, 82}, {-52, 3}, 30, 24, -12);
        Comb({72, 60}, {60, -12}, 27, 22, 3);
        Comb({-52, 70}, {-66, -12}, 28, 22, -5);
        // A quiff that stands up from the crown.
        AddCurve({On(-60, 70, -6), On(-14, 70, 14), On(30, 72, 26), On(62, 68, 26)}, {34, 32, 22, 5});
        AddCurve({On(-44, 58, -8), On(-12, 58, 8), On(18, 60, 20), On(42, 58, 22)}, {32, 28, 18, 4});
        AddCurve({On(-100, 74, -6), On(-40, 84, 12), On(80, 80, 22), On(100, 68, 20)}, {34, 30, 20, 4});
        break;
      case Fringe::Curls:
        break;
    }
  }

  void AddBack() {
    if (style_.fringe == Fringe::Curls || style_.back == Back::Curls) AddCurls();
    switch (style_.back) {
      case Back::Short:
        for (int i = 0; i < 9; ++i) {
          const float turn = 100 + 20 * static_cast<float>(i);
          Comb({turn * 0.96f + 7, 62}, {turn, -40}, 29, 20, i % 2 == 0 ? 4 : -4, 10);
        }
        break;
      case Back::Bob:
        for (const float side : {-1.0f, 1.0f}) {  // smooth edges beside the face
          Comb({side * 70, 66}, {side * 58, -52}, 30, 24, side * 5, 15);
        }
        break;
      case Back::Long:
        for (int i = 0; i < 11; ++i) {
          const float turn = 70 + 22 * static_cast<float>(i), out = std::sin(glm::radians(turn)),
                      back = std::cos(glm::radians(turn));
          const glm::vec3 low = body_.headCentre + glm::vec3(out * 124, -150, back * 96 - 12);
          const glm::vec3 end = low + glm::vec3(out * 4, -80 - 14 * (i % 2), back * 2);
          AddCurve({On(turn, 50, -8), On(turn, 10, -10), On(turn, -30, -10), low, end}, {30, 34, 36, 32, 6});
        }
        break;
      case Back::Pigtails:
        CombToTies();
        AddTail();
        break;
      case Back::Ponytail: {
        const glm::vec3 tie = On(180, 34, 16);
        AddCurve({tie, tie + glm::vec3(0, 22, -44), tie + glm::vec3(8, -30, -84),
                  tie + glm::vec3(2, -120, -78), tie + glm::vec3(-14, -190, -50)},
                 {20, 40, 46, 36, 5});
        AddCurve({tie, tie + glm::vec3(24, 8, -40), tie + glm::vec3(38, -50, -66),
                  tie + glm::vec3(30, -120, -62), tie + glm::vec3(34, -166, -44)},
                 {18, 32, 34, 26, 5});
        AddCurve({tie, tie + glm::vec3(-24, 8, -40), tie + glm::vec3(-36, -50, -66),
                  tie + glm::vec3(-34, -116, -62), tie + glm::vec3(-42, -152, -44)},
                 {18, 32, 34, 26, 5});
        break;
      }
      case Back::Buns:
        for (const float side : {-1.0f, 1.0f}) {
          const glm::vec3 bun = On(side * 96, 48, 30);
          curls_.push_back(glm::vec4(bun, 50));
          curls_.push_back(glm::vec4(bun + glm::vec3(side * 8, 12, 6), 46));
        }
        CombToTies();
        break;
      case Back::Curls:
        break;
    }
  }

  void AddTail() {
    locks_.swap(tail_);
    auto at = [&](float out, float up, float front) { return tie_ + glm::vec3(out, up, front); };
    AddCurve({at(6, 4, 0), at(30, 18, 0), at(64, 34, 0), at(87, -12, 2), at(91, -94, 6), at(72, -178, 10)},
             {17, 18, 36, 42, 36, 5});
    AddCurve({at(28, 14, 4), at(54, 14, 26), at(64, -36, 36), at(60, -104, 34), at(46, -158, 30)},
             {15, 27, 31, 26, 4});
    AddCurve({at(28, 14, -4), at(56, 16, -28), at(68, -36, -38), at(66, -106, -34), at(56, -164, -26)},
             {15, 28, 32, 26, 4});
    AddCurve({at(28, 14, 0), at(46, -10, 2), at(46, -70, 4), at(36, -134, 8)}, {14, 24, 26, 4});
    locks_.swap(tail_);
  }

  // Smooth hair drawn from the middle towards the ties.
  void CombToTies() {
    for (const float side : {-1.0f, 1.0f}) {
      for (int i = 0; i < 4; ++i) {
        const float from = 118 + 19 * static_cast<float>(i);
        Comb({side * from, 46 - 22 * static_cast<float>(i)},
             {side * (92 + 3 * static_cast<float>(i)), 18 - 3 * static_cast<float>(i)}, 27, 20, 0, 20);
      }
    }
  }

  void AddCurls() {
    // Evenly spread round the skull, as seeds in a sunflower are, and a little uneven in size.
    constexpr int kCount = 132;
    for (int i = 0; i < kCount; ++i) {
      const float high = 1 - (static_cast<float>(i) + 0.5f) * 1.62f / kCount;
      const float rise = glm::degrees(std::asin(high)),
                  turn = std::fmod(static_cast<float>(i) * 137.508f, 360.0f) - 180;
      const float chance = std::abs(std::fmod(std::sin(static_cast<float>(i) * 12.9898f) * 43758.547f, 1.0f));
      const float size = glm::mix(22.0f, 38.0f, chance) * glm::mix(0.78f, 1.0f, Ramp(-40, 20, rise));
      // No curl hangs into the face or over an ear.
      if (rise < Edge(std::abs(turn)) + 0.26f * size - 3) continue;
      curls_.push_back(glm::vec4(On(turn, rise, (3 + 20 * Ramp(-30, 70, rise)) * style_.volume), size));
    }
  }

  const Body& body_;
  const HairStyle& style_;
  glm::vec3 tie_;
  std::vector<Lock> locks_, tail_;
  std::vector<glm::vec4> curls_;
};

Picture Paint(const HairStyle& style) {
  Picture picture(128, 256);
  for (int y = 0; y < picture.height; ++y) {
    // Fine strands run down the hair: each row of the picture is a little lighter or darker.
    const float row = static_cast<float>(y);
    const float strand =
        std::sin(row * 0.83f) * 0.5f + std::sin(row * 1.91f + 2) * 0.35f + std::sin(row * 0.31f + 1) * 0.4f;
    for (int x = 0; x < picture.width; ++x) {
      const float light = (static_cast<float>(x) + 0.5f) / static_cast<float>(picture.width);
      const float tone = std::clamp(light + 0.05f * strand, 0.0f, 1.0f);
      const Colour lower = glm::mix(Hex(style.dark), Hex(style.middle), Ramp(0.05f, 0.56f, tone));
      const Colour colour = glm::mix(lower, Hex(style.light), Ramp(0.60f, 1.0f, tone));
      picture.At(x, y) = ToPixel(glm::vec4(y < kRibbonRow - 4 ? colour : Shade(0.35f + 0.65f * light), 1));
    }
  }
  return picture;
}

}  // namespace

void MakeHair(const Package& package, const Body& body, const HairStyle& style) {
  const Hair hair(body, style);
  const Field field = [&](const glm::vec3& p) { return hair(p); };
  const Field tail = [&](const glm::vec3& p) { return hair.Tail(p); };
  const bool tied = style.back == Back::Pigtails;

  Glb::Part part;
  Glb::Morph flat;
  auto add = [&](const Shape& shape, const Place& place, std::string_view bone,
                 const std::function<glm::vec3(const glm::vec3&)>& underHat) {
    const Glb::Part piece =
        MakePart(shape, place, [&](const glm::vec3&, Glb::Vertex& vertex) { body.Fix(bone, vertex); });
    const std::uint32_t first = static_cast<std::uint32_t>(part.vertices.size());
    part.vertices.insert(part.vertices.end(), piece.vertices.begin(), piece.vertices.end());
    for (const std::uint32_t corner : piece.triangles) part.triangles.push_back(first + corner);
    for (const glm::vec3& p : shape.points) {
      flat.positions.push_back((underHat(p) - p) / 1000.0f);
      flat.normals.emplace_back(0);
    }
  };
  const Place place = [&](const glm::vec3& p, const glm::vec3& n) {
    auto solid = [&](const glm::vec3& q) {
      return std::min({hair(q), tied ? hair.Tail(Left(q)) : 1e9f, body.Head(q)});
    };
    const float open = Openness(solid, p, n, 7), shine = std::exp(-std::pow((n.y - 0.56f) / 0.16f, 2.0f));
    const float light = std::clamp(0.04f + 0.56f * open + 0.34f * shine * open, 0.01f, 0.99f);
    const glm::vec3 q = p - body.skullCentre;
    return glm::vec2(light, (4 + std::atan2(std::abs(q.x), q.z) / glm::pi<float>() * 216) / 256);
  };

  const glm::vec3 low(-230, style.back == Back::Long ? -270 : -190, -280), high(230, 250, 230);
  Shape head = Skin(field, {body.headCentre + low, body.headCentre + high}, 6.8f);
  head.Remove([&](const glm::vec3& p) { return body.Head(p) < -15; });
  Simplify(head, tied ? kHairTriangles - 2 * (kTailTriangles + kRibbonTriangles) : kHairTriangles, 2.2f);
  add(head, place, "Head", [&](const glm::vec3& p) { return UnderHat(body, p); });
  if (tied) {
    Shape left =
        Skin(tail, {hair.Tie() - glm::vec3(30, 240, 90), hair.Tie() + glm::vec3(150, 100, 90)}, 6.8f);
    Simplify(left, kTailTriangles, 2.2f);
    Shape ribbon = Skin([&](const glm::vec3& p) { return hair.Ribbon(p); },
                        {hair.Tie() - 55.0f, hair.Tie() + 65.0f}, 5.5f);
    Simplify(ribbon, kRibbonTriangles, 2);
    const Place white = [](const glm::vec3&, const glm::vec3& n) {
      return glm::vec2(0.75f + 0.2f * n.y, (kRibbonRow + 12.0f) / 256);
    };
    for (const float side : {1.0f, -1.0f}) {
      const char* bone = side > 0 ? "L Hair" : "R Hair";
      auto lower = [](const glm::vec3& p) { return p - glm::vec3(0, 92, 0); };
      Shape ownTail = left, ownRibbon = ribbon;
      if (side < 0) ownTail = Mirrored(left), ownRibbon = Mirrored(ribbon);
      add(ownTail, place, bone, lower);
      add(ownRibbon, white, bone, lower);
    }
  }
  part.morphs = {std::move(flat)};

  const std::string path =
      std::string("characters/") + (body.Kind() == Doll::Girl ? "girl" : "boy") + "/hair/" + style.id;
  package.Save(path, Paint(style));
  package.Save(path, Material{.texture = path});
  Model model(body);
  model.Add("hair", {std::move(part)}, {path}, {"under a hat"});
  package.SaveWithTemplate(path, model);
}

}  // namespace art

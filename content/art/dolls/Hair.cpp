#include "content/art/dolls/Hair.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Atlas.h"
#include "content/art/dolls/Hat.h"
#include "content/art/dolls/Thumbnail.h"

namespace art {
namespace {

constexpr std::size_t kHairTriangles = 2950, kTailTriangles = 740, kRibbonTriangles = 220;
constexpr int kTexture = 440;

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

// Fine strands, a little lighter and darker than the hair around them.
float Streak(float across) {
  return 0.40f * std::sin(3 * across) + 0.35f * std::sin(7 * across + 2) + 0.25f * std::sin(across + 1);
}

// What is painted at a place: how brightly it shines, and how far round the lock it lies.
struct Strand {
  float shine, across;
};

// A ring of light lies round all that is combed.
float Ring(const glm::vec3& out, float across) {
  return std::exp(-std::pow((out.y - 0.56f - 0.08f * Streak(across)) / 0.16f, 2.0f));
}

class Hair {
 public:
  Hair(const Body& body, const HairStyle& style)
      : body_(body), style_(style), tie_(body.headCentre + glm::vec3(172, 44, -18)) {
    AddFringe();
    AddBack();
  }

  float operator()(const glm::vec3& p) const {
    float hair = Locks(locks_, Shell(p), p);
    for (const glm::vec4& curl : curls_) hair = Join(hair, Ball(p, curl, curl.w), 12);
    for (const glm::vec4& bun : buns_) hair = Join(hair, Bun(bun, p), 8);
    return hair;
  }

  // What is tied: a ponytail, or two pigtails. Each pigtail hangs on a bone of its own, and so does the
  // ribbon that ties it.
  float Tail(const glm::vec3& p) const { return Locks(tail_, 1e9f, OfTail(p)); }
  float Ribbon(const glm::vec3& p) const {
    // A ring round the tail's beginning, frilled like gathered cloth.
    const glm::vec3 q = p - tie_ - glm::vec3(10, 8, 0), out = glm::normalize(glm::vec3(0.86f, 0.5f, 0));
    const float along = glm::dot(q, out);
    const glm::vec3 flat = q - out * along;
    return std::hypot(glm::length(flat) - 30, along) - 12.5f - 3 * std::sin(std::atan2(flat.z, flat.y) * 7);
  }
  const glm::vec3& Tie() const { return tie_; }

  Strand StrandAt(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    const float turn = 4 * std::atan2(q.x, q.z);
    Strand strand{Ring(glm::normalize(q / (body_.skullRadii * body_.skullRadii)), turn), turn};
    float least = Shell(p);
    SeekLock(locks_, p, least, strand);
    for (const glm::vec4& curl : curls_) {
      const float distance = Ball(p, curl, curl.w);
      if (distance < least) least = distance, strand = OnCurl(curl, p);
    }
    for (const glm::vec4& bun : buns_) {
      if (Bun(bun, p) < least) least = Bun(bun, p), strand = {0.6f * Groove(bun, p), 9 * Groove(bun, p)};
    }
    return strand;
  }
  Strand TailStrandAt(const glm::vec3& p) const {
    float least = 1e9f;
    Strand strand{};
    SeekLock(tail_, OfTail(p), least, strand);
    return strand;
  }

 private:
  // Only the left one of two pigtails is described.
  glm::vec3 OfTail(const glm::vec3& p) const { return style_.back == Back::Pigtails ? Left(p) : p; }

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

  // The strand on the lock that is nearer than `least`, if any.
  void SeekLock(const std::vector<Lock>& locks, const glm::vec3& p, float& least, Strand& strand) const {
    for (const Lock& lock : locks) {
      if (glm::distance(p, lock.centre) - lock.reach > least) continue;
      for (std::size_t i = 0; i + 1 < lock.points.size(); ++i) {
        const float distance = Cone(p, lock.points[i], lock.points[i + 1], lock.radii[i], lock.radii[i + 1]);
        if (distance < least) least = distance, strand = OnLock(lock, i, p);
      }
    }
  }

  Strand OnLock(const Lock& lock, std::size_t i, const glm::vec3& p) const {
    auto way = [&](std::size_t k) {  // at a joint both sides agree
      const std::size_t last = lock.points.size() - 1;
      return glm::normalize(lock.points[std::min(k + 1, last)] - lock.points[k > 0 ? k - 1 : 0]);
    };
    const glm::vec3 &from = lock.points[i], &to = lock.points[i + 1];
    const float share =
        std::clamp(glm::dot(p - from, to - from) / glm::dot(to - from, to - from), 0.0f, 1.0f);
    const glm::vec3 along = glm::normalize(glm::mix(way(i), way(i + 1), share));
    const glm::vec3 arm = p - glm::mix(from, to, share),
                    out = glm::normalize(arm - along * glm::dot(arm, along));
    const glm::vec3 side = glm::normalize(glm::cross(along, from - body_.skullCentre));
    const float across = std::atan2(glm::dot(out, side), glm::dot(out, glm::cross(side, along)));
    return {Ring(out, across), across};
  }

  // How near a place on a bun is to the middle of the lock that is wound round it: 1 there, 0 between two
  // turns.
  float Groove(const glm::vec4& bun, const glm::vec3& p) const {
    const glm::vec3 out = glm::normalize(p - glm::vec3(bun)),
                    way = glm::normalize(glm::vec3(bun) - body_.skullCentre);
    const glm::vec3 side = glm::normalize(glm::cross(way, {0.3f, 1, 0.2f}));
    const float turn = std::atan2(glm::dot(out, side), glm::dot(out, glm::cross(side, way)));
    return 0.5f + 0.5f * std::cos(5 * std::acos(std::clamp(glm::dot(out, way), -1.0f, 1.0f)) - turn);
  }
  float Bun(const glm::vec4& bun, const glm::vec3& p) const {
    return (Ball(p, bun, bun.w) + 9 * std::pow(1 - Groove(bun, p), 3.0f)) * 0.8f;
  }

  // A curl shines at its top, and its hair winds round the way in which it stands off.
  Strand OnCurl(const glm::vec4& curl, const glm::vec3& p) const {
    const glm::vec3 out = glm::normalize(p - glm::vec3(curl)),
                    way = glm::normalize(glm::vec3(curl) - body_.skullCentre);
    const glm::vec3 side = glm::normalize(glm::cross(way, {0.3f, 1, 0.2f}));
    const float turn = std::atan2(glm::dot(out, side), glm::dot(out, glm::cross(side, way)));
    const float top = glm::dot(out, glm::normalize(way + glm::vec3(0, 1, 0)));
    return {1.2f * Ramp(0.70f, 1, top), turn + 3 * std::acos(std::clamp(glm::dot(out, way), -1.0f, 1.0f))};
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
        return Along({{0, 30}, {46, 20}, {62, -80}, {180, -80}}, turn);
      case Back::Long:
        return Along({{0, 30}, {40, 16}, {62, -50}, {180, -60}}, turn);
      case Back::Curls:
        return Along({{0, 17}, {36, 13}, {62, -20}, {78, -14}, {100, 0}, {122, -40}, {180, -56}}, turn);
      case Back::Short:
        return Along({{0, 32}, {42, 24}, {66, -22}, {80, -12}, {100, 0}, {122, -42}, {180, -56}}, turn);
      default:
        return Along({{0, 32}, {40, 24}, {64, -14}, {92, 0}, {118, -42}, {180, -58}}, turn);
    }
  }

  float Shell(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    const float turn = glm::degrees(std::atan2(std::abs(q.x), q.z));
    const float rise = glm::degrees(std::atan2(q.y, std::hypot(q.x, q.z)));
    // About 150 from the centre a degree is 2.6 long. Where the edge is steep it is nearer than it is high.
    const float steep = (Edge(turn + 1) - Edge(turn - 1)) / 2;
    const float under = (Edge(turn) - rise) * 2.3f / std::hypot(1.0f, steep);
    float shell = Egg(p, body_.skullCentre, body_.skullRadii + 14.0f * style_.volume);
    if (style_.back == Back::Bob) {
      // Full at the ears, turned in towards the neck.
      const glm::vec3 low = body_.headCentre + glm::vec3(0, -34, -22);
      shell = Join(Join(shell, Egg(p, low, {179, 118, 154}), 40), body_.Head(p) - 13, 20);
      const float waves =
          7 * (std::abs(std::cos(glm::radians(turn) * 12)) - 0.6f) * Ramp(80, 10, q.y) * Ramp(40, 70, turn);
      shell = Meet(shell - waves, body_.headCentre.y - 112 - p.y, 16);
    }
    // Long hair hides the ears.
    if (style_.back == Back::Long)
      shell = Join(shell, Egg(Left(p), body_.headCentre + glm::vec3(140, -34, -14), {46, 70, 70}), 24);
    return Meet(shell, under, 10);
  }

  void AddFringe() {
    auto top = [&](float x, float y, float z) {
      return body_.skullCentre + glm::vec3(x, body_.skullRadii.y + y, z);
    };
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
        // Spikes that no comb can tame.
        AddCurve({top(0, -16, -22), top(4, 12, -20), top(12, 36, -12), top(28, 52, 0)}, {30, 25, 16, 6});
        AddCurve({top(-24, -18, -8), top(-32, 8, -4), top(-38, 28, 6), top(-34, 44, 18)}, {27, 21, 14, 6});
        AddCurve({top(26, -20, -4), top(38, 2, 2), top(56, 16, 10), top(76, 20, 16)}, {27, 21, 14, 6});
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
          Comb({turn * 0.96f + 7, 62}, {turn, Edge(std::min(turn, 360 - turn)) + 8}, 29, 19,
               i % 2 == 0 ? 4 : -4, 14);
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
        const glm::vec3 tie = On(180, 62, 16);  // high, or nobody sees it from the front
        locks_.swap(tail_);
        AddCurve({tie, tie + glm::vec3(0, 36, -34), tie + glm::vec3(8, 2, -92), tie + glm::vec3(2, -96, -122),
                  tie + glm::vec3(-14, -186, -104)},
                 {20, 40, 46, 36, 5});
        AddCurve({tie, tie + glm::vec3(26, 22, -32), tie + glm::vec3(42, -18, -78),
                  tie + glm::vec3(34, -96, -106), tie + glm::vec3(36, -162, -98)},
                 {18, 32, 34, 26, 5});
        AddCurve({tie, tie + glm::vec3(-26, 22, -32), tie + glm::vec3(-40, -18, -78),
                  tie + glm::vec3(-38, -92, -106), tie + glm::vec3(-44, -148, -98)},
                 {18, 32, 34, 26, 5});
        locks_.swap(tail_);
        break;
      }
      case Back::Buns:
        for (const float side : {-1.0f, 1.0f}) {
          buns_.push_back(glm::vec4(On(side * 80, 50, 34), 54));
        }
        CombToTies();
        break;
      case Back::Bob:
      case Back::Curls:
        break;
    }
  }

  void AddTail() {
    locks_.swap(tail_);
    auto at = [&](float out, float up, float front) { return tie_ + glm::vec3(out, up, front); };
    AddCurve({at(4, 4, 0), at(34, 32, 0), at(78, 8, 0), at(98, -80, 4), at(108, -182, 8)},
             {16, 32, 42, 34, 4});
    AddCurve({at(6, 4, 6), at(32, 24, 22), at(58, -8, 36), at(68, -88, 38), at(62, -168, 34)},
             {15, 28, 31, 26, 4});
    AddCurve({at(6, 4, -6), at(32, 24, -22), at(58, -8, -36), at(70, -88, -38), at(72, -186, -32)},
             {15, 28, 31, 26, 4});
    AddCurve({at(6, 2, 0), at(22, 10, 2), at(34, -40, 4), at(38, -96, 6), at(32, -146, 8)},
             {14, 24, 27, 23, 4});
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
    constexpr int kCount = 112;
    for (int i = 0; i < kCount; ++i) {
      const float high = 1 - (static_cast<float>(i) + 0.5f) * 1.62f / kCount;
      const float rise = glm::degrees(std::asin(high)),
                  turn = std::fmod(static_cast<float>(i) * 137.508f, 360.0f) - 180;
      const float chance = std::abs(std::fmod(std::sin(static_cast<float>(i) * 12.9898f) * 43758.547f, 1.0f));
      const float size = glm::mix(24.0f, 39.0f, chance) * glm::mix(0.78f, 1.0f, Ramp(-40, 20, rise));
      // No curl hangs into the face or over an ear.
      if (rise < Edge(std::abs(turn)) + 0.26f * size - 3) continue;
      curls_.push_back(glm::vec4(On(turn, rise, (6 + 20 * Ramp(-30, 70, rise)) * style_.volume), size));
    }
  }

  const Body& body_;
  const HairStyle& style_;
  glm::vec3 tie_;
  std::vector<Lock> locks_, tail_;
  std::vector<glm::vec4> curls_, buns_;
};

// A part of a hairstyle that moves as one.
struct Piece {
  Shape shape;
  std::string_view bone = "Head";
  bool isTail = false, isRibbon = false;
};

// Locks are painted rather than left to the few triangles, whose normals follow the field over a length of
// `even`.
void Thin(Shape& shape, const Field& field, std::size_t triangles, float even) {
  Simplify(shape, triangles, 3);
  for (std::size_t i = 0; i < shape.points.size(); ++i)
    shape.normals[i] = glm::normalize(Slope(field, shape.points[i], even) + glm::vec3(0, 1e-6f, 0));
}

std::vector<Piece> CutPieces(const Body& body, const HairStyle& style, const Hair& hair) {
  const bool isTied = style.back == Back::Pigtails, hasTail = isTied || style.back == Back::Ponytail;
  const Field whole = [&](const glm::vec3& p) { return hair(p); };
  const glm::vec3 low(-230, style.back == Back::Long ? -270 : -190, -280), high(230, 250, 230);
  Shape head = Skin(whole, {body.headCentre + low, body.headCentre + high}, 6.8f);
  head.Remove([&](const glm::vec3& p) { return body.Head(p) < -6; });
  Thin(head, whole,
       kHairTriangles - (isTied    ? 2 * (kTailTriangles + kRibbonTriangles)
                         : hasTail ? kTailTriangles
                                   : 0),
       style.back == Back::Curls ? 4 : 9);
  if (!hasTail) return {{std::move(head)}};

  const glm::vec3& tie = hair.Tie();
  const Field loose = [&](const glm::vec3& p) { return hair.Tail(p); };
  if (!isTied) {
    Shape tail =
        Skin(loose, {body.skullCentre - glm::vec3(110, 190, 330), body.skullCentre + glm::vec3(110, 190, 0)},
             6.8f);
    Thin(tail, loose, kTailTriangles, 9);
    return {{std::move(head)}, {std::move(tail), "Head", true}};
  }
  const Field gathered = [&](const glm::vec3& p) { return hair.Ribbon(p); };
  Shape tail = Skin(loose, {tie - glm::vec3(30, 240, 90), tie + glm::vec3(150, 100, 90)}, 6.8f);
  Thin(tail, loose, kTailTriangles, 9);
  Shape ribbon = Skin(gathered, {tie - 55.0f, tie + 65.0f}, 5.5f);
  Thin(ribbon, gathered, kRibbonTriangles, 2);
  return {{std::move(head)},
          {tail, "L Hair", true},
          {Mirrored(tail), "R Hair", true},
          {ribbon, "L Hair", false, true},
          {Mirrored(ribbon), "R Hair", false, true}};
}

Colour Paint(const HairStyle& style, const Strand& strand, float light) {
  const float tone =
      std::clamp(0.06f + (0.54f + 0.30f * strand.shine) * light + 0.07f * Streak(strand.across), 0.0f, 1.0f);
  const Colour lower = glm::mix(Hex(style.dark), Hex(style.middle), Ramp(0.05f, 0.56f, tone));
  return glm::mix(lower, Hex(style.light), Ramp(0.60f, 1.0f, tone));
}

// `owners` are the pieces to which the shape's points belong.
Glb::Part Hang(const Body& body, const Atlas& atlas, const std::vector<const Piece*>& owners) {
  const Shape& cut = atlas.Cut();
  Glb::Part part;
  part.triangles = cut.triangles;
  Glb::Morph flat;
  for (std::size_t i = 0; i < cut.points.size(); ++i) {
    const glm::vec3& p = cut.points[i];
    const Piece& piece = *owners[atlas.Sources()[i]];
    Glb::Vertex vertex{.position = p / 1000.0f, .normal = cut.normals[i], .uv1 = atlas.Places()[i]};
    body.Fix(piece.bone, vertex);
    part.vertices.push_back(vertex);
    // A hat pushes tails down whole, to where the head is narrower.
    const float inwards = piece.bone == "Head" ? 0 : p.x > 0 ? -16 : 16;
    const bool isTied = piece.isTail || piece.isRibbon;
    const glm::vec3 under = isTied ? p + glm::vec3(inwards, -92, 0) : UnderHat(body, p);
    flat.positions.push_back((under - p) / 1000.0f);
    flat.normals.emplace_back(0);
  }
  part.morphs = {std::move(flat)};
  return part;
}

}  // namespace

void MakeHair(const Package& package, const Body& body, const HairStyle& style) {
  const Hair hair(body, style);
  const std::vector<Piece> pieces = CutPieces(body, style, hair);
  Shape whole;
  std::vector<const Piece*> owners;
  for (const Piece& piece : pieces) {
    whole.Add(piece.shape);
    owners.resize(whole.points.size(), &piece);
  }
  Atlas atlas(whole, kTexture);
  atlas.Light([&](const glm::vec3& p) { return std::min({hair(p), hair.Tail(p), body.Head(p)}); }, 7);

  const std::string path = RolePath(body.Kind(), style.id);
  const Picture texture = atlas.Paint([&](const Atlas::Spot& spot) {
    const Piece& piece = *owners[spot.source];
    if (piece.isRibbon) return spot.Shadow();
    return Paint(style, piece.isTail ? hair.TailStrandAt(spot.point) : hair.StrandAt(spot.point), spot.light);
  });
  package.Save(path, texture);
  package.Save(path, Material{.texture = path});
  Model model(body);
  const Glb::Part part = Hang(body, atlas, owners);
  package.Save("role/icon/" + std::string(style.id), DrawThumbnail({part}, texture, {.turn = 20}));
  model.Add("hair", {part}, {path}, {"under a hat"});
  model.DropIdleBones();
  package.Shown().Keep(style.id, {part}, texture);
  package.SaveWithTemplate(path, model);
}

}  // namespace art

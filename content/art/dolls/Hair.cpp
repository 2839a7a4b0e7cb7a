#include "content/art/dolls/Hair.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Atlas.h"
#include "content/art/dolls/Cover.h"
#include "content/art/dolls/Hat.h"
#include "content/art/dolls/Locks.h"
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
float LightRing(const glm::vec3& out, float across) {
  return std::exp(-std::pow((out.y - 0.56f - 0.08f * Streak(across)) / 0.16f, 2.0f));
}

class Hair {
 public:
  Hair(const Body& body, const HairStyle& style)
      : body_(body),
        style_(style),
        tie_(style.back == Back::Ponytail ? On(180, 62, 16) : body.headCentre + glm::vec3(172, 44, -18)) {
    AddFringe();
    AddBack();
  }

  float operator()(const glm::vec3& p) const {
    float hair = Grown(head_, Shell(p), p);
    for (const glm::vec4& bun : buns_) hair = Join(hair, Bun(bun, p), 8);
    return hair;
  }

  // What is tied with a ribbon: one tail, or the left one of two.
  bool HasTail() const { return !tail_.locks.empty() || !tail_.curls.empty(); }
  bool HasTwoTails() const {
    return HasTail() && style_.back != Back::Ponytail && style_.back != Back::SideTail;
  }
  float Tail(const glm::vec3& p) const { return Grown(tail_, 1e9f, OfTail(p)); }
  Box TailBox() const {
    Box box{glm::vec3(1e9f), glm::vec3(-1e9f)};
    auto hold = [&](const glm::vec3& middle, float reach) {
      box.low = glm::min(box.low, middle - reach - 8.0f);
      box.high = glm::max(box.high, middle + reach + 8.0f);
    };
    for (const Lock& lock : tail_.locks)
      for (std::size_t i = 0; i < lock.points.size(); ++i) hold(lock.points[i], lock.radii[i]);
    for (const glm::vec4& curl : tail_.curls) hold(curl, curl.w);
    return box;
  }
  float Ribbon(const glm::vec3& p) const {
    // A ring round the tail's beginning, frilled like gathered cloth.
    const glm::vec3 out = glm::normalize(style_.back == Back::Ponytail ? glm::vec3(0.25f, 0.8f, -0.55f)
                                                                       : glm::vec3(0.86f, 0.5f, 0));
    const glm::vec3 q = p - tie_ - out * 12.7f;
    const float along = glm::dot(q, out);
    const glm::vec3 flat = q - out * along;
    return std::hypot(glm::length(flat) - 30, along) - 12.5f - 3 * std::sin(std::atan2(flat.z, flat.y) * 7);
  }
  const glm::vec3& Tie() const { return tie_; }
  // Where a hat pushes the tail, whole: to where the head is narrower, and out below the brim.
  glm::vec3 UnderHat() const {
    return style_.back == Back::Ponytail ? glm::vec3(0, -185, -85)
           : style_.back == Back::Puffs  ? glm::vec3(-16, -128, 0)
                                         : glm::vec3(-16, -92, 0);
  }

  Strand StrandAt(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    const float turn = 4 * std::atan2(q.x, q.z);
    Strand strand{LightRing(glm::normalize(q / (body_.skullRadii * body_.skullRadii)), turn), turn};
    float least = Shell(p);
    if (style_.back == Back::Undercut && Shaved(p) <= least) strand = {-0.9f, turn};
    Seek(head_, p, least, strand);
    for (const glm::vec4& bun : buns_) {
      if (Bun(bun, p) < least) least = Bun(bun, p), strand = {0.6f * Groove(bun, p), 9 * Groove(bun, p)};
    }
    return strand;
  }
  Strand TailStrandAt(const glm::vec3& p) const {
    float least = 1e9f;
    Strand strand{};
    const glm::vec3 q = OfTail(p);
    Seek(tail_, q, least, strand);
    if (style_.back == Back::Braids) strand.shine = Plaited(q);
    if (style_.back == Back::Puffs) strand.shine *= 0.45f;
    return strand;
  }

 private:
  struct Lock {
    std::vector<glm::vec3> points;
    std::vector<float> radii;
    glm::vec3 centre;
    float reach;
  };
  struct Growth {
    glm::vec3 root;  // from which curls stand off
    std::vector<Lock> locks{};
    std::vector<glm::vec4> curls{};
  };

  // Only the left one of two tails is described.
  glm::vec3 OfTail(const glm::vec3& p) const { return HasTwoTails() ? Left(p) : p; }

  static float One(const Lock& lock, const glm::vec3& p) {
    float one = 1e9f;
    for (std::size_t i = 0; i + 1 < lock.points.size(); ++i) {
      one = std::min(one, Cone(p, lock.points[i], lock.points[i + 1], lock.radii[i], lock.radii[i + 1]));
    }
    return one;
  }

  static float Grown(const Growth& growth, float hair, const glm::vec3& p) {
    for (const Lock& lock : growth.locks) {
      if (glm::distance(p, lock.centre) - lock.reach > hair + 8) continue;
      hair = Join(hair, One(lock, p), 7);
    }
    for (const glm::vec4& curl : growth.curls) hair = Join(hair, Ball(p, curl, curl.w), 12);
    return hair;
  }

  // The strand on the lock or curl that is nearer than `least`, if any.
  void Seek(const Growth& growth, const glm::vec3& p, float& least, Strand& strand) const {
    for (const Lock& lock : growth.locks) {
      if (glm::distance(p, lock.centre) - lock.reach > least) continue;
      for (std::size_t i = 0; i + 1 < lock.points.size(); ++i) {
        const float distance = Cone(p, lock.points[i], lock.points[i + 1], lock.radii[i], lock.radii[i + 1]);
        if (distance < least) least = distance, strand = OnLock(lock, i, p);
      }
    }
    for (const glm::vec4& curl : growth.curls) {
      const float distance = Ball(p, curl, curl.w);
      if (distance < least) least = distance, strand = OnCurl(curl, growth.root, p);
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
    return {LightRing(out, across), across};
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
  static Strand OnCurl(const glm::vec4& curl, const glm::vec3& root, const glm::vec3& p) {
    const glm::vec3 out = glm::normalize(p - glm::vec3(curl)), way = glm::normalize(glm::vec3(curl) - root);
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

  // A soft curve through all points, each with a size.
  static std::vector<glm::vec4> Smoothed(const std::vector<glm::vec4>& points) {
    const auto last = static_cast<int>(points.size()) - 1;
    auto at = [&](int i) { return points[static_cast<std::size_t>(std::clamp(i, 0, last))]; };
    std::vector<glm::vec4> way;
    constexpr int kSteps = 3;
    for (int i = 0; i < last; ++i) {
      for (int k = 0; k < kSteps; ++k) {
        const float t = static_cast<float>(k) / kSteps;
        const glm::vec4 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        way.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                              (3.0f * b - a - 3.0f * c + d) * t * t * t));
      }
    }
    way.push_back(points.back());
    return way;
  }

  void AddCurve(const std::vector<glm::vec3>& points, const std::vector<float>& radii) {
    std::vector<glm::vec4> sized;
    for (std::size_t i = 0; i < points.size(); ++i) sized.emplace_back(points[i], radii[i]);
    AddCurve(sized);
  }
  void AddCurve(const std::vector<glm::vec4>& points) {
    std::vector<glm::vec3> way;
    std::vector<float> sizes;
    for (const glm::vec4& p : Smoothed(points)) way.emplace_back(p), sizes.push_back(std::max(p.w, 3.0f));
    AddLock(std::move(way), std::move(sizes));
  }
  void AddLoose(std::span<const LooseLock> locks, const glm::vec3& root) {
    for (LooseLock lock : locks) {
      for (glm::vec4& point : lock) point += glm::vec4(root, 0);
      AddCurve(lock);
    }
  }

  void AddLock(std::vector<glm::vec3> points, std::vector<float> radii) {
    Lock lock{std::move(points), std::move(radii), {}, 0};
    for (const glm::vec3& point : lock.points) lock.centre += point / static_cast<float>(lock.points.size());
    for (std::size_t i = 0; i < lock.points.size(); ++i) {
      lock.reach = std::max(lock.reach, glm::distance(lock.centre, lock.points[i]) + lock.radii[i]);
    }
    grown_->locks.push_back(std::move(lock));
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
    // A parting shows more of the forehead.
    const float parting = style_.fringe == Fringe::Parted ? 20 * Ramp(34, 0, turn) : 0;
    return parting + LowEdge(turn);
  }
  float LowEdge(float turn) const {
    switch (style_.back) {
      case Back::Bob:
        return Along({{0, 30}, {46, 20}, {62, -80}, {180, -80}}, turn);
      case Back::Long:
        return Along({{0, 30}, {40, 16}, {62, -50}, {180, -60}}, turn);
      case Back::Curls:
        return Along({{0, 25}, {36, 20}, {62, -18}, {78, -14}, {100, 0}, {122, -40}, {180, -56}}, turn);
      case Back::Undercut:
        return Along({{0, 32}, {44, 24}, {70, 26}, {110, 32}, {180, 20}}, turn);
      case Back::Short:
        return Along({{0, 32}, {42, 24}, {66, -22}, {80, -12}, {100, 0}, {122, -42}, {180, -56}}, turn);
      default:
        return Along({{0, 32}, {40, 24}, {64, -14}, {92, 0}, {118, -42}, {180, -58}}, turn);
    }
  }

  // Degrees from the front, and up.
  glm::vec2 Heading(const glm::vec3& p) const {
    const glm::vec3 q = p - body_.skullCentre;
    return glm::degrees(glm::vec2(std::atan2(std::abs(q.x), q.z), std::atan2(q.y, std::hypot(q.x, q.z))));
  }

  float Shell(const glm::vec3& p) const {
    const glm::vec2 at = Heading(p);
    const float turn = at.x, rise = at.y;
    // About 150 from the centre a degree is 2.6 long. Where the edge is steep it is nearer than it is high.
    const float steep = (Edge(turn + 1) - Edge(turn - 1)) / 2;
    const float under = (Edge(turn) - rise) * 2.3f / std::hypot(1.0f, steep);
    float shell = Egg(p, body_.skullCentre, body_.skullRadii + 14.0f * style_.volume);
    if (style_.back == Back::Bob) {
      // Full at the ears, turned in towards the neck.
      const glm::vec3 low = body_.headCentre + glm::vec3(0, -34, -22);
      shell = Join(Join(shell, Egg(p, low, {179, 118, 154}), 40), body_.Head(p) - 13, 20);
      const float waves = 7 * (std::abs(std::cos(glm::radians(turn) * 12)) - 0.6f) *
                          Ramp(80, 10, p.y - body_.skullCentre.y) * Ramp(40, 70, turn);
      shell = Meet(shell - waves, body_.headCentre.y - 112 - p.y, 16);
    }
    if (style_.back == Back::Undercut) shell += 7 * Ramp(Edge(turn) + 26, Edge(turn), rise);
    // Long hair hides the ears.
    if (style_.back == Back::Long)
      shell = Join(shell, Egg(Left(p), body_.headCentre + glm::vec3(140, -34, -14), {46, 70, 70}), 24);
    shell = Meet(shell, under, 10);
    return style_.back == Back::Undercut ? std::min(shell, Shaved(p)) : shell;
  }

  // What a machine has left of the hair below an undercut.
  float Shaved(const glm::vec3& p) const {
    const glm::vec2 at = Heading(p);
    const float edge =
        Along({{0, 32}, {42, 24}, {62, -14}, {80, -10}, {100, 4}, {122, -40}, {180, -54}}, at.x);
    return Meet(body_.Head(p) - 6, (edge - at.y) * 2.3f, 5);
  }

  void AddFringe() {
    for (const CombedLock& lock : CombedLocks(style_.fringe))
      Comb(lock.from, lock.to, lock.radius, lock.height, lock.bend, lock.tip);
    if (style_.fringe == Fringe::Spikes)
      AddLoose(Spikes(), body_.skullCentre + glm::vec3(0, body_.skullRadii.y, 0));
    if (style_.fringe == Fringe::Quiff) AddQuiff();
  }

  void AddQuiff() {
    for (int i = 0; i < 5; ++i) {
      const float turn = 21.0f * static_cast<float>(i) - 46, high = std::cos(glm::radians(turn - 6)),
                  more = i % 2 == 0 ? 0.0f : 22.0f;
      AddCurve({On(turn, 29, -10), On(turn - 2, 42, 12 * high), On(turn + 4, 58, 30 * high),
                On(turn + 20, 66, 62 * high + more)},
               {20, 34, 31, 5});
      AddCurve({On(turn, 58, -6), On(turn + 6, 69, 16 * high), On(turn + 20, 74, 42 * high + more)},
               {24, 30, 5});
    }
  }

  void AddBack() {
    if (style_.fringe == Fringe::Curls) AddCurls();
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
      case Back::Undercut:
        for (int i = 0; i < 9; ++i) {
          const float turn = 76 + 26 * static_cast<float>(i);
          Comb({turn, 78}, {turn, Edge(std::min(turn, 360 - turn)) - 2}, 28, 12, i % 2 == 0 ? 5 : -5, 8);
        }
        break;
      case Back::Pigtails:
        CombToTies();
        AddTail();
        break;
      case Back::Braids:
        CombToTies();
        AddPlait();
        break;
      case Back::Puffs:
        CombToTies();
        AddPuff();
        break;
      case Back::SideTail:
        CombToOneTie();
        AddTail();
        break;
      case Back::Ponytail:
        AddTail();
        break;
      case Back::Buns:
        for (const float side : {-1.0f, 1.0f}) buns_.emplace_back(On(side * 80, 50, 34), 54);
        CombToTies();
        break;
      case Back::Knot:
        buns_.emplace_back(On(180, 80, 30), 48);
        for (int i = 0; i < 9; ++i) {
          const float turn = 76 + 26 * static_cast<float>(i);
          Comb({turn, Edge(std::min(turn, 360 - turn)) + 12}, {glm::mix(turn, 180.0f, 0.4f), 58}, 27, 18, 0,
               16);
        }
        break;
      case Back::Bob:
      case Back::Curls:
        break;
    }
  }

  void AddTail() {
    grown_ = &tail_;
    AddLoose(TailLocks(style_.back), tie_);
  }

  // Locks that cross over each other in turn, from the outside to the middle.
  void AddPlait() {
    grown_ = &tail_;
    auto at = [&](float out, float up, float front) {
      return glm::vec4(tie_ + glm::vec3(out, up, front), 0);
    };
    const std::vector<glm::vec4> way =
        Smoothed({at(2, 4, 0), at(46, 30, 2), at(84, -22, 4), at(92, -120, 6), at(88, -214, 10)});
    constexpr float kStep = 17;
    float gone = 0, side = 1;
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
      const glm::vec3 piece(way[i + 1] - way[i]), along = glm::normalize(piece);
      const glm::vec3 out = glm::normalize(glm::cross(along, {0, 0, 1}));
      for (; gone < glm::length(piece); gone += kStep, side = -side) {
        const glm::vec3 middle = glm::vec3(way[i]) + along * gone;
        AddLock({middle + out * side * 17.0f, middle + along * 34.0f - out * side * 5.0f}, {19, 11});
      }
      gone -= glm::length(piece);
    }
    const glm::vec3 end(way.back());
    AddCurve({end, end + glm::vec3(0, -30, 0), end + glm::vec3(4, -74, 2)}, {11, 21, 4});
  }

  // Dark where two of its locks meet, bright where one bulges.
  float Plaited(const glm::vec3& p) const {
    float least = 1e9f, next = 1e9f;
    for (const Lock& lock : tail_.locks) {
      if (glm::distance(p, lock.centre) - lock.reach > next) continue;
      float one = One(lock, p);
      if (one < least) std::swap(one, least);
      next = std::min(next, one);
    }
    return glm::mix(-1.1f, 0.75f, Ramp(0, 13, next - least));
  }

  void AddPuff() {
    grown_ = &tail_;
    constexpr int kCount = 40;
    const glm::vec3 middle = tail_.root = tie_ + glm::vec3(62, 48, 0);
    tail_.curls.emplace_back(middle + 1.0f, 60);
    for (int i = 0; i < kCount; ++i) {
      const float up = 1 - (static_cast<float>(i) + 0.5f) * 2 / kCount, flat = std::sqrt(1 - up * up);
      const float turn = glm::radians(static_cast<float>(i) * 137.508f);
      const glm::vec3 way(flat * std::sin(turn), up, flat * std::cos(turn));
      tail_.curls.emplace_back(middle + way * 62.0f, 22 + 3 * static_cast<float>(i % 3));
    }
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

  void CombToOneTie() {
    for (int i = 0; i < 5; ++i) {
      const float row = static_cast<float>(i);
      Comb({262 - 4 * row, 52 - 24 * row}, {92 + 3 * row, 20 - 4 * row}, 27, 20, 0, 20);
    }
  }

  void AddCurls() {
    // Evenly spread round the skull, as seeds in a sunflower are, and a little uneven in size.
    const bool isLong = style_.back == Back::Bob;
    const int count = isLong ? 150 : 112;
    const float span = isLong ? 1.74f : 1.62f, most = isLong ? 32 : 39;
    for (int i = 0; i < count; ++i) {
      const float high = 1 - (static_cast<float>(i) + 0.5f) * span / static_cast<float>(count);
      const float rise = glm::degrees(std::asin(high)),
                  turn = std::fmod(static_cast<float>(i) * 137.508f, 360.0f) - 180;
      const float chance = std::abs(std::fmod(std::sin(static_cast<float>(i) * 12.9898f) * 43758.547f, 1.0f));
      const float size = glm::mix(24.0f, most, chance) * glm::mix(0.78f, 1.0f, Ramp(-40, 20, rise));
      // No curl hangs into the face or over an ear.
      if (rise < Edge(std::abs(turn)) + 0.26f * size - 3) continue;
      glm::vec3 place = On(turn, rise, (6 + 20 * Ramp(-30, 70, rise)) * style_.volume);
      if (isLong) {  // it stands off further down
        const glm::vec3 way = glm::normalize(place - body_.skullCentre);
        while (Shell(place) < 0) place += way * 2.0f;
      }
      head_.curls.emplace_back(place, size);
    }
  }

  const Body& body_;
  const HairStyle& style_;
  glm::vec3 tie_;
  Growth head_{body_.skullCentre}, tail_{tie_};
  Growth* grown_ = &head_;  // what locks are added to
  std::vector<glm::vec4> buns_;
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
  const Field whole = [&](const glm::vec3& p) { return hair(p); };
  const glm::vec3 low(-230, style.back == Back::Long ? -270 : -190, -280), high(230, 250, 230);
  Shape head = Skin(whole, {body.headCentre + low, body.headCentre + high}, 6.8f);
  head.Remove([&](const glm::vec3& p) { return body.Head(p) < -6; });
  SmoothRims(head);  // pictures show the hair without a head
  const bool areTwo = hair.HasTwoTails();
  const std::size_t tailTriangles = areTwo ? kTailTriangles : kTailTriangles * 3 / 2;
  const std::size_t tied = hair.HasTail() ? tailTriangles + kRibbonTriangles : 0;
  Thin(head, whole, kHairTriangles - (areTwo ? 2 : 1) * tied, style.fringe == Fringe::Curls ? 4 : 9);
  if (!hair.HasTail()) return {{std::move(head)}};

  const Field loose = [&](const glm::vec3& p) { return hair.Tail(p); };
  Shape tail = Skin(loose, hair.TailBox(), 6.8f);
  Thin(tail, loose, tailTriangles, 9);
  const Field gathered = [&](const glm::vec3& p) { return hair.Ribbon(p); };
  Shape ribbon = Skin(gathered, {hair.Tie() - 65.0f, hair.Tie() + 65.0f}, 5.5f);
  Thin(ribbon, gathered, kRibbonTriangles, 2);
  // A high ponytail sits on the head; what hangs beside it swings.
  const char* bone = style.back == Back::Ponytail ? "Head" : "L Hair";
  std::vector<Piece> pieces = {{std::move(head)}, {tail, bone, true}, {ribbon, bone, false, true}};
  if (areTwo) {
    pieces.push_back({Mirrored(tail), "R Hair", true});
    pieces.push_back({Mirrored(ribbon), "R Hair", false, true});
  }
  return pieces;
}

// From the shadows between locks, 0, to where light falls on them, 1.
float Tone(const Strand& strand, float light) {
  return std::clamp(0.06f + (0.54f + 0.30f * strand.shine) * light + 0.07f * Streak(strand.across), 0.0f,
                    1.0f);
}

Colour Paint(const HairStyle& style, float tone) {
  const Colour lower = glm::mix(Hex(style.dark), Hex(style.middle), Ramp(0.05f, 0.56f, tone));
  return glm::mix(lower, Hex(style.light), Ramp(0.60f, 1.0f, tone));
}

// `owners` are the pieces to which the shape's points belong.
Glb::Part Hang(const Body& body, const Hair& hair, bool isLong, const Atlas& atlas,
               const std::vector<const Piece*>& owners) {
  const Shape& cut = atlas.Cut();
  Glb::Part part;
  part.triangles = cut.triangles;
  Glb::Morph flat;
  for (std::size_t i = 0; i < cut.points.size(); ++i) {
    const glm::vec3& p = cut.points[i];
    const Piece& piece = *owners[atlas.Sources()[i]];
    Glb::Vertex vertex{.position = p / 1000.0f, .normal = cut.normals[i], .uv1 = atlas.Places()[i]};
    body.Fix(piece.bone, vertex);
    const glm::vec3 side(piece.bone == "R Hair" ? -1 : 1, 1, 1);
    if (piece.isTail) vertex.loose = Ramp(40, 260, glm::distance(p, hair.Tie() * side));
    if (isLong) vertex.loose = Ramp(body.headCentre.y - 70, body.headCentre.y - 250, p.y);
    part.vertices.push_back(vertex);
    const bool isTied = piece.isTail || piece.isRibbon;
    const glm::vec3 under = isTied ? p + hair.UnderHat() * side : UnderHat(body, p);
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
  const auto tone = [&](const Atlas::Spot& spot) {
    const bool isTail = owners[spot.source]->isTail;
    return Tone(isTail ? hair.TailStrandAt(spot.point) : hair.StrandAt(spot.point), spot.light);
  };
  const auto isRibbon = [&](const Atlas::Spot& spot) { return owners[spot.source]->isRibbon; };
  const Picture texture = atlas.Paint(
      [&](const Atlas::Spot& spot) { return isRibbon(spot) ? spot.Shadow() : Paint(style, tone(spot)); });
  package.Save(path, texture);
  package.Save(path + "_shine", HairShine(atlas.Paint([&](const Atlas::Spot& spot) {
                 return Colour(isRibbon(spot) ? 0 : tone(spot));
               })));
  package.Save(path, Material{.texture = path, .layer1 = path + "_shine"});
  Model model(body);
  std::vector<Glb::Part> parts = {Hang(body, hair, style.back == Back::Long, atlas, owners)};
  // Where little hair is left, the head would come through a coarser shape.
  Lighten(body, parts, {4.2f, style.back == Back::Undercut ? 5.0f : 7.0f});
  parts.front().covers = FindCovered(body, package.BareOf(body.Kind()), parts);
  package.Save("role/icon/" + std::string(style.id), DrawThumbnail(parts, texture, {.turn = 20}),
               Colours::All);
  model.Add("hair", parts, {path}, {"under a hat"});
  model.DropIdleBones();
  package.Shown().Keep(style.id, parts, texture);
  package.SaveWithTemplate(path, model);
}

}  // namespace art

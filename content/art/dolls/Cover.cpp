#include "content/art/dolls/Cover.h"

#include <algorithm>
#include <array>
#include <glm/gtc/constants.hpp>
#include <limits>
#include <optional>

#include "content/art/dolls/Pose.h"

namespace art {
namespace {

// Cloth further off the body swings or stands open.
constexpr float kReach = 0.12f;
// Some skin shines through cloth that lies close. It counts as covered.
constexpr float kBelow = 0.007f;
// How far cloth may get from its place on the skin in a dance.
constexpr float kApart = 0.02f;
// Rays don't slip through between two triangles.
constexpr float kSeam = 0.001f;

// The directions from which one may look at a point whose surface faces +z. Some are flat, up to so many
// degrees from that: one looks below a hem.
using Views = std::vector<glm::vec3>;
Views MakeViews(float flattest) {
  Views views = {{0, 0, 1}};
  for (float tilt = flattest; tilt > 20; tilt -= 28) {
    const int count = tilt > 50 ? 10 : 5;
    const float side = std::sin(glm::radians(tilt)), up = std::cos(glm::radians(tilt));
    for (int i = 0; i < count; ++i) {
      const float turn = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(count);
      views.emplace_back(std::cos(turn) * side, std::sin(turn) * side, up);
    }
  }
  return views;
}

const Glb::Vertex& Nearest(const Bare& bare, const glm::vec3& place) {
  const Glb::Vertex* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (const auto& [name, parts] : bare) {
    for (const Glb::Part& part : parts) {
      for (const Glb::Vertex& vertex : part.vertices) {
        const glm::vec3 way = vertex.position - place;
        const float distance = glm::dot(way, way);
        if (distance < least) nearest = &vertex, least = distance;
      }
    }
  }
  return *nearest;
}

// Clothes, without what swings: only cloth that goes wherever the skin below it goes covers that for sure.
class Shell {
 public:
  Shell(const Body& body, const Bare& bare, std::span<const Glb::Part> clothes) {
    const std::array poses = {Pose(body, Pose::Kind::Dance), Pose(body, Pose::Kind::Mirrored)};
    const auto follows = [&](const Glb::Vertex& cloth, Glb::Vertex skin) {
      skin.position = cloth.position;
      return std::ranges::all_of(poses, [&](const Pose& pose) {
        return glm::distance(pose.Place(cloth), pose.Place(skin)) < kApart;
      });
    };
    const auto law = [&](Glb::Vertex vertex) {
      vertex.weights = glm::vec4(0);
      body.Weigh(vertex.position * 1000.0f, vertex);
      return vertex;
    };
    for (const Glb::Part& cloth : clothes) {
      std::vector<bool> parts;  // from the skin
      for (const Glb::Vertex& vertex : cloth.vertices) {
        parts.push_back(vertex.loose > 0 ||
                        !(follows(vertex, law(vertex)) || follows(vertex, Nearest(bare, vertex.position))));
      }
      for (std::size_t i = 0; i < cloth.triangles.size(); i += 3) {
        const std::uint32_t *corner = &cloth.triangles[i], a = corner[0], b = corner[1], c = corner[2];
        if (!parts[a] && !parts[b] && !parts[c])
          Add(cloth.vertices[a].position, cloth.vertices[b].position, cloth.vertices[c].position, kBelow);
      }
    }
    clothes_ = static_cast<std::uint32_t>(triangles_.size());
    for (const auto& [name, parts] : bare)
      for (const Glb::Part& part : name == "head" ? std::vector<Glb::Part>() : parts)  // faces differ
        for (std::size_t i = 0; i < part.triangles.size(); i += 3)
          Add(part.vertices[part.triangles[i]].position, part.vertices[part.triangles[i + 1]].position,
              part.vertices[part.triangles[i + 2]].position, -0.002f);
    for (std::size_t i = 0; i < triangles_.size(); i += kBundle)
      bundles_.emplace_back(
          std::span(triangles_).subspan(i).first(std::min<std::size_t>(kBundle, triangles_.size() - i)));
  }

  bool Covers(const glm::vec3& place, const glm::vec3& normal, const Views& views) {
    const glm::vec3 side = glm::normalize(
        glm::cross(normal, std::abs(normal.y) < 0.8f ? glm::vec3(0, 1, 0) : glm::vec3(1, 0, 0)));
    const glm::vec3 up = glm::cross(normal, side);
    last_.resize(views.size(), 0);
    for (std::size_t i = 0; i < views.size(); ++i) {
      const glm::vec3 way = side * views[i].x + up * views[i].y + normal * views[i].z;
      // What hid the last place mostly hides its neighbour, too.
      if (last_[i] < clothes_ && triangles_[last_[i]].Hides(place, normal, way)) continue;
      // Straight above there must be cloth. Elsewhere the body may be in the way.
      const auto end = i > 0 ? static_cast<std::uint32_t>(triangles_.size()) : clothes_;
      const std::uint32_t found = FindHiding(place, normal, way, end);
      if (found == end) return false;
      last_[i] = found;
    }
    return true;
  }

 private:
  struct Triangle {
    glm::vec3 at, a, b, outside;  // a corner, and from there to the others
    float below;

    // Whether somebody who looks back along the way sees its outside before the place.
    bool Hides(const glm::vec3& place, const glm::vec3& normal, const glm::vec3& way) const {
      if (glm::dot(outside, way) <= 0) return false;
      const glm::vec3 start = place - normal * below - at, cross = glm::cross(way, b);
      const float size = glm::dot(a, cross), u = glm::dot(start, cross) / size;
      if (u < -kSeam || u > 1 + kSeam) return false;
      const glm::vec3 other = glm::cross(start, a);
      const float v = glm::dot(way, other) / size;
      return v >= -kSeam && u + v <= 1 + kSeam && glm::dot(b, other) / size > 0;
    }
  };

  // A ball round neighbours: few ways meet it, and all others miss them.
  struct Bundle {
    explicit Bundle(std::span<const Triangle> triangles) {
      for (const Triangle& triangle : triangles) middle += triangle.at + (triangle.a + triangle.b) / 3.0f;
      middle /= static_cast<float>(triangles.size());
      for (const Triangle& triangle : triangles)
        for (const glm::vec3& corner : {glm::vec3(0), triangle.a, triangle.b})
          radius = std::max(radius, glm::distance(triangle.at + corner, middle) + std::abs(triangle.below));
      radius *= 1 + 2 * kSeam;
    }
    bool Meets(const glm::vec3& place, const glm::vec3& way) const {
      const glm::vec3 arm = middle - place;
      const float along = glm::dot(arm, way);
      return along > -radius && glm::dot(arm, arm) - along * along < radius * radius;
    }
    glm::vec3 middle{0};
    float radius = 0;
  };

  // The first triangle that does, or `end`.
  std::uint32_t FindHiding(const glm::vec3& place, const glm::vec3& normal, const glm::vec3& way,
                           std::uint32_t end) const {
    for (const Run& run : cells_[CellOf(place)]) {
      if (run.from >= end) break;
      if (!bundles_[run.from / kBundle].Meets(place, way)) continue;
      for (std::uint32_t at = run.from; at < std::min(run.end, end); ++at)
        if (triangles_[at].Hides(place, normal, way)) return at;
    }
    return end;
  }

  void Add(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c, float below) {
    const glm::vec3 low = glm::min(a, glm::min(b, c)) - kReach, high = glm::max(a, glm::max(b, c)) + kReach;
    for (float y = low.y; y < high.y + kCell; y += kCell) {
      for (float x = low.x; x < high.x + kCell; x += kCell) {
        std::vector<Run>& cell = cells_[CellOf({std::min(x, high.x), std::min(y, high.y), 0})];
        const auto index = static_cast<std::uint32_t>(triangles_.size());
        if (cell.empty() || cell.back().end < index || (cell.back().end == index && index % kBundle == 0))
          cell.push_back({index, index});
        cell.back().end = index + 1;
      }
    }
    triangles_.push_back({a, b - a, c - a, glm::cross(b - a, c - a), below});
  }

  // Seen from the front, in squares.
  static constexpr float kCell = 0.06f;
  static constexpr int kColumns = 20, kRows = 26;
  static std::size_t CellOf(const glm::vec3& place) {
    const int column = std::clamp(static_cast<int>(place.x / kCell + kColumns / 2), 0, kColumns - 1);
    const int row = std::clamp(static_cast<int>(place.y / kCell + 3), 0, kRows - 1);
    return static_cast<std::size_t>(row * kColumns + column);
  }

  static constexpr std::uint32_t kBundle = 8;
  // Triangles of one bundle that follow one another.
  struct Run {
    std::uint32_t from, end;
  };

  std::vector<Triangle> triangles_;  // clothes come first
  std::vector<Bundle> bundles_;      // of as many triangles each
  std::uint32_t clothes_ = 0;        // how many are of them
  std::array<std::vector<Run>, kColumns * kRows> cells_;
  std::vector<std::uint32_t> last_;  // for each view
};

// Which triangles of a part the shell covers whole.
class Test {
 public:
  Test(Shell& shell, const Views& views, std::vector<Glb::Vertex> vertices)
      : shell_(shell), views_(views), vertices_(std::move(vertices)), known_(vertices_.size()) {}

  void Add(const std::vector<std::uint32_t>& triangles, std::vector<bool>& covered) {
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
      const std::uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
      covered.push_back(IsCovered(a) && IsCovered(b) && IsCovered(c) && IsCovered(a, b) && IsCovered(b, c) &&
                        IsCovered(c, a) && IsCovered(a, b, c));
    }
  }

 private:
  bool IsCovered(std::uint32_t corner) {
    std::optional<bool>& known = known_[corner];
    if (!known) known = shell_.Covers(vertices_[corner].position, vertices_[corner].normal, views_);
    return *known;
  }
  // Amid two corners that lie apart, and amid three.
  bool IsCovered(std::uint32_t a, std::uint32_t b) {
    constexpr float kNear = 0.035f;
    return glm::distance(vertices_[a].position, vertices_[b].position) < kNear || IsCovered(a, b, b);
  }
  bool IsCovered(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const auto mean = [&](const glm::vec3 Glb::Vertex::*what) {
      return (vertices_[a].*what + vertices_[b].*what + vertices_[c].*what) / 3.0f;
    };
    return shell_.Covers(mean(&Glb::Vertex::position), glm::normalize(mean(&Glb::Vertex::normal)), views_);
  }

  Shell& shell_;
  const Views& views_;
  const std::vector<Glb::Vertex> vertices_;
  std::vector<std::optional<bool>> known_;
};

// Faces differ. Where one is slimmer than others, one sees deeper below the hair.
std::vector<Glb::Vertex> Slimmest(const Glb::Part& part) {
  std::vector<Glb::Vertex> vertices = part.vertices;
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    glm::vec3 way(0);
    for (const Glb::Morph& morph : part.morphs) {
      if (glm::dot(morph.positions[i] - way, vertices[i].normal) < 0) way = morph.positions[i];
    }
    vertices[i].position += way;
  }
  return vertices;
}

}  // namespace

Cover FindCovered(const Body& body, const Bare& bare, std::span<const Glb::Part> clothes) {
  Shell shell(body, bare, clothes);
  Cover cover;
  for (const auto& [name, parts] : bare) {
    const Views views = MakeViews(name == "head" ? 88 : 65);  // hair stands off further than cloth
    std::vector<Test> tests;
    for (const Glb::Part& part : parts) tests.emplace_back(shell, views, Slimmest(part));
    std::vector<bool> covered;
    for (std::size_t i = 0; i < parts.size(); ++i) tests[i].Add(parts[i].triangles, covered);
    for (std::size_t shape = 0; shape < parts.front().lighter.size(); ++shape)
      for (std::size_t i = 0; i < parts.size(); ++i) tests[i].Add(parts[i].lighter[shape], covered);
    if (std::ranges::count(covered, true) > 0) cover[name] = std::move(covered);
  }
  return cover;
}

}  // namespace art

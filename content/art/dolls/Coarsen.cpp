/*
 * Simplifies a triangle mesh by moving one spot at a time onto a neighbour, cheapest first, in a
 * space of nine dimensions that joins three poses. Corners at equal places form one spot, which
 * carries weighted squared distances to the planes and seam lines it stands for. Mesh lists all
 * triangles before it measures them, since only then do borders and seams show. Coarsen draws
 * steps from a queue; Take checks each before it changes anything, then hands on the distances and
 * offers new steps nearby.
 */
#include "content/art/dolls/Coarsen.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>
#include <queue>
#include <set>
#include <tuple>

namespace art {
namespace {

constexpr std::size_t kSides = std::tuple_size_v<Places> * 3;
// A place in all poses at once. Distances in this space count what moves sideways, too.
using Point = std::array<double, kSides>;

Point operator-(const Point& a, const Point& b) {
  Point way;
  for (std::size_t i = 0; i < kSides; ++i) way[i] = a[i] - b[i];
  return way;
}
double Dot(const Point& a, const Point& b) {
  double sum = 0;
  for (std::size_t i = 0; i < kSides; ++i) sum += a[i] * b[i];
  return sum;
}
Point Along(const Point& way) {
  Point unit = way;
  const double length = std::sqrt(Dot(way, way));
  // The floor keeps a way of no length at zero instead of dividing by zero.
  for (double& part : unit) part /= std::max(length, 1e-12);
  return unit;
}

// The squares of the distances to planes and lines, by how much each of them counts.
class Distances {
 public:
  // To what goes through a point along one or two ways that stand upright on each other.
  void Add(const Point& through, std::initializer_list<Point> ways, double weight) {
    // The ways must have length one, or zero, which takes nothing away. The squared distance is
    // kept as a quadratic form, so that any number of planes and lines add up to the same few
    // numbers.
    weight_ += weight;
    Point offset = through;
    for (const Point& way : ways) {
      const double part = Dot(through, way);
      for (std::size_t i = 0; i < kSides; ++i) offset[i] -= part * way[i];
    }
    for (std::size_t i = 0; i < kSides; ++i) {
      for (std::size_t k = 0; k <= i; ++k) {
        double value = i == k ? 1 : 0;
        for (const Point& way : ways) value -= way[i] * way[k];
        // The form is symmetric, so only its lower half is stored, row after row: row 2, column 1
        // is at 2 * 3 / 2 + 1 = 4.
        squares_[i * (i + 1) / 2 + k] += weight * value;
      }
      linear_[i] -= weight * offset[i];
    }
    constant_ += weight * Dot(offset, offset);
  }
  void Add(const Distances& other) {
    for (std::size_t i = 0; i < squares_.size(); ++i) squares_[i] += other.squares_[i];
    for (std::size_t i = 0; i < kSides; ++i) linear_[i] += other.linear_[i];
    constant_ += other.constant_;
    weight_ += other.weight_;
  }
  // Their mean.
  double At(const Point& point) const {
    double sum = constant_;
    for (std::size_t i = 0; i < kSides; ++i) {
      // Half the diagonal, because the whole row is doubled below; that doubling also stands for
      // the upper half that isn't stored.
      double row = squares_[i * (i + 1) / 2 + i] * point[i] / 2 + linear_[i];
      for (std::size_t k = 0; k < i; ++k) row += squares_[i * (i + 1) / 2 + k] * point[k];
      sum += 2 * row * point[i];
    }
    // Rounding can push the sum just below zero. Without any weight, as when all triangles here
    // lack area, the mean is 0.
    return weight_ > 0 ? std::max(sum, 0.0) / weight_ : 0;
  }

 private:
  std::array<double, kSides*(kSides + 1) / 2> squares_{};
  Point linear_{};
  double constant_ = 0, weight_ = 0;
};

class Mesh {
 public:
  Mesh(const std::vector<std::uint32_t>& triangles, const std::vector<Places>& corners,
       const std::vector<bool>& kept)
      : corners_(corners), spots_(corners.size()) {
    // Only places that are equal in all three poses share a spot. Corners that meet in one pose
    // but part in another stay apart.
    const auto less = [&](std::uint32_t a, std::uint32_t b) { return Key(a) < Key(b); };
    std::map<std::uint32_t, std::uint32_t, decltype(less)> known(less);
    for (const std::uint32_t corner : triangles) {
      const auto [spot, isNew] = known.try_emplace(corner, static_cast<std::uint32_t>(points_.size()));
      spots_[corner] = spot->second;
      kept_.resize(points_.size() + isNew);
      // One kept corner holds its whole spot, even if other corners there aren't kept.
      if (kept[corner]) kept_[spot->second] = true;
      if (!isNew) continue;
      Point point;
      for (std::size_t i = 0; i < kSides; ++i) point[i] = corners[corner][i / 3][static_cast<int>(i % 3)];
      points_.push_back(point);
    }
    around_.resize(points_.size()), distances_.resize(points_.size()), changes_.resize(points_.size());
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
      const Triangle triangle = {triangles[i], triangles[i + 1], triangles[i + 2]};
      if (IsFlat(triangle)) continue;
      for (const std::uint32_t corner : triangle) around_[spots_[corner]].push_back(triangles_.size());
      triangles_.push_back(triangle);
    }
    // This has to wait until around_ is full: an edge whose second triangle is not yet listed
    // would pass for a border.
    for (const Triangle& triangle : triangles_) Measure(triangle);
  }

  void Coarsen(double error) {
    // Costs are squares summed over the three poses, hence the factor: an error of 0.5 allows 0.25
    // * 3 = 0.75.
    const double most = error * error * std::tuple_size_v<Places>;
    for (std::uint32_t spot = 0; spot < points_.size(); ++spot) Offer(spot);
    while (!steps_.empty() && steps_.top().cost <= most) {
      const Step step = steps_.top();
      steps_.pop();
      // Changes only grow, so an equal sum means that neither spot has changed since the step was
      // measured. Outdated steps stay in the queue until they are dropped here. A spot without
      // triangles has nothing left to move.
      if (step.changes == changes_[step.from] + changes_[step.to] && !around_[step.from].empty()) Take(step);
    }
  }

  std::vector<std::uint32_t> Triangles() const {
    std::vector<std::uint32_t> all;
    // Triangles that went flat are still in the list, because around_ refers to the others by
    // their index.
    for (const Triangle& triangle : triangles_)
      if (!IsFlat(triangle)) all.insert(all.end(), triangle.begin(), triangle.end());
    return all;
  }

 private:
  using Triangle = std::array<std::uint32_t, 3>;
  // One spot moves to a neighbour.
  struct Step {
    double cost;
    std::uint32_t from, to;
    int changes;  // of both until it was measured
    // Turned round, since the queue gives out its largest first and the cheapest is wanted. Ties
    // go by spot, which keeps the result the same in each run.
    bool operator<(const Step& other) const {
      return std::tie(cost, from, to) > std::tie(other.cost, other.from, other.to);
    }
  };

  std::array<float, kSides> Key(std::uint32_t corner) const {
    std::array<float, kSides> key;
    for (std::size_t i = 0; i < kSides; ++i) key[i] = corners_[corner][i / 3][static_cast<int>(i % 3)];
    return key;
  }
  bool IsFlat(const Triangle& triangle) const {
    // Flat means that two corners share a spot. Three separate spots on one line don't count as
    // flat.
    const std::uint32_t a = spots_[triangle[0]], b = spots_[triangle[1]], c = spots_[triangle[2]];
    return a == b || b == c || c == a;
  }

  // How many triangles lie at an edge, and whether a border or a seam runs along it.
  int CountAt(std::uint32_t a, std::uint32_t b, bool& isSeam) const {
    int count = 0;
    std::set<std::pair<std::uint32_t, std::uint32_t>> sides;
    for (const std::size_t at : around_[a]) {
      std::uint32_t first = 0, second = 0;
      bool hasOther = false;
      for (const std::uint32_t corner : triangles_[at]) {
        if (spots_[corner] == a) first = corner;
        if (spots_[corner] == b) second = corner, hasOther = true;
      }
      if (!hasOther) continue;
      ++count;
      sides.emplace(first, second);
    }
    // Two triangles that use corners 4 and 7 on one side but 4 and 9 on the other give two pairs,
    // so a seam runs there although the surface is closed.
    isSeam = count == 1 || sides.size() > 1;
    return count;
  }

  void Measure(const Triangle& triangle) {
    std::array<std::uint32_t, 3> spots;
    std::ranges::transform(triangle, spots.begin(), [&](std::uint32_t corner) { return spots_[corner]; });
    const Point &a = points_[spots[0]], &b = points_[spots[1]], &c = points_[spots[2]];
    const Point along = Along(b - a), other = c - a;
    Point up = other;
    const double part = Dot(other, along);
    for (std::size_t i = 0; i < kSides; ++i) up[i] -= part * along[i];
    // Twice the area in the joint space: the height over the first side times its length. Large
    // triangles thus count more, and those without area not at all.
    const double area = std::sqrt(Dot(up, up) * Dot(b - a, b - a));
    Distances surface;
    surface.Add(a, {along, Along(up)}, area);
    for (const std::uint32_t spot : spots) distances_[spot].Add(surface);
    for (std::size_t i = 0; i < 3; ++i) {
      const std::uint32_t from = spots[i], to = spots[(i + 1) % 3];
      bool isSeam = false;
      const int count = CountAt(from, to, isSeam);
      if (!isSeam) continue;
      const Point way = points_[to] - points_[from];
      Distances edge;
      // The squared length is in the same unit as the area. A border has one triangle and counts
      // threefold; a seam between two triangles is met once from each, so its halves add up to
      // one.
      edge.Add(points_[from], {Along(way)}, Dot(way, way) * (count == 1 ? 3 : 0.5));
      distances_[from].Add(edge), distances_[to].Add(edge);
    }
  }

  std::set<std::uint32_t> NeighboursOf(std::uint32_t spot) const {
    std::set<std::uint32_t> all;
    for (const std::size_t at : around_[spot])
      for (const std::uint32_t corner : triangles_[at]) all.insert(spots_[corner]);
    all.erase(spot);
    return all;
  }

  void Offer(std::uint32_t from) {
    // A kept spot never moves, but others may still move onto it.
    if (kept_[from]) return;
    // The cost asks only the surface that `from` stands for, as `to` stays in its place.
    for (const std::uint32_t to : NeighboursOf(from))
      steps_.push({distances_[from].At(points_[to]), from, to, changes_[from] + changes_[to]});
  }

  // Each corner at the first spot needs one at the other to go to; else a seam would open. None if there is
  // no way.
  std::map<std::uint32_t, std::uint32_t> Partners(const Step& step) const {
    std::map<std::uint32_t, std::uint32_t> partners;
    std::set<std::uint32_t> own;
    for (const std::size_t at : around_[step.from]) {
      std::uint32_t first = 0, second = 0;
      bool hasOther = false;
      for (const std::uint32_t corner : triangles_[at]) {
        if (spots_[corner] == step.from) first = corner;
        if (spots_[corner] == step.to) second = corner, hasOther = true;
      }
      own.insert(first);
      // A corner with two different partners can't follow both, so the step is refused.
      if (hasOther && partners.try_emplace(first, second).first->second != second) return {};
    }
    // Every corner here needs a partner. If corners 4 and 5 share this spot and only 4 has a
    // triangle at the edge, the sizes are 2 and 1 and the step is refused.
    return own.size() == partners.size() ? partners : std::map<std::uint32_t, std::uint32_t>();
  }

  bool IsOnBorder(std::uint32_t spot) const {
    // Seams between two triangles don't count here. One triangle at an edge means a border, more
    // than two mean that several sheets meet.
    bool isSeam = false;
    return std::ranges::any_of(NeighboursOf(spot),
                               [&](std::uint32_t next) { return CountAt(spot, next, isSeam) != 2; });
  }

  // Triangles must neither turn over nor become needles, in no pose.
  bool Turns(const Step& step) const {
    const auto place = [&](std::uint32_t corner, std::size_t pose) { return corners_[corner][pose]; };
    for (const std::size_t at : around_[step.from]) {
      const Triangle& triangle = triangles_[at];
      // Triangles that touch both spots go flat in this step, so their direction doesn't matter.
      if (std::ranges::any_of(triangle, [&](std::uint32_t corner) { return spots_[corner] == step.to; }))
        continue;
      for (std::size_t pose = 0; pose < std::tuple_size_v<Places>; ++pose) {
        std::array<glm::vec3, 3> before, after;
        for (std::size_t i = 0; i < 3; ++i) {
          before[i] = after[i] = place(triangle[i], pose);
          if (spots_[triangle[i]] != step.from) continue;
          for (int axis = 0; axis < 3; ++axis)
            after[i][axis] = static_cast<float>(points_[step.to][pose * 3 + static_cast<std::size_t>(axis)]);
        }
        const auto normal = [](const std::array<glm::vec3, 3>& p) {
          return glm::cross(p[1] - p[0], p[2] - p[0]);
        };
        const glm::vec3 old = normal(before), now = normal(after);
        // Refuses a turn of 60 degrees or more, whose cosine is at most 0.5. A triangle with no
        // area in a pose, before or after, compares 0 with 0 and is refused too.
        if (glm::dot(old, now) <= 0.5f * glm::length(old) * glm::length(now)) return true;
      }
    }
    return false;
  }

  void Take(const Step& step) {
    // All checks come before the first change, so a refused step leaves the mesh as it was. It
    // gets another chance only if a later step nearby offers it again.
    const std::map<std::uint32_t, std::uint32_t> partners = Partners(step);
    if (partners.empty()) return;
    bool isSeam = false;
    const int shared = CountAt(step.from, step.to, isSeam);
    // A spot on a border may only slide along it, over an edge with one triangle; otherwise the
    // outline would be pulled inwards.
    if (shared > 2 || (IsOnBorder(step.from) && shared != 1)) return;
    // Or two sheets would grow together.
    const std::set<std::uint32_t> here = NeighboursOf(step.from), there = NeighboursOf(step.to);
    // Each triangle at the edge has one tip that neighbours both spots. With two triangles, a
    // third common neighbour means that the spots also touch elsewhere.
    if (std::ranges::count_if(here, [&](std::uint32_t spot) { return there.contains(spot); }) != shared)
      return;
    if (Turns(step)) return;

    for (const std::size_t at : around_[step.from]) {
      Triangle& triangle = triangles_[at];
      for (std::uint32_t& corner : triangle)
        if (spots_[corner] == step.from) corner = partners.at(corner);
      if (!IsFlat(triangle)) {
        around_[step.to].push_back(at);
      } else {
        // The corners have already been replaced, so none of them is at step.from any more. That
        // leaves the list which the outer loop walks through untouched.
        for (const std::uint32_t corner : triangle) std::erase(around_[spots_[corner]], at);
      }
    }
    around_[step.from].clear();
    // The new spot answers for the surface of both, so errors are still measured from the first
    // surface however many steps follow.
    distances_[step.to].Add(distances_[step.from]);
    // Counting has to come before the offers below, which note the counts; otherwise the new steps
    // would be outdated at once.
    for (const std::uint32_t spot : NeighboursOf(step.to)) ++changes_[spot];
    ++changes_[step.to];
    Offer(step.to);
    for (const std::uint32_t spot : NeighboursOf(step.to)) Offer(spot);
  }

  // Only a reference, so the caller's list must outlive the mesh.
  const std::vector<Places>& corners_;
  std::vector<std::uint32_t> spots_;  // of each corner
  std::vector<Point> points_;         // of each spot
  std::vector<bool> kept_;            // of each spot
  std::vector<Triangle> triangles_;
  // For each spot, the indices of its triangles that aren't flat.
  std::vector<std::vector<std::size_t>> around_;
  std::vector<Distances> distances_;
  std::vector<int> changes_;
  std::priority_queue<Step> steps_;
};

}  // namespace

// The result holds indices into the same `corners`, which isn't changed, so some of them may no
// longer be used. `triangles` needs three indices for each triangle, and `kept` an entry for each
// corner they name.
std::vector<std::uint32_t> Coarsen(const std::vector<std::uint32_t>& triangles,
                                   const std::vector<Places>& corners, float error,
                                   const std::vector<bool>& kept) {
  Mesh mesh(triangles, corners, kept);
  mesh.Coarsen(error);
  return mesh.Triangles();
}

}  // namespace art

/*
 * Turns a field that is negative inside into a triangle mesh and reworks that mesh. Skin samples
 * the field on a grid, sets one point in each crossed cell and joins the points; Simplify thins
 * the result, and CutRing and EndAt add edges where the surface has to bend or meet another. Rope
 * and Beads build meshes without a field. Triangles are index triples into points, and normals
 * runs parallel to points, so whatever adds or drops points must keep all three in line. Remove
 * and Simplify renumber points through DropUnused, so indexes held from before no longer fit.
 */
#include "content/art/dolls/Shape.h"

#include <meshoptimizer.h>

#include <algorithm>
#include <array>
#include <glm/gtc/constants.hpp>
#include <glm/vec3.hpp>
#include <iterator>
#include <limits>
#include <map>
#include <numeric>
#include <set>

namespace art {
namespace {

// Blocks are halved from 8 to 4, 2 and 1, which comes out evenly only for a power of two.
constexpr int kBlock = 8;
// Marks a cell without a point, an edge without a cut or a point without a new number, so no real
// index may reach it.
constexpr std::uint32_t kNone = std::numeric_limits<std::uint32_t>::max();

// Samples the field once, on construction, and answers from memory afterwards. Far outside,
// neighbouring samples share one value, so there only the sign can be relied on, not the amount.
class FieldGrid {
 public:
  FieldGrid(const Field& field, const Box& box, float cell) : cell_(cell) {
    // A sample line lies in the middle, so that both halves of a doll get the same triangles.
    low_ = glm::floor(box.low / cell) * cell;
    // The two extra samples make the grid reach past box.high. With a cell of 4 and a box from 1
    // to 21, low_ is 0, the division rounds up to 6, and 8 samples stand at 0 to 28.
    size_ = glm::ivec3(glm::ceil((box.high - low_) / cell)) + 2;
    values_.resize(static_cast<std::size_t>(size_.x) * size_.y * size_.z);
    for (int z = 0; z < size_.z; z += kBlock) {
      for (int y = 0; y < size_.y; y += kBlock) {
        for (int x = 0; x < size_.x; x += kBlock) Fill(field, {x, y, z}, kBlock);
      }
    }
  }

  float Value(const glm::ivec3& at) const { return values_[Index(at)]; }
  std::size_t Index(const glm::ivec3& at) const {
    // x runs fastest, which lets Fill write a whole row with one fill_n.
    return (static_cast<std::size_t>(at.z) * size_.y + at.y) * size_.x + at.x;
  }
  glm::vec3 Place(const glm::ivec3& at) const { return low_ + glm::vec3(at) * cell_; }
  const glm::ivec3& Size() const { return size_; }

 private:
  // Far outside, one sample serves the whole block. Others are cut in eight. Inside, fields of flat shapes
  // say too much.
  void Fill(const Field& field, const glm::ivec3& first, int block) {
    // Blocks at the far faces are clipped to the grid, since its size need not be a multiple of 8.
    const glm::ivec3 end = glm::min(first + block, size_);
    // Samples 0 to 7 have their middle at 3.5, hence block - 1. For a block of 1 this is the
    // sample's own place, so the finest values are exact.
    const float centre = field(Place(first) + cell_ * static_cast<float>(block - 1) / 2.0f);
    // A block of 8 is filled at once when its centre is more than 12 cells outside. Its furthest
    // sample is about 6.1 cells from the centre, so a field that changes by no more than 1 per
    // unit of length cannot turn negative within it. A block of 1 has to stop here, as its half
    // would be 0 and the loops below would not advance.
    if (block == 1 || centre > 1.5f * cell_ * static_cast<float>(block)) {
      for (int z = first.z; z < end.z; ++z)
        for (int y = first.y; y < end.y; ++y)
          std::fill_n(&values_[Index({first.x, y, z})], end.x - first.x, centre);
      return;
    }
    const int half = block / 2;
    for (int z = first.z; z < end.z; z += half)
      for (int y = first.y; y < end.y; y += half)
        for (int x = first.x; x < end.x; x += half) Fill(field, {x, y, z}, half);
  }

  float cell_;
  glm::vec3 low_;
  glm::ivec3 size_;
  std::vector<float> values_;
};

// Walks down the slope to where the field is zero, in two steps, as the first one is exact only
// for a field that changes evenly.
glm::vec3 MoveOnto(const Field& field, glm::vec3 point, float limit) {
  for (int i = 0; i < 2; ++i) {
    const glm::vec3 slope = Slope(field, point);
    // Dividing by the squared slope makes up for fields that are not true distances: a value of 6
    // with a slope of length 2 gives 1.5, and 1.5 times the slope moves the point by 3. The floor
    // of 0.2 keeps flat spots from causing huge steps.
    const float way = field(point) / std::max(glm::dot(slope, slope), 0.2f);
    point -= slope * std::clamp(way, -limit, limit);
  }
  return point;
}

// Numbers the points anew in the order in which the triangles first use them, and rewrites the
// triangles in place. Both points and normals must be filled, with equal length, before the call.
void DropUnused(Shape& shape) {
  std::vector<std::uint32_t> places(shape.points.size(), kNone);
  Shape kept;
  for (std::uint32_t& corner : shape.triangles) {
    // A point shared by several triangles is copied at its first use only; later corners find its
    // new number in places.
    if (places[corner] == kNone) {
      places[corner] = static_cast<std::uint32_t>(kept.points.size());
      kept.points.push_back(shape.points[corner]);
      kept.normals.push_back(shape.normals[corner]);
    }
    corner = places[corner];
  }
  shape.points = std::move(kept.points);
  shape.normals = std::move(kept.normals);
}

// In a crease the field's slope belongs to one of its walls. A large triangle that ends there would look
// dented, so such points take the mean of the triangles around them.
void MendNormals(Shape& shape) {
  std::vector<glm::vec3> means(shape.points.size(), glm::vec3(0));
  for (std::size_t i = 0; i < shape.triangles.size(); i += 3) {
    const std::uint32_t* corner = &shape.triangles[i];
    const glm::vec3 &a = shape.points[corner[0]], &b = shape.points[corner[1]], &c = shape.points[corner[2]];
    // The cross product is left at its full length, twice the triangle's area, so large triangles
    // count for more in the mean.
    const glm::vec3 normal = glm::cross(b - a, c - a);
    for (int k = 0; k < 3; ++k) means[corner[k]] += normal;
  }
  for (std::size_t i = 0; i < means.size(); ++i) {
    // The lower bound keeps a point whose triangles cancel out from dividing by zero; its mean
    // stays zero.
    const glm::vec3 mean = means[i] / std::max(glm::length(means[i]), 1e-6f);
    // Measures how well the field's normal agrees with the triangles. At 1 the mix below keeps the
    // field's normal, at 0 it takes the mean.
    const float same = Ramp(0.35f, 0.85f, glm::dot(mean, shape.normals[i]));
    // The tiny upward part gives normalize something to work with should the mix come out as zero.
    shape.normals[i] = glm::normalize(glm::mix(mean, shape.normals[i], same) + glm::vec3(0, 1e-6f, 0));
  }
}

using RimEdge = std::pair<std::uint32_t, std::uint32_t>;

// The edges of what is open, as they run in their triangles.
std::vector<RimEdge> Rims(const Shape& shape) {
  // Holds each edge with its direction: corner 4 leads to 5, and corner 5 back to 3, the first of
  // the same triangle.
  std::set<RimEdge> edges;
  for (std::size_t i = 0; i < shape.triangles.size(); ++i)
    edges.emplace(shape.triangles[i], shape.triangles[i % 3 == 2 ? i - 2 : i + 1]);
  // Where two triangles meet, one runs along the edge in each direction.
  std::vector<RimEdge> rims;
  // An edge whose reverse is missing has a triangle on one side only, and so belongs to an
  // opening.
  std::ranges::copy_if(edges, std::back_inserter(rims), [&](const RimEdge& edge) {
    return !edges.contains({edge.second, edge.first});
  });
  return rims;
}

}  // namespace

glm::vec3 Shape::Middle(std::size_t triangle) const {
  const std::uint32_t* corner = &triangles[triangle * 3];
  return (points[corner[0]] + points[corner[1]] + points[corner[2]]) / 3.0f;
}

void Shape::Add(const Shape& other) {
  // Has to be read before the points are added. If 100 points are there already, corner 3 of the
  // other shape becomes 103.
  const std::uint32_t first = static_cast<std::uint32_t>(points.size());
  points.insert(points.end(), other.points.begin(), other.points.end());
  normals.insert(normals.end(), other.normals.begin(), other.normals.end());
  for (const std::uint32_t corner : other.triangles) triangles.push_back(first + corner);
}

Shape Mirrored(Shape shape) {
  for (glm::vec3& point : shape.points) point.x = -point.x;
  for (glm::vec3& normal : shape.normals) normal.x = -normal.x;
  // Negating x alone would turn the triangles inside out. Swapping two corners of each makes them
  // counter-clockwise from outside again.
  for (std::size_t i = 0; i < shape.triangles.size(); i += 3)
    std::swap(shape.triangles[i], shape.triangles[i + 1]);
  return shape;
}

// Judges whole triangles by their middle and cuts none, so the new edge follows the old triangles.
// Whoever needs a straight edge calls CutRing before or SmoothRims after.
void Shape::Remove(const std::function<bool(const glm::vec3&)>& test) {
  std::vector<std::uint32_t> kept;
  for (std::size_t i = 0; i < Count(); ++i) {
    if (!test(Middle(i))) kept.insert(kept.end(), &triangles[i * 3], &triangles[i * 3] + 3);
  }
  triangles = std::move(kept);
  DropUnused(*this);
}

void SmoothRims(Shape& shape) {
  // Found once for all passes, since only points move and the triangles stay as they are.
  const std::vector<RimEdge> rims = Rims(shape);
  for (int pass = 0; pass < 6; ++pass) {
    // Each pass reads from a copy, so the result doesn't depend on the order of the edges.
    const std::vector<glm::vec3> rough = shape.points;
    for (const auto& [a, b] : rims) {
      // A rim point has an edge on either side, and each pulls it a quarter of the way to its
      // neighbour. Teeth that alternate between 0 and 8 all come to 4 in the first pass: the low
      // ones rise by 2 from each side and the high ones sink as much.
      const glm::vec3 way = (rough[b] - rough[a]) / 4.0f;
      shape.points[a] += way, shape.points[b] -= way;
    }
  }
}

glm::vec3 Slope(const Field& field, const glm::vec3& point, float step) {
  // Four samples at the corners of a tetrahedron are enough.
  constexpr std::array<glm::vec3, 4> kCorners = {glm::vec3(1, -1, -1), {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  glm::vec3 slope(0);
  for (const glm::vec3& corner : kCorners) slope += corner * field(point + corner * step);
  // The corners add up to zero, so a constant part of the field cancels out. For a field of 2x the
  // four products add up to 8 * step, and the division gives a slope of 2 along x.
  return slope / (4 * step);
}

Shape Skin(const Field& field, const Box& box, float cell) {
  const FieldGrid grid(field, box, cell);
  const glm::ivec3 size = grid.Size();
  Shape shape;
  // Number of the point in each cell, under the index of the cell's lowest corner. Cells that the
  // surface misses keep kNone.
  std::vector<std::uint32_t> cells(static_cast<std::size_t>(size.x) * size.y * size.z, kNone);

  // One point in each cell that the surface crosses, amid the crossings on its edges.
  for (int z = 0; z + 1 < size.z; ++z) {
    for (int y = 0; y + 1 < size.y; ++y) {
      for (int x = 0; x + 1 < size.x; ++x) {
        std::array<float, 8> values;
        int inside = 0;
        for (int i = 0; i < 8; ++i) {
          // Bits 0, 1 and 2 of i stand for one step along x, y and z. The loop over the edges
          // below relies on the same order.
          values[i] = grid.Value({x + (i & 1), y + (i >> 1 & 1), z + (i >> 2)});
          // Exactly zero counts as outside, here and when the cells are joined. Both places must
          // agree, or a face could ask for a cell that has no point.
          inside += values[i] < 0;
        }
        if (inside == 0 || inside == 8) continue;
        glm::vec3 sum(0);
        int crossings = 0;
        for (int i = 0; i < 8; ++i) {
          for (int bit = 1; bit < 8; bit *= 2) {
            // Setting a bit leads from a corner to its neighbour on that axis. Where the bit is
            // set already, j equals i, so each of the twelve edges is visited once.
            const int j = i | bit;
            if (j == i || (values[i] < 0) == (values[j] < 0)) continue;
            // Where the field would be zero if it ran straight between both corners: values of -1
            // and 3 give 0.25. As the signs differ, the divisor cannot be zero.
            const float share = values[i] / (values[i] - values[j]);
            const glm::vec3 a(i & 1, i >> 1 & 1, i >> 2), b(j & 1, j >> 1 & 1, j >> 2);
            sum += a + (b - a) * share;
            ++crossings;
          }
        }
        const glm::vec3 point = grid.Place({x, y, z}) + sum / static_cast<float>(crossings) * cell;
        cells[grid.Index({x, y, z})] = static_cast<std::uint32_t>(shape.points.size());
        // Averaging rounds off edges and pulls points off the surface. Moving them back, by steps
        // held to half a cell, restores the form.
        shape.points.push_back(MoveOnto(field, point, cell * 0.5f));
      }
    }
  }

  // Each crossed edge joins the four cells around it.
  for (int z = 1; z + 1 < size.z; ++z) {
    for (int y = 1; y + 1 < size.y; ++y) {
      for (int x = 1; x + 1 < size.x; ++x) {
        const glm::ivec3 at(x, y, z);
        const bool inside = grid.Value(at) < 0;
        for (int axis = 0; axis < 3; ++axis) {
          glm::ivec3 next(0), u(0), v(0);
          // u and v are the next two axes in turn, so that u, v and the edge's own axis keep the
          // same handedness for all three.
          next[axis] = u[(axis + 1) % 3] = v[(axis + 2) % 3] = 1;
          if ((grid.Value(at + next) < 0) == inside) continue;
          // All four cells contain this crossed edge, so each of them was given a point above.
          std::array<std::uint32_t, 4> quad = {cells[grid.Index(at)], cells[grid.Index(at - u)],
                                               cells[grid.Index(at - u - v)], cells[grid.Index(at - v)]};
          // The order fits an edge that leaves the solid along its axis. When it enters instead,
          // swapping two opposite corners turns the face round.
          if (!inside) std::swap(quad[1], quad[3]);
          auto gap = [&](int a, int b) {
            return glm::distance(shape.points[quad[a]], shape.points[quad[b]]);
          };
          const int turn = gap(0, 2) <= gap(1, 3) ? 0 : 1;  // along the shorter diagonal
          // With a turn of 1 the corners become 1, 2, 3 and 1, 3, 0, which splits the face between
          // 1 and 3 instead of 0 and 2.
          for (const int corner : {0, 1, 2, 0, 2, 3}) shape.triangles.push_back(quad[(corner + turn) % 4]);
        }
      }
    }
  }

  for (const glm::vec3& point : shape.points) {
    shape.normals.push_back(glm::normalize(Slope(field, point) + glm::vec3(0, 1e-6f, 0)));
  }
  return shape;
}

// Sets a ring of five points round each given point and joins each ring to the next. Neighbouring
// points must differ, and an open rope needs at least two, as the direction comes from the
// difference between neighbours.
Shape Rope(const std::vector<glm::vec3>& points, float radius, bool closed) {
  constexpr std::uint32_t kSides = 5;
  const std::size_t count = points.size();
  Shape rope;
  // Adds one ring across way. The normals lean along way by ahead: 0 points straight out, 1 leans
  // by 45 degrees and 9 nearly faces along the rope.
  auto add = [&](const glm::vec3& centre, const glm::vec3& way, float size, float ahead) {
    // The ring is laid out from the vertical axis, so the rope must not run straight up or down,
    // where this product would be zero.
    const glm::vec3 side = glm::normalize(glm::cross(way, {0, 1, 0})), up = glm::cross(side, way);
    for (std::uint32_t k = 0; k < kSides; ++k) {
      const float turn = static_cast<float>(k) * glm::two_pi<float>() / kSides;
      const glm::vec3 out = side * std::cos(turn) + up * std::sin(turn);
      rope.points.push_back(centre + out * size);
      rope.normals.push_back(glm::normalize(out + way * ahead));
    }
  };
  for (std::size_t i = 0; i < count; ++i) {
    // The direction at a point comes from both neighbours. A closed rope wraps round for them,
    // while an open one uses the end itself.
    const std::size_t before = i > 0 ? i - 1 : closed ? count - 1 : 0;
    const std::size_t after = i + 1 < count ? i + 1 : closed ? 0 : i;
    const glm::vec3 way = glm::normalize(points[after] - points[before]);
    // The rounding rings lie on a ball about the end point: 0.6 ahead and 0.8 wide, as 0.36 + 0.64
    // is 1. They are added before the first ring here and after the last one below, because
    // triangles join rings in the order in which they were added.
    if (!closed && i == 0) {
      add(points[i] - way * radius, way, radius * 0.1f, -9),
          add(points[i] - way * radius * 0.6f, way, radius * 0.8f, -1);
    }
    add(points[i], way, radius, 0);
    if (!closed && i + 1 == count) {
      add(points[i] + way * radius * 0.6f, way, radius * 0.8f, 1),
          add(points[i] + way * radius, way, radius * 0.1f, 9);
    }
  }
  // An open rope gets four rings more than it has points: 3 points make 7 rings, joined by 6 bands
  // of ten triangles.
  const std::uint32_t rings = static_cast<std::uint32_t>(rope.points.size()) / kSides;
  for (std::uint32_t ring = 0; ring + (closed ? 0 : 1) < rings; ++ring) {
    for (std::uint32_t k = 0; k < kSides; ++k) {
      // The remainder matters only for a closed rope, whose last ring joins the first.
      const std::uint32_t next = (ring + 1) % rings * kSides, own = ring * kSides, beside = (k + 1) % kSides;
      const std::uint32_t a = own + k, b = own + beside, c = next + k, d = next + beside;
      rope.triangles.insert(rope.triangles.end(), {a, c, b, b, c, d});
    }
  }
  return rope;
}

// Works out a twenty-sided ball once, from the golden ratio, and copies its twelve corners and its
// sides to each point.
Shape Beads(const std::vector<glm::vec3>& points, float radius) {
  const float wide = glm::golden_ratio<float>();
  std::vector<glm::vec3> corners;
  for (const float a : {-1.0f, 1.0f})
    for (const float b : {-wide, wide})
      for (const glm::vec3& corner : {glm::vec3(0, a, b), {a, b, 0}, {b, 0, a}})
        corners.push_back(
            Tilt(glm::normalize(corner), 9.7f));  // with one in front, as lists show it, it looks round
  // Three corners make a side when each is next to both others.
  const auto isNext = [&](std::uint32_t a, std::uint32_t b) {
    // On this unit ball, corners that share an edge have a product of about 0.447, and all other
    // pairs are negative, so 0.4 separates them clearly.
    return glm::dot(corners[a], corners[b]) > 0.4f;
  };
  std::vector<std::uint32_t> sides;
  // Rising indexes make sure that each side is found only once.
  for (std::uint32_t a = 0; a < 12; ++a) {
    for (std::uint32_t b = a + 1; b < 12; ++b) {
      for (std::uint32_t c = b + 1; c < 12; ++c) {
        if (!isNext(a, b) || !isNext(b, c) || !isNext(a, c)) continue;
        // The sign of this triple product tells whether a, b, c run counter-clockwise from
        // outside. If not, b and c trade places.
        const bool isOutside = glm::dot(glm::cross(corners[b], corners[c]), corners[a]) > 0;
        sides.insert(sides.end(), {a, isOutside ? b : c, isOutside ? c : b});
      }
    }
  }
  Shape beads;
  for (const glm::vec3& point : points) {
    const auto first = static_cast<std::uint32_t>(beads.points.size());
    for (const glm::vec3& corner : corners) {
      // The flat sides lie nearer to the centre than the corners. At 1.1 the corners stand out a
      // little while the middles of the sides lie at about 0.87 of the radius, so the ball looks
      // the right size on the whole.
      beads.points.push_back(point + corner * radius * 1.1f);
      beads.normals.push_back(corner);
    }
    for (const std::uint32_t corner : sides) beads.triangles.push_back(first + corner);
  }
  return beads;
}

// Needs a shape with at least one point. It can end with more triangles than asked for when the
// error limit is reached first.
void Simplify(Shape& shape, std::size_t triangles, float error,
              const std::function<float(const glm::vec3&)>& worth) {
  // What is drawn together seems to change little.
  std::vector<glm::vec3> judged = shape.points;
  const glm::vec3 middle =
      std::accumulate(judged.begin(), judged.end(), glm::vec3(0)) / static_cast<float>(judged.size());
  // Pulling points towards the middle makes changes there look smaller. With a worth of 0.5 a
  // change of 4 is judged as 2.
  for (glm::vec3& point : judged)
    if (worth) point = middle + (point - middle) * worth(point);
  const float* points = &judged[0].x;
  // The library measures error relative to the size of the mesh. This factor converts it, so with
  // an extent of 150 an error of 3 is passed on as 0.02.
  const float scale = meshopt_simplifyScale(points, shape.points.size(), sizeof(glm::vec3));
  std::vector<std::uint32_t> kept(shape.triangles.size());
  kept.resize(meshopt_simplify(kept.data(), shape.triangles.data(), shape.triangles.size(), points,
                               shape.points.size(), sizeof(glm::vec3), std::min(triangles * 3, kept.size()),
                               error / scale, 0, nullptr));
  // The library picks from the points that exist and creates none, so its indexes, though judged
  // on the moved copy, fit the real points.
  shape.triangles = std::move(kept);
  DropUnused(shape);
  // Comes last, since the normals depend on the large triangles that are left.
  MendNormals(shape);
}

void CutRing(Shape& shape, const Field& field, const glm::vec3& point, const glm::vec3& normal, float reach) {
  // Remembers the result for each edge under its sorted corners. Both triangles at an edge thus
  // share one new point, and no gap opens between them.
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> cuts;
  auto cut = [&](std::uint32_t a, std::uint32_t b) {
    if (a > b) std::swap(a, b);
    const float from = glm::dot(shape.points[a] - point, normal),
                to = glm::dot(shape.points[b] - point, normal);
    constexpr float kClose = 4;  // no slivers
    // An edge is left whole if it doesn't cross the plane, or if one end is less than 4 from it,
    // as that corner is near enough to serve for the bend.
    if (from * to >= 0 || std::abs(from) < kClose || std::abs(to) < kClose) return kNone;
    const auto [known, added] = cuts.try_emplace({a, b}, kNone);
    if (!added) return known->second;
    // The share of the way to the plane: distances of 6 and -10 give 6 / 16, or 0.375.
    glm::vec3 place = glm::mix(shape.points[a], shape.points[b], from / (from - to));
    // The entry keeps kNone, so the neighbouring triangle also leaves this edge whole.
    if (glm::distance(place, point) > reach) return kNone;
    place = MoveOnto(field, place, 4);
    known->second = static_cast<std::uint32_t>(shape.points.size());
    shape.points.push_back(place);
    shape.normals.push_back(glm::normalize(Slope(field, place)));
    return known->second;
  };

  std::vector<std::uint32_t> triangles;
  auto add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    triangles.insert(triangles.end(), {a, b, c});
  };
  for (std::size_t i = 0; i < shape.triangles.size(); i += 3) {
    std::array<std::uint32_t, 3> corner = {shape.triangles[i], shape.triangles[i + 1],
                                           shape.triangles[i + 2]};
    std::array<std::uint32_t, 3> middle;
    for (int k = 0; k < 3; ++k) middle[k] = cut(corner[k], corner[(k + 1) % 3]);
    // A plane separates at most one corner from the other two, so the count is never 3.
    const int count =
        static_cast<int>(std::count_if(middle.begin(), middle.end(), [](auto m) { return m != kNone; }));
    if (count == 0) {
      add(corner[0], corner[1], corner[2]);
      continue;
    }
    // Turned so that the first edge is cut, and with two cuts the last one is not.
    int turn = 0;
    while (middle[turn] == kNone || (count == 2 && middle[(turn + 2) % 3] != kNone)) ++turn;
    // If the first and the last edge are cut, turn ends at 2: the old last edge becomes ab, the
    // old first one bc, and the uncut one comes last.
    const std::uint32_t a = corner[turn], b = corner[(turn + 1) % 3], c = corner[(turn + 2) % 3];
    const std::uint32_t ab = middle[turn], bc = middle[(turn + 1) % 3];
    if (count == 1) {
      add(a, ab, c), add(ab, b, c);
    } else {
      // The cuts take off the corner b as one triangle. The four-sided rest is split from a to bc.
      add(ab, b, bc), add(a, ab, bc), add(a, bc, c);
    }
  }
  // Replaced only now, because the loop reads the old list while the cuts add points.
  shape.triangles = std::move(triangles);
}

// Cuts the surface off a little before the ring, copies the ring's points into the shape and fills
// the strip between with triangles. way should have length 1 and point out of the open end, and
// the ring needs at least two points.
void EndAt(Shape& shape, const Field& field, const Shape& ring, const glm::vec3& way) {
  constexpr float kStrip = 10, kReach = 60;
  const glm::vec3 middle = std::accumulate(ring.points.begin(), ring.points.end(), glm::vec3(0)) /
                           static_cast<float>(ring.points.size());
  // The cut goes first, so that the removal below, which takes whole triangles, leaves a fairly
  // even edge about 10 before the ring.
  CutRing(shape, field, middle - way * kStrip, way, kReach);
  shape.Remove([&](const glm::vec3& p) {
    const float along = glm::dot(p - middle, way);
    return along > -kStrip && glm::length(p - middle - way * along) < kReach;
  });

  // The way along the open end, and the ring's, both by their turn about the middle.
  const glm::vec3 side = glm::normalize(ring.points[0] + ring.points[1] - middle * 2.0f),
                  up = glm::cross(way, side);
  const auto turn = [&](const glm::vec3& p) {
    const float angle = std::atan2(glm::dot(p - middle, up), glm::dot(p - middle, side));
    // atan2 gives -pi to pi; lifting the negative half makes the angles run from 0 up to a full
    // turn, so they can be sorted.
    return angle < 0 ? angle + glm::two_pi<float>() : angle;
  };
  const auto less = [&](std::uint32_t a, std::uint32_t b) {
    return turn(shape.points[a]) < turn(shape.points[b]);
  };
  // Leads backwards along the open edge, since the new triangles must run along it against the old
  // ones. Openings further than kReach away are left out.
  std::map<std::uint32_t, std::uint32_t> next;
  for (const auto& [a, b] : Rims(shape))
    if (glm::distance(shape.points[a], middle) < kReach) next[b] = a;
  std::vector<std::uint32_t> end, last;
  // Follows the edge from point to point, so the opening near the ring must exist and form a
  // single closed loop; at() throws if the chain breaks.
  for (std::uint32_t at = next.begin()->first; end.size() < next.size(); at = next.at(at)) end.push_back(at);
  for (std::size_t i = 0; i < ring.points.size(); ++i) {
    last.push_back(static_cast<std::uint32_t>(shape.points.size()));
    // The ring's positions and normals are copied unchanged, so shapes ended at the same ring meet
    // there without a seam.
    shape.points.push_back(ring.points[i]), shape.normals.push_back(ring.normals[i]);
  }
  // The open edge is only rotated to its smallest angle, which keeps its points in connected
  // order. The ring's points can simply be sorted.
  std::ranges::rotate(end, std::ranges::min_element(end, less));
  std::ranges::sort(last, less);
  // The angle of the point after i. Past the last one the first comes again a full turn later: an
  // angle of 0.1 counts as about 6.38.
  const auto after = [&](const std::vector<std::uint32_t>& corners, std::size_t i) {
    return i + 1 < corners.size() ? turn(shape.points[corners[i + 1]])
                                  : turn(shape.points[corners[0]]) + glm::two_pi<float>();
  };
  // Each step moves on along one of the two loops and adds one triangle, so 8 points on the edge
  // and 6 on the ring give 14 triangles.
  for (std::size_t i = 0, k = 0; i < end.size() || k < last.size();) {
    const std::uint32_t a = end[i % end.size()], b = last[k % last.size()];
    // The loop whose next point comes sooner moves on, which keeps the triangles from growing long
    // and slanted. Once one loop is through, the other finishes alone.
    const bool isEnd = k == last.size() || (i < end.size() && after(end, i) < after(last, k));
    const std::uint32_t c = isEnd ? end[++i % end.size()] : last[++k % last.size()];
    shape.triangles.insert(shape.triangles.end(), {a, c, b});
  }
}

float Openness(const Field& field, const glm::vec3& point, const glm::vec3& normal, float step) {
  // The four shares are 0.5, 0.36, 0.26 and 0.19. Together they exceed 1, so a fully covered point
  // reaches 0 even before the last sample counts in full.
  float hidden = 0, share = 0.5f;
  for (int i = 1; i <= 4; ++i, share *= 0.72f) {
    const float way = step * static_cast<float>(i);
    // Over an open flat surface a true distance equals the way walked, and nothing is hidden. If
    // it is only half of that at each sample, about 0.65 is hidden and 0.35 remains. step must be
    // above zero, as way is a divisor.
    hidden += share * std::clamp((way - field(point + normal * way)) / way, 0.0f, 1.0f);
  }
  return std::clamp(1 - hidden, 0.0f, 1.0f);
}

}  // namespace art

#include "content/art/dolls/Atlas.h"

#include <algorithm>
#include <array>
#include <map>
#include <numeric>

namespace art {
namespace {

constexpr float kRim = 2.5f;  // pixels around each piece that carry on its colours
constexpr int kLightStep = 4;

constexpr std::array<glm::vec3, 6> kViews = {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 1, 0},
                                             {0, -1, 0},         {0, 0, 1},  {0, 0, -1}};

// As seen from outside along one of the six views.
glm::vec2 Flatten(const glm::vec3& p, int view) {
  switch (view / 2) {
    case 0:
      return {p.z, -p.y};
    case 1:
      return {p.x, p.z};
    default:
      return {p.x, -p.y};
  }
}

// What a piece already covers, seen flat. A fold that lies before or behind it needs a piece of its own.
class Footprint {
 public:
  // With room for all of the shape, from whichever side.
  explicit Footprint(const Shape& shape) {
    float reach = 0;
    for (const glm::vec3& p : shape.points)
      reach = std::max({reach, std::abs(p.x), std::abs(p.y), std::abs(p.z)});
    half_ = static_cast<int>(reach / kCell) + 2;
    cells_.resize(static_cast<std::size_t>(4 * half_ * half_));
  }

  bool Take(const std::array<glm::vec3, 3>& corners, int view, int piece) {
    taken_.clear();
    const float size = std::max({glm::distance(corners[0], corners[1]), glm::distance(corners[1], corners[2]),
                                 glm::distance(corners[2], corners[0])});
    const int steps = 2 + static_cast<int>(size / kCell);
    for (int i = 1; i < steps; ++i) {
      for (int j = 1; i + j < steps; ++j) {
        const glm::vec3 share(i, j, steps - i - j);
        const glm::vec3 p =
            (corners[0] * share.x + corners[1] * share.y + corners[2] * share.z) / static_cast<float>(steps);
        const glm::ivec2 flat = glm::ivec2(glm::floor(Flatten(p, view) / kCell)) + half_;
        Cell& cell = cells_[static_cast<std::size_t>(flat.y * 2 * half_ + flat.x)];
        const float depth = p[view / 2];
        if (cell.piece == piece && std::abs(cell.depth - depth) > kFold) return false;
        taken_.emplace_back(&cell, depth);
      }
    }
    for (const auto& [cell, depth] : taken_) {
      if (cell->piece != piece) *cell = {piece, depth};
    }
    return true;
  }

 private:
  static constexpr float kCell = 4, kFold = 12;
  struct Cell {
    int piece = -1;  // the last one that was here
    float depth = 0;
  };
  int half_;
  std::vector<Cell> cells_;
  std::vector<std::pair<Cell*, float>> taken_;  // by one triangle
};

// What lies between the pieces takes the colour of the nearest one in its row: seen from afar, pieces and
// gaps melt together.
void FillGaps(Picture& picture) {
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width;) {
      int end = x;
      while (end < picture.width && picture.At(end, y).a == 0) ++end;
      const int start = x;
      for (; x < end; ++x) {
        const bool fromLeft = start > 0 && (end == picture.width || x - start < end - x);
        if (fromLeft || end < picture.width)
          picture.At(x, y) = picture.At(fromLeft ? start - 1 : end, y);
        else
          picture.At(x, y) = y > 0 ? picture.At(x, y - 1) : Pixel{200, 200, 200, 255};
      }
      while (x < picture.width && picture.At(x, y).a != 0) ++x;
    }
  }
}

}  // namespace

Atlas::Atlas(const Shape& shape, int size) : size_(size) {
  CutPieces(shape);
  Pack();
  Trace();
}

void Atlas::CutPieces(const Shape& shape) {
  const int count = static_cast<int>(shape.Count());
  std::map<std::pair<std::uint32_t, std::uint32_t>, int> edges;
  for (int i = 0; i < count; ++i) {
    for (int k = 0; k < 3; ++k) edges[{shape.triangles[i * 3 + k], shape.triangles[i * 3 + (k + 1) % 3]}] = i;
  }
  auto neighbour = [&](int triangle, int side) {
    const auto found =
        edges.find({shape.triangles[triangle * 3 + (side + 1) % 3], shape.triangles[triangle * 3 + side]});
    return found == edges.end() ? -1 : found->second;
  };

  // Each triangle lies in the view that sees it best; single ones join their surroundings, if that shows them
  // too.
  std::vector<glm::vec3> normals;
  std::vector<int> views;
  for (int i = 0; i < count; ++i) {
    const glm::vec3 &a = shape.points[shape.triangles[i * 3]], &b = shape.points[shape.triangles[i * 3 + 1]],
                    &c = shape.points[shape.triangles[i * 3 + 2]];
    glm::vec3 normal = glm::cross(b - a, c - a);
    // A sliver may look anywhere; it belongs to the surface around it.
    const float longest = std::max({glm::distance(a, b), glm::distance(b, c), glm::distance(c, a)});
    if (glm::length(normal) < 1.5f * longest) {
      normal = glm::vec3(0);
      for (int k = 0; k < 3; ++k) normal += shape.normals[shape.triangles[i * 3 + k]];
    }
    normals.push_back(normal / std::max(glm::length(normal), 1e-9f));
    int best = 0;
    // Front and back are favoured, as prints lie there.
    auto fit = [&](int view) { return glm::dot(normals.back(), kViews[view]) * (view >= 4 ? 1.3f : 1.0f); };
    for (int view = 1; view < 6; ++view) {
      if (fit(view) > fit(best)) best = view;
    }
    views.push_back(best);
  }
  for (int pass = 0; pass < 4; ++pass) {
    for (int i = 0; i < count; ++i) {
      std::array<int, 6> votes{};
      for (int k = 0; k < 3; ++k) {
        if (const int next = neighbour(i, k); next >= 0) ++votes[views[next]];
      }
      for (int view = 0; view < 6; ++view) {
        if (votes[view] >= 2 && glm::dot(normals[i], kViews[view]) > 0.3f) views[i] = view;
      }
    }
  }

  std::vector<int> piece(count, -1), stack;
  int pieces = 0;
  Footprint footprint(shape);
  for (int i = 0; i < count; ++i) {
    if (piece[i] >= 0) continue;
    auto corners = [&](int triangle) {
      const std::uint32_t* corner = &shape.triangles[triangle * 3];
      return std::array{shape.points[corner[0]], shape.points[corner[1]], shape.points[corner[2]]};
    };
    footprint.Take(corners(i), views[i], pieces);
    piece[i] = pieces;
    stack.push_back(i);
    while (!stack.empty()) {
      const int at = stack.back();
      stack.pop_back();
      for (int k = 0; k < 3; ++k) {
        const int next = neighbour(at, k);
        if (next < 0 || piece[next] >= 0 || views[next] != views[at] ||
            !footprint.Take(corners(next), views[at], pieces))
          continue;
        piece[next] = pieces;
        stack.push_back(next);
      }
    }
    ++pieces;
  }

  std::map<std::pair<int, std::uint32_t>, std::uint32_t> corners;
  for (int i = 0; i < count; ++i) {
    for (int k = 0; k < 3; ++k) {
      const std::uint32_t corner = shape.triangles[i * 3 + k];
      const auto [known, added] =
          corners.try_emplace({piece[i], corner}, static_cast<std::uint32_t>(shape_.points.size()));
      if (added) {
        shape_.points.push_back(shape.points[corner]);
        shape_.normals.push_back(shape.normals[corner]);
        places_.push_back(Flatten(shape.points[corner], views[i]));
        pieces_.push_back(piece[i]);
        sources_.push_back(corner);
      }
      shape_.triangles.push_back(known->second);
    }
  }
}

void Atlas::Pack() {
  const int count = 1 + *std::max_element(pieces_.begin(), pieces_.end());
  std::vector<glm::vec2> low(count, glm::vec2(1e9f)), high(count, glm::vec2(-1e9f));
  for (std::size_t i = 0; i < places_.size(); ++i) {
    low[pieces_[i]] = glm::min(low[pieces_[i]], places_[i]);
    high[pieces_[i]] = glm::max(high[pieces_[i]], places_[i]);
  }
  std::vector<int> order(count);
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(),
                   [&](int a, int b) { return high[a].y - low[a].y > high[b].y - low[b].y; });

  // Tall pieces first. Each goes to the lowest free place along the skyline; the scale shrinks until all fit.
  std::vector<glm::vec2> at(count);
  const float side = static_cast<float>(size_);
  auto fits = [&](float scale) {
    std::vector<int> skyline(size_, 0);
    for (const int piece : order) {
      const glm::ivec2 need(glm::ceil((high[piece] - low[piece]) * scale + 2 * kRim + 1.0f));
      int best = -1, bestTop = size_ + 1;
      for (int x = 0; x + need.x <= size_; x += 2) {
        const int top = *std::max_element(skyline.begin() + x, skyline.begin() + x + need.x);
        if (top < bestTop) best = x, bestTop = top;
      }
      if (best < 0 || bestTop + need.y > size_) return false;
      std::fill(skyline.begin() + best, skyline.begin() + best + need.x, bestTop + need.y);
      at[piece] = glm::vec2(best, bestTop) + kRim + 0.5f;
    }
    return true;
  };
  float fitting = 0.02f, failing = 8;
  for (int i = 0; i < 12; ++i) {
    const float middle = std::sqrt(fitting * failing);
    (fits(middle) ? fitting : failing) = middle;
  }
  fits(fitting);
  scale_ = fitting;
  for (std::size_t i = 0; i < places_.size(); ++i)
    places_[i] = ((places_[i] - low[pieces_[i]]) * scale_ + at[pieces_[i]]) / side;
}

void Atlas::Trace() {
  texels_.resize(static_cast<std::size_t>(size_) * size_);
  for (std::size_t i = 0; i < shape_.triangles.size(); i += 3) {
    const std::uint32_t* corner = &shape_.triangles[i];
    std::array<glm::vec2, 3> at;
    for (int k = 0; k < 3; ++k) at[k] = places_[corner[k]] * static_cast<float>(size_);
    const glm::vec2 u = at[1] - at[0], v = at[2] - at[0];
    const float area = u.x * v.y - u.y * v.x;
    if (std::abs(area) < 1e-4f) continue;
    const glm::ivec2 first(
        glm::max(glm::floor(glm::min(at[0], glm::min(at[1], at[2])) - kRim), glm::vec2(0)));
    const glm::ivec2 last(
        glm::min(glm::ceil(glm::max(at[0], glm::max(at[1], at[2])) + kRim), glm::vec2(size_ - 1)));
    for (int y = first.y; y <= last.y; ++y) {
      for (int x = first.x; x <= last.x; ++x) {
        const glm::vec2 p = glm::vec2(x, y) + 0.5f, w = p - at[0];
        glm::vec3 share(0, (w.x * v.y - w.y * v.x) / area, (u.x * w.y - u.y * w.x) / area);
        share.x = 1 - share.y - share.z;
        float inside = 1e9f;
        for (int k = 0; k < 3; ++k) {
          const float height =
              std::abs(area) / std::max(glm::distance(at[(k + 1) % 3], at[(k + 2) % 3]), 1e-6f);
          inside = std::min(inside, share[k] * height);
        }
        Texel& texel = texels_[static_cast<std::size_t>(y) * size_ + x];
        if (inside < -kRim || inside <= texel.inside) continue;
        texel.inside = inside;
        texel.piece = pieces_[corner[0]];
        texel.source = sources_[corner[0]];
        texel.point = texel.normal = glm::vec3(0);
        for (int k = 0; k < 3; ++k) {
          texel.point += shape_.points[corner[k]] * share[k];
          texel.normal += shape_.normals[corner[k]] * share[k];
        }
        texel.normal = glm::normalize(texel.normal + glm::vec3(0, 1e-6f, 0));
      }
    }
  }
}

void Atlas::Light(const Field& field, float step) {
  const int side = size_ / kLightStep;
  struct Block {
    float light = 1;
    int piece = -1;
  };
  std::vector<Block> blocks(static_cast<std::size_t>(side) * side);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      const Texel* best = nullptr;
      for (int k = 0; k < kLightStep * kLightStep; ++k) {
        const Texel& texel = texels_[static_cast<std::size_t>(y * kLightStep + k / kLightStep) * size_ +
                                     x * kLightStep + k % kLightStep];
        if (texel.piece >= 0 && (!best || texel.inside > best->inside)) best = &texel;
      }
      if (best)
        blocks[static_cast<std::size_t>(y) * side + x] = {Openness(field, best->point, best->normal, step),
                                                          best->piece};
    }
  }
  light_.assign(texels_.size(), 1);
  for (int y = 0; y < size_; ++y) {
    for (int x = 0; x < size_; ++x) {
      const std::size_t at = static_cast<std::size_t>(y) * size_ + x;
      if (texels_[at].piece < 0) continue;
      // A wide even blur among blocks of the same piece hides the coarse grid.
      float sum = 0, weights = 0;
      const glm::vec2 centre = (glm::vec2(x, y) + 0.5f) / static_cast<float>(kLightStep) - 0.5f;
      for (int by = static_cast<int>(centre.y) - 1; by <= static_cast<int>(centre.y) + 2; ++by) {
        for (int bx = static_cast<int>(centre.x) - 1; bx <= static_cast<int>(centre.x) + 2; ++bx) {
          if (bx < 0 || by < 0 || bx >= side || by >= side) continue;
          const Block& block = blocks[static_cast<std::size_t>(by) * side + bx];
          const float weight = std::max(0.0f, 1.8f - glm::distance(centre, glm::vec2(bx, by)));
          if (block.piece == texels_[at].piece) sum += block.light * weight, weights += weight;
        }
      }
      if (weights > 0) light_[at] = sum / weights;
    }
  }
}

Picture Atlas::Paint(const std::function<Colour(const Spot&)>& colour) const {
  Picture picture(size_, size_);
  for (std::size_t i = 0; i < texels_.size(); ++i) {
    const Texel& texel = texels_[i];
    if (texel.piece < 0) continue;
    const float light = light_.empty() ? 1 : light_[i];
    const Spot spot{texel.point, texel.normal, 0.75f / scale_, light, texel.source};
    picture.pixels[i] = ToPixel(glm::vec4(colour(spot), 1));
  }
  FillGaps(picture);
  return picture;
}

}  // namespace art

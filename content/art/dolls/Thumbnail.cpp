/*
 * Draws textured triangles into a picture on the CPU, with parallel projection and sixteen samples
 * for each pixel. DrawLayer turns and scales the corners and hands triangles to Drawing, which
 * first notes only depth and nearest face for solid ones. Paint later colours those samples, and
 * Finish averages them into pixels with alpha. Clear layers blend straight into the colours, so
 * Paint has to run before them, and solid layers must come first. Faces only point to their Layer,
 * which has to live until Finish returns.
 */
#include "content/art/dolls/Thumbnail.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <limits>

#include "content/art/dolls/Paint.h"

namespace art {
namespace {

// Must stay even: Paint walks the samples in blocks of two by two and reads the row below without
// a check.
constexpr int kFine = 4;          // rows and columns drawn for each pixel
constexpr float kMargin = 15.6f;  // pixels, for the shadow too

struct Corner {
  // Place is in samples, not pixels, and its depth has the same scale; a greater depth is nearer.
  glm::vec3 place, normal;  // across, down, towards the viewer
  glm::vec2 uv;
};

glm::vec4 At(const Picture& texture, const glm::vec2& uv) {
  const glm::vec2 size(texture.width, texture.height);
  // Texel centres lie at halves: in a texture 4 wide, 0.5 becomes 0.5 * 4 - 0.5 = 1.5, halfway
  // between texels 1 and 2. The clamp repeats the border texels outside.
  const glm::vec2 at = glm::clamp(uv * size - 0.5f, glm::vec2(0), size - 1.001f);
  const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
  auto pixel = [&](int i, int j) {
    const Pixel& p = texture.At(std::min(x + i, texture.width - 1), std::min(y + j, texture.height - 1));
    return glm::vec4(p.r, p.g, p.b, p.a);
  };
  const glm::vec2 share = at - glm::floor(at);
  return glm::mix(glm::mix(pixel(0, 0), pixel(1, 0), share.x), glm::mix(pixel(0, 1), pixel(1, 1), share.x),
                  share.y) /
         255.0f;
}

// The same light as in the game, where it comes over the camera's shoulder.
Colour Lit(const Colour& colour, const glm::vec3& normal) {
  const glm::vec3 light = glm::normalize(glm::vec3(-0.42f, 0.62f, 0.66f));
  const float share = Ramp(0.12f, 0.80f, 0.5f + 0.5f * glm::dot(normal, light));
  // The rim grows with the cube of the slant: nothing where the normal faces the viewer, 0.0275 at
  // z = 0.5 and the full 0.22 at z = 0. The sum may pass 1; Finish cuts it off.
  const float aside = 1 - std::clamp(normal.z, 0.0f, 1.0f), rim = 0.22f * aside * aside * aside;
  return colour * glm::mix(Colour(0.70f, 0.62f, 0.74f), Colour(1.07f, 1.045f, 1.02f), share) + rim;
}

struct Face {
  Face(const Layer& layer, const std::array<Corner, 3>& corners) : layer(&layer), corners(corners) {
    const glm::vec2 start(corners[0].place), b = glm::vec2(corners[1].place) - start,
                                             c = glm::vec2(corners[2].place) - start;
    // Twice the area, with a sign that tells which side is seen. With b = (4, 0) and c = (0, 2) it
    // is 8, second is (0.25, 0) and third (0, 0.5). A flat triangle divides by zero here, so Draw
    // drops it before it uses these.
    area = b.x * c.y - b.y * c.x;
    second = glm::vec2(c.y, -c.x) / area, third = glm::vec2(-b.y, b.x) / area;
    // The three add up to 0, so the shares still add up to 1 after a step.
    across = {-second.x - third.x, second.x, third.x};
  }

  // How much each corner counts at a place. Outside, one share is negative.
  glm::vec3 Shares(const glm::vec2& place) const {
    const glm::vec2 p = place - glm::vec2(corners[0].place);
    const float s = glm::dot(p, second), t = glm::dot(p, third);
    return {1 - s - t, s, t};
  }
  // Most clear layers show a lip or a lid, and nothing elsewhere.
  bool IsEmpty() const {
    const Picture& texture = *layer->texture;
    const glm::vec2 size(texture.width, texture.height);
    // One texel more on each side, as At mixes neighbours. The box is larger than the triangle, so
    // the answer may be no for a clear triangle beside paint, but never yes for one that shows
    // something.
    const glm::vec2 low = glm::min(corners[0].uv, glm::min(corners[1].uv, corners[2].uv)) * size - 1.0f,
                    high = glm::max(corners[0].uv, glm::max(corners[1].uv, corners[2].uv)) * size + 1.0f;
    const glm::ivec2 from(glm::clamp(low, glm::vec2(0), size - 1.0f)),
        to(glm::clamp(high, glm::vec2(0), size - 1.0f));
    for (int y = from.y; y <= to.y; ++y)
      for (int x = from.x; x <= to.x; ++x)
        if (texture.At(x, y).a > 0) return false;
    return true;
  }
  glm::vec4 Texel(const glm::vec3& shares) const {
    // Plain shares are exact here, since a parallel projection needs no correction for depth.
    glm::vec4 texel =
        At(*layer->texture, shares.x * corners[0].uv + shares.y * corners[1].uv + shares.z * corners[2].uv);
    // The tint comes after the mixing of texels and leaves alpha as it was.
    if (layer->tint) texel = glm::vec4(layer->tint(Colour(texel)), texel.a);
    return texel;
  }
  Colour Seen(const glm::vec2& place) const {
    const glm::vec3 shares = Shares(place);
    const Colour colour(Texel(shares));
    // Rows run down, so what faces the viewer turns the other way.
    if (area > 0) return InnerSide(colour);
    // A mix of unit normals is shorter than 1, which would dim the middle of a face.
    return Lit(colour, glm::normalize(shares.x * corners[0].normal + shares.y * corners[1].normal +
                                      shares.z * corners[2].normal));
  }

  const Layer* layer;
  std::array<Corner, 3> corners;
  float area;
  glm::vec2 second, third;  // ways in which the shares of these corners grow
  glm::vec3 across;         // how the shares grow from one sample to the next in a row
};

class Drawing {
 public:
  // The depths start far behind everything. Finish takes a sample that still has this value as
  // uncovered.
  explicit Drawing(const glm::ivec2& size)
      : size_(size),
        fine_(size * kFine),
        colours_(static_cast<std::size_t>(fine_.x) * fine_.y),
        depths_(colours_.size(), -1e9f),
        nearest_(colours_.size(), kNone) {}

  const glm::ivec2& Fine() const { return fine_; }

  void Draw(const Face& face) {
    // The test for area comes first, as IsEmpty walks over texels.
    if (std::abs(face.area) < 1e-6f || (face.layer->isClear && face.IsEmpty())) return;
    auto bounds = [&](int axis) {
      const auto [low, high] = std::minmax(
          {face.corners[0].place[axis], face.corners[1].place[axis], face.corners[2].place[axis]});
      // A sample counts if its centre, at i + 0.5, lies inside: from 2.3 to 5.6 these are samples
      // 2 to 5. The clipping to the picture keeps all later indices in range.
      return std::pair(std::max(0, static_cast<int>(std::ceil(low - 0.5f))),
                       std::min(fine_[axis] - 1, static_cast<int>(std::floor(high - 0.5f))));
    };
    const auto [left, right] = bounds(0);
    const auto [top, bottom] = bounds(1);
    const glm::vec3 depths(face.corners[0].place.z, face.corners[1].place.z, face.corners[2].place.z);
    const float step = glm::dot(depths, face.across);
    for (int y = top; y <= bottom; ++y) {
      const glm::vec3 shares = face.Shares(glm::vec2(left, y) + 0.5f);
      float low = 0, high = static_cast<float>(right - left);
      for (int k = 0; k < 3; ++k) {
        // Where share k passes zero, in steps from the left: with a share of -0.5 that grows by
        // 0.25, the row begins at step 2. If it doesn't grow, the edge is level and the quotient
        // goes unused; top and bottom already bound that side.
        const float edge = -shares[k] / face.across[k];
        if (face.across[k] > 0) low = std::max(low, edge);
        if (face.across[k] < 0) high = std::min(high, edge);
      }
      const float first = glm::dot(depths, shares);
      const std::size_t row = static_cast<std::size_t>(y) * fine_.x + left;
      for (float x = std::ceil(low); x <= high; ++x) {
        const float depth = first + x * step;
        const std::size_t at = row + static_cast<std::size_t>(x);
        // At equal depth the earlier face stays.
        if (depth <= depths_[at]) continue;
        if (face.layer->isClear) {  // painted on what lies below, and as bright as it is
          const glm::vec4 texel = face.Texel(shares + x * face.across);
          // Leaves the depth alone, so clear layers don't hide one another, and where no solid
          // face lies below, Finish still skips the sample.
          colours_[at] = glm::mix(colours_[at], Colour(texel), texel.a);
        } else {
          depths_[at] = depth;
          // The index that the face gets when it is added after the loop.
          nearest_[at] = static_cast<std::uint32_t>(faces_.size());
        }
      }
    }
    if (!face.layer->isClear) faces_.push_back(face);
  }

  // Most of what is drawn lies behind something else: only what is left at last gets its colour. Four samples
  // of one face share it, as colours change less than edges.
  void Paint() {
    for (int y = 0; y < fine_.y; y += 2) {
      for (int x = 0; x < fine_.x; x += 2) {
        const std::size_t first = static_cast<std::size_t>(y) * fine_.x + x, below = first + fine_.x;
        const std::array<std::size_t, 4> block = {first, first + 1, below, below + 1};
        const std::uint32_t face = nearest_[first];
        if (std::ranges::all_of(block, [&](std::size_t at) { return nearest_[at] == face; })) {
          if (face == kNone) continue;
          // The point where the four samples meet, in the middle of the block.
          const Colour colour = faces_[face].Seen({x + 1, y + 1});
          for (const std::size_t at : block) colours_[at] = colour;
        } else {
          for (std::size_t i = 0; i < block.size(); ++i) {
            if (nearest_[block[i]] != kNone)
              colours_[block[i]] = faces_[nearest_[block[i]]].Seen(glm::vec2(x + i % 2, y + i / 2) + 0.5f);
          }
        }
      }
    }
    // Without this a second call would paint over the clear layers. The depths stay, so that later
    // layers are still hidden by what is nearer.
    std::ranges::fill(nearest_, kNone);
    faces_.clear();
  }

  // The picture at its own size, on a soft shadow that keeps light cloth apart from a light ground.
  Picture Finish(float shadow) {
    Paint();
    std::vector<float> covers(static_cast<std::size_t>(size_.x) * size_.y);
    std::vector<Colour> means(covers.size());
    for (int y = 0; y < fine_.y; ++y) {
      for (int x = 0; x < fine_.x; ++x) {
        const std::size_t from = static_cast<std::size_t>(y) * fine_.x + x;
        if (depths_[from] < -1e8f) continue;
        const std::size_t to = static_cast<std::size_t>(y / kFine) * size_.x + x / kFine;
        // Cut to 1 before the sum, or one overbright sample would outweigh the others at an edge.
        covers[to] += 1, means[to] += glm::min(colours_[from], Colour(1));
      }
    }
    Picture picture(size_.x, size_.y);
    for (std::size_t i = 0; i < covers.size(); ++i) {
      const float cover = covers[i] / (kFine * kFine);
      const int x = static_cast<int>(i) % size_.x, y = static_cast<int>(i) / size_.x;
      // The shadow fills only what the model leaves free. With 4 of 16 samples covered and a blur
      // of 0.5, shade is 0.34 * 0.5 * 0.75 = 0.1275 and alpha 0.3775.
      const float shade = shadow > 0 && cover < 1 ? shadow * Shadow(covers, x, y) * (1 - cover) : 0;
      // Divided by the covered samples, not by 16, so that edges don't darken; alpha carries the
      // cover.
      const Colour colour = covers[i] > 0 ? means[i] / covers[i] : Colour(0);
      const float alpha = cover + shade;
      // The colours are weighted by their parts of alpha, as the picture's alpha isn't multiplied
      // in. At alpha 0 that would divide by zero.
      const Colour mixed = alpha > 0 ? (colour * cover + Hex(0x2D2A5C) * shade) / alpha : Hex(0x2D2A5C);
      picture.pixels[i] = ToPixel(glm::vec4(mixed, alpha));
    }
    return picture;
  }

 private:
  // How much a place in the middle of a square takes from each of its pixels.
  struct Blur {
    static constexpr int kReach = 5;

    Blur() {
      for (int j = -kReach; j <= kReach; ++j) {
        for (int i = -kReach; i <= kReach; ++i) {
          const float away = std::hypot(static_cast<float>(i), static_cast<float>(j));
          // A cone: 1 in the middle, 1/6 at a distance of 5, and 0 from 6 on, so the corners of
          // the square add nothing.
          const float weight = std::max(0.0f, 1 - away / (kReach + 1));
          weights[j + kReach][i + kReach] = weight;
          sum += weight;
        }
      }
    }

    float weights[2 * kReach + 1][2 * kReach + 1];
    float sum = 0;
  };

  float Shadow(const std::vector<float>& covers, int x, int y) const {
    static const Blur blur;
    constexpr int kReach = Blur::kReach, kDrop = 4;
    float sum = 0;
    // The shadow falls kDrop pixels down, so a pixel looks that far up. The limits keep y + j -
    // kDrop within the picture: at y = 0, j begins at 4, which is row 0.
    for (int j = std::max(-kReach, kDrop - y); j <= std::min(kReach, size_.y - 1 + kDrop - y); ++j) {
      const float* const row = &covers[static_cast<std::size_t>(y + j - kDrop) * size_.x];
      for (int i = std::max(-kReach, -x); i <= std::min(kReach, size_.x - 1 - x); ++i)
        sum += blur.weights[j + kReach][i + kReach] * row[x + i] / (kFine * kFine);
    }
    // The full sum serves at the borders too, so what lies outside counts as uncovered.
    return sum / blur.sum;
  }

  static constexpr std::uint32_t kNone = std::numeric_limits<std::uint32_t>::max();

  glm::ivec2 size_, fine_;  // in pixels, and in samples
  std::vector<Colour> colours_;
  std::vector<float> depths_;
  std::vector<std::uint32_t> nearest_;  // of the faces that have no colour yet
  std::vector<Face> faces_;
};

glm::quat Turn(const View& view) {
  // The right factor acts first: the model turns about its own upright axis, and then its top tips
  // towards the viewer.
  return glm::angleAxis(glm::radians(view.rise), glm::vec3(1, 0, 0)) *
         glm::angleAxis(glm::radians(-view.turn), glm::vec3(0, 1, 0));
}

void DrawLayer(Drawing& drawing, const Layer& layer, const glm::quat& turn, const glm::vec3& middle,
               float scale) {
  // Clear texels mix with the colours below, which solid faces don't have until now.
  if (layer.isClear) drawing.Paint();
  const glm::vec2 centre = glm::vec2(drawing.Fine()) / 2.0f;
  for (const Glb::Part& part : *layer.parts) {
    for (std::size_t i = 0; i < part.triangles.size(); i += 3) {
      std::array<Corner, 3> corners;
      for (std::size_t k = 0; k < 3; ++k) {
        const Glb::Vertex& vertex = part.vertices[part.triangles[i + k]];
        // The middle is taken off after the turn, so callers must pass it already turned.
        const glm::vec3 place = (turn * vertex.position - middle) * scale;
        corners[k] = {{centre.x + place.x, centre.y - place.y, place.z}, turn * vertex.normal, vertex.uv1};
      }
      drawing.Draw({layer, corners});
    }
  }
}

}  // namespace

Picture DrawThumbnail(const std::vector<Glb::Part>& parts, const Picture& texture, const View& view) {
  const glm::quat turn = Turn(view);
  glm::vec3 low(std::numeric_limits<float>::max()), high = -low;
  for (const Glb::Part& part : parts) {
    for (const std::uint32_t corner : part.triangles) {
      const glm::vec3 place = turn * part.vertices[corner].position;
      // Measured after the turn, and only at corners that triangles use, so that stray vertices
      // don't shift the frame.
      low = glm::min(low, place), high = glm::max(high, place);
    }
  }
  Drawing drawing({kThumbnail, kThumbnail});
  const float size = std::max(high.x - low.x, high.y - low.y);
  const Layer layer{&parts, &texture};
  // The longer side fills 224 - 31.2 = 192.8 pixels, or 771.2 samples: a model 200 units high gets
  // 3.856 samples for each unit.
  DrawLayer(drawing, layer, turn, (low + high) / 2.0f, (kThumbnail - 2 * kMargin) * kFine / size);
  return drawing.Finish(0.34f);
}

Picture DrawScene(const std::vector<Layer>& layers, const View& view, const glm::vec3& middle, float across,
                  const glm::ivec2& size) {
  const glm::quat turn = Turn(view);
  Drawing drawing(size);
  // For 300 by 200 pixels and 100 units across, this is 1200 / 100 = 12 samples, or 3 pixels, for
  // each unit.
  const float scale = static_cast<float>(std::max(size.x, size.y) * kFine) / across;
  for (const Layer& layer : layers) DrawLayer(drawing, layer, turn, turn * middle, scale);
  return drawing.Finish(0);
}

}  // namespace art

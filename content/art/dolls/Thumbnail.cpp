#include "content/art/dolls/Thumbnail.h"

#include <array>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <limits>

#include "content/art/dolls/Paint.h"

namespace art {
namespace {

constexpr int kFine = 4;          // rows and columns drawn for each pixel
constexpr float kMargin = 15.6f;  // pixels, for the shadow too

struct Corner {
  glm::vec3 place, normal;  // across, down, towards the viewer
  glm::vec2 uv;
};

glm::vec4 At(const Picture& texture, const glm::vec2& uv) {
  const glm::vec2 size(texture.width, texture.height);
  const glm::vec2 at = glm::clamp(uv * size - 0.5f, glm::vec2(0), size - 1.001f);
  const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
  auto pixel = [&](int i, int j) {
    const Pixel& p = texture.At(std::min(x + i, texture.width - 1), std::min(y + j, texture.height - 1));
    return glm::vec4(p.r, p.g, p.b, p.a) / 255.0f;
  };
  const glm::vec2 share = at - glm::floor(at);
  return glm::mix(glm::mix(pixel(0, 0), pixel(1, 0), share.x), glm::mix(pixel(0, 1), pixel(1, 1), share.x),
                  share.y);
}

// The same light as in the game, where it comes over the camera's shoulder.
Colour Lit(const Colour& colour, const glm::vec3& normal) {
  const glm::vec3 light = glm::normalize(glm::vec3(-0.42f, 0.62f, 0.66f));
  const float share = Ramp(0.12f, 0.80f, 0.5f + 0.5f * glm::dot(normal, light));
  const float rim = 0.22f * std::pow(1 - std::clamp(normal.z, 0.0f, 1.0f), 3.0f);
  return colour * glm::mix(Colour(0.70f, 0.62f, 0.74f), Colour(1.07f, 1.045f, 1.02f), share) + rim;
}

class Drawing {
 public:
  explicit Drawing(int pixels)
      : pixels_(pixels),
        across_(pixels * kFine),
        colours_(static_cast<std::size_t>(across_) * across_),
        depths_(colours_.size(), -1e9f) {}

  int Across() const { return across_; }

  void Draw(const Layer& layer, const std::array<Corner, 3>& corners) {
    const glm::vec2 a(corners[0].place), b = glm::vec2(corners[1].place) - a,
                                         c = glm::vec2(corners[2].place) - a;
    const float area = b.x * c.y - b.y * c.x;
    if (std::abs(area) < 1e-6f) return;
    const bool isInside = area > 0;  // rows run down, so what faces the viewer turns the other way
    auto bounds = [&](int axis) {
      const auto [low, high] =
          std::minmax({corners[0].place[axis], corners[1].place[axis], corners[2].place[axis]});
      return std::pair(std::max(0, static_cast<int>(std::ceil(low - 0.5f))),
                       std::min(across_ - 1, static_cast<int>(std::floor(high - 0.5f))));
    };
    const auto [left, right] = bounds(0);
    const auto [top, bottom] = bounds(1);
    for (int y = top; y <= bottom; ++y) {
      for (int x = left; x <= right; ++x) {
        const glm::vec2 p = glm::vec2(x, y) + 0.5f - a;
        const float s = (p.x * c.y - p.y * c.x) / area, t = (b.x * p.y - b.y * p.x) / area;
        if (s < 0 || t < 0 || s + t > 1) continue;
        const float first = 1 - s - t;
        const float depth = first * corners[0].place.z + s * corners[1].place.z + t * corners[2].place.z;
        const std::size_t at = static_cast<std::size_t>(y) * across_ + x;
        if (depth <= depths_[at]) continue;
        const glm::vec4 texel =
            At(*layer.texture, first * corners[0].uv + s * corners[1].uv + t * corners[2].uv);
        const Colour colour = layer.tint ? layer.tint(Colour(texel)) : Colour(texel);
        if (layer.isClear) {  // painted on what lies below, and as bright as it is
          colours_[at] = glm::mix(colours_[at], colour, texel.a);
          continue;
        }
        depths_[at] = depth;
        const glm::vec3 normal =
            glm::normalize(first * corners[0].normal + s * corners[1].normal + t * corners[2].normal);
        colours_[at] = isInside ? InnerSide(colour) : Lit(colour, normal);
      }
    }
  }

  // The picture at its own size, on a soft shadow that keeps light cloth apart from a light ground.
  Picture Finish(float shadow) const {
    std::vector<float> covers(static_cast<std::size_t>(pixels_) * pixels_);
    std::vector<Colour> means(covers.size());
    for (int y = 0; y < across_; ++y) {
      for (int x = 0; x < across_; ++x) {
        const std::size_t from = static_cast<std::size_t>(y) * across_ + x;
        if (depths_[from] < -1e8f) continue;
        const std::size_t to = static_cast<std::size_t>(y / kFine) * pixels_ + x / kFine;
        covers[to] += 1, means[to] += glm::min(colours_[from], Colour(1));
      }
    }
    Picture picture(pixels_, pixels_);
    for (std::size_t i = 0; i < covers.size(); ++i) {
      const float cover = covers[i] / (kFine * kFine);
      const int x = static_cast<int>(i) % pixels_, y = static_cast<int>(i) / pixels_;
      const float shade = shadow > 0 ? shadow * Shadow(covers, x, y) * (1 - cover) : 0;
      const Colour colour = covers[i] > 0 ? means[i] / covers[i] : Colour(0);
      const float alpha = cover + shade;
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
    for (int j = std::max(-kReach, kDrop - y); j <= std::min(kReach, pixels_ - 1 + kDrop - y); ++j) {
      const float* const row = &covers[static_cast<std::size_t>(y + j - kDrop) * pixels_];
      for (int i = std::max(-kReach, -x); i <= std::min(kReach, pixels_ - 1 - x); ++i)
        sum += blur.weights[j + kReach][i + kReach] * row[x + i] / (kFine * kFine);
    }
    return sum / blur.sum;
  }

  int pixels_, across_;
  std::vector<Colour> colours_;
  std::vector<float> depths_;
};

glm::quat Turn(const View& view) {
  return glm::angleAxis(glm::radians(view.rise), glm::vec3(1, 0, 0)) *
         glm::angleAxis(glm::radians(-view.turn), glm::vec3(0, 1, 0));
}

void DrawLayer(Drawing& drawing, const Layer& layer, const glm::quat& turn, const glm::vec3& middle,
               float scale) {
  const float half = static_cast<float>(drawing.Across()) / 2;
  for (const Glb::Part& part : *layer.parts) {
    for (std::size_t i = 0; i < part.triangles.size(); i += 3) {
      std::array<Corner, 3> corners;
      for (std::size_t k = 0; k < 3; ++k) {
        const Glb::Vertex& vertex = part.vertices[part.triangles[i + k]];
        const glm::vec3 place = (turn * vertex.position - middle) * scale;
        corners[k] = {{half + place.x, half - place.y, place.z}, turn * vertex.normal, vertex.uv1};
      }
      drawing.Draw(layer, corners);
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
      low = glm::min(low, place), high = glm::max(high, place);
    }
  }
  Drawing drawing(kThumbnail);
  const float size = std::max(high.x - low.x, high.y - low.y);
  DrawLayer(drawing, {&parts, &texture}, turn, (low + high) / 2.0f,
            (static_cast<float>(drawing.Across()) - 2 * kMargin * kFine) / size);
  return drawing.Finish(0.34f);
}

Picture DrawScene(const std::vector<Layer>& layers, const View& view, const glm::vec3& middle, float across,
                  int pixels) {
  const glm::quat turn = Turn(view);
  Drawing drawing(pixels);
  for (const Layer& layer : layers)
    DrawLayer(drawing, layer, turn, turn * middle, static_cast<float>(drawing.Across()) / across);
  return drawing.Finish(0);
}

}  // namespace art

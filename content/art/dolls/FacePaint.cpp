/*
 * Lays dabs of colour over one another on a grid of pixels and turns the result into a picture.
 * PaintLayer builds its grid from the places a doll's texture shows, DrawSticker from an even
 * spacing that it fits to the paint after a rough first pass. Both hand the grid to LayDabs, which
 * reaches the pixels near a dab through Visit. Shapes and tints get lengths on the face in either
 * case, so a dab needs no knowledge of the picture's size.
 */
#include "content/art/dolls/FacePaint.h"

#include <algorithm>
#include <limits>

namespace art {
namespace {

constexpr int kLayer = 512;

// The way over the skin, from the middle of the face: a cheek turns away from who looks from the front.
glm::vec2 Wrap(const glm::vec2& place) {
  // The arc over a ball of this radius: a place 100 from the middle becomes about 107. The limit
  // of 0.98 keeps asin in its range and stops the arc at about 226; under a length of 1 the place
  // stays as it is, which also avoids dividing by zero.
  constexpr float kRadius = 165;
  const float far = glm::length(place);
  return place * (far < 1 ? 1 : kRadius * std::asin(std::min(far / kRadius, 0.98f)) / far);
}

// Pixels in rows and columns, each at its place on the face.
struct Grid {
  std::vector<float> xs, ys;
  float edge;  // half a pixel and a little
  // False for stickers, where even a dab that wraps is drawn flat.
  bool isOnFace;
};

using Work = std::function<void(std::size_t pixel, const glm::vec2& fromMiddle)>;
// The reach is tested as a square in flat lengths, before any wrapping, and whole rows are skipped
// first. Middle and place must be wrapped alike, or the dab would slide away from its middle.
void Visit(const Grid& grid, const Dab& dab, float reach, const Work& work) {
  const glm::vec2 middle = grid.isOnFace && dab.wraps ? Wrap(dab.middle) : dab.middle;
  for (std::size_t y = 0; y < grid.ys.size(); ++y) {
    if (std::abs(grid.ys[y] - dab.middle.y) > reach) continue;
    for (std::size_t x = 0; x < grid.xs.size(); ++x) {
      if (std::abs(grid.xs[x] - dab.middle.x) > reach) continue;
      const glm::vec2 place(grid.xs[x], grid.ys[y]);
      work(y * grid.xs.size() + x, (grid.isOnFace && dab.wraps ? Wrap(place) : place) - middle);
    }
  }
}

// Colours not multiplied by opacity.
std::vector<glm::vec4> LayDabs(const FacePaint& paint, const Grid& grid) {
  std::vector<glm::vec4> pixels(grid.xs.size() * grid.ys.size(), glm::vec4(1, 1, 1, 0));
  for (const Dab& dab : paint) {
    Visit(grid, dab, dab.reach, [&](std::size_t at, const glm::vec2& p) {
      // The limits are swapped so that cover is 1 inside and 0 outside, with one half on the
      // outline. An edge narrower than the grid's is widened to it, to keep it from looking
      // jagged.
      const float cover = Ramp(1, -1, dab.shape(p) / std::max(dab.soft, grid.edge));
      if (cover <= 0) return;
      const glm::vec4 tint = dab.tint(p);
      glm::vec4& pixel = pixels[at];
      // With a tint of opacity 0.5 on a pixel of 0.5, alpha is 0.75 and the new colour counts for
      // two thirds. Dividing by alpha keeps the colour free of opacity for the next dab.
      const float over = tint.a * cover, alpha = over + pixel.a * (1 - over);
      pixel = {(glm::vec3(tint) * over + glm::vec3(pixel) * pixel.a * (1 - over)) / alpha, alpha};
    });
  }
  return pixels;
}

}  // namespace

Canvas::Tint Plain(std::uint32_t colour, float opacity) {
  return [=](const glm::vec2&) { return glm::vec4(Hex(colour), opacity); };
}

glm::vec2 Strewn(const glm::vec2& radii, int index, float share) {
  const float turn = static_cast<float>(index) * 2.39996f;  // the golden angle
  return radii * std::sqrt(share) * glm::vec2(std::cos(turn), std::sin(turn));
}

Picture PaintLayer(const FacePaint& paint, const Body& body, Layout layout) {
  // Dabs count from between the eyes but FacePlace from the head's centre, so this height is taken
  // off each row.
  const float eyes = body.Joint("L Eye").y - body.headCentre.y;
  Grid grid = {{}, {}, layout == Layout::Boy ? 0.85f : 0.7f, true};
  for (int i = 0; i < kLayer; ++i) {
    // One walk along the diagonal gives columns and rows together. This needs a layout in which x
    // depends on u alone and y on v alone.
    const glm::vec2 place = FacePlace(layout, glm::vec2((static_cast<float>(i) + 0.5f) / kLayer));
    grid.xs.push_back(place.x), grid.ys.push_back(place.y - eyes);
  }
  Picture picture(kLayer, kLayer);
  std::ranges::transform(LayDabs(paint, grid), picture.pixels.begin(), ToPixel);
  return picture;
}

Picture DrawSticker(const FacePaint& paint, int width, int height) {
  constexpr float kRim = 5, kMargin = 2;  // pixels
  // What is covered, measured roughly.
  Grid rough = {{}, {}, 0.5f, false};
  for (int i = -160; i <= 160; ++i) rough.xs.push_back(static_cast<float>(i));
  rough.ys = rough.xs;
  const std::vector<glm::vec4> covered = LayDabs(paint, rough);
  // Starts inside out, so that the first covered point sets both corners. The paint must cover at
  // least one point of the rough grid by more than half.
  glm::vec2 low(std::numeric_limits<float>::max()), high = -low;
  for (std::size_t i = 0; i < covered.size(); ++i) {
    const glm::vec2 p(rough.xs[i % rough.xs.size()], rough.ys[i / rough.xs.size()]);
    if (covered[i].a > 0.5f) low = glm::min(low, p), high = glm::max(high, p);
  }

  const glm::vec2 size(width, height), room = size - 2 * (kRim + kMargin), middle = (low + high) / 2.0f;
  // The tighter direction decides: paint 57 wide and 38 high in a room of 114 by 114 pixels gives
  // 0.5, so the height does not fill its room.
  const float unit = std::max((high.x - low.x) / room.x, (high.y - low.y) / room.y);  // of a pixel
  Grid grid = {{}, {}, 0.6f * unit, false};
  for (int x = 0; x < width; ++x)
    grid.xs.push_back(middle.x + (static_cast<float>(x) + 0.5f - size.x / 2) * unit);
  for (int y = 0; y < height; ++y)
    grid.ys.push_back(middle.y + (size.y / 2 - static_cast<float>(y) - 0.5f) * unit);
  std::vector<float> rim(static_cast<std::size_t>(width) * height);
  for (const Dab& dab : paint) {
    // The reach grows by ten pixels, since the rim lies outside the dab. It is solid up to 4.5
    // pixels from the outline and gone at 5.5; the maximum joins the rims of all dabs into one.
    Visit(grid, dab, dab.reach + 2 * kRim * unit, [&](std::size_t at, const glm::vec2& p) {
      rim[at] = std::max(rim[at], std::clamp(kRim + 0.5f - dab.shape(p) / unit, 0.0f, 1.0f));
    });
  }
  const std::vector<glm::vec4> pixels = LayDabs(paint, grid);
  Picture picture(width, height);
  for (std::size_t i = 0; i < pixels.size(); ++i) {
    // Paint that lets light through shows the white rim below it, not the background.
    const Colour colour = glm::mix(Colour(1), Colour(pixels[i]), pixels[i].a);
    picture.pixels[i] = ToPixel(glm::vec4(colour, std::max(rim[i], pixels[i].a)));
  }
  return picture;
}

}  // namespace art

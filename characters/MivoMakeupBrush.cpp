/*
 * Fills masks, brushes and patterns with pixels and keeps brush sizes in range. A mask keeps only
 * the alphas of its texture, a pattern the full colours, and a missing texture becomes one opaque
 * white pixel.
 */
#include "characters/MivoMakeupBrush.h"

#include <algorithm>

namespace Tamsel {

// The height follows from the count: 12 alphas of width 4 make 3 rows. A width of 0 gives height 0
// instead of a division by zero.
MivoMakeupMask::MivoMakeupMask(std::vector<std::uint8_t> alphas, int width)
    : width_(width),
      height_(width > 0 ? static_cast<int>(alphas.size()) / width : 0),
      alphas_(std::move(alphas)) {}

void MivoMakeupMask::SetMask(const std::shared_ptr<Texture>& texture) {
  width_ = texture ? texture->Width() : 1;
  height_ = texture ? texture->Height() : 1;
  const auto pixels = texture ? texture->Pixels() : std::vector<Colour32>{{255, 255, 255, 255}};
  alphas_.resize(pixels.size());
  std::ranges::transform(pixels, alphas_.begin(), &Colour32::a);
}

MivoMakeupBrush::MivoMakeupBrush(MivoMakeupMask shape)
    : MivoMakeupBrush(shape, Vector2(shape.MaskWidth(), shape.MaskHeight())) {}

MivoMakeupBrush::MivoMakeupBrush(MivoMakeupMask shape, Vector2 size, Colour32 mixColor,
                                 std::optional<Vector2> maxSpacing)
    : MivoMakeupMask(std::move(shape)), MixColor(mixColor) {
  // The size comes first, as the spacing is clamped against it.
  SetSize(size);
  SetPointMaxSpacing(maxSpacing.value_or(size * 0.5f));
}

void MivoMakeupBrush::SetSize(Vector2 size) {
  size_ = glm::max(size, Vector2(1));
  // Fits the old spacing to the new size: a brush shrunk from 64 to 16 brings a spacing of 32 down
  // to 16.
  SetPointMaxSpacing(spacing_);
}

void MivoMakeupBrush::SetPointMaxSpacing(Vector2 spacing) {
  spacing_ = glm::max(glm::clamp(spacing, size_ / 8.0f, size_), Vector2(1));
}

void MivoMakeupPattern::SetPatternMask(const std::shared_ptr<Texture>& texture) {
  width_ = texture ? texture->Width() : 1;
  height_ = texture ? texture->Height() : 1;
  pixels_ = texture ? texture->Pixels() : std::vector<Colour32>{{255, 255, 255, 255}};
}

}  // namespace Tamsel

#include "characters/MivoMakeupBrush.h"

#include <algorithm>

namespace Tamsel {

MivoMakeupMask::MivoMakeupMask(const std::shared_ptr<Texture>& texture) {
  if (!texture) return;
  width_ = texture->Width();
  height_ = texture->Height();
  const std::vector<Colour32> pixels = texture->Pixels();
  alphas_.resize(pixels.size());
  std::ranges::transform(pixels, alphas_.begin(), &Colour32::a);
}

MivoMakeupMask::MivoMakeupMask(std::vector<std::uint8_t> alphas, int width)
    : width_(width),
      height_(width > 0 ? static_cast<int>(alphas.size()) / width : 0),
      alphas_(std::move(alphas)) {}

MivoMakeupBrush::MivoMakeupBrush(const std::shared_ptr<Texture>& texture) : MivoMakeupMask(texture) {
  SetSize({MaskWidth(), MaskHeight()});
  SetPointMaxSpacing(size_ * 0.5f);
}

MivoMakeupBrush::MivoMakeupBrush(const std::shared_ptr<Texture>& texture, Vector2 size, Colour32 mixColor)
    : MivoMakeupMask(texture), MixColor(mixColor) {
  SetSize(size);
  SetPointMaxSpacing(size * 0.5f);
}

void MivoMakeupBrush::SetSize(Vector2 size) {
  size_ = glm::max(size, Vector2(1));
  SetPointMaxSpacing(spacing_);
}

void MivoMakeupBrush::SetPointMaxSpacing(Vector2 spacing) {
  spacing_ = glm::max(glm::clamp(spacing, size_ / 8.0f, size_), Vector2(1));
}

MivoMakeupPattern::MivoMakeupPattern(const std::shared_ptr<Texture>& texture, FillMode fillMode)
    : PatternFillMode(fillMode) {
  if (!texture) return;
  width_ = texture->Width();
  height_ = texture->Height();
  pixels_ = texture->Pixels();
}

}  // namespace Tamsel

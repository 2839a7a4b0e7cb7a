#include "characters/MivoPaintKit.h"

#include <algorithm>

namespace Tamsel {

MivoPaintKit::MivoPaintKit(SceneObject& target, const std::string& property)
    : MivoPaintKit(MaterialOf(target), property) {}

MivoPaintKit::MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property) {
  if (Begin(material, property)) pixels_ = TargetTexture()->Pixels();
}

void MivoPaintKit::Touch(std::size_t index, std::uint8_t brushAlpha, Colour32 pattern) {
  Colour32& texel = pixels_[index];
  if (IsEraseMode) {
    texel.a = static_cast<std::uint8_t>(std::max(0, texel.a - brushAlpha));
    return;
  }
  const bool fillsCanvas = CurrentPattern->PatternFillMode == MivoMakeupPattern::FillMode::CanvasArea;
  const std::uint8_t alpha = fillsCanvas ? std::min(pattern.a, brushAlpha) : brushAlpha;
  const std::uint8_t present = texel.a;
  texel = Overlay(pattern, CurrentBrush->MixColor);
  texel.a = std::max(present, alpha);
}

}  // namespace Tamsel

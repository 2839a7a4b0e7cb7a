#include "characters/MivoPaintKit.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Tamsel {

MivoPaintKit::MivoPaintKit(SceneObject& target, const std::string& property)
    : MivoPaintKit(MaterialOf(target), property) {}

MivoPaintKit::MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property) {
  if (Begin(material, property)) pixels_ = TargetTexture()->Pixels();
}

void MivoPaintKit::ResetTexture(const std::shared_ptr<Material>& material,
                                const std::shared_ptr<Texture>& texture) {
  CleanTexture();
  if (!texture) {
    Log::Error(FullClassName(*this) + "->InitTarget: target texture not found !");
  } else if (TakeMaterial(material, Property())) {
    pixels_ = texture->Pixels();
    ShowPixels(texture->Width(), texture->Height(), pixels_);
  }
}

bool MivoPaintKit::Touch(std::size_t index, std::uint8_t brushAlpha, Colour32 pattern) {
  Colour32& texel = pixels_[index];
  const Colour32 before = texel;
  if (IsEraseMode) {
    texel.a = static_cast<std::uint8_t>(std::max(0, texel.a - brushAlpha));
    return !(texel == before);
  }
  const bool fillsCanvas = CurrentPattern->PatternFillMode == MivoMakeupPattern::FillMode::CanvasArea;
  const std::uint8_t alpha = fillsCanvas ? std::min(pattern.a, brushAlpha) : brushAlpha;
  const std::uint8_t present = texel.a;
  texel = Overlay(pattern, CurrentBrush->MixColor);
  texel.a = std::max(present, alpha);
  return !(texel == before);
}

}  // namespace Tamsel

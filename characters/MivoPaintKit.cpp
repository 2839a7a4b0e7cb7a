/*
 * Works on a single buffer that is both canvas and picture, so each stamp mixes with the result of
 * earlier ones and no skin is kept to go back to. The constructors fill it only when Begin
 * succeeds, and ResetTexture fills it from another texture.
 */
#include "characters/MivoPaintKit.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Tamsel {

MivoPaintKit::MivoPaintKit(SceneObject& target, const std::string& property) {
  if (Begin(target, property)) pixels_ = TargetTexture()->Pixels();
}

MivoPaintKit::MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property) {
  if (Begin(material, property)) pixels_ = TargetTexture()->Pixels();
}

MivoPaintKit::MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property, int width,
                           int height, const Colour& colour) {
  if (Begin(material, property, width, height, colour)) pixels_ = TargetTexture()->Pixels();
}

void MivoPaintKit::ResetTexture(const std::shared_ptr<Material>& material,
                                const std::shared_ptr<Texture>& texture) {
  // The old texture goes even when no new one is given; pixels_ then keeps its contents.
  CleanTexture();
  if (!texture) {
    Log::Error(FullClassName(*this) + "->InitTarget: target texture not found !");
  } else if (TakeMaterial(material, Property())) {
    pixels_ = texture->Pixels();
    ShowPixels(texture->Width(), texture->Height(), pixels_);
  }
}

Colour32 MivoPaintKit::PaintPixel(Colour32 layer, std::uint8_t /*mask*/, std::uint8_t brush, Colour32 mix,
                                  Colour32 pattern) const {
  const bool fillsCanvas = CurrentPattern->PatternFillMode == MivoMakeupPattern::FillMode::CanvasArea;
  const std::uint8_t alpha = fillsCanvas ? std::min(pattern.a, brush) : brush;
  Colour32 painted = Overlay(pattern, mix);
  // Stamps do not add up: over alpha 100, a stamp of 60 leaves 100 and one of 180 gives 180.
  painted.a = std::max(layer.a, alpha);
  return painted;
}

}  // namespace Tamsel

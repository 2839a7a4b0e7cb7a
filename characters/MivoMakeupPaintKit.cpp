/*
 * Keeps the skin, the layers and the composed result that the target texture shows. A stroke goes
 * through PaintPixel into the current layer; while composing is on, Compose then mixes that pixel
 * anew from the layers and, depending on the mode, the skin. The resets and ApplyToTarget change
 * the buffers first and upload them with Show last. All buffers share one pixel index, so they
 * must keep the same length.
 */
#include "characters/MivoMakeupPaintKit.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/core/Log.h"

namespace Tamsel {

MivoMakeupPaintKit::MivoMakeupPaintKit(SceneObject& target, const std::string& property) {
  if (Begin(target, property)) TakePicture();
}

MivoMakeupPaintKit::MivoMakeupPaintKit(const std::shared_ptr<Material>& material,
                                       const std::string& property) {
  if (Begin(material, property)) TakePicture();
}

MivoMakeupPaintKit::MivoMakeupPaintKit(const std::shared_ptr<Material>& material, const std::string& property,
                                       int width, int height, const Colour& colour) {
  if (Begin(material, property, width, height, colour)) TakePicture();
}

void MivoMakeupPaintKit::TakePicture() {
  skin_ = composed_ = TargetTexture()->Pixels();
}

void MivoMakeupPaintKit::SetCurrentCanvasLayer(int id) {
  // A layer that exists already keeps its paint. Map nodes do not move, so layer_ stays valid when
  // other layers are added.
  layer_ = &layers_.try_emplace(id, id, skin_.size()).first->second;
}

Colour32 MivoMakeupPaintKit::PaintPixel(Colour32 layer, std::uint8_t /*mask*/, std::uint8_t brush,
                                        Colour32 mix, Colour32 pattern) const {
  const auto tint = [](int channel, int by) { return static_cast<std::uint8_t>(channel * by / 255); };
  const Colour32 tinted{tint(pattern.r, blend_.r), tint(pattern.g, blend_.g), tint(pattern.b, blend_.b),
                        pattern.a};
  const bool fillsCanvas = CurrentPattern->PatternFillMode == MivoMakeupPattern::FillMode::CanvasArea;
  // Stamps add up to this limit: layer 200 and brush 100 under a pattern alpha of 240 give 240.
  // The sum is an int, so it cannot wrap.
  const int most = fillsCanvas ? pattern.a : 255;
  Colour32 painted = Overlay(tinted, mix);
  painted.a = static_cast<std::uint8_t>(std::min(layer.a + brush, most));
  return painted;
}

void MivoMakeupPaintKit::SetComposing(bool composes) {
  // The flag is stored before any early return; only a change from off to on composes everything.
  if (composes == std::exchange(composes_, composes) || !composes || !TargetTexture()) return;
  for (std::size_t i = 0; i < skin_.size(); ++i) Compose(i, mode_ == KvPaintMode::MixOrigin);
  Show();
}

// Upper layers cover lower ones: each takes its share of what is left, and the skin takes the rest.
void MivoMakeupPaintKit::Compose(std::size_t index, bool showsSkin) {
  // With alpha 100 on top, 200 below and an opaque skin, the shares are 100, 155 and 0.
  const auto eachShare = [&](const auto& take) {
    int left = 255;
    const auto add = [&](Colour32 colour) {
      const int weight = std::min<int>(colour.a, left);
      left -= weight;
      if (weight > 0) take(colour, weight);
    };
    for (const auto& [id, layer] : std::views::reverse(layers_)) add(layer.LayerPixels[index]);
    if (showsSkin) add(skin_[index]);
  };

  int covered = 0;
  // The second pass divides by this total, so a thin layer without skin keeps its colour: red 200
  // at alpha 51 stays 200, and only the alpha is low.
  eachShare([&](Colour32 /*colour*/, int weight) { covered += weight; });
  if (covered == 0) {
    composed_[index] = showsSkin ? skin_[index] : Colour32{0, 0, 0, 0};
    return;
  }
  int red = 0, green = 0, blue = 0;
  eachShare([&](Colour32 colour, int weight) {
    red += colour.r * weight * 255 / covered;
    green += colour.g * weight * 255 / covered;
    blue += colour.b * weight * 255 / covered;
  });
  const auto channel = [](int sum) { return static_cast<std::uint8_t>(std::min(sum / 255, 255)); };
  composed_[index] = {channel(red), channel(green), channel(blue), static_cast<std::uint8_t>(covered)};
}

void MivoMakeupPaintKit::Show() {
  TargetTexture()->SetPixels(composed_);
  TargetTexture()->Upload();
}

void MivoMakeupPaintKit::ResetCurrentLayer() {
  if (!layer_ || !TargetTexture()) return;
  // Elsewhere the layer was empty, and what shows stays: only without the skin below all of it changes.
  const bool hidesSkin = mode_ == KvPaintMode::NonMixOrigin;
  for (std::size_t i = 0; i < skin_.size(); ++i) {
    if (std::exchange(layer_->LayerPixels[i], Colour32{0, 0, 0, 0}).a > 0 || hidesSkin) Compose(i, true);
  }
  Show();
}

void MivoMakeupPaintKit::Reset() {
  if (!TargetTexture()) return;
  for (auto& [id, layer] : layers_) layer.Reset();
  composed_ = skin_;
  Show();
}

void MivoMakeupPaintKit::ApplyToTarget() {
  // This comes first, because Reset empties the layers and copies the skin back over the composed
  // picture.
  skin_ = composed_;
  Reset();
}

void MivoMakeupPaintKit::ResetByTexture(const Texture& texture) {
  const auto current = TargetTexture();
  if (!current || texture.Width() != current->Width() || texture.Height() != current->Height()) {
    Log::Error(FullClassName(*this) + "->ResetByTexture: the texture has another size !");
    return;
  }
  skin_ = texture.Pixels();
  Reset();
}

}  // namespace Tamsel

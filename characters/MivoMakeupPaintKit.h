// Paints on a character's texture in layers, like makeup: each layer can be wiped off alone, and lower ones
// and the skin show through where a layer is thin. The material shows a copy of its texture while the kit
// lives.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "characters/PaintStroke.h"

namespace Tamsel {

// Whether the skin shows through below the layers, or only where they are wiped off.
enum class KvPaintMode { MixOrigin, NonMixOrigin };

class MivoMakeupPaintKit : public PaintStroke {
 public:
  // Of an object's own material. An empty property is its main texture.
  MivoMakeupPaintKit(SceneObject& target, const std::string& property);
  MivoMakeupPaintKit(const std::shared_ptr<Material>& material, const std::string& property);
  // On a new texture of one colour.
  MivoMakeupPaintKit(const std::shared_ptr<Material>& material, const std::string& property, int width,
                     int height, const Colour& colour);

  // Into which strokes go. Layers with higher numbers lie on top.
  void SetCurrentCanvasLayer(int id);
  // None at first.
  const MivoMakeupCanvasLayer* CurrentCanvasLayer() const { return layer_; }
  bool CanPaint() const override { return PaintStroke::CanPaint() && layer_; }
  void SetMixMode(KvPaintMode mode) { mode_ = mode; }
  // Colours the pattern before the brush does.
  void SetBlendColor(Colour32 colour) { blend_ = colour; }

  // Off: strokes go into their layers without being seen, which is quick. On again, all of them show at once.
  void SetComposing(bool composes);

  // Wipes one layer, or all of them.
  void ResetCurrentLayer();
  void Reset();
  // What is painted becomes a part of the skin.
  void ApplyToTarget();
  // Another skin, of the same size, without paint. One of another size is refused with an error.
  void ResetByTexture(const Texture& texture);

  Colour32 PaintPixel(Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32 mix,
                      Colour32 pattern) const override;

 protected:
  std::vector<Colour32>& Canvas() override { return layer_->LayerPixels; }
  void Painted(std::size_t index) override {
    if (composes_) Compose(index, mode_ == KvPaintMode::MixOrigin);
  }
  const std::vector<Colour32>& Picture() const override { return composed_; }

 private:
  void TakePicture();
  void Compose(std::size_t index, bool showsSkin);
  void Show();

  KvPaintMode mode_ = KvPaintMode::MixOrigin;
  bool composes_ = true;
  Colour32 blend_{255, 255, 255, 255};
  std::vector<Colour32> skin_, composed_;
  std::map<int, MivoMakeupCanvasLayer> layers_;
  MivoMakeupCanvasLayer* layer_ = nullptr;
};

}  // namespace Tamsel

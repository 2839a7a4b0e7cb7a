// Paints straight into a material's texture, without layers: what is painted over is gone.
#pragma once

#include "characters/PaintStroke.h"

namespace Tamsel {

class MivoPaintKit : public PaintStroke {
 public:
  // ResetTexture sets this one up.
  MivoPaintKit() = default;
  MivoPaintKit(SceneObject& target, const std::string& property);
  MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property);
  // On a new texture of one colour.
  MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property, int width, int height,
               const Colour& colour);

  // Goes on with a copy of this texture, on that material.
  void ResetTexture(const std::shared_ptr<Material>& material, const std::shared_ptr<Texture>& texture);

  Colour32 PaintPixel(Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32 mix,
                      Colour32 pattern) const override;

 protected:
  std::vector<Colour32>& Canvas() override { return pixels_; }
  const std::vector<Colour32>& Picture() const override { return pixels_; }

 private:
  std::vector<Colour32> pixels_;
};

}  // namespace Tamsel

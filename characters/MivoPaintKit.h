// Paints straight into a material's texture, without layers: what is painted over is gone.
#pragma once

#include "characters/PaintStroke.h"

namespace Tamsel {

class MivoPaintKit : public PaintStroke {
 public:
  MivoPaintKit(SceneObject& target, const std::string& property);
  MivoPaintKit(const std::shared_ptr<Material>& material, const std::string& property);

  // Goes on with a copy of this texture, on that material.
  void ResetTexture(const std::shared_ptr<Material>& material, const std::shared_ptr<Texture>& texture);

 protected:
  bool Touch(std::size_t index, std::uint8_t brushAlpha, Colour32 pattern) override;
  const std::vector<Colour32>& Picture() const override { return pixels_; }

 private:
  std::vector<Colour32> pixels_;
};

}  // namespace Tamsel

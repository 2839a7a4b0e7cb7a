#pragma once

#include <memory>

#include "engine/view/Texture.h"
#include "studio/values/MivoColor.h"

namespace Tamsel {

class MivoTexture {
 public:
  // In one colour. None, after an error, for a format of floating numbers.
  static std::shared_ptr<Texture> CreateColorTexture(int width, int height, TextureFormat format,
                                                     const Colour& color);
  // The same for a colour in bytes, which only Rgba32 keeps as it is.
  static std::shared_ptr<Texture> CreateColor32Texture(int width, int height, TextureFormat format,
                                                       Colour32 color);
  // Every pixel becomes its blend with the colour, so much brighter. The alpha is that of the blend.
  static void BlendTextureColor(Texture& texture, const Colour& color,
                                MivoColorBlend::BlendAlgorithm blendFunc, float mixingFactor);
  static void BlendTextureColorHSL(Texture& texture, Vector3 hsl, MivoColorBlend::BlendAlgorithm blendFunc,
                                   float mixingFactor) {
    BlendTextureColor(texture, MivoColorConvert::Hsl2Rgb(hsl), blendFunc, mixingFactor);
  }
};

}  // namespace Tamsel

#include "studio/pictures/MivoTexture.h"

#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "foundation/ColorUtils.h"

namespace Tamsel {

std::shared_ptr<Texture> MivoTexture::CreateColorTexture(int width, int height, TextureFormat format,
                                                         const Colour& color) {
  if (format == TextureFormat::RgbaHalf || format == TextureFormat::RgbaFloat) {
    engine::Log::Error("MivoTexture->CreateColorTexture: texture format [" + EnumName(format) +
                       "] NOT supported.");
    return nullptr;
  }
  const auto texture = std::make_shared<Texture>(width, height, format);
  ColorUtils::SetTextureColor(*texture, color);
  return texture;
}

std::shared_ptr<Texture> MivoTexture::CreateColor32Texture(int width, int height, TextureFormat format,
                                                           Colour32 color) {
  if (format == TextureFormat::Rgba32) return CreateColorTexture(width, height, format, color);
  engine::Log::Error("MivoTexture->CreateColor32Texture: texture format [" + EnumName(format) +
                     "] NOT supported.");
  return nullptr;
}

void MivoTexture::BlendTextureColor(Texture& texture, const Colour& color,
                                    MivoColorBlend::BlendAlgorithm blendFunc, float mixingFactor) {
  std::vector<Colour32> pixels = texture.Pixels();
  for (Colour32& pixel : pixels) {
    const Colour blend = blendFunc(pixel, color);
    pixel = Colour(blend.r * mixingFactor, blend.g * mixingFactor, blend.b * mixingFactor, blend.a).Bytes();
  }
  texture.SetPixels(pixels);
}

}  // namespace Tamsel

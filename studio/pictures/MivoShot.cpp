#include "studio/pictures/MivoShot.h"

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "studio/pictures/CameraShot.h"
#include "studio/values/MivoMath.h"

namespace Tamsel {
namespace {

// The camera has its own background again once this ends.
struct Background {
  explicit Background(Camera& camera) : camera(camera), clear(camera.Clear()), colour(camera.ClearColour()) {}
  Background(const Background&) = delete;
  ~Background() {
    camera.SetClear(clear);
    camera.SetClearColour(colour);
  }

  Camera& camera;
  const CameraClear clear;
  const Colour colour;
};

}  // namespace

std::shared_ptr<Texture> MivoShot::CaptureScreen(Rect captureRect, Ref<Camera> camera, float scaleFactor,
                                                 TextureFormat format, int antiAliasing, bool fixAlpha) {
  if (!camera) camera = Camera::Main();
  if (!camera) {
    engine::Log::Error("MivoShot->CaptureScreenshot: NO available camera!");
    return nullptr;
  }
  if (format == TextureFormat::Alpha8) {
    engine::Log::Error(
        Format("MivoShot->CaptureScreenshot: texture format [{0}] NOT supported!", EnumName(format)));
    return nullptr;
  }
  const Vector2 size = MivoMath::Round(camera->PixelSize() * scaleFactor);
  const Rect rect = MivoMath::Round(MivoMath::Scale(captureRect, scaleFactor));
  const bool isFloat = format == TextureFormat::RgbaHalf || format == TextureFormat::RgbaFloat;
  const CameraShot shot(static_cast<int>(size.x), static_cast<int>(size.y), antiAliasing,
                        isFloat ? format : TextureFormat::Rgba32);
  const auto take = [&] {
    shot.Take(*camera);
    return shot.Read(rect, format);
  };
  if (!fixAlpha) return take();
  const Background own(*camera);
  camera->SetClear(CameraClear::Colour);
  camera->SetClearColour({0, 0, 0});
  const auto black = take();
  camera->SetClearColour({1, 1, 1});
  const auto white = take();
  CorrectWhiteBgTextureColors(*white, *black);
  return white;
}

void MivoShot::CorrectWhiteBgTextureColors(Texture& white, const Texture& black) {
  std::vector<Colour32> pixels = white.Pixels();
  const std::vector<Colour32> blackPixels = black.Pixels();
  for (std::size_t i = 0; i < pixels.size(); ++i)
    pixels[i] = CorrectWhiteBgColor(pixels[i], blackPixels[i]).Bytes();
  white.SetPixels(pixels);
}

Colour MivoShot::CorrectWhiteBgColor(const Colour& white, const Colour& black) {
  const float alpha = black.r + (1 - white.r);
  // Before black a colour comes as strong as it covers.
  if (alpha <= 0) return {0, 0, 0, 0};
  return {black.r / alpha, black.g / alpha, black.b / alpha, alpha};
}

}  // namespace Tamsel

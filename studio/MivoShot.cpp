#include "studio/MivoShot.h"

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/view/RenderTarget.h"
#include "studio/MivoMath.h"

namespace Tamsel {
namespace {

// The camera draws into the target while this lives.
class Capture {
 public:
  Capture(Camera& camera, std::shared_ptr<RenderTarget> target)
      : camera_(camera),
        target_(std::move(target)),
        cameraTarget_(camera.Target()),
        active_(RenderTarget::Active()),
        clear_(camera.Clear()),
        clearColour_(camera.ClearColour()) {
    camera_.SetTarget(target_);
    RenderTarget::SetActive(target_);
  }
  Capture(const Capture&) = delete;
  ~Capture() {
    camera_.SetClear(clear_);
    camera_.SetClearColour(clearColour_);
    camera_.SetTarget(cameraTarget_);
    RenderTarget::SetActive(active_);
    RenderTarget::GiveBack(target_);
  }

  std::shared_ptr<Texture> Take(const Rect& rect, TextureFormat format) const {
    camera_.Render();
    auto picture =
        std::make_shared<Texture>(static_cast<int>(rect.width), static_cast<int>(rect.height), format);
    picture->ReadActive(rect);
    return picture;
  }
  std::shared_ptr<Texture> TakeBefore(const Colour& background, const Rect& rect,
                                      TextureFormat format) const {
    camera_.SetClear(CameraClear::Colour);
    camera_.SetClearColour(background);
    return Take(rect, format);
  }

 private:
  Camera& camera_;
  std::shared_ptr<RenderTarget> target_, cameraTarget_, active_;
  CameraClear clear_;
  Colour clearColour_;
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
  const Capture capture(*camera,
                        RenderTarget::Borrow(static_cast<int>(size.x), static_cast<int>(size.y), 24,
                                             isFloat ? format : TextureFormat::Rgba32, antiAliasing));
  if (!fixAlpha) return capture.Take(rect, format);
  const auto black = capture.TakeBefore({0, 0, 0}, rect, format);
  const auto white = capture.TakeBefore({1, 1, 1}, rect, format);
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

#include "studio/pictures/CameraShot.h"

#include "engine/view/RenderTarget.h"

namespace Tamsel {

CameraShot::CameraShot(int width, int height, int samples, TextureFormat format)
    : target_(RenderTarget::Borrow(width, height, 24, format, samples)), active_(RenderTarget::Active()) {}

CameraShot::~CameraShot() {
  RenderTarget::SetActive(active_);
  RenderTarget::GiveBack(target_);
}

void CameraShot::Take(Camera& camera) const {
  camera.Render(target_);
}

std::shared_ptr<Texture> CameraShot::Read(const Rect& rect, TextureFormat format) const {
  const auto picture =
      std::make_shared<Texture>(static_cast<int>(rect.width), static_cast<int>(rect.height), format);
  RenderTarget::SetActive(target_);
  picture->ReadActive(rect);
  return picture;
}

}  // namespace Tamsel

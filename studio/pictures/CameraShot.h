// What cameras see, as pixels: Take draws it into a picture instead of onto the screen.
#pragma once

#include <memory>

#include "engine/view/Camera.h"
#include "engine/view/Texture.h"
#include "studio/Studio.h"

namespace Tamsel {

class CameraShot {
 public:
  // In pixels. Several samples smooth the edges.
  CameraShot(int width, int height, int samples = 1, TextureFormat format = TextureFormat::Rgba32);
  CameraShot(const CameraShot&) = delete;
  ~CameraShot();

  // Several cameras draw over each other.
  void Take(Camera& camera) const;
  std::shared_ptr<Texture> Read(const Rect& rect, TextureFormat format) const;

 private:
  std::shared_ptr<RenderTarget> target_, active_;  // the second one is from before
};

}  // namespace Tamsel

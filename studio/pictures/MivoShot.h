// A picture of what a camera sees, cut out if wanted: everything that is not there is transparent then.
#pragma once

#include <memory>

#include "engine/view/Camera.h"
#include "engine/view/Texture.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoShot {
 public:
  // The rectangle counts in pixels of the camera's view. No camera is the main one. "fixAlpha" cuts it out.
  // None, after an error, without any camera and for Alpha8.
  static std::shared_ptr<Texture> CaptureScreen(Rect captureRect, Ref<Camera> camera, float scaleFactor,
                                                TextureFormat format, int antiAliasing, bool fixAlpha);

  // From two pictures of the same, before black and before white, to one with the true colours and alpha,
  // which takes the place of the one before white.
  static void CorrectWhiteBgTextureColors(Texture& white, const Texture& black);
  static Colour CorrectWhiteBgColor(const Colour& white, const Colour& black);
};

}  // namespace Tamsel

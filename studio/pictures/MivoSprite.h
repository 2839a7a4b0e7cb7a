#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoSprite {
 public:
  // By its name for the ResourceManager. The image stays as it is, after an error, when there is none.
  static void SetSprite(Image& image, const std::string& name, bool nativeSize = false);
  static void SetSpriteWithRealPath(Image& image, const std::string& path, bool nativeSize = false) {
    SetSprite(image, path, nativeSize);
  }
};

}  // namespace Tamsel

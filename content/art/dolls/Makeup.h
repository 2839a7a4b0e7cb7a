// All that the beauty salon puts on a face, and that saved looks and crew members wear: lenses, eyebrows,
// lipstick, blush, eyeshadow and paintings.
#pragma once

#include <functional>
#include <vector>

#include "content/art/dolls/Model.h"

namespace art {

struct MakeupWork {
  std::vector<std::function<void()>> textures;
  std::vector<std::function<void()>> icons;  // for after all models and textures are made
};

MakeupWork MakeMakeup(const Package& package, const Body& girl, const Body& boy);

}  // namespace art

#pragma once

#include <string>

#include "engine/core/Files.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace engine {

// What the screen shows now, as a picture file.
inline bool SaveScreen(const std::string& file) {
  Texture shown(Screen::Width(), Screen::Height(), TextureFormat::Rgb24);
  shown.ReadActive(shown.Whole());
  return Files::Write(file, shown.EncodePng());
}

}  // namespace engine

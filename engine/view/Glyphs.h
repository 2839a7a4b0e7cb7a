// Fonts and the pictures of their letters. For the sources of this folder.
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/view/Texture.h"

namespace engine {

struct GlyphPlace {
  std::uint16_t font = 0;
  std::uint32_t index = 0;
  float advance = 0;  // as a part of the letters' size
};

// The first font that has the character, minding the language of Chinese characters.
GlyphPlace FindGlyph(char32_t character, std::string_view language);
// How much closer two neighbours stand.
float Kerning(const GlyphPlace& left, const GlyphPlace& right);

// A letter as it was drawn once for one size, in pixels.
struct GlyphPicture {
  Vector2 size{0}, offset{0};  // from the letter's origin to the picture's lower left corner
  Texture* page = nullptr;
  Rect part;  // of the page

  static const GlyphPicture& Of(std::uint16_t font, std::uint32_t index, int pixels, bool isBold);
  // Before a frame, when nothing waits to be drawn: forgets all letters once they fill too many pages.
  static void Trim();
};

}  // namespace engine

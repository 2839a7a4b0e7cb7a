#include "engine/view/Glyphs.h"
#include "engine/view/Screen.h"
#include "tests/content/ContentTest.h"

namespace engine {
namespace {

class LettersTest : public ContentTest {};

// Fonts ship trimmed. Names are typed in any ideograph of everyday life, also in those of another region.
TEST_F(LettersTest, DrawAllThatPlayersType) {
  Screen::Open("Test");
  for (const std::string language : {"ja", "zh-Hans", "zh-Hant"}) {
    int missing = 0;
    for (char32_t letter = 0x4E00; letter < 0x9FA6; letter += 7) {
      const GlyphPlace place = FindGlyph(letter, language);
      missing += place.index == 0 || GlyphPicture::Of(place.font, place.index, 10, false).size.x < 2;
    }
    EXPECT_EQ(missing, 0) << language;
  }
  // What both regions use looks in each as it is written there.
  EXPECT_NE(FindGlyph(U'骨', "zh-Hans").font, FindGlyph(U'骨', "zh-Hant").font);
}

}  // namespace
}  // namespace engine

#include "engine/view/Text.h"

#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "engine/view/Glyphs.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

struct ScreenText : CanvasLayer {
  std::string text;
  float size = 32, left = 4;
  Camera* DrawnBy() const override { return nullptr; }
  bool IsBehind() const override { return false; }
  int LayerOrder() const override { return 0; }
  void LayOut() override {}
  void Paint(Painter& painter) override {
    painter.Text(Matrix(1), {left, 64}, TextLayout(text, {size, 0, 0}), kWhite);
  }
};

class TextTest : public ViewTest {
 protected:
  TextTest() { Files::SetPackagedFolder(std::filesystem::absolute("generated/fonts")); }
  ~TextTest() override { Files::SetPackagedFolder({}); }

  static TextLayout Lay(std::string_view text, float width = 0, float align = 0) {
    TextStyle style;
    style.width = width;
    style.align = align;
    return {text, style};
  }
};

TEST_F(TextTest, BreaksLinesWhereTheLanguageAllows) {
  const float word = Lay("dance").PreferredWidth(), one = Lay("踊").PreferredWidth();
  struct Case {
    const char* text;
    float width;
    int lines;
  };
  const Case cases[] = {{"", 100, 1},
                        {"one\ntwo\n", 0, 3},
                        {"dance dance dance", word * 1.5f, 3},
                        {"dance dance dance", word * 2.9f, 2},
                        {"dancedancedance", word * 1.5f, 3},
                        {"dance dance ! dance", word * 2.2f, 3},  // none with a mark
                        {"踊踊踊踊", one * 2.1f, 2},
                        {"踊踊。踊", one * 2.1f, 3},  // no line begins with a full stop
                        {"<b>dance</b>", word * 1.1f, 1}};
  for (const Case& c : cases) EXPECT_EQ(Lay(c.text, c.width).LineCount(), c.lines) << c.text;
  EXPECT_FLOAT_EQ(Lay("dance dance", word).PreferredWidth(), Lay("dance dance").PreferredWidth());
}

// Of about the same length, unless a word would have to break.
TEST_F(TextTest, NoWordStandsAloneInTheLastLine) {
  const float word = Lay("dance").PreferredWidth();
  const TextLayout even = Lay("dance dance dance dance", word * 3.8f);
  EXPECT_EQ(even.LineCount(), 2);
  EXPECT_FLOAT_EQ(even.Size().x, Lay("dance dance").PreferredWidth());
  const TextLayout uneven = Lay("dancedance a", word * 2.1f);
  EXPECT_EQ(uneven.LineCount(), 2);
  EXPECT_FLOAT_EQ(uneven.Size().x, Lay("dancedance").PreferredWidth());
  const TextLayout japanese = Lay("ダンスのなかまをえらぼう", Lay("ダンスのなかまをえ").PreferredWidth());
  EXPECT_EQ(japanese.LineCount(), 2);
  EXPECT_FLOAT_EQ(japanese.Size().x, std::min(Lay("なかまをえらぼう").PreferredWidth(),
                                              Lay("ダンスのなかまを").PreferredWidth()));
  // The first line ends early rather than within a word.
  const TextLayout early = Lay("このふくは ゲットできるよ", Lay("ゲットできるよ！").PreferredWidth());
  EXPECT_EQ(early.LineCount(), 2);
  EXPECT_FLOAT_EQ(early.Size().x, Lay("ゲットできるよ").PreferredWidth());
  const TextLayout chinese =
      Lay("点你的头像！在那里可以换成女生。", Lay("在那里可以换成女生。 ").PreferredWidth());
  EXPECT_EQ(chinese.LineCount(), 2);
  EXPECT_FLOAT_EQ(chinese.Size().x, Lay("在那里可以换成女生。").PreferredWidth());
  const std::string_view land = "ヘルツェゴビナ";
  const float landWidth = Lay(land).PreferredWidth();
  EXPECT_FLOAT_EQ(Lay("ボスニア・ヘルツェゴビナ", landWidth * 1.1f).Size().x, landWidth);
  // Nor does it end with the first word of a sentence or before its last one, or with a short one that
  // belongs to the next.
  const std::pair<std::string, std::string> kPhrases[] = {{"What a night!", "So many new fans!"},
                                                          {"Neue Mädchen sind da!", "Tipp auf das Bild!"},
                                                          {"Antigua", "y Barbuda"},
                                                          {"Na klar!", "Such dir ein Team aus!"},
                                                          {"Nobody can stop us!", "Who's next?"},
                                                          {"Я покажу девочкам!", "Но сначала тренировка."}};
  for (const auto& [first, second] : kPhrases) {
    const float width = std::max(Lay(first).PreferredWidth(), Lay(second).PreferredWidth());
    const TextLayout lines = Lay(first + " " + second, width + 2);
    EXPECT_EQ(lines.Cursor(first.size() - 1).y, lines.Cursor(0).y) << first;
    EXPECT_LT(lines.Cursor(first.size() + 1).y, lines.Cursor(0).y) << second;
  }
}

// Small Cyrillic letters that children know from print, and not as the font writes them by hand.
TEST_F(TextTest, PrintedLettersFitTheOthers) {
  const auto picture = [](char32_t letter) {
    const GlyphPlace place = FindGlyph(letter, "ru");
    return GlyphPicture::Of(place.font, place.index, 100, false);
  };
  for (const char32_t letter : std::u32string_view(U"ипт")) {
    EXPECT_NEAR(picture(letter).size.y, picture(U'н').size.y, 2) << static_cast<int>(letter);
    EXPECT_NEAR(picture(letter).offset.y, picture(U'н').offset.y, 1) << static_cast<int>(letter);
  }
  EXPECT_LT(picture(U'т').size.x, picture(U'ш').size.x) << "by hand it has three strokes, too";
}

TEST_F(TextTest, MarksChangeLettersAndAreNotShown) {
  const TextLayout layout = Lay("a<b>b</b><color=#FF0000>c</color> 1<2 <c>");
  const auto& glyphs = layout.Glyphs();
  ASSERT_EQ(glyphs.size(), 11u) << "three letters, and the rest as it stands";
  EXPECT_FALSE(glyphs[0].isBold);
  EXPECT_TRUE(glyphs[1].isBold);
  EXPECT_EQ(glyphs[2].colour, (Colour32{255, 0, 0, 255}));
  EXPECT_FALSE(glyphs[4].hasColour);
}

TEST_F(TextTest, TheCursorStandsBetweenLetters) {
  const TextLayout layout = Lay("ab\ncd");
  EXPECT_EQ(layout.Cursor(0).x, 0);
  EXPECT_GT(layout.Cursor(2).x, layout.Cursor(1).x);
  EXPECT_EQ(layout.Cursor(3).x, 0);
  EXPECT_LT(layout.Cursor(3).y, layout.Cursor(2).y);
  EXPECT_GT(layout.Cursor(5).x, layout.Cursor(4).x);

  // Where a line breaks at a blank, the blank ends the upper line.
  const float word = Lay("dance").PreferredWidth();
  const TextLayout broken = Lay("dance dance", word * 1.1f);
  EXPECT_FLOAT_EQ(broken.Cursor(5).x, word);
  EXPECT_EQ(broken.Cursor(6).x, 0);
  EXPECT_LT(broken.Cursor(6).y, broken.Cursor(5).y);
}

TEST_F(TextTest, HasLettersForEveryLanguage) {
  auto layer = SceneObject::Create("Canvas")->Add<ScreenText>();
  const auto covered = [&](std::string text) {
    layer->text = std::move(text);
    Frames(1);
    int count = 0;
    for (const Colour32& pixel : Read(nullptr, 80, 80).Pixels()) count += pixel.r > 128;
    return count;
  };
  const int missing = covered("\U000F0000");
  // One Korean syllable only stands there while a name is typed: 진희 begins as 짆.
  for (const char* text : {"ß", "ñ", "ğ", "Ж", "踊", "ゃ", "춤", "짆", "们", "們"}) {
    const int count = covered(text);
    EXPECT_GT(count, 40) << text;
    EXPECT_NE(count, missing) << text;
  }
  // More letters than the game keeps pictures of.
  const int before = covered("춤");
  std::string many;
  for (char32_t letter = 0x4E00; letter < 0x4F00; ++letter) AppendCharacter(many, letter);
  layer->size = 200;
  covered(many);
  layer->size = 32;
  EXPECT_EQ(covered("춤"), before);

  SetTextLanguage("zh-Hant");
  const auto traditional = Lay("骨").Glyphs()[0];
  SetTextLanguage("zh-Hans");
  const auto simplified = Lay("骨").Glyphs()[0], japanese = Lay("骨の").Glyphs()[0];
  EXPECT_NE(traditional.font, simplified.font);
  EXPECT_NE(japanese.font, simplified.font);
}

TEST_F(TextTest, ALongTextIsDrawnToItsEnd) {
  auto layer = SceneObject::Create("Canvas")->Add<ScreenText>();
  layer->text = std::string(17000, 'H');  // more corners than can be drawn at once
  layer->left = 80 - Lay(layer->text).PreferredWidth();
  Frames(1);
  int count = 0;
  for (const Colour32& pixel : Read(nullptr, 80, 80).Pixels()) count += pixel.r > 128;
  EXPECT_GT(count, 100);
}

}  // namespace
}  // namespace engine

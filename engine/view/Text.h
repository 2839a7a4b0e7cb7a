// Texts, laid out into lines of glyphs. The fonts cover Latin, Cyrillic, Japanese, Korean and both Chinese
// scripts, and every character comes from the first font that has it.
//
// Marks in the text: <b>bold</b>, <color=red>…</color>, <color=#RRGGBB>…</color>. Any other mark is shown as
// it is.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"

namespace engine {

struct TextStyle {
  float size = 32;     // of the letters, in the units of whoever shows the text
  float width = 0;     // lines break there; 0 is never
  float align = 0.5f;  // how much of a line's free space lies left of it
  bool hasMarks = true;

  bool operator==(const TextStyle&) const = default;
};

class TextLayout {
 public:
  struct Glyph {
    Vector2 place;  // of its origin on the base line, from the text's upper left corner; y grows upwards
    std::uint16_t font;
    std::uint32_t index;  // in that font
    bool isBold, hasColour;
    Colour32 colour;
  };

  TextLayout() = default;
  TextLayout(std::string_view text, const TextStyle& style);

  const std::vector<Glyph>& Glyphs() const { return glyphs_; }
  const TextStyle& Style() const { return style_; }
  // What the text takes up, and the width that it would have without breaking at "width".
  Vector2 Size() const { return size_; }
  float PreferredWidth() const { return preferredWidth_; }
  int LineCount() const { return lineCount_; }
  float LineHeight() const;
  // Where a cursor stands before the byte at "index": on the base line.
  Vector2 Cursor(std::size_t index) const;

 private:
  struct Letter;
  struct Line;
  using Letters = std::vector<Letter>;

  Letters Read(std::string_view text) const;
  // Gives the line break that ends the paragraph.
  std::size_t SetInOneLine(Letters& letters, std::size_t first);
  static bool MayBreakBefore(const Letters& letters, std::size_t i);
  // Whether a line that ends there is hard to read on: within a word, or after one that belongs to what
  // follows, as the first of a sentence and those of one or two letters do, or before the last of a sentence.
  static bool CutsPhrase(const Letters& letters, std::size_t i);
  // Where the line that begins at "start" has to break, or "end".
  static std::size_t LineEnd(const Letters& letters, std::size_t start, std::size_t end, float width,
                             bool keepsWords);
  static std::vector<Line> BreakAt(const Letters& letters, std::size_t first, std::size_t end, float width,
                                   bool keepsWords);
  // A line for each sentence reads best, else lines of the same length: no word stands alone in the last.
  std::vector<Line> BreakEvenly(const Letters& letters, std::size_t first, std::size_t end) const;
  // Shows the letters from "first" to "last"; what follows up to "next" is hidden.
  void AddLine(Letters& letters, std::size_t first, std::size_t last, std::size_t next);

  TextStyle style_;
  std::vector<Glyph> glyphs_;
  std::vector<Vector2> cursors_;  // one for each byte, and one for the end
  Vector2 size_{0};
  float preferredWidth_ = 0;
  int lineCount_ = 0;
};

// Chinese characters look different in each language that uses them: "ja", "zh-Hans" or "zh-Hant". Texts laid
// out before keep their look.
void SetTextLanguage(std::string_view language);

// Whether any font has the character. A text leaves a gap for others.
bool CanShow(char32_t character);

}  // namespace engine

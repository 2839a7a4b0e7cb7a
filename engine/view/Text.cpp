#include "engine/view/Text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/core/Text.h"
#include "engine/view/Glyphs.h"

namespace engine {
namespace {

// As parts of the letters' size. Capitals stand in the middle of their line.
constexpr float kLine = 1.25f, kBaseLine = 0.97f;

std::string textLanguage = "zh-Hans";

struct LetterLook {
  bool isBold = false, hasColour = false;
  Colour32 colour{255, 255, 255, 255};
};

std::optional<Colour32> NamedColour(std::string_view name) {
  constexpr std::pair<std::string_view, Colour32> colours[] = {
      {"black", {0, 0, 0, 255}},      {"white", {255, 255, 255, 255}}, {"red", {255, 0, 0, 255}},
      {"green", {0, 128, 0, 255}},    {"lime", {0, 255, 0, 255}},      {"blue", {0, 0, 255, 255}},
      {"yellow", {255, 255, 0, 255}}, {"orange", {255, 165, 0, 255}},  {"purple", {128, 0, 128, 255}},
      {"cyan", {0, 255, 255, 255}},   {"magenta", {255, 0, 255, 255}}, {"brown", {165, 42, 42, 255}},
      {"grey", {128, 128, 128, 255}}};
  if (name.starts_with('#') && (name.size() == 7 || name.size() == 9)) {
    std::uint8_t parts[4] = {0, 0, 0, 255};
    for (std::size_t i = 1; i < name.size(); i += 2) {
      const int high = HexDigit(name[i]), low = HexDigit(name[i + 1]);
      if (high < 0 || low < 0) return std::nullopt;
      parts[i / 2] = static_cast<std::uint8_t>(high * 16 + low);
    }
    return Colour32{parts[0], parts[1], parts[2], parts[3]};
  }
  for (const auto& [known, colour] : colours) {
    if (EqualsIgnoreCase(name, known)) return colour;
  }
  return std::nullopt;
}

// The marks that are open at one place of the text.
class Marks {
 public:
  const LetterLook& Now() const { return open_.empty() ? plain_ : open_.back().look; }

  // Takes a mark off the text. False when what stands there is none.
  bool Take(std::string_view& text) {
    const std::size_t end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return false;
    std::string_view mark = text.substr(1, end - 1);
    LetterLook look = Now();
    if (mark.starts_with('/')) {
      if (open_.empty() || open_.back().name != mark.substr(1)) return false;
      open_.pop_back();
    } else if (mark == "b") {
      look.isBold = true;
      open_.push_back({"b", look});
    } else if (mark.starts_with("color=")) {
      mark.remove_prefix(6);
      if (mark.size() >= 2 && mark.front() == '"' && mark.back() == '"')
        mark = mark.substr(1, mark.size() - 2);
      const auto colour = NamedColour(mark);
      if (!colour) return false;
      look.hasColour = true;
      look.colour = *colour;
      open_.push_back({"color", look});
    } else {
      return false;
    }
    text.remove_prefix(end + 1);
    return true;
  }

 private:
  struct Open {
    std::string_view name;
    LetterLook look;
  };
  LetterLook plain_;
  std::vector<Open> open_;
};

bool IsKana(char32_t c) {
  return c >= 0x3040 && c <= 0x30FF;
}
// Scripts without blanks break between any two characters.
bool BreaksAnywhere(char32_t c) {
  return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFFEF) ||
         c >= 0x20000;
}
// What never stands at the start of a line, and what never ends one.
bool Closes(char32_t c) {
  constexpr std::u32string_view kClosing =
      U"、。，．・：；？！）」』】〕〉》ーぁぃぅぇぉっゃゅょァィゥェォッャュョ!?,.:;)%";
  return kClosing.find(c) != kClosing.npos;
}
// Japanese and Chinese have no blanks, but whoever learns to read needs whole words in a line. They begin
// after a mark, with a change of script, or after one of the two particles that are hardly ever part of a
// word.
bool CutsWord(char32_t before, char32_t behind) {
  const auto isHiragana = [](char32_t c) { return c >= 0x3041 && c <= 0x3096; };
  const auto isKatakana = [](char32_t c) { return c >= 0x30A1 && c <= 0x30FC; };
  const auto isChinese = [](char32_t c) { return c >= 0x4E00 && c <= 0x9FFF; };
  constexpr std::u32string_view kEnds = U"をの、，。！？…・ ";
  if (kEnds.find(before) != kEnds.npos) return false;
  if (isChinese(before) && isChinese(behind)) return true;
  return isHiragana(behind) || (isKatakana(behind) && !isHiragana(before));
}
bool EndsSentence(char32_t c) {
  constexpr std::u32string_view kEnds = U".!?…。！？";
  return kEnds.find(c) != kEnds.npos;
}
bool Opens(char32_t c) {
  constexpr std::u32string_view kOpening = U"（「『【〔〈《(";
  return kOpening.find(c) != kOpening.npos;
}

// A line break ends each paragraph, so there is always something behind them.
std::size_t BehindBlanks(const auto& letters, std::size_t i) {
  while (letters[i].character == ' ') ++i;
  return i;
}

std::string_view LanguageOf(std::string_view text) {
  while (!text.empty()) {
    if (IsKana(TakeCharacter(text))) return "ja";
  }
  return textLanguage;
}

}  // namespace

struct TextLayout::Letter {
  char32_t character;
  GlyphPlace glyph;
  LetterLook look;
  std::size_t start;  // byte of the text
  float x = 0;        // from the start of its paragraph
  Vector2 place{0};
};

struct TextLayout::Line {
  std::size_t first, end, next;  // where it begins and breaks, and where the next one begins
};

void SetTextLanguage(std::string_view language) {
  textLanguage = language;
}

bool CanShow(char32_t character) {
  return FindGlyph(character, textLanguage).index != 0;
}

float TextLayout::LineHeight() const {
  return kLine * style_.size;
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style) : style_(style) {
  Letters letters = Read(text);
  for (std::size_t first = 0, end = 0; first < letters.size(); first = end + 1) {
    end = SetInOneLine(letters, first);
    for (const Line& line : BreakEvenly(letters, first, end)) {
      std::size_t last = line.end;
      // Blanks vanish where a line breaks.
      while (line.end < end && last > line.first && letters[last - 1].character == ' ') --last;
      AddLine(letters, line.first, last, line.next);
    }
  }
  size_.y = static_cast<float>(lineCount_) * LineHeight();
  for (const Letter& letter : letters) cursors_.resize(letter.start + 1, letter.place);
}

TextLayout::Letters TextLayout::Read(std::string_view text) const {
  Letters letters;
  const std::string_view language = LanguageOf(text);
  Marks marks;
  for (std::string_view rest = text; !rest.empty();) {
    if (style_.hasMarks && marks.Take(rest)) continue;
    const std::size_t start = text.size() - rest.size();
    const char32_t character = TakeCharacter(rest);
    if (character == '\r') continue;
    const GlyphPlace glyph = character == '\n' ? GlyphPlace() : FindGlyph(character, language);
    letters.push_back({character, glyph, marks.Now(), start});
  }
  // Each paragraph ends with a line break, the last one too.
  letters.push_back({'\n', {}, {}, text.size()});
  return letters;
}

std::size_t TextLayout::SetInOneLine(Letters& letters, std::size_t first) {
  float x = 0;
  std::size_t i = first;
  for (; letters[i].character != '\n'; ++i) {
    if (i > first) x += Kerning(letters[i - 1].glyph, letters[i].glyph) * style_.size;
    letters[i].x = x;
    x += letters[i].glyph.advance * style_.size;
  }
  letters[i].x = x;
  preferredWidth_ = std::max(preferredWidth_, x);
  return i;
}

bool TextLayout::MayBreakBefore(const Letters& letters, std::size_t i) {
  const char32_t before = letters[i - 1].character, behind = letters[i].character;
  if (before != ' ' && behind != ' ') {
    return (BreaksAnywhere(before) || BreaksAnywhere(behind)) && !Closes(behind) && !Opens(before);
  }
  // French has a blank before its marks.
  return !Closes(letters[BehindBlanks(letters, i)].character);
}

bool TextLayout::CutsPhrase(const Letters& letters, std::size_t i) {
  if (CutsWord(letters[i - 1].character, letters[i].character)) return true;
  while (i > 0 && letters[i - 1].character == ' ') --i;
  if (i == 0 || Closes(letters[i - 1].character) || BreaksAnywhere(letters[i - 1].character)) return false;
  // Alone before the next sentence, the last word of one is taken for a part of that.
  std::size_t last = BehindBlanks(letters, i);
  while (letters[last].character != '\n' &&
         (letters[last].character != ' ' || Closes(letters[last + 1].character)))
    ++last;
  if (letters[last].character == ' ' && EndsSentence(letters[last - 1].character)) return true;

  std::size_t first = i;
  while (first > 0 && letters[first - 1].character != ' ') --first;
  if (first < 2) return false;
  const bool isShort = i - first <= 2 && letters[first].character < 0x530;  // two Korean letters say a lot
  return isShort || EndsSentence(letters[first - 2].character);
}

std::size_t TextLayout::LineEnd(const Letters& letters, std::size_t start, std::size_t end, float width,
                                bool keepsWords) {
  const auto fitsUpTo = [&](std::size_t i) { return letters[i].x - letters[start].x <= width + 0.01f; };
  if (width <= 0 || fitsUpTo(end)) return end;
  std::size_t most = start;
  while (fitsUpTo(most + 1)) ++most;
  if (keepsWords) {
    for (std::size_t i = most; i > start; --i) {
      if (!CutsPhrase(letters, i) && MayBreakBefore(letters, i)) return i;
    }
  }
  for (std::size_t i = most; i > start; --i) {
    if (MayBreakBefore(letters, i)) return i;
  }
  // A word that is longer than the line breaks anywhere.
  return std::max(most, start + 1);
}

std::vector<TextLayout::Line> TextLayout::BreakAt(const Letters& letters, std::size_t first, std::size_t end,
                                                  float width, bool keepsWords) {
  std::vector<Line> lines;
  for (std::size_t start = first; lines.empty() || start < end; start = lines.back().next) {
    const std::size_t last = LineEnd(letters, start, end, width, keepsWords);
    lines.push_back({start, last, BehindBlanks(letters, last)});
  }
  return lines;
}

std::vector<TextLayout::Line> TextLayout::BreakEvenly(const Letters& letters, std::size_t first,
                                                      std::size_t end) const {
  const auto breaksWord = [&](const Line& line) {
    return line.end < end && !MayBreakBefore(letters, line.end);
  };
  const auto cutsPhrase = [&](const Line& line) { return line.end < end && CutsPhrase(letters, line.end); };

  std::vector<Line> lines = BreakAt(letters, first, end, style_.width, false);
  if (lines.size() == 1) return lines;

  // Each sentence by itself reads best, unless one of them is so short that it stands there lost.
  std::vector<Line> sentences;
  float shortest = style_.width, longest = 0;
  for (std::size_t start = first, i = first + 1; i <= end; ++i) {
    if (i < end && !(EndsSentence(letters[i - 1].character) && MayBreakBefore(letters, i))) continue;
    const float width = letters[i].x - letters[start].x;
    shortest = std::min(shortest, width);
    longest = std::max(longest, width);
    sentences.push_back({start, i, BehindBlanks(letters, i)});
    start = i = sentences.back().next;
  }
  constexpr float kLeastPart = 0.33f;
  if (sentences.size() == lines.size() && longest <= style_.width && shortest > kLeastPart * longest)
    return sentences;

  // As narrow as it goes without one more line, unless a little wider keeps words whole.
  const float narrow = letters[end].x / static_cast<float>(lines.size());
  constexpr int kTries = 16;
  std::ptrdiff_t fewest = std::numeric_limits<std::ptrdiff_t>::max();
  for (int i = 0; i < 2 * kTries && fewest > 0; ++i) {
    const float width = std::lerp(narrow, style_.width, static_cast<float>(i / 2) / (kTries - 1));
    std::vector<Line> tried = BreakAt(letters, first, end, width, i % 2 == 1);
    if (tried.size() != lines.size() || std::ranges::any_of(tried, breaksWord)) continue;
    const std::ptrdiff_t cuts = std::ranges::count_if(tried, cutsPhrase);
    if (cuts < fewest) fewest = cuts, lines = std::move(tried);
  }
  return lines;
}

void TextLayout::AddLine(Letters& letters, std::size_t first, std::size_t last, std::size_t next) {
  const float width = letters[last].x - letters[first].x;
  const float free = style_.width > 0 ? style_.width - width : 0;
  const float left = free * style_.align - letters[first].x;
  const float y = -(static_cast<float>(lineCount_) * kLine + kBaseLine) * style_.size;
  for (std::size_t i = first; i <= next; ++i) {
    Letter& letter = letters[i];
    letter.place = {left + letters[std::min(i, last)].x, y};
    if (i >= last) continue;
    glyphs_.push_back({letter.place, letter.glyph.font, letter.glyph.index, letter.look.isBold,
                       letter.look.hasColour, letter.look.colour});
  }
  size_.x = std::max(size_.x, width);
  ++lineCount_;
}

Vector2 TextLayout::Cursor(std::size_t index) const {
  return cursors_.empty() ? Vector2(0, -kBaseLine * style_.size)
                          : cursors_[std::min(index, cursors_.size() - 1)];
}

}  // namespace engine

#include "engine/view/Text.h"

#include <algorithm>
#include <optional>

#include "engine/core/Text.h"
#include "engine/view/Glyphs.h"

namespace engine {
namespace {

// As parts of the letters' size. Capitals stand in the middle of their line.
constexpr float kLine = 1.25f, kBaseLine = 0.97f;

std::string textLanguage = "zh-Hans";

struct Look {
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
  const Look& Now() const { return open_.empty() ? plain_ : open_.back().look; }

  // Takes a mark off the text. False when what stands there is none.
  bool Take(std::string_view& text) {
    const std::size_t end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return false;
    std::string_view mark = text.substr(1, end - 1);
    Look look = Now();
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
    Look look;
  };
  Look plain_;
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
bool Opens(char32_t c) {
  constexpr std::u32string_view kOpening = U"（「『【〔〈《(";
  return kOpening.find(c) != kOpening.npos;
}

std::string_view LanguageOf(std::string_view text) {
  while (!text.empty()) {
    if (IsKana(TakeCharacter(text))) return "ja";
  }
  return textLanguage;
}

struct Letter {
  char32_t character;
  GlyphPlace glyph;
  Look look;
  float x = 0;             // from the start of its paragraph
  std::size_t start, end;  // bytes of the text
};

}  // namespace

void SetTextLanguage(std::string_view language) {
  textLanguage = language;
}

float TextLayout::LineHeight() const {
  return kLine * style_.size;
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style) : style_(style) {
  std::vector<Letter> letters;
  const std::string_view language = LanguageOf(text);
  Marks marks;
  for (std::string_view rest = text; !rest.empty();) {
    if (style.hasMarks && marks.Take(rest)) continue;
    const std::size_t start = text.size() - rest.size();
    const char32_t character = TakeCharacter(rest);
    if (character == '\r') continue;
    const GlyphPlace glyph = character == '\n' ? GlyphPlace() : FindGlyph(character, language);
    letters.push_back({character, glyph, marks.Now(), 0, start, text.size() - rest.size()});
  }

  cursors_.assign(text.size() + 1, Vector2(0));
  std::size_t cursor = 0;
  const auto moveCursors = [&](std::size_t to, Vector2 place) {
    for (; cursor <= to; ++cursor) cursors_[cursor] = place;
  };
  // Sets the letters from "first" to "last" as one line.
  const auto addLine = [&](std::size_t first, std::size_t last, float width) {
    const float free = std::max(style.width, 0.0f) > 0 ? style.width - width : 0;
    const float y = -(static_cast<float>(lineCount_) * kLine + kBaseLine) * style.size;
    const float left = free * style.align - (first < letters.size() ? letters[first].x : 0);
    for (std::size_t i = first; i < last; ++i) {
      const Letter& letter = letters[i];
      moveCursors(letter.start, {left + letter.x, y});
      if (letter.character == '\n') continue;
      glyphs_.push_back({{left + letter.x, y},
                         letter.glyph.font,
                         letter.glyph.index,
                         letter.look.isBold,
                         letter.look.hasColour,
                         letter.look.colour});
    }
    const Vector2 end(free * style.align + width, y);
    moveCursors(last < letters.size() ? letters[last].start : text.size(), end);
    // Where a line ends without a blank, the cursor stands before the next letter.
    if (last < letters.size() && letters[last].character != '\n' && letters[last].character != ' ') {
      cursor = letters[last].start;
    }
    size_.x = std::max(size_.x, width);
    ++lineCount_;
  };

  for (std::size_t first = 0; first <= letters.size();) {
    // One paragraph, first as a single line.
    std::size_t end = first;
    float x = 0;
    for (; end < letters.size() && letters[end].character != '\n'; ++end) {
      if (end > first) x += Kerning(letters[end - 1].glyph, letters[end].glyph) * style.size;
      letters[end].x = x;
      x += letters[end].glyph.advance * style.size;
    }
    preferredWidth_ = std::max(preferredWidth_, x);
    const auto after = [&](std::size_t i) { return i + 1 < end ? letters[i + 1].x : x; };

    std::size_t start = first;
    while (style.width > 0 && start < end && x - letters[start].x > style.width + 0.01f) {
      std::size_t fits = start;
      while (fits < end && after(fits) - letters[start].x <= style.width + 0.01f) ++fits;
      // The last place to break; a word that is longer than the line breaks anywhere.
      std::size_t next = 0;
      for (std::size_t i = fits; i > start && !next; --i) {
        const char32_t before = letters[i - 1].character, behind = letters[i].character;
        const bool isBlank = before == ' ' || behind == ' ';
        const bool isFree =
            (BreaksAnywhere(before) || BreaksAnywhere(behind)) && !Closes(behind) && !Opens(before);
        if (isBlank || isFree) next = i;
      }
      if (!next) next = std::max(fits, start + 1);
      std::size_t last = next;
      while (last > start && letters[last - 1].character == ' ') --last;
      addLine(start, last, last > start ? after(last - 1) - letters[start].x : 0);
      while (next < end && letters[next].character == ' ') ++next;
      start = next;
    }
    const bool hasBroken = start > first;
    if (start < end || !hasBroken) addLine(start, end, start < end ? x - letters[start].x : 0);
    first = end + 1;
  }
  size_.y = static_cast<float>(lineCount_) * LineHeight();
}

Vector2 TextLayout::Cursor(std::size_t index) const {
  return cursors_.empty() ? Vector2(0, -kBaseLine * style_.size)
                          : cursors_[std::min(index, cursors_.size() - 1)];
}

}  // namespace engine

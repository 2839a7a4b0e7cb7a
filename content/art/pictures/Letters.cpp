/*
 * Turns text into shapes by reading glyph outlines from a font through FreeType. Word decodes its
 * bytes into letters, Draw loads each one unscaled, traces it and scales it, and Word places the
 * results side by side. The constructor calls Draw itself to measure a capital D, and every later
 * size rests on that measure.
 */
#include "content/art/pictures/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cstdio>
#include <cstdlib>
#include <glm/common.hpp>
#include <string>

namespace art {
namespace {

// A font's y grows upwards and the canvas's downwards, so y changes sign and letters stand on 0
// with their tops below zero.
Point Place(const FT_Vector* v) {
  return {static_cast<float>(v->x), -static_cast<float>(v->y)};
}

std::vector<std::vector<Point>> Trace(FT_Outline& outline) {
  std::vector<std::vector<Point>> outlines;
  FT_Outline_Funcs steps = {};
  steps.move_to = [](const FT_Vector* to, void* all) {
    static_cast<std::vector<std::vector<Point>>*>(all)->push_back({Place(to)});
    return 0;
  };
  steps.line_to = [](const FT_Vector* to, void* all) {
    static_cast<std::vector<std::vector<Point>>*>(all)->back().push_back(Place(to));
    return 0;
  };
  // A curve with one control point becomes one with two, each two thirds of the way from an end to
  // that point. With x of 0, 30 and 60 they lie at 20 and 40, and the curve is the same.
  steps.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* all) {
    std::vector<Point>& points = static_cast<std::vector<std::vector<Point>>*>(all)->back();
    const Point start = points.back(), middle = Place(control), end = Place(to);
    AddCurve(points, glm::mix(start, middle, 2 / 3.0f), glm::mix(end, middle, 2 / 3.0f), end);
    return 0;
  };
  steps.cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* all) {
    AddCurve(static_cast<std::vector<std::vector<Point>>*>(all)->back(), Place(a), Place(b), Place(to));
    return 0;
  };
  FT_Outline_Decompose(&outline, &steps, &outlines);
  for (std::vector<Point>& points : outlines) points.push_back(points.front());
  return outlines;
}

// Letters of up to three bytes, which is all that a title needs.
std::u32string Decode(std::string_view text) {
  std::u32string letters;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    // A following byte adds six bits to the letter begun before it: C3 A9 gives 3, then 3 << 6 |
    // 0x29 = 0xE9.
    if ((byte & 0xC0) == 0x80 && !letters.empty()) {
      letters.back() = letters.back() << 6 | (byte & 0x3F);
    } else {
      letters.push_back(byte < 0x80 ? byte : byte < 0xE0 ? byte & 0x1F : byte & 0x0F);
    }
  }
  return letters;
}

}  // namespace

struct Letters::Face {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  float capital = 1;  // height of a capital D in the font's own units
};

Letters::Letters(std::string_view file, int face) : face_(std::make_unique<Face>()) {
  const std::string path(file);
  if (FT_Init_FreeType(&face_->library) != 0 ||
      FT_New_Face(face_->library, path.c_str(), face, &face_->face) != 0) {
    std::fprintf(stderr, "cannot read the font %s\n", path.c_str());
    std::exit(1);
  }
  // Here `capital` is still 1, so Draw returns the font's own units. A top at -700 gives 700, and
  // a size of 35 then scales by 0.05.
  face_->capital = -Draw('D', 1).shape.Bounds().low.y;
}

Letters::~Letters() {
  // The face goes first, as closing the library frees its faces too.
  FT_Done_Face(face_->face);
  FT_Done_FreeType(face_->library);
}

Letters::Letter Letters::Draw(char32_t letter, float size) const {
  if (FT_Load_Char(face_->face, static_cast<FT_ULong>(letter), FT_LOAD_NO_SCALE) != 0) return {};
  const float scale = size / face_->capital;
  const FT_GlyphSlot glyph = face_->face->glyph;
  Letter drawn{{}, static_cast<float>(glyph->advance.x) * scale};
  // A space has no points: its shape stays empty but its advance still counts.
  if (glyph->outline.n_points > 0) drawn.shape = Outlines(Trace(glyph->outline)).Scaled(scale);
  return drawn;
}

Shape Letters::Word(std::string_view word, float size, float hop, float gap) const {
  Shape all;
  float x = 0;
  const std::u32string letters = Decode(word);
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const Letter letter = Draw(letters[i], size);
    const bool isLow = i % 2 == 1;
    const Point foot(x + letter.advance / 2, 0);
    if (!letter.shape.IsEmpty()) {
      all = all | letter.shape.Moved(x, 0).Turned(isLow ? 3 : -3, foot).Moved(0, isLow ? hop : 0);
    }
    x += letter.advance + gap;
  }
  return all;
}

Shape Centred(const Shape& word, float x, float y) {
  return word.Moved(x - (word.Bounds().low.x + word.Bounds().high.x) / 2, y);
}

}  // namespace art

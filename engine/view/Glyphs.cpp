#include "engine/view/Glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <GLES3/gl3.h>

#include <cmath>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Packed.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/view/Graphics.h"

namespace engine {
namespace {

// Parts of the letters' size by which each outline grows all round. The interface wants plump letters.
constexpr float kThicker = 0.018f, kBold = 0.036f;
constexpr int kPageSize = 1024;
// One screen never needs as many, even in Chinese.
constexpr std::size_t kMostPages = 6;

enum FontId : std::uint16_t { kLatin, kPrinted, kJapanese, kKorean, kSimplified, kTraditional, kFonts };

struct FontFile {
  const char* name;
  float thicker;
  float scale = 1;
  float stroke = 0;  // what scaling takes from the width of its strokes
};
// The first font writes some small Cyrillic letters by hand, which children who have learnt the printed ones
// take for others. Those look like their capitals, made as high as the other small letters.
constexpr std::u32string_view kHandwritten = U"дийптцшщ";
constexpr float kSmallCapital = 0.667f;
// Korean letters are made of several small ones, which its font draws smaller than others.
constexpr FontFile kFiles[kFonts] = {
    {"Latin.ttf", kThicker},       {"Latin.ttf", kThicker, kSmallCapital, 0.03f},
    {"Japanese.ttf", kThicker},    {"Korean.ttf", 0, 1.1f},
    {"Chinese-simplified.otf", 0}, {"Chinese-traditional.otf", 0}};

// Pictures of letters, which go straight to the graphics device: nobody reads them again.
class Letters : public Texture {
 public:
  Letters() : Texture(kPageSize, kPageSize, TextureFormat::Alpha8, NoPixels()) {
    Store();
    const std::vector<std::uint8_t> clear(static_cast<std::size_t>(kPageSize) * kPageSize);
    Send(0, 0, kPageSize, kPageSize, clear);
  }
  void Add(int x, int y, int width, int height, const std::vector<std::uint8_t>& alpha) {
    Graphics::EditTexture(name_);
    Send(x, y, width, height, alpha);
  }

 private:
  static void Send(int x, int y, int width, int height, const std::vector<std::uint8_t>& alpha) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RED, GL_UNSIGNED_BYTE, alpha.data());
  }
};

// They lie there in rows.
struct Page {
  std::unique_ptr<Letters> texture = std::make_unique<Letters>();
  int x = 1, y = 1, rowHeight = 0;
};

struct GlyphKey {
  std::uint16_t font;
  std::uint16_t pixels;
  std::uint32_t index;
  bool isBold;
  bool operator==(const GlyphKey&) const = default;
};
struct GlyphHash {
  std::size_t operator()(const GlyphKey& key) const {
    return std::hash<std::uint64_t>()((std::uint64_t{key.index} << 32) | (std::uint64_t{key.font} << 17) |
                                      (std::uint64_t{key.pixels} << 1) | key.isBold);
  }
};

struct {
  FT_Library library = nullptr;
  FT_Face faces[kFonts] = {};
  // By the name of the file, which several faces share: they read from here.
  std::unordered_map<std::string_view, std::vector<std::byte>> unpacked;
  bool isTried[kFonts] = {};
  std::vector<Page> pages;
  std::unordered_map<GlyphKey, GlyphPicture, GlyphHash> pictures;
} fonts;

FT_Face Face(std::uint16_t font) {
  if (fonts.isTried[font]) return fonts.faces[font];
  fonts.isTried[font] = true;
  if (!fonts.library) FT_Init_FreeType(&fonts.library);
  const FontFile& file = kFiles[font];
  const std::string path = Files::PackagedFolder() / "fonts" / file.name;
  std::vector<std::byte>& bytes = fonts.unpacked[file.name];
  if (bytes.empty() && !Files::Exists(path)) bytes = ReadPacked(path + std::string(kPackedEnding));
  const FT_Error error =
      bytes.empty() ? FT_New_Face(fonts.library, path.c_str(), 0, &fonts.faces[font])
                    : FT_New_Memory_Face(fonts.library, reinterpret_cast<const FT_Byte*>(bytes.data()),
                                         static_cast<FT_Long>(bytes.size()), 0, &fonts.faces[font]);
  // Letters that are pictures have no measures of their own, and another kind of pixels.
  if (error != 0 || !FT_IS_SCALABLE(fonts.faces[font]) || fonts.faces[font]->units_per_EM == 0) {
    fonts.faces[font] = nullptr;
    Log::Error("the font \"" + path + "\" is missing or damaged");
  }
  return fonts.faces[font];
}

bool IsHangul(char32_t c) {
  return (c >= 0xAC00 && c <= 0xD7A3) || (c >= 0x1100 && c <= 0x11FF) || (c >= 0x3130 && c <= 0x318F);
}

// A page with room for a letter of this size at its free place.
Page& PageFor(int width, int height) {
  if (fonts.pages.empty()) fonts.pages.emplace_back();
  // A free pixel round each letter keeps its neighbours out when it is drawn larger.
  if (fonts.pages.back().x + width + 1 > kPageSize) {
    Page& page = fonts.pages.back();
    page.x = 1;
    page.y += page.rowHeight + 1;
    page.rowHeight = 0;
  }
  if (fonts.pages.back().y + height + 1 > kPageSize) fonts.pages.emplace_back();
  return fonts.pages.back();
}

// Draws the letter onto a page.
GlyphPicture Draw(const GlyphKey& key) {
  const FT_Face face = Face(key.font);
  const FontFile& file = kFiles[key.font];
  const float unit = 64 * static_cast<float>(key.pixels);  // the letters' size
  if (!face || FT_Set_Char_Size(face, 0, std::lround(unit * file.scale), 0, 0) != 0) return {};
  if (FT_Load_Glyph(face, key.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  const float thicker = file.thicker + (key.isBold ? kBold : 0);
  if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE && thicker > 0) {
    FT_Outline_Embolden(&face->glyph->outline, static_cast<FT_Pos>((thicker * 2 + file.stroke) * unit));
    // It grows to the right and up only.
    const auto back = static_cast<FT_Pos>(-thicker * unit);
    FT_Outline_Translate(&face->glyph->outline, back, back);
  }
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
  const FT_Bitmap& bitmap = face->glyph->bitmap;
  const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
  if (width == 0 || height == 0 || width + 2 > kPageSize || height + 2 > kPageSize) return {};

  Page& page = PageFor(width, height);
  std::vector<std::uint8_t> alpha;
  alpha.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
  for (int y = height - 1; y >= 0; --y) {
    const unsigned char* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
    alpha.insert(alpha.end(), row, row + width);
  }
  page.texture->Add(page.x, page.y, width, height, alpha);

  GlyphPicture picture;
  picture.size = Vector2(width, height);
  picture.offset = Vector2(face->glyph->bitmap_left, face->glyph->bitmap_top - height);
  picture.page = page.texture.get();
  constexpr float pixel = 1.0f / kPageSize;
  picture.part = {static_cast<float>(page.x) * pixel, static_cast<float>(page.y) * pixel,
                  static_cast<float>(width) * pixel, static_cast<float>(height) * pixel};
  page.x += width + 1;
  page.rowHeight = std::max(page.rowHeight, height);
  return picture;
}

}  // namespace

GlyphPlace FindGlyph(char32_t character, std::string_view language) {
  // Both Chinese fonts are asked: what looks the same in their regions lies in one of them.
  std::uint16_t order[] = {kLatin, kSimplified, kTraditional, kJapanese};
  if (kHandwritten.find(character) != kHandwritten.npos) {
    order[0] = kPrinted;
    character -= U'д' - U'Д';
  } else if (IsHangul(character)) {
    order[0] = kKorean;
  } else if (language == "ja") {
    order[1] = kJapanese;
    order[3] = kSimplified;
  } else if (language == "zh-Hant") {
    std::swap(order[1], order[2]);
  }
  for (const std::uint16_t font : order) {
    const FT_Face face = Face(font);
    const FT_UInt index = face ? FT_Get_Char_Index(face, character) : 0;
    if (index == 0) continue;
    FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE);
    const float advance =
        static_cast<float>(face->glyph->metrics.horiAdvance) / static_cast<float>(face->units_per_EM);
    return {font, index, advance * kFiles[font].scale + kFiles[font].stroke};
  }
  return {kLatin, 0, 0.5f};
}

float Kerning(const GlyphPlace& left, const GlyphPlace& right) {
  const FT_Face face = left.font == right.font ? Face(left.font) : nullptr;
  FT_Vector distance = {};
  if (!face || !FT_HAS_KERNING(face)) return 0;
  FT_Get_Kerning(face, left.index, right.index, FT_KERNING_UNSCALED, &distance);
  return static_cast<float>(distance.x) / static_cast<float>(face->units_per_EM);
}

const GlyphPicture& GlyphPicture::Of(std::uint16_t font, std::uint32_t index, int pixels, bool isBold) {
  const GlyphKey key{font, static_cast<std::uint16_t>(pixels), index, isBold};
  const auto known = fonts.pictures.find(key);
  return known != fonts.pictures.end() ? known->second : fonts.pictures.emplace(key, Draw(key)).first->second;
}

void GlyphPicture::Trim() {
  if (fonts.pages.size() <= kMostPages) return;
  fonts.pictures.clear();
  fonts.pages.clear();
}

}  // namespace engine

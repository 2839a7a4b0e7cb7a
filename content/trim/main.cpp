// trim FOLDER: writes the fonts that the game draws its letters with. They are the system's, with only those
// letters that texts and keyboards can ask them for (see FindGlyph), and without what serves typesetters.
// Their tables of names stay out, too: some licences keep those names for whole fonts.
#include <hb-subset.h>
#include <iconv.h>

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

namespace {

template <auto Destroy>
struct Destroyer {
  void operator()(auto* object) const { Destroy(object); }
};
using Blob = std::unique_ptr<hb_blob_t, Destroyer<hb_blob_destroy>>;
using Face = std::unique_ptr<hb_face_t, Destroyer<hb_face_destroy>>;
using Font = std::unique_ptr<hb_font_t, Destroyer<hb_font_destroy>>;
using Letters = std::unique_ptr<hb_set_t, Destroyer<hb_set_destroy>>;
using Wishes = std::unique_ptr<hb_subset_input_t, Destroyer<hb_subset_input_destroy>>;

// Which letters a region uses, as its old character set has them.
class Standard {
 public:
  explicit Standard(const char* name) : converter_(iconv_open(name, "UTF-32LE")) {
    if (converter_ == reinterpret_cast<iconv_t>(-1))
      throw std::runtime_error(std::string("no standard ") + name);
  }
  ~Standard() { iconv_close(converter_); }
  Standard(const Standard&) = delete;
  Standard& operator=(const Standard&) = delete;

  bool Knows(char32_t letter) const {
    char text[4], result[8];
    for (int i = 0; i < 4; ++i) text[i] = static_cast<char>(letter >> (8 * i));
    char *from = text, *to = result;
    std::size_t length = sizeof text, room = sizeof result;
    return iconv(converter_, &from, &length, &to, &room) == 0;
  }

 private:
  iconv_t converter_;
};

Face Open(const std::string& file, unsigned face) {
  const Blob blob(hb_blob_create_from_file_or_fail(("/usr/share/fonts/" + file).c_str()));
  if (!blob) throw std::runtime_error("cannot read " + file);
  return Face(hb_face_create(blob.get(), face));
}

void Write(
    const std::filesystem::path& target, const Face& face,
    const std::function<bool(char32_t)>& isKept = [](char32_t) { return true; }) {
  const Wishes wishes(hb_subset_input_create_or_fail());
  const Letters all(hb_set_create());
  hb_face_collect_unicodes(face.get(), all.get());
  for (hb_codepoint_t letter = HB_SET_VALUE_INVALID; hb_set_next(all.get(), &letter);)
    if (isKept(letter)) hb_set_add(hb_subset_input_unicode_set(wishes.get()), letter);
  // Outlines that share parts take more space once they are packed.
  hb_subset_input_set_flags(wishes.get(), HB_SUBSET_FLAGS_NO_HINTING | HB_SUBSET_FLAGS_DESUBROUTINIZE);
  for (const char* table : {"BASE", "GDEF", "GPOS", "GSUB", "VORG", "name", "vhea", "vmtx"})
    hb_set_add(hb_subset_input_set(wishes.get(), HB_SUBSET_SETS_DROP_TABLE_TAG),
               hb_tag_from_string(table, 4));
  const Face trimmed(hb_subset_or_fail(face.get(), wishes.get()));
  if (!trimmed) throw std::runtime_error("cannot trim a font to " + target.string());
  const Blob bytes(hb_face_reference_blob(trimmed.get()));
  unsigned size = 0;
  const char* const start = hb_blob_get_data(bytes.get(), &size);
  if (!std::ofstream(target, std::ios::binary).write(start, size).flush())
    throw std::runtime_error("cannot write " + target.string());
}

bool IsWithin(char32_t letter, char32_t first, char32_t last) {
  return letter >= first && letter <= last;
}
bool IsHangul(char32_t letter) {
  return IsWithin(letter, 0x1100, 0x11FF) || IsWithin(letter, 0x3130, 0x318F) ||
         IsWithin(letter, 0xA960, 0xA97F) || IsWithin(letter, 0xAC00, 0xD7FF);
}
// Fonts may have a blank in place of a letter that they lack.
bool Draws(const Font& font, char32_t letter) {
  hb_codepoint_t glyph = 0;
  hb_glyph_extents_t extents{};
  return hb_font_get_nominal_glyph(font.get(), letter, &glyph) &&
         hb_font_get_glyph_extents(font.get(), glyph, &extents) && extents.width != 0;
}
// Ideographs beyond the 20,902 of everyday life and names, and the parts that dictionaries sort them by.
bool IsRare(char32_t letter) {
  return IsWithin(letter, 0x2E80, 0x2FDF) || IsWithin(letter, 0x3400, 0x4DBF) ||
         IsWithin(letter, 0x9FA6, 0x9FFF) || IsWithin(letter, 0xF900, 0xFAFF) || letter >= 0x20000;
}

// Many ideographs look different in both regions. Each font has those of its own region, and of what looks
// the same in both, the first one has it. That also helps out the Korean font, which draws the syllables that
// words are made of, but not all that stand there for a moment while one is typed.
void WriteAsian(const std::filesystem::path& folder) {
  const Face korean = Open("truetype/woowa-bm/BMJUA_ttf.ttf", 0);
  const Font koreanFont(hb_font_create(korean.get()));
  const auto isKorean = [&](char32_t letter) { return IsHangul(letter) && Draws(koreanFont, letter); };
  Write(folder / "Korean.ttf", korean, isKorean);

  const std::string file = "opentype/noto/NotoSansCJK-Bold.ttc";
  const Face simplified = Open(file, 2), traditional = Open(file, 3);
  const Standard mainland("GB2312"), taiwan("BIG5");
  const Font fonts[] = {Font(hb_font_create(simplified.get())), Font(hb_font_create(traditional.get()))};
  const auto looksTheSame = [&](char32_t letter) {
    hb_codepoint_t glyphs[2] = {};
    for (int i = 0; i < 2; ++i) hb_font_get_nominal_glyph(fonts[i].get(), letter, &glyphs[i]);
    return glyphs[0] == glyphs[1];
  };
  Write(folder / "Chinese-simplified.otf", simplified, [&](char32_t letter) {
    if (IsHangul(letter)) return IsWithin(letter, 0xAC00, 0xD7A3) && !isKorean(letter);
    return !IsRare(letter) && (looksTheSame(letter) || mainland.Knows(letter) || !taiwan.Knows(letter));
  });
  Write(folder / "Chinese-traditional.otf", traditional,
        [&](char32_t letter) { return !IsRare(letter) && !looksTheSame(letter) && taiwan.Knows(letter); });
}

}  // namespace

int main(int count, char** arguments) try {
  if (count != 2) {
    std::fprintf(stderr, "usage: trim FOLDER\n");
    return 2;
  }
  const std::filesystem::path folder = arguments[1];
  std::filesystem::create_directories(folder);
  Write(folder / "Latin.ttf", Open("truetype/comfortaa/Comfortaa-Bold.ttf", 0));
  Write(folder / "Japanese.ttf", Open("truetype/motoya-l-maruberi/MTLmr3m.ttf", 0));
  WriteAsian(folder);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "trim: %s\n", error.what());
  return 1;
}

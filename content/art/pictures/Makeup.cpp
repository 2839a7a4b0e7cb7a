/*
 * Puts the salon's tabs and its hair colours into the album, each with a path, a size and a
 * function that paints it. Tabs are white icons found by name; hair colours share one drawing of a
 * lock, filled by index.
 */
#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

// The beauty salon's tabs, and its colours for hair. All that is put on a face has a picture of
// itself.
namespace art {
namespace {

struct Tab {
  std::string_view name, icon;
};
constexpr Tab kTabs[] = {
    {"girl_eyeshadows", "eyeshadow"},
    {"girl_lipsticks", "lipstick"},
    {"girl_cheek", "cheek"},
    {"painting", "facepaint"},
    {"girl_hair", "hair"},
    {"hair", "haircolour"},
    {"girl_accessories", "accessory"},
    {"girl_eyebrows", "eyebrow"},
    {"girl_lenses", "lens"},
    {"skincolor", "skin"},
    {"boy_hair", "boyhair"},
    {"boy_accessories", "accessory"},
    {"boy_beards", "beard"},
    {"boy_moustache", "moustache"},
    {"boy_eyebrows", "eyebrow"},
    {"boy_lenses", "lens"},
    {"hat", "hat"},
};

// The first one is the hair's own, of which nobody knows the colour.
constexpr Colour kHairs[] = {0xFFFFFF, 0xE8482A, 0xEE8A3A, 0xCFA05A, 0xC8DC4A, 0x8ED84A, 0x3FC84A,
                             0x3FD8C4, 0x3FC0E8, 0x3F84E8, 0x3F58E8, 0x6E48E8, 0x9440E8, 0xCC40E8,
                             0xE840B4, 0xE84080, 0xE84058, 0xF0E040, 0xE4E2EE, 0x7A3C1C, 0x2E2A2E};

Shape Lock() {
  return Path(
      "M50 8 C84 14 100 44 92 78 C88 96 74 108 58 114 C66 100 64 92 56 88 C40 102 22 98 14 84 C26 84 32 80 "
      "34 72 C16 66 8 46 18 28 C24 16 36 8 50 8Z",
      4);
}

void DrawHairColour(Canvas& canvas, int index) {
  const Shape lock = Lock();
  canvas.Paint(lock.Grown(6).Moved(0, 4), kShadow);
  canvas.Paint(lock.Grown(6), kWhite);
  // The white of kHairs[0] is never painted. The lock is filled with one brown, then a dark band
  // covers it up to x = 38 and a light one from 68, which leaves 30 of the brown between them.
  if (index == 0) {  // three natural ones
    canvas.Paint(lock, 0xB5612E);
    canvas.Paint(lock & Rectangle(0, 0, 38, 120), 0x4A2E24);
    canvas.Paint(lock & Rectangle(68, 0, 40, 120), 0xEDBE6A);
  } else {
    canvas.Paint(lock, kHairs[index]);
  }
  // The strands are cut to the lock, so that their width can't spill onto its white rim.
  for (const auto& [path, width] :
       {std::pair("M40 22 C24 40 34 62 50 76", 5.0f), {"M58 22 C76 40 78 66 66 92", 5.0f}})
    canvas.Paint(Line(path, width) & lock, Colour(0x2D2A5C, 0.22f));
  canvas.Paint(Line("M52 18 C64 20 74 30 78 42", 6) & lock, kGlint);
}

}  // namespace

void AddMakeup(Album& album) {
  for (const Tab& tab : kTabs) {
    // The painter keeps a reference to its row, which holds because kTabs lasts as long as the
    // program. Two tabs may share an icon, as those for accessories do.
    album.Add(fmt::format("sprite/category/{}", tab.name), {100, 100}, "tab of the beauty salon",
              [&tab](Canvas& canvas) { FindIcon(tab.icon).DrawPlain(canvas, 100); });
  }
  // The order of kHairs makes the names: index 0 is hair_color_001 and index 20 is hair_color_021.
  // A colour put in between renames all that follow.
  for (int i = 0; i < static_cast<int>(std::size(kHairs)); ++i) {
    album.Add(fmt::format("sprite/hair/hair_color_{:03}", i + 1), {108, 126}, "a colour of hair",
              [i](Canvas& canvas) { DrawHairColour(canvas, i); });
  }
}

}  // namespace art

/*
 * Fills the album with pictures under fixed paths, each with a size, a description and a function
 * that paints it. AddNamed is the way in: it walks the two tables of rows, adds plates and discs
 * for heads and the challenges, then calls AddPlaces, AddSpaSteps and AddCaptions. Painters either
 * look an icon up by name or build shapes and paint them from back to front. They hold references
 * only to rows at namespace scope; what comes from a local table or a loop is copied.
 */
#include <fmt/format.h>

#include <algorithm>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Buttons.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Letters.h"
#include "content/art/pictures/Palette.h"

// Pictures that the game asks for by fixed names. Most are drawings that exist: add a row with the name, the
// drawing, its size and colours.
namespace art {
namespace {

// Enough for an icon alone, where AddNamed reads just the paint's `icon` and `holes`.
constexpr Paint Plain(const Colour& colour, const Colour& holes = kWhite) {
  return {colour, colour, colour, holes};
}

// When isClear is set the paint is not read, so such rows leave it empty.
struct Row {
  std::string_view path, icon;
  int size;
  Paint paint;
  bool isClear = false;  // white, and one sees through its holes
};

// Buttons with their lip, as all others.
const Row kNamedButtons[] = {
    {"ui/icon_clothes_01", "dressup", 104, kSun}, {"ui/icon_Beauty Shop_01", "makeup", 104, kSun},
    {"ui/icon_spa_01", "spa", 104, kSun},         {"ui/icon_dance_01", "dance", 104, kSun},
    {"ui/icon_doctor_01", "clinic", 104, kSun},   {"ui/icon_teamclub_01", "team", 104, kSun},
    {"ui/icon_selfie_01", "photo", 104, kSun},    {"common_btn_yes_01", "next", 104, kSun},
};

// Icons alone. White ones stand on a coloured button.
const Row kNamedIcons[] = {
    {"sprite/ui/icon_tops", "top", 100, {}, true},
    {"sprite/ui/icon_shirt", "shirt", 100, {}, true},
    {"sprite/ui/icon_bottom", "bottom", 100, {}, true},
    {"sprite/ui/icon_shoes", "shoes", 100, {}, true},
    {"sprite/ui/icon_coat", "coat", 100, {}, true},
    {"sprite/ui/icon_hat", "hat", 100, {}, true},
    {"sprite/category/stage_setting_wallgraffiti", "wall", 100, {}, true},
    {"sprite/category/stage_setting_audio", "speaker", 100, {}, true},
    {"sprite/category/stage_setting_floor", "floor", 100, {}, true},
    {"sprite/category/stage_setting_musics", "music", 100, {}, true},
    {"sprite/role_boy", "boyhead", 100, Plain(kBoys)},
    {"sprite/role_girl", "girlhead", 100, Plain(kGirls)},
};

// The steps of a spa visit; "_xz" is the chosen one.
constexpr std::pair<std::string_view, std::string_view> kSpaSteps[] = {
    {"cleanser", "cleanser"}, {"mask", "mask"},      {"pimple", "leaf"},         {"nosestrip", "nosestrip"},
    {"steam", "steam"},       {"pouch", "eyepatch"}, {"concealer", "concealer"}, {"perfume", "perfume"}};

void AddSpaSteps(Album& album) {
  constexpr int kSize = 64;
  for (const auto& [step, icon] : kSpaSteps) {
    album.Add(fmt::format("spa_category/spa_{}", step), {kSize, kSize}, "step of the spa",
              [icon = icon](Canvas& canvas) { FindIcon(icon).DrawPlain(canvas, kSize); });
    album.Add(fmt::format("spa_category/spa_{}_xz", step), {kSize, kSize}, "step of the spa, chosen",
              [icon = icon](Canvas& canvas) {
                // Half of 64 in both directions puts the centre at (32, 32). Unlike the plain
                // version, the chosen one takes its colour from the spa's scene.
                FindIcon(icon).Draw(canvas, Point(kSize) / 2.0f, kSize, kScenes[kSpa].paint.face, kWhite);
              });
  }
}

// A ribbon below a finished photo.
void AddCaptions(Album& album) {
  struct Caption {
    std::string_view path;
    Colour face, lip;
    std::string_view left, right;
  };
  const Caption captions[] = {{"ui/photo/caption-girl", kGirls, kScenes[kMakeup].paint.lip, "heart", "star"},
                              {"ui/photo/caption-boy", kBoys, kScenes[kTeam].paint.lip, "star", "music"}};
  for (const Caption& caption : captions) {
    // Each painter copies its caption, since the array is gone once this function returns.
    album.Add(std::string(caption.path), {360, 84}, "below a finished photo", [caption](Canvas& canvas) {
      // 180 is the middle of the 360 wide picture, so the left end is drawn once and mirrored for
      // the right.
      const Shape end = Path("M0 22 H70 V80 H0 L20 51Z", 4);
      canvas.Paint(end | end.Mirrored(180), caption.lip);
      // The band runs from x = 44 to 316 and must be painted after the ends, whose inner 26 it
      // covers.
      canvas.Paint(Rectangle(44, 4, 272, 64, 16), caption.face);
      canvas.Paint(Rectangle(58, 11, 244, 5, 2.5f), kGlint);
      FindIcon(caption.left).Draw(canvas, {104, 38}, 36, kSun.face, caption.lip);
      FindIcon("photo").Draw(canvas, {180, 37}, 46, kWhite, caption.lip);
      FindIcon(caption.right).Draw(canvas, {256, 38}, 36, kSun.face, caption.lip);
    });
  }
}

// The disc fills the square of 124. Its shadow reaches down to 130, past the square by the same 6
// that AddNamed gives as the third number of the size.
void DrawHeadDisc(Canvas& canvas, const Colour& side) {
  const Shape disc = Circle(62, 62, 62);
  canvas.Paint(disc.Moved(0, 6), kShadow);
  canvas.Paint(disc, kWhite);
  canvas.Paint(disc.Grown(-6), Mix(kWhite, side, 0.55f));
}

struct Metal {
  Colour face, lip;
};
constexpr Metal kMetals[] = {{0xFFC92E, 0xEE9420}, {0xC9D3E6, 0x8C97B8}, {0xE8965A, 0xB4643A}};

// Both tails mirror each other about x = 48, the middle of a picture 96 wide. Their tops at y = 58
// lie under the discs, which reach to 86 or 88, so the ribbons have to be painted first.
Shape Ribbons() {
  return Path("M22 58 L10 98 L26 92 L36 104 L46 66Z", 3) | Path("M74 58 L86 98 L70 92 L60 104 L50 66Z", 3);
}

// With room for any number.
void DrawPlace(Canvas& canvas) {
  const Paint& violet = kScenes[kDressup].paint;
  canvas.Paint(Ribbons(), kGirls);
  canvas.Paint(Circle(48, 44, 44), violet.lip);
  // One higher and 2 smaller than the disc below it, so the lip shows 1 at the top and 3 at the
  // bottom, which makes it look thick.
  canvas.Paint(Circle(48, 43, 42), violet.face);
  canvas.Paint(Circle(48, 43, 35), kWhite);
}

void DrawMedal(Canvas& canvas, int place) {
  // The place must be 1, 2 or 3, as it picks the metal at place - 1 without a check.
  const Metal& metal = kMetals[place - 1];
  canvas.Paint(Ribbons(), place == 1 ? kRed.face : place == 2 ? kBoys : kLeaf.face);
  canvas.Paint(Circle(48, 44, 42), kWhite);
  canvas.Paint(Circle(48, 44, 37), metal.lip);
  canvas.Paint(Circle(48, 42, 34), metal.face);
  // Each drawing opens the font for itself, because one Letters must not serve two threads at
  // once.
  const Letters letters(kTitleFont);
  // The zero at the end is needed: the text is measured up to it when it becomes a string_view.
  const char digit[] = {static_cast<char>('0' + place), 0};
  const Shape number = letters.Word(digit, 36, 0, 0);
  // Word starts the digit near x = 0 and tilts it even when hop is 0, so the middle is taken from
  // the finished bounds. A digit from 2 to 22 has its middle at 12 and moves by 36 to stand at 48.
  const float middle = (number.Bounds().low.x + number.Bounds().high.x) / 2;
  canvas.Paint(number.Moved(48 - middle, 61).Grown(4), metal.lip);
  canvas.Paint(number.Moved(48 - middle, 60), kWhite);
}

void AddPlaces(Album& album) {
  // Several names lead to one drawing: ranking_2st and ranking_2nd are both asked for and both
  // show place 2. Removing a spelling removes that picture.
  for (const auto& [path, place] : std::initializer_list<std::pair<const char*, int>>{{"ico_top1", 1},
                                                                                      {"ico_top2", 2},
                                                                                      {"ico_top3", 3},
                                                                                      {"ranking_1st", 1},
                                                                                      {"ranking_2st", 2},
                                                                                      {"ranking_3st", 3},
                                                                                      {"ranking_2nd", 2},
                                                                                      {"ranking_3rd", 3}}) {
    album.Add(path, {96, 106}, fmt::format("place {}", place),
              [place = place](Canvas& canvas) { DrawMedal(canvas, place); });
  }
  album.Add("ui/badges/place", {96, 106}, "behind the number of a place in the ranking", &DrawPlace);
}

}  // namespace

void AddNamed(Album& album) {
  for (const Row& button : kNamedButtons) {
    album.Add(std::string(button.path), {button.size, button.size, kButtonMargin}, "button that leads on",
              [&button](Canvas& canvas) { DrawRoundButton(canvas, button.size, button.paint, button.icon); });
  }
  for (const Row& icon : kNamedIcons) {
    album.Add(std::string(icon.path), {icon.size, icon.size}, "icon", [&icon](Canvas& canvas) {
      const float size = static_cast<float>(icon.size);
      // Leaves the painter here, so a clear icon never reaches the coloured drawing below.
      if (icon.isClear) return FindIcon(icon.icon).DrawPlain(canvas, size);
      // At 0.96 an icon of 100 is drawn 96 wide, which leaves 2 free on each side.
      FindIcon(icon.icon).Draw(canvas, {size / 2, size / 2}, size * 0.96f, icon.paint.icon, icon.paint.holes);
    });
  }

  struct Side {
    std::string_view name, head, portrait;
    Colour face;
  };
  // The list lives only as long as the loop, so the painters below copy `side`. Its names are
  // literals and outlast it.
  for (const Side& side : {Side{"bg_girl_name", "sprite/head_bg_01", "ui/plates/portrait-girl-124", kGirls},
                           Side{"bg_boy_name", "sprite/head_bg_02", "ui/plates/portrait-boy-124", kBoys}}) {
    album.Add(std::string(side.name), {184, 50}, "plate for a name", [side](Canvas& canvas) {
      // Each radius is half its height, 25 of 50 and 20 of 40, so the ends are round and a white
      // rim of 5 stays even all the way.
      canvas.Paint(Rectangle(0, 0, 184, 50, 25), kWhite);
      canvas.Paint(Rectangle(5, 5, 174, 40, 20), side.face);
    });
    // The same disc goes in under two paths, one for each use.
    for (std::string_view head : {side.head, side.portrait})
      album.Add(std::string(head), {124, 124, 6}, "behind a head",
                [side](Canvas& canvas) { DrawHeadDisc(canvas, side.face); });
  }

  // Challenges on the map, by their place in the list.
  constexpr SceneIndex kChallenges[] = {kTeam, kDressup, kDance};
  // The index gives both name and colours: 0 becomes ui/battle_01 in the paint of kTeam. The bound
  // of 3 must match the length of kChallenges, and i is captured by value because it changes with
  // each turn.
  for (int i = 0; i < 3; ++i) {
    album.Add(fmt::format("ui/battle_0{}", i + 1), {96, 96, kButtonMargin}, "a challenge",
              [=](Canvas& canvas) { DrawRoundButton(canvas, 96, kScenes[kChallenges[i]].paint, "contest"); });
  }
  AddPlaces(album);
  AddSpaSteps(album);
  AddCaptions(album);
}

}  // namespace art

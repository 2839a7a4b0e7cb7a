#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Buttons.h"
#include "content/art/pictures/Icons.h"

namespace art {
namespace {

struct State {
  std::string_view ending, use;
  bool isPressed, isOff;
};
constexpr State kStates[] = {
    {"", "at rest", false, false}, {"-pressed", "pressed", true, false}, {"-off", "not ready", false, true}};

// The name says colour, size and icon, such as "white-96-back". Few have to wait until they are ready.
void AddButton(Album& album, std::string_view colour, const Paint& paint, const ButtonBody& body,
               std::string_view icon, bool canWait = false) {
  const std::string size =
      body.isRound ? fmt::format("{}", body.height) : fmt::format("{}x{}", body.width, body.height);
  for (const State& state : kStates) {
    if (state.isOff && !canWait) continue;
    const Paint shown = state.isOff ? kOff : paint;
    album.Add(
        fmt::format("ui/buttons/{}-{}{}{}{}", colour, size, icon.empty() ? "" : "-", icon, state.ending),
        {body.width, body.height, kButtonMargin}, fmt::format("button, {}", state.use), [=](Canvas& canvas) {
          const Point middle = DrawBody(canvas, body, shown, state.isPressed);
          if (icon.empty()) return;
          const float share = body.isRound ? 0.62f : 0.74f;
          FindIcon(icon).Draw(canvas, middle, static_cast<float>(body.height) * share, shown.icon,
                              shown.holes);
        });
  }
}

// The chosen one of a row is larger, and white like the list that it opens.
void AddChosen(Album& album, const Scene& scene) {
  album.Add(fmt::format("ui/buttons/{}-108-chosen", scene.name), {108, 108, kButtonMargin}, "chosen button",
            [&scene](Canvas& canvas) {
              const Shape disc = Circle(54, 54, 54);
              canvas.Paint(disc.Moved(0, 6), kShadow);
              canvas.Paint(disc, kWhite);
              canvas.Paint(disc.Grown(-5), scene.paint.face);
              canvas.Paint(disc.Grown(-12), kPaper);
            });
}

ButtonBody Round(int size) {
  return {size, size, true};
}

using Names = std::vector<std::string_view>;

}  // namespace

void DrawRoundButton(Canvas& canvas, int size, const Paint& paint, std::string_view icon) {
  const Point middle = DrawBody(canvas, Round(size), paint, false);
  FindIcon(icon).Draw(canvas, middle, static_cast<float>(size) * 0.62f, paint.icon, paint.holes);
}

void AddIcons(Album& album) {
  for (const NamedIcon& icon : Icons()) {
    album.Add(fmt::format("ui/icons/{}", icon.name), {100, 100}, "icon in white, to be tinted",
              [&icon](Canvas& canvas) { icon.icon.DrawPlain(canvas, 100); });
  }
}

// Only what a screen shows: a further button is a word here.
void AddButtons(Album& album) {
  // Those that lead on.
  AddButton(album, "sun", kSun, Round(204), "play");
  for (std::string_view icon : {"photo", "yes"}) AddButton(album, "sun", kSun, Round(148), icon);
  AddButton(album, "white", Quiet(kInk), Round(148), "photo");
  AddButton(album, "sun", kSun, Round(72), "next");
  AddButton(album, "sun", kSun, {84, 60, false}, "next");
  AddButton(album, "white", Quiet(kInk), {84, 60, false}, "next");
  AddButton(album, "sun", kSun, {200, 76, false}, "contest", true);
  for (std::string_view icon : {"next", "yes"}) AddButton(album, "sun", kSun, Round(104), icon);
  AddButton(album, "sun", kSun, Round(104), "contest", true);

  // Quiet ones. Where several stand together, each icon has its own colour.
  auto quiet = [&](int size, const Colour& icon, const Names& icons) {
    for (std::string_view name : icons) AddButton(album, "white", Quiet(icon), Round(size), name);
  };
  quiet(96, kInk, {"back", "pause", "home", "share", "save"});
  quiet(96, kFilm, {"film"});
  quiet(88, kInk, {"globe", "sound", "mute", "film", "bin"});
  quiet(88, kRed.face, {"close"});
  quiet(88, kGirls, {"heart"});
  quiet(72, kInk, {"shield", "terms"});
  quiet(72, kSoft, {"minus"});
  quiet(72, kRed.face, {"close"});
  quiet(72, kFilm, {"pencil"});
  quiet(72, kScenes[kDressup].paint.face, {"rank"});

  // Scenes and what they offer, in the scene's colour.
  auto offers = [&](SceneIndex scene, int size, const Names& icons) {
    for (std::string_view icon : icons) {
      AddButton(album, kScenes[scene].name, kScenes[scene].paint, Round(size), icon);
    }
  };
  AddButton(album, "girls", Bright(kGirls, 0xC63F7C), Round(124), "girlhead");
  AddButton(album, "boys", Bright(kBoys, 0x1A77BE), Round(124), "boyhead");
  for (const Scene& scene : kScenes) AddButton(album, scene.name, scene.paint, Round(108), scene.name);
  offers(kSpa, 96, {"flip", "live"});
  offers(kClinic, 96, {"picture", "album"});
  offers(kTeam, 96, {"friend", "nofriend", "share"});
  offers(kDressup, 96, {"sparkle"});
  for (const Skill& skill : kSkills) offers(skill.colour, 108, {skill.icon});

  // Without an icon, for a label or an icon that comes from elsewhere.
  for (int size : {88, 96}) {
    AddButton(album, "white", Quiet(kInk), Round(size), "");
    AddButton(album, "sun", kSun, Round(size), "");
    AddButton(album, "dressup", kScenes[kDressup].paint, Round(size), "");
  }
  for (SceneIndex scene : {kMakeup, kSpa, kTeam}) {
    AddButton(album, kScenes[scene].name, kScenes[scene].paint, Round(88), "");
    AddChosen(album, kScenes[scene]);
  }
  AddButton(album, "leaf", kLeaf, Round(96), "");
  AddButton(album, "off", kOff, Round(96), "");
  for (int width : {160, 240}) {
    AddButton(album, "white", Quiet(kInk), {width, 76, false}, "");
    AddButton(album, "off", kOff, {width, 76, false}, "");
  }
  AddButton(album, "sun", kSun, {160, 76, false}, "");
}

}  // namespace art

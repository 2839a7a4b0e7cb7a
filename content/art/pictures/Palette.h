// The colours of the interface.
#pragma once

#include "content/art/pictures/Canvas.h"

namespace art {

inline constexpr Colour kWhite = 0xFFFFFF, kInk = 0x2D2A5C, kSoft = 0x77739F, kPaper = 0xFFFAF1;
inline constexpr Colour kInset = 0xF0E9F7, kLine = 0xDDD4EE, kTaskDone = 0xDDF4E4;
inline constexpr Colour kFilm = 0x5B66E6, kGirls = 0xF0609E, kBoys = 0x2F9CEB;
inline constexpr Colour kNight = 0x4A467E;  // ink in the light: empty bars, dark plates
inline constexpr Colour kShadow = {0x2D2A5C, 0.2f}, kGlint = {0xFFFFFF, 0.6f};

// What can be pressed has a face and a darker lip below it.
struct Paint {
  Colour face, lip, icon, holes;  // the last is for the holes in the icon
};

constexpr Paint Bright(const Colour& face, const Colour& lip) {
  return {face, lip, kWhite, lip};
}
constexpr Paint Quiet(const Colour& icon) {
  return {kWhite, 0xC6C1E2, icon, kWhite};
}

inline constexpr Paint kSun = {0xFFC92E, 0xEE9420, kInk, 0xFFC92E};
inline constexpr Paint kOff = {0xDAD6EC, 0xBDB8D8, 0x9A95BE, 0xDAD6EC};
inline constexpr Paint kLeaf = Bright(0x35BF6B, 0x1E9650), kRed = Bright(0xF2545B, 0xC9343E);

struct Scene {
  std::string_view name;  // also that of its icon
  Paint paint;
};
inline constexpr Scene kScenes[] = {
    {"dressup", Bright(0x9B61E0, 0x7541B6)}, {"makeup", Bright(0xF0609E, 0xC63F7C)},
    {"spa", Bright(0x20B9C2, 0x128F99)},     {"dance", Bright(0xFA8038, 0xD15A1C)},
    {"clinic", Bright(0x4FBC6C, 0x32944D)},  {"team", Bright(0x2F9CEB, 0x1A77BE)},
    {"photo", Bright(0xF0584F, 0xC43A35)},
};
enum SceneIndex { kDressup, kMakeup, kSpa, kDance, kClinic, kTeam, kPhoto };

// What the dance school teaches, in the order of its buttons.
struct Skill {
  std::string_view icon;
  SceneIndex colour;
};
inline constexpr Skill kSkills[] = {{"body", kTeam}, {"hands", kMakeup}, {"jump", kSpa}, {"leg", kClinic}};

}  // namespace art

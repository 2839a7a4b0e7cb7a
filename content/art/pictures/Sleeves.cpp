#include "content/art/pictures/Sleeves.h"

#include <fmt/format.h>

#include <iterator>

#include "content/art/common/Files.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

// What stands for a song, in white: its kind of music.
void PaintSign(Canvas& canvas, int number, const Colour& sleeve) {
  constexpr Point kMiddle(40, 41);
  const auto paint = [&](const Shape& sign) { canvas.Paint(sign.Moved(kMiddle.x, kMiddle.y), kWhite); };
  const auto paintIcon = [&](std::string_view name, float size) {
    FindIcon(name).Draw(canvas, kMiddle, size, kWhite, sleeve);
  };
  switch (number) {
    case 1: {  // a disco ball
      const Shape ball = Circle(0, 6, 24);
      return paint((ball - Line("M-30 -4 H30 M-30 14 H30 M-8 -30 Q-16 6 -8 40 M8 -30 Q16 6 8 40", 4)) |
                   Line("M0 -30 V-18", 4));
    }
    case 2: {  // a sun
      Shape sun = Circle(0, 0, 14);
      for (int i = 0; i < 8; ++i)
        sun = sun | Line("M0 -20 V-28", 7).Turned(45 * static_cast<float>(i), {0, 0});
      return paint(sun);
    }
    case 3:
      return paintIcon("hat", 58);
    case 4: {  // maracas
      const Shape one = Ellipse(0, -16, 24, 30) | Line("M0 0 V28", 7);
      return paint(one.Turned(-26, {0, 24}) | one.Turned(26, {0, 24}));
    }
    case 5:  // electric
      return paint(Path("M4 -30 L-19 5 H-3 L-9 31 L19 -7 H2 L11 -30Z", 2));
    case 6: {  // a guitar
      const Shape guitar =
          Ellipse(0, 18, 34, 28) | Ellipse(0, 2, 25, 22) | Line("M0 0 V-30", 6) | Line("M-5 -30 H5", 8);
      return paint((guitar - Circle(0, 8, 5)).Turned(34, {0, 0}));
    }
    case 7:
      return paintIcon("star", 56);
    case 8:
      return paintIcon("speaker", 60);
    case 9:
      return paintIcon("sparkle", 60);
    default: {  // a flower
      Shape flower = Circle(0, -16, 11);
      for (int i = 1; i < 5; ++i)
        flower = flower | Circle(0, -16, 11).Turned(72 * static_cast<float>(i), {0, 0});
      return paint(flower - Circle(0, 0, 7));
    }
  }
}

void PaintSleeve(Canvas& canvas, int number) {
  constexpr Colour kFaces[] = {0xF0609E, 0x4FBC6C, 0xFA8038, 0xF0584F, 0x2F9CEB,
                               0xFFC92E, 0x20B9C2, 0x9B61E0, 0x5B66E6, 0x35BF6B};
  const Colour& face = kFaces[(number - 1) % std::ssize(kFaces)];
  // The record looks out of its sleeve.
  constexpr Point kHole(69, 40);
  canvas.Paint(Circle(kHole.x, kHole.y, 37), kInk);
  for (const float groove : {31.0f, 25.0f})
    canvas.Paint(Circle(kHole.x, kHole.y, groove) - Circle(kHole.x, kHole.y, groove - 2), kSoft);
  const Shape sleeve = Rectangle(0, 0, 80, 80, 14);
  canvas.Paint(sleeve.Moved(3, 0), kShadow, 3);
  canvas.Paint(sleeve, face);
  canvas.Paint(sleeve & Circle(14, 88, 66), Mix(face, kWhite, 0.18f));
  PaintSign(canvas, number, face);
}

}  // namespace

void WriteSleeve(const std::filesystem::path& resources, int number, std::string_view song) {
  Canvas canvas(107, 80, 0, 0, 2);
  PaintSleeve(canvas, number);
  WritePng(resources / fmt::format("sprite/stage/music_{:02}@2.png", number), canvas.Finish(), Colours::Few);
  const std::string name = fmt::format("audio_{:03}", number);
  WriteFile(resources / ("Contest_Scene/" + name + ".template.json"),
            fmt::format("{{ \"name\": \"{}\",\n  \"components\": [ {{ \"SoundSource\": {{ \"clip\": "
                        "\"Sounds/{}\", \"loop\": true, \"playOnActivation\": false }} }} ],\n"
                        "  \"children\": [ {{ \"name\": \"Notes\", \"extends\": \"effects/song\" }} ] }}\n",
                        name, song));
}

}  // namespace art

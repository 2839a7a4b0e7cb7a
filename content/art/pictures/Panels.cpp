#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Confetti.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

struct Named {
  std::string_view name;
  Colour colour;
};

// Larger than the picture on the open sides, so that the edge there lies outside.
struct Open {
  float left = 0, right = 0, top = 0, bottom = 0;
};

void DrawPanel(Canvas& canvas, float width, float height, float corner, const Colour& fill,
               const Open& open = {}) {
  const Shape rim = Rectangle(-open.left, -open.top, width + open.left + open.right,
                              height + open.top + open.bottom, corner);
  canvas.Paint(rim.Moved(0, 10), kShadow);
  canvas.Paint(rim, kWhite);
  canvas.Paint(rim.Grown(-8), fill);
}

// Glows from behind.
void DrawFilm(Canvas& canvas, const Shape& film) {
  const Point low = film.Bounds().low, high = film.Bounds().high, size = high - low,
              middle = (low + high) / 2.0f;
  canvas.Paint(film, 0x1B4A78);
  canvas.Paint(Ellipse(middle.x, middle.y, size.x * 0.8f, size.y * 0.75f) & film, Colour(0x3E8FC4, 0.75f),
               110);
  for (float x = low.x + 50; x < high.x; x += 68)
    canvas.Paint(Rectangle(x, low.y, 2, size.y), kWhite.Faded(0.06f));
  for (float y = low.y + 26; y < high.y; y += 68)
    canvas.Paint(Rectangle(low.x, y, size.x, 2), kWhite.Faded(0.06f));
}

void AddPanelsAndBubbles(Album& album) {
  struct Size {
    int width, height;
  };
  for (const Size& size : {Size{800, 520}, Size{700, 306}, Size{640, 420}, Size{560, 320}}) {
    album.Add(fmt::format("ui/panels/panel-{}x{}", size.width, size.height), {size.width, size.height, 10},
              "panel", [=](Canvas& canvas) {
                DrawPanel(canvas, static_cast<float>(size.width), static_cast<float>(size.height), 40,
                          kPaper);
              });
  }

  // Those at the screen's edge have no margin there.
  album.Add("ui/panels/side-356x768", {356, 768}, "list along the whole right edge, 350 and its shadow",
            [](Canvas& canvas) {
              canvas.Paint(Rectangle(0, 0, 6, 768), kShadow);
              canvas.Paint(Rectangle(6, 0, 350, 768), kWhite);
              canvas.Paint(Rectangle(14, 0, 342, 768), kPaper);
            });
  // The doctor's case: what lies in it, lies in hollows.
  album.Add("ui/panels/case-214x768", {214, 768}, "tools along the whole right edge, 208 and its shadow",
            [](Canvas& canvas) {
              canvas.Paint(Rectangle(0, 0, 6, 768), kShadow);
              canvas.Paint(Rectangle(6, 0, 208, 768), kWhite);
              canvas.Paint(Rectangle(14, 0, 200, 768), kScenes[kClinic].paint.face);
            });
  album.Add("ui/panels/hollow-176x152", {176, 152}, "where a tool lies in the case", [](Canvas& canvas) {
    const Shape hollow = Rectangle(0, 0, 176, 152, 34);
    canvas.Paint(hollow, kWhite.Faded(0.45f));
    canvas.Paint(hollow.Grown(-3), 0x8FDAA5);
    canvas.Paint(hollow.Grown(-3) & hollow.Grown(-3).Moved(0, 7), 0xC9F0D3);
  });
  album.Add("ui/panels/film-736x280", {736, 280}, "an X-ray on its lamp", [](Canvas& canvas) {
    canvas.Paint(Rectangle(0, 0, 736, 280, 30), 0xCFEAF4);
    DrawFilm(canvas, Rectangle(12, 12, 712, 256, 18));
    for (float x : {150.0f, 586.0f}) {
      canvas.Paint(Rectangle(x - 26, -4, 52, 30, 9), 0x8FA9BE);
      canvas.Paint(Rectangle(x - 20, 1, 40, 6, 3), kGlint);
    }
  });
  album.Add("ui/panels/film-190x190", {190, 190}, "below the bones that the X-ray shows",
            [](Canvas& canvas) { DrawFilm(canvas, Rectangle(0, 0, 190, 190, 18)); });
  album.Add("ui/panels/side-270x470", {270, 470, 0, 10}, "panel at the right edge",
            [](Canvas& canvas) { DrawPanel(canvas, 270, 470, 44, kPaper, {.right = 60}); });
  album.Add("ui/panels/tray-640x156", {640, 156}, "tray at the lower edge",
            [](Canvas& canvas) { DrawPanel(canvas, 640, 156, 44, kPaper, {.bottom = 60}); });
  // Its inside runs on into the panel, its rim and shadow end there.
  album.Add("ui/panels/tab-130x124", {130, 124, 0, 10},
            "chosen tab, its left edge 92 left of the side panel's", [](Canvas& canvas) {
              const Shape rim = Rectangle(0, 0, 200, 124, 44);
              canvas.Paint(rim.Moved(0, 10) & Rectangle(-9, 0, 101, 140), kShadow);
              canvas.Paint(rim & Rectangle(-9, -9, 109, 142), kWhite);
              canvas.Paint(rim.Grown(-8), kPaper);
            });
  album.Add("ui/panels/tab-sun-130x124", {130, 124, 0, 10}, "tab that leads on", [](Canvas& canvas) {
    const Shape rim = Rectangle(0, 0, 200, 124, 44), inner = rim.Grown(-8);
    canvas.Paint(rim.Moved(0, 10), kShadow);
    canvas.Paint(rim, kWhite);
    canvas.Paint(inner, kSun.face);
    canvas.Paint(inner - inner.Moved(0, -8), kSun.lip);
  });

  for (const Size& size : {Size{700, 172}, Size{440, 120}, Size{240, 92}}) {
    album.Add(fmt::format("ui/panels/bubble-{}x{}", size.width, size.height), {size.width, size.height, 8},
              "speech bubble without its tail", [=](Canvas& canvas) {
                const Shape bubble =
                    Rectangle(0, 0, static_cast<float>(size.width), static_cast<float>(size.height), 38);
                canvas.Paint(bubble.Moved(0, 8), kShadow);
                canvas.Paint(bubble, kWhite);
              });
  }
  for (bool isLeft : {false, true}) {
    album.Add(isLeft ? "ui/panels/tail-left" : "ui/panels/tail-right", {48, 30, 0, 8},
              fmt::format("bubble's tail towards the lower {}; its piece begins at the bubble's lower edge",
                          isLeft ? "left" : "right"),
              [isLeft](Canvas& canvas) {
                const Shape right = Path("M6 -8 H42 L36 27 C35 31 31 31 28 28 L6 0Z"),
                            tail = isLeft ? right.Mirrored(24) : right;
                canvas.Paint((tail.Moved(0, 8) - tail) & Rectangle(0, 8, 48, 40), kShadow);
                canvas.Paint(tail, kWhite);
              });
  }
  album.Add("ui/panels/tail-side", {40, 40}, "bubble's tail to the left; it ends at the bubble's edge",
            [](Canvas& canvas) { canvas.Paint(Path("M40 2 L4 13 C0 15 0 19 4 21 L40 38Z"), kWhite); });
}

void AddFieldsAndCards(Album& album) {
  auto flat = [&](std::string_view name, int width, int height, float corner, const Colour& colour,
                  std::string_view use) {
    album.Add(fmt::format("ui/panels/{}-{}x{}", name, width, height), {width, height}, std::string(use),
              [=](Canvas& canvas) {
                canvas.Paint(Rectangle(0, 0, static_cast<float>(width), static_cast<float>(height), corner),
                             colour);
              });
  };
  for (int width : {320, 444, 560}) flat("field", width, 76, 30, kInset, "field");
  flat("field", 736, 96, 30, kInset, "row of prizes");
  flat("field-mine", 560, 76, 30, 0xFFD968, "the player's own row");
  flat("task", 212, 178, 30, kInset, "open task");
  flat("task-done", 212, 178, 30, kTaskDone, "done task");
  album.Add("ui/panels/tick-box-56x56", {56, 56}, "box for a tick", [](Canvas& canvas) {
    const Shape box = Rectangle(0, 0, 56, 56, 16);
    canvas.Paint(box, 0xA79FD0);
    canvas.Paint(box.Grown(-5), kWhite);
  });
  album.Add("ui/panels/card-220x96", {220, 96}, "number with its icon", [](Canvas& canvas) {
    const Shape card = Rectangle(0, 0, 220, 96, 30);
    canvas.Paint(card, kLine);
    canvas.Paint(card.Grown(-4), kWhite);
  });
  for (const Named& side : {Named{"girl", 0xFBD5E5}, Named{"boy", 0xCFE8FB}}) {
    album.Add(
        fmt::format("ui/panels/portrait-{}-262x300", side.name), {262, 300}, "behind a bust",
        [=](Canvas& canvas) {
          const Shape field = Rectangle(0, 0, 262, 300, 30);
          canvas.Paint(field, side.colour);
          const Colour pattern = Mix(side.colour, side.name == "girl" ? kGirls : kBoys, 0.3f);
          struct Piece {
            Confetti kind;
            float x, y, turn, size;
          };
          constexpr Piece kPieces[] = {
              {Confetti::Stroke, 26, 36, -40, 34},  {Confetti::Dot, 126, 32, 0, 24},
              {Confetti::Wave, 210, 40, 20, 40},    {Confetti::Ring, 232, 130, 0, 30},
              {Confetti::Stroke, 46, 138, -35, 28}, {Confetti::Ring, 58, 234, 0, 34},
              {Confetti::Wave, 214, 170, 70, 36},   {Confetti::Ring, 208, 240, 0, 28},
              {Confetti::Star, 24, 90, 15, 28},     {Confetti::Triangle, 190, 92, 30, 24}};
          for (const Piece& piece : kPieces) {
            const Shape shape = ConfettiShape(piece.kind).Scaled(piece.size / 20).Turned(piece.turn, {0, 0});
            canvas.Paint(shape.Moved(piece.x, piece.y) & field, pattern);
          }
        });
  }
}

void AddTiles(Album& album) {
  struct State {
    std::string_view name, use;
    float lip;
    bool isWorn;
  };
  constexpr State kStates[] = {{"tile", "list item", 7, false},
                               {"tile-pressed", "pressed list item", 2, false},
                               {"tile-worn", "list item that is worn", 0, true}};
  const auto add = [&](const std::string& path, const State& state, int width, int height) {
    album.Add(path, {width, height, 8}, std::string(state.use), [=](Canvas& canvas) {
      const Shape tile = Rectangle(0, 0, static_cast<float>(width), static_cast<float>(height), 30);
      if (state.isWorn) {
        canvas.Paint(tile.Grown(3.5f), kLeaf.face);
        canvas.Paint(tile.Grown(-3.5f), kWhite);
        return;
      }
      canvas.Paint(tile.Moved(0, 6), kShadow.Faded(0.7f));
      canvas.Paint(tile, kWhite);
      canvas.Paint(tile - tile.Moved(0, -state.lip), kLine);
    });
  };
  for (const State& state : kStates) {
    add(fmt::format("ui/panels/{}", state.name), state, 136, 136);
    add(fmt::format("ui/panels/wide-{}", state.name), state, 144, 116);
  }
  album.Add("ui/panels/tile-glow", {136, 136, 8}, "golden rim over a list item", [](Canvas& canvas) {
    const Shape tile = Rectangle(0, 0, 136, 136, 30);
    canvas.Paint(tile - tile.Grown(-18), kSun.face.Faded(0.45f), 16);
    canvas.Paint(tile.Grown(5) - tile.Grown(-4), kSun.face);
  });
}

void AddPlates(Album& album) {
  for (int width : {104, 136, 232}) {
    for (const Named& plate : {Named{"dark", kInk.Faded(0.85f)}, Named{"white", kWhite}}) {
      album.Add(fmt::format("ui/plates/{}-{}", plate.name, width), {width, 40}, "plate for a name or number",
                [=](Canvas& canvas) {
                  canvas.Paint(Rectangle(0, 0, static_cast<float>(width), 40, 20), plate.colour);
                });
    }
  }
  album.Add("ui/plates/speaker-184", {184, 50}, "speaker's name on a bubble", [](Canvas& canvas) {
    const Shape plate = Rectangle(0, 0, 184, 50, 25);
    canvas.Paint(plate, kWhite);
    canvas.Paint(plate.Grown(-6), kLeaf.lip);  // white letters would be lost on the face's colour
  });

  for (int size : {84, 124}) {
    album.Add(fmt::format("ui/plates/portrait-rim-{}", size), {size, size, 6}, "white rim over a head",
              [=](Canvas& canvas) {
                const float radius = static_cast<float>(size) / 2;
                canvas.Paint(Ring(radius, radius, radius - 3, 6), kWhite);
              });
  }
}

}  // namespace

void AddPanels(Album& album) {
  AddPanelsAndBubbles(album);
  AddFieldsAndCards(album);
  AddTiles(album);
  AddPlates(album);
}

}  // namespace art

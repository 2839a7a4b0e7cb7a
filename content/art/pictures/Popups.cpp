#include <fmt/format.h>

#include <tuple>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Palette.h"

// What makes a popup more than a panel.
namespace art {
namespace {

// A round spot of the stage, where somebody looks over a popup's upper edge.
void AddSpots(Album& album) {
  struct Spot {
    std::string_view name;
    Colour rim, edge, middle;
  };
  constexpr Spot kSpots[] = {{"violet", 0x7541B6, 0x9B61E0, 0xD9BEFA},
                             {"girls", 0xC63F7C, 0xF0609E, 0xFFD3E5},
                             {"boys", 0x1A77BE, 0x2F9CEB, 0xCBE8FD},
                             {"sun", 0xE07A12, 0xFF9D2E, 0xFFEFB0},
                             {"teal", 0x128F99, 0x20B9C2, 0xC8F3F2}};
  for (const Spot& spot : kSpots) {
    album.Add(
        fmt::format("ui/panels/spot-{}", spot.name), {340, 340, 14}, "stage light behind somebody in a popup",
        [spot](Canvas& canvas) {
          const Shape disc = Circle(170, 170, 142);
          canvas.Paint(Circle(170, 178, 170), Colour(kInk).Faded(0.35f), 12);
          canvas.Paint(Circle(170, 170, 170), kWhite);
          canvas.Paint(Circle(170, 170, 163), spot.rim);
          canvas.Paint(disc, spot.edge);
          for (int i = 0; i < 12; ++i) {
            const Shape ray = Path("M0 0 L-21 -160 H21Z").Turned(static_cast<float>(i) * 30 + 15, {0, 0});
            canvas.Paint(ray.Moved(170, 170) & disc, Mix(spot.edge, spot.middle, 0.4f));
          }
          canvas.Paint(Circle(170, 170, 84), spot.middle.Faded(0.95f), 110);
          for (int i = 0; i < 18; ++i) {
            const Shape bulb = Circle(170, 17.5f, 7).Turned(static_cast<float>(i) * 20, {170, 170});
            canvas.Paint(bulb.Grown(3), Colour(0xFFE27A, 0.5f), 5);
            canvas.Paint(bulb, i % 2 == 0 ? kWhite : kSun.face);
          }
        });
  }
}

// Battles on record are prints on a reel of film.
void AddFilm(Album& album) {
  // An empty stage, until there is a picture.
  album.Add("ui/panels/stage-580x316", {580, 316, 10}, "stage that nobody has danced on", [](Canvas& canvas) {
    const Shape frame = Rectangle(0, 0, 580, 316, 34), stage = frame.Grown(-10);
    canvas.Paint(frame.Moved(0, 7), kShadow);
    canvas.Paint(frame, kWhite);
    for (float y = 10; y < 306; y += 2)
      canvas.Paint(stage & Rectangle(0, y, 580, 3), Mix(0x3C2F8F, 0x9B7BEE, (y - 10) / 296));
    constexpr Colour kLamps[] = {kGirls, 0x20B9C2, kWhite, 0xFFC92E, kGirls};
    for (int i = 0; i < 5; ++i) {
      const float x = 62 + 114 * static_cast<float>(i), to = 140 + 75 * static_cast<float>(i);
      canvas.Paint(Path(fmt::format("M{} 8 H{} L{} 278 H{}Z", x - 9, x + 9, to + 62, to - 62)) & stage,
                   kLamps[i].Faded(0.28f));
    }
    canvas.Paint(Ellipse(290, 274, 500, 74) & stage, 0x6B54D0);
    canvas.Paint(Ellipse(290, 268, 500, 70) & stage, 0xC9B6FF);
    canvas.Paint(Ellipse(290, 268, 430, 54) & stage, 0xE6DCFF);
  });
  // The picture lies behind its window.
  album.Add("ui/panels/print-280x326", {280, 326, 10}, "print of a battle on record", [](Canvas& canvas) {
    const Shape whole = Rectangle(0, 0, 280, 326, 32), window = Rectangle(12, 12, 256, 228, 22);
    canvas.Paint(whole.Moved(0, 7) - whole, kShadow);
    canvas.Paint(whole - window, kWhite);
  });
  album.Add("ui/panels/film-holes-900x24", {900, 24}, "along the edges of a reel", [](Canvas& canvas) {
    for (int i = 0; i < 20; ++i)
      canvas.Paint(Rectangle(7.5f + 45 * static_cast<float>(i), 0, 30, 24, 8), kWhite);
  });
}

// Along the upper and the lower edge of a battle that is shown again.
void AddFilmEdge(Album& album) {
  album.Add("ui/effects/film-edge", {700, 24}, "holes along the edge of a film", [](Canvas& canvas) {
    constexpr int kHoles = 20;
    canvas.Paint(Rectangle(-4, -4, 708, 32), kInk);
    for (int i = 0; i < kHoles; ++i)
      canvas.Paint(Rectangle(9 + 35.0f * static_cast<float>(i), 6, 17, 12, 4), kWhite);
  });
}

// A place to go to for the next star: its colour above, where its disc shines, and paper below.
void AddGoals(Album& album) {
  struct Goal {
    std::string_view name;
    Paint paint;
  };
  constexpr Goal kGoals[] = {{"dance", kScenes[kDance].paint},
                             {"dressup", kScenes[kDressup].paint},
                             {"team", kScenes[kTeam].paint},
                             {"contest", kScenes[kPhoto].paint},
                             {"makeup", kScenes[kMakeup].paint}};
  for (const Goal& goal : kGoals) {
    album.Add(fmt::format("ui/panels/goal-{}", goal.name), {180, 348, 8}, "card of an achievement",
              [goal](Canvas& canvas) {
                const Shape whole = Rectangle(0, 0, 180, 348, 34), face = whole.Grown(-6);
                canvas.Paint(whole.Moved(0, 6), kShadow, 5);
                canvas.Paint(whole, kWhite);
                canvas.Paint(face, goal.paint.face);
                for (int i = 0; i < 10; ++i) {
                  const Shape ray = Path("M0 0 L-26 -190 H26Z").Turned(static_cast<float>(i) * 36, {0, 0});
                  canvas.Paint(ray.Moved(90, 86) & face, kWhite.Faded(0.16f));
                }
                canvas.Paint(Circle(90, 86, 70), kWhite.Faded(0.3f), 30);
                canvas.Paint(face & Path("M0 178 Q90 146 180 178 V348 H0Z"), kPaper);
              });
  }
}

// Its loudspeakers are the switches for music and sounds, and bars move in its window.
void AddRadio(Album& album) {
  album.Add("ui/panels/radio", {640, 452, 10}, "radio that holds the settings", [](Canvas& canvas) {
    const Paint& paint = kScenes[kDressup].paint;
    const Shape body = Rectangle(0, 72, 640, 380, 64), face = Rectangle(8, 80, 624, 348, 56);
    const Shape antenna = Line("M92 100 L44 22", 9) | Circle(44, 18, 14);
    canvas.Paint(antenna.Grown(6), kWhite);
    canvas.Paint(antenna, kSun.face);
    canvas.Paint(body.Moved(0, 8), kShadow, 6);
    canvas.Paint(body, kWhite);
    canvas.Paint(body.Grown(-8), paint.lip);
    canvas.Paint(face, paint.face);
    canvas.Paint(face - face.Moved(0, 10), kWhite.Faded(0.3f));
    for (const float x : {164.0f, 476.0f}) {
      const float y = 296;
      canvas.Paint(Circle(x, y, 122), paint.lip);
      canvas.Paint(Circle(x, y + 3, 112), 0x4A2C86);
      canvas.Paint(Circle(x, y, 104) - Circle(x, y, 97), Colour(0xD9BEFA, 0.55f));
      for (int i = 0; i < 8; ++i)
        canvas.Paint(Circle(x, y - 117, 3.5f).Turned(45 * static_cast<float>(i) + 22.5f, {x, y}), kWhite);
    }
    canvas.Paint(Rectangle(282, 206, 76, 172, 22), 0x4A2C86);
    canvas.Paint(Rectangle(130, 98, 380, 72, 36), paint.lip);
    canvas.Paint(Rectangle(130, 94, 380, 72, 36), kPaper);
  });
}

void AddEyes(Canvas& canvas, float x, float y, float apart) {
  for (const float side : {-1.0f, 1.0f}) {
    const float eye = x + side * apart;
    canvas.Paint(Ellipse(eye, y, 21, 28), kInk);
    canvas.Paint(Circle(eye + 3, y - 6, 5), kWhite);
    canvas.Paint(Circle(eye - 4, y + 6, 2.5f), kWhite);
    canvas.Paint(Line("M-10 2 Q0 -7 10 2", 5).Moved(eye, y - 27), kInk);
  }
}

// Who has watched a video gets one.
void AddGift(Album& album) {
  album.Add("ui/panels/gift", {240, 250, 10}, "a gift that looks forward to its child", [](Canvas& canvas) {
    const Shape box = Rectangle(42, 104, 156, 132, 24), lid = Rectangle(28, 78, 184, 48, 17);
    const Shape loop = Path("M120 80 Q54 88 50 48 Q52 10 90 24 Q116 38 120 80Z"),
                both = loop | loop.Mirrored(120);
    const Shape hole = Path("M108 66 Q74 68 70 48 Q72 34 88 40 Q104 50 108 66Z");
    const Shape whole = box | lid | both;
    canvas.Paint(whole.Moved(0, 8), kShadow, 6);
    canvas.Paint(whole.Grown(6), kWhite);
    canvas.Paint(box, kGirls);
    canvas.Paint(box & lid.Moved(0, 11), 0xC63F7C);
    canvas.Paint(lid, 0xFF8DBB);
    canvas.Paint(lid & Rectangle(102, 70, 36, 60), kSun.face);
    canvas.Paint(both, kSun.face);
    canvas.Paint(hole | hole.Mirrored(120), kSun.lip);
    canvas.Paint(Circle(120, 76, 15), 0xFFE27A);
    for (const float side : {-1.0f, 1.0f}) {
      canvas.Paint(Circle(120 + side * 55, 186, 13), Colour(0xFFC2DA, 0.9f), 6);
      canvas.Paint(Line("M-13 6 Q0 -11 13 6", 7).Moved(120 + side * 34, 166), kInk);
    }
    const Shape mouth = Path("M102 182 Q120 188 138 182 Q137 210 120 210 Q103 210 102 182Z");
    canvas.Paint(mouth, kInk);
    canvas.Paint(mouth & Circle(120, 212, 13), 0xFF7F8E);
  });
}

// Things that do not work are friends who have had enough or sleep: nothing to be afraid of.
void AddTroubles(Album& album) {
  album.Add("ui/panels/phone-full", {240, 250, 10}, "a phone without any room left", [](Canvas& canvas) {
    const Shape body = Path(
        "M80 42 H160 Q190 42 192 72 Q200 140 192 210 Q190 240 160 240 "
        "H80 Q50 240 48 210 Q40 140 48 72 Q50 42 80 42Z");
    for (const auto& [x, y, turn, colour] : {std::tuple(70.0f, 36.0f, -26.0f, kSun.face),
                                             {120.0f, 24.0f, 4.0f, kGirls},
                                             {170.0f, 36.0f, 28.0f, kLeaf.face}}) {
      const Shape card = Rectangle(x - 20, y - 16, 40, 46, 9).Turned(turn, {x, y});
      canvas.Paint(card.Grown(4), kWhite);
      canvas.Paint(card, colour);
      canvas.Paint(Star(x, y, 12, 5, 0.52f, 2).Turned(turn, {x, y}), kWhite);
    }
    canvas.Paint(body.Moved(0, 8), kShadow, 6);
    canvas.Paint(body.Grown(6), kWhite);
    canvas.Paint(body, kInk);
    const Shape screen = body.Grown(-11);
    canvas.Paint(screen, 0xBFE6FB);
    canvas.Paint(screen & Path("M0 0 H150 L60 250 H0Z"), kWhite.Faded(0.35f));
    canvas.Paint(Rectangle(94, 46, 52, 18, 9), kInk);  // its camera
    canvas.Paint(Rectangle(96, 214, 48, 6, 3), kInk);  // and its home line
    for (const float x : {78.0f, 162.0f}) canvas.Paint(Circle(x, 166, 17), Colour(0xFF8FB0, 0.75f), 9);
    AddEyes(canvas, 120, 130, 34);
    canvas.Paint(Line("M104 174 Q120 190 136 174", 6), kInk);
  });
  album.Add("ui/panels/cloud-lost", {280, 236, 10}, "a cloud that sleeps", [](Canvas& canvas) {
    const Shape cloud =
        Circle(92, 140, 52) | Circle(146, 108, 66) | Circle(200, 146, 46) | Rectangle(44, 140, 200, 60, 30);
    canvas.Paint(cloud.Moved(0, 8), kShadow, 6);
    canvas.Paint(cloud.Grown(6), kWhite);
    canvas.Paint(cloud, 0xBFD9F8);
    canvas.Paint(cloud & cloud.Moved(-4, -14), 0xEAF4FF);
    for (const float x : {92.0f, 196.0f}) canvas.Paint(Circle(x, 156, 15), Colour(0xFF8FB0, 0.6f), 8);
    for (const float x : {114.0f, 174.0f}) canvas.Paint(Line("M-15 -3 Q0 12 15 -3", 7).Moved(x, 132), kInk);
    canvas.Paint(Line("M130 162 Q144 176 158 162", 6), kInk);
    for (const auto& [x, y, size] : {std::tuple(214.0f, 72.0f, 0.7f), {238.0f, 40.0f, 1.0f}}) {
      const Shape breath = Line("M-11 -12 H11 L-11 12 H11", 8).Scaled(size).Moved(x, y);
      canvas.Paint(breath.Grown(5), kWhite);
      canvas.Paint(breath, kBoys);
    }
    // Its plug hangs loose.
    canvas.Paint(Line("M78 198 Q76 224 50 218 Q26 212 26 190", 8), kInk);
    const Shape plug = Rectangle(10, 150, 32, 40, 10),
                pins = Rectangle(15, 136, 7, 22, 3) | Rectangle(30, 136, 7, 22, 3);
    canvas.Paint((plug | pins).Grown(4), kWhite);
    canvas.Paint(pins, kSoft);
    canvas.Paint(plug, kSun.face);
  });
}

}  // namespace

void AddPopups(Album& album) {
  AddSpots(album);
  AddGift(album);
  AddTroubles(album);
  AddGoals(album);
  AddFilm(album);
  AddFilmEdge(album);
  AddRadio(album);
}

}  // namespace art

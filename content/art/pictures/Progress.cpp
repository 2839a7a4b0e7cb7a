#include <fmt/format.h>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

constexpr Paint kStarOff = {0xD6D1EA, 0x9A95BE, kWhite, kWhite};

void DrawStar(Canvas& canvas, float x, float y, float size, const Paint& paint) {
  FindIcon("star").Draw(canvas, {x, y}, size, paint.face, paint.lip);
}

void DrawCoin(Canvas& canvas, float x, float y, float radius) {
  canvas.Paint(Circle(x, y, radius), kSun.lip);
  canvas.Paint(Circle(x, y - radius * 0.07f, radius * 0.9f), kSun.face);
  canvas.Paint(Circle(x, y, radius * 0.68f), 0xFFE08A);
  canvas.Paint(Star(x, y + radius * 0.03f, radius * 0.46f, 5, 0.5f, radius * 0.05f), kSun.lip);
}

// A bar is its empty track with a fill over it, which the screen shows in part.
void AddBars(Album& album) {
  struct Bar {
    std::string_view name;
    int width, height;
    std::string_view use;
  };
  for (const Bar& bar :
       {Bar{"star", 480, 40, "star bar, loading bar"}, Bar{"rounds", 512, 32, "rounds of a training"}}) {
    const float width = static_cast<float>(bar.width), height = static_cast<float>(bar.height);
    album.Add(fmt::format("ui/bars/{}-track", bar.name), {bar.width, bar.height, 4},
              fmt::format("{}: empty", bar.use), [=](Canvas& canvas) {
                const Shape rim = Rectangle(0, 0, width, height, height / 2);
                canvas.Paint(rim.Moved(0, 4), kShadow);
                canvas.Paint(rim, kWhite);
                canvas.Paint(rim.Grown(-5), kNight);
              });
    album.Add(fmt::format("ui/bars/{}-fill", bar.name), {bar.width - 10, bar.height - 10},
              fmt::format("{}: fill, over the middle of the track", bar.use), [=](Canvas& canvas) {
                const float inner = height - 10;
                const Shape fill = Rectangle(0, 0, width - 10, inner, inner / 2);
                canvas.Paint(fill, kSun.face);
                canvas.Paint(fill & Rectangle(0, inner - 6, width, 8), Mix(kSun.face, kSun.lip, 0.6f));
                canvas.Paint(Rectangle(10, 4, width - 30, 5, 2.5f), kWhite.Faded(0.55f));
              });
  }

  // Girls against boys: the track is the boys' colour, the fill the girls'.
  album.Add("ui/bars/versus-track", {380, 54, 6}, "girls against boys: boys' side", [](Canvas& canvas) {
    const Shape rim = Rectangle(0, 0, 380, 54, 14), inner = rim.Grown(-6);
    canvas.Paint(rim.Moved(0, 6), kShadow);
    canvas.Paint(rim, kWhite);
    canvas.Paint(inner, kBoys);
    canvas.Paint(inner & Rectangle(0, 41, 380, 10), kScenes[kTeam].paint.lip);
  });
  album.Add("ui/bars/versus-fill", {368, 42}, "girls against boys: girls' side, over the middle of the track",
            [](Canvas& canvas) {
              const Shape fill = Rectangle(0, 0, 368, 42, 8);
              canvas.Paint(fill, kGirls);
              canvas.Paint(fill & Rectangle(0, 35, 368, 10), kScenes[kMakeup].paint.lip);
            });
  album.Add("ui/bars/versus-heart", {40, 40}, "where the two sides of the bar meet", [](Canvas& canvas) {
    canvas.Paint(Circle(20, 20, 20), kWhite);
    FindIcon("heart").Draw(canvas, {20, 20.5f}, 23, kRed.face, kWhite);
  });

  auto star = [&](std::string_view name, int size, const Paint& paint, std::string_view use) {
    album.Add(fmt::format("ui/bars/{}-{}", name, size), {size, size}, std::string(use), [=](Canvas& canvas) {
      const float side = static_cast<float>(size);
      DrawStar(canvas, side / 2, side / 2, side, paint);
    });
  };
  star("star", 74, kSun, "star of the star bar");
  star("star", 52, kSun, "star that is reached");
  star("star-off", 52, kStarOff, "star to come");

  // In place of the star where photos are what counts. It is cut out like a sticker: nobody should press it.
  album.Add("ui/bars/photo-74", {74, 74, 4}, "what the bar of the photo studio counts", [](Canvas& canvas) {
    const Icon& camera = FindIcon("photo");
    const Shape rim = camera.Outline().Scaled(0.74f).Grown(6);
    canvas.Paint(rim, kWhite);
    camera.Draw(canvas, {37, 37}, 74, kNight, kSun.face);
  });

  // The face at the end of the star bar, which shows where the full bar will lead.
  album.Add("ui/bars/goal-next", {88, 88, 6}, "end of the star bar while it fills", [](Canvas& canvas) {
    const Shape disc = Circle(44, 44, 44);
    canvas.Paint(disc.Moved(0, 6), kShadow);
    canvas.Paint(disc, kWhite);
    canvas.Paint(disc.Grown(-7), kOff.face);
    FindIcon("next").Draw(canvas, {44, 44}, 44, kWhite, kOff.face);
  });
}

void AddDiscs(Album& album) {
  for (const Scene& scene : kScenes) {
    album.Add(fmt::format("ui/discs/{}", scene.name), {96, 96}, "scene of a task", [&scene](Canvas& canvas) {
      canvas.Paint(Circle(48, 48, 48), kWhite);
      canvas.Paint(Circle(48, 48, 43), scene.paint.face);
      FindIcon(scene.name).Draw(canvas, {48, 48}, 54, kWhite, scene.paint.lip);
    });
  }

  album.Add("ui/discs/moves", {96, 96}, "new moves, among the achievements", [](Canvas& canvas) {
    const Paint& paint = kScenes[kPhoto].paint;
    canvas.Paint(Circle(48, 48, 48), kWhite);
    canvas.Paint(Circle(48, 48, 43), paint.face);
    FindIcon("jump").Draw(canvas, {48, 48}, 58, kWhite, paint.lip);
  });

  struct Move {
    std::string_view name, use;
    Colour rim, face;
  };
  const Move moves[] = {{"move-now", "move that is danced now", kWhite, 0xFFEFC0},
                        {"move-next", "move to come", Mix(kNight, kWhite, 0.35f), kNight}};
  for (const Move& move : moves) {
    album.Add(fmt::format("ui/discs/{}", move.name), {78, 78}, std::string(move.use), [move](Canvas& canvas) {
      canvas.Paint(Circle(39, 39, 39), move.rim);
      canvas.Paint(Circle(39, 39, 33), move.face);
    });
  }
  album.Add("ui/discs/move-time", {66, 66}, "time that is left, over \"move-now\", filled radially",
            [](Canvas& canvas) { canvas.Paint(Circle(33, 33, 33), kSun.face); });
}

void AddBadges(Album& album) {
  struct Badge {
    std::string_view name, icon, use;
    Colour colour;
  };
  const Badge badges[] = {{"done", "yes", "upper right: done", kLeaf.face},
                          {"lock", "lock", "lower right: locked", kSoft},
                          {"video", "play", "lower right: after a video", kFilm},
                          {"bonus", "gift", "lower left: bonus", kGirls},
                          {"better", "next", "turned up, upper right: has become better", kLeaf.face},
                          {"new", "sparkle", "upper left: new", kGirls}};
  for (const Badge& badge : badges) {
    album.Add(fmt::format("ui/badges/{}", badge.name), {46, 46}, std::string(badge.use),
              [badge](Canvas& canvas) {
                canvas.Paint(Circle(23, 23, 23), kWhite);
                canvas.Paint(Circle(23, 23, 19), badge.colour);
                FindIcon(badge.icon).Draw(canvas, {23, 23}, 25, kWhite, badge.colour);
              });
  }
  album.Add("ui/badges/task", {46, 46}, "upper left: a task waits there", [](Canvas& canvas) {
    canvas.Paint(Circle(23, 23, 23), kWhite);
    canvas.Paint(Circle(23, 23, 19), kInk);
    DrawStar(canvas, 23, 22.5f, 34, kSun);
  });
  album.Add("ui/badges/call", {68, 64}, "somebody to the lower right wants to dance", [](Canvas& canvas) {
    const Shape bubble = Ellipse(31, 27, 62, 54) | Path("M34 44 L56 36 L65 62Z", 3);
    canvas.Paint(bubble, kWhite);
    canvas.Paint(bubble.Grown(-4.5f), kGirls);
    FindIcon("music").Draw(canvas, {30, 26}, 34, kWhite, kGirls);
  });
  // A present comes with what a video opens: its badge is tied up like one.
  album.Add("ui/badges/bow", {46, 30}, "on the upper edge of a badge: there is a bonus, too",
            [](Canvas& canvas) {
              const Shape loop = Ellipse(12.5f, 13.5f, 19, 14).Turned(18, {12.5f, 13.5f});
              const Shape loops = loop | loop.Mirrored(23), knot = Circle(23, 16.5f, 5.5f);
              canvas.Paint((loops | knot).Grown(3.5f), kWhite);
              canvas.Paint(loops, kGirls);
              canvas.Paint(loops.Grown(-4.5f), kScenes[kMakeup].paint.lip);
              canvas.Paint(knot.Grown(1.2f), kWhite);
              canvas.Paint(knot, kGirls);
            });
  album.Add("ui/badges/price", {78, 38}, "below an item: its price stands to the right of the coin",
            [](Canvas& canvas) {
              canvas.Paint(Rectangle(0, 0, 78, 38, 19), kWhite);
              canvas.Paint(Rectangle(4, 4, 70, 30, 15), kInk);
              DrawCoin(canvas, 19, 19, 14);
            });
  album.Add("ui/badges/level", {78, 38},
            "below an item or portrait: the level stands to the right of the star", [](Canvas& canvas) {
              canvas.Paint(Rectangle(0, 0, 78, 38, 19), kWhite);
              canvas.Paint(Rectangle(4, 4, 70, 30, 15), kFilm);
              DrawStar(canvas, 19, 18.5f, 29, kSun);
            });
  album.Add("ui/badges/coin", {64, 64}, "coin", [](Canvas& canvas) { DrawCoin(canvas, 32, 32, 31); });
  album.Add("ui/badges/crown", {64, 56}, "over the portrait of the side that leads", [](Canvas& canvas) {
    const Shape crown = (Path("M11 18 L22 27 L32 11 L42 27 L54 18 L50 46 H14Z", 2) | Circle(11, 16, 4) |
                         Circle(32, 9, 4.5f) | Circle(54, 16, 4))
                            .Turned(-7, {32, 30});
    canvas.Paint(crown.Grown(4), kWhite);
    canvas.Paint(crown, kSun.face);
    canvas.Paint(Line("M19 40 H45", 4).Turned(-7, {32, 30}), kSun.lip);
  });
}

}  // namespace

void AddProgress(Album& album) {
  AddBars(album);
  AddDiscs(album);
  AddBadges(album);
}

}  // namespace art

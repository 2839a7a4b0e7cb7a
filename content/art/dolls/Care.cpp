#include "content/art/dolls/Care.h"

#include <random>

#include "content/art/dolls/FacePaint.h"

namespace art {
namespace {

using glm::vec2, glm::vec4;
using Points = std::vector<vec2>;

// The places that the spa's tools have to reach, in the textures of the two faces, counted from below.
const Points kGirlBags = {{0.347f, 0.385f}, {0.760f, 0.381f}},
             kBoyBags = {{0.299f, 0.623f}, {0.604f, 0.623f}},
             kGirlMarks = {{0.343f, 0.321f}, {0.469f, 0.351f}, {0.669f, 0.340f}, {0.753f, 0.321f}},
             kBoyMarks = {{0.301f, 0.578f}, {0.354f, 0.594f}, {0.545f, 0.594f}, {0.600f, 0.578f}};
// Troubles that go all at once lie where they leave the others to be seen, counted from between the eyes.
const Points kMud = {{29, 69}, {-90, -92}, {38, -118}}, kChalk = {{98, -78}}, kShine = {{-22, 69}, {0, -28}},
             kNose = {{0, -44}};

Canvas::Shape Oval(const vec2& radii) {
  return [radii](const vec2& p) { return flat::Oval(p, radii); };
}

// Small dots round a place, without rows, each in the next colour.
void AddDots(FacePaint& paint, const vec2& middle, const vec2& radii, int count, float size,
             const std::vector<std::uint32_t>& colours, float opacity) {
  for (int i = 1; i <= count; ++i) {
    const vec2 place = Strewn(radii, i, (static_cast<float>(i) - 0.5f) / static_cast<float>(count));
    const float radius = size * (i % 3 == 0 ? 1.35f : i % 3 == 1 ? 1.0f : 0.75f);
    paint.push_back({middle + place, radius + 2, Oval(vec2(radius)),
                     Plain(colours[static_cast<std::size_t>(i) % colours.size()], opacity)});
  }
}

using DrawTrouble = void (*)(FacePaint&, const vec2& place);

// Mud from playing outside: a round smudge, wet enough to shine. Its rim is darker than any skin, and its
// middle lighter than the darkest.
void Mud(FacePaint& paint, const vec2& at) {
  const float side = at.x < 0 ? -1 : 1, size = at.y > 0 ? 0.72f : 1;
  const auto add = [&](const Canvas::Shape& shape, std::uint32_t colour, float opacity, float soft) {
    paint.push_back({at, 40, [=](const vec2& p) { return size * shape(vec2(p.x * side, p.y) / size); },
                     Plain(colour, opacity), soft});
  };
  const auto smudge = [](const vec2& p) {
    const float lobes = std::min(flat::Oval(p - vec2(11, 6), {10, 8}), flat::Oval(p - vec2(-8, -5), {9, 8}));
    return std::min(Join(flat::Oval(p, {17, 11}), lobes, 9), flat::Oval(p - vec2(-22, 12), vec2(3.4f)));
  };
  add(smudge, 0x5E3C28, 0.8f, 3);
  add([smudge](const vec2& p) { return smudge(p - vec2(1, 2)) + 3; }, 0x9E7350, 0.95f, 4);
  add([](const vec2& p) { return flat::Line(p, {-9, 5}, {-4, 7}) - 1.7f; }, 0xCBAA86, 0.8f, 1.8f);
}

// Fingers full of street chalk were here.
void Chalk(FacePaint& paint, const vec2& at) {
  for (const float finger : {-1.0f, 1.0f})
    paint.push_back({at + vec2(-2, 8) * finger, 40,
                     [](const vec2& p) {
                       return flat::Line(p, {-15, -4}, {13, 4}) - 3.6f;
                     },
                     Plain(0x74BCEC, 0.85f), 2.4f});
}

// Warm and shiny.
void Shine(FacePaint& paint, const vec2& at) {
  paint.push_back({at, 40, Oval({19, 13}), Plain(0xE9BC80, 0.45f), 8});
  paint.push_back({at + vec2(-2, 2), 20, Oval({10, 4.5f}), Plain(0xFFFFFF, 0.95f), 1.5f});
  paint.push_back({at + vec2(12, -1), 10, Oval(vec2(2.4f)), Plain(0xFFFFFF, 0.95f), 1});
}

// One who went to bed late still has the moon below each eye, with a star beside it.
void Moon(FacePaint& paint, const vec2& at) {
  const float side = at.x < 0 ? -1 : 1;
  const auto moon = [](const vec2& p) {
    return std::max(flat::Oval(p - vec2(0, 9), {31, 20}), -flat::Oval(p - vec2(0, 21), {34, 20}));
  };
  paint.push_back({at, 60, [moon](const vec2& p) { return moon(p) - 1.5f; }, Plain(0x7B6AD8, 0.9f), 2});
  paint.push_back({at, 60, [moon](const vec2& p) { return moon(p) + 2; }, Plain(0xFFE27A), 2});
  for (const float size : {7.5f, 4.5f}) {
    paint.push_back({at + vec2(side * (size > 5 ? 33 : 24), size > 5 ? -15 : -21), 12,
                     [size](const vec2& p) {
                       const vec2 q = glm::abs(p);
                       return std::sqrt(q.x) + std::sqrt(q.y) - std::sqrt(size);
                     },
                     Plain(0x7B6AD8, 0.95f), 0.5f});
  }
}

// Somebody has played with felt pens. The largest dots are darker than any skin: not everybody can tell red
// and green from brown.
void Ink(FacePaint& paint, const vec2& at) {
  AddDots(paint, at, {17, 11}, 6, 2.8f, {0x1E34D0, 0xE8408C, 0xFFB01E}, 0.9f);
}

// Somebody has been at the cake: cream, with sugar pearls.
void Cream(FacePaint& paint, const vec2& at) {
  const auto dab = [](const vec2& p) {
    const float lobes =
        std::min(flat::Oval(p - vec2(-11, -4), {10, 8}), flat::Oval(p - vec2(11, -4), {10, 8}));
    return Join(flat::Oval(p - vec2(0, 3), {13, 11}), lobes, 6);
  };
  paint.push_back({at, 40, [dab](const vec2& p) { return dab(p) - 1.5f; }, Plain(0xB99AD2, 0.75f), 2});
  paint.push_back({at, 40, [dab](const vec2& p) { return dab(p - vec2(-0.5f, 1)) + 1; }, Plain(0xFFFBF2), 2});
  AddDots(paint, at, {13, 7}, 6, 2.3f, {0xFF5FA2, 0x2FC4D8, 0xFFB01E}, 1);
}

struct Trouble {
  const char *girl, *boy;  // the layers' names
  DrawTrouble draw;
  const Points &girlPlaces, &boyPlaces;  // in the textures, or the same places on both faces
  bool isInTexture = false;
};

const Trouble kTroubles[] = {
    {"Spa/cleanser_002", "Spa_boy/stains", Mud, kMud, kMud},
    {"Spa/mask_004", "Spa_boy/mask", Chalk, kChalk, kChalk},
    {"Spa/noseStrip_001", "Spa_boy/noseStrip_001", Cream, kNose, kNose},
    {"Spa/steam_001", "Spa_boy/steam_001", Shine, kShine, kShine},
    {"Spa/pouch_001", "Spa_boy/eyebags", Moon, kGirlBags, kBoyBags, true},
    {"Spa/concealer", "Spa_boy/freckle", Ink, kGirlMarks, kBoyMarks, true},
};

// Somebody has been in the garden: the tongs take a leaf, the swab the dew beside it.
Picture PaintSpot(bool isLeaf) {
  Canvas canvas(64, 64, 2);
  // The faces' textures are drawn out upwards.
  if (isLeaf) {
    const auto leaf = [](const vec2& p) {
      const vec2 q(0.8f * p.x + 0.6f * p.y, -0.6f * p.x + 0.8f * p.y);
      return std::max(flat::Oval(q - vec2(0, 0.5f), {1.02f, 0.94f}),
                      flat::Oval(q + vec2(0, 0.5f), {1.02f, 0.94f}));
    };
    canvas.Fill(leaf, Hex(0x1F7A34), 1, 0.05f);
    canvas.Fill([leaf](const vec2& p) { return leaf(p) + 0.13f; }, Hex(0x6EDB5E), 1, 0.05f);
    canvas.Fill(
        [](const vec2& p) {
          return flat::Line(p, {-0.6f, -0.45f}, {0.6f, 0.45f}) - 0.06f;
        },
        Hex(0x1F7A34), 1, 0.05f);
    return canvas.Finish();
  }
  for (const vec2& drop : {vec2(-0.52f, 0.52f), {0.5f, -0.55f}, {-0.02f, 0.8f}, {0.04f, -0.82f}}) {
    canvas.Fill([drop](const vec2& p) { return glm::length(p - drop) - 0.17f; }, Hex(0x3FA0DE), 1, 0.05f);
    canvas.Fill([drop](const vec2& p) { return glm::length(p - drop - vec2(-0.03f, 0.03f)) - 0.08f; },
                Hex(0xE4F6FF), 1, 0.05f);
  }
  return canvas.Finish();
}

// Drops that run down the face.
FacePaint PaintWater() {
  FacePaint paint;
  for (int i = 0; i < 46; ++i) {
    const float size = 3.4f + 1.5f * static_cast<float>(i * 7 % 4);
    const vec2 at = Strewn({118, 112}, i, (static_cast<float>(i) + 0.5f) / 46) + vec2(0, -18);
    paint.push_back({at, 2 * size + 2,
                     [size](const vec2& p) {
                       return Join(flat::Oval(p, vec2(size, size * 1.15f)),
                                   flat::Line(p, {0, 0}, {0, size * 1.7f}) - size * 0.35f, size * 0.8f);
                     },
                     Plain(0xA8E2FA, 0.72f)});
    paint.push_back(
        {at + size * vec2(-0.3f, 0.3f), size, Oval(size * vec2(0.26f, 0.36f)), Plain(0xFFFFFF, 0.95f)});
  }
  return paint;
}

// What sponge and brush leave behind: the colour for each place of the face's texture.
Picture PaintCream(std::uint32_t colour, std::uint32_t light, std::uint32_t dark) {
  constexpr float kAcross = 400;
  Canvas canvas(256, 256, kAcross);
  canvas.Fill([](const vec2&) { return -10.0f; }, Hex(colour));
  std::minstd_rand dice(7);
  const auto roll = [&dice] {
    return static_cast<float>(dice()) / static_cast<float>(std::minstd_rand::max());
  };
  for (int i = 0; i < 700; ++i) {
    const float x = roll(), y = roll(), size = 4 + 7 * roll() * roll();
    const vec2 at = kAcross * (vec2(x, y) - 0.5f);
    canvas.Fill([=](const vec2& p) { return glm::length(p - at) - size; }, Hex(dark), 0.5f);
    canvas.Fill([=](const vec2& p) { return glm::length(p - at - vec2(-0.8f, 1)) - size + 1.2f; }, Hex(light),
                0.9f);
  }
  return canvas.Finish();
}

// What tools paint and wipe with: thick, so that one stroke does it. Sponge and brush are half as wide.
Picture PaintStroke() {
  Canvas canvas(128, 128, 2);
  canvas.Fill(Oval(vec2(0.8f)), Colour(1), 1, 0.2f);
  return canvas.Finish();
}

// Fever glows on cheeks and nose, a knock on the forehead. Neither looks as if it hurt much. The fever's
// picture is white: its material has the colour, and a device needs a quarter of the memory.
constexpr std::uint32_t kFever = 0xF76E72;
FacePaint PaintFever() {
  FacePaint paint;
  for (const float side : {1.0f, -1.0f})
    paint.push_back({{88 * side, -56}, 90, Oval({36, 27}), Plain(0xFFFFFF, 0.4f), 24});
  paint.push_back({{0, -46}, 50, Oval({17, 12}), Plain(0xFFFFFF, 0.34f), 12});
  return paint;
}
FacePaint PaintKnock() {
  return {{{-6, 60}, 70, Oval({27, 18}), Plain(0xF58C9C, 0.5f), 13},
          {{-6, 60}, 40, Oval({12, 8}), Plain(0xB48ADC, 0.45f), 6}};
}

}  // namespace

std::vector<std::function<void()>> MakeCare(const Package& package, const Body& girl, const Body& boy) {
  std::vector<std::function<void()>> work;
  for (const Body* body : {&girl, &boy}) {
    const bool isGirl = body->Kind() == Doll::Girl;
    const Layout layout = isGirl ? Layout::Girl : Layout::Boy;
    for (const Trouble& trouble : kTroubles) {
      work.push_back([=, &package, &trouble] {
        const float eyes = body->Joint("L Eye").y - body->headCentre.y;
        FacePaint paint;
        for (const vec2& place : isGirl ? trouble.girlPlaces : trouble.boyPlaces) {
          const vec2 onFace = FacePlace(layout, {place.x, 1 - place.y}) - vec2(0, eyes);
          trouble.draw(paint, trouble.isInTexture ? onFace : place);
        }
        package.Save(isGirl ? trouble.girl : trouble.boy, PaintLayer(paint, *body, layout));
      });
    }
    // Shown on the head once more, above the skin and below the eyes.
    const auto cover = [&](const std::string& path, FacePaint (*paint)(), std::uint32_t colour = 0xFFFFFF) {
      work.push_back([=, &package] {
        package.Save(path, PaintLayer(paint(), *body, layout));
        package.Save(
            path,
            Material{
                .shader = "Transparent", .colour = vec4(Hex(colour), 1), .texture = path, .queue = 3001});
      });
    };
    cover(isGirl ? "Spa/spa_water_002" : "Spa_boy/spa_water", PaintWater);
    cover(isGirl ? "head_red" : "boy_head_red", PaintKnock);
    if (isGirl) cover("face_red", PaintFever, kFever);
    work.push_back([=, &package] {
      const std::string path = isGirl ? "Spa/pimple_00" : "Spa_boy/boy_pimple_00";
      package.Save(path + "1", PaintSpot(true));
      package.Save(path + "2", PaintSpot(false));
    });
  }
  work.push_back([&package] { package.Save("Spa/foam", PaintCream(0xE2F4FE, 0xFFFFFF, 0x78C2E8)); });
  work.push_back([&package] { package.Save("Spa/paste", PaintCream(0x7CCB66, 0xB4EC9C, 0x4E9C44)); });
  work.push_back([&package] { package.Save("Spa/brush", PaintStroke()); });
  return work;
}

}  // namespace art

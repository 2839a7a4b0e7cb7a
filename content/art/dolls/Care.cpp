#include "content/art/dolls/Care.h"

#include <random>

#include "content/art/dolls/FacePaint.h"

namespace art {
namespace {

using glm::vec2, glm::vec4;
using Points = std::vector<vec2>;

// The places that the spa's tools have to reach, in the textures of the two faces, counted from below.
const Points kGirlWhole = {{0.670f, 0.214f}, {0.454f, 0.201f}, {0.774f, 0.297f}, {0.556f, 0.373f},
                           {0.366f, 0.315f}, {0.660f, 0.585f}, {0.455f, 0.584f}, {0.561f, 0.577f}},
             kBoyWhole = {{0.252f, 0.566f}, {0.299f, 0.752f}, {0.342f, 0.607f},
                          {0.451f, 0.795f}, {0.453f, 0.711f}, {0.455f, 0.625f},
                          {0.605f, 0.752f}, {0.563f, 0.609f}, {0.656f, 0.566f}},
             kGirlBags = {{0.347f, 0.385f}, {0.760f, 0.381f}},
             kBoyBags = {{0.299f, 0.623f}, {0.604f, 0.623f}},
             kGirlMarks = {{0.343f, 0.321f}, {0.469f, 0.351f}, {0.669f, 0.340f}, {0.753f, 0.321f}},
             kBoyMarks = {{0.301f, 0.578f}, {0.354f, 0.594f}, {0.545f, 0.594f}, {0.600f, 0.578f}},
             kGirlShine = {{0.561f, 0.500f}, {0.400f, 0.262f}, {0.725f, 0.262f}, {0.561f, 0.410f}},
             kBoyShine = {{0.453f, 0.745f}, {0.318f, 0.548f}, {0.588f, 0.548f}, {0.453f, 0.655f}};

Canvas::Tint Plain(std::uint32_t colour, float opacity) {
  return [=](const vec2&) { return vec4(Hex(colour), opacity); };
}

Canvas::Shape Oval(const vec2& radii) {
  return [radii](const vec2& p) { return flat::Oval(p, radii); };
}

// Small dots round a place, without rows.
void AddDots(FacePaint& paint, const vec2& middle, const vec2& radii, int count, float size,
             std::uint32_t colour, float opacity) {
  for (int i = 1; i <= count; ++i) {
    const vec2 place = Strewn(radii, i, (static_cast<float>(i) - 0.5f) / static_cast<float>(count));
    const float radius = size * (i % 3 == 0 ? 1.35f : i % 3 == 1 ? 1.0f : 0.75f);
    paint.push_back({middle + place, radius + 2, Oval(vec2(radius)), Plain(colour, opacity)});
  }
}

using Draw = void (*)(FacePaint&, const vec2& place);

// Mud from playing outside.
void Dirt(FacePaint& paint, const vec2& at) {
  const float side = at.x < 0 ? -1 : 1, size = 0.85f + 0.3f * std::abs(std::sin(at.x * 0.09f + at.y * 0.05f));
  const auto blot = [&](const vec2& from, const vec2& radii) {
    paint.push_back({at + from * vec2(side, 1) * size, 40, Oval(radii * size), Plain(0x7A5638, 0.55f), 3.5f});
  };
  blot({0, 0}, {21, 12}), blot({12, 9}, {11, 8});
  AddDots(paint, at - vec2(6 * side, -2), vec2(26, 18) * size, 6, 2.2f, 0x5E3F28, 0.65f);
}

// Tired and dry.
void Dry(FacePaint& paint, const vec2& at) {
  paint.push_back({at, 60, Oval({27, 21}), Plain(0x9C7FA8, 0.26f), 13});
  for (const vec2& flake : {vec2(-12, 5), {3, -8}, {10, 8}})
    paint.push_back({at + flake, 12,
                     [](const vec2& p) {
                       return flat::Line(p, {-4, -1}, {4, 2}) - 1.3f;
                     },
                     Plain(0xFFF3EA, 0.6f)});
}

// Warm and shiny.
void Shine(FacePaint& paint, const vec2& at) {
  paint.push_back({at, 60, Oval({25, 18}), Plain(0xF7BE3C, 0.34f), 10});
  paint.push_back({at + vec2(-6, 6), 20, Oval({8, 3.5f}), Plain(0xFFFFFF, 0.75f), 1.5f});
}

void Bag(FacePaint& paint, const vec2& at) {
  paint.push_back(
      {at, 60,
       [](const vec2& p) {
         return std::max(flat::Oval(p - vec2(0, 9), {35, 21}), -flat::Oval(p - vec2(0, 21), {40, 20}));
       },
       Plain(0x6B4C96, 0.6f), 2.5f});
}

void Freckles(FacePaint& paint, const vec2& at) {
  AddDots(paint, at, {17, 12}, 9, 2.7f, 0x9A4E30, 0.85f);
}

void Pores(FacePaint& paint, const vec2& at) {
  AddDots(paint, at, {26, 17}, 16, 1.5f, 0x4A3038, 0.75f);
}

struct Trouble {
  const char *girl, *boy;  // the layers' names
  const Points &girlPlaces, &boyPlaces;
  Draw draw;
};

const Points kGirlNose = {{0.555f, 0.377f}}, kBoyNose = {{0.452f, 0.621f}};
const Trouble kTroubles[] = {
    {"Spa/cleanser_002", "Spa_boy/stains", kGirlWhole, kBoyWhole, Dirt},
    {"Spa/mask_004", "Spa_boy/mask", kGirlWhole, kBoyWhole, Dry},
    {"Spa/noseStrip_001", "Spa_boy/noseStrip_001", kGirlNose, kBoyNose, Pores},
    {"Spa/steam_001", "Spa_boy/steam_001", kGirlShine, kBoyShine, Shine},
    {"Spa/pouch_001", "Spa_boy/eyebags", kGirlBags, kBoyBags, Bag},
    {"Spa/concealer", "Spa_boy/freckle", kGirlMarks, kBoyMarks, Freckles},
};

// A spot has two layers: the needle takes the inner one, the swab the outer one.
Picture PaintSpot(bool isInner) {
  Canvas canvas(64, 64, 2);
  if (isInner) {
    canvas.Fill(Oval(vec2(0.55f)), Hex(0xE8505A), 0.95f, 0.08f);
    canvas.Fill([](const vec2& p) { return flat::Oval(p - vec2(-0.06f, 0.08f), vec2(0.27f)); }, Hex(0xFFF4D8),
                1, 0.06f);
  } else {
    canvas.Fill([](const vec2& p) { return std::max(flat::Oval(p, vec2(0.82f)), 0.5f - glm::length(p)); },
                Hex(0xE2606A), 0.6f, 0.12f);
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

// Fever glows on cheeks and nose, a knock on the forehead. Neither looks as if it hurt much.
FacePaint PaintFever() {
  FacePaint paint;
  for (const float side : {1.0f, -1.0f})
    paint.push_back({{88 * side, -56}, 90, Oval({42, 32}), Plain(0xF5525C, 0.5f), 24});
  paint.push_back({{0, -46}, 50, Oval({19, 14}), Plain(0xF5525C, 0.42f), 12});
  return paint;
}
FacePaint PaintKnock() {
  return {{{-6, 60}, 70, Oval({31, 20}), Plain(0xF4708A, 0.5f), 14},
          {{-6, 60}, 40, Oval({13, 8}), Plain(0xA46AD0, 0.4f), 7}};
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
        for (const vec2& place : isGirl ? trouble.girlPlaces : trouble.boyPlaces)
          trouble.draw(paint, FacePlace(layout, {place.x, 1 - place.y}) - vec2(0, eyes));
        package.Save(isGirl ? trouble.girl : trouble.boy, PaintLayer(paint, *body, layout));
      });
    }
    // Shown on the head once more, above the skin and below the eyes.
    const auto cover = [&](const std::string& path, FacePaint (*paint)()) {
      work.push_back([=, &package] {
        package.Save(path, PaintLayer(paint(), *body, layout));
        package.Save(path,
                     Material{.shader = "Transparent", .colour = vec4(1), .texture = path, .queue = 3001});
      });
    };
    cover(isGirl ? "Spa/spa_water_002" : "Spa_boy/spa_water", PaintWater);
    cover(isGirl ? "head_red" : "boy_head_red", PaintKnock);
    if (isGirl) cover("face_red", PaintFever);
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

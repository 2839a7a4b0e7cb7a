#include <fmt/format.h>

#include <cmath>
#include <numbers>

#include "content/art/common/Files.h"
#include "content/art/common/Glb.h"
#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Letters.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// The contest's stage by day and by night: a painted scene all round, a floor, and what players choose for
// it. Night is the day's picture below a violet light.
namespace art {
namespace {

constexpr float kRound = 2048, kRise = 576;  // the scene all round
constexpr float kWallWide = 1024, kWallHigh = 512, kFloor = 768;

void Darken(Canvas& canvas, float width, float height) {
  canvas.Recolour(Rectangle(-2, -2, width + 4, height + 4), Colour(0x3A2C9A, 0.13f));
}

void PaintHouses(Canvas& canvas, float ground, const Colour& wall, const Colour& window) {
  float x = -10;
  for (int i = 0; x < kRound; ++i) {
    const float wide = 60 + static_cast<float>(i * 37 % 44), high = 60 + static_cast<float>(i * 53 % 120);
    canvas.Paint(Rectangle(x, ground - high, wide + 24, high + 20, 4), wall);
    for (float y = ground - high + 14; y < ground - 16; y += 24)
      for (float at = x + 12; at < x + wide; at += 22) canvas.Paint(Rectangle(at, y, 9, 12, 2), window);
    x += wide + 30;
  }
}

void PaintRoundDay(Canvas& canvas) {
  canvas.Paint(Rectangle(0, 0, kRound, kRise), 0xA9DBF8);
  for (int i = 0; i < 9; ++i) {
    const Shape cloud = Ellipse(-12, 8, 100, 28) | Ellipse(14, -3, 54, 30) | Ellipse(38, 10, 44, 20);
    canvas.Paint(cloud.Scaled(1.3f + 0.2f * static_cast<float>(i % 3))
                     .Moved(120 + 230 * static_cast<float>(i), 70 + static_cast<float>(i * 47 % 90)),
                 kWhite.Faded(0.75f));
  }
  PaintHouses(canvas, 330, 0xBFE0F4, 0xDDF0FB);
  canvas.Paint(Rectangle(0, 330, kRound, 250), 0xE69F83);
  for (int row = 0; row < 11; ++row) {
    for (int column = 0; column < 47; ++column) {
      const float x = 45 * static_cast<float>(column) - (row % 2 == 0 ? 0.0f : 22.0f);
      const bool isPale = (column * 7 + row * 4) % 19 == 3;
      canvas.Paint(Rectangle(x, 341 + 21 * static_cast<float>(row), 42, 18, 3), isPale ? 0xF7C1A8 : 0xF2B094);
    }
  }
  canvas.Paint(Rectangle(0, 322, kRound, 16, 6), 0xFAD2BD);
  for (int i = 0; i < 8; ++i) {  // bunting along the wall
    const float left = 256 * static_cast<float>(i);
    for (int flag = 0; flag < 6; ++flag) {
      const float share = (static_cast<float>(flag) + 0.5f) / 6, low = 300 + 90 * share * (1 - share);
      constexpr Colour kFlags[] = {0xF0609E, 0xFFC92E, 0x2F9CEB, 0xFFFFFF};
      canvas.Paint(Path("M-14 0 H14 L0 30Z", 3).Moved(left + 256 * share, low), kFlags[(flag + i) % 4]);
    }
  }
}

void PaintRoundNight(Canvas& canvas) {
  canvas.Paint(Rectangle(0, 0, kRound, kRise), 0x2A2560);
  canvas.Paint(Ellipse(kRound / 2, 420, 1900, 560), Colour(0x5A4FB0, 0.6f), 360);
  for (int i = 0; i < 130; ++i) {
    const float x = static_cast<float>(i * 613 % 2048), y = static_cast<float>(i * 377 % 250);
    canvas.Paint(Circle(x, y, i % 4 == 0 ? 3.2f : 1.7f), kWhite.Faded(0.7f));
  }
  PaintHouses(canvas, 350, 0x3A3376, 0xFFDE8A);
  // The screen behind the dancers, and a wall of lamps to both sides.
  const Shape screen = Rectangle(kRound / 2 - 250, 170, 500, 240, 24);
  canvas.Paint(Rectangle(0, 350, kRound, 230), 0x3C3580);
  canvas.Paint(screen, 0x8F83E0);
  canvas.Paint(screen.Grown(-10), 0x4C42A0);
  canvas.Paint(Star(kRound / 2, 292, 80, 5, 0.53f).Grown(10), 0xF0609E);
  canvas.Paint(Star(kRound / 2, 292, 80, 5, 0.53f).Grown(1), 0xFF9DC6);
  constexpr Colour kLamps[] = {0xF0609E, 0x20B9C2, 0xFFC92E, 0x9B61E0};
  for (int i = 0; i < 32; ++i) canvas.Paint(Circle(32 + 64 * static_cast<float>(i), 372, 10), kLamps[i % 4]);
}

void PaintFloorDay(Canvas& canvas) {
  canvas.Paint(Rectangle(0, 0, kFloor, kFloor), 0xF2D6A4);
  canvas.Paint(Circle(384, 384, 230), 0xF8E4C2);
  canvas.Paint(Ring(384, 384, 214, 8), 0xF4705A);
}

void PaintFloorNight(Canvas& canvas) {
  canvas.Paint(Rectangle(0, 0, kFloor, kFloor), 0x453D8C);
  canvas.Paint(Circle(384, 384, 240), 0x7A6DD0);
  canvas.Paint(Circle(384, 384, 216), 0x8D80DC);
}

// The intro's stage, in the evening.
void PaintRoundEvening(Canvas& canvas) {
  constexpr float kGround = 562;
  const Area area(canvas, 0, kRound);
  area.PaintFade(0, kGround, 0xFF9E8E, 0xFFE9B8);
  for (int i = 12; i > 0; --i)
    canvas.Paint(Circle(kRound / 2, 372, 196 + 22 * static_cast<float>(i)), Colour(0xFFF1C2, 0.07f), 8);
  canvas.Paint(Circle(kRound / 2, 372, 196), 0xFFF6D8);
  for (const Point& cloud : {Point(250, 150), Point(640, 96), Point(1420, 120), Point(1800, 176)})
    area.PaintCloud(cloud.x, cloud.y, 210, Colour(0xFFD9C4, 0.8f));
  PaintHouses(canvas, kGround - 26, 0xF7B096, 0xFFDDA6);
  PaintHouses(canvas, kGround, 0xE88C86, 0xFFF0B0);
  canvas.Paint(Rectangle(0, kGround, kRound, 20), 0xC9646F);
  for (int i = 0; i < 8; ++i) {
    const float left = 256 * static_cast<float>(i);
    area.PaintBunting(left, left + 256, 236, 290, 7, {kGirls, kSun.face, 0x20B9C2, kWhite});
  }
}

void PaintFloorEvening(Canvas& canvas) {
  const float c = kFloor / 2;
  canvas.Paint(Rectangle(0, 0, kFloor, kFloor), 0xD87C78);
  for (int i = 20; i > 0; --i)
    canvas.Paint(Circle(c, c, 90 + 11 * static_cast<float>(i)), Colour(0xFFC9A0, 0.07f), 6);
}

// Round, pink, with a star of light and lamps along its edge.
void PaintDanceFloor(Canvas& canvas) {
  const float c = kFloor / 2;
  canvas.Paint(Circle(c, c, 384), 0xA63A6C);
  canvas.Paint(Circle(c, c, 374), kWhite);
  canvas.Paint(Circle(c, c, 366), kGirls);
  const Shape disc = Circle(c, c, 326);
  canvas.Paint(disc.Grown(5), 0xC63F7C);
  canvas.Paint(disc, 0xF47DAE);
  for (int i = 0; i < 12; ++i) {
    const Shape ray = Path("M0 0 L-44 -330 H44Z").Turned(30 * static_cast<float>(i), {0, 0});
    canvas.Paint(ray.Moved(c, c) & disc, 0xF895BF);
  }
  canvas.Paint(Star(c, c, 236, 5, 0.53f).Grown(18), kWhite);
  canvas.Paint(Star(c, c, 236, 5, 0.53f).Grown(4), kSun.face);
  canvas.Paint(Star(c, c, 150, 5, 0.53f).Grown(4), 0xFFDF7E);
  for (int i = 0; i < 30; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / 30;
    const Shape lamp = Circle(c + 346 * std::sin(turn), c + 346 * std::cos(turn), 11);
    canvas.Paint(lamp.Grown(5), Colour(0xFFE9A0, 0.6f), 8);
    canvas.Paint(lamp, i % 2 == 0 ? kSun.face : kWhite);
  }
}

// The arch's bulbs, by their share of the way along it.
Point BulbPlace(float share) {
  return {150 + 724 * share, 210 - 544 * share * (1 - share)};
}
constexpr int kBulbs = 15;

// What stands behind it: an arch of lamps between loudspeakers.
void PaintArch(Canvas& canvas) {
  const Area area(canvas, 0, kWallWide);
  area.Paint(Line("M150 516 V210 Q512 -62 874 210 V516", 44), 0xC63F7C);
  area.Paint(Line("M150 516 V210 Q512 -62 874 210 V516", 34), kGirls);
  area.Paint(Line("M150 516 V210 Q512 -62 874 210 V516", 12), 0xFF9CC4);
  for (int i = 0; i < kBulbs; ++i) {
    const Point place = BulbPlace(static_cast<float>(i) / (kBulbs - 1));
    area.Paint(Circle(place.x, place.y, 15), kWhite);
    area.Paint(Circle(place.x, place.y, 11), kSun.face);
  }
  for (const float x : {10.0f, 872.0f}) {
    area.PaintSpeaker(x, 330, 142, 0x6B3A86, 0x43235C, 0xC79AE0);
    area.PaintSpeaker(x + 24, 196, 94, 0x7C489A, 0x43235C, 0xFFC92E);
  }
  area.Paint(Star(512, 74, 60, 5, 0.53f).Grown(16), kWhite);
  area.Paint(Star(512, 74, 60, 5, 0.53f).Grown(7), kSun.lip);
  area.Paint(Star(512, 71, 60, 5, 0.53f).Grown(3), kSun.face);
}

void Spray(Canvas& canvas, const Shape& shape, const Colour& rim, const Colour& face, const Colour& gleam) {
  canvas.Paint(shape.Grown(20), kInk);
  canvas.Paint(shape.Grown(12), rim);
  canvas.Paint(shape, face);
  const Shape inner = shape.Grown(-8);
  canvas.Paint(inner - inner.Moved(5, 7), gleam);
}

// Four sprayed walls, each in one breath.
void PaintWall(Canvas& canvas, int number) {
  // A little more than shows, for those who look at it in another shape.
  canvas.Paint(Rectangle(0, -100, kWallWide, kWallHigh + 200), 0xE2967A);
  for (int row = -2; row < 13; ++row)
    for (int column = -1; column < 12; ++column)
      canvas.Paint(Rectangle(92 * static_cast<float>(column) + (row % 2 == 0 ? 0.0f : 46.0f),
                             4 + 48 * static_cast<float>(row), 86, 42, 5),
                   (column * 7 + row * 4) % 17 == 3 ? 0xF7C1A8 : 0xF2B094);
  const Letters letters(kTitleFont);
  switch (number) {
    case 1:
      canvas.Paint(Ellipse(512, 270, 900, 380), 0x20B9C2);
      Spray(canvas, Centred(letters.Word("DANCE", 170, 22, 2), 512, 340), kGirls, kSun.face,
            kWhite.Faded(0.8f));
      for (float x : {110.0f, 914.0f})
        Spray(canvas, Star(x, 130, 54, 5, 0.53f).Grown(6), kWhite, kGirls, kWhite.Faded(0.7f));
      break;
    case 2: {
      constexpr Colour kBows[] = {0xF0584F, 0xFA8038, 0xFFC92E, 0x4FBC6C, 0x2F9CEB, 0x9B61E0};
      for (int i = 0; i < 6; ++i)
        canvas.Paint(Ring(512, 500, 440 - 46 * static_cast<float>(i), 47) & Rectangle(0, 0, 1024, 500),
                     kBows[i]);
      for (float x : {190.0f, 834.0f}) {
        const Shape cloud =
            Ellipse(0, 20, 300, 100) | Ellipse(-50, -14, 150, 110) | Ellipse(60, -6, 140, 100);
        canvas.Paint(cloud.Moved(x, 440).Grown(10), kInk);
        canvas.Paint(cloud.Moved(x, 440), kWhite);
      }
      Spray(canvas,
            Path("M0 -70 C30 -120 110 -90 70 -20 L0 60 L-70 -20 C-110 -90 -30 -120 0 -70Z").Moved(512, 330),
            kWhite, kGirls, kWhite.Faded(0.8f));
      break;
    }
    case 3:
      canvas.Paint(Path("M0 120 L260 60 L420 150 L700 40 L1024 130 V420 L760 470 L520 400 L240 480 L0 400Z"),
                   0x5B66E6);
      Spray(canvas, Centred(letters.Word("MOVE", 190, 26, 4), 512, 350), kSun.face, kWhite,
            kBoys.Faded(0.5f));
      for (float x : {90.0f, 934.0f})
        Spray(canvas, Path("M10 -80 L-50 14 H-6 L-24 84 L50 -18 H4 L28 -80Z", 6).Moved(x, 240), kInk,
              kSun.face, kWhite.Faded(0.8f));
      break;
    default:
      canvas.Paint(Circle(512, 260, 220), 0xFA8038);
      canvas.Paint(Line("M60 330 C200 120 300 480 430 300", 46), kGirls);
      canvas.Paint(Line("M594 300 C730 120 820 480 964 230", 46), 0x35BF6B);
      Spray(canvas, Path("M-130 70 L-160 -70 L-70 -10 L0 -110 L70 -10 L160 -70 L130 70Z", 14).Moved(512, 290),
            kWhite, kSun.face, kWhite.Faded(0.85f));
      for (float x : {-160.0f, 0.0f, 160.0f}) canvas.Paint(Circle(512 + x, x == 0 ? 165 : 208, 22), kGirls);
  }
}

// What lies below the dancers' feet: round, and the same from all sides.
void PaintGround(Canvas& canvas, int number) {
  const float c = kFloor / 2;
  canvas.Paint(Circle(c, c, 384), kWhite);
  const Shape disc = Circle(c, c, 366);
  switch (number) {
    case 1:
      canvas.Paint(disc, 0x20B9C2);
      canvas.Paint(Star(c, c, 300, 5, 0.53f).Grown(30), kWhite);
      canvas.Paint(Star(c, c, 300, 5, 0.53f).Grown(8), kSun.face);
      break;
    case 2: {
      constexpr Colour kWedges[] = {0xF0609E, 0xFFC92E, 0x2F9CEB, 0x35BF6B};
      for (int i = 0; i < 16; ++i)
        canvas.Paint(
            Path("M0 0 L-76 -380 H76Z").Turned(22.5f * static_cast<float>(i), {0, 0}).Moved(c, c) & disc,
            kWedges[i % 4]);
      canvas.Paint(Circle(c, c, 110), kWhite);
      canvas.Paint(Circle(c, c, 86), kInk);
      break;
    }
    case 3:
      canvas.Paint(disc, 0x9B61E0);
      for (int i = 0; i < 8; ++i)
        canvas.Paint(Path("M0 -40 C18 -72 70 -54 44 -10 L0 40 L-44 -10 C-70 -54 -18 -72 0 -40Z")
                         .Moved(0, -262)
                         .Turned(45 * static_cast<float>(i), {0, 0})
                         .Moved(c, c),
                     i % 2 == 0 ? kWhite : 0xF582B8);
      canvas.Paint(Circle(c, c, 150), 0xF0609E);
      canvas.Paint(Circle(c, c, 118), 0xFBD3E4);
      break;
    default:
      canvas.Paint(disc, kInk);  // a record
      for (float radius = 170; radius < 360; radius += 27) canvas.Paint(Ring(c, c, radius, 4), 0x4A467E);
      canvas.Paint(Circle(c, c, 140), 0xFA8038);
      canvas.Paint(Circle(c, c, 104), kSun.face);
      canvas.Paint(Circle(c, c, 22), kInk);
  }
}

// What stands for each song, in white: its kind of music.
Shape SongSign(int number) {
  switch (number) {
    case 1: {  // a disco ball
      const Shape ball = Circle(0, 6, 24);
      return (ball - Line("M-30 -4 H30 M-30 14 H30 M-8 -30 Q-16 6 -8 40 M8 -30 Q16 6 8 40", 4)) |
             Line("M0 -30 V-18", 4);
    }
    case 2: {  // a sun
      Shape sun = Circle(0, 0, 14);
      for (int i = 0; i < 8; ++i) {
        sun = sun | Line("M0 -20 V-28", 7).Turned(45 * static_cast<float>(i), {0, 0});
      }
      return sun;
    }
    case 4: {  // maracas
      const Shape one = Ellipse(0, -16, 24, 30) | Line("M0 0 V28", 7);
      return one.Turned(-26, {0, 24}) | one.Turned(26, {0, 24});
    }
    case 5:  // electric
      return Path("M4 -30 L-19 5 H-3 L-9 31 L19 -7 H2 L11 -30Z", 2);
    case 6:  // a guitar
      return ((Ellipse(0, 18, 34, 28) | Ellipse(0, 2, 25, 22) | Line("M0 0 V-30", 6) |
               Line("M-5 -30 H5", 8)) -
              Circle(0, 8, 5))
          .Turned(34, {0, 0});
    default: {  // a flower
      Shape flower = Circle(0, -16, 11);
      for (int i = 1; i < 5; ++i)
        flower = flower | Circle(0, -16, 11).Turned(72 * static_cast<float>(i), {0, 0});
      return flower - Circle(0, 0, 7);
    }
  }
}

void PaintSong(Canvas& canvas, int number) {
  constexpr Colour kFaces[] = {0xF0609E, 0x4FBC6C, 0xFA8038, 0xF0584F, 0x2F9CEB,
                               0xFFC92E, 0x20B9C2, 0x9B61E0, 0x5B66E6, 0x35BF6B};
  const Colour& face = kFaces[number - 1];
  canvas.Paint(Rectangle(0, 0, 107, 80, 14), face);
  canvas.Paint(Rectangle(0, 0, 107, 80, 14) & Circle(20, 88, 70), Mix(face, kWhite, 0.18f));
  constexpr Point kSign(40, 41);
  switch (number) {
    case 3:
      FindIcon("hat").Draw(canvas, kSign, 58, kWhite, face);
      break;
    case 7:
      FindIcon("star").Draw(canvas, kSign, 56, kWhite, face);
      break;
    case 8:
      FindIcon("speaker").Draw(canvas, kSign, 60, kWhite, face);
      break;
    case 9:
      FindIcon("sparkle").Draw(canvas, kSign, 60, kWhite, face);
      break;
    default:
      canvas.Paint(SongSign(number).Moved(kSign.x, kSign.y), kWhite);
  }
  FindIcon("music").Draw(canvas, {83, 26}, 28, kWhite, face);
}

constexpr std::string_view kTimes[] = {"day", "night"};

Glb::Vertex Corner(const glm::vec3& place, const glm::vec3& normal, const glm::vec2& uv) {
  return {.position = place, .normal = normal, .uv1 = uv};
}

void SaveMesh(const std::filesystem::path& resources, const std::string& name, Glb::Part part) {
  Glb file;
  Glb::Node node;
  node.name = name;
  node.mesh = 0;
  file.nodes.push_back(std::move(node));
  file.meshes.push_back({name, {std::move(part)}, {}});
  WriteGlb(resources / ("stage/" + name + ".glb"), file);
}

// One unit wide and high, standing on the floor.
Glb::Part Card() {
  Glb::Part part;
  for (const float y : {0.0f, 1.0f})
    for (const float x : {-0.5f, 0.5f})
      part.vertices.push_back(Corner({x, y, 0}, {0, 0, 1}, {x + 0.5f, 1 - y}));
  part.triangles = {0, 1, 3, 0, 3, 2};
  return part;
}

Glb::Part Disc() {
  constexpr std::uint32_t kSteps = 48;
  Glb::Part part;
  part.vertices.push_back(Corner({0, 0, 0}, {0, 1, 0}, {0.5f, 0.5f}));
  for (std::uint32_t i = 0; i < kSteps; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kSteps;
    const glm::vec2 out(std::sin(turn), std::cos(turn));
    part.vertices.push_back(Corner({out.x, 0, out.y}, {0, 1, 0}, out * 0.499f + 0.5f));
    part.triangles.insert(part.triangles.end(), {0, 1 + i, 1 + (i + 1) % kSteps});
  }
  return part;
}

// The mirrors painted on the dance studio's wall, lying on their back: the room's camera sees them exactly
// over the painted ones once they stand in its wall. The bar in front of them stays free.
Glb::Part StudioMirrors() {
  // As the scene has them.
  const glm::vec3 camera(0, 0.925f, 3.286f);
  constexpr float kWall = -1.18f;
  const float tilt = glm::radians(5.0f), reach = std::tan(glm::radians(36.0f / 2)) / (kHeight / 2);
  const auto on = [&](float x, float y) {
    const float side = (x - kMiddle) * reach, up = (kHeight / 2 - y) * reach;
    const glm::vec3 way(side, up * std::cos(tilt) - std::sin(tilt), -std::cos(tilt) - up * std::sin(tilt));
    const glm::vec3 place = camera + way * ((kWall - camera.z) / way.z);
    return Corner({place.x, 0, -place.y}, {0, 1, 0}, {0, 0});
  };
  Glb::Part part;
  for (int i = -1; i < 7; ++i) {
    const float left = kMirrorStep * static_cast<float>(i) + 8, right = left + kMirrorStep - 16;
    for (const auto& [top, bottom] : {std::pair(kMirrorTop, kBarTop), {kBarBottom, kMirrorBottom}}) {
      const auto first = static_cast<std::uint32_t>(part.vertices.size());
      for (const float y : {bottom, top})
        for (const float x : {left, right}) part.vertices.push_back(on(x, y));
      for (const std::uint32_t corner : {0u, 1u, 3u, 0u, 3u, 2u}) part.triangles.push_back(first + corner);
    }
  }
  return part;
}

// The inside of a drum, open towards the audience. Its middle is straight ahead of them.
Glb::Part Round() {
  constexpr std::uint32_t kSteps = 40;
  constexpr float kWay = 230;
  Glb::Part part;
  for (std::uint32_t i = 0; i <= kSteps; ++i) {
    const float share = static_cast<float>(i) / kSteps,
                turn = (share - 0.5f) * kWay * std::numbers::pi_v<float> / 180;
    const glm::vec3 out(std::sin(turn), 0, -std::cos(turn));
    for (const float y : {0.0f, 1.0f})
      part.vertices.push_back(Corner(out + glm::vec3(0, y, 0), -out, {share, 1 - y}));
    if (i == kSteps) break;
    const std::uint32_t a = 2 * i;
    part.triangles.insert(part.triangles.end(), {a, a + 2, a + 3, a, a + 3, a + 1});
  }
  return part;
}

std::string Piece(std::string_view name, std::string_view mesh, const std::string& material, glm::vec3 place,
                  glm::vec3 angles, glm::vec3 scale) {
  return fmt::format(
      "    {{ \"name\": \"{}\", \"transform\": {{ \"position\": [{:g}, {:g}, {:g}], \"angles\": [{:g}, {:g}, "
      "{:g}], \"scale\": [{:g}, {:g}, {:g}] }},\n      \"components\": [ {{ \"ModelRenderer\": {{ \"mesh\": "
      "\"stage/{}\", \"materials\": [\"{}\"] }} }} ] }}",
      name, place.x, place.y, place.z, angles.x, angles.y, angles.z, scale.x, scale.y, scale.z, mesh,
      material);
}

void SaveTemplate(const std::filesystem::path& resources, const std::string& path,
                  const std::vector<std::string>& pieces, std::string_view components = "") {
  std::string text = fmt::format("{{ \"name\": \"{}\",\n{}  \"children\": [\n",
                                 path.substr(path.rfind('/') + 1), components);
  for (std::size_t i = 0; i < pieces.size(); ++i) text += (i > 0 ? ",\n" : "") + pieces[i];
  WriteFile(resources / (path + ".template.json"), text + " ] }\n");
}

// Lets a part of the stage dissolve, while sparks go from one place to the other.
std::string Fade(glm::vec3 from, glm::vec3 to) {
  return fmt::format(
      "  \"components\": [ {{ \"ShowModelFadeView\": {{ \"effectObj\": \"Effect\", \"initParticlePos\": "
      "[{:g}, {:g}, "
      "{:g}], \"targetParticlePos\": [{:g}, {:g}, {:g}] }} }} ],\n",
      from.x, from.y, from.z, to.x, to.y, to.z);
}
const std::string kSparks = "    { \"name\": \"Effect\", \"extends\": \"effects/fade\" }";

std::string SaveMaterial(const std::filesystem::path& resources, const std::string& path,
                         std::string_view shader, std::string_view more = "") {
  WriteFile(resources / (path + ".material.json"),
            fmt::format("{{ \"shader\": \"{}\", \"_MainTex\": \"{}\"{} }}\n", shader, path, more));
  return path;
}

// One thing of a piece moves between two values, for ever.
std::string Moving(std::string_view name, const glm::vec3& place, std::string_view tween,
                   const std::string& child) {
  return fmt::format(
      "    {{ \"name\": \"{}\", \"transform\": {{ \"position\": [{:g}, {:g}, {:g}] }},\n      "
      "\"components\": "
      "[ {{ {} }} ],\n      \"children\": [\n{} ] }}",
      name, place.x, place.y, place.z, tween, child);
}

// Everybody has come: the crowd cheers, beams swing, and the arch's bulbs glow.
std::vector<std::string> IntroPieces(const std::filesystem::path& resources) {
  const auto painted = [&](const std::string& path, int queue) {
    return SaveMaterial(resources, path, "Transparent", fmt::format(", \"queue\": {}", queue));
  };
  constexpr float kArch = -2, kWide = 5.6f, kHigh = 2.8f;
  std::vector<std::string> pieces = {
      Piece("Round", "round", painted("stage/evening-round", 1000), {0, -0.3f, 0}, {0, 0, 0}, {13, 11, 13}),
      Piece("Floor", "disc", painted("stage/evening-floor", 1001), {0, 0, 0}, {0, 0, 0}, {13.2f, 1, 13.2f}),
      Piece("Ground", "disc", painted("stage/evening-ground", 1002), {0, 0, 0}, {0, 0, 0}, {2.6f, 1, 2.6f}),
      "    { \"name\": \"Crowd\", \"extends\": \"stage/evening-crowd\",\n      \"transform\": "
      "{ \"angles\": [0, 14, 0], \"scale\": [0.8, 0.8, 0.8] } }",
      Piece("Arch", "card", painted("stage/evening-arch", 2470), {0, 0, kArch}, {0, 0, 0}, {kWide, kHigh, 1}),
      "    { \"name\": \"Confetti\", \"extends\": \"effects/confetti\" }"};
  constexpr std::string_view kBeams[] = {"#FF9CC470", "#FFF0B060", "#8FF0E470", "#FFE27A60"};
  for (int i = 0; i < 4; ++i) {
    const std::string light = fmt::format("stage/evening-light-{}", i + 1);
    WriteFile(resources / (light + ".material.json"),
              fmt::format("{{ \"shader\": \"SpotLight\", \"_Color\": \"{}\" }}\n", kBeams[i]));
    const int way = i % 2 == 0 ? 16 : -16;
    pieces.push_back(Moving(
        fmt::format("Lamp {}", i + 1), {-2.1f + 1.4f * static_cast<float>(i), 3.4f, kArch - 0.1f},
        fmt::format("\"MivoTweenRotate\": {{ \"angleRange\": {{ \"from\": [0, 0, {}], \"to\": [0, 0, {}] }}, "
                    "\"tweenTime\": {:g}, \"tweenEaseType\": \"SineInOut\" }}",
                    -way, way, 1.5f + 0.25f * static_cast<float>(i)),
        Piece("Light", "card", light, {0, -3.4f, 0}, {0, 0, 0}, {1.6f, 3.4f, 1})));
  }
  WriteFile(resources / "stage/evening-glow.material.json",
            "{ \"shader\": \"Transparent\", \"_MainTex\": \"ui/effects/glow\", \"_Color\": \"#FFE27A\", "
            "\"queue\": 2480 }\n");
  for (int i = 0; i < kBulbs; ++i) {
    const Point place = BulbPlace(static_cast<float>(i) / (kBulbs - 1));
    constexpr float kSize = 0.42f;
    const glm::vec3 at((place.x - kWallWide / 2) / kWallWide * kWide,
                       (kWallHigh - place.y) / kWallHigh * kHigh - kSize / 2, kArch + 0.02f);
    std::string glow =
        Piece(fmt::format("Glow {}", i + 1), "card", "stage/evening-glow", at, {0, 0, 0}, {kSize, kSize, 1});
    const std::string pulse = fmt::format(
        ", {{ \"MivoTweenAlpha\": {{ \"alphaRange\": {{ \"from\": {}, \"to\": {} }}, \"tweenTime\": 0.5, "
        "\"tweenEaseType\": \"SineInOut\" }} }}",
        i % 2, 1 - i % 2);
    pieces.push_back(glow.insert(glow.rfind(" ] }"), pulse));
  }
  return pieces;
}

}  // namespace

void AddStage(Album& album) {
  album.Add("stage/day-round", {static_cast<int>(kRound), static_cast<int>(kRise)}, "on the stage's model",
            PaintRoundDay);
  album.Add("stage/night-round", {static_cast<int>(kRound), static_cast<int>(kRise)}, "on the stage's model",
            PaintRoundNight);
  const int floor = static_cast<int>(kFloor);
  album.Add("stage/day-floor", {floor, floor}, "on the stage's model", PaintFloorDay);
  album.Add("stage/night-floor", {floor, floor}, "on the stage's model", PaintFloorNight);
  const int wide = static_cast<int>(kWallWide), high = static_cast<int>(kWallHigh);
  album.Add("stage/evening-round", {static_cast<int>(kRound), static_cast<int>(kRise)},
            "on the stage's model", PaintRoundEvening);
  album.Add("stage/evening-floor", {floor, floor}, "on the stage's model", PaintFloorEvening);
  album.Add("stage/evening-ground", {floor, floor}, "on its model", PaintDanceFloor);
  album.Add("stage/evening-arch", {wide, high}, "on its model", PaintArch);
  for (int number = 1; number <= 4; ++number) {
    for (const std::string_view time : kTimes) {
      const bool isNight = time == "night";
      album.Add(fmt::format("Contest_Scene/{}_graffiti_wall_{:03}", time, number), {wide, high},
                "on its model", [=](Canvas& canvas) {
                  PaintWall(canvas, number);
                  if (isNight) Darken(canvas, kWallWide, kWallHigh);
                });
      album.Add(fmt::format("Contest_Scene/{}_graffiti_ground_{:03}", time, number), {floor, floor},
                "on its model", [=](Canvas& canvas) {
                  PaintGround(canvas, number);
                  if (isNight) Darken(canvas, kFloor, kFloor);
                });
    }
    album.Add(fmt::format("sprite/stage/wallgraffiti_{:02}", number), {122, 80}, "a wall to choose",
              [=](Canvas& canvas) {
                canvas.Paint(Rectangle(0, 0, 122, 80, 14), kWhite);
                Canvas whole(wide, high, 0, (wide * 80 / 122 - high) / 2);
                PaintWall(whole, number);
                canvas.LayShrunk(whole, Rectangle(5, 5, 112, 70, 10));
              });
    album.Add(fmt::format("sprite/stage/floor_{:02}", number), {122, 80}, "a floor to choose",
              [=](Canvas& canvas) {
                canvas.Paint(Rectangle(0, 0, 122, 80, 14), kWhite);
                canvas.Paint(Rectangle(5, 5, 112, 70, 10), 0xF2D6A4);
                // The disc in the middle of the tile, whose larger self has the same shape.
                const int side = (floor * 122 / 66 - floor) / 2, above = (floor * 80 / 66 - floor) / 2;
                Canvas whole(floor, floor, side, above);
                PaintGround(whole, number);
                canvas.LayShrunk(whole, Rectangle(0, 0, 122, 80));
              });
  }
  for (int number = 1; number <= 10; ++number) {
    album.Add(fmt::format("sprite/stage/music_{:02}", number), {107, 80}, "a song to choose",
              [=](Canvas& canvas) { PaintSong(canvas, number); });
  }
}

void WriteStage(const std::filesystem::path& resources) {
  // What lies behind all else is the last of the solid things: what they hide costs nothing.
  constexpr std::string_view kBehind = R"(, "queue": 2460, "_SrcBlend": 1, "_DstBlend": 0, "_ZWrite": 1)";
  SaveMesh(resources, "card", Card());
  SaveMesh(resources, "disc", Disc());
  SaveMesh(resources, "round", Round());
  SaveMesh(resources, "mirrors", StudioMirrors());
  for (const std::string_view time : kTimes) {
    const std::string name(time);
    const std::string round = SaveMaterial(resources, "stage/" + name + "-round", "Transparent", kBehind);
    const std::string floor = SaveMaterial(resources, "stage/" + name + "-floor", "Transparent", kBehind);
    const std::string sky = "stage/" + name + "-sky";
    WriteFile(resources / (sky + ".material.json"),
              fmt::format("{{ \"shader\": \"Transparent\", \"_Color\": \"{}\"{} }}\n",
                          time == "night" ? "#2A2561" : "#A9DBF8", kBehind));
    std::vector<std::string> pieces = {
        // Goes on above the wall: titles stand there.
        Piece("Sky", "round", sky, {0, 10.5f, 0}, {0, 0, 0}, {13.1f, 15, 13.1f}),
        Piece("Round", "round", round, {0, -0.3f, 0}, {0, 0, 0}, {13, 11, 13}),
        Piece("Floor", "disc", floor, {0, -0.05f, 0}, {0, 0, 0}, {13.2f, 1, 13.2f}),
        // Beside the sprayed wall.
        fmt::format("    {{ \"name\": \"Crowd\", \"extends\": \"stage/{}-crowd\", \"transform\": {{ "
                    "\"angles\": [0, {}, 0] }} }}",
                    name, time == "night" ? -29 : 29)};
    if (time == "night") {
      for (int i = 0; i < 5; ++i) {
        constexpr std::string_view kColours[] = {"#F0609E", "#20B9C2", "#FFFFFF", "#FFC92E", "#9B61E0"};
        const std::string light = fmt::format("stage/light-{}", i + 1);
        WriteFile(resources / (light + ".material.json"),
                  fmt::format("{{ \"shader\": \"SpotLight\", \"_Color\": \"{}\" }}\n", kColours[i]));
        pieces.push_back(fmt::format(
            "    {{ \"name\": \"Lamp {}\", \"transform\": {{ \"position\": [{:g}, 6.4, -4.9] }},\n      "
            "\"components\": [ {{ \"MivoTweenRotate\": {{ \"angleRange\": {{ \"from\": [0, 0, {}], \"to\": "
            "[0, 0, {}] }}, \"tweenTime\": {:g}, \"tweenEaseType\": \"SineInOut\" }} }} ],\n      "
            "\"children\": [ {} ] }}",
            i + 1, -6 + 3.0f * static_cast<float>(i), i % 2 == 0 ? -14 : 14, i % 2 == 0 ? 14 : -14,
            1.6f + 0.3f * static_cast<float>(i),
            Piece(fmt::format("Light {}", i + 1), "card", light, {0, -6.4f, 0}, {0, 0, 0}, {3.4f, 6.4f, 1})));
      }
    }
    SaveTemplate(resources, "Scene/" + name + "_scene", pieces);
    // The stage begins farther from the audience at night; the dancers stand on the floor's middle all the
    // same. The wall is where the camera looks when one is chosen.
    const bool isNight = time == "night";
    const glm::vec3 wallPlace = isNight ? glm::vec3(-4.6f, 0, -1.1f) : glm::vec3(4.6f, 0, -0.95f),
                    floorPlace(0, -0.02f, isNight ? 1.9f : 1.04f);
    for (int number = 1; number <= 4; ++number) {
      const std::string wall = fmt::format("Contest_Scene/{}_graffiti_wall_{:03}", time, number),
                        ground = fmt::format("Contest_Scene/{}_graffiti_ground_{:03}", time, number);
      SaveMaterial(resources, wall, "Dissolve"), SaveMaterial(resources, ground, "Dissolve");
      SaveTemplate(resources, wall,
                   {Piece("Wall", "card", wall, wallPlace, {0, isNight ? 50.0f : -46.0f, 0}, {4.8f, 2.4f, 1}),
                    kSparks},
                   Fade(wallPlace, wallPlace + glm::vec3(0, 2.4f, 0)));
      SaveTemplate(resources, ground,
                   {Piece("Ground", "disc", ground, floorPlace, {0, 0, 0}, {3, 1, 3}), kSparks},
                   Fade(floorPlace - glm::vec3(1.3f, 0, 0), floorPlace + glm::vec3(1.3f, 0, 0)));
    }
  }
  SaveTemplate(resources, "Scene/intro_scene", IntroPieces(resources));
  for (int i = 1; i <= 10; ++i) {
    const std::string path = fmt::format("Contest_Scene/audio_{:03}", i);
    WriteFile(
        resources / (path + ".template.json"),
        fmt::format(
            "{{ \"name\": \"audio_{:03}\",\n  \"components\": [ {{ \"SoundSource\": {{ \"clip\": "
            "\"Sounds/stage/song_{:02}\", \"loop\": true, \"playOnActivation\": false }} }} ],\n"
            "  \"children\": [ {{ \"name\": \"Notes\", \"transform\": {{ \"position\": [0, 0.2, 0.4] }}, "
            "\"extends\": \"effects/notes\" }} ] }}\n",
            i, i));
  }
}

}  // namespace art

#include <fmt/format.h>

#include <cmath>
#include <glm/common.hpp>
#include <numbers>

#include "content/art/common/Files.h"
#include "content/art/common/Glb.h"
#include "content/art/pictures/Album.h"
#include "content/art/pictures/Arena.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"
#include "content/art/pictures/Props.h"

// The contest's stage by day and by night: a painted scene all round, a floor, and what players choose for
// it. Also the intro's stage, in the evening.
namespace art {
namespace {

constexpr float kArchWide = 1024, kArchHigh = 512;

void PaintHouses(Canvas& canvas, float ground, const Colour& wall, const Colour& window) {
  float x = -10;
  for (int i = 0; x < kRound; ++i) {
    const float wide = 60 + static_cast<float>(i * 37 % 44), high = 60 + static_cast<float>(i * 53 % 120);
    canvas.Paint(Rectangle(x, ground - high, wide + 24, high + 20, 4), wall);
    for (float y = ground - high + 14; y < ground - 16; y += 24)
      for (float at = x + 12; at < x + wide; at += 22) canvas.Paint(Rectangle(at, y, 9, 12, 2), window);
    x += wide + 24;  // a gap would look like a post
  }
}

void PaintRoundEvening(Canvas& canvas) {
  constexpr float kGround = 562;
  const Area area(canvas, 0, kRound);
  area.PaintFade(0, kGround, 0x8A6BE0, 0xFFB7A0);
  for (int i = 12; i > 0; --i)
    canvas.Paint(Circle(kRound / 2, 372, 196 + 22 * static_cast<float>(i)), Colour(0xFFD9A8, 0.07f), 8);
  canvas.Paint(Circle(kRound / 2, 372, 196), 0xFFE9B0);
  for (const Point& cloud : {Point(250, 150), Point(640, 96), Point(1420, 120), Point(1800, 176)})
    area.PaintCloud(cloud.x, cloud.y, 210, Colour(0xFFC4D4, 0.7f));
  PaintHouses(canvas, kGround - 26, 0xC08BE0, 0xFFD9C0);
  PaintHouses(canvas, kGround, 0x8B63CC, 0xFFE58A);
  canvas.Paint(Rectangle(0, kGround, kRound, 20), 0x6B46A8);
  for (int i = 0; i < 8; ++i) {
    const float left = 256 * static_cast<float>(i);
    area.PaintBunting(left, left + 256, 236, 290, 7, {kGirls, kSun.face, 0x20B9C2, kWhite});
  }
}

void PaintFloorEvening(Canvas& canvas) {
  const float c = kFloor / 2;
  canvas.Paint(Rectangle(0, 0, kFloor, kFloor), 0x8E62C4);
  for (int i = 20; i > 0; --i)
    canvas.Paint(Circle(c, c, 90 + 11 * static_cast<float>(i)), Colour(0xF0A8D8, 0.07f), 6);
}

// The arch's bulbs, by their share of the way along it.
Point BulbPlace(float share) {
  return {150 + 724 * share, 210 - 544 * share * (1 - share)};
}
constexpr int kBulbs = 15;

// What stands behind it: an arch of lamps between loudspeakers.
void PaintArch(Canvas& canvas) {
  const Area area(canvas, 0, kArchWide);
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

// The stage begins farther from the audience at night. The dancers stand on the floor's middle all the same.
struct Time {
  std::string_view name;
  Hour hour;
  float depth;
};
constexpr Time kTimes[] = {{"day", Hour::Day, 1.04f}, {"night", Hour::Night, 1.9f}};
constexpr float kGroundSize = 13.2f, kStageFloor = 3, kIntroFloor = 2.6f;

// The sprayed wall stands to the left of the audience by day and to the right at night. In degrees, from
// straight ahead: where it begins, and how far it goes round the stage.
constexpr float kWallFrom = 19, kWallTurn = 115.2f, kWallWay = 5.45f, kWallHeight = 2.2f;

// No view of a battle cuts it: while moves are chosen, even the narrowest screen has room for it between its
// edge and a loudspeaker. In the result, the losers' funny hats are above it.
WallSign SignOf(Hour hour) {
  constexpr float kUnit = kWallHigh / kWallHeight, kAngle = 36.5f, kRise = 0.85f, kRadius = 0.62f;
  constexpr float x = (kAngle - kWallFrom) / kWallTurn * kWallWide;
  return {hour == Hour::Night ? x : kWallWide - x, (kWallHeight - kRise) * kUnit, kRadius * kUnit};
}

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

// One unit wide and high, standing on the floor. Less of the picture's upper edge may be enough.
Glb::Part Card(float top = 1) {
  Glb::Part part;
  for (const auto& [y, wide] : {std::pair(0.0f, 1.0f), {1.0f, top}})
    for (const float x : {-wide / 2, wide / 2})
      part.vertices.push_back(Corner({x, y, 0}, {0, 0, 1}, {x + 0.5f, 1 - y}));
  part.triangles = {0, 1, 3, 0, 3, 2};
  return part;
}

Glb::Part Disc(float size = 1, std::uint32_t steps = 48) {
  Glb::Part part;
  part.vertices.push_back(Corner({0, 0, 0}, {0, 1, 0}, {0.5f, 0.5f}));
  for (std::uint32_t i = 0; i < steps; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / steps;
    const glm::vec2 out = size * glm::vec2(std::sin(turn), std::cos(turn));
    part.vertices.push_back(Corner({out.x, 0, out.y}, {0, 1, 0}, out * 0.499f + 0.5f));
    part.triangles.insert(part.triangles.end(), {0, 1 + i, 1 + (i + 1) % steps});
  }
  return part;
}

// The ground around a stage's dance floor, without what that hides. The hole ends below the floor's lamps,
// where nobody looks in.
Glb::Part Street(float floor, float depth) {
  constexpr std::uint32_t kSteps = 24;
  const float hole = 0.9f * floor / kGroundSize;
  Glb::Part part;
  for (std::uint32_t i = 0; i <= kSteps; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kSteps;
    const glm::vec2 way(std::sin(turn), std::cos(turn));
    for (const glm::vec2& out : {hole * way + glm::vec2(0, depth / kGroundSize), way})
      part.vertices.push_back(Corner({out.x, 0, out.y}, {0, 1, 0}, out * 0.499f + 0.5f));
    if (i == kSteps) break;
    const std::uint32_t a = 2 * i;
    part.triangles.insert(part.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
  }
  return part;
}

// The outermost part of a disc, a little above the rest.
Glb::Part Rim(float from) {
  constexpr std::uint32_t kSteps = 80;
  Glb::Part part;
  for (std::uint32_t i = 0; i <= kSteps; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kSteps;
    const glm::vec2 way(std::sin(turn), std::cos(turn));
    for (const glm::vec2& out : {way * from, way})
      part.vertices.push_back(Corner({out.x, 0.008f, out.y}, {0, 1, 0}, out * 0.499f + 0.5f));
    if (i == kSteps) break;
    const std::uint32_t a = 2 * i;
    part.triangles.insert(part.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
  }
  return part;
}

// By its angle. Behind a loudspeaker it sweeps down to the fence: nothing looks out above the speaker.
float WallTop(float angle) {
  constexpr float kLow = 0.62f, kSweep = 12;
  return glm::mix(kLow, kWallHeight, glm::smoothstep(kWallFrom, kWallFrom + kSweep, angle));
}

// A wall along the fence: from behind the stage to its side, and straight on past the audience, where no
// camera sees its end.
Glb::Part Mural(Hour hour) {
  constexpr std::uint32_t kSteps = 72, kRows = 4;
  constexpr float kStone = kWallStone / kWallHigh;  // on top, all along
  const float side = hour == Hour::Night ? 1.0f : -1.0f;
  const auto place = [&](float angle) {
    const float bent = glm::radians(std::min(angle, 90.0f)), on = glm::radians(angle) - bent;
    return kWallWay * glm::vec3(side * std::sin(bent), 0, on - std::cos(bent));
  };
  Glb::Part part;
  for (std::uint32_t i = 0; i <= kSteps; ++i) {
    const float share = static_cast<float>(i) / kSteps,
                angle = kWallFrom + kWallTurn * (side > 0 ? share : 1 - share),
                turn = glm::radians(std::min(angle, 90.0f));
    // It leans back, into the light.
    const glm::vec3 normal = glm::normalize(glm::vec3(-side * std::sin(turn), 1.5f, std::cos(turn)));
    // Where the wall is steep, its stone is as thick as elsewhere.
    const float top = WallTop(angle) / kWallHeight,
                steep = (WallTop(angle + 0.5f) - WallTop(angle - 0.5f)) / (kWallWay * glm::radians(1.0f)),
                bricks = std::max(top - kStone * std::sqrt(1 + steep * steep), 0.0f);
    const auto a = static_cast<std::uint32_t>(part.vertices.size());
    for (const auto& [y, v] : {std::pair(0.0f, 1.0f), {bricks, 1 - bricks}, {bricks, kStone}, {top, 0.0f}})
      part.vertices.push_back(Corner(place(angle) + glm::vec3(0, y * kWallHeight, 0), normal, {share, v}));
    if (i == kSteps) continue;
    for (const std::uint32_t low : {a, a + 2})
      part.triangles.insert(part.triangles.end(),
                            {low, low + kRows, low + kRows + 1, low, low + kRows + 1, low + 1});
  }
  return part;
}

// The mirrors painted on the dance studio's wall, lying on their back: the room's camera sees them exactly
// over the painted ones once they stand in its wall. The bar in front of them stays free.
Glb::Part StudioMirrors() {
  // As the scene has them. Heights count from the mirrors' own place.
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
  for (int i = -3; i < 3; ++i) {
    const float left = kMiddle + kMirrorStep * static_cast<float>(i) + 8, right = left + kMirrorStep - 16;
    for (const auto& [top, bottom] : {std::pair(kMirrorTop, kBarTop), {kBarBottom, kMirrorBottom}}) {
      const auto first = static_cast<std::uint32_t>(part.vertices.size());
      for (const float y : {bottom, top})
        for (const float x : {left, right}) part.vertices.push_back(on(x, y));
      for (const std::uint32_t corner : {0u, 1u, 3u, 0u, 3u, 2u}) part.triangles.push_back(first + corner);
    }
  }
  return part;
}

// A piece of a card's picture, from one height to another. All places are shares of the picture, from its
// upper left.
struct Edge {
  float left, right, y;
};
void AddPiece(Glb::Part& part, const Edge& top, const Edge& bottom) {
  const auto first = static_cast<std::uint32_t>(part.vertices.size());
  for (const Edge& edge : {bottom, top})
    for (const float x : {edge.left, edge.right})
      part.vertices.push_back(Corner({x - 0.5f, 1 - edge.y, 0}, {0, 0, 1}, {x, edge.y}));
  for (const std::uint32_t corner : {0u, 1u, 3u, 0u, 3u, 2u}) part.triangles.push_back(first + corner);
}

// A card without its corners, for what is round.
Glb::Part RoundCard() {
  constexpr float kCorner = 0.29f;
  constexpr Edge kEnd{kCorner, 1 - kCorner, 0}, kSide{0, 1, kCorner};
  const auto below = [](Edge edge) { return Edge{edge.left, edge.right, 1 - edge.y}; };
  Glb::Part part;
  AddPiece(part, kEnd, kSide);
  AddPiece(part, kSide, below(kSide));
  AddPiece(part, below(kSide), below(kEnd));
  return part;
}

// The intro's arch with its loudspeakers and its star, without the clear parts above and below them.
Glb::Part Arch() {
  constexpr float kFoot = 190, kMiddleX = kArchWide / 2, kLine = 22 + 10, kStarReach = 90;
  const auto column = [](float x) {
    const float share = (x - 150) / 724, y = BulbPlace(share).y, slope = 544 * (1 - 2 * share) / 724,
                thick = kLine * std::sqrt(1 + slope * slope);
    return std::pair(y - thick, y + thick);
  };
  Glb::Part part;
  const auto add = [&part](float left, float right, std::pair<float, float> from,
                           std::pair<float, float> to) {
    const auto first = static_cast<std::uint32_t>(part.vertices.size());
    for (const auto& [x, y] :
         {std::pair(left, from.second), {right, to.second}, {left, from.first}, {right, to.first}}) {
      const glm::vec2 uv(x / kArchWide, std::clamp(y / kArchHigh, 0.0f, 1.0f));
      part.vertices.push_back(Corner({uv.x - 0.5f, 1 - uv.y, 0}, {0, 0, 1}, uv));
    }
    for (const std::uint32_t corner : {0u, 1u, 3u, 0u, 3u, 2u}) part.triangles.push_back(first + corner);
  };
  const float top = column(kFoot).first;
  add(0, kFoot, {top, kArchHigh}, {top, kArchHigh});
  add(kArchWide - kFoot, kArchWide, {top, kArchHigh}, {top, kArchHigh});
  const float star = kMiddleX - kStarReach, between = (kFoot + star) / 2;
  for (const auto& [from, to] : {std::pair(kFoot, between), {between, star}}) {
    add(from, to, column(from), column(to));
    add(kArchWide - to, kArchWide - from, column(to), column(from));
  }
  add(star, kArchWide - star, {0, 74 + kStarReach}, {0, 74 + kStarReach});
  return part;
}

// What the clinic's clouds pass behind: the bars of its window, and the wall on either side. The rest of the
// wall is drawn before them, and stands still.
Glb::Part ClinicWindow() {
  // Where clouds are, as the scene has them, and a little more. Measured from the window's middle.
  constexpr float kAside = 260, kAbove = -73, kBelow = 45, kBetween = (kAbove + kBelow) / 2;
  constexpr float kBar = kPortholeBar + 1, kHole = kPortholeRadius - 1.5f;
  Glb::Part part;
  const auto edge = [](float left, float right, float y) {
    const auto across = [](float x) { return (kPorthole.x + x - kLeft) / (kRight - kLeft); };
    return Edge{across(left), across(right), (kPorthole.y + y) / kHeight};
  };
  AddPiece(part, edge(-kHole, kHole, -kBar), edge(-kHole, kHole, kBar));
  for (const auto& [top, bottom] : {std::pair(kAbove, -kBar), {kBar, kBelow}})
    AddPiece(part, edge(-kBar, kBar, top), edge(-kBar, kBar, bottom));
  for (const auto& [top, bottom] : {std::pair(kAbove, kBetween), {kBetween, kBelow}}) {
    const float over = std::sqrt(kHole * kHole - top * top),
                under = std::sqrt(kHole * kHole - bottom * bottom);
    AddPiece(part, edge(-kAside, -over, top), edge(-kAside, -under, bottom));
    AddPiece(part, edge(over, kAside, top), edge(under, kAside, bottom));
  }
  return part;
}

// Where light that wanders over the spa's wall would enter the window: the sea is drawn over it once more.
Glb::Part SeaSides() {
  Glb::Part part;
  AddPiece(part, {0.03f, 0.2f, 0.13f}, {0.03f, 0.2f, 0.87f});
  AddPiece(part, {0.71f, 0.97f, 0.08f}, {0.71f, 0.97f, 0.92f});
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

// The rim of a dance floor turns: after four lamps it looks as before.
std::string RunningLamps(const std::string& material, const glm::vec3& place, float size) {
  return Moving("Lamps", place,
                "\"MivoTweenRotate\": { \"angleRange\": { \"from\": [0, 0, 0], \"to\": [0, 36, 0] }, "
                "\"tweenTime\": 1.6, \"tweenEaseType\": \"Linear\", \"tweenWrapMode\": \"Loop\" }",
                Piece("Rim", "rim", material, {0, 0, 0}, {0, 0, 0}, {size, 1, size}));
}

// Two that sway and meet on the dance floor, seen from the audience. They hang where the template stands.
std::vector<std::string> Spotlights(const std::filesystem::path& resources) {
  for (const auto& [number, colour] : {std::pair(1, "#FFEFA878"), {2, "#DDF6FF78"}}) {
    WriteFile(
        resources / fmt::format("stage/spotlight-{}.material.json", number),
        fmt::format(
            "{{ \"shader\": \"Transparent\", \"_MainTex\": \"ui/effects/beam\", \"_Color\": \"{}\" }}\n",
            colour));
  }
  constexpr float kHigh = 7, kAside = 6.4f, kSway = 5, kLength = 9.4f;
  const float lean = glm::degrees(std::atan2(kAside, kHigh));
  std::vector<std::string> pieces;
  for (const float side : {1.0f, -1.0f}) {
    pieces.push_back(Moving(
        side > 0 ? "Left" : "Right", {kAside * side, 0, 0},
        fmt::format(
            "\"MivoTweenRotate\": {{ \"angleRange\": {{ \"from\": [0, 0, {:g}], \"to\": [0, 0, {:g}] }}, "
            "\"tweenTime\": 1.3, \"tweenEaseType\": \"SineInOut\" }}",
            -side * (lean - kSway), -side * (lean + kSway)),
        Piece("Light", "beam", side > 0 ? "stage/spotlight-1" : "stage/spotlight-2", {0, -kLength, 0},
              {0, 0, 0}, {2.2f, kLength, 1})));
  }
  pieces.push_back(
      Piece("Pool", "disc", "effects/pool-3", {0, 0.03f - kHigh, 0}, {0, 0, 0}, {1.5f, 1, 1.5f}));
  return pieces;
}

// Everybody has come: the crowd cheers, beams swing, and the arch's bulbs glow.
std::vector<std::string> IntroPieces(const std::filesystem::path& resources) {
  const auto painted = [&](const std::string& path, int queue, std::string_view more = "") {
    return SaveMaterial(resources, path, "Transparent", fmt::format(", \"queue\": {}{}", queue, more));
  };
  constexpr std::string_view kSolid = R"(, "_SrcBlend": 1, "_DstBlend": 0)";
  constexpr float kArch = -2, kWide = 5.6f, kHigh = 2.8f;
  std::vector<std::string> pieces = {
      Piece("Round", "round", painted("stage/evening-round", 1000, kSolid), {0, -0.3f, 0}, {0, 0, 0},
            {13, 11, 13}),
      Piece("Floor", "evening-street", painted("stage/evening-floor", 1001, kSolid), {0, 0, 0}, {0, 0, 0},
            {kGroundSize, 1, kGroundSize}),
      Piece("Ground", "floor", painted("stage/evening-ground", 1002), {0, 0, 0}, {0, 0, 0},
            {kIntroFloor, 1, kIntroFloor}),
      RunningLamps("stage/evening-ground", {0, 0, 0}, kIntroFloor),
      "    { \"name\": \"Crowd\", \"extends\": \"stage/evening-crowd\",\n      \"transform\": "
      "{ \"angles\": [0, 14, 0], \"scale\": [0.8, 0.8, 0.8] } }",
      Piece("Arch", "arch", painted("stage/evening-arch", 2470), {0, 0, kArch}, {0, 0, 0}, {kWide, kHigh, 1}),
      "    { \"name\": \"Confetti\", \"extends\": \"effects/confetti\" }"};
  for (const float x : {-2.36f, 2.36f})
    pieces.push_back(
        Piece("Shadow", "shadow", "role/role_shadow", {x, 0.012f, kArch}, {0, 0, 0}, {1.2f, 1, 0.7f}));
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
        Piece("Light", "light", light, {0, -3.4f, 0}, {0, 0, 0}, {1.6f, 3.4f, 1})));
  }
  WriteFile(resources / "stage/evening-glow.material.json",
            "{ \"shader\": \"Transparent\", \"_MainTex\": \"ui/effects/glow\", \"_Color\": \"#FFE27A\", "
            "\"queue\": 2480 }\n");
  for (int i = 0; i < kBulbs; ++i) {
    const Point place = BulbPlace(static_cast<float>(i) / (kBulbs - 1));
    constexpr float kSize = 0.42f;
    const glm::vec3 at((place.x - kArchWide / 2) / kArchWide * kWide,
                       (kArchHigh - place.y) / kArchHigh * kHigh - kSize / 2, kArch + 0.02f);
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
  const int round = static_cast<int>(kRound), rise = static_cast<int>(kRise),
            floor = static_cast<int>(kFloor), field = static_cast<int>(kField);
  for (const Time& time : kTimes) {
    album.Add(fmt::format("stage/{}-round", time.name), {round, rise}, "on the stage's model",
              [=](Canvas& canvas) { PaintRound(canvas, time.hour); });
    album.Add(
        fmt::format("stage/{}-floor", time.name), {field, field}, "on the stage's model",
        [=](Canvas& canvas) { PaintField(canvas, time.hour, kField / 2 * (1 + time.depth / kGroundSize)); });
  }
  album.Add("stage/evening-round", {round, rise}, "on the stage's model", PaintRoundEvening);
  album.Add("stage/evening-floor", {floor, floor}, "on the stage's model", PaintFloorEvening);
  album.Add("stage/evening-ground", {floor, floor}, "on its model",
            [](Canvas& canvas) { PaintGround(canvas, 0); });
  album.Add("stage/evening-arch", {static_cast<int>(kArchWide), static_cast<int>(kArchHigh)}, "on its model",
            PaintArch);
  const int wide = static_cast<int>(kWallWide), high = static_cast<int>(kWallHigh);
  for (int number = 1; number <= CountWalls(); ++number) {
    for (const Time& time : kTimes) {
      album.Add(fmt::format("Contest_Scene/{}_graffiti_wall_{:03}", time.name, number), {wide, high},
                "on its model",
                [=](Canvas& canvas) { PaintGraffiti(canvas, number, time.hour, SignOf(time.hour)); });
    }
    album.Add(fmt::format("sprite/stage/wallgraffiti_{:02}", number), {122, 80}, "a wall to choose",
              [=](Canvas& canvas) {
                canvas.Paint(Rectangle(0, 0, 122, 80, 14), kWhite);
                constexpr float kPart = kWallHigh * 122 / 80;
                Canvas whole(static_cast<int>(kPart), high);
                PaintGraffiti(whole, number, Hour::Day, {kPart / 2, kWallHigh / 2, 122});
                canvas.LayShrunk(whole, Rectangle(5, 5, 112, 70, 10));
              });
  }
  for (int number = 1; number <= CountGrounds(); ++number) {
    album.Add(fmt::format("stage/ground_{:03}", number), {floor, floor}, "on its model",
              [=](Canvas& canvas) { PaintGround(canvas, number); });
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
}

void WriteStage(const std::filesystem::path& resources) {
  // The background, and what lies behind all of it: what it hides costs nothing.
  constexpr std::string_view kBackground = R"(, "queue": 1000)",
                             kBehind = R"(, "queue": 1001, "_SrcBlend": 1, "_DstBlend": 0, "_ZWrite": 1)";
  SaveMesh(resources, "card", Card());
  // For light that widens downwards, of a shader or of a picture.
  SaveMesh(resources, "light", Card(0.2f));
  SaveMesh(resources, "beam", Card(0.36f));
  SaveMesh(resources, "round-card", RoundCard());
  SaveMesh(resources, "arch", Arch());
  SaveMesh(resources, "disc", Disc());
  // For soft pictures, which end before its corners.
  SaveMesh(resources, "shadow", Disc(1.036f, 12));
  SaveMesh(resources, "floor", Disc(kLampsFrom + 0.006f));
  SaveMesh(resources, "rim", Rim(kLampsFrom));
  SaveMesh(resources, "round", Round());
  SaveMesh(resources, "evening-street", Street(kIntroFloor, 0));
  SaveMesh(resources, "mirrors", StudioMirrors());
  SaveMesh(resources, "clinic-window", ClinicWindow());
  SaveMesh(resources, "sea-sides", SeaSides());
  for (const Time& time : kTimes) {
    const std::string name(time.name);
    const bool isNight = time.hour == Hour::Night;
    SaveMesh(resources, name + "-mural", Mural(time.hour));
    SaveMesh(resources, name + "-street", Street(kStageFloor, time.depth));
    const std::string round = SaveMaterial(resources, "stage/" + name + "-round", "Transparent", kBehind);
    const std::string floor = SaveMaterial(resources, "stage/" + name + "-floor", "Transparent", kBehind);
    const std::string sky = "stage/" + name + "-sky";
    WriteFile(resources / (sky + ".material.json"),
              fmt::format("{{ \"shader\": \"Transparent\", \"_Color\": \"{}\"{} }}\n",
                          isNight ? "#1D1856" : "#45AEF2", kBehind));
    std::vector<std::string> pieces = {
        // Goes on above the wall: titles stand there.
        Piece("Sky", "round", sky, {0, 10.5f, 0}, {0, 0, 0}, {13.1f, 15, 13.1f}),
        Piece("Round", "round", round, {0, -0.3f, 0}, {0, 0, 0}, {13, 11, 13}),
        Piece("Floor", name + "-street", floor, {0, -0.05f, 0}, {0, 0, 0}, {kGroundSize, 1, kGroundSize}),
        // Beside the sprayed wall.
        fmt::format("    {{ \"name\": \"Crowd\", \"extends\": \"stage/{}-crowd\", \"transform\": {{ "
                    "\"angles\": [0, {}, 0] }} }}",
                    name, isNight ? -29 : 29),
        // Of the player's country, behind the fence, on the crowd's side and clear of the dancer's head.
        fmt::format("    {{ \"name\": \"Country flag\", \"extends\": \"stage/flag\", \"transform\": {{ "
                    "\"position\": [{}, 0, -5.95] }} }}",
                    isNight ? 3 : -3.7f)};
    if (isNight) {
      constexpr float kLampsHigh = 8.6f;  // above all pictures
      for (int i = 0; i < 4; ++i) {
        constexpr std::string_view kColours[] = {"#F0609E", "#20B9C2", "#FFC92E", "#9B61E0"};
        const std::string light = fmt::format("stage/light-{}", i + 1);
        WriteFile(resources / (light + ".material.json"),
                  fmt::format("{{ \"shader\": \"SpotLight\", \"_Color\": \"{}\" }}\n", kColours[i]));
        pieces.push_back(fmt::format(
            "    {{ \"name\": \"Lamp {}\", \"transform\": {{ \"position\": [{:g}, {:g}, -4.9] }},\n      "
            "\"components\": [ {{ \"MivoTweenRotate\": {{ \"angleRange\": {{ \"from\": [0, 0, {}], \"to\": "
            "[0, 0, {}] }}, \"tweenTime\": {:g}, \"tweenEaseType\": \"SineInOut\" }} }} ],\n      "
            "\"children\": [ {} ] }}",
            i + 1, -6 + 4.0f * static_cast<float>(i), kLampsHigh, i % 2 == 0 ? -14 : 14,
            i % 2 == 0 ? 14 : -14, 1.6f + 0.3f * static_cast<float>(i),
            Piece(fmt::format("Light {}", i + 1), "light", light, {0, -kLampsHigh, 0}, {0, 0, 0},
                  {3.6f, kLampsHigh, 1})));
      }
    }
    SaveTemplate(resources, "Scene/" + name + "_scene", pieces);
    const float side = isNight ? -1 : 1;
    const glm::vec3 wallPlace(4.6f * side, 0, -0.95f), floorPlace(0, -0.02f, time.depth);
    for (int number = 1; number <= CountWalls(); ++number) {
      const std::string wall = fmt::format("Contest_Scene/{}_graffiti_wall_{:03}", name, number);
      SaveMaterial(resources, wall, "Dissolve", kBackground);
      SaveTemplate(resources, wall,
                   {Piece("Wall", name + "-mural", wall, {0, 0, 0}, {0, 0, 0}, {1, 1, 1}), kSparks},
                   Fade(wallPlace, wallPlace + glm::vec3(0, 2.4f, 0)));
    }
    for (int number = 1; number <= CountGrounds(); ++number) {
      const std::string ground = fmt::format("Contest_Scene/{}_graffiti_ground_{:03}", name, number);
      WriteFile(resources / (ground + ".material.json"),
                fmt::format("{{ \"shader\": \"Dissolve\", \"_MainTex\": \"stage/ground_{:03}\", \"_Color\": "
                            "\"{}\"{} }}\n",
                            number, isNight ? "#F0EAFF" : "#FFFFFF", kBackground));
      SaveTemplate(resources, ground,
                   {Piece("Ground", "floor", ground, floorPlace, {0, 0, 0}, {kStageFloor, 1, kStageFloor}),
                    RunningLamps(ground, floorPlace, kStageFloor), kSparks},
                   Fade(floorPlace - glm::vec3(1.3f, 0, 0), floorPlace + glm::vec3(1.3f, 0, 0)));
    }
  }
  SaveTemplate(resources, "stage/spotlights", Spotlights(resources));
  SaveTemplate(resources, "Scene/intro_scene", IntroPieces(resources));
}

}  // namespace art

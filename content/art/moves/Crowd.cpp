#include "content/art/moves/Crowd.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/quaternion.hpp>
#include <string>
#include <vector>

#include "content/art/common/Files.h"
#include "content/art/common/Picture.h"
#include "content/art/moves/Clip.h"
#include "content/art/moves/Repertoire.h"
#include "content/art/moves/Rig.h"

namespace art {
namespace {

constexpr int kRound = 18, kInFront = 13;
constexpr float kHalfRound = 71;  // degrees that they stand to each side of the middle
constexpr float kFence = 5.7f, kFenceHeight = 0.55f;
// They are models of their own, as cameras see only some of them at once. The last two are the front row.
constexpr int kParts = 6, kPartsRound = kParts - 2;

// People are as colourful as the dancers. Each stage lays its own light over them, and more of it over those
// in front, who stand in the dark.
constexpr std::uint32_t kShirts[] = {0xF0609E, 0xFFC92E, 0x20B9C2, 0xFA8038, 0x5B8DF0, 0x6CCB7A, 0xFFFFFF},
                        kSkins[] = {0xFFD3B0, 0xC98A5C, 0x8A5638}, kCheeks[] = {0xFF9C8C, 0xC46450, 0x8E4234},
                        kHairs[] = {0x6B4030, 0x3A2A38, 0xF0B04A, 0xD8603A};
// These shine by themselves.
constexpr std::uint32_t kGlows[] = {0xFF7AB8, 0x6FF0F5, 0xFFE25A, 0xFFFFFF};

using Shade = int;  // a cell of the picture
constexpr Shade kShirt = 0, kSkin = kShirt + std::size(kShirts), kCheek = kSkin + std::size(kSkins),
                kHair = kCheek + std::size(kCheeks), kFeatures = kHair + std::size(kHairs),
                kTeeth = kFeatures + 1, kPeople = kTeeth + 1, kGlow = 2 * kPeople,
                kFenceBoard = kGlow + std::size(kGlows), kFencePanel = kFenceBoard + 1,
                kRail = kFencePanel + 1, kShades = kRail + 1;

struct Palette {
  const char* stage;
  std::uint32_t light;
  float share;
  std::uint32_t dark;  // over those in front
  float darkShare;
  std::array<std::uint32_t, 3> fence;
  const char* controller = "stage/crowd";
};
constexpr Palette kPalettes[] = {
    {"day", 0xE8927A, 0.26f, 0x4A2868, 0.74f, {0xFFC566, 0xFFE0A6, 0xFFF6E6}},
    {"night", 0x4A35B0, 0.36f, 0x231A62, 0.76f, {0x5A4EB0, 0x6E5FCC, 0xB9A6FF}},
    // Here the show has begun.
    {"evening", 0xB0486E, 0.35f, 0x6A2F5E, 0.76f, {0xFFD3A6, 0xFFE3BE, 0xFFF4E0}, "stage/crowd-party"}};

enum class Hair { Short, Buns, Curls, Pigtails, Cap };
constexpr int kStyles = 5;

// What moves of a fan. Legs are hidden by the fence.
constexpr const char* kBones[] = {"Spine1", "Head", "L UpperArm", "L Forearm", "R UpperArm", "R Forearm"};
constexpr int kParents[] = {-1, 0, 0, 2, 0, 4};
constexpr int kBoneCount = static_cast<int>(std::size(kBones));

constexpr float kBelow = -0.5f;  // where the first row waits
constexpr glm::vec3 kSkull(0, 1.02f, 0);

struct Ring {
  glm::vec3 middle;
  glm::vec2 radii;  // aside and ahead; 0 for the tip
  float next = 0;   // share of the bone that follows
};

class Crowd {
 public:
  Crowd() : rig_(Doll::Girl) {
    file_.skins.resize(kParts);
    file_.nodes.push_back({.name = "People"});
    for (int i = 0; i < kParts; ++i) {
      Start(i);
      AddJoint(0, glm::vec3(0));
    }
    AddFence();
    for (int i = 0; i < kRound; ++i) AddBehindFence(i);
    AddFrontRow();
    for (int i = 0; i < kParts; ++i) {
      Start(i);
      Smooth();
      file_.meshes.push_back({PartName(i), {*part_}, {}});
      file_.nodes.push_back({.name = PartName(i), .mesh = i, .skin = i});
    }
  }

  static std::string PartName(int index) { return fmt::format("crowd {}", index + 1); }

  // All do it in time. Neighbours never do the same.
  void Film(const std::string& name, const std::vector<const Piece*>& pieces, bool isFrontShown) {
    Glb::Animation clip;
    clip.name = name, clip.loop = true;
    for (int fan = 0; fan < static_cast<int>(bones_.size()); ++fan) {
      const Piece& piece = *pieces[static_cast<std::size_t>(fan * 5 + fan / 6) % pieces.size()];
      std::vector<Count> counts = ReadScore(piece.score);
      if (fan % 2 == 1)
        for (Count& count : counts) count.pose = Mirrored(count.pose);
      AddTracks(clip, fan, Motion(std::move(counts), piece.feel));
    }
    clip.tracks.push_back(
        {.node = front_, .times = {0}, .values = {{0, isFrontShown ? 0.0f : kBelow, 0, 0}}});
    file_.animations.push_back(std::move(clip));
  }

  const Glb& File() const { return file_; }

 private:
  glm::vec3 Joint(const char* bone) const {
    return rig_.Bones().bones[static_cast<std::size_t>(rig_.Bones().Find(bone))].position;
  }

  // What comes next belongs to that part.
  void Start(int part) {
    part_ = &parts_[static_cast<std::size_t>(part)];
    skin_ = &file_.skins[static_cast<std::size_t>(part)];
  }
  // To that one round the stage, by the share of the way from the left to the right.
  void StartRound(float share) {
    Start(std::clamp(static_cast<int>(share * kPartsRound), 0, kPartsRound - 1));
  }

  void AddJoint(int node, const glm::vec3& rest) {
    skin_->joints.push_back(node);
    skin_->inverseBind.push_back(glm::translate(glm::mat4(1), -rest));
  }

  void AddBehindFence(int index) {
    const bool isBehind = index % 2 == 1;
    const float place = static_cast<float>(index), share = (place + 0.5f) / kRound;
    const float turn = glm::radians(kHalfRound * (2 * share - 1)), way = kFence + (isBehind ? 1.1f : 0.5f);
    StartRound(share);
    // Those behind stand on a step.
    const glm::vec3 at(way * std::sin(turn), isBehind ? 0.3f : 0.05f, -way * std::cos(turn));
    AddFan(0, at, -turn + 0.2f * std::sin(2.4f * place), 1.2f + 0.1f * std::sin(1.7f * place), false);
  }

  // Those nearest to the camera, seen from behind along the lower edge of the picture: the game moves this
  // row along with the camera. It is below the picture until the show begins.
  void AddFrontRow() {
    file_.nodes.push_back({.name = "Front"});
    file_.nodes.back().parent = 0;
    const int camera = static_cast<int>(file_.nodes.size()) - 1;
    front_ = camera + 1;
    file_.nodes.push_back({.name = "Front row", .parent = camera, .position = {0, kBelow, 0}});
    for (int i = 0; i < kInFront; ++i) {
      const float place = static_cast<float>(i);
      Start(i < kInFront / 2 ? kPartsRound : kPartsRound + 1);
      AddFan(front_,
             {0.262f * (place - (kInFront - 1) / 2.0f) + 0.02f * std::sin(3.1f * place),
              -0.345f + 0.016f * std::sin(2.3f * place), i % 2 == 0 ? 0.0f : 0.12f},
             0.25f * std::sin(1.9f * place), 0.38f, true);
    }
  }

  void AddFan(int parent, const glm::vec3& place, float turn, float size, bool isNear) {
    const int fan = static_cast<int>(file_.nodes.size()), index = static_cast<int>(bones_.size());
    file_.nodes.push_back({.name = fmt::format("Fan {}", index),
                           .parent = parent,
                           .position = place,
                           .rotation = glm::angleAxis(turn, glm::vec3(0, 1, 0)),
                           .scale = glm::vec3(size)});
    const int first = static_cast<int>(skin_->joints.size());
    for (int i = 0; i < kBoneCount; ++i) {
      const glm::vec3 rest = Joint(kBones[i]),
                      above = kParents[i] < 0 ? glm::vec3(0) : Joint(kBones[kParents[i]]);
      file_.nodes.push_back({.name = fmt::format("Fan {} {}", index, kBones[i]),
                             .parent = fan + 1 + kParents[i],
                             .position = rest - above});
      AddJoint(fan + 1 + i, rest);
    }
    bones_.push_back(fan + 1);
    Model(first, index, isNear);
  }

  // Of those in front one sees no more than the back, but from near.
  void Model(int body, int index, bool isNear) {
    const auto pick = [&](Shade first, auto& colours, int step) {
      return first + index * step % static_cast<int>(std::size(colours)) + (isNear ? kPeople : 0);
    };
    const Shade shirt = pick(kShirt, kShirts, 3), skin = pick(kSkin, kSkins, 2),
                hair = pick(kHair, kHairs, 3);
    const glm::vec3 neck = Joint("Neck"), shoulder = Joint("L UpperArm"), chest = Joint("Spine1");
    // Shirts hang over trousers, whose corners lie below theirs: so their hem is one clean line.
    constexpr int kSides = 6;
    AddTube(body, shirt, kSides,
            {{{0, isNear ? chest.y + 0.02f : 0.44f, 0}, {0.108f, 0.07f}},
             {{0, shoulder.y + 0.022f, 0}, {0.1f, 0.05f}},
             {neck + glm::vec3(0, 0.03f, 0), {0.034f, 0.034f}}});
    if (!isNear)
      AddTube(body, pick(kShirt, kShirts, 2), kSides,
              {{{0, 0, 0}, {0.17f, 0.13f}}, {{0, 0.46f, 0}, {0.095f, 0.06f}}});
    const bool hasStick = index % 3 == 0;
    const Shade glow = kGlow + index / 3 % static_cast<int>(std::size(kGlows));
    AddArm(body + 2, shirt, skin, {1, 1, 1}, hasStick ? glow : -1),
        AddArm(body + 4, shirt, skin, {-1, 1, 1}, -1);
    const Hair style = static_cast<Hair>(index * 3 % kStyles);
    const float size = style == Hair::Curls ? 1.22f : 1;
    if (isNear) {
      AddSkull(body + 1, hair, kSkull, size, 7);
    } else {  // the face looks out of the hair
      AddSkull(body + 1, skin, kSkull, 1, 5);
      AddSkull(body + 1, style == Hair::Cap ? shirt : hair, kSkull + glm::vec3(0, 0.03f, -0.065f),
               1.06f * size, 6);
      AddFace(body + 1, pick(kCheek, kCheeks, 2), index % 2 == 0);
    }
    AddHair(body + 1, style == Hair::Cap ? shirt : hair, style);
  }

  // A glowing stick in the hand, unless it is -1.
  void AddArm(int joint, Shade sleeve, Shade skin, const glm::vec3& mirror, Shade stick) {
    const glm::vec3 elbow = Joint("L Forearm") * mirror, wrist = Joint("L Hand") * mirror;
    const glm::vec3 along = glm::normalize(wrist - elbow);
    AddTube(joint, sleeve, 3,
            {{Joint("L UpperArm") * mirror, {0.046f, 0.046f}}, {elbow, {0.042f, 0.042f}, 0.5f}});
    AddTube(joint, skin, 3,
            {{elbow, {0.034f, 0.034f}, 0.5f},
             {wrist, {0.032f, 0.032f}, 1},
             {wrist + along * 0.05f, {0.05f, 0.042f}, 1},
             {wrist + along * 0.1f, {0, 0}, 1}});
    if (stick < 0) return;
    AddTube(joint, stick, 3,
            {{wrist + along * 0.06f, {0.026f, 0.026f}, 1}, {wrist + along * 0.42f, {0.022f, 0.022f}, 1}});
  }

  // Everybody laughs. Cheeks and teeth are seen in the first row only.
  void AddFace(int joint, Shade cheek, bool isFirst) {
    for (const float side : {1.0f, -1.0f}) {
      AddPlate(joint, kFeatures, kSkull + glm::vec3(0.056f * side, -0.012f, 0.15f), {0.02f, 0.036f}, false);
      if (isFirst)
        AddPlate(joint, cheek, kSkull + glm::vec3(0.094f * side, -0.062f, 0.136f), {0.026f, 0.02f}, false);
    }
    AddPlate(joint, kFeatures, kSkull + glm::vec3(0, -0.062f, 0.148f), {0.05f, 0.046f}, true);
    if (isFirst) AddPlate(joint, kTeeth, kSkull + glm::vec3(0, -0.064f, 0.151f), {0.04f, 0.015f}, true);
  }

  // Flat, towards the front, and alike on both sides: round, or its lower half.
  void AddPlate(int joint, Shade shade, const glm::vec3& middle, const glm::vec2& size, bool isHalf) {
    const int count = isHalf ? 4 : 5;
    const float first = isHalf ? glm::pi<float>() : glm::half_pi<float>(),
                step = isHalf ? glm::pi<float>() / 3 : glm::two_pi<float>() / 5;
    std::vector<std::uint32_t> corners;
    for (int i = 0; i < count; ++i) {
      const float turn = first + step * static_cast<float>(i);
      corners.push_back(
          AddPoint(middle + glm::vec3(size.x * std::cos(turn), size.y * std::sin(turn), 0), shade, joint));
    }
    for (std::size_t i = 2; i < corners.size(); ++i) AddTriangle(corners[0], corners[i - 1], corners[i]);
  }

  // Round in outline, which takes many rings of few corners.
  void AddSkull(int joint, Shade shade, const glm::vec3& middle, float size, int count) {
    std::vector<Ring> rings;
    for (int i = 0; i <= count; ++i) {
      const float turn = glm::pi<float>() * static_cast<float>(i) / static_cast<float>(count);
      const float radius = i % count == 0 ? 0 : size * 0.158f * std::sin(turn);
      rings.push_back(
          {middle + glm::vec3(0, 0.17f * (size - 1 - size * std::cos(turn)), 0), glm::vec2(radius)});
    }
    AddTube(joint, shade, count, rings);
  }

  void AddHair(int joint, Shade shade, Hair hair) {
    for (const float side : {1.0f, -1.0f}) {
      if (hair == Hair::Buns) AddBall(joint, shade, kSkull + glm::vec3(0.115f * side, 0.15f, 0), 0.066f);
      if (hair == Hair::Pigtails)
        AddTube(joint, shade, 4,
                {{kSkull + glm::vec3(0.14f * side, 0.05f, 0), {0, 0}},
                 {kSkull + glm::vec3(0.215f * side, -0.02f, 0), {0.046f, 0.046f}},
                 {kSkull + glm::vec3(0.25f * side, -0.16f, 0), {0, 0}}});
    }
    if (hair == Hair::Cap)
      AddTube(joint, shade, 6,
              {{kSkull + glm::vec3(0, 0.055f, 0.15f), {0, 0}},
               {kSkull + glm::vec3(0, 0.066f, 0.15f), {0.125f, 0.11f}},
               {kSkull + glm::vec3(0, 0.08f, 0.15f), {0, 0}}});
  }

  void AddBall(int joint, Shade shade, const glm::vec3& middle, float radius) {
    const glm::vec3 up(0, radius, 0);
    AddTube(joint, shade, 5,
            {{middle - up, {0, 0}},
             {middle - up * 0.4f, glm::vec2(radius * 0.92f)},
             {middle + up * 0.4f, glm::vec2(radius * 0.92f)},
             {middle + up, {0, 0}}});
  }

  void AddTube(int joint, Shade shade, int sides, const std::vector<Ring>& rings) {
    const glm::vec3 way = glm::normalize(rings.back().middle - rings.front().middle),
                    aside = glm::normalize(glm::cross(way, glm::vec3(0, 0, 1))),
                    ahead = glm::cross(aside, way);
    std::vector<std::uint32_t> before, now;
    for (const Ring& ring : rings) {
      now.clear();
      for (int i = 0; i < sides; ++i) {
        const bool isTip = ring.radii == glm::vec2(0);
        if (isTip && i > 0) {
          now.push_back(now.front());
          continue;
        }
        const float turn = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(sides);
        now.push_back(AddPoint(
            ring.middle + aside * (ring.radii.x * std::cos(turn)) + ahead * (ring.radii.y * std::sin(turn)),
            shade, joint, ring.next));
      }
      for (std::size_t i = 0; !before.empty() && i < now.size(); ++i) {
        const std::size_t next = (i + 1) % now.size();
        AddTriangle(before[i], now[i], before[next]);
        AddTriangle(before[next], now[i], now[next]);
      }
      before = now;
    }
  }

  // Boards in two colours with a rail on top.
  void AddFence() {
    // Beside the stage it goes straight on, past the audience: no camera sees its ends.
    constexpr int kBoards = 34;
    constexpr float kBend = 61, kHalf = kHalfRound + 34;
    const auto at = [](int board, float height, float out) {
      const float turn = kHalf * (2 * static_cast<float>(board) / kBoards - 1),
                  bent = glm::radians(glm::clamp(turn, -kBend, kBend)), on = glm::radians(turn) - bent;
      const glm::vec2 way(std::sin(bent), -std::cos(bent)), along(-way.y, way.x);
      const glm::vec2 place = (kFence + out) * way + kFence * on * along;
      return glm::vec3(place.x, height, place.y);
    };
    const auto add = [&](Shade shade, int board, float low, float high, float out) {
      const std::uint32_t a = AddPoint(at(board, low, 0), shade, 0),
                          b = AddPoint(at(board + 1, low, 0), shade, 0),
                          c = AddPoint(at(board + 1, high, out), shade, 0),
                          d = AddPoint(at(board, high, out), shade, 0);
      AddTriangle(a, b, c), AddTriangle(a, c, d);
    };
    for (int i = 0; i < kBoards; ++i) {
      StartRound(0.5f + ((static_cast<float>(i) + 0.5f) / kBoards - 0.5f) * kHalf / kHalfRound);
      add(i % 2 == 0 ? kFenceBoard : kFencePanel, i, 0, kFenceHeight, 0);
      add(kRail, i, kFenceHeight, kFenceHeight + 0.05f, 0.03f);
    }
  }

  std::uint32_t AddPoint(const glm::vec3& place, Shade shade, int joint, float next = 0) {
    Glb::Vertex vertex;
    vertex.position = place;
    vertex.normal = glm::vec3(0);
    vertex.uv1 = {(static_cast<float>(shade) + 0.5f) / static_cast<float>(kShades), 0.5f};
    vertex.joints = glm::u8vec4(joint, joint + 1, 0, 0);
    vertex.weights = {1 - next, next, 0, 0};
    part_->vertices.push_back(vertex);
    return static_cast<std::uint32_t>(part_->vertices.size() - 1);
  }

  void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    if (a == b || b == c || c == a) return;
    part_->triangles.insert(part_->triangles.end(), {a, b, c});
    auto at = [&](std::uint32_t i) { return part_->vertices[i].position; };
    const glm::vec3 normal = glm::cross(at(b) - at(a), at(c) - at(a));
    for (const std::uint32_t i : {a, b, c}) part_->vertices[i].normal += normal;
  }

  void Smooth() {
    for (Glb::Vertex& vertex : part_->vertices) vertex.normal = glm::normalize(vertex.normal);
  }

  // Half as far aside as dancers: without their legs, people would seem to fall over.
  static glm::quat Upright(const glm::quat& turn) {
    const glm::quat tilt = glm::rotation(glm::vec3(0, 1, 0), turn * glm::vec3(0, 1, 0));
    return glm::slerp(glm::quat(1, 0, 0, 0), glm::inverse(tilt), 0.5f) * turn;
  }

  void AddTracks(Glb::Animation& clip, int fan, const Motion& motion) {
    constexpr int kKeys = 4;  // in a beat
    const Skeleton& bones = rig_.Bones();
    std::array<Glb::Track, kBoneCount> turns;
    Glb::Track way;
    way.node = bones_[static_cast<std::size_t>(fan)];
    for (int i = 0; i <= static_cast<int>(motion.Beats()) * kKeys; ++i) {
      const float beat = static_cast<float>(i) / kKeys;
      const std::vector<art::Joint> joints = rig_.Joints(rig_.Take(motion.At(beat), 0));
      const float time = beat * kSecondsPerBeat;
      way.times.push_back(time);
      way.values.emplace_back(joints[bones.Find(kBones[0])].place, 0);
      for (int bone = 0; bone < kBoneCount; ++bone) {
        glm::quat turn = joints[bones.Find(kBones[bone])].turn;
        turn = kParents[bone] < 0 ? Upright(turn)
                                  : glm::inverse(joints[bones.Find(kBones[kParents[bone]])].turn) * turn;
        Glb::Track& track = turns[static_cast<std::size_t>(bone)];
        track.node = way.node + bone;
        track.path = Glb::Path::Rotation;
        const glm::vec4 value(turn.x, turn.y, turn.z, turn.w);
        const bool isFar = !track.values.empty() && glm::dot(track.values.back(), value) < 0;
        track.times.push_back(time);
        track.values.push_back(isFar ? -value : value);
      }
    }
    clip.tracks.push_back(std::move(way));
    for (Glb::Track& track : turns) clip.tracks.push_back(std::move(track));
  }

  Rig rig_;
  Glb file_;
  std::array<Glb::Part, kParts> parts_;
  Glb::Part* part_ = nullptr;
  Glb::Skin* skin_ = nullptr;
  std::vector<int> bones_;  // the first node of each fan's
  int front_ = 0;
};

std::uint32_t Mix(std::uint32_t from, std::uint32_t to, float share) {
  std::uint32_t mixed = 0;
  for (const int shift : {16, 8, 0}) {
    const float part =
        glm::mix(static_cast<float>(from >> shift & 255), static_cast<float>(to >> shift & 255), share);
    mixed |= static_cast<std::uint32_t>(part) << shift;
  }
  return mixed;
}

std::vector<std::uint32_t> Colours(const Palette& palette) {
  std::vector<std::uint32_t> colours;
  for (const auto& [light, share] :
       {std::pair(palette.light, palette.share), {palette.dark, palette.darkShare}}) {
    const auto add = [&, light = light, share = share](auto& list) {
      for (const std::uint32_t colour : list) colours.push_back(Mix(colour, light, share));
    };
    add(kShirts), add(kSkins), add(kCheeks), add(kHairs);
    colours.insert(colours.end(), {0x4A2038, 0xFFF3EC});
  }
  colours.insert(colours.end(), std::begin(kGlows), std::end(kGlows));
  colours.insert(colours.end(), palette.fence.begin(), palette.fence.end());
  return colours;
}

void SavePalette(const std::filesystem::path& resources, const Palette& palette) {
  constexpr int kCell = 8;
  const std::string path = fmt::format("stage/{}-crowd", palette.stage);
  const std::vector<std::uint32_t> colours = Colours(palette);
  Picture picture(kCell * kShades, kCell);
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      const std::uint32_t colour = colours[static_cast<std::size_t>(x / kCell)];
      picture.At(x, y) = {static_cast<std::uint8_t>(colour >> 16), static_cast<std::uint8_t>(colour >> 8),
                          static_cast<std::uint8_t>(colour), 255};
    }
  }
  WritePng(resources / (path + ".png"), picture, Colours::Few);
  WriteFile(resources / (path + ".material.json"),
            fmt::format("{{ \"shader\": \"Surface\", \"_MainTex\": \"{}\" }}\n", path));
  std::string parts;
  for (int i = 0; i < kParts; ++i)
    parts += fmt::format(
        ",\n    {{ \"name\": \"{}\", \"components\": [ {{ \"SkinRenderer\": {{ \"materials\": "
        "[\"{}\"] }} }} ] }}",
        Crowd::PartName(i), path);
  WriteFile(
      resources / (path + ".template.json"),
      fmt::format("{{ \"extends\": \"stage/crowd_model\", \"name\": \"Crowd\",\n"
                  "  \"components\": [ {{ \"Animator\": {{ \"controller\": \"{1}\" }} }} ],\n"
                  "  \"children\": [\n"
                  "    {{ \"name\": \"People\", \"children\": [ {{ \"name\": \"Front\", \"components\": [ {{ "
                  "\"ContestFrontRow\": {{}} }} ] }} ] }}{0} ] }}\n",
                  parts, palette.controller));
}

}  // namespace

void MakeCrowd(const std::filesystem::path& resources) {
  std::vector<const Piece*> pieces;
  for (const Piece& piece : Repertoire()) {
    if (piece.cast == Cast::Crowd) pieces.push_back(&piece);
  }
  Crowd crowd;
  // While the stage is prepared there is music already, but nothing may hide the floor.
  crowd.Film("Wait", pieces, false);
  crowd.Film("Play", pieces, true);
  WriteGlb(resources / "stage/crowd_model.glb", crowd.File());
  WriteFile(resources / "stage/crowd.animator.json",
            R"({ "start": "Wait",
  "states": { "Wait": { "clip": "stage/crowd_model/Wait" }, "Play": { "clip": "stage/crowd_model/Play" } } }
)");
  WriteFile(resources / "stage/crowd-party.animator.json",
            R"({ "start": "Play", "states": { "Play": { "clip": "stage/crowd_model/Play" } } }
)");
  for (const Palette& palette : kPalettes) SavePalette(resources, palette);
}

}  // namespace art

#include "content/art/moves/Show.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>
#include <vector>

#include "content/art/common/Files.h"
#include "content/art/moves/Clip.h"
#include "content/art/moves/Pictogram.h"
#include "content/art/moves/Repertoire.h"

namespace art {
namespace {

// Where the camera is at a beat, and what it looks at. It faces the stage from +z; shots are framed for a
// field of view of 40 degrees. Battles have 50: there the camera goes closer.
struct Key {
  float beat;
  glm::vec3 eye, look;
};

struct CameraRig {
  std::string_view name;
  std::vector<Key> keys;
};

// clang-format off
const CameraRig kRigs[] = {
    // The girl's dance before the first story.
    {"camera@dance01_intro", {{0, {1.6f, 1.4f, 3.8f}, {0, 0.82f, 0}}, {5, {-1.2f, 0.75f, 2.6f}, {0, 0.64f, 0}},
                              {10, {1, 0.9f, 2.4f}, {0, 0.63f, 0}}, {14, {0, 0.95f, 2.6f}, {0, 0.63f, 0}}}},
    // Both crews face each other: the player's to the left of the picture. From further aside, a friend would
    // hide the leader.
    {"CameraAnim/camera@dance_day", {{0, {-0.8f, 2.3f, 6.2f}, {0, 0.9f, 0}}, {2.5f, {-0.4f, 1.5f, 5.4f}, {0, 0.8f, 0}},
                                     {5, {0, 1.15f, 5}, {0, 0.8f, 0}}}},
    {"CameraAnim/camera@dance_night", {{0, {0, 2.9f, 6.2f}, {0, 1.1f, 0}}, {2.5f, {1.2f, 1.7f, 5.4f}, {0, 0.85f, 0}},
                                       {5, {0, 1.15f, 5}, {0, 0.8f, 0}}}},
    // Who teases is in the picture: first the player's crew.
    {"CameraAnim/camera@dance_right", {{0, {1, 1.2f, 2.3f}, {-1.2f, 0.75f, 0}}, {4, {0.5f, 1, 1.95f}, {-1.3f, 0.78f, 0}}}},
    {"CameraAnim/camera@dance_left", {{0, {-1, 1.2f, 2.3f}, {1.2f, 0.75f, 0}}, {4, {-0.5f, 1, 1.95f}, {1.3f, 0.78f, 0}}}},
    // The last pose is held, and so is the camera. All end before the dancers do. Three stand so close that only
    // a camera before them sees each face.
    {"CameraAnim/camera@dance_end_01", {{0, {1.2f, 0.7f, 3.4f}, {0, 0.75f, 0}}, {4, {0.2f, 0.85f, 2.7f}, {0, 0.78f, 0}}, {7.5f, {0, 0.95f, 2.4f}, {0, 0.82f, 0}}}},
    {"CameraAnim/camera@dance_end_01_01", {{0, {-1.2f, 1.8f, 3.4f}, {0, 0.7f, 0}}, {4, {-0.3f, 1, 2.7f}, {0, 0.78f, 0}}, {7.5f, {0, 0.95f, 2.4f}, {0, 0.82f, 0}}}},
    {"CameraAnim/camera@dance_end_02", {{0, {-0.8f, 0.7f, 3.6f}, {0, 0.75f, 0}}, {4, {-0.2f, 0.85f, 3.1f}, {0, 0.76f, 0}}, {7.5f, {0, 0.95f, 2.8f}, {0, 0.8f, 0}}}},
    {"CameraAnim/camera@end_girl_01", {{0, {0, 2, 3.9f}, {0, 0.62f, 0}}, {4, {0.1f, 1, 3.2f}, {0, 0.75f, 0}}, {7.5f, {0, 0.95f, 2.8f}, {0, 0.78f, 0}}}},
    {"CameraAnim/camera@end_girl_02", {{0, {-0.1f, 0.6f, 3.5f}, {0, 0.7f, 0}}, {4, {-0.1f, 0.8f, 3.2f}, {0, 0.75f, 0}}, {7.5f, {0, 0.95f, 2.8f}, {0, 0.78f, 0}}}},
    {"CameraAnim/camera@end_boy_01", {{0, {0, 2, 4}, {0, 0.67f, 0}}, {4, {-0.1f, 1.05f, 3.3f}, {0, 0.8f, 0}}, {7.5f, {0, 1, 2.9f}, {0, 0.83f, 0}}}},
    {"CameraAnim/camera@end_boy_02", {{0, {0.1f, 0.6f, 3.6f}, {0, 0.75f, 0}}, {4, {0.1f, 0.85f, 3.3f}, {0, 0.8f, 0}}, {7.5f, {0, 1, 2.9f}, {0, 0.83f, 0}}}},
};

// What the camera does during a move of eight beats; each is made for one, two and three dancers.
const CameraRig kMoveRigs[] = {
    {"front", {{0, {0, 0.85f, 3}, {0, 0.72f, 0}}, {8, {0, 0.95f, 2.55f}, {0, 0.74f, 0}}}},
    {"rise", {{0, {0.5f, 0.3f, 2.7f}, {0, 0.7f, 0}}, {8, {0.1f, 1.3f, 2.9f}, {0, 0.72f, 0}}}},
    {"left", {{0, {1.7f, 0.9f, 2.4f}, {0, 0.72f, 0}}, {8, {0.2f, 0.9f, 2.85f}, {0, 0.72f, 0}}}},
    {"right", {{0, {-1.7f, 0.9f, 2.4f}, {0, 0.72f, 0}}, {8, {-0.2f, 0.9f, 2.85f}, {0, 0.72f, 0}}}},
    {"round", {{0, {-1.5f, 0.6f, 2.5f}, {0, 0.7f, 0}}, {4, {0, 0.9f, 3}, {0, 0.74f, 0}}, {8, {1.5f, 1.1f, 2.5f}, {0, 0.72f, 0}}}},
    {"fall", {{0, {0, 1.9f, 2.75f}, {0, 0.62f, 0}}, {8, {0, 0.8f, 2.8f}, {0, 0.74f, 0}}}},
};
// For a move that is twice as long.
const CameraRig kLongMoveRig =
    {"tour", {{0, {0.5f, 0.3f, 2.7f}, {0, 0.7f, 0}}, {5, {-1.2f, 0.8f, 2.7f}, {0, 0.72f, 0}}, {11, {1.3f, 1.3f, 2.8f}, {0, 0.72f, 0}},
              {16, {0, 0.9f, 2.55f}, {0, 0.74f, 0}}}};
// clang-format on

// The way through all keys, without a jerk at any.
template <class Part>
glm::vec3 At(const std::vector<Key>& keys, float beat, Part part) {
  std::size_t next = 1;
  while (next + 1 < keys.size() && keys[next].beat <= beat) ++next;
  const Key &from = keys[next - 1], &to = keys[next];
  const float share = std::clamp((beat - from.beat) / (to.beat - from.beat), 0.0f, 1.0f);
  auto speed = [&](std::size_t i) {  // at rest at both ends
    if (i == 0 || i + 1 == keys.size()) return glm::vec3(0);
    return (part(keys[i + 1]) - part(keys[i - 1])) / (keys[i + 1].beat - keys[i - 1].beat);
  };
  const float span = to.beat - from.beat, s = share, s2 = s * s, s3 = s2 * s;
  return part(from) * (2 * s3 - 3 * s2 + 1) + speed(next - 1) * span * (s3 - 2 * s2 + s) +
         part(to) * (3 * s2 - 2 * s3) + speed(next) * span * (s3 - s2);
}

void SaveRig(const std::filesystem::path& resources, const std::string& path, const std::vector<Key>& keys) {
  Glb file;
  Glb::Animation clip;
  clip.name = path.substr(path.rfind('/') + 1);
  auto add = [&](const char* name, auto part) {
    Glb::Node node;
    node.name = name;
    node.position = part(keys.front());
    Glb::Track track;
    track.node = static_cast<int>(file.nodes.size());
    const int count = static_cast<int>(std::lround(keys.back().beat * 4));
    for (int i = 0; i <= count; ++i) {
      const float beat = keys.back().beat * static_cast<float>(i) / static_cast<float>(count);
      track.times.push_back(beat * kSecondsPerBeat);
      track.values.emplace_back(At(keys, beat, part), 0);
    }
    file.nodes.push_back(std::move(node));
    clip.tracks.push_back(std::move(track));
  };
  add("Eye", [](const Key& key) { return key.eye; });
  add("Look", [](const Key& key) { return key.look; });
  file.animations.push_back(std::move(clip));
  WriteGlb(resources / (path + "_way.glb"), file);
  WriteFile(resources / (path + ".template.json"),
            fmt::format(
                "{{ \"extends\": \"{0}_way\", \"name\": \"{1}\",\n  \"components\": [ {{ \"ClipPlayer\": {{ "
                "\"clip\": \"{0}_way\" }} }} ] }}\n",
                path, path.substr(path.rfind('/') + 1)));
}

bool IsMove(const Piece& piece) {
  return piece.name.starts_with("dance_") && piece.name[6] >= '0' && piece.name[6] <= '9';
}

std::string MoveText(const Piece& piece, int index, float beats) {
  const float seconds = beats * kSecondsPerBeat;
  const CameraRig& rig = beats > kMoveRigs[0].keys.back().beat
                             ? kLongMoveRig
                             : kMoveRigs[static_cast<std::size_t>(index) % std::size(kMoveRigs)];
  // Some wait for a reward: they are something to look forward to.
  const int lock = index >= 9 && index % 3 == 0 ? 1 : 0;
  return fmt::format(R"({{"Index":{},"IconPath":"sprite/move/{}","LockType":{},"AniTime":{:g},)"
                     R"("AniCameraPath":"CameraAnim/{}","AnimName":"{}","CheerTime":{:g}}})",
                     index, piece.name, lock, seconds, rig.name, piece.name, seconds / 2);
}

void SaveMoves(const std::filesystem::path& resources) {
  const Rig rig(Doll::Girl);
  std::vector<std::string> names, moves, clips;
  std::vector<Motion> motions;
  for (const Piece& piece : Repertoire()) {
    if (!IsMove(piece)) continue;
    const Motion& motion = motions.emplace_back(ReadScore(piece.score), piece.feel);
    names.emplace_back(piece.name);
    moves.push_back(MoveText(piece, static_cast<int>(moves.size()) + 1, motion.Beats()));
    clips.push_back(
        fmt::format(R"({{"Key":"{0}","AnimName":"{0}","Audio":"","mWrapMode":1,"normalizedTime":0,)"
                    R"("AssetsPath":"player@{0}","isProp":false}})",
                    piece.name));
  }
  const std::vector<Picture> pictures = DrawPictograms(rig, motions);
  for (std::size_t i = 0; i < names.size(); ++i) {
    WritePng(resources / fmt::format("sprite/move/{}@2.png", names[i]), pictures[i], Colours::Few);
  }
  const std::string list = fmt::format("[\n  {}]\n", fmt::join(moves, ",\n  "));
  WriteFile(resources / "Config/MoveConfig_girl.json", list);
  WriteFile(resources / "Config/MoveConfig_boy.json", list);
  WriteFile(resources / "Config/animConfig.json", fmt::format("[\n  {}]\n", fmt::join(clips, ",\n  ")));
}

}  // namespace

void MakeShow(const std::filesystem::path& resources) {
  constexpr float kBattleView = 0.78f;
  const auto moved = [](std::vector<Key> keys, float share) {
    for (Key& key : keys) key.eye = key.look + (key.eye - key.look) * share;
    return keys;
  };
  for (const CameraRig& rig : kRigs) {
    SaveRig(resources, std::string(rig.name),
            moved(rig.keys, rig.name.starts_with("CameraAnim/") ? kBattleView : 1));
  }
  // From a camera that stands far aside, a leader would be smaller than the friend, or hide the two behind. A
  // low one would see the leader's hands before their faces.
  constexpr float kFurther[] = {1, 1.22f, 1.14f}, kAside[] = {1, 0.2f, 0.12f}, kUp[] = {0, 0, 0.5f};
  constexpr float kHigh = 1.9f;
  const auto saveMoveRig = [&](const CameraRig& rig) {
    for (int dancers = 1; dancers <= 3; ++dancers) {
      std::vector<Key> keys = moved(rig.keys, kBattleView * kFurther[dancers - 1]);
      for (Key& key : keys) {
        key.eye.x *= kAside[dancers - 1];
        key.eye.y = glm::mix(key.eye.y, kHigh, kUp[dancers - 1]);
      }
      SaveRig(resources, fmt::format("CameraAnim/{}_{}", rig.name, dancers), keys);
    }
  };
  for (const CameraRig& rig : kMoveRigs) saveMoveRig(rig);
  saveMoveRig(kLongMoveRig);
  SaveMoves(resources);
}

}  // namespace art

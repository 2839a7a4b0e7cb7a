#include "content/art/common/Skeleton.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <glm/gtc/matrix_transform.hpp>
#include <numbers>

namespace art {
namespace {

constexpr std::string_view kPrefix = "Bip001";

// Positions in thousandths of a unit. Bones of one side are given for the left and mirrored.
struct Row {
  std::string_view name, parent;
  glm::vec3 girl, boy;
};

// "Bip001" is the one bone whose place the motions change, and cameras follow it. The base carries it at the
// height of the hips, so that a motion holds only differences and one made for the girl also fits the boy.
const Row kMiddle[] = {
    {"Base", "", {0, 505, 0}, {0, 560, 0}},
    {"", "Base", {0, 505, 0}, {0, 560, 0}},
    {"Pelvis", "", {0, 505, 0}, {0, 560, 0}},
    {"Spine", "Pelvis", {0, 582, 0}, {0, 635, 0}},
    {"Spine1", "Spine", {0, 690, 0}, {0, 752, 0}},
    {"Neck", "Spine1", {0, 820, -8}, {0, 908, -8}},
    {"Head", "Neck", {0, 868, -6}, {0, 964, -6}},
    {"Mouth Smile", "Head", {0, 920, 119}, {0, 1018, 119}},
    {"Mouth Laugh", "Head", {0, 920, 119}, {0, 1018, 119}},
    {"Mouth Oh", "Head", {0, 920, 119}, {0, 1018, 119}},
};

const Row kSides[] = {
    {"Clavicle", "Spine1", {22, 793, 0}, {24, 876, 0}},
    {"UpperArm", "Clavicle", {80, 782, -2}, {94, 864, -2}},
    {"Forearm", "UpperArm", {198, 714, -2}, {224, 789, -2}},
    {"Hand", "Forearm", {311, 654, 4}, {349, 722, 5}},
    // The shapes of a hand, of which one shows: open, or a fist whose forefinger and thumb can be out.
    {"Open", "Hand", {311, 654, 4}, {349, 722, 5}},
    {"Fist", "Hand", {311, 654, 4}, {349, 722, 5}},
    {"Finger", "Hand", {311, 654, 4}, {349, 722, 5}},
    {"Thumb", "Fist", {324, 644, 21}, {363, 712, 23}},
    {"Thigh", "Pelvis", {46, 482, 0}, {47, 540, 0}},
    {"Calf", "Thigh", {66, 272, 6}, {69, 306, 6}},
    {"Foot", "Calf", {84, 70, -10}, {90, 74, -10}},
    {"Toe0", "Foot", {93, 26, 62}, {100, 28, 68}},
    {"Eye", "Head", {74, 1006, 122}, {75, 1098, 122}},
    {"Lash", "Head", {74, 1006, 122}, {75, 1098, 122}},
    {"Closed", "Head", {74, 1006, 122}, {75, 1098, 122}},
    {"Brow", "Head", {73, 1062, 121}, {75, 1153, 121}},
    {"Hair", "Head", {158, 1052, -16}, {158, 1150, -16}},
};

std::string FullName(std::string_view side, std::string_view name) {
  std::string full(kPrefix);
  for (std::string_view part : {side, name}) {
    if (!part.empty()) full += ' ', full += part;
  }
  return full;
}

}  // namespace

Skeleton::Skeleton(Doll doll) {
  auto add = [&](std::string name, std::string_view parent, glm::vec3 position) {
    const int above = bones.empty() ? -1 : Find(parent);
    bones.push_back({std::move(name), above, position / 1000.0f});
  };
  auto place = [&](const Row& row) { return doll == Doll::Girl ? row.girl : row.boy; };

  for (const Row& row : kMiddle) add(FullName("", row.name), FullName("", row.parent), place(row));
  for (std::string_view side : {"L", "R"}) {
    for (const Row& row : kSides) {
      const bool central = row.parent == "Spine1" || row.parent == "Pelvis" || row.parent == "Head";
      const glm::vec3 mirror(side == "L" ? 1 : -1, 1, 1);
      add(FullName(side, row.name), FullName(central ? "" : side, row.parent), place(row) * mirror);
    }
  }

  // Skirts and long coats hang from the waist line, a little above the pelvis.
  const glm::vec3 waist = bones[0].position * 1000.0f + glm::vec3(0, 46, 0);
  for (int i = 0; i < kSkirtBones; ++i) {
    const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / kSkirtBones;
    const glm::vec3 out(std::round(72 * std::sin(angle)), 0, std::round(56 * std::cos(angle)));
    add(FullName("Skirt", std::to_string(i)), FullName("", "Pelvis"), waist + out);
  }
}

int Skeleton::Find(std::string_view name) const {
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const std::string_view full = bones[i].name;
    if (full == name || (full.size() > kPrefix.size() && full.substr(kPrefix.size() + 1) == name)) {
      return static_cast<int>(i);
    }
  }
  std::fprintf(stderr, "there is no bone \"%.*s\"\n", static_cast<int>(name.size()), name.data());
  std::exit(1);
}

glm::vec3 Skeleton::LocalPosition(int bone) const {
  const Bone& own = bones[static_cast<std::size_t>(bone)];
  return own.parent < 0 ? own.position : own.position - bones[static_cast<std::size_t>(own.parent)].position;
}

int AddSkeleton(Glb& file, const Skeleton& skeleton, int parent) {
  const int first = static_cast<int>(file.nodes.size());
  Glb::Skin skin;
  for (int i = 0; i < static_cast<int>(skeleton.bones.size()); ++i) {
    const Bone& bone = skeleton.bones[static_cast<std::size_t>(i)];
    Glb::Node node;
    node.name = bone.name;
    node.parent = bone.parent < 0 ? parent : first + bone.parent;
    node.position = skeleton.LocalPosition(i);
    file.nodes.push_back(std::move(node));
    skin.joints.push_back(first + i);
    skin.inverseBind.push_back(glm::translate(glm::mat4(1), -bone.position));
  }
  file.skins.push_back(std::move(skin));
  return static_cast<int>(file.skins.size()) - 1;
}

}  // namespace art

#include "content/art/dolls/Pose.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <string>
#include <string_view>

namespace art {
namespace {

// In degrees about the doll's own axes.
struct Turn {
  std::string_view bone;
  glm::vec3 angles;
};
constexpr Turn kDance[] = {
    {"Spine", {20, 15, 10}},    {"Spine1", {20, 10, 10}},   {"L UpperArm", {0, -20, 75}},
    {"L Forearm", {0, -80, 0}}, {"R UpperArm", {0, 0, 40}}, {"R Forearm", {0, 80, 0}},
    {"L Thigh", {-85, 0, 0}},   {"L Calf", {85, 0, 0}},     {"R Thigh", {-30, 0, -25}},
    {"R Calf", {65, 0, 0}},     {"L Foot", {25, 0, 0}},     {"R Foot", {-20, 0, 0}}};

}  // namespace

Pose::Pose(const Body& body, Kind kind) : bones_(body.Bones().bones.size(), glm::mat4(1)) {
  const std::vector<Bone>& bones = body.Bones().bones;
  if (kind == Kind::Swing) {
    for (int i = 0; i < kSkirtBones; ++i) {
      const float way = glm::radians(360.0f / kSkirtBones) * static_cast<float>(i);
      const auto index = static_cast<std::size_t>(body.Bones().Find("Skirt " + std::to_string(i)));
      const glm::mat4 joint = glm::translate(glm::mat4(1), bones[index].position);
      bones_[index] =
          glm::rotate(joint, glm::radians(i % 2 ? 30.0f : 10.0f), {-std::cos(way), 0, std::sin(way)}) *
          glm::inverse(joint);
    }
  } else {
    for (const auto& [name, angles] : kDance) {
      std::string bone(name);
      glm::vec3 turn = glm::radians(angles);
      if (kind == Kind::Mirrored) {
        turn *= glm::vec3(1, -1, -1);
        if (bone[1] == ' ') bone[0] = bone[0] == 'L' ? 'R' : 'L';
      }
      const int index = body.Bones().Find(bone);
      const glm::vec3& joint = bones[static_cast<std::size_t>(index)].position;
      glm::mat4 matrix = glm::translate(glm::mat4(1), joint);
      for (const int axis : {1, 0, 2}) {
        glm::vec3 way(0);
        way[axis] = 1;
        matrix = glm::rotate(matrix, turn[axis], way);
      }
      bones_[static_cast<std::size_t>(index)] = glm::translate(matrix, -joint);
    }
  }
  for (std::size_t i = 1; i < bones.size(); ++i)
    bones_[i] = bones_[static_cast<std::size_t>(bones[i].parent)] * bones_[i];
}

glm::mat4 Pose::BoneOf(const Glb::Vertex& vertex) const {
  glm::mat4 all(0);
  float sum = 0;
  for (int i = 0; i < 4; ++i) {
    if (vertex.weights[i] <= 0) continue;
    all += bones_[vertex.joints[i]] * vertex.weights[i];
    sum += vertex.weights[i];
  }
  return all / sum;
}

glm::vec3 Pose::Place(const Glb::Vertex& vertex) const {
  return BoneOf(vertex) * glm::vec4(vertex.position, 1);
}

glm::vec3 Pose::Normal(const Glb::Vertex& vertex) const {
  return glm::normalize(glm::vec3(BoneOf(vertex) * glm::vec4(vertex.normal, 0)) + glm::vec3(0, 1e-6f, 0));
}

}  // namespace art

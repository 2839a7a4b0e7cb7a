// The dolls as they dance, for all that must be right not only at rest.
#pragma once

#include <glm/mat4x4.hpp>
#include <vector>

#include "content/art/dolls/Body.h"

namespace art {

class Pose {
 public:
  // With all joints bent, the same with the other side, and upright with a skirt that flies in waves.
  enum class Kind { Dance, Mirrored, Swing };

  Pose(const Body& body, Kind kind);

  // Where the bones carry a vertex of a doll's model, or of what it wears; and its normal.
  glm::vec3 Place(const Glb::Vertex& vertex) const;
  glm::vec3 Normal(const Glb::Vertex& vertex) const;

 private:
  glm::mat4 BoneOf(const Glb::Vertex& vertex) const;

  std::vector<glm::mat4> bones_;
};

}  // namespace art

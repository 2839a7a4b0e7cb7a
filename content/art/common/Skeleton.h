// The bones of the two dolls. Meshes, clothes and motions all build on this one table, so that every garment
// and every clip fits.
#pragma once

#include <glm/vec3.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "content/art/common/Glb.h"

namespace art {

enum class Doll { Girl, Boy };

// At rest no bone is turned: a bone's axes are the doll's own (x to its left, y up, z to its front), and the
// place in its parent is the difference of the two positions.
struct Bone {
  std::string name;
  int parent;          // always an earlier bone; -1 for the root
  glm::vec3 position;  // in the doll's space, which has the floor at y = 0
};

struct Skeleton {
  explicit Skeleton(Doll doll);

  int Find(std::string_view name) const;  // the name may leave out "Bip001 "; an unknown one ends the program
  glm::vec3 LocalPosition(int bone) const;  // in the parent

  std::vector<Bone> bones;
};

// The eight bones "Skirt 0" to "Skirt 7" stand in a ring, each 45 degrees further from the front to the left.
inline constexpr int kSkirtBones = 8;

// Adds a node for each bone (the root under `parent`) and a skin with all of them. Gives the skin's index;
// joint i of the skin is bone i.
int AddSkeleton(Glb& file, const Skeleton& skeleton, int parent = -1);

}  // namespace art

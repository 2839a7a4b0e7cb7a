// Which parts of the body a waving cloth must not pass through, by the dress's model.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "studio/Studio.h"

namespace Tamsel {

// A capsule on a bone, in the bone's space.
struct ClothColliderData {
  std::string boneName;
  float centerX = 0, centerY = 0, centerZ = 0;
  float radius = 0, height = 0;
  int direction = 0;  // x, y or z

  void Members(MemberList& list);
};

struct ModelCollidersData {
  std::string modelName;
  std::vector<ClothColliderData> colliderDataList;

  void Members(MemberList& list);
};

class GameClothColliderData {
 public:
  // Reads the game's table; without one there are no colliders.
  explicit GameClothColliderData(const std::string& path = "collider");
  // Of two entries for one model the last one counts.
  std::vector<ClothColliderData> GetClothColliders(const std::string& modelName) const;

 private:
  std::vector<ModelCollidersData> models_;
};

}  // namespace Tamsel

// Turns poses into bones: legs reach for the feet and arms for the hands, so that feet stay on the floor and
// hands outside the body whatever the hips and the chest do.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "content/art/common/Skeleton.h"
#include "content/art/moves/Pose.h"

namespace art {

// Turns of all bones in their parents, and the way of "Bip001" from its place at rest.
struct Stature {
  std::vector<glm::quat> turns;
  glm::vec3 way{0};
  float reach[2] = {1, 1};  // how much longer than at rest the arms are
};

struct Joint {
  glm::vec3 place;
  glm::quat turn;
};

class Rig {
 public:
  explicit Rig(Doll doll);

  const Skeleton& Bones() const { return skeleton_; }

  // The skirt stands off by at least `flare` degrees.
  Stature Take(const Pose& pose, float flare) const;
  // All bones in the doll's space.
  std::vector<Joint> Joints(const Stature& stature) const;

 private:
  struct Limb {
    int upper, lower, end;
    float upperLength, lowerLength;
  };
  struct State;  // the bones in the doll's space while they are placed

  Limb MakeLimb(const char* side, const char* upper, const char* lower, const char* end) const;
  void Place(State& state, int bone, const glm::quat& turn, float reach = 1) const;
  void Reach(State& state, const Limb& limb, const glm::vec3& target, const glm::vec3& bend, bool hinge,
             float reach = 1) const;
  void PlaceTrunk(State& state, const Pose& pose) const;
  void PlaceLegs(State& state, const Pose& pose) const;
  void PlaceArms(State& state, const Pose& pose) const;
  void PlaceSkirt(State& state, float flare) const;
  glm::vec3 Outside(const State& state, glm::vec3 hand) const;

  Skeleton skeleton_;
  float size_;  // against the girl
  int root_, pelvis_, spine_, chest_, neck_, head_;
  Limb arms_[2], legs_[2];
  int clavicles_[2], toes_[2], skirt_[kSkirtBones];
};

}  // namespace art

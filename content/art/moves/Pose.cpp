#include "content/art/moves/Pose.h"

#include <glm/common.hpp>
#include <utility>

namespace art {
namespace {

void Flip(Turn& turn) {
  turn.yaw = -turn.yaw;
  turn.lean = -turn.lean;
}

}  // namespace

Turn Mix(const Turn& a, const Turn& b, float share) {
  return {glm::mix(a.nod, b.nod, share), glm::mix(a.yaw, b.yaw, share), glm::mix(a.lean, b.lean, share)};
}

Foot Mix(const Foot& a, const Foot& b, float share) {
  return {glm::mix(a.out, b.out, share),         glm::mix(a.up, b.up, share),
          glm::mix(a.forward, b.forward, share), glm::mix(a.yaw, b.yaw, share),
          glm::mix(a.heel, b.heel, share),       glm::mix(a.knee, b.knee, share)};
}

Arm Mix(const Arm& a, const Arm& b, float share) {
  return {glm::mix(a.hand, b.hand, share), glm::mix(a.elbow, b.elbow, share), glm::mix(a.palm, b.palm, share),
          glm::mix(a.wave, b.wave, share), share < 0.5f ? a.grip : b.grip};
}

Pose Mirrored(const Pose& pose) {
  Pose mirrored = pose;
  mirrored.hips.place.x = -pose.hips.place.x;
  mirrored.hips.centre.x = -pose.hips.centre.x;
  mirrored.hips.spin = -pose.hips.spin;
  Flip(mirrored.hips.turn);
  Flip(mirrored.chest);
  Flip(mirrored.head);
  std::swap(mirrored.feet[0], mirrored.feet[1]);
  std::swap(mirrored.arms[0], mirrored.arms[1]);
  std::swap(mirrored.face.eyes[0], mirrored.face.eyes[1]);
  return mirrored;
}

}  // namespace art

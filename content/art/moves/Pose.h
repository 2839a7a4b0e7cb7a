// What a dancer does at one moment, as a choreographer would say it: where the hips and feet are, how chest
// and head lean, what the hands reach for. Such numbers can be blended; bones cannot, or feet would slide.
//
// Lengths are thousandths of a unit on the girl, and the boy takes the same steps on his longer legs.
// Side 0 is the left one. "Out" points away from the middle on both sides.
#pragma once

#include <array>
#include <glm/vec3.hpp>

namespace art {

// Degrees, seen from straight ahead: bent forward, turned to the left, leaning to the left.
struct Turn {
  float nod = 0, yaw = 0, lean = 0;
};

struct Hips {
  glm::vec3 place{0};  // from where they are at rest
  Turn turn;
  float jump = 0;       // height of the whole dancer above the floor
  float spin = 0;       // degrees that the whole dancer has turned to the left,
  glm::vec3 centre{0};  // about this point of the floor
};

struct Foot {
  float out = 0, up = 0, forward = 0;  // from where it is at rest
  float yaw = 0;                       // outwards
  float heel = 0;                      // degrees: above 0 the heel is up, below 0 the toes are
  float knee = 0;                      // degrees that the knee points outwards
};

enum class Grip { Open, Fist, Point, Thumb };  // the last two are fists with one finger out

// Hand and elbow are seen from the chest: out, up, forward. The hand is counted in arm lengths from the
// shoulder, of the elbow only the direction counts.
struct Arm {
  glm::vec3 hand{0.31f, -0.85f, 0.20f}, elbow{0.5f, 0, -1};
  float palm = 0;  // degrees that the hand is turned, the thumb upwards
  float wave = 0;  // how far the forearm swings from side to side, in arm lengths
  Grip grip = Grip::Open;
};

enum class Eye { Open, Closed, Wide };
enum class Mouth { Smile, Laugh, Oh, Frown, Talk };

struct Face {
  std::array<Eye, 2> eyes{};
  Mouth mouth = Mouth::Smile;
  float brows = 0;  // how far they are up
  float worry = 0;  // degrees that their inner ends are raised
};

struct Pose {
  Hips hips;
  Turn chest, head;
  std::array<Foot, 2> feet;
  std::array<Arm, 2> arms;
  Face face;
};

Turn Mix(const Turn& a, const Turn& b, float share);
Foot Mix(const Foot& a, const Foot& b, float share);
Arm Mix(const Arm& a, const Arm& b, float share);

// The same pose in a mirror.
Pose Mirrored(const Pose& pose);

}  // namespace art

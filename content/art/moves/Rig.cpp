#include "content/art/moves/Rig.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <string>

namespace art {
namespace {

const glm::vec3 kRight(1, 0, 0), kUp(0, 1, 0), kFront(0, 0, 1);

glm::quat About(const glm::vec3& axis, float degrees) {
  return glm::angleAxis(glm::radians(degrees), axis);
}

glm::quat ToQuat(const Turn& turn) {
  return About(kUp, turn.yaw) * About(kFront, -turn.lean) * About(kRight, turn.nod);
}

// The shortest turn from one direction to another.
glm::quat Between(const glm::vec3& from, const glm::vec3& to) {
  const glm::vec3 a = glm::normalize(from), b = glm::normalize(to);
  const float cosine = glm::dot(a, b);
  if (cosine < -0.9999f) return About(kFront, 180);
  const glm::vec3 axis = glm::cross(a, b);
  return glm::normalize(glm::quat(1 + cosine, axis.x, axis.y, axis.z));
}

// The turn of a limb that hangs along `along` and bends towards `bend`, against one that hangs down and bends
// forwards.
glm::quat Frame(const glm::vec3& along, const glm::vec3& bend) {
  const glm::vec3 y = -glm::normalize(along), x = glm::normalize(glm::cross(bend, -y));
  return glm::quat_cast(glm::mat3(x, y, glm::cross(x, y)));
}

// How far a point lies outside an ellipsoid, roughly, and the way out of it.
float Distance(const glm::vec3& point, const glm::vec3& radii, glm::vec3& outwards) {
  const float scaled = glm::length(point / radii);
  const glm::vec3 slope = point / (radii * radii);
  outwards = glm::normalize(slope + glm::vec3(0, 0, 1e-6f));
  return scaled * (scaled - 1) / std::max(glm::length(slope), 1e-5f);
}

}  // namespace

struct Rig::State {
  std::vector<glm::vec3> places;
  std::vector<glm::quat> turns;
  Stature stature;
};

Rig::Rig(Doll doll) : skeleton_(doll) {
  auto find = [&](const std::string& name) { return skeleton_.Find(name); };
  root_ = find("Bip001"), pelvis_ = find("Pelvis"), spine_ = find("Spine"), chest_ = find("Spine1");
  neck_ = find("Neck"), head_ = find("Head");
  for (int side = 0; side < 2; ++side) {
    const char* name = side == 0 ? "L " : "R ";
    arms_[side] = MakeLimb(name, "UpperArm", "Forearm", "Hand");
    legs_[side] = MakeLimb(name, "Thigh", "Calf", "Foot");
    clavicles_[side] = find(std::string(name) + "Clavicle");
    toes_[side] = find(std::string(name) + "Toe0");
  }
  for (int i = 0; i < kSkirtBones; ++i) skirt_[i] = find("Skirt " + std::to_string(i));
  size_ = skeleton_.bones[root_].position.y / Skeleton(Doll::Girl).bones[root_].position.y;
}

Rig::Limb Rig::MakeLimb(const char* side, const char* upper, const char* lower, const char* end) const {
  Limb limb;
  limb.upper = skeleton_.Find(std::string(side) + upper);
  limb.lower = skeleton_.Find(std::string(side) + lower);
  limb.end = skeleton_.Find(std::string(side) + end);
  limb.upperLength = glm::length(skeleton_.LocalPosition(limb.lower));
  limb.lowerLength = glm::length(skeleton_.LocalPosition(limb.end));
  return limb;
}

Stature Rig::Take(const Pose& pose, float flare) const {
  State state;
  const std::size_t count = skeleton_.bones.size();
  state.places.resize(count);
  state.turns.assign(count, glm::quat(1, 0, 0, 0));
  state.stature.turns = state.turns;

  PlaceTrunk(state, pose);
  PlaceLegs(state, pose);
  PlaceArms(state, pose);
  PlaceSkirt(state, flare);

  // The dancer is posed facing front and then turned as a whole.
  const glm::quat spin = About(kUp, pose.hips.spin);
  const glm::vec3 rest = skeleton_.bones[root_].position, centre = pose.hips.centre * size_ / 1000.0f;
  state.stature.way = centre + spin * (state.places[root_] - rest - centre);
  state.stature.turns[root_] = spin;
  return std::move(state.stature);
}

std::vector<Joint> Rig::Joints(const Stature& stature) const {
  std::vector<Joint> joints;
  for (std::size_t i = 0; i < skeleton_.bones.size(); ++i) {
    const int bone = static_cast<int>(i), parent = skeleton_.bones[i].parent;
    glm::vec3 own = skeleton_.LocalPosition(bone);
    if (bone == root_) own += stature.way;
    for (int side = 0; side < 2; ++side)
      if (bone == arms_[side].lower || bone == arms_[side].end) own *= stature.reach[side];
    if (parent < 0) {
      joints.push_back({own, stature.turns[i]});
    } else {
      joints.push_back(
          {joints[parent].place + joints[parent].turn * own, joints[parent].turn * stature.turns[i]});
    }
  }
  return joints;
}

void Rig::Place(State& state, int bone, const glm::quat& turn, float reach) const {
  const int parent = skeleton_.bones[bone].parent;
  state.places[bone] = state.places[parent] + state.turns[parent] * skeleton_.LocalPosition(bone) * reach;
  state.turns[bone] = turn;
  state.stature.turns[bone] = glm::inverse(state.turns[parent]) * turn;
}

// Two bones that bring the end of the limb to the target, or as near as they are long. A hinge (the knee)
// turns with the plane in which it bends; an arm turns as little as it can, which keeps sleeves from being
// wrung.
void Rig::Reach(State& state, const Limb& limb, const glm::vec3& target, const glm::vec3& bend, bool hinge,
                float reach) const {
  const int parent = skeleton_.bones[limb.upper].parent;
  const glm::vec3 start = state.places[parent] + state.turns[parent] * skeleton_.LocalPosition(limb.upper);
  const float a = limb.upperLength * reach, b = limb.lowerLength * reach;
  const glm::vec3 way = target - start;
  const float distance = std::clamp(glm::length(way), std::abs(a - b) + 0.02f, (a + b) * 0.9995f);
  const glm::vec3 ahead = glm::normalize(way);
  const glm::vec3 aside = glm::normalize(bend - ahead * glm::dot(bend, ahead));
  const float along = (a * a - b * b + distance * distance) / (2 * distance);
  const glm::vec3 upper = ahead * along + aside * std::sqrt(std::max(a * a - along * along, 0.0f));
  const glm::vec3 lower = ahead * distance - upper;

  const glm::vec3 upperRest = skeleton_.LocalPosition(limb.lower),
                  lowerRest = skeleton_.LocalPosition(limb.end);
  if (hinge) {
    Place(state, limb.upper, Frame(upper, aside) * glm::inverse(Frame(upperRest, kFront)));
    Place(state, limb.lower, Frame(lower, aside) * glm::inverse(Frame(lowerRest, kFront)));
    return;
  }
  const glm::quat& body = state.turns[parent];
  Place(state, limb.upper, body * Between(upperRest, glm::inverse(body) * upper));
  const glm::quat arm = state.turns[limb.upper];
  Place(state, limb.lower, arm * Between(lowerRest, glm::inverse(arm) * lower), reach);
}

void Rig::PlaceTrunk(State& state, const Pose& pose) const {
  const glm::quat hips = ToQuat(pose.hips.turn), chest = ToQuat(pose.chest), head = ToQuat(pose.head);
  state.places[root_] = skeleton_.bones[root_].position + pose.hips.place * size_ / 1000.0f;
  state.places[root_].y += pose.hips.jump * size_ / 1000;
  Place(state, pelvis_, hips);
  Place(state, spine_, glm::slerp(hips, chest, 0.5f));
  Place(state, chest_, chest);
  Place(state, neck_, glm::slerp(chest, head, 0.4f));
  Place(state, head_, head);
}

void Rig::PlaceLegs(State& state, const Pose& pose) const {
  struct Sole {
    glm::vec3 ankle;
    glm::quat turn, knee;
  } soles[2];
  float sink = 0;
  for (int side = 0; side < 2; ++side) {
    const Foot& foot = pose.feet[side];
    const float out = side == 0 ? 1.0f : -1.0f;
    const glm::vec3 rest = skeleton_.bones[legs_[side].end].position;
    const glm::vec3 way = glm::vec3(out * foot.out, foot.up + pose.hips.jump, foot.forward) * size_ / 1000.0f;
    constexpr float kTurnout = 9;  // nobody stands with parallel feet
    const float outwards = foot.yaw + kTurnout;
    const glm::quat yaw = About(kUp, out * outwards);
    // The foot turns on the ball. It rolls over the ball too when the heel is up, but over the heel when the
    // toes are.
    const glm::vec3 ball = skeleton_.LocalPosition(toes_[side]), heel(0, -rest.y, -0.02f * size_);
    Sole& sole = soles[side];
    sole.turn = yaw * About(kRight, foot.heel);
    const glm::vec3 flat = rest + way + ball - yaw * ball, pivot = foot.heel > 0 ? ball : heel;
    sole.ankle = flat + yaw * pivot - sole.turn * pivot;
    sole.knee = About(kUp, out * (outwards * 0.8f + foot.knee) + pose.hips.turn.yaw * 0.3f);

    // Hips that stand too high for a foot on the floor come down to it.
    const Limb& leg = legs_[side];
    const glm::vec3 hip = state.places[pelvis_] + state.turns[pelvis_] * skeleton_.LocalPosition(leg.upper);
    const float length = (leg.upperLength + leg.lowerLength) * 0.996f;
    const float aside = glm::length(glm::vec2(hip.x - sole.ankle.x, hip.z - sole.ankle.z));
    const float reach = std::sqrt(std::max(length * length - aside * aside, 0.0f));
    const float onFloor = 1 - glm::smoothstep(20.0f, 70.0f, foot.up);
    sink = std::max(sink, onFloor * (hip.y - sole.ankle.y - reach));
  }
  state.places[root_].y -= sink;
  for (const int bone : {pelvis_, spine_, chest_, neck_, head_}) Place(state, bone, state.turns[bone]);

  for (int side = 0; side < 2; ++side) {
    const Limb& leg = legs_[side];
    Reach(state, leg, soles[side].ankle, soles[side].knee * kFront, true);
    Place(state, leg.end, soles[side].turn);
    const float onFloor = 1 - glm::smoothstep(10.0f, 50.0f, pose.feet[side].up + pose.hips.jump);
    Place(state, toes_[side],
          soles[side].turn * About(kRight, -std::max(pose.feet[side].heel, 0.0f) * onFloor));
  }
}

// Keeps a hand out of the head and the trunk, so that arms swing round them.
glm::vec3 Rig::Outside(const State& state, glm::vec3 hand) const {
  struct Ball {
    int bone;
    glm::vec3 centre, radii;
  };
  const Ball balls[] = {{head_, {0, 0.160f, -0.010f}, {0.176f, 0.160f, 0.164f}},
                        {head_, {0, 0.090f, 0.026f}, {0.128f, 0.100f, 0.112f}},
                        {chest_, {0, 0.028f, 0}, {0.082f, 0.092f, 0.064f}},
                        {spine_, {0, 0.020f, 0}, {0.074f, 0.090f, 0.062f}},
                        {pelvis_, {0, 0, 0}, {0.096f, 0.080f, 0.078f}}};
  for (const Ball& ball : balls) {
    const glm::quat& turn = state.turns[ball.bone];
    const glm::vec3 centre = state.places[ball.bone] + turn * ball.centre * size_;
    glm::vec3 outwards;
    const glm::vec3 radii = ball.radii * size_;
    const float distance = Distance(glm::inverse(turn) * (hand - centre), radii, outwards);
    constexpr float kHand = 0.027f;
    if (distance < kHand) hand += turn * outwards * (kHand - distance);
  }
  return hand;
}

void Rig::PlaceArms(State& state, const Pose& pose) const {
  const glm::quat chest = state.turns[chest_];
  for (int side = 0; side < 2; ++side) {
    const Limb& limb = arms_[side];
    const Arm& arm = pose.arms[side];
    const float out = side == 0 ? 1.0f : -1.0f;
    auto seen = [&](const glm::vec3& v) { return chest * glm::vec3(out * v.x, v.y, v.z); };

    // The shoulder goes up with the hand.
    Place(state, clavicles_[side],
          chest * About(kFront, out * 10 * glm::smoothstep(-0.2f, 0.9f, arm.hand.y)));
    const glm::vec3 shoulder =
        state.places[clavicles_[side]] + state.turns[clavicles_[side]] * skeleton_.LocalPosition(limb.upper);
    // Heads are so large that a raised hand would end beside the eyes.
    const float reach = 1 + 0.34f * glm::smoothstep(0.15f, 0.7f, arm.hand.y);
    state.stature.reach[side] = reach;
    const glm::vec3 hand = shoulder + seen(arm.hand) * (limb.upperLength + limb.lowerLength) * reach;
    Reach(state, limb, Outside(state, hand), seen(arm.elbow), false, reach);

    // Forearm and wrist share the turn of the hand.
    const glm::vec3 axis = glm::normalize(skeleton_.LocalPosition(limb.end));
    const glm::quat half = About(axis, -out * arm.palm / 2);
    Place(state, limb.lower, state.turns[limb.lower] * half, reach);
    Place(state, limb.end, state.turns[limb.lower] * half, reach);
  }
}

// Each bone of the skirt turns outwards until the thighs are clear of its cloth, and at least two thirds as
// far as its neighbours.
void Rig::PlaceSkirt(State& state, float flare) const {
  const glm::quat hips = state.turns[pelvis_];
  auto clear = [&](const glm::vec3& point) {
    for (const Limb& leg : legs_) {
      const glm::vec3 hip = state.places[leg.upper], thigh = state.places[leg.lower] - hip;
      const float along = std::clamp(glm::dot(point - hip, thigh) / glm::dot(thigh, thigh), 0.0f, 1.0f);
      if (glm::length(point - hip - thigh * along) < (0.061f - 0.012f * along) * size_) return false;
    }
    return true;
  };

  float lifts[kSkirtBones];
  for (int i = 0; i < kSkirtBones; ++i) {
    const glm::vec3 waist = skeleton_.LocalPosition(skirt_[i]);
    const glm::vec3 out = glm::normalize(glm::vec3(waist.x, 0, waist.z));
    const glm::vec3 start = state.places[pelvis_] + hips * waist, axis = glm::cross(-kUp, out);
    // The bone moves the cloth half way to its neighbours, which stands a little further out than the bone.
    auto free = [&](float degrees) {
      for (const float aside : {-0.03f, 0.0f, 0.03f}) {
        for (const float down : {0.06f, 0.10f, 0.14f}) {
          const glm::vec3 cloth = out * (0.022f + 0.12f * down) - kUp * down + axis * aside;
          if (!clear(start + hips * About(axis, degrees) * cloth * size_)) return false;
        }
      }
      return true;
    };
    float low = 0, high = 0;
    while (high < 110 && !free(high)) low = high, high += 8;
    for (int step = 0; step < 5 && high > 0; ++step) {
      const float middle = (low + high) / 2;
      (free(middle) ? high : low) = middle;
    }
    lifts[i] = high;
  }
  for (int i = 0; i < kSkirtBones; ++i) {
    const float beside = std::max(lifts[(i + 1) % kSkirtBones], lifts[(i + kSkirtBones - 1) % kSkirtBones]);
    const glm::vec3 waist = skeleton_.LocalPosition(skirt_[i]);
    const glm::vec3 axis = glm::cross(-kUp, glm::normalize(glm::vec3(waist.x, 0, waist.z)));
    Place(state, skirt_[i], hips * About(axis, std::max({lifts[i], beside * 0.7f, flare})));
  }
}

}  // namespace art

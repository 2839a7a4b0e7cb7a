/*
 * Builds the body out of ellipsoids and cones blended into one another, as fields that are
 * negative inside. The constructor takes joints from the skeleton and derives radii and bend
 * directions once; the other methods only read them, so each place gives the same answer however
 * often it is asked. Small fields feed larger ones: trunk, leg and yoke make the torso, arm and
 * neck complete the form, and the skin is that form drawn in. Weighing asks the same fields and
 * borders which limb a place belongs to, gathers shares in a blend and stores the largest in the
 * vertex.
 */
#include "content/art/dolls/Body.h"

#include <algorithm>
#include <glm/common.hpp>
#include <numbers>
#include <string>

namespace art {
namespace {

// Its length is about 1, so a dot product with it is a distance across the border.
const glm::vec3 kLegWay(0.614f, -0.789f, 0);  // across the border between trunk and leg

}  // namespace

// The skeleton must stand before this body runs, since Joint looks up its bones. Joints are taken
// from the left side only; fields of limbs fold the point over with Left instead of keeping a
// second set.
Body::Body(Doll doll) : doll_(doll), skeleton_(doll) {
  const bool girl = doll == Doll::Girl;
  headCentre = {0, girl ? 1020 : 1118, 0};
  skullCentre = headCentre + glm::vec3(0, 12, -8);
  skullRadii = {157, 148, 150};
  shoulder = Joint("L UpperArm"), elbow = Joint("L Forearm"), wrist = Joint("L Hand");
  hip = Joint("L Thigh"), knee = Joint("L Calf"), ankle = Joint("L Foot"), toe = Joint("L Toe0");

  spine_ = Joint("Spine").y, spine1_ = Joint("Spine1").y;
  chest_ = {0, spine1_ + 28, 0}, waist_ = {0, spine_ + 20, 0}, hips_ = {0, Joint("Pelvis").y + 8, 0};
  chestRadii_ = girl ? glm::vec3(78, 88, 58) : glm::vec3(90, 96, 62);
  waistRadii_ = girl ? glm::vec3(64, 80, 52) : glm::vec3(74, 86, 56);
  hipsRadii_ = girl ? glm::vec3(84, 66, 64) : glm::vec3(83, 66, 64);
  armRadii_ = girl ? glm::vec3(29, 24, 19) : glm::vec3(31, 26, 21);
  legRadii_ = girl ? glm::vec3(50, 34, 23) : glm::vec3(51, 36, 25);
  neckBase_ = Joint("Neck") - glm::vec3(0, 22, 0), neckTop_ = Joint("Head") + glm::vec3(0, 24, 0);
  neckRadius_ = girl ? 31 : 34;

  armLength = glm::distance(shoulder, elbow) + glm::distance(elbow, wrist);
  // The sum of both bones' directions halves the bend. A plane across it through the elbow parts
  // upper arm from forearm evenly, on the inside of the bend as on the outside; the knee is
  // treated alike.
  elbowWay_ = glm::normalize(glm::normalize(elbow - shoulder) + glm::normalize(wrist - elbow));
  wristWay_ = glm::normalize(wrist - elbow);
  kneeWay_ = glm::normalize(glm::normalize(knee - hip) + glm::normalize(ankle - knee));
  ankleWay_ = glm::normalize(ankle - knee);
}

// The name must be one that the skeleton has, for the result of Find is used as an index at once.
// The factor turns the skeleton's units into thousandths.
glm::vec3 Body::Joint(std::string_view bone) const {
  return skeleton_.bones[static_cast<std::size_t>(skeleton_.Find(bone))].position * 1000.0f;
}

float Body::Trunk(const glm::vec3& p) const {
  const float upper = Join(Egg(p, chest_, chestRadii_), Egg(p, waist_, waistRadii_), 50);
  return Join(upper, Egg(p, hips_, hipsRadii_), 50);
}

float Body::Neck(const glm::vec3& p) const {
  return Cone(p, neckBase_, neckTop_, neckRadius_ + 3, neckRadius_);
}

float Body::Yoke(const glm::vec3& p) const {
  return Cone(Left(p), neckBase_ + glm::vec3(0, 2, 0), shoulder + glm::vec3(-6, 0, 0), 27, 27);
}

float Body::Arm(const glm::vec3& p) const {
  const glm::vec3 q = Left(p);
  return Join(Cone(q, shoulder, elbow, armRadii_.x, armRadii_.y),
              Cone(q, elbow, wrist, armRadii_.y, armRadii_.z), 5);
}

// Gives the point in the hand's own axes, with the wrist at 0. Dividing makes the hand larger: a
// finger tip at 70 lies 80 from a girl's wrist. Distances measured in these axes are smaller than
// outside by the same factor.
glm::vec3 Body::InHand(const glm::vec3& p) const {
  const glm::vec3 out = wristWay_, front(0, 0, 1), up = glm::normalize(glm::cross(front, out));
  const glm::vec3 arm = Left(p) - wrist;
  return glm::vec3(glm::dot(arm, out), glm::dot(arm, up), glm::dot(arm, front)) /
         (doll_ == Doll::Girl ? 1.14f : 1.22f);
}

float Body::Hand(const glm::vec3& p) const {
  const glm::vec3 q = InHand(p);
  float hand = Egg(q, {29, 0, 1}, {27, 14, 23});
  hand = Join(hand, Cone(q, {-6, 0, 0}, {14, 0, 0}, 17.5f, 14), 12);
  constexpr float kLengths[] = {25, 30, 28, 21};  // from the forefinger on
  for (int i = 0; i < 4; ++i) {
    // From 18 on the thumb's side down to -16.8 for the last finger. At 11.6 apart and with radii
    // of 6 to 7 the fingers overlap, so only the narrow join of 2.5 below keeps a crease between
    // them.
    const float z = 18 - 11.6f * static_cast<float>(i);
    const glm::vec3 knuckle(44 + 0.5f * kLengths[i], 0, z * 1.02f), tip(42 + kLengths[i], -8, z);
    // Both parts have radius 7 at the knuckle, so a plain minimum leaves no step there.
    const float finger =
        std::min(Cone(q, {38, 1, z * 0.95f}, knuckle, 7.6f, 7), Cone(q, knuckle, tip, 7, 6.2f));
    hand = Join(hand, finger, 2.5f);
  }
  const glm::vec3 thumb(30, -4, 31);
  return Join(hand, std::min(Cone(q, {14, -2, 14}, thumb, 9, 7.6f), Cone(q, thumb, {47, -8, 35}, 7.6f, 6.4f)),
              7);
}

float Body::Fist(const glm::vec3& p) const {
  const glm::vec3 q = InHand(p);
  float fist = Egg(q, {25, -1, 1}, {27, 16, 25});
  fist = Join(fist, Cone(q, {-6, 0, 0}, {14, 0, 0}, 17.5f, 14), 12);
  for (int i = 0; i < 4; ++i) {
    // The last finger is drawn back by 3, which rounds the fist's edge.
    const float z = 19 - 12 * static_cast<float>(i), curl = i == 3 ? 3.0f : 0.0f;
    const glm::vec3 knuckle(40 - curl, 4, z), middle(53 - curl, -8, z), tip(36, -19, z);
    const float finger = std::min(Cone(q, knuckle, middle, 8.6f, 8.4f), Cone(q, middle, tip, 8.4f, 7.6f));
    fist = Join(fist, finger, 3);
  }
  return fist;
}

float Body::Finger(const glm::vec3& p) const {
  // Starts inside the fist, at the depth of its first finger, 19, so that no gap shows when both
  // are joined.
  return Cone(InHand(p), {36, 3, 19}, {80, 1, 19}, 8.4f, 6.8f);
}

float Body::Thumb(const glm::vec3& p) const {
  const glm::vec3 q = InHand(p), joint(22, 0, 38);
  return std::min(Cone(q, {15, -3, 15}, joint, 10, 8.6f), Cone(q, joint, {20, 4, 58}, 8.6f, 7.4f));
}

float Body::Leg(const glm::vec3& p) const {
  const glm::vec3 q = Left(p);
  return Join(Cone(q, hip, knee, legRadii_.x, legRadii_.y), Cone(q, knee, ankle, legRadii_.y, legRadii_.z),
              6);
}

float Body::Foot(const glm::vec3& p) const {
  const glm::vec3 q = Left(p);
  const glm::vec3 heel(ankle.x, 34, ankle.z - 8), ball(toe.x - 1, 26, toe.z - 14);
  float foot = Cone(q, heel, ball, 23, 20);
  constexpr float kToes[] = {9, 7.6f, 7, 6.4f, 6};  // the big one lies inside
  // Sides run from -17 to 20.6. The square pulls the outer ones back: the third toe, at 1.8,
  // reaches furthest, while the last one ends nearly 15 behind it.
  for (int i = 0; i < 5; ++i) {
    const float side = 9.4f * static_cast<float>(i) - 17;
    foot = Join(foot,
                Cone(q, ball + glm::vec3(side * 0.8f, -4, 6),
                     {toe.x + side, 21, toe.z + 14 - 0.035f * side * side}, 9, kToes[i]),
                4);
  }
  foot = Join(foot, Cone(q, ankle, {ankle.x + 3, 46, ankle.z + 24}, 23, 15), 22);
  // Cuts off what lies below a height of 13, which makes the sole flat: the ball alone would reach
  // down to 6.
  return Meet(foot, 13 - q.y, 10);
}

float Body::Torso(const glm::vec3& p) const {
  return Join(Join(Trunk(p), Leg(p), 35), Yoke(p), 24);
}

float Body::Form(const glm::vec3& p) const {
  return Join(Join(Torso(p), Arm(p), 20), Neck(p), 26);
}

// Adding to a field draws its surface inwards. Each product of two ramps is a band of heights that
// fades at both ends, up to 7 deep on the thighs and 6 on the chest. A ramp whose first bound is
// the higher one grows downwards.
float Body::Skin(const glm::vec3& p) const {
  const float thigh = Ramp(hip.y + 20, hip.y - 40, p.y) * Ramp(knee.y - 30, knee.y + 60, p.y);
  const float chest = Ramp(spine1_ - 60, spine1_, p.y) * Ramp(shoulder.y + 10, shoulder.y - 30, p.y);
  return Form(p) + std::max(7 * thigh, 6 * chest);
}

float Body::Skull(const glm::vec3& p) const {
  return Egg(p, skullCentre, skullRadii);
}

// Wide joins of 50 to 70 melt the lower face into the skull, while those of 22 and 12 let the
// small parts at the front and the sides stand out.
float Body::Head(const glm::vec3& p) const {
  const glm::vec3 q = Left(p) - headCentre;
  float head = Egg(q, skullCentre - headCentre, skullRadii);
  head = Join(head, Egg(q, {0, -62, 20}, {122, 96, 108}), 70);
  head = Join(head, Ball(q, {58, -78, 64}, 53), 50);
  head = Join(head, Egg(q, {0, -122, 74}, {46, 36, 36}), 50);
  head = Join(head, Ball(q, {0, -60, 147}, 9.5f), 22);
  return Join(head, Egg(q, {159, -30, -10}, {16, 32, 23}), 12);
}

float Body::ArmSide(const glm::vec3& p) const {
  glm::vec3 arm = Left(p) - (shoulder + glm::vec3(-14, 26, 0));
  // Without this cap, height alone would make something part of the arm. A place 100 further in
  // and 300 above the border's origin would get -94 + 100 = 6, beyond the border; capped, it gets
  // -94 + 3 = -91.
  arm.y = std::min(arm.y, 10.0f);
  return glm::dot(arm, {0.943f, 0.333f, 0});
}

float Body::LegSide(const glm::vec3& p) const {
  return glm::dot(Left(p) - glm::vec3(0, hip.y - 50, 0), kLegWay);
}

// Measures along each bone by projection and passes from one to the other within 12 of the elbow's
// plane. It isn't clamped: places before the shoulder are negative, those past the wrist exceed
// armLength.
float Body::AlongArm(const glm::vec3& p) const {
  const glm::vec3 q = Left(p), upper = elbow - shoulder;
  const float length = glm::length(upper);
  const float first = glm::dot(q - shoulder, upper) / length,
              second = length + glm::dot(q - elbow, wristWay_);
  return glm::mix(first, second, Ramp(-12, 12, glm::dot(q - elbow, elbowWay_)));
}

// Grows towards the front, a quarter turn there, and jumps from pi to -pi underneath. It is taken
// about the straight line from shoulder to wrist and ignores the bend.
float Body::RoundArm(const glm::vec3& p) const {
  const glm::vec3 q = Left(p) - shoulder, way = glm::normalize(wrist - shoulder);
  return std::atan2(q.z - way.z * glm::dot(q, way), way.x * q.y - way.y * q.x);
}

// Collects shares and keeps the four largest.
struct Body::Blend {
  // Tiny shares are dropped, so they can't take one of the four places. Weigh adds 13 at most,
  // well within the array.
  void Add(int bone, float share) {
    if (share > 0.002f) shares[count++] = {share, bone};
  }
  void Store(Glb::Vertex& vertex) {
    // Stable, so that among equal shares those added first keep their place.
    std::stable_sort(shares.begin(), shares.begin() + count,
                     [](auto& a, auto& b) { return a.first > b.first; });
    for (int i = 0; i < std::min(count, 4); ++i) {
      vertex.weights[i] = shares[i].first;
      vertex.joints[i] = static_cast<std::uint8_t>(shares[i].second);
    }
  }
  std::array<std::pair<float, int>, 24> shares{};
  int count = 0;
};

// Shares are handed down: the arm takes its part first, the leg a part of what is left, the trunk
// the rest. Within a limb each joint splits what reaches it. With arm 0.5, fore 0.4 and hand 0,
// the upper arm gets 0.3 and the forearm 0.2.
void Body::Weigh(const glm::vec3& p, Glb::Vertex& vertex) const {
  const glm::vec3 q = Left(p);
  const char* side = p.x >= 0 ? "L " : "R ";
  auto bone = [&](const char* name) { return skeleton_.Find(name); };
  auto limb = [&](const char* name) { return skeleton_.Find(std::string(side) + name); };
  Blend blend;

  const float reach = std::min(Arm(p), Hand(p));
  // ArmSide alone would also claim the flank below the armpit. The second ramp takes it back where
  // the trunk is nearer than the arm, wholly so from 22 on.
  const float arm = Ramp(-30, 32, ArmSide(p)) * Ramp(-22, 18, Trunk(p) - reach);
  const float fore = Ramp(-30, 30, glm::dot(q - elbow, elbowWay_));
  const float hand = Ramp(-14, 14, glm::dot(q - wrist, wristWay_));
  blend.Add(limb("UpperArm"), arm * (1 - fore));
  blend.Add(limb("Forearm"), arm * fore * (1 - hand));
  blend.Add(limb("Hand"), arm * fore * hand);

  const float leg = (1 - arm) * Ramp(-34, 34, LegSide(p));
  const float lower = Ramp(-38, 38, glm::dot(q - knee, kneeWay_));
  const float foot = Ramp(-14, 14, glm::dot(q - ankle, ankleWay_));
  const float toes = Ramp(-18, 18, p.z - (toe.z - 14)) * foot;
  // Both thighs share what lies between them; further down the legs are apart.
  const float width = glm::mix(22.0f, 1.5f, Ramp(hip.y - 50, hip.y - 95, p.y));
  // q.x starts at 0, so this runs from a half in the middle to 1. Both sides agree on halves at x
  // = 0, and the surface doesn't tear there.
  const float own = Ramp(-width, width, q.x);
  blend.Add(limb("Thigh"), leg * (1 - lower) * own);
  blend.Add(skeleton_.Find(std::string(p.x >= 0 ? "R " : "L ") + "Thigh"), leg * (1 - lower) * (1 - own));
  blend.Add(limb("Calf"), leg * lower * (1 - foot));
  blend.Add(limb("Foot"), leg * lower * foot * (1 - toes));
  blend.Add(limb("Toe0"), leg * lower * foot * toes);

  const float trunk = 1 - arm - leg;
  const float spine = Ramp(-35, 35, p.y - spine_), chest = Ramp(-35, 35, p.y - spine1_);
  const float neck = Ramp(-20, 16, p.y - Joint("Neck").y), head = Ramp(-14, 22, p.y - Joint("Head").y);
  // These shares add up to the trunk's only if each ramp is full before the next one begins, as
  // the upper ones leave out the factors below. The two spine joints must therefore be at least 70
  // apart, and neck and head 30.
  blend.Add(bone("Pelvis"), trunk * (1 - spine));
  blend.Add(bone("Spine"), trunk * spine * (1 - chest));
  blend.Add(bone("Spine1"), trunk * chest * (1 - neck));
  blend.Add(bone("Neck"), trunk * neck * (1 - head));
  blend.Add(bone("Head"), trunk * head);
  blend.Store(vertex);
}

void Body::WeighSkirt(const glm::vec3& p, Glb::Vertex& vertex, float loose) const {
  const float waist = Joint("Skirt 0").y;
  // The top stays with the hips: shirts hang over it.
  const float hanging = loose * Ramp(waist - 22, waist - 62, p.y);
  if (hanging <= 0) return Weigh(p, vertex);
  // Counts skirt bones round the waist from the front towards +x. Dividing by 72 and 56 first
  // makes a circle of the oval. At +x the result is a quarter of the bones; at -x it is minus a
  // quarter, which the next line turns into three quarters.
  float turn = std::atan2(p.x / 72, p.z / 56) / (2 * std::numbers::pi_v<float>)*kSkirtBones;
  if (turn < 0) turn += kSkirtBones;
  // A turn just below 0 can round up to the full count when wrapped, hence the remainder.
  const int first = static_cast<int>(turn) % kSkirtBones;
  const float next = Ramp(0, 1, turn - std::floor(turn));
  Blend blend;
  blend.Add(skeleton_.Find("Pelvis"), 1 - hanging);
  blend.Add(skeleton_.Find("Skirt " + std::to_string(first)), hanging * (1 - next));
  blend.Add(skeleton_.Find("Skirt " + std::to_string((first + 1) % kSkirtBones)), hanging * next);
  blend.Store(vertex);
  vertex.loose = hanging * Ramp(waist - 66, waist - 170, p.y);
}

void Body::CutHips(Shape& shape, const Field& field) const {
  for (const float side : {-1.0f, 1.0f}) {
    // This middle lies on the border that LegSide measures: 0.614 * 62 - 0.789 * 48 is nearly 0.
    // The rings 17 to either side fall within the 34 over which Weigh passes from trunk to leg.
    const glm::vec3 across = kLegWay * glm::vec3(side, 1, 1), middle(side * 62, hip.y - 2, 0);
    for (const float step : {-17.0f, 0.0f, 17.0f}) CutRing(shape, field, middle + across * step, across, 84);
  }
}

// Only the first joint is set; the weights of 0 make the others count for nothing.
void Body::Fix(std::string_view bone, Glb::Vertex& vertex) const {
  vertex.joints[0] = static_cast<std::uint8_t>(skeleton_.Find(bone));
  vertex.weights = {1, 0, 0, 0};
}

}  // namespace art

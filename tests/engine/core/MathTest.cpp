/*
 * Checks rotations, interpolation, colour conversion and the meeting of rays and boxes. Rotations
 * are compared by what they do to axes, because different angles, or a quaternion and its
 * negative, can mean the same turn. Random cases come from fixed seeds and so repeat from run to
 * run, while the numerically hard cases are listed by hand.
 */
#include "engine/core/Math.h"

#include <gtest/gtest.h>

#include "engine/core/Colour.h"
#include "engine/core/Random.h"

namespace engine {
namespace {

// Compares by the distance between both points, and names the case, as most calls come from loops.
void ExpectNear(Vector3 a, Vector3 b, float most, const std::string& what) {
  EXPECT_LT(glm::length(a - b), most)
      << what << ": " << a.x << " " << a.y << " " << a.z << " instead of " << b.x << " " << b.y << " " << b.z;
}

TEST(Math, AnglesFollowTheConvention) {
  // A yaw of a looks along (sin a, 0, cos a), a positive pitch looks down, a roll comes first.
  ExpectNear(FromAngles({0, 30, 0}) * Vector3(0, 0, 1), {0.5f, 0, 0.8660254f}, 1e-6f, "yaw");
  ExpectNear(FromAngles({30, 0, 0}) * Vector3(0, 0, 1), {0, -0.5f, 0.8660254f}, 1e-6f, "pitch");
  // The roll takes x to y, and the yaw about y then leaves it there. In the other order the yaw
  // would take x to -z, where the roll could no longer move it.
  ExpectNear(FromAngles({0, 90, 90}) * Vector3(1, 0, 0), {0, 1, 0}, 1e-6f, "roll before yaw");
}

TEST(Math, AnglesTellTheSameTurnHoweverSteep) {
  Random::Generator random(7);
  // Near 90 degrees yaw and roll turn about almost the same axis, and small errors grow large when
  // angles are read back. Values just beside that point and beyond it are therefore included.
  const float steep[] = {89, 89.9f, 89.95f, 89.999f, 90, -89.95f, -90, 0, 45, 135, 200};
  for (int i = 0; i < 2000; ++i) {
    const Vector3 angles{steep[i % std::size(steep)], random.Float(-400, 400), random.Float(-400, 400)};
    const Quaternion turn = FromAngles(angles);
    // These may differ from the angles that went in, for instance with a pitch of 135, so only the
    // resulting turns are compared.
    const Vector3 read = ToAngles(turn);
    for (int part = 0; part < 3; ++part) ASSERT_TRUE(read[part] >= 0 && read[part] < 360);
    for (const Vector3& axis : {Vector3(1, 0, 0), Vector3(0, 1, 0), Vector3(0, 0, 1)})
      ExpectNear(FromAngles(read) * axis, turn * axis, 1e-5f, "pitch " + std::to_string(angles.x));
  }
  EXPECT_EQ(ToAngles(Quaternion(1, 0, 0, 0)), Vector3(0));
  // Looking straight down, only yaw and roll taken together matter. The result is fixed by giving
  // no roll.
  EXPECT_EQ(ToAngles(FromAngles({90, 50, 20})).z, 0) << "straight down, all of it is yaw";
}

TEST(Math, LookRotationFindsItsWay) {
  // Each is used with each, so forward and up are also parallel, opposite or zero. Even then the
  // result must be a rotation of length 1.
  const Vector3 axes[] = {{1, 0, 0},  {0, 1, 0},  {0, 0, 1}, {-1, 0, 0},
                          {0, -1, 0}, {0, 0, -1}, {0, 0, 0}, {3, 4, 5}};
  for (const Vector3& forward : axes) {
    for (const Vector3& up : axes) {
      const Quaternion turn = LookRotation(forward, up);
      ASSERT_NEAR(glm::length(turn), 1, 1e-5f);
      // Without a forward direction there is nothing to compare.
      if (forward != Vector3(0))
        ExpectNear(turn * Vector3(0, 0, 1), glm::normalize(forward), 1e-5f, "forward");
    }
  }
  ExpectNear(LookRotation({0, 0, 1}, {1, 0, 0}) * Vector3(0, 1, 0), {1, 0, 0}, 1e-5f, "up");
}

TEST(Math, LerpEndsExactlyAtItsEnds) {
  // From 1e8 to 0.3 is the hard pair: adding the difference to the start gives 0 in floats, as 0.3
  // is lost beside 1e8. The end has to be met exactly, and a part above 1 stops there.
  for (const auto& [from, to] : {std::pair(0.1f, 0.7f), std::pair(1e8f, 0.3f), std::pair(-5.3f, 1e-7f)}) {
    EXPECT_EQ(Lerp(from, to, 0), from);
    EXPECT_EQ(Lerp(from, to, 1), to);
    EXPECT_EQ(Lerp(from, to, 7), to);
    EXPECT_EQ(Lerp(Vector3(from), Vector3(to), 1), Vector3(to));
    EXPECT_EQ(Lerp(Colour(from, from, from), Colour(to, to, to), 1).r, to);
  }
}

TEST(Math, HueSaturationAndValueTellTheColour) {
  Random::Generator random(3);
  auto byte = [&] { return static_cast<std::uint8_t>(random.Int(0, 256)); };
  for (int i = 0; i < 2000; ++i) {
    const Colour32 colour{byte(), byte(), byte(), 255};
    float hue, saturation, value;
    Colour(colour).ToHsv(hue, saturation, value);
    // Hue is a part of the full circle, and 1 would be the same as 0.
    ASSERT_TRUE(hue >= 0 && hue < 1);
    // Going there and back must give the same bytes, greys included, which have no hue of their
    // own.
    ASSERT_EQ(Colour::FromHsv(hue, saturation, value).Bytes(), colour)
        << int(colour.r) << " " << int(colour.g) << " " << int(colour.b);
  }
}

TEST(Math, RaysMeetBoxes) {
  Bounds box;
  EXPECT_FALSE(box.Hit({{0, 0, 0}, {1, 2, 3}})) << "an empty box cannot be hit";
  // Both corners lie at a z of 4, so the box is flat, which is not the same as empty.
  box.Add({-1, -1, 4});
  box.Add({1, 1, 4});
  float distance = 0;
  EXPECT_TRUE(box.Hit({{0, 0, 0}, {0, 0, 1}}, &distance)) << "one of depth 0 can";
  EXPECT_EQ(distance, 4);
  EXPECT_FALSE(box.Hit({{0, 0, 5}, {0, 0, 1}})) << "it lies behind";
  EXPECT_FALSE(box.Hit({{2, 0, 0}, {0, 0, 1}}));
  // The ray starts in the plane of the flat box and runs along it. Its z direction is 0 and so is
  // its distance to both faces, which makes 0 divided by 0 in a plain calculation.
  EXPECT_TRUE(box.Hit({{0.5f, 0, 4}, {1, 0, 0}}, &distance));
  EXPECT_EQ(distance, 0) << "from inside";
}

}  // namespace
}  // namespace engine

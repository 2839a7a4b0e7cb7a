#include "engine/view/Cloth.h"

#include "engine/scene/Time.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

constexpr int kRows = 11, kColumns = 4;

// A flag of the height 1 that hangs from its upper edge.
class ClothTest : public ViewTest {
 protected:
  ClothTest() {
    MeshData data;
    for (int row = 0; row < kRows; ++row) {
      for (int column = 0; column < kColumns; ++column) {
        data.positions.emplace_back(0.1f * static_cast<float>(column), -0.1f * static_cast<float>(row), 0);
        data.loose.push_back(static_cast<float>(row) / (kRows - 1));
        data.skin.push_back({{0}, {1}});
      }
    }
    for (std::uint32_t i = 0; i + kColumns < data.positions.size(); ++i) {
      if (i % kColumns == kColumns - 1) continue;
      for (const std::uint32_t corner : {0u, 1u, 4u, 1u, 5u, 4u}) data.triangles.push_back(i + corner);
    }
    data.bindMatrices = {Matrix(1)};
    const Ref<SceneObject> object = SceneObject::Create("Flag");
    flag = object->Add<SkinRenderer>();
    flag->SetMesh(std::make_shared<Mesh>(std::move(data)));
    flag->SetBones({bone->Transform()});
    flag->SetRootBone(bone->Transform());
    cloth = object->Add<Cloth>();
    Frames(2);
  }

  // How far one of its rows is away from where the bone has it.
  Vector3 Away(int row) const {
    const std::size_t vertex = static_cast<std::size_t>(row) * kColumns;
    return flag->Bake()->Positions()[vertex] - flag->Mesh()->Positions()[vertex] -
           bone->Transform().Position();
  }

  const Ref<SceneObject> bone = SceneObject::Create("Bone");
  Ref<SkinRenderer> flag;
  Ref<Cloth> cloth;
};

TEST_F(ClothTest, TrailsBehindAndComesToRest) {
  EXPECT_LT(glm::length(Away(kRows - 1)), 1e-4f);
  float most = 0;
  for (int frame = 1; frame <= 30; ++frame) {
    bone->Transform().SetPosition({0.02f * static_cast<float>(frame), 0, 0});
    Frames(1);
    EXPECT_LT(glm::length(Away(0)), 1e-4f) << "it is sewn on there";
    most = std::max(most, -Away(kRows - 1).x);
  }
  EXPECT_GT(most, 0.03f);
  EXPECT_LT(most, 0.2f);
  RunFor(3);
  EXPECT_LT(glm::length(Away(kRows - 1)), 0.002f);
  flag->SetMaterials({Plain(kRed)});
  RunFor(5);
  EXPECT_EQ(Drawing::LastFrame().movedCorners, 0) << "nothing is computed while it hangs still";
  bone->Transform().SetPosition({0.61f, 0, 0});
  Frames(1);
  EXPECT_GT(Drawing::LastFrame().movedCorners, 0);
}

TEST_F(ClothTest, BeginsAnewWhereItsBonesArePut) {
  bone->Transform().SetPosition({30, 0, 0});
  Frames(1);
  EXPECT_LT(glm::length(Away(kRows - 1)), 1e-4f) << "nobody jumps so far";
  bone->Transform().SetPosition({30.1f, 0, 0});
  Frames(1);
  EXPECT_GT(glm::length(Away(kRows - 1)), 0.01f);
  cloth->SetEnabled(false);
  EXPECT_LT(glm::length(Away(kRows - 1)), 1e-4f);
  cloth->SetEnabled(true);
  Frames(1);
  EXPECT_LT(glm::length(Away(kRows - 1)), 1e-4f);
}

// The flag is carried away from a leg, close behind it, and trails into it.
TEST_F(ClothTest, StaysOutOfTheBody) {
  const auto deepest = [this] {
    float most = 0;
    for (int frame = 0; frame < 40; ++frame) {
      bone->Transform().SetPosition({0, 0, -0.03f * static_cast<float>(frame)});
      Frames(1);
      most = std::max(most, Away(kRows - 1).z);
    }
    bone->Transform().SetPosition(Vector3(0));
    RunFor(2);
    return most;
  };
  EXPECT_GT(deepest(), 0.05f);
  constexpr float kFree = 0.02f, kRadius = 3;  // as good as flat: the flag is wider than one point
  cloth->SetLimbs({{bone->Transform(), {0, -0.5f, kFree + kRadius}, kRadius, 8, 1}});
  EXPECT_LT(deepest(), kFree + 0.005f);
}

// A shirt is drawn closer to the body than the round limbs that stand for it.
TEST_F(ClothTest, LiesWhereItIsDrawn) {
  cloth->SetLimbs({{bone->Transform(), {0, -0.5f, 0.02f}, 0.05f, 0.6f, 1}});
  RunFor(2);
  EXPECT_LT(glm::length(Away(kRows / 2)), 0.002f);
}

TEST_F(ClothTest, TrailsAsFarOnASlowPhone) {
  const auto most = [this](int framesPerSecond) {
    Time::Simulate(1.0 / framesPerSecond);
    float most = 0;
    for (int frame = 1; frame <= framesPerSecond / 2; ++frame) {
      bone->Transform().SetPosition(
          {1.2f * static_cast<float>(frame) / static_cast<float>(framesPerSecond), 0, 0});
      Frames(1);
      most = std::max(most, glm::length(Away(kRows - 1)));
    }
    bone->Transform().SetPosition(Vector3(0));
    RunFor(3);
    return most;
  };
  const float usual = most(60);
  EXPECT_NEAR(most(15) / usual, 1, 0.2f);
}

// The same figure stands large before a menu and small on a stage.
TEST_F(ClothTest, FitsItsWearerAtEverySize) {
  cloth->SetLimbs({{bone->Transform(), {0, -0.5f, 0.1f}, 0.05f, 0.6f, 1}});
  bone->Transform().SetLocalScale(Vector3(50));
  Frames(3);
  bone->Transform().SetLocalScale(Vector3(1));
  Frames(3);
  EXPECT_LT(glm::length(Away(kRows - 1)), 0.01f);
}

}  // namespace
}  // namespace engine

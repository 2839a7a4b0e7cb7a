#include "engine/scene/Transform.h"

#include "engine/core/Random.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

MATCHER_P(Near, point, "") {
  return glm::length(arg - point) < 1e-3f;
}

class TransformTest : public GameTest {
 protected:
  static Transform& Add(const char* name, Transform* parent = nullptr) {
    return SceneObject::Create(name, parent ? &parent->Host() : nullptr)->Transform();
  }
};

TEST_F(TransformTest, AnglesReadBackAsTheyWereSet) {
  Transform& parent = Add("parent");
  Transform& child = Add("child", &parent);
  for (const Vector3& angles : {Vector3(0, -30, 0), Vector3(200, 10, -720), Vector3(90, 20, 30)}) {
    parent.SetLocalAngles({0, 0, 0});
    child.SetLocalAngles(angles);
    EXPECT_EQ(child.LocalAngles(), angles);
    EXPECT_EQ(child.Angles(), angles) << "the parent does not turn it";
    child.Host().SetParent(nullptr);
    child.Host().SetParent(parent.Host());
    EXPECT_EQ(child.LocalAngles(), angles) << "a new parent that is not turned either";

    parent.SetLocalAngles({10, 50, 0});
    child.SetAngles(angles);
    EXPECT_EQ(child.Angles(), angles) << "in the world too";
    EXPECT_NE(child.LocalAngles(), angles);
  }
  parent.SetLocalAngles({0, 90, 0});
  child.SetAngles({0, -30, 0});
  parent.Turn({0, 10, 0});
  EXPECT_THAT(child.Angles(), Near(Vector3(0, 340, 0))) << "after any other change they are computed";
}

TEST_F(TransformTest, AddingAnotherGivesTheOneThatIsThere) {
  Transform& transform = Add("object");
  EXPECT_EQ(transform.Host().Add<Transform>(), &transform);
}

TEST_F(TransformTest, ANewParentKeepsWhatItIsToldTo) {
  Transform& parent = Add("parent");
  parent.SetLocalPosition({1, 0, 0});
  parent.SetLocalAngles({0, 90, 0});
  parent.SetLocalScale({2, 2, 2});
  Transform& child = Add("child");
  const struct {
    Keep keep;
    Vector3 local, world, angles;
    float scale;
  } cases[] = {{Keep::World, {-1, 2, 1}, {3, 4, 2}, {0, 0, 0}, 3},
               {Keep::Local, {3, 4, 2}, {5, 8, -6}, {0, 90, 0}, 6},
               {Keep::Nothing, {0, 0, 0}, {1, 0, 0}, {0, 90, 0}, 2}};
  for (const auto& c : cases) {
    child.Host().SetParent(nullptr, Keep::Nothing);
    child.SetLocalPosition({3, 4, 2});
    child.SetLocalScale(Vector3(3));
    child.Host().SetParent(parent.Host(), c.keep);
    EXPECT_THAT(child.LocalPosition(), Near(c.local));
    EXPECT_THAT(child.Position(), Near(c.world));
    EXPECT_THAT(child.Angles(), Near(c.angles));
    EXPECT_THAT(child.Scale(), Near(Vector3(c.scale)));
  }
}

TEST_F(TransformTest, MirroredParentsShowTheirChildrenMirrored) {
  Random::Generator random(1);
  auto turn = [&] { return Vector3(random.Float(-90, 90), random.Float(0, 360), random.Float(0, 360)); };
  for (int mirrors = 0; mirrors < 64; ++mirrors) {
    auto scale = [&](int shift) {
      return Vector3(mirrors >> shift & 1 ? -2 : 2, mirrors >> shift & 2 ? -2 : 2,
                     mirrors >> shift & 4 ? -2 : 2);
    };
    Transform& top = Add("top");
    Transform& middle = Add("middle", &top);
    Transform& child = Add("child", &middle);
    for (Transform* transform : {&top, &middle, &child}) transform->SetLocalAngles(turn());
    top.SetLocalScale(scale(0));
    middle.SetLocalScale(scale(3));
    // The way on which a point in front of it lies, but for the mirrors themselves.
    const Vector3 ahead = glm::normalize(child.ToWorld({0, 0, 1}) - child.Position());
    ASSERT_THAT(child.Forward() * glm::sign(child.Scale().z), Near(ahead)) << mirrors;
    const Vector3 angles = turn();
    child.SetRotation(FromAngles(angles));
    ASSERT_THAT(child.Forward(), Near(FromAngles(angles) * Vector3(0, 0, 1))) << mirrors;
  }
}

TEST_F(TransformTest, AFlatParentGivesUpOneAxisOnly) {
  Transform& flat = Add("flat");
  flat.SetLocalPosition({1, 1, 1});
  flat.SetLocalAngles({0, 0, 90});
  flat.SetLocalScale({2, 4, 0});
  Transform& child = Add("child", &flat);
  child.SetPosition({5, 7, 1});
  EXPECT_THAT(child.Position(), Near(Vector3(5, 7, 1)));
  EXPECT_THAT(child.LocalPosition(), Near(Vector3(3, -1, 0)));
  EXPECT_THAT(child.ToLocal({5, 7, 9}), Near(Vector3(0, 0, 0)));
}

TEST_F(TransformTest, TurnsAboutPointsAndAxes) {
  Transform& parent = Add("parent");
  Transform& child = Add("child", &parent);
  child.SetLocalPosition({2, 0, 0});
  EXPECT_THAT(child.Position(), Near(Vector3(2, 0, 0)));
  parent.SetLocalPosition({0, 5, 0});
  EXPECT_THAT(child.Position(), Near(Vector3(2, 5, 0))) << "seen at once";
  child.TurnAround({0, 5, 0}, {0, 3, 0}, 90);
  EXPECT_THAT(child.Position(), Near(Vector3(0, 5, -2)));
  EXPECT_THAT(child.Forward(), Near(Vector3(1, 0, 0)));
  child.TurnAround({0, 0, 0}, {0, 0, 0}, 90);
  child.LookAt(child.Position());
  EXPECT_THAT(child.Forward(), Near(Vector3(1, 0, 0))) << "no axis and no direction change nothing";
  child.Turn({90, 0, 0}, Space::World);
  EXPECT_THAT(child.Right(), Near(Vector3(0, 1, 0)));
  child.Turn({0, 90, 0});
  EXPECT_THAT(child.Forward(), Near(Vector3(0, 1, 0)));
  child.LookAt({0, 5, 8});
  EXPECT_THAT(child.Forward(), Near(Vector3(0, 0, 1)));
  EXPECT_THAT(child.Up(), Near(Vector3(0, 1, 0)));
}

}  // namespace
}  // namespace engine

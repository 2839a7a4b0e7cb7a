#include "scenes-ui/ObjectPool.h"

#include "engine/assets/Resources.h"
#include "scenes-ui/RoutineRunner.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

class ObjectPoolTest : public ScenesUiTest {
 protected:
  ObjectPoolTest() {
    WriteResource("coin.template.json", R"({ "name": "Coin" })");
    Start();
    pool = application->GetComponent<ObjectPool>();
    coin = Resources::Load<Template>("coin");
  }
  Ref<ObjectPool> pool;
  std::shared_ptr<Template> coin;
};

TEST_F(ObjectPoolTest, HandsOutWhatHasWaitedLongest) {
  EXPECT_FALSE(pool->IsInPool(coin));
  const auto a = pool->Allocate(coin), b = pool->Allocate("coin");
  EXPECT_TRUE(pool->IsInPool("coin"));
  EXPECT_TRUE(pool->IsInstanceAllocated(a));
  pool->Release(a);
  pool->Release(b);
  EXPECT_FALSE(a->Active());
  EXPECT_EQ(pool->Allocate(coin, {1, 2, 3}, FromAngles({0, 90, 0})), a);
  EXPECT_EQ(a->Transform().Position(), Vector3(1, 2, 3));
  EXPECT_TRUE(a->Active());
  EXPECT_EQ(pool->Allocate(coin), b);
  EXPECT_NE(pool->Allocate(coin), a);
}

TEST_F(ObjectPoolTest, PassesOverWhatWasDestroyedMeanwhile) {
  pool->AddToPool(coin, 3);
  const auto first = pool->Allocate(coin);
  pool->Release(first);
  pool->Release(first);  // by mistake: it goes
  Destroy(Ref<SceneObject>(application->Host().Child("Coin(Clone)")));
  for (int i = 0; i < 3; ++i) {
    const auto coinInUse = pool->Allocate(coin);
    EXPECT_FALSE(coinInUse->Going());
    EXPECT_NE(coinInUse, first);
  }
  Frames(1);
  EXPECT_FALSE(first);
}

TEST_F(ObjectPoolTest, Forgets) {
  pool->AddToPool("coin", 1);
  const auto used = pool->Allocate("coin"), foreign = SceneObject::Create("foreign");
  pool->AddToPool(coin, 1);
  const auto idle = application->Host().Child("Coin(Clone)");
  pool->RemoveFromPool("coin");
  EXPECT_FALSE(pool->IsInPool(coin));
  EXPECT_FALSE(pool->IsInPool("coin"));
  Frames(1);
  EXPECT_TRUE(used);
  pool->Release(used);
  pool->Release(foreign);
  Frames(1);
  EXPECT_FALSE(used);
  EXPECT_FALSE(foreign);

  const auto last = pool->Allocate(coin);
  pool->RemoveFromPoolAll();
  Frames(1);
  EXPECT_FALSE(last);
  EXPECT_FALSE(pool->Allocate("no such template"));
  pool->AddToPool("no such template", 2);
}

Routine CountSteps(int* steps) {
  for (;; co_await NextFrame()) ++*steps;
}

TEST_F(ObjectPoolTest, RoutinesRunForPlainServices) {
  IRoutineRunner& runner = Get<IRoutineRunner>();
  int steps = 0;
  const RoutineHandle routine = runner.StartRoutine(CountSteps(&steps));
  EXPECT_EQ(steps, 1) << "within the call";
  Frames(2);
  runner.StopRoutine(routine);
  Frames(2);
  EXPECT_EQ(steps, 3);
}

}  // namespace
}  // namespace Orvane

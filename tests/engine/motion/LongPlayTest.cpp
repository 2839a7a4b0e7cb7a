// A day of play in one go. What a frame leaves behind adds up: a game that children play all afternoon must
// not grow.
#include "engine/motion/Motion.h"
#include "engine/motion/Tween.h"
#include "engine/scene/FrameLoop.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

#if __has_feature(address_sanitizer)
constexpr int kFrames = 1'000'000;  // each takes several times as long
#else
constexpr int kFrames = 5'000'000;
#endif

class Child : public Component {
 public:
  Event<int> pressed;
};

Routine Blink(Ref<Child> child) {
  for (int i = 0;; ++i) {
    child->pressed.Raise(i);
    co_await Seconds(0.3f);
  }
}

Routine Play(Ref<Child> child) {
  for (int i = 0;; ++i) {
    // Things that end by themselves, are stopped, cancelled and destroyed on the way.
    const Ref<SceneObject> prize = SceneObject::Create("prize", child->Host());
    Tween::Scale(prize, Vector3(2), 0.5f).Ease(Ease::BackOut).OnEnd([prize] {
      Tween::After(prize, 9, [] {});
    });
    Tween::MoveLocalX(prize, 1, 0.1f).PingPong();
    const RoutineHandle blink = prize->Add<Child>()->Run(Blink(child));
    const auto handler = Callback<int>([prize](int) { prize->SetLayer(3); });
    child->pressed.Add(handler);
    co_await Seconds(1);
    child->pressed.Remove(handler);
    if (i % 2) Tween::CancelAll(prize);
    if (i % 3) prize->Get<Child>()->Stop(blink);
    Destroy(prize);
    co_await RealSeconds(0.1f);
  }
}

class LongPlayTest : public GameTest {};

TEST_F(LongPlayTest, MemoryDoesNotGrow) {
  RegisterMotionTypes();
  const auto child = SceneObject::Create("child")->Add<Child>();
  child->Run(Play(child));
  std::size_t before = 0;
  // The same moment of a round, so that the same things exist.
  const auto settle = [&] { WaitFor([&] { return child->Host().ChildCount() == 0; }); };
  for (const int frames : {kFrames / 10, kFrames}) {
    for (int i = 0; i < frames; ++i) FrameLoop::Step();
    settle();
    if (before == 0) before = UsedMemory();
  }
  EXPECT_LT(UsedMemory(), before + 4096);
}

}  // namespace
}  // namespace engine

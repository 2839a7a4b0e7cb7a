/*
 * Checks that tweens reach their end values exactly and at the right frame, in a fixed order with
 * waits of routines, and that cancelling, destroying and restarting from inside callbacks does no
 * harm. Tests start tweens on one object, let simulated frames pass and compare its transform or
 * colours. Callbacks add words to a shared trace, and taking the trace empties it, so a second
 * look shows whether anything was called twice. The curves are tested separately, without a scene.
 */
#include "engine/motion/Tween.h"

#include "engine/core/Enum.h"
#include "engine/motion/Motion.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Renderer.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

class Actor : public Component {};

class TweenTest : public GameTest {
 protected:
  TweenTest() {
    RegisterMotionTypes();
    trace.clear();
    object = SceneObject::Create("object");
    Frames(1);
  }
  std::vector<std::string> Take() { return std::exchange(trace, {}); }
  Vector3 Place() const { return object->Transform().LocalPosition(); }

  Ref<SceneObject> object;
};

// Holds its own copy of the text, since the callback runs long after the call that made it.
Callback<> Say(std::string text) {
  return [text] { trace.push_back(text); };
}

Routine WaitAndSay(Wait wait) {
  co_await wait;
  trace.push_back("wait");
}

TEST_F(TweenTest, EndsExactlyAndBeforeAWaitOfEqualLength) {
  for (const float time : {0.0f, 0.1f, 0.25f, 1.0f / 3, 1.0f}) {
    for (const bool isReal : {false, true}) {
      // Going from 1000 to 0.1 in floats would leave a rounding error if the last step were
      // computed like the others; the end has to be set as given.
      const Vector3 end(0.1f, 7.7f, -1 / 3.0f);
      object->Transform().SetLocalPosition({1e3f, 0.3f, 0});
      const Tween tween = Tween::MoveLocal(object, end, time).OnEnd(Say("tween"));
      if (isReal) tween.RealTime();
      object->Add<Actor>()->Run(WaitAndSay(isReal ? RealSeconds(time) : Seconds(time)));
      int frames = 0;
      // The longest time takes 60 frames, so the limit of 100 just keeps a tween that fails to end
      // from hanging the test.
      while (trace.empty() && ++frames < 100) {
        EXPECT_NE(Place(), end);
        Frames(1);
      }
      EXPECT_THAT(Take(), ElementsAre("tween", "wait")) << time << isReal;
      EXPECT_EQ(Place(), end);
      Frames(2);
      EXPECT_THAT(Take(), IsEmpty());
    }
  }
}

// The clock moves between the two, so they may end in two frames, but never the other way round.
TEST_F(TweenTest, NeverEndsAfterTheWaitOnTheMovingClock) {
  Time::Simulate(0);
  const auto actor = object->Add<Actor>();
  // The order could go wrong by chance of timing, so one round would prove little.
  for (int i = 0; i < 200; ++i) {
    Tween::After(object, 0.0005f, Say("tween")).RealTime();
    actor->Run(WaitAndSay(RealSeconds(0.0005f)));
    while (trace.size() < 2) Frames(1);
    ASSERT_THAT(Take(), ElementsAre("tween", "wait")) << i;
  }
}

TEST_F(TweenTest, ReadsItsStartAfterTheDelay) {
  Tween::MoveLocalX(object, 10, 0.5f).Delay(0.5f);
  object->Transform().SetLocalPosition({2, 0, 0});
  RunFor(0.25);
  // Half a second later the tween is half way from 4 to 10, which is 7. Had it read its start when
  // it was made, at x = 0, it would be at 5.
  object->Transform().SetLocalPosition({4, 1, 0});
  RunFor(0.5);
  EXPECT_NEAR(Place().x, 7, 1e-3f);
  EXPECT_EQ(Place().y, 1) << "the other coordinates stay free";
  RunFor(0.25);
  EXPECT_EQ(Place().x, 10);
}

TEST_F(TweenTest, LoopsAndPingPongsAreCounted) {
  // Loop(2) is two runs of 0.2 s, but PingPong(2) is two times there and back, so it ends after
  // 0.8 s, twice as late.
  Tween::MoveLocalX(object, 1, 0.2f).Loop(2).OnEnd(Say("loop"));
  Tween::MoveLocalY(object, 1, 0.2f).PingPong(2).OnEnd(Say("ping-pong"));
  Tween::MoveLocalZ(object, 1, 0.2f).PingPong();
  RunFor(0.3);
  EXPECT_NEAR(Place().x, 0.5f, 1e-3f) << "in its second round";
  EXPECT_NEAR(Place().y, 0.5f, 1e-3f) << "on its way back";
  RunFor(0.1);
  EXPECT_THAT(Take(), ElementsAre("loop"));
  EXPECT_EQ(Place().x, 1);
  EXPECT_NEAR(Place().y, 0, 1e-3f);
  RunFor(0.4);
  EXPECT_THAT(Take(), ElementsAre("ping-pong"));
  EXPECT_EQ(Place().y, 0);
  // 11 seconds in all: 27 rounds of 0.4 s make 10.8, and the remaining 0.2 s lead to the far end,
  // where z is 1.
  RunFor(10.2);
  EXPECT_NEAR(Place().z, 1, 1e-3f);
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(TweenTest, TheLaterOneWinsAndCancelledOnesCallNothing) {
  // Both write x in each frame. The one made later steps later, so its value is what remains, yet
  // the first keeps running underneath and takes over once the second is cancelled.
  const int first = Tween::MoveLocalX(object, 1, 0.2f).OnEnd(Say("first")).Id();
  const int second = Tween::MoveLocalX(object, -1, 0.2f).OnEnd(Say("second")).Id();
  EXPECT_EQ(second, first + 1);
  RunFor(0.1);
  EXPECT_LT(Place().x, 0);
  Tween::Cancel(second);
  // An id that has already ended is ignored.
  Tween::Cancel(second);
  RunFor(0.1);
  EXPECT_EQ(Place().x, 1);
  EXPECT_THAT(Take(), ElementsAre("first"));

  // Cancels itself in its own step, together with a neighbour that has not stepped yet.
  Tween::Value(object, 0, 1, 0.2f, [&](float) { Tween::CancelAll(object); }).OnEnd(Say("never"));
  Tween::After(object, 0.1f, Say("never"));
  EXPECT_TRUE(Tween::Running(object));
  Frames(1);
  EXPECT_FALSE(Tween::Running(object));
  RunFor(0.3);
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(TweenTest, GoesOnWhileInactiveAndVanishesWithItsObject) {
  Tween::MoveLocalX(object, 1, 0.1f).OnEnd(Say("inactive"));
  object->SetActive(false);
  RunFor(0.1);
  EXPECT_EQ(Place().x, 1);
  EXPECT_THAT(Take(), ElementsAre("inactive"));

  auto child = SceneObject::Create("child", object);
  int steps = 0;
  // Destroying the parent in the third step must end the tween of the child too. The count staying
  // at 3 shows that the callback is not reached again.
  Tween::Value(child, 0, 1, 1, [&](float) {
    if (++steps == 3) Destroy(object);
  }).OnEnd(Say("never"));
  Tween::After(child, 0, Say("earlier"));
  RunFor(2);
  EXPECT_EQ(steps, 3);
  EXPECT_THAT(Take(), ElementsAre("earlier"));
  EXPECT_FALSE(Tween::Running(child));
}

TEST_F(TweenTest, ItsEndMayStartAnotherOnTheSameObject) {
  // By the time the end is called the tween no longer counts as running. One started here waits
  // for the next frame even with a time of 0; otherwise a tween that restarts itself could keep a
  // frame from ending.
  Tween::MoveLocalX(object, 1, 0).OnEnd([&] {
    EXPECT_FALSE(Tween::Running(object));
    Tween::MoveLocalX(object, 5, 0).OnEnd(Say("second"));
  });
  Frames(1);
  EXPECT_EQ(Place().x, 1) << "the second one steps from the next frame on";
  Frames(1);
  EXPECT_EQ(Place().x, 5);
  EXPECT_THAT(Take(), ElementsAre("second"));
}

TEST_F(TweenTest, WhatACallbackHoldsMayCleanUpWithTweens) {
  // A shared_ptr calls its deleter even for a null pointer, so this runs once the last owner is
  // gone. Moved into the callback below, it fires while the tweens drop that callback. It then
  // cancels and adds tweens in the middle of their own clean-up, twenty of them so that their
  // storage probably has to grow.
  std::shared_ptr<void> lock(nullptr, [this](void*) {
    Tween::CancelAll(object);
    for (int i = 0; i < 20; ++i) Tween::After(object, 0, Say("unlocked"));
  });
  Tween::After(object, 0, [held = std::move(lock)] {});
  Tween::MoveLocalX(object, 1, 1);
  Frames(2);
  EXPECT_EQ(Take().size(), 20u);
  EXPECT_LT(Place().x, 0.1f);
}

TEST_F(TweenTest, OnlyRealTimeGoesOnWhenGameTimeStandsStill) {
  Time::SetScale(0);
  Tween::MoveLocalX(object, 1, 0.1f);
  Tween::MoveLocalY(object, 1, 0.1f).RealTime();
  RunFor(0.2);
  EXPECT_EQ(Place(), Vector3(0, 1, 0));
}

TEST_F(TweenTest, AFaultEndsOneCallOnly) {
  ExpectExceptions();
  // The callback throws in each step, but the tween runs its full time and still calls its end.
  Tween::Value(object, 0, 1, 0.05f, [](float) { throw std::runtime_error("no"); }).OnEnd(Say("end"));
  Tween::MoveLocalX(object, 1, 0.05f);
  RunFor(0.1);
  EXPECT_THAT(Take(), ElementsAre("end"));
  EXPECT_EQ(Place().x, 1);
}

TEST_F(TweenTest, TurnsTheShortWay) {
  struct Case {
    const char* name;
    Vector3 from;
    std::function<void(const Ref<SceneObject>&)> start;
    Vector3 half, end;
  };
  // Each row gives the start, the call, and the angles after half of the time and at the end.
  // Across 0, going from 350 to 10 passes 0 and not 180. TurnBy is the exception to the short way:
  // -270 degrees are at -135, the same as 225, after half the time, and end at 90.
  const Case cases[] = {
      {"across 0",
       {0, 350, 0},
       [](auto& o) {
         Tween::RotateLocal(o, {0, 10, 0}, 1);
       },
       {0, 0, 0},
       {0, 10, 0}},
      {"half a turn",
       {0, 0, 0},
       [](auto& o) {
         Tween::Rotate(o, {0, 0, 180}, 1);
       },
       {0, 0, 90},
       {0, 0, 180}},
      {"as it was given",
       {0, 0, 0},
       [](auto& o) {
         Tween::Rotate(o, {0, 0, -90}, 1);
       },
       {0, 0, 315},
       {0, 0, -90}},
      {"one angle", {10, 20, 30}, [](auto& o) { Tween::RotateY(o, -40, 1); }, {10, 350, 30}, {10, -40, 30}},
      {"over the top", {0, 0, 0}, [](auto& o) { Tween::RotateX(o, 160, 1); }, {80, 0, 0}, {160, 0, 0}},
      {"with its sign",
       {0, 0, 0},
       [](auto& o) {
         Tween::TurnBy(o, {0, 0, 1}, -270, 1);
       },
       {0, 0, 225},
       {0, 0, 90}},
  };
  for (const Case& turn : cases) {
    object->Transform().SetLocalAngles(turn.from);
    turn.start(object);
    const auto expect = [&](Vector3 angles) {
      // Different angles can describe the same rotation, and so can a quaternion and its negative.
      // A dot product of 1 or -1 means equal in both cases.
      const float same = glm::dot(object->Transform().LocalRotation(), FromAngles(angles));
      EXPECT_NEAR(std::abs(same), 1, 1e-5f) << turn.name << " " << object->Transform().LocalAngles().z;
    };
    RunFor(0.5);
    expect(turn.half);
    RunFor(0.5);
    expect(turn.end);
    // The angles must come back as they were given, -90 and not 270. TurnBy was given an axis and
    // no such angles, so there is nothing to compare.
    if (std::string_view(turn.name) != "with its sign")
      EXPECT_EQ(object->Transform().LocalAngles(), turn.end);
  }
}

TEST_F(TweenTest, WalksThroughAllPointsAtEvenSpeed) {
  // The doubled points at both ends have no distance between them, and the other stretches are
  // about 1, 3.2 and 5 long. Equal time for each stretch would show as uneven speed.
  const std::vector<Vector3> points = {{0, 0, 0}, {0, 0, 0}, {1, 0, 0}, {4, 1, 0}, {4, 6, 0}, {4, 6, 0}};
  Tween::MoveLocalAlong(object, points, 2);
  float slowest = INFINITY, fastest = 0, nearest = INFINITY;
  Frames(1);
  for (int i = 1; i < 119; ++i) {
    const Vector3 before = Place();
    Frames(1);
    const float way = glm::length(Place() - before);
    slowest = std::min(slowest, way);
    fastest = std::max(fastest, way);
    nearest = std::min(nearest, glm::length(Place() - points[3]));
  }
  EXPECT_LT(fastest, slowest * 1.05f);
  // The path must pass through the inner points and not cut the corner: some frame has to come
  // closer to this one than one step.
  EXPECT_LT(nearest, fastest);
  Frames(1);
  EXPECT_EQ(Place(), points.back());
}

TEST_F(TweenTest, ColoursTheImageElseTheLabelElseOwnMaterials) {
  auto label = object->Add<Label>();
  auto image = object->Add<Image>();
  image->SetColour({0.5f, 0.5f, 0.5f, 1});
  Tween::Alpha(object, 0, 0.1f);
  RunFor(0.1);
  EXPECT_EQ(image->Colour(), Colour(0.5f, 0.5f, 0.5f, 0));
  EXPECT_EQ(label->Colour(), Colour());
  // With the image gone the label is next in line, though the object is the same.
  DestroyNow(Ref<Component>(image));
  Tween::Tint(object, Colour(1, 0, 0, 0.5f), 0.1f);
  RunFor(0.1);
  EXPECT_EQ(label->Colour(), Colour(1, 0, 0, 0.5f));

  auto shape = SceneObject::Create("shape")->Add<ModelRenderer>();
  const auto shared = std::make_shared<Material>("Transparent");
  // A material with a path counts as shared with others, so the renderer must be given a copy
  // before its colour changes.
  shared->SetAssetPath("from/a/file");
  shape->SetMaterials({shared, std::make_shared<Material>("Transparent")});
  Tween::Alpha(shape->Host(), 0.25f, 0.1f);
  RunFor(0.1);
  for (const auto& material : shape->Materials()) EXPECT_EQ(material->Colour(), Colour(1, 1, 1, 0.25f));
  EXPECT_EQ(shared->Colour(), Colour()) << "others use it too";
}

TEST_F(TweenTest, MovesTheOffsetOfARectangle) {
  auto rect = object->Add<UiRect>();
  Tween::MoveOffset(object, {10, 20, 0}, 0.1f);
  // An object without a rectangle has no offset, and the call must do no harm.
  Tween::MoveOffset(SceneObject::Create("plain"), {10, 20, 0}, 0.1f);
  RunFor(0.1);
  EXPECT_EQ(rect->Offset(), Vector3(10, 20, 0));
}

TEST(EaseTest, FollowsTheStandardCurves) {
  struct Case {
    Ease curve;
    float time, value;
  };
  // The values follow from the usual formulas: CubicInOut at 0.25 is 4 * 0.25^3 = 0.0625, CircIn
  // at 0.6 is 1 - sqrt(1 - 0.36) = 0.2. The Back and Elastic curves leave the range from 0 to 1 on
  // purpose.
  const Case cases[] = {{Ease::QuadIn, 0.5f, 0.25f},        {Ease::QuadOut, 0.5f, 0.75f},
                        {Ease::CubicInOut, 0.25f, 0.0625f}, {Ease::QuintOut, 0.5f, 0.96875f},
                        {Ease::SineIn, 0.5f, 0.292893f},    {Ease::SineInOut, 0.25f, 0.146447f},
                        {Ease::ExpoOut, 0.5f, 0.96875f},    {Ease::CircIn, 0.6f, 0.2f},
                        {Ease::BounceOut, 0.5f, 0.765625f}, {Ease::BackIn, 0.5f, -0.0876975f},
                        {Ease::BackOut, 0.5f, 1.0876975f},  {Ease::BackInOut, 0.25f, -0.0996818f},
                        {Ease::ElasticOut, 0.1f, 1.25f},    {Ease::ElasticInOut, 0.25f, 0.0119695f}};
  for (const Case& c : cases) EXPECT_NEAR(At(c.curve, c.time), c.value, 1e-5f) << EnumName(c.curve);
  // Goes through the names of the enum, so a curve added later is covered without a change here.
  // The ends are compared exactly, as tweens have to land on their end value.
  for (const std::string& name : EnumNames<Ease>()) {
    const Ease curve = *ParseEnum<Ease>(name);
    const bool comesBack = curve == Ease::Shake || curve == Ease::Punch;
    EXPECT_EQ(At(curve, 0), 0) << name;
    EXPECT_EQ(At(curve, 1), comesBack ? 0 : 1) << name;
    // No jump anywhere.
    for (int i = 0; i < 100; ++i) {
      EXPECT_LT(std::abs(At(curve, i * 0.01f + 0.01f) - At(curve, i * 0.01f)), 0.3f) << name << i;
    }
  }
}

}  // namespace
}  // namespace engine

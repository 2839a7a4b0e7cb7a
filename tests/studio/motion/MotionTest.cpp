// What moves by itself: tween components, decorations, and the toolkit's actions.
#include <glm/geometric.hpp>

#include "engine/scene/Time.h"
#include "engine/view/Renderer.h"
#include "studio/motion/KvAction.h"
#include "studio/motion/KvTweens.h"
#include "studio/motion/MivoTransformRotate.h"
#include "studio/motion/MivoTweens.h"
#include "studio/motion/MivoTweenShowOrHide.h"
#include "studio/motion/UIAutoEffects.h"
#include "tests/studio/WidgetTest.h"

namespace Tamsel {
namespace {

class MotionTest : public WidgetTest {
 protected:
  // Of 0.1 seconds, from 1 to 2, that waits to be told.
  Ref<MivoTweenScale> AddTween(Ref<SceneObject> object = nullptr) {
    if (!object) object = SceneObject::Create("star", canvas);
    object->SetActive(false);
    const auto tween = object->Add<MivoTweenScale>();
    tween->startAutomatically = false;
    tween->tweenTime = 0.1f;
    tween->tweenEaseType = Ease::Linear;
    tween->scaleRange = MivoVector3Range(Vector3(1), Vector3(2));
    object->SetActive(true);
    return tween;
  }
  static float Size(const Component& component) { return component.Host().Transform().LocalScale().x; }
};

TEST_F(MotionTest, RunsAsManyPassesAsAsked) {
  struct Case {
    WrapMode mode;
    int count, passes;
    float end;
  };
  for (const Case& c : {Case{WrapMode::PingPong, 3, 3, 2}, Case{WrapMode::PingPong, 2, 2, 1},
                        Case{WrapMode::PingPong, 0, 1, 2}, Case{WrapMode::Loop, 3, 3, 2},
                        Case{WrapMode::Once, 0, 1, 1}, Case{WrapMode::ClampForever, 0, 1, 2}}) {
    SCOPED_TRACE(EnumName(c.mode) + " " + std::to_string(c.count));
    const auto tween = AddTween();
    int ended = 0;
    const auto end = [&] { ++ended; };
    const bool isLoop = c.mode == WrapMode::Loop || c.mode == WrapMode::PingPong;
    EXPECT_TRUE(isLoop ? tween->TweenLoop(false, c.count, c.mode == WrapMode::PingPong, end)
                       : tween->TweenOnce(false, c.mode == WrapMode::Once, end));
    RunFor(0.1 * c.passes - 0.03);
    EXPECT_EQ(ended, 0);
    RunFor(0.1);
    EXPECT_EQ(ended, 1);
    EXPECT_FLOAT_EQ(Size(*tween), c.end);
    RunFor(0.2);
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(MotionTest, StopsWhereItIsWhenHiddenAndGoesOnFromThere) {
  const auto tween = AddTween();
  tween->startAutomatically = true;
  tween->tweenWrapMode = WrapMode::ClampForever;
  tween->Tween();
  RunFor(0.05);
  const float size = Size(*tween);
  EXPECT_GT(size, 1);
  EXPECT_LT(size, 2);
  tween->Host().SetActive(false);
  RunFor(0.2);
  EXPECT_FLOAT_EQ(Size(*tween), size);
  tween->Host().SetActive(true);
  RunFor(0.12);
  EXPECT_FLOAT_EQ(Size(*tween), 2);
}

TEST_F(MotionTest, WithoutAnythingToMoveTheEndComesAtOnce) {
  int ended = 0;
  EXPECT_FALSE(SceneObject::Create("empty")->Add<MivoTweenAlpha>()->Tween([&] { ++ended; }));
  EXPECT_EQ(ended, 1);
}

TEST_F(MotionTest, MovesEachKindOfValue) {
  const auto image = Add<Image>();
  SceneObject& object = image->Host();
  const auto finish = [this](MivoTweenBase& tween) {
    tween.TweenOnce(false, false);
    RunFor(0.35);
  };
  finish(*object.Add<MivoTweenColor>());
  EXPECT_EQ(image->Colour(), Colour(1, 1, 1, 1));
  const auto alpha = object.Add<MivoTweenAlpha>();
  alpha->alphaRange = MivoFloatRange(1, -3);
  finish(*alpha);
  EXPECT_FLOAT_EQ(image->Colour().a, 0);
  const auto anchored = object.Add<MivoTweenAnchoredPosition>();
  anchored->positionRange.SetTo({30, 40, 0});
  finish(*anchored);
  EXPECT_EQ(UiRect::Of(object)->Offset(), Vector3(30, 40, 0));
  const auto position = object.Add<MivoTweenPosition>();
  position->isLocal = false;
  position->positionRange.SetTo({1, 2, 0});
  finish(*position);
  EXPECT_NEAR(glm::distance(object.Transform().Position(), Vector3(1, 2, 0)), 0, 1e-4f);
  const auto angles = object.Add<MivoTweenRotate>();
  angles->angleRange.SetTo({0, 0, 90});
  finish(*angles);
  EXPECT_NEAR(object.Transform().LocalAngles().z, 90, 1e-3f);
}

TEST_F(MotionTest, FadesWhatStandsInTheScene) {
  const auto fade = [](const Ref<Renderer>& renderer) {
    const auto alpha = renderer->Host().Add<MivoTweenAlpha>();
    alpha->alphaRange = MivoFloatRange(0, 1);
    alpha->TweenOnce(false, true);
  };
  const auto sprite = SceneObject::Create("sprite")->Add<WorldSprite>();
  fade(sprite);
  RunFor(0.05);
  EXPECT_LT(sprite->Colour().a, 0.5f);
  const auto model = SceneObject::Create("model")->Add<ModelRenderer>();
  model->SetMaterials({nullptr});  // as a scene with a misspelt name
  fade(model);
  model->Host().Add<TweenAlpha>();
  RunFor(0.05);
}

TEST_F(MotionTest, ShowsAndHidesByAllTweensTogether) {
  const auto object = SceneObject::Create("panel", canvas);
  for (int i = 0; i < 40; ++i) {
    const auto part = AddTween(i == 0 ? object : SceneObject::Create("part", object));
    part->startAutomatically = true;
  }
  const auto driver = object->Add<MivoTweenShowOrHide>();
  std::vector<std::string> ended;
  const auto note = [&](const char* text) { return [&ended, text] { ended.push_back(text); }; };
  EXPECT_TRUE(driver->IsHided());
  driver->Hide(note("already"));
  driver->Show(note("shown"));
  RunFor(0.35);
  EXPECT_TRUE(driver->IsShowed());
  EXPECT_FLOAT_EQ(Size(*driver), 2);
  driver->Hide(note("hidden"));
  RunFor(0.1);
  driver->Show(note("again"));
  RunFor(0.35);
  EXPECT_TRUE(driver->IsShowed());
  EXPECT_FLOAT_EQ(Size(*driver), 2);
  EXPECT_THAT(ended, testing::ElementsAre("already", "shown", "again"));
}

// ---- Decorations

TEST_F(MotionTest, BlinksInGameTime) {
  const auto lamp = SceneObject::Create("lamp", canvas);
  const auto effect = SceneObject::Create("blinker", canvas)->Add<UIAutoActive>();
  effect->delayTime = 0.5f;
  effect->timeDuration = 0.2f;
  effect->targetAnimObj = lamp;
  const auto isOnAfter = [&](double seconds) {
    RunFor(seconds);
    return lamp->Active();
  };
  EXPECT_TRUE(isOnAfter(0.45));
  EXPECT_FALSE(isOnAfter(0.1));
  EXPECT_TRUE(isOnAfter(0.2));
  Time::SetScale(0);
  EXPECT_TRUE(isOnAfter(0.5));
  Time::SetScale(1);
  effect->ShowEffect(false);
  EXPECT_FALSE(isOnAfter(1));
  effect->ShowEffect(true);
  EXPECT_TRUE(isOnAfter(0.45));
  EXPECT_FALSE(isOnAfter(0.1));
}

TEST_F(MotionTest, MovesOnceOrForEver) {
  const auto make = [this](LoopType loop) {
    const auto effect = SceneObject::Create("cloud", canvas)->Add<UIAutoTransform>();
    effect->changePos = effect->changeScale = effect->forceStartScale = true;
    effect->endPos = {100, 0, 0};
    effect->endScale = Vector3(3);
    effect->posLoopType = loop;
    return effect;
  };
  const auto once = make(LoopType::linear), back = make(LoopType::pingPong);
  RunFor(0.55);
  EXPECT_NEAR(once->Host().Transform().LocalPosition().x, 50, 5);
  RunFor(1);
  EXPECT_FLOAT_EQ(once->Host().Transform().LocalPosition().x, 100);
  EXPECT_FLOAT_EQ(Size(*once), 3);
  EXPECT_NEAR(back->Host().Transform().LocalPosition().x, 50, 5);
}

TEST_F(MotionTest, TurnsAboutTheChosenAxes) {
  const auto all = SceneObject::Create("all")->Add<KvRotate>(),
             two = SceneObject::Create("two")->Add<KvRotate>();
  all->speed = two->speed = 60;
  all->rotateX = all->rotateY = all->rotateZ = two->rotateX = two->rotateZ = true;
  const auto world = SceneObject::Create("world")->Add<MivoTransformRotate>();
  world->speed = 60;
  Frames(1);
  EXPECT_NEAR(glm::distance(all->Host().Transform().LocalAngles(), Vector3(0, 0, 1)), 0, 1e-3f);
  Transform& own = SceneObject::Create("own")->Transform();
  own.Turn({1, 0, 0});
  own.Turn({0, 0, 1});
  EXPECT_NEAR(std::abs(glm::dot(two->Host().Transform().LocalRotation(), own.LocalRotation())), 1, 1e-6f);
  EXPECT_NEAR(world->Host().Transform().Angles().y, 1, 1e-3f);
}

// ---- The toolkit

TEST_F(MotionTest, FadesAndSlidesAsLongAsTold) {
  const auto image = Add<Image>();
  image->SetColour({1, 0.5f, 0, 0});
  const Ref<Component> runner = canvas->Get<Canvas>();
  runner->Run(KvAction::MoveImageAlpha(image, 1.5f, 0.5f));
  RunFor(0.25);
  EXPECT_NEAR(image->Colour().a, 0.5f, 0.05f);
  RunFor(0.3);
  EXPECT_EQ(image->Colour(), Colour(1, 0.5f, 0, 1));
  runner->Run(KvAction::MoveImageAlpha(image, 0, -1));
  EXPECT_FLOAT_EQ(image->Colour().a, 1);
  runner->Run(KvAction::MoveImageAlpha(image, 0, 0));
  EXPECT_FLOAT_EQ(image->Colour().a, 0);

  KvAction::MoveCameraRectXByPixels(camera, 384, 1);
  RunFor(0.9);
  EXPECT_LT(camera->Viewport().x, 0.375f);
  RunFor(0.2);
  EXPECT_FLOAT_EQ(camera->Viewport().x, 0.375f);
  KvAction::MoveCameraRectXByPixels(camera, 384, 0, true);
  EXPECT_FLOAT_EQ(camera->Viewport().x, -0.375f);

  // What it moves may go meanwhile.
  runner->Run(KvAction::MoveImageAlpha(image, 1, 1));
  Destroy(image->Host());
  RunFor(0.1);
}

TEST_F(MotionTest, PulsesAndFadesWhileItIsThere) {
  const auto image = Add<Image>();
  const auto pulse = image->Host().Add<TweenScale>();
  pulse->SetEnabled(false);
  pulse->EndScale = Vector3(2);
  pulse->delaytime = 0.2f;
  pulse->SetEnabled(true);
  RunFor(0.15);
  EXPECT_FLOAT_EQ(Size(*pulse), 1);
  RunFor(0.6);
  EXPECT_FLOAT_EQ(Size(*pulse), 2);
  pulse->SetEnabled(false);
  EXPECT_FLOAT_EQ(Size(*pulse), 1);
  pulse->SetEnabled(true);
  RunFor(0.15);
  EXPECT_FLOAT_EQ(Size(*pulse), 1);
  Destroy(pulse);
  Frames(1);

  const auto fade = image->Host().Add<TweenAlpha>();
  RunFor(0.55);
  EXPECT_FLOAT_EQ(image->Colour().a, 0);
  fade->SetEnabled(false);
  const auto move = image->Host().Add<TweenPosition>();
  move->Init({0, 0, 0}, {100, 0, 0}, 0.1f);
  move->SetEnabled(false);
  move->SetEnabled(true);
  RunFor(0.1);
  EXPECT_NEAR(image->Host().Transform().LocalPosition().x, 100, 1);
  RunFor(0.1);
  EXPECT_NEAR(image->Host().Transform().LocalPosition().x, 0, 17);
}

Routine WaitTwice(bool& isOver) {
  co_await KvWait(0);
  co_await KvWait(0.5f);
  isOver = true;
}

TEST_F(MotionTest, WaitsInRealTime) {
  Time::SetScale(0);
  bool isOver = false;
  canvas->Get<Canvas>()->Run(WaitTwice(isOver));
  RunFor(0.45);
  EXPECT_FALSE(isOver);
  RunFor(0.1);
  EXPECT_TRUE(isOver);
}

}  // namespace
}  // namespace Tamsel

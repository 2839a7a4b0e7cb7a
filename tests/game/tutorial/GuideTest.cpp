#include <set>

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "game/tutorial/GuideManager.h"
#include "game/tutorial/KvGuideManager.h"
#include "game/tutorial/LiftedOut.h"
#include "tests/game/tutorial/TutorialTest.h"

namespace Game {
namespace {

using engine::Play;

class GuideTest : public TutorialTest {
 protected:
  void SetUp() override {
    OpenScene();
    guide = KvGuideManager::Create();
    ASSERT_TRUE(guide);
  }
  // Whether this part of the overlay is there.
  bool IsShown(const std::string& part) { return guide->Host().FindNamed(part)->ActiveInHierarchy(); }

  Ref<KvGuideManager> guide;
};

TEST_F(GuideTest, TheHandStandsWhereItIsToldAndGoes) {
  EXPECT_EQ(guide->Host().Parent()->Name(), "Interface");
  EXPECT_FALSE(IsShown("Hand click"));
  guide->ShowHandClick({1, 2, 0});
  EXPECT_TRUE(IsShown("Hand click"));
  EXPECT_NEAR(guide->HandClick()->Transform().Position().y, 2, 0.001f);
  guide->Stop();
  EXPECT_FALSE(IsShown("Hand click"));
  EXPECT_TRUE(guide) << "the overlay stays";
}

// At the lower edge of the screen there is no room for it below a button, at the right one none beside it.
TEST_F(GuideTest, AllOfTheHandIsSeen) {
  UseUsualScreen();
  const Ref<SceneObject> button = SceneObject::Create("Button", Find("Interface"));
  UiRect& rect = *button->Add<UiRect>();
  rect.SetExtraSize({100, 100});
  for (const Vector2& offset : {Vector2(0, 0), Vector2(0, -320), Vector2(620, 0), Vector2(620, -320)}) {
    rect.SetOffset({offset, 0});
    Frames(1);
    guide->ShowHandClick(*button);
    const Vector3 side = guide->HandClick()->Transform().LocalScale();
    const Vector2 fingertip = Play::PointOf(*guide->HandClick());
    EXPECT_LT(glm::distance(fingertip, Play::PointOf(*button)), 50);
    EXPECT_GE(fingertip.y - 110 * side.y, 0);
    EXPECT_LE(fingertip.x + 85 * side.x, Screen::Width());
  }
}

// Under a veil a button would look as if it could not be pressed.
TEST_F(GuideTest, WhatTheHandPointsAtKeepsItsColours) {
  UseUsualScreen();
  const Ref<SceneObject> button = SceneObject::Create("Button", Find("Interface"));
  button->Add<UiRect>()->SetExtraSize({100, 100});
  Frames(1);
  const Vector2 besideFingertip = Play::PointOf(*button) + Vector2(-25, 10);
  const auto colour = [&] {
    return Play::Picture()->Pixel(static_cast<int>(besideFingertip.x), static_cast<int>(besideFingertip.y));
  };
  const Colour before = colour();
  guide->ShowHandClick(*button);
  RunFor(0.5);
  EXPECT_EQ(colour(), before);
}

// Also while a story has lifted the first one out of the list.
TEST_F(GuideTest, TheNextButtonOfAListIsSeen) {
  UseUsualScreen();
  const auto list = Template::FromJson(R"({"name": "List", "rect": {}, "children": [
    {"name": "First", "rect": {}, "components": [{"Image": {}}, {"MivoUINormalButton": {}}]},
    {"name": "Next", "rect": {"offset": [0, -110, 0]}, "components": [{"Image": {}}, {"MivoUINormalButton": {}}]}
    ]})",
                                       "list");
  Instantiate(list)->SetParent(Find("Interface"), Keep::Local);
  const Ref<SceneObject> first = Find("First"), next = Find("Next");
  for (const bool isLifted : {false, true}) {
    if (isLifted) LiftedOut::Lift(*first, Find("Interface"));
    Frames(1);
    guide->ShowHandClick(*first);
    const Vector2 middle(next->Transform().ToLocal(guide->HandClick()->Transform().ToWorld({48, -55, 0})));
    EXPECT_FALSE(UiRect::Of(*next)->Area().Contains(middle)) << isLifted;
  }
}

TEST_F(GuideTest, TheCircleBlinksAndGoesByItself) {
  guide->ShowTip({0, 0, 0}, GuideArrowType::Up);
  EXPECT_TRUE(IsShown("Arrow"));
  EXPECT_FALSE(IsShown("Circle"));
  RunFor(0.3);
  EXPECT_TRUE(IsShown("Circle"));
  const float height = Find("Arrow")->Transform().LocalPosition().y;
  EXPECT_GE(height, 80);
  EXPECT_LE(height, 140);
  RunFor(3.8);
  EXPECT_TRUE(IsShown("Arrow"));
  RunFor(0.2);
  EXPECT_FALSE(IsShown("Arrow"));
  EXPECT_FALSE(IsShown("Circle"));

  guide->ShowTip(0);
  RunFor(20);
  EXPECT_TRUE(IsShown("Arrow"));
  guide->HideTip();
  EXPECT_FALSE(IsShown("Arrow"));
}

TEST_F(GuideTest, FingersSlideThreeTimesOrWithoutEnd) {
  guide->ShowFinger({0, 0, 0}, {5.2f, 0, 0}, false);
  RunFor(4.4);
  EXPECT_TRUE(IsShown("Finger"));
  RunFor(0.4);
  EXPECT_FALSE(IsShown("Finger"));
  guide->ShowFinger({0, 0, 0}, {5.2f, 0, 0}, true);
  RunFor(10);
  EXPECT_TRUE(IsShown("Finger"));
  guide->StartOnceFingerTip({0, 0, 0}, {1, 0, 0});
  RunFor(0.9);
  EXPECT_NEAR(Find("Finger")->Transform().Position().x, 1, 0.001f);
  RunFor(0.2);
  EXPECT_FALSE(IsShown("Finger"));

  guide->PlayDrag({0, 0, 0}, {1, 0, 0}, false);
  RunFor(7);
  EXPECT_TRUE(IsShown("Drag"));
  RunFor(1.5);
  EXPECT_FALSE(IsShown("Drag"));
}

// It taps what it takes and where it puts it, and nothing between.
TEST_F(GuideTest, ADraggingHandSendsOutRingsAtBothEndsOnly) {
  const Vector3 start(0), end(1, 0, 0);
  guide->PlayDrag(start, end, true);
  const auto drag = Find("Drag");
  const auto hand = drag->Child("Hand")->Get<Image>();
  Frames(10);
  const auto still = hand->Sprite();
  std::set<float> taps;
  for (int i = 0; i < 150; ++i) {
    Frames(1);
    if (hand->Sprite() != still) taps.insert(drag->Transform().Position().x);
  }
  ASSERT_EQ(taps.size(), 2u);
  EXPECT_NEAR(*taps.begin(), start.x, 0.01f);
  EXPECT_NEAR(*taps.rbegin(), end.x, 0.01f);
}

TEST_F(GuideTest, OnlyTheFramedPlaceCanBeTouched) {
  UseUsualScreen();
  Frames(1);
  const Ref<SceneObject> canvas = Find("Interface");
  guide->ShowTouch(canvas->Transform().ToWorld({200, 100, 0}), {120, 80});
  Frames(1);
  const Vector2 middle(683 + 200, 384 + 100);
  for (const Vector2& inside : {Vector2(0, 0), Vector2(58, 38), Vector2(-58, -38)}) {
    EXPECT_FALSE(Pointers::IsOver(middle + inside));
  }
  for (const Vector2& outside :
       {Vector2(62, 0), Vector2(-62, 0), Vector2(0, 42), Vector2(0, -42), Vector2(-800, -400)}) {
    EXPECT_TRUE(Pointers::IsOver(middle + outside)) << outside.x << ", " << outside.y;
  }
  guide->HideTouch();
  EXPECT_FALSE(Pointers::IsOver({30, 30}));
}

// ---- The simple guide

TEST_F(GuideTest, WhoTapsAboutIsLeftAlone) {
  const Ref<SceneObject> canvas = Find("Interface");
  const auto simple = Template::FromJson(R"({"name": "Simple", "rect": {}, "components": [
    {"GuideManager": {"mask": "Mask", "guidePanel": "Panel"}}], "children": [
    {"name": "Mask", "rect": {}, "components": [{"Image": {}}]}, {"name": "Panel", "rect": {}}]})",
                                         "simple");
  const Ref<SceneObject> object = Instantiate(simple);
  object->SetParent(canvas);
  const auto manager = object->Get<GuideManager>();
  const Ref<SceneObject> target = SceneObject::Create("Target", canvas);
  manager->SetGuideEnable(true);
  manager->ShowGuide(target, false);
  manager->ShowGuide(target, true);
  EXPECT_EQ(target->Parent()->Name(), "Panel");
  for (int i = 0; i < 9; ++i) TapMask();
  EXPECT_EQ(target->Parent()->Name(), "Panel");
  EXPECT_EQ(GuideData::CurGuide(), 0);
  TapMask();
  EXPECT_EQ(target->Parent(), canvas);
  EXPECT_EQ(GuideData::CurGuide(), 100);
  EXPECT_TRUE(MivoRoot::GetInstance<MivoGlobalRecordModel>()->FirstTimeFlowOver());
  EXPECT_FALSE(object->Child("Mask")->Active());
}

}  // namespace
}  // namespace Game

// Where panels stand, and how they hear gestures and the back key.
#include "scenes-ui/BackButtonService.h"
#include "studio/screens/MivoFingerGestureController.h"
#include "studio/screens/TouchLock.h"
#include "studio/widgets/BackButtonListenHelper.h"
#include "studio/widgets/MivoUIAnchor.h"
#include "studio/widgets/SafeAreaFitter.h"
#include "tests/studio/WidgetTest.h"

namespace Tamsel {
namespace {

// Notes where the panel begins that it stands in, whenever there is a reason to look.
class Ruler : public Component {
 public:
  std::vector<float> edges;
  void OnStarted() override { edges.push_back(UiRect::Of(*Host().Parent())->AnchorLow().x); }
  void OnResized() override { OnStarted(); }
};

class PanelsTest : public WidgetTest {
 protected:
  PanelsTest() { [[maybe_unused]] static const bool isKnown = (Types::Add<Ruler>("Ruler"), true); }

  Ref<SceneObject> ShowPanel(const std::string& fitter) {
    const auto panel = Instantiate(Template::FromJson(R"({
      "name": "Panel", "rect": {"anchorLow": [0.1, 0.1], "anchorHigh": [0.9, 0.9], "extraSize": [0, 0]},
      "components": [{"SafeAreaFitter": )" + fitter + R"(}],
      "children": [{"name": "Background", "rect": {"anchorLow": [0, 0], "anchorHigh": [1, 1], "extraSize": [0, 0]},
                    "components": [{"SafeAreaChildAntiFitter": {}}, {"Ruler": {}}]}]})",
                                                      "panel"));
    panel->SetParent(canvas, Keep::Local);
    Frames(1);
    return panel;
  }
  static void ExpectAnchors(const SceneObject& object, Vector2 low, Vector2 high) {
    const UiRect& rect = *UiRect::Of(object);
    for (int axis = 0; axis < 2; ++axis) {
      EXPECT_NEAR(rect.AnchorLow()[axis], low[axis], 1e-4f) << object.Name() << " low " << axis;
      EXPECT_NEAR(rect.AnchorHigh()[axis], high[axis], 1e-4f) << object.Name() << " high " << axis;
    }
  }
};

TEST_F(PanelsTest, KeepsClearOfNotchesOnTheChosenEdges) {
  Screen::Simulate(1000, 2000, Rect{0, 0, 1000, 2000});
  EXPECT_FALSE(SafeAreaBinding::IsSafeAreaInserts());
  Screen::Simulate(1000, 2000, Rect{0, 60, 1000, 1880});
  EXPECT_TRUE(SafeAreaBinding::IsSafeAreaInserts());

  const auto all = ShowPanel("{}");
  ExpectAnchors(*all, {0, 0.03f}, {1, 0.97f});
  // The background covers the whole screen all the same.
  ExpectAnchors(*all->Child("Background"), {0, -0.03f / 0.94f}, {1, 0.03f / 0.94f + 1});
  const auto top = ShowPanel(R"({"fitMode": ["Top"]})");
  ExpectAnchors(*top, {0.1f, 0.1f}, {0.9f, 0.97f});

  const auto living = ShowPanel(R"({"refreshMode": "OnUpdateContinuously"})");
  Screen::Simulate(2000, 1000, Rect{100, 0, 1900, 1000});
  Frames(1);
  ExpectAnchors(*all, {0, 0.03f}, {1, 0.97f});
  ExpectAnchors(*living, {0.05f, 0}, {1, 1});
  ExpectAnchors(*living->Child("Background"), {-0.05f / 0.95f, 0}, {1, 1});
}

TEST_F(PanelsTest, WhatStandsInAPanelMeasuresItClearOfTheNotch) {
  Screen::Simulate(2000, 1000, Rect{100, 0, 1900, 1000});
  Frames(1);
  const auto panel = ShowPanel(R"({"refreshMode": "OnUpdateContinuously"})");
  Screen::Simulate(2000, 1000, Rect{0, 0, 1900, 1000});
  Frames(1);
  EXPECT_THAT(panel->Child("Background")->Get<Ruler>()->edges, testing::ElementsAre(0.05f, 0));
}

TEST_F(PanelsTest, HangsOnOneOfNinePoints) {
  const auto anchor = Add<MivoUIAnchor>();
  Frames(1);
  ExpectAnchors(anchor->Host(), {0.5f, 0.5f}, {0.5f, 0.5f});
  anchor->SetUIAnchorPos(MivoUIAnchor::AnchorPos::BottomRight);
  Frames(2);
  ExpectAnchors(anchor->Host(), {1, 0}, {1, 0});
  EXPECT_EQ(UiRect::Of(anchor->Host())->ExtraSize(), Vector2(0));
  EXPECT_EQ(anchor->Host().Name(), "Anchor_BottomRight");
  anchor->anchorPos = MivoUIAnchor::AnchorPos::Top;
  Frames(1);
  ExpectAnchors(anchor->Host(), {0.5f, 1}, {0.5f, 1});
}

// ---- Gestures

TEST_F(PanelsTest, GesturesReachTheSceneOnlyWhileItMayBeTouched) {
  int taps = 0, drags = 0, doubleDrags = 0;
  Get<TapGestureSignal>().AddListener(TapGestureSignal::Listener([&](const FingerGesture&) { ++taps; }));
  Get<DragGestureSignal>().AddListener(DragGestureSignal::Listener([&](const DragGesture&) { ++drags; }));
  Get<TwoFingerDragGestureSignal>().AddListener(
      TwoFingerDragGestureSignal::Listener([&](const DragGesture&) { ++doubleDrags; }));
  const auto gestures = controller->Host().Get<MivoFingerGestureController>();
  const auto tapReaches = [&] {
    taps = 0;
    Play::Tap({300, 300});
    return taps == 1;
  };
  EXPECT_TRUE(tapReaches());
  popups->open.push_back(nullptr);
  EXPECT_FALSE(tapReaches());
  {
    const TouchLock lock;
    gestures->ForceEnable = true;
    EXPECT_TRUE(tapReaches());
    gestures->ForceEnable = false;
    popups->open.clear();
    EXPECT_FALSE(tapReaches());
  }
  EXPECT_TRUE(tapReaches());
  Get<EnableFingerGestureSignal>().Dispatch(false);
  EXPECT_FALSE(tapReaches());
  Get<EnableFingerGestureSignal>().Dispatch(true);

  const auto place = [](float y, TouchPhase phase) {
    Input::Simulate({{0, {300, y}, phase}, {1, {400, y}, phase}});
    FrameLoop::Step();
  };
  place(300, TouchPhase::Began);
  for (int i = 1; i < 20; ++i) place(300 + 10.0f * static_cast<float>(i), TouchPhase::Moved);
  place(500, TouchPhase::Ended);
  EXPECT_GT(doubleDrags, 0);
  EXPECT_EQ(drags, 0);
}

// ---- The back key

class Alert : public Component, public IBackButtonOwner {
 public:
  bool isShowed = true, isHeld = true;
  int closed = 0;
  bool IsShowed() const override { return isShowed; }
  bool IsBackButtonHeld() const override { return isHeld; }
  void TriggerCloseButton() override { ++closed; }
};

TEST_F(PanelsTest, TheBackKeyClosesThePanel) {
  using Point = BackButtonListenHelper::ListenStartPoint;
  for (const Point point : {Point::OnRegister, Point::OnStart, Point::AfterStart}) {
    SCOPED_TRACE(EnumName(point));
    const auto object = Instantiate(Template::FromJson(
        R"({"name": "Alert", "components": [{"BackButtonListenHelper": {"listenStartPoint": ")" +
            EnumName(point) + R"("}}]})",
        "alert"));
    const auto alert = object->Add<Alert>();
    Frames(3);
    object->Get<BackButtonListenHelper>()->RegisterListener(point);
    Play::PressKey(Key::Escape);
    EXPECT_EQ(alert->closed, 1);
    // It holds the key even while it is hidden.
    alert->isShowed = false;
    EXPECT_TRUE(object->Get<BackButtonListenHelper>()->HandleBackButtonPress());
    EXPECT_EQ(alert->closed, 1);
    alert->isHeld = false;
    EXPECT_FALSE(object->Get<BackButtonListenHelper>()->HandleBackButtonPress());
    Destroy(object);
    Frames(1);
    Play::PressKey(Key::Escape);
  }
}

}  // namespace
}  // namespace Tamsel

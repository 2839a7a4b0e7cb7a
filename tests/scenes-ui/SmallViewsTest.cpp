#include "scenes-ui/SmallViews.h"

#include "data/GameDB.h"
#include "data/SettingsStateModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "kernel/LifeSignals.h"
#include "kernel/ModelSignals.h"
#include "scenes-ui/SettingsViews.h"
#include "tests/scenes-ui/ScenesUiTest.h"
#include "tests/support/SignalNotes.h"

namespace Orvane {
namespace {

constexpr SoundLayer kMain = SoundLayer::Main, kMusic = SoundLayer::Music;

class SmallViewsTest : public ScenesUiTest {
 protected:
  SmallViewsTest() {
    for (const char* file : {"Sounds/click.wav", "Sounds/own.wav"}) WriteResource(file, SilentWav(0.1));
    WriteResource("rose.template.json", R"({ "name": "Rose" })");
    WriteResource("SoundMapping.settings.json", R"({ "GeneralButtonClick": ["click"] })");
    Start();
    Binder& binder = Context::First()->Binder();
    binder.Bind<IGameDB>().ToValue(std::make_shared<GameDB>());  // without a file: nothing is kept
    BindShared<SettingsStateModel, SyncStatesSignal, RequestOpenSettingsSignal>(binder);
  }

  static Ref<SceneObject> Make(const std::string& json) {
    return Instantiate(Template::FromJson(json, "test"));
  }
  // A click is heard on that layer, and dies away.
  bool IsHeard(SoundLayer layer) {
    const bool isHeard = Get<SoundManager>().IsClipPlaying("Sounds/click", layer);
    RunFor(0.2);
    return isHeard;
  }
  static void Click(const Ref<SceneObject>& object) { object->Get<Button>()->Clicked().Raise(); }
};

TEST_F(SmallViewsTest, SettingsButtonsShowWhatTheySwitch) {
  struct {
    const char *view, *off, *on;
    SoundLayer layer;
    bool clicksWhenOff;
  } const kButtons[] = {{"SoundToggleButtonView", "SOUND OFF", "SOUND ON", kMain, false},
                        {"MusicToggleButtonView", "MUSIC OFF", "MUSIC ON", kMusic, false},
                        {"VibrationToggleButtonView", "VIBRATE OFF", "VIBRATE ON", kMain, true}};
  for (const auto& [view, off, on, layer, clicksWhenOff] : kButtons) {
    SCOPED_TRACE(view);
    const auto button = Make(R"({ "name": "Setting", "components": [ { "Label": {} },
        { "Button": { "clicked": [ { "target": ".", "call": "OnClick" } ] } },
        { ")" + std::string(view) +
                             R"(": { "label": ".", "OnIcon": "On", "OffIcon": "Off" } } ],
        "children": [ { "name": "On", "components": [ { "Image": {} } ] },
                      { "name": "Off", "components": [ { "Image": {} } ] } ] })");
    const auto expect = [&](const std::string& text, bool isOn) {
      EXPECT_EQ(button->Get<Label>()->Text(), text);
      EXPECT_EQ(button->Child("On")->Get<Image>()->Enabled(), isOn);
      EXPECT_EQ(button->Child("Off")->Get<Image>()->Enabled(), !isOn);
    };
    expect(on, true);
    Click(button);
    expect(off, false);
    EXPECT_EQ(IsHeard(layer), clicksWhenOff);
    Click(button);
    expect(on, true);
    EXPECT_TRUE(IsHeard(layer));
  }
  const auto opened = NoteCalls(Get<RequestOpenSettingsSignal>());
  Click(Make(R"({ "name": "Open", "components": [ { "OpenSettingsButtonView": {} },
      { "Button": { "clicked": [ { "target": ".", "call": "OnClick" } ] } } ] })"));
  EXPECT_EQ(*opened, 1);
}

TEST_F(SmallViewsTest, ButtonsClickAloud) {
  const auto usual =
      Make(R"({ "name": "Usual", "components": [ { "Button": {} }, { "ButtonClickSound": {} } ] })");
  const auto own = Make(R"({ "name": "Own", "components":
      [ { "Button": {} }, { "ButtonClickBasicSound": { "sound": "own" } } ] })");
  Frames(1);
  Click(own);
  Destroy(own);
  Frames(1);
  EXPECT_TRUE(Get<SoundManager>().IsClipPlaying("Sounds/own", kMain));
  EXPECT_FALSE(IsHeard(kMain));
  Click(usual);
  EXPECT_TRUE(IsHeard(kMain));
}

TEST_F(SmallViewsTest, ASwipeIsToldOnce) {
  for (const RuntimePlatform platform : {RuntimePlatform::Android, RuntimePlatform::Other}) {
    Application::Simulate(Application::Simulated{.platform = platform});
    const auto gestures = SceneObject::Create("Gestures")->Add<GestureController>();
    gestures->dragThreshold = 20;
    int swipes = 0;
    gestures->OnSwipeEvent.Add([&] { ++swipes; });
    Frames(1);
    Play::Tap(Vector2(100, 100));
    EXPECT_EQ(swipes, 0);
    Play::Drag({100, 100}, {300, 100});
    EXPECT_EQ(swipes, 1);
    Play::Drag({100, 100}, {100, 300});
    EXPECT_EQ(swipes, 2);
    // A second finger elsewhere does not make a swipe of the first one's tap.
    Play::Press({100, 100});
    Play::Press({600, 100}, 1);
    Play::Release({100, 100});
    Play::Release({600, 100}, 1);
    EXPECT_EQ(swipes, 2);
    if (platform == RuntimePlatform::Android) {
      Play::Press({5, 100});
      RunFor(1);
      Play::Press({100, 100}, 1);
      Play::Release({300, 100}, 1);
      EXPECT_EQ(swipes, 3) << "beside a hand that holds the phone";
      Play::Release({5, 100});
    }
    Destroy(gestures->Host());
  }
}

TEST_F(SmallViewsTest, TheRingEmptiesAndFills) {
  const auto ring = Make(R"({ "name": "Ring", "components":
      [ { "Image": { "fillKind": "Radial" } }, { "CircularProgressBar": { "progressBarFront": "." } } ] })")
                        ->Get<Image>();
  const bool wasClockwise = ring->Clockwise();
  WaitFor([&] { return ring->Clockwise() != wasClockwise; }, 10);
  EXPECT_EQ(ring->Fill(), 0);
  WaitFor([&] { return ring->Clockwise() == wasClockwise; }, 10);
  EXPECT_EQ(ring->Fill(), 1);
}

TEST_F(SmallViewsTest, RosesFallUntilTheyAreHidden) {
  const auto roses =
      Make(R"({ "name": "Roses", "components": [ { "ShowDropRoseView": { "roseTemplate": "rose" } } ] })");
  const auto view = roses->Get<ShowDropRoseView>();
  view->ShowRoseEffectEvent();
  view->ShowRoseEffectEvent();
  RunFor(5);
  const int fallen = roses->ChildCount();
  EXPECT_GE(fallen, 10);
  EXPECT_LE(fallen, 51) << "one at a time";
  view->HideRoseEffect();
  RunFor(3);
  EXPECT_EQ(roses->ChildCount(), fallen);
  for (const auto& rose : roses->Children()) {
    const Vector3 place = rose->Transform().LocalPosition();
    EXPECT_NEAR(place.y, 0, 0.01);
    EXPECT_TRUE(place.z >= -6 && place.z <= -4) << place.z;
  }
}

}  // namespace
}  // namespace Orvane

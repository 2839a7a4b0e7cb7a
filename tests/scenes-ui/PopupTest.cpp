#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/ObjectPool.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Takes its time to close.
class SlowView : public AppModalView {
 public:
  void OnClose() override {}
};

// Notes what happens to its popup.
class Witness : public BaseModalView, public IModalDataReceiver<std::string> {
 public:
  void SetData(std::string data) override {
    trace.push_back("data " + data);
    if (data == "broken") throw std::runtime_error("no such score");
  }
  void OnCreated() override {
    BaseModalView::OnCreated();
    Host().Get<AppModalView>()->OpenEvent().Add([] { trace.push_back("opening"); });
  }
  void OnDestroyed() override {
    trace.push_back("destroyed");
    BaseModalView::OnDestroyed();
  }
};

class PopupTest : public ScenesUiTest {
 protected:
  PopupTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (Types::Add<SlowView, AppModalView>("Orvane.SlowView"),
         Types::Add<Witness, BaseModalView>("Orvane.Witness"), true);
    // Each has its close button in a place of its own.
    for (int i = 0; i < 3; ++i) WritePopup("ABC"[i], "BaseModalView", i * 200 - 200);
    WritePopup('W', "Witness", 0);
    WriteResource("Slow.template.json", R"({ "name": "Slow", "components": [ { "SlowView": {} } ] })");
    WriteResource("NoPopup.template.json", R"({ "name": "NoPopup" })");
    Start();
  }

  void WritePopup(char name, const std::string& view, int x) {
    WriteResource(std::string(1, name) + ".template.json", R"({ "name": ")" + std::string(1, name) + R"(",
                       "components": [ { ")" + view + R"(": {} } ],
                       "rect": { "anchorLow": [0, 0], "anchorHigh": [1, 1], "extraSize": [0, 0] },
                       "children": [ { "name": "Close", "rect": { "offset": [)" +
                                                               std::to_string(x) +
                                                               R"(, 0, 0] }, "components": [ { "Image": {} },
                         { "Button": { "clicked": [ { "target": ".", "call": "CloseModalView" } ] } } ] } ] })");
  }

  std::shared_ptr<AppModalHandle> Show(const std::string& path, bool isOverriding = true,
                                       bool isStacking = false) {
    const auto handle = std::make_shared<AppModalHandle>(path);
    Popups()->Add(handle, isOverriding, isStacking);
    return handle;
  }
  bool IsMaskShown() { return PopupCanvas()->Child("Mask")->Active(); }
  std::vector<std::string> Visible() {
    std::vector<std::string> names;
    for (int i = 1; i < PopupCanvas()->ChildCount(); ++i) {
      const auto popup = PopupCanvas()->Child(i);
      if (popup->Active()) names.push_back(popup->Name().substr(0, 1));
    }
    return names;
  }
  void ExpectNothingLeft() {
    Frames(1);
    EXPECT_FALSE(IsMaskShown());
    EXPECT_EQ(PopupCanvas()->ChildCount(), 1) << "only the mask";
    EXPECT_FALSE(Popups()->IsModalPresent());
    EXPECT_EQ(Popups()->ModalName(), "");
  }
};

TEST_F(PopupTest, LivesFromAddToDestruction) {
  const auto handle = std::make_shared<AppModalHandleOf<std::string>>("W", "12 points");
  Get<ModalOpenedSignal>().AddListener([](const std::string& name) { trace.push_back("opened " + name); });
  Get<ModalClosedSignal>().AddListener([](const std::string& name) { trace.push_back("closed " + name); });
  handle->OpenHandlerEvent().Add([] { trace.push_back("handle opens"); });
  handle->CloseHandlerEvent().Add([] { trace.push_back("handle closes"); });
  handle->CloseCompleteEvent().Add([](const auto&) { trace.push_back("handle closed"); });

  Popups()->Add(handle, true, false);
  EXPECT_TRUE(IsMaskShown());
  EXPECT_EQ(Popups()->ModalName(), "W");
  Frames(2);
  handle->Close();
  EXPECT_THAT(trace, ElementsAre("data 12 points", "handle opens", "opening", "opened W(Clone)",
                                 "closed W(Clone)", "handle closes", "handle closed"));
  trace.clear();
  ExpectNothingLeft();
  EXPECT_THAT(trace, ElementsAre("destroyed"));

  // The same handle serves again.
  Popups()->Add(handle, true, false);
  EXPECT_TRUE(handle->AppModalView()->IsOpen());
  handle->Close();
  ExpectNothingLeft();
}

TEST_F(PopupTest, ThreePopupsLeaveNothingBehindWhateverClosesThem) {
  // How the second and the third come: they wait, cover the one before, or leave it visible.
  const std::pair<bool, bool> kWays[] = {{false, false}, {true, false}, {true, true}};
  // Who asks for the back key when no popup wants it.
  class Scene : public Object, public IBackButtonListener {
   public:
    int asked = 0;
    void SubscribeToBackButtonEvent() override {}
    void UnSubscribeFromBackButtonEvent() override {}
    bool HandleBackButtonPress() override { return ++asked > 0; }
  } scene;
  backButton->AddListener(Ref<IBackButtonListener>(scene));

  for (int run = 0; run < 9 * 27; ++run) {
    const auto second = kWays[run % 3], third = kWays[run / 3 % 3];
    SCOPED_TRACE(Format("run {0}", run));
    scene.asked = 0;
    Show("A");
    Show("B", second.first, second.second);
    Show("C", third.first, third.second);
    for (int step = 0, ways = run / 9; step < 3; ++step, ways /= 3) {
      RunFor(0.5);  // whoever taps on does not mean what has just come
      const auto visible = Visible();
      ASSERT_FALSE(visible.empty());
      EXPECT_TRUE(IsMaskShown());
      if (ways % 3 == 0) {
        Play::PressKey(Key::Escape);
      } else {
        // On the popup on top, or on the lowest one that can be seen.
        const std::string name = (ways % 3 == 1 ? visible.back() : visible.front()) + "(Clone)";
        Play::Tap(PopupCanvas()->Child(name)->Child("Close"));
      }
      Frames(1);
    }
    ExpectNothingLeft();
    EXPECT_EQ(scene.asked, 0);
    Play::PressKey(Key::Escape);
    EXPECT_EQ(scene.asked, 1) << "no popup takes the key any more";
    if (HasFailure()) return;
  }
}

TEST_F(PopupTest, ReturnsInTheOrderOfCovering) {
  Show("A", false, false);
  Show("B", false, false);
  EXPECT_THAT(Visible(), ElementsAre("A")) << "the second waits";
  Show("C", true, false);
  EXPECT_THAT(Visible(), ElementsAre("C"));
  Play::PressKey(Key::Escape);
  EXPECT_THAT(Visible(), ElementsAre("A")) << "covered ones come before those that wait";
  Play::PressKey(Key::Escape);
  EXPECT_THAT(Visible(), ElementsAre("B"));
  EXPECT_TRUE(IsMaskShown());
  Show("C", true, true);
  EXPECT_THAT(Visible(), ElementsAre("B", "C"));
}

TEST_F(PopupTest, WhatCannotOpenReportsItsCloseOnce) {
  Show("A");
  int closes = 0;
  for (const char* path : {"missing", "NoPopup", "missing", "B"}) {
    Show(path, false, false)->CloseCompleteEvent().Add([&](const auto&) { ++closes; });
  }
  Play::PressKey(Key::Escape);
  EXPECT_EQ(closes, 3);
  EXPECT_THAT(Visible(), ElementsAre("B")) << "the first that can open";
  EXPECT_EQ(Logged("the template missing of a popup was not found"), 2);
  EXPECT_EQ(Logged("Open NoPopup(Clone) does not contain AppModalBase component"), 1);
  Popups()->Add(std::make_shared<AppModalHandle>(), true, false);
  EXPECT_THAT(Visible(), ElementsAre("B")) << "it has come back";
  Play::PressKey(Key::Escape);
  ExpectNothingLeft();
}

TEST_F(PopupTest, OneThatIsAddedDuringACloseTakesItsPlace) {
  for (const bool isCovered : {false, true}) {
    if (isCovered) Show("A");
    const auto slow = Show("Slow");
    slow->Close();
    EXPECT_TRUE(slow->AppModalView()) << "still closing";
    Show("B");
    EXPECT_FALSE(slow->AppModalView());
    EXPECT_THAT(Visible(), ElementsAre("B"));
    EXPECT_TRUE(IsMaskShown());
    Play::PressKey(Key::Escape);
    if (isCovered) {
      EXPECT_THAT(Visible(), ElementsAre("A"));
      Play::PressKey(Key::Escape);
    }
    ExpectNothingLeft();
  }
}

TEST_F(PopupTest, TheMaskClosesOnlyWhoWantsIt) {
  RunFor(2);  // whoever taps about, as the test before may have done, means nothing that has just come
  const auto handle = std::make_shared<AppModalHandle>("A", IModalMaskType::CloseOnOutSideTap);
  Popups()->Add(handle, true, false);
  const auto masked = Show("B");
  Play::Tap({900, 100});
  EXPECT_TRUE(masked->AppModalView());
  masked->Close();
  Play::Tap({900, 100});
  ExpectNothingLeft();

  Popups()->Add(std::make_shared<AppModalHandle>("A", IModalMaskType::NonMasked), true, false);
  EXPECT_FALSE(IsMaskShown());
  Show("B");
  EXPECT_TRUE(IsMaskShown()) << "the covered one no longer keeps fingers from the scene";
  Play::PressKey(Key::Escape);
  EXPECT_THAT(Visible(), ElementsAre("A"));
  EXPECT_FALSE(IsMaskShown());
}

TEST_F(PopupTest, CloseAllForgetsTheCoveredOnes) {
  Show("A");
  Show("B");
  Show("C", false, false);
  Popups()->CloseAllModals();
  Frames(1);
  EXPECT_FALSE(IsMaskShown());
  EXPECT_FALSE(Popups()->IsModalPresent());
  EXPECT_THAT(Visible(), IsEmpty());
  EXPECT_EQ(PopupCanvas()->ChildCount(), 2) << "the covered one stays hidden";
}

TEST_F(PopupTest, SurvivesFaultsOfItsPopups) {
  ExpectExceptions();
  Popups()->Add(std::make_shared<AppModalHandleOf<std::string>>("W", "broken"), true, false);
  EXPECT_THAT(Visible(), ElementsAre("W")) << "without its data, but it can be closed";
  Play::PressKey(Key::Escape);
  ExpectNothingLeft();

  // Somebody destroys an open popup, and adds one twice.
  const auto handle = Show("A");
  Popups()->Add(handle, true, false);
  Destroy(handle->AppModalView()->Host());
  Frames(1);
  ExpectNothingLeft();
}

TEST_F(PopupTest, ShowsObjectsOfTheSceneAndOfThePool) {
  const auto home = SceneObject::Create("Home");
  const auto panel = Instantiate(Resources::Load<Template>("A"));
  panel->SetParent(home);
  const auto existing = std::make_shared<AppModalHandle>(panel);
  Popups()->Add(existing, true, false);
  EXPECT_EQ(panel->Parent(), PopupCanvas());
  Play::PressKey(Key::Escape);
  EXPECT_EQ(panel->Parent(), home);
  EXPECT_FALSE(panel->Active());

  const auto pool = application->GetComponent<ObjectPool>();
  pool->AddToPool("B", 1);
  const auto pooled = Show("B");
  const auto popup = Ref<SceneObject>(pooled->AppModalView()->Host());
  EXPECT_EQ(popup->Parent(), PopupCanvas());
  pooled->Close();
  Frames(1);
  EXPECT_EQ(popup->Parent(), Ref<SceneObject>(application->Host()));
  EXPECT_EQ(pool->Allocate("B"), popup);
}

}  // namespace
}  // namespace Orvane

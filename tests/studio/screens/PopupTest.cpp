#include "studio/screens/MivoGenericPopupBase.h"

#include "engine/scene/Time.h"
#include "scenes-ui/AppModalView.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/screens/TouchLock.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr char kPopup[] = R"({
  "name": "Popup",
  "components": [{"MivoGenericPopupBase": {"scaleParent": "Content", "popupKey": "Prize"}}, {"AppModalView": {}}],
  "children": [{"name": "Content"}]
})";
constexpr char kAlert[] = R"({
  "name": "Alert",
  "components": [{"PermissionPopupControl": {"scaleParent": "Content", "popupKey": "Alert", "defaultButton": "Content"}},
                 {"AppModalView": {}}],
  "children": [{"name": "Content", "components": [{"MivoUINormalButton": {"buttonId": {"second": "ShowAlertViewOne"}}}]}]
})";

class CountingPopup : public MivoGenericPopupBase {
 public:
  int clicks = 0;

 protected:
  void OnButtonClickWithButtonId(MivoUIButtonID id) override {
    ++clicks;
    MivoGenericPopupBase::OnButtonClickWithButtonId(id);
  }
};

class PopupTest : public StudioTest {
 protected:
  PopupTest() {
    StartController();
    Get<MivoPopupShowSignal>().AddListener(
        MivoPopupShowSignal::Listener([](const std::string& key) { trace.push_back(key + " shown"); }));
    Get<MivoPopupClosedSignal>().AddListener(
        MivoPopupClosedSignal::Listener([](const std::string& key) { trace.push_back(key + " closed"); }));
  }

  Ref<MivoGenericPopupBase> Open(const char* json = kPopup) {
    const auto object = Instantiate(Template::FromJson(json, "popup"));
    object->Get<AppModalView>()->Open();
    const auto popup = object->Get<MivoGenericPopupBase>();
    popup->onClose = [] { trace.push_back("over"); };
    Frames(1);
    return popup;
  }
  static float Size(const Ref<MivoGenericPopupBase>& popup) {
    return popup->Host().Child("Content")->Transform().LocalScale().x;
  }
  void Click(MivoUIButtonID id) {
    const auto button = SceneObject::Create("button")->Add<MivoUINormalButton>();
    button->SetButtonID(id);
    Get<MivoUIButtonClickSignal>().Dispatch(button);
  }
};

TEST_F(PopupTest, GrowsAndClosesWhileTheGameIsPaused) {
  Time::SetScale(0);
  const auto popup = Open();
  EXPECT_LT(Size(popup), 0.1f);
  RunFor(0.6);
  EXPECT_FLOAT_EQ(Size(popup), 1);
  popup->CloseBtnClick();
  RunFor(0.3);
  EXPECT_THAT(trace, ElementsAre("Prize shown"));
  RunFor(0.3);
  EXPECT_THAT(trace, ElementsAre("Prize shown", "Prize closed", "over"));
  EXPECT_FALSE(popup->Host().Get<AppModalView>()->IsOpen());
}

TEST_F(PopupTest, ClosesOnceHoweverOftenItIsAsked) {
  const auto popup = Open();
  trace.clear();
  Click(MivoUIButtonID::Common_Ok);
  RunFor(0.6);
  EXPECT_THAT(trace, IsEmpty()) << "not every button closes it";
  Click(MivoUIButtonID::Popup_Close);
  popup->HandleBackButtonPress();
  Get<MivoRemovePopupSignal>().Dispatch();
  RunFor(0.3);
  popup->HandleBackButtonPress();
  RunFor(1);
  EXPECT_THAT(trace, ElementsAre("Prize closed", "over"));
}

TEST_F(PopupTest, AHastyTapDoesNothingOnceItCloses) {
  const auto popup = SceneObject::Create("popup")->Add<CountingPopup>();
  Frames(1);
  Click(MivoUIButtonID::Common_Ok);
  Click(MivoUIButtonID::Popup_Close);
  Click(MivoUIButtonID::Common_Ok);
  EXPECT_EQ(popup->clicks, 2);
}

// Some have ears of their own, and lead to other places.
TEST_F(PopupTest, ButtonsOfAPopupThatClosesFeelNoTaps) {
  const auto popup = Open();
  const auto button = SceneObject::Create("button", popup->Host())->Add<MivoUINormalButton>();
  int clicks = 0;
  button->OnClickEvent().Add([&](auto) { ++clicks; });
  button->OnButtonClick();
  popup->CloseBtnClick();
  button->OnButtonClick();
  EXPECT_EQ(clicks, 1);
}

TEST_F(PopupTest, KeepsTheBackKeyWhileTouchesAreLocked) {
  const auto popup = Open();
  trace.clear();
  {
    const TouchLock lock;
    EXPECT_TRUE(popup->HandleBackButtonPress());
    RunFor(1);
  }
  EXPECT_THAT(trace, IsEmpty());
}

TEST_F(PopupTest, OfAnAlertTheBackKeyIsTheDefaultButton) {
  int clicks = 0;
  Get<MivoUIButtonClickSignal>().AddListener(
      MivoUIButtonClickSignal::Listener([&](const Ref<MivoUINormalButton>&) { ++clicks; }));
  const auto alert = Open(kAlert);
  trace.clear();
  alert->HandleBackButtonPress();
  alert->HandleBackButtonPress();
  RunFor(1);
  EXPECT_EQ(clicks, 1);
  EXPECT_THAT(trace, ElementsAre("Alert closed", "over"));
}

}  // namespace
}  // namespace Tamsel

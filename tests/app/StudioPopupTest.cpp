#include "engine/ui/Image.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoMainController.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

using Orvane::IModalMaskType;
using Tamsel::MivoMainController;

class StudioPopupTest : public ProgramTest {
 protected:
  static Ref<PermissionPopupControl> ShowAlert() {
    return MivoMainController::ShowPopup<PermissionPopupControl>("ShowAlertViewUIPrefab",
                                                                 IModalMaskType::Masked);
  }
  // Nothing lies over the scene any more.
  static bool IsSceneFree() {
    return !MivoMainController::isPopupShowing() && !Pointers::IsOver({300, 300}) &&
           !Scenes::FindComponent<PermissionPopupControl>();
  }
};

TEST_F(StudioPopupTest, ComesAndGoesWithoutATrace) {
  Open();
  RunFor(1);
  ASSERT_TRUE(IsSceneFree());
  const std::vector<std::pair<const char*, std::function<void(const Ref<PermissionPopupControl>&)>>> ways = {
      {"by its button", [](const auto& popup) { Play::Tap(popup->Host().FindNamed("One")); }},
      {"by the back key", [](const auto&) { Play::PressKey(Key::Escape); }},
      {"by both, impatiently",
       [](const auto& popup) {
         Play::Tap(popup->Host().FindNamed("One"));
         Play::PressKey(Key::Escape);
         Play::Tap(popup->Host().FindNamed("Two"));
       }},
  };
  for (const auto& [way, close] : ways) {
    SCOPED_TRACE(way);
    MivoMainController::PauseGame();  // a popup works in a pause, too
    const auto popup = ShowAlert();
    ASSERT_TRUE(popup);
    int closed = 0;
    popup->onClose = [&] { ++closed; };
    RunFor(0.6);
    EXPECT_TRUE(Pointers::IsOver({300, 300})) << "the scene behind it is out of reach";
    close(popup);
    RunFor(1);
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(IsSceneFree());
    MivoMainController::ResumeGame();
  }
  EXPECT_FALSE(FrameLoop::Quitting());
  EXPECT_FALSE(HasLogged("not found")) << "nothing was missing";
}

TEST_F(StudioPopupTest, TheLatestPopupHasTheBackKey) {
  Open();
  RunFor(1);
  const auto first = ShowAlert();
  RunFor(0.6);
  const auto second = ShowAlert();
  RunFor(0.6);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(second);
  EXPECT_TRUE(first);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_TRUE(IsSceneFree());
}

// The first one is covered before its first frame. It must not come back, deaf to buttons and back key.
TEST_F(StudioPopupTest, TwoThatOpenAtOnceCanBeClosedTogether) {
  Open();
  RunFor(1);
  int closed = 0;
  for (int i = 0; i < 2; ++i) ShowAlert()->onClose = [&] { ++closed; };
  RunFor(0.6);
  Tamsel::MivoRoot::GetInstance<Tamsel::MivoRemovePopupSignal>()->Dispatch();
  RunFor(2);
  EXPECT_EQ(closed, 2);
  EXPECT_TRUE(IsSceneFree());
}

// It lies over all popups, whoever said it.
TEST_F(StudioPopupTest, TheBackKeyClosesNoInternetFirst) {
  Open();
  RunFor(1);
  const auto popup = ShowAlert();
  RunFor(0.6);
  const auto notConnected = Orvane::SocialNotConnectedCanvas::Show("SocialNotConnectedCanvas");
  ASSERT_TRUE(notConnected);
  RunFor(0.6);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(notConnected);
  EXPECT_TRUE(popup);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_TRUE(IsSceneFree());
}

TEST_F(StudioPopupTest, NothingCanBeTouchedWhileTouchesAreLocked) {
  Open();
  RunFor(1);
  const Vector2 point(300, 300);
  EXPECT_FALSE(Pointers::IsOver(point));
  MivoMainController::Instance()->SetTouchEnable(false);
  EXPECT_TRUE(Pointers::IsOver(point));
  const auto start = Find("Interface/Start");
  Play::Press(Play::PointOf(*start));
  EXPECT_EQ(Find("Interface/Start/Play")->Get<Image>()->Sprite()->AssetPath(), "ui/buttons/sun-204-play");
}

}  // namespace
}  // namespace engine

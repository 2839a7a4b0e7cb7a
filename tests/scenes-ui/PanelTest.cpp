#include "engine/assets/Resources.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "engine/view/Camera.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/PanelViews.h"
#include "scenes-ui/SceneCamera.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class PanelTest : public ScenesUiTest {
 protected:
  PanelTest() {
    // Its clips take no time: what they call at their ends comes with the next frame.
    WriteResource("panel.animator.json", R"({
      "states": { "open": { "atEnd": "OnOpenAnimationComplete" },
                  "close": { "atEnd": "OnCloseAnimationComplete" },
                  "high": { "atEnd": "OnOpenAnimationComplete" } },
      "triggers": { "open": "open", "close": "close", "openPanel": "open", "closePanel": "close",
                    "jump": "high" } })");
    for (const auto& [name, view] :
         {std::pair("Animated", "AnimatorModalView"), {"Panel", "GameModalView"}}) {
      WriteResource(std::string(name) + ".template.json", R"({ "name": ")" + std::string(name) +
                                                              R"(", "components": [
                         { "Animator": { "controller": "panel" } }, { ")" +
                                                              view + R"(": {} } ] })");
    }
    Start();
  }
  std::shared_ptr<AppModalHandle> Show(const std::string& path) {
    const auto handle = std::make_shared<AppModalHandle>(path);
    Popups()->Add(handle, true, false);
    return handle;
  }
  static std::string StateOf(const std::shared_ptr<AppModalHandle>& popup) {
    return popup->AppModalView()->Host().Get<Animator>()->State();
  }
};

TEST_F(PanelTest, AnAnimatorOpensAndClosesAPopup) {
  using States = AppModalView::States;
  const auto popup = Show("Animated");
  const auto view = popup->AppModalView().As<AnimatorModalView>();
  EXPECT_EQ(view->State(), States::Opening);
  // Covered before it was open, it begins anew when it comes back.
  const auto cover = Show("Panel");
  Frames(3);
  EXPECT_EQ(view->State(), States::Opening);
  cover->Close();
  EXPECT_EQ(view->State(), States::Opening);
  Frames(2);
  EXPECT_EQ(view->State(), States::Open);
  view->Close();
  EXPECT_EQ(view->State(), States::Closing);
  EXPECT_TRUE(view->Host().Active());
  Frames(2);
  EXPECT_FALSE(Popups()->IsModalPresent());

  // The trigger of the last time stays.
  const auto again = Show("Animated");
  again->Close();
  EXPECT_FALSE(Popups()->IsModalPresent()) << "gone at once while it was opening";
  const auto object = Instantiate(Resources::Load<Template>("Animated"));
  const auto own = object->Get<AnimatorModalView>();
  own->Open("jump");
  EXPECT_EQ(object->Get<Animator>()->State(), "high");
  Frames(2);
  own->Close();
  Frames(2);
  own->Open();
  EXPECT_EQ(object->Get<Animator>()->State(), "high");
}

TEST_F(PanelTest, APanelClosesAfterItsAnimation) {
  const auto popup = Show("Panel");
  EXPECT_EQ(StateOf(popup), "open");
  const auto panel = popup->AppModalView()->Host().Get<GameModalView>();
  panel->Close();
  EXPECT_EQ(StateOf(popup), "close");
  EXPECT_TRUE(Popups()->IsModalPresent());
  Frames(2);
  EXPECT_FALSE(Popups()->IsModalPresent());
}

TEST_F(PanelTest, AnInnerPanelHidesTheRest) {
  Get<InnerPopUpHideHudElementsSignal>().AddListener(
      [](bool isHidden) { trace.push_back(isHidden ? "hide" : "show"); });
  const auto panel = SceneObject::Create("Inner")->Add<InnerPopUpOpenClose>();
  panel->maskObject = SceneObject::Create("Mask");
  panel->maskObject->SetActive(false);
  Frames(1);
  panel->OpenPanel();
  EXPECT_TRUE(panel->maskObject->Active());
  panel->hideHudElements = true;
  panel->OpenPanel();
  panel->ClosePanel();
  EXPECT_FALSE(panel->maskObject->Active());
  EXPECT_THAT(trace, ElementsAre("hide", "show"));
}

TEST_F(PanelTest, ASceneCameraStaysInFrontOfItsBackground) {
  const auto camera = SceneObject::Create("Camera")->Add<SceneCamera>();
  camera->Host().Get<Camera>()->SetFieldOfView(45);
  camera->Host().Get<Camera>()->SetAspect(2);
  camera->orthographicSize = 10;
  camera->background = SceneObject::Create("Background");
  camera->background->Transform().SetPosition({1, 2, 3});
  camera->background->Transform().SetRotation(FromAngles({0, 90, 0}));
  // Turned by 90 degrees, the background faces along x; it stays so over any number of frames.
  Frames(5);
  EXPECT_LT(glm::distance(camera->Host().Transform().Position(), Vector3(-9, 2, 3)), 0.001f);
}

}  // namespace
}  // namespace Orvane

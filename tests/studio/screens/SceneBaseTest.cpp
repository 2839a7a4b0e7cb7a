#include "studio/screens/MivoGenericSceneBase.h"

#include "engine/scene/FrameLoop.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Screen.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/screens/TouchLock.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;

class PlainScene : public MivoGenericSceneBase {
 protected:
  void PlayStart() override { trace.push_back("play"); }
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>&, const std::string& name) override {
    trace.push_back(name);
  }
};

class SceneBaseTest : public StudioTest {
 protected:
  SceneBaseTest() {
    OfferScene("Empty");
    OfferScene("Map");
    TestStartModule::scenes.push_back({MivoSceneID::Map, "Map"});
    StartController();
    scene = SceneObject::Create("Scene")->Add<PlainScene>();
  }

  Ref<PlainScene> scene;
};

TEST_F(SceneBaseTest, TheFirstSceneBeginsByItself) {
  Screen::Simulate(1280, 720, {}, 320);
  Frames(3);
  EXPECT_THAT(trace, ElementsAre("play"));
  EXPECT_EQ(Get<MivoGlobalData>().CurSceneID(), MivoSceneID::CoverPage);
  EXPECT_EQ(Pointers::DragThreshold(), 62) << "half a centimetre";
  EXPECT_EQ(Get<MivoSceneModuleBase>().SceneManager(), scene);
}

TEST_F(SceneBaseTest, TheBackKeyNeverLeavesTheGameByAccident) {
  Frames(2);
  struct Case {
    const char* name;
    bool isLocked, hasPopup;
    MivoSceneID back;
    bool entersScene;
  };
  for (const Case& key : std::vector<Case>{{"locked", true, false, MivoSceneID::Map, false},
                                           {"behind a popup", false, true, MivoSceneID::Map, false},
                                           {"to the scene before", false, false, MivoSceneID::Map, true}}) {
    const auto lock = key.isLocked ? std::make_unique<TouchLock>() : nullptr;
    popups->open.clear();
    if (key.hasPopup) popups->open.push_back(nullptr);
    scene->BackSceneID = key.back;
    EXPECT_TRUE(scene->HandleBackButtonPress()) << key.name;
    EXPECT_EQ(static_cast<bool>(MivoMainController::SceneSwitchControl()), key.entersScene) << key.name;
    EXPECT_FALSE(FrameLoop::Quitting()) << key.name;
  }
}

TEST_F(SceneBaseTest, TheBackKeyLeavesTheGameWhereNothingLiesBehind) {
  Frames(2);
  scene->HandleBackButtonPress();
  EXPECT_TRUE(FrameLoop::Quitting());
}

TEST_F(SceneBaseTest, HearsEveryButtonByItsIdOrKey) {
  Frames(2);
  trace.clear();
  scene->BackSceneID = MivoSceneID::Map;
  const auto button = SceneObject::Create("button")->Add<MivoUINormalButton>();
  button->SetButtonKey("tomap");
  Get<MivoUIButtonClickSignal>().Dispatch(button);
  EXPECT_THAT(trace, ElementsAre("tomap"));
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  button->SetButtonID(MivoUIButtonID::Common_Back);
  Get<MivoUIButtonClickSignal>().Dispatch(button);
  EXPECT_TRUE(MivoMainController::SceneSwitchControl());
  EXPECT_THAT(trace, ElementsAre("tomap"));
}

}  // namespace
}  // namespace Tamsel

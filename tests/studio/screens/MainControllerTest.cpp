#include "studio/screens/MivoMainController.h"

#include "engine/scene/Time.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/MivoUIButtonSignals.h"
#include "studio/screens/SceneSignals.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using MainControllerTest = StudioTest;

TEST_F(MainControllerTest, StartsTheGame) {
  Get<SoundManager>().MuteAllLayers();
  const auto controller = StartController();
  EXPECT_EQ(MivoMainController::Instance(), controller);
  EXPECT_TRUE(MivoRoot::GetInstance<MivoUIButtonClickSignal>());
  EXPECT_EQ(MivoRoot::GetInstance<MivoStartModule>().Get(), controller->StartModule().Get());
  EXPECT_EQ(controller->StartModule()->CurrSceneModule()->Data()->sceneId, MivoSceneID::CoverPage);
  EXPECT_TRUE(HasLogged("---- START FIRST SCENE: [CoverPage<CoverPage>] --------------------------"));
  EXPECT_FALSE(Scenes::Loading()) << "the application loads the first scene";

  EXPECT_TRUE(MivoAudio::IsOn());
  EXPECT_FALSE(Get<SoundManager>().IsLayerMuted(SoundLayer::Music)) << "sound is on at every start";
}

TEST_F(MainControllerTest, CountsSessionsAndMinutesOfPlay) {
  StartController();
  auto& record = Get<MivoGlobalRecordModel>();
  EXPECT_EQ(record.SessionNumber(), 1);
  Time::SetScale(60);
  RunFor(1.9);
  EXPECT_EQ(record.GameDuration(), 1);
  MivoMainController::PauseGame();
  RunFor(2);
  EXPECT_EQ(record.GameDuration(), 1) << "a pause is no play";
  MivoMainController::ResumeGame();
  RunFor(0.2);
  EXPECT_EQ(record.GameDuration(), 2);
}

TEST_F(MainControllerTest, APauseBringsTheOldTimeScaleBack) {
  StartController();
  Time::SetScale(0.5f);
  MivoMainController::PauseGame();
  MivoMainController::PauseGame();
  EXPECT_EQ(Time::Scale(), 0);
  MivoMainController::ResumeGame();
  EXPECT_EQ(Time::Scale(), 0.5f);
}

Routine HoldTouches() {
  const TouchLock lock;
  co_await Seconds(100);
}

class Holder : public Component {
 public:
  void OnCreated() override { Run(HoldTouches()); }
};

TEST_F(MainControllerTest, TouchesCountOnceNobodyLocksThem) {
  const auto controller = StartController();
  const auto mask = controller->Host().Child("Mask");
  EXPECT_TRUE(controller->TouchEnable());
  controller->SetTouchEnable(false);
  EXPECT_TRUE(mask->Active());
  {
    const TouchLock lock;
    controller->SetTouchEnable(true);
    EXPECT_FALSE(controller->TouchEnable()) << "nobody opens the lock of another";
    EXPECT_TRUE(mask->Active());
  }
  EXPECT_TRUE(controller->TouchEnable());
  EXPECT_FALSE(mask->Active());
}

TEST_F(MainControllerTest, ALockGoesWithTheRoutineThatTookIt) {
  const auto controller = StartController();
  using Ending = std::function<void(const Ref<Holder>&)>;
  const std::vector<std::pair<const char*, Ending>> endings = {
      {"stopped", [](const Ref<Holder>& holder) { holder->StopAll(); }},
      {"switched off", [](const Ref<Holder>& holder) { holder->Host().SetActive(false); }},
      {"destroyed", [](const Ref<Holder>& holder) { Destroy(holder->Host()); }},
      {"destroyed at once", [](const Ref<Holder>& holder) { DestroyNow(holder->Host()); }},
  };
  for (const auto& [name, end] : endings) {
    const auto holder = SceneObject::Create("holder")->Add<Holder>();
    EXPECT_FALSE(controller->TouchEnable()) << name;
    end(holder);
    Frames(1);
    EXPECT_TRUE(controller->TouchEnable()) << name;
  }
}

TEST_F(MainControllerTest, ShowsPopupsInFrontOfOthers) {
  StartController();
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  MivoMainController::ShowPopup("GamePopups/Pause", IModalMaskType::Masked);
  ASSERT_TRUE(MivoMainController::isPopupShowing());
  EXPECT_EQ(popups->open.back()->MaskType(), IModalMaskType::Masked);
}

TEST_F(MainControllerTest, FindsCameraAndCanvasByTheirTags) {
  StartController();
  EXPECT_FALSE(MivoMainController::UICamera());
  LoadScene(R"({"objects": [
    {"name": "Camera", "tag": "UICamera", "components": [{"Camera": {"main": true}}]},
    {"name": "Interface", "tag": "Canvas_UI"}]})");
  EXPECT_EQ(MivoMainController::UICamera(), MivoMainController::MainCamera());
  EXPECT_EQ(MivoMainController::Canvas_UI()->Name(), "Interface");
}

}  // namespace
}  // namespace Tamsel

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleEntity.h"
#include "engine/ui/DropDown.h"
#include "engine/view/Camera.h"
#include "game/common/SimpleSceneSwitcher.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "publishing/PublishingSignals.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

// The way of a new player from the cover page through the intro.
class IntroTest : public ProgramTest {
 protected:
  IntroTest() { MivoGlobalData::SetGamePlayIsStarted(false); }

  void OpenCover() {
    Open("CoverPage");
    RunFor(1.3);  // until the start button has its size
  }
  void TapStart() { Play::Tap(Find("Interface/Start")); }
  // The scene to which a change is under way.
  static MivoSceneID Target() {
    return MivoMainController::SceneSwitchControl() ? MivoGlobalData::EnterSceneID : MivoSceneID::None;
  }
};

TEST_F(IntroTest, ANewPlayerSeesItAndThenTheStoryBegins) {
  OpenCover();
  EXPECT_FALSE(Find("Interface/Corners")->Child("Intro")->Active());
  TapStart();
  EXPECT_EQ(Target(), MivoSceneID::Intro);
  WaitForScene("Intro");

  // The camera goes round the dancer.
  const Ref<Camera> camera = Camera::Main();
  const Vector3 start = camera->Host().Transform().Position();
  // The audience's first row stands right before it, not on the stage.
  EXPECT_LT(glm::distance(start, Find("Stage")->FindNamed("Front")->Transform().Position()), 1.0f);
  RunFor(2);
  EXPECT_GT(glm::distance(start, camera->Host().Transform().Position()), 0.5f);
  EXPECT_EQ(Record().MissionID(), 0);
  // Three girls dance, and as many boys come.
  EXPECT_EQ(Scenes::FindComponents<MivoRoleEntity>().size(), 3u);
  WaitFor([] { return Scenes::FindComponents<MivoRoleEntity>().size() == 6; }, 25);
  WaitFor([] { return Record().MissionID() == -2; }, 25);
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Intro);
  EXPECT_TRUE(Record().GetBool(IntroSceneManager::IntroEnterKey));
}

// Those of whom the girl speaks stand right below the button that leads on.
TEST_F(IntroTest, TheHandLeavesFacesFree) {
  UseUsualScreen();
  Open("CoverPage");
  MivoMainController::EnterScene(MivoSceneID::Intro);
  WaitForScene("Intro");
  const auto hand = [] { return Scenes::Find("Next/Tip"); };
  WaitFor([&] { return hand() != nullptr; }, 40);
  Play::Tap({30, 30});
  WaitFor([&] { return !hand(); });
  WaitFor([&] { return hand() != nullptr; }, 10);
  Picture("intro-hand");
  for (const auto& role : Scenes::FindComponents<MivoRoleEntity>()) {
    const auto head = role->Body()->GetBone(MivoRoleBoneID::Head);
    const Vector2 face(Camera::Main()->WorldToScreen(head->ToWorld({0, 0.13f, 0})));
    for (const Vector3& part : {Vector3(48, -55, 0), Vector3(85, -110, 0)})
      EXPECT_GT(glm::distance(Vector2(hand()->Transform().ToWorld(part)), face), 45) << role->Host().Name();
  }
}

// Who speaks stands in front. All others stay on the stage, and the speaker is there until it comes and as
// soon as it goes.
TEST_F(IntroTest, TheStageIsNotEmptyBetweenTheLines) {
  Open("CoverPage");
  MivoMainController::EnterScene(MivoSceneID::Intro);
  WaitForScene("Intro");
  const auto count = [] {
    return std::ranges::count_if(Scenes::FindComponents<MivoRoleEntity>(), [](const auto& role) {
      const Transform& place = role->Host().Transform();
      return std::abs(place.Position().x) < 100 && place.Scale().x > 0;
    });
  };
  for (int line = 0; line < 3; ++line) {
    WaitFor([&] { return FTUEDoDialogEvent::m_isRunning && Scenes::Find("Next/Tip"); }, 40);
    EXPECT_EQ(count(), 4) << "the speaker hides a friend";
    Play::Tap({30, 30});
    RunFor(0.5);
    long least = 6;
    WaitFor([&] {
      const auto talk = Scenes::FindComponent<MivoStoryDialogItemControl>();
      if (talk && talk->InFront()) return true;
      least = std::min<long>(least, count());
      return false;
    });
    EXPECT_EQ(least, 6) << "after line " << line;
  }
}

// Whoever leaves in the middle of it keeps the character and its fans.
TEST_F(IntroTest, LeavesThePlayersCharacterAlone) {
  Open("CoverPage");
  Global().SetCurGameRoleId(GameRoleID::Vade);
  Record().SetBoyFans(70);
  MivoMainController::EnterScene(MivoSceneID::Intro);
  WaitForScene("Intro");
  RunFor(1);
  EXPECT_EQ(Global().GetRoleId(), GameRoleID::Mivo);
  // What a program that ends now would find at its next start.
  EXPECT_EQ(MivoRoot::GetInstance<GameRoleStateModel>()->curGameRoleId(), GameRoleID::Vade);
  Play::PressKey(Key::Escape);
  WaitForScene("CoverPage");
  EXPECT_EQ(Global().GetRoleId(), GameRoleID::Vade);
  EXPECT_EQ(Record().BoyFans(), 70);
}

TEST_F(IntroTest, TheStartButtonGoesToWhereThePlayerLeft) {
  OpenCover();
  int sessions = 0;
  const HalvoSessionStartSignal::Listener listener([&] { ++sessions; });
  MivoRoot::GetInstance<HalvoSessionStartSignal>()->AddListener(listener);
  struct Case {
    int mission;
    MivoSceneID tutorial, expected;
  };
  Record().SetData(IntroSceneManager::IntroEnterKey, true);
  for (const auto& [mission, tutorial, expected] :
       {Case{-2, MivoSceneID::Intro, MivoSceneID::Intro}, Case{9, MivoSceneID::Intro, MivoSceneID::Map}}) {
    Record().SetMissionID(mission);
    Record().SetFTUESceneID(tutorial);
    MivoGlobalData::EnterSceneID = MivoSceneID::None;
    TapStart();
    EXPECT_EQ(Target(), expected) << mission;
    EXPECT_EQ(sessions, 1);
    if (expected == MivoSceneID::Map) break;
    WaitForScene("Intro");
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
    RunFor(1.3);
  }
}

// Whatever a record says, the start button leads somewhere.
TEST_F(IntroTest, TheStartButtonIsNeverDead) {
  OpenCover();
  for (const auto scene : {MivoSceneID::CoverPage, MivoSceneID::None, static_cast<MivoSceneID>(999)}) {
    Record().SetData(IntroSceneManager::IntroEnterKey, true);
    Record().SetMissionID(4);
    Record().SetFTUESceneID(scene);
    TapStart();
    EXPECT_EQ(Target(), MivoSceneID::Map) << static_cast<int>(scene);
    WaitForScene("Map");
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
    RunFor(1.3);
  }
}

TEST_F(IntroTest, DevelopersJumpToAnyScene) {
  OpenCover();
  const Ref<SceneObject> list = SceneObject::Create("Scenes", Find("Interface"));
  const Ref<DropDown> names = list->Add<DropDown>();
  list->Add<SimpleSceneSwitcher>();
  RunFor(0.1);
  // Without the cover page and the map, where everybody comes by.
  ASSERT_EQ(names->Options().size(), 10u);
  EXPECT_EQ(names->Options()[1], "DressUp");
  names->SetChosen(1);
  WaitForScene("Dressup");
}

// The program ended while the story began: at the next start it is over, as for everybody.
TEST_F(IntroTest, EndsAfterAnInterruptedStart) {
  OpenCover();
  Record().SetMissionID(1);
  Record().SetFTUESceneID(MivoSceneID::Intro);
  TapStart();
  WaitForScene("Intro");
  WaitFor([] { return Record().MissionID() == -2; }, 25);
  EXPECT_TRUE(Record().GetBool(IntroSceneManager::IntroEnterKey));
}

}  // namespace
}  // namespace Game

#include "tests/support/DamagedFile.h"

#include "game/activities/clinic/ClinicItemView.h"
#include "game/common/ChallengeTrophyButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

// A room that lacks something goes on with what it has.
class DamagedFileTest : public ActivityTest {
 protected:
  DamagedFileTest() { ExpectExceptions(); }

  void Enter(MivoSceneID scene, const std::string& name) {
    ActivityTest::Enter(scene, name, GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
  }
};

TEST_F(DamagedFileTest, TheClinicTakesTouchesWithoutATowel) {
  const DamagedFile towel(Folder(), "resources/Clinic/boy_lap.template.json");
  Enter(MivoSceneID::Clinic, "Clinic");
  Play::Tap(Scenes::FindComponent<ClinicItemView>()->Host());
}

TEST_F(DamagedFileTest, TheSpaOpensForAFaceWithoutItsPicture) {
  const DamagedFile face(Folder(), "resources/role/girl/girl_head.webp");
  Enter(MivoSceneID::Spa, "Spa");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

TEST_F(DamagedFileTest, ThePanelOfTasksOpensWithoutThem) {
  const DamagedFile card(Folder(), "resources/ui/TaskCard.template.json");
  Enter(MivoSceneID::DressUp, "Dressup");
  Play::Tap(Scenes::FindComponent<ChallengeTrophyButton>()->Host());
  RunFor(1);
}

// It would stand still on the way, where no button leads out.
TEST_F(DamagedFileTest, ABattleThatCannotEndSaysSo) {
  for (const std::string part : {"contest/Talk", "contest/ScoreBar", "Popup/SaveVideoPopup"}) {
    SCOPED_TRACE(part);
    const DamagedFile lost(Folder(), "resources/" + part + ".template.json");
    Open("CoverPage");
    MivoMainController::EnterScene(MivoSceneID::Contest);
    WaitFor([] { return FrameLoop::Quitting(); });
    FrameLoop::Shutdown();
  }
}

}  // namespace
}  // namespace Game

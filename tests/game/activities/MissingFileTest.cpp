#include "tests/support/MissingFile.h"

#include "game/activities/clinic/ClinicItemView.h"
#include "game/common/ChallengeTrophyButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

// A room that lacks something goes on with what it has.
class MissingFileTest : public ActivityTest {
 protected:
  void EnterWithout(const std::string& file, MivoSceneID scene, const std::string& name) {
    ExpectExceptions();
    LoseFile(Folder(), file);
    Enter(scene, name, GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
  }
};

TEST_F(MissingFileTest, TheClinicTakesTouches) {
  EnterWithout("resources/Clinic/boy_lap.template.json", MivoSceneID::Clinic, "Clinic");
  Play::Tap(Scenes::FindComponent<ClinicItemView>()->Host());
}

TEST_F(MissingFileTest, TheSpaOpensForAFaceWithoutItsPicture) {
  EnterWithout("resources/role/girl/girl_head.webp", MivoSceneID::Spa, "Spa");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

TEST_F(MissingFileTest, ThePanelOfTasksOpensWithoutThem) {
  EnterWithout("resources/ui/TaskCard.template.json", MivoSceneID::DressUp, "Dressup");
  Play::Tap(Scenes::FindComponent<ChallengeTrophyButton>()->Host());
  RunFor(1);
}

}  // namespace
}  // namespace Game

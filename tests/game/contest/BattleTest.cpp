// Whole battles, played by taps.
#include "game/contest/ContestData.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kInterface = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/";

class BattleTest : public ActivityTest {
 protected:
  static ContestData& Battle() { return *MivoRoot::GetInstance<ContestData>(); }

  void Enter(GameRoleID role, int battlesBefore, int mission = kAfterTutorial) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetShowCompleteTimes(battlesBefore);
    ActivityTest::Enter(MivoSceneID::Contest, "Contest", role, mission);
    RunFor(1);
  }
  void WaitForStep(ContestStep step, double seconds,
                   std::source_location place = std::source_location::current()) {
    WaitFor([&] { return Battle().curDanceStep == step; }, seconds, place);
  }
};

TEST_F(BattleTest, FirstLook) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const std::string who(EnumName(role));
    Enter(role, 0, 4);
    Picture(who + "-moves");
    for (int i = 0; i < 4; ++i) {
      Play::Tap(
          Scenes::FindComponents<GameDanceSkillListItemButton>().at(static_cast<std::size_t>(i))->Host());
      RunFor(0.6);
      if (i == 1) Picture(who + "-moves-2");
    }
    RunFor(1);
    Picture(who + "-moves-full");
    Play::Tap(Find(kInterface + "MovePicker/Right/Done/Next"));
    WaitForStep(ContestStep::PlayDance, 1);
    for (int i = 0; i < 60 && Scenes::Name() == "Contest"; ++i) {
      RunFor(2);
      Picture(who + "-show-" + std::to_string(10 + i));
    }
    WaitForScene("Map");
  }
}

}  // namespace
}  // namespace Game

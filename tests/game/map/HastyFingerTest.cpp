// Small children tap on until they see that it has helped. They mean one tap.
#include "game/common/NextTaskPopup.h"
#include "game/map/MapVideoControl.h"
#include "game/map/RankPopupControl.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "tests/game/map/MapTest.h"
#include "tests/game/map/Videos.h"

namespace Game {
namespace {

class HastyFingerTest : public MapTest {};

// One after the other comes up under the finger.
TEST_F(HastyFingerTest, AFingerThatTapsOnAndOnThrowsOneVideoAway) {
  OpenMap(12);
  RecordVideos(3, *Play::Picture());
  TapButton("Video");
  RunFor(1.5);
  TapOnAndOn(Play::PointOf(*Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Delete")));
  EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), 2u);
}

// Under the cross comes the ranking, or a place to go to; under an achievement the way to a task.
TEST_F(HastyFingerTest, AFingerThatTapsOnAndOnLeadsNowhereElse) {
  Screen::Simulate(1280, 720);
  OpenMap(12);
  RunFor(1);
  TapButton("Role");
  RunFor(2);
  TapOnAndOn(Play::PointOf(FindByKey<MivoUINormalButton>("CloseRole")->Host()));
  EXPECT_FALSE(Scenes::FindComponent<RankPopupControl>());

  MivoMainController::ShowPopup("AchievementPopup");
  RunFor(1);
  const auto expectWayOn = [this] {
    RunFor(1);
    const auto way = Scenes::FindComponent<NextTaskPopup>();
    ASSERT_TRUE(way);
    TapOnAndOn(Play::PointOf(*way->Host().FindNamed("Close")));
    RunFor(1);
    EXPECT_FALSE(way);
    EXPECT_FALSE(MivoMainController::SceneSwitchControl());
    EXPECT_EQ(Scenes::Name(), "Map");
  };
  std::vector<Ref<MivoUINormalButton>> rows = Scenes::FindComponents<MivoUINormalButton>();
  std::erase_if(rows, [](const auto& button) { return button->ButtonKey() != "Achievement"; });
  TapOnAndOn(Play::PointOf(rows.at(3)->Host()));  // that of battles
  expectWayOn();
  Play::PressKey(Key::Escape);
  RunFor(1);
  Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
  RunFor(1);
  TapButton("Contest");
  expectWayOn();
}

}  // namespace
}  // namespace Game

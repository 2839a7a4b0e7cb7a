// The first hour of a new player in one go, from a fresh install to the map after the first battle, by taps
// alone.
#include <algorithm>

#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "game/activities/dance-studio/GameDanceStudioUIControl.h"
#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/shell/GameChallengeControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kMap = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";
const std::string kDressup = "SceneManager/UI/Camera_UI/Canvas_Dressup/iphonexAdapt/Anchor_BottomLeft/";

class WalkTest : public ActivityTest {
 protected:
  void Walk(bool isGirl);

 private:
  void TapKey(const std::string& key) { Play::Tap(FindByKey<MivoUINormalButton>(key)->Host()); }
  void See(const std::string& what) { Picture(who_ + "-" + std::to_string(100 + picture_++) + "-" + what); }
  // Waits until somebody speaks, and closes the text.
  void CloseTexts(int count) {
    for (int i = 0; i < count; ++i) {
      WaitFor([] { return MivoMainController::Instance()->TouchEnable() && FTUEDoDialogEvent::m_isRunning; },
              20);
      RunFor(1.9);
      See("talk");
      Play::Tap({30, 30});
    }
  }
  void WaitForHand(const std::string& hand) {
    WaitFor([&] { return Scenes::Find(hand) != nullptr; }, 20);
    RunFor(1);
    See("hand");
  }

  void Pick(bool isGirl);
  void Train();
  void DressUp();
  void Battle();

  std::string who_;
  int picture_ = 0;
};

void WalkTest::Pick(bool isGirl) {
  RunFor(1);
  TapKey(isGirl ? "Girl" : "Boy");
  RunFor(0.5);
  TapKey("ButtonNext");
  RunFor(1.5);
  TapKey("Select2");
  RunFor(0.3);
  See("pick");
  TapKey("ButtonNext");
  WaitFor([] { return Record().MissionID() == 2; });
}

void WalkTest::Train() {
  const auto data = MivoRoot::GetInstance<GameDanceStudioData>();
  for (int round = 0; round < 2; ++round) {
    WaitFor([&] { return data->m_SkillIconCanTouch; }, 40);
    const auto moves = data->m_CurStudioAnimationDatas;
    for (const auto& move : moves) {
      const auto buttons = Scenes::FindComponents<GameDanceStudioSkillIconButton>();
      const auto button =
          std::ranges::find_if(buttons, [&](const auto& icon) { return icon->Icon() == move.m_Skill; });
      Play::Tap((*button)->Host());
    }
    See("train");
    WaitFor([&] { return !data->m_SkillIconCanTouch; }, 40);
  }
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::DressUp);
}

void WalkTest::DressUp() {
  CloseTexts(1);
  RunFor(2);
  EXPECT_EQ(Record().MissionID(), 3);
  for (const std::size_t item : {0, 1, 3}) {
    Play::Tap(Scenes::FindComponent<MivoDressupUIControl>()->ItemButtons().at(item)->Host());
    RunFor(1);
  }
  WaitFor([] { return Record().MissionID() == 4; }, 10);
  CloseTexts(1);
  WaitForHand(kDressup + "Hand");
  EXPECT_TRUE(GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete());
  TapKey("Contest");
}

void WalkTest::Battle() {
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Contest);
  RunFor(1);
  See("moves");
  for (std::size_t i = 0; i < 4; ++i) {
    Play::Tap(Scenes::FindComponents<GameDanceSkillListItemButton>().at(i)->Host());
    RunFor(0.6);
  }
  RunFor(1);
  TapKey("ToDance");
  WaitFor([] { return Record().ShowCompleteTimes() == 1; }, 120);
  RunFor(6);
  See("result");
}

void WalkTest::Walk(bool isGirl) {
  who_ = isGirl ? "walk-girl" : "walk-boy";
  Open("CoverPage");
  EXPECT_EQ(Record().MissionID(), 0);
  RunFor(1.3);
  See("cover");
  TapKey("tomap");
  WaitForScene("Intro");
  CloseTexts(4);
  WaitForScene("Map");
  Pick(isGirl);

  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  Play::Tap({30, 30});
  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  Play::Tap(Find(kMap + "Parent/Task/Go"));
  WaitForScene("DanceStudio");
  Train();
  const std::string go = "SceneManager/UI/Camera_UI/Canvas_DanceStudio/iphonexAdapt/Parent/Task1/Go";
  WaitForHand(go);
  Play::Tap(Find(go));
  WaitForScene("Dressup");
  DressUp();
  WaitForScene("Contest");
  Battle();
  WaitForScene("Map");

  // The second challenge is there, the profile and the player's own pictures too.
  EXPECT_EQ(Record().MissionID(), -5);
  EXPECT_EQ(Record().contestLoseCount(), 1);
  EXPECT_EQ(Record().GetInt("Contest"), 1);
  EXPECT_EQ(Record().BounsCount(), 0);
  EXPECT_EQ(Record().CurrAddChallengeID(), 3);
  ASSERT_EQ(Record().ChallengeDataList()->size(), 1u);
  EXPECT_EQ(Record().ChallengeDataList()->front()->m_id, 2);
  EXPECT_FALSE(Global().m_curChallengeData);
  CloseTexts(2);
  WaitForHand(kMap + "Hand");
  Play::Tap({30, 30});
  CloseTexts(1);
  WaitForHand(kMap + "Hand");
  EXPECT_TRUE(Scenes::Find(kMap + "Anchor_TopRight/Profile"));
  EXPECT_TRUE(Record().DoNotification());
}

TEST_F(WalkTest, ANewGirlComesToHerFirstBattleAndBack) {
  Walk(true);
}

TEST_F(WalkTest, ANewBoyComesToHisFirstBattleAndBack) {
  Walk(false);
}

}  // namespace
}  // namespace Game

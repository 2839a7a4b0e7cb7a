#include "game/progress/GameChallengeControl.h"

#include <set>
#include <vector>

#include "game/opening/GameStartModule.h"
#include "game/progress/GameCenterData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

class ChallengeTest : public ProgramTest {
 protected:
  ChallengeTest() { Open("CoverPage"); }

  static GameChallengeControl& Control() { return *GameChallengeControl::Instance(); }
  static std::vector<int> Ids() {
    std::vector<int> ids;
    for (const auto& challenge : Control().ChallengeDatas()) ids.push_back(challenge->m_id);
    return ids;
  }
  static void FinishBattle() {
    Record().SetShowCompleteTimes(Record().ShowCompleteTimes() + 1);
    Control().SetChallengeComplete();
  }
};

// The first eight follow a plan, later ones come by chance; and there is always one.
TEST_F(ChallengeTest, OneLeadsToTheNext) {
  for (int seed = 0; seed < 4; ++seed) {
    Record().SetChallengeDataList({});
    Record().SetShowCompleteTimes(0);
    ASSERT_EQ(Ids(), std::vector{1});
    int last = 0;
    for (int battle = 1; battle <= 30; ++battle) {
      const auto before = Ids();
      FinishBattle();  // with its tasks open it changes nothing
      ASSERT_EQ(Ids(), before);
      Record().SetShowCompleteTimes(battle - 1);
      // Each can be won, whatever the game does not have yet.
      while (const auto task = Control().CurrentChallengeData()->GetNextTask()) {
        ASSERT_TRUE(GameGlobalData::HasScene(task->m_sceneID));
        EXPECT_TRUE(MivoLocalization::Exists(task->m_taskName)) << task->m_taskName << " has no text";
        Control().OnSceneComplete(task->m_sceneID);
      }
      const auto played = Control().CurrentChallengeData();
      FinishBattle();
      EXPECT_EQ(Control().PreChallengeData(), played);
      const auto ids = Ids();
      ASSERT_GE(ids.size(), 1u);
      ASSERT_LE(ids.size(), 3u);
      EXPECT_EQ(Control().CurrentChallengeData()->m_id, ids.front());
      EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
      if (battle == 1) EXPECT_EQ(ids, std::vector{2});
      if (battle == 2) last = ids.back();
      if (battle >= 2 && battle < 8) EXPECT_EQ(ids, (std::vector{battle + 1, last})) << battle;
      // With chance something easier stands before them.
      if (battle == 8) EXPECT_EQ(std::vector(ids.end() - 2, ids.end()), (std::vector{9, 10}));
    }
  }
}

TEST_F(ChallengeTest, ADeveloperGoesOnWithoutPlaying) {
  const auto start = MivoMainController::Instance()->StartModule();
  const RoutineHandle winning = start->Run(GameStartModule::CompleteChallenge());
  WaitFor([] { return Record().ShowCompleteTimes() == 12; }, 10);
  start->Stop(winning);
  EXPECT_FALSE(Ids().empty());
}

TEST_F(ChallengeTest, AnActivityMarksItsTaskAndIsForgottenByNoRestart) {
  const auto current = Control().CurrentChallengeData();
  MivoRoot::GetInstance<MivoSceneCompleteSignal>()->Dispatch(MivoSceneID::DressUp);
  EXPECT_TRUE(current->CheckTaskComplete(MivoSceneID::DressUp));
  EXPECT_FALSE(current->CheckTaskComplete());
  EXPECT_EQ(current->GetNextTask()->m_sceneID, MivoSceneID::DanceStudio);
  // As the row on the disk says it, the current one is a copy.
  Record().SetCurChallengeData(std::make_shared<ChallengeData>(*current));
  Control().OnInjected();
  EXPECT_EQ(Control().CurrentChallengeData(), Control().ChallengeDatas().front());
}

// Damaged rows hold such things: the game goes on with what is left of them.
TEST_F(ChallengeTest, CompletesStoredOnesThatLackAPart) {
  const auto stored = FromJson<GameRecordData>(R"({"challengeDatas":[null,{"m_id":3,"m_locationData":null,
      "m_taskDatas":[null,{"m_sceneID":2}]}],"currentChallengeData":{"m_id":7}})");
  ASSERT_TRUE(stored) << stored.error;
  Record().SetChallengeDataList(*stored.record->challengeDatas);
  Record().SetCurChallengeData(stored.record->currentChallengeData);
  Control().OnInjected();
  EXPECT_EQ(Ids(), std::vector{3});
  for (const auto& challenge : {Control().ChallengeDatas().front(), Control().CurrentChallengeData()}) {
    EXPECT_TRUE(challenge->GetChallengerData());
    EXPECT_TRUE(challenge->GetLocationData());
    challenge->CheckTaskComplete();
  }
}

TEST_F(ChallengeTest, TheFifthThingThatIsTriedOnBringsFansOnce) {
  const auto fans = [] { return Record().GirlFans(); };
  const int before = fans();
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(fans(), before);
    for (int times = 0; times < 2; ++times)
      GameCenterData::Instance()->SetFashionDesignerAchievements("top_" + std::to_string(i));
  }
  EXPECT_EQ(fans(), before + 25);
  GameCenterData::Instance()->SetFashionDesignerAchievements("top_1");
  EXPECT_EQ(fans(), before + 25);
}

}  // namespace
}  // namespace Game

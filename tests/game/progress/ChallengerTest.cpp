#include <string>

#include "engine/core/Preferences.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

class ChallengerTest : public ProgramTest {
 protected:
  ChallengerTest() { Open("CoverPage"); }
};

// They go on from run to run, and begin anew after the last one, also when a list has become shorter.
TEST_F(ChallengerTest, TakesTheNamesInTurn) {
  const std::string key = "_BoyChallengerNameIndexKey";
  Preferences::Set(key, 0);
  const std::string first = GameChallengerData::GetChallengerName(RoleGender::Male);
  EXPECT_NE(GameChallengerData::GetChallengerName(RoleGender::Male), first);
  EXPECT_EQ(Preferences::GetInt(key), 2);
  for (const int stored : {67, 900, -3}) {
    Preferences::Set(key, stored);
    EXPECT_EQ(GameChallengerData::GetChallengerName(RoleGender::Male), first) << stored;
  }
}

// The better the player, the better the opponents.
TEST_F(ChallengerTest, GrowsWithThePlayer) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  struct Case {
    int wins, losses, place, rank, fewest, most;
  };
  for (const Case& test : {Case{0, 0, 0, 100, 2, 11}, {4, 1, 1, 62, 10, 19}, {10, 0, 2, 3, 34, 43}}) {
    record->SetContestWinCount(test.wins);
    record->SetContestLoseCount(test.losses);
    ChallengeData data;
    for (int i = 0; i < 50; ++i) {
      data.CalculateValue(test.place);
      EXPECT_EQ(data.m_rank, test.rank);
      EXPECT_GE(data.m_totalBattles, test.fewest);
      EXPECT_LE(data.m_totalBattles, test.most);
      EXPECT_LE(data.m_winBattle, data.m_totalBattles);
    }
  }
}

TEST_F(ChallengerTest, EachOpenChallengeHasAPicture) {
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(GameChallengerData::GetChallengeButtonSprByIndex(i)) << i;
}

}  // namespace
}  // namespace Game

#include "data/MatchStateModel.h"

#include "tests/data/DataTest.h"
#include "tests/support/SuddenEnd.h"

namespace Orvane {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

enum class Counter { stars, hearts };
BOOST_DESCRIBE_ENUM(Counter, stars, hearts)

class MatchStateTest : public DataTest {
 protected:
  // Plays a level to its end. The result is the score that the level's record has then.
  int Play(const std::string& level, int stars, int score, MatchStatus end = MatchStatus::Won) {
    auto& match = Get<MatchStateModel>();
    match.StartMatchInLevel(level);
    match.SetProgress(Counter::stars, stars, false);
    match.SetScore(score);
    match.EndMatch(end);
    return Get<LevelStateModel>().GetLevel(level)->score;
  }
};

TEST_F(MatchStateTest, CanBeAskedBeforeTheFirstMatch) {
  auto& match = Get<MatchStateModel>();
  EXPECT_EQ(match.GetLevel(), std::nullopt);
  EXPECT_EQ(match.MatchSeed(), 0);
  EXPECT_EQ(match.GetLevelData()->levelConfigId, std::nullopt);
  EXPECT_EQ(match.GetPlayer("1"), nullptr);
  EXPECT_EQ(match.MatchStatus(), MatchStatus::Lost);
  EXPECT_EQ(match.GetPlayer("1"), nullptr) << "there is a player now, but without a profile";
  match.EndMatch(MatchStatus::Won);
  EXPECT_TRUE(HasLogged(
      "Tried to end a match when status isnt Playing or Paused, make sure a match has been started."));
  EXPECT_TRUE(match.SetMatchSeed(5));
  EXPECT_EQ(match.MatchSeed(), 5);
}

TEST_F(MatchStateTest, TheEndOfAMatchIsWrittenEverywhere) {
  Get<ProgressStateModel>().ReportLevel(6);
  const auto ends = Count<MatchEndSignal>();
  const auto wins = Listen<FirstWinInLevelSignal, int>();
  auto& match = Get<MatchStateModel>();
  match.StartMatchInLevel(7);
  EXPECT_EQ(Stored("matchState"), "{}") << "a match that is cut short is not kept";
  match.IncreaseScore(40);
  match.IncreaseXp(3);
  match.IncreaseProgress(Counter::hearts, 2);
  match.IncreaseCurrencyEarned(CurrenciesType::soft, 9);
  match.EndMatch(MatchStatus::Won);

  EXPECT_THAT(server->calls, ElementsAre("LevelReport 7 True True True 40", "SyncData"));
  EXPECT_EQ(*ends, 1);
  EXPECT_THAT(*wins, ElementsAre(7));
  EXPECT_EQ(Get<ProgressStateModel>().GetXp(), 3);
  EXPECT_EQ(Get<ProgressStateModel>().GetTopScore(), 40);
  EXPECT_EQ(Get<ProgressStateModel>().GetProgressValue("hearts"), 2);
  EXPECT_EQ(Get<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::soft), 9);
  EXPECT_EQ(Get<LevelStateModel>().GetLevelProgress("7", Counter::hearts)->value, 2);
  EXPECT_EQ(Get<LevelStateModel>().GetLevelProgress("8", Counter::hearts)->value, 0);
  Restart();
  EXPECT_EQ(Get<MatchStateModel>().GetLevel(), "7");
  EXPECT_EQ(Get<MatchStateModel>().MatchStatus(), MatchStatus::Won);

  server->calls.clear();
  Get<MatchStateModel>().SetSyncDataOnMatchEnd(false);
  Play("8", 0, 100, MatchStatus::Lost);
  EXPECT_THAT(server->calls, ElementsAre("LevelReport 8 False True False 100"));
  EXPECT_EQ(Get<ProgressStateModel>().GetMaxLevel(), 7);
  EXPECT_EQ(Get<ProgressStateModel>().GetTopScore(), 100);

  Get<MatchStateModel>().StartMatch();
  Get<MatchStateModel>().EndMatch(MatchStatus::Won);
  EXPECT_THAT(server->calls, Contains("LevelReport  True True False 0"));
  EXPECT_THAT(Get<LevelStateModel>().GetAllSharedState(), SizeIs(2));
}

// The phone may end the game at any moment.
TEST_F(MatchStateTest, AResultIsKeptAsAWhole) {
  const std::string kept = Files::ReadText(File()).value();
  std::set<std::string> found;
  int calls = 0;
  for (bool isThrough = false; !isThrough && !HasFailure(); ++calls) {
    ASSERT_TRUE(Files::Write(File(), kept));
    Restart();
    isThrough = SurvivesCalls(calls, [this] { Play("1", 2, 900); });
    Restart();
    const auto& progress = Get<ProgressStateModel>();
    found.insert(Format("{0} {1} {2} {3}", progress.GetMaxLevel(), progress.GetTopScore(),
                        progress.GetProgressValue("stars"), Get<LevelStateModel>().GetLevel("1")->score));
  }
  EXPECT_GT(calls, 2);
  EXPECT_THAT(found, ElementsAre("0 0 0 0", "1 900 2 900"));
}

TEST_F(MatchStateTest, ABetterResultReplacesTheLevels) {
  EXPECT_EQ(Play("1", 2, 900), 900);
  EXPECT_EQ(Play("1", 3, 899), 900) << "the score decides";
  Play("1", 9, 900);
  EXPECT_EQ(Get<LevelStateModel>().GetLevelProgress("1", Counter::stars)->value, 9) << "a tie replaces";

  Get<MatchStateModel>().SetLeadingProgressType(Counter::stars);
  EXPECT_EQ(Play("2", 2, 900), 900);
  EXPECT_EQ(Play("2", 2, 800), 900);
  EXPECT_EQ(Play("2", 3, 100), 100) << "the stars decide";
  EXPECT_EQ(Play("2", 3, 101), 101);
}

TEST_F(MatchStateTest, OneSeedAlwaysGivesTheSameNumbers) {
  auto& match = Get<MatchStateModel>();
  const auto draw = [&] {
    match.StartMatchWithSeed(42);
    return std::vector<float>{match.GetRandValue(), match.GetRandValue(1.0f, 2.0f),
                              static_cast<float>(match.GetRandValue(0, 1000000))};
  };
  EXPECT_EQ(draw(), draw());
  EXPECT_TRUE(HasLogged("StartMatch was called multiple times without calling EndMatch"));
  for (int i = 0; i < 1000; ++i) {
    const int value = match.GetRandValue(-3, 2);
    EXPECT_TRUE(value >= -3 && value < 2) << value;
  }
  match.StartMatch();
  EXPECT_GE(match.MatchSeed(), 0);
}

TEST_F(MatchStateTest, AMatchIsPlayedWithoutItsRow) {
  Get<MatchStateModel>().StartMatch();
  EXPECT_FALSE(HasLogged("Match data is empty"));
  Sql("DELETE FROM state WHERE state_id = 'matchState'");
  Restart();
  Get<MatchStateModel>().StartMatch();
  EXPECT_TRUE(HasLogged("Cannot Start Match - Match data is empty"));
  EXPECT_EQ(Get<MatchStateModel>().MatchStatus(), MatchStatus::Playing);
}

TEST_F(MatchStateTest, PlayersAreKnownByTheirProfile) {
  Get<SocialStateModel>().SetPlayerId("77");
  auto& match = Get<MatchStateModel>();
  const auto scores = Listen<MatchScoreUpdatedSignal, int>();
  match.StartMatch();
  match.SetScore(5);
  match.SetScore(5);
  match.IncreaseScore(3);
  EXPECT_THAT(*scores, ElementsAre(0, 5)) << "the score before the change";
  EXPECT_EQ(match.GetScore("77"), 8);
  EXPECT_FALSE(match.SetPlayer(match.GetPlayer("77"))) << "a copy has a profile of its own";
  const auto player = std::make_shared<PlayerMatchData>(*match.Player());
  player->score = 9;
  EXPECT_TRUE(match.SetPlayer(player));
  EXPECT_EQ(match.GetScore(""), 9);
  EXPECT_FALSE(match.SetProgress(Counter::stars, 3, true) && match.SetProgress(Counter::stars, 2, true));
  EXPECT_EQ(match.GetProgress(Counter::stars)->value, 3);
}

}  // namespace
}  // namespace Orvane

// What belongs together reaches the disk together, at whatever moment the game ends.
#include "data/GameDB.h"
#include "engine/core/Files.h"
#include "game/activities/dressup/MivoDressupButtons.h"
#include "game/activities/makeup/MakeupButtons.h"
#include "game/common/GoldScoreBarView.h"
#include "game/contest/ContestResult.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/support/SuddenEnd.h"

namespace Game {
namespace {

class ResultTest : public ActivityTest {
 protected:
  static std::filesystem::path File() { return Files::PersistentFolder() / "DB/game.db"; }
  // All that is stored of the player.
  static std::string Stored() {
    auto database = OpenDatabase(File(), DatabaseMode::Write);
    SQLite::Statement query(database, "SELECT group_concat(state_id || state_data, char(10)) FROM state");
    return query.executeStep() ? query.getColumn(0).getString() : "";
  }

  // Lets it happen in copies of the game that live a little longer each time. The result is what a whole one
  // leaves.
  static std::string ExpectOneChange(const std::function<void()>& change) {
    constexpr int kForEver = 1'000'000;
    const std::string before = Stored(), file = Files::ReadText(File()).value();
    EXPECT_TRUE(SurvivesCalls(kForEver, change));
    const std::string after = Stored();
    EXPECT_NE(after, before);
    int calls = 0;
    for (bool isThrough = false; !isThrough && !HasFailure(); ++calls) {
      EXPECT_TRUE(Files::Write(File(), file));
      isThrough = SurvivesCalls(calls, change);
      const std::string found = Stored();
      EXPECT_TRUE(found == before || found == after) << "half of it, killed before call " << calls;
    }
    EXPECT_GT(calls, 2);
    EXPECT_TRUE(Files::Write(File(), file));
    return after;
  }
};

TEST_F(ResultTest, ABattleEndsWholeOrNotAtAll) {
  Open("Empty");
  MivoRoot::Bind<ContestData>();
  MivoRoot::Bind<ContestResult>();
  Record().SetShowCompleteTimes(2);
  Record().SetMissionID(-6);
  Record().SetBounsCount(2);
  const auto challenge = GameChallengeControl::Instance()->ChallengeDatas().front();
  while (const auto task = challenge->GetNextTask()) challenge->SetComplete(task->m_sceneID);
  const std::string after =
      ExpectOneChange([] { MivoRoot::GetInstance<ContestResult>()->CalculateScore("the third"); });
  // The tutorial goes on from here, also without the words on the stage.
  EXPECT_THAT(after, testing::ContainsRegex("\"m_missionID\":(9|10),"));
  EXPECT_THAT(after, testing::HasSubstr("\"showCompleteTimes\":3,"));
}

// The fifth garment brings 25 fans, and never again.
TEST_F(ResultTest, AnAchievementComesWithItsFans) {
  Open("Empty");
  const auto achievements = GameCenterData::Instance();
  for (const char* id : {"a", "b", "c", "d"}) achievements->SetFashionDesignerAchievements(id);
  const std::string after = ExpectOneChange([&] { achievements->SetFashionDesignerAchievements("e"); });
  EXPECT_THAT(after, testing::ContainsRegex("\"(girl|boy)Fans\":25,"));
}

// The task is ticked, the visit counts, and the studio's next training is harder.
TEST_F(ResultTest, AnActivityEndsWholeOrNotAtAll) {
  for (const auto& [scene, name] :
       {std::pair(MivoSceneID::DressUp, "Dressup"), std::pair(MivoSceneID::DanceStudio, "DanceStudio")}) {
    SCOPED_TRACE(name);
    Enter(scene, name, GameRoleID::Mivo, kAfterTutorial);
    const auto bar = Scenes::FindComponent<GoldScoreBarView>();
    ASSERT_TRUE(bar);
    const std::string after = ExpectOneChange([bar] {
      bar->setValue(100);
      for (int i = 0; i < 60; ++i) bar->OnFrame();
    });
    EXPECT_THAT(after, testing::HasSubstr("\"m_complete\":true"));
  }
}

// What is worn, and what has been tried on.
TEST_F(ResultTest, AGarmentAndMakeupAreOneSave) {
  const auto tryOn = [](const auto& buttons) {
    const auto isFree = [](const auto& item) { return MivoLockableStateControl::IsFree(item->Host()); };
    const auto item = std::ranges::find_if(buttons, isFree);
    ASSERT_NE(item, buttons.end());
    ExpectOneChange([item] { (*item)->OnClick(); });
  };
  Enter(MivoSceneID::DressUp, "Dressup", GameRoleID::Mivo, kAfterTutorial);
  tryOn(Scenes::FindComponents<MivoDressupItemButton>());
  Enter(MivoSceneID::Makeup, "Makeup", GameRoleID::Mivo, kAfterTutorial);
  tryOn(Scenes::FindComponents<MakeupItemButton>());
}

// They come from battles and achievements.
TEST_F(ResultTest, TheRankingCountsTheHeartsOfTheMap) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    if (!MivoMainController::Instance()) Open("Empty");
    MivoRoot::Bind<ContestData>();
    MivoRoot::Bind<ContestResult>();
    Global().SetCurGameRoleId(role);
    Record().SetShowCompleteTimes(3);
    for (int battle = 0; battle < 2; ++battle) {
      MivoRoot::GetInstance<ContestResult>()->CalculateScore("a battle");
      Global().AddFans(25);
      const bool isGirl = role == GameRoleID::Mivo;
      EXPECT_EQ(Record().CharacterFans(), isGirl ? Record().GirlFans() : Record().BoyFans());
      EXPECT_GT(Record().CharacterFans(), 2600 * (battle + 1));
      EXPECT_LE(Record().PlaceOfFans(), 37);
    }
    MivoRoot::Unbind<ContestResult>();
    MivoRoot::Unbind<ContestData>();
  }
}

TEST_F(ResultTest, FansChangeSidesWithThePlayer) {
  Open("Empty");
  Record().SetGirlFans(300);
  Record().SetBoyFans(100);
  Record().SetBounsCount(2);
  ExpectOneChange([] { Global().SetCurGameRoleId(GameRoleID::Vade); });
}

}  // namespace
}  // namespace Game

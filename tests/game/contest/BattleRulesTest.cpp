// Who wins a battle, and what an opponent brings along.
#include <cmath>
#include <set>

#include "characters/AnimationConfig.h"
#include "characters/MivoRoleDress.h"
#include "game/contest/ContestAudienceAnimData.h"
#include "game/contest/ContestData.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/progress/CareerDataStateModel.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/DamagedFile.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

class BattleRulesTest : public ProgramTest {
 protected:
  BattleRulesTest() { Open("Empty"); }

  static const ContestGlobalData& Rules() { return *MivoRoot::GetInstance<ContestGlobalData>(); }
  static void SetPast(int battles, int bonuses) {
    Record().SetShowCompleteTimes(battles);
    Record().SetBounsCount(bonuses);
  }
  // Whom the player of that role dances against, with so many friends in the crew.
  static std::shared_ptr<ContestData> MeetOpponent(GameRoleID role, std::size_t friends) {
    constexpr TeamPosition kPlaces[] = {TeamPosition::Left, TeamPosition::Right};
    Global().SetCurGameRoleId(role);
    for (std::size_t i = 0; i < friends; ++i) {
      Global().gameRoleStateModel()->TeamData()->SetIndex(kPlaces[i], role == GameRoleID::Mivo,
                                                          static_cast<int>(i) + 3);
    }
    MivoRoot::Unbind<ContestData>();
    MivoRoot::Bind<ContestData>();
    const auto battle = MivoRoot::GetInstance<ContestData>();
    battle->InitOpponentData();
    return battle;
  }
};

TEST_F(BattleRulesTest, FansFollowFromBattlesAndBonuses) {
  struct Case {
    int battles, bonuses, fewest, most, theirsFewest, theirsMost;
  };
  for (const Case& test : {
           Case{0, 0, 471, 471, 734, 734},
           {0, 2, 471, 471, 734, 734},
           {1, 0, 978, 978, 512, 512},
           {2, 0, 1600, 1699, 1622, 1622},
           {3, 0, 2630, 2736, 2526, 2526},
           {7, 0, 6918, 7196, 8628, 8628},
           {7, 1, 10158, 10566, 8628, 8628},
           {13, 0, 29512, 30694, 30214, 30214},
           {14, 0, 37584, 39088, 48100, 96500},
           {14, 5, 200000, 208000, 48100, 96500},  // the most there can be
       }) {
    SCOPED_TRACE(std::to_string(test.battles) + " battles, " + std::to_string(test.bonuses) + " bonuses");
    SetPast(test.battles, test.bonuses);
    for (int i = 0; i < 30; ++i) {
      float ratio = -1;
      const int mine = Rules().GetMyFunsNum(ratio);
      EXPECT_GE(mine, test.fewest);
      EXPECT_LE(mine, test.most);
      const int theirs = Rules().GetOpponentFunsNum();
      EXPECT_GE(theirs, test.theirsFewest);
      EXPECT_LE(theirs, test.theirsMost);
    }
  }
}

// Videos open what has them.
TEST_F(BattleRulesTest, BonusesWinTheLaterBattles) {
  for (const int battle : {8, 9, 10, 11, 12, 13, 14, 15, 25, 40}) {
    SetPast(battle - 1, 5);
    int wins = 0;
    for (int i = 0; i < 30; ++i) {
      float ratio = 0;
      wins += Rules().GetMyFunsNum(ratio) >= Rules().GetOpponentFunsNum();
    }
    // The later ones are open to the end: their opponents watch as many.
    EXPECT_GE(wins, battle < 16 ? 30 : 5) << battle;
  }
}

// Bonuses are shown even where they do not count.
TEST_F(BattleRulesTest, BonusesHaveTheirPartOfTheFans) {
  SetPast(0, 2);
  float ratio = 0;
  Rules().GetMyFunsNum(ratio);
  EXPECT_FLOAT_EQ(ratio, 0.375f);
  SetPast(5, 0);
  Rules().GetMyFunsNum(ratio);
  EXPECT_EQ(ratio, 0);
  EXPECT_EQ(ContestGlobalData::GetPlayerStarBonus(4), 1000);
  EXPECT_EQ(ContestGlobalData::GetPlayerStarBonus(5), 2118);
  EXPECT_EQ(ContestGlobalData::GetPlayerStarBonus(9), 1833);
}

TEST_F(BattleRulesTest, AnOpponentIsWhoThePlayerIsNot) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const auto battle = MeetOpponent(role, 1);
    const bool isGirl = role == GameRoleID::Mivo;
    EXPECT_EQ(battle->OpponentChallengeData->roleGender, isGirl ? RoleGender::Male : RoleGender::Female);
    ASSERT_EQ(battle->OpponentTeamRoleDatas.size(), 1u);  // as many as the player has
    const std::string prefix = isGirl ? "boy_" : "girl_";
    for (const auto& ids : {battle->OppoentDressData, battle->OpponentTeamRoleDatas[0]->dressItems}) {
      ASSERT_EQ(ids.size(), 4u);
      for (const std::string& id : ids) EXPECT_TRUE(id.starts_with(prefix)) << id;
    }
    EXPECT_EQ(battle->OppoentGameSkillsDatas.size(), 2u);
  }
}

// A dress and the first skirt of all were drawn together. The portrait shows the dress.
TEST_F(BattleRulesTest, AnOpponentDancesInTheClothesOfThePortrait) {
  const std::vector<std::string> drawn = {"girl_top_013_002", "girl_bottom_001_001"};
  const auto opponent =
      PlayDanceCommonTool::Instance()->CreateTempCharacter<MainDancerControl>(nullptr, GameRoleDB(), drawn);
  EXPECT_TRUE(opponent->Role()->Dress()->ItemIsDressed(drawn.front()));
}

TEST_F(BattleRulesTest, NobodyInAnOpponentsCrewIsATwin) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    for (int i = 0; i < 20; ++i) {
      const auto battle = MeetOpponent(role, 2);
      std::vector<std::string> worn = battle->OppoentDressData;
      std::multiset<std::pair<MivoMakeupCategory, int>> colours;
      std::set<int> faces;
      const auto look = [&colours](const GameRoleDB& dancer) {
        for (const auto& makeup : dancer.makeupData)
          colours.emplace(makeup->m_CurMakeupCategory, makeup->m_Index);
      };
      look(*battle->OpponentGameRoleDB);
      for (const auto& member : battle->OpponentTeamRoleDatas) {
        worn.insert(worn.end(), member->dressItems.begin(), member->dressItems.end());
        faces.insert(member->teamIndex);
        look(*member->roleDB);
      }
      EXPECT_EQ(std::set(worn.begin(), worn.end()).size(), 12u);
      EXPECT_EQ(faces.size(), 2u);
      EXPECT_EQ(std::set(colours.begin(), colours.end()).size(), 8u) << "hair, skin and the members' eyes";
    }
  }
}

TEST_F(BattleRulesTest, AnOpponentNeverTakesThePlayersSong) {
  MivoRoot::Bind<ContestData>();
  const auto battle = MivoRoot::GetInstance<ContestData>();
  for (int i = 0; i < 100; ++i) {
    battle->MineMusicIndex = 1 + i % 10;
    battle->InitOpponentMusic();
    EXPECT_NE(battle->OpponentMusicIndex, battle->MineMusicIndex);
  }
}

// The game had looked for another one for ever.
TEST_F(BattleRulesTest, AnOpponentTakesTheOnlySongThatIsLeft) {
  const DamagedFile second(Folder(), "resources/Contest_Scene/audio_002.template.json");
  MivoRoot::Bind<ContestData>();
  const auto battle = MivoRoot::GetInstance<ContestData>();
  battle->MineMusicIndex = 1;
  battle->InitOpponentMusic();
  EXPECT_EQ(battle->OpponentMusicIndex, 1);
}

TEST_F(BattleRulesTest, AnOpponentsEffectsComeOneAfterAnother) {
  int last = 0;
  const auto effects = ContestGlobalData::GetRandomEffectList();
  ASSERT_FALSE(effects.empty());
  EXPECT_EQ(effects.front()->m_Time, 5);
  for (const auto& effect : effects) {
    if (last > 0) {
      EXPECT_GE(effect->m_Time, last + 11);
      EXPECT_LE(effect->m_Time, last + 60);
    }
    last = effect->m_Time;
    EXPECT_GE(effect->m_Index, 1);
    EXPECT_LE(effect->m_Index, PartyCategoryExtensions::GetCount(effect->Category()));
  }
  EXPECT_LT(last, 450);
}

TEST_F(BattleRulesTest, ARankingGetsItsShowsOnce) {
  const auto videos = MivoRoot::GetInstance<GameVideoRecordModel>();
  ContestGlobalData::InitVideoData(*videos);
  const std::vector<std::string> shows = videos->RankVideoList();
  ASSERT_EQ(shows.size(), 99u);
  const auto first = FromJson<GameVideoData>(shows.front());
  ASSERT_TRUE(first) << first.error;
  EXPECT_EQ(first.record->m_CurSceneData->m_CurDanceStageData->size(), 4u);
  ContestGlobalData::InitVideoData(*videos);
  EXPECT_EQ(videos->RankVideoList(), shows);
}

TEST(PartyCategoryExtensions, NamesWhatExists) {
  using P = PartyCategoryExtensions;
  using enum ContestCategory;
  using enum EChallengeLocationType;
  EXPECT_EQ(P::GetItemScenePrefabsName(Wall, 3, Street), "Contest_Scene/day_graffiti_wall_003");
  EXPECT_EQ(P::GetItemScenePrefabsName(Floor, 1, Subway), "Contest_Scene/night_graffiti_ground_001");
  EXPECT_EQ(P::GetItemScenePrefabsName(Music, 10, Subway), "Contest_Scene/audio_010");
  EXPECT_EQ(P::GetItemSpritePath(Music, 10), "sprite/stage/music_10");
  EXPECT_EQ(P::GetRVKey(Music, 10), "_Music_010");
  EXPECT_EQ(P::GetCount(static_cast<ContestCategory>(7)), 0);
}

TEST(ContestAudienceAnimData, TeasesNowAndThen) {
  ContestAudienceAnimData moves(RoleGender::Male);
  const KvAnimation stand = AnimationConfig::MATCH_WIN_STANDBY_B;
  for (int round = 0; round < 3; ++round) {
    EXPECT_NE(moves.GetNextAnimData(), stand);
    EXPECT_EQ(moves.GetNextAnimData(), stand);
    EXPECT_EQ(moves.GetNextAnimData(), stand);
  }
}

TEST_F(BattleRulesTest, ACareerGoesOnWithEachTournamentThatIsWon) {
  const auto career = MivoRoot::GetInstance<CareerDataStateModel>();
  for (int i = 0; i < 2; ++i) career->AddNewTournametData(std::make_shared<TournamentData>());
  const auto play = [&](int index, bool isWon) {
    career->SetTournamentInRace(true);
    career->SetCareerSelectIndex(index);
    career->OnCurrentTournamentOver(isWon);
  };
  play(0, false);
  EXPECT_EQ(career->CareerUnlockIndex(), 0);
  EXPECT_TRUE(career->LastSelectTournamnet()->HaveFailled);
  play(0, true);
  EXPECT_EQ(career->CareerUnlockIndex(), 1);
  EXPECT_TRUE(career->LastSelectTournamnet()->HaveFinish);
  play(0, true);  // once more
  EXPECT_EQ(career->CareerUnlockIndex(), 1);
  play(1, true);
  EXPECT_TRUE(career->CareerTournamentDatas().empty());
  EXPECT_EQ(career->LastSelectTournamnet(), nullptr);
}

}  // namespace
}  // namespace Game

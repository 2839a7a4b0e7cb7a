// The rankings' tables, and what they know between two looks.
#include <numeric>
#include <set>

#include "engine/core/Text.h"
#include "game/progress/CountryScores.h"
#include "game/progress/RankCharacterDataView.h"
#include "studio/modules/MivoRoot.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

TEST(RankData, FallsFromPlaceToPlace) {
  const auto check = [](const auto& table, int sum) {
    EXPECT_TRUE(std::ranges::is_sorted(table, std::greater()));
    EXPECT_EQ(std::accumulate(std::begin(table), std::end(table), 0), sum);
  };
  check(RankData::GameFansLevelsNum, 876);
  check(RankData::GameCountryScores, 19516);
  EXPECT_EQ(RankData::GameShowsNum(2), 1);
  EXPECT_EQ(RankData::GameShowsNum(41), 60);
  EXPECT_EQ(RankData::GameShowsNum(99), 290);
}

class RankTest : public ProgramTest {
 protected:
  RankTest() { Open("Empty"); }
  static CountryJsonData& Countries() { return *MivoRoot::GetInstance<CountryJsonData>(); }
  static RankCharacterDataView& View() { return *RankCharacterDataView::Instance(); }
};

TEST_F(RankTest, KnowsTheCountries) {
  for (const auto& [flag, name] : RankData::GameCountryNames) {
    const std::string code = engine::Upper(flag.substr(6));
    EXPECT_TRUE(Countries().GetCountryInfoByCode(code)) << name;
  }
  EXPECT_FALSE(Countries().GetCountryInfoByCode("XX"));
  for (const CountryJsonInfo& country : Countries().Countries())
    EXPECT_TRUE(MivoLocalization::Exists("txt_country_" + engine::Lower(country.code))) << country.en;
  EXPECT_EQ(Countries().RecordCountry(), Countries().GetCountryInfoByIndex(1));
  int changes = 0;
  Countries().CountryChangeSignal.AddListener([&] { ++changes; });
  for (int i = 0; i < 2; ++i) Countries().SetRecordCountryIndex(2);
  EXPECT_EQ(changes, 1);

  Countries().InitSpecialCountry();
  std::multiset<std::string> round;
  for (int i = 0; i < 15; ++i) round.insert(Countries().GetSpecialCountry());
  EXPECT_EQ(round.count("Flags/us"), 2u);
  EXPECT_EQ(round.count(""), 0u);
  EXPECT_EQ(Countries().GetSpecialCountry(), "");
}

// A hundred places, and each country stands once.
TEST_F(RankTest, DrawsCountriesForTheirGroups) {
  View().CreateCountryListByClass();
  const auto& flags = View().countrySimpleNameList();
  EXPECT_GE(flags.size(), 99u);
  EXPECT_EQ(flags.size(), View().group().size());
  EXPECT_EQ(std::set(flags.begin(), flags.end()).size(), flags.size());
  EXPECT_EQ(std::ranges::count(flags, Countries().RecordCountry()->IconPath()), 0);
  EXPECT_EQ(View().group().front(), "A");
}

TEST_F(RankTest, SharesPointsOut) {
  std::vector<RankCharacterData> rows(5);
  for (std::size_t i = 0; i < rows.size(); ++i) rows[i].countrySimpleName = std::to_string(i);
  const RankCharacterData below = rows[1], above = rows[3];
  // More than there are takes each of them once.
  View().AddScoreByGroup(rows, &below, &above, 20, 9);
  std::vector<int> fans;
  for (const auto& row : rows) fans.push_back(row.fansNum);
  EXPECT_THAT(fans, testing::ElementsAre(20, 1, 20, 1, 20));
  View().AddScoreByGroup(rows, nullptr, nullptr, 5, 5);
  EXPECT_EQ(View().TestModeList().size(), 5u);
  EXPECT_EQ(View().TestModeList().front().extraScore, 25);

  const auto scores = MivoRoot::GetInstance<GameCountryScoreStateModel>();
  scores->AddCountryData("Flags/us", 1000);
  EXPECT_EQ(scores->CountryDataList().front()->countrySimpleName, "Flags/us");
}

// The popup could not show it. All others are as good as new ones.
TEST_F(RankTest, AStoredCountryWithoutItsFlagBringsANewList) {
  const auto scores = MivoRoot::GetInstance<GameCountryScoreStateModel>();
  const std::size_t count = scores->CountryDataList().size();
  const std::string whole =
      R"({"countryName":"France","countrySimpleName":"Flags/fr","score":7,"isMy":false})";
  for (const std::string& damaged : {R"({"countryName":"Germany","score":9})",
                                     R"({"countrySimpleName":"Fl"})", R"({"countrySimpleName":"Flags/"})"}) {
    SCOPED_TRACE(damaged);
    MivoRoot::GetInstance<IGameDB>()->UpdateState(GameCountryScoreData().GetStateName(),
                                                  R"({"countryDataList":[)" + whole + "," + damaged + "]}");
    scores->Init();
    const auto& list = scores->CountryDataList();
    EXPECT_EQ(list.size(), count);
    EXPECT_TRUE(std::ranges::none_of(list, [](const auto& country) { return country->Code().empty(); }));
  }
}

TEST_F(RankTest, NoticesThatThePlayerHasClimbed) {
  EXPECT_FALSE(View().isLevelChanged());
  Record().SetCharacterFans(5000);
  EXPECT_TRUE(View().IsLevelup());
  Record().SetCharacterLastIndex(10);
  EXPECT_TRUE(View().isLevelChanged());
  EXPECT_FALSE(View().IsLevelup());

  const auto rows = Record().GetRandomRankList();
  ASSERT_EQ(rows.size(), 50u);
  EXPECT_EQ(rows.front().fansNum, 820 + 49 * 180);
  EXPECT_EQ(std::ranges::count(rows, true, &RankCharacterData::isMy), 1);
  EXPECT_EQ(std::ranges::find(rows, true, &RankCharacterData::isMy)->fansNum, 5000);
}

TEST_F(RankTest, NamesEverybodyOnce) {
  Record().SetRecordRoleName(GameRoleID::Mivo, "Harper");
  for (const auto& rows : {Record().RankItemDataList(), Record().GetRandomRankList()}) {
    std::set<std::string> names;
    for (const auto& row : rows) EXPECT_TRUE(names.insert(row.Name).second) << row.Name;
  }
}

}  // namespace
}  // namespace Game

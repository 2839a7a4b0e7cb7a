// The rankings: their tables, what they know between two looks, and how the player finds them.
#include <numeric>
#include <set>

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "game/common/DebugItem.h"
#include "game/map/ProfilePopup.h"
#include "game/map/RankPopupControl.h"
#include "game/progress/CountryScores.h"
#include "game/progress/RankCharacterDataView.h"
#include "studio/modules/MivoRoot.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/game/map/MapTest.h"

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

// ---- As the player sees them

class RankPopupTest : public MapTest {
 protected:
  static void ExpectInSight(const SceneObject& row) {
    const UiRect& window = *UiRect::Of(row.FindAbove<ScrollView>()->Host());
    EXPECT_LT(std::abs(Play::PointOf(row).y - Play::PointOf(window.Host()).y), window.Height() / 2 - 30);
  }
};

// The own row climbs to its new place, and the ranking cannot be left before it is there. It begins where the
// player has seen it last, before both battles.
TEST_F(RankPopupTest, ShowsHowThePlayerClimbsInTheRanking) {
  OpenMap(12);
  for (const int fans : {1200, 5000}) Record().SetCharacterFans(fans);
  const auto profile = MivoMainController::ShowPopup<ProfilePopup>("Prefab/ProfilePopup");
  RunFor(0.6);
  std::string level;
  for (const auto& text : profile->Host().FindNamed("Level")->FindAll<Label>()) level += text->Text();
  EXPECT_EQ(level, "Lv.24");
  EXPECT_TRUE(profile->Host().FindNamed("Better")->Active());
  Play::PressKey(Key::Escape);
  RunFor(1);
  TapButton("Rank");
  RunFor(1);
  Play::PressKey(Key::Escape);
  EXPECT_TRUE(Scenes::FindComponent<RankPopupControl>());
  EXPECT_EQ(Scenes::FindComponents<RankItemButton>().at(49)->Host().FindNamed("Name")->Get<Label>()->Text(),
            "Mivo");
  Picture("rank-1");
  RunFor(1);
  Picture("rank-2");
  WaitFor([] { return Scenes::Find("ui-stars(Clone)") != nullptr; });
  RunFor(3);
  Picture("rank-3");
  EXPECT_EQ(Record().CharacterLastIndex(), 24);
  std::set<std::string> numbers;
  for (const auto& row : Scenes::FindComponents<RankItemButton>()) {
    const auto number = row->Host().FindNamed("Number");
    if (!number->Active()) continue;
    const std::string& text = number->Get<Label>()->Text();
    EXPECT_TRUE(numbers.insert(text).second) << "two are number " << text;
  }
  EXPECT_FALSE(MivoRoot::GetInstance<GameTimeRecordStateModel>()->RecordTime() == DateTime());
  // A story that has waited for it says so at its end, and a hand shows the way out.
  const std::string parent = "Camera_Rank(Clone)/Canvas_Rank/RankPopup/Parent";
  EXPECT_FALSE(Scenes::Find(parent + "/Panel/Hand"));
  Find(parent)->Child("FTUEFlag")->SetActive(true);
  Frames(2);
  EXPECT_TRUE(Scenes::Find(parent + "/Panel/Hand"));
  Picture("rank-hand");
  TapButton("CloseRank");
  RunFor(1);
  EXPECT_FALSE(Scenes::FindComponent<RankPopupControl>());
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

// Each look begins with the player in sight, however far down.
TEST_F(RankPopupTest, TheRankingShowsWhereThePlayerStands) {
  OpenMap(12);
  for (const int fans : {0, 1200, 5000}) {
    SCOPED_TRACE(fans);
    Record().SetCharacterFans(fans);
    Record().SetCharacterLastIndex(Record().PlaceOfFans());
    TapButton("Rank");
    RunFor(1.5);
    Picture("rank-own-" + std::to_string(fans));
    const auto rows = Scenes::FindComponents<RankItemButton>();
    const auto own = std::ranges::find_if(rows, [](const Ref<RankItemButton>& row) {
      return row->Host().FindNamed("Name")->Get<Label>()->Text() == "Mivo";
    });
    ASSERT_NE(own, rows.end());
    ExpectInSight((*own)->Host());
    TapButton("CloseRank");
    RunFor(1);
  }
}

// After three hundred battles.
TEST_F(RankPopupTest, TheNumbersOfAYearStandInOneLine) {
  OpenMap(12);
  Record().SetHintMap(true);
  Record().SetShowCompleteTimes(300);
  Record().SetContestWinCount(237);
  Global().AddFans(57'678'759);
  Record().SetCharacterLastIndex(1);
  for (const auto& [button, numbers] : {std::pair("Rank", "57,678,759"), {"Trophy", "237/300"}}) {
    TapButton(button);
    RunFor(2);
    Picture(std::string("year-") + button);
    bool isShown = false;
    for (const auto& label : Scenes::FindComponents<Label>()) {
      if (label->Text() != numbers) continue;
      isShown = true;
      EXPECT_LE(label->PreferredWidth(), UiRect::Of(label->Host())->Width() + 0.5f) << label->Host().Path();
    }
    EXPECT_TRUE(isShown);
    Play::PressKey(Key::Escape);
    RunFor(1);
  }
}

// The player's country is among them, and has climbed since the player looked last. It is there at once,
// though others take a while.
TEST_F(RankPopupTest, RanksTheCountriesToo) {
  OpenMap(12);
  Record().SetCountryLastIndex(20);
  Record().SetShowCompleteTimes(3);
  for (const std::string flag : {"de", "fr", "br"}) {
    RankCharacterDataView::Instance()->AddTestModeCountryList({"Flags/" + flag, 12, "A"});
  }
  TapButton("Rank");
  RunFor(2);
  TapButton("RankCountries");
  const auto rows = Scenes::FindComponents<CountryItemButtton>();
  const auto own = std::ranges::find_if(
      rows, [](const Ref<CountryItemButtton>& row) { return row->Host().FindNamed("Mine")->Active(); });
  ASSERT_NE(own, rows.end());
  ExpectInSight((*own)->Host());
  RunFor(1);
  Picture("rank-countries-1");
  RunFor(2);
  Picture("rank-countries-2");
  // Its full name is longer, and the same in every language.
  EXPECT_EQ(std::ranges::count(Scenes::FindComponents<Label>(), "Russia",
                               [](const auto& label) { return label->Text(); }),
            1);
  EXPECT_EQ(Record().CountryLastIndex(), 8);
  const auto scores = MivoRoot::GetInstance<GameCountryScoreStateModel>();
  EXPECT_EQ(scores->CountryDataList().at(7)->countrySimpleName, "Flags/us");
  TapButton("RankFans");
  RunFor(0.2);
  Picture("rank-fans");
  EXPECT_TRUE(Record().HasKey("RankStoryThree"));
  TapButton("OpenDebug");
  RunFor(0.2);
  Picture("rank-debug");
  EXPECT_EQ(Scenes::FindComponents<DebugItem>().size(), 3u);
  TapButton("CloseDebug");
  EXPECT_TRUE(Scenes::FindComponents<DebugItem>().empty());
}

}  // namespace
}  // namespace Game

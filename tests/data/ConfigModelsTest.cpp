#include "data/CategoryConfigModel.h"
#include "data/CollectibleConfigModel.h"
#include "data/EventConfigModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/StoreConfigModels.h"
#include "data/TextConfigModel.h"
#include "engine/device/Application.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ConfigModelsTest : public DataTest {};

TEST_F(ConfigModelsTest, AParameterAlwaysAnswers) {
  Configure(
      "general_parameter_config",
      {R"({"id":"i","type":"int","value":" +12 "})", R"({"id":"half","type":"int","value":"12.5"})",
       R"({"id":"Int","type":"Int","value":"12"})", R"({"id":"f","type":"float","value":"0.5"})",
       R"({"id":"b","type":"bool","value":" TRUE"})", R"({"id":"one","type":"bool","value":"1"})",
       R"({"id":"s","type":"string","value":"text"})", R"({"id":"s","type":"string","value":"second"})"});
  const auto& parameters = Get<GeneralParameterConfigModel>();
  ForgetLog();
  EXPECT_EQ(parameters.GetInt("i", 0), 12);
  EXPECT_EQ(parameters.GetInt("half", 3), 3);
  EXPECT_EQ(parameters.GetFloat("f", 0), 0.5f);
  EXPECT_TRUE(parameters.GetBool("b", false));
  EXPECT_FALSE(parameters.GetBool("one", false));
  EXPECT_EQ(parameters.GetString("s", ""), "text");
  EXPECT_EQ(Count(LogKind::Warning), 0);
  EXPECT_EQ(parameters.GetInt("Int", 4), 4);
  EXPECT_TRUE(HasLogged("GetInt: called for id=\"Int\" that stored as type=Int. Returning default value."));
  EXPECT_EQ(parameters.GetString("nosuch", "default"), "default");
  EXPECT_TRUE(HasLogged("GetString: id=\"nosuch\" not found. Returning default value."));
}

TEST_F(ConfigModelsTest, ShippedParametersHaveTheTypesThatTheyAreReadWith) {
  const auto& parameters = Get<GeneralParameterConfigModel>();
  ForgetLog();
  parameters.GetBool("ShowSessionStartOnFirstSession", true);
  for (const char* id : {"SessionStartTimeOut", "RelationsScoreRequestInterval"}) parameters.GetFloat(id, 0);
  for (const char* id : {"RequestExpirationTime", "EnergySystemMaxCharge"})
    EXPECT_GT(parameters.GetInt(id, 0), 0) << id;
  for (const char* id :
       {"EnergySystemRechargeTime", "TeamsResetTime", "NetworkCheckUrl", "ShareSubject", "ShareBodyText",
        "ShareHeadLine", "iOSAppStoreUrl", "GooglePlayAppStoreUrl", "TovoAdminEmail", "InviteMessage",
        "InviteTitle", "SendGiftMessage", "SendGiftTitle", "AskForHelpMessage", "AskForHelpTitle"}) {
    parameters.GetString(id, "");
  }
  EXPECT_EQ(Count(LogKind::Warning), 0);
}

TEST_F(ConfigModelsTest, PrizesKeepTheOrderInWhichTheyWereAskedFor) {
  Configure("event_config",
            {R"({"id":"e","endTime":"2024-02-01 12:30:00","rankPrizes":[{"value":3},{"value":1},{"value":2}],
                                 "progressionPrizes":[{"value":3},null,{"value":5}]})"});
  auto& events = Get<EventConfigModel>();
  std::vector<int> values;
  for (const auto& prize : events.GetRankPrizes("e")) values.push_back(prize->value);
  EXPECT_THAT(values, ElementsAre(1, 2, 3));
  EXPECT_EQ(events.GetConfig("e")->rankPrizes[0]->value, 1);
  EXPECT_EQ(events.GetProgressionPrizes("e")[0]->value, 5);
  EXPECT_EQ(events.GetEventEndDate("e"), DateTime(2024, 2, 1, 12, 30));
  EXPECT_FALSE(events.EventExists("E"));
  EXPECT_EQ(events.GetEventEndDate("E"), DateTime::Earliest());
  EXPECT_THAT(events.GetRankPrizes("E"), IsEmpty());
}

TEST_F(ConfigModelsTest, EachPlatformHasIdsOfItsOwn) {
  Configure("leaderboard_config", {R"({"name":"fans","leaderboardId":"1","store":"ios"})",
                                   R"({"name":"fans","leaderboardId":"2","store":"all"})",
                                   R"({"name":"fans","leaderboardId":"3","store":"google"})"});
  const auto& boards = Get<LeaderboardConfigModel>();
  EXPECT_EQ(boards.GetLeaderboardId("fans"), "2");
  Application::Simulate(Application::Simulated{.platform = RuntimePlatform::IPhone});
  EXPECT_EQ(boards.GetLeaderboardId("fans"), "1");
  Application::Simulate({});
  EXPECT_EQ(boards.GetLeaderboardId("nosuch"), "");

  for (const char* name :
       {"fitnessfreak", "fashionista", "dreamteam", "choreographystar", "makeovermagician"}) {
    for (const char* step : {"i", "ii", "iii"}) {
      EXPECT_NE(Get<AchievementsConfigModel>().GetAchievementId(Format("achievement_{0}_{1}", name, step)),
                "");
    }
  }
}

TEST_F(ConfigModelsTest, TextsFollowThePlayersLanguage) {
  Configure("text_config",
            {R"({"key":"hi","value":"Hello","lang":"en"})", R"({"key":"hi","value":"Hallo","lang":"de"})"});
  EXPECT_EQ(Get<TextConfigModel>().GetText("hi"), "");
  Get<SettingsStateModel>().SetLanguage("de");
  EXPECT_EQ(Get<TextConfigModel>().GetText("hi"), "Hallo");
}

TEST_F(ConfigModelsTest, ListsHaveAnOrder) {
  Configure("category_config", {R"({"id":"c","index":2})", R"({"id":"a"})", R"({"id":"b","index":1})"});
  Configure("collectible_config", {R"({"id":"c2"})", R"({"id":"c10"})"});
  std::string order;
  for (const auto& category : Get<CategoryConfigModel>().GetAllCategories()) order += category->id;
  for (const auto& thing : Get<CollectibleConfigModel>().GetAllCollectible()) order += thing->id;
  EXPECT_EQ(order, "abcc10c2");
}

}  // namespace
}  // namespace Orvane

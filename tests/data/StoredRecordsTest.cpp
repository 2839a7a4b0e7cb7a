// The texts in which records are kept. Players' files and the game server hold such texts: they must not
// change.
#include <gmock/gmock.h>

#include "data/CategoryConfigModel.h"
#include "data/CollectibleConfigModel.h"
#include "data/EnergyStateModel.h"
#include "data/EventConfigModel.h"
#include "data/EventStateModel.h"
#include "data/ItemGroupConfigModel.h"
#include "data/MatchStateModel.h"
#include "data/RateUsStateModel.h"
#include "data/RequestStateModel.h"
#include "data/RewardStateModel.h"
#include "data/StoreConfigModels.h"
#include "data/TeamStateModel.h"
#include "data/TextConfigModel.h"
#include "data/TovoConfigModel.h"
#include "foundation/DataElement.h"

namespace Orvane {
namespace {

#define ELEMENT R"({"type":1,"key":"hat","value":3})"
#define PROPERTY R"({"id":"p","type":5,"value":"v"})"
#define ASSET R"({"id":"a","assetType":3,"value":"b/c.png"})"
#define ITEM R"({"itemConfigId":"hat","quantity":2,"category":"c","inUse":true,"properties":[)" PROPERTY "]}"
#define PROGRESS R"({"maxLevel":1,"xp":2,"topScore":3,"rankIndex":4,"progress":[)" ELEMENT "]}"
#define SOCIAL                                                                                          \
  R"({"playerId":"1","playerName":"Ann \"A\"","facebookId":"2","facebookName":"3","gameCenterId":"4",)" \
  R"("googlePlayId":"5","email":"a@example.com","profileImage":)" ASSET R"(,"properties":[)" PROPERTY "]}"
#define TEAM R"({"id":"7","name":"Stars","fansCount":8,"countryId":"9","assets":[)" ASSET "]}"

// Every member of the text differs from the default, and comes back as it was; a copy is equal, too.
template <class T>
void ExpectKept(const std::string& text) {
  const auto record = FromJson<T>(text);
  ASSERT_TRUE(record) << record.error << "\n" << text;
  EXPECT_EQ(ToJson(*record.record), text);
  EXPECT_EQ(ToJson(*record.record->Clone()), text);

  const auto members = DataElement::Parse(text).GetDataPairs();
  const auto defaults = DataElement::Parse(ToJson(T())).GetDataPairs();
  ASSERT_EQ(members.size(), defaults.size()) << text;
  for (std::size_t i = 0; i < members.size(); ++i) {
    if (members[i].first == "actions") continue;
    EXPECT_NE(members[i].second.ToString(), defaults[i].second.ToString())
        << members[i].first << " in " << text;
  }
}

TEST(StoredRecords, KeepEveryMemberUnderItsName) {
  ExpectKept<CurrencyStateData>(R"({"currencies":[)" ELEMENT "]}");
  ExpectKept<InventoryStateData>(R"({"items":[)" ITEM "]}");
  ExpectKept<ProgressStateData>(PROGRESS);
  ExpectKept<MatchStateData>(R"({"playersMatchData":[{"playerProfile":)" SOCIAL
                             R"(,"playerType":1,"currenciesEarned":[)" ELEMENT
                             R"(],"xpGained":5,"score":6,"progress":[)" ELEMENT R"(],"itemsInUse":[)" ITEM
                             R"(],"matchStatus":4,"properties":[)" ELEMENT R"(],"index":7,"actions":[]}],)"
                             R"("levelMatchData":{"levelConfigId":"3","seed":-9}})");
  ExpectKept<PlayerMatchData>(R"({"playerProfile":)" SOCIAL R"(,"playerType":1,"currenciesEarned":[)" ELEMENT
                              R"(],"xpGained":5,"score":6,"progress":[)" ELEMENT R"(],"itemsInUse":[)" ITEM
                              R"(],"matchStatus":4,"properties":[)" ELEMENT R"(],"index":7,"actions":[]})");
  ExpectKept<RewardStateData>(
      R"({"rewards":[{"rewardItemConfigId":"i","rewardConfigId":"r","rewardDate":"2015-01-01T00:00:00Z"}]})");
  ExpectKept<SocialStateData>(SOCIAL);
  ExpectKept<TeamStateData>(
      R"({"teamInfo":)" TEAM
      R"(,"id":9007199254740993,"score":2,"fansCount":3,"playerName":"p","playerImage":"i"})");
  ExpectKept<TeamData>(R"({"id":"1","teamInfo":)" TEAM
                       R"(,"fansCount":2,"score":3,"rankChange":-4,"properties":[)" PROPERTY "]}");
  ExpectKept<EnergyStateData>(R"({"lastChargeTime":"2024-01-31T12:00:00"})");
  ExpectKept<SettingsStateData>(
      R"({"sound":false,"music":false,"vibration":false,"language":"de","properties":[)" PROPERTY "]}");
  ExpectKept<RateUsStateData>(
      R"({"satisfactionPoints":3,"neverShow":true,"lastDisplayed":"01/31/2024 14:05:09",)"
      R"("lastUpdateVersion":"1.2"})");

  ExpectKept<EventStateData>(R"({"id":"e","score":1,"progressionIndex":2,"playerName":"Ann","bucket":3,)"
                             R"("isConcluded":true})");
  ExpectKept<LevelStateData>(R"({"id":"3","score":1,"xpGained":2,"status":4,"itemsInUse":[)" ITEM
                             R"(],"progress":[)" ELEMENT R"(],"currenciesEarned":[)" ELEMENT
                             R"(],"properties":[)" ELEMENT "]}");
  ExpectKept<RelationshipStateData>(
      R"({"id":"3","socialNetworks":[{"type":1,"id":"f"}],"name":"Bob","progress":)" PROGRESS
      R"(,"image":)" ASSET R"(,"requestCount":4,"timeFromLastRequest":"5"})");
  ExpectKept<RelationshipScoreStateData>(R"({"id":"3","scores":[{"playerId":"4","score":5}]})");
  ExpectKept<RequestStateData>(
      R"({"id":"i","sender":"s","receiver":"r","requestNetworkId":"n","type":2,"status":1,)"
      R"("data":[)" PROPERTY R"(],"createDate":"2024-01-31T12:00:00"})");

  ExpectKept<TovoConfigData>(R"({"id":"Bindings","bindings":[{"Bind":"A","To":"B","Options":["Weak"]},)"
                             R"({"Bind":"C","To":"D","Options":null}]})");
  ExpectKept<GeneralParameterConfigData>(R"({"id":"i","type":"int","value":"3","description":"d"})");
  ExpectKept<ItemConfigData>(
      R"({"id":"i","name":"n","quantity":2,"category":"c","index":3,"currencyKey":"k",)"
      R"("itemType":2,"itemTypeKey":"t","costs":[)" ELEMENT R"(],"alternativeCosts":[)" ELEMENT
      R"(],"restrictions":[)" ELEMENT R"(],"assets":[)" ASSET R"(],"properties":[)" PROPERTY "]}");
  ExpectKept<ItemGroupConfigData>(
      R"({"id":"i","name":"n","category":"c","index":2,"type":1,"items":["a","b"],)"
      R"("restrictions":[)" ELEMENT R"(],"assets":[)" ASSET R"(],"properties":[)" PROPERTY "]}");
  ExpectKept<EventConfigData>(
      R"({"id":"i","name":"n","description":"d","objectiveId":"o","startTime":"01/31/2024 12:00:00",)"
      R"("endTime":"02/01/2024 12:00:00","levels":["1"],"affinityItems":["2"],"rankPrizes":[{"prize":)" ELEMENT
      R"(,"value":1}],"progressionPrizes":[{"prize":)" ELEMENT R"(,"value":2}],"assets":[)" ASSET
      R"(],"properties":[)" PROPERTY R"(],"restrictions":[)" ELEMENT "]}");
  ExpectKept<RewardConfigData>(
      R"({"id":"i","rewardType":2,"delayType":1,"delays":[1,2],"socialFactor":1.5,)"
      R"("rvFactor":2.5,"doubleFactor":true,"permanentSocialFactor":true,"restrictions":[)" ELEMENT "]}");
  ExpectKept<RewardItemConfigData>(R"({"id":"i","weight":0.1,"rangeMultiplayer":2,"rewards":[)" ELEMENT
                                   R"(],"restrictions":[)" ELEMENT
                                   R"(],"allowSocialFactor":true,"allowRVFactor":true,)"
                                   R"("rewardConfigId":"r","index":3})");
  ExpectKept<CollectibleConfigData>(R"({"id":"i","name":"n","assets":[)" ASSET R"(],"properties":[)" PROPERTY
                                    "]}");
  ExpectKept<CategoryConfigData>(R"({"id":"i","name":"n","restrictions":[)" ELEMENT R"(],"assets":[)" ASSET
                                 R"(],"properties":[)" PROPERTY R"(],"index":3})");
  ExpectKept<RankConfigData>(
      R"({"id":"i","index":1,"name":"n","xp":2,"rankUpTextId":"t","restrictions":[)" ELEMENT
      R"(],"properties":[)" PROPERTY "]}");
  ExpectKept<LeaderboardConfigData>(R"({"id":"i","name":"n","leaderboardId":"l","store":"all"})");
  ExpectKept<AchievementsConfigData>(
      R"({"id":"i","name":"n","achievementId":"a","progress":1,"store":"all"})");
  ExpectKept<TextConfigData>(R"({"id":"i","key":"k","value":"v","lang":"en"})");
}

TEST(StoredRecords, ACopyIsIndependentExceptForItsTeam) {
  const auto social = FromJson<SocialStateData>(SOCIAL).record;
  const auto copy = social->Clone();
  copy->profileImage->value = copy->properties[0]->value = "other";
  EXPECT_EQ(ToJson(*social), SOCIAL);

  const TeamStateData member;
  EXPECT_EQ(member.Clone()->teamInfo, member.teamInfo);
}

}  // namespace
}  // namespace Orvane

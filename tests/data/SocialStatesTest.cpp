// Friends, requests between players, and teams.
#include <set>

#include "data/RequestStateModel.h"
#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "foundation/QvPlayerPrefs.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class SocialStatesTest : public DataTest {
 protected:
  SocialStatesTest() { QvPlayerPrefs::SetValue("playerId", "me"); }

  void Receive(const std::string& table, const std::string& id, const std::string& text) {
    EXPECT_TRUE(db->SaveSharedState(table, id, text));
    Get<SyncSharedStateSignal>().Dispatch({table});
  }
};

TEST_F(SocialStatesTest, ASocialRecordStartsEmpty) {
  auto& social = Get<SocialStateModel>();
  EXPECT_FALSE(social.HasProfileImage());
  EXPECT_EQ(social.GetNetworkUserId(SocialNetwork::Facebook), std::nullopt);
  EXPECT_EQ(social.GetNetworkUserId(SocialNetwork::NoNetwork), "");
  EXPECT_TRUE(social.SetNetworkUserId(SocialNetwork::GameCenter, "g"));
  EXPECT_EQ(social.GetGameCenterId(), "g");
  EXPECT_FALSE(social.SetNetworkUserId(SocialNetwork::NoNetwork, "g"));
  EXPECT_FALSE(social.SetProfileImage(AssetData("", AssetType::String, "x")));
  EXPECT_EQ(SocialStateData::GetNetworkFromString("GameCenter"), SocialNetwork::GameCenter);
  EXPECT_EQ(SocialStateData::GetNetworkFromString("facebook"), SocialNetwork::NoNetwork);

  const auto images = Listen<SocialImageReadySignal, std::string>();
  for (const char* image : {"null", R"({"value":""})", R"({"value":"http://a/b.png"})"}) {
    db->SyncState("socialState", std::string(R"({"profileImage":)") + image + "}");
    Get<SyncStatesSignal>().Dispatch({"socialState"});
  }
  EXPECT_THAT(*images, ElementsAre("http://a/b.png"));
}

TEST_F(SocialStatesTest, FindsTheFriendToBeatNext) {
  auto& friends = Get<RelationshipStateModel>();
  EXPECT_EQ(friends.GetNextFriendByScore(), nullptr);
  const auto updates = Count<RelationshipsUpdateSignal>();
  for (const char* person : {"a50", "b80", "c80", "d120", "e"}) {
    const std::string score = person[1] ? R"({"topScore":)" + std::string(person + 1) + "}" : "null";
    Receive("relationship_state", person,
            R"({"id":")" + std::string(person) + R"(","socialNetworks":[{"type":1,"id":"fb"}],"progress":)" +
                score + "}");
  }
  EXPECT_EQ(*updates, 5);
  EXPECT_EQ(friends.GetFriendCount(), 5);
  EXPECT_EQ(friends.GetNextFriendByScore()->id, "e") << "nobody is closer to nothing";
  Get<ProgressStateModel>().ReportScore(80, false);
  EXPECT_EQ(friends.GetNextFriendByScore()->id, "c80") << "of equal ones the last";
  Get<ProgressStateModel>().ReportScore(130, false);
  EXPECT_EQ(friends.GetNextFriendByScore()->id, "d120");
  EXPECT_EQ(friends.GetFriendFBNetworkId("a50"), "fb");
  EXPECT_EQ(friends.GetFriendName("nosuch") + friends.GetFriendImage("nosuch"), "");
  EXPECT_EQ(friends.GetFriendTopScore("e") + friends.GetFriendMaxLevel("nosuch"), 0);

  Receive("relationship_score_state", "1", R"({"id":"1","scores":[{"playerId":"a50","score":3}]})");
  EXPECT_EQ(Get<RelationshipScoreStateModel>().GetScores("1").value().at(0)->score, 3);
  EXPECT_EQ(Get<RelationshipScoreStateModel>().GetScores("2"), std::nullopt);
}

TEST_F(SocialStatesTest, EveryRequestHasAnIdOfItsOwn) {
  // All numbers of three digits are taken in this second.
  Sql(R"(WITH RECURSIVE n(i) AS (SELECT 100 UNION ALL SELECT i + 1 FROM n WHERE i < 998)
         INSERT INTO request_state SELECT '20240131_020509_gift_' || i,
                                          json_object('id', '20240131_020509_gift_' || i), 0 FROM n)");
  DateTime::SetClock(DateTime(2024, 1, 31, 14, 5, 9).ToUtc());
  auto& requests = Get<RequestStateModel>();
  requests.CreateAppRequest({"ann", "bob"}, RequestType::gift);
  DateTime::SetClock(std::nullopt);
  std::set<std::string> ids;
  for (const auto& request : requests.GetAllSharedState()) ids.insert(request->id);
  EXPECT_THAT(ids, SizeIs(901));
}

TEST_F(SocialStatesTest, RequestsAreReceivedClaimedAndExpire) {
  auto& requests = Get<RequestStateModel>();
  const auto received = Listen<RequestReceivedSignal, ListOf<RequestStateData>>();
  Get<ServerTime>().Set("2024-01-31T12:00:00Z");
  EXPECT_TRUE(requests.CreateAppRequest({"bob"}, RequestType::invite));
  EXPECT_FALSE(requests.HasNewRequests()) << "an own one";
  const std::string own = requests.GetAllSharedState().at(0)->id;
  EXPECT_EQ(requests.GetSender(own), "me");
  EXPECT_FALSE(requests.HasRequestExpired(own));

  Receive("request_state", "x",
          R"({"id":"x","sender":"bob","receiver":"me","type":1,"createDate":"long ago"})");
  EXPECT_EQ(requests.NewRequestsCount(), 1);
  ASSERT_THAT(*received, SizeIs(1));
  EXPECT_EQ(received->at(0).at(0)->id, "x");
  EXPECT_FALSE(requests.HasRequestExpired("x")) << "its date cannot be read";
  requests.MarkReceivedRequest("x");
  EXPECT_FALSE(requests.HasNewRequests());
  EXPECT_TRUE(requests.UpdateAppRequestStatus("x", RequestStatus::Claimed));
  EXPECT_TRUE(requests.CheckRequestStatus("x", RequestStatus::Claimed));
  EXPECT_EQ(requests.GetType("x"), "gift");

  Get<ServerTime>().Set("2024-02-03T13:00:00Z");
  EXPECT_TRUE(requests.HasRequestExpired(own)) << "after 72 hours";
  EXPECT_EQ(requests.GetStatus(own), RequestStatus::Expired);

  EXPECT_FALSE(requests.UpdateAppRequestStatus("nosuch", RequestStatus::Claimed));
  EXPECT_TRUE(HasLogged("RequestStateModel: RequestStateData for ID: nosuch is does not exist!"));
  EXPECT_EQ(requests.GetStatus("nosuch"), RequestStatus::Expired);
  EXPECT_EQ(requests.GetRequestType("nosuch"), RequestType::failed);
  EXPECT_EQ(requests.GetSender("nosuch"), std::nullopt);
}

TEST_F(SocialStatesTest, OnlyAHigherScoreCountsForTheTeam) {
  auto& team = Get<TeamStateModel>();
  const auto updates = Count<TeamStateUpdatedSignal>();
  EXPECT_FALSE(team.PlayerHasATeam());
  team.SetScore(150);
  team.SetScore(100);
  EXPECT_EQ(team.GetScore(), 150);
  team.SetState(FromJson<TeamStateData>(R"({"teamInfo":{"id":"7","name":"Stars"},"score":3})").record);
  EXPECT_EQ(*updates, 1);
  Restart();
  EXPECT_TRUE(Get<TeamStateModel>().PlayerHasATeam());
  EXPECT_EQ(Get<TeamStateModel>().GetTeamName(), "Stars");

  TeamData listed;
  listed.properties = {std::make_shared<GenericPropertyData>("silver", PropertyType::String, "3"),
                       std::make_shared<GenericPropertyData>("gold", PropertyType::String, "many")};
  EXPECT_EQ(listed.GetMedals(TeamMedalType::silver), 3);
  EXPECT_EQ(listed.GetMedals(TeamMedalType::gold) + listed.GetMedals(TeamMedalType::bronze), 0);
}

}  // namespace
}  // namespace Orvane

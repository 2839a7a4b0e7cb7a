// Requests to friends.
#include "data/RelationshipStateModel.h"
#include "kernel/ISocialNetworkService.h"
#include "online/RequestsManager.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class FriendRequestsTest : public ContextsTest {
 protected:
  FriendRequestsTest() {
    Start();
    Frames(1);
    QvPlayerPrefs::SetValue("playerId", "1");
  }
  RequestsManager& Requests() { return Get<RequestsManager>(); }
  ListOf<RequestStateData> Stored() { return Get<RequestStateModel>().GetAllSharedState(); }
  // As the sync brings it.
  void Receive(const std::string& table, const std::string& id, const std::string& members) {
    Get<IGameDB>().SaveSharedState(table, id, R"({"id":")" + id + R"(",)" + members + "}");
    Get<SyncSharedStateSignal>().Dispatch({table});
  }
};

TEST_F(FriendRequestsTest, FiftyFriendsGetOneEach) {
  std::vector<std::string> friends;
  for (int i = 10; i < 60; ++i) friends.push_back(std::to_string(i));
  EXPECT_EQ(Requests().SendRequest(friends, RequestType::invite), 50);
  EXPECT_EQ(Requests().SendRequest(friends, RequestType::invite), 0);
  std::set<std::string> ids, receivers;
  for (const auto& request : Stored()) ids.insert(request->id), receivers.insert(request->receiver);
  EXPECT_EQ(ids.size(), 50u);
  EXPECT_EQ(receivers.size(), 50u);
}

TEST_F(FriendRequestsTest, OnlyAnOpenOneBlocksTheNext) {
  EXPECT_EQ(Requests().SendRequest({"2", "2"}, RequestType::gift), 1);
  EXPECT_EQ(Requests().SendRequest({"2"}, RequestType::askFor), 1) << "another kind";
  EXPECT_EQ(Requests().SendRequest({"2", "3", "4"}, RequestType::gift), 2);
  const std::string id = Stored().front()->id;
  for (const auto& [status, sent] :
       {std::pair(RequestStatus::Received, 0), std::pair(RequestStatus::Claimed, 1)}) {
    Requests().UpdateRequestStatus(id, status);
    EXPECT_TRUE(Requests().CheckStatus(id, status));
    EXPECT_EQ(Requests().SendRequest({"2"}, RequestType::gift), sent);
  }
}

TEST_F(FriendRequestsTest, AllFriendsCanBeAsked) {
  Get<RelationshipStateModel>();
  Receive("relationship_state", "2", R"("socialNetworks":[{"type":1,"id":"f2"}])");
  Receive("relationship_state", "3", R"("socialNetworks":[])");
  Requests().SendAllFriendsRequest(RequestType::invite);
  EXPECT_THAT(Select(Stored(), [](const auto& request) { return request->receiver; }), ElementsAre("2", "3"));
}

TEST_F(FriendRequestsTest, TellWhoWaitsForAnAnswer) {
  Requests();
  Receive("request_state", "a", R"("sender":"2","receiver":"1","type":2,"status":1)");
  Receive("request_state", "b", R"("sender":"3","receiver":"1","type":1,"status":1)");
  Receive("request_state", "c", R"("sender":"4","receiver":"1","type":1,"status":2)");
  EXPECT_THAT(Requests().RequestsReceivedMessages(), ElementsAre("2"));
  EXPECT_THAT(Requests().RequestClaimMessages(), ElementsAre("3"));
  EXPECT_TRUE(Requests().IsPlayerID("1"));
}

}  // namespace
}  // namespace Orvane

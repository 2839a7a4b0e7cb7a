// Logins at social networks, as the game server knows them.
#include "online/SocialSync.h"

#include "data/SocialStateModel.h"
#include "kernel/ModelSignals.h"
#include "online/ModelSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class SocialSyncTest : public OnlineTest {
 protected:
  void StartGame(const std::string& more = "") {
    Configure("OnDemand", more);
    Start();
    completed = Count<SocialSyncCompletedSignal>();
    verified = Listen<SocialNetworkServerVerificationCompleteSignal, SocialNetwork>();
    WaitFor([&] { return Sync().State() == ModelSyncService::SyncLoopState::Connected; });
  }
  ModelSyncService& Sync() { return Get<ModelSyncService>(); }
  // Signs in and waits until the answer was dealt with. Gives the request.
  std::string LogIn(const std::string& userId, SocialNetwork network = SocialNetwork::Facebook) {
    const int before = Linked();
    Get<SocialSync>().ConnectToNetwork(
        {.network = network, .userId = userId, .userToken = "t0ken", .initiatedByUser = true});
    WaitFor([&] { return Linked() > before; });
    RunFor(0.5);
    for (const WebServer::Request& request : server.web.Requests()) {
      if (request.target.find("socialstate") != std::string::npos)
        last = request.method + " " + request.target;
    }
    return last;
  }
  int Linked() const { return Logged("HandleConnectToNetworkResponse ("); }
  // Berta plays on this phone; Anna has played on another one.
  void StartWithSisters() {
    for (const char* child : {"anna", "berta"}) {
      Kill();
      std::filesystem::remove_all(Files::PersistentFolder());
      Preferences::Reload();
      StartGame();
      LogIn(child);
      WaitFor([&] { return server.States(std::stoll(PlayerId())).contains("currencyState"); });
    }
  }
  void PlayAs(const std::string& child, const std::string& playerId) {
    LogIn(child);
    ASSERT_TRUE(WaitFor([&] { return PlayerId() == playerId; }));
  }
  static std::string PlayerId() { return QvPlayerPrefs::GetValue("playerId", "0"); }

  std::shared_ptr<int> completed;
  std::shared_ptr<std::vector<SocialNetwork>> verified;
  std::string last;
};

TEST_F(SocialSyncTest, ALoginBringsThePlayerBack) {
  StartGame();
  EXPECT_THAT(LogIn("anna"), testing::AllOf(testing::StartsWith("POST "), HasSubstr("id=anna")));
  EXPECT_EQ(Get<SocialStateModel>().GetFacebookId(), "anna");
  EXPECT_EQ(*completed, 1);
  const int before = Asked("/players/1/socialstate");
  Get<SocialSync>().ConnectToNetwork(
      {.network = SocialNetwork::Facebook, .userId = "anna", .initiatedByUser = true});
  EXPECT_EQ(*completed, 2) << "known already: no need to ask";
  EXPECT_THAT(*verified, ElementsAre(SocialNetwork::Facebook));
  EXPECT_EQ(Asked("/players/1/socialstate"), before);
  WaitFor([&] { return server.States(1).contains("currencyState"); });
  server.SetState(1, "currencyState", R"({"coins":55})");

  Kill();
  std::filesystem::remove_all(Files::PersistentFolder());
  Preferences::Reload();
  StartGame();
  EXPECT_EQ(PlayerId(), "2");
  PlayAs("anna", "1");
  EXPECT_EQ(*completed, 0) << "the game goes on as somebody else";
  EXPECT_THAT(application->ModuleContainer()->Get<GameDbInitializer>()->GameDB()->LoadStateRawData(),
              testing::Contains(testing::Field(&StateRawData::RawData, R"({"coins":55})")));
}

// Two sisters share a phone.
TEST_F(SocialSyncTest, WhatOneHasDoneIsSentBeforeTheOtherPlays) {
  StartWithSisters();
  server.SetFault(GameServer::Fault::LoseRequest);
  Sync().SyncData();
  WaitFor([&] { return Sync().State() == ModelSyncService::SyncLoopState::DisconnectedOnHold; });
  server.SetFault(GameServer::Fault::None);
  Get<IGameDB>().UpdateState("currencyState", R"({"coins":55})");
  PlayAs("anna", "1");
  EXPECT_EQ(server.States(2)["currencyState"], R"({"coins":55})");
}

// Neither of the other children has played anywhere before.
TEST_F(SocialSyncTest, EachChildWhoSignsInOnOnePhoneIsAPlayer) {
  StartGame();
  LogIn("anna");
  Get<IGameDB>().UpdateState("currencyState", R"({"coins":55})");
  PlayAs("berta", "2");
  EXPECT_EQ(Get<SocialStateModel>().GetFacebookId(), "berta");
  PlayAs("clara", "3");
  PlayAs("anna", "1");
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":55})");
  EXPECT_EQ(server.States(2)["currencyState"], "{}");
}

// The server lets Berta in, and takes or gives nothing of hers.
TEST_F(SocialSyncTest, ASisterPlaysAlsoWhenTheServerRefusesTheOther) {
  StartWithSisters();
  Kill();
  server.SetFaults([](const WebServer::Request& request) {
    return request.target.starts_with("/players/2?") ? GameServer::Fault::Refuse : GameServer::Fault::None;
  });
  Start();
  WaitFor([&] { return Sync().State() == ModelSyncService::SyncLoopState::DisconnectedOnHold; });
  Get<IGameDB>().UpdateState("currencyState", R"({"coins":55})");
  PlayAs("anna", "1");
  server.SetFault(GameServer::Fault::None);
  PlayAs("berta", "2");
  Sync().SyncData();
  EXPECT_TRUE(WaitFor([&] { return server.States(2)["currencyState"] == R"({"coins":55})"; }));
}

// Whatever the server says, the player stays somebody.
TEST_F(SocialSyncTest, AnAnswerWithoutAPlayerChangesNothing) {
  StartGame();
  for (const char* answer : {R"({"playerId":"0"})", R"({"socialState":{"playerName":"x"}})",
                             R"({"playerId":""})", R"({"playerId":"../2"})", "[]", "no JSON"})
    server.web.Answer("/players/1/socialstate", {.body = answer});
  for (int i = 0; i < 6; ++i) LogIn("user" + std::to_string(i));
  EXPECT_EQ(PlayerId(), "1");
  EXPECT_EQ(*completed, 1);
  EXPECT_EQ(Get<SocialStateModel>().GetPlayerName(), std::nullopt);
  EXPECT_EQ(Get<SocialStateModel>().GetFacebookId().value_or(""), "");
  EXPECT_EQ(Logged("t0ken"), 0);
}

TEST_F(SocialSyncTest, ALoginWithoutAnIdLinksNobody) {
  StartGame();
  Get<SocialSync>().ConnectToNetwork({.network = SocialNetwork::PlayServices, .userId = ""});
  RunFor(1);
  EXPECT_EQ(Asked("/players/1/socialstate"), 0);
}

TEST_F(SocialSyncTest, DevelopersCanPlayAsOthers) {
  StartGame(R"(,"fakeGameCenterId":4711)");
  EXPECT_THAT(LogIn("me", SocialNetwork::GameCenter), HasSubstr("type=GameCenter&id=4711&"));
  EXPECT_THAT(LogIn("me"), HasSubstr("type=Facebook&id=me&"));
}

TEST_F(SocialSyncTest, FriendsScoresAreAskedForOnceAnHour) {
  StartGame();
  const auto scores = Listen<RelationshipsScoresUpdateSignal, std::set<std::string>>();
  server.web.Answer("/players/1/realtionshipsScore/3", {.body = R"([{"id":"3","scores":[]},{"no":"id"},7])"});
  Get<SocialSync>().RefreshRelationsScores("3");
  WaitFor([&] { return !scores->empty(); });
  EXPECT_THAT(scores->front(), ElementsAre("3"));
  Get<SocialSync>().RefreshRelationsScores("3");
  EXPECT_EQ(Logged("Skipping scores refresh"), 1);
  DateTime::SkipClock(3700);
  Get<SocialSync>().RefreshRelationsScores("3");
  WaitFor([&] { return scores->size() == 2; });
  DateTime::SkipClock(-3700);  // it was an hour ahead
  Get<SocialSync>().RefreshRelationsScores("3");
  WaitFor([&] { return scores->size() == 3; });
}

}  // namespace
}  // namespace Orvane

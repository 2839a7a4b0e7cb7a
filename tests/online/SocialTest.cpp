// Logins at social networks and at the phone's game service, friends, teams.
#include "data/MatchStateModel.h"
#include "data/RelationshipStateModel.h"
#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "kernel/ISocialNetworkService.h"
#include "network/RemoteImageService.h"
#include "online/SocialCommands.h"
#include "online/SocialSync.h"
#include "online/TeamSyncService.h"
#include "publishing/SocialServiceEvents.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Server : public SocialSync {
 public:
  void ConnectToNetwork(const SocialConnectData& data) override {
    logins.push_back(EnumName(data.network) + " " + data.userId.value_or("") + " " +
                     data.userToken.value_or("-"));
  }
  std::vector<std::string> logins;
};

class GameService : public NullSocialProvider {
 public:
  bool IsAuthenticated() const override { return isIn; }
  std::string SocialId() const override { return "me"; }
  inline static bool isIn = false;
};

class SocialTest : public ContextsTest {
 protected:
  void Begin() {
    Start();
    server = std::make_shared<Server>();
    Main().Rebind<SocialSync>().ToValue(server).CrossContext();
    service = Provide<ISocialService, GameService>();
    signedIn = std::make_shared<int>(0);
    Get<SocialServiceAuthenticateSignal>().AddListener(
        [count = signedIn](bool, const std::string&) { ++*count; });
    Frames(1);
  }
  ~SocialTest() override { GameService::isIn = false; }

  std::shared_ptr<Server> server;
  std::shared_ptr<GameService> service;
  std::shared_ptr<int> signedIn;
};

TEST_F(SocialTest, WhoIsSignedInAlreadyIsToldOfAtOnce) {
  GameService::isIn = true;
  Begin();
  EXPECT_THAT(server->logins, ElementsAre("PlayServices me -"));
  service->onAuthenticateEvent().Raise(true);
  EXPECT_EQ(*signedIn, 1);
}

TEST_F(SocialTest, OnlyTheFirstSignInCounts) {
  Begin();
  EXPECT_EQ(*signedIn, 0);
  Application::Simulate(Application::Simulated{.platform = RuntimePlatform::IPhone, .isDevelopment = true});
  GameService::isIn = true;
  for (int i = 0; i < 2; ++i) service->onAuthenticateEvent().Raise(true);
  EXPECT_EQ(*signedIn, 1);
  EXPECT_THAT(server->logins, ElementsAre("GameCenter me -"));
}

TEST_F(SocialTest, NetworkLoginsGoToTheServer) {
  Begin();
  auto& network = dynamic_cast<NullSocialNetworkProvider&>(Get<ISocialNetworkService>());
  network.userId = "7";
  network.userToken = "token";
  for (const bool isLoggedIn : {false, true}) {
    SocialStateModel::SetWaitingForSocialLogin(true);
    Get<SocialNetworkLoginCompletedSignal>().Dispatch(isLoggedIn, "");
    EXPECT_FALSE(SocialStateModel::WaitingForSocialLogin());
  }
  EXPECT_THAT(server->logins, ElementsAre("Facebook 7 token"));
  Main().Get<SocialNetworkUserEmailReadySignal>()->Dispatch("a@example.com");
  EXPECT_EQ(Get<SocialStateModel>().GetEmail(), "a@example.com");
}

class Images : public RemoteImageService {
 public:
  std::shared_ptr<WebRequest> getCachedWWW(const std::string& url) override {
    urls.push_back(url);
    return nullptr;
  }
  std::vector<std::string> urls;
};

TEST_F(SocialTest, FriendsPicturesAreLoadedAhead) {
  Begin();
  const auto images = Provide<RemoteImageService, Images>();
  Get<RelationshipStateModel>();
  const auto db = application->ModuleContainer()->Get<GameDbInitializer>()->GameDB();
  db->SaveSharedState("relationship_state", "1", R"({"id":"1","image":{"value":"http://a"}})");
  db->SaveSharedState("relationship_state", "2", R"({"id":"2"})");
  db->SaveSharedState("relationship_state", "3", R"({"id":"3","image":{"value":"http://c"}})");
  Get<SyncSharedStateSignal>().Dispatch({"relationship_state"});
  EXPECT_THAT(images->urls, ElementsAre("http://a", "http://c"));
}

class Teams : public TeamSyncService {
 public:
  Promise<int> UpdateTeamScore(int scoreToAdd) override {
    scores.push_back(scoreToAdd);
    return {};
  }
  std::vector<int> scores;
};

TEST_F(SocialTest, OnlyAScoreForATeamIsSent) {
  Begin();
  const auto teams = Provide<ITeamSyncService, Teams>();
  root->GameContext()->Commands().Bind<VibrationSignal>().To<RefreshTeamStateCommand>();
  auto& match = Get<MatchStateModel>();
  match.StartMatch();
  const auto Refresh = [&](const char* team, int score) {
    const auto state = std::make_shared<TeamStateData>();
    state->teamInfo->id = team;
    Get<TeamStateModel>().SetState(state);
    match.SetScore(score);
    Get<VibrationSignal>().Dispatch();
  };
  Refresh("", 5);
  Refresh("us", 0);
  EXPECT_THAT(teams->scores, IsEmpty());
  Refresh("us", 5);
  EXPECT_THAT(teams->scores, ElementsAre(5));
}

}  // namespace
}  // namespace Orvane

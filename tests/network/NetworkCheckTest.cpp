#include "network/NetworkCheck.h"

#include "kernel/LifeSignals.h"
#include "network/LatencyData.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class NetworkCheckTest : public OnlineTest {
 protected:
  void StartWith(const std::string& syncType) {
    Configure(syncType, R"(,"syncLoopLength":0)");
    Start();
    changes = Listen<NetworkConnectionChangedSignal, bool>();
    check = std::shared_ptr<NetworkCheck>(Main().Get<NetworkCheck>());
  }
  int Polls() const { return Asked("/?bundleId="); }

  std::shared_ptr<std::vector<bool>> changes;
  std::shared_ptr<NetworkCheck> check;
};

TEST_F(NetworkCheckTest, TellsOnlyWhatChanges) {
  server.web.Answer("/", {.status = 404, .body = "any word will do"});
  server.web.Answer("/", {.body = "again"});
  server.web.Answer("/", {.body = ""});
  server.web.Answer("/", {.drop = WebAnswer::Drop::BeforeAnswer});
  server.web.Answer("/", {.body = "back"});
  StartWith("OnDemand");
  EXPECT_FALSE(check->HasInternetConnection()) << "nobody knows yet";
  WaitFor([&] { return changes->size() == 3; }, 60);
  EXPECT_THAT(*changes, ElementsAre(true, false, true));
  EXPECT_EQ(Polls(), 5);
  EXPECT_TRUE(check->HasInternetConnection());
}

TEST_F(NetworkCheckTest, AGameWithoutAServerAsksNobody) {
  StartWith("Off");
  RunFor(20);
  std::optional<bool> hasInternet;
  check->CheckInternetConnectionAsync([&](bool has) { hasInternet = has; });
  WaitFor([&] { return hasInternet.has_value(); });
  EXPECT_FALSE(*hasInternet || check->HasInternetConnection());
  EXPECT_TRUE(server.web.Requests().empty());
}

// An answer without an end must not fill the memory.
TEST_F(NetworkCheckTest, TheBeginningOfAnAnswerIsEnough) {
  StartWith("OnDemand");
  WaitFor([&] { return check->HasInternetConnection(); });
  server.web.Answer("/", {.body = std::string(8 << 20, 'x'), .drop = WebAnswer::Drop::WithinBody});
  std::optional<bool> hasInternet;
  check->CheckInternetConnectionAsync([&](bool has) { hasInternet = has; });
  WaitFor([&] { return hasInternet.has_value(); });
  EXPECT_TRUE(*hasInternet);
}

TEST_F(NetworkCheckTest, OnlyDevelopersCanFakeIt) {
  StartWith("OnDemand");
  WaitFor([&] { return check->HasInternetConnection(); });
  check->SetFakeNoConnection(true);
  EXPECT_FALSE(check->HasInternetConnection());
  check->SetFakeNoConnection(false);
  Application::Simulate(Application::Simulated{.isDevelopment = false});
  check->SetFakeNoConnection(true);
  EXPECT_TRUE(check->HasInternetConnection());
  EXPECT_EQ(Logged("Faking no connection is only allowed in development builds"), 1);
}

TEST_F(NetworkCheckTest, LatencyLeavesOutWhatIsFarOff) {
  LatencyData latency;
  for (int i = 0; i < LatencyData::NUM_OF_SAMPLES; ++i) {
    EXPECT_FALSE(latency.IsFinished());
    latency.StartSample();
    Frames(i == 4 ? 30 : 12);
    latency.EndSample();
  }
  EXPECT_TRUE(latency.IsFinished());
  EXPECT_NEAR(latency.CalcLatency(), 0.1f, 0.001f);
}

}  // namespace
}  // namespace Orvane

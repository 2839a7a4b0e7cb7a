// The player's records and the game server's, whatever happens in between.
#include "data/CurrencyStateModel.h"
#include "data/EventStateModel.h"
#include "data/ServerTime.h"
#include "engine/scene/Time.h"
#include "online/ModelSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Fault = GameServer::Fault;
using State = ModelSyncService::SyncLoopState;

class ModelSyncTest : public OnlineTest {
 protected:
  // As the player's program does, up to the first sync or its time-out.
  void StartGame() {
    Start();
    disconnects = Listen<ConnectionDisconnectedSignal, FlowDisconnectReason>();
    synced = Count<ModelSyncCompletedSignal>();
    WaitFor([&] { return application->InjectionServicesInitDone(); }, 60);
  }
  ModelSyncService& Sync() { return Get<ModelSyncService>(); }
  IGameDB& Db() { return Get<IGameDB>(); }
  std::int64_t PlayerId() { return std::stoll(QvPlayerPrefs::GetValue("playerId", "0")); }
  // Until what was changed before has arrived.
  void WaitForUpload() {
    const std::string start = "/players/" + std::to_string(PlayerId()) + "?lastStateUpdate";
    const int before = Asked(start);
    WaitFor([&] { return Asked(start) >= before + 2; }, 60);
  }
  std::string Stored(const std::string& state) {
    for (const StateRawData& row :
         application->ModuleContainer()->Get<GameDbInitializer>()->GameDB()->LoadStateRawData()) {
      if (row.ID == state) return row.RawData;
    }
    return "none";
  }

  std::shared_ptr<std::vector<FlowDisconnectReason>> disconnects;
  std::shared_ptr<int> synced;
};

TEST_F(ModelSyncTest, WithoutAServerNothingIsSentAndNothingWaits) {
  Configure("oFF");
  Start();
  Frames(1);
  EXPECT_TRUE(application->InjectionServicesInitDone());
  Sync().GetServerTime();
  Sync().SyncData();
  RunFor(10);
  EXPECT_TRUE(server.web.Requests().empty());
}

// The phone is lost, and the player comes back on another one.
TEST_F(ModelSyncTest, BringsAPlayerBack) {
  Configure("Continuous");
  StartGame();
  EXPECT_EQ(Sync().State(), State::Connected);
  EXPECT_EQ(*synced, 1);
  EXPECT_THAT(server.Players(), ElementsAre(1));
  Db().UpdateState("currencyState", R"({"currencies":[{"id":"coins","amount":77}]})");
  WaitForUpload();
  EXPECT_THAT(server.States(1).at("currencyState"), HasSubstr("77"));
  Kill();
  std::filesystem::remove_all(Files::PersistentFolder());
  Preferences::Reload();
  StartGame();
  EXPECT_EQ(PlayerId(), 2) << "somebody new, until there is a login";
  const auto states = Listen<SyncStatesSignal, std::vector<std::string>>();
  Sync().SwitchUserAndRestartFlow("1");
  WaitFor([&] { return !states->empty(); });
  EXPECT_THAT(Stored("currencyState"), HasSubstr("77"));
  EXPECT_EQ(Sync().State(), State::Connected);
}

}  // namespace
}  // namespace Orvane

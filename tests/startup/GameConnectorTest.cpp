#include "startup/GameConnector.h"

#include "kernel/IGeneralDialogService.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/GeneralDialogData.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Presses the button that the test has named for each dialog.
class Player : public BehaviourService, public IGeneralDialogService {
 public:
  std::shared_ptr<IModalHandle> Show(std::shared_ptr<GeneralDialogData> data, bool, bool, bool) override {
    dialogs.push_back(data->title + ": " + data->message);
    data->buttons.at(presses.empty() ? 1 : presses.front())->Dispatch();
    if (!presses.empty()) presses.erase(presses.begin());
    return std::make_shared<AppModalHandle>();
  }
  inline static std::vector<std::string> dialogs;
  inline static std::vector<std::size_t> presses;  // 0 tries again, 1 goes on
};

class GameConnectorTest : public OnlineTest {
 protected:
  std::vector<std::string> Connect(const std::string& syncType = "OnDemand") {
    [[maybe_unused]] static const bool isKnown =
        (Types::Add<Player, IGeneralDialogService>("Test.Player"), true);
    Player::dialogs.clear();
    WriteResource("Framework/Orvane_Application.template.json",
                  R"({ "name": "A", "components": [ { "GameApplication": {} }, { "Player": {} } ] })");
    Configure(syncType);
    application = GameApplication::CreateInstanceSync();
    const auto connector = application->Host().Add<GameConnector>();
    const auto task = connector->GetInitializer(application->ModuleContainer());
    const RoutineHandle wait = application->StartWait(task);
    WaitFor([&] { return wait.Ended(); }, 60);
    return Player::dialogs;
  }
};

TEST_F(GameConnectorTest, AServerThatAnswersIsNotMentioned) {
  EXPECT_THAT(Connect(), IsEmpty());
  EXPECT_EQ(Asked("/version"), 1);
}

TEST_F(GameConnectorTest, AGameWithoutAServerAsksNobody) {
  EXPECT_THAT(Connect("Off"), IsEmpty());
  EXPECT_TRUE(server.web.Requests().empty());
}

TEST_F(GameConnectorTest, ThePlayerTriesAgainOrGoesOn) {
  server.web.Answer("/version", {.body = R"({"error":{"code":17,"title":"New clothes!","message":"shop"}})"});
  server.web.Answer("/version", {.body = R"({"error":{"code":1}})"});
  server.web.Answer("/version", {.body = R"({"error":{ and no more)"});
  server.web.Answer("/version", {.status = 404});
  Player::presses = {0, 0, 0, 1};
  const std::string maintenance =
      "Server under maintenance: Server is under maintenance. Please try again in 1 hour.";
  EXPECT_THAT(Connect(), ElementsAre("New clothes!: You must update your game - update initiated (url=shop).",
                                     maintenance, maintenance, ": "));
}

}  // namespace
}  // namespace Orvane

// The parts of screens that show the online services, as a scene names them.
#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/ServerTime.h"
#include "data/SocialStateModel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "engine/view/Drawing.h"
#include "engine/view/View.h"
#include "network/NetworkCheck.h"
#include "online/CounterViews.h"
#include "online/EnergySystemService.h"
#include "online/EventSystemService.h"
#include "online/EventViews.h"
#include "online/Online.h"
#include "online/OnlineButtons.h"
#include "online/RequestsManager.h"
#include "publishing/ISocialService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::IsEmpty;

class Internet : public NetworkCheck {
 public:
  bool isThere = true;
  int complaints = 0;
  bool HasInternetConnection() override { return isThere; }
  void ShowNoConnectionPopup(const std::string&, const std::string&) override { ++complaints; }
};

class GameService : public NullSocialProvider {
 public:
  bool isIn = true;
  int questions = 0;
  bool IsAuthenticated() const override { return isIn; }
  void Authenticate() override { ++questions; }
};

class ViewsTest : public OnlineTest {
 protected:
  ViewsTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterViewTypes(), RegisterUiTypes(), RegisterOnlineTypes(), true);
    OnlineTest::Configure("Off");
    Start();
    internet = Provide<NetworkCheck, Internet>();
    service = Provide<ISocialService, GameService>();
    Frames(1);
    Drawing::SetFrames(false);
    QvPlayerPrefs::SetValue("playerId", "1");
    Get<ServerTime>().Set("2024-06-15T12:00:00");
  }
  ~ViewsTest() override { Drawing::SetFrames(true); }

  // A view with these members. Beside it are objects to show, and others for texts and pictures.
  template <class View>
  Ref<View> Show(const std::string& name, const std::string& members) {
    LoadScene(R"({"objects":[{"name":"Screen","children":[
        {"name":"View","components":[{"Button":{}},{"Image":{}},{")" +
              name + R"(":{)" + members + R"(}}]},
        {"name":"Some"},{"name":"All"},{"name":"None"},
        {"name":"Text","components":[{"Label":{}}]},{"name":"Time","components":[{"Label":{}}]},
        {"name":"Input","components":[{"TextInput":{}}]},
        {"name":"Picture","components":[{"TextureImage":{}}]},
        {"name":"Prize","components":[{"TextureImage":{}}]}]}]})");
    return Part("View")->Get<View>();
  }
  Ref<SceneObject> Part(const char* name) { return Find("Screen")->Child(std::string_view(name)); }
  std::string Text(const char* label) { return Part(label)->Get<Label>()->Text(); }
  std::string Shown() {
    std::string shown;
    for (const char* name : {"Some", "All", "None"}) shown += Part(name)->Active() ? name : "";
    return shown;
  }
  void Pass(TimeSpan time) {
    auto& clock = Get<ServerTime>();
    clock.SetSkipTimeForDebug(clock.SkipTimeForDebug() + time);
    RunFor(1.1);
  }
  void Receive(const std::string& table, const std::string& id, const std::string& members) {
    Get<IGameDB>().SaveSharedState(table, id, R"({"id":")" + id + "\"" + members + "}");
    Get<SyncSharedStateSignal>().Dispatch({table});
  }
  void Event(const std::string& id, const std::string& end, const std::string& assets = "") {
    ContextsTest::Configure("event_config", id,
                            R"({"id":")" + id + R"(","startTime":"06/01/2024 00:00:00","endTime":")" + end +
                                R"(","assets":[)" + assets + "]}");
  }

  std::shared_ptr<Internet> internet;
  std::shared_ptr<GameService> service;
};

TEST_F(ViewsTest, EnergyIsCounted) {
  Get<EnergySystemService>().FirstTimeRun();
  Show<EnergyCounterView>("EnergyCounterView",
                          R"("partialEnergyList":["Screen/Some"],"fullEnergyList":["Screen/All"],
      "emptyEnergyList":["Screen/None"],"energyCounter":"Screen/Text","timerCounter":"Screen/Time")");
  EXPECT_EQ(Text("Text") + " " + Text("Time") + " " + Shown(), "5 Full All");
  Get<EnergySystemService>().ConsumeEnergy(5);
  EXPECT_EQ(Text("Text") + " " + Shown(), "0 None");
  Pass({});
  EXPECT_EQ(Text("Text") + " " + Shown(), "5 All") << "the last charge is long ago";
  Get<EnergySystemService>().ConsumeEnergy(2);
  Pass({0, 1, 0});
  EXPECT_EQ(Text("Text") + " " + Shown(), "3 Some");
  EXPECT_THAT(Text("Time"), testing::StartsWith("3:5"));
  Pass({0, 4, 10});
  EXPECT_EQ(Text("Text") + " " + Text("Time"), "4 5:00");
}

TEST_F(ViewsTest, WhatWaitsIsCounted) {
  Event("a", "06/15/2024 12:30:00");
  Event("b", "06/15/2024 12:30:00");
  Show<MessagesView>("MessagesView", R"("messagesType":"All","newCounter":"Screen/Text",
      "newMessagesArrivedUI":["Screen/Some"],"noNewMessagesUI":["Screen/None","Screen/All"])");
  EXPECT_EQ(Shown(), "AllNone");
  Receive("event_state", "a", "");
  Receive("event_state", "b", "");
  Get<ServerTime>().Set("2024-06-15T13:00:00");
  Receive("request_state", "r", R"(,"sender":"2","receiver":"1","status":0)");
  EXPECT_EQ(Text("Text") + " " + Shown(), "3 Some");
}

// As a list of friends makes them.
TEST_F(ViewsTest, AButtonMadeByCodeKnowsItsFriend) {
  Show<SendRequestView>("SendRequestView", "");
  const auto object = SceneObject::Create("friend");
  object->Add<SendRequestView>()->friendID = {"2"};
  Frames(1);
  EXPECT_TRUE(object->Active());
}

TEST_F(ViewsTest, AFriendIsAskedOnce) {
  const auto button = Show<SendRequestView>(
      "SendRequestView", R"("requestType":"gift","friendID":["2"],"sendRequestButton":"Screen/View")");
  EXPECT_TRUE(button->sendRequestButton->Usable());
  for (int i = 0; i < 2; ++i) button->OnClick();
  EXPECT_FALSE(button->sendRequestButton->Usable());
  EXPECT_EQ(Get<RequestStateModel>().GetAllSharedState().size(), 1u);
}

TEST_F(ViewsTest, OnlyWhoCanBeAskedHasAButton) {
  const auto isShown = [this](const char* friends) {
    Show<SendRequestView>("SendRequestView", std::string(R"("friendID":)") + friends);
    return Part("View")->Active();
  };
  EXPECT_TRUE(isShown(R"(["2"])"));
  EXPECT_FALSE(isShown(R"(["1"])")) << "the player";
  EXPECT_FALSE(isShown("[]"));
  service->isIn = false;
  EXPECT_FALSE(isShown(R"(["2"])"));
}

TEST_F(ViewsTest, AnItemIsBoughtOnline) {
  ContextsTest::Configure("item_config", "hat",
                          R"({"id":"hat","costs":[{"key":"soft","value":3},{"key":"soft","value":4}]})");
  Get<CurrencyStateModel>().IncreaseCurrency(CurrenciesType::soft, 7);
  const auto button = Show<BuyItemButtonView>("BuyItemButtonView", R"("itemID":"hat","price":"Screen/Text")");
  EXPECT_EQ(Text("Text"), "7");
  internet->isThere = false;
  button->OnClick();
  EXPECT_EQ(internet->complaints, 1);
  EXPECT_FALSE(Get<InventoryStateModel>().HasItem("hat"));
  internet->isThere = true;
  button->OnClick();
  EXPECT_TRUE(Get<InventoryStateModel>().HasItem("hat"));
}

TEST_F(ViewsTest, TheLeaderboardIsForThoseWhoAreSignedIn) {
  const auto shown = Count<RequestShowLeaderboardSignal>();
  const auto button = Show<LeaderboardButtonView>("LeaderboardButtonView", "");
  for (const auto& [isOnline, isIn] :
       {std::pair(false, false), std::pair(true, false), std::pair(true, true)}) {
    internet->isThere = isOnline;
    service->isIn = isIn;
    button->OnClick();
  }
  EXPECT_EQ(internet->complaints, 1);
  EXPECT_EQ(service->questions, 1);
  EXPECT_EQ(*shown, 1);
}

TEST_F(ViewsTest, ANameIsNeededToTakePart) {
  const auto view = Show<EventPlayerNameView>("EventPlayerNameView", R"("nameTextInput":"Screen/Input")");
  const auto nameAfter = [&](const std::string& name) {
    view->nameTextInput->SetText(name);
    view->OnClick();
    return Get<SocialStateModel>().GetPlayerName().value_or("");
  };
  const std::string longest(99, 'x');
  EXPECT_EQ(nameAfter(longest), longest) << "kept, though no event is on";
  for (const std::string& name : {std::string(100, 'x'), std::string(), std::string(" ")})
    EXPECT_EQ(nameAfter(name), longest);
  internet->isThere = false;
  EXPECT_EQ(nameAfter("Zoé"), longest);
}

TEST_F(ViewsTest, AnEventHasABanner) {
  std::string assets;
  for (const auto& [name, width] : {std::pair("banner", 5), std::pair("prize", 6)}) {
    const std::string path = std::string("/") + name + ".png";
    const auto png = Texture(width, 1).EncodePng();
    server.web.Answer(path, {.body = std::string(reinterpret_cast<const char*>(png.data()), png.size())});
    assets += std::string(assets.empty() ? "" : ",") + R"({"assetType":0,"value":")" +
              server.web.Address(path) + "\"}";
  }
  Event("summer", "07/01/2024 00:00:00", assets);
  const auto view = Show<EventAvailableView>("EventAvailableView",
                                             R"("bannerImage":"Screen/Picture","prizeImage":"Screen/Prize")");
  WaitFor([&] { return view->bannerImage->Texture() && view->prizeImage->Texture(); });
  EXPECT_EQ(view->bannerImage->Texture()->Width(), 5);
  EXPECT_EQ(view->prizeImage->Texture()->Width(), 6);
  Receive("event_state", "summer", "");
  const auto current = Show<EventCurentView>("EventCurentView", R"("bannerImage":"Screen/Picture")");
  WaitFor([&] { return current->bannerImage->Texture() != nullptr; });
  EXPECT_EQ(current->bannerImage->Texture()->Width(), 5);
}

}  // namespace
}  // namespace Orvane

#include "online/SocialViews.h"

#include "data/RelationshipStateModel.h"
#include "data/SocialStateModel.h"
#include "engine/ui/Button.h"
#include "engine/view/Texture.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/ModelSignals.h"
#include "online/Online.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class Map : public Component, public IMapImagesDisplayer {
 public:
  void DisplayImageForLevel(int level, std::shared_ptr<Texture> image) override {
    shown.push_back(std::to_string(level) + ": " + std::to_string(image->Width()));
  }
  inline static std::vector<std::string> shown;
};

class SocialViewsTest : public OnlineTest {
 protected:
  SocialViewsTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterOnlineTypes(), Types::Add<Map, IMapImagesDisplayer>("Test.Map"), true);
    Map::shown.clear();
    Configure("Off");
    Start();
    Frames(1);
  }
  void AddFriend(const std::string& id, int level, int width) {
    const auto png = Texture(width, 1).EncodePng();
    AddFriend(id, level, std::string(reinterpret_cast<const char*>(png.data()), png.size()));
  }
  void AddFriend(const std::string& id, int level, const std::string& picture) {
    const std::string path = "/" + id + ".png";
    server.web.Answer(path, {.body = picture});
    Get<IGameDB>().SaveSharedState("relationship_state", id,
                                   R"({"id":")" + id + R"(","progress":{"maxLevel":)" +
                                       std::to_string(level) + R"(},"image":{"value":")" +
                                       server.web.Address(path) + "\"}}");
  }
};

TEST_F(SocialViewsTest, FriendsStandWhereTheyHaveGotTo) {
  Get<RelationshipStateModel>();
  AddFriend("anna", 3, 5);
  AddFriend("ben", 7, 6);
  AddFriend("new", 0, 7);
  AddFriend("shy", 4, "no picture");
  Get<SyncSharedStateSignal>().Dispatch({"relationship_state"});
  const auto object = SceneObject::Create("map");
  object->Add<Map>();
  object->Add<SocialMapView>();
  WaitFor([&] { return Map::shown.size() >= 2; });
  RunFor(1);
  EXPECT_THAT(Map::shown, UnorderedElementsAre("3: 5", "7: 6"));
}

TEST_F(SocialViewsTest, TheLoginButtonLogsInWhoIsNotKnownYet) {
  struct Network : NullSocialNetworkProvider {
    void Login() override { ++logins; }
    void InviteFriends() override { ++invitations; }
    int logins = 0, invitations = 0;
  };
  const auto network = std::make_shared<Network>();
  Main().Rebind<ISocialNetworkService>().ToValue(network).CrossContext();
  const auto object = SceneObject::Create("login");
  const auto button = object->Add<Button>();
  const auto login = object->Add<FacebookLoginButtonView>();
  const auto invite = object->Add<InviteFriendsButtonView>();
  Frames(1);
  invite->OnClick();
  login->Login();
  network->isLoggedIn = true;
  network->userId = "me";
  login->Login();
  EXPECT_EQ(network->logins, 3);
  Get<SocialStateModel>().SetFacebookId("me");
  login->Login();
  invite->OnClick();
  EXPECT_EQ(network->logins, 3);
  EXPECT_EQ(network->invitations, 1);

  login->HideAfterLogin = false;
  login->OnLogin(SocialNetwork::Facebook);
  EXPECT_TRUE(object->Active() && button->Usable());
  login->DisableAfterLogin = true;
  login->OnLogin(SocialNetwork::Facebook);
  EXPECT_TRUE(object->Active() && !button->Usable());
  login->HideAfterLogin = true;
  login->OnLogin(SocialNetwork::Facebook);
  EXPECT_FALSE(object->Active());
}

}  // namespace
}  // namespace Orvane

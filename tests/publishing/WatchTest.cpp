// A child who taps on what is locked: from the map on, by taps alone.
#include "characters/MivoRoleDress.h"
#include "data/GameElementData.h"
#include "engine/scene/Time.h"
#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/common/GameButtonStateControl.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class WatchTest : public ActivityTest {
 protected:
  // From the map, as the player goes.
  WatchTest() {
    Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
    Play::Tap(FindByKey<MivoUINormalButton>("DressUp")->Host());
    WaitForScene("Dressup");
    RunFor(1);
  }

  // Every third thing opens with a video.
  static Ref<MivoDressupItemButton> Item(std::size_t index) {
    return Scenes::FindComponent<MivoDressupUIControl>()->ItemButtons().at(index);
  }
  static void Tap(std::size_t index) { Play::Tap(Item(index)->Host()); }
  static bool IsWorn(std::size_t index) {
    const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
    return role->Dress()->ItemIsDressed(Item(index)->DressItemData()->id);
  }
  static bool IsQuiet() { return MivoRoot::GetInstance<SoundManager>()->IsLayerMuted(SoundLayer::Music); }
};

TEST_F(WatchTest, ALockedDressIsWornAfterAVideo) {
  Tap(2);
  RunFor(1.7);
  Picture("video");
  EXPECT_FALSE(IsWorn(2));
  EXPECT_TRUE(IsQuiet());
  // Fingers cannot wait.
  Tap(3);
  Tap(5);
  WatchVideo();
  Picture("video-worn");
  EXPECT_TRUE(IsWorn(2));
  EXPECT_FALSE(IsQuiet());
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);

  Tap(3);
  EXPECT_TRUE(IsWorn(3));
  Tap(2);
  EXPECT_TRUE(IsWorn(2)) << "it stays open";
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
}

// A video that the phone refuses, or that the player breaks off, opens nothing and holds nothing up: the next
// tap asks again. It pays for what was tapped last, and once.
TEST_F(WatchTest, OnlyAWatchedVideoPays) {
  phone.Answer("RewardedAds.show", false);
  Tap(2);
  RunFor(1);
  phone.Answer("RewardedAds.show", true);
  Tap(2);
  RunFor(1);
  phone.Send("OnRewardedAdsClosed", R"({"shouldReward":false})");
  RunFor(1);
  EXPECT_FALSE(IsWorn(2));
  EXPECT_FALSE(IsQuiet());
  Tap(5);
  RunFor(1);
  phone.Send("OnRewardedAdsClosed", R"({"shouldReward":true})");
  phone.Send("OnRewardedAdsClosed", R"({"shouldReward":true})");
  RunFor(1);
  EXPECT_EQ(phone.Count("RewardedAds.show"), 3);
  EXPECT_TRUE(IsWorn(5));
  EXPECT_FALSE(IsWorn(2));
  EXPECT_FALSE(IsQuiet());
}

// It is refused, and whoever watches the first video gets what that was for.
TEST_F(WatchTest, AnotherRequestTakesNothingFromWhoeverWatches) {
  Tap(2);
  RunFor(1);
  MivoRoot::GetInstance<RequestRewardedAdsSignal>()->Dispatch(GameElementData::CreateState("coins", 5));
  RunFor(1);
  EXPECT_TRUE(IsQuiet());
  WatchVideo();
  EXPECT_TRUE(IsWorn(2));
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
}

// Its lock says why nothing happens, and all else is there to play with.
TEST_F(WatchTest, WithoutAVideoALockShakesItsHead) {
  phone.SetReady("RewardedAds", false);
  RunFor(0.5);
  const auto lock = Item(2)->Host().Find<GameButtonStateControl>()->LockLabel();
  EXPECT_TRUE(lock->Active());
  Tap(2);
  Frames(2);
  EXPECT_NE(lock->Transform().LocalAngles().z, 0);
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
  Tap(3);
  EXPECT_TRUE(IsWorn(3));
}

}  // namespace
}  // namespace Game

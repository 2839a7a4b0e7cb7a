#include "studio/screens/MivoAdsControl.h"

#include "data/GameElementData.h"
#include "engine/core/DateTime.h"
#include "studio/records/IMivoLockableStateControl.h"
#include "studio/screens/MivoGlobalData.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Badge : public Component, public IMivoLockableStateControl {
 public:
  std::string key = "hat";
  std::string GetRVKey() const override { return key; }
  void OnRvReleased() override { trace.push_back("unlocked " + key); }
};

class ForgetfulData : public MivoGlobalData {
 public:
  void ClearRvRelease() override { trace.push_back("forgotten"); }
};

class AdsControlTest : public StudioTest {
 protected:
  AdsControlTest() {
    ads->isReady = true;
    StartController();
    control = MivoMainController::AdsControl();
    Get<RequestRewardedAdsSignal>().AddListener(
        RequestRewardedAdsSignal::Listener([this](const auto& reward) { requested = reward; }));
  }
  ~AdsControlTest() override { DateTime::SetClock(std::nullopt); }

  static Ref<Badge> MakeBadge() { return SceneObject::Create("badge")->Add<Badge>(); }
  void End(bool isWatched) { Get<RewardedAdResultSignal>().Dispatch(isWatched, requested); }

  Ref<MivoAdsControl> control;
  std::shared_ptr<GameElementData> requested;
};

TEST_F(AdsControlTest, AWatchedVideoUnlocksWhatItWasAskedFor) {
  const auto badge = MakeBadge();
  EXPECT_TRUE(control->RequesetRV(badge));
  EXPECT_EQ(requested->key, "hat");
  EXPECT_FALSE(control->RequesetRV(badge)) << "one at a time";
  EXPECT_TRUE(control->IsRVRequesting());
  End(true);
  EXPECT_THAT(trace, ElementsAre("unlocked hat"));
  EXPECT_TRUE(control->IsRVRequesting()) << "the touch that closed the video starts nothing";
  Frames(1);
  EXPECT_FALSE(control->IsRVRequesting());
}

TEST_F(AdsControlTest, OtherResultsUnlockNothing) {
  const auto badge = MakeBadge();
  control->RequesetRV(badge);
  End(false);
  Frames(1);
  EXPECT_FALSE(control->IsRVRequesting());
  control->RequesetRV(badge);
  const auto own = std::exchange(requested, GameElementData::CreateState("shoes", 0));
  End(true);
  EXPECT_THAT(trace, IsEmpty());
  requested = own;
  End(true);
  EXPECT_THAT(trace, ElementsAre("unlocked hat")) << "whoever watches it is paid all the same";
  Frames(1);
  EXPECT_FALSE(control->IsRVRequesting());
  Get<RewardedAdReadySignal>().Dispatch(false);
  EXPECT_FALSE(control->RequesetRV(badge)) << "there is none to watch";
}

// A list that is filled anew while the video plays has another badge for the item.
TEST_F(AdsControlTest, TheUnlockSurvivesItsBadge) {
  const auto badge = MakeBadge();
  control->RequesetRV(badge);
  DestroyNow(badge->Host());
  MakeBadge()->key = "shoes";
  MakeBadge();
  End(true);
  EXPECT_THAT(trace, ElementsAre("unlocked hat"));
}

// A list may use its badges again for other items.
TEST_F(AdsControlTest, ABadgeThatStandsForAnotherItemByThenOpensNothing) {
  const auto badge = MakeBadge();
  control->RequesetRV(badge);
  badge->key = "shoes";
  End(true);
  EXPECT_THAT(trace, IsEmpty());
  Frames(1);
  badge->key = "hat";
  control->RequesetRV(badge);
  badge->key = "shoes";
  MakeBadge();
  End(true);
  EXPECT_THAT(trace, ElementsAre("unlocked hat"));
}

TEST_F(AdsControlTest, AnAdWithoutALocationIsTheOneBetweenScenes) {
  Get<MivoGlobalRecordModel>().SetFirstTimeFlowOver(true);
  std::shared_ptr<ApplicationLocation> asked;
  Get<RequestInterstitialSignal>().AddListener([&](const auto& location) { asked = location; });
  control->Run(control->ShowInterstitial(nullptr, nullptr, nullptr));
  EXPECT_EQ(asked, ApplicationLocation::SceneTransitions);
}

TEST_F(AdsControlTest, WhoWasAwayForLongLosesWhatVideosUnlocked) {
  GameContext().Binder().Unbind<MivoGlobalData>();
  MivoRoot::BindValue<MivoGlobalData>(std::make_shared<ForgetfulData>());
  const DateTime start = DateTime::UtcNow();
  for (const auto& [seconds, isForgotten] : {std::pair(300, false), std::pair(301, true)}) {
    trace.clear();
    DateTime::SetClock(start);
    control->OnFocus(false);
    DateTime::SetClock(start + TimeSpan::FromSeconds(seconds));
    control->OnFocus(true);
    EXPECT_EQ(trace.size(), isForgotten) << seconds;
  }
}

}  // namespace
}  // namespace Tamsel

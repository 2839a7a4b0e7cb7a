// Every kind of ad, ready, shown, refused and closed in each order: nobody is paid twice or left waiting, and
// the game is afterwards as it was.
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/view/Camera.h"
#include "publishing/HalvoBannerAdsProvider.h"
#include "publishing/HalvoLocations.h"
#include "publishing/HalvoRewardedAds.h"
#include "tests/publishing/HalvoTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr char kWatched[] = R"({"shouldReward":true})", kBrokenOff[] = R"({"shouldReward":false})";

// ---- Ready

TEST_F(HalvoTest, ReadyComesAfterTheLastOfThree) {
  const std::string consent = "OnConsentProcessDone", openAd = "CloseLoadingScreen";
  for (const auto& [first, last] : {std::pair(consent, openAd), {openAd, consent}}) {
    SCOPED_TRACE(last);
    KeepPhoneQuiet();
    int ready = 0;
    Hub().onHalvoReady().Add([&] { ++ready; });
    Start();
    RunFor(1);
    phone.Send(first, R"({"result":true})");
    RunFor(1);
    EXPECT_EQ(ready, 0);
    phone.Send(last, R"({"result":true})");
    RunFor(0.19);
    EXPECT_EQ(ready, 0);
    RunFor(0.1);
    EXPECT_EQ(ready, 1);
    FrameLoop::SetPaused(true);
    FrameLoop::SetPaused(false);
    RunFor(0.3);
    EXPECT_EQ(ready, 2) << "each return to the game begins a session";
    End();
  }
}

// ---- Videos

class VideoTest : public HalvoTest {
 protected:
  VideoTest() {
    Start();
    videos = Make<HalvoRewardedAdsProvider>();
    locations = Make<HalvoLocationManagerProvider>();
    binder->Get<RewardedAdWillShowSignal>()->AddListener(Callback<>([this] { events.push_back("begins"); }));
    binder->Get<RewardedAdClosedSignal>()->AddListener(
        Callback<bool>([this](bool isWatched) { events.push_back(isWatched ? "watched" : "unwatched"); }));
    binder->Get<PauseGameMusicSignal>()->AddListener(
        Callback<bool>([this](bool isPaused) { isQuiet = isPaused; }));
    phone.Answer("RewardedAds.show", true);
  }
  // Notes the answer under this name.
  void Ask(const std::string& name) {
    videos->ShowAd()
        .Then([this, name](bool isWatched) { events.push_back(name + (isWatched ? " paid" : " unpaid")); })
        .OnError([this, name](const std::string&) { events.push_back(name + " failed"); });
  }
  void Close(const char* message) {
    phone.Send("OnRewardedAdsClosed", message);
    Frames(2);
  }

  std::shared_ptr<HalvoRewardedAdsProvider> videos;
  std::shared_ptr<HalvoLocationManagerProvider> locations;  // tells of the music
  bool isQuiet = false;
};

TEST_F(VideoTest, EachIsAnsweredOnce) {
  Ask("a");
  EXPECT_TRUE(videos->IsAdPlaying());
  EXPECT_TRUE(isQuiet);
  Close(kWatched);
  Close(kWatched);
  EXPECT_FALSE(videos->IsAdPlaying());
  EXPECT_FALSE(isQuiet);
  Ask("b");
  Close(kBrokenOff);
  Ask("c");
  Close("no JSON at all");
  EXPECT_THAT(events, ElementsAre("begins", "watched", "a paid", "begins", "unwatched", "b unpaid", "begins",
                                  "unwatched", "c unpaid"));
}

// The next video must not pay for it.
TEST_F(VideoTest, ARefusalIsAnsweredAtOnce) {
  phone.Answer("RewardedAds.show", false);
  Ask("a");
  EXPECT_THAT(events, ElementsAre("unwatched", "a unpaid"));
  EXPECT_FALSE(isQuiet);
  phone.Answer("RewardedAds.show", true);
  Ask("b");
  Close(kWatched);
  EXPECT_THAT(events, ElementsAre("unwatched", "a unpaid", "begins", "watched", "b paid"));
}

TEST_F(VideoTest, TheNextOneMayBeginWhileTheLastIsToldOf) {
  for (const bool isShown : {false, true}) {
    events.clear();
    binder->Get<RewardedAdClosedSignal>()->AddOnce(Callback<bool>([&](bool) {
      phone.Answer("RewardedAds.show", isShown);
      Ask("b");
      phone.Answer("RewardedAds.show", true);
    }));
    Ask("a");
    Close(kWatched);
    EXPECT_EQ(videos->IsAdPlaying(), isShown);
    EXPECT_EQ(isQuiet, isShown);
    if (isShown) Close(kWatched);
    EXPECT_EQ(std::ranges::count(events, "a paid"), 1);
    EXPECT_EQ(std::ranges::count(events, isShown ? "b paid" : "b unpaid"), 1);
    EXPECT_FALSE(videos->IsAdPlaying());
    EXPECT_FALSE(isQuiet);
  }
}

// Whoever asks twice is told so, and whoever watches is paid.
TEST_F(VideoTest, ASecondOneAtATimeIsAnError) {
  Ask("a");
  Ask("b");
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
  Close(kWatched);
  Ask("c");
  Close(kWatched);
  EXPECT_THAT(events, ElementsAre("begins", "b failed", "watched", "a paid", "begins", "watched", "c paid"));
}

// The phone may tell the end and the result in any order.
TEST_F(VideoTest, TheTwoHalvesOfItsEndMakeOneEvent) {
  const std::string close = "OnRewardedAdDidClose", reward = "OnRewardedAdShouldReward";
  for (const auto& [first, last] : {std::pair(close, reward), {reward, close}}) {
    events.clear();
    SendToHub(first);
    Frames(2);
    EXPECT_THAT(events, IsEmpty());
    SendToHub(last);
    SendToHub(last);
    Frames(2);
    EXPECT_THAT(events, ElementsAre("watched"));
    SendToHub("OnRewardedAdWillShow");
    Frames(2);
  }
}

// ---- Locations

class LocationTest : public HalvoTest {
 protected:
  using Result = std::shared_ptr<LocationResult>;

  LocationTest() { Begin(); }
  void Begin() {
    for (const char* service : {"Interstitials", "CrossPromotion", "Promotion"})
      Phone::SetReady(service, true);
    phone.Answer("show", true);
    phone.Answer("showStand", true);
    Start();
    locations = Make<HalvoLocationManagerProvider>();
  }
  void Show(const ApplicationLocation::Shared& location) {
    locations->Show(location).Then(
        [this](const Result& result) { events.push_back(result->success ? "shown" : "refused"); });
  }
  void NoteCloses() {
    binder->Get<LocationClosedSignal>()->AddListener(Callback<Result>(
        [this](const Result& result) { events.push_back("closed " + result->location->Name()); }));
  }
  void Close(const char* message) {
    phone.Send(message);
    Frames(2);
  }

  std::shared_ptr<HalvoLocationManagerProvider> locations;
};

TEST_F(LocationTest, EachKindComesAndGoes) {
  NoteCloses();
  struct Case {
    ApplicationLocation::Shared location;
    const char* closed;
    bool hasSource, playsMusic;
  };
  for (const auto& [location, closed, hasSource, playsMusic] :
       {Case{ApplicationLocation::SceneTransitions, "OnInterstitialClosed", false, true},
        Case{ApplicationLocation::MoreApps, "OnPromotionClosed", true, false},
        Case{ApplicationLocation::AppLoaded, "OnCrossPromotionClosed", false, true}}) {
    SCOPED_TRACE(location->Name());
    events.clear();
    Result result;
    locations->Show(location).Then([&](const Result& shown) { result = shown; });
    ASSERT_TRUE(result && result->success);
    EXPECT_EQ(result->sourceAssigned, hasSource);
    EXPECT_EQ(result->playsMusic, playsMusic);
    EXPECT_TRUE(locations->IsViewVisible());
    Close(closed);
    Close(closed);
    EXPECT_FALSE(locations->IsViewVisible());
    EXPECT_THAT(events, ElementsAre("closed " + location->Name()));
  }
}

TEST_F(LocationTest, ARefusalIsOverAtOnce) {
  NoteCloses();
  phone.Answer("show", false);
  Show(ApplicationLocation::SceneTransitions);
  EXPECT_THAT(events, ElementsAre("closed sceneTransitions", "refused"));
  Phone::SetReady("Interstitials", false);
  Show(ApplicationLocation::SceneTransitions);
  EXPECT_THAT(events, ElementsAre("closed sceneTransitions", "refused", "refused"));
}

// Also when the scene changes meanwhile, and when the next ad begins in the moment in which one ends.
TEST_F(LocationTest, NoTouchGoesThroughAnAd) {
  LoadScene(R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": { "touchLayers": 7 } } ] },
    { "name": "Buttons", "components": [ { "Canvas": {} } ] },
    { "name": "Mask", "components": [ { "Canvas": {} }, { "FadeGroup": { "usable": false } } ] },
    { "name": "Gone", "components": [ { "Canvas": {} } ] } ] })");
  const Ref<Camera> camera = Find("Camera")->Get<Camera>();
  const Ref<FadeGroup> mask = Find("Mask")->Get<FadeGroup>();
  binder->Get<LocationClosedSignal>()->AddOnce(
      Callback<Result>([&](const Result&) { Show(ApplicationLocation::SceneTransitions); }));
  Show(ApplicationLocation::SceneTransitions);
  for (int i = 0; i < 2; ++i) {
    const Ref<Camera> late = SceneObject::Create("Late")->Add<Camera>();
    Frames(2);
    EXPECT_EQ(camera->TouchLayers(), 0u);
    EXPECT_EQ(late->TouchLayers(), 0u);
    EXPECT_FALSE(Find("Buttons")->Get<FadeGroup>()->Touchable());
    EXPECT_FALSE(mask->Touchable());
    if (i == 0) DestroyNow(Find("Gone"));
    Close("OnInterstitialClosed");
    EXPECT_EQ(late->TouchLayers(), i == 0 ? 0 : Camera::kAllLayers);
  }
  EXPECT_EQ(camera->TouchLayers(), 7u);
  EXPECT_FALSE(Find("Buttons")->Get<FadeGroup>());
  EXPECT_TRUE(mask->Touchable());
  EXPECT_FALSE(mask->Usable()) << "a mask that let nothing be used does so again";
}

// The one on the screen goes on, and still ends.
TEST_F(LocationTest, ASecondOneIsRefused) {
  NoteCloses();
  Show(ApplicationLocation::SceneTransitions);
  Show(ApplicationLocation::MoreApps);
  EXPECT_EQ(phone.Count("showStand"), 0);
  Close("OnInterstitialClosed");
  EXPECT_THAT(events, ElementsAre("shown", "refused", "closed sceneTransitions"));
}

TEST_F(LocationTest, ASessionBeginsWithOneAd) {
  for (int i = 0; i < 2; ++i) {
    Show(ApplicationLocation::AppLoaded);
    Close("OnCrossPromotionClosed");
    Show(ApplicationLocation::AppLoaded);
    EXPECT_THAT(events, ElementsAre("shown", "refused")) << "start " << i;
    events.clear();
    locations = nullptr;
    End();
    Begin();
  }
}

// ---- Music

TEST_F(HalvoTest, MusicWaitsForAllWhoWantItQuiet) {
  Start();
  Hub().pauseGameMusicEvent.Add([this](bool isPaused) { events.push_back(isPaused ? "pause" : "play"); });
  const struct {
    const char* caller;
    int attributes;
    bool pause;
    const char* heard;
  } steps[] = {{"locMgr", 2, true, "pause"},     {"inGameplay", 2, true, "pause"}, {"locMgr", 2, false, ""},
               {"inGameplay", 2, false, "play"}, {"splash", 1, true, ""},          {"locMgr", 2, false, ""},
               {"splash", 1, false, ""},         {"locMgr", 2, false, "play"}};
  for (const auto& [caller, attributes, pause, heard] : steps) {
    events.clear();
    Hub().PauseGameMusicEventNotification(attributes, pause, caller);
    EXPECT_EQ(events.empty() ? "" : events[0], heard) << caller << pause;
  }
}

// Whoever has let go of it meanwhile was not heard, and the stand of other games has no music of its own.
TEST_F(LocationTest, MusicReturnsAfterAnAd) {
  bool isQuiet = false;
  binder->Get<PauseGameMusicSignal>()->AddListener(
      Callback<bool>([&](bool isPaused) { isQuiet = isPaused; }));
  for (const auto& [location, closed] :
       {std::pair(ApplicationLocation::SceneTransitions, "OnInterstitialClosed"),
        {ApplicationLocation::MoreApps, "OnPromotionClosed"}}) {
    SendToHub("OnSplashAdded");
    Frames(2);
    Show(location);
    SendToHub("OnSplashRemoved");
    Frames(2);
    EXPECT_TRUE(isQuiet) << location->Name();
    Close(closed);
    EXPECT_FALSE(isQuiet) << location->Name();
  }
}

// ---- Banners

TEST_F(HalvoTest, BannersThatNeverComeHoldNothingUp) {
  Start();
  const auto banners = Make<HalvoBannerAdsProvider>();
  bool isShown = false;
  banners->Show().Then([&] { isShown = true; });
  EXPECT_FALSE(banners->IsActive() || banners->IsShowing());
  EXPECT_EQ(banners->GetAdHeightInPercentage(), 0);
  // A phone that has them after all.
  SendToHub("onBannerShown");
  Frames(2);
  EXPECT_TRUE(isShown && banners->IsShowing());
  SendToHub("onBannerHidden");
  Frames(2);
  EXPECT_FALSE(banners->IsShowing());
}

// ---- Messages

// What a message can call is a closed list, and a damaged one does no harm.
TEST_F(HalvoTest, MessagesAreReadWithCare) {
  Start();
  Hub().onLocationLoadedEvent.Add([this](const std::string& location, std::int64_t attributes) {
    events.push_back(location + " " + std::to_string(attributes));
  });
  for (const char* message :
       {R"({"location":"shop","attributes":2})", R"({"location":"shop"})", "{}", "damaged"})
    SendToHub("OnLocationLoaded", message);
  SendToHub("BlockTouches");
  SendToHub("OnDestroyed");
  Frames(2);
  EXPECT_THAT(events, ElementsAre("shop 2", "shop 0", "ErrorLocation 0", "ErrorLocation 0"));
  EXPECT_TRUE(HalvoEventSystem::Instance());
}

}  // namespace
}  // namespace Orvane

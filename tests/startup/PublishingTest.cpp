// Locations, ads, and the commands that show them.
#include <algorithm>

#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "engine/scene/Time.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "kernel/ISceneManager.h"
#include "publishing/HalvoMgr.h"
#include "publishing/IAppInfo.h"
#include "publishing/IBannerAds.h"
#include "publishing/IRewardedAds.h"
#include "publishing/PopupHandle.h"
#include "startup/SessionCommands.h"
#include "tests/startup/ContextsTest.h"
#include "tests/support/Phone.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

using Result = std::shared_ptr<LocationResult>;

// A publisher that does what the test says.
class Publisher : public Injectable, public ILocationManager {
 public:
  Promise<Result> Show(const Location& location) override {
    shown.push_back(location->Name());
    answer = {};
    return answer;
  }
  bool IsReady(const Location& /*location*/) const override { return isReady; }
  bool IsViewVisible() const override { return false; }
  std::shared_ptr<IPopupHandle> Get(const Location& location) override {
    const std::shared_ptr<IPopupHandle> handle = binder->Get<IPopupHandle>();
    handle->SetLocation(location);
    return handle;
  }
  LocationLoadedSignal& locationLoadedSignal() override { return *loaded; }
  LocationClosedSignal& locationClosedSignal() override { return *closed; }

  static Result Of(const Location& location, bool success = true) {
    auto result = std::make_shared<LocationResult>();
    result->location = location;
    result->success = success;
    return result;
  }
  void Answer(const Location& location, bool success) { answer.Resolve(Of(location, success)); }
  void Close(const Location& location) { closed->Dispatch(Of(location)); }

  bool isReady = true;
  std::vector<std::string> shown;
  Promise<Result> answer;
  Inject<Binder> binder{this};
  Inject<LocationLoadedSignal> loaded{this};
  Inject<LocationClosedSignal> closed{this};
};

class Banners : public NullBannerAds {
 public:
  bool IsShowing() const override { return isShowing; }
  bool IsActive() const override { return isActive; }
  Promise<> Show() override {
    calls.push_back("show");
    return {};
  }
  Promise<> Hide() override {
    calls.push_back("hide");
    return {};
  }
  bool isShowing = true, isActive = true;
  std::vector<std::string> calls;
};

const auto& kHere = ApplicationLocation::LevelEnd;

class PublishingTest : public ContextsTest {
 protected:
  PublishingTest() {
    Start();
    publisher = Provide<ILocationManager, Publisher>();
    banners = Provide<IBannerAds, Banners>();
    Frames(1);
  }

  // Notes how the handle's attempt goes on.
  void Open(float timeout) {
    const auto handle = publisher->Get(kHere);
    handle->Closed().AddListener([&](const Result&) { events.push_back("closed"); });
    handle->Open([&](const Result& result) { events.push_back(result->success ? "shown" : "failed"); },
                 timeout);
  }

  std::shared_ptr<Publisher> publisher;
  std::shared_ptr<Banners> banners;
  std::vector<std::string> events;
};

TEST_F(PublishingTest, EachNameIsOneLocation) {
  EXPECT_EQ(ApplicationLocation::NameToEvent("moreApps"), ApplicationLocation::MoreApps);
  const auto count = ApplicationLocation::Events().size();
  const auto added = ApplicationLocation::NameToEvent("Beach");
  EXPECT_EQ(ApplicationLocation::NameToEvent("Beach"), added);
  EXPECT_EQ(ApplicationLocation::Events().back(), added);
  EXPECT_THAT(ApplicationLocation::Events(), SizeIs(count + 1));
}

TEST_F(PublishingTest, AHandleTellsWhenItsLocationIsOver) {
  for (int i = 0; i < 2; ++i) {
    events.clear();
    Open(-1);
    publisher->Answer(kHere, true);
    publisher->Close(ApplicationLocation::GameOver);
    EXPECT_THAT(events, ElementsAre("shown"));
    publisher->Close(kHere);
    publisher->Close(kHere);
    EXPECT_THAT(events, ElementsAre("shown", "closed"));
  }
}

TEST_F(PublishingTest, AHandleThatFailsIsOverAtOnce) {
  publisher->isReady = false;
  Open(-1);
  EXPECT_THAT(events, ElementsAre("failed", "closed"));
  EXPECT_THAT(publisher->shown, IsEmpty());
  publisher->isReady = true;
  events.clear();
  Open(-1);
  publisher->answer.Reject("broken");
  EXPECT_THAT(events, ElementsAre("failed", "closed"));
  EXPECT_EQ(Logged("open failed because exception: broken"), 1);
}

TEST_F(PublishingTest, AHandleWaitsForItsLocation) {
  publisher->isReady = false;
  Open(5);
  RunFor(2);
  EXPECT_THAT(events, IsEmpty());
  publisher->loaded->Dispatch(Publisher::Of(ApplicationLocation::GameOver));
  Frames(2);
  EXPECT_THAT(publisher->shown, IsEmpty());
  publisher->isReady = true;
  publisher->loaded->Dispatch(Publisher::Of(kHere));
  Frames(2);
  EXPECT_THAT(publisher->shown, ElementsAre("LevelEnd"));
}

TEST_F(PublishingTest, AHandleWaitsNoLongerInAPausedGame) {
  publisher->isReady = false;
  Time::SetScale(0);
  Open(5);
  RunFor(4.9);
  EXPECT_THAT(events, IsEmpty());
  RunFor(0.2);
  EXPECT_THAT(events, ElementsAre("failed", "closed"));
}

// ---- Interstitials

class InterstitialTest : public PublishingTest {
 protected:
  InterstitialTest() {
    Get<InterstitialShownSignal>().AddListener([&](const Result& result) { Note("shown", result); });
    Get<InterstitialDoneSignal>().AddListener([&](const Result& result) { Note("done", result); });
  }
  void Note(const std::string& what, const Result& result) {
    events.push_back(what + (result->success ? " well" : " badly"));
  }
};

TEST_F(InterstitialTest, WithoutALocationItIsThatOfSceneTransitions) {
  Get<RequestInterstitialSignal>().Dispatch(nullptr);
  EXPECT_THAT(publisher->shown, ElementsAre("sceneTransitions"));
  publisher->Answer(ApplicationLocation::SceneTransitions, true);
  publisher->Close(ApplicationLocation::SceneTransitions);
  EXPECT_THAT(events, ElementsAre("shown well", "done well"));
}

TEST_F(InterstitialTest, BothSignalsComeOnceWhateverHappens) {
  publisher->isReady = false;
  Get<RequestInterstitialSignal>().Dispatch(kHere);
  EXPECT_THAT(events, ElementsAre("shown badly", "done badly"));

  // Some publishers report the end of what they could not show before they say so.
  events.clear();
  publisher->isReady = true;
  Get<RequestInterstitialSignal>().Dispatch(kHere);
  publisher->Close(kHere);
  Frames(2);
  publisher->Answer(kHere, false);
  EXPECT_THAT(events, ElementsAre("done well", "shown badly"));
}

// ---- Rewarded videos

class Videos : public Object, public IRewardedAds {
 public:
  Promise<bool> ShowAd() override { return watched = {}; }
  bool IsAdReady() const override { return isReady; }
  bool IsAdPlaying() const override { return false; }
  bool isReady = true;
  Promise<bool> watched;
};

class RewardedVideoTest : public ContextsTest {
 protected:
  RewardedVideoTest() {
    Start();
    videos = Provide<IRewardedAds, Videos>();
    Configure("item_config", "hat", R"({"id":"hat"})");
    Frames(1);
    Get<RewardedAdResultSignal>().AddListener(
        [&](bool isWatched, const std::shared_ptr<GameElementData>& reward) {
          results.push_back(reward->key + (isWatched ? " watched" : " not watched"));
        });
  }
  void Request(GameElementType type, const std::string& key) {
    Get<RequestRewardedAdsSignal>().Dispatch(std::make_shared<GameElementData>(type, key, 3));
  }
  std::shared_ptr<Videos> videos;
  std::vector<std::string> results;
};

TEST_F(RewardedVideoTest, PaysForWhatWasWatched) {
  const int before = Get<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::soft);
  Request(GameElementType::Currency, "soft");
  EXPECT_THAT(results, IsEmpty());
  videos->watched.Resolve(true);
  Request(GameElementType::Item, "hat");
  videos->watched.Resolve(true);
  Request(GameElementType::State, "wins");
  videos->watched.Resolve(true);
  EXPECT_THAT(results, ElementsAre("soft watched", "hat watched", "wins watched"));
  EXPECT_EQ(Get<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::soft), before + 3);
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("hat"), 3);
}

TEST_F(RewardedVideoTest, PaysForNothingElse) {
  Request(GameElementType::Item, "hat");
  videos->watched.Resolve(false);
  Request(GameElementType::Item, "hat");
  videos->watched.Reject("no network");
  videos->isReady = false;
  Request(GameElementType::Item, "hat");
  EXPECT_THAT(results, ElementsAre("hat not watched", "hat not watched", "hat not watched"));
  EXPECT_EQ(Get<InventoryStateModel>().GetQuantity("hat"), 0);
}

// ---- Banners and the shelf

TEST_F(PublishingTest, BannersMakeRoomForTheShelf) {
  Get<RequestAppShelfSignal>().Dispatch();
  EXPECT_THAT(publisher->shown, ElementsAre("moreApps"));
  publisher->Answer(ApplicationLocation::MoreApps, true);
  EXPECT_THAT(banners->calls, ElementsAre("hide"));
  publisher->Close(ApplicationLocation::MoreApps);
  EXPECT_THAT(banners->calls, ElementsAre("hide", "show"));

  Get<RequestAppShelfSignal>().Dispatch();
  publisher->Answer(ApplicationLocation::MoreApps, false);
  EXPECT_THAT(banners->calls, SizeIs(2)) << "a shelf that did not open changed the banners";
  publisher->isReady = false;
  Get<RequestAppShelfSignal>().Dispatch();
  EXPECT_THAT(publisher->shown, SizeIs(2));
  banners->isActive = false;
  Get<RequestBannersSignal>().Dispatch();
  EXPECT_THAT(banners->calls, SizeIs(2));
}

// ---- The start of a session

struct SessionCase {
  int launches;
  bool isOnFirst;
  bool isEditor;
  bool isShown;
};

TEST_F(PublishingTest, ASessionStartsWithTheLocationAndThenBanners) {
  Game().Bind<InitDoneSignal>("session").Singleton();
  root->GameContext()->Commands().Bind<InitDoneSignal>("session").To<ShowSessionStartCommand>();
  const auto session = Game().Get<InitDoneSignal>("session");
  for (const auto& [launches, isOnFirst, isEditor, isShown] : {SessionCase{1, true, false, true},
                                                               {1, false, false, false},
                                                               {2, false, false, true},
                                                               {2, true, true, false}}) {
    SCOPED_TRACE(testing::Message() << launches << isOnFirst << isEditor);
    QvPlayerPrefs::SetValue("TimesLaunched", launches);
    Configure("general_parameter_config", "ShowSessionStartOnFirstSession",
              std::string(R"({"id":"ShowSessionStartOnFirstSession","type":"bool","value":")") +
                  (isOnFirst ? "true" : "false") + "\"}");
    Get<SyncConfigsSignal>().Dispatch({"general_parameter_config"});
    Application::Simulate(Application::Simulated{.isEditor = isEditor, .isDevelopment = true});
    publisher->shown.clear();
    banners->calls.clear();
    session->Dispatch();
    ASSERT_THAT(publisher->shown, SizeIs(isShown ? 1 : 0));
    if (!isShown) continue;
    publisher->Answer(ApplicationLocation::AppLoaded, true);
    EXPECT_THAT(banners->calls, IsEmpty());
    publisher->Close(ApplicationLocation::AppLoaded);
    EXPECT_THAT(banners->calls, ElementsAre("show"));
  }
}

// Nothing is shown, nobody waits, and nothing is left behind.
TEST_F(ContextsTest, ABuildWithoutAPublisherOnlyAnswersVideos) {
  Start();
  Frames(1);
  std::vector<bool> results;
  Get<RewardedAdResultSignal>().AddListener(
      [&](bool isWatched, const std::shared_ptr<GameElementData>&) { results.push_back(isWatched); });
  const auto ends = Listen<InterstitialDoneSignal, Result>();
  for (int i = 0; i < 2; ++i) {
    Get<RequestRewardedAdsSignal>().Dispatch(GameElementData::CreateItem("hat", 1));
    Get<RequestInterstitialSignal>().Dispatch(nullptr);
    Get<RequestAppShelfSignal>().Dispatch();
    Get<RequestBannersSignal>().Dispatch();
  }
  EXPECT_THAT(results, ElementsAre(false, false));
  EXPECT_THAT(*ends, IsEmpty());
}

class Version : public NullAppInfoService {
 public:
  std::string BundleVersion() const override { return "1.2"; }
};

TEST_F(ContextsTest, TheFirstSceneReportsTheLoadingTimeOnce) {
  Start();
  Phone phone;
  HalvoMgr::Instance()->Setup();
  Provide<IAppInfo, Version>();
  const auto first = Listen<FirstSceneLoadedSignal, std::string>();
  // Almost a second later than a whole one: other tests may have run before.
  const int seconds = static_cast<int>(Time::Real()) + 1;
  RunFor(seconds + 0.9 - Time::Real());
  for (const char* name : {"Map", "Shop"}) application->SceneManager()->SceneLoaded().Raise(name);
  EXPECT_THAT(*first, ElementsAre("Map"));
  const auto events = phone.Calls("Analytics.logEvent");
  ASSERT_THAT(events, SizeIs(1));
  EXPECT_EQ(events[0].arguments,
            (NativeArguments{std::int64_t{4}, "loadingTime",
                             R"({"clientVersion": "1.2", "loadingTime": )" + std::to_string(seconds) +
                                 R"(, "platform": "ANDROID"})",
                             false, false}));
  // Whoever announces a first scene once more starts nothing.
  Main().Get<FirstSceneLoadedSignal>()->Dispatch("Map");
  EXPECT_EQ(phone.Count("Analytics.logEvent"), 1);
}

TEST_F(ContextsTest, TellsOfScenesPausesAndTheEnd) {
  Start();
  Frames(1);
  const auto scenes = Listen<SceneLoadedSignal, std::string>();
  const auto pauses = Count<GamePausedSignal>(), ends = Count<GameQuitSignal>();
  LoadScene(R"({ "objects": [] })");
  EXPECT_THAT(*scenes, SizeIs(1));
  application->OnPause(true);
  application->OnPause(false);
  application->OnQuit();
  EXPECT_EQ(*pauses, 1);
  EXPECT_EQ(*ends, 1);
  Get<StartSceneSignal>().Dispatch("Beach");
  EXPECT_EQ(Get<GameStateModel>().CurrentSceneName(), "Beach");
}

}  // namespace
}  // namespace Orvane

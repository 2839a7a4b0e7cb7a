#include "studio/screens/MivoSceneSwitchControl.h"

#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "scenes-ui/AppModalView.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoGenericSceneBase.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoSceneTransitionBase.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;

// Tells what happens to it. "setUp" runs in its first frame.
class TracedScene : public MivoGenericSceneBase {
 public:
  inline static std::function<void()> setUp, tearDown;

 protected:
  void Tell(const std::string& what) { trace.push_back(EnumName(SceneID()) + " " + what); }
  void initScene() override {
    MivoGenericSceneBase::initScene();
    Tell("set up");
    if (setUp) setUp();
  }
  void PlayStart() override {
    Tell(MivoMainController::Instance()->TouchEnable() ? "plays" : "plays, locked");
  }
  void PlayEnd() override {
    Tell("ends");
    if (tearDown) tearDown();
  }
  void cleanScene() override { Tell("cleaned"); }
  void OnLoadingStart(MivoSceneID next) override { Tell("will give way to " + EnumName(next)); }
};

class TracedTransition : public MivoSceneTransitionBase {
 public:
  Routine TransitionInAsync() override { return Move("curtain closes"); }
  Routine TransitionOutAsync() override { return Move("curtain opens"); }

 private:
  Routine Move(std::string text) {
    trace.push_back(text);
    co_await RealSeconds(0.2f);  // the old scene may be paused
  }
};

class SceneSwitchTest : public StudioTest {
 protected:
  SceneSwitchTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (Types::Add<TracedScene>("TracedScene"), Types::Add<TracedTransition>("TracedTransition"), true);
    TracedScene::setUp = TracedScene::tearDown = nullptr;
    OfferScene("Empty");
    for (const char* name : {"CoverPage", "Map", "Contest"}) {
      OfferScene(name, R"({"objects": [{"name": "Scene", "components": [{"TracedScene": {}}]}]})");
    }
    TestStartModule::scenes = {{MivoSceneID::CoverPage, "CoverPage"}, {MivoSceneID::Map, "Map"}};
    MivoSceneModuleData contest(MivoSceneID::Contest, "Contest");
    contest.waitInit = true;
    TestStartModule::scenes.push_back(contest);
  }

  // The game as it is after its start.
  void OpenFirstScene() {
    StartController();
    Scenes::Load("CoverPage");
    Frames(2);
  }
  void Enter(MivoSceneID id) {
    MivoMainController::EnterScene(id);
    WaitFor([] { return !MivoMainController::SceneSwitchControl(); });
    Frames(2);
  }
  MivoGlobalData& GlobalData() { return Get<MivoGlobalData>(); }
};

TEST_F(SceneSwitchTest, LeadsFromOneSceneToTheNext) {
  AddResource(
      "UI Scene Transition.template.json",
      R"({"name": "Loading", "components": [{"MivoSceneSwitchControl": {}}, {"TracedTransition": {}}]})");
  OpenFirstScene();
  EXPECT_THAT(trace, ElementsAre("CoverPage set up", "CoverPage plays"));
  EXPECT_EQ(GlobalData().CurSceneID(), MivoSceneID::CoverPage);
  EXPECT_EQ(GlobalData().FrontSceneID(), MivoSceneID::None);

  trace.clear();
  MivoMainController::PauseGame();  // and leaves it like that
  Enter(MivoSceneID::Map);
  EXPECT_THAT(trace, ElementsAre("CoverPage will give way to Map", "curtain closes", "CoverPage ends",
                                 "CoverPage cleaned", "Map set up", "curtain opens", "Map plays"));
  EXPECT_EQ(Scenes::Name(), "Map");
  EXPECT_EQ(GlobalData().CurSceneID(), MivoSceneID::Map);
  EXPECT_EQ(GlobalData().FrontSceneID(), MivoSceneID::CoverPage);
  EXPECT_EQ(MivoGlobalData::EnterSceneID, MivoSceneID::Map);
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_FALSE(Scenes::Find("Loading")) << "the loading screen is gone";
  MivoMainController::PauseGame();
  EXPECT_EQ(Time::Scale(), 0) << "the new scene has pauses of its own";
}

// It would hang over the next one, and not hear the back key, which the newest scene gets first.
TEST_F(SceneSwitchTest, APopupThatOpensWhileTheSceneLeavesGoesWithIt) {
  OpenFirstScene();
  TracedScene::tearDown = [] {
    const auto popup = Instantiate(Template::FromJson(
        R"({"name": "Popup", "components": [{"MivoGenericPopupBase": {}}, {"AppModalView": {}}]})", "popup"));
    Scenes::KeepAlive(*popup);
    popup->Get<AppModalView>()->Open();
  };
  Enter(MivoSceneID::Map);
  EXPECT_TRUE(Scenes::FindComponent<MivoGenericSceneBase>());
  EXPECT_FALSE(Scenes::FindComponent<MivoGenericPopupBase>());
}

TEST_F(SceneSwitchTest, RefusesWhatLeadsNowhere) {
  OpenFirstScene();
  trace.clear();
  for (const MivoSceneID id : {MivoSceneID::None, MivoSceneID::Gym}) {
    MivoMainController::EnterScene(id);
    EXPECT_TRUE(HasLogged("can NOT found scene module for scene [" + EnumName(id) + "]!"));
  }
  RunFor(3);
  EXPECT_EQ(Scenes::Name(), "CoverPage");
  EXPECT_THAT(trace, ElementsAre()) << "nothing of the old scene is touched";

  MivoMainController::EnterScene(MivoSceneID::Map);
  MivoMainController::EnterScene(MivoSceneID::Contest);
  RunFor(3);
  EXPECT_EQ(Scenes::Name(), "Map") << "one change at a time";
}

TEST_F(SceneSwitchTest, WaitsUntilTheSceneIsReadyToBeSeen) {
  OpenFirstScene();
  auto& ready = Get<MivoSceneInitFinishSignal>();
  const auto isOver = [] { return !MivoMainController::SceneSwitchControl(); };
  struct Case {
    const char* name;
    std::vector<bool> inFirstFrame, later;
  };
  for (const Case& reports : std::vector<Case>{
           {"at once", {true}, {}}, {"later", {}, {true}}, {"not yet, then", {false}, {false, true}}}) {
    TracedScene::setUp = [&] {
      for (const bool isReady : reports.inFirstFrame) ready.Dispatch(isReady);
    };
    MivoMainController::EnterScene(MivoSceneID::Contest);
    RunFor(3);
    EXPECT_EQ(Scenes::Name(), "Contest");
    for (const bool isReady : reports.later) {
      EXPECT_FALSE(isOver()) << reports.name;
      EXPECT_FALSE(MivoMainController::Instance()->TouchEnable()) << reports.name;
      ready.Dispatch(isReady);
      Frames(5);
    }
    EXPECT_TRUE(isOver()) << reports.name;
    TracedScene::setUp = nullptr;
    Enter(MivoSceneID::Map);
  }
}

TEST_F(SceneSwitchTest, AFaultInAnySceneLeavesTheGameUsable) {
  ExpectExceptions();
  OpenFirstScene();
  MivoMainController::Instance()->SetTouchEnable(false);  // forgotten by the old scene
  const MivoSceneLoadingStartSignal::Listener fault([](MivoSceneID) { throw std::runtime_error("fault"); });
  Get<MivoSceneLoadingStartSignal>().AddListener(fault);
  TracedScene::setUp = TracedScene::tearDown = [] { throw std::runtime_error("fault"); };
  Enter(MivoSceneID::Map);
  EXPECT_EQ(Scenes::Name(), "Map");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

TEST_F(SceneSwitchTest, ASceneThatNeverReportsIsShownAllTheSame) {
  OpenFirstScene();
  MivoMainController::EnterScene(MivoSceneID::Contest);
  RunFor(30);
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_TRUE(HasLogged("Contest has not said that it is set up"));
}

// The player would look at an empty page for ever.
TEST_F(SceneSwitchTest, QuitsWhenTheNextSceneCannotBeRead) {
  ExpectExceptions();
  OfferScene("Contest", "{");
  OpenFirstScene();
  Enter(MivoSceneID::Contest);
  EXPECT_TRUE(FrameLoop::Quitting());
}

TEST_F(SceneSwitchTest, QuitsWhenNobodyLeadsOnInTheNextScene) {
  OfferScene("Contest", R"({"objects": [{"name": "Camera"}]})");
  OpenFirstScene();
  Enter(MivoSceneID::Contest);
  EXPECT_TRUE(FrameLoop::Quitting());
}

TEST_F(SceneSwitchTest, ASwitchThatIsDestroyedLocksNothing) {
  OpenFirstScene();
  MivoMainController::EnterScene(MivoSceneID::Contest);
  RunFor(3);
  Destroy(MivoMainController::SceneSwitchControl()->Host());
  Frames(1);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  Enter(MivoSceneID::Map);
  EXPECT_EQ(Scenes::Name(), "Map");
}

// ---- Ads between scenes

struct AdCase {
  const char* name;
  MivoSceneID from;
  int minutes;
  bool isTutorialOver, isAdReady;
  bool isAsked;
};

TEST_F(SceneSwitchTest, ShowsAdsOnlyToThoseWhoHavePlayed) {
  OpenFirstScene();
  int requests = 0;
  const auto answer = [&](ApplicationLocation::Shared location) {
    ++requests;
    auto result = std::make_shared<LocationResult>();
    result->location = location;
    Get<InterstitialDoneSignal>().Dispatch(result);
  };
  Get<RequestInterstitialSignal>().AddListener(RequestInterstitialSignal::Listener(answer));
  for (const AdCase& ad : std::vector<AdCase>{
           {"from the cover page", MivoSceneID::CoverPage, 9, true, true, false},
           {"two minutes old", MivoSceneID::Map, 2, false, true, false},
           {"three minutes old", MivoSceneID::Map, 3, false, true, true},
           {"tutorial over", MivoSceneID::Map, 0, true, true, true},
           {"none ready", MivoSceneID::Map, 9, true, false, false},
       }) {
    if (GlobalData().CurSceneID() != ad.from) Enter(ad.from);
    auto& record = Get<MivoGlobalRecordModel>();
    record.SetGameDuration(ad.minutes);
    record.SetFirstTimeFlowOver(ad.isTutorialOver);
    ads->isReady = ad.isAdReady;
    requests = 0;
    Enter(ad.from == MivoSceneID::Map ? MivoSceneID::CoverPage : MivoSceneID::Map);
    EXPECT_EQ(requests, ad.isAsked) << ad.name;
    ads->isReady = false;
  }
}

TEST_F(SceneSwitchTest, NothingCanBeTouchedBehindAnAd) {
  OpenFirstScene();
  Enter(MivoSceneID::Map);
  Get<MivoGlobalRecordModel>().SetFirstTimeFlowOver(true);
  ads->isReady = true;
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForSignal<RequestInterstitialSignal>();
  auto result = std::make_shared<LocationResult>();
  result->success = true;
  result->location = ApplicationLocation::MoreApps;
  Get<InterstitialDoneSignal>().Dispatch(result);  // another one, which does not count
  result->location = ApplicationLocation::SceneTransitions;
  Get<InterstitialShownSignal>().Dispatch(result);
  RunFor(10);
  EXPECT_FALSE(MivoMainController::Instance()->TouchEnable());
  EXPECT_TRUE(MivoMainController::SceneSwitchControl());
  Get<InterstitialDoneSignal>().Dispatch(result);
  Frames(5);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
}

}  // namespace
}  // namespace Tamsel

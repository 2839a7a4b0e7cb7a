#include "engine/assets/Resources.h"
#include "engine/scene/Time.h"
#include "foundation/CameraUtils.h"
#include "scenes-ui/AssetPreloader.h"
#include "scenes-ui/SceneController.h"
#include "scenes-ui/SceneInjectionBridge.h"
#include "scenes-ui/SceneLoaderTask.h"
#include "scenes-ui/SceneProxy.h"
#include "scenes-ui/TransitionEffects.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

// Ends after so many frames; never, when they are negative.
class LongExit : public SceneExit {
 public:
  int frames = 0;
  void OnFrame() override { done_ = isRunning_ && frames-- == 0; }
  void Members(MemberList& list) override {
    SceneExit::Members(list);
    list("frames", frames);
  }

 protected:
  void OnActivate() override { isRunning_ = true; }

 private:
  bool isRunning_ = false;
};

std::string SceneWith(const std::string& name, const std::string& below = "") {
  return R"({ "objects": [ { "name": ")" + name +
         R"(", "components": [ { "SceneController": { "sceneName": ")" + name +
         R"(" } }, { "SceneInjectionBridge": {} } ], "children": [)" + below + "] } ] }";
}

Routine Preload(std::string name) {
  trace.push_back(name);
  co_await NextFrame();
  co_await NextFrame();
  trace.push_back(name + " done");
}

class SceneSwitchTest : public ScenesUiTest {
 protected:
  SceneSwitchTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (Types::Add<LongExit, SceneExit>("Orvane.LongExit"), true);
    WriteResource("fade.template.json", R"({ "name": "Fade", "components": [ { "SceneFadeOutIn": {} } ] })");
    WriteResource("long.template.json", R"({ "name": "Fade", "components": [ { "SceneFadeOutIn":
                    { "transitionOutMinimalDuration": 1, "transitionInMinimalDuration": 2 } } ] })");
    const std::pair<std::string, std::string> kEffects[] = {{"cross", "SceneCrossfade"},
                                                            {"mix", "ShaderSceneTransition"}};
    for (const auto& [name, effect] : kEffects) {
      WriteResource(name + ".template.json", R"({ "name": "Effect", "components": [ { ")" + effect +
                                                 R"(": { "transitionInMinimalDuration": 1)" +
                                                 (name == "mix" ? R"(, "material": "mix")" : "") +
                                                 " } } ] }");
    }
    WriteResource("mix.material.json", R"({ "shader": "CrossFade" })");
    WriteResource("one.txt", "1");
    Start();
    manager = application->Host().Get<SceneManager>();
    const auto note = [](Event<std::string>& event, const std::string& what) {
      event.Add([what](const std::string& scene) { trace.push_back(what + " " + scene); });
    };
    note(manager->SceneRequested(), "requested");
    note(manager->SceneLoaded(), "loaded");
    note(manager->TransitionOutStarted(), "out");
    note(manager->TransitionOutEnded(), "out ended");
    note(manager->TransitionInStarted(), "in");
    note(manager->TransitionInEnded(), "in ended");
    Get<StartSceneSignal>().AddListener(
        [](const std::string& scene) { trace.push_back("started " + scene); });
  }
  ~SceneSwitchTest() override {
    for (const std::string& name : offered_) Scenes::Withdraw(name);
  }

  void Offer(const std::string& name, const std::string& json) {
    offered_.push_back(name);
    Scenes::Offer(name, [json] { return json; });
  }
  void Go(const std::string& name) {
    manager->SwitchScene(name);
    WaitFor([&] { return !manager->PendingLoad(); });
    Frames(2);
    trace.clear();
  }
  // Kept objects of the game's own, beside the application.
  std::vector<std::string> Leftovers() {
    std::vector<std::string> names;
    for (const SceneObject* root : Scenes::Roots()) {
      if (root != &application->Host() && root->Name() != Scenes::Name()) names.push_back(root->Name());
    }
    return names;
  }

  Ref<SceneManager> manager;

 private:
  std::vector<std::string> offered_;
};

TEST_F(SceneSwitchTest, TellsWhatHappensInOrder) {
  Offer("A", SceneWith("A"));
  Offer("B", SceneWith("B"));
  manager->sceneMapping["Club"] = "B";
  Go("A");
  manager->defaultSceneTransition = Resources::Load<Template>("fade");
  manager->SwitchScene("Club", {EnumerableAction::Create([] { return Preload("one"); }),
                                EnumerableAction::Create([] { return Preload("two"); })});
  EXPECT_THAT(trace, ElementsAre("requested B", "out A", "out ended A"));
  EXPECT_EQ(manager->PendingLoad(), "B");
  RunFor(4);
  EXPECT_THAT(trace, ElementsAre("requested B", "out A", "out ended A", "one", "one done", "two", "two done",
                                 "in B", "loaded B", "started B", "in ended B"));
  EXPECT_THAT(Leftovers(), IsEmpty());
}

TEST_F(SceneSwitchTest, SwitchesOneAfterAnother) {
  for (const char* name : {"A", "B", "C"}) Offer(name, SceneWith(name));
  Go("A");
  manager->defaultSceneTransition = Resources::Load<Template>("fade");
  manager->SwitchScene("B");
  manager->SwitchScene("B");
  EXPECT_THAT(trace, ElementsAre("requested B", "out A", "out ended A", "requested B", "loaded B"))
      << "it is on its way";
  manager->SwitchScene("C");
  trace.clear();
  RunFor(8);
  EXPECT_THAT(trace, ElementsAre("in B", "loaded B", "started B", "out B", "out ended B", "in C", "loaded C",
                                 "started C", "in ended C", "in ended C"))
      << "the first effect goes on over the second load";
  EXPECT_THAT(Leftovers(), IsEmpty());
}

TEST_F(SceneSwitchTest, WaitsForExitsButNotForEver) {
  manager->asyncLoading = true;
  for (const int frames : {30, -1}) {
    Offer("A", SceneWith("A", R"({ "name": "Exit", "components": [ { "LongExit": { "frames": )" +
                                  std::to_string(frames) + " } } ] }"));
    Offer("B", SceneWith("B"));
    Go("A");
    const double start = Time::Real();
    manager->SwitchScene("B");
    WaitFor([] { return Scenes::Name() == "B"; });
    EXPECT_NEAR(Time::Real() - start, frames < 0 ? 5 : 0.5, 0.1);
    EXPECT_EQ(Logged("scene A received SceneClosing without being ready!"), frames < 0);
    Frames(5);
    trace.clear();
  }
}

TEST_F(SceneSwitchTest, AFailedSwitchLeavesTheWayFree) {
  ExpectExceptions();
  Offer("A", SceneWith("A"));
  Go("A");
  manager->defaultSceneTransition = Resources::Load<Template>("fade");
  const auto fails = EnumerableAction::Create([] { throw std::runtime_error("no network"); });
  enum class Fault { Unknown, Damaged, Preload };
  for (const Fault fault : {Fault::Unknown, Fault::Damaged, Fault::Preload}) {
    if (fault == Fault::Damaged) Offer("B", "{");
    if (fault == Fault::Preload) Offer("B", SceneWith("B"));
    manager->SwitchScene("B", fault == Fault::Preload ? std::vector{fails}
                                                      : std::vector<std::shared_ptr<IEnumerableAction>>());
    RunFor(1);
    EXPECT_EQ(Scenes::Name(), "A");
    EXPECT_THAT(trace, Not(Contains("loaded B"))) << "it is not";
    EXPECT_THAT(Leftovers(), IsEmpty());
    EXPECT_FALSE(manager->PendingLoad());
  }

  // One whose time runs out before its scene has let go.
  const auto late = manager->GetAdditiveLoader("B", nullptr, {});
  TaskEnding ending = TaskEnding::Done;
  manager->sceneUnloadTimeout = 100;
  SceneController::Current()->AddExit(Ref<ISceneExit>(Find("A")->Add<LongExit>()));
  Find("A")->Get<LongExit>()->frames = -1;
  late->Start([&](TaskEnding value) { ending = value; }, 0.5f);
  RunFor(1);
  EXPECT_EQ(ending, TaskEnding::Timeout);
  Destroy(Find("A")->Get<LongExit>());
  Frames(1);
  manager->SwitchScene("B");
  RunFor(1);
  EXPECT_EQ(Scenes::Name(), "B");
  EXPECT_THAT(trace, Contains("loaded B"));
}

TEST_F(SceneSwitchTest, ASceneWithoutAControllerLetsGoAtOnce) {
  Offer("B", SceneWith("B"));
  manager->defaultSceneTransition = Resources::Load<Template>("fade");
  manager->SwitchScene("B");
  Frames(3);
  EXPECT_EQ(Scenes::Name(), "B");
  EXPECT_THAT(trace, UnorderedElementsAre("requested B", "loaded B", "started B"));
  EXPECT_THAT(Leftovers(), IsEmpty()) << "there was nobody to play the effect";
}

TEST_F(SceneSwitchTest, AStartedSceneHasItsAssets) {
  Offer("A", SceneWith("A", R"({ "name": "Assets", "components":
                                 [ { "AssetPreloader": { "resourceNames": ["one", "missing"] } } ] })"));
  manager->SwitchScene("A");
  WaitFor([] { return Scenes::Name() == "A"; });
  const auto controller = Scenes::FindComponent<SceneController>();
  EXPECT_EQ(SceneController::Current(), controller);
  EXPECT_FALSE(controller->ReadyToRun());
  EXPECT_FALSE(controller->GetResource<TextAsset>("one")) << "not before the scene has started";
  Frames(2);
  EXPECT_EQ(controller->GetResource<TextAsset>("one")->Text(), "1");
  EXPECT_FALSE(controller->GetResource<Template>("one"));
  EXPECT_FALSE(controller->GetResource<TextAsset>("missing"));

  const auto second = SceneObject::Create("Second")->Add<SceneController>();
  EXPECT_EQ(Logged("scene controller with name A already active!"), 1);
  EXPECT_EQ(SceneController::Current(), second);
  Destroy(second->Host());
  Frames(1);
  EXPECT_EQ(SceneController::Current()->SceneName(), "<Unknown>");
}

class TransitionTest : public SceneSwitchTest {
 protected:
  // One that covers the old scene for a second.
  Ref<SceneFadeOutIn> Leave() {
    Offer("A", SceneWith("A"));
    Offer("B", SceneWith("B"));
    Go("A");
    manager->defaultSceneTransition = Resources::Load<Template>("long");
    manager->SwitchScene("B");
    return Scenes::FindComponent<SceneFadeOutIn>();
  }
};

TEST_F(TransitionTest, CoversTheLoad) {
  const auto fade = Leave();
  RunFor(0.5);
  EXPECT_NEAR(fade->Progress(), 0.5, 0.05);
  Time::SetScale(0);
  RunFor(2);
  EXPECT_NEAR(fade->Progress(), 0.5, 0.05) << "game time stands still";
  EXPECT_EQ(Scenes::Name(), "A");
  Time::SetScale(1);
  WaitFor([] { return Scenes::Name() == "B"; }, 1);
  EXPECT_NEAR(fade->Progress(), 1, 0.05);
  RunFor(1);
  EXPECT_NEAR(fade->Progress(), 0.5, 0.05);
  RunFor(1.1);
  EXPECT_FALSE(fade);
}

TEST_F(TransitionTest, IsSeen) {
  const auto fade = Leave();
  fade->fadeColor = {1, 0, 0, 1};
  const auto red = [] { return Play::Picture()->Pixel(5, 5).r; };
  RunFor(0.5);
  EXPECT_NEAR(red(), 0.5, 0.05);
  fade->fadeIn = false;
  WaitFor([] { return Scenes::Name() == "B"; }, 1);
  RunFor(1.5);
  EXPECT_NEAR(red(), 1, 0.01) << "all of it until the end";
  RunFor(1);
  EXPECT_NEAR(red(), 0, 0.01);
}

TEST_F(TransitionTest, FadesThePictureOfTheOldScene) {
  const auto scene = [](const std::string& name, const std::string& colour) {
    return R"({ "objects": [ { "name": ")" + name +
           R"(", "components": [ { "SceneController": {} },
                { "Camera": { "main": true, "clearColour": ")" +
           colour + R"(" } } ] } ] })";
  };
  Offer("A", scene("A", "#FF0000FF"));
  Offer("B", scene("B", "#0000FFFF"));
  const auto middle = [] { return Play::Picture()->Pixel(500, 400); };
  // Laid over the screen, and mixed into the new camera's picture.
  for (const char* effect : {"cross", "mix"}) {
    SCOPED_TRACE(effect);
    manager->defaultSceneTransition = nullptr;
    Go("A");
    manager->defaultSceneTransition = Resources::Load<Template>(effect);
    manager->SwitchScene("B");
    Frames(1);
    EXPECT_NEAR(middle().r, 1, 0.02) << "no gap";
    WaitFor([] { return Scenes::Name() == "B"; }, 1);
    EXPECT_NEAR(middle().r, 1, 0.05);
    RunFor(0.5);
    EXPECT_NEAR(middle().r, 0.5, 0.05);
    EXPECT_NEAR(middle().b, 0.5, 0.05);
    RunFor(0.6);
    EXPECT_NEAR(middle().b, 1, 0.02);
    EXPECT_THAT(Leftovers(), IsEmpty());
    EXPECT_FALSE(Scenes::FindComponent<ShaderProcessor>());
  }
}

TEST_F(TransitionTest, ThePictureShowsTheOldSceneAsItWasLast) {
  Offer("A", R"({ "objects": [ { "name": "A", "components": [ { "SceneController": {} },
                 { "Camera": { "main": true, "clearColour": "#FF0000FF" } } ] } ] })");
  Offer("B", R"({ "objects": [ { "name": "B", "components": [ { "SceneController": {} },
                 { "Camera": { "main": true } } ] } ] })");
  Go("A");
  const auto hidden = SceneObject::Create("Mirror")->Add<Camera>();
  hidden->SetDrawOrder(1);
  hidden->SetClearColour({0, 0, 1, 1});
  hidden->SetTarget(std::make_shared<RenderTarget>(8, 8));
  manager->defaultSceneTransition = Resources::Load<Template>("mix");
  manager->SwitchScene("B");
  Frames(1);
  Camera::Main()->SetClearColour({0, 1, 0, 1});
  WaitFor([] { return Scenes::Name() == "B"; }, 1);
  const Colour seen = Play::Picture()->Pixel(500, 400);
  EXPECT_NEAR(seen.g, 1, 0.05);
  EXPECT_NEAR(seen.b, 0, 0.05) << "what it draws elsewhere is not on the screen";
}

// All that lies below a camera would, if the picture were taken by copies.
TEST_F(TransitionTest, TheOldSceneDoesNotBeginAgain) {
  Offer("A", R"({ "objects": [ { "name": "A", "components": [ { "SceneController": { "sceneName": "A" } },
                 { "SceneInjectionBridge": {} }, { "Camera": { "main": true } } ] } ] })");
  Offer("B", SceneWith("B"));
  Go("A");
  manager->defaultSceneTransition = Resources::Load<Template>("mix");
  manager->SwitchScene("B");
  WaitFor([] { return Scenes::Name() == "B"; }, 1);
  EXPECT_THAT(trace, Not(Contains("started A")));
}

// Its scene shows a curtain while the real one is fetched.
class ProxySceneTest : public SceneSwitchTest, public testing::WithParamInterface<float> {};

TEST_P(ProxySceneTest, TheLoadingScreenBringsInTheRealScene) {
  Offer("Real", SceneWith("Real"));
  Offer("Loading", SceneWith("Loading", R"({ "name": "Clutter" }, { "name": "Loader", "components": [
      { "ResourcesLoader": {} }, { "SceneLoader": { "realScene": "Real", "deactivateByName": ["Clutter"],
        "minimumTime": )" + std::to_string(GetParam()) +
                                            " } } ] }"));
  Go("Loading");
  const double start = Time::Real();
  EXPECT_FALSE(Scenes::Find("Clutter"));
  const Ref<SceneLoader> loader = Scenes::FindComponent<SceneLoader>();
  if (GetParam() > 0) EXPECT_EQ(loader->Progress(), 0.5f) << "the load is still to come";
  WaitFor([] { return Scenes::Name() == "Real"; }, 5);
  EXPECT_GE(Time::Real() - start, GetParam() - 0.2);
}
INSTANTIATE_TEST_SUITE_P(MinimumTime, ProxySceneTest, testing::Values(0.0f, 3.0f));

}  // namespace
}  // namespace Orvane

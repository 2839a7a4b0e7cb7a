#include "engine/scene/Scenes.h"

#include <gtest/gtest-spi.h>

#include "engine/core/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> trace;

class Visitor : public Component {
 public:
  void OnCreated() override { trace.push_back("+" + Host().Name()); }
  void OnStarted() override {
    if (act) act();
  }
  void OnDestroyed() override {
    trace.push_back("-" + Host().Name());
    if (act) act();
  }
  std::function<void()> act;
};

// Many components keep a list of those that are on.
class Guest : public Component {
 public:
  void OnActivated() override { ++present; }
  void OnDeactivated() override {
    --present;
    if (leave) leave();
  }
  static inline int present = 0;
  std::function<void()> leave;
};

class Door : public Component {
 public:
  std::string ButtonKey() const { return key; }
  std::string key;
};

// Scenes are called A, B, C; each holds one object of its own name in small letters.
class ScenesTest : public GameTest {
 protected:
  ScenesTest() {
    trace.clear();
    Types::Add<Visitor>("Visitor");
    Files::SetPackagedFolder(Folder());
    Files::Write(Folder() / "scenes/scenes.json", R"(["A", "B", "C"])");
    for (const std::string name : {"a", "b", "c"}) {
      Files::Write(Folder() / ("scenes/" + std::string(1, static_cast<char>(name[0] - 32)) + ".scene.json"),
                   R"({"objects": [{"name": ")" + name + R"(", "components": [{"Visitor": {}}]}]})");
    }
  }
  static std::vector<std::string> Take() { return std::exchange(trace, {}); }
  static Ref<Visitor> Add(const char* name) {
    auto visitor = SceneObject::Create(name)->Add<Visitor>();
    Take();
    return visitor;
  }
};

// As tests of the whole game do.
TEST_F(ScenesTest, ButtonsAreFoundByTheirKeys) {
  for (const char* key : {"shop", "map"}) SceneObject::Create("Door")->Add<Door>()->key = key;
  EXPECT_EQ(FindByKey<Door>("map")->key, "map");
  EXPECT_NONFATAL_FAILURE(FindByKey<Door>("beach"), "beach");
}

TEST_F(ScenesTest, RequestsTakeEffectInTheNextFrameInTheirOrder) {
  Scenes::Load(0);
  EXPECT_THAT(Take(), IsEmpty());
  Frames(1);
  EXPECT_EQ(Scenes::Name(), "A");
  const auto added = Scenes::LoadAsync("B", Scenes::Mode::Add),
             held = Scenes::LoadAsync("C", Scenes::Mode::Held);
  const auto unloaded = Scenes::UnloadAsync("B"), aborted = Scenes::LoadAsync("C"),
             again = Scenes::LoadAsync("B");
  aborted->Abort();
  EXPECT_TRUE(Scenes::Loading());
  EXPECT_FALSE(added->Done());
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("+a", "+b", "-b", "-a", "+b"));
  EXPECT_TRUE(added->Done() && unloaded->Done() && again->Done());
  EXPECT_EQ(Scenes::Index(), 1);
  EXPECT_FALSE(Scenes::Loading());
  Frames(5);
  EXPECT_FALSE(held->Done());

  const auto only = Scenes::UnloadAsync("B");
  Frames(1);
  EXPECT_TRUE(only->Done());
  EXPECT_TRUE(Scenes::Find("b")) << "the only scene stays";
  EXPECT_FALSE(Scenes::LoadAsync("Nowhere") || Scenes::UnloadAsync("A"));
  Scenes::Load(3);
  EXPECT_EQ(Count(LogKind::Error), 3);
}

// The player would sit before an empty screen.
TEST_F(ScenesTest, ASceneThatCannotBeReadLeavesThePresentOne) {
  ExpectExceptions();
  Scenes::Load("A");
  Files::Delete(Folder() / "scenes/B.scene.json");
  for (const auto& [name, text, reason] :
       {std::tuple("B", "", "there is no scenes/B.scene.json"),
        {"C", "{\n\"objects\": [ {\"name\": \"c\"}, ", "scenes/C.scene.json:2: "},
        {"C", R"({"name": "a template"})", "expected \"objects\""},
        {"C", R"({"objects": {}})", "expected a list of objects"}}) {
    if (*text) Files::Write(Folder() / "scenes/C.scene.json", std::string_view(text));
    const auto load = Scenes::LoadAsync(name);
    Frames(1);
    EXPECT_TRUE(load->Done() && !load->Error().empty()) << name;
    EXPECT_TRUE(HasLogged(reason)) << reason;
    EXPECT_EQ(Scenes::Name(), "A");
    EXPECT_TRUE(Scenes::Find("a"));
  }
}

TEST_F(ScenesTest, AStartHandlerThatAsksForASceneWaitsForTheNextFrame) {
  Add("starter")->act = [] { Scenes::Load("A"); };
  Frames(1);
  EXPECT_THAT(Take(), IsEmpty());
  Frames(1);
  EXPECT_THAT(Take(), ElementsAre("-starter", "+a"));
}

TEST_F(ScenesTest, AnOfferedSceneCoversThePackagesUntilItIsWithdrawn) {
  ExpectExceptions();
  Scenes::Offer("A", []() -> std::string { throw std::runtime_error("the bundle is damaged"); });
  const auto broken = Scenes::LoadAsync("A"), next = Scenes::LoadAsync("B");
  Frames(1);
  EXPECT_TRUE(HasLogged("the bundle is damaged"));
  EXPECT_TRUE(broken->Done() && next->Done());
  EXPECT_EQ(Scenes::Name(), "B") << "the requests after it are served";
  Scenes::Withdraw("A");
  Scenes::Load("A");
  Frames(1);
  EXPECT_TRUE(Scenes::Find("a"));
}

TEST_F(ScenesTest, ABrokenObjectLeavesTheRestOfItsScene) {
  LoadScene(R"({"objects": [
    {"name": "lost", "extends": "no/such"},
    {"name": "found", "components": [{"Visitr": {}}, {"Visitor": {"speed": 1}}]},
    {"name": "last", "components": [{"Visitor": {}}]}]})");
  EXPECT_EQ(Count(LogKind::Error), 3);
  for (const char* line : {"Test.scene.json:2: lost: expected a template, found none at \"no/such\"",
                           "Test.scene.json:3: found: expected a component type, got \"Visitr\"",
                           "Test.scene.json:3: found: unknown member \"speed\""})
    EXPECT_TRUE(HasLogged(line)) << line;
  EXPECT_THAT(Take(), ElementsAre("+found", "+last"));
}

TEST_F(ScenesTest, EndHandlersSeeTheWholeSceneAndAllKeptObjects) {
  const auto manager = Add("manager"), first = Add("first"), last = Add("last");
  Scenes::KeepAlive(manager->Host());
  for (const auto& visitor : {first, last})
    visitor->act = [&] { trace.push_back(manager && first && last ? "all there" : "some missing"); };
  Scenes::Load("A");
  Frames(1);
  EXPECT_THAT(Take(), testing::IsSupersetOf({"-first", "-last"}));
  EXPECT_FALSE(first || last);

  const auto late = Add("late");
  late->act = [&] { trace.push_back(manager ? "still there" : "too late"); };
  FrameLoop::Shutdown();
  EXPECT_THAT(Take(), ElementsAre("-a", "-late", "still there", "-manager"));
}

// Two managers that make each other when they are asked for, and ask at their end.
TEST_F(ScenesTest, ObjectsThatMakeEachOtherAnewDoNotHoldUpTheEnd) {
  static std::function<void(bool)> make = [](bool isPing) {
    const auto object = SceneObject::Create(isPing ? "ping" : "pong");
    const auto visitor = object->Add<Visitor>();
    const auto guest = object->Add<Guest>();
    (isPing ? visitor->act : guest->leave) = [isPing] { make(!isPing); };
  };
  for (const bool isPing : {true, false}) {
    ForgetLog();
    make(isPing);
    FrameLoop::Shutdown();
    EXPECT_THAT(Scenes::Roots(), IsEmpty());
    EXPECT_EQ(Guest::present, 0) << "somebody still lists what is gone";
    EXPECT_EQ(Count(LogKind::Error), 1);
    EXPECT_TRUE(HasLogged("comes anew whenever it is destroyed"));
  }
}

// One that leaves a successor beside it, while the parent of both is going.
TEST_F(ScenesTest, AChildThatComesAnewEndsWithItsParent) {
  static std::function<void(const Ref<SceneObject>&)> make = [](const Ref<SceneObject>& parent) {
    const auto phoenix = SceneObject::Create("phoenix", parent);
    phoenix->Add<Visitor>()->act = [parent] { make(parent); };
    phoenix->Add<Guest>();
  };
  const auto parent = SceneObject::Create("parent");
  make(parent);
  Destroy(parent);
  Frames();
  EXPECT_FALSE(parent);
  EXPECT_EQ(Guest::present, 0);
  EXPECT_TRUE(HasLogged("\"parent/phoenix\" comes anew whenever it is destroyed"));
}

TEST_F(ScenesTest, FindWalksLoadedScenesFirstAndActiveObjectsOnly) {
  auto make = [](const char* path) {
    Ref<SceneObject> object;
    for (const char* at = path; *at; ++at) object = SceneObject::Create(std::string(1, *at), object);
    return object;
  };
  const auto kept = make("ABC");
  Scenes::KeepAlive(kept->Parent()->Parent());
  const auto hidden = make("ABC"), deep = make("XABC"), other = make("BC");
  hidden->Parent()->SetActive(false);
  EXPECT_EQ(Scenes::Find("A/B/C"), deep);
  EXPECT_EQ(Scenes::Find("C"), deep);
  EXPECT_EQ(Scenes::Find("X/A/B/C"), deep);
  EXPECT_EQ(Scenes::Find("X/C"), nullptr);
  EXPECT_EQ(Scenes::Find(""), nullptr);
  for (const auto& object : {kept, hidden, other}) object->SetTag("me");
  EXPECT_EQ(Scenes::FindTagged("me"), other);
  EXPECT_THAT(Scenes::FindAllTagged("me"), ElementsAre(other, kept));
  kept->Add<Visitor>();
  hidden->Add<Visitor>();
  EXPECT_EQ(Scenes::FindComponent<Visitor>()->Host().Id(), kept->Id());
  Destroy(deep);
  EXPECT_EQ(Scenes::Find("A/B/C"), deep) << "it lives until the end of the frame";
  DestroyNow(deep);
  EXPECT_EQ(Scenes::Find("A/B/C"), kept);
}

}  // namespace
}  // namespace engine

/*
 * Checks how clips are loaded from files, how a ClipPlayer or an Animator runs them, and what
 * happens when their objects hide or go away. The fixture writes small animation files and a
 * controller into a folder of its own, makes that the packaged folder and builds Body > Arm >
 * Hand. Tests put a player on Body, let simulated frames pass and read the local position of Hand,
 * which a clip finds by name. Since the slides cover one unit a second, most expected positions
 * can be read as seconds played.
 */
#include "content/art/common/Glb.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Members.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Time.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Takes the calls of clips that end.
class Panel : public Component {
 public:
  void OnOpened() { opened.push_back(Time::Frame()); }
  void Members(MemberList& list) override {
    Component::Members(list);
    // The controller names its handler as text in "atEnd", so the method has to be listed under
    // that same string.
    list.Operation("OnOpened", &Panel::OnOpened);
  }
  std::vector<int> opened;
};

constexpr const char* kController = R"({
  "start": "stand", "replaceable": true,
  "states": { "stand": { "clip": "moves/way", "loop": true },
              "open": { "clip": "moves/both/rise", "atEnd": "OnOpened" },
              "wave": { "clip": "moves/both/sink" } },
  "triggers": { "show": "open" } })";

// Waves good-bye.
class Farewell : public Component {
 public:
  void OnDestroyed() override {
    Host().Get<Animator>()->Play("wave");
    Host().Get<ClipPlayer>()->Play();
  }
};

// A file with clips that move "Hand" along one axis at one unit a second.
class ClipTest : public GameTest {
 protected:
  // The files must exist before the first load, and the reset drops what was loaded under the same
  // paths before. Arm lies between, so a clip has to search deeper than the direct children of
  // Body.
  ClipTest() {
    RegisterMotionTypes();
    Files::SetPackagedFolder(Folder() / "package");
    Write("way", {Slide("way", {-1, 0, 0}, 2)});
    Write("both", {Slide("rise", {0, 1, 0}, 1), Slide("sink", {0, -1, 0}, 4)});
    Files::Write(Folder() / "package/resources/moves/panel.animator.json", std::string_view(kController));
    Resources::Reset();
    body = SceneObject::Create("Body");
    hand = SceneObject::Create("Hand", SceneObject::Create("Arm", body));
    Frames(1);
  }
  ~ClipTest() override { Files::SetPackagedFolder({}); }

  // Two linear keys for node 0: zero at the start, step * length at the end. "sink" thus ends at y
  // = -4 and passes -1 after one second. The engine mirrors x on loading: "way" is written towards
  // -x, and the tests see it move towards +x.
  static art::Glb::Animation Slide(std::string name, glm::vec3 step, float length) {
    return {std::move(name),
            false,
            {{0, art::Glb::Path::Position, false, {0, length}, {{0, 0, 0, 0}, {step * length, 0}}}}};
  }
  void Write(const std::string& name, std::vector<art::Glb::Animation> animations) {
    art::Glb file;
    file.nodes.resize(1);
    file.nodes[0].name = "Hand";
    file.animations = std::move(animations);
    art::WriteGlb(Folder() / ("package/resources/moves/" + name + ".glb"), file);
  }
  std::shared_ptr<Clip> Load(const std::string& path) { return Resources::Load<Clip>("moves/" + path); }
  Vector3 Place() const { return hand->Transform().LocalPosition(); }
  static void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT(glm::length(a - b), 1e-3f) << a.x << " " << a.y; }

  Ref<SceneObject> body, hand;
};

TEST_F(ClipTest, LiesInsideAFileUnderItsName) {
  const auto way = Load("way");
  ASSERT_TRUE(way);
  EXPECT_EQ(way->Name(), "way");
  EXPECT_EQ(way->Length(), 2);
  EXPECT_FALSE(Load("both")) << "it holds more than one";
  EXPECT_EQ(Load("both/Sink")->Length(), 4);
  std::vector<std::string> names;
  for (const auto& clip : Resources::LoadAll<Clip>("moves/both")) names.push_back(clip->Name());
  EXPECT_THAT(names, ElementsAre("rise", "sink"));
}

TEST_F(ClipTest, ADamagedFileMovesNothing) {
  const auto folder = Folder() / "package/resources/moves";
  const std::string whole = Files::ReadText(folder / "way.glb").value();
  // Without the reset the result of the previous size could still be held under "cut", and without
  // an empty log the errors would add up over the rounds.
  const auto cut = [&](std::size_t size) {
    Files::Write(folder / "cut.glb", std::string_view(whole).substr(0, size));
    Resources::Reset();
    ForgetLog();
    return Load("cut");
  };
  // Nothing at all, an end inside the header of the first chunk (12 bytes of file header, then 4
  // of 8), and an end soon after it.
  for (const std::size_t size : {0, 16, 60}) {
    EXPECT_FALSE(cut(size)) << size;
    EXPECT_EQ(Count(LogKind::Error), 1) << size;
  }
  // All but its last numbers.
  const auto clip = cut(whole.size() - 8);
  // Here the description of the clip is complete and just its numbers run short, so a clip does
  // come back, but with length 0.
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->Length(), 0);
  EXPECT_EQ(Count(LogKind::Error), 1);
}

TEST_F(ClipTest, TracksHoldStepsAndTurnTheShortWay) {
  using Path = art::Glb::Path;
  const float half = std::sqrt(0.5f);
  art::Glb::Animation animation{"wink", true, {}};
  animation.tracks.push_back(
      {0, Path::Scale, true, {0, 0.5f, 1}, {{1, 1, 1, 0}, {2, 2, 2, 0}, {3, 3, 3, 0}}});
  // The second value is the same turn with the other sign.
  animation.tracks.push_back(
      {0, Path::Rotation, false, {0.25f, 0.75f}, {{0, 0, 0, 1}, {0, 0, -half, -half}}});
  Write("wink", {animation});
  auto player = body->Add<ClipPlayer>();
  player->SetClip(Load("wink"));
  const auto state = player->State("wink");
  state->SetEnabled(true);
  struct Case {
    float time, scale, angle;
  };
  // Scale jumps at its keys: 0.49 still gives 1, 0.5 gives 2. The rotation runs from 0.25 to 0.75
  // and is held outside: at 0.49 it has done 0.24 / 0.5 = 0.48 of 90 degrees, which is 43.2.
  // Without a check of the sign it would go the long way round.
  for (const Case& c : {Case{0.1f, 1, 0}, {0.49f, 1, 43.2f}, {0.5f, 2, 45}, {0.99f, 2, 90}, {1, 3, 90}}) {
    state->SetTime(c.time);
    player->Sample();
    EXPECT_EQ(hand->Transform().LocalScale().x, c.scale) << c.time;
    const Vector3 right = hand->Transform().LocalRotation() * Vector3(1, 0, 0);
    EXPECT_NEAR(glm::degrees(std::atan2(std::abs(right.y), right.x)), c.angle, 0.01f) << c.time;
  }
}

// ---- ClipPlayer

TEST_F(ClipTest, APlayerStopsAsSoonAsTheEndWasShown) {
  auto player = body->Add<ClipPlayer>();
  player->SetClip(Load("way"));
  Frames(3);
  EXPECT_FALSE(player->Playing()) << "it never starts by itself";
  EXPECT_FALSE(player->Play("unknown"));
  ASSERT_TRUE(player->Play());
  RunFor(1);
  ExpectNear(Place(), {1, 0, 0});
  // Two frames short of the end it still plays. After those two the last pose is exact and the
  // player has stopped, without needing a further frame.
  RunFor(1 - 2 * kFrame);
  EXPECT_TRUE(player->Playing());
  Frames(2);
  EXPECT_FALSE(player->Playing());
  EXPECT_EQ(Place(), Vector3(2, 0, 0));
  hand->Transform().SetLocalPosition({9, 9, 9});
  Frames(2);
  EXPECT_EQ(Place(), Vector3(9, 9, 9)) << "others may move it now";
  player->Play();
  RunFor(0.5);
  ExpectNear(Place(), {0.5f, 0, 0});
}

TEST_F(ClipTest, APlayerTurnsRoundWhereItStands) {
  auto player = body->Add<ClipPlayer>();
  player->SetClips({Load("way"), Load("both/rise")});
  player->Add(Load("both/sink"), "down");
  const auto way = player->State("way");
  player->Play("way");
  RunFor(0.5);
  // Stop keeps the time of the state, so the pause does not count. Half a second back at half
  // speed leaves 0.5 - 0.25 = 0.25.
  player->Stop();
  RunFor(0.5);
  way->SetSpeed(-0.5f);
  player->Play("way");
  RunFor(0.5);
  ExpectNear(Place(), {0.25f, 0, 0});
  RunFor(1);
  EXPECT_FALSE(player->Playing());
  EXPECT_EQ(Place(), Vector3(0));
  // It had run out at 0, so with a negative speed it begins at the end: one frame later the part
  // is (2 - 0.5 / 60) / 2, about 0.996.
  player->Play("way");
  Frames(1);
  EXPECT_GT(way->Part(), 0.99f) << "anew, from its last frame";
  player->Play("down");
  Frames(30);
  EXPECT_FALSE(way->Enabled());
  ExpectNear(Place(), {0, -0.5f, 0});
  EXPECT_FALSE(player->State("sink"));
}

// ---- Animator

TEST_F(ClipTest, AStateHoldsItsLastFrameAndSaysSoOnce) {
  auto panel = body->Add<Panel>();
  auto animator = body->Add<Animator>();
  animator->SetController(Resources::Load<AnimatorController>("moves/panel"));
  EXPECT_EQ(animator->State(), "stand");
  // The part counts rounds, 4.5 / 2 = 2.25, while the pose wraps round to 0.5.
  RunFor(4.5);
  ExpectNear(Place(), {0.5f, 0, 0});
  EXPECT_NEAR(animator->Part(), 2.25f, 1e-3f);

  animator->SetTrigger("unknown");
  animator->Play("unknown");
  EXPECT_EQ(animator->State(), "stand");
  animator->SetTrigger("show");
  EXPECT_EQ(animator->State(), "open");
  EXPECT_EQ(animator->Part(), 0);
  // The trigger took effect inside the call, so counting starts here: the clip of 1 second ends 60
  // frames later, and the remaining 2 seconds bring no second call.
  const int start = Time::Frame();
  RunFor(3);
  EXPECT_THAT(panel->opened, ElementsAre(start + 60)) << "with a wait of equal length";
  EXPECT_EQ(Place(), Vector3(0, 1, 0));
  EXPECT_EQ(animator->Part(), 1);
  // The number is a part of the clip, not a time. Half speed then adds 0.25 in half a second.
  animator->Play("open", 0.5f);
  animator->SetSpeed(0.5f);
  RunFor(0.5);
  ExpectNear(Place(), {0, 0.75f, 0});
}

TEST_F(ClipTest, ABlendStartsFromThePoseOnScreen) {
  auto animator = body->Add<Animator>();
  const auto shared = Resources::Load<AnimatorController>("moves/panel");
  const auto own = shared->Copy();
  animator->SetController(own);
  RunFor(1);
  ExpectNear(Place(), {1, 0, 0});
  // The old clip goes in the same call: it took 2 seconds, of which the blend lasts half.
  own->Replace("stand", Load("both/sink"));
  // A replaceable clip goes by the name of its state, not by "way", the name in its file.
  EXPECT_EQ(own->Pairs()[0].first->Name(), "stand");
  EXPECT_EQ(own->Pairs()[0].second->Name(), "sink");
  EXPECT_EQ(own->Clips()[0], Load("both/sink"));
  EXPECT_EQ(shared->Pairs()[0].second, nullptr) << "others keep theirs";
  // Half a second later the blend of 1 second is half done. The old pose, frozen at x = 1, gives
  // 0.5, and the new clip, by then at -0.5, gives -0.25. Were the old clip still moving, x would
  // be 0.75.
  animator->Fade("stand", 0.5f);
  EXPECT_EQ(animator->Part(), 0);
  Frames(1);
  EXPECT_GT(Place().x, 0.95f);
  RunFor(0.5 - kFrame);
  ExpectNear(Place(), {0.5f, -0.25f, 0});
  RunFor(1);
  ExpectNear(Place(), {0, -1.5f, 0});
  // The original clip returns at the same second, not at the same part: 1.5 of 4 seconds would be
  // just 0.75 of 2.
  own->Replace("stand", nullptr);
  Frames(1);
  EXPECT_GT(Place().x, 1.5f) << "the running state goes on with its new clip";
}

TEST_F(ClipTest, HiddenCharactersArePreparedAndPosed) {
  auto animator = body->Add<Animator>();
  body->SetActive(false);
  animator->SetController(Resources::Load<AnimatorController>("moves/panel"));
  // Unlike the number Play takes, this one is in seconds: the clip begins at y = -1.
  animator->PlayAt("wave", 1);
  RunFor(1);
  EXPECT_EQ(Place(), Vector3(0));
  // Advancing by no time still applies the pose, and -1 shows that the hidden second did not
  // count.
  animator->Advance(0);
  EXPECT_EQ(Place(), Vector3(0, -1, 0));
  body->SetActive(true);
  RunFor(0.5);
  ExpectNear(Place(), {0, -1.5f, 0});

  // Clothes come and go under a skeleton.
  DestroyNow(hand);
  // This Hand is new and hangs directly below Body, so the animator has to look up its targets
  // again while the state runs on.
  hand = SceneObject::Create("Hand", body);
  Frames(1);
  EXPECT_LT(Place().y, -1.5f);
  animator->SetController(nullptr);
  RunFor(1);
  EXPECT_LT(Place().y, -1.5f) << "it keeps its last pose";
}

TEST_F(ClipTest, WhatIsDestroyedPlaysNoMore) {
  body->Add<Animator>()->SetController(Resources::Load<AnimatorController>("moves/panel"));
  body->Add<ClipPlayer>()->SetClip(Load("way"));
  body->Add<Farewell>();
  Frames(1);
  Destroy(body);
  Frames(3);
  EXPECT_FALSE(body);
}

TEST_F(ClipTest, ClipsCanBeWrittenByHand) {
  Files::Write(Folder() / "package/resources/moves/grow.clip.json", std::string_view(R"({ "objects": {
    "Hand": { "position": [[0, 0, 0, 0], [2, 4, 0, 0]], "angles": [[0, 0, 0, 0], [1, 0, 90, 0]] },
    "Body": { "scale": [[0.5, 1, 1, 1], [1, 3, 3, 3]] } } })"));
  Files::Write(
      Folder() / "package/resources/moves/back.clip.json",
      std::string_view(R"({ "objects": { "Hand": { "position": [[1, 0, 0, 0], [1, 4, 0, 0]] } } })"));
  Resources::Reset();
  const auto grow = Resources::Load<Clip>("moves/grow");
  ASSERT_TRUE(grow);
  EXPECT_EQ(grow->Name(), "grow");
  EXPECT_EQ(grow->Length(), 2);
  EXPECT_FALSE(grow->Loops());
  const auto player = body->Add<ClipPlayer>();
  player->SetClip(grow);
  player->Play();
  // At 0.75 s, x is 0.75 / 2 * 4 = 1.5, the angle is 0.75 * 90 = 67.5, and the scale, half way
  // between its keys at 0.5 and 1, is 2. Body carries the player itself, so a clip can also move
  // the object it is played on.
  player->State("grow")->SetTime(0.75f);
  player->Sample();
  EXPECT_EQ(Place(), Vector3(1.5f, 0, 0));
  EXPECT_NEAR(hand->Transform().LocalAngles().y, 67.5f, 0.01f);
  EXPECT_EQ(body->Transform().LocalScale(), Vector3(2));

  ASSERT_TRUE(Resources::Load<Clip>("moves/back"));
  EXPECT_TRUE(HasLogged("back.clip.json: the times of \"Hand\" must rise"));
}

TEST_F(ClipTest, ControllerFilesAreReportedLineByLine) {
  Files::Write(
      Folder() / "package/resources/moves/bad.animator.json",
      std::string_view("{ \"states\": {\n \"a\": { \"clip\": \"moves/none\" },\n \"b\": { \"speed\": 2 } },\n"
                       "\"triggers\": { \"go\": \"c\" }, \"start\": \"b\" }"));
  Resources::Reset();
  const auto bad = Resources::Load<AnimatorController>("moves/bad");
  ASSERT_TRUE(bad);
  EXPECT_TRUE(HasLogged("bad.animator.json:2: expected a Clip, found none at \"moves/none\""));
  EXPECT_TRUE(HasLogged("bad.animator.json:3: unknown member \"speed\""));
  EXPECT_TRUE(HasLogged("bad.animator.json: there is no state \"c\""));
  // "replaceable" is absent here, so Replace changes nothing. The state whose clip was not found
  // still holds one, named after the state.
  bad->Replace("a", Load("way"));
  EXPECT_THAT(bad->Pairs(), IsEmpty()) << "its clips cannot be replaced";
  EXPECT_EQ(bad->Clips()[0]->Name(), "a");
}

}  // namespace
}  // namespace engine

#include "game/activities/clinic/ClinicSceneManager.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <set>
#include <vector>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "game/activities/clinic/ClinicBoneGame.h"
#include "game/activities/clinic/ClinicItemView.h"
#include "game/activities/clinic/ClinicSickItemView.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/CameraShot.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/support/Ear.h"
#include "tests/support/SignalNotes.h"

namespace Game {
namespace {

using Id = GameClinicItemId;
constexpr Id kFirstPage[] = {Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective};

class ClinicTest : public ActivityTest {
 protected:
  static ClinicData& Data() { return *MivoRoot::GetInstance<ClinicData>(); }
  static ClinicSceneManager& Clinic() { return *Scenes::FindComponent<ClinicSceneManager>(); }
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static Ref<BoneGamePopup> Puzzle() { return Scenes::FindComponent<BoneGamePopup>(); }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Clinic, "Clinic", role, kAfterTutorial);
    RunFor(1);
  }

  static ClinicItemView& Tool(Id id) {
    const auto tools = Scenes::FindComponents<ClinicItemView>();
    return **std::ranges::find(tools, id, [](const auto& tool) { return tool->ItemID(); });
  }
  static std::vector<Ref<ClinicSickItemView>> PlacesOf(Id id) {
    auto places = Scenes::FindComponents<ClinicSickItemView>();
    std::erase_if(places, [id](const auto& place) { return place->ItemId() != id; });
    return places;
  }
  static bool IsSecondPage() { return Part("Case")->Child("Tools")->Transform().LocalPosition().y > 0; }
  void TurnTo(Id id) {
    const bool isFirst = std::ranges::count(kFirstPage, id) > 0;
    if (isFirst != IsSecondPage()) return;
    Play::Tap(FindByKey<MivoUINormalButton>(isFirst ? "downArrow" : "upArrow")->Host());
    RunFor(0.7);
  }

  // Takes a tool out of the case; gives the finger's place.
  Vector2 Take(Id id) {
    TurnTo(id);
    const Vector2 from = Play::PointOf(Tool(id).Host());
    Play::Press(from);
    for (int i = 1; i <= 5; ++i) Play::Move(from - Vector2(8.0f * static_cast<float>(i), 0));
    return from - Vector2(40, 0);
  }
  // Moves the finger until the tool's tip is at the place.
  Vector2 Reach(Id id, Vector2 finger, const ClinicSickItemView& place) {
    const Ref<SceneObject> drag = Tool(id).Host().Child("Drag"), tip = drag->Child("target");
    const Vector2 to = Play::PointOf(place.Host()) - Play::PointOf(tip ? *tip : *drag) + finger;
    for (int i = 1; i <= 10; ++i) Play::Move(finger + (to - finger) * (static_cast<float>(i) / 10));
    return to;
  }
  // As a player does it, with a picture of the tool at work.
  void Use(Id id, const std::string& picture = "");
  void SolvePuzzle();
  void PutPiecesIn();
  // The patient takes seconds over it.
  void UseLastTool();
};

void ClinicTest::Use(Id id, const std::string& picture) {
  Vector2 finger = Take(id);
  RunFor(0.5);
  if (!picture.empty()) Picture(picture + "-taken");
  while (!PlacesOf(id).empty() && !Data().GetClinicItemState(id)) {
    const auto places = PlacesOf(id);
    finger = Reach(id, finger, *places.front());
    if (id != Id::Cotton && id != Id::Spray) break;
    for (int i = 0; i < 12 && places.front() && places.front()->Host().Active(); ++i) {
      Play::Move(finger + Vector2(i % 2 == 0 ? 3 : -3, 0));
      if (!picture.empty() && i == 3) Picture(picture);
    }
  }
  Play::Release(finger);
  if (id == Id::Perspective) {
    RunFor(0.5);
    if (!picture.empty()) Picture(picture);
    SolvePuzzle();
    return;
  }
  RunFor(id == Id::Stethoscope ? 3 : 1.7);
  if (!picture.empty()) Picture(picture + "-work");
  const std::string clip = Clinic().ClinicModel()->Animation()->CurrAnimData()->AssetsPath;
  EXPECT_EQ(clip.find("player01@") == std::string::npos, Global().CurRoleIsGirl())
      << "girls and boys hold out other arms: " << clip;
  WaitFor([id] { return Data().GetClinicItemState(id); }, 10);
  WaitFor([] { return MivoMainController::Instance()->TouchEnable(); });
  RunFor(0.8);
}

void ClinicTest::SolvePuzzle() {
  WaitFor([] { return Puzzle() != nullptr; }, 5);
  RunFor(0.7);
  PutPiecesIn();
  RunFor(0.7);
}

void ClinicTest::PutPiecesIn() {
  const Ref<SceneObject> panel = Puzzle()->Host().FindNamed("Panel");
  const Ref<SceneObject> bone = panel->FindNamed("Bone");
  for (int i = 1; panel->Child("Piece " + std::to_string(i)); ++i) {
    const Ref<SceneObject> piece = panel->Child("Piece " + std::to_string(i));
    Play::Drag(Play::PointOf(*piece), Play::PointOf(*bone->Child("Slot " + std::to_string(i))));
  }
  WaitFor([] { return Data().GetClinicItemState(Id::Perspective); }, 3);
}

void ClinicTest::UseLastTool() {
  for (const Id id :
       {Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective, Id::Injector, Id::Thermometer, Id::Pill})
    Data().SetClinicItemState(id);
  const Vector2 finger = Take(Id::Stethoscope);
  Play::Release(Reach(Id::Stethoscope, finger, *PlacesOf(Id::Stethoscope).front()));
}

// From the map and back to it, by touches alone, with the tools in any order.
class TreatmentTest : public Both<ClinicTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, TreatmentTest, kBoth);

TEST_P(TreatmentTest, EightToolsMakeThePatientWell) {
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  const std::string who(EnumName(GetParam()));
  Ear ear;
  ActivityTest::Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->ResetTaskComplete();
  challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::Clinic;
  Play::Tap(FindByKey<MivoUINormalButton>("Clinic")->Host());
  WaitForScene("Clinic");
  RunFor(1);
  Picture(who + "-ill");
  EXPECT_EQ(Clinic().ClinicModel()->Animation()->CurrAnimData()->AnimName.substr(0, 14), "clinic_standby");

  const auto points = NoteValues<int>(*MivoRoot::GetInstance<GoldFlyToScoreBarFinishSignal>());
  const auto wins = NoteCalls(*MivoRoot::GetInstance<ClinicPlayWinAnimSignal>());
  std::vector<Id> order = {Id::Cotton,      Id::Spray,    Id::IceBag,      Id::Perspective,
                           Id::Stethoscope, Id::Injector, Id::Thermometer, Id::Pill};
  if (!isGirl)
    order = {Id::Pill,   Id::Perspective, Id::Injector, Id::Cotton,
             Id::IceBag, Id::Stethoscope, Id::Spray,    Id::Thermometer};
  for (const Id id : order) {
    EXPECT_FALSE(Data().IsAllComplete());
    Use(id, who + "-" + EnumName(id));
    EXPECT_TRUE(Tool(id).Host().Child("Done")->Active()) << EnumName(id);
    if (id == Id::Cotton || id == Id::Spray)
      EXPECT_EQ(Clinic().ClinicModel()->Animation()->CurrAnimData()->AnimName, "clinic_penwu");
    const bool hasMeasured = Tool(Id::Thermometer).Host().FindNamed("thermometer4")->Active();
    EXPECT_EQ(hasMeasured, Data().GetClinicItemState(Id::Thermometer)) << EnumName(id);
    if (id == order[3]) EXPECT_EQ(IsSecondPage(), isGirl) << "the case turns once a page is done";
  }
  EXPECT_TRUE(Data().IsAllComplete());
  RunFor(1);
  Picture(who + "-well");
  EXPECT_EQ(std::accumulate(points->begin(), points->end(), 0), 104);
  EXPECT_EQ(*wins, 1);
  EXPECT_EQ(Clinic().ClinicModel()->Animation()->CurrAnimData()->AnimName, "clinic_shengli");
  WaitFor([&] { return challenge->CheckTaskComplete(MivoSceneID::Clinic); }, 5);
  EXPECT_EQ(Record().GetInt("Clinic"), 1);
  RunFor(2);
  Picture(who + "-task");
  Play::Tap(Part("BackButton"));
  WaitForScene("Map");
  ear.ExpectPleasant();
}

// Who does nothing is shown where the first tool goes, until a finger comes.
TEST_F(ClinicTest, AHandShowsTheWayWhileThePlayerRests) {
  Screen::Simulate(1664, 768, Rect{100, 0, 1564, 768});
  Enter(GameRoleID::Mivo);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);
  RunFor(1.4);
  Picture("clinic-hint");
  const Ref<SceneObject> monitor = Part("Monitor")->Child("Screen");
  EXPECT_LT(Play::PointOf(*monitor).x + UiRect::Of(*monitor)->Width() / 2, 0) << "it is not needed yet";
  // From the tool, also once the phone has been turned.
  Screen::Simulate(1664, 768, Rect{0, 0, 1564, 768});
  Frames(2);
  const Vector2 hand = Play::PointOf(Scenes::FindComponent<KvGuideDrag>()->Host());
  EXPECT_LT(glm::distance(hand, Play::PointOf(Tool(Id::Cotton).Host())), 20);
  const Vector2 finger = Take(Id::Cotton);
  EXPECT_FALSE(IsGuided());
  Play::Release(finger);
  RunFor(1);
  MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
  RunFor(6);
  EXPECT_FALSE(IsGuided()) << "behind a popup";
}

// Who follows it alone comes to the end.
TEST_F(ClinicTest, AHandShowsEveryToolThePiecesOfTheBoneAndTheWayOn) {
  Enter(GameRoleID::Mivo);
  for (const Id id : {Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective, Id::Stethoscope, Id::Injector,
                      Id::Thermometer, Id::Pill}) {
    SCOPED_TRACE(EnumName(id));
    WaitFor(IsGuided, 10);
    const Vector2 hand = Play::PointOf(Scenes::FindComponent<KvGuideDrag>()->Host());
    EXPECT_LT(glm::distance(hand, Play::PointOf(Tool(id).Host())), 40);
    if (id == Id::Perspective) {
      RunFor(1.9);
      const Vector2 end = Play::PointOf(Scenes::FindComponent<KvGuideDrag>()->Host());
      const Vector2 finger = Take(id);
      EXPECT_LT(glm::distance(end, Play::PointOf(PlacesOf(id).front()->Host())), 5)
          << "another bone is broken";
      Play::Release(Reach(id, finger, *PlacesOf(id).front()));
      WaitFor([] { return Puzzle() != nullptr; }, 5);
      WaitFor(IsGuided, 6);
      Picture("clinic-bone-hint");
      SolvePuzzle();
    } else {
      Use(id);
    }
  }
  WaitFor(IsGuided, 20);
  Picture("clinic-way-on");
}

TEST_F(ClinicTest, ThePatientComesAsItIs) {
  const struct {
    GameRoleID role;
    std::vector<std::string> worn, hidden;
  } cases[] = {{GameRoleID::Mivo, {"hospital_gown", "girl_hair_009"}, {"girl_top", "girl_bottom"}},
               {GameRoleID::Vade, {"boy_gown", "boy_bottom_002_001"}, {"boy_top"}}};
  for (const auto& expected : cases) {
    Enter(expected.role);
    const MivoRoleDress& dress = *Clinic().ClinicModel()->Dress();
    for (const auto& thing : expected.worn) EXPECT_TRUE(dress.ItemIsDressed(thing)) << thing;
    for (const auto& category : expected.hidden) {
      for (const auto& item : dress.GetDressItemsByCategory(category))
        for (const auto& renderer : item->ItemRenderers) EXPECT_FALSE(renderer->Host().ActiveInHierarchy());
    }
  }
}

// The cap holds all hair but the fringe.
TEST_F(ClinicTest, NoTailHangsOutOfTheCap) {
  Enter(GameRoleID::Mivo);
  const auto& patient = *Clinic().ClinicModel();
  const Bounds hair = patient.Body()->GetRenderer(MivoRoleRendererID::Hair)->Bounds(),
               gown = patient.Dress()->GetDressItem("hospital_gown")->ItemRenderers.front()->Bounds();
  EXPECT_GT(hair.low.x, gown.low.x);
  EXPECT_LT(hair.high.x, gown.high.x);
  EXPECT_LT(hair.high.y, gown.high.y);
}

// A pose, then two times still, and so on. It smiles only once something has helped, and looks sad only until
// half of the treatment is over.
TEST_F(ClinicTest, IllPatientsDoNotSmile) {
  ClinicAnimationData idle(true);
  const auto next = [&] { return idle.GetNextAnimData()->AnimName; };
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(next(), "clinic_standby02");
    EXPECT_EQ(next(), "clinic_standby01");
    EXPECT_EQ(next(), "clinic_standby01");
  }
  idle.SetIsBetter();
  std::set<std::string> poses;
  for (int i = 0; i < 6; ++i) poses.insert(next());
  EXPECT_TRUE(poses.contains("clinic_smile"));
  idle.SetIsHalfWell();
  poses.clear();
  for (int i = 0; i < 9; ++i) poses.insert(next());
  EXPECT_THAT(poses, testing::ElementsAre("clinic_better", "clinic_smile"));
}

TEST_F(ClinicTest, ThePatientMovesOnAfterATap) {
  Enter(GameRoleID::Mivo);
  Play::Tap(Tool(Id::IceBag).Host());
  WaitFor([] { return Clinic().ClinicModel()->Animation()->CurrAnimData()->AnimName == "clinic_standby02"; },
          20);
}

// However the patient moves meanwhile.
TEST_P(TreatmentTest, TheHandTapsOnTheWound) {
  Enter(GetParam());
  Clinic().ClinicModel()->Animation()->Play(AnimationConfig::CLINIC_SMILE);
  RunFor(1.5);
  const Vector2 finger = Play::PointOf(Tool(Id::Spray).Host());
  Play::Press(finger);
  const Ref<SceneObject> hand = Part("Hand");
  const auto still = hand->Get<Image>()->Sprite();
  int taps = 0;
  for (int i = 0; i < 120; ++i) {
    Frames(1);
    if (!hand->Active() || hand->Get<Image>()->Sprite() == still) continue;
    ++taps;
    EXPECT_LT(glm::distance(Play::PointOf(*hand), Play::PointOf(PlacesOf(Id::Spray).front()->Host())), 12);
  }
  EXPECT_GT(taps, 0);
  Play::Release(finger);
}

// Between the last tool and the cheers.
TEST_P(TreatmentTest, WhoeverIsWellFrownsNoMore) {
  Enter(GetParam());
  UseLastTool();
  RunFor(2.5);
  const auto lips = Clinic().ClinicModel()->Host().FindNamed("Bip001 Mouth Smile");
  for (int i = 0; i < 80; ++i) {
    RunFor(0.1);
    EXPECT_LT(std::abs(lips->Transform().LocalRotation().z), 0.5f) << i;  // a frown is a smile upside down
  }
}

// Half of the tools have helped: the others are nothing to fear. Each stays for a while, and so does what it
// works on.
TEST_P(TreatmentTest, WhoeverFeelsBetterLikesTheOtherTools) {
  Enter(GetParam());
  for (const Id id : {Id::Cotton, Id::IceBag, Id::Perspective}) Data().SetClinicItemState(id);
  Use(Id::Spray);
  SceneObject& patient = Clinic().ClinicModel()->Host();
  const auto lips = patient.FindNamed("Bip001 Mouth Smile");
  const auto elbow =
      patient.FindNamed(GetParam() == GameRoleID::Mivo ? "Bip001 L Forearm" : "Bip001 R Forearm");
  for (const Id id : {Id::Stethoscope, Id::Injector, Id::Thermometer, Id::Pill}) {
    const Vector2 finger = Take(id);
    RunFor(0.5);
    Play::Release(Reach(id, finger, *PlacesOf(id).front()));
    std::optional<Vector3> held;
    for (float time = 0; !Data().GetClinicItemState(id); time += 0.1f) {
      EXPECT_LT(std::abs(lips->Transform().LocalRotation().z), 0.5f) << EnumName(id) << " at " << time;
      const Vector3 place = elbow->Transform().Position();
      if (time > 1 && !held) held = place;
      if (id == Id::Injector && held) EXPECT_LT(glm::distance(place, *held), 0.04f) << time;
      RunFor(0.1);
    }
    RunFor(1);
  }
}

// Whoever swings the legs for joy has no stain on the towel over them.
TEST_F(ClinicTest, WoundsStayUnderTheTowel) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  Use(Id::IceBag);
  const auto look = [] {
    const Tamsel::CameraShot shot(Screen::Width(), Screen::Height());
    shot.Take(*Camera::Main());
    return shot.Read(Texture(Screen::Width(), Screen::Height()).Whole(), TextureFormat::Rgb24)->Pixels();
  };
  const Ref<SceneObject> towel = Find("Towel"),
                         wounds[] = {Find("Bip001 L Calf/Bruise"), Find("Bip001 R Calf/Scratch 3")};
  int most = 0;
  for (int i = 0; i < 20; ++i) {
    RunFor(0.15);
    const auto seen = look();
    for (const auto& wound : wounds) wound->SetActive(false);
    const auto healed = look();
    towel->SetActive(false);
    const auto bare = look();
    towel->SetActive(true);
    for (const auto& wound : wounds) wound->SetActive(true);
    int onTowel = 0;
    for (std::size_t pixel = 0; pixel < seen.size(); ++pixel)
      onTowel += seen[pixel] != healed[pixel] && healed[pixel] != bare[pixel] ? 1 : 0;
    most = std::max(most, onTowel);
  }
  EXPECT_LT(most, 40);
}

// The thermometer does not follow the head.
TEST_P(TreatmentTest, TheHeadKeepsStillWhileItsTemperatureIsTaken) {
  Enter(GetParam());
  const Vector2 finger = Take(Id::Thermometer);
  Play::Release(Reach(Id::Thermometer, finger, *PlacesOf(Id::Thermometer).front()));
  RunFor(1.2);
  const auto head = Clinic().ClinicModel()->Body()->GetBone(MivoRoleBoneID::Head);
  const Vector3 ahead(0, 0, 0.3f);  // a turn counts as well
  const auto face = [&] { return head->ToWorld(ahead); };
  const Vector3 first = face();
  for (int i = 0; i < 20; ++i) {
    RunFor(0.1);
    EXPECT_LT(glm::distance(face(), first), 0.02f) << i;
  }
}

// Boys hold out the other one.
TEST_P(TreatmentTest, TheMarkedArmGetsTheInjection) {
  Enter(GetParam());
  const Vector2 finger = Take(Id::Injector);
  const auto arm = PlacesOf(Id::Injector).front();
  const Vector2 mark = Play::PointOf(arm->Host());
  Play::Release(Reach(Id::Injector, finger, *arm));
  RunFor(1.5);
  const auto tip = Tool(Id::Injector).Host().Child("Drag")->Child("target");
  EXPECT_LT(glm::distance(Play::PointOf(*tip), mark), 40);
}

// Nothing that stays in the case covers it.
TEST_F(ClinicTest, TheToolInTheHandIsSeen) {
  Enter(GameRoleID::Mivo);
  const auto arrow = FindByKey<MivoUINormalButton>("upArrow");
  const Vector2 middle = Play::PointOf(arrow->Host());
  Take(Id::IceBag);
  Play::Move(middle);
  const auto seen = [&] {
    Frames(2);
    return Play::Picture()->Pixel(static_cast<int>(middle.x), static_cast<int>(middle.y));
  };
  const Colour tool = seen();
  Picture("tool-above-arrow");
  arrow->Host().SetActive(false);
  EXPECT_EQ(seen(), tool);
  Play::Release(middle);
}

// The interface keeps clear of it, the patient does not.
TEST_F(ClinicTest, TheHeartIsMarkedInTheChestBesideANotch) {
  Screen::Simulate(1200, 540, Rect{50, 0, 1150, 540});
  Enter(GameRoleID::Mivo);
  const auto chest = Clinic().ClinicModel()->Host().FindNamed("Bip001 Spine1");
  const Vector2 heart = Play::PointOf(PlacesOf(Id::Stethoscope).front()->Host());
  EXPECT_NEAR(heart.x, Camera::Main()->WorldToScreen(chest->Transform().Position()).x, 10);
}

// Whoever waits does not lose the tool, and the case does not turn under it.
TEST_F(ClinicTest, NoToolMovesWhileOneWorks) {
  Enter(GameRoleID::Mivo);
  const auto isInHand = [](Id id) { return Tool(id).Host().Child("Drag")->Active(); };
  Vector2 finger = Take(Id::IceBag);
  // Nothing happens at a place of another tool.
  finger = Reach(Id::IceBag, finger, *PlacesOf(Id::Cotton).front());
  EXPECT_EQ(PlacesOf(Id::Cotton).size(), 3u);
  Play::Release(Reach(Id::IceBag, finger, *PlacesOf(Id::IceBag).front()));
  RunFor(1);
  Play::Release(Take(Id::Cotton));
  EXPECT_FALSE(isInHand(Id::Cotton));
  Play::Tap(FindByKey<MivoUINormalButton>("upArrow")->Host());
  RunFor(0.7);
  EXPECT_FALSE(IsSecondPage());
  WaitFor([] { return Data().GetClinicItemState(Id::IceBag); });
  RunFor(0.5);
  finger = Take(Id::Cotton);
  EXPECT_TRUE(isInHand(Id::Cotton));
  Play::Release(finger);
}

TEST_F(ClinicTest, AToolComesBackFromEverywhere) {
  Enter(GameRoleID::Vade);
  for (const Vector2& corner : {Vector2(0, 0), Vector2(1365, 0), Vector2(0, 767), Vector2(1365, 767)}) {
    Take(Id::Spray);
    Play::Move(corner);
    Play::Release(corner);
    RunFor(1);
    EXPECT_TRUE(Tool(Id::Spray).Host().Child("Icon")->Active()) << corner.x << ", " << corner.y;
    EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  }
  // So it does when the player leaves while it works.
  const Vector2 finger = Take(Id::IceBag);
  Reach(Id::IceBag, finger, *PlacesOf(Id::IceBag).front());
  RunFor(0.5);
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  Play::Release(finger);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  Enter(GameRoleID::Vade);
  Use(Id::IceBag);
  EXPECT_TRUE(Data().GetClinicItemState(Id::IceBag));
}

// The case turns as soon as its page is done.
TEST_F(ClinicTest, TheLastToolOfAPageFliesIntoTheCase) {
  Enter(GameRoleID::Mivo);
  for (const Id id : {Id::Cotton, Id::Spray, Id::IceBag}) Data().SetClinicItemState(id);
  const Vector2 home = Play::PointOf(Tool(Id::Perspective).Host());
  const Vector2 finger = Take(Id::Perspective);
  Play::Release(Reach(Id::Perspective, finger, *PlacesOf(Id::Perspective).front()));
  WaitFor([] { return Puzzle() != nullptr; }, 5);
  RunFor(0.7);
  const Ref<SceneObject> xray = Tool(Id::Perspective).Host().Child("Drag");
  const float high = std::max(home.y, Play::PointOf(*xray).y) + 10;
  PutPiecesIn();
  while (Tool(Id::Perspective).InDrag()) {
    EXPECT_LT(Play::PointOf(*xray).y, high);
    EXPECT_TRUE(PlacesOf(Id::Perspective).empty()) << "nothing is broken any more";
    Frames(1);
  }
  EXPECT_TRUE(IsSecondPage());
}

// The X-ray works wherever its window shows the break, and then moves down: the face tells how it feels.
TEST_F(ClinicTest, TheXrayMayBeHeldHigh) {
  Enter(GameRoleID::Mivo);
  const Vector2 finger = Take(Id::Perspective);
  const auto broken = PlacesOf(Id::Perspective).front();
  const auto window = Tool(Id::Perspective).Host().Child("Drag")->Child("target");
  const Vector2 up(0, 70);
  // From above, so that it comes no lower.
  const Vector2 to = Play::PointOf(broken->Host()) + up - Play::PointOf(*window) + finger;
  Play::Move(to + Vector2(0, 200));
  Play::Move(to);
  RunFor(0.6);
  Picture("xray-high");
  EXPECT_LT(Play::PointOf(*window).y, Play::PointOf(broken->Host()).y);
  Play::Release(to);
  SolvePuzzle();
}

TEST_F(ClinicTest, WhoeverLeavesWhileTheLastToolWorksHasHealed) {
  Enter(GameRoleID::Mivo);
  UseLastTool();
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
  EXPECT_EQ(Record().GetInt("Clinic"), 1);
}

TEST_F(ClinicTest, APauseWhileTheLastToolWorksKeepsTheCure) {
  Open("CoverPage");
  AskFor(MivoSceneID::Clinic);
  Enter(GameRoleID::Mivo);
  UseLastTool();
  RunFor(1);
  ExpectKeptByPause([] { return Record().GetInt("Clinic"); });
}

// Closed with a piece in the air, and by the back key: both times the X-ray comes back and can be used again,
// and the pieces lie in their places.
TEST_F(ClinicTest, ThePuzzleMayBeLeftUnsolved) {
  Enter(GameRoleID::Vade);
  const auto rests = [] {
    std::vector<float> places;
    for (const auto& piece : Puzzle()->Host().FindAll<ClinicPieceDragItemView>(Scope::All))
      places.push_back(piece->Host().Transform().LocalPosition().x);
    std::ranges::sort(places);
    return places;
  };
  std::map<std::string, std::vector<float>> seen;
  for (int i = 0; i < 8; ++i) {
    const Vector2 finger = Take(Id::Perspective);
    Play::Release(Reach(Id::Perspective, finger, *PlacesOf(Id::Perspective).front()));
    WaitFor([] { return Puzzle() != nullptr; }, 5);
    RunFor(0.7);
    Play::Release(Take(Id::Cotton));
    EXPECT_FALSE(Tool(Id::Cotton).Host().Child("Drag")->Active());
    const std::string name = Puzzle()->Host().Name();
    if (!seen.contains(name)) Picture(name);
    EXPECT_EQ(seen.try_emplace(name, rests()).first->second, rests()) << name;
    if (i % 2 == 0) {
      const Vector2 piece = Play::PointOf(*Puzzle()->Host().FindNamed("Piece 2"));
      Play::Press(piece);
      Play::Move(piece + Vector2(20, 60));
      Play::Move(piece + Vector2(30, 90));
    }
    Play::PressKey(Key::Escape);
    WaitFor([] { return Puzzle() == nullptr; }, 3);
    Play::Release({500, 400});
    EXPECT_FALSE(Data().GetClinicItemState(Id::Perspective));
    WaitFor([] { return !Tool(Id::Perspective).InDrag(); }, 3);
    EXPECT_EQ(Scenes::Name(), "Clinic");
  }
  EXPECT_EQ(seen.size(), 3u);
  Use(Id::Perspective);
  EXPECT_TRUE(Data().GetClinicItemState(Id::Perspective));
}

// It comes by itself.
TEST_F(ClinicTest, AFingerThatTapsAboutClosesNoPuzzle) {
  Enter(GameRoleID::Vade);
  const auto takeXray = [this] {
    const Vector2 finger = Take(Id::Perspective);
    Play::Release(Reach(Id::Perspective, finger, *PlacesOf(Id::Perspective).front()));
  };
  takeXray();
  WaitFor([] { return Puzzle() != nullptr; }, 5);
  RunFor(0.7);
  const Vector2 cross = Play::PointOf(Puzzle()->Host().Find<ClinicCloseBoneGameView>()->Host());
  Play::Tap(cross);
  WaitFor([] { return Puzzle() == nullptr; }, 3);
  WaitFor([] { return !Tool(Id::Perspective).InDrag(); }, 3);
  takeXray();
  for (int i = 0; i < 10 && !Puzzle(); ++i) TapOnAndOn(cross, 1);
  TapOnAndOn(cross, 6);
  EXPECT_TRUE(Puzzle());
}

// Who does what the hand shows brings a tool to its place, and waits.
TEST_F(ClinicTest, AToolHelpsWhileItRests) {
  Enter(GameRoleID::Mivo);
  for (const Id id : {Id::Cotton, Id::Spray}) {
    const std::size_t wounds = PlacesOf(id).size();
    const Vector2 finger = Reach(id, Take(id), *PlacesOf(id).front());
    WaitFor([&] { return PlacesOf(id).size() < wounds; }, 0.5);
    Play::Release(finger);
    RunFor(1);
  }
}

// It lifts in the same frame in which it arrives.
TEST_F(ClinicTest, AQuickFingerBringsThingsToTheirPlaces) {
  Enter(GameRoleID::Mivo);
  const auto throwTo = [](Vector2 finger, Vector2 way) {
    Play::Move(finger + way * 0.4f);
    Play::Release(finger + way);
  };
  for (const Id id : {Id::IceBag, Id::Stethoscope}) {
    const Vector2 finger = Take(id);
    const Ref<SceneObject> drag = Tool(id).Host().Child("Drag"), tip = drag->Child("target");
    throwTo(finger, Play::PointOf(PlacesOf(id).front()->Host()) - Play::PointOf(tip ? *tip : *drag));
    WaitFor([id] { return Data().GetClinicItemState(id); }, 10);
    RunFor(1);
  }
  const Vector2 finger = Take(Id::Perspective);
  Play::Release(Reach(Id::Perspective, finger, *PlacesOf(Id::Perspective).front()));
  WaitFor([] { return Puzzle() != nullptr; }, 5);
  RunFor(0.7);
  const Ref<SceneObject> piece = Puzzle()->Host().FindNamed("Piece 1");
  const Vector2 from = Play::PointOf(*piece);
  Play::Press(from);
  throwTo(from, Play::PointOf(*Puzzle()->Host().FindNamed("Slot 1")) - from);
  EXPECT_FALSE(piece->Active());
}

// What is destroyed lives until the end of the frame.
TEST_F(ClinicTest, AWoundCountsOnce) {
  Enter(GameRoleID::Mivo);
  Vector2 finger = Take(Id::Cotton);
  const auto wound = PlacesOf(Id::Cotton).front();
  finger = Reach(Id::Cotton, finger, *wound);
  while (wound && wound->Host().Active())
    for (int i = 0; i < 20; ++i) Tool(Id::Cotton).OnFrame();
  Frames(2);
  EXPECT_EQ(PlacesOf(Id::Cotton).size(), 2u);
  Play::Release(finger);
  RunFor(1);
  EXPECT_FALSE(Data().GetClinicItemState(Id::Cotton));
}

TEST_F(ClinicTest, RednessGoesWithItsTool) {
  Enter(GameRoleID::Mivo);
  const auto& head = Clinic().ClinicModel()->Dress()->GetDressItem("girl_head")->ItemRenderers.front();
  const auto redness = [&](std::size_t fromEnd) {
    return head->Materials()[head->Materials().size() - fromEnd]->Colour().a;
  };
  const float bump = redness(1), fever = redness(2);
  EXPECT_GT(bump, 0);
  EXPECT_GT(fever, 0);
  Use(Id::IceBag);
  EXPECT_EQ(redness(1), 0);
  EXPECT_EQ(redness(2), fever);
  Use(Id::Pill);
  EXPECT_EQ(redness(2), 0);
}

}  // namespace
}  // namespace Game

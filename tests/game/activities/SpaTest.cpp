#include "game/activities/spa/SpaSceneManager.h"

#include <functional>
#include <numeric>

#include "characters/MivoRoleBody.h"
#include "engine/ui/Image.h"
#include "engine/view/Screen.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/SpaDragButton.h"
#include "game/activities/spa/SpaNosestripControl.h"
#include "game/common/ChallengePanel.h"
#include "game/common/GoldScoreBarView.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/support/Ear.h"

namespace Game {
namespace {

class SpaTest : public ActivityTest {
 protected:
  static SpaCharacterControl& Patient() { return *SpaData::CharacterControl(); }
  static bool IsGirl() { return Global().CurRoleIsGirl(); }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Spa, "Spa", role, kAfterTutorial);
    RunFor(1);
  }

  static std::vector<Colour32> Face() { return Patient().MainPaintKit()->TargetTexture()->Pixels(); }
  // How many pixels differ by more than that.
  static int Changed(const std::vector<Colour32>& before, const std::vector<Colour32>& after, int most) {
    EXPECT_EQ(before.size(), after.size());
    return std::transform_reduce(
        before.begin(), before.end(), after.begin(), 0, std::plus(), [most](Colour32 a, Colour32 b) {
          return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > most ? 1 : 0;
        });
  }

  // Where the player sees this place of the head's texture.
  static Vector2 PointOnFace(Vector2 place) {
    const MeshData& mesh = Patient().HeadCollider()->Mesh()->Data();
    const Transform& head = Patient().HeadCollider()->Host().Transform();
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
      const auto a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
      const glm::mat2 sides(mesh.uv1[b] - mesh.uv1[a], mesh.uv1[c] - mesh.uv1[a]);
      if (glm::determinant(sides) == 0) continue;
      const Vector2 part = glm::inverse(sides) * (place - mesh.uv1[a]);
      if (part.x < 0 || part.y < 0 || part.x + part.y > 1) continue;
      const Vector3 point = mesh.positions[a] + (mesh.positions[b] - mesh.positions[a]) * part.x +
                            (mesh.positions[c] - mesh.positions[a]) * part.y;
      return Camera::Main()->WorldToScreen(head.ToWorld(point));
    }
    ADD_FAILURE() << "the face has no place " << place.x << ", " << place.y;
    return Vector2(0);
  }

  static bool HasOpenEyes() {
    return Patient().Character()->Host().FindNamed("Bip001 L Closed")->Transform().LocalScale().x < 0.5f;
  }

  // The step that the player sees chosen; None when there is none.
  static SpaCategory Chosen() {
    for (const auto& button : Scenes::FindComponents<SpaCategoryButton>()) {
      if (button->InSelected()) return button->Category();
    }
    return SpaCategory::None;
  }
  static Ref<SpaCategoryButton> Step(SpaCategory category) {
    for (const auto& button : Scenes::FindComponents<SpaCategoryButton>()) {
      if (button->Category() == category) return button;
    }
    return nullptr;
  }
  void TapStep(SpaCategory category) { Play::Tap(Step(category)->Host()); }
  void WaitForStep(SpaCategory category, std::source_location place = std::source_location::current()) {
    WaitFor([&] { return Chosen() == category; }, 10, place);
    RunFor(1);
  }

  // Fingers stay on the screen until Release.
  void Take(const std::string& tool) {
    tool_ = Find(tool);
    finger_ = Play::PointOf(*tool_);
    Play::Press(finger_);
    LeadFinger(finger_ + Vector2(-30, 0));
  }
  void LeadFinger(Vector2 to) {
    const Vector2 from = finger_;
    const int steps = 1 + static_cast<int>(glm::distance(from, to) / 25);
    for (int i = 1; i <= steps; ++i) {
      finger_ = from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps));
      Play::Move(finger_);
    }
  }
  // The tip of the tool works there.
  void LeadTip(Vector2 point) {
    LeadFinger(point - (Play::PointOf(*tool_->Child("Tip")) - Play::PointOf(*tool_)));
  }
  void LeadTipOver(const SpaPoints& places) {
    for (const Vector2& place : places) LeadTip(PointOnFace(place));
  }
  // To and fro over a part of the screen, from its upper edge to its lower one, as quick as children are on a
  // slow phone.
  void Rub(const Rect& part);
  // The tool flies back.
  void Release() {
    Play::Release(finger_);
    RunFor(0.6);
  }
  void Shot(const std::string& name) { Picture((IsGirl() ? "girl-" : "boy-") + name); }

  // ---- Whole steps, as a child would do them
  void Cover(const std::string& tool);
  void Rinse();
  void Do(SpaCategory step);
  void DoCleanser();
  void PutSlicesOn();
  void TakeMaskOff();
  void DoMask();
  void DoPimple();
  void PutStripOn();
  void DoNosestrip();
  void DoSteam();
  void DoPouch();
  void DoConcealer();
  void DoPerfume();

 private:
  Ref<SceneObject> tool_;
  Vector2 finger_{0};
};

void SpaTest::Rub(const Rect& part) {
  constexpr float kRow = 20, kJump = 180;
  const Vector2 tip = Play::PointOf(*tool_->Child("Tip")) - Play::PointOf(*tool_);
  Time::Simulate(4 * kFrame);
  float side = 1;
  for (float y = part.y + part.height; y > part.y; y -= kRow) {
    for (float x = -kJump; x < part.width + kJump; x += kJump) {
      finger_ = Vector2(side > 0 ? part.x + x : part.x + part.width - x, y) - tip;
      Play::Move(finger_);
    }
    side = -side;
  }
  Time::Simulate(kFrame);
}

void SpaTest::Cover(const std::string& tool) {
  Take(tool);
  const SpaPoints places = SpaData::Instance().PaintPositionList(IsGirl());
  LeadTipOver(SpaPoints(places.begin(), places.begin() + 4));
  Shot(tool + "-1");
  LeadTipOver(places);
  Shot(tool + "-2");
  Release();
}

void SpaTest::Rinse() {
  RunFor(1);
  Shot("rinse-1");
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  finger_ = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  const Vector2 start = finger_;
  Play::Press(finger_);
  const SpaPoints& open = SpaData::Instance().NozzlePosition(IsGirl());
  for (int row = 0; row < 10 && open.size() > 1; ++row) {
    for (const float side : {-130.0f, 130.0f, -130.0f})
      LeadFinger(start + Vector2(side, 60 - 40.0f * static_cast<float>(row)));
    if (row == 1) Shot("rinse-2");
  }
  RunFor(0.5);
  Shot("rinse-3");
  Release();
}

void SpaTest::DoCleanser() {
  Cover("Sponge");
  Rinse();
}

void SpaTest::PutSlicesOn() {
  for (const char* name : {"Slice", "Other slice"}) {
    Take(name);
    LeadFinger(finger_ - Vector2(400, 0));
    Release();
    RunFor(1);
    Shot(name);
  }
  RunFor(1);
}

void SpaTest::TakeMaskOff() {
  Shot("tray");
  for (const char* name : {"Slice", "Other slice"}) {
    EXPECT_FALSE(HasOpenEyes());
    Play::Tap(Find(name));
    RunFor(1);
  }
  WaitFor(HasOpenEyes, 0.5f);  // it may just blink
  Shot("slices-off");
  Rinse();
}

void SpaTest::DoMask() {
  Cover("Brush");
  PutSlicesOn();
  TakeMaskOff();
}

void SpaTest::DoPimple() {
  for (const char* tool : {"Needle", "Swab"}) {
    Take(tool);
    Shot(tool + std::string("-1"));
    LeadTipOver(SpaData::Instance().PimplePosition(IsGirl()));
    Shot(tool + std::string("-2"));
    Release();
    RunFor(0.5);
    Shot(tool + std::string("-3"));
    // The one that is done pales, so that the player takes the other.
    if (tool_) EXPECT_LT(tool_->Child("Rest")->Find<Image>()->Colour().a, 1) << tool;
  }
}

void SpaTest::PutStripOn() {
  Take("Strip");
  LeadFinger(finger_ - Vector2(300, 0));
  Release();
  RunFor(1);
  Shot("strip-1");
  RunFor(2);
}

void SpaTest::DoNosestrip() {
  PutStripOn();
  Take("Strip");
  LeadFinger(finger_ + Vector2(30, 30));
  Shot("strip-2");
  Release();
  RunFor(0.2);
  Shot("strip-3");
}

void SpaTest::DoSteam() {
  Take("Steamer");
  LeadTip(PointOnFace(SpaData::Instance().ConcealerPosition(IsGirl()).m_PosData[2]));
  RunFor(1.5);
  Shot("steam-1");
  RunFor(1.5);
  Shot("steam-2");
  Release();
}

void SpaTest::DoPouch() {
  Take("Roller");
  Shot("pouch-1");
  LeadTipOver(SpaData::Instance().PouchPosition(IsGirl()).m_PosData);
  Release();
}

void SpaTest::DoConcealer() {
  Take("Concealer");
  LeadTip(PointOnFace(SpaData::Instance().ConcealerPosition(IsGirl()).m_PosData.front()));
  Shot("concealer-1");
  // Two freckled places lie close together: a little rubbing reaches both.
  for (const Vector2& place : SpaData::Instance().ConcealerPosition(IsGirl()).m_PosData) {
    LeadTipOver(SpaPoints{place, place + Vector2(0.04f, 0)});
  }
  Release();
}

void SpaTest::DoPerfume() {
  Take("Perfume");
  LeadFinger(finger_ - Vector2(200, 0));
  RunFor(1.5);
  Shot("perfume-1");
  RunFor(1.5);
  Release();
  RunFor(0.5);
  Shot("perfume-2");
}

void SpaTest::Do(SpaCategory step) {
  using Play = void (SpaTest::*)();
  constexpr Play kSteps[] = {&SpaTest::DoCleanser,  &SpaTest::DoMask,   &SpaTest::DoPimple,
                             &SpaTest::DoNosestrip, &SpaTest::DoSteam,  &SpaTest::DoPouch,
                             &SpaTest::DoConcealer, &SpaTest::DoPerfume};
  (this->*kSteps[static_cast<int>(step) - 1])();
}

class SpaFaceTest : public Both<SpaTest> {};
INSTANTIATE_TEST_SUITE_P(Roles, SpaFaceTest, kBoth);

// On its way it is beside the shower head before the game sees that it drags.
TEST_P(SpaFaceTest, AQuickFingerTakesTheShower) {
  Enter(GetParam());
  WaitForStep(SpaCategory::Cleanser);
  Cover("Sponge");
  RunFor(1);
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  const auto place = [&] {
    return Vector2(Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position()));
  };
  const Vector2 from = place(), to = from - Vector2(200, 150);
  Play::Press(from);
  Play::Move(to);
  Play::Move(to - Vector2(1, 0));
  EXPECT_LT(glm::distance(place(), to), 20);
  Play::Release(to);
}

// From the map and back, as the current challenge asks for it.
TEST_P(SpaFaceTest, EightStepsMakeAFaceFresh) {
  Ear ear;
  ActivityTest::Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->m_taskDatas.resize(1);
  challenge->m_taskDatas.front()->m_sceneID = MivoSceneID::Spa;
  RunFor(1);
  Play::Tap(FindByKey<MivoUINormalButton>("Spa")->Host());
  WaitForScene("Spa");
  RunFor(1);
  std::vector<int> scores;
  const GenerateStarSingal::Listener listener([&](int, int points) { scores.push_back(points); });
  MivoRoot::GetInstance<GenerateStarSingal>()->AddListener(listener);
  Shot("1-start");

  for (const SpaCategory step : SpaData::GetCategory()) {
    WaitForStep(step);
    Shot(std::to_string(static_cast<int>(step)) + "-" + EnumName(step));
    const auto before = Face();
    Do(step);
    // The player saw what was to be done, and sees that it worked.
    if (step != SpaCategory::Perfume) EXPECT_GT(Changed(before, Face(), 40), 50) << EnumName(step);
  }
  EXPECT_EQ(Patient().Character()->Animation()->CurrAnimData()->AnimName, "face_perfume");
  WaitForStep(SpaCategory::None);
  EXPECT_EQ(scores, std::vector<int>(8, 13));
  WaitFor([] { return Record().GetInt("Spa") == 1; });
  Shot("9-done");
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::Spa));

  // Nothing is left of the troubles: the skin is that of the character that
  // waits outside.
  const auto skin = MivoRoot::GetInstance<MivoRoleControl>()
                        ->CurRole->Body()
                        ->GetRenderer(MivoRoleRendererID::Head)
                        ->OwnMaterial()
                        ->Texture()
                        ->Pixels();
  EXPECT_EQ(Changed(skin, Face(), 8), 0);

  RunFor(3);
  Shot("9-fresh");
  Play::Tap(Find("BackButton"));
  WaitForScene("Map");
  EXPECT_EQ(Record().GetInt("Spa"), 1);
  ear.ExpectPleasant();
}

// A step may be done again, and what was begun is there when the player comes
// back.
TEST_P(SpaFaceTest, StepsComeInAnyOrder) {
  Enter(GetParam());
  int scores = 0;
  const GenerateStarSingal::Listener listener([&](int, int) { ++scores; });
  MivoRoot::GetInstance<GenerateStarSingal>()->AddListener(listener);
  TapStep(SpaCategory::Pimple);
  RunFor(1.5);
  Take("Needle");
  LeadTip(PointOnFace(SpaData::Instance().PimplePosition(IsGirl()).front()));
  Release();
  for (int i = 0; i < 2; ++i) {
    TapStep(SpaCategory::Steam);
    RunFor(1.5);
    DoSteam();
    WaitForStep(SpaCategory::Pouch);
    EXPECT_EQ(scores, 1);
  }
  EXPECT_TRUE(Patient().ContainsPimpleZhen(0));
  EXPECT_FALSE(Patient().ContainsPimpleSwab(0));
}

// A child rubs until nothing is seen any more, and that is all that it has to do.
TEST_P(SpaFaceTest, WhatAQuickFingerHasRubbedIsDone) {
  Enter(GetParam());
  Vector2 low = PointOnFace(SpaData::Instance().PouchPosition(IsGirl()).m_PosData.front()), high = low;
  for (const Vector2& place : SpaData::Instance().PaintPositionList(IsGirl())) {
    low = glm::min(low, PointOnFace(place));
    high = glm::max(high, PointOnFace(place));
  }
  const Rect face{low.x - 20, low.y - 20, high.x - low.x + 40, high.y - low.y + 40};
  const auto rub = [&](const std::string& tool) {
    Take(tool);
    Rub(face);
    Shot("rubbed-" + tool);
    Release();
  };
  rub("Sponge");
  EXPECT_TRUE(SpaData::Instance().IsCleaserFinished(IsGirl()));
  const std::pair<SpaCategory, std::vector<std::string>> steps[] = {{SpaCategory::Pimple, {"Needle", "Swab"}},
                                                                    {SpaCategory::Pouch, {"Roller"}},
                                                                    {SpaCategory::Concealer, {"Concealer"}}};
  for (const auto& [step, tools] : steps) {
    TapStep(step);
    WaitForStep(step);
    for (const auto& tool : tools) rub(tool);
    EXPECT_TRUE(Step(step)->IsFinished()) << EnumName(step);
    RunFor(1);
  }
}

// Who does nothing is shown where the tool goes, until a finger comes.
TEST_F(SpaTest, AHandShowsTheWayWhileThePlayerRests) {
  Enter(GameRoleID::Mivo);
  RunFor(1);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);
  RunFor(1.2);
  Shot("hint-1");
  RunFor(0.6);
  Shot("hint-2");
  Take("Sponge");
  EXPECT_FALSE(IsGuided());
  Release();
  RunFor(2);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);

  // The card with the tasks lies there.
  const auto tasks = Scenes::FindComponent<ChallengePanel>();
  Play::Tap(*tasks->Host().Child("Trophy"));
  WaitFor([&] { return tasks->Show(); }, 2);
  RunFor(5);
  EXPECT_TRUE(tasks->Show());
  EXPECT_FALSE(IsGuided());
}

// No panel holds it.
TEST_F(SpaTest, AHandShowsWhereTheShowerGoes) {
  Enter(GameRoleID::Mivo);
  Cover("Sponge");
  RunFor(1);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);
  RunFor(0.6);
  Shot("shower-hint-1");
  RunFor(0.8);
  Shot("shower-hint-2");
  Rinse();
  EXPECT_FALSE(IsGuided());
  WaitForStep(SpaCategory::Mask);
}

// Slices and strip come off again: their panel is away then.
TEST_F(SpaTest, AHandShowsWhatGoesOntoTheFaceAndOffIt) {
  Enter(GameRoleID::Mivo);
  TapStep(SpaCategory::Mask);
  RunFor(1.5);
  Cover("Brush");
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);
  PutSlicesOn();
  WaitFor(IsGuided, 6);
  RunFor(0.6);
  Shot("slice-hint");
  TakeMaskOff();
  WaitForStep(SpaCategory::Pimple);
  TapStep(SpaCategory::Nosestrip);
  RunFor(1.5);
  PutStripOn();
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 8);
  Play::Tap(Find("Strip"));  // as the slices
  WaitForStep(SpaCategory::Steam);
}

// Whoever does a step late, or again, has tools beside the way on.
TEST_F(SpaTest, OneHandIsEnoughOnceAllIsDone) {
  Enter(GameRoleID::Mivo);
  Scenes::FindComponent<GoldScoreBarView>()->setValue(100);
  WaitFor(IsGuided, 15);
  RunFor(5);
  const auto guides = Scenes::FindComponents<KvGuideManager>();
  ASSERT_EQ(guides.size(), 1u);
  EXPECT_TRUE(guides.front()->HandClick()->Active());
}

// After the perfume nothing is chosen, and no panel tells what is left.
TEST_F(SpaTest, AHandPointsAtAStepThatWasPassedOver) {
  Enter(GameRoleID::Mivo);
  TapStep(SpaCategory::Perfume);
  RunFor(1.5);
  DoPerfume();
  WaitForStep(SpaCategory::None);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 5);
  RunFor(0.5);
  Shot("passed-over");
  const Vector2 hand = Play::PointOf(*Scenes::FindComponent<KvGuideManager>()->HandClick());
  EXPECT_LT(glm::distance(hand, Play::PointOf(Step(SpaCategory::Cleanser)->Host())), 80);
  TapStep(SpaCategory::Cleanser);
  EXPECT_FALSE(IsGuided());
  RunFor(1);
  DoCleanser();
  WaitForStep(SpaCategory::Mask);
}

TEST_F(SpaTest, SlicesMayComeBeforeTheMask) {
  Enter(GameRoleID::Mivo);
  TapStep(SpaCategory::Mask);
  RunFor(1);
  PutSlicesOn();
  Cover("Brush");
  RunFor(2);
  TakeMaskOff();
  WaitForStep(SpaCategory::Pimple);
}

// The shower takes half a second to leave. Whoever taps two steps meanwhile
// gets the second.
TEST_F(SpaTest, TheLastStepThatWasTappedComes) {
  Enter(GameRoleID::Mivo);
  Cover("Sponge");
  RunFor(1);
  TapStep(SpaCategory::Pimple);
  RunFor(0.1);
  TapStep(SpaCategory::Cleanser);
  RunFor(2);
  EXPECT_EQ(Chosen(), SpaCategory::Cleanser);
  DoCleanser();
  WaitForStep(SpaCategory::Mask);
}

// The strip is off, but still flies to its tray.
TEST_F(SpaTest, WhoGoesOnEarlyHasDoneTheStrip) {
  Enter(GameRoleID::Mivo);
  TapStep(SpaCategory::Nosestrip);
  RunFor(1.5);
  PutStripOn();
  Take("Strip");
  Play::Release(Play::PointOf(*Find("Strip")));
  TapStep(SpaCategory::Perfume);
  RunFor(2);
  EXPECT_TRUE(Step(SpaCategory::Nosestrip)->IsFinished());
  EXPECT_EQ(Chosen(), SpaCategory::Perfume);
}

// Its shadow would look like one.
TEST_P(SpaFaceTest, ABlinkingStripLeavesNoStain) {
  Enter(GetParam());
  TapStep(SpaCategory::Nosestrip);
  RunFor(1.5);
  PutStripOn();
  EXPECT_FALSE(Find("Strip")->Child("Shadow")->Active());
}

// The interface keeps clear of it, the face does not, and looks about.
TEST_P(SpaFaceTest, WhatBelongsOnTheNoseIsThereBesideANotch) {
  Screen::Simulate(1200, 540, Rect{50, 0, 1150, 540});
  Enter(GetParam());
  const auto fromNose = [](const SceneObject& thing) {
    return glm::distance(Play::PointOf(thing), Vector2(Camera::Main()->WorldToScreen(Patient().Nose())));
  };
  TapStep(SpaCategory::Nosestrip);
  WaitFor([] { return Scenes::FindComponent<SpaNosestripControl>() != nullptr; }, 1);
  const Ref<SceneObject> ring = Scenes::FindComponent<SpaNosestripControl>()->Host().Child("Guide");
  for (int i = 0; i < 30; ++i) {
    RunFor(0.1);
    EXPECT_LT(fromNose(*ring), 3) << i;
  }
  PutStripOn();
  EXPECT_NEAR(Play::PointOf(*Find("Strip")).x, Camera::Main()->WorldToScreen(Patient().Nose()).x, 8);
}

// A tool goes with its panel, and the player's hand is free.
TEST_F(SpaTest, AToolMayGoOutOfTheHand) {
  Enter(GameRoleID::Mivo);
  // A face that was turned aside looks ahead for it, and whoever lets go finds it where it was.
  const auto sponge = [&] { return Play::PointOf(*Find("Sponge")->FindNamed("Icon")); };
  const auto turn = [] { return Patient().Character()->Host().Transform().LocalAngles().y; };
  const Vector2 place = sponge();
  Play::Drag({300, 60}, {200, 60});
  EXPECT_GT(std::abs(turn()), 5);
  Take("Sponge");
  Release();
  EXPECT_NEAR(turn(), 0, 1);
  EXPECT_LT(glm::distance(sponge(), place), 1);
  Cover("Sponge");
  RunFor(1);
  TapStep(SpaCategory::Mask);
  RunFor(1);
  // The shower, which is still there, has to leave first.
  TapStep(SpaCategory::Steam);
  RunFor(0.1);
  Take("Brush");
  EXPECT_FALSE(MivoMainController::Instance()->TouchEnable());
  RunFor(2);
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_EQ(Find("Held")->ChildCount(), 0);
  Release();
  DoSteam();
  WaitForStep(SpaCategory::Pouch);
  // So it is when the player leaves with a tool in the hand.
  Take("Roller");
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

// The touched one first. What lies under the tools' panel is out of reach.
TEST_F(SpaTest, DucksAnswerEachOther) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  const auto ducks = Scenes::Find("Room/Ducks");
  const auto hops = [&](std::string_view duck) {
    return ducks->Child(duck)->Child("Hop")->Transform().LocalPosition().y > 0;
  };
  const Vector3 head(0, 0.08f, 0);
  const Transform& duckling = ducks->Child("Duckling")->Transform();
  const auto touch = [&] { Play::Tap(Camera::Main()->WorldToScreen(duckling.Position() + head)); };
  touch();
  WaitFor([&] { return hops("Duckling"); }, 0.3f);
  EXPECT_FALSE(hops("Duck"));
  WaitFor([&] { return hops("Duck"); }, 1);
  Shot("duck");
  RunFor(2);
  ducks->Transform().SetPosition({-1.4f, 0.1f, 0});
  touch();
  RunFor(0.1);
  EXPECT_FALSE(hops("Duckling"));
}

// Whoever has put the phone aside hears them less and less, and again as before when a finger is back.
TEST_F(SpaTest, DucksLetThemselvesBeForgotten) {
  Enter(GameRoleID::Mivo);
  const Transform& duck = Find("Room/Ducks/Duck/Hop")->Transform();
  const auto calls = [&](int seconds, const std::function<void(int)>& play) {
    int count = 0;
    bool wasUp = false;
    for (int i = 0; i < seconds * 60; ++i) {
      play(i);
      const bool isUp = duck.LocalPosition().y > 0;
      if (isUp && !wasUp) ++count;
      wasUp = isUp;
    }
    return count;
  };
  const auto rest = [&](int) { Frames(1); };
  Take("Sponge");
  const Vector2 finger = Play::PointOf(*Find("Sponge"));
  EXPECT_GE(calls(60, [&](int i) { Play::Move(finger - Vector2(i % 60, 0)); }), 6) << "a long stroke";
  Release();
  EXPECT_LE(calls(300, rest), 6);
  EXPECT_EQ(calls(60, rest), 0);
  TapStep(SpaCategory::Steam);
  EXPECT_EQ(calls(10, rest), 1);
}

// A little water rinses a little. But nobody looks for foam on a face that has none.
TEST_F(SpaTest, AFaceWithoutFoamIsRinsed) {
  Enter(GameRoleID::Vade);
  Cover("Sponge");
  RunFor(1);
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  const Vector2 start = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  const auto pour = [&] {
    Play::Press(start);
    for (int i = 1; i <= 30; ++i) Play::Move(start - Vector2(0, 2.0f * static_cast<float>(i)));
    Play::Release(start - Vector2(0, 60));
    RunFor(1);
  };
  pour();
  Shot("little-water");
  EXPECT_GT(SpaData::Instance().NozzlePosition(false).size(), 1u);
  Patient().DetailPaintKit()->ResetCurrentLayer();
  pour();
  WaitForStep(SpaCategory::Mask);
}

// The last drops fall when the finger has gone.
TEST_F(SpaTest, AFaceThatIsCleanIsDone) {
  Enter(GameRoleID::Mivo);
  Cover("Sponge");
  RunFor(1);
  SpaData::Instance().NozzlePosition(true).resize(1);
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  const Vector2 start = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  Play::Press(start);
  for (int i = 1; i <= 8; ++i) Play::Move(start - Vector2(0, 3.0f * static_cast<float>(i)));
  Play::Release(start - Vector2(0, 24));
  WaitForStep(SpaCategory::Mask);
}

// A popup takes the drag, but not its end.
TEST_F(SpaTest, AShowerWhoseFingerWasLostGoesBack) {
  Enter(GameRoleID::Vade);
  Cover("Sponge");
  RunFor(1);
  const auto nozzle = Scenes::FindComponent<GameSpaNozzleItemView>();
  const Vector2 start = Camera::Main()->WorldToScreen(nozzle->Host().Transform().Position());
  Play::Press(start);
  for (int i = 1; i <= 5; ++i) Play::Move(start + Vector2(20 * i, 0));
  ASSERT_FALSE(nozzle->IsOut());
  MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
  RunFor(1);
  Play::Release(start + Vector2(100, 0));
  WaitFor([&] { return nozzle->IsOut() && HasOpenEyes(); }, 2);
}

// Water before the face is covered rinses, but the whole face is to be covered
// again.
TEST_F(SpaTest, RinsingTooEarlyBeginsAnew) {
  Enter(GameRoleID::Mivo);
  SpaPoints& open = SpaData::Instance().PaintPositionList(true);
  const std::size_t all = open.size();
  Take("Sponge");
  LeadTip(PointOnFace(open.front()));
  Release();
  EXPECT_LT(open.size(), all);
  Scenes::FindComponent<GameSpaNozzleItemView>()->Show();
  Rinse();
  EXPECT_EQ(open.size(), all);
  EXPECT_EQ(Chosen(), SpaCategory::Cleanser);
}

}  // namespace
}  // namespace Game

#include "game/activities/makeup/GameMakeupSceneManage.h"

#include <cmath>
#include <map>

#include "characters/KvCharacterAnimation.h"
#include "characters/MakeupStrokes.h"
#include "characters/MivoAssetControl.h"
#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Record.h"
#include "game/activities/makeup/MakeupGuideControl.h"
#include "game/common/GoldScoreBarView.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameMakeupData.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

class MakeupSceneTest : public ActivityTest {
 protected:
  static const Ref<MivoRoleEntity>& Role() { return MivoRoot::GetInstance<MivoRoleControl>()->CurRole; }
  static GameMakeupUIControl& Lists() { return *Scenes::FindComponents<GameMakeupUIControl>().front(); }
  static Ref<MakeupItemButton> Item(C category, int index) { return Lists().GetItemButton(category, index); }
  static Ref<MakeupCategoryButton> Button(C category) {
    for (const auto& button : Lists().CategoryButtonList()) {
      if (button->CategoryData()->Category == category) return button;
    }
    return nullptr;
  }
  static std::vector<C> Categories() {
    std::vector<C> all;
    for (const auto& button : Lists().CategoryButtonList()) all.push_back(button->CategoryData()->Category);
    return all;
  }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Makeup, "Makeup", role, kAfterTutorial);
    RunFor(1);
  }
  // As a tap does, or the video that some categories want.
  void OpenCategory(C category) {
    const auto lock = Button(category)->Host().Find<GameButtonStateControl>();
    lock ? lock->OnRvReleased() : Play::Tap(Button(category)->Host());
    WaitFor([&] { return Item(category, 0) && MivoMainController::Instance()->TouchEnable(); });
  }
  static void TapItem(C category, int index) { Play::Tap(Item(category, index)->Host()); }
  // Its points fill the bar once the finger lifts from there.
  Vector2 BeginLastStroke() {
    OpenCategory(C::Cheek);
    RunFor(1);
    MivoRoot::GetInstance<GenerateStarSingal>()->Dispatch(1, 80);
    RunFor(1);
    const Vector2 cheek(310, 290);
    Play::Press(cheek);
    Play::Move(cheek + Vector2(10, 0));
    return cheek;
  }
  // -1 when there is none.
  static int Saved(C category) {
    const auto entry = Global().curRoleInfos()->FindMakeupData(category);
    return entry ? entry->m_Index : -1;
  }
  // As the record keeps them.
  static std::string Strokes(C category) {
    const auto entry = Global().curRoleInfos()->FindMakeupData(category);
    return entry ? entry->m_Coats.text : "none";
  }
  int Points() {
    const auto text = Scenes::Find("GoldScoreBar/Counter/Text")->Get<Label>()->Text();
    return std::atoi(text.c_str());
  }

  static bool SitsStill() {
    const auto playing = Role()->Animation()->CurrAnimData();
    constexpr std::string_view kStill[] = {"face_standby", "face_close_eye", "face_stop"};
    return !playing || std::ranges::count(kStill, playing->AnimName) > 0;
  }

  static std::vector<Colour32> Layer(const MivoRoleEntity& role, const char* property) {
    auto pixels =
        role.Body()->GetRenderer(MivoRoleRendererID::Head)->OwnMaterial()->Texture(property)->Pixels();
    for (Colour32& pixel : pixels) {
      if (pixel.a == 0) pixel = {0, 0, 0, 0};
    }
    return pixels;
  }
  static std::size_t Painted(const std::vector<Colour32>& layer) {
    return static_cast<std::size_t>(std::ranges::count_if(layer, [](Colour32 pixel) { return pixel.a > 0; }));
  }
  // A point of the face, from the middle of the head, in the layout's units at rest.
  static Vector2 OnFace(float x, float y) {
    const auto head = Role()->Body()->GetBone(MivoRoleBoneID::Head);
    const Vector2 middle = Camera::Main()->WorldToScreen(head->Position());
    const float unit = static_cast<float>(Screen::Height()) / 768;
    return middle + Vector2(x, y) * unit;
  }
  // It moves most as a head turns.
  static Vector2 Nose() {
    const auto head = Role()->Body()->GetBone(MivoRoleBoneID::Head);
    return Camera::Main()->WorldToScreen(head->ToWorld({0, 0.05f, 0.16f}));
  }
  // Those that come from now on.
  static std::shared_ptr<std::vector<int>> NotePoints() {
    auto points = std::make_shared<std::vector<int>>();
    MivoRoot::GetInstance<GenerateStarSingal>()->AddListener(
        GenerateStarSingal::Listener([points](int, int more) { points->push_back(more); }));
    return points;
  }
  static std::vector<int> Marked(C category) {
    std::vector<int> marked;
    for (int i = 0; i < 20; ++i) {
      if (const auto item = Item(category, i); item && item->GetSelectState()) marked.push_back(i);
    }
    return marked;
  }
  // Where a finger takes what it has pulled out, on the usual screen.
  static Vector2 PlaceOf(C category) {
    if (category == C::Eyeshadow) return {330, 390};
    if (category == C::Lipstick) return {440, 225};
    const bool isBrow = category == C::Eyebrow || category == C::boy_eyebrow;
    if (!isBrow && category != C::Eyecolor && category != C::Eyecolor_Boy) return {310, 290};
    const auto part = isBrow ? MivoRoleRendererID::EyeBrow : MivoRoleRendererID::EyeBall;
    const Bounds both = Role()->Body()->GetRenderer(part)->Bounds();
    return Camera::Main()->WorldToScreen(
        {glm::mix(both.low.x, both.high.x, 0.2f), both.Centre().y, both.high.z});
  }
};

// They would hide the eyes that are painted.
TEST_F(MakeupSceneTest, GlassesComeBackAfterwards) {
  ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", GameRoleID::Mivo, kAfterTutorial);
  Role()->Dress()->AddDressItem("girl_glasses_001_001", nullptr);
  const auto glasses = [] {
    const auto worn = Role()->Dress()->GetDressItem("girl_glasses_001_001");
    return worn && worn->ItemRenderers.front()->Host().Active();
  };
  ASSERT_TRUE(glasses());
  Enter(GameRoleID::Mivo);
  EXPECT_FALSE(glasses());
  ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", GameRoleID::Mivo, kAfterTutorial);
  EXPECT_TRUE(glasses());
}

class MakeupRoadTest : public Both<MakeupSceneTest> {
 protected:
  // The second challenge is the first one that asks for makeup.
  static void GoToSecondChallenge() {
    const auto control = GameChallengeControl::Instance();
    control->CurrentChallengeData()->SetAllComplete();
    Record().SetShowCompleteTimes(1);
    control->SetChallengeComplete();
    Record().SetShowCompleteTimes(3);  // all places are open
  }
};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, MakeupRoadTest, kBoth);

TEST_P(MakeupRoadTest, LeadsFromTheMapToTheNextTask) {
  Open("CoverPage");
  GoToSecondChallenge();
  ActivityTest::Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  ASSERT_TRUE(challenge->CheckHasTask(MivoSceneID::Makeup));
  RunFor(2);
  Play::Tap(FindByKey<MivoUINormalButton>("Makeup")->Host());
  WaitForScene("Makeup");
  RunFor(1);

  const C first = Categories().front();
  for (const int index : {0, 2, 3}) {
    TapItem(first, index);
    RunFor(0.5);
  }
  const auto next = Scenes::Find("iphonexAdapt")->Child("NextButton");
  WaitFor([&] { return next->Active(); }, 10);
  WaitFor([&] { return challenge->CheckTaskComplete(MivoSceneID::Makeup); }, 10);
  EXPECT_EQ(Record().GetInt("Makeup"), 1);
  RunFor(1.5);
  Picture(EnumName(GetParam()) + "-done");
  const auto face = Layer(*Role(), first == C::Eyeshadow ? "_LayerTex2" : "_LayerTex1");
  EXPECT_GT(Painted(face), 500u);
  Play::Tap(next);
  WaitFor([] {
    return Global().CurSceneID() != MivoSceneID::Makeup && !MivoMainController::SceneSwitchControl();
  });
  EXPECT_TRUE(challenge->CheckHasTask(Global().CurSceneID()));
  EXPECT_EQ(Layer(*Role(), first == C::Eyeshadow ? "_LayerTex2" : "_LayerTex1"), face);
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
}

// Face, record, outfit and marks agree, whatever kind of thing it is.
class MakeupKindsTest : public Both<MakeupSceneTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, MakeupKindsTest, kBoth);

TEST_P(MakeupKindsTest, ArePutOnReplacedAndTakenOff) {
  Open("CoverPage");
  // Here her categories stand in two rows.
  if (GetParam() == GameRoleID::Mivo) Screen::Simulate(1024, 768);
  Enter(GetParam());
  const auto isWorn = [](C category, int index) {
    return Role()->Dress()->ItemIsDressed(GameMakeupData::GetDressId(category, index + 1));
  };
  for (const C category : Categories()) {
    SCOPED_TRACE(EnumName(category));
    OpenCategory(category);
    // All of its picture is its own, however close the next one lies.
    for (const float y : {-30, 30}) {
      const auto hit = Pointers::Hit(Play::PointOf(Item(category, 2)->Host()) + Vector2(0, y));
      EXPECT_EQ(hit->FindAbove<MakeupItemButton>(), Item(category, 2)) << y;
    }
    const bool isColour = category == C::GirlHairColor || category == C::BoyHairColor;
    const bool isClothing = !isColour && !GameMakeupData::MakeupCategory2DressUpCategory(category).empty();
    const bool isAccessory = category == C::Accessories || category == C::Accessories_Boy;
    // Worn together: ears with earrings, headphones with a necklace.
    const int first = category == C::Accessories_Boy ? 0 : 3;
    for (const int index : {first, 2}) {
      if (Item(category, index)->GetSelectState()) continue;
      TapItem(category, index);
      EXPECT_EQ(Saved(category), index);
      EXPECT_TRUE(Item(category, index)->GetSelectState());
      if (isClothing) EXPECT_TRUE(isWorn(category, index));
    }
    EXPECT_EQ(Item(category, first)->GetSelectState(), isAccessory);
    RunFor(1.5);
    Picture(EnumName(GetParam()) + "-" + EnumName(category));

    TapItem(category, 2);
    EXPECT_FALSE(Item(category, 2)->GetSelectState());
    const bool isPainted =
        GameMakeupData::IsPaintingType(category) &&
        Button(category)->CategoryData()->PaintData->paintType == MivoMakeupPaintType::PaintTexture;
    const bool mayBeMissing = isPainted || isAccessory || category == C::Beards || category == C::Moustache;
    if (isPainted) EXPECT_EQ(Saved(category), -1);
    if (isClothing) EXPECT_FALSE(isWorn(category, 2));
    // Nobody is without eyes, hair or skin.
    if (!mayBeMissing) {
      EXPECT_EQ(Saved(category), 0);
      EXPECT_TRUE(Item(category, 0)->GetSelectState());
    }
  }
}

// Tapped or pulled out of the list, open already or with a video: it leaves the same behind.
TEST_P(MakeupKindsTest, BringTheSameHoweverTheyArePutOn) {
  UseUsualScreen();
  Enter(GetParam());
  const auto points = NotePoints();
  const auto made = [] { return GameCenterData::Instance()->ProgressOf(AchievementFamily::Makeup).count; };
  const struct {
    const char* how;
    bool isPulled, hasVideo;
  } ways[] = {{"tapped", false, false}, {"pulled", true, false}, {"pulled, with a video", true, true}};
  for (const C category : Categories()) {
    if (!GameMakeupData::IsPaintingType(category)) continue;
    OpenCategory(category);
    RunFor(1);
    int index = 1;  // the first that wants a video, where any do
    for (const auto& [how, isPulled, hasVideo] : ways) {
      SCOPED_TRACE(EnumName(category) + " " + how);
      const Ref<SceneObject> tile = Item(category, index)->Host();
      const auto badge = tile->Find<GameBounsButtonStateControl>(Scope::All);
      const bool hasBonus = badge->BounsObj()->Active();
      EXPECT_EQ(hasBonus, badge->IsLocked());
      if (!hasVideo) badge->TempUnlockWithOtherRV();
      const bool isLocked = badge->IsLocked();
      const int bonuses = Record().BounsCount(), before = made();
      points->clear();
      const Vector2 place = Play::PointOf(*tile), besideTheFace(930, place.y);
      if (!isLocked) Play::Drag(place, besideTheFace);
      EXPECT_NE(Saved(category), index);
      EXPECT_EQ(Record().BounsCount(), bonuses);
      isPulled ? Play::Drag(place, PlaceOf(category)) : Play::Tap(place);
      if (isLocked) WatchVideo();
      RunFor(1);
      EXPECT_EQ(Saved(category), index);
      EXPECT_EQ(Marked(category), std::vector{index});
      EXPECT_EQ(*points, std::vector{35});
      EXPECT_EQ(made(), before + 1);
      EXPECT_EQ(Record().BounsCount(), bonuses + hasBonus);
      EXPECT_FALSE(badge->BounsObj()->Active());
      index += 3;
    }
  }
}

// The next day it is locked again, and still on the face. A finger goes on with it; a second video leaves it
// on, and is not watched for nothing.
TEST_P(MakeupKindsTest, BringTheirFansAgainAfterABattle) {
  UseUsualScreen();
  Enter(GetParam());
  std::vector<C> kinds = Categories();
  std::erase_if(kinds, [](C category) { return GameMakeupData::LockOf(category, 1) == MivoLockType::Non; });
  ASSERT_GT(kinds.size(), 3u);
  const auto watch = [&](C category) {
    TapItem(category, 1);
    WatchVideo();
    EXPECT_EQ(Saved(category), 1);
    EXPECT_EQ(Marked(category), std::vector{1});
  };
  const auto bonuses = [] { return static_cast<std::size_t>(Record().BounsCount()); };
  for (const C category : kinds) {
    SCOPED_TRACE(EnumName(category));
    OpenCategory(category);
    watch(category);
    if (!GameMakeupData::IsPaintingType(category)) continue;
    TapItem(category, 1);  // off, and on again by a finger
    Play::Drag(Play::PointOf(Item(category, 1)->Host()), PlaceOf(category));
    EXPECT_EQ(Saved(category), 1);
  }
  EXPECT_EQ(bonuses(), kinds.size());
  Global().ResetBounsData();  // as after a battle
  Remember("evening");
  StartFrom("evening");
  Enter(GetParam());
  for (std::size_t i = 0; i < kinds.size(); ++i) {
    SCOPED_TRACE(EnumName(kinds[i]));
    OpenCategory(kinds[i]);
    RunFor(1);
    if (GameMakeupData::IsPaintingType(kinds[i]))
      Play::Drag(PlaceOf(kinds[i]), PlaceOf(kinds[i]) + Vector2(40, 10));
    EXPECT_EQ(bonuses(), i);
    watch(kinds[i]);
    EXPECT_EQ(bonuses(), i + 1);
  }
}

// A finger leaves colour where it goes, at once, and nowhere else. The record keeps every stroke.
TEST_F(MakeupSceneTest, AFingerPaints) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const auto left = [](const std::vector<Colour32>& layer, bool isLeft) {
    std::size_t count = 0;
    for (std::size_t i = 0; i < layer.size(); ++i) count += layer[i].a > 0 && (i % 512 < 256) == isLeft;
    return count;
  };
  const Vector2 cheek(310, 290), other(550, 290);
  Play::Press(cheek);
  const std::size_t dab = Painted(Layer(*Role(), "_LayerTex1"));
  EXPECT_GT(dab, 100u);
  Play::Move(cheek + Vector2(20, 0));
  const std::size_t begun = Painted(Layer(*Role(), "_LayerTex1"));
  EXPECT_GT(begun, dab);
  Play::Release(cheek + Vector2(30, 0));
  const auto stroke = Layer(*Role(), "_LayerTex1");
  EXPECT_GT(Painted(stroke), begun) << "a slow phone sees the end of the stroke and the finger lift at once";
  EXPECT_TRUE(left(stroke, true) == 0 || left(stroke, false) == 0);
  EXPECT_EQ(Role()->Host().Transform().Angles().y, 0);
  Frames(2);
  EXPECT_EQ(Saved(C::Cheek), 2);
  EXPECT_TRUE(Item(C::Cheek, 2)->GetSelectState());
  EXPECT_EQ(GameCenterData::Instance()->ProgressOf(AchievementFamily::Makeup).count, 1);

  // Pulled out of the list, another colour goes onto the other cheek.
  const Vector2 tile = Play::PointOf(Item(C::Cheek, 5)->Host());
  Play::Press(tile);
  for (int i = 1; i <= 10; ++i) Play::Move(glm::mix(tile, other, static_cast<float>(i) / 10));
  Play::Move(other + Vector2(20, 10));
  Picture("pulled-out");
  EXPECT_TRUE(Item(C::Cheek, 5)->Host().Child("Brush")->Active());
  Play::Release(other + Vector2(20, 10));
  EXPECT_EQ(Saved(C::Cheek), 5);
  OpenCategory(C::Lipstick);
  TapItem(C::Lipstick, 2);
  RunFor(1);
  Picture("finger");

  // The same face from the record, as after a restart, in portraits and in battles.
  const auto face = Layer(*Role(), "_LayerTex1");
  EXPECT_GT(left(face, true), 100u);
  EXPECT_GT(left(face, false), 100u);
  const auto record = FromJson<GameRoleDB>(ToJson(*Global().curRoleInfos())).record;
  const auto again =
      MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole("Mivo", "Again", nullptr, false);
  GameCreateRoleTool::SetAllMakeupData(*again, *record);
  EXPECT_EQ(Layer(*again, "_LayerTex1"), face);
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  Enter(GameRoleID::Mivo);
  EXPECT_EQ(Layer(*Role(), "_LayerTex1"), face);
}

// Whoever paints lays the ball of the hand on the glass, before the finger or after it.
TEST_F(MakeupSceneTest, AHandThatRestsOnTheGlassLetsAFingerPaint) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const Vector2 cheek(310, 290), edge(330, 20);
  const auto paint = [&] {
    const std::size_t before = Painted(Layer(*Role(), "_LayerTex1"));
    for (int i = 1; i <= 10; ++i) Play::Move(cheek + Vector2(0, 5 * i), 1);
    return Painted(Layer(*Role(), "_LayerTex1")) > before + 50;
  };
  const Vector3 place = Role()->Host().Transform().LocalPosition();
  Play::Press(edge, 0);
  RunFor(0.4);
  Play::Press(cheek, 1);
  EXPECT_TRUE(paint()) << "after it";
  Play::Release(cheek, 1);
  Play::Release(edge, 0);
  Play::Tap(Item(C::Cheek, 5)->Host());
  RunFor(1);
  Play::Press(cheek + Vector2(240, 0), 1);
  RunFor(0.4);
  Play::Press(edge, 0);
  Play::Move(cheek + Vector2(240, 10), 1);
  EXPECT_EQ(Role()->Host().Transform().LocalPosition(), place) << "and nobody pinches";
}

// It lifts after the finger, and no sooner than that has dabbed here and there.
TEST_F(MakeupSceneTest, AHandOnTheListTapsNothingWhileItsFingerPaints) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const Vector2 tile = Play::PointOf(Item(C::Cheek, 5)->Host());
  Play::Press(tile, 0);
  RunFor(0.3);
  for (const Vector2& cheek : {Vector2(310, 290), Vector2(550, 290)}) {
    const std::size_t before = Painted(Layer(*Role(), "_LayerTex1"));
    Play::Press(cheek, 1);
    Play::Release(cheek, 1);
    EXPECT_GT(Painted(Layer(*Role(), "_LayerTex1")), before) << cheek.x;
    RunFor(0.1);
  }
  Play::Release(tile, 0);
  EXPECT_EQ(Saved(C::Cheek), 2);
}

TEST_F(MakeupSceneTest, AHandThatRestsOnTheFaceStopsNobody) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const Vector2 cheek(310, 290), other(550, 290);
  Play::Press(cheek, 0);
  RunFor(1);
  const std::size_t before = Painted(Layer(*Role(), "_LayerTex1"));
  Play::Press(other, 1);
  Play::Release(other, 1);
  EXPECT_GT(Painted(Layer(*Role(), "_LayerTex1")), before) << "another finger paints";
  Play::Release(cheek, 0);
  RunFor(1);

  Play::Press(cheek, 0);
  RunFor(1);
  const Vector2 tile = Play::PointOf(Item(C::Cheek, 5)->Host());
  Play::Press(tile, 1);
  Play::Release(tile, 1);
  EXPECT_EQ(Saved(C::Cheek), 5) << "or taps";
  Play::Release(cheek, 0);
  EXPECT_EQ(Saved(C::Cheek), 5);
}

// Each stroke makes her laugh. The next one may begin before she is done.
TEST_F(MakeupSceneTest, ADabOnALaughingFaceIsNoStreak) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const auto dab = [](Vector2 cheek) {
    Play::Press(cheek);
    Play::Move(cheek + Vector2(1, 0));
    Play::Release(cheek);
    return static_cast<float>(Painted(Layer(*Role(), "_LayerTex1")));
  };
  const Vector2 cheek(320, 290);
  const float usual = dab(cheek);
  ASSERT_GT(usual, 100);
  for (int i = 0; i < 4; ++i) {
    TapItem(C::Cheek, 2);  // wipes it off
    RunFor(0.9);
    EXPECT_NEAR(dab(cheek), usual, usual / 10) << i;
  }
}

// Another finger, or the way out, comes in the middle of a stroke.
TEST_F(MakeupSceneTest, AStrokeIsKeptWhateverEndsIt) {
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const Vector2 cheek(310, 290);
  const auto pullOut = [&](C category, int index, Vector2 place) {
    const Vector2 tile = Play::PointOf(Item(category, index)->Host());
    Play::Press(tile);
    for (int i = 1; i <= 10; ++i) Play::Move(glm::mix(tile, place, static_cast<float>(i) / 10));
  };
  pullOut(C::Cheek, 3, cheek);
  const Vector2 other = Play::PointOf(Button(C::Eyeshadow)->Host());
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    Input::Simulate({{0, cheek, TouchPhase::Moved}, {1, other, phase}});
    FrameLoop::Step();
  }
  Play::Release(cheek);
  EXPECT_EQ(Saved(C::Cheek), 3);
  EXPECT_TRUE(Item(C::Cheek, 3)) << "another list has opened under the finger";

  pullOut(C::Cheek, 5, cheek);
  const auto face = Layer(*Role(), "_LayerTex1");
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_EQ(Saved(C::Cheek), 5);
  Enter(GameRoleID::Mivo);
  EXPECT_EQ(Layer(*Role(), "_LayerTex1"), face);

  Play::Release(cheek);
  OpenCategory(C::Eyebrow);
  RunFor(1);
  pullOut(C::Eyebrow, 2, PlaceOf(C::Eyebrow));
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_EQ(Saved(C::Eyebrow), 2) << "what is exchanged, too";
}

// The points of a stroke come at its end, and then the bar takes a while to fill.
TEST_F(MakeupSceneTest, WhoeverLeavesWithTheLastStrokeHasDoneTheTask) {
  Open("CoverPage");
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->m_taskDatas.front()->m_sceneID = MivoSceneID::Makeup;
  Enter(GameRoleID::Mivo);
  const Vector2 cheek = BeginLastStroke();
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
  EXPECT_TRUE(Pointers::Enabled());
  Play::Release(cheek);
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::Makeup));
  EXPECT_EQ(Record().GetInt("Makeup"), 1);
}

TEST_F(MakeupSceneTest, APauseKeepsTheLastStroke) {
  Open("CoverPage");
  AskFor(MivoSceneID::Makeup);
  Enter(GameRoleID::Mivo);
  BeginLastStroke();
  ExpectKeptByPause([] { return Record().GetInt("Makeup"); });
  EXPECT_GE(Saved(C::Cheek), 0);
}

// After minutes of painting the first strokes go from the record. They go from the face as well, or it would
// change at the next start.
TEST_F(MakeupSceneTest, TheRecordHoldsWhatIsSeenHoweverLongOnePaints) {
  UseUsualScreen();
  Open("CoverPage");
  const Vector2 cheek(310, 290), other(550, 290), corner(0);
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  Play::Drag(cheek, cheek + Vector2(30, 0));
  const std::size_t first = Painted(Layer(*Role(), "_LayerTex1"));
  ASSERT_GT(first, 100u);
  GameCharacterMakeupData saved = *Global().curRoleInfos()->FindMakeupData(C::Cheek);
  std::vector<MakeupCoat> coats = ReadCoats(saved.m_Coats.text);
  for (int i = 0; i < 200; ++i) coats.back().strokes.emplace_back(100, corner);
  saved.m_Coats.text = WriteCoats(coats);
  Global().AddMakeupItem(saved);

  Play::Drag(other, other + Vector2(5, 0));
  const auto face = Layer(*Role(), "_LayerTex1");
  EXPECT_LT(Painted(face), first) << "the first stroke should have gone";
  const auto again =
      MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole("Mivo", "Again", nullptr, false);
  GameCreateRoleTool::SetAllMakeupData(*again, *Global().curRoleInfos());
  EXPECT_EQ(Layer(*again, "_LayerTex1"), face);
}

// A finger that is dipped into a colour covers a painting, or wipes it off, and may paint on without a look.
TEST_P(MakeupKindsTest, TheSecondTapOnAColourBringsAPaintingBack) {
  UseUsualScreen();
  Enter(GetParam());
  std::vector<C> kinds = Categories();
  std::erase_if(kinds, [](C category) {
    const auto& kind = Button(category)->CategoryData()->PaintData;
    return !kind || kind->paintType != MivoMakeupPaintType::PaintTexture;
  });
  ASSERT_FALSE(kinds.empty());
  const auto face = [] { return std::pair(Layer(*Role(), "_LayerTex1"), Layer(*Role(), "_LayerTex2")); };
  std::map<C, std::string> records;
  for (const C category : kinds) {
    SCOPED_TRACE(EnumName(category));
    const auto dab = [category](int n) { Play::Tap(PlaceOf(category) + Vector2(8 * n, 0)); };
    OpenCategory(category);
    RunFor(1);
    for (int i = -1; i <= 1; ++i) dab(i);
    for (int i = 0; i < 2; ++i) TapItem(category, 2);
    EXPECT_EQ(Strokes(category), "") << "nobody misses three dabs";
    TapItem(category, 2);

    for (int i = -2; i <= 2; ++i) dab(i);
    const auto painted = face();
    const std::string record = Strokes(category);
    for (const std::vector<int>& tried : {std::vector{2}, {3, 0}, {5}}) {
      for (const int index : tried) TapItem(category, index);
      EXPECT_NE(Strokes(category), record);
      dab(0);
      TapItem(category, tried.back());
      EXPECT_EQ(Strokes(category), record);
      EXPECT_TRUE(face() == painted);
      EXPECT_EQ(Marked(category), std::vector{tried.back()});
    }
    dab(0);
    records[category] = Strokes(category);
    EXPECT_TRUE(records[category].starts_with(record + ";5:")) << "the finger has that colour";
    const auto paintedOn = face();
    for (int i = 0; i < 2; ++i) TapItem(category, 5);
    EXPECT_TRUE(face() == paintedOn);
    for (const char* next : {"none", ""}) {
      TapItem(category, 5);
      EXPECT_EQ(Strokes(category), next) << "a clean face and the colour itself can still be had";
    }
  }
  const auto covered = face();
  Remember("evening");
  StartFrom("evening");
  Enter(GetParam());
  EXPECT_TRUE(face() == covered);
  for (const C category : kinds) {
    OpenCategory(category);
    TapItem(category, 5);
    EXPECT_EQ(Strokes(category), records[category]) << EnumName(category) << " on the next day";
  }

  const C last = kinds.back();
  TapItem(last, 5);
  Enter(GetParam());
  OpenCategory(last);
  for (int i = 0; i < 2; ++i) TapItem(last, 5);
  EXPECT_EQ(Strokes(last), "none") << "whoever has left with a clean face wanted it so";
}

TEST_F(MakeupSceneTest, AMouthPaintedInOneStrokeComesBack) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Lipstick);
  RunFor(1);
  const Vector2 mouth = PlaceOf(C::Lipstick), half(45, 0);
  Play::Drag(mouth - half, mouth + half, 60);
  const std::string painted = Strokes(C::Lipstick);
  TapItem(C::Lipstick, 4);
  EXPECT_EQ(Strokes(C::Lipstick), "");
  TapItem(C::Lipstick, 4);
  EXPECT_EQ(Strokes(C::Lipstick), painted);
}

// The stars of the second picture are on the cheeks. Between them there is nothing that a finger could put on.
TEST_F(MakeupSceneTest, WhereAPictureIsSeeThroughAFingerPaintsNothing) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Painting);
  RunFor(1);
  for (int i = 0; i < 2; ++i) TapItem(C::Painting, 1);
  for (int i = -2; i <= 2; ++i) Play::Drag({430, 280 + 8 * i}, {460, 280 + 8 * i});
  EXPECT_EQ(Strokes(C::Painting), "none");
  TapItem(C::Painting, 1);
  EXPECT_EQ(Strokes(C::Painting), "") << "all stars at once";
}

TEST_F(MakeupSceneTest, AFewNewStrokesTakeNoLargePaintingsPlace) {
  UseUsualScreen();
  Open("CoverPage");
  GameCharacterMakeupData painting(C::Cheek, 2);
  painting.m_Coats.text = WriteCoats({{2, MakeupStrokes(100, {Vector2(0.3f), Vector2(0.4f)})}});
  Global().AddMakeupItem(painting);
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  TapItem(C::Cheek, 2);
  for (int i = -3; i <= 3; ++i) Play::Tap(PlaceOf(C::Cheek) + Vector2(8 * i, 0));
  EXPECT_EQ(Saved(C::Cheek), 2);
  TapItem(C::Cheek, 2);
  EXPECT_EQ(Strokes(C::Cheek), painting.m_Coats.text);
}

// Beside a cheek nothing sticks, but a finger that has just missed it can go on to it.
TEST_F(MakeupSceneTest, AFingerMayMissTheCheekALittle) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Cheek);
  RunFor(1);
  const Vector2 beside(335, 195), cheek(335, 285);
  Play::Tap(beside);
  EXPECT_EQ(Saved(C::Cheek), -1);
  EXPECT_FALSE(Item(C::Cheek, 2)->GetSelectState());
  Play::Drag(beside, cheek);
  EXPECT_EQ(Role()->Host().Transform().Angles().y, 0);
  EXPECT_EQ(Saved(C::Cheek), 2);
}

TEST_F(MakeupSceneTest, EachItemScoresOnce) {
  Enter(GameRoleID::Mivo);
  Record().SetData("Makeup", 1);
  TapItem(C::Eyeshadow, 0);
  RunFor(2.5);
  EXPECT_EQ(Points(), 25);
  TapItem(C::Eyeshadow, 0);
  TapItem(C::Eyeshadow, 0);
  RunFor(2.5);
  EXPECT_EQ(Points(), 25);
  TapItem(C::Eyeshadow, 2);
  RunFor(2.5);
  EXPECT_EQ(Points(), 60);
  // She came with these eyes.
  OpenCategory(C::Eyebrow);
  TapItem(C::Eyebrow, 0);
  RunFor(2.5);
  EXPECT_EQ(Points(), 60);
}

TEST_F(MakeupSceneTest, VideosOpenCategoriesOrEveryThirdItem) {
  Enter(GameRoleID::Mivo);
  const auto isLocked = [](C category, int index) {
    return !Item(category, index)->Host().Find<MivoLockableStateControl>()->IsPurchased();
  };
  for (int i = 0; i < 16; ++i) EXPECT_EQ(isLocked(C::Eyeshadow, i), i % 3 == 1) << i;
  phone.Answer("RewardedAds.show", false);
  TapItem(C::Eyeshadow, 1);
  Play::Tap(Button(C::Lipstick)->Host());
  RunFor(1);
  EXPECT_EQ(Saved(C::Eyeshadow), -1);
  EXPECT_FALSE(Item(C::Lipstick, 0));
  phone.StopAnswering("RewardedAds.show");
  TapItem(C::Eyeshadow, 1);
  WatchVideo();
  EXPECT_EQ(Saved(C::Eyeshadow), 1);
  // Locked again while it is worn, it wants a video once more, and stays on.
  MivoRoot::GetInstance<MivoDressStateModel>()->ClearTempUnlockFlags();
  MivoRoot::GetInstance<UpdateRvStatusSignal>()->Dispatch();
  ASSERT_TRUE(isLocked(C::Eyeshadow, 1));
  TapItem(C::Eyeshadow, 1);
  WatchVideo();
  EXPECT_EQ(Saved(C::Eyeshadow), 1);
  OpenCategory(C::Lipstick);
  for (int i = 0; i < 16; ++i) EXPECT_FALSE(isLocked(C::Lipstick, i)) << i;
  OpenCategory(C::GirlSkinColor);
  for (int i = 0; i < 6; ++i) EXPECT_FALSE(isLocked(C::GirlSkinColor, i)) << i;
}

// A child sees beforehand what a colour does on her own face.
TEST_F(MakeupSceneTest, PicturesOfFacesHaveThePlayersSkin) {
  Enter(GameRoleID::Mivo);
  const auto brightness = [&](C category, int skin) {
    OpenCategory(C::GirlSkinColor);
    TapItem(C::GirlSkinColor, skin);
    OpenCategory(category);
    const Ref<SceneObject> shown = Item(category, 0)->Host().Child("Skin");
    return shown->Active() ? shown->Find<Image>()->Colour().g : -1;
  };
  EXPECT_GT(brightness(C::Cheek, 0), 0.8f);
  EXPECT_NEAR(brightness(C::Cheek, 5), 0.31f, 0.03f);
  EXPECT_EQ(brightness(C::Painting, 5), -1) << "it lies on a plate";
}

TEST_P(MakeupRoadTest, TheFirstAndTheLastCardsAreWhole) {
  Enter(GetParam());
  for (const C category : Categories()) {
    SCOPED_TRACE(EnumName(category));
    OpenCategory(category);
    int last = 0;
    while (Item(category, last + 1)) ++last;
    const UiRect& list = *UiRect::Of(*Item(category, 0)->Host().Parent());
    const auto inList = [&](int index, const auto& corner) {
      const Ref<SceneObject> frame = Item(category, index)->Host().Child("Worn");
      return list.ToLocal(frame->Transform().ToWorld(Vector3(corner(UiRect::Of(*frame)->Area()), 0))).y;
    };
    EXPECT_LE(inList(0, [](const Rect& area) { return area.High(); }), list.Area().High().y);
    EXPECT_GE(inList(last, [](const Rect& area) { return area.Low(); }), list.Area().Low().y);
  }
}

TEST_F(MakeupSceneTest, ANarrowerWindowStillShowsAllCategories) {
  Enter(GameRoleID::Vade);
  Screen::Resize(1024, 768);
  Frames(2);
  const SceneObject& room = *Lists().CategoryButtonList().front()->Host().Parent()->Parent();
  const float middle = Play::PointOf(room).x, reach = UiRect::Of(room)->Width() / 2;
  for (const auto& button : Lists().CategoryButtonList()) {
    const float half = UiRect::Of(button->Host())->Width() / 2 *
                       button->Host().Parent()->Transform().Scale().x / room.Transform().Scale().x;
    EXPECT_LE(std::abs(Play::PointOf(button->Host()).x - middle) + half, reach) << button->Host().Name();
  }
}

TEST_F(MakeupSceneTest, FingersTurnTheHeadAndTakeItFartherAway) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  RunFor(1);
  const auto angle = [] { return std::remainder(Role()->Host().Transform().Angles().y, 360.0f); };
  const auto depth = [] { return Role()->Host().Transform().LocalPosition().z; };
  Play::Drag({1200, 300}, {1100, 300});
  EXPECT_NEAR(angle(), 0, 0.01f);
  Play::Drag({430, 200}, {530, 200});
  EXPECT_LT(angle(), -20);
  Play::Pinch({430, 400}, 500, 50, 60);
  EXPECT_NEAR(depth(), -0.91f, 0.01f);
  Play::Pinch({430, 400}, 50, 900, 60);
  EXPECT_NEAR(depth(), -0.55f, 0.01f);
  OpenCategory(C::Hair);
  RunFor(1);
  EXPECT_NEAR(angle(), 0, 0.01f);
  EXPECT_NEAR(depth(), -0.95f, 0.01f);
}

// Or the player would not see what lies on the lids.
TEST_F(MakeupSceneTest, EyesStayClosedForAWhileUnderNewEyeshadow) {
  Enter(GameRoleID::Mivo);
  const auto areOpen = [] {
    const auto playing = Role()->Animation()->CurrAnimData();
    return playing && playing->AnimName.starts_with("face_like");
  };
  WaitFor(areOpen, 5);
  TapItem(C::Eyeshadow, 2);
  for (int i = 0; i < 20; ++i) {
    EXPECT_FALSE(areOpen()) << i;
    RunFor(0.1);
  }
  WaitFor(areOpen, 1);
}

// Nobody looks up, laughs on or strikes a pose under a finger that paints, whether it takes the colour from
// the list or goes on with what it has.
TEST_P(MakeupRoadTest, WhoIsPaintedSitsStill) {
  UseUsualScreen();
  Enter(GetParam());
  const auto paint = [&](Vector2 place) {
    int moving = 0;
    for (int i = 0; i < 300; ++i) {
      Play::Move(place + Vector2(i % 2 * 20, 0));
      moving += !SitsStill();
      RunFor(0.1);
    }
    EXPECT_EQ(moving, 0);
    Play::Release(place);
  };
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  for (const C category : isGirl ? std::vector{C::Eyeshadow, C::Cheek} : std::vector{C::Painting_Boy}) {
    SCOPED_TRACE(EnumName(category));
    const Vector2 place = category == C::Eyeshadow ? Vector2(330, 390) : Vector2(310, 290);
    if (category == C::Cheek) OpenCategory(category);
    TapItem(category, 2);
    WaitFor([&] { return !SitsStill(); });
    const Vector2 tile = Play::PointOf(Item(category, 3)->Host());
    Play::Press(tile);
    for (int i = 1; i <= 10; ++i) Play::Move(glm::mix(tile, place, static_cast<float>(i) / 10));
    paint(place);
    // Afterwards he looks about again.
    WaitFor([&] { return !SitsStill(); });
    if (!isGirl) {
      WaitFor(SitsStill);
      WaitFor([&] { return !SitsStill(); }, 30);
    }
    Play::Press(place);
    paint(place);
  }
}

// Faces that do nothing but blink look like pictures.
TEST_P(MakeupRoadTest, NobodySitsStillForLong) {
  Enter(GetParam());
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  for (const C category : isGirl ? std::vector{C::Eyeshadow, C::Cheek, C::GirlSkinColor}
                                 : std::vector{C::Painting_Boy, C::BoySkinColor}) {
    OpenCategory(category);
    float still = 0, longest = 0;
    for (int i = 0; i < 200; ++i) {
      still = SitsStill() ? still + 0.1f : 0;
      longest = std::max(longest, still);
      RunFor(0.1);
    }
    EXPECT_LT(longest, 8) << EnumName(category);
  }
}

// Whoever aims at a face that looks about misses it: it comes to rest as the finger lands. One stroke follows
// another.
TEST_P(MakeupRoadTest, AFaceThatWaitsForPaintKeepsItsPlace) {
  UseUsualScreen();
  Enter(GetParam());
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  using Aims = std::vector<std::pair<C, Vector2>>;
  const Aims hers = {{C::Eyeshadow, {330, 390}}, {C::Lipstick, {440, 225}}, {C::Cheek, {310, 290}}},
             his = {{C::Painting_Boy, {310, 290}}};
  for (const auto& [category, aim] : isGirl ? hers : his) {
    OpenCategory(isGirl ? C::GirlSkinColor : C::BoySkinColor);
    WaitFor([] { return !SitsStill(); }, 30);
    OpenCategory(category);
    RunFor(1);
    const Vector2 place = OnFace(0, 0);
    for (const bool isPainted : {false, true}) {
      SCOPED_TRACE(EnumName(category) + (isPainted ? " after a stroke" : ""));
      if (isPainted) Play::Tap(aim);
      EXPECT_EQ(Saved(category) >= 0, isPainted);
      bool isGlad = false;
      for (int i = 0; i < 150; ++i) {
        RunFor(0.1);
        isGlad = isGlad || !SitsStill();
        EXPECT_LT(glm::distance(OnFace(0, 0), place), 3) << i;
      }
      EXPECT_TRUE(isGlad);
    }
  }
}

// Its list may be opened while they look elsewhere.
TEST_P(MakeupRoadTest, WhoeverIsToBePaintedTurnsBackSoftly) {
  UseUsualScreen();
  Enter(GetParam());
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  OpenCategory(isGirl ? C::GirlSkinColor : C::BoySkinColor);
  RunFor(1);
  Role()->Animation()->Play(MakeupAnimationData(isGirl).PoseData()[1]);
  RunFor(1.2);
  const Vector2 aside = Nose(), button = Play::PointOf(Button(isGirl ? C::Cheek : C::Painting_Boy)->Host());
  Play::Press(button);
  Vector2 last = Nose();
  Play::Release(button);
  for (int i = 0; i < 30; ++i) {
    EXPECT_LT(glm::distance(Nose(), last), 10) << i;
    last = Nose();
    Frames(1);
  }
  EXPECT_GT(glm::distance(last, aside), 30);
  EXPECT_TRUE(SitsStill());
}

// Or a dab would become a streak.
TEST_F(MakeupSceneTest, AFingerHoldsAFaceThatIsTurningBack) {
  UseUsualScreen();
  Enter(GameRoleID::Vade);
  OpenCategory(C::Painting_Boy);
  RunFor(1);
  TapItem(C::Painting_Boy, 3);
  RunFor(1);
  Role()->Animation()->Play(MakeupAnimationData(false).PoseData()[1]);
  RunFor(1.4);
  TapItem(C::Painting_Boy, 3);  // off: now it waits for paint
  Frames(6);
  EXPECT_TRUE(SitsStill());
  Play::Press({310, 290});
  const Vector2 place = Nose();
  Frames(12);
  EXPECT_LT(glm::distance(Nose(), place), 2);
  Play::Release({310, 290});
  EXPECT_EQ(Saved(C::Painting_Boy), 3);
}

// The camera sees little more than the head. Further away from it, the hand would seem to be another's.
TEST_P(MakeupRoadTest, AHandThatWavesIsBesideTheFace) {
  Screen::Simulate(1024, 768);
  Enter(GetParam());
  OpenCategory(GetParam() == GameRoleID::Mivo ? C::GirlSkinColor : C::BoySkinColor);
  RunFor(1);
  Role()->Animation()->Play("face_hi");
  RunFor(1);
  const auto onScreen = [](const Vector3& point) { return Vector2(Camera::Main()->WorldToScreen(point)); };
  const auto head = Role()->Body()->GetBone(MivoRoleBoneID::Head);
  const float toChin = glm::distance(onScreen(head->ToWorld({0, 0.13f, 0})), onScreen(head->Position()));
  float furthest = 0;
  for (int i = 0; i < 15; ++i) {
    for (const char* hand : {"Bip001 L Hand", "Bip001 R Hand"}) {
      const Vector3 wrist = Role()->Host().FindNamed(hand)->Transform().Position();
      furthest = std::max(furthest, std::abs(onScreen(wrist).x - onScreen(head->Position()).x));
    }
    RunFor(0.1);
  }
  EXPECT_LT(furthest, 2.4f * toChin);
}

// The hand shows what to try next, but never while a finger is down.
TEST_F(MakeupSceneTest, AHandHelpsWhoeverRests) {
  Open("CoverPage");
  Screen::Simulate(1024, 768);                // one category stands close below another
  Global().AddMakeupItem({C::Eyeshadow, 6});  // or it would point there
  Enter(GameRoleID::Mivo);
  const auto isShown = [] {
    const auto guide = Scenes::FindComponent<KvGuideManager>();
    return guide && guide->HandClick()->Active();
  };
  RunFor(1);
  EXPECT_TRUE(isShown());
  const auto pointedAt = [] {
    return Pointers::Hit(Play::PointOf(*Scenes::FindComponent<KvGuideManager>()->HandClick()));
  };
  const auto item = pointedAt()->FindAbove<MakeupItemButton>();
  ASSERT_TRUE(item);
  EXPECT_TRUE(item->Host().Find<MivoLockableStateControl>(Scope::All)->IsPurchased())
      << item->MakeupItemData()->m_Index;
  Play::Press({20, 400});
  RunFor(4);
  EXPECT_FALSE(isShown());
  Play::Release({20, 400});
  RunFor(2.5);
  EXPECT_FALSE(isShown());
  RunFor(1);
  EXPECT_TRUE(isShown());

  // What was tried needs no hint; the next category does, unless it asks for a video.
  TapItem(C::Eyeshadow, 2);
  RunFor(3.5);
  EXPECT_TRUE(isShown());
  ASSERT_TRUE(pointedAt());
  EXPECT_EQ(pointedAt()->FindAbove<MakeupCategoryButton>(), Button(C::Cheek));

  // Who has done enough is shown the way on.
  Scenes::FindComponent<GoldScoreBarView>()->setValue(100);
  RunFor(3);
  TapItem(C::Eyeshadow, 1);
  WaitFor([&] { return isShown() && pointedAt() && pointedAt()->Name() == "NextButton"; });
}

// A tap there would take it off. Of the accessories that are free, these two stand first.
TEST_F(MakeupSceneTest, TheHandPointsAtNothingThatIsWorn) {
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Accessories);
  for (const int index : {0, 6}) TapItem(C::Accessories, index);
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Accessories);
  RunFor(4);
  const auto hand = Scenes::FindComponent<KvGuideManager>()->HandClick();
  ASSERT_TRUE(hand->Active());
  const auto item = Pointers::Hit(Play::PointOf(*hand))->FindAbove<MakeupItemButton>();
  ASSERT_TRUE(item);
  EXPECT_FALSE(item->GetSelectState()) << item->MakeupItemData()->m_Index;
}

// A tap in the same list would cover it.
TEST_F(MakeupSceneTest, TheHandGoesOnFromAPainting) {
  UseUsualScreen();
  for (const char* who : {"who has painted", "who comes back"}) {
    SCOPED_TRACE(who);
    Enter(GameRoleID::Mivo);
    OpenCategory(C::Cheek);
    RunFor(1);
    if (Saved(C::Cheek) < 0) Play::Tap(PlaceOf(C::Cheek));
    RunFor(4);
    const auto guide = Scenes::FindComponent<KvGuideManager>();
    ASSERT_TRUE(guide && guide->HandClick()->Active());
    EXPECT_TRUE(Pointers::Hit(Play::PointOf(*guide->HandClick()))->FindAbove<MakeupCategoryButton>());
  }
}

// Its list is open before the curtain is.
TEST_F(MakeupSceneTest, TheHandGoesOnFromAPaintingInTheFirstList) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  Play::Tap(PlaceOf(C::Eyeshadow));
  Enter(GameRoleID::Mivo);
  ASSERT_FALSE(Strokes(C::Eyeshadow).empty());
  RunFor(4);
  const auto guide = Scenes::FindComponent<KvGuideManager>();
  ASSERT_TRUE(guide && guide->HandClick()->Active());
  EXPECT_TRUE(Pointers::Hit(Play::PointOf(*guide->HandClick()))->FindAbove<MakeupCategoryButton>());
}

// On narrow screens the categories stand in two rows.
TEST_F(MakeupSceneTest, TheHandStaysAtItsButtonWhenTheScreenChanges) {
  Open("CoverPage");
  Enter(GameRoleID::Mivo);
  TapItem(C::Eyeshadow, 2);
  RunFor(4);
  for (const int width : {1024, 1664, 1024}) {
    Screen::Simulate(width, 768);
    RunFor(0.5);
    const auto hand = Scenes::FindComponent<KvGuideManager>()->HandClick();
    ASSERT_TRUE(hand->Active());
    const auto button = Pointers::Hit(Play::PointOf(*hand));
    EXPECT_TRUE(button && button->FindAbove<MakeupCategoryButton>()) << width;
  }
}

// Hair, beard and moustache have one colour, at once and after the next start.
TEST_F(MakeupSceneTest, ABeardHasTheHairsColour) {
  Enter(GameRoleID::Vade);
  const auto colours = [] {
    std::vector<std::vector<Colour32>> all;
    for (const char* kind : {"boy_hair", "boy_beards", "boy_moustache"}) {
      for (const auto& item : Role()->Dress()->GetDressItemsByCategory(kind))
        all.push_back(item->ItemRenderers.front()->OwnMaterial()->Texture()->Pixels());
    }
    return all;
  };
  const auto expectAsAfterAStart = [&](const char* what) {
    const auto seen = colours();
    GameCreateRoleTool::SetAllMakeupData(*Role(), *Global().curRoleInfos());
    EXPECT_EQ(seen, colours()) << what;
  };
  OpenCategory(C::BoyHairColor);
  TapItem(C::BoyHairColor, 6);
  OpenCategory(C::Beards);
  TapItem(C::Beards, 2);
  expectAsAfterAStart("a new beard");
  OpenCategory(C::Hair_Boy);
  TapItem(C::Hair_Boy, 4);
  expectAsAfterAStart("new hair");
}

// Ears on a band take the place of a hat: the hair below it rises again. A bracelet is seen when she waves.
TEST_F(MakeupSceneTest, AccessoriesAreSeenWhenTheyArePutOn) {
  ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", GameRoleID::Mivo, kAfterTutorial);
  Role()->Dress()->AddDressItem("girl_hat_001_001");
  GameCreateRoleTool::SetHairMorph(*Role());
  const auto hair = [] { return Role()->Body()->GetRenderer(MivoRoleRendererID::Hair); };
  ASSERT_EQ(hair()->BlendShape(0), 100);
  Enter(GameRoleID::Mivo);
  OpenCategory(C::Accessories);
  const auto tap = [](MivoDressCoverLayer place) {
    const auto things = MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder();
    int index = 0;
    while (!Overlap(
        things->GetItemHolder(GameMakeupData::GetDressId(C::Accessories, index + 1))->CoverLayer(), place)) {
      ++index;
    }
    const auto lock = Item(C::Accessories, index)->Host().Find<MivoLockableStateControl>(Scope::All);
    lock->IsPurchased() ? TapItem(C::Accessories, index) : lock->OnRvReleased();
  };
  tap(MivoDressCoverLayer::Head_Hat);
  EXPECT_FALSE(Role()->Dress()->ItemIsDressed("girl_hat_001_001"));
  EXPECT_EQ(hair()->BlendShape(0), 0);
  tap(MivoDressCoverLayer::Top_Bracelet);
  EXPECT_EQ(Role()->Animation()->CurrAnimData()->AnimName, "face_hi");
}

TEST_F(MakeupSceneTest, AClearButtonWipesItsCategory) {
  Enter(GameRoleID::Mivo);
  TapItem(C::Eyeshadow, 2);
  EXPECT_GT(Painted(Layer(*Role(), "_LayerTex2")), 500u);
  const auto clear = MakeupClearButton::CreateClearButton(Scenes::Find("iphonexAdapt")->Transform());
  clear->SetData(C::Hair);  // clothes stay on
  Play::Tap(clear->Host());
  EXPECT_GT(Painted(Layer(*Role(), "_LayerTex2")), 500u);
  clear->SetData(C::Eyeshadow);
  Play::Tap(clear->Host());
  EXPECT_EQ(Painted(Layer(*Role(), "_LayerTex2")), 0u);
}

}  // namespace
}  // namespace Game

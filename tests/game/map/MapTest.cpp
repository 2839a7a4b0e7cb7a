
#include <algorithm>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Enum.h"
#include "engine/core/Record.h"
#include "engine/device/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/view/Renderer.h"
#include "game/common/CommonWidgets.h"
#include "game/common/DebugItem.h"
#include "game/common/NextTaskPopup.h"
#include "game/contest/TrophyPopupControl.h"
#include "game/map/GameCenter.h"
#include "game/map/GameMapSceneManager.h"
#include "game/map/GameMapViews.h"
#include "game/map/MapVideoControl.h"
#include "game/map/ProfilePopup.h"
#include "game/map/RankPopupControl.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameVideoData.h"
#include "game/progress/RoleData.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/pictures/KvShot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/map/Videos.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

const std::string kBase = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";

// The map as the player finds it.
class MapTest : public ProgramTest {
 protected:
  MapTest() { MivoGlobalData::SetGamePlayIsStarted(false); }

  static Ref<GameMapSceneManager> Map() { return Scenes::FindComponent<GameMapSceneManager>(); }

  // With the tutorial at this mission.
  void OpenMap(int mission) {
    Open("CoverPage");
    Record().SetData(IntroSceneManager::IntroEnterKey, true);
    Record().SetMissionID(mission);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
  void TapButton(const std::string& key) {
    if (const auto button = FindByKey<MivoUINormalButton>(key)) Play::Tap(button->Host());
  }
  // As small children do until they see that it has helped.
  void TapOnAndOn(Vector2 point) {
    for (int i = 0; i < 7; ++i) {
      Play::Tap(point);
      RunFor(0.3);
    }
  }
  // Waits until somebody speaks, and closes the text.
  void CloseTexts(int count) {
    for (int i = 0; i < count; ++i) {
      WaitFor([] { return MivoMainController::Instance()->TouchEnable() && FTUEDoDialogEvent::m_isRunning; });
      RunFor(1.9);
      Play::Tap({30, 30});
    }
  }
  // What the player uses stands on the player's side.
  void ExpectButtonsBesideTheBorder() {
    const float border = Play::PointOf(*Find("Border/Post")).x, side = Global().CurRoleIsGirl() ? 1 : -1;
    for (const auto& button : Scenes::FindComponents<GameMapButton>()) {
      const float away = side * (Play::PointOf(button->Host()).x - border);
      EXPECT_GT(away * 768 / static_cast<float>(Screen::Height()), 60) << button->ButtonKey();
    }
  }

  void Pick(bool girl);
  void PlayFirstVisit(bool girl);
};

void MapTest::Pick(bool girl) {
  const std::string who = girl ? "girl" : "boy";
  RunFor(1);
  Picture("pick-1-" + who);
  // All of the round button, down to its lower edge.
  const auto disc = Find(girl ? "Pick/Gender/Girl/Disc" : "Pick/Gender/Boy/Disc");
  Play::Tap(Play::PointOf(*disc) - Vector2(0, 0.42f * UiRect::Of(*disc)->Height()));
  RunFor(0.5);
  Picture("pick-2-" + who);
  TapButton("ButtonNext");
  RunFor(1.5);
  Picture("pick-3-" + who);
  TapButton("Select3");
  RunFor(0.3);
  Picture("pick-4-" + who);
  TapButton("ButtonNext");
  WaitFor([] { return Record().MissionID() == 2; });
}

// Rows of the record are checked in the order in which a new player meets them.
void MapTest::PlayFirstVisit(bool girl) {
  Open("CoverPage");
  RunFor(1.3);
  Play::Tap(Find("Interface/Start"));
  WaitForScene("Intro");
  WaitFor([] { return Record().MissionID() == -2; }, 25);
  EXPECT_FALSE(Record().ChallengeDataList());
  CloseTexts(4);
  WaitForScene("Map");

  // The first challenge is there, and the boy has something on. No story begins yet.
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::Map);
  EXPECT_EQ(Record().MissionID(), -2);
  ASSERT_EQ(Record().ChallengeDataList()->size(), 1u);
  const auto challenge = Record().ChallengeDataList()->front();
  EXPECT_EQ(Record().CurChallengeData(), challenge);
  EXPECT_EQ(Record().CurrAddChallengeID(), 2);
  EXPECT_TRUE(Map()->OtherEntity()->Dress()->ItemIsDressed("boy_top_001_001"));
  EXPECT_FALSE(Scenes::Find(kBase + "Anchor_TopRight/Profile"));

  Pick(girl);
  const GameRoleID chosen = girl ? GameRoleID::Mivo : GameRoleID::Vade;
  EXPECT_EQ(Global().CurGameRoleId(), chosen);
  const RoleData& look = (girl ? RoleData::CreateGirlRole() : RoleData::CreateBoyRole())[2];
  EXPECT_EQ(Record().GetRoleNameByRoleID(chosen), look.name);
  EXPECT_EQ(Record().GetRoleNameByRoleID(girl ? GameRoleID::Vade : GameRoleID::Mivo),
            (girl ? RoleData::CreateBoyRole() : RoleData::CreateGirlRole())[0].name);
  // The boy keeps the colours in which he was seen beside her.
  const auto skin = Global().roleInfos(GameRoleID::Vade)->FindMakeupData(MivoMakeupCategory::BoySkinColor);
  ASSERT_TRUE(skin);
  EXPECT_EQ(skin->m_Index, girl ? RoleData::DefaultBoyDress().skinColor : look.skinColor);
  // Worn, not only counted as worn.
  for (const std::string& thing : look.things) {
    const auto worn = Map()->CurEntity()->Dress()->GetDressItem(thing);
    ASSERT_TRUE(worn) << thing;
    EXPECT_FALSE(worn->ItemRenderers.empty()) << thing;
  }

  // The story: a text, a hand at the first opponent, another text, a hand at the first task.
  // Two children are in sight: the hand shows already with the words which one they mean.
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  const Ref<SceneObject> hand = Scenes::Find(kBase + "Hand");
  const Vector3 side = hand->Transform().LocalScale();
  for (int i = 0; i < 60; ++i) {
    Frames();
    EXPECT_EQ(hand->Transform().LocalScale(), side) << "it turns over on its way in, in frame " << i;
  }
  EXPECT_TRUE(FTUEDoDialogEvent::m_isRunning);
  EXPECT_FALSE(Scenes::Find("Bubble/Next")) << "two places call for a tap";
  CloseTexts(1);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  RunFor(1);
  Picture(girl ? "map-1-girl" : "map-1-boy");
  // It stands on the inner side of the tab, at either edge of the screen.
  const auto tab = Find(kBase + (girl ? "Anchor_MiddleRight/Trophy01" : "Anchor_MiddleLeft/Trophy01"));
  EXPECT_EQ(Play::PointOf(*Find(kBase + "Hand")).x < Play::PointOf(*tab).x, girl);
  Play::Tap({30, 30});
  WaitFor([&] { return Global().m_curChallengeData == challenge; });
  EXPECT_FALSE(challenge->m_isNew);
  // Nothing of the challenge is seen behind whoever speaks of it.
  const auto challengeFade = Scenes::FindComponent<ChallengesPopupUI>()->Host().Get<FadeGroup>();
  WaitFor([&] { return challengeFade->Opacity() == 0; });
  CloseTexts(1);
  WaitFor([] { return Scenes::Find(kBase + "Hand") && Scenes::Find(kBase + "Parent/Task/Go"); });
  WaitFor([&] { return challengeFade->Opacity() == 1; }, 1);
  RunFor(1);
  Picture(girl ? "map-2-girl" : "map-2-boy");
  EXPECT_TRUE(Scenes::Find(kBase + "Parent/Task/EffectRoot(Clone)")) << "the way to the task sparkles";
  EXPECT_EQ(Record().MissionID(), 2);
  Play::Tap(Find(kBase + "Parent/Task/Go"));
  EXPECT_TRUE(HasLogged("EnterScene is DanceStudio"));
}

TEST_F(MapTest, LeadsANewGirlFromTheIntroToTheFirstActivity) {
  PlayFirstVisit(true);
}

TEST_F(MapTest, LeadsANewBoyFromTheIntroToTheFirstActivity) {
  PlayFirstVisit(false);
}

// The program may have ended in the middle of the choice, with the boy chosen already.
TEST_F(MapTest, LetsThePlayerChooseAgain) {
  Open("CoverPage");
  Global().SetCurGameRoleId(GameRoleID::Vade);
  OpenMap(-2);
  Pick(true);
  EXPECT_EQ(Global().CurGameRoleId(), GameRoleID::Mivo);
  EXPECT_TRUE(Map()->CurEntity()->Dress()->ItemIsDressed("girl_top_003_001"));
  EXPECT_TRUE(Map()->OtherEntity()->Dress()->ItemIsDressed("boy_top_001_001"));
  // Both were hidden meanwhile, and move again.
  for (const auto& role : {Map()->CurEntity(), Map()->OtherEntity()}) {
    const auto clip = [&] { return role->Animation()->CurrAnimData(); };
    WaitFor([&, first = clip()] { return clip() && clip() != first; }, 12);
  }
}

TEST_F(MapTest, FitsAllScreens) {
  for (const int width : {1024, 1706}) {
    Screen::Simulate(width, 768);
    OpenMap(12);
    Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
    RunFor(1);
    Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
    RunFor(1);
    Picture("map-8-" + std::to_string(width));
    const Rect screen{0, 0, static_cast<float>(width), 768};
    for (const auto& button : Scenes::FindComponents<GameMapButton>()) {
      EXPECT_TRUE(screen.Contains(Play::PointOf(button->Host()))) << button->ButtonKey();
    }
    ExpectButtonsBesideTheBorder();
    // Whoever is challenged is seen beside the panel, and the boy where there is room for him.
    const auto placeOf = [](const Ref<MivoRoleEntity>& role) {
      const auto head = role->Body()->GetBone(MivoRoleBoneID::Head);
      return Camera::Main()->WorldToScreen(head->Position()).x;
    };
    const Ref<SceneObject> panel = Scenes::FindComponent<ChallengesPopupUI>()->Host().Child("ScaleParent");
    const float edge = Play::PointOf(*panel).x - UiRect::Of(*panel)->Width() / 2;
    EXPECT_GT(placeOf(Map()->CurEntity()), 100);
    EXPECT_LT(placeOf(Map()->CurEntity()), edge - 100);
    EXPECT_EQ(placeOf(Map()->OtherEntity()) > 0, width > 1024);
    TapButton("CloseChallenge");
    RunFor(1);
    EXPECT_GT(placeOf(Map()->OtherEntity()), 0);
    EXPECT_GT(placeOf(Map()->CurEntity()), static_cast<float>(width) / 2);
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
  }
}

// Wherever the player has drawn the window's edge to.
TEST_F(MapTest, AWindowThatChangesItsWidthKeepsTheMapWhole) {
  const auto places = [] {
    std::vector<Vector2> all{Play::PointOf(Scenes::FindComponent<GameMapBackgrounMoveControl>()->Host())};
    for (const auto& button : Scenes::FindComponents<MivoUINormalButton>())
      all.push_back(Play::PointOf(button->Host()));
    return all;
  };
  Screen::Simulate(1024, 768);
  OpenMap(12);
  RunFor(3);
  const auto before = places();
  for (const int width : {3840, 300, 1024}) {
    Screen::Resize(width, 768);
    Frames(2);
    EXPECT_NEAR(places().front().x / static_cast<float>(width), before.front().x / 1024, 0.01f);
    const auto picture = Play::Picture();
    for (const int x : {0, width - 1})
      EXPECT_NE(picture->Pixel(x, 767), picture->Pixel(x, 0)) << "neither sky nor ground at " << x;
  }
  const auto after = places();
  ASSERT_EQ(after.size(), before.size());
  for (std::size_t i = 0; i < before.size(); ++i) EXPECT_LT(glm::distance(after[i], before[i]), 2) << i;
}

// Each look stands over its name, also when the phone is turned meanwhile, and the button that leads on hides
// none of them.
TEST_F(MapTest, TheFourLooksFitAllScreens) {
  for (const int width : {1024, 1706}) {
    SCOPED_TRACE(width);
    const float notch = width > 1024 ? 100 : 0, clear = static_cast<float>(width) - notch;
    Screen::Simulate(width, 768, Rect{notch, 0, clear, 768});
    OpenMap(-2);
    TapButton("Boy");
    TapButton("ButtonNext");
    RunFor(1.5);
    TapButton("Select4");
    Screen::Simulate(width, 768, Rect{0, 0, clear, 768});
    RunFor(0.1);
    const auto face = Find("Pick/ButtonNext")->Child("Face");
    const Vector2 next = Play::PointOf(*face), reach = UiRect::Of(*face)->Size() / 2.0f;
    const Transform& hand = Find("Pick/Hand")->Transform();
    EXPECT_TRUE(next.x + reach.x <= static_cast<float>(width) && next.y - reach.y >= 0);
    for (const std::string number : {"1", "2", "3", "4"}) {
      const auto name = Find("Select" + number + "/Plate");
      const Vector2 plate = Play::PointOf(*name), half = UiRect::Of(*name)->Size() / 2.0f;
      const float middle = plate.x;
      EXPECT_TRUE(middle - half.x > 0 && middle + half.x < static_cast<float>(width)) << number;
      EXPECT_TRUE(plate.x + half.x < next.x - reach.x || plate.y - half.y > next.y + reach.y) << number;
      for (const Vector3& part : {Vector3(48, -55, 0), Vector3(85, -110, 0)}) {
        const Vector2 there(name->Transform().ToLocal(hand.ToWorld(part)));
        EXPECT_FALSE(UiRect::Of(*name)->Area().Contains(there)) << "the hand lies over name " << number;
      }
      const Vector3 feet = Find("Looks/Look " + number)->Transform().Position();
      EXPECT_NEAR(Camera::Main()->WorldToScreen(feet).x, middle, 2) << number;
    }
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
  }
}

// After the first battle.
TEST_F(MapTest, ShowsTheProfileAfterTheFirstBattle) {
  OpenMap(4);
  EXPECT_EQ(Record().MissionID(), -5);
  EXPECT_TRUE(Record().HintMap());
  CloseTexts(2);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  RunFor(1);
  Picture("map-3-second-story");
  RunFor(32);
  EXPECT_FALSE(TaskDialog::Showing()) << "a hint sends the player elsewhere";
  Play::Tap({30, 30});
  CloseTexts(1);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  EXPECT_TRUE(Scenes::Find(kBase + "Anchor_TopRight/Profile"));
}

// A child taps what it hears of, and need not do so twice. The story goes on as for all others.
TEST_F(MapTest, ATapOnWhatIsSpokenOfCounts) {
  const auto hand = [] { return Scenes::Find(kBase + "Hand"); };
  const auto isOpen = [] {
    return Scenes::FindComponent<ProfilePopup>() || Scenes::FindComponent<ChallengesPopupUI>();
  };
  struct Case {
    int mission, textsBefore;
    const char* name;
  };
  for (const auto& [mission, textsBefore, name] :
       {Case{1, 0, "Trophy01"}, {4, 1, "Trophy01"}, {6, 0, "Profile"}}) {
    SCOPED_TRACE(mission);
    Open("CoverPage");
    Record().SetHintMap(mission == 6);  // the profile is there
    OpenMap(mission);
    CloseTexts(textsBefore);
    WaitFor([&] { return FTUEDoDialogEvent::m_isRunning && hand(); });
    RunFor(1);
    Play::Tap(hand());
    EXPECT_FALSE(isOpen()) << "the talk has to end first";
    WaitFor([&] { return isOpen() || hand(); }, 3);
    EXPECT_FALSE(hand()) << "it asks again for what was done";
    EXPECT_EQ(Record().RecordFTUEButtonName, name);
    Play::PressKey(Key::Escape);  // closes the profile
    CloseTexts(1);
  }
}

// It leads there to the change between girl and boy. Who is played is the child's own choice.
TEST_F(MapTest, WhoOnlyFollowsTheHandStaysWhoItIs) {
  Open("CoverPage");
  Record().SetHintMap(true);
  OpenMap(6);
  const GameRoleID before = Global().CurGameRoleId();
  WaitFor([] { return FTUEDoDialogEvent::m_isRunning && Scenes::Find(kBase + "Hand"); });
  Play::Tap(Scenes::Find(kBase + "Hand"));
  WaitFor([] { return !!Scenes::FindComponent<ProfilePopup>(); });
  RunFor(1);
  Play::Tap(Find("ProfilePopup(Clone)/Panel/Hand"));
  const auto follow = [this] {
    const auto hand = [] {
      const auto guide = Scenes::FindComponent<KvGuideManager>();
      return guide && guide->HandClick()->Active() ? guide->HandClick() : nullptr;
    };
    WaitFor([&] { return hand() != nullptr; });
    Play::Tap(hand());
  };
  WaitFor([] { return !!Scenes::FindComponent<SwitchRolePopup>(); });
  follow();
  WaitFor([] { return !Scenes::FindComponent<SwitchRolePopup>(); });
  follow();
  WaitFor([] { return !Scenes::FindComponent<ProfilePopup>() && FTUEDoDialogEvent::m_isRunning; });
  EXPECT_EQ(Global().CurGameRoleId(), before);
}

// After the second one the hand leads to the profile. Whoever has followed it and read on can tap anything.
TEST_F(MapTest, NothingLiesOverTheMapAfterTheLookAtTheProfile) {
  Open("CoverPage");
  Record().SetHintMap(true);
  OpenMap(6);
  CloseTexts(1);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  RunFor(1);
  Picture("map-hand-at-picture");
  EXPECT_EQ(Find(kBase + "Anchor_MiddleRight")->Transform().LocalScale(), Vector3(0)) << "the hand hides it";
  Play::Tap(Find(kBase + "Parent/Profile"));
  RunFor(1);
  Play::PressKey(Key::Escape);
  CloseTexts(3);
  WaitFor([] { return !FTUEDoDialogEvent::m_isRunning; });
  Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
  RunFor(1);
  EXPECT_TRUE(Scenes::FindComponent<ChallengesPopupUI>());
}

// Which story the map tells, by the mission with which it opens, and what it leaves.
TEST_F(MapTest, TellsTheStoryThatIsDue) {
  OpenMap(3);
  for (const auto& [before, after] : {std::pair{3, 3},
                                      {2, 2},
                                      {4, -5},
                                      {5, -5},
                                      {6, -6},
                                      {9, -11},
                                      {10, -11},
                                      {11, 11},
                                      {12, 12},
                                      {-5, -5}}) {
    Record().SetMissionID(before);
    MivoRoot::GetInstance<MivoSceneLoadingFinishSignal>()->Dispatch();
    EXPECT_EQ(Record().MissionID(), after) << before;
  }
}

TEST_F(MapTest, OpensAndClosesChallenges) {
  OpenMap(12);
  RunFor(1);
  Picture("map-4-rest");
  const auto popup = [] { return Scenes::FindComponent<ChallengesPopupUI>(); };
  const Ref<SceneObject> trophy = Find(kBase + "Anchor_MiddleRight/Trophy01");
  const auto strong = GameChallengeControl::Instance()->CurrentChallengeData();
  strong->m_winBattle = 134;
  strong->m_totalBattles = 187;
  for (int i = 0; i < 2; ++i) {
    Play::Tap(trophy);
    RunFor(0.7);
    ASSERT_TRUE(popup() && popup()->IsOpen());
    EXPECT_EQ(popup()->Host().FindNamed("Won")->Get<Label>()->Lines().LineCount(), 1);
    if (i == 0) Picture("map-5-challenge");
    // The same tab closes it, and so does the back key; afterwards one tap opens it again.
    if (i == 0) {
      Play::PressKey(Key::Escape);
    } else {
      Play::Tap(trophy);
    }
    RunFor(0.7);
    EXPECT_FALSE(popup());
  }
  EXPECT_EQ(Scenes::Name(), "Map");
}

// It shows one of the other side, who is somebody else after the switch.
TEST_F(MapTest, AChallengeClosesWithTheSwitchOfCharacters) {
  OpenMap(12);
  RunFor(1);
  const auto popup = [] { return Scenes::FindComponent<ChallengesPopupUI>(); };
  const Ref<SceneObject> trophy = Find(kBase + "Anchor_MiddleRight/Trophy01");
  Play::Tap(trophy);
  RunFor(0.7);
  ASSERT_TRUE(popup());
  Map()->SwitchCharacter();
  RunFor(2);
  EXPECT_FALSE(popup());
  Play::Tap(trophy);
  RunFor(0.7);
  ASSERT_TRUE(popup());
  // A tap on the boy beside it brings a close look in its place, and one press of the back key ends that.
  const auto head = Map()->CurEntity()->Body()->GetBone(MivoRoleBoneID::Head);
  Play::Tap(Vector2(Camera::Main()->WorldToScreen(head->Position())));
  RunFor(1);
  EXPECT_TRUE(Scenes::FindComponent<GameMapUI>()->CheckTopIsShow());
  Picture("map-near-button");
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_TRUE(Scenes::FindComponent<GameMapUI>()->CheckBaseIsShow());
  EXPECT_FALSE(popup());
}

TEST_F(MapTest, NoPopupOutlivesItsScene) {
  OpenMap(12);
  MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  RunFor(0.6);
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_FALSE(MivoMainController::isPopupShowing());
}

// The map itself goes some frames later than its characters.
TEST_F(MapTest, WhoHasLeftItMovesNoMore) {
  OpenMap(12);
  const auto animation = Map()->CurEntity()->Animation();
  const auto moves = std::dynamic_pointer_cast<GameMapAnimationData>(animation->SceneAnimData());
  ASSERT_TRUE(moves);
  MivoMainController::EnterScene(MivoSceneID::DressUp);
  WaitFor([&] { return !animation->SceneAnimData(); });
  ASSERT_TRUE(Map());
  moves->m_action(moves.get());
  EXPECT_FALSE(HasLogged("Animation lost"));
}

// A notch takes a part of the screen on the left, and on the right when the phone is turned.
TEST_F(MapTest, PopupsKeepClearOfNotches) {
  for (const Rect safeArea : {Rect(132, 0, 2208, 1080), Rect(0, 0, 2208, 1080)}) {
    Screen::Simulate(2340, 1080, safeArea);
    OpenMap(12);
    MivoMainController::ShowPopup("Popup/TrophyPopup");
    RunFor(1);
    Picture("trophy-notch");
    const auto close = Scenes::FindComponent<TrophyPopupControl>()->Host().FindNamed("Close");
    const float half = UiRect::Of(*close)->Width() / 2 * 1080 / 768;
    EXPECT_LE(Play::PointOf(*close).x + half, safeArea.High().x);
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
  }
}

// However many there are, few are in memory; and what is thrown away leaves nothing behind.
TEST_F(MapTest, ManyVideosCostNoMoreThanAFew) {
  Screen::Simulate(3840, 768);
  OpenMap(12);
  const auto store = MivoRoot::GetInstance<GameVideoRecordModel>();
  const auto file = [](const std::string& name) { return KvShot::GetTexturePersistentDataPath(name); };
  RecordVideos(60, Texture(62, 37, TextureFormat::Rgb24));
  MivoMainController::ShowPopup("Map_Video");
  RunFor(1.5);
  const auto items = [] { return Scenes::FindComponents<MapVideoItem>(); };
  EXPECT_EQ(items().front()->Index(), 60);
  EXPECT_LT(items().size(), 12u);

  // The list hangs on the one that a finger holds, as far as that goes.
  const Ref<MapVideoItem> held = items().at(2);
  const Vector2 start = Play::PointOf(held->Host());
  Play::Press(start);
  for (float x = start.x; x > 100; x -= 50) Play::Move({x, start.y});
  ASSERT_TRUE(held);
  EXPECT_LT(Play::PointOf(held->Host()).x, 200);
  Play::Release({100, start.y});
  RunFor(1);
  EXPECT_FALSE(held);
  EXPECT_LT(items().size(), 12u);

  Scenes::FindComponent<ScrollView>()->SetPartX(1);
  RunFor(0.5);
  Picture("videos-end");
  EXPECT_EQ(items().back()->Index(), 1);
  EXPECT_LT(items().size(), 12u);

  // Another one has come up under a finger that taps twice.
  const Vector2 bin = Play::PointOf(*items().back()->Host().Child("Delete"));
  for (int i = 0; i < 2; ++i) Play::Tap(bin);
  RunFor(0.5);
  EXPECT_EQ(store->MyRecordVideoList().size(), 59u);
  EXPECT_EQ(items().back()->Index(), 1);
  EXPECT_FALSE(Files::Exists(file("video1")) || Files::Exists(file("head1")));
  EXPECT_TRUE(Files::Exists(file("video2")) && Files::Exists(file("head2")));
}

// One after the other comes up under the finger.
TEST_F(MapTest, AFingerThatTapsOnAndOnThrowsOneVideoAway) {
  OpenMap(12);
  RecordVideos(3, *Play::Picture());
  TapButton("Video");
  RunFor(1.5);
  TapOnAndOn(Play::PointOf(*Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Delete")));
  EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), 2u);
}

// Under the cross comes the ranking, or a place to go to; under an achievement the way to a task.
TEST_F(MapTest, AFingerThatTapsOnAndOnLeadsNowhereElse) {
  Screen::Simulate(1280, 720);
  OpenMap(12);
  RunFor(1);
  TapButton("Role");
  RunFor(2);
  TapOnAndOn(Play::PointOf(FindByKey<MivoUINormalButton>("CloseRole")->Host()));
  EXPECT_FALSE(Scenes::FindComponent<RankPopupControl>());

  MivoMainController::ShowPopup("AchievementPopup");
  RunFor(1);
  const auto expectWayOn = [this] {
    RunFor(1);
    const auto way = Scenes::FindComponent<NextTaskPopup>();
    ASSERT_TRUE(way);
    TapOnAndOn(Play::PointOf(*way->Host().FindNamed("Close")));
    RunFor(1);
    EXPECT_FALSE(way);
    EXPECT_FALSE(MivoMainController::SceneSwitchControl());
    EXPECT_EQ(Scenes::Name(), "Map");
  };
  std::vector<Ref<MivoUINormalButton>> rows = Scenes::FindComponents<MivoUINormalButton>();
  std::erase_if(rows, [](const auto& button) { return button->ButtonKey() != "Achievement"; });
  TapOnAndOn(Play::PointOf(rows.at(3)->Host()));  // that of battles
  expectWayOn();
  Play::PressKey(Key::Escape);
  RunFor(1);
  Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
  RunFor(1);
  TapButton("Contest");
  expectWayOn();
}

// Who does nothing for a while is shown what to go on with, until a finger comes or a challenge is open.
TEST_F(MapTest, AHandHelpsWhoeverDoesNothing) {
  OpenMap(12);
  const auto hand = [] {
    const auto guide = Scenes::FindComponent<KvGuideManager>();
    return guide && guide->HandClick()->ActiveInHierarchy() ? guide->HandClick() : nullptr;
  };
  RunFor(4);
  EXPECT_FALSE(hand());
  WaitFor([&] { return hand() != nullptr; }, 10);
  // On the opponent's tab, and so that all of it is seen.
  const auto tab = Find(kBase + "Anchor_MiddleRight/Trophy01");
  const float unit = static_cast<float>(Screen::Width()) / Canvas::ScreenWidth();
  EXPECT_LT(glm::distance(Play::PointOf(*hand()), Play::PointOf(*tab)), 180 * unit);
  EXPECT_LT(Play::PointOf(*hand()).x + 85 * unit * hand()->Transform().LocalScale().x, Screen::Width());
  Play::Tap(tab);
  EXPECT_FALSE(hand());
  RunFor(10);
  EXPECT_TRUE(Scenes::FindComponent<ChallengesPopupUI>());
  EXPECT_FALSE(hand());
}

// Whoever rests beside the tasks, too, however often they have tapped somewhere else.
TEST_F(MapTest, AHandHelpsBesideAnOpenChallenge) {
  OpenMap(12);
  RunFor(1);
  Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
  RunFor(1);
  const auto handAt = [](const Ref<SceneObject>& way) {
    return std::ranges::any_of(Scenes::FindComponents<KvGuideManager>(), [&](const auto& guide) {
      return guide->HandClick()->ActiveInHierarchy() &&
             glm::distance(Play::PointOf(*guide->HandClick()), Play::PointOf(*way)) < 60;
    });
  };
  const auto way = Scenes::FindComponent<ChallengesPopupUI>()->NextWay();
  for (int i = 0; i < 2; ++i) {
    WaitFor([&] { return handAt(way); }, 15);
    Play::Tap({20, 400});
    EXPECT_FALSE(handAt(way));
  }
  GameChallengeControl::Instance()->CurrentChallengeData()->SetAllComplete();
  for (int i = 0; i < 2; ++i) {
    Play::Tap(Find(kBase + "Anchor_MiddleRight/Trophy01"));
    RunFor(1);
  }
  const auto battle = Scenes::FindComponent<ChallengesPopupUI>()->NextWay();
  EXPECT_EQ(battle->FindAbove<MivoUINormalButton>()->ButtonKey(), "Contest");
  WaitFor([&] { return handAt(battle); }, 15);
}

// Some boys point to the side as they wait. They stop when words or a hand point at something else.
TEST_F(MapTest, BoysDoNotPointAwayFromWhatIsMeant) {
  GameMapAnimationData moves(false);
  int stops = 0;
  moves.m_action = [&](GameMapAnimationData* data) {
    ++stops;
    EXPECT_EQ(data->GetNextAnimData(), AnimationConfig::DU_STANDBY_B);
  };
  for (int i = 0; moves.GetNextAnimData() != AnimationConfig::PHOTO_02_B; ++i) ASSERT_LT(i, 1000);
  for (int i = 0; i < 100; ++i) {
    moves.LeavePointing(true);
    EXPECT_NE(moves.GetNextAnimData(), AnimationConfig::PHOTO_02_B);
  }
  EXPECT_EQ(stops, 1);
}

// The first tab is the large one.
TEST_F(MapTest, WhoIsReadyForTheBattleComesFirst) {
  OpenMap(12);
  ListOf<ChallengeData> list = GameChallengeControl::Instance()->ChallengeDatas();
  const auto open = list.front();
  const auto ready = std::make_shared<ChallengeData>(*open);
  ready->m_taskDatas = {std::make_shared<GameTaskData>(*open->m_taskDatas.front())};
  ready->SetAllComplete();
  open->m_isNew = false;
  ready->m_isNew = false;
  list = {open, ready};
  Scenes::FindComponent<GameMapUI>()->SetChallengeButtons(list);
  const std::string tabs = kBase + "Anchor_MiddleRight/";
  EXPECT_EQ(Find(tabs + "Trophy01")->Get<ChallengeTrophyButton>()->Data(), ready);
  EXPECT_EQ(Find(tabs + "Trophy02")->Get<ChallengeTrophyButton>()->Data(), open);
  RunFor(1);
  Picture("map-two-challenges");
}

// One of them shines, but only after a look at who the tasks are for.
TEST_F(MapTest, StarsMarkWhereTheTasksAre) {
  OpenMap(12);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->SetComplete(challenge->m_taskDatas.front()->m_sceneID);
  const MivoSceneID next = challenge->GetNextTask()->m_sceneID;
  for (const bool isNew : {true, false}) {
    challenge->m_isNew = isNew;
    Scenes::FindComponent<GameMapUI>()->UpateSceneLock();
    for (const auto& button : Scenes::FindComponents<GameMapButton>()) {
      const auto scene = ParseEnum<MivoSceneID>(button->ButtonKey()).value();
      const bool isOpen = challenge->CheckHasTask(scene) && !challenge->CheckTaskComplete(scene);
      EXPECT_EQ(button->Host().Child("Task")->Active(), isOpen) << button->ButtonKey();
      EXPECT_EQ(button->Host().Child("Next")->Active(), !isNew && scene == next) << button->ButtonKey();
    }
  }
  Scenes::FindComponent<GameMapUI>()->SetChallengeButtons(GameChallengeControl::Instance()->ChallengeDatas());
  RunFor(0.5);
  Picture("map-next-task");
}

TEST_F(MapTest, AClosedPlaceShakesItsHead) {
  OpenMap(12);
  // Leads to where this game has nothing.
  const auto closed = Scenes::FindComponent<GameMapButton>();
  closed->SetButtonKey("NailSalon");
  closed->OnStarted();
  const auto lock = closed->Host().Child("Lock");
  EXPECT_TRUE(lock->Active());
  RunFor(1);
  Play::Tap(closed->Host());
  Frames(2);
  EXPECT_NE(lock->Transform().LocalAngles().z, 0);
  RunFor(1);
  EXPECT_EQ(lock->Transform().LocalAngles().z, 0);
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
}

// The own row climbs to its new place, and the ranking cannot be left before it is there. It begins where the
// player has seen it last, before both battles.
TEST_F(MapTest, ShowsHowThePlayerClimbsInTheRanking) {
  OpenMap(12);
  for (const int fans : {1200, 5000}) Record().SetCharacterFans(fans);
  const auto profile = MivoMainController::ShowPopup<ProfilePopup>("Prefab/ProfilePopup");
  RunFor(0.6);
  std::string level;
  for (const auto& text : profile->Host().FindNamed("Level")->FindAll<Label>()) level += text->Text();
  EXPECT_EQ(level, "Lv.24");
  EXPECT_TRUE(profile->Host().FindNamed("Better")->Active());
  Play::PressKey(Key::Escape);
  RunFor(1);
  TapButton("Rank");
  RunFor(1);
  Play::PressKey(Key::Escape);
  EXPECT_TRUE(Scenes::FindComponent<RankPopupControl>());
  EXPECT_EQ(Scenes::FindComponents<RankItemButton>().at(49)->Host().FindNamed("Name")->Get<Label>()->Text(),
            "Mivo");
  Picture("rank-1");
  RunFor(1);
  Picture("rank-2");
  RunFor(3);
  Picture("rank-3");
  EXPECT_EQ(Record().CharacterLastIndex(), 24);
  EXPECT_FALSE(MivoRoot::GetInstance<GameTimeRecordStateModel>()->RecordTime() == DateTime());
  // A story that has waited for it says so at its end, and a hand shows the way out.
  const std::string parent = "Camera_Rank(Clone)/Canvas_Rank/RankPopup/Parent";
  EXPECT_FALSE(Scenes::Find(parent + "/Panel/Hand"));
  Find(parent)->Child("FTUEFlag")->SetActive(true);
  Frames(2);
  EXPECT_TRUE(Scenes::Find(parent + "/Panel/Hand"));
  Picture("rank-hand");
  TapButton("CloseRank");
  RunFor(1);
  EXPECT_FALSE(Scenes::FindComponent<RankPopupControl>());
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
}

// Each look begins with the player in sight, however far down.
TEST_F(MapTest, TheRankingShowsWhereThePlayerStands) {
  OpenMap(12);
  for (const int fans : {0, 1200, 5000}) {
    SCOPED_TRACE(fans);
    Record().SetCharacterFans(fans);
    Record().SetCharacterLastIndex(Record().PlaceOfFans());
    TapButton("Rank");
    RunFor(1.5);
    Picture("rank-own-" + std::to_string(fans));
    const auto rows = Scenes::FindComponents<RankItemButton>();
    const auto own = std::ranges::find_if(rows, [](const Ref<RankItemButton>& row) {
      return row->Host().FindNamed("Name")->Get<Label>()->Text() == "Mivo";
    });
    ASSERT_NE(own, rows.end());
    const UiRect& window = *UiRect::Of((*own)->Host().FindAbove<ScrollView>()->Host());
    const float row = Play::PointOf((*own)->Host()).y, middle = Play::PointOf(window.Host()).y;
    EXPECT_LT(std::abs(row - middle), window.Height() / 2 - 30);
    TapButton("CloseRank");
    RunFor(1);
  }
}

// The player's country is among them, and has climbed since the player looked last.
TEST_F(MapTest, RanksTheCountriesToo) {
  OpenMap(12);
  Record().SetCountryLastIndex(20);
  Record().SetShowCompleteTimes(3);
  for (const std::string flag : {"de", "fr", "br"}) {
    RankCharacterDataView::Instance()->AddTestModeCountryList({"Flags/" + flag, 12, "A"});
  }
  TapButton("Rank");
  RunFor(2);
  TapButton("RankCountries");
  RunFor(1);
  Picture("rank-countries-1");
  RunFor(2);
  Picture("rank-countries-2");
  EXPECT_EQ(Record().CountryLastIndex(), 8);
  const auto scores = MivoRoot::GetInstance<GameCountryScoreStateModel>();
  EXPECT_EQ(scores->CountryDataList().at(7)->countrySimpleName, "Flags/us");
  TapButton("RankFans");
  RunFor(0.2);
  Picture("rank-fans");
  EXPECT_TRUE(Record().HasKey("RankStoryThree"));
  TapButton("OpenDebug");
  RunFor(0.2);
  Picture("rank-debug");
  EXPECT_EQ(Scenes::FindComponents<DebugItem>().size(), 3u);
  TapButton("CloseDebug");
  EXPECT_TRUE(Scenes::FindComponents<DebugItem>().empty());
}

// Once: a look at the profile later on has nothing to celebrate.
TEST_F(MapTest, ShowsANewTrophy) {
  OpenMap(12);
  Record().SetContestWinCount(3);
  Global().GetTrophySign = true;
  MivoRoot::GetInstance<MivoSceneLoadingFinishSignal>()->Dispatch();
  RunFor(1);
  Picture("trophy");
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  EXPECT_TRUE(ProfilePopup::ShowTrophyAnim);
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(ProfilePopup::ShowTrophyAnim);
  EXPECT_FALSE(Global().GetTrophySign);
}

TEST_F(MapTest, GivesTheCharacterAName) {
  OpenMap(12);
  Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
  RunFor(1);
  TapButton("Head");
  RunFor(1);
  TapButton("ModifyName");
  RunFor(1);
  Picture("name");
  const auto field = Scenes::FindComponent<TextInput>();
  const auto name = [] { return Record().GetRoleNameByRoleID(GameRoleID::Mivo); };
  for (const std::string blank : {"", "  ", "\u3000"}) {
    field->SetText(blank);
    Frames(1);
    TapButton("NameOk");
    EXPECT_EQ(name(), "Mivo");
  }
  // Who gives it up and taps once more keeps the old one.
  field->SetText("Nobody");
  Frames(1);
  TapButton("ClosePopup");
  TapButton("NameOk");
  EXPECT_EQ(name(), "Mivo");
  RunFor(1);
  TapButton("ModifyName");
  RunFor(1);
  // The first tap on the tick counts, though it ends the typing, and the board comes down under the finger.
  field->SetText("");
  Play::Tap(field->Host());
  Play::Type("Анастасия");
  RunFor(0.2);
  TapButton("NameOk");
  RunFor(1);
  EXPECT_EQ(name(), "Анастасия");
  EXPECT_TRUE(MivoMainController::isPopupShowing());

  // The same field in a popup of its own.
  MivoMainController::ShowPopup("popups/ShapingNamePopup");
  RunFor(1);
  Picture("name-popup");
  // Twelve letters fit. Each of these signs has the room of two. What no font can show would be no name.
  for (const auto& [typed, kept] : {std::pair("Maximiliana B", "Maximiliana "),
                                    {"美美美abcdefgh", "美美美abcdef"},
                                    {"ゆうきゆうきゆ", "ゆうきゆうき"},
                                    {"Mia😀❤️ Ánh", "Mia Ánh"},
                                    {"💃🦄", ""}}) {
    const auto own = Scenes::FindComponent<TextInput>();
    own->SetText("");
    Play::Type(typed);
    EXPECT_EQ(own->Text(), kept);
  }
  // A keyboard on the desk needs no finger.
  Scenes::FindComponent<TextInput>()->SetText("");
  Play::PressKey(Key::Return);
  Play::Type("Zoe");
  Play::PressKey(Key::Return);
  RunFor(1);
  EXPECT_EQ(Record().GetRoleNameByRoleID(GameRoleID::Mivo), "Zoe");
  EXPECT_FALSE(Scenes::FindComponent<TextInput>());
}

// Each phone has services of its own. What has none offers no buttons that lead nowhere.
TEST_F(MapTest, TheProfileOffersWhatThePhoneHas) {
  OpenMap(12);
  for (const auto& [platform, isRanking, isTrophies] :
       {std::tuple(RuntimePlatform::Android, true, true), std::tuple(RuntimePlatform::IPhone, true, false),
        std::tuple(RuntimePlatform::Other, false, false)}) {
    Application::Simulate(Application::Simulated{.platform = platform});
    const auto popup = MivoMainController::ShowPopup<ProfilePopup>("Prefab/ProfilePopup");
    RunFor(1);
    const auto services = popup->Host().Find<GameCenter>();
    ASSERT_TRUE(services);
    EXPECT_EQ(services->Host().Child("Leaderboard")->Active(), isRanking) << EnumName(platform);
    EXPECT_EQ(services->Host().Child("Achievements")->Active(), isTrophies) << EnumName(platform);
    Play::PressKey(Key::Escape);
    RunFor(1);
  }
  Application::Simulate(std::nullopt);
}

// A child who cannot read gets from the trophies to what has to be done for the next one.
TEST_F(MapTest, TheTrophiesLeadToTheNextTask) {
  OpenMap(12);
  MivoMainController::ShowPopup("Popup/TrophyPopup");
  RunFor(1);
  TapButton("TrophyBattle");
  RunFor(1);
  TapButton("NextTask");
  WaitForScene("DanceStudio");
  EXPECT_FALSE(MivoMainController::isPopupShowing());
}

// Two challenges are open, and the player has gone for the second one.
TEST_F(MapTest, TheTrophiesLeadOnWithTheTasksThatWereDone) {
  OpenMap(12);
  const auto control = GameChallengeControl::Instance();
  const auto first = control->ChallengeDatas().front(), second = Copy(*first);
  Record().SetChallengeDataList({first, second});
  control->SetChallengeData(second);
  control->OnSceneComplete(MivoSceneID::DanceStudio);
  const auto tapBattle = [this] {
    MivoMainController::ShowPopup("Popup/TrophyPopup");
    RunFor(1);
    TapButton("TrophyBattle");
    RunFor(1);
  };
  tapBattle();
  TapButton("NextTask");
  WaitForScene("Dressup");
  control->OnSceneComplete(MivoSceneID::DressUp);
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  control->SetChallengeData(first);  // a look at it
  tapBattle();
  WaitForScene("Contest");
  EXPECT_EQ(Global().m_curChallengeData, second);
}

// The card whose next star is nearest beckons. Each leads to where its things are done.
TEST_F(MapTest, AchievementsShowTheWayToTheNextStar) {
  OpenMap(12);
  const auto counts = GameCenterData::Instance();
  for (int i = 0; i < 50; ++i) counts->SetMakeUpAchievements(std::to_string(i));
  for (int i = 0; i < 15; ++i) counts->SetFashionDesignerAchievements(std::to_string(i));
  counts->SetCrewAchievements("one");
  MivoMainController::ShowPopup("AchievementPopup");
  RunFor(1);
  const auto card = [this](const std::string& name) {
    return Find("AchievementPopup(Clone)/Panel/" + name + "/Face");
  };
  std::string beckoning;
  for (const std::string name : {"Training", "Clothes", "Crew", "Moves", "Makeup"})
    if (card(name)->Child("Hint")->Active()) beckoning += name;
  EXPECT_EQ(beckoning, "Clothes");
  EXPECT_EQ(card("Clothes")->Find<Label>()->Text(), "15/25");
  EXPECT_TRUE(card("Clothes")->Child("Star 1")->Child("Reached")->Active());
  EXPECT_FALSE(card("Clothes")->Child("Star 2")->Child("Reached")->Active());
  // There is nothing left to do for the makeup.
  EXPECT_TRUE(card("Makeup")->Child("Done")->Active());
  Play::Tap(card("Makeup"));
  RunFor(0.5);
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  Play::Tap(card("Clothes"));
  WaitForScene("Dressup");
}

// It sends nobody away from their tasks.
TEST_F(MapTest, AHintLetsThePlaceStandOutThatItNames) {
  OpenMap(12);
  const auto shining = [] {
    std::string places;
    for (const auto& button : Scenes::FindComponents<GameMapButton>())
      if (button->Host().Child("Next")->Active()) places += button->ButtonKey();
    return places;
  };
  EXPECT_EQ(shining(), "");
  WaitFor([] { return TaskDialog::Place() != MivoSceneID::None; }, 120);
  const std::string named(EnumName(TaskDialog::Place()));
  RunFor(0.1);
  EXPECT_EQ(shining(), named);
  EXPECT_TRUE(GameChallengeControl::HasOpenTask(TaskDialog::Place())) << named;
  RunFor(0.5);
  Picture("map-hint");
  WaitFor([] { return !TaskDialog::Showing(); }, 5);
  RunFor(0.1);
  EXPECT_EQ(shining(), "");
}

// Without a question. The popup hears the signal that it sends itself.
TEST_F(MapTest, SwitchesTheCharacterAtOnce) {
  OpenMap(12);
  MivoMainController::ShowPopup<ProfilePopup>("Prefab/ProfilePopup")->SwitchGender();
  RunFor(2);
  EXPECT_EQ(Global().CurGameRoleId(), GameRoleID::Vade);
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  ExpectButtonsBesideTheBorder();
}

TEST_F(MapTest, ShowsTheCharacterFromNear) {
  OpenMap(12);
  WaitFor(&TaskDialog::Showing, 35);
  RunFor(1);
  Picture("map-6-hint");
  const auto body = Map()->CurEntity()->Body()->GetBone(MivoRoleBoneID::Body);
  Play::Tap(Vector2(Camera::Main()->WorldToScreen(body->Position())));
  RunFor(1);
  Picture("map-7-near");
  EXPECT_TRUE(Scenes::FindComponent<GameMapUI>()->CheckTopIsShow());
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_TRUE(Scenes::Find(kBase + "Anchor_Bottom"));
  EXPECT_EQ(Scenes::Name(), "Map");
}

TEST_F(MapTest, SwitchesTheCharacterThroughTheProfile) {
  OpenMap(12);
  Record().SetHintMap(true);
  Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
  for (const GameRoleID expected : {GameRoleID::Vade, GameRoleID::Mivo}) {
    RunFor(1);
    TapButton("Head");
    RunFor(1);
    Picture("profile-" + std::string(EnumName(expected)));
    TapButton("SwithGender");
    RunFor(1);
    Picture("switch-" + std::string(EnumName(expected)));
    // Whoever is to come stands before a field of their own colour.
    const std::string field = Find("SwitchRolePopup(Clone)/Panel/Next")->Get<Image>()->Sprite()->AssetPath();
    EXPECT_THAT(field, testing::HasSubstr(expected == GameRoleID::Vade ? "portrait-boy" : "portrait-girl"));
    TapButton("SwitchRole");
    RunFor(2);
    EXPECT_EQ(Global().CurGameRoleId(), expected);
    EXPECT_FALSE(MivoMainController::isPopupShowing());
    EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  }
}

// The marker, and what belongs to the challenges, change sides with the character in front.
TEST_F(MapTest, MarksTheCharacterInFront) {
  OpenMap(12);
  const Ref<SceneObject> base = Find(kBase + "Anchor_Bottom")->Parent();
  const Ref<SceneObject> star = base->Child("Star"), root = base->Child("TrophyRoot");
  for (const bool isGirl : {true, false}) {
    RunFor(1);
    Map()->UpdateMapStarUI();
    Map()->SetMissionRootPosition();
    const float x = star->Transform().LocalPosition().x;
    const auto head = Map()->CurEntity()->Body()->GetBone(MivoRoleBoneID::Head);
    EXPECT_NEAR(x, Scenes::FindComponent<GameMapUI>()->TransferPosition(head->Position()).x, 1);
    EXPECT_EQ(x > 0, isGirl);
    EXPECT_EQ(root->Transform().LocalPosition().x > 0, isGirl);
    Map()->SwitchCharacter();
  }
}

}  // namespace
}  // namespace Game

// The first choice of the game, and what a new player is told on the map.
#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "engine/view/Renderer.h"
#include "foundation/TransformExtensions.h"
#include "game/common/CommonWidgets.h"
#include "game/map/ProfilePopup.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/RoleData.h"
#include "game/tutorial/KvGuideManager.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "tests/game/map/MapTest.h"

namespace Game {
namespace {

class MapStoryTest : public MapTest {
 protected:
  void Pick(bool girl);
  void PlayFirstVisit(bool girl);
};

void MapStoryTest::Pick(bool girl) {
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
void MapStoryTest::PlayFirstVisit(bool girl) {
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
  // Whoever turns back now meets the same boy on the cover page, not another one in his clothes.
  const auto colour = Global().roleInfos(GameRoleID::Vade)->FindMakeupData(MivoMakeupCategory::BoySkinColor);
  ASSERT_TRUE(colour);
  EXPECT_EQ(colour->m_Index, RoleData::DefaultBoyDress().skinColor);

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
  EXPECT_FALSE(Scenes::Find(kBase + "Anchor_TopLeft/Buttons/Video")) << "there was no battle yet";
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

TEST_F(MapStoryTest, LeadsANewGirlFromTheIntroToTheFirstActivity) {
  PlayFirstVisit(true);
}

TEST_F(MapStoryTest, LeadsANewBoyFromTheIntroToTheFirstActivity) {
  PlayFirstVisit(false);
}

// The program may have ended in the middle of the choice, with the boy chosen already.
TEST_F(MapStoryTest, LetsThePlayerChooseAgain) {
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

// A quick finger need not tap twice.
TEST_F(MapStoryTest, ALookIsChosenAsSoonAsItStands) {
  OpenMap(-2);
  TapButton("Girl");
  TapButton("ButtonNext");
  RunFor(0.6);
  TapButton("Select2");
  EXPECT_TRUE(Scenes::Find("Pick/ButtonNext"));
}

TEST_F(MapStoryTest, TheChosenLookShowsItsWholePose) {
  OpenMap(-2);
  TapButton("Girl");
  TapButton("ButtonNext");
  RunFor(1.5);
  ExpectWholePose(Find("Looks/Look 2")->Find<MivoRoleEntity>(), [this] { TapButton("Select2"); });
}

// Each look stands over its name, also when the phone is turned meanwhile, and the button that leads on hides
// none of them.
TEST_F(MapStoryTest, TheFourLooksFitAllScreens) {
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

// They strike poses side by side, and whoever is chosen swings the arms for joy.
TEST_F(MapStoryTest, NobodyHitsAFriendInTheFace) {
  constexpr float kMiddle = 0.15f, kHalf = 0.16f;  // of a head: above its bone, and aside
  Screen::Simulate(1024, 768);
  for (const bool girl : {true, false}) {
    const float hair = girl ? 1.5f : 1.2f;  // as wide as that, with the face
    std::vector<KvAnimation> poses;
    GameMapAnimationData moves(girl);
    moves.LeavePointing(true);
    for (int i = 0; i < 100; ++i) {
      const KvAnimation pose = moves.GetNextAnimData();
      if (std::ranges::count(poses, pose) == 0) poses.push_back(pose);
    }
    for (std::size_t chosen = 0; chosen < 4; ++chosen) {
      SCOPED_TRACE((girl ? "girl " : "boy ") + std::to_string(chosen + 1));
      OpenMap(-2);
      TapButton(girl ? "Girl" : "Boy");
      TapButton("ButtonNext");
      RunFor(1.5);
      const auto friends = Find("Looks/Look 1")->Parent()->FindAll<MivoRoleEntity>();
      ASSERT_EQ(friends.size(), 4u);
      const Ref<Camera> camera = Camera::Main();
      const auto onScreen = [&](Vector3 point) { return Vector2(camera->WorldToScreen(point)); };
      const auto bone = [](const Ref<MivoRoleEntity>& who, const std::string& name) -> const Transform& {
        return *FindNode(who->Host().Transform(), "Bip001 " + name, true);
      };
      const auto fingers = [&](const Ref<MivoRoleEntity>& who, const std::string& side) {
        const Vector3 elbow = bone(who, side + " Forearm").Position();
        const Vector3 wrist = bone(who, side + " Hand").Position();
        return onScreen(wrist + 0.4f * (wrist - elbow));
      };
      float least = 9;    // from the middle of a face, in halves of its width
      float room = 1024;  // between the hair and the screen's edge
      const auto watch = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
          Frames();
          for (const auto& other : friends) {
            const Transform& head = bone(other, "Head");
            const float size = head.Scale().y;
            const Vector3 middle = head.Position() + Vector3(0, kMiddle * size, 0);
            const Vector3 aside = camera->Host().Transform().Right() * kHalf * size;
            const Vector2 face = onScreen(middle);
            const float half = glm::distance(onScreen(middle + aside), face);
            room = std::min({room, face.x - hair * half, 1024 - face.x - hair * half});
            for (const auto& who : friends) {
              if (who == other) continue;
              for (const char* side : {"L", "R"})
                least = std::min(least, glm::distance(fingers(who, side), face) / half);
            }
          }
        }
      };
      // Every other one strikes a pose.
      const KvAnimation& pose = poses[chosen % poses.size()];
      for (const std::size_t first : {0u, 1u}) {
        for (std::size_t i = 0; i < friends.size(); ++i)
          friends[i]->Animation()->Play(i % 2 == first ? pose
                                                       : AnimationConfig::Waiting(static_cast<int>(i)));
        RunFor(0.4);
        watch(180);
      }
      TapButton("Select" + std::to_string(chosen + 1));
      RunFor(0.4);
      watch(180);
      EXPECT_GT(least, 0.8f);
      EXPECT_GT(room, 0);

      TapButton("ButtonNext");
      RunFor(0.5);
      for (int i = 0; i < 80; ++i) {
        Frames();
        for (const char* side : {"L", "R"}) EXPECT_NEAR(fingers(friends[chosen], side).x, 512, 320);
      }
      MivoMainController::EnterScene(MivoSceneID::CoverPage);
      WaitForScene("CoverPage");
    }
  }
}

// Which story the map tells, by the mission with which it opens, and what it leaves.
TEST_F(MapStoryTest, TellsTheStoryThatIsDue) {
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

// After the first battle.
TEST_F(MapStoryTest, ShowsTheProfileAfterTheFirstBattle) {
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

// The boy stands where his words had their way on. Whoever taps on there is not led away from the hand.
TEST_F(MapStoryTest, HastyFingersStayBesideTheHand) {
  Open("CoverPage");
  Global().SetCurGameRoleId(GameRoleID::Vade);
  OpenMap(4);
  CloseTexts(2);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  Play::Tap({30, 30});
  WaitFor([] { return FTUEDoDialogEvent::m_isRunning; });
  RunFor(1.9);
  TapOnAndOn(Play::PointOf(*Find("Bubble/Next")));
  Picture("map-hasty-story");
  EXPECT_TRUE(Scenes::FindComponent<GameMapUI>()->CheckBaseIsShow());
  EXPECT_TRUE(Scenes::Find(kBase + "Hand"));
}

// A child taps what it hears of, and need not do so twice. The story goes on as for all others.
TEST_F(MapStoryTest, ATapOnWhatIsSpokenOfCounts) {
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
    const Vector2 place = Play::PointOf(*hand());
    Play::Press(place);
    Play::Release(place + Vector2(10, -14));  // small fingers roll
    EXPECT_FALSE(isOpen()) << "the talk has to end first";
    WaitFor([&] { return isOpen() || hand(); }, 3);
    EXPECT_FALSE(hand()) << "it asks again for what was done";
    EXPECT_EQ(Record().RecordFTUEButtonName, name);
    Play::PressKey(Key::Escape);  // closes the profile
    CloseTexts(1);
  }
}

// It leads there to the change between girl and boy. Who is played is the child's own choice.
TEST_F(MapStoryTest, WhoOnlyFollowsTheHandStaysWhoItIs) {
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
TEST_F(MapStoryTest, NothingLiesOverTheMapAfterTheLookAtTheProfile) {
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

// Some boys point to the side as they wait. They stop when words or a hand point at something else.
TEST_F(MapStoryTest, BoysDoNotPointAwayFromWhatIsMeant) {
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

// A message that cannot wait may come before the speaker does, and go while it speaks. From the player's
// profile, another character may be played then.
TEST_F(MapStoryTest, WhoeverSpeaksInFrontStandsNowhereElse) {
  for (const bool isSwitched : {false, true}) {
    OpenMap(2);
    CloseTexts(1);
    WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
    RunFor(1);
    Play::Tap({30, 30});  // the first opponent, where the hand points
    const auto speaker = Map()->CurEntity(), other = Map()->OtherEntity();
    const auto isInScene = [&] { return speaker->Host().Find<Renderer>()->Enabled(); };
    const auto speaks = [] {
      const auto talk = Scenes::FindComponent<MivoStoryDialogItemControl>();
      return talk && talk->InFront();
    };
    RunFor(0.3);
    MivoMainController::ShowPopup("Popup/TrophyPopup");
    RunFor(0.2);
    EXPECT_FALSE(isInScene());
    EXPECT_FALSE(speaks());
    WaitFor(speaks);
    if (isSwitched) Map()->SwitchCharacter();
    RunFor(1);
    Play::Tap(Find("Panel/Close"));
    WaitFor([] { return !MivoMainController::isPopupShowing(); });
    EXPECT_TRUE(speaks());
    EXPECT_FALSE(isInScene());
    EXPECT_TRUE(other->Host().Find<Renderer>()->Enabled());
    CloseTexts(1);
    WaitFor([&] { return !speaks(); });
    EXPECT_TRUE(isInScene());
  }
}

// Small children cannot read what the story says.
TEST_F(MapStoryTest, AMessageLeavesTheHandOfAStoryWhereItIs) {
  OpenMap(2);
  WaitFor([] { return Scenes::Find(kBase + "Hand") != nullptr; });
  MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
  RunFor(1);
  const auto buttons = Scenes::FindComponents<MivoUINormalButton>();
  const auto close = std::ranges::find(buttons, MivoUIButtonID::Popup_Close, &MivoUINormalButton::ButtonID);
  ASSERT_NE(close, buttons.end());
  Play::Tap((*close)->Host());
  WaitFor([] { return !MivoMainController::isPopupShowing(); });
  EXPECT_TRUE(Scenes::Find(kBase + "Hand"));
}

}  // namespace
}  // namespace Game

// Who is played, and what they have reached.
#include <SDL.h>

#include "engine/core/Enum.h"
#include "engine/core/Record.h"
#include "engine/device/Application.h"
#include "engine/ui/Label.h"
#include "game/map/GameCenter.h"
#include "game/map/ProfilePopup.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/map/MapTest.h"

namespace Game {
namespace {

class ProfileTest : public MapTest {};

TEST_F(ProfileTest, GivesTheCharacterAName) {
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
  for (const std::string blank : {"", "  ", "\u3000", "\u00A0\uFFA0"}) {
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
  for (const auto& [typed, kept] :
       {std::pair("Maximiliana B", "Maximiliana "),
        {"美美美abcdefgh", "美美美abcdef"},
        {"ゆうきゆうきゆ", "ゆうきゆうき"},
        {"Mia😀❤️ Ánh", "Mia Ánh"},
        {"Zoe🧚🏽‍♀️👨‍👩‍👧🏳️‍🌈🇩🇪3️⃣♥️", "Zoe3♥"},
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

// Korean keyboards keep the last sign open, since another letter may still join it, and Vietnamese ones the
// whole word. It is in the name when the child takes that with the tick, or with Return.
TEST_F(ProfileTest, TakesANameWhoseLastWordIsOpen) {
  OpenMap(12);
  for (const bool byTick : {true, false}) {
    MivoMainController::ShowPopup("popups/ShapingNamePopup");
    RunFor(1);
    Scenes::FindComponent<TextInput>()->SetText("");
    Frames(1);
    Input::SimulateUnfinished("Ánh");
    Frames(2);
    Picture("open-name");
    if (byTick) {
      TapButton("NameOk");
    } else {
      SDL_Event event{};
      event.type = SDL_KEYDOWN;
      event.key.keysym.sym = SDLK_RETURN;
      SDL_PushEvent(&event);
      Input::Poll();
    }
    RunFor(1);
    EXPECT_EQ(Record().GetRoleNameByRoleID(GameRoleID::Mivo), "Ánh") << byTick;
    EXPECT_FALSE(MivoMainController::isPopupShowing());
    Record().SetRecordRoleName(GameRoleID::Mivo, "Mivo");
  }
}

TEST_F(ProfileTest, ShowsANameAsItWasTyped) {
  OpenMap(12);
  const std::string name = "<b>Mia</b>";
  Record().SetRecordRoleName(GameRoleID::Mivo, name);
  for (const std::string popup : {"Prefab/ProfilePopup", "Popup/RankPopup"}) {
    MivoMainController::ShowPopup(popup);
    RunFor(2);
    Picture("marks-" + popup.substr(popup.find('/') + 1));
    const auto labels = Scenes::FindComponents<Label>();
    const auto found = std::ranges::find(labels, name, [](const auto& label) { return label->Text(); });
    ASSERT_NE(found, labels.end()) << popup;
    EXPECT_EQ((*found)->Lines().Glyphs().size(), name.size()) << popup;
    Play::PressKey(Key::Escape);
    RunFor(1);
  }
}

TEST_F(ProfileTest, SwitchesTheCharacterThroughTheProfile) {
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

// A phone is unfolded while it grows out of its button.
TEST_F(ProfileTest, ThePopupFindsItsPlaceOnAnotherScreen) {
  OpenMap(12);
  Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
  RunFor(1);
  TapButton("Head");
  RunFor(0.2);
  Screen::Simulate(2340, 1080);
  RunFor(1);
  const Vector2 middle = Play::PointOf(*Scenes::FindComponent<ProfilePopup>()->Host().FindNamed("Panel"));
  EXPECT_LT(glm::distance(middle, Vector2(1170, 540)), 2);
}

// Without a question. The popup hears the signal that it sends itself.
TEST_F(ProfileTest, SwitchesTheCharacterAtOnce) {
  OpenMap(12);
  MivoMainController::ShowPopup<ProfilePopup>("Prefab/ProfilePopup")->SwitchGender();
  RunFor(2);
  EXPECT_EQ(Global().CurGameRoleId(), GameRoleID::Vade);
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  ExpectButtonsBesideTheBorder();
}

// Each phone has services of its own. What has none offers no buttons that lead nowhere.
TEST_F(ProfileTest, TheProfileOffersWhatThePhoneHas) {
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

// Once: a look at the profile later on has nothing to celebrate.
TEST_F(ProfileTest, ShowsANewTrophy) {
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

// A child who cannot read gets from the trophies to what has to be done for the next one.
TEST_F(ProfileTest, TheTrophiesLeadToTheNextTask) {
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
TEST_F(ProfileTest, TheTrophiesLeadOnWithTheTasksThatWereDone) {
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
TEST_F(ProfileTest, AchievementsShowTheWayToTheNextStar) {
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
  EXPECT_EQ(card("Makeup")->Find<Label>()->Text(), "50");
  Play::Tap(card("Makeup"));
  RunFor(0.5);
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  Play::Tap(card("Clothes"));
  WaitForScene("Dressup");
}

}  // namespace
}  // namespace Game

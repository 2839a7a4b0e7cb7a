// Every popup. Whoever names a folder in PICTURES finds them all in it on three screens, each while it opens
// and at rest; SPEAK gives the language, BOY the boy:
//
//   cd build/play && PICTURES=/tmp/popups tests/test-game-map --gtest_filter='*PopupLooks*'
#include "characters/MivoRoleControl.h"
#include "engine/scene/Time.h"
#include "engine/ui/Groups.h"
#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestSignals.h"
#include "game/contest/GameRecordManage.h"
#include "game/map/GameCenter.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameVideoRecordModel.h"
#include "kernel/GameApplication.h"
#include "kernel/IGeneralDialogService.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "scenes-ui/GeneralDialogData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/support/EveryButton.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

const std::string kTabs = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";

struct Popup {
  std::string name;
  void (*open)();
  MivoSceneID scene = MivoSceneID::Map;
  std::string sceneName = "Map";
  bool goesBack = true;  // by the back key
};

template <int N>
void WinTrophies() {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  record->SetContestWinCount(N);
  record->SetShowCompleteTimes(N + 3);
  MivoMainController::ShowPopup("Popup/TrophyPopup");
}

void TapKey(const std::string& key) {
  for (const auto& button : Scenes::FindComponents<MivoUINormalButton>())
    if (button->ButtonKey() == key) return Play::Tap(button->Host());
  FAIL() << "no button " << key;
}

void ReachSome() {
  const auto counts = GameCenterData::Instance();
  for (int i = 0; i < 7; ++i) counts->SetFashionDesignerAchievements(std::to_string(i));
  for (int i = 0; i < 2; ++i) counts->AddGymCompleteTimes(), counts->SetCrewAchievements(std::to_string(i));
  for (int i = 0; i < 16; ++i) counts->SetMakeUpAchievements(std::to_string(i));
  MivoMainController::ShowPopup("AchievementPopup");
}

void StepUntil(const std::function<bool()>& isDone) {
  for (int i = 0; i < 60 * 60 && !isDone(); ++i) FrameLoop::Step();
  EXPECT_TRUE(isDone());
}

void Enter(MivoSceneID scene) {
  MivoMainController::EnterScene(scene);
  StepUntil([scene] {
    return MivoRoot::GetInstance<GameGlobalData>()->CurSceneID() == scene &&
           !MivoMainController::SceneSwitchControl();
  });
}

// Until the battle has taken its picture, which is then saved.
void SaveDance() {
  const auto battle = MivoRoot::GetInstance<ContestData>();
  const RoleGender gender =
      MivoRoot::GetInstance<GameGlobalData>()->CurRoleIsGirl() ? RoleGender::Female : RoleGender::Male;
  battle->m_SelectSkills = MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(gender, 3);
  const auto signal = MivoRoot::GetInstance<ContestStepControlSignal>();
  signal->Dispatch(ContestStep::PlayDance);
  StepUntil([&] { return battle->m_CurVideoImage != nullptr; });
  signal->Dispatch(ContestStep::SaveVideo);
}

void Dance() {
  Enter(MivoSceneID::Contest);
  SaveDance();
  StepUntil([] { return MivoRoot::GetInstance<ContestData>()->curDanceStep == ContestStep::ShowFinalScore; });
}

void ListVideos() {
  for (int i = 0; i < (std::getenv("PICTURES") ? 4 : 1); ++i) Dance();
  Enter(MivoSceneID::Map);
  MivoMainController::ShowPopup("Map_Video");
}

// As its button among the clothes does.
void OfferOutfit() {
  MivoMainController::ShowPopup("prefabs/ViewAchievementsPopup");
  const auto popup = Scenes::FindComponent<ViewAchievementsPopup>();
  const bool isGirl = MivoRoot::GetInstance<GameGlobalData>()->CurRoleIsGirl();
  MivoSprite::SetSprite(*popup->Host().FindNamed("Item")->Get<Image>(),
                        isGirl ? "role/icon/girl_top_009_001" : "role/icon/boy_top_009_001");
}

void Vote() {
  Dance();
  Enter(MivoSceneID::Map);
  const std::string record = MivoRoot::GetInstance<GameVideoRecordModel>()->GetMyNewVideo();
  Scenes::FindComponent<GameRecordManage>()->ShowVideo(record, "Mia", true);
}

// Two rounds were right.
void FailInTheStudio() {
  MivoRoot::GetInstance<GameDanceStudioData>()->m_CurStarCount = 2;
  MivoMainController::ShowPopup("prefabs/DanceStudioTryPopup");
}

void FailWithoutVideo() {
  Phone::SetReady("RewardedAds", false);
  for (int i = 0; i < 5; ++i) FrameLoop::Step();  // until the game knows
  FailInTheStudio();
}

void RankCountries() {
  TapKey("Rank");
  for (int i = 0; i < 240; ++i) FrameLoop::Step();
  TapKey("RankCountries");
}

// The opponents stand on the side of whoever is in front.
void OpenChallenge() {
  for (const std::string side : {"Anchor_MiddleRight", "Anchor_MiddleLeft"})
    if (const auto tab = Scenes::Find(kTabs + side + "/Trophy01")) return Play::Tap(tab);
}

void TellThatNothingIsSaved() {
  const auto data = std::make_shared<Orvane::GeneralDialogData>();
  data->title = "txt_prompt_title_oh_no";
  data->message = "txt_prompt_info_not_saved";
  data->buttons.push_back(std::make_shared<Orvane::BasicDialogButtonData>("txt_prompt_button_ok"));
  Orvane::GameApplication::Instance()->GeneralDialog()->Show(data, false, false, false);
}

void AskForThePhotos() {
  Phone::Refuse(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  // The second time the game asks by itself.
  for (int i = 0; i < 60; ++i) {
    FrameLoop::Step();
    if (i % 30 == 0)
      MivoMainController::Instance()->Run(MivoMainController::PluginManager()->RequestPermission(
          MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE,
          MivoLocalization::Get("txt_permission_rationale_save_to_gallery"), [](bool) {}));
  }
}

void PrintTo(const Popup& popup, std::ostream* out) {
  *out << popup.name;
}

const std::vector<Popup> kPopups = {
    {"achievements-none", [] { MivoMainController::ShowPopup("AchievementPopup"); }},
    {"achievements-some", ReachSome},
    {"achievements-offer", OfferOutfit},
    {"trophies-0", WinTrophies<0>},
    {"trophies-5", WinTrophies<5>},
    {"trophies-30", WinTrophies<30>},
    {"ranking", [] { TapKey("Rank"); }},
    {"ranking-countries", RankCountries},
    {"profile", [] { MivoMainController::ShowPopup("Prefab/ProfilePopup", IModalMaskType::Masked); }},
    {"switch", [] { MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked); }},
    // The profile that it belongs to takes the key.
    {"name", [] { MivoMainController::ShowPopup("popups/ShapingNamePopup"); }, MivoSceneID::Map, "Map",
     false},
    {"videos-none", [] { MivoMainController::ShowPopup("Map_Video"); }},
    {"videos-four", ListVideos},
    {"vote", Vote},
    {"save-dance", SaveDance, MivoSceneID::Contest, "Contest"},
    // It wants an answer.
    {"age", [] { MivoMainController::ShowPopup("GameAgeGatePopup"); }, MivoSceneID::Map, "Map", false},
    {"rate", [] { MivoMainController::ShowPopup("GamePopups/RateUsModal", IModalMaskType::Masked); }},
    {"rate-after-battle", [] { MivoMainController::ShowPopup("Panel_RateUSPop"); }},
    {"settings", [] { MivoRoot::GetInstance<RequestOpenSettingsSignal>()->Dispatch(); }},
    {"pause", [] { MivoMainController::ShowPopup("Popup/PausePopup"); }, MivoSceneID::Contest, "Contest"},
    {"text", [] { MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked); }},
    {"error", TellThatNothingIsSaved},
    {"alert", AskForThePhotos},
    {"studio-again", FailInTheStudio, MivoSceneID::DanceStudio, "DanceStudio"},
    {"studio-no-video", FailWithoutVideo, MivoSceneID::DanceStudio, "DanceStudio"},
    {"no-internet", [] { Orvane::SocialNotConnectedCanvas::Show("SocialNotConnectedCanvas"); }},
    {"challenge", OpenChallenge},
};

class PopupLooksTest : public ProgramTest, public testing::WithParamInterface<Popup> {
 protected:
  static void Show(const std::string& when) { Picture(GetParam().name + "-" + when); }
  // What a list shows in its window may go on beyond it.
  static bool IsInList(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent().Get())
      if (above->Get<ClipArea>()) return true;
    return false;
  }
  static void ExpectButtonsInside(const Rect& screen) {
    for (const auto& button : Scenes::FindComponents<MivoUINormalButton>()) {
      // The scenes' own have tests of their own.
      if (button->Host().Path().starts_with("SceneManager/")) continue;
      if (IsInList(button->Host())) continue;
      const Vector2 middle = Play::PointOf(button->Host()), finger(36);
      EXPECT_TRUE(screen.Contains(middle - finger) && screen.Contains(middle + finger))
          << button->Host().Path();
      ExpectWhole(*button);
    }
  }
  // Nothing else lies over a part of it: a child's finger is not exact.
  static void ExpectWhole(const MivoUINormalButton& button) {
    const Vector2 middle = Play::PointOf(button.Host());
    if (ButtonAt(middle) != &button) return;  // asleep, or below another popup
    const Vector2 reach = 0.27f * UiRect::Of(button.Host())->Size();
    for (const Vector2& side : {Vector2(-1), Vector2(1), Vector2(-1, 1), Vector2(1, -1)})
      EXPECT_EQ(ButtonAt(middle + side * reach), &button)
          << button.Host().Path() << " at " << side.x << ", " << side.y;
  }
  void ExpectClosedByBackKey(Vector2 middle) {
    const Ref<SceneObject> top = Pointers::Hit(middle);
    ASSERT_TRUE(top);
    Play::PressKey(Key::Escape);
    RunFor(1.5);
    EXPECT_FALSE(top && top->ActiveInHierarchy()) << top->Path();
    WaitFor([] { return MivoMainController::Instance()->TouchEnable(); }, 20);
  }
  static const MivoUINormalButton* ButtonAt(Vector2 point) {
    const auto hit = Pointers::Hit(point);
    return hit ? hit->FindAbove<MivoUINormalButton>().Get() : nullptr;
  }
};

TEST_P(PopupLooksTest, FitsTheScreen) {
  for (const int width : {1024, 1366, 1664}) {
    if (width > 1024 && !std::getenv("PICTURES")) break;  // what fits the narrowest fits all
    SCOPED_TRACE(width);
    Screen::Simulate(width, 768);
    Open("CoverPage");
    if (std::getenv("BOY")) {
      const std::string girl = Global().GetRoleConfigID(GameRoleID::Mivo);
      MivoRoot::GetInstance<MivoRoleControl>()->DestoryMainRole(girl, girl);
      Global().SetCurGameRoleId(GameRoleID::Vade);
    }
    Record().SetMissionID(12);
    Record().SetShowCompleteTimes(8);
    Record().SetGirlFans(1499);
    Record().SetBoyFans(1246);
    Record().SetLastContesGirltWin(true);
    MivoMainController::EnterScene(GetParam().scene);
    WaitForScene(GetParam().sceneName);
    RunFor(1);
    GetParam().open();
    RunFor(0.5);
    Show(std::to_string(width) + "-opens");
    RunFor(2);
    Show(std::to_string(width));
    ExpectButtonsInside({0, 0, static_cast<float>(width), 768});
    EXPECT_THAT(EveryButton::DeadParts(), testing::IsEmpty());
    EXPECT_THAT(EveryButton::LostItems(), testing::IsEmpty());
    // On a phone, however it is turned.
    for (const float left : {100.0f, 0.0f}) {
      Screen::Simulate(1664, 768, Rect{left, 0, 1564, 768});
      RunFor(0.2);
      EXPECT_THAT(EveryButton::HiddenByNotch(), testing::IsEmpty()) << left;
    }
    EXPECT_THAT(EveryButton::SmallParts(), testing::IsEmpty());
    Screen::Simulate(width, 768);
    // On wide screens the card of a challenge is not in the middle.
    if (GetParam().goesBack && width == 1024) ExpectClosedByBackKey({512, 384});
    Time::SetScale(1);  // some pause the game
  }
}

INSTANTIATE_TEST_SUITE_P(Map, PopupLooksTest, testing::ValuesIn(kPopups), [](const auto& info) {
  std::string name = info.param.name;
  std::ranges::replace(name, '-', '_');
  return name;
});

}  // namespace
}  // namespace Game

// Small children tap on until they see that it has helped, and mean one tap: what comes up under the finger
// gets none of the others. BattleTest has the same for the choice of dances.
#include "game/contest/GameRecordManage.h"
#include "game/map/MapVideoControl.h"
#include "kernel/GameApplication.h"
#include "kernel/IGeneralDialogService.h"
#include "scenes-ui/GeneralDialogData.h"
#include "tests/game/map/MapTest.h"
#include "tests/game/map/Videos.h"

namespace Game {
namespace {

class HastyFingerTest : public MapTest {
 protected:
  // A phone, where fingers reach far.
  HastyFingerTest() { Screen::Simulate(2400, 1080, {}, 420); }
};

TEST_F(HastyFingerTest, ThrowsOneVideoAway) {
  OpenMap(12);
  RecordVideos(3, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  RunFor(1.5);
  const Vector2 bin = Play::PointOf(*Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Delete"));
  TapOnAndOn(bin, 12);
  for (int i = 0; i < 7; ++i) Play::Tap(bin), RunFor(0.6);  // a slow finger
  EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), 2u);
}

// A finger that only stops the list may come down on a bin.
TEST_F(HastyFingerTest, StopsTheVideosWithoutThrowingOneAway) {
  OpenMap(12);
  RecordVideos(12, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  RunFor(1.5);
  const auto count = [] { return MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(); };
  const auto tapBin = [] {
    for (const auto& item : Scenes::FindComponents<MapVideoItem>()) {
      const Vector2 bin = Play::PointOf(*item->Host().Child("Delete"));
      if (const auto hit = Pointers::Hit(bin); hit && hit->IsBelow(item->Host())) return Play::Tap(bin);
    }
  };
  const Vector2 middle(1200, 600);
  Play::Press(middle);
  for (int i = 1; i < 6; ++i) Play::Move(middle - Vector2(static_cast<float>(60 * i), 0));
  Play::Release(middle - Vector2(360, 0));
  RunFor(0.3);
  tapBin();
  EXPECT_EQ(count(), 12u);
  RunFor(0.2);
  tapBin();
  EXPECT_EQ(count(), 11u) << "the list stands still now";
}

// The list comes in from the side, and its bins pass below whoever aims at a picture. A slow finger lifts
// when it stands.
TEST_F(HastyFingerTest, ThrowsNoVideoAwayWhileTheListComes) {
  OpenMap(12);
  RecordVideos(3, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  for (const int left : {3, 2}) {
    RunFor(0.6);
    const Vector2 bin =
        Play::PointOf(*Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Delete"));
    Play::Press(bin);
    RunFor(0.4);
    Play::Release(bin);
    EXPECT_EQ(MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(), left);
  }
}

// The list is back below a finger that taps on what is shown, or that has just asked for the end.
TEST_F(HastyFingerTest, ThrowsNoVideoAwayAsAReplayEnds) {
  OpenMap(12);
  RecordVideos(3, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  RunFor(1.5);
  const auto count = [] { return MivoRoot::GetInstance<GameVideoRecordModel>()->MyRecordVideoList().size(); };
  const Vector2 bin = Play::PointOf(*Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Delete"));
  for (const bool isLeft : {false, true}) {
    TapButton("PlayVideo");
    RunFor(3);
    if (isLeft) TapButton("VideoReturn");
    const auto replay = Scenes::FindComponent<GameRecordManage>();
    while (replay->IsVideoing()) TapOnAndOn(bin, 1);
    TapOnAndOn(bin, isLeft ? 2 : 7);
    EXPECT_EQ(count(), 3u);
    RunFor(1);
  }
  Play::Tap(bin);
  EXPECT_EQ(count(), 2u) << "now it is meant";
}

// Whoever taps about all over the screen has not seen yet that the list is back.
TEST_F(HastyFingerTest, BeginsNoOtherVideoAsAReplayEnds) {
  OpenMap(12);
  RecordVideos(3, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  RunFor(1.5);
  const auto films = Scenes::FindComponents<MapVideoItem>();
  TapButton("PlayVideo");
  const auto replay = Scenes::FindComponent<GameRecordManage>();
  for (std::size_t i = 0; replay->IsVideoing(); ++i) Play::Tap(films[i % 2]->Host()), RunFor(0.25);
  Play::Tap(films[2]->Host());
  EXPECT_FALSE(replay->IsVideoing());
  RunFor(1);
  Play::Tap(films[2]->Host());
  EXPECT_TRUE(replay->IsVideoing()) << "now it is meant";
}

// A second tap on it is meant to close it again.
TEST_F(HastyFingerTest, LeavesAChallengeOpen) {
  OpenMap(12);
  RunFor(1);
  TapOnAndOn(Play::PointOf(*Find(kBase + "Anchor_MiddleRight/Trophy01")));
  RunFor(1);
  const auto challenge = Scenes::FindComponent<ChallengesPopupUI>();
  EXPECT_TRUE(challenge && challenge->IsOpen());
}

struct HastyTap {
  std::string name;
  std::string button;
  std::vector<std::string> before = {};  // buttons that lead there
  void (*prepare)() = [] {};             // before all taps
};
void PrintTo(const HastyTap& tap, std::ostream* out) {
  *out << tap.name;
}

class HastyTapTest : public HastyFingerTest, public testing::WithParamInterface<HastyTap> {};

TEST_P(HastyTapTest, IsFeltOnce) {
  OpenMap(12);
  Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
  RunFor(1);
  GetParam().prepare();
  for (const std::string& way : GetParam().before) {
    RunFor(1);
    Play::Tap(Find(way));
  }
  RunFor(3);
  const Ref<SceneObject> button = Find(GetParam().button);
  ASSERT_TRUE(button);
  const std::string path = button->Path();
  std::vector<std::string> felt;
  MivoRoot::GetInstance<MivoUIButtonClickSignal>()->AddListener(MivoUIButtonClickSignal::Listener(
      [&](const Ref<MivoUINormalButton>& other) { felt.push_back(other->Host().Path()); }));
  // Their fingers land low.
  TapOnAndOn(Play::PointOf(*button) - Vector2(0, 0.25f * UiRect::Of(*button)->Height()));
  RunFor(1);
  EXPECT_THAT(felt, testing::ElementsAre(path));
  EXPECT_TRUE(Scenes::FindComponent<GameMapUI>()->CheckBaseIsShow()) << "a character behind it felt a tap";
}

void PlayTheBoy() {
  Scenes::FindComponent<GameMapSceneManager>()->SwitchCharacter();
}
void ShowAchievements() {
  MivoMainController::ShowPopup("AchievementPopup");
}
void ShowMessage() {
  const auto message = std::make_shared<Orvane::GeneralDialogData>();
  message->title = "txt_prompt_title_oh_no";
  message->message = "txt_prompt_info_not_saved";
  message->buttons.push_back(std::make_shared<Orvane::BasicDialogButtonData>("txt_prompt_button_ok"));
  Orvane::GameApplication::Instance()->GeneralDialog()->Show(message, false, false, false);
}

const std::string kProfile = "Anchor_TopRight/Profile", kOpponent = "Anchor_MiddleRight/Trophy01";

const std::vector<HastyTap> kTaps = {
    {"TheEndOfACloseLook", "Top/CloseRole", {"Base/Role"}},
    {"TheEndOfTheRanking", "RankPopup/Parent/Panel/Close", {"Buttons/Rank"}},
    {"TheEndOfAMessage", "GenericDialog(Clone)/Panel/Content/Buttons/TextButton(Clone)", {}, ShowMessage},
    {"TheEndOfAChallenge", "ChallengesPopup/ScaleParent/Close", {"Anchor_MiddleLeft/Trophy01"}, PlayTheBoy},
    {"AnotherCharacter", "ProfilePopup(Clone)/Panel/Switch", {kProfile}},
    {"AWebPage", "Services/Leaderboard", {kProfile}},
    // These bring the card with the next task, whose way on leads away.
    {"AnAchievement", "Panel/Moves/Face", {}, ShowAchievements},
    {"TheEndOfTheCard", "TextDialog(Clone)/Panel/Close", {"Panel/Moves/Face"}, ShowAchievements},
    {"TheEndOfTheCardBesideAChallenge",
     "TextDialog(Clone)/Panel/Close",
     {kOpponent, "ChallengesPopup/ScaleParent/Battle"}},
};

INSTANTIATE_TEST_SUITE_P(Map, HastyTapTest, testing::ValuesIn(kTaps),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Game

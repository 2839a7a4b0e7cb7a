// The map, and the way from it to all else.
#include "tests/game/map/MapTest.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "engine/view/Renderer.h"
#include "game/common/CommonWidgets.h"
#include "game/contest/GameRecordManage.h"
#include "game/contest/TrophyPopupControl.h"
#include "game/map/MapVideoControl.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "tests/game/map/Videos.h"

namespace Game {
namespace {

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

TEST_F(MapTest, NoPopupOutlivesItsScene) {
  OpenMap(12);
  MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  RunFor(0.6);
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_FALSE(MivoMainController::isPopupShowing());
}

// Whoever is in front would look out from behind a popup, and must not be missing when it has gone.
TEST_F(MapTest, TheCharacterIsBackWithTheMap) {
  OpenMap(12);
  Scenes::FindComponent<GameMapUI>()->SetHeadActive(true);
  RunFor(1);
  TapButton("MapSwitchRole");
  RunFor(1);
  const auto isSeen = [] { return Map()->CurEntity()->Host().Find<Renderer>()->Enabled(); };
  EXPECT_FALSE(isSeen());
  Play::PressKey(Key::Escape);
  RunFor(0.1);
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  EXPECT_TRUE(isSeen()) << "the veil clears over a map without its character";
  WaitFor([] { return !MivoMainController::isPopupShowing(); });
  EXPECT_TRUE(isSeen());
}

// A message may come while the map already leaves, as when the disk is full.
TEST_F(MapTest, TheCharacterIsSeenInTheNextSceneWhateverCameBefore) {
  OpenMap(12);
  MivoMainController::EnterScene(MivoSceneID::DressUp);
  RunFor(0.3);
  MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  WaitForScene("Dressup");
  EXPECT_TRUE(MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Host().Find<Renderer>()->Enabled());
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

// Small fingers aim at the picture, not at the sign in its corner. The list moves under them all the same.
TEST_F(MapTest, APictureBeginsItsVideo) {
  OpenMap(12);
  RecordVideos(5, Texture(62, 37, TextureFormat::Rgb24));
  TapButton("Video");
  RunFor(1.5);
  Picture("videos");
  const auto replay = Scenes::FindComponent<GameRecordManage>();
  const Ref<SceneObject> picture = Scenes::FindComponents<MapVideoItem>().front()->Host().Child("Picture");
  const Vector2 place = Play::PointOf(*picture);
  Play::Drag(place, place - Vector2(100, 0));
  EXPECT_LT(Play::PointOf(*picture).x, place.x - 50);
  EXPECT_FALSE(replay->IsVideoing());
  Play::Tap(picture);
  RunFor(0.5);
  EXPECT_TRUE(replay->IsVideoing());
  // The back key ends it, then closes the list.
  for (const bool isListed : {true, false}) {
    Play::PressKey(Key::Escape);
    RunFor(1);
    EXPECT_EQ(MivoMainController::isPopupShowing(), isListed);
  }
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

TEST_F(MapTest, WhoIsTappedShowsAWholePose) {
  OpenMap(12);
  for (const auto& role : {Map()->OtherEntity(), Map()->CurEntity()}) {
    ExpectWholePose(role, [&] {
      const auto body = role->Body()->GetBone(MivoRoleBoneID::Body);
      Play::Tap(Vector2(Camera::Main()->WorldToScreen(body->Position())));
    });
  }
}

// Whoever is busy ends that first. By then the player may be back at the map.
TEST_F(MapTest, NobodyPosesForWhoeverHasLeft) {
  OpenMap(12);
  const auto& animation = Map()->CurEntity()->Animation();
  const auto standing =
      std::dynamic_pointer_cast<GameMapAnimationData>(animation->SceneAnimData())->StandbyData();
  WaitFor([&] { return animation->CurrAnimData() != standing; }, 12);
  const auto pose = animation->CurrAnimData();
  TapButton("Role");
  RunFor(1);
  Play::PressKey(Key::Escape);
  ASSERT_EQ(animation->CurrAnimData(), pose);
  WaitFor([&] { return animation->CurrAnimData() != pose; }, 5);
  EXPECT_EQ(animation->CurrAnimData(), standing);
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
    const auto& picture = base->Child("Switch")->Child("Picture")->Get<Image>()->Sprite()->AssetPath();
    EXPECT_EQ(picture.find("boyhead") != std::string::npos, isGirl) << "it shows who would come";
    Map()->SwitchCharacter();
  }
}

}  // namespace
}  // namespace Game

#include <algorithm>
#include <fstream>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleEntity.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/DeviceCamera.h"
#include "game/activities/photo/GamePhotoBgImageView.h"
#include "game/activities/photo/GamePhotoRealBgImageView.h"
#include "game/activities/photo/GamePhotoSceneManage.h"
#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/MivoGcGpgsService.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kPhoto = "Tamsel_Glamora_PhotoStudio_Tamsel.png";

class PhotoTest : public ActivityTest {
 protected:
  static GamePhotoStudioData& Data() { return GamePhotoStudioData::Instance(); }
  static GamePhotoSceneManage& Studio() { return *Scenes::FindComponent<GamePhotoSceneManage>(); }
  static Transform& Player() { return MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Host().Transform(); }
  static Transform& Friend() { return Studio().OtherRole()->Host().Transform(); }
  static Transform& View() { return Camera::Main()->Host().Transform(); }
  // Active or not.
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static Ref<SceneObject> PopupPart(std::string_view name) {
    return Scenes::FindComponent<PhotoStudioPhotoPrefabView>()->Host().FindNamed(name);
  }
  // That is shown; none once all were used.
  static std::string Tip() {
    std::string shown;
    for (const char* tip : {"bgTip", "oneFingerDragTip", "TwoFingerDragTip", "pinchTip"})
      if (Part(tip)->Active()) shown += tip;
    return shown;
  }
  std::vector<std::string> Photos() const { return Files::List(Folder() / "Pictures"); }

  void Enter(GameRoleID role = GameRoleID::Mivo) {
    ActivityTest::Enter(MivoSceneID::Photo, "Photo", role, kAfterTutorial);
    RunFor(1);
  }
  void TakePhoto() {
    Play::Tap(Part("ScreenShot"));
    RunFor(1);
  }
  void ClosePhoto() {
    Play::Tap(PopupPart("Close"));
    WaitFor([] { return !Scenes::FindComponent<PhotoStudioPhotoPrefabView>(); });
  }
  // Real ones do not keep quite the same distance.
  void DragTwoFingers(float way, Vector2 middle = {650, 300}, float spread = 0) {
    const auto touch = [&](Vector2 place, float half, TouchPhase phase) {
      Input::Simulate({{0, place - Vector2(half, 0), phase}, {1, place + Vector2(half, 0), phase}});
      Frames(1);
    };
    touch(middle, 50, TouchPhase::Began);
    touch(middle + Vector2(way, 0), 50 + spread, TouchPhase::Moved);
    touch(middle + Vector2(way, 0), 50 + spread, TouchPhase::Ended);
  }
  // On the sky, where nobody stands.
  static void DragPlace(float way) { Play::Drag({680 - way / 2, 700}, {680 + way / 2, 700}); }

  // In view, and to its left and right.
  static std::vector<int> Places() {
    auto panels = Scenes::FindComponents<GamePhotoBgImageView>();
    std::ranges::sort(panels, {}, [](const auto& panel) { return panel->Seat(); });
    std::vector<int> places;
    for (const auto& panel : panels) places.push_back(panel->SelfBgIndex());
    return places;
  }
  static std::vector<int> Around(int middle) {
    const int count = static_cast<int>(Data().listPhotoImageData.size());
    return {(middle + count - 1) % count, middle, (middle + 1) % count};
  }
};

// Whether the photo shows the place at this fraction of it, and not something before it. It may be a part of
// what the camera sees.
bool ShowsPlace(const Texture& photo, Vector2 point) {
  for (const auto& panel : Scenes::FindComponents<GamePhotoBgImageView>()) {
    if (panel->Seat() != 0) continue;
    const auto image = panel->Host().Get<TextureImage>();
    const Rect &part = image->Part(), &seenPart = GamePhotoStudioData::Instance().photoPart;
    const Vector2 there = seenPart.Low() + point * Vector2(seenPart.width, seenPart.height);
    const Colour place =
        image->Texture()->Sample(part.x + there.x * part.width, part.y + there.y * part.height);
    const Colour seen = photo.Sample(point.x, point.y);
    return std::abs(place.r - seen.r) + std::abs(place.g - seen.g) + std::abs(place.b - seen.b) < 0.1f;
  }
  return false;
}

class PhotoTaskTest : public Both<PhotoTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, PhotoTaskTest, kBoth);

TEST_P(PhotoTaskTest, TheFirstPhotoIsSavedAndCompletesTheTask) {
  UseUsualScreen();
  const std::string who(EnumName(GetParam()));
  ActivityTest::Enter(MivoSceneID::CoverPage, "CoverPage", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->m_taskDatas.front()->m_sceneID = MivoSceneID::Photo;
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  RunFor(2);
  Play::Tap(FindByKey<MivoUINormalButton>("Photo")->Host());
  WaitForScene("Photo");
  RunFor(1);
  Picture(who + "-start");

  TakePhoto();
  Picture(who + "-photo");
  EXPECT_EQ(Phone::Toast(), "Your photo is saved!");
  EXPECT_TRUE(PopupPart("Saved")->Active());
  ASSERT_THAT(Photos(), testing::ElementsAre(kPhoto));
  Texture photo;
  ASSERT_TRUE(photo.Decode(*Files::Read(Folder() / "Pictures" / kPhoto)));
  EXPECT_EQ(photo.Whole(), Rect(0, 0, 1366, 768));
  EXPECT_TRUE(ShowsPlace(photo, {0.7f, 0.05f}));
  EXPECT_TRUE(ShowsPlace(photo, {0.58f, 0.97f}));
  EXPECT_FALSE(ShowsPlace(photo, {0.47f, 0.45f}) && ShowsPlace(photo, {0.5f, 0.6f}))
      << "nobody is in the photo";

  EXPECT_FALSE(challenge->CheckTaskComplete(MivoSceneID::Photo));
  WaitFor(IsGuided, 6);
  Picture(who + "-photo-tick");
  ClosePhoto();
  RunFor(3);
  Picture(who + "-task");
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::Photo));
  EXPECT_TRUE(Part("NextButton")->Active());
  EXPECT_TRUE(Part("Progress")->FindNamed("Photo")->Active());
  EXPECT_EQ(Tip(), "") << "it points away from the battle";
  EXPECT_FALSE(Part("ScreenShot")->Active()) << "it calls louder than the way on";
  EXPECT_TRUE(Part("Quiet ScreenShot")->Active());
  WaitFor(IsGuided, 10);
  Picture(who + "-way-on");
  Play::Tap(Part("BackButton"));
  WaitForScene("Map");
}

TEST_F(PhotoTest, APauseAfterThePhotoKeepsTheTask) {
  Open("CoverPage");
  AskFor(MivoSceneID::Photo);
  Enter();
  TakePhoto();
  ClosePhoto();
  const auto isDone = [] {
    return GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete(MivoSceneID::Photo);
  };
  ExpectKeptByPause(isDone);
}

// What cannot be saved is not said to be, and no older photo is taken for it.
TEST_F(PhotoTest, SaysWhenAPhotoCannotBeSaved) {
  Enter();
  TakePhoto();
  ClosePhoto();
  ASSERT_EQ(Photos().size(), 1u);
  const std::string failure = "The photo could not be saved.\n";

  std::ofstream(Folder() / "full");
  Files::SetCacheFolder(Folder() / "full/cache");
  TakePhoto();
  EXPECT_EQ(Phone::Toast(), failure);
  EXPECT_FALSE(PopupPart("Saved")->Active());
  ClosePhoto();
  Files::SetCacheFolder(Folder() / "cache");

  Phone::Refuse(MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE);
  RunFor(3);
  TakePhoto();
  EXPECT_EQ(Phone::Toast(), failure);
  EXPECT_EQ(Photos().size(), 1u);
}

TEST_F(PhotoTest, APictureWithoutPixelsReplacesNoneThatShouldStay) {
  Texture picture(2, 2);
  EXPECT_TRUE(Data().SaveTextureToPersistentDataPath(picture, "a"));
  EXPECT_TRUE(Data().SaveTextureToTemporaryCachePath(picture, "a"));
  picture.Free();
  EXPECT_FALSE(Data().SaveTextureToPersistentDataPath(picture, "a"));
  EXPECT_FALSE(Data().SaveTextureToTemporaryCachePath(picture, "a"));
  EXPECT_TRUE(Texture().Decode(*Files::Read(Data().GetTexturePersistentDataPath("a"))));
  EXPECT_FALSE(Files::Exists(Data().GetTextureTemporaryCachePath("a")));
}

TEST_F(PhotoTest, ANotchHidesNoButton) {
  const Rect safeArea(0, 0, 2208, 1080);
  Screen::Simulate(2340, 1080, safeArea);
  Enter();
  TakePhoto();
  Picture("photo-notch");
  for (const char* name : {"Close", "Save", "Share"}) {
    const SceneObject& button = *PopupPart(name);
    const float half = UiRect::Of(button)->Width() / 2 * 1080 / 768;
    EXPECT_LE(Play::PointOf(button).x + half, safeArea.High().x) << name;
  }
}

TEST_F(PhotoTest, APhotoLeavesItsButtonsFreeInANarrowedWindow) {
  Screen::Simulate(1800, 768);
  Enter();
  TakePhoto();
  Screen::Resize(1024, 768);
  RunFor(0.1);
  Picture("photo-narrowed");
  const auto edge = [](const SceneObject& object, float side) {
    const Rect area = UiRect::Of(object)->Area();
    const Vector3 point = object.Transform().ToWorld({area.Centre().x + side * area.width / 2, 0, 0});
    return MivoMainController::UICamera()->WorldToScreen(point).x;
  };
  EXPECT_GT(edge(*PopupPart("Frame"), -1), 0);
  for (const char* name : {"Close", "Save", "Share"})
    EXPECT_LT(edge(*PopupPart("Frame"), 1), edge(*PopupPart(name), -1)) << name;
}

// Saved once more, a photo does not complete the task, and the player sees that it is still open.
TEST_F(PhotoTest, APhotoCanBeSavedAgainAndPassedOn) {
  Open("CoverPage");
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->m_taskDatas.front()->m_sceneID = MivoSceneID::Photo;
  Enter();
  MivoGcGpgsService::Instance()->SetAgeGateAge(12);
  TakePhoto();
  EXPECT_FALSE(PopupPart("Share")->Active());
  Play::Tap(PopupPart("Save"));
  WaitFor([] { return !Scenes::FindComponent<PhotoStudioPhotoPrefabView>(); });
  EXPECT_EQ(Photos().size(), 2u);
  RunFor(2);
  EXPECT_TRUE(Scenes::FindComponent<ChallengePanel>()->Show());
  EXPECT_FALSE(challenge->CheckTaskComplete(MivoSceneID::Photo));
  EXPECT_TRUE(Part("Hand")->Active());
  EXPECT_EQ(Tip(), "");
  Picture("still-open");

  MivoGcGpgsService::Instance()->SetAgeGateAge(13);
  TakePhoto();
  Play::Tap(PopupPart("Share"));
  RunFor(0.5);
  Picture("share");
  EXPECT_EQ(Phone::Shown(), "Share");
  Phone::Press("Open");
  EXPECT_THAT(phone.Opened(), testing::ElementsAre((Files::CacheFolder() / kPhoto).string()));
}

TEST_F(PhotoTest, ComesCloserUnlessThePlayerHasPlacedSomebody) {
  UseUsualScreen();
  const Rect all(0, 0, 1, 1);
  Enter();
  TakePhoto();
  EXPECT_LT(Data().photoPart.height, 0.95f);
  ClosePhoto();
  Play::Drag({640, 350}, {840, 350});
  TakePhoto();
  EXPECT_EQ(Data().photoPart, all);
  ClosePhoto();
  Play::Tap(Part("Friend"));
  RunFor(1);
  TakePhoto();
  EXPECT_NE(Data().photoPart, all);
}

// ---- Fingers

TEST_F(PhotoTest, FingersMoveTurnAndZoom) {
  UseUsualScreen();
  Enter();
  TakePhoto();
  ClosePhoto();
  const Vector3 place = Player().Position(), view = View().Position();
  EXPECT_EQ(Tip(), "bgTip");
  // Before any other finger: nobody has been taken yet.
  DragTwoFingers(-100);
  EXPECT_NEAR(Player().Angles().y, 50, 0.1f);
  DragTwoFingers(-600, Play::PointOf(*Part("ScreenShot")));
  EXPECT_NEAR(Player().Angles().y, 50, 0.1f) << "they began on a button";

  Play::Drag({640, 350}, {840, 350});
  EXPECT_LT(Player().Position().x, place.x - 0.2f) << "the camera looks from the front";
  EXPECT_EQ(Places(), Around(1));
  EXPECT_EQ(Tip(), "bgTip");

  Play::Pinch({300, 300}, 100, 600, 60);
  EXPECT_LT(View().Position().z, view.z - 0.3f);
  Time::Simulate(2 * kFrame);
  Play::Pinch({300, 300}, 600, 100, 30);
  EXPECT_NEAR(View().Position().z, view.z, 0.05f) << "half the frames go another way";
  Time::Simulate(kFrame);
  EXPECT_EQ(Tip(), "bgTip");
  for (int i = 0; i < 8; ++i) Play::Pinch({300, 300}, 100, 600, 60);
  EXPECT_EQ(View().Position().z, 2);

  DragPlace(600);
  RunFor(2);
  EXPECT_EQ(Places(), Around(0));
  EXPECT_EQ(Tip(), "");
  // Used once, none of them comes back.
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  Enter();
  EXPECT_EQ(Tip(), "");
}

// On the narrowest screen the friend stands right beside them.
TEST_F(PhotoTest, TipsCoverNobody) {
  Screen::Simulate(1024, 768);
  Enter();
  TakePhoto();
  ClosePhoto();
  Play::Tap(Part("Friend"));
  RunFor(2);
  Picture("tip");
  ASSERT_EQ(Tip(), "bgTip");
  const Ref<SceneObject> tip = Part("bgTip");
  const auto onScreen = [&](Vector2 corner) {
    return Vector2(MivoMainController::UICamera()->WorldToScreen(tip->Transform().ToWorld({corner, 0})));
  };
  const Rect area = UiRect::Of(*tip)->Area();
  const Vector2 low = onScreen(area.Low()), size = onScreen(area.High()) - low;
  for (int i = 0; i < 40; ++i) {
    RunFor(0.2);
    for (const char* part : {"Head", "Spine", "L Forearm", "R Forearm", "L Calf", "R Calf"}) {
      const auto bone = Studio().OtherRole()->Host().FindNamed(std::string("Bip001 ") + part);
      const Vector2 seen(Camera::Main()->WorldToScreen(bone->Transform().Position()));
      EXPECT_FALSE((Rect{low.x, low.y, size.x, size.y}.Contains(seen))) << part << " " << i;
    }
  }
}

// The one that shows the way on, while two pose beside it.
TEST_F(PhotoTest, TheHandLeavesFacesFree) {
  Screen::Simulate(1200, 540, Rect{50, 0, 1150, 540});
  Enter();
  for (const char* tip : {"bgTip", "oneFingerDragTip", "TwoFingerDragTip", "pinchTip"})
    Record().SetFinishedPhotoGestureTips(tip);
  TakePhoto();
  ClosePhoto();
  Play::Tap(Part("Friend"));
  RunFor(6);
  const auto hand = Scenes::FindComponent<KvGuideManager>()->HandClick();
  ASSERT_TRUE(hand->Active());
  for (int i = 0; i < 100; ++i) {
    RunFor(0.3);
    const Vector3 knuckles = hand->Transform().ToWorld({30, -60, 0});
    const Vector2 there(MivoMainController::UICamera()->WorldToScreen(knuckles));
    for (const auto& role : Scenes::FindComponents<MivoRoleEntity>()) {
      const auto head = role->Body()->GetBone(MivoRoleBoneID::Head);
      const Vector2 face(Camera::Main()->WorldToScreen(head->ToWorld({0, 0.13f, 0})));
      EXPECT_GT(glm::distance(there, face), 70) << role->Host().Name() << " " << i;
    }
  }
}

// Not even who is pulled down by the hair, or up by the shoes.
TEST_F(PhotoTest, NobodyStaysOutOfSight) {
  UseUsualScreen();
  Enter();
  const auto at = [](float height) {
    return Vector2(Camera::Main()->WorldToScreen(Player().Position() + Vector3(0, height, 0)));
  };
  Play::Drag(at(1.2f), {640, 0});
  RunFor(0.5);
  Picture("pulled-down");
  EXPECT_GT(at(0.8f).y, 0) << "her face is gone";
  Play::Drag(at(1), {0, at(1).y});
  RunFor(0.5);
  const Vector3 place = Player().Position();
  for (int i = 0; i < 4; ++i) Play::Pinch({700, 600}, 100, 600, 60);
  Picture("pulled-down-and-near");
  EXPECT_GT(at(0.8f).y, 0) << "the camera has lost her";
  EXPECT_GT(at(0.8f).x, 40) << "the camera has lost her";
  for (int i = 0; i < 4; ++i) Play::Pinch({700, 600}, 600, 100, 60);
  EXPECT_LT(glm::distance(Player().Position(), place), 0.001f) << "the picture was arranged otherwise";
  Play::Drag(at(1), {640, 600});
  Play::Drag(at(0.05f), {640, 767});
  RunFor(0.5);
  Picture("pulled-up");
  EXPECT_LT(at(0.5f).y, 768) << "her legs are gone";
}

// A second finger may land while the first one still holds her by the shoes.
TEST_F(PhotoTest, NobodyJumpsBackIntoViewWhenTheCameraComesNearer) {
  UseUsualScreen();
  Enter();
  const auto middle = [] {
    return Vector2(Camera::Main()->WorldToScreen(Player().Position() + Vector3(0, 0.5f, 0)));
  };
  Vector2 hand(Camera::Main()->WorldToScreen(Player().Position() + Vector3(0, 0.05f, 0)));
  Play::Press(hand);
  while (hand.y < 740) Play::Move(hand += Vector2(0, 20));
  ASSERT_GT(middle().y, 768);
  Play::Press({800, 300}, 1);
  for (int i = 0; i < 40; ++i) {
    const Vector2 before = middle();
    Play::Move({800 + 10 * i, 300}, 1);
    EXPECT_LT(glm::distance(middle(), before), 40) << i;
  }
  EXPECT_LT(middle().y, 768);
}

// A message may open below the finger that drags.
TEST_F(PhotoTest, APopupLeavesNothingHalfWay) {
  UseUsualScreen();
  Enter();
  TakePhoto();
  ClosePhoto();
  const auto drag = [&](Vector2 from, Vector2 to) {
    Play::Press(from);
    for (int i = 1; i <= 10; ++i) Play::Move(from + (to - from) * (static_cast<float>(i) / 10));
    MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
    RunFor(0.5);
    Play::Release(to);
    RunFor(0.5);
    Play::PressKey(Key::Escape);
    WaitFor([] { return !MivoMainController::isPopupShowing(); });
    RunFor(1);
  };
  drag({500, 700}, {900, 700});
  Picture("half-place");
  for (const auto& panel : Scenes::FindComponents<GamePhotoBgImageView>()) {
    const UiRect& place = *UiRect::Of(panel->Host());
    EXPECT_NEAR(place.Offset().x, static_cast<float>(panel->Seat()) * place.Width(), 1);
  }
  const auto at = [](float height) {
    return Vector2(Camera::Main()->WorldToScreen(Player().Position() + Vector3(0, height, 0)));
  };
  drag(at(1.2f), {640, 0});
  Picture("half-child");
  EXPECT_GT(at(0.8f).y, 0) << "her face is gone";
}

// To the button that takes the photo, then to what fingers can do.
TEST_F(PhotoTest, OneHandPointsAtATime) {
  UseUsualScreen();
  Enter();
  const auto hand = Part("Hand");
  EXPECT_EQ(Tip(), "");
  EXPECT_TRUE(hand->Active());
  TakePhoto();
  ClosePhoto();
  EXPECT_EQ(Tip(), "bgTip");
  EXPECT_FALSE(hand->Active());
  for (int i = 0; i < 2; ++i) {
    DragPlace(600);
    RunFor(1);
    EXPECT_EQ(Tip(), "oneFingerDragTip");
  }
  Play::Drag({640, 350}, {840, 350});
  EXPECT_EQ(Tip(), "TwoFingerDragTip");
  DragTwoFingers(-100, {650, 300}, 15);
  EXPECT_EQ(Tip(), "pinchTip");
  Play::Pinch({300, 300}, 100, 600);
  EXPECT_EQ(Tip(), "");
}

// The thumb rests, and the finger ends a little beside its first place.
TEST_F(PhotoTest, WhoeverZoomsThereAndBackKnowsHowToZoom) {
  UseUsualScreen();
  Enter();
  Play::Press({500, 300});
  Play::Press({620, 300}, 1);
  for (const Vector2& place : {Vector2(760, 310), Vector2(920, 320), Vector2(770, 330), Vector2(625, 330)})
    Play::Move(place, 1);
  Play::Release({625, 330}, 1);
  EXPECT_EQ(Record().GetFinishedPhotoGestureTips(), ";pinchTip");
}

TEST_F(PhotoTest, WhoHasMovedThePlaceIsShownHowToMoveACharacter) {
  Enter();
  DragPlace(600);
  TakePhoto();
  ClosePhoto();
  EXPECT_EQ(Tip(), "oneFingerDragTip");
}

class PhotoFriendTest : public Both<PhotoTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, PhotoFriendTest, kBoth);

// A boy beside a girl, a girl beside a boy, each in the same place.
TEST_P(PhotoFriendTest, ComesAndGoes) {
  Enter(GetParam());
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  for (int i = 0; i < 2; ++i) {
    Play::Tap(Part("Friend"));
    RunFor(1);
    EXPECT_TRUE(Friend().Host().Active());
    EXPECT_FALSE(Part("Friend")->Active()) << "it would say that another one comes";
    EXPECT_NEAR((isGirl ? Player() : Friend()).Position().x, -0.74f, 0.001f);
    EXPECT_NEAR((isGirl ? Friend() : Player()).Position().x, 0.51f, 0.001f);
    Picture(EnumName(GetParam()) + "-pair" + std::to_string(i));
    Play::Tap(Part("Friend goes"));
    RunFor(1);
    EXPECT_FALSE(Friend().Host().Active());
    EXPECT_TRUE(Part("Friend")->Active());
    EXPECT_EQ(Player().Position(), Vector3(0));
    EXPECT_EQ(Player().LocalScale(), Vector3(1));
  }
}

TEST_P(PhotoFriendTest, ComesAsThePlayerHasDressedThem) {
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  const std::string top = isGirl ? "boy_top_005_001" : "girl_top_008_001";
  ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", isGirl ? GameRoleID::Vade : GameRoleID::Mivo,
                      kAfterTutorial);
  MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Dress()->AddDressItem(top, nullptr);
  Enter(GetParam());
  Play::Tap(Part("Friend"));
  RunFor(1);
  Picture(EnumName(GetParam()) + "-dressed");
  EXPECT_TRUE(Studio().OtherRole()->Dress()->ItemIsDressed(top));
}

// Who has just come, until one finger has taken somebody.
TEST_F(PhotoTest, TwoFingersTurnOneOfTwo) {
  Enter();
  Play::Tap(Part("Friend"));
  RunFor(1);
  const float friendsWay = Friend().Angles().y, ownWay = Player().Angles().y;
  DragTwoFingers(-100);
  EXPECT_NEAR(Friend().Angles().y, friendsWay + 50, 0.1f);
  EXPECT_NEAR(Player().Angles().y, ownWay, 0.1f);
  const Vector2 player(View().Host().Get<Camera>()->WorldToScreen(Player().Position() + Vector3(0, 0.7f, 0)));
  Play::Drag(player, player + Vector2(40, 0));
  DragTwoFingers(-100);
  EXPECT_NEAR(Friend().Angles().y, friendsWay + 50, 0.1f);
  EXPECT_NEAR(Player().Angles().y, ownWay + 50, 0.1f);
}

// ---- Places

// Whatever a child does with them, the neighbours of the place in view are those of the list.
TEST_F(PhotoTest, PlacesKeepTheirOrder) {
  Enter();
  const auto type = MivoRoot::GetInstance<PhotoInitBgImageByTypeSignal>();
  const auto move = MivoRoot::GetInstance<PhotoStudioBgImageMoveSignal>();
  for (const std::size_t count : {3, 4, 7}) {
    while (Data().listPhotoImageData.size() < count) Data().listPhotoImageData.push_back({"photo-03"});
    type->Dispatch(PhotoBgType::ImageBg, true);
    for (int i = 0; i < 50; ++i) {
      const float way = engine::Random::Float(-1300, 1300);
      for (int step = engine::Random::Int(0, 6); step > 0; --step) {
        move->Dispatch({way / 6, 0, 0}, false);
        Frames(1);
      }
      move->Dispatch({way, 0, 0}, true);
      if (engine::Random::Int(0, 2) == 0) move->Dispatch({way > 0 ? 1366 : -1366, 0, 0}, true);
      RunFor(engine::Random::Int(0, 2) == 0 ? 2.0 : 0.1);
    }
    RunFor(2);
    EXPECT_EQ(Places(), Around(Data().PhotoStudioCenterImageIndex)) << count;
  }
}

TEST_F(PhotoTest, AShortFlickTurnsOnePlace) {
  Enter();
  Play::Press({600, 700});
  for (float x = 600; x <= 700; x += 20) Play::Move({x, 700});
  Play::Release({700, 700});
  RunFor(2);
  EXPECT_EQ(Places(), Around(0));
}

TEST_F(PhotoTest, APickedPictureIsThePlaceInView) {
  UseUsualScreen();
  Enter();
  const std::size_t places = Data().listPhotoImageData.size();
  const auto pick = [&](Colour32 colour) {
    Texture picture(40, 30, TextureFormat::Rgb24);
    picture.SetPixels(std::vector<Colour32>(40 * 30, colour));
    Files::Write(Folder() / "Pictures/own.png", picture.EncodePng());
    Play::Tap(Part("Button_PickImageFromAlbum"));
    RunFor(0.5);
    Phone::PressPicture(0);
    RunFor(1);
  };
  pick({255, 0, 0, 255});
  EXPECT_EQ(Data().listPhotoImageData.size(), places + 1);
  EXPECT_EQ(Places(), Around(1));
  EXPECT_GT(Play::Picture()->Pixel(1100, 300).r, 0.95f);
  pick({0, 0, 255, 255});
  EXPECT_GT(Play::Picture()->Pixel(1100, 300).b, 0.95f);
  // Away and back, as pictures are read anew when they come into view.
  for (const float way : {600.0f, -600.0f, -600.0f}) {
    DragPlace(way);
    RunFor(2);
  }
  EXPECT_GT(Play::Picture()->Pixel(1100, 300).r, 0.95f) << "the second one has replaced it";

  // The studio's copy goes with the visit.
  const std::string copy = Data().listPhotoImageData[1].imgPath;
  EXPECT_TRUE(Files::Exists(copy));
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_FALSE(Files::Exists(copy));
}

TEST_F(PhotoTest, WithoutAPictureThePlaceStays) {
  Enter();
  const std::size_t places = Data().listPhotoImageData.size();
  Files::Write(Folder() / "Pictures/a.png", Texture(8, 8).EncodePng());
  const auto pick = [&] {
    Play::Tap(Part("Button_PickImageFromAlbum"));
    RunFor(0.5);
  };
  pick();
  Phone::PressBack();
  RunFor(0.5);
  EXPECT_EQ(Phone::Toast(), "No picture was chosen.");

  pick();
  Files::Write(Folder() / "Pictures/a.png", "no picture any more");
  Phone::PressPicture(0);
  RunFor(0.5);
  EXPECT_EQ(Phone::Toast(), "No picture was chosen.");

  Phone::Refuse(MivoPluginManager::PERMISSION_READ_EXTERNAL_STORAGE);
  pick();
  EXPECT_EQ(Phone::Toast(), "The game needs your permission to show your own pictures here.");
  EXPECT_EQ(Data().listPhotoImageData.size(), places);
}

// ---- Cameras

TEST_F(PhotoTest, ACameraIsBehindTheCharacterOnceItIsAllowed) {
  Enter();
  const auto running = [] {
    std::vector<PhotoBgType> types;
    for (const auto& panel : Scenes::FindComponents<GamePhotoRealBgImageView>()) {
      const auto camera =
          std::dynamic_pointer_cast<CameraTexture>(panel->Host().Get<TextureImage>()->Texture());
      if (camera && camera->Playing()) types.push_back(panel->SelfBgType());
    }
    return types;
  };
  using testing::ElementsAre;
  Phone::Refuse(MivoPluginManager::PERMISSION_CAMERA);
  Play::Tap(Part("Button_SwitchToCameraImageBg"));
  RunFor(1);
  EXPECT_EQ(Phone::Toast(), "The game needs your permission to use the camera.");
  EXPECT_THAT(running(), ElementsAre());
  Phone::Allow(MivoPluginManager::PERMISSION_CAMERA);
  RunFor(1);
  EXPECT_THAT(running(), ElementsAre(PhotoBgType::RealBg_BackCamera));
  Play::Tap(Part("Button_ChangeFrontOrBackCamera"));
  RunFor(0.5);
  EXPECT_THAT(running(), ElementsAre(PhotoBgType::RealBg_FrontCamera));
  TakePhoto();
  Picture("camera-photo");
  ClosePhoto();
  Play::Tap(Part("Button_SwitchToImageBg"));
  RunFor(0.5);
  EXPECT_THAT(running(), ElementsAre());
  EXPECT_TRUE(Part("Button_PickImageFromAlbum")->Active());
}

// One button takes another's place, and the photo has its way out where the shutter was.
TEST_F(PhotoTest, AFingerThatTapsOnAndOnMeansOneTap) {
  Enter();
  TapOnAndOn(Play::PointOf(*Part("Friend")), 6);
  EXPECT_TRUE(Friend().Host().Active());
  Play::Tap(Part("Button_SwitchToCameraImageBg"));
  WaitFor([] { return Part("Button_SwitchToImageBg")->Active(); });
  RunFor(1);
  TapOnAndOn(Play::PointOf(*Part("Button_SwitchToImageBg")), 6);
  EXPECT_EQ(Phone::Shown(), "") << "it asks for a picture";
  TapOnAndOn(Play::PointOf(*Part("ScreenShot")), 6);
  EXPECT_TRUE(Scenes::FindComponent<PhotoStudioPhotoPrefabView>());
}

// ---- Leaving

// With a finger on the character, a friend on the way, the camera's question open and stars in the air.
TEST_F(PhotoTest, CanBeLeftInTheMiddleOfEverything) {
  Enter();
  Phone::Refuse(MivoPluginManager::PERMISSION_CAMERA);
  Play::Tap(Part("Button_SwitchToCameraImageBg"));
  RunFor(0.5);
  Play::Tap(Part("Sparkles"));
  Play::Tap(Part("Friend"));
  Play::Press({640, 350});
  Play::Move({740, 350});
  MivoMainController::EnterScene(MivoSceneID::Intro);
  Play::Move({840, 400});
  WaitForScene("Intro");
  Play::Release({840, 400});
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_EQ(Player().Position(), Vector3(0));
  EXPECT_EQ(Player().Angles(), Vector3(0));
  EXPECT_EQ(Player().LocalScale(), Vector3(1));
  EXPECT_FALSE(Player().Host().Get<Collider>()) << "it would catch fingers on the face";
}

}  // namespace
}  // namespace Game

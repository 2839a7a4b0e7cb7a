#include "game/activities/dressup/GameDressupSceneManage.h"

#include <set>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/scene/Time.h"
#include "game/common/GameButtonStateControl.h"
#include "game/common/GoldScoreBarView.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameMakeupData.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kInterface = "SceneManager/UI/Camera_UI/Canvas_Dressup/iphonexAdapt/";

class DressupTest : public ActivityTest {
 protected:
  static const Ref<MivoRoleEntity>& Role() { return MivoRoot::GetInstance<MivoRoleControl>()->CurRole; }
  static MivoDressupUIControl& Interface() { return *Scenes::FindComponents<MivoDressupUIControl>().front(); }
  static Vector3 CameraPlace() { return Camera::Main()->Host().Transform().Position(); }

  void Enter(GameRoleID role, int mission = kAfterTutorial) {
    ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", role, mission);
    RunFor(1);
  }
  // Active or not.
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static const std::string& IdOf(std::size_t index) {
    return Interface().ItemButtons().at(index)->DressItemData()->id;
  }
  static void TapItem(std::size_t index) { Play::Tap(Interface().ItemButtons().at(index)->Host()); }
  static Ref<SceneObject> Tab(EDressupCategory category) {
    return Scenes::Find(kInterface + "Categories/" +
                        GameDressupData::GetHolderKeyByRoleIdAndCategory(Global().GetRoleId(), category));
  }
  static void TapTab(EDressupCategory category) { Play::Tap(Tab(category)); }
  // As a tap does, or the video that some tabs want.
  void OpenTab(EDressupCategory category) {
    const auto lock = Tab(category)->Find<GameButtonStateControl>();
    if (lock) {
      lock->OnRvReleased();
    } else {
      TapTab(category);
    }
    RunFor(1.2);
  }
  int Points() {
    const auto text = Find(kInterface + "GoldScoreBar/Counter/Text")->Get<Label>()->Text();
    return std::atoi(text.c_str());
  }
};

TEST_F(DressupTest, ATapDressesTheCharacterAtOnce) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const std::string who(EnumName(role));
    Enter(role);
    Picture(who + "-start");
    const std::size_t index = Role()->Dress()->ItemIsDressed(IdOf(3)) ? 4 : 3;
    TapItem(index);
    EXPECT_TRUE(Role()->Dress()->ItemIsDressed(IdOf(index))) << IdOf(index);
    Picture(who + "-tapped");
    RunFor(1);
    Picture(who + "-top");
    TapItem(index);
    EXPECT_FALSE(Role()->Dress()->ItemIsDressed(IdOf(index)));
  }
}

// Every tab has things in it, each with a picture of its own. Some tabs open with a video; in the others
// every third thing does.
TEST_F(DressupTest, AllClothesAreInTheirTabs) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role);
    for (const EDressupCategory category :
         {EDressupCategory::Bottom, EDressupCategory::Shoes, EDressupCategory::Coat, EDressupCategory::Hat,
          EDressupCategory::Tops}) {
      const std::string name = EnumName(role) + "-" + EnumName(category);
      const bool isTabLocked = category == EDressupCategory::Bottom || category == EDressupCategory::Coat;
      EXPECT_EQ(Tab(category)->Find<GameButtonStateControl>() != nullptr, isTabLocked) << name;
      OpenTab(category);
      const auto& items = Interface().ItemButtons();
      std::set<std::shared_ptr<Sprite>> pictures;
      std::vector<std::string> kinds;
      for (std::size_t i = 0; i < items.size(); ++i) {
        const SceneObject& item = items[i]->Host();
        pictures.insert(item.Child("Picture")->Get<Image>()->Sprite());
        EXPECT_EQ(item.Child("State")->Child("Video")->Active(), !isTabLocked && i % 3 == 2) << item.Name();
        std::string kind = item.Name().substr(0, item.Name().find('_', item.Name().find('_') + 1));
        if (kinds.empty() || kinds.back() != kind) kinds.push_back(std::move(kind));
      }
      EXPECT_FALSE(pictures.contains(nullptr)) << name;
      EXPECT_EQ(pictures.size(), items.size()) << name << " shows something twice";
      EXPECT_GT(pictures.size(), 10u) << name;
      // What is worn on the head comes with two more kinds, one after the other.
      EXPECT_EQ(kinds.size(), category == EDressupCategory::Hat ? 3u : 1u) << name;
      EXPECT_EQ(kinds.back().ends_with("glasses"), category == EDressupCategory::Hat) << name;
    }
  }
}

// None ships yet. Whoever adds one gives it such an id.
TEST_F(DressupTest, APrizeIsLockedUntilItIsWon) {
  Enter(GameRoleID::Mivo);
  const std::string id = "girl_top_suit_001_001";
  Interface().ItemButtons().at(1)->DressItemData()->id = id;
  const auto open = [&]() -> Ref<SceneObject> {
    OpenTab(EDressupCategory::Shoes);
    OpenTab(EDressupCategory::Tops);
    return Interface().ItemButtons().at(1)->Host();
  };
  const auto marks = [](const SceneObject& prize) {
    return std::pair(prize.Child("To win")->Active(), prize.Child("Won")->Active());
  };
  Ref<SceneObject> prize = open();
  EXPECT_EQ(marks(*prize), std::pair(true, false));
  Picture("prize");
  WaitFor(IsGuided, 10);
  const auto pointedAt = Pointers::Hit(Play::PointOf(*Scenes::FindComponent<KvGuideManager>()->HandClick()));
  EXPECT_NE(pointedAt->FindAbove<MivoDressupItemButton>()->Host().Name(), id) << "no tap puts it on";

  Play::Tap(prize);
  RunFor(1);
  Play::Tap(FindByKey<MivoUINormalButton>("showachievement")->Host());
  RunFor(1.5);
  EXPECT_TRUE(Scenes::Find("AchievementPopup(Clone)"));
  Play::PressKey(Key::Escape);
  RunFor(1);

  const auto record = MivoRoot::GetInstance<GameCenterRecordModel>();
  record->SetReceivedClothesList({id});
  record->SetUnreadRewards({id});
  prize = open();
  EXPECT_EQ(marks(*prize), std::pair(false, true));
  const auto count = Tab(EDressupCategory::Coat)->Child("Reward");
  EXPECT_TRUE(count->Active());
  Play::Tap(prize);
  EXPECT_EQ(marks(*prize), std::pair(false, false));
  EXPECT_FALSE(count->Active());
  EXPECT_FALSE(MivoMainController::isPopupShowing());
}

TEST_F(DressupTest, WhatTheCharacterCouldWearHangsOnTheRails) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role);
    const auto& hooks = Scenes::Find("Rails")->Children();
    std::set<std::string> hung;
    for (const auto& hook : hooks) {
      const auto garment = hook->FindNamed("Garment");
      if (garment) hung.insert(garment->Get<Renderer>()->OwnMaterial()->Texture()->AssetPath());
    }
    EXPECT_GT(hung.size(), 4u);
    for (const std::string& picture : hung)
      EXPECT_NE(picture.find("/" + GameDressupData::GetPrefix(role) + "_"), std::string::npos) << picture;
  }
}

TEST_F(DressupTest, TheCameraGoesToWhereTheChangeIs) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role);
    const Vector3 whole = CameraPlace();
    for (const EDressupCategory category : {EDressupCategory::Shoes, EDressupCategory::Hat}) {
      const std::string name = EnumName(role) + "-" + EnumName(category);
      OpenTab(category);
      Picture(name);
      EXPECT_EQ(CameraPlace().y < whole.y, category == EDressupCategory::Shoes) << name;
      EXPECT_LT(CameraPlace().z, whole.z - 1) << name;
      TapItem(1);
      RunFor(1);
      Picture(name + "-worn");
    }
    OpenTab(EDressupCategory::Tops);
    EXPECT_NEAR(glm::distance(CameraPlace(), whole), 0, 0.01f);
  }
}

// Some tabs open as a whole, and show their list at once. Without a video their lock shakes its head.
TEST_F(DressupTest, AVideoOpensATab) {
  Enter(GameRoleID::Mivo);
  phone.Answer("RewardedAds.show", false);
  const std::string first = IdOf(0);
  const auto badge = Tab(EDressupCategory::Coat)->Find<GameButtonStateControl>()->GetFreeLabel();
  TapTab(EDressupCategory::Coat);
  EXPECT_NE(badge->Transform().LocalAngles().z, 0);
  RunFor(1);
  EXPECT_EQ(badge->Transform().LocalAngles(), Vector3(0));
  EXPECT_EQ(badge->Transform().LocalScale(), Vector3(1));
  EXPECT_EQ(IdOf(0), first);
  phone.StopAnswering("RewardedAds.show");
  TapTab(EDressupCategory::Coat);
  WatchVideo();
  WaitFor([&] { return Interface().ItemButtons().size() > 5 && IdOf(0) != first; }, 5);
  EXPECT_NE(IdOf(0).find("outfitter"), std::string::npos);
  RunFor(1);
  TapItem(2);
  RunFor(1);
  Picture("coats");
}

TEST_F(DressupTest, EachThingScoresOnce) {
  Enter(GameRoleID::Mivo);
  Record().SetData("DressUp", 1);
  TapItem(0);
  RunFor(2.5);
  const int points = Points();
  EXPECT_EQ(points, 25);
  TapItem(0);
  RunFor(2.5);
  EXPECT_EQ(Points(), points);
  TapItem(1);
  RunFor(2.5);
  EXPECT_EQ(Points(), 2 * points);
}

// What a video opens brings more points. A whole tab is open until the player leaves.
TEST_F(DressupTest, AVideoIsWorthIt) {
  const auto lock = [] {
    return Interface().ItemButtons().at(2)->Host().Find<GameButtonStateControl>(Scope::All);
  };
  Enter(GameRoleID::Mivo);
  Record().SetData("DressUp", 1);
  ASSERT_TRUE(lock()->IsLocked());
  lock()->OnRvReleased();
  RunFor(2.5);
  EXPECT_TRUE(Role()->Dress()->ItemIsDressed(IdOf(2)));
  EXPECT_EQ(Points(), 35) << "other things bring 25";
  // Locked again while it is worn, it wants a video once more, and stays on.
  MivoRoot::GetInstance<MivoDressStateModel>()->ClearTempUnlockFlags();
  lock()->UpdateState();
  ASSERT_TRUE(lock()->IsLocked());
  lock()->OnRvReleased();
  EXPECT_TRUE(Role()->Dress()->ItemIsDressed(IdOf(2)));
  OpenTab(EDressupCategory::Coat);
  EXPECT_FALSE(Tab(EDressupCategory::Coat)->Find<GameButtonStateControl>()->IsLocked());
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  Enter(GameRoleID::Mivo);
  EXPECT_TRUE(Tab(EDressupCategory::Coat)->Find<GameButtonStateControl>()->IsLocked());
}

// The next day it is locked again, and still worn. A second video leaves it on, and brings the same as the
// first.
TEST_F(DressupTest, AVideoBringsTheSameForWhatIsWorn) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    for (const char* day : {"first", "next"}) {
      SCOPED_TRACE(EnumName(role) + ", " + day);
      Enter(role);
      EXPECT_EQ(Role()->Dress()->ItemIsDressed(IdOf(2)), day == std::string("next"));
      TapItem(2);
      WatchVideo();
      RunFor(2);
      EXPECT_TRUE(Role()->Dress()->ItemIsDressed(IdOf(2)));
      EXPECT_EQ(Points(), 35);
      EXPECT_EQ(Record().BounsCount(), 1);
      Global().ResetBounsData();  // as after a battle
      Remember("evening");
      StartFrom("evening");
    }
  }
}

TEST_F(DressupTest, ANecklaceGivesWayToACoat) {
  Enter(GameRoleID::Mivo);
  Ref<SkinRenderer> necklace;
  for (int i = 1; i <= 8 && !necklace; ++i) {
    const std::string id = GameMakeupData::GetDressId(MivoMakeupCategory::Accessories, i);
    Role()->Dress()->AddDressItem(id);
    const auto& renderer = Role()->Dress()->GetDressItem(id)->ItemRenderers.front();
    if (renderer->Mesh()->Name().find("necklace") != std::string::npos) necklace = renderer;
  }
  ASSERT_TRUE(necklace);
  EXPECT_EQ(necklace->BlendShape(0), 0);
  OpenTab(EDressupCategory::Coat);
  TapItem(0);
  RunFor(1);
  EXPECT_EQ(necklace->BlendShape(0), 100);
}

TEST_F(DressupTest, AHandPointsAtAGarmentWhileThePlayerRests) {
  Enter(GameRoleID::Mivo);
  EXPECT_FALSE(IsGuided());
  WaitFor(IsGuided, 10);
  RunFor(0.3);
  Picture("dressup-hint");
  TapItem(1);
  EXPECT_FALSE(IsGuided());

  // One in sight, also for who has looked further down the list.
  const auto hand = Scenes::FindComponent<KvGuideManager>()->HandClick();
  const Vector2 item = Play::PointOf(Interface().ItemButtons()[1]->Host());
  Play::Drag(item - Vector2(0, 400), item);
  WaitFor(IsGuided, 10);
  RunFor(0.3);
  Picture("dressup-hint-below");
  const auto pointedAt = Pointers::Hit(Play::PointOf(*hand));
  EXPECT_TRUE(pointedAt && pointedAt->FindAbove<MivoDressupItemButton>());

  // Who has done enough is shown the way on.
  Scenes::FindComponent<GoldScoreBarView>()->setValue(100);
  TapItem(7);
  WaitFor(IsGuided, 20);
  EXPECT_LT(glm::distance(Play::PointOf(*hand), Play::PointOf(*Part("NextButton"))), 60);
}

TEST_F(DressupTest, HelpAndTasksComeBesideAThumbThatHoldsThePhone) {
  Open("CoverPage");
  AskFor(MivoSceneID::DressUp);
  Enter(GameRoleID::Mivo);
  Play::Press({8, 300});
  WaitFor(IsGuided, 10);
  Scenes::FindComponent<GoldScoreBarView>()->setValue(100);
  WaitFor([] { return Scenes::FindComponent<ChallengePanel>()->Show(); }, 10);
}

// Not to and fro between two things, of which each brings stars only once.
TEST_F(DressupTest, WhoFollowsTheHandGetsOn) {
  Enter(GameRoleID::Mivo);
  const auto hand = [] { return Play::PointOf(*Scenes::FindComponent<KvGuideManager>()->HandClick()); };
  for (int i = 0; i < 3; ++i) {
    WaitFor(IsGuided, 10);
    Play::Tap(hand());
  }
  WaitFor(IsGuided, 20);
  EXPECT_LT(glm::distance(hand(), Play::PointOf(*Part("NextButton"))), 60);
}

// A card over the list would lie under the finger that chooses next.
TEST_F(DressupTest, TheTasksWaitForAHandThatChoosesAndGoWithTheNextTap) {
  Open("CoverPage");
  AskFor(MivoSceneID::DressUp);
  Enter(GameRoleID::Mivo);
  const auto tasks = Scenes::FindComponent<ChallengePanel>();
  EXPECT_FALSE(tasks->Show());
  const Vector2 item = Play::PointOf(Interface().ItemButtons()[1]->Host());
  Play::Press(item);
  Scenes::FindComponent<GoldScoreBarView>()->setValue(100);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  WaitFor([&] { return challenge->CheckTaskComplete(MivoSceneID::DressUp); });
  RunFor(4);
  EXPECT_FALSE(tasks->Show());
  Play::Release(item);
  WaitFor([&] { return tasks->Show(); }, 5);
  RunFor(0.5);
  Play::Tap(Vector2(300, 300));
  EXPECT_FALSE(tasks->Show());
}

TEST_F(DressupTest, WhatBringsFansGlowsWhileItIsSpokenOf) {
  Open("CoverPage");
  Record().SetData("DressUp", 1);
  Enter(GameRoleID::Mivo);
  ASSERT_TRUE(Scenes::Find("Bubble")) << "nobody speaks";
  // Also for who goes away and comes back.
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  Enter(GameRoleID::Mivo);
  EXPECT_FALSE(Scenes::Find("Bubble"));
  int count = 0;
  for (const auto& item : Interface().ItemButtons()) {
    const bool isLocked = item->Lock() != MivoLockType::Non;
    const Ref<SceneObject> light = item->Host().FindNamed("light");
    EXPECT_EQ(light->Active(), isLocked) << item->DressItemData()->id;
    count += isLocked;
    // Until the fans have come.
    item->Host().Find<GameBounsButtonStateControl>(Scope::All)->OnBounsWork();
    EXPECT_FALSE(light->Active());
  }
  EXPECT_GT(count, 0);
}

// Whoever looks for better clothes finds them in every list. A bonus that has been used calls no more.
TEST_F(DressupTest, AfterALossWhatBringsFansGlowsInEachList) {
  Open("CoverPage");
  Record().SetShowCompleteTimes(3);
  Record().SetLastContestWin(false);
  Enter(GameRoleID::Mivo);
  const auto glowing = [] {
    std::vector<std::size_t> found;
    for (std::size_t i = 0; i < Interface().ItemButtons().size(); ++i)
      if (Interface().ItemButtons()[i]->Host().FindNamed("light")->Active()) found.push_back(i);
    return found;
  };
  const auto tops = glowing();
  ASSERT_GT(tops.size(), 1u);
  Picture("dressup-after-loss");
  OpenTab(EDressupCategory::Shoes);
  EXPECT_GT(glowing().size(), 1u);
  Picture("dressup-after-loss-shoes");
  OpenTab(EDressupCategory::Tops);
  EXPECT_EQ(glowing(), tops);
  Interface().ItemButtons()[tops[0]]->Host().Find<GameBounsButtonStateControl>(Scope::All)->OnBounsWork();
  OpenTab(EDressupCategory::Shoes);
  OpenTab(EDressupCategory::Tops);
  const std::vector<std::size_t> others(tops.begin() + 1, tops.end());
  EXPECT_EQ(glowing(), others);
  MivoMainController::EnterScene(MivoSceneID::Map);
  WaitForScene("Map");
  Enter(GameRoleID::Mivo);
  EXPECT_EQ(glowing(), others) << "for whoever comes back";
}

// One finger turns the character or lifts the view, but not when it began on the list of clothes, however far
// from there a quick one is soon.
TEST_F(DressupTest, FingersTurnTheCharacterAndMoveTheView) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  const auto angle = [] { return Role()->Host().Transform().Angles().y; };
  const float start = angle();
  const Vector3 view = CameraPlace();
  EXPECT_TRUE(Part("Drag hint")->Active());
  Play::Drag({1200, 300}, {1050, 300});
  Play::Drag({1200, 300}, {400, 300}, 2);
  EXPECT_EQ(angle(), start);
  EXPECT_FALSE(Part("Drag hint")->Active());
  Play::Drag({1200, 500}, {1200, 300});
  EXPECT_EQ(CameraPlace(), view);
  Play::Drag({400, 300}, {250, 300});
  EXPECT_GT(std::abs(angle() - start), 20);
  // From afar the whole figure is in view: there is nothing to lift.
  Play::Drag({300, 500}, {300, 200});
  EXPECT_NEAR(CameraPlace().y, view.y, 0.001f);
  Play::Pinch({300, 300}, 100, 400, 60);
  EXPECT_LT(CameraPlace().z, view.z - 0.5f);
  const float near = CameraPlace().y;
  Play::Drag({300, 200}, {300, 600}, 120);
  EXPECT_LT(CameraPlace().y, near - 0.02f);
  EXPECT_GE(CameraPlace().y, 1.19f);
}

// A slow phone has longer frames, and in each of them a finger goes further.
TEST_F(DressupTest, FingersMoveTheViewAsFarAtAnyFrameRate) {
  const auto look = [this](int frames) {
    Enter(GameRoleID::Mivo);
    Time::Simulate(1.0 / frames);
    Play::Pinch({300, 300}, 100, 300, frames);
    Play::Drag({300, 200}, {300, 300}, frames);
    const Vector3 place = CameraPlace();
    Time::Simulate(kFrame);
    return place;
  };
  const Vector3 smooth = look(60), slow = look(30);
  EXPECT_NEAR(slow.z, smooth.z, 0.03f);
  EXPECT_NEAR(slow.y, smooth.y, 0.03f);
}

// The character steps in front to speak of the clothes. Until then it is in the mirror, and no hand calls for
// a finger.
TEST_F(DressupTest, TheMirrorIsNeverEmptyAsSomebodySpeaks) {
  Open("CoverPage");
  Record().SetHintDU(false);
  Record().SetData("DressUp", 1);
  Record().SetMissionID(kAfterTutorial);
  MivoMainController::EnterScene(MivoSceneID::DressUp);
  // From before the curtain opens.
  WaitFor([] { return Scenes::Name() == "Dressup" && Role() && Role()->Host().Active(); });
  const auto isInMirror = [] { return Role()->Body()->GetRenderer(MivoRoleRendererID::Head)->Enabled(); };
  const auto isInFront = [] {
    const auto talk = Scenes::FindComponent<MivoStoryDialogItemControl>();
    return talk && talk->InFront();
  };
  WaitFor([&] {
    EXPECT_TRUE(isInMirror() || isInFront());
    EXPECT_FALSE(Part("Drag hint")->Active());
    return isInFront() || HasFailure();
  });
  EXPECT_FALSE(isInMirror()) << "it looks out from behind itself";
  RunFor(1);
  Play::Tap(Vector2(300, 300));
  WaitFor([&] { return !isInFront(); });
  EXPECT_TRUE(isInMirror());
}

// Whoever leaves with a finger on the screen and the list on its way finds the next scene in order.
TEST_F(DressupTest, CanBeLeftInTheMiddleOfEverything) {
  Enter(GameRoleID::Mivo);
  TapTab(EDressupCategory::Shoes);
  Play::Press({400, 300});
  Play::Move({300, 300});
  MivoMainController::EnterScene(MivoSceneID::Intro);
  Play::Move({200, 300});
  WaitForScene("Intro");
  Play::Release({200, 300});
  EXPECT_FALSE(Input::MultiTouch()) << "only some scenes need two fingers";
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_EQ(Role()->Host().Transform().Position(), Vector3(0));
  EXPECT_EQ(Role()->Host().Transform().Angles(), Vector3(0));
  EXPECT_EQ(Role()->Host().Transform().LocalScale(), Vector3(1));
}

// The way of a new player: three tops fill the bar, and a hand points at the first battle.
class FirstOutfitTest : public Both<DressupTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, FirstOutfitTest, kBoth);

TEST_P(FirstOutfitTest, IsForTheFirstBattle) {
  Enter(GetParam(), 2);
  EXPECT_EQ(Record().MissionID(), 3);
  EXPECT_FALSE(Part("BackButton")->Active());
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->SetComplete(MivoSceneID::DanceStudio);
  RunFor(1);
  Picture("tutorial-talk");
  const auto bar = Part("GoldScoreBar")->Get<FadeGroup>();
  EXPECT_EQ(bar->Opacity(), 0) << "half of it shows beside the words";
  Play::Tap(Vector2(300, 300));
  RunFor(2);
  EXPECT_EQ(bar->Opacity(), 1);
  WaitFor(IsGuided, 10);
  RunFor(0.3);
  Picture("tutorial-hint");
  for (const std::size_t index : {0, 1, 3}) {
    TapItem(index);
    RunFor(0.5);
  }
  WaitFor([] { return Record().MissionID() == 4; }, 10);
  WaitFor([] { return Record().GetInt("DressUp") == 1; }, 10);
  EXPECT_TRUE(challenge->CheckTaskComplete());
  RunFor(2);
  Picture("tutorial-end-talk");
  Play::Tap(Vector2(300, 300));
  WaitFor([] { return Part("Anchor_BottomLeft")->Child("Hand")->Active(); }, 10);
  RunFor(1);
  Picture("tutorial-battle");
  EXPECT_TRUE(Scenes::Find(kInterface + "Anchor_BottomLeft/Parent/Battle/Ready")->ActiveInHierarchy());

  // Left here, the tutorial begins anew.
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  Enter(GetParam(), 4);
  EXPECT_EQ(Record().MissionID(), 3);
  EXPECT_EQ(Record().GetInt("DressUp"), 0);
  EXPECT_FALSE(GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete());
}

}  // namespace
}  // namespace Game

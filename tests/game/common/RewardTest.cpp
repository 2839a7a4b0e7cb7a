#include "characters/MivoRoleDress.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/GameButtonStateControl.h"
#include "game/common/GameFinishedStarView.h"
#include "game/common/GameGenerateStarView.h"
#include "game/common/GoldScoreBarView.h"
#include "game/common/ProgressBarControl.h"
#include "game/progress/GameChallengerData.h"
#include "game/progress/MivoGcGpgsService.h"
#include "game/progress/SmallStateModels.h"
#include "studio/modules/MivoRoot.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

// What an activity gives at its end, in a scene with nothing else in it.
class RewardTest : public ProgramTest {
 protected:
  RewardTest() {
    Open("Empty");
    canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
  }
  Ref<SceneObject> Show(const std::string& path) {
    return MivoLoad::Instantiate(path, Ref<Transform>(canvas->Transform()));
  }
  static void SetScene(MivoSceneID scene) { MivoRoot::GetInstance<GameGlobalData>()->curSceneID = scene; }

  Ref<SceneObject> canvas;
};

TEST_F(RewardTest, AFullGoldBarEndsTheActivityOnce) {
  SetScene(MivoSceneID::DressUp);
  std::vector<std::string> heard;
  const GoldSocreBarCompleteSignal::Listener onBar([&] { heard.push_back("bar"); });
  const MivoSceneCompleteSignal::Listener onScene(
      [&](MivoSceneID scene) { heard.push_back(EnumName(scene)); });
  const FinishedStarCompleteSignal::Listener onStar([&] { heard.push_back("star"); });
  MivoRoot::GetInstance<GoldSocreBarCompleteSignal>()->AddListener(onBar);
  MivoRoot::GetInstance<MivoSceneCompleteSignal>()->AddListener(onScene);
  MivoRoot::GetInstance<FinishedStarCompleteSignal>()->AddListener(onStar);
  const auto score = MivoRoot::GetInstance<GenerateStarSingal>();

  const auto bar = Show("ui/GoldScoreBar");
  Frames(1);
  const auto counter = bar->FindNamed("Counter")->Find<Label>();
  EXPECT_EQ(counter->Text(), "0/100");
  score->Dispatch(3, 99);
  RunFor(2);
  EXPECT_TRUE(heard.empty());
  score->Dispatch(5, 13);
  EXPECT_TRUE(heard.empty()) << "before the fill has arrived";
  RunFor(1);
  const std::vector<std::string> expected = {"bar", "DressUp", "star"};
  EXPECT_EQ(heard, expected);
  EXPECT_EQ(counter->Text(), "100/100");

  MivoRoot::GetInstance<GoldScoreBarResetSignal>()->Dispatch();
  EXPECT_EQ(counter->Text(), "0/100");
  score->Dispatch(5, 100);
  RunFor(2);
  EXPECT_EQ(counter->Text(), "100/100");
  EXPECT_EQ(heard, expected);
}

// Coins wait on the floor. Those that nobody takes fly to the bar by themselves.
TEST_F(RewardTest, ScatteredCoinsFillTheGoldBar) {
  SetScene(MivoSceneID::DressUp);
  const auto bar = Show("ui/GoldScoreBar");
  Frames(1);
  const auto counter = bar->FindNamed("Counter")->Find<Label>();
  const auto floor = SceneObject::Create("Anchor_Bottom", canvas);
  const auto view = SceneObject::Create("Coins", canvas)->Add<GameGenerateStarView>();
  const auto coins = [&] { return floor->FindAll<GameGoldMoveView>(); };
  view->Run(view->GenerateArrayStar(3, 10));
  RunFor(2);
  ASSERT_EQ(coins().size(), 3u);
  EXPECT_EQ(counter->Text(), "0/100");
  coins().front()->OnPointerClick({});
  RunFor(2);
  EXPECT_EQ(counter->Text(), "5/100");
  WaitFor([&] { return coins().empty(); }, 12);
  RunFor(1);
  EXPECT_EQ(counter->Text(), "10/100");
  // Never more than fill the bar.
  view->Run(view->GenerateArrayStar(1, 90));
  view->Run(view->GenerateArrayStar(1, 90));
  RunFor(1);
  EXPECT_EQ(coins().size(), 1u);
}

TEST_F(RewardTest, CoinsJumpAndAFingerSweepsThemUp) {
  SetScene(MivoSceneID::DressUp);
  const auto camera = SceneObject::Create("Eye")->Add<Camera>();
  camera->SetOrthographic(true);
  canvas->Get<Canvas>()->SetCamera(camera);
  const auto bar = Show("ui/GoldScoreBar");
  Frames(1);
  bar->Transform().SetLocalPosition({0, 320, 0});
  const auto view = bar->Get<GameGenerateStarView>();
  const auto coins = [&] { return bar->FindAll<GameGoldMoveView>(); };
  // A quick finger, and one that is still on its way when the first coin has arrived.
  for (const auto& [frames, points] : {std::pair(2, "15/100"), {120, "30/100"}}) {
    view->Run(view->GenerateStar(3, 5));
    RunFor(0.3);
    ASSERT_FALSE(coins().empty());
    EXPECT_GT(coins().front()->Host().Transform().LocalPosition().y, 100);
    RunFor(3);
    ASSERT_EQ(coins().size(), 3u);
    Picture("coins");
    Play::Drag(Play::PointOf(coins().front()->Host()), Play::PointOf(coins().back()->Host()), frames);
    RunFor(1);
    EXPECT_TRUE(coins().empty()) << frames;
    EXPECT_EQ(bar->FindNamed("Counter")->Find<Label>()->Text(), points);
  }
}

TEST_F(RewardTest, AStarAndASkillAreKeptBeforeTheyAreShown) {
  struct Case {
    MivoSceneID scene;
    int stars;
    float style, fitness, dance;
  };
  for (const Case& c :
       {Case{MivoSceneID::DressUp, 1, 0.9f, 0.3f, 0.15f}, Case{MivoSceneID::Clinic, 1, 0.4f, 0.8f, 0.15f},
        Case{MivoSceneID::Contest, 0, 0.4f, 0.3f, 0.65f}, Case{MivoSceneID::Photo, 1, 0.4f, 0.3f, 0.15f}}) {
    SCOPED_TRACE(EnumName(c.scene));
    GameRecordStateModel& record = Record();
    record.SetCurrentStar(0);
    record.SetStyleProgress(0.4f), record.SetFitnessProgress(0.3f), record.SetDanceProgress(0.15f);
    SetScene(c.scene);
    int ends = 0;
    const FinishedStarCompleteSignal::Listener onEnd([&] { ++ends; });
    MivoRoot::GetInstance<FinishedStarCompleteSignal>()->AddListener(onEnd);
    ASSERT_TRUE(MivoMainController::ShowPopup<GameFinishedStarView>("FinishedStarPrefab"));
    Frames(2);
    EXPECT_EQ(record.currentStar(), c.stars);
    EXPECT_NEAR(record.styleProgress(), c.style, 0.001f);
    EXPECT_NEAR(record.fitnessProgress(), c.fitness, 0.001f);
    EXPECT_NEAR(record.danceProgress(), c.dance, 0.001f);
    WaitFor([&] { return ends > 0; }, 12);
    RunFor(0.5);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(MivoMainController::isPopupShowing());
    MivoRoot::GetInstance<FinishedStarCompleteSignal>()->RemoveListener(onEnd);
  }
}

TEST_F(RewardTest, TheBarFeelsTheStarThatLands) {
  SetScene(MivoSceneID::DressUp);
  const auto popup = MivoMainController::ShowPopup<GameFinishedStarView>("FinishedStarPrefab");
  const Transform& star = popup->Host().FindNamed("star")->Transform();
  WaitFor([&] { return star.LocalScale().x > 1.1f; }, 4);
}

TEST_F(RewardTest, ASkillGoesOnToTheNextLevel) {
  Record().SetFitnessLevel(3);
  Record().SetFitnessProgress(0.7f);
  SetScene(MivoSceneID::DanceStudio);
  MivoMainController::ShowPopup("FinishedStarPrefab");
  Frames(2);
  EXPECT_EQ(Record().fitnessLevel(), 4);
  EXPECT_NEAR(Record().fitnessProgress(), 0.1f, 0.001f);
}

TEST_F(RewardTest, AStarBarWithoutStarsIsEmpty) {
  const auto bar = SceneObject::Create("Bar", canvas)->Add<ProgressBarControl>();
  bar->updateStatus(2, 3);
  EXPECT_EQ(bar->progressPrecent(), 66);
  bar->updateStatus(0, 0);
  EXPECT_EQ(bar->progressPrecent(), 0);
}

// Used for the first time, an item with a badge counts, and never again until the next battle is over.
TEST_F(RewardTest, ABonusCountsOnce) {
  Show("ui/BounsCounter");
  const auto model = MivoRoot::GetInstance<CategoryRVStateModel>();
  const auto make = [&](const std::string& id, MivoLockType lock) {
    const auto item = Show("ui/GameItemTile")->Get<GameBounsButtonStateControl>();
    item->InitState({.itemId = id, .lockType = lock}, model);
    return item;
  };
  const auto free = make("free", MivoLockType::Non), locked = make("locked", MivoLockType::RV);
  EXPECT_FALSE(free->BounsObj()->Active());
  EXPECT_TRUE(locked->BounsObj()->Active());
  for (int i = 0; i < 2; ++i) free->OnBounsWork(), locked->OnBounsWork();
  EXPECT_EQ(Record().BounsCount(), 1) << "before it has arrived";
  RunFor(1.5);
  EXPECT_EQ(Record().BounsCount(), 1);
  EXPECT_FALSE(make("locked", MivoLockType::RV)->BounsObj()->Active());
  MivoRoot::GetInstance<GameGlobalData>()->ResetBounsData();
  EXPECT_TRUE(make("locked", MivoLockType::RV)->BounsObj()->Active());
}

TEST_F(RewardTest, AVideoOpensAnItem) {
  const auto model = MivoRoot::GetInstance<CategoryRVStateModel>();
  const auto item = Show("ui/GameItemTile")->Get<GameButtonStateControl>();
  item->InitState({.itemId = "hat", .lockType = MivoLockType::RV}, model);
  int released = 0;
  item->OnReleased = [&] { ++released; };
  item->OnRvReleased();
  EXPECT_TRUE(item->IsPurchased());
  EXPECT_EQ(released, 1);
  EXPECT_TRUE(item->Host().Child("particle_getfree(Clone)"));
  RunFor(2);
  EXPECT_FALSE(item->Host().Child("particle_getfree(Clone)"));

  // One video may open several. Those that are open already do not sparkle.
  item->TempUnlockWithOtherRV();
  EXPECT_FALSE(item->Host().Child("particle_getfree(Clone)"));
  model->ClearTempUnlockFlags();
  item->UpdateState();
  item->TempUnlockWithOtherRV();
  EXPECT_TRUE(item->IsPurchased());
  EXPECT_TRUE(item->Host().Child("particle_getfree(Clone)"));
  EXPECT_EQ(released, 1);
}

TEST_F(RewardTest, OnlyOlderPlayersAreSignedIn) {
  const auto service = MivoGcGpgsService::Instance();
  service->SetAgeGateAge(12);
  service->ShowAgeGatePopup();
  EXPECT_EQ(phone.Count("Social.signIn"), 0);
  EXPECT_FALSE(service->IsGcGpgsAllowed());
  service->SetAgeGateAge(13);
  EXPECT_TRUE(service->IsGcGpgsAllowed());
}

// Cut out: opaque in the middle, where the face is, clear in the corners, and soft without a dark rim
// between.
void ExpectPortrait(const std::shared_ptr<Sprite>& sprite) {
  ASSERT_TRUE(sprite);
  const Texture& picture = *sprite->Texture();
  EXPECT_EQ(picture.Pixel(picture.Width() / 2, picture.Height() / 2).a, 1);
  EXPECT_EQ(picture.Pixel(0, picture.Height() - 1).a, 0);
  EXPECT_EQ(picture.Pixel(picture.Width() - 1, picture.Height() - 1).a, 0);
  int soft = 0, dark = 0;
  for (int y = 0; y < picture.Height(); ++y) {
    for (int x = 1; x < picture.Width(); ++x) {
      const Colour outer = picture.Pixel(x - 1, y), inner = picture.Pixel(x, y);
      soft += inner.a > 0 && inner.a < 1;
      dark += outer.a == 0 && inner.a > 0 && outer.r + outer.g + outer.b == 0 && inner.r > 0.1f;
    }
  }
  EXPECT_GT(soft, 100);
  EXPECT_EQ(dark, 0);
}

TEST_F(RewardTest, TakesPortraits) {
  const auto graber = CharacterImageGraber::Instance();
  const std::size_t figures = Scenes::FindComponents<MivoRoleEntity>().size();
  int ready = 0;
  graber->m_endAction.Add([&] { ++ready; });
  graber->CreateRoleAndGrabTexture();
  graber->CreateRoleAndGrabTexture();
  EXPECT_FALSE(graber->GrabSprite());
  RunFor(0.3);
  EXPECT_EQ(ready, 1);
  ExpectPortrait(graber->GrabSprite());
  EXPECT_EQ(Scenes::FindComponents<MivoRoleEntity>().size(), figures) << "the double does not stay";

  const auto opponent = std::make_shared<GameChallengerData>();
  opponent->SetDressData({"girl_top_001_001", "girl_hair_001"}, RoleGender::Female);
  opponent->SetDressData({"boy_top_001_001", "boy_hair_001"}, RoleGender::Male);
  for (const RoleGender gender : {RoleGender::Female, RoleGender::Male}) {
    EXPECT_FALSE(opponent->challengerHead(gender, false));
    ExpectPortrait(opponent->challengerHead(gender, true));
  }
}

TEST_F(RewardTest, PortraitsHaveRoomForCrownsAndHorns) {
  const auto roles = MivoRoot::GetInstance<MivoRoleControl>();
  for (const auto& [role, headgear] :
       {std::pair(GameRoleID::Mivo, "girl_accessory_008"), std::pair(GameRoleID::Vade, "boy_accessory_007"),
        std::pair(GameRoleID::Vade, "boy_accessory_008")}) {
    const std::string name = Global().GetRoleConfigID(role);
    roles->GetOrCreateMainRole(name, name, true)->Dress()->AddDressItem(headgear, nullptr);
    Global().SetCurGameRoleId(role);
    CharacterImageGraber::Instance()->CreateRoleAndGrabTexture();
    RunFor(0.3);
    for (const auto& portrait : {CharacterImageGraber::Instance()->GrabSprite(),
                                 ChallengCharacterImageGraber::Instance()->StartGrab(role)}) {
      const Texture& picture = *portrait->Texture();
      for (int x = 0; x < picture.Width(); ++x)
        ASSERT_EQ(picture.Pixel(x, picture.Height() - 1).a, 0) << headgear << " is cut off";
    }
  }
}

// Of the character in the scene, seen from where the caller wants it.
TEST_F(RewardTest, TakesPicturesOfPoses) {
  const auto roles = MivoRoot::GetInstance<MivoRoleControl>();
  roles->CurRole = roles->GetOrCreateMainRole("Mivo", "Mivo", true);
  const auto graber = CharacterImageGraber::Instance();
  const Rect size{0, 0, 200, 160};
  graber->SetParams("Animator/character_base", "com_standby", {0, 1.08f, 1.18f}, {0, 180, 0}, size, 0.1f);
  graber->GrabCharacterTextureWithAnimPlay();
  RunFor(0.3);
  ExpectPortrait(graber->GrabSprite());
  EXPECT_EQ(graber->GrabImage()->Width(), 200);
  EXPECT_TRUE(CharacterImageGraber::IsEnd());
}

}  // namespace
}  // namespace Game

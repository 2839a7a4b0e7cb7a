// Who asks for a battle, and the way to its tasks.
#include <set>

#include "characters/MivoRoleBody.h"
#include "engine/core/Enum.h"
#include "engine/ui/Label.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/KvGuideManager.h"
#include "tests/game/map/MapTest.h"

namespace Game {
namespace {

class ChallengesTest : public MapTest {};

TEST_F(ChallengesTest, OpensAndClosesChallenges) {
  OpenMap(12);
  RunFor(1);
  Picture("map-4-rest");
  const auto popup = [] { return Scenes::FindComponent<ChallengesPopupUI>(); };
  const Ref<SceneObject> trophy = Find(kBase + "Anchor_MiddleRight/Trophy01");
  const auto strong = GameChallengeControl::Instance()->CurrentChallengeData();
  std::set<std::shared_ptr<Sprite>> places;
  for (int i = 0; i < 2; ++i) {
    strong->m_locationData->m_locationType =
        i == 0 ? EChallengeLocationType::Street : EChallengeLocationType::Subway;
    strong->m_winBattle = i == 0 ? 134 : 19877;
    strong->m_totalBattles = i == 0 ? 187 : 23621;
    Play::Tap(trophy);
    RunFor(0.7);
    ASSERT_TRUE(popup() && popup()->IsOpen());
    const auto battles = popup()->Host().FindNamed("Won")->Get<Label>();
    EXPECT_EQ(battles->Lines().LineCount(), i + 1);
    EXPECT_GE(battles->FontSize(), 20) << "too small for a phone";
    places.insert(popup()->Host().FindNamed("Place")->Get<Image>()->Sprite());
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
  EXPECT_EQ(places.size(), 2u);
  // One that is new says so.
  strong->m_isNew = true;
  trophy->Get<ChallengeTrophyButton>()->SetChallengeData(0, strong);
  EXPECT_TRUE(trophy->FindNamed("New")->Active());
  EXPECT_EQ(Scenes::Name(), "Map");
}

// It shows one of the other side, who is somebody else after the switch.
TEST_F(ChallengesTest, AChallengeClosesWithTheSwitchOfCharacters) {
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

// The first tab is the large one.
TEST_F(ChallengesTest, WhoIsReadyForTheBattleComesFirst) {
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
TEST_F(ChallengesTest, StarsMarkWhereTheTasksAre) {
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

// Neither a hint nor a hand: what lies over the map hides them.
TEST_F(ChallengesTest, NothingIsPointedOutOnACoveredMap) {
  OpenMap(12);
  const auto handPoints = [] {
    return std::ranges::any_of(Scenes::FindComponents<KvGuideManager>(),
                               [](const auto& guide) { return guide->HandClick()->ActiveInHierarchy(); });
  };
  for (const std::string popup : {"TextDialog", "Ranking"}) {
    SCOPED_TRACE(popup);
    WaitFor(&TaskDialog::Showing, 35);
    if (popup == "Ranking") {
      TapButton("Rank");
    } else {
      MivoMainController::ShowPopup(popup, IModalMaskType::Masked);
    }
    for (int i = 0; i < 40; ++i) {
      RunFor(1);
      EXPECT_FALSE(TaskDialog::Showing()) << i;
      EXPECT_FALSE(handPoints()) << i;
    }
    Play::PressKey(Key::Escape);
  }
  WaitFor(handPoints, 35);
  WaitFor(&TaskDialog::Showing, 35);
}

// "Tasks first!" is for those who have no battle yet.
TEST_F(ChallengesTest, HintsAreTrue) {
  OpenMap(12);
  RunFor(1);
  const auto current = GameChallengeControl::Instance()->CurrentChallengeData();
  const auto other = std::make_shared<ChallengeData>(*current);
  other->m_id = current->m_id + 1;
  other->m_taskDatas = {std::make_shared<GameTaskData>(*current->m_taskDatas.front())};
  current->m_taskDatas.resize(1);
  current->m_taskDatas.front()->m_sceneID = MivoSceneID::Makeup;  // no hint sends the player there
  Record().SetChallengeDataList({current, other});
  const auto bubble = Scenes::FindComponent<TaskDialog>();
  const auto isAskedForTasks = [&] {
    int times = 0;
    for (int i = 0; i < 60; ++i) {
      EXPECT_TRUE(bubble->ShowDialog(true, "Test"));
      times += bubble->Host().FindNamed("Text")->Get<Label>()->Text() == "Tasks first!";
      if (GameChallengeControl::HasOpenTask())
        EXPECT_EQ(TaskDialog::Place(), MivoSceneID::None) << "it leads away";
      bubble->ShowDialog(false, "Test");
    }
    return times > 0;
  };
  EXPECT_TRUE(isAskedForTasks());
  other->SetAllComplete();
  EXPECT_FALSE(isAskedForTasks()) << "another battle waits";
  current->SetAllComplete();
  EXPECT_FALSE(isAskedForTasks()) << "all are done";
}

// It sends nobody away from their tasks.
TEST_F(ChallengesTest, AHintLetsThePlaceStandOutThatItNames) {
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
  // It belongs to the button over which it hung, and goes back there.
  RunFor(0.4);
  const auto button = FindByKey<GameMapButton>(named);
  EXPECT_NEAR(Play::PointOf(Scenes::FindComponent<TaskDialog>()->Host()).x, Play::PointOf(button->Host()).x,
              1);
}

// Who does nothing for a while is shown what to go on with, until a finger comes or a challenge is open.
TEST_F(ChallengesTest, AHandHelpsWhoeverDoesNothing) {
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
TEST_F(ChallengesTest, AHandHelpsBesideAnOpenChallenge) {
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

}  // namespace
}  // namespace Game

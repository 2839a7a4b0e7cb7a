// Crews on the stage, their names, and the effects that are set off around them.
#include <algorithm>
#include <array>
#include <set>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Camera.h"
#include "foundation/TransformExtensions.h"
#include "game/common/GameBounsView.h"
#include "game/contest/ContestCamera.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestEffect.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestWidgets.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameFollowName.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/ShownEffects.h"
#include "game/contest/TeamControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "publishing/IRateUsService.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

constexpr ContestCategory kEffects[] = {ContestCategory::BodyEffect, ContestCategory::SceneEffect,
                                        ContestCategory::SceneLight, ContestCategory::Interactive};

class CrewTest : public ActivityTest {
 protected:
  // A battle between crews of so many, without the interface of its first step.
  void Enter(GameRoleID role, int dancers, EChallengeLocationType location = EChallengeLocationType::Street) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    const bool isGirl = role == GameRoleID::Mivo;
    const auto& team = Global().gameRoleStateModel()->TeamData();
    team->SetIndex(TeamPosition::Left, isGirl, dancers > 1 ? 1 : -1);
    team->SetIndex(TeamPosition::Right, isGirl, dancers > 2 ? 4 : -1);
    const auto challenge = std::make_shared<ChallengeData>();
    challenge->Init();
    challenge->m_locationData->m_locationType = location;
    Global().m_curChallengeData = challenge;
    Record().SetShowCompleteTimes(5);
    ActivityTest::Enter(MivoSceneID::Contest, "Contest", role, kAfterTutorial);
    RunFor(1);
    Find("StageDesign")->SetActive(false);
    mine = Battle().MyTeam;
    for (const auto& team : Scenes::FindComponents<TeamControl>()) {
      if (team != mine) theirs = team;
    }
  }
  static ContestData& Battle() { return *MivoRoot::GetInstance<ContestData>(); }

  static void Look(Vector3 position, Vector3 angles, float fieldOfView) {
    const Ref<Camera> camera = MivoMainController::MainCamera();
    camera->Host().Transform().SetLocalPosition(position);
    camera->Host().Transform().SetLocalAngles(angles);
    camera->SetFieldOfView(fieldOfView);
  }
  static void Stand(TeamControl& team, Vector3 place, float angle) {
    team.SetRoleVisble(true);
    team.PlayStandBy();
    team.Host().Transform().SetLocalPosition(place);
    team.Host().Transform().SetLocalAngles({0, angle, 0});
  }
  void StandBeforeTheReferee() {
    Look({0, 1.34f, 5.39f}, {0, 180, 0}, 50);
    Stand(*mine, {1.59f, 0, 1}, -25);
    Stand(*theirs, {-1.59f, 0, 1}, 25);
    mine->InitRoleScorePos();
    theirs->InitRoleScorePos();
  }
  static Vector3 HeadOf(const DummyDancerControl& dancer) {
    return FindNode(dancer.Host().Transform(), "Bip001 Head", true)->Position();
  }
  // The last picture after a battle begins.
  void EnterEnd(GameRoleID role, int dancers, bool isWon) {
    Enter(role, dancers);
    Record().SetShowCompleteTimes(isWon ? 3 : 7);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
    WaitFor([] { return !Scenes::Find("Judgment"); }, 30);
    ASSERT_EQ(Battle().ThisRoundWin, isWon);
  }
  // How near a hand comes to the middle of somebody else's face, as the player sees it.
  float LeastWayToAFace(const TeamControl::Dancers& hands, const TeamControl::Dancers& faces) {
    constexpr Vector3 kMiddle(0, 0.15f, 0);  // from the head's bone
    const Vector3 ahead = MivoMainController::MainCamera()->Host().Transform().Forward();
    float least = 9;
    for (int i = 0; i < 180; ++i) {
      Frames(1);
      for (const auto& one : hands) {
        for (const auto& other : faces) {
          if (one == other) continue;
          for (const char* hand : {"Bip001 L Hand", "Bip001 R Hand"}) {
            const Vector3 there = FindNode(one->Host().Transform(), hand, true)->Position();
            const Vector3 way = there - HeadOf(*other) - kMiddle;
            least = std::min(least, glm::length(way - ahead * glm::dot(way, ahead)));
          }
        }
      }
    }
    return least;
  }
  // The stage's flag waves behind all of them, and must not look as if it stuck there.
  static bool HasFlagInHair(const DummyDancerControl& dancer) {
    const Ref<Camera> camera = MivoMainController::MainCamera();
    const Vector3 hair = HeadOf(dancer) + Vector3(0, 0.2f, 0),
                  half = camera->Host().Transform().Right() * 0.2f;
    const Vector2 head(camera->WorldToScreen(hair)), side(camera->WorldToScreen(hair + half));
    const Ref<Transform> flag = Scenes::FindComponent<FlagControl>()->Host().Transform();
    return glm::distance(Vector2(camera->WorldToScreen(flag->ToWorld({0, 0.5f, 0}))), head) <
           1.5f * glm::distance(side, head);
  }
  static bool Heard(std::string_view clip) {
    return std::ranges::any_of(Scenes::FindComponents<SoundSource>(), [&](const Ref<SoundSource>& source) {
      return source->Playing() && source->Clip()->Name().ends_with(clip);
    });
  }

  Ref<TeamControl> mine, theirs;
};

// ---- Crews

TEST_F(CrewTest, CrewsStandInTheirFormations) {
  using Places = std::vector<Vector3>;
  struct Crew {
    Places dance, trial, score, face;
  };
  const Crew kCrews[] = {{{{0, 0, 0}}, {{0, 0, 0}}, {{0, 0, 0}}, {{0, 0, 0}}},
                         {{{0.7f, 0, 0}, {-0.7f, 0, 0}},
                          {{0.46f, 0, 0}, {-0.46f, 0, 0}},
                          {{0.3f, 0, 0}, {-0.3f, 0, 0}},
                          {{0.4f, 0, 0}, {-0.4f, 0, 0}}},
                         {{{0, 0, 0}, {0.7f, 0, -1}, {-0.7f, 0, -1}},
                          {{0, 0, 0}, {0.58f, 0, -0.75f}, {-0.58f, 0, -0.75f}},
                          {{0, 0, 0}, {0.3f, 0, -0.5f}, {-0.3f, 0, -0.5f}},
                          {{0, 0, 0}, {0.9f, 0, 0}, {-0.9f, 0, 0}}}};
  Open("CoverPage");
  for (const Crew& crew : kCrews) {
    SCOPED_TRACE(crew.dance.size());
    TeamControl::Dancers others;
    while (others.size() + 1 < crew.dance.size()) {
      others.push_back(SceneObject::Create("Dancer")->Add<DummyDancerControl>());
    }
    const auto leader = SceneObject::Create("Leader")->Add<MainDancerControl>();
    const auto team = TeamControl::InitData(leader, others, nullptr, "", false);
    const auto places = [&] {
      Places found;
      team->ForEach(
          [&](const DummyDancerControl& one) { found.push_back(one.Host().Transform().LocalPosition()); });
      return found;
    };
    EXPECT_EQ(places(), crew.dance);
    team->InitRoleTrialPos();
    EXPECT_EQ(places(), crew.trial);
    team->InitRoleScorePos();
    EXPECT_EQ(places(), crew.score);
    team->InitRolesidebysidePos();
    EXPECT_EQ(places(), crew.face);
    team->InitRoleCommonPos();
    EXPECT_EQ(places(), crew.dance);
  }
}

TEST_F(CrewTest, AWholeCrewIsReadyAtOnce) {
  Enter(GameRoleID::Mivo, 3);
  ASSERT_EQ(mine->TeamRoleNum(), 3);
  ASSERT_EQ(theirs->TeamRoleNum(), 3);
  for (const auto& team : {mine, theirs}) {
    const bool isGirl = team == mine;
    team->SetRoleVisble(true);
    team->ForEach([&](DummyDancerControl& dancer) {
      SCOPED_TRACE(dancer.Host().Path());
      EXPECT_EQ(dancer.roleGender(), isGirl ? RoleGender::Female : RoleGender::Male);
      EXPECT_GE(dancer.Role()->Dress()->GetAllDressIds().size(), 3u);
      EXPECT_GT(HeadOf(dancer).y, 0.8f) << "it stands";
    });
  }

  StandBeforeTheReferee();
  mine->PlayWin();
  theirs->PlayFail();
  std::set<std::string> jokes;
  const auto expectJoke = [&jokes](const DummyDancerControl& dancer) {
    const auto head = FindNode(dancer.Host().Transform(), "Bip001 Head", true);
    const auto joke = head->Host().FindNamed("Thing");
    ASSERT_TRUE(joke) << "nothing on the loser's head";
    jokes.insert(joke->Parent()->Name());
    const Vector3 above = joke->Transform().Position() - head->Position();
    EXPECT_LT(glm::length(Vector2(above.x, above.z)), 0.15f);
    EXPECT_GT(above.y, 0.1f);
    EXPECT_LT(above.y, 0.4f);
  };
  RunFor(0.1);
  theirs->ForEach(expectJoke);
  RunFor(1.4);
  theirs->ForEach(expectJoke);
  EXPECT_EQ(jokes.size(), 3u) << "two of them wear the same";
  Picture("result");
}

TEST_F(CrewTest, NobodyBeginsWithArmsSpread) {
  Enter(GameRoleID::Mivo, 3);
  Battle().m_SelectSkills =
      MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 5);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  for (const auto& team : {mine, theirs}) {
    team->ForEach([](const DummyDancerControl& dancer) {
      ASSERT_TRUE(dancer.Host().ActiveInHierarchy());
      for (const char* hand : {"Bip001 L Hand", "Bip001 R Hand"}) {
        const float height = FindNode(dancer.Host().Transform(), hand, true)->Position().y;
        EXPECT_GT(HeadOf(dancer).y - height, 0.25f) << dancer.Host().Path();
      }
    });
  }
}

// While moves are chosen, the trays above and below leave them their heads and feet.
TEST_F(CrewTest, TheWholeCrewIsSeenWhileMovesAreChosen) {
  constexpr GameRoleID kLeaders[] = {GameRoleID::Vade, GameRoleID::Mivo, GameRoleID::Vade};
  for (int dancers = 1; dancers <= 3; ++dancers) {
    SCOPED_TRACE(dancers);
    Enter(kLeaders[dancers - 1], dancers,
          dancers == 1 ? EChallengeLocationType::Subway : EChallengeLocationType::Street);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::DesignDance);
    RunFor(2);
    Picture("moves-" + std::to_string(dancers));
    const std::string picker = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/MovePicker/";
    const auto edge = [&](const std::string& tray, float side) {
      const UiRect& rect = *UiRect::Of(*Find(picker + tray));
      const Vector3 point = rect.ToWorld({0, rect.Area().Centre().y + side * rect.Height() / 2, 0});
      return MivoMainController::UICamera()->WorldToScreen(point).y;
    };
    const float above = edge("Top/Slots/Tray", -1), below = edge("Bottom/Moves/Tray", 1);
    ASSERT_GT(above, below);
    mine->ForEach([&](const DummyDancerControl& dancer) {
      const auto height = [&](Vector3 place) {
        return MivoMainController::MainCamera()->WorldToScreen(place).y;
      };
      EXPECT_LT(height(HeadOf(dancer) + Vector3(0, 0.2f, 0)), above);
      EXPECT_GT(height(dancer.Host().Transform().Position()), below);
      EXPECT_FALSE(HasFlagInHair(dancer));
    });
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// First both crews, then each for itself: a narrow screen cuts nobody off, and one alone is in the middle.
TEST_F(CrewTest, CrewsAreSeenWholeBeforeTheyDance) {
  constexpr float kWidth = 1024, kHalfHead = 50;
  Screen::Simulate(static_cast<int>(kWidth), 768);
  for (const int dancers : {1, 3}) {
    SCOPED_TRACE(dancers);
    Enter(GameRoleID::Mivo, dancers);
    Battle().m_SelectSkills =
        MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 5);
    // Whoever fills the last slot gets a bonus.
    MivoRoot::GetInstance<GenerateBounsSingal>()->Dispatch(Vector3(0));
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    const auto expectInView = [&](const TeamControl& team, float room) {
      team.ForEach([&](const DummyDancerControl& dancer) {
        EXPECT_NEAR(MivoMainController::MainCamera()->WorldToScreen(HeadOf(dancer)).x, kWidth / 2, room);
      });
    };
    RunFor(2.2);
    for (const auto& team : {mine, theirs}) expectInView(*team, kWidth / 2 - kHalfHead);
    Picture("bonus-" + std::to_string(dancers));
    const SceneObject& counter = Scenes::FindComponent<GameBounsView>()->Host();
    const UiRect& size = *UiRect::Of(counter);
    const Vector2 bonuses = Play::PointOf(counter), room(size.Width() / 2, size.Height() / 2);
    EXPECT_GT(bonuses.x, 0) << "it is still in sight";
    mine->ForEach([&](const DummyDancerControl& dancer) {
      const Vector2 way = Vector2(MivoMainController::MainCamera()->WorldToScreen(HeadOf(dancer))) - bonuses;
      EXPECT_TRUE(std::abs(way.x) > room.x + kHalfHead || std::abs(way.y) > room.y + kHalfHead)
          << "it covers a face";
    });
    for (const auto& team : {mine, theirs}) {
      RunFor(team == mine ? 4.6 : 1.2);
      for (int i = 0; i < 2; ++i, RunFor(0.5))
        expectInView(*team, dancers == 1 ? kWidth / 10 : kWidth / 2 - kHalfHead);
      Picture((team == mine ? "mine-" : "theirs-") + std::to_string(dancers));
    }
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// The picture changes at once, and shows them in their places: they have no feet that slide.
TEST_F(CrewTest, CrewsStandStillBeforeTheReferee) {
  Enter(GameRoleID::Mivo, 3);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
  const auto places = [this] {
    std::vector<Vector3> found;
    for (const auto& team : {mine, theirs}) {
      team->ForEach(
          [&](const DummyDancerControl& dancer) { found.push_back(dancer.Host().Transform().Position()); });
    }
    return found;
  };
  const std::vector<Vector3> first = places();
  RunFor(1);
  EXPECT_EQ(places(), first);
}

TEST_F(CrewTest, NobodyHidesBehindATowerOfFans) {
  Screen::Simulate(1024, 768);
  Enter(GameRoleID::Mivo, 3);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
  const auto panel = Find("SceneManager")->Find<ScorePanelControl>(Scope::All);
  panel->Host().SetActive(true);
  RunFor(0.1);
  const auto edge = [&](const Ref<ScoreEffectControl>& tower, float side) {
    const UiRect& column = *UiRect::Of(*tower->Host().Child("Column"));
    const Vector3 corner = column.ToWorld({column.Area().Centre().x + side * column.Width() / 2, 0, 0});
    return MivoMainController::UICamera()->WorldToScreen(corner).x;
  };
  const float left = edge(panel->_myScore, 1), right = edge(panel->_opponentScore, -1);
  ASSERT_LT(left, right);
  constexpr float kHalfHead = 35;
  for (const auto& team : {mine, theirs}) {
    team->ForEach([&](const DummyDancerControl& dancer) {
      const float x = MivoMainController::MainCamera()->WorldToScreen(HeadOf(dancer)).x;
      EXPECT_GT(x - kHalfHead, left);
      EXPECT_LT(x + kHalfHead, right);
    });
  }
}

// Lost or won: each dancer of both crews shows that it laughs, from far and from near.
TEST_F(CrewTest, NobodyHidesAnotherFaceAtTheEnd) {
  constexpr int kBeforeLoss = 7, kBeforeWin = 3;
  constexpr float kFace = 0.26f;
  Screen::Simulate(1024, 768);
  struct End {
    GameRoleID role;
    int dancers;
    bool isWon;
  };
  constexpr End kEnds[] = {
      {GameRoleID::Mivo, 3, false}, {GameRoleID::Vade, 2, false}, {GameRoleID::Mivo, 3, true}};
  for (const auto& [role, dancers, isWon] : kEnds) {
    SCOPED_TRACE(std::to_string(dancers) + (isWon ? " won" : " lost"));
    Enter(role, dancers);
    Record().SetShowCompleteTimes(isWon ? kBeforeWin : kBeforeLoss);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
    const Ref<SceneObject> crown = Find("SceneManager/UI/Camera_UI/Canvas_UI/adapt")->Child("Winner");
    WaitFor([&] { return crown->Active(); }, 30);
    ASSERT_EQ(Battle().ThisRoundWin, isWon);
    for (int i = 0; i < 12; ++i) {
      RunFor(0.5);
      Picture("end-" + std::to_string(dancers) + (isWon ? "-won-" : "-lost-") + std::to_string(10 + i));
      const bool isNear = i >= 6, isSeen = !(isNear && isWon);
      if (isNear) EXPECT_FALSE(Scenes::Find("Judgment")) << "half of the referee is seen";
      if (i == 4 || i == 5) continue;  // they still move
      std::vector<float> faces;
      const Ref<Camera> camera = MivoMainController::MainCamera();
      const Vector3 width = camera->Host().Transform().Right() * kFace;
      const auto look = [&](const DummyDancerControl& dancer) {
        const Vector3 head = HeadOf(dancer);
        const float x = camera->WorldToScreen(head).x, half = camera->WorldToScreen(head + width).x - x;
        for (const float other : faces) EXPECT_GT(std::abs(other - x), half) << dancer.Host().Path() << i;
        EXPECT_FALSE(HasFlagInHair(dancer)) << dancer.Host().Path() << i;
        EXPECT_GT(x, half / 2) << i;
        EXPECT_LT(x, 1024 - half / 2) << i;
        faces.push_back(x);
      };
      mine->ForEach(look);
      if (isSeen) theirs->ForEach(look);
    }
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// Winners cheer once more when they are seen from near, without a cut to somebody who just stands there.
TEST_F(CrewTest, JoyHasNoCut) {
  constexpr float kMost = 0.25f;  // that a hand moves from one frame to the next
  for (const bool isWon : {true, false}) {
    SCOPED_TRACE(isWon ? "won" : "lost");
    Enter(GameRoleID::Mivo, 3);
    Record().SetShowCompleteTimes(isWon ? 3 : 7);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
    const Ref<SceneObject> crown = Find("SceneManager/UI/Camera_UI/Canvas_UI/adapt")->Child("Winner");
    WaitFor([&] { return crown->Active(); }, 30);
    const Ref<TeamControl> winners = isWon ? mine : theirs;
    const auto hands = [&] {
      std::vector<Vector3> found;
      winners->ForEach([&](const DummyDancerControl& dancer) {
        const Ref<Transform> body = dancer.Host().Transform();
        for (const char* hand : {"Bip001 L Hand", "Bip001 R Hand"})
          found.push_back(body->ToLocal(FindNode(body, hand, true)->Position()));
      });
      return found;
    };
    float most = 0;
    std::vector<Vector3> last = hands();
    for (int i = 0; i < 240; ++i) {
      Frames(1);
      const std::vector<Vector3> now = hands();
      for (std::size_t hand = 0; hand < now.size(); ++hand)
        most = std::max(most, glm::distance(now[hand], last[hand]));
      last = now;
    }
    EXPECT_LT(most, kMost);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// A leader who only kept its pose would stand among dancing friends like a statue.
TEST_F(CrewTest, LeadersCheerInAnotherWayOnceMore) {
  Enter(GameRoleID::Mivo, 3);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
  for (const auto& crew : {mine, theirs}) {
    std::string last;
    for (int i = 0; i < 10; ++i) {
      crew->PlayWin();
      const std::string now = crew->MainDancerControl()->Role()->Animation()->CurrAnimData()->AnimName;
      EXPECT_NE(now, std::exchange(last, now));
    }
  }
}

// They cheer with those who lost, and no hand ends in somebody's face or hair.
TEST_F(CrewTest, WinnersKeepTheirHandsOffTheLosers) {
  using A = AnimationConfig;
  constexpr float kHeadAndHair = 0.42f;
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    for (const bool isFirst : {true, false}) {
      SCOPED_TRACE((role == GameRoleID::Mivo ? "boys cheer the " : "girls cheer the ") +
                   std::string(isFirst ? "first way" : "second way"));
      EnterEnd(role, 1, false);
      const Ref<MainDancerControl> winner = theirs->MainDancerControl();
      winner->PlayAnim(isFirst ? A::MATCH_WIN_001 : A::MATCH_WIN_002, isFirst ? A::WIN_01_B : A::WIN_02_B);
      RunFor(ContestCamera::kLastTime);
      EXPECT_GT(LeastWayToAFace({winner}, {mine->MainDancerControl()}), kHeadAndHair);
      MivoMainController::EnterScene(MivoSceneID::Map);
      WaitForScene("Map");
    }
  }
}

// A leader who cheers stretches out an arm, and the two of a pair stand near enough to reach each other.
TEST_F(CrewTest, WinnersDoNotHitTheirFriends) {
  using A = AnimationConfig;
  constexpr float kFaceAndFist = 0.26f;
  struct Joy {
    int dancers;
    KvAnimation girl, boy;
  };
  for (const Joy& joy : {Joy{3, A::MATCH_WIN_POSE01, A::WIN_POSE01_B}, Joy{2, A::MATCH_WIN_001, A::WIN_01_B},
                         Joy{2, A::MATCH_WIN_002, A::WIN_02_B}}) {
    for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
      for (const bool isWon : {true, false}) {
        SCOPED_TRACE(EnumName(role) + (isWon ? " has won, " : " has lost, ") + joy.girl->AnimName);
        EnterEnd(role, joy.dancers, isWon);
        RunFor(ContestCamera::kLastTime + 0.1);
        const TeamControl& winners = isWon ? *mine : *theirs;
        const Ref<MainDancerControl> leader = winners.MainDancerControl();
        TeamControl::Dancers all = winners.TeammateRoles(), cheering{leader};
        all.push_back(leader);
        if (joy.dancers == 2) cheering = all;
        for (const auto& dancer : cheering) dancer->PlayAnim(joy.girl, joy.boy);
        EXPECT_GT(LeastWayToAFace(cheering, all), kFaceAndFist);
        MivoMainController::EnterScene(MivoSceneID::Map);
        WaitForScene("Map");
      }
    }
  }
}

// Two of a crew dance behind their leader, whose hands and hair pass before them. In these moves they did.
TEST_F(CrewTest, FriendsShowTheirFacesAsTheyDance) {
  constexpr std::array kMoves{"dance_02", "dance_04", "dance_13_01", "dance_13_02", "dance_16_02"};
  constexpr float kFace = 0.16f, kMiddle = 0.13f, kHairAndFace = 3.2f;  // the last one in halves of a face
  Screen::Simulate(1024, 768);
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    SCOPED_TRACE(EnumName(role));
    Enter(role, 3);
    const RoleGender gender = role == GameRoleID::Mivo ? RoleGender::Female : RoleGender::Male;
    Battle().m_SelectSkills.clear();
    for (const auto& move : MivoRoot::GetInstance<ContestGlobalData>()->GameSkillsConfigDatas(gender))
      if (std::ranges::count(kMoves, move->AnimName)) Battle().m_SelectSkills.push_back(move);
    ASSERT_EQ(Battle().m_SelectSkills.size(), kMoves.size());
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    const SceneObject& panel = Scenes::FindComponent<ContestEffectControl>()->Host();
    WaitFor([&] { return panel.Transform().LocalPosition().x < 300; }, 60);
    const Ref<Camera> camera = MivoMainController::MainCamera();
    const Ref<Transform> leader = mine->MainDancerControl()->Host().Transform();
    float hands = 9, hair = 9;
    for (int i = 0; i < 1170; ++i) {
      Frames(1);
      for (const auto& dancer : mine->TeammateRoles()) {
        const Vector3 middle = HeadOf(*dancer) + Vector3(0, kMiddle, 0);
        const Vector2 face(camera->WorldToScreen(middle));
        const float half = glm::distance(face, Vector2(camera->WorldToScreen(middle + Vector3(0, kFace, 0))));
        const auto way = [&](const char* bone) {
          const Vector3 place = FindNode(leader, bone, true)->Position();
          return glm::distance(face, Vector2(camera->WorldToScreen(place))) / half;
        };
        hands = std::min({hands, way("Bip001 L Hand"), way("Bip001 R Hand")});
        hair = std::min(hair, way("Bip001 Head"));
      }
    }
    EXPECT_GT(hands, 1);
    EXPECT_GT(hair, kHairAndFace);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

TEST_F(CrewTest, TheClosingPoseChoosesItsCamera) {
  const std::string usual = "usual";
  for (const int dancers : {1, 2, 3}) {
    Enter(dancers == 2 ? GameRoleID::Vade : GameRoleID::Mivo, dancers);
    for (const auto& team : {mine, theirs}) {
      const std::string gender =
          team->MainDancerControl()->roleGender() == RoleGender::Female ? "girl" : "boy";
      team->SetRoleVisble(true);
      std::set<std::string> rigs;
      for (int i = 0; i < 20; ++i) {
        std::string rig = usual;
        team->PlayEndPos(rig);
        rigs.insert(rig);
        const std::string& pose = team->MainDancerControl()->Role()->Animation()->CurrAnimData()->AnimName;
        if (dancers == 3)
          EXPECT_EQ(pose.substr(0, 5), "end" + rig.substr(rig.size() - 2)) << "made for another";
        EXPECT_GT(team->MainDancerControl()->Role()->Animation()->GetCurAnimationClipLength(), 1);
      }
      const std::string own = "CameraAnim/camera@end_" + gender;
      EXPECT_EQ(rigs, dancers == 3   ? (std::set<std::string>{own + "_01", own + "_02"})
                      : dancers == 2 ? std::set{usual}
                                     : (std::set<std::string>{usual, "CameraAnim/camera@dance_end_01_01"}));
    }
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// Between two friends as tall as the leader, who squats.
TEST_F(CrewTest, FriendsKeepTheirHandsOffTheLeadersCheeks) {
  Enter(GameRoleID::Vade, 3);
  mine->SetRoleVisble(true);
  for (std::string rig; !rig.ends_with("_02");) mine->PlayEndPos(rig);
  RunFor(2.5);  // they turn round first
  EXPECT_GT(LeastWayToAFace(mine->TeammateRoles(), {mine->MainDancerControl()}), 0.26f);
}

// The camera comes nearer as crews meet, and as three hold their last pose. From aside it would see one
// behind another.
TEST_F(CrewTest, LeadersAndFriendsAreSeenSideBySide) {
  constexpr float kHalfFace = 0.16f, kBeside = 2;  // the last one in halves of a face
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role, 3);
    const auto expectBeside = [&](const std::string& moment) {
      const Ref<Camera> camera = MivoMainController::MainCamera();
      float least = 9;
      for (int i = 0; i < 90; ++i) {
        Frames(1);
        const Vector3 head = HeadOf(*mine->MainDancerControl()),
                      side = head + camera->Host().Transform().Right() * kHalfFace;
        const float x = camera->WorldToScreen(head).x, half = camera->WorldToScreen(side).x - x;
        for (const auto& dancer : mine->TeammateRoles())
          least = std::min(least, std::abs(camera->WorldToScreen(HeadOf(*dancer)).x - x) / half);
      }
      EXPECT_GT(least, kBeside) << EnumName(role) << ", " << moment;
    };
    Stand(*mine, {0, 0, 0}, 0);
    for (std::set<std::string> seen; seen.size() < 2;) {
      std::string rig;
      mine->PlayEndPos(rig);
      if (!seen.insert(rig).second) continue;
      GameCameraAniControl::CreateCameraAnim(rig, Find("Camera rigs")->Transform());
      expectBeside(rig);
    }
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    expectBeside("crews meet");
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

struct AskingService : NullRateUsService {
  bool ShouldShowRateUs() override { return true; }
};

// However long the player looks at them. Everybody stays in place, too, and goes over smoothly from joy to
// waiting.
TEST_F(CrewTest, NobodyStandsStillBehindTrophiesQuestionsAndLastWords) {
  Open("CoverPage");
  MivoRoot::BindType<IRateUsService, AskingService>();
  const struct {
    GameRoleID role;
    int dancers;
    bool isWon;
  } cases[] = {{GameRoleID::Mivo, 3, true}, {GameRoleID::Vade, 3, false}, {GameRoleID::Vade, 1, true}};
  struct Dancer {
    Ref<Transform> hand, place;
    Vector3 lastHand, firstPlace;
    float way = 0;
  };
  for (const auto& [role, dancers, isWon] : cases) {
    SCOPED_TRACE(EnumName(role) + ", " + std::to_string(dancers) + (isWon ? ", won" : ", lost"));
    EnterEnd(role, dancers, isWon);
    WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
    std::vector<Dancer> all;
    for (const auto& crew : {mine, theirs}) {
      crew->ForEach([&](const DummyDancerControl& dancer) {
        const auto hand = FindNode(dancer.Host().Transform(), "Bip001 R Hand", true);
        const Ref<Transform> place = dancer.Host().Transform();
        all.push_back({hand, place, hand->Position(), place->Position()});
      });
    }
    ASSERT_EQ(all.size(), static_cast<std::size_t>(2 * dancers));
    int seconds = 20;  // until the longest joy has ended, and everybody has waited for a while
    const auto expectLife = [&](const std::string& before) {
      SCOPED_TRACE(before);
      for (Dancer& dancer : all) dancer.way = 0;
      for (int i = 0; i < 60 * seconds; ++i) {
        Frames(1);
        const bool isLate = i > 60 * (seconds - 6);
        for (Dancer& dancer : all) {
          const float step = glm::distance(dancer.hand->Position(), dancer.lastHand);
          EXPECT_LT(step, 0.12) << "a hand jumps";
          dancer.lastHand = dancer.hand->Position();
          if (isLate) dancer.way += step;
        }
      }
      for (const Dancer& dancer : all) {
        EXPECT_GT(dancer.way, 0.1);
        EXPECT_LT(glm::distance(dancer.place->Position(), dancer.firstPlace), 0.01);
      }
      seconds = 8;
    };
    for (const std::string popup : {"the trophies", "the question"}) {
      if (!isWon && popup == "the trophies") continue;
      WaitFor([] { return MivoMainController::isPopupShowing(); }, 2);
      expectLife(popup);
      Play::PressKey(Key::Escape);
      RunFor(0.6);
    }
    WaitFor([] { return FTUEDoDialogEvent::m_isRunning; }, 2);
    expectLife("the last words");
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

TEST_F(CrewTest, NamesStandWholeAboveHeads) {
  Enter(GameRoleID::Vade, 3, EChallengeLocationType::Subway);
  const Ref<GameFollowName>& name = mine->GameFollowName();
  const UiRect& label = *UiRect::Of(name->Host());
  const Ref<Camera> camera = MivoMainController::MainCamera(), overlay = MivoMainController::UICamera();
  Look({0, 1.34f, 5.39f}, {0, 180, 0}, 50);
  Stand(*mine, {0, 0, 0}, 0);
  name->Host().SetActive(true);
  int seen = 0;
  for (float x = -5; x <= 5; x += 0.1f) {
    mine->Host().Transform().SetLocalPosition({x, 0, 0});
    Frames(2);
    const Vector3 head = camera->WorldToScreen(HeadOf(*mine->MainDancerControl()));
    const Rect area = label.Area();
    const Vector3 low = overlay->WorldToScreen(label.ToWorld({area.Low(), 0})),
                  high = overlay->WorldToScreen(label.ToWorld({area.High(), 0}));
    if (high.x - low.x < 1) {
      EXPECT_TRUE(head.x < 30 || head.x > static_cast<float>(Screen::Width()) - 30) << "no name at " << x;
      continue;
    }
    ++seen;
    EXPECT_GE(low.x, -1);
    EXPECT_LE(high.x, static_cast<float>(Screen::Width()) + 1);
    EXPECT_GT(low.y, head.y + 20) << "it covers the face";
  }
  EXPECT_GT(seen, 30);

  // Those who watch stand behind the dancers, whom their name would cover.
  mine->SetAudienceState(true);
  EXPECT_FALSE(name->Host().Active());
}

// ---- Effects

TEST_F(CrewTest, EachEffectIsSetOffOnceAndEndsByItself) {
  Enter(GameRoleID::Mivo, 3);
  Look({0, 0.95f, 3.4f}, {4, 180, 0}, 50);
  Stand(*mine, {0, 0, 0}, 0);
  const Ref<SceneObject> root = Find("Effects");
  ShownEffects effects;
  for (const ContestCategory category : kEffects) {
    const bool isLight = category == ContestCategory::SceneLight;
    const int objects = isLight || category == ContestCategory::BodyEffect ? 3 : 1;
    for (int index = 1; index <= PartyCategoryExtensions::GetCount(category); ++index) {
      SCOPED_TRACE(EnumName(category) + std::to_string(index));
      EXPECT_TRUE(effects.Show(category, index, *mine, root->Transform(), 0));
      if (objects > 1) {
        const float aside = mine->TeammateRoles()[0]->Host().Transform().Position().x;
        EXPECT_NEAR(root->Child(1)->Child(0)->Transform().Position().x, aside, 0.4f) << "it begins elsewhere";
      }
      RunFor(1);
      Picture(EnumName(category) + std::to_string(index));
      EXPECT_EQ(root->ChildCount(), objects);
      EXPECT_EQ(effects.Show(category, index, *mine, root->Transform(), 60), isLight);
      Frames(1);
      EXPECT_EQ(root->ChildCount(), objects) << "a new light takes the place of the old one";
      WaitFor([&] { return root->ChildCount() == 0; }, 10);
    }
  }
}

struct Foot : FootSoundControl {
  void Follow(const Ref<Transform>& part) { flowerObject_ = {part}; }
};

TEST_F(CrewTest, ALandingSoundsLikeItsJump) {
  Open("CoverPage");
  Types::Add<Foot>("Test.Foot");
  const auto part = SceneObject::Create("Foot");
  part->Add<Foot>()->Follow(part->Transform());
  constexpr std::pair<float, const char*> kJumps[] = {
      {0.3f, "contest_17_small_jump"}, {0.6f, "contest_16_medium_jump"}, {1.6f, "contest_15_big_jump"}};
  for (const auto& [height, sound] : kJumps) {
    for (const float y : {height / 2, height, height / 2}) {
      part->Transform().SetPosition({0, y, 0});
      Frames(1);
      EXPECT_FALSE(Heard(sound));
    }
    part->Transform().SetPosition(Vector3(0));
    Frames(1);
    EXPECT_TRUE(Heard(sound));
    RunFor(2);
    EXPECT_FALSE(Heard(sound)) << "it sounds once";
  }
}

// ---- The panel

// On a narrow screen the lists come close to the dancers.
TEST_F(CrewTest, EffectsToChooseFromHideNoFriend) {
  constexpr float kHalfFace = 0.15f;
  Screen::Simulate(1024, 768);
  for (const int dancers : {2, 3}) {
    SCOPED_TRACE(dancers);
    Enter(GameRoleID::Mivo, dancers);
    Battle().m_SelectSkills = {
        MivoRoot::GetInstance<ContestGlobalData>()->GameSkillsConfigDatas(RoleGender::Female)[0]};
    Battle().m_SelectSkills.resize(5, Battle().m_SelectSkills[0]);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    const SceneObject& panel = Scenes::FindComponent<ContestEffectControl>()->Host();
    WaitFor([&] { return panel.Transform().LocalPosition().x < 1; }, 60);
    Play::Tap(panel.Child("Kinds")->Child(1));
    RunFor(1);
    const SceneObject& list = *panel.Child("Layers")->Child(1);
    const Vector3 kWrist(85, -110, 0);  // of the hand that points at the first one
    const Ref<SceneObject> hand = list.Child("Hand");
    ASSERT_TRUE(hand);
    const float wrist = MivoMainController::UICamera()->WorldToScreen(hand->Transform().ToWorld(kWrist)).x;
    const float edge = std::min(Play::PointOf(list).x - UiRect::Of(list)->Width() / 2, wrist);
    float most = 0;
    for (int i = 0; i < 300; ++i) {
      Frames(1);
      const Ref<Camera> camera = MivoMainController::MainCamera();
      mine->ForEach([&](const DummyDancerControl& dancer) {
        const Vector3 side = camera->Host().Transform().Right() * kHalfFace;
        most = std::max(most, camera->WorldToScreen(HeadOf(dancer) + side).x);
      });
    }
    EXPECT_LT(most, edge);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

TEST_F(CrewTest, TapsSetOffEffectsAndAreRecorded) {
  Screen::Simulate(1664, 768, Rect{0, 0, 1564, 768});
  Enter(GameRoleID::Mivo, 1);
  Battle().m_SelectSkills =
      MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 5);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  const SceneObject& panel = Scenes::FindComponent<ContestEffectControl>()->Host();
  WaitFor([&] { return panel.Transform().LocalPosition().x < 1; }, 60);
  const auto kind = [&](int index) { return panel.Child("Kinds")->Child(index); };
  const auto layer = [&](int index) { return panel.Child("Layers")->Child(index); };
  const auto shownLayers = [&] {
    std::vector<int> shown;
    for (int i = 0; i < 4; ++i) {
      if (layer(i)->Active()) shown.push_back(i);
    }
    return shown;
  };

  const Ref<SceneObject> edge = Pointers::Hit({1663, 384});
  EXPECT_TRUE(edge && edge->IsBelow(panel)) << "the board ends beside the notch";

  Play::Tap(kind(0));
  RunFor(0.6);
  // The first one comes back before it has gone.
  Play::Tap(kind(1));
  Play::Tap(kind(0));
  RunFor(1);
  EXPECT_EQ(shownLayers(), std::vector{0});
  Picture("panel");

  Play::Tap(layer(0)->Child(1));
  Play::Tap(layer(0)->Child(1));
  Play::Tap(kind(2));
  RunFor(1);
  EXPECT_EQ(shownLayers(), std::vector{2});
  Play::Tap(layer(2)->Child(0));
  Play::Tap(layer(2)->Child(2));
  RunFor(1);
  Picture("panel-light");
  std::vector<std::pair<ContestCategory, int>> recorded;
  int last = 0;
  for (const auto& effect : *Battle().CurPlayerEffectData) {
    recorded.emplace_back(effect->Category(), effect->m_Index);
    EXPECT_GT(effect->m_Time, last);
    last = effect->m_Time;
  }
  EXPECT_EQ(recorded, (std::vector<std::pair<ContestCategory, int>>{{ContestCategory::BodyEffect, 2},
                                                                    {ContestCategory::SceneLight, 1},
                                                                    {ContestCategory::SceneLight, 3}}));
  RunFor(4.5);
  EXPECT_EQ(shownLayers(), std::vector{2});
  RunFor(1.5);
  EXPECT_EQ(shownLayers(), std::vector<int>{}) << "nobody touches it any more";
}

}  // namespace
}  // namespace Game

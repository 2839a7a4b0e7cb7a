#include "game/activities/dance-studio/GameDanceStudioSceneManage.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/view/Screen.h"
#include "game/activities/dance-studio/GameDanceStudioTryAgainPopup.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/CameraShot.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/game/activities/DanceMoves.h"
#include "tests/support/SignalNotes.h"

namespace Game {
namespace {

class DanceStudioTest : public ActivityTest, protected DanceMoves {
 protected:
  void Enter(GameRoleID role, int mission = 12) {
    ActivityTest::Enter(MivoSceneID::DanceStudio, "DanceStudio", role, mission);
  }
  // The hand that points at it.
  Ref<SceneObject> WaitForWayOn() {
    Ref<SceneObject> hand;
    const auto isThere = [&](const Ref<KvGuideManager>& guide) {
      hand = guide->HandClick();
      const float size = static_cast<float>(Screen::Height()) / 768;
      return hand->Active() &&
             glm::distance(Play::PointOf(*hand), Play::PointOf(*Part("NextButton"))) < 60 * size;
    };
    WaitFor([&] { return std::ranges::any_of(Scenes::FindComponents<KvGuideManager>(), isThere); }, 20);
    return hand;
  }
  // Active or not.
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  // As it is seen.
  static float SizeOf(std::string_view part) {
    return Part(part)->Active() ? Part(part)->Transform().LocalScale().x : 0;
  }
  void WaitForTurn() {
    WaitFor([] { return Data().m_SkillIconCanTouch; }, 40);
  }
  // The first round has these moves.
  void Teach(const std::vector<SkillIcon>& order) {
    auto& moves = Data().m_CurStudioAnimationDatas;
    WaitFor([&] { return !moves.empty(); }, 10);
    moves.resize(order.size(), moves.front());
    for (std::size_t i = 0; i < order.size(); ++i) moves[i].m_Skill = order[i];
  }
  void RepeatSequence() {
    WaitForTurn();
    TapShownMoves();
    WaitFor([] { return !Data().m_SkillIconCanTouch; }, 40);
  }
  void TapWrongMove() {
    WaitForTurn();
    TapMove(Data().m_CurStudioAnimationDatas.front().m_Skill == SkillIcon::SkillIcon_Hand
                ? SkillIcon::SkillIcon_Foot
                : SkillIcon::SkillIcon_Hand);
  }
};

TEST_F(DanceStudioTest, ALevelSetsTheNumberOfRounds) {
  Enter(GameRoleID::Mivo);
  const struct {
    float level;
    int row, rounds;
  } cases[] = {{-3, 1, 2}, {1, 1, 2}, {1.49f, 1, 2}, {1.5f, 2, 3}, {20, 20, 6}, {25, 20, 6}};
  for (const auto& expected : cases) {
    Record().SetGYMLevel(expected.level);
    EXPECT_EQ(Data().GetStudioSkillData().m_skillLevel, expected.row) << expected.level;
    EXPECT_EQ(Data().GetStudioSkillData().m_sequenceLength, expected.rounds) << expected.level;
  }
  // Whoever gives up again and again has fewer, also after hundreds of trainings.
  Record().SetGYMLevel(500);
  Data().ReduceLevel();
  EXPECT_EQ(Record().GYMLevel(), 19.5f);
  for (int i = 1; i < 6; ++i) Data().ReduceLevel();
  EXPECT_EQ(Data().GetStudioSkillData().m_sequenceLength, 5);
}

// And nothing else changes: the mirrors are painted on the wall.
TEST_F(DanceStudioTest, TheDancersAreSeenFromBehindInTheMirrors) {
  UseUsualScreen();
  Enter(GameRoleID::Mivo);
  RunFor(1);
  // As the camera sees them: on the screen, outlines are smoothed over some pixels beyond the rims.
  const auto look = [] {
    const Tamsel::CameraShot shot(Screen::Width(), Screen::Height());
    shot.Take(*Camera::Main());
    return shot.Read(Texture(Screen::Width(), Screen::Height()).Whole(), TextureFormat::Rgb24);
  };
  const auto seen = look();
  Find("Mirrors")->SetActive(false);
  const auto plain = look();
  int inside = 0, outside = 0;
  for (int y = 0; y < seen->Height(); ++y) {
    for (int x = 0; x < seen->Width(); ++x) {
      if (seen->Pixel(x, y) == plain->Pixel(x, y)) continue;
      const bool isMirror = y >= 768 - 492 && y <= 768 - 92;
      ++(isMirror ? inside : outside);
    }
  }
  EXPECT_GT(inside, 10000);
  EXPECT_EQ(outside, 0);
}

// One has both arms in the air, the other a leg to the side, as their pictures show.
TEST_F(DanceStudioTest, MovesLookLikeTheirButtons) {
  Enter(GameRoleID::Mivo);
  RunFor(1);
  const SceneObject& player = MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Host();
  const auto heightOf = [&](const std::string& bone) {
    return player.FindNamed("Bip001 " + bone)->Transform().Position().y;
  };
  const auto rises = [&](const char* clip, const std::string& bone, const std::string& above) {
    player.Find<KvCharacterAnimation>()->Play(std::make_shared<KvAnimationData>(clip, "", KvWrapMode::Once));
    for (int i = 0; i < 50; ++i) {
      Frames(2);
      if (heightOf(bone) > heightOf(above)) return true;
    }
    return false;
  };
  EXPECT_TRUE(rises("study_hand", "L Hand", "Head"));
  EXPECT_TRUE(rises("study_leg", "L Foot", "R Calf"));
  EXPECT_FALSE(rises("study_jump", "L Foot", "R Calf"));
}

// The narrowest screen leaves least room between the two.
TEST_F(DanceStudioTest, TheTeachersWordsCoverNoHair) {
  Screen::Simulate(1024, 768);
  Enter(GameRoleID::Mivo, 2);
  WaitFor([] { return Part("Talk")->Active(); }, 20);
  RunFor(1);
  Picture("studio-words");
  const Vector3 rim = Part("Talk")->Transform().ToWorld({UiRect::Of(*Part("Talk"))->Width(), 0, 0});
  const auto head = MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Body()->GetBone(MivoRoleBoneID::Head);
  constexpr float kPigtail = 100;
  EXPECT_LT(MivoMainController::UICamera()->WorldToScreen(rim).x,
            Camera::Main()->WorldToScreen(head->Position()).x - kPigtail);
}

// The next round is announced in the same place.
TEST_F(DanceStudioTest, PraiseStaysUntilItIsRead) {
  Enter(GameRoleID::Mivo);
  WaitForTurn();
  TapShownMoves();
  WaitFor([&] { return SizeOf("Talk") > 0.9f; });
  int frames = 0;
  for (; SizeOf("Talk") > 0.9f && frames < 300; ++frames) Frames(1);
  EXPECT_GT(frames * kFrame, 1.5);
  WaitFor([&] { return SizeOf("Round") > 0.2f; });
  EXPECT_LT(SizeOf("Talk"), 0.1f);
}

// Dances keep to the music there, but words to game time.
TEST_F(DanceStudioTest, PraiseIsGoneWhenTheNextRoundIsAnnouncedOnASlowPhone) {
  Enter(GameRoleID::Mivo);
  const auto waitSlowly = [this](const char* part) {
    WaitFor([&] { return Time::Skip(0.03), SizeOf(part) > 0.2f; });
  };
  WaitForTurn();
  TapShownMoves();
  waitSlowly("Talk");
  waitSlowly("Round");
  EXPECT_LT(SizeOf("Talk"), 0.1f);
}

// The way of a new player: the teacher explains, a hand points at each move, and at the end at the way on.
class FirstTrainingTest : public Both<DanceStudioTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, FirstTrainingTest, kBoth);

TEST_P(FirstTrainingTest, TeachesTwoMoves) {
  Enter(GetParam(), 2);
  EXPECT_FALSE(Part("BackButton")->Active());
  RunFor(1.5);
  Picture("studio-round");
  RunFor(1.6);
  Picture("studio-coach");
  RunFor(1.4);
  Picture("studio-teacher");
  WaitForTurn();
  RunFor(0.6);
  Picture("studio-turn");
  // Only the move that the hand points at can be tapped.
  TapWrongMove();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 1u);
  TapMove(Data().m_CurStudioAnimationDatas.front().m_Skill);
  RunFor(0.7);
  Picture("studio-praise");
  WaitFor([] { return !Data().m_SkillIconCanTouch; }, 40);
  RepeatSequence();
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  EXPECT_EQ(Record().FTUESceneID(), MivoSceneID::DressUp);
  EXPECT_TRUE(
      GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete(MivoSceneID::DanceStudio));
  const std::string go = "SceneManager/UI/Camera_UI/Canvas_DanceStudio/iphonexAdapt/Parent/Task1/Go";
  WaitFor([&] { return Scenes::Find(go) && Part("Hand")->Active(); }, 10);
  RunFor(1);
  Picture("studio-go");
  EXPECT_FALSE(Record().firstEnterScene(MivoSceneID::DanceStudio));
  Play::Tap(Find(go));
  WaitForScene("Dressup");
}

// However fast the moves are tapped, the frame calls for the next one, also when that was tapped just before.
TEST_F(DanceStudioTest, AFrameCallsForTheNextMove) {
  Enter(GameRoleID::Mivo, 2);
  Teach({SkillIcon::SkillIcon_Hand, SkillIcon::SkillIcon_Foot, SkillIcon::SkillIcon_Hand});
  WaitForTurn();
  TapMove(SkillIcon::SkillIcon_Hand);
  TapMove(SkillIcon::SkillIcon_Foot);
  RunFor(0.8);
  EXPECT_TRUE(ButtonOf(SkillIcon::SkillIcon_Hand).Child("Select")->Active());
  EXPECT_FALSE(ButtonOf(SkillIcon::SkillIcon_Foot).Child("Select")->Active());
}

// Over the tasks, which send the moves out of view, it would point at the floor. They may also be open when
// the player's turn begins.
TEST_F(DanceStudioTest, TheHandGoesAndComesWithTheMoves) {
  Enter(GameRoleID::Mivo);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  const auto hand = [] {
    for (const auto& guide : Scenes::FindComponents<KvGuideManager>())
      if (guide->HandClick()->ActiveInHierarchy()) return guide->HandClick();
    return Ref<SceneObject>();
  };
  const auto isTold = [] {
    return std::ranges::any_of(Scenes::FindComponents<Label>(), [](const auto& label) {
      return label->Text() == "Go!" && label->Host().ActiveInHierarchy();
    });
  };
  WaitFor(isTold, 40);
  for (int i = 0; i < 2; ++i) {
    Play::Tap(panel->Host().FindNamed("Trophy"));
    WaitForTurn();
    RunFor(0.5);
    ASSERT_TRUE(panel->Show());
    EXPECT_FALSE(hand());
    WaitFor([&] { return !panel->Show(); }, 20);
    RunFor(1);
    Picture("studio-moves-are-back");
    ASSERT_TRUE(hand());
    const auto hit = Pointers::Hit(Play::PointOf(*hand()));
    EXPECT_TRUE(hit && hit->IsBelow(ButtonOf(Data().m_CurGuidSkillIcon)));
  }
}

// A player who knows the studio: a hand points only for who rests.
class TrainingTest : public DanceStudioTest {
 protected:
  void Enter(float level, GameRoleID role = GameRoleID::Vade) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetFirstEnteredScene(MivoSceneID::DanceStudio, false);
    Record().SetGYMLevel(level);
    DanceStudioTest::Enter(role);
  }
  // Of the first level. The character still dances.
  void TapAllMoves() {
    RepeatSequence();
    WaitForTurn();
    const auto moves = Data().m_CurStudioAnimationDatas;
    for (const auto& move : moves) TapMove(move.m_Skill);
  }
  static GameDanceStudioSceneManage& Studio() {
    return *Scenes::FindComponents<GameDanceStudioSceneManage>().front();
  }
  void TapPopup(const std::string& key) {
    WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
    RunFor(0.7);
    Play::Tap(FindByKey<MivoUINormalButton>(key)->Host());
    WaitFor([] { return !MivoMainController::isPopupShowing(); }, 5);
  }
};

// Whoever was called away would have to guess. The hand leads to the end of the round, and comes again in the
// next one; who thinks, reads or watches the character dance gets none.
TEST_F(TrainingTest, AHandHelpsWhoeverHasForgottenTheMoves) {
  Enter(6);
  RepeatSequence();
  for (int i = 0; i < 2; ++i) {
    WaitForTurn();
    RunFor(12);
    MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
    RunFor(20);
    Play::PressKey(Key::Escape);
    RunFor(12);
    EXPECT_FALSE(IsGuided());
    auto moves = Data().m_CurStudioAnimationDatas;
    ASSERT_GT(moves.size(), 1u);
    TapMove(moves.front().m_Skill);
    RunFor(15.5);
    EXPECT_FALSE(IsGuided());
    RunFor(3);
    moves.erase(moves.begin());
    for (const auto& move : moves) {
      EXPECT_TRUE(IsGuided());
      EXPECT_EQ(Data().m_CurGuidSkillIcon, move.m_Skill);
      TapMove(move.m_Skill);
      RunFor(0.5);
    }
    EXPECT_FALSE(IsGuided());
  }
}

// Both dance on the beat, which comes twice a second; each move once, however fast it was tapped. While the
// phone is in a pocket the music waits, and so does its beat.
TEST_F(TrainingTest, KeepsToTheBeat) {
  Enter(1);
  std::vector<double> steps;
  int danced = 0;
  constexpr double kPause = 3.3;
  double paused = 0;
  Studio().RoleTeacher()->Animation()->m_OnPlayAnimation = [&](const KvAnimation&) {
    steps.push_back(Time::Real() - paused);
  };
  Studio().CurRole()->Animation()->m_OnPlayAnimation = [&](const KvAnimation&) {
    steps.push_back(Time::Real() - paused);
    ++danced;
  };
  RepeatSequence();
  FrameLoop::SetPaused(true);
  Time::Skip(paused = kPause);
  FrameLoop::SetPaused(false);
  RepeatSequence();
  EXPECT_EQ(danced, 3);
  ASSERT_EQ(steps.size(), 6u);
  for (const double step : steps) {
    const double beats = (step - steps.front()) * 2;
    EXPECT_NEAR(beats, std::round(beats), 0.1);
  }
  WaitFor([] { return Record().GYMLevel() == 2; }, 10);
  EXPECT_TRUE(Part("NextButton")->Active());
}

// Frames of a slow phone last longer than game time counts.
TEST_F(TrainingTest, KeepsToTheMusicOnASlowPhone) {
  Enter(1);
  Teach({SkillIcon::SkillIcon_Hand, SkillIcon::SkillIcon_Foot, SkillIcon::SkillIcon_Hand});
  KvCharacterAnimation& teacher = *Studio().RoleTeacher()->Animation();
  std::vector<double> starts;
  teacher.m_OnPlayAnimation = [&starts](const KvAnimation&) { starts.push_back(Time::Real()); };
  const auto waitSlowly = [this](const std::function<bool()>& condition) {
    WaitFor([&] { return Time::Skip(0.03), condition(); }, 30);
  };
  for (std::size_t i = 0; i < 3; ++i) {
    waitSlowly([&] { return starts.size() > i; });
    EXPECT_NEAR(starts[i] - starts[0], 2.0 * static_cast<double>(i), 0.06) << "off the beat";
    waitSlowly([&] { return Time::Real() > starts[i] + 1; });
    const double danced = teacher.animator()->Part() * teacher.GetCurAnimationClipLength();
    EXPECT_NEAR(danced, Time::Real() - starts[i], 0.1);
  }
}

// And then gives a thumbs up. Until somebody dances he only watches.
TEST_F(TrainingTest, TheTeacherClapsTheBeat) {
  Enter(1);
  RepeatSequence();
  WaitForTurn();
  const auto coach = Studio().RoleTeacher()->Animation()->animator();
  EXPECT_EQ(coach->State(), "wait_02");
  const auto moves = Data().m_CurStudioAnimationDatas;
  TapMove(moves[0].m_Skill);
  WaitFor([&] { return coach->State() == "study_clap"; }, 1);
  TapMove(moves[1].m_Skill);
  EXPECT_EQ(coach->State(), "du_ok");
}

// Beside the face of who has learned it, which is right below that button.
TEST_F(TrainingTest, AHandShowsTheWayOnOnceAllIsLearned) {
  for (const int frames : {60, 30}) {
    SCOPED_TRACE(frames);
    Time::Simulate(1.0 / frames);
    Enter(1);
    RepeatSequence();
    RepeatSequence();
    const Ref<SceneObject> hand = WaitForWayOn();
    Picture("studio-way-on");
    const auto head =
        MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Body()->GetBone(MivoRoleBoneID::Head);
    const Vector2 face(Camera::Main()->WorldToScreen(head->ToWorld({0, 0.13f, 0})));
    const Vector2 side(hand->Transform().LocalScale());
    EXPECT_GT(glm::distance(Play::PointOf(*hand) + Vector2(48, -55) * side, face), 80);
  }
  Time::Simulate(kFrame);
}

// On a phone with a notch she stands right below it.
TEST_F(DanceStudioTest, TheHandThatShowsTheWayOnCoversNoEye) {
  Screen::Simulate(1200, 540, Rect{50, 0, 1150, 540});
  Enter(GameRoleID::Mivo);
  RepeatSequence();
  RepeatSequence();
  const Ref<SceneObject> hand = WaitForWayOn();
  Picture("studio-way-on-phone");
  const auto head = MivoRoot::GetInstance<MivoRoleControl>()->CurRole->Body()->GetBone(MivoRoleBoneID::Head);
  const Vector2 face(Camera::Main()->WorldToScreen(head->ToWorld({0, 0.13f, 0})));
  // Its knuckles; the tip of the finger is the origin.
  const Vector3 knuckles = hand->Transform().ToWorld({30, -60, 0});
  EXPECT_GT(glm::distance(Vector2(MivoMainController::UICamera()->WorldToScreen(knuckles)), face), 60);
}

// However many rounds there are, the last one fills the bar, and none before.
TEST_F(TrainingTest, TheLastRoundFillsTheBar) {
  for (const auto& [level, rounds] : {std::pair(2, 3), std::pair(6, 4)}) {
    Enter(static_cast<float>(level));
    for (int i = 0; i < rounds; ++i) {
      EXPECT_EQ(Record().GYMLevel(), level) << i << " of " << rounds;
      RepeatSequence();
      RunFor(1.5);  // for the gold to arrive
      EXPECT_EQ(Part("Rounds")->Child("Text")->Get<Label>()->Text(), std::to_string(i + 1));
    }
    EXPECT_EQ(Record().GYMLevel(), level + 1) << rounds;
  }
}

TEST_F(TrainingTest, AWrongTapLeavesThreeWays) {
  Enter(2);
  RepeatSequence();
  RepeatSequence();
  EXPECT_EQ(Data().m_CurRounds, 2);
  TapWrongMove();
  WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
  RunFor(0.1);
  const auto stars =
      Scenes::FindComponent<GameDanceStudioTryAgainPopup>()->Host().FindNamed("From here")->Child("Stars");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(stars->Child(i)->Child("Reached")->Active(), i < 2) << i;

  // After a video it goes on with the moves that were right, and a new one.
  TapPopup("RVtryagain_v");
  WaitForTurn();
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 3u);
  EXPECT_EQ(Data().m_CurRounds, 2);
  Picture("studio-stars");

  const auto gold = Part("GoldScoreBar")->Child("Bar")->Child("Fill")->Get<Image>();
  const auto bar = Part("Tray")->Child("Stars")->Child("Fill")->Get<Image>();
  EXPECT_GT(gold->Fill(), 0.5f);
  EXPECT_GT(bar->Fill(), 0.5f);
  TapWrongMove();
  TapPopup("tryagain_v");
  WaitForTurn();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 1u);
  EXPECT_EQ(Data().m_CurRounds, 0);
  EXPECT_EQ(gold->Fill(), 0);
  EXPECT_EQ(bar->Fill(), 0);

  // With nothing done there is nothing to go on with, and no video is watched for it.
  TapWrongMove();
  WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
  RunFor(0.7);
  const Ref<SceneObject> popup = Scenes::FindComponent<GameDanceStudioTryAgainPopup>()->Host();
  EXPECT_FALSE(popup->FindNamed("Continue")->Child("Open")->Active());
  EXPECT_TRUE(popup->FindNamed("From here")->Child("Closed")->Active());
  MivoRoot::GetInstance<UpdateRvStatusSignal>()->Dispatch();
  EXPECT_FALSE(popup->FindNamed("Continue")->Child("Open")->Active());
  WaitFor(IsGuided, 6);
  Picture("studio-nothing-done");
  TapPopup("tryagain_x");
  EXPECT_EQ(Record().GYMLevel(), 1.5f);
}

// It begins in the studio and goes on in front of the question, which does not wait for it. Whoever answers
// at once is not still laughing when the teacher goes on.
class SlipTest : public Both<TrainingTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, SlipTest, kBoth);

TEST_P(SlipTest, TheCharacterIsSeenToLaughAboutIt) {
  Enter(2, GetParam());
  const auto stands = [] { return Studio().CurRole()->Animation()->animator()->State() == "standby"; };
  const auto handOf = [](const MivoRoleEntity& role) {
    return role.Host().Transform().ToLocal(role.Host().FindNamed("Bip001 R Hand")->Transform().Position());
  };
  RepeatSequence();
  for (const char* answer : {"RVtryagain_v", "tryagain_v"}) {
    TapWrongMove();
    WaitFor([] { return MivoMainController::isPopupShowing(); }, 1.2);
    RunFor(0.3);
    Ref<MivoRoleEntity> figure;
    for (const auto& role : Scenes::FindComponents<MivoRoleEntity>())
      if (role->Host().Transform().Position().y > 1000) figure = role;
    ASSERT_TRUE(figure);
    for (int i = 0; i < 10; ++i) {
      EXPECT_FALSE(stands());
      EXPECT_LT(glm::distance(handOf(*figure), handOf(*Studio().CurRole())), 0.1) << i;
      RunFor(0.1);
    }
    TapPopup(answer);
    Frames(1);
    EXPECT_TRUE(stands());
  }
  TapWrongMove();
  WaitFor([] { return MivoMainController::isPopupShowing(); }, 1.2);
  WaitFor(stands, 8);
}

// Also one that comes again after "go on".
TEST_F(TrainingTest, EachLengthEarnsItsGoldOnce) {
  Enter(2);
  const auto gold = NoteValues<int>(*MivoRoot::GetInstance<GoldFlyToScoreBarFinishSignal>());
  RepeatSequence();
  TapWrongMove();
  TapPopup("RVtryagain_v");
  auto& moves = Data().m_CurStudioAnimationDatas;
  WaitFor([&] { return moves.size() == 2; });
  moves.pop_back();
  RepeatSequence();
  EXPECT_THAT(*gold, testing::ElementsAre(33));
  RepeatSequence();
  EXPECT_THAT(*gold, testing::ElementsAre(33, 33));
}

// And not what an earlier popup was told.
TEST_F(TrainingTest, TheBackKeyGivesUp) {
  Enter(2);
  RepeatSequence();
  TapWrongMove();
  TapPopup("RVtryagain_v");
  TapWrongMove();
  WaitFor([] { return MivoMainController::isPopupShowing(); }, 10);
  RunFor(0.7);
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
}

// The question that was on its way would lie over the map, where nobody hears the answer.
TEST_F(TrainingTest, WhoeverLeavesAfterAWrongTapIsAskedNothing) {
  Enter(2);
  TapWrongMove();
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  EXPECT_EQ(Record().GYMLevel(), 2);
}

TEST_F(TrainingTest, AFingerThatLandsBeforeTheTurnTapsNothing) {
  Enter(2);
  WaitFor([] { return !Data().m_CurStudioAnimationDatas.empty(); }, 10);
  const bool isHand = Data().m_CurStudioAnimationDatas.front().m_Skill == SkillIcon::SkillIcon_Hand;
  const Vector2 wrong =
      Play::PointOf(ButtonOf(isHand ? SkillIcon::SkillIcon_Foot : SkillIcon::SkillIcon_Hand));
  RunFor(1);
  Play::Press(wrong);
  WaitForTurn();
  Play::Release(wrong);
  RepeatSequence();
  EXPECT_EQ(Data().m_CurRounds, 1);
}

// Small children's fingers come down twice, and older ones are quick.
TEST_F(TrainingTest, HastyFingersDanceNoWrongMove) {
  using enum SkillIcon;
  constexpr SkillIcon hand = SkillIcon_Hand, foot = SkillIcon_Foot, body = SkillIcon_Body;
  const struct {
    const char* who;
    std::vector<SkillIcon> moves, taps;
    double pause;
    bool isRight;
  } cases[] = {{"comes down twice", {hand, foot}, {hand, hand, foot, foot}, 0.12, true},
               {"taps on", {hand, foot}, {hand, hand, hand, hand, foot}, 0.3, true},
               {"is quick", {hand, foot, hand, hand, foot}, {hand, foot, hand, hand, foot}, 0.12, true},
               {"is quick and wrong", {hand, foot, body}, {hand, foot, hand}, 0.12, false},
               {"thinks, and is wrong", {hand, foot}, {hand, hand}, 0.7, false}};
  for (const auto& expected : cases) {
    Enter(2);
    Teach(expected.moves);
    WaitForTurn();
    for (const SkillIcon tap : expected.taps) {
      TapMove(tap);
      RunFor(expected.pause);
    }
    EXPECT_EQ(Data().m_CurRounds, expected.isRight) << expected.who;
    EXPECT_EQ(Data().m_CurStudioAnimationDatas.empty(), !expected.isRight) << expected.who;
  }
}

// One thumb still lies on its move as the other lands on the next, and may even lift first.
TEST_F(TrainingTest, TwoThumbsDanceEveryMove) {
  using enum SkillIcon;
  Enter(2);
  Teach({SkillIcon_Hand, SkillIcon_Foot, SkillIcon_Hand, SkillIcon_Body});
  WaitForTurn();
  const Vector2 hand = Play::PointOf(ButtonOf(SkillIcon_Hand)),
                foot = Play::PointOf(ButtonOf(SkillIcon_Foot)),
                body = Play::PointOf(ButtonOf(SkillIcon_Body));
  Play::Press(hand, 0);
  RunFor(0.15);
  Play::Press(foot, 1);
  Play::Release(hand, 0);
  RunFor(0.15);
  Play::Press(hand, 0);
  Play::Release(foot, 1);
  RunFor(0.15);
  Play::Press(body, 1);
  Play::Release(body, 1);
  Play::Release(hand, 0);
  EXPECT_EQ(Data().m_CurRounds, 1);
}

// The frame between its taps may last longer than a pause.
TEST_F(TrainingTest, AFingerThatComesDownTwiceOnASlowPhoneDancesNoWrongMove) {
  using enum SkillIcon;
  Enter(2);
  Teach({SkillIcon_Hand, SkillIcon_Foot});
  WaitForTurn();
  for (const SkillIcon move : {SkillIcon_Hand, SkillIcon_Hand, SkillIcon_Foot}) {
    Play::Tap(ButtonOf(move));
    Time::Skip(0.6);
  }
  EXPECT_EQ(Data().m_CurRounds, 1);
}

// It stays long, and comes down once more.
TEST_F(TrainingTest, ASlowFingerThatComesDownTwiceDancesNoWrongMove) {
  using enum SkillIcon;
  Enter(2);
  Teach({SkillIcon_Hand, SkillIcon_Foot});
  WaitForTurn();
  for (const SkillIcon move : {SkillIcon_Hand, SkillIcon_Hand, SkillIcon_Foot}) {
    Play::Press(Play::PointOf(ButtonOf(move)));
    RunFor(0.4);
    Play::Release(Play::PointOf(ButtonOf(move)));
    RunFor(0.2);
  }
  EXPECT_EQ(Data().m_CurRounds, 1);
}

// Its last tap comes when it is the player's turn.
TEST_F(TrainingTest, WhoeverTapsAlongWithTheTeacherDancesNoWrongMove) {
  Enter(2);
  Teach({SkillIcon::SkillIcon_Hand, SkillIcon::SkillIcon_Foot});
  for (bool isTurn = false; !isTurn;) {
    isTurn = Data().m_SkillIconCanTouch;
    TapMove(SkillIcon::SkillIcon_Foot);
    RunFor(0.27);
  }
  TapShownMoves();
  EXPECT_EQ(Data().m_CurRounds, 1);
}

TEST_F(TrainingTest, WhoeverLeavesAfterTheLastTapHasLearnedIt) {
  Enter(1);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  ASSERT_TRUE(challenge->CheckHasTask(MivoSceneID::DanceStudio));
  TapAllMoves();
  Play::PressKey(Key::Escape);
  WaitForScene("Map");
  EXPECT_EQ(Record().GYMLevel(), 2);
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::DanceStudio));
}

TEST_F(TrainingTest, WhoeverClosesTheGameAfterTheLastTapHasLearnedIt) {
  Enter(1);
  TapAllMoves();
  FrameLoop::Shutdown();
  Open("CoverPage");
  EXPECT_EQ(Record().GYMLevel(), 2);
  EXPECT_TRUE(
      GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete(MivoSceneID::DanceStudio));
}

TEST_F(TrainingTest, APauseAfterTheLastTapKeepsTheTraining) {
  Enter(1);
  TapAllMoves();
  ExpectKeptByPause([] { return static_cast<int>(Record().GYMLevel()); });
}

// It offers the battle at first, and covers neither the round's number nor the dancers.
TEST_F(TrainingTest, TheTaskPanelGivesWayToTheLesson) {
  Open("CoverPage");
  const auto challenges = GameChallengeControl::Instance();
  const auto challenge = challenges->ChallengeDatas().front();
  while (const auto task = challenge->GetNextTask()) challenge->SetComplete(task->m_sceneID);
  challenges->SetChallengeData(challenge);
  Enter(1);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  RunFor(1.5);
  EXPECT_TRUE(panel->Show());
  Picture("studio-tasks");
  WaitFor([] { return Part("Round")->ActiveInHierarchy(); }, 10);
  EXPECT_FALSE(panel->Show());
  RunFor(0.7);
  Picture("studio-round");
}

TEST_F(TrainingTest, TheTeacherWaitsForWhoReadsTheTasks) {
  Enter(1);
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  int danced = 0;
  Studio().RoleTeacher()->Animation()->m_OnPlayAnimation = [&](const KvAnimation&) { ++danced; };
  WaitFor([] { return Part("Round")->ActiveInHierarchy(); }, 10);
  Play::Tap(panel->Host().FindNamed("Trophy"));
  ASSERT_TRUE(panel->Show());
  WaitFor([&] { return !panel->Show(); }, 20);
  EXPECT_EQ(danced, 0);
  RepeatSequence();
  EXPECT_EQ(danced, 1);
  EXPECT_EQ(Data().m_CurRounds, 1);
}

// Such as the one that says why the battle is still closed. It may come at any moment, and go again before
// the move has ended.
TEST_F(TrainingTest, WhoeverLooksAwayFromTheTeacherSeesAllMovesAgain) {
  Enter(6);
  std::vector<std::string> danced;
  Studio().RoleTeacher()->Animation()->m_OnPlayAnimation = [&](const KvAnimation& clip) {
    danced.push_back(clip->AnimName);
  };
  const struct {
    std::size_t missed;  // moves that have begun by then
    double seconds;
  } cases[] = {{0, 10}, {1, 10}, {2, 0.8}};
  for (const auto& [missed, seconds] : cases) {
    SCOPED_TRACE(missed);
    danced.clear();
    WaitFor([&] { return missed == 0 ? Part("Round")->ActiveInHierarchy() : danced.size() == missed; }, 20);
    MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
    RunFor(seconds);
    EXPECT_EQ(danced.size(), missed);
    Play::PressKey(Key::Escape);
    // Whoever has missed none is not kept waiting.
    if (missed == 0) WaitFor([&] { return !danced.empty(); }, 2);
    WaitForTurn();
    std::vector<std::string> moves;
    for (const auto& move : Data().m_CurStudioAnimationDatas) moves.push_back(move.m_AnimationData->AnimName);
    danced.erase(danced.begin(), danced.begin() + static_cast<std::ptrdiff_t>(missed));
    EXPECT_EQ(danced, moves);
    RepeatSequence();
  }
  EXPECT_EQ(Data().m_CurRounds, 3);
}

// Popups that this studio has no use for itself, in templates of their own.
class StudioPopupTest : public TrainingTest {
 protected:
  static Ref<SceneObject> Show(std::string_view json) {
    const Ref<SceneObject> popup = Instantiate(Template::FromJson(json, "popup"));
    popup->SetParent(*Scenes::Find("iphonexAdapt"), Keep::Local);
    return popup;
  }
  static bool CanTouch() { return MivoMainController::Instance()->TouchEnable(); }
};

TEST_F(StudioPopupTest, AChoiceOfTheDifficultyBeginsAnew) {
  Enter(2);
  RepeatSequence();
  EXPECT_EQ(Data().m_CurRounds, 1);
  const auto popup = Show(R"({"name": "Choice", "rect": {}, "components": [{"AppModalView": {}},
    {"GameDanceStudioSelectDifficultPopup": {"popupKey": "DanceStudioSelectDifficult",
                                             "choices": ["Easy", "Difficult"]}}],
    "children": [
      {"name": "Easy", "layer": 5, "rect": {"extraSize": [100, 100], "offset": [-100, 0, 0]},
       "components": [{"Image": {}}, {"MivoUINormalButton": {"buttonId": {"second": "DanceStudio_Easy"}}}]},
      {"name": "Difficult", "rect": {"offset": [100, 0, 0]}, "components": [{"Image": {}}]}]})");
  const Ref<SceneObject> easy = popup->Child("Easy");
  Frames(2);
  EXPECT_GT(easy->Transform().LocalPosition().y, 500);
  EXPECT_FALSE(CanTouch());
  WaitFor(CanTouch, 1);
  EXPECT_NEAR(easy->Transform().LocalPosition().y, 0, 1);
  Play::Tap(easy);
  WaitFor([] { return Data().m_CurRounds == 0; }, 1);
  WaitForTurn();
  EXPECT_EQ(Data().m_CurStudioAnimationDatas.size(), 1u);
}

TEST_F(StudioPopupTest, TheResultCountsOutTheStars) {
  const struct {
    int stars;
    const char* title;
    double seconds;  // until the way out shows
  } cases[] = {{0, "Good try!", 1}, {2, "Nice work!", 1.6}, {3, "Amazing!", 1.9}};
  for (const auto& expected : cases) {
    Enter(1);
    Data().m_CurStarCount = expected.stars;
    const auto popup = Show(R"({"name": "Result", "rect": {}, "components": [{"AppModalView": {}},
      {"GameDanceStudioResultPopup": {"popupKey": "DanceStudioResult", "stars": ["A", "B", "C"],
                                      "title": "Title", "confirm": "Confirm"}}],
      "children": [
        {"name": "A", "rect": {}}, {"name": "B", "rect": {}}, {"name": "C", "rect": {}},
        {"name": "Title", "rect": {}, "components": [{"Label": {"touchable": false}}]},
        {"name": "Confirm", "layer": 5, "rect": {"extraSize": [100, 100]},
         "components": [{"Image": {}}, {"MivoUINormalButton": {"buttonId": {"first": "Popup_Close"}}}]}]})");
    RunFor(expected.seconds - 0.2);
    EXPECT_FALSE(popup->Child("Confirm")->Active()) << expected.stars;
    RunFor(0.4);
    EXPECT_TRUE(popup->Child("Confirm")->Active()) << expected.stars;
    EXPECT_EQ(popup->Child("Title")->Get<Label>()->Text(), expected.title);
    int shown = 0;
    for (const char* star : {"A", "B", "C"}) shown += popup->Child(star)->Active();
    EXPECT_EQ(shown, expected.stars);
    WaitFor(CanTouch, 2);
    Play::Tap(popup->Child("Confirm"));
    WaitForScene("Map");
  }
}

TEST_F(StudioPopupTest, CountsDownToTheStart) {
  Enter(1);
  const auto studio = Show(R"({"name": "Studio", "rect": {}, "components": [
    {"GameDanceStudioUIControl": {"skillIconParent": "Moves", "teacherTalk": "Talk", "roundTip": "Round",
                                  "countDown": "Count", "num": "Count/Number", "start": "Count/Start",
                                  "numbers": ["ui/icons/swap", "ui/icons/close"]}}],
    "children": [
      {"name": "Moves", "rect": {}}, {"name": "Talk", "rect": {}}, {"name": "Round", "rect": {}},
      {"name": "Count", "rect": {}, "children": [
        {"name": "Number", "rect": {}, "components": [{"Image": {}}]}, {"name": "Start", "rect": {}}]}]})");
  Frames(2);
  const Ref<SceneObject> count = studio->Child("Count"), number = count->Child("Number");
  EXPECT_FALSE(count->Active());
  const auto view = studio->Get<GameDanceStudioUIControl>();
  view->Run(view->ShowCountDownIEnumerator());
  RunFor(0.5);
  const auto first = number->Get<Image>()->Sprite();
  EXPECT_FALSE(count->Child("Start")->Active());
  RunFor(1);
  EXPECT_TRUE(number->ActiveInHierarchy());
  EXPECT_NE(number->Get<Image>()->Sprite(), first);
  RunFor(1);
  EXPECT_FALSE(number->Active());
  EXPECT_TRUE(count->Child("Start")->ActiveInHierarchy());
  RunFor(1);
  EXPECT_FALSE(count->Active());
}

TEST_F(TrainingTest, CanBeLeftInTheMiddleOfADance) {
  Enter(1);
  WaitForTurn();
  TapMove(Data().m_CurStudioAnimationDatas.front().m_Skill);
  MivoMainController::EnterScene(MivoSceneID::Intro);
  WaitForScene("Intro");
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
  EXPECT_EQ(role->Host().Transform().Position(), Vector3(0));
  EXPECT_EQ(role->Host().Transform().Angles(), Vector3(0));
}

}  // namespace
}  // namespace Game

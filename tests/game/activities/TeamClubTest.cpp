#include <algorithm>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleEntity.h"
#include "engine/core/Preferences.h"
#include "engine/view/Screen.h"
#include "game/activities/team-club/GameTeamClubManager.h"
#include "game/activities/team-club/TeamClubAnimationData.h"
#include "game/contest/ContestData.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameChallengeControl.h"
#include "kernel/ModelSignals.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class TeamClubTest : public ActivityTest {
 protected:
  static GameTeamClubManager& Club() { return *Scenes::FindComponent<GameTeamClubManager>(); }
  static GameTeamClubUIControl& Row() { return *Scenes::FindComponent<GameTeamClubUIControl>(); }
  static GameRoleStateModel& Roles() { return *MivoRoot::GetInstance<GameRoleStateModel>(); }

  void Enter(GameRoleID role = GameRoleID::Mivo) {
    ActivityTest::Enter(MivoSceneID::TeamClub, "TeamClub", role, kAfterTutorial);
    RunFor(1);
  }
  // Of the girls.
  void SetCrew(int left, int right) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Roles().TeamData()->SetIndex(TeamPosition::Left, true, left);
    Roles().TeamData()->SetIndex(TeamPosition::Right, true, right);
  }
  static Ref<SceneObject> Card(int index) { return Club().RoleUIItem(index)->Host(); }
  // A finger pulls the row, to the left for the next friend.
  void Pull(int direction) {
    const float way = 100.0f * static_cast<float>(-direction);
    Play::Drag({680 - way / 2, 300}, {680 + way / 2, 300});
    RunFor(0.5);
  }
  void TapKey(const std::string& key) {
    Play::Tap(FindByKey<MivoUINormalButton>(key)->Host());
    RunFor(0.5);
  }
  void TapOutfit(int index) {
    const auto tiles = Scenes::FindComponents<GameTeamClubDressItem>();
    Play::Tap(tiles.at(static_cast<std::size_t>(index))->Host());
    RunFor(0.5);
  }
  // From the room and back to it.
  void Invite(const std::string& side, int steps, int outfit, const std::string& picture = "") {
    const auto show = [&](const std::string& what) {
      if (!picture.empty()) Picture(picture + "-" + what);
    };
    TapKey("showscroll_" + side);
    show("first-card");
    for (int i = 0; i < steps; ++i) TapKey("scrolleLeft");
    show("card");
    TapKey("RoleSelectNext");
    TapOutfit(outfit);
    show("outfit");
    TapKey("RoleSelectFinish");
    show("joined");
  }
};

// The whole road: from the map and back to it, and on to the battle.
class CrewRoadTest : public Both<TeamClubTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, CrewRoadTest, kBoth);

TEST_P(CrewRoadTest, WhoWasChosenDancesInTheBattle) {
  const std::string who(EnumName(GetParam()));
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  ActivityTest::Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->ResetTaskComplete();
  challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::TeamClub;
  Play::Tap(FindByKey<MivoUINormalButton>("TeamClub")->Host());
  WaitForScene("TeamClub");
  RunFor(1);
  Picture(who + "-room");

  Invite("left", 2, 3, who + "-left");
  WaitFor([&] { return challenge->CheckTaskComplete(MivoSceneID::TeamClub); }, 5);
  RunFor(1.5);
  Picture(who + "-task");
  WaitFor([] { return !Scenes::FindComponent<ChallengePanel>()->Show(); }, 10);
  RunFor(0.5);
  Invite("right", 0, 6, who + "-right");
  RunFor(1);
  Picture(who + "-crew");
  EXPECT_EQ(Club().GetRolesIndex(), (std::vector{2, 0}));

  TapKey("deleteRight");
  Picture(who + "-one-left");
  Invite("right", 2, 7);
  EXPECT_EQ(Club().GetRolesIndex(), (std::vector{2, 3}));
  Play::PressKey(Key::Escape);
  WaitForScene("Map");

  for (const auto& task : challenge->Tasks()) challenge->SetComplete(task->m_sceneID);
  Global().m_curChallengeData = challenge;
  MivoMainController::EnterScene(MivoSceneID::Contest);
  WaitForScene("Contest");
  const auto& crew = MivoRoot::GetInstance<ContestData>()->MineTeamRoleDatas;
  ASSERT_EQ(crew.size(), 2u);
  for (const auto& [member, index, outfit] : {std::tuple(crew[0], 2, 3), std::tuple(crew[1], 3, 7)}) {
    EXPECT_EQ(member->teamIndex, index);
    for (const std::string& id : TeamData::GetDress(isGirl, outfit))
      EXPECT_THAT(member->dressItems, testing::Contains(id));
  }
}

// ---- The row

// Where a pull to the left (1) or to the right (-1) leads. Who is in the crew already is passed over.
TEST_F(TeamClubTest, FriendsPassBy) {
  struct Case {
    int left, right;  // of the crew
    int from, direction, to;
  };
  Enter();
  const int last = static_cast<int>(GameTeamClubRolesData().GetRoleDatas(true).size()) - 1;
  for (const auto& [left, right, from, direction, to] :
       {Case{-1, -1, 0, 1, 1}, Case{-1, -1, 0, -1, 0}, Case{-1, -1, last, 1, last}, Case{1, 2, 0, 1, 3},
        Case{1, 2, 3, -1, 0}, Case{last - 1, last, last - 2, 1, last - 2}, Case{0, 1, 2, -1, 2},
        Case{last, -1, last, -1, last - 1}}) {
    SCOPED_TRACE(testing::Message() << left << " " << right << " at " << from << " to " << direction);
    SetCrew(-1, -1);
    Row().Open(TeamPosition::Left);
    RunFor(0.5);
    while (Row().CurrentRoleIndex() < from) Pull(1);
    while (Row().CurrentRoleIndex() > from) Pull(-1);
    ASSERT_EQ(Row().CurrentRoleIndex(), from);
    SetCrew(left, right);
    Pull(direction);
    EXPECT_EQ(Row().CurrentRoleIndex(), to);
    EXPECT_TRUE(Card(to)->Child("Talk")->Active());
    Row().GoBack();
  }
}

// Who goes back has cut the hop onto the stand short.
TEST_F(TeamClubTest, NobodyStaysInTheAir) {
  Enter();
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  Play::Tap(FindByKey<MivoUINormalButton>("RoleSelectNext")->Host());
  const Transform& role = Row().CurrentMivoRoleEntity()->Host().Transform();
  RunFor(0.1);
  EXPECT_GT(role.LocalPosition().y, 0);
  Play::PressKey(Key::Escape);
  RunFor(0.5);
  EXPECT_EQ(role.LocalPosition().y, 0);
}

TEST_F(TeamClubTest, OpensWithWhoStandsThereOrCould) {
  SetCrew(0, 3);
  Enter();
  const auto first = [&](TeamPosition position) {
    Row().Open(position);
    RunFor(0.5);
    const int index = Row().CurrentRoleIndex();
    EXPECT_TRUE(Row().GoBack());
    return index;
  };
  EXPECT_EQ(first(TeamPosition::Right), 3);
  EXPECT_EQ(first(TeamPosition::Left), 0);
  TapKey("deleteRight");
  EXPECT_EQ(first(TeamPosition::Right), 1);
  TapKey("deleteLeft");
  EXPECT_EQ(first(TeamPosition::Left), 0);
}

TEST_F(TeamClubTest, AsManyAreInViewAsTheScreenHasRoomFor) {
  Screen::Simulate(1024, 768);
  Enter();
  const auto inView = [] {
    std::vector<int> cards;
    for (int i = 0; i < 6; ++i)
      if (Card(i)->Active()) cards.push_back(i);
    return cards;
  };
  using testing::ElementsAre;
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2));
  Row().GoBack();
  Screen::Simulate(2340, 1080);
  Frames();
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3, 4));
  const auto pullOutermost = [this] {
    const Vector2 place = Play::PointOf(*Card(4));
    Play::Drag(place, place - Vector2(100, 0));
    RunFor(0.5);
  };
  pullOutermost();
  EXPECT_EQ(Row().CurrentRoleIndex(), 1);
  Play::Tap(Card(3));
  RunFor(0.5);
  EXPECT_EQ(Row().CurrentRoleIndex(), 3);
  EXPECT_THAT(inView(), ElementsAre(1, 2, 3, 4, 5));

  // Also when it changes while they stand there.
  Screen::Resize(1024, 768);
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(2, 3, 4));
  EXPECT_NEAR(Play::PointOf(*Card(3)).x, 512, 1);
  Row().GoBack();
  Row().Open(TeamPosition::Left);
  Screen::Resize(2340, 1080);
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3, 4));
  Screen::Simulate(2340, 1080, {140, 0, 2200, 1080});  // a notch takes the room of one
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3));
  Screen::Simulate(2340, 1080);
  RunFor(0.5);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3, 4));
  pullOutermost();
  EXPECT_EQ(Row().CurrentRoleIndex(), 1);
}

// Each friend stands before the card that tells who it is, on every screen, also after fast fingers.
class CardsTest : public Both<TeamClubTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, CardsTest, kBoth);

// Not like dolls, with their arms stretched out, before the first move begins.
TEST_P(CardsTest, ShowFriendsAtEaseFromTheFirstPicture) {
  Enter(GetParam());
  Row().Open(TeamPosition::Left);
  Frames(2);
  for (int i = 0; i < 3; ++i) {
    const SceneObject& role = *Scenes::Find("Friends/Row")->Child(i);
    const auto hand = [&](const char* name) { return role.FindNamed(name)->Transform().Position().x; };
    const float reach = std::abs(hand("Bip001 L Hand") - hand("Bip001 R Hand")) / role.Transform().Scale().x;
    EXPECT_LT(reach, 0.5f) << role.Name();
  }
}

// They stand close to each other, and the one who is chosen moves. An arm may pass by.
TEST_P(CardsTest, FriendsToChooseHitNobodyInTheFace) {
  Screen::Simulate(1024, 768);
  Enter(GetParam());
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  const auto friendAt = [](int place) {
    return Scenes::Find("Friends/Row")->Child(place)->Get<MivoRoleEntity>();
  };
  const Ref<MivoRoleEntity> chosen = friendAt(1);
  const auto placeOf = [&](const std::string& bone) {
    return chosen->Host().FindNamed("Bip001 " + bone)->Transform().Position();
  };
  const auto isAtAFace = [&] {
    for (const std::string side : {"L", "R"}) {
      const Vector3 wrist = placeOf(side + " Hand"),
                    fingertip = wrist + (wrist - placeOf(side + " Forearm")) * 0.6f;
      for (const auto& neighbour : {friendAt(0), friendAt(2)}) {
        const auto head = neighbour->Body()->GetBone(MivoRoleBoneID::Head);
        const Vector3 face = head->ToWorld({0, 0.13f, 0});
        const float chin = glm::distance(face, head->Position());
        if (glm::distance(Vector2(fingertip), Vector2(face)) < 2 * chin) return true;
      }
    }
    return false;
  };
  const TeamClubAnimationData moves(GetParam() == GameRoleID::Mivo);
  for (const KvAnimation& pose : moves.PoseData()) {
    chosen->Animation()->Play(pose);
    const float length = chosen->Animation()->GetCurAnimationClipLength();
    float there = 0;
    for (float time = 0; time < length; time += 0.1f) {
      RunFor(0.1);
      if (isAtAFace()) there += 0.1f;
    }
    EXPECT_LT(there, 1) << pose->AnimName;
  }
}

// Nobody appears or vanishes in sight.
TEST_P(CardsTest, ComeFromBeyondTheScreenAndLeaveThere) {
  for (const Rect& screen : {Rect{0, 0, 1024, 768}, Rect{50, 0, 1150, 540}}) {
    Screen::Simulate(static_cast<int>(screen.x + screen.width), static_cast<int>(screen.height), screen);
    Enter(GetParam());
    Row().Open(TeamPosition::Left);
    RunFor(0.5);
    const float half = UiRect::Of(*Card(0))->Width() / 2 * screen.height / 768;
    std::vector<bool> wasThere;
    for (int i = 0; i < 6; ++i) wasThere.push_back(Card(i)->Active());
    for (const char* arrow : {"scrolleLeft", "scrollRight"}) {
      for (int step = 0; step < 5; ++step) {
        Play::Tap(FindByKey<MivoUINormalButton>(arrow)->Host());
        for (int frame = 0; frame < 30; ++frame) {
          for (int i = 0; i < 6; ++i) {
            const float x = Play::PointOf(*Card(i)).x;
            const bool isInSight = x > -half && x < screen.x + screen.width + half;
            if (wasThere[i] != Card(i)->Active()) EXPECT_FALSE(isInSight) << arrow << " " << i;
            wasThere[i] = Card(i)->Active();
          }
          Frames(1);
        }
      }
    }
  }
}

TEST_P(CardsTest, GoWithTheirFriends) {
  Enter(GetParam());
  struct Size {
    int width, height;
    float notch = 0;
  };
  for (const auto& [width, height, notch] : {Size{1280, 720}, Size{1024, 768}, Size{2340, 1080, 140}}) {
    Screen::Simulate(width, height,
                     Rect{notch, 0, static_cast<float>(width) - notch, static_cast<float>(height)});
    Frames(2);
    const std::string name = EnumName(GetParam()) + "-" + std::to_string(width);
    Picture(name + "-room");
    Row().Open(TeamPosition::Left);
    RunFor(0.7);
    const float halfCard = UiRect::Of(*Card(0))->Width() / 2 * static_cast<float>(height) / 768;
    EXPECT_GE(Play::PointOf(*Card(0)).x - halfCard, notch)
        << "the screen has changed while the row was closed";
    for (int i = 0; i < 6; ++i) {
      ASSERT_EQ(Row().CurrentRoleIndex(), i);
      const auto friendsPlace = [] {
        const Vector3 role = Row().CurrentMivoRoleEntity()->Host().Transform().Position();
        return Row().RoleCamera()->WorldToScreen(role).x;
      };
      EXPECT_NEAR(Play::PointOf(*Card(i)).x, friendsPlace(), 1);
      const Ref<SceneObject> words = Card(i)->Child("Talk");
      const float unit = static_cast<float>(height) / 768, half = UiRect::Of(*words)->Width() / 2 * unit;
      constexpr float kBackDisc = 46;
      const Vector2 back = Play::PointOf(FindByKey<MivoUINormalButton>("RoleSelectBack")->Host());
      EXPECT_GE(Play::PointOf(*words).x - half, back.x + kBackDisc * unit);
      EXPECT_LE(Play::PointOf(*words).x, static_cast<float>(width) - half);
      EXPECT_NEAR(Play::PointOf(*words->Child("Tail")).x, friendsPlace(), 60);
      EXPECT_TRUE(Card(i)->Child("Style")->Get<Image>()->Sprite()) << "no picture of what the friend dances";
      Picture(name + "-card" + std::to_string(i + 1));
      if (i == 5) break;
      // The second tap comes too soon.
      const auto arrow = FindByKey<MivoUINormalButton>("scrolleLeft");
      Play::Tap(arrow->Host());
      Play::Tap(arrow->Host());
      RunFor(0.7);
    }
    TapKey("RoleSelectNext");
    const Vector3 dressed = Row().CurrentMivoRoleEntity()->Host().Transform().Position();
    EXPECT_NEAR(Row().RoleCamera()->WorldToScreen(dressed).x, static_cast<float>(width) / 2, 1);
    Picture(name + "-outfits");
    Row().GoBack();
    Row().GoBack();
  }
}

// Each step has its buttons where those of the one before were.
TEST_F(TeamClubTest, ADoubleTapGoesOneStep) {
  Screen::Simulate(1024, 768);
  Enter();
  const auto tapTwiceAt = [this](Vector2 point) {
    constexpr double kBetween = 0.3;
    Play::Tap(point);
    RunFor(kBetween);
    Play::Tap(point);
    RunFor(0.5);
  };
  const auto tapTwice = [&](const std::string& key) {
    tapTwiceAt(Play::PointOf(FindByKey<MivoUINormalButton>(key)->Host()));
  };
  for (const char* side : {"left", "right"}) {
    SCOPED_TRACE(side);
    tapTwice(std::string("showscroll_") + side);
    EXPECT_EQ(phone.Count("RewardedAds.show"), 0) << "a friend that was under the finger";
    tapTwice("RoleSelectBack");
    EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  }
  TapKey("showscroll_left");
  tapTwice("RoleSelectNext");
  EXPECT_TRUE(Club().GetRolesIndex().empty()) << "no clothes were shown";
  tapTwice("RoleSelectFinish");
  EXPECT_EQ(Club().GetRolesIndex(), std::vector{0});
  EXPECT_FALSE(MivoMainController::SceneSwitchControl());
  tapTwice("deleteLeft");
  EXPECT_TRUE(Club().GetRolesIndex().empty());
  EXPECT_FALSE(Row().RoleCamera()->Host().Active()) << "the choice has opened";

  TapKey("showscroll_left");
  Pull(1);
  Pull(1);
  tapTwiceAt(Play::PointOf(*Card(3)));
  EXPECT_EQ(Row().CurrentRoleIndex(), 3);
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0) << "another friend has come under the finger";
}

// ---- Videos

TEST_F(TeamClubTest, AVideoOpensAFriendAndAnOutfit) {
  Enter();
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  // A finger that pulls the friends along asks for no video.
  const Vector2 locked = Play::PointOf(*Card(1));
  Play::Drag(locked, locked + Vector2(40, 0));
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);

  phone.Answer("RewardedAds.show", false);
  Pull(1);
  TapKey("RoleSelectNext");
  EXPECT_TRUE(Card(1)->Child("Talk")->ActiveInHierarchy()) << "it is still locked";
  phone.StopAnswering("RewardedAds.show");
  Pull(-1);
  Play::Tap(Card(1));
  WatchVideo();
  EXPECT_EQ(Row().CurrentRoleIndex(), 1);
  TapKey("RoleSelectNext");

  const auto top = [] { return Row().CurrentMivoRoleEntity()->Dress()->GetDressIdsByCategory("girl_top"); };
  const auto before = top();
  TapOutfit(4);
  EXPECT_EQ(top(), before);
  WatchVideo();
  EXPECT_EQ(top(), std::vector<std::string>{"girl_top_003_001"});
  EXPECT_EQ(Roles().GetRoleTeamDressIndex(true, 1), 4);
  TapKey("RoleSelectFinish");
  EXPECT_EQ(Club().GetRolesIndex(), std::vector{1});
}

// They would be locked again after the next start. Nothing on them asks for a video, a tap is answered, and
// who tries others gets them back.
TEST_P(CardsTest, WhatIsChosenAsksForNoVideo) {
  const bool isGirl = GetParam() == GameRoleID::Mivo;
  const std::string cheer = isGirl ? "com_pose01" : "du_ok";
  const auto clip = [](const Ref<MivoRoleEntity>& role) {
    return role->Animation()->CurrAnimData()->AnimName;
  };
  const auto hasBadge = [](const SceneObject& item) { return item.Child("State")->Child("Video")->Active(); };
  const auto outfit = [] { return Scenes::FindComponents<GameTeamClubDressItem>()[4]; };
  for (const std::string place : {"left", "right"}) {
    SCOPED_TRACE(place);
    const bool isLeft = place == "left";
    const std::string other = isLeft ? "right" : "left";
    if (!MivoMainController::Instance()) Open("CoverPage");
    Roles().TeamData()->SetIndex(TeamPosition::Left, isGirl, isLeft ? 1 : -1);
    Roles().TeamData()->SetIndex(TeamPosition::Right, isGirl, isLeft ? -1 : 1);
    Roles().SetRoleTeamDressIndex(isGirl, 0, 4);
    Enter(GetParam());
    TapKey("showscroll_" + other);
    EXPECT_FALSE(hasBadge(*Card(1)));
    EXPECT_TRUE(hasBadge(*Card(4)));
    Play::Tap(Card(1));
    EXPECT_EQ(clip(Scenes::Find("Friends/Row")->Child(1)->Get<MivoRoleEntity>()), cheer);
    EXPECT_EQ(Row().CurrentRoleIndex(), 0);

    TapKey("RoleSelectNext");
    EXPECT_FALSE(hasBadge(outfit()->Host()));
    for (const int index : {4, 0, 4}) {
      TapOutfit(index);
      EXPECT_EQ(clip(Row().CurrentMivoRoleEntity()), cheer);
      EXPECT_EQ(Roles().GetRoleTeamDressIndex(isGirl, 0), index);
    }
    Row().GoBack();
    Row().GoBack();
    TapKey(isLeft ? "deleteLeft" : "deleteRight");
    TapKey("showscroll_" + place);
    Play::Tap(Card(1));
    RunFor(0.5);
    EXPECT_EQ(Row().CurrentRoleIndex(), 1) << "back into the crew";
    TapKey("RoleSelectNext");
    EXPECT_TRUE(hasBadge(outfit()->Host())) << "it is another friend's";
    EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
  }
}

// ---- The task

// Whoever is in the crew already is no new member. One who stays when another goes counts.
TEST_F(TeamClubTest, OnlyANewMemberCompletesTheTask) {
  SetCrew(0, 3);
  ActivityTest::Enter(MivoSceneID::CoverPage, "CoverPage", GameRoleID::Mivo, kAfterTutorial);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  const auto isDone = [&](const std::function<void()>& action) {
    challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::TeamClub;
    challenge->m_taskDatas[0]->m_complete = false;
    Enter();
    action();
    RunFor(1);
    const bool result = challenge->CheckTaskComplete(MivoSceneID::TeamClub);
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
    return result;
  };
  EXPECT_FALSE(isDone([] { Club().CreateTeamRole(TeamPosition::Left, 0); }));
  EXPECT_TRUE(isDone([] { Club().DelateTeamRole(TeamPosition::Left); }));
  EXPECT_FALSE(isDone([] { Club().DelateTeamRole(TeamPosition::Right); }));
  EXPECT_TRUE(isDone([] { Club().CreateTeamRole(TeamPosition::Right, 5); }));
}

TEST_F(TeamClubTest, WhoInvitesAnOldFriendAgainSeesTheOpenTask) {
  SetCrew(0, -1);
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::TeamClub;
  Enter();
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  Invite("left", 0, 2);
  EXPECT_TRUE(panel->Show());
  EXPECT_FALSE(challenge->CheckTaskComplete(MivoSceneID::TeamClub));
  Invite("left", 2, 2);
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::TeamClub));
}

// As it lands the tasks close, and the room slides back below it.
TEST_F(TeamClubTest, AFingerMeansTheFriendsPlaceThatSlidesAway) {
  for (const double held : {0.1, 0.2, 0.4}) {
    SetCrew(-1, -1);
    GameChallengeControl::Instance()->CurrentChallengeData()->ResetComplete();
    AskFor(MivoSceneID::TeamClub);
    Enter();
    Invite("left", 0, 2);
    ASSERT_TRUE(Scenes::FindComponent<ChallengePanel>()->Show());
    RunFor(1);
    const Vector2 place = Play::PointOf(*Find("Add right")->Child("Button"));
    Play::Press(place);
    RunFor(held);
    Play::Release(place);
    EXPECT_TRUE(Row().GoBack()) << held;
  }
}

// A new friend can only join a full crew once another one has left it.
TEST_F(TeamClubTest, AHandShowsHowTheTaskBegins) {
  UseUsualScreen();
  const auto handOver = [](const SceneObject& button) {
    const auto hand = Scenes::FindComponent<KvGuideManager>()->HandClick();
    return hand->Active() && glm::distance(Play::PointOf(*hand), Play::PointOf(button)) < 60;
  };
  SetCrew(0, 3);
  Enter();
  EXPECT_FALSE(IsGuided()) << "nothing is asked for";
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  const auto enterWithTask = [&](int left, int right) {
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    WaitForScene("CoverPage");
    challenge->ResetTaskComplete();
    challenge->m_taskDatas[0]->m_sceneID = MivoSceneID::TeamClub;
    SetCrew(left, right);
    Enter();
  };
  enterWithTask(0, -1);
  EXPECT_FALSE(IsGuided()) << "there is a place, and its button calls";
  enterWithTask(-1, -1);
  EXPECT_TRUE(handOver(*Find("Add left")->Child("Button")));
  enterWithTask(0, 3);
  Picture("full-crew");
  EXPECT_TRUE(handOver(FindByKey<MivoUINormalButton>("deleteLeft")->Host()));

  // The tick waits for who takes the place.
  TapKey("deleteLeft");
  RunFor(1);
  EXPECT_TRUE(challenge->CheckTaskComplete(MivoSceneID::TeamClub));
  EXPECT_TRUE(FindByKey<MivoUINormalButton>("ButtonNext")) << "who wants nobody else cannot go on";
  EXPECT_TRUE(handOver(*Find("Add left")->Child("Button")));
  const auto panel = Scenes::FindComponent<ChallengePanel>();
  EXPECT_FALSE(panel->Show());
  Invite("left", 2, 2);
  EXPECT_TRUE(panel->Show());
  EXPECT_FALSE(IsGuided());

  // The shortest way: the first friend, as she is, with a hasty finger at the end.
  challenge->ResetComplete();
  enterWithTask(-1, -1);
  TapKey("showscroll_left");
  WaitFor([&] { return IsGuided() && handOver(FindByKey<MivoUINormalButton>("RoleSelectNext")->Host()); }, 6);
  TapKey("RoleSelectNext");
  const Vector2 tick = Play::PointOf(FindByKey<MivoUINormalButton>("RoleSelectFinish")->Host());
  Play::Tap(tick);
  Play::Tap(tick);
  RunFor(1);
  EXPECT_FALSE(IsGuided());
  EXPECT_TRUE(Scenes::FindComponent<ChallengePanel>()->Show());
  WaitFor(IsGuided, 12);  // to the way on
}

// ---- Leaving

// The phone ends the game without notice. Friends come in clothes of their own only once: later these would
// take the place of what the player has chosen.
TEST_F(TeamClubTest, CrewAndClothesSurviveASuddenEnd) {
  Enter(GameRoleID::Vade);
  Invite("right", 2, 5);
  Remember("end");
  StartFrom("end");
  Enter(GameRoleID::Vade);
  Picture("restarted");
  EXPECT_EQ(Club().GetRoleIndex(TeamPosition::Left), -1);
  EXPECT_EQ(Club().GetRoleIndex(TeamPosition::Right), 2);
  EXPECT_EQ(Club().GetRoleDressIndex(2), 5);
  EXPECT_EQ(Club().GetRoleDressIndex(3), 3) << "the own outfit of who has not been given another";
  const auto member = Scenes::Find("Crew")->Find<MivoRoleEntity>();
  ASSERT_TRUE(member);
  for (const std::string& id : TeamData::GetDress(false, 5))
    EXPECT_TRUE(member->Dress()->ItemIsDressed(id)) << id;
}

// A phone that wakes up reads their record anew, and they come one by one.
TEST_F(TeamClubTest, FriendsComeWhileTheServerSendsTheirRecord) {
  Open("CoverPage");
  MivoMainController::EnterScene(MivoSceneID::TeamClub);
  WaitFor([] {
    MivoRoot::GetInstance<Orvane::SyncStatesSignal>()->Dispatch({"GameRoleState"});
    return Scenes::Name() == "TeamClub" && !MivoMainController::SceneSwitchControl();
  });
  EXPECT_EQ(Find("Friends/Row")->ChildCount(), std::ssize(Roles().TeamData()->GetRoleDatas(true)));
}

// The phone's settings know neither a sister who has just signed in, nor what was chosen on another phone.
TEST_F(TeamClubTest, FriendsWearWhatThePlayersRecordSays) {
  const auto outfits = [] {
    std::vector<std::vector<std::string>> all;
    for (const auto& role : Scenes::Find("Friends/Row")->FindAll<MivoRoleEntity>(Scope::All)) {
      all.push_back(role->Dress()->GetAllDressIds());
      std::ranges::sort(all.back());
    }
    return all;
  };
  const std::string state = MivoDressStateData().GetStateName();
  const auto goOnWith = [&](const std::string& record) {
    ActivityTest::Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial);
    MivoRoot::GetInstance<IGameDB>()->SyncState(state, record);
    MivoRoot::GetInstance<Orvane::SyncStatesSignal>()->Dispatch({state});
    Enter();
  };
  Enter();
  const auto own = outfits();
  Invite("left", 2, 5);
  const auto chosen = outfits();
  ASSERT_NE(own, chosen);
  const std::string record = ToJson(*MivoRoot::GetInstance<MivoDressStateModel>()->GetState());
  goOnWith("{}");
  EXPECT_EQ(outfits(), own) << "a sister's";
  Preferences::DeleteAll();
  goOnWith(record);
  EXPECT_EQ(outfits(), chosen) << "on another phone";
}

TEST_F(TeamClubTest, CanBeLeftInTheMiddleOfASwipe) {
  Enter();
  Row().Open(TeamPosition::Left);
  RunFor(0.5);
  Pull(1);
  Play::Press({680, 300});
  Play::Move({580, 300});
  MivoMainController::EnterScene(MivoSceneID::Intro);
  Play::Move({480, 300});
  WaitForScene("Intro");
  Play::Release({480, 300});
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  const auto& player = MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
  EXPECT_EQ(player->Host().Transform().Position(), Vector3(0));
}

// Somebody is in the crew already, and the next friend in the row would ask for a video.
TEST_F(TeamClubTest, AHandLeadsToTheSecondFriend) {
  ActivityTest::Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial);
  AskFor(MivoSceneID::TeamClub);
  SetCrew(0, -1);
  ActivityTest::Enter(MivoSceneID::TeamClub, "TeamClub", GameRoleID::Mivo, kAfterTutorial);
  for (const std::string key :
       {"showscroll_right", "scrolleLeft", "RoleSelectNext", "RoleSelectFinish", "ButtonNext"}) {
    SCOPED_TRACE(key);
    WaitFor(IsGuided, 20);
    RunFor(0.5);
    Picture("second-friend-" + key);
    const auto guides = Scenes::FindComponents<KvGuideManager>();
    const auto guide =
        std::ranges::find_if(guides, [](const auto& one) { return one->HandClick()->ActiveInHierarchy(); });
    ASSERT_NE(guide, guides.end());
    const Vector2 fingertip = Play::PointOf(*(*guide)->HandClick());
    const auto button = Pointers::Hit(fingertip)->FindAbove<MivoUINormalButton>();
    ASSERT_TRUE(button);
    EXPECT_EQ(button->ButtonKey(), key);
    Play::Tap(fingertip);
    RunFor(2);
  }
}

}  // namespace
}  // namespace Game

// What a player prepares for a battle: the stage and the dance.
#include "characters/KvCharacterAnimation.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Particles.h"
#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/common/GameButtonStateControl.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/GameDanceSelectSkillItemButton.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/GameMusicControl.h"
#include "game/contest/TeamControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "scenes-ui/SoundManager.h"
#include "studio/modules/GameAssetPreInitSample.h"
#include "studio/sound/MivoAudio.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

const std::string kStage = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/StageDesign",
                  kMoves = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/MovePicker";

class DesignTest : public ActivityTest {
 protected:
  static ContestData& Battle() { return *MivoRoot::GetInstance<ContestData>(); }

  void Enter(GameRoleID role, EChallengeLocationType location, int battlesBefore = 2) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    const auto challenge = std::make_shared<ChallengeData>();
    challenge->Init();
    challenge->m_locationData->m_locationType = location;
    Global().m_curChallengeData = challenge;
    Record().SetShowCompleteTimes(battlesBefore);
    ActivityTest::Enter(MivoSceneID::Contest, "Contest", role, battlesBefore == 0 ? 4 : kAfterTutorial);
    RunFor(1);
  }
  void Tap(const Ref<SceneObject>& object, double seconds = 1.2) {
    Play::Tap(object);
    RunFor(seconds);
  }

  // ---- The stage

  Ref<SceneObject> Category(const std::string& name) {
    return Find(kStage + "/Right/Panel/Categories/Window/Grid/dance_" + name);
  }
  Ref<SceneObject> Item(const std::string& name) {
    return Find(kStage + "/Right/Panel/Items/Window/Grid/_" + name);
  }
  // All that stand there whose names contain this.
  std::vector<std::string> Parts(const std::string& kind) {
    std::vector<std::string> names;
    const Ref<SceneObject> stage = Find("Stage/Parts");
    for (int i = 0; i < stage->ChildCount(); ++i) {
      if (stage->Child(i)->Name().find(kind) != std::string::npos) names.push_back(stage->Child(i)->Name());
    }
    return names;
  }

  // ---- The moves

  static Ref<GameDanceSkillListItemButton> Move(std::size_t index) {
    return Scenes::FindComponents<GameDanceSkillListItemButton>().at(index);
  }
  Ref<SceneObject> Place(const std::string& name) { return Find(kMoves + "/Top/Slots/Slot " + name); }
  // The numbers of the moves in the places, 0 for none.
  std::vector<int> Routine() {
    std::vector<int> moves;
    for (const auto& place :
         Find(kMoves + "/Top/Slots")->FindAll<GameDanceSelectSkillItemButton>(Scope::All)) {
      moves.push_back(place->IsFill() ? place->SkillData()->Index : 0);
    }
    return moves;
  }
  bool MayDance() { return Find(kMoves + "/Right/Done")->Child("Next")->Active(); }
};

TEST_F(DesignTest, SparksRunAlongWhatChanges) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  const auto sparks = [] {
    const auto all = Scenes::FindComponents<Particles>();
    return std::ranges::count_if(all, [](const Ref<Particles>& particles) {
      return particles->Alive() && particles->Host().Path().find("/Effect/") != std::string::npos;
    });
  };
  EXPECT_EQ(sparks(), 0);
  Tap(Item("Decorate_003"), 0.3);
  EXPECT_GT(sparks(), 0);
}

TEST_F(DesignTest, AStageIsDressed) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const bool isDay = role == GameRoleID::Mivo;
    const std::string time = isDay ? "day" : "night", picture = isDay ? "girl-day-" : "boy-night-";
    SCOPED_TRACE(time);
    Enter(role, isDay ? EChallengeLocationType::Street : EChallengeLocationType::Subway);
    Picture(picture + "1-stage");
    const Ref<SceneObject> next = Find(kStage)->Child("Next");
    EXPECT_FALSE(next->Active());
    const auto speaker = Find("Stage/Parts")->Child("Contest_Scene/speaker_001");
    Tap(Item("Decorate_001"));
    EXPECT_TRUE(next->Active());
    EXPECT_TRUE(speaker) << "the one that was there already";
    const SceneObject& dancer = Battle().MyTeam->MainDancerControl()->Host();
    EXPECT_FALSE(dancer.Active());
    Tap(Item("Decorate_003"), 0.3);
    EXPECT_TRUE(dancer.Active()) << "the crew tries the loudspeakers";
    Picture(picture + "2-speaker");
    EXPECT_EQ(Parts("speaker"), std::vector<std::string>{"Contest_Scene/speaker_003"});
    RunFor(1);

    Tap(Category("Floor"));
    Tap(Item("Floor_003"), 0.5);
    Picture(picture + "3-floor");
    const std::string floor = "Contest_Scene/" + time + "_graffiti_ground_00";
    EXPECT_EQ(Parts("ground"), (std::vector{floor + "1", floor + "3"})) << "one dissolves into the other";
    RunFor(0.7);
    EXPECT_EQ(Parts("ground"), std::vector{floor + "3"});

    Tap(Category("Wall"));
    Picture(picture + "4-walls");
    Tap(Item("Wall_003"), 0.5);
    Picture(picture + "5-wall");
    RunFor(1);
    Picture(picture + "6-wall");

    EXPECT_FALSE(dancer.Active());
    Tap(Category("Music"));
    EXPECT_TRUE(dancer.Active()) << "the crew tries the song";
    Tap(Item("Music_003"));
    Picture(picture + "7-music");
    Scenes::FindComponents<ContestDesignStageControl>().at(0)->UpdateMusic(5);
    EXPECT_EQ(Parts("audio").back(), "Contest_Scene/audio_005");
    EXPECT_EQ(Battle().MineMusicIndex, 3);
    // Records name the parts as they are by day.
    EXPECT_EQ(Battle().m_CurDanceStageData,
              (std::vector<std::string>{"Contest_Scene/day_graffiti_ground_003", "Contest_Scene/speaker_003",
                                        "Contest_Scene/day_graffiti_wall_003", "Contest_Scene/audio_003"}));
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// The spotlights would hang before it, also after a look at the moves.
TEST_F(DesignTest, NothingHidesTheWall) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Subway);
  const Ref<SceneObject> lights = Find("Stage")->Child("Spotlights");
  EXPECT_TRUE(lights->Active());
  Tap(Category("Wall"));
  Tap(Item("Wall_003"));
  EXPECT_FALSE(lights->Active());
  Tap(Find(kStage + "/Next"));
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_TRUE(Find(kStage + "/Next"));
  EXPECT_FALSE(lights->Active());
}

// Whoever takes long to choose a song sees all moves, and then the first one again.
TEST_F(DesignTest, TheCrewDancesForAsLongAsASongIsChosen) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  Tap(Category("Music"));
  const auto& moves = MivoRoot::GetInstance<ContestGlobalData>()->GameSkillsConfigDatas(RoleGender::Female);
  const auto dancer = MivoRoot::GetInstance<MivoRoleControl>()->CurRole;
  Time::SetScale(10);
  for (const auto& move : {moves.back(), moves.front()}) {
    WaitFor([&] { return dancer->Animation()->CurrAnimData()->Key == move->AnimName; }, 30);
  }
  Time::SetScale(1);
}

TEST_F(DesignTest, ALockedPartIsPickedOnceItIsOpen) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Subway);
  Tap(Item("Decorate_002"));
  EXPECT_EQ(Parts("speaker"), std::vector<std::string>{"Contest_Scene/speaker_001"});
  WatchVideo();
  EXPECT_EQ(Parts("speaker"), std::vector<std::string>{"Contest_Scene/speaker_002"});
}

// Every fourth one from the second on wants a video.
TEST_F(DesignTest, LocksStandAtTheirPlaces) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  Tap(Category("Music"));
  std::vector<int> locked;
  for (int i = 1; i <= 10; ++i) {
    const auto item = Item(Format("Music_{0:D3}", i));
    if (!item->Find<GameButtonStateControl>(Scope::All)->IsPurchased()) locked.push_back(i);
  }
  EXPECT_EQ(locked, (std::vector{2, 6, 10}));
}

TEST_F(DesignTest, ASongOfTheirOwnTakesThePlaceOfTheStages) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  const auto music = [&] { return Find("Stage/Parts")->Find<SoundSource>(Scope::All); };
  EXPECT_TRUE(music()->Playing());
  const auto pick = [&](const std::string& library) {
    phone.Send("OnPickedSongFrom" + library, "7", "iOSMusic");
    RunFor(0.5);
    ASSERT_TRUE(Battle().havePickedSong);
    EXPECT_EQ(Battle().pickedSongInfo->SongId, "7");
    EXPECT_FALSE(music()->Playing());
  };
  // All buttons show that there is music again.
  MivoRoot::GetInstance<AppleMusicSoundSignal>()->Dispatch(true);
  bool isPaused = true;
  const AppleMusicSoundSignal::Listener listener([&](bool pause) { isPaused = pause; });
  MivoRoot::GetInstance<AppleMusicSoundSignal>()->AddListener(listener);
  pick("LocalMusic");
  EXPECT_FALSE(isPaused);
  MivoRoot::GetInstance<AppleMusicSoundSignal>()->RemoveListener(listener);
  Tap(Category("Music"));
  Tap(Item("Music_003"));
  EXPECT_FALSE(Battle().havePickedSong);
  EXPECT_FALSE(Battle().pickedSongInfo) << "the battle's video would have the other song";
  EXPECT_TRUE(music()->Playing());

  // One that has to be streamed cannot be played here.
  pick("AppleMusic");
  MivoRoot::GetInstance<MusicManager>()->MusicPlayBySongInfo(Battle().pickedSongInfo);
  EXPECT_FALSE(Battle().havePickedSong);
}

TEST_F(DesignTest, AnimationsCommandTheMusic) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  const auto control = Scenes::FindComponent<GameMusicControl>();
  const auto isHeard = [&] { return Find("Stage/Parts")->Find<SoundSource>(Scope::All)->Playing(); };
  control->Call("PauseAnimBgMusic", true);
  EXPECT_FALSE(isHeard());
  control->Call("PauseAnimBgMusic", false);
  EXPECT_TRUE(isHeard());
  control->Call("StopAnimBgMusic", false);
  RunFor(0.9);
  EXPECT_TRUE(isHeard()) << "it fades";
  RunFor(0.2);
  EXPECT_FALSE(isHeard());
  control->Call("PlayAnimBgMusic");
  EXPECT_TRUE(isHeard());
  control->Call("StopAnimBgMusic", true);
  EXPECT_FALSE(isHeard());

  MivoAudio::SetLayerEnable(SoundLayer::Music, false);
  control->Call("PlayAnimBgMusic");
  EXPECT_FALSE(isHeard());
  MivoAudio::SetLayerEnable(SoundLayer::Music, true);
}

// A battle without moves is a dull one, but it has an end.
TEST_F(DesignTest, ABattleWithoutMovesOpensAndEnds) {
  Open("CoverPage");
  // They lie in a bundle that nobody has loaded.
  const std::string type = R"(", "Type": ")" + TypeOf<TextAsset>().FullName() + R"("})";
  ASSERT_TRUE(ResourceManager::Init(
      R"({"LocationDatas": [{"Id": "far", "Location": 1, "AssetBundleDatas": [{"Id": "moves", "ResourceDatas": [
          {"Path": "Config/MoveConfig_girl)" +
      type + R"(, {"Path": "Config/MoveConfig_boy)" + type + "]}]}]}"));
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  EXPECT_TRUE(HasLogged("Config/MoveConfig_girl"));
  EXPECT_TRUE(Scenes::FindComponents<GameDanceSkillListItemButton>().empty());
  EXPECT_TRUE(Battle().OppoentGameSkillsDatas.empty());
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  WaitFor([] { return Battle().curDanceStep == ContestStep::ShowFinalScore; }, 60);
  ResourceManager::Reset();
  GameAssetHelperSample::Instance().Reset();
}

// On the widest screens the moves keep together, in a tray of their own width.
TEST_F(DesignTest, AWideScreenDoesNotStretchTheMoves) {
  Screen::Simulate(1792, 768);
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  Tap(Item("Decorate_001"));
  Tap(Find(kStage + "/Next"));
  Picture("wide");
  const Ref<SceneObject> list = Find(kMoves + "/Bottom/Moves/List");
  const UiRect &window = *UiRect::Of(*list), &moves = *UiRect::Of(*list->Child("Window")->Child("Grid"));
  EXPECT_LE(window.Width(), 1500);
  EXPECT_GE(moves.Width(), window.Width()) << "there is a gap";
  EXPECT_NEAR(Play::PointOf(*list).x, 1792 / 2, 1);
}

TEST_F(DesignTest, MovesThatAreSpokenOfGlowInSight) {
  Screen::Simulate(1024, 768);
  Open("CoverPage");
  Record().SetHintBattle(false);
  Enter(GameRoleID::Vade, EChallengeLocationType::Subway, 1);
  Tap(Item("Decorate_001"));
  Tap(Find(kStage + "/Next"));
  ASSERT_TRUE(FTUEDoDialogEvent::m_isRunning);
  Picture("spoken-of");
  const SceneObject& dancer = Battle().MyTeam->MainDancerControl()->Host();
  EXPECT_FALSE(dancer.Active()) << "the speaker's twin";
  const UiRect& tray = *UiRect::Of(*Find(kMoves + "/Bottom/Moves/Tray"));
  const float edge = MivoMainController::UICamera()->WorldToViewport(tray.ToWorld({tray.Area().High(), 0})).y;
  EXPECT_NEAR(Find("Parent(Clone)")->Find<Camera>(Scope::All)->Viewport().y, edge, 0.01f)
      << "it does not stand behind the moves";
  const auto glowInSight = [] {
    return std::ranges::any_of(Scenes::FindComponents<GameDanceSkillListItemButton>(), [](const auto& move) {
      return move->Host().FindNamed("light")->Active() && Play::PointOf(move->Host()).x < 1000;
    });
  };
  EXPECT_TRUE(glowInSight());
  RunFor(1);
  Play::Tap(Find(kMoves));
  WaitFor([&] { return dancer.Active(); }, 5);
  EXPECT_TRUE(FTUEDoDialogEvent::m_isRunning) << "the stage was empty after the speaker had left";
  WaitFor([] { return !FTUEDoDialogEvent::m_isRunning; }, 5);
  Frames(2);
  EXPECT_TRUE(dancer.Active());

  // Who goes away and comes back finds them, without the words.
  Enter(GameRoleID::Vade, EChallengeLocationType::Subway, 1);
  Tap(Item("Decorate_001"));
  Tap(Find(kStage + "/Next"));
  EXPECT_FALSE(FTUEDoDialogEvent::m_isRunning);
  EXPECT_TRUE(glowInSight());
}

TEST_F(DesignTest, AHandHelpsWhoeverRests) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 5);
  const auto pointsAt = [](const SceneObject& button) {
    return std::ranges::any_of(Scenes::FindComponents<KvGuideManager>(), [&](const auto& guide) {
      const auto& hand = guide->HandClick();
      return hand->ActiveInHierarchy() && glm::distance(Play::PointOf(*hand), Play::PointOf(button)) < 80;
    });
  };
  RunFor(8);
  Picture("rest-at-stage");
  EXPECT_TRUE(pointsAt(*Item("Decorate_003")));
  Tap(Item("Decorate_003"));
  EXPECT_FALSE(pointsAt(*Item("Decorate_003")));
  RunFor(8);
  Picture("rest-at-chosen-stage");
  EXPECT_TRUE(pointsAt(*Find(kStage + "/Next")));
  Tap(Find(kStage + "/Next"));
  RunFor(8);
  Picture("rest-at-moves");
  EXPECT_TRUE(pointsAt(Scenes::FindComponents<GameDanceSkillListItemButton>().front()->Host()));
}

TEST_F(DesignTest, WhatHelpsGlowsAfterALoss) {
  const auto glows = [](const auto& items) {
    return std::ranges::any_of(items, [](const auto& item) {
      const auto light = item->Host().FindNamed("light");
      return light && light->Active();
    });
  };
  Open("CoverPage");
  Record().SetHintDU(true);
  for (const bool isWon : {false, true}) {
    SCOPED_TRACE(isWon);
    Record().SetLastContestWin(isWon);
    Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 5);
    Tap(Item("Decorate_001"));
    Tap(Find(kStage + "/Next"));
    Picture(isWon ? "after-win-moves" : "after-loss-moves");
    EXPECT_EQ(glows(Scenes::FindComponents<GameDanceSkillListItemButton>()), !isWon);
    ActivityTest::Enter(MivoSceneID::DressUp, "Dressup", GameRoleID::Mivo, kAfterTutorial);
    RunFor(2);
    Picture(isWon ? "after-win-clothes" : "after-loss-clothes");
    EXPECT_EQ(glows(Scenes::FindComponent<MivoDressupUIControl>()->ItemButtons()), !isWon);
  }
}

// What has brought its fans calls no more, also for whoever goes back to the stage, or comes again the next
// day.
TEST_F(DesignTest, AUsedBonusGlowsNoMore) {
  const auto toMoves = [this] {
    Tap(Item("Decorate_001"));
    Tap(Find(kStage + "/Next"));
  };
  const auto glowing = [this] {
    std::vector<std::string> names;
    for (const auto& move : Scenes::FindComponents<GameDanceSkillListItemButton>())
      if (move->Host().FindNamed("light")->Active()) names.push_back(move->m_DanceSkillData->AnimName);
    if (Place("bonus")->Child("Glow")->Active()) names.emplace_back("gift");
    return names;
  };
  Open("CoverPage");
  Record().SetHintBattle(true);
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 1);
  toMoves();
  auto expected = glowing();
  ASSERT_GT(expected.size(), 2u);
  EXPECT_EQ(expected.back(), "gift");
  for (int i = 0; i < 4; ++i) Tap(Move(9)->Host());
  Tap(Move(8)->Host());
  WatchVideo();
  EXPECT_EQ(Record().BounsCount(), 2) << "a glowing move in the gift";
  Tap(Place("bonus")->Child("Delete"));
  Tap(Find(kMoves + "/Left/Back/Button"));
  toMoves();
  expected.pop_back();
  std::erase(expected, Move(8)->m_DanceSkillData->AnimName);
  EXPECT_EQ(glowing(), expected);
  Remember("evening");
  StartFrom("evening");
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 1);
  toMoves();
  EXPECT_EQ(glowing(), expected) << "the next day";
}

TEST_F(DesignTest, ADanceIsPutTogether) {
  UseUsualScreen();
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const bool isDay = role == GameRoleID::Mivo;
    const std::string picture = isDay ? "girl-day-" : "boy-night-";
    Enter(role, isDay ? EChallengeLocationType::Street : EChallengeLocationType::Subway);
    Tap(Item("Decorate_001"));
    Tap(Find(kStage + "/Next"));
    Picture(picture + "8-moves");
    const int bonus = Record().BounsCount();
    Tap(Move(0)->Host(), 0.1);
    Picture(picture + "9-move-flies");
    RunFor(1);
    for (const std::size_t i : {1u, 2u, 3u}) Tap(Move(i)->Host());
    EXPECT_EQ(Routine(), (std::vector{1, 2, 3, 4, 0}));
    EXPECT_TRUE(MayDance());
    Picture(picture + "a-four");

    Tap(Place("2")->Child("Delete"));
    EXPECT_FALSE(MayDance());
    Tap(Move(4)->Host());
    EXPECT_EQ(Routine(), (std::vector{1, 5, 3, 4, 0}));
    // The bonus place counts once.
    for (int i = 0; i < 2; ++i) {
      Tap(Move(5)->Host(), 2);
      Picture(picture + "b-bonus");
      EXPECT_EQ(Routine().back(), 6);
      EXPECT_EQ(Record().BounsCount(), bonus + 1);
      if (i == 0) Tap(Place("bonus")->Child("Delete"));
      EXPECT_TRUE(MayDance());
    }
    Tap(Move(6)->Host());
    EXPECT_EQ(Routine(), (std::vector{1, 5, 3, 4, 6})) << "there is no room for it";
    Tap(Find(kMoves + "/Right/Done/Show"), 3);
    Picture(picture + "c-rehearsal");

    Tap(Find(kMoves + "/Right/Done/Next"));
    std::vector<int> moves;
    for (const auto& move : Battle().m_SelectSkills) moves.push_back(move->Index);
    EXPECT_EQ(moves, (std::vector{1, 5, 3, 4, 6}));
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
    // Who comes again before the battle is danced finds none there.
    Enter(role, isDay ? EChallengeLocationType::Street : EChallengeLocationType::Subway);
    Tap(Item("Decorate_001"));
    Tap(Find(kStage + "/Next"));
    for (const std::size_t i : {0u, 1u, 2u, 3u, 4u}) Tap(Move(i)->Host());
    EXPECT_EQ(Record().BounsCount(), bonus + 1);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// Game time falls behind there, but fingers do not wait until a part has come, or a move flown to its place.
TEST_F(DesignTest, NoTapIsLostOnASlowPhone) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  const auto tap = [this](const Ref<SceneObject>& object, double seconds) {
    Play::Tap(object);
    for (const double end = Time::Real() + seconds; Time::Real() < end; Frames(1)) Time::Skip(1 / 20.0);
  };
  tap(Item("Decorate_003"), 1.2);
  tap(Find(kStage + "/Next"), 2.5);
  for (const std::size_t i : {0u, 1u, 2u, 3u, 4u}) tap(Move(i)->Host(), 0.3);
  EXPECT_THAT(Routine(), testing::Not(testing::Contains(0)));
}

// Four moves are enough to go on, but only the fifth wins some battles.
TEST_F(DesignTest, TheHandLeadsToTheGiftBeforeTheBattle) {
  Screen::Simulate(1024, 768);
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 0);
  const auto pointedAt = [] {
    std::vector<std::size_t> moves;
    for (std::size_t i = 0; i < Scenes::FindComponents<GameDanceSkillListItemButton>().size(); ++i) {
      if (Move(i)->Host().Child("Hand")->Active()) moves.push_back(i);
    }
    return moves;
  };
  const Ref<SceneObject> next = Find(kMoves + "/Right/Done")->Child("Next");
  const auto isLedOn = [&] { return next->Active() && next->Child("Hand")->Active(); };
  for (const std::size_t i : {1u, 0u, 3u, 4u}) Tap(Move(i)->Host());
  Picture("gift");
  EXPECT_TRUE(MayDance());
  EXPECT_FALSE(isLedOn());
  EXPECT_EQ(pointedAt(), std::vector<std::size_t>{2});
  EXPECT_GT(Place("bonus")->Transform().LocalScale().x, 1.01f) << "it beats";

  Tap(Move(2)->Host());
  Picture("gift-full");
  EXPECT_TRUE(isLedOn());
  EXPECT_EQ(pointedAt(), std::vector<std::size_t>{});
  EXPECT_EQ(Place("bonus")->Transform().LocalScale(), Vector3(1));

  // A video opens a move only for a free place.
  const auto locked = Move(8);
  ASSERT_TRUE(locked->IsLocked());
  Play::Drag(Play::PointOf(Move(6)->Host()), Play::PointOf(Move(3)->Host()));
  RunFor(1);
  Tap(locked->Host());
  EXPECT_EQ(phone.Count("RewardedAds.show"), 0);
  EXPECT_TRUE(locked->IsLocked());
  // A small finger hits the cross also beside its middle.
  const float reach = 42;
  Play::Tap(Play::PointOf(*Place("bonus")->Child("Delete")) - Vector2(reach, 0));
  RunFor(1);
  EXPECT_FALSE(isLedOn());
  for (const char* place : {"1", "4"}) {
    Play::Tap(Play::PointOf(*Place(place)->Child("Delete")) + Vector2(reach, 0));
    RunFor(1);
  }
  EXPECT_EQ(Routine(), (std::vector{0, 1, 4, 0, 0}));
  EXPECT_EQ(pointedAt(), std::vector<std::size_t>{});
  Tap(locked->Host());
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
  WatchVideo();
  EXPECT_EQ(Routine(), (std::vector{9, 1, 4, 0, 0}));
}

TEST_F(DesignTest, MovesAreDragged) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street, 0);
  Picture("first-time");
  EXPECT_TRUE(Move(0)->Host().Child("Hand")->Active());
  EXPECT_FALSE(Find(kMoves + "/Left/Back")->Child(0)->Active()) << "the first stage stays as it is";
  const auto drag = [&](const Ref<SceneObject>& from, Vector2 to) {
    Play::Drag(Play::PointOf(*from), to);
    RunFor(1);
  };
  const Vector2 third = Play::PointOf(*Place("3")), second = Play::PointOf(*Place("2"));
  drag(Move(0)->Host(), third);
  EXPECT_EQ(Routine(), (std::vector{0, 0, 1, 0, 0}));
  drag(Move(1)->Host(), third);
  EXPECT_EQ(Routine(), (std::vector{0, 0, 2, 0, 0}));
  drag(Move(2)->Host(), {600, 400});
  EXPECT_EQ(Routine(), (std::vector{0, 0, 2, 0, 0}));

  // A tenth of the screen's height is as far as a move may slip.
  const float unit = static_cast<float>(Screen::Height()) / 10;
  drag(Place("3"), third - Vector2(0, 0.9f * unit));
  EXPECT_EQ(Routine(), (std::vector{0, 0, 2, 0, 0}));
  drag(Place("3"), third - Vector2(0, 1.1f * unit));
  EXPECT_EQ(Routine(), (std::vector{0, 0, 0, 0, 0}));

  // A locked one asks for a video, and is used as soon as it is open.
  const auto locked = Move(8);
  ASSERT_EQ(locked->m_DanceSkillData->LockType, MivoLockType::RV);
  Play::Drag(Play::PointOf(Move(6)->Host()), Play::PointOf(Move(4)->Host()));
  RunFor(1);
  drag(locked->Host(), second);
  EXPECT_EQ(Routine(), (std::vector{0, 0, 0, 0, 0}));
  WatchVideo();
  EXPECT_EQ(Routine(), (std::vector{9, 0, 0, 0, 0}));
}

// A finger gives it a place also where none is free.
TEST_F(DesignTest, ALockedMoveMayTakeThePlaceOfAnother) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  Tap(Item("Decorate_001"));
  Tap(Find(kStage + "/Next"));
  for (const std::size_t i : {0u, 1u, 2u, 3u, 4u}) Tap(Move(i)->Host());
  Play::Drag(Play::PointOf(Move(6)->Host()), Play::PointOf(Move(4)->Host()));
  RunFor(1);
  for (const bool isLocked : {true, false}) {
    ASSERT_EQ(Move(8)->IsLocked(), isLocked);
    Play::Drag(Play::PointOf(Move(8)->Host()), Play::PointOf(*Place("2")));
    RunFor(1);
    if (isLocked) WatchVideo();
  }
  EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
  EXPECT_EQ(Routine(), (std::vector{1, 9, 3, 4, 5}));
}

// The fans that a glowing move brings do not depend on how it was put in. They come once, however often it
// goes out and in again.
TEST_F(DesignTest, AMoveBringsItsFansHoweverItIsPutIn) {
  const struct {
    const char *how, *to;  // none is a tap
    bool hasVideo;
    int bonuses;
  } ways[] = {{"dragged onto another", "1", false, 1},    {"dragged", "4", false, 1},
              {"dragged, with a video", "4", true, 1},    {"tapped", nullptr, false, 1},
              {"tapped, with a video", nullptr, true, 1}, {"dragged into the gift", "bonus", false, 2}};
  Open("CoverPage");
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role, EChallengeLocationType::Street, 0);
    Tap(Move(0)->Host());
    const auto places = Find(kMoves + "/Top/Slots")->FindAll<GameDanceSelectSkillItemButton>(Scope::All);
    std::size_t index = 8;  // every third one from here on wants a video
    for (const auto& [how, to, hasVideo, bonuses] : ways) {
      SCOPED_TRACE(EnumName(role) + ", " + how);
      const auto move = Move(index);
      move->Host().FindAbove<ScrollView>()->SetPartX(static_cast<float>(index) / 23);
      RunFor(0.1);
      const auto badge = move->Host().Find<GameBounsButtonStateControl>(Scope::All);
      ASSERT_TRUE(badge->BounsObj()->Active());
      if (!hasVideo) badge->TempUnlockWithOtherRV();
      const int before = Record().BounsCount();
      for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(move->IsLocked(), hasVideo && i == 0);
        to ? Play::Drag(Play::PointOf(move->Host()), Play::PointOf(*Place(to))) : Play::Tap(move->Host());
        if (move->IsLocked()) WatchVideo();
        RunFor(1);
        const auto place = std::ranges::find(places, move->m_DanceSkillData,
                                             [](const auto& one) { return one->SkillData(); });
        ASSERT_NE(place, places.end());
        EXPECT_EQ(Record().BounsCount(), before + bonuses);
        EXPECT_FALSE(badge->BounsObj()->Active());
        Tap((*place)->Host().Child("Delete"));
      }
      index += 3;
    }
    MivoRoot::GetInstance<MivoDressStateModel>()->ClearTempUnlockFlags();  // he has the same moves
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
}

// They fill one after the other, and go with the last.
TEST_F(DesignTest, ARehearsalHasRings) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  Tap(Item("Decorate_001"));
  Tap(Find(kStage + "/Next"));
  for (const std::size_t i : {0u, 1u, 2u, 3u}) Tap(Move(i)->Host());
  const auto ring = [&](const char* place) {
    return Place(place)->FindNamed("Progress")->Get<Image>()->Fill();
  };
  const Ref<SceneObject> show = Find(kMoves + "/Right/Done/Show");
  Tap(show);
  EXPECT_GT(ring("1"), 0);
  EXPECT_EQ(ring("4"), 0);
  // Whoever asks once more sees it from its beginning, and nothing of the first one.
  WaitFor([&] { return ring("2") > 0; }, 20);
  Tap(show);
  EXPECT_EQ(ring("2"), 0);
  WaitFor([&] { return ring("3") > 0; }, 20);
  EXPECT_EQ(ring("2"), 1);
  WaitFor([&] { return ring("4") > 0.9f; }, 60);
  EXPECT_EQ(ring("1"), 1);
  WaitFor([&] { return ring("1") == 0 && ring("4") == 0; });
}

// Where the finger had it, it would float over the stage.
TEST_F(DesignTest, AMoveInTheAirGoesBack) {
  Enter(GameRoleID::Mivo, EChallengeLocationType::Street);
  const auto toMoves = [&] {
    Tap(Item("Decorate_001"));
    Tap(Find(kStage + "/Next"));
  };
  toMoves();
  Tap(Move(0)->Host());
  const Ref<SceneObject> listed = Move(1)->Host(), place = Place("1");
  const Ref<SceneObject> ofList = Move(1)->m_DragImage->Host(), ofPlace = place->FindNamed("Icon");
  for (const auto& [held, part] : {std::pair(listed, ofList), std::pair(place, ofPlace)}) {
    const auto way = [&part = part, &held = held] {
      return glm::distance(part->Transform().Position(), held->Transform().Position());
    };
    const float rest = way();
    for (const bool isPause : {false, true}) {
      SCOPED_TRACE(held->Name() + (isPause ? ", pause" : ", back key"));
      const Vector2 from = Play::PointOf(*held);
      Play::Press(from);
      for (const float height : {0.3f, 0.4f, 0.5f}) {
        Play::Move({from.x, height * static_cast<float>(Screen::Height())});
      }
      ASSERT_GT(way(), rest + 1);
      if (isPause) {
        FrameLoop::SetPaused(true);
        Input::Forget();
        FrameLoop::SetPaused(false);
        Frames(2);
      } else {
        Play::PressKey(Key::Escape);
      }
      EXPECT_NEAR(way(), rest, 0.01f);
      // Over its button, as if it was tapped.
      if (!isPause) {
        Play::Release(Play::PointOf(*held));
        RunFor(1);
        toMoves();
      }
      EXPECT_EQ(Routine(), (std::vector{1, 0, 0, 0, 0}));
      EXPECT_TRUE(place->Child("Delete")->Active());
    }
  }
}

}  // namespace
}  // namespace Game

// Battles on record: how they are stored, listed, thrown away and shown once more.
#include <algorithm>
#include <set>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/core/DateTime.h"
#include "engine/core/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Particles.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestSignals.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameDanceVideoPopup.h"
#include "game/contest/GameRecordManage.h"
#include "game/contest/TeamControl.h"
#include "game/contest/TrophyPopupControl.h"
#include "game/map/MapVideoControl.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameVideoRecordModel.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/KvShot.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

using Texts = std::vector<std::string>;

std::shared_ptr<GameCharacterVideoData> Leader(RoleGender gender, const std::string& name) {
  const auto leader = std::make_shared<GameCharacterVideoData>();
  leader->challengeData = std::make_shared<GameChallengerData>();
  leader->challengeData->roleGender = gender;
  leader->challengeData->SetName(gender, name);
  return leader;
}

std::shared_ptr<GameSkillsData> Move(const std::string& clip) {
  const auto move = std::make_shared<GameSkillsData>();
  move->AnimName = clip;
  move->AniCameraPath = "CameraAnim/left";
  return move;
}

std::shared_ptr<GameSceneVideoData> Dance(const std::string& clip) {
  const auto dance = std::make_shared<GameSceneVideoData>();
  dance->m_CurPlayerSkillData = {Move(clip)};
  return dance;
}

GameVideoData Battle() {
  GameVideoData record;
  record.LocationType = EChallengeLocationType::Street;
  record.m_CurCharacterData = Leader(RoleGender::Female, "Mia");
  record.OpponentCharacterData = Leader(RoleGender::Male, "Leo");
  record.m_CurSceneData = Dance("dance_02");
  record.m_CurSceneData->m_CurDanceStageData = {"Contest_Scene/day_graffiti_wall_002",
                                                "Contest_Scene/audio_004"};
  record.OpponentSceneData = Dance("dance_03");
  record.OpponentMusicIndex = 2;
  return record;
}

// ---- The stored form

TEST(VideoRecordTest, KeepsItsStoredForm) {
  GameVideoData record = Battle();
  record.m_VideoImagePath = std::nullopt;
  record.m_CurCharacterData->headpicPath = "MyHead_1700000000";
  record.m_CurCharacterData->m_CurPlayerDressData = {"girl_top_001_001"};
  record.m_CurCharacterData->m_CurRoleData = std::make_shared<GameRoleDB>();
  record.m_CurCharacterData->m_CurRoleData->AddMakeupData(MivoMakeupCategory::GirlHairColor, 3);
  record.MyTeamRoleDatas = {std::make_shared<TeamRoleData>()};
  record.OpponentCharacterData = nullptr;
  record.m_CurSceneData->m_CurPlayerSkillData->push_back(nullptr);
  record.m_CurSceneData->m_CurPlayerEffectData = {
      std::make_shared<GameSceneEffectData>(12, ContestCategory::SceneLight, 2)};
  record.m_CurSceneData->m_PickedSongInfo = MusicSongInfo::Create("7", false);
  record.OpponentSceneData = nullptr;
  const std::string golden =
      R"({"m_NewVideo":true,"m_VideoImagePath":null,"LocationType":2,)"
      R"("m_CurCharacterData":{"challengeData":{"girlName":"Mia","boyName":"","girlDress":[],"boyDress":[],"hairColorIndex":0,"SkinColorIndex":0,"roleGender":1},)"
      R"("m_CurPlayerDressData":["girl_top_001_001"],)"
      R"("m_CurRoleData":{"roleID":0,"name":"Mivo","eyeball":0,"eyebrow":0,"skincolor":0,"facesize":0,)"
      R"("eyesize":0,"nosesie":0,"mouthsize":0,"headsize":0,"hairColorIndex":-1,"makeupData":[{"m_CurMakeupCategory":26,"m_Index":3}]},)"
      R"("headpicPath":"MyHead_1700000000"},)"
      R"("MyTeamRoleDatas":[{"roleDB":null,"teamIndex":0,"dressItems":[],"age":0,"infos":""}],"OpponentCharacterData":null,"OpponentTeamRoleDatas":[],)"
      R"("m_CurSceneData":{"m_CurDanceStageData":["Contest_Scene/day_graffiti_wall_002","Contest_Scene/audio_004"],)"
      R"("m_CurPlayerSkillData":[{"Index":0,"IconPath":"","LockType":0,)"
      R"("AniTime":0,"AniCameraPath":"CameraAnim/left","AnimName":"dance_02","CheerTime":0},null],)"
      R"("m_CurPlayerEffectData":[{"m_Time":12,"m_EffectCategory":12,"m_Index":2}],"m_havePickedSong":false,)"
      R"("m_PickedSongInfo":{"IsSongFromAppleMusic":false,"SongId":"7","Title":"","Artist":"","ArtworkUrl":""}},)"
      R"("OpponentSceneData":null,"likeBase":null,"OpponentMusicIndex":2})";
  EXPECT_EQ(ToJson(record), golden);

  const auto read = FromJson<GameVideoData>(golden);
  ASSERT_TRUE(read) << read.error;
  std::string kept = golden;  // without the move that is none, which a replay would pass over
  kept.erase(kept.find(",null]"), 5);
  EXPECT_EQ(ToJson(*read.record), kept);
  EXPECT_TRUE(FromJson<GameVideoData>("{}").record->m_NewVideo);
}

// ---- In the game

class ReplayTest : public ActivityTest {
 protected:
  static GameVideoRecordModel& Store() { return *MivoRoot::GetInstance<GameVideoRecordModel>(); }
  static GameRecordManage& Player() { return *Scenes::FindComponent<GameRecordManage>(); }

  void OpenMap() { Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, kAfterTutorial); }
  void OpenList() {
    TapButton("Video");
    RunFor(1.5);
  }
  void TapButton(const std::string& key) { Play::Tap(FindByKey<MivoUINormalButton>(key)->Host()); }
  static Texts Names() {
    Texts names;
    for (const auto& item : Scenes::FindComponents<MapVideoItem>()) {
      names.push_back(item->Host().Child("Name")->Get<Label>()->Text());
    }
    return names;
  }

  // What is heard in a loop now: music, and the audience of a battle.
  static Texts Music() {
    Texts clips;
    for (const auto& source : Scenes::FindComponents<SoundSource>()) {
      if (source->Playing() && source->Loop()) clips.push_back(source->Clip()->Name());
    }
    return clips;
  }

  // Everything is as it was before the replay.
  static void ExpectMap() {
    EXPECT_FALSE(Player().IsVideoing());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(Scenes::FindComponents<TeamControl>().empty());
    EXPECT_TRUE(Scenes::FindComponent<MapVideoControl>());
  }
  // Whoever dances in a popup, every second frame.
  bool DrawsPopupDancer() {
    const auto draws = [] {
      return std::ranges::any_of(Scenes::FindComponents<Camera>(), [](const auto& camera) {
        return camera->DrawOrder() < 0 && camera->Enabled();
      });
    };
    const bool drew = draws();
    Frames(1);
    return drew || draws();
  }
};

// Who dances what in which clothes and skin, on which stage, with which effects.
struct Show {
  Texts stage, clothes, moves, effects;
};

class Spectator {
 public:
  Spectator(const Ref<SceneObject>& stage, const Ref<SceneObject>& effects) : effects_(effects) {
    for (int i = 0; i < stage->ChildCount(); ++i) show.stage.push_back(Kind(*stage->Child(i)));
    std::ranges::sort(show.stage);
    for (const auto& crew : Scenes::FindComponents<TeamControl>()) {
      crew->ForEach([this](const DummyDancerControl& dancer) {
        Texts ids = dancer.Role()->Dress()->GetAllDressIds();
        std::ranges::sort(ids);
        show.clothes.insert(show.clothes.end(), ids.begin(), ids.end());
        const auto head = dancer.Role()->Body()->GetRenderer(MivoRoleRendererID::Head);
        const Colour32 skin = head->OwnMaterial()->Colour().Bytes();
        show.clothes.push_back(Format("skin {0} {1} {2}", int{skin.r}, int{skin.g}, int{skin.b}));
      });
    }
  }

  void Look() {
    for (const auto& crew : Scenes::FindComponents<TeamControl>()) {
      const auto clip = crew->MainDancerControl()->Role()->Animation()->CurrAnimData();
      // The closing poses are called "dance_end".
      if (!clip || !clip->Key.starts_with("dance_") || clip->Key[6] > '9') continue;
      if (show.moves.empty() || show.moves.back() != clip->Key) show.moves.push_back(clip->Key);
    }
    for (int i = 0; i < effects_->ChildCount(); ++i) {
      const Ref<SceneObject> effect = effects_->Child(i);
      if (std::ranges::find(seen_, effect) != seen_.end()) continue;
      seen_.push_back(effect);
      show.effects.push_back(Kind(*effect));
    }
  }

  Show show;

 private:
  // The template's name without its folder.
  static std::string Kind(const SceneObject& object) {
    const std::string name = object.Name().substr(object.Name().rfind('/') + 1);
    return name.substr(0, name.find('('));
  }

  Ref<SceneObject> effects_;
  std::vector<Ref<SceneObject>> seen_;
};

Ref<SceneObject> Root(std::string_view name) {
  for (SceneObject* root : Scenes::Roots()) {
    if (root->Name() == name) return root;
  }
  return nullptr;
}

// With a crew, and effects that the player sets off; the game is closed between the battle and its replay.
TEST_F(ReplayTest, ShowsTheSameBattleAfterARestart) {
  Open("CoverPage");
  Global().gameRoleStateModel()->TeamData()->SetIndex(TeamPosition::Left, true, 2);
  Record().SetShowCompleteTimes(5);
  Enter(MivoSceneID::Contest, "Contest", GameRoleID::Mivo, kAfterTutorial);
  RunFor(1);
  const auto battle = MivoRoot::GetInstance<ContestData>();
  battle->m_SelectSkills =
      MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 3);
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  Spectator live(Root("Stage")->Child("Parts"), Root("Effects"));
  std::size_t effects = 0;
  for (int frame = 0; battle->curDanceStep == ContestStep::PlayDance; ++frame) {
    Frames(1);
    live.Look();
    if (live.show.moves.empty() || frame % 90 != 0 || effects == 6) continue;
    const auto panel = Scenes::FindComponent<ContestEffectControl>();
    panel->Host().FindAll<ContestEffectButton>(Scope::All).at(2 * effects++)->OnClick();
  }
  RunFor(1.2);
  Picture("save-1");
  RunFor(1.2);
  Picture("save-2");
  RunFor(0.3);
  Picture("save-3");
  WaitFor([&] { return battle->curDanceStep == ContestStep::ShowFinalScore; }, 2);

  FrameLoop::Shutdown();
  Resources::Reset();
  OpenMap();
  OpenList();
  Picture("list-one");
  TapButton("PlayVideo");
  // One dancer a frame, so that the game goes on meanwhile.
  std::size_t dancers = 0;
  WaitFor([&dancers] {
    const std::size_t before = std::exchange(dancers, Scenes::FindComponents<DummyDancerControl>().size());
    EXPECT_LE(dancers, before + 1);
    return dancers == 4;
  });
  const Ref<SceneObject> replay = Player().Host().Child("Show");
  Spectator again(replay->Child("Stage"), replay->Child("Effects"));
  for (int frame = 0; Player().IsVideoing(); ++frame) {
    Frames(1);
    if (Player().IsVideoing()) again.Look();
    if (frame % 60 == 30) Picture("replay-" + std::to_string(1000 + frame / 60));
  }
  ExpectMap();
  std::erase_if(again.show.stage, [](const std::string& part) { return part.ends_with("_scene"); });
  EXPECT_EQ(again.show.stage, live.show.stage);
  EXPECT_EQ(again.show.clothes, live.show.clothes);
  EXPECT_EQ(again.show.moves, live.show.moves);
  EXPECT_EQ(again.show.effects, live.show.effects);
  EXPECT_FALSE(FromJson<GameVideoData>(Store().GetMyNewVideo()).record->m_NewVideo);
}

// Game time falls behind the music on a slow phone, but effects are timed by the music. Whoever taps them
// without end sets off each as soon as the last one has ended, and none before or after the dance.
TEST_F(ReplayTest, ShowsTheSameEffectsAtAnyFrameRate) {
  for (const bool isSlowBattle : {true, false}) {
    SCOPED_TRACE(isSlowBattle);
    const auto pass = [this](bool isSlow) {
      if (isSlow) Time::Skip(1 / 20.0 - kFrame);
      Frames(1);
    };
    Enter(MivoSceneID::Contest, "Contest", GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
    const auto battle = MivoRoot::GetInstance<ContestData>();
    battle->m_SelectSkills =
        MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 2);
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
    Spectator live(Root("Stage")->Child("Parts"), Root("Effects"));
    const auto buttons =
        Scenes::FindComponent<ContestEffectControl>()->Host().FindAll<ContestEffectButton>(Scope::All);
    while (battle->curDanceStep == ContestStep::PlayDance) {
      for (const int body : {0, 1, 2}) buttons.at(body)->OnClick();
      pass(isSlowBattle);
      live.Look();
    }
    WaitFor([&] { return battle->curDanceStep == ContestStep::ShowFinalScore; }, 6);

    OpenMap();
    Player().ShowVideo(Store().GetMyNewVideo());
    const Ref<SceneObject> film = Player().Host().Child("Show");
    Spectator again(film->Child("Stage"), film->Child("Effects"));
    while (Player().IsVideoing()) {
      again.Look();
      pass(!isSlowBattle);
    }
    EXPECT_EQ(again.show.effects, live.show.effects);
  }
}

// The music waits while the phone is in a pocket, and so does who dances to it.
TEST_F(ReplayTest, GoesOnWhereThePhoneWasPutAway) {
  OpenMap();
  Player().ShowVideo(ToJson(Battle()), "Show", false);
  const auto dancer = [] {
    return Scenes::FindComponents<TeamControl>().front()->MainDancerControl()->Role()->Animation();
  };
  const auto move = [&] {
    const auto clip = Scenes::FindComponent<TeamControl>() ? dancer()->CurrAnimData() : nullptr;
    return clip ? clip->Key : "";
  };
  WaitFor([&] { return move() == "dance_02"; }, 60);
  RunFor(0.5);
  const float part = dancer()->animator()->Part();
  FrameLoop::SetPaused(true);
  Time::Skip(20);
  FrameLoop::SetPaused(false);
  Frames(2);
  ASSERT_EQ(move(), "dance_02");
  EXPECT_NEAR(dancer()->animator()->Part(), part, 0.05f);
}

TEST_F(ReplayTest, EndsWheneverThePlayerWants) {
  OpenMap();
  GameVideoData record = Battle();
  record.LocationType = EChallengeLocationType::Subway;
  Store().AddMyRankVideo(ToJson(record));
  OpenList();
  const Ref<Camera> rider = GameCameraAniControl::mainCamera;
  const Texts music = Music();
  ASSERT_EQ(music.size(), 1u);
  for (const bool isPaused : {false, true}) {
    for (const bool byKey : {false, true}) {
      TapButton("PlayVideo");
      RunFor(19);
      ASSERT_TRUE(Player().IsVideoing());
      EXPECT_FALSE(DrawsPopupDancer()) << "the list is hidden";
      const Ref<SceneObject> show = Player().Host().Child("Show");
      EXPECT_THAT(Spectator(show->Child("Stage"), show->Child("Effects")).show.stage,
                  testing::IsSupersetOf({"night_graffiti_wall_002", "night_graffiti_ground_001"}))
          << "nobody dances over a hole";
      EXPECT_EQ(Music().size(), 2u);
      EXPECT_NE(Music(), music);
      if (isPaused) {
        TapButton("RecordPause");
        const float stopped = Time::Now();
        RunFor(1);
        EXPECT_EQ(Time::Now(), stopped);
        EXPECT_EQ(Music(), Texts());
        if (byKey) Picture("paused");
        // The large button lets it go on, too.
        Play::Tap(Player().Host().Child("Interface")->Child("Safe")->Child("Paused")->Child("Go on"));
        RunFor(1);
        EXPECT_GT(Time::Now(), stopped);
        TapButton("RecordPause");
      }
      if (byKey) {
        Play::PressKey(Key::Escape);
      } else {
        TapButton("VideoReturn");
      }
      ExpectMap();
      EXPECT_EQ(GameCameraAniControl::mainCamera, rider);
      EXPECT_EQ(Music(), music);
      EXPECT_TRUE(DrawsPopupDancer());
      RunFor(0.5);
    }
  }
  // The program is closed in the middle of one, and then the map.
  TapButton("PlayVideo");
  RunFor(5);
  FrameLoop::Shutdown();
  EXPECT_EQ(Time::Scale(), 1);
  OpenMap();
  OpenList();
  TapButton("PlayVideo");
  RunFor(5);
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  WaitForScene("CoverPage");
  EXPECT_FALSE(MivoMainController::isPopupShowing());
  MivoMainController::ShowPopup("Popup/TrophyPopup");
  EXPECT_TRUE(Canvas::Above(Scenes::FindComponent<TrophyPopupControl>()->Host())->Enabled());
}

// Neither pictures nor their place can be had: the battle goes on, and is on record without them.
TEST_F(ReplayTest, SavesABattleWithoutItsPictures) {
  for (const bool hasPicture : {false, true}) {
    Enter(MivoSceneID::Contest, "Contest", GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
    const auto battle = MivoRoot::GetInstance<ContestData>();
    if (hasPicture) battle->m_CurVideoImage = std::make_shared<Texture>(87, 52, TextureFormat::Rgb24);
    const auto folder = Files::PersistentFolder();
    Files::Write(Folder() / "no folder", "");
    Files::SetPersistentFolder(Folder() / "no folder");
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::SaveVideo);
    WaitFor([&] { return battle->curDanceStep == ContestStep::ShowFinalScore; }, 6);
    Files::SetPersistentFolder(folder);
    const auto record = FromJson<GameVideoData>(Store().GetMyNewVideo());
    ASSERT_TRUE(record) << record.error;
    EXPECT_EQ(record.record->m_VideoImagePath, hasPicture ? std::optional<std::string>("") : std::nullopt);
    EXPECT_EQ(record.record->m_CurCharacterData->headpicPath, "");
    OpenMap();
  }
}

// Also when summer time ends, or a clock is set right: the same second comes twice.
TEST_F(ReplayTest, EachRecordHasItsOwnPicture) {
  std::set<std::string> pictures;
  for (int i = 0; i < 2; ++i) {
    Enter(MivoSceneID::Contest, "Contest", GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
    const auto battle = MivoRoot::GetInstance<ContestData>();
    battle->m_CurVideoImage = std::make_shared<Texture>(870, 520, TextureFormat::Rgb24);
    DateTime::SetClock(DateTime(2026, 10, 25, 1, 30, 0));
    MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::SaveVideo);
    WaitFor([&] { return battle->curDanceStep == ContestStep::ShowFinalScore; }, 6);
    const auto record = FromJson<GameVideoData>(Store().GetMyNewVideo()).record;
    for (const std::string& name : {*record->m_VideoImagePath, record->m_CurCharacterData->headpicPath,
                                    record->OpponentCharacterData->headpicPath}) {
      EXPECT_TRUE(pictures.insert(name).second) << name << " is another record's, too";
    }
    const auto file = Files::Read(KvShot::GetTexturePersistentDataPath(*record->m_VideoImagePath));
    Texture picture;
    ASSERT_TRUE(file && picture.Decode(*file));
    EXPECT_EQ(picture.Width(), GameVideoData::kPictureWidth);
    OpenMap();
  }
}

// A record may come from elsewhere.
TEST_F(ReplayTest, ShowsWhatMakesSenseOfABrokenRecord) {
  OpenMap();
  Files::Write(Files::PersistentFolder().parent_path() / "secret.png", "no picture");
  GameVideoData hostile = Battle();
  hostile.m_VideoImagePath = "../secret";
  hostile.m_CurCharacterData->headpicPath = "../secret";
  hostile.m_CurCharacterData->m_CurPlayerDressData = {"../../nothing", ""};
  hostile.MyTeamRoleDatas = {nullptr, std::make_shared<TeamRoleData>(), std::make_shared<TeamRoleData>(),
                             std::make_shared<TeamRoleData>()};
  hostile.m_CurSceneData->m_CurDanceStageData = {"Popup/PausePopup", "Contest_Scene/../Popup/PausePopup", "",
                                                 "Contest_Scene/nothing", "Contest_Scene/speaker_003"};
  hostile.m_CurSceneData->m_CurPlayerSkillData = {nullptr, Move("nothing"), Move("dance_02")};
  hostile.m_CurSceneData->m_CurPlayerSkillData->at(2)->AniCameraPath = "Popup/PausePopup";
  hostile.m_CurSceneData->m_CurPlayerEffectData = {
      nullptr, std::make_shared<GameSceneEffectData>(-5, ContestCategory::Wall, -1),
      std::make_shared<GameSceneEffectData>(2'000'000'000, ContestCategory::SceneLight, 1)};
  hostile.OpponentMusicIndex = -7;
  for (const GameVideoData& record : {GameVideoData(), hostile}) {
    Player().ShowVideo(std::make_shared<GameVideoData>(record));
    ASSERT_TRUE(Player().IsVideoing());
    EXPECT_FALSE(Scenes::Find("PausePopup"));
    WaitFor([] { return !Player().IsVideoing(); }, 60);
    EXPECT_EQ(Time::Scale(), 1);
  }
}

// They run along parts of the stage that have just been chosen.
TEST_F(ReplayTest, BeginsWithoutSparks) {
  OpenMap();
  Player().ShowVideo(std::make_shared<GameVideoData>(Battle()));
  RunFor(0.5);
  for (const auto& particles : Scenes::FindComponents<Particles>()) {
    const std::string path = particles->Host().Path();
    EXPECT_FALSE(particles->Alive() && path.find("/Effect/") != std::string::npos) << path;
  }
  Player().CleanVideo();
}

TEST_F(ReplayTest, ShowsARecordFromItsText) {
  OpenMap();
  Player().ShowVideo("{\"m_NewVideo\": ");
  EXPECT_FALSE(Player().IsVideoing());
  Player().ShowVideo(ToJson(GameVideoData()));
  EXPECT_TRUE(Player().IsVideoing());
  Player().CleanVideo();
}

// The dance is short, and the crew keeps its last pose.
TEST_F(ReplayTest, FriendsVoteOnThePreviewOfADance) {
  OpenMap();
  Player().ShowVideo(std::make_shared<GameVideoData>(Battle()), "Mia", true);
  EXPECT_EQ(Player().ClipName(), "Mia");
  RunFor(3);
  Picture("preview");
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  ASSERT_EQ(Scenes::FindComponents<TeamControl>().size(), 1u);  // there is no opponent
  EXPECT_TRUE(Scenes::FindComponent<GameDanceVideoPopup>()->Host().Find<TextureImage>()->Texture());

  // Once more, and then to its end: without a vote the popup stays.
  TapButton("VideoRePlay");
  RunFor(14.5);
  EXPECT_TRUE(Player().IsPreview());
  RunFor(2);
  EXPECT_FALSE(Player().IsVideoing());
  EXPECT_TRUE(MivoMainController::isPopupShowing());
  TapButton("DanceVote02");
  Picture("preview-voted");
  const auto isLit = [](const char* key) {
    return FindByKey<MivoUINormalButton>(key)->Host().Child("Mark")->Active();
  };
  EXPECT_TRUE(isLit("DanceVote02"));
  EXPECT_FALSE(isLit("DanceVote03"));
  RunFor(2);
  EXPECT_FALSE(MivoMainController::isPopupShowing());

  // Who closes it has seen enough, and is back where it was opened.
  OpenList();
  Player().ShowVideo(std::make_shared<GameVideoData>(Battle()), "Mia", true);
  RunFor(2);
  Play::PressKey(Key::Escape);
  RunFor(1);
  ExpectMap();
}

// ---- The list

TEST_F(ReplayTest, ListsBattlesNewestFirst) {
  OpenMap();
  OpenList();
  Picture("list-empty");
  EXPECT_EQ(Names(), Texts());
  Play::PressKey(Key::Escape);
  RunFor(1);
  EXPECT_FALSE(MivoMainController::isPopupShowing());

  for (const char* name : {"one", "two", "three"}) {
    GameVideoData record = Battle();
    record.m_VideoImagePath = name;
    Store().AddMyRankVideo(ToJson(record));
  }
  Store().AddMyRankVideo("no record");
  OpenList();
  Picture("list-four");
  EXPECT_EQ(Names(), (Texts{"Show 4", "Show 3", "Show 2", "Show 1"}));
  // A finger that scrolls may begin on a button.
  const Vector2 start = Play::PointOf(Scenes::FindComponents<VideoPlayButton>().at(1)->Host());
  Play::Drag(start, start - Vector2(500, 0));
  EXPECT_FALSE(Player().IsVideoing());
  EXPECT_NEAR(Play::PointOf(Scenes::FindComponents<VideoPlayButton>().at(1)->Host()).x, start.x - 500, 80);
  Picture("list-end");
  Play::Drag(start, start + Vector2(700, 0));
  RunFor(1);
  const auto remove = [this](std::size_t place) {
    Play::Tap(Scenes::FindComponents<DeleteVideoButton>().at(place)->Host());
    RunFor(0.5);
  };
  remove(0);
  remove(1);
  EXPECT_EQ(Names(), (Texts{"Show 2", "Show 1"}));
  // The right one counts as watched.
  TapButton("PlayVideo");
  Play::PressKey(Key::Escape);
  const auto read = [](int index) {
    return FromJson<GameVideoData>(Store().MyRecordVideoList().at(static_cast<std::size_t>(index))).record;
  };
  ASSERT_EQ(Store().MyRecordVideoList().size(), 2u);
  EXPECT_EQ(read(0)->m_VideoImagePath, "one");
  EXPECT_TRUE(read(0)->m_NewVideo);
  EXPECT_EQ(read(1)->m_VideoImagePath, "three");
  EXPECT_FALSE(read(1)->m_NewVideo);
}

// Albums from before pictures had names of their own.
TEST_F(ReplayTest, APictureStaysAsLongAsARecordShowsIt) {
  OpenMap();
  GameVideoData record = Battle();
  record.m_VideoImagePath = "PlayerVideoDance_1700000000";
  const std::string head = record.m_CurCharacterData->headpicPath = "MyHead_1700000000";
  for (int i = 0; i < 2; ++i) {
    record.OpponentCharacterData->headpicPath = "OpponentHead_170000000" + std::to_string(i);
    for (const std::string& name :
         {*record.m_VideoImagePath, head, record.OpponentCharacterData->headpicPath})
      KvShot::SaveTextureToPersistentDataPath(Texture(4, 4), name);
    Store().AddMyRankVideo(ToJson(record));
  }
  OpenList();
  for (const Texts& left :
       {Texts{"MyHead_1700000000.png", "OpponentHead_1700000000.png", "PlayerVideoDance_1700000000.png"},
        Texts()}) {
    Play::Tap(Scenes::FindComponent<DeleteVideoButton>()->Host());
    RunFor(1);
    Texts pictures = Files::List(Files::PersistentFolder());
    std::erase_if(pictures,
                  [](const std::string& name) { return name.find("_17000000") == std::string::npos; });
    EXPECT_EQ(pictures, left);
  }
}

// Its buttons shrink under a finger that has not stopped to tap.
TEST_F(ReplayTest, AListThatClosesTakesNoTaps) {
  OpenMap();
  Store().AddMyRankVideo(ToJson(Battle()));
  for (const bool isDeleting : {false, true}) {
    OpenList();
    const Ref<SceneObject> button = isDeleting ? Scenes::FindComponent<DeleteVideoButton>()->Host()
                                               : Scenes::FindComponent<VideoPlayButton>()->Host();
    Play::PressKey(Key::Escape);
    Play::Tap(button);
    RunFor(1);
    EXPECT_FALSE(Player().IsVideoing());
    EXPECT_FALSE(MivoMainController::isPopupShowing());
    EXPECT_EQ(Store().MyRecordVideoList().size(), 1u);
  }
}

TEST_F(ReplayTest, AnEmptyListLeadsToABattle) {
  OpenMap();
  const auto challenge = GameChallengeControl::Instance()->ChallengeDatas().front();
  while (const auto task = challenge->GetNextTask()) challenge->SetComplete(task->m_sceneID);
  OpenList();
  TapButton("FirstVideo");
  WaitForScene("Contest");
}

TEST_F(ReplayTest, StandsInTheRanking) {
  OpenMap();
  const auto hasButton = [] {
    return std::ranges::any_of(Scenes::FindComponents<MivoUINormalButton>(),
                               [](const auto& button) { return button->ButtonKey() == "RankVideo"; });
  };
  TapButton("Rank");
  RunFor(4);
  EXPECT_FALSE(hasButton());
  TapButton("CloseRank");
  RunFor(1);

  Store().SetMyNewestVideo(ToJson(Battle()));
  TapButton("Rank");
  RunFor(4);
  Picture("ranking");
  ASSERT_TRUE(hasButton());
  Play::Tap(FindByKey<MivoUINormalButton>("RankVideo")->Host());
  EXPECT_FALSE(FromJson<GameVideoData>(Store().MyNewestVideo()).record->m_NewVideo);
}

TEST(LikesTest, GrowWithTime) {
  LikesBase likes;
  likes.baseLikeNum = 100;
  likes.baseFactore = 10;
  likes.savetime = std::to_string(KvTool::GetTime() - 16 * 3600 - 60);
  EXPECT_EQ(VideoDataExtensions::GetFansNum(likes), 120);
  likes.savetime = std::to_string(KvTool::GetTime() + 3600);
  EXPECT_EQ(VideoDataExtensions::GetFansNum(likes), 100);
}

}  // namespace
}  // namespace Game

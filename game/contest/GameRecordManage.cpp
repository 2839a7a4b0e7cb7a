#include "game/contest/GameRecordManage.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/core/Record.h"
#include "engine/motion/Tween.h"
#include "engine/sound/SoundSource.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameDanceVideoPopup.h"
#include "game/contest/GamePauseButtonView.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/VSPanelControl.h"
#include "game/progress/ContestCategory.h"
#include "network/NetworkCheck.h"
#include "scenes-ui/MusicManager.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/KvShot.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/values/KvRandom.h"

namespace Game {
namespace {

constexpr float kShadowStrength = 0.6f, kShadowHeight = -0.01f;
constexpr std::size_t kMostMembers = 2;  // beside the leader

constexpr float kAboveAll = 99, kBelowAll = -1;         // when its camera draws
constexpr int kWindowWidth = 870, kWindowHeight = 522;  // of a preview, in pixels

// ---- A record without gaps. What it names is only looked for where such things lie.

bool LiesIn(std::string_view folder, const std::string& path) {
  return path.starts_with(folder) && path.find("..") == std::string::npos;
}

template <class T>
T& Complete(std::shared_ptr<T>& part) {
  if (!part) part = std::make_shared<T>();
  return *part;
}

void CompleteCrew(std::shared_ptr<GameCharacterVideoData>& leader, ListOf<TeamRoleData>& members) {
  const RoleGender gender = Complete(Complete(leader).challengeData).roleGender;
  const GameRoleID role = gender == RoleGender::Female ? GameRoleID::Mivo : GameRoleID::Vade;
  Complete(leader->m_CurRoleData).roleID = role;
  std::erase(members, nullptr);
  if (members.size() > kMostMembers) members.resize(kMostMembers);
  for (const auto& member : members) Complete(member->roleDB).roleID = role;
}

bool IsFloor(const std::string& path) {
  using enum EChallengeLocationType;
  for (int i = 1; i <= PartyCategoryExtensions::GetCount(ContestCategory::Floor); ++i) {
    for (const auto place : {Street, Subway}) {
      if (path == PartyCategoryExtensions::GetItemScenePrefabsName(ContestCategory::Floor, i, place))
        return true;
    }
  }
  return false;
}

void CompleteScene(std::shared_ptr<GameSceneVideoData>& scene) {
  const auto complete = [](auto& list) {
    if (!list) list.emplace();
  };
  complete(Complete(scene).m_CurDanceStageData);
  complete(scene->m_CurPlayerSkillData);
  complete(scene->m_CurPlayerEffectData);
  std::vector<std::string>& stage = *scene->m_CurDanceStageData;
  std::erase_if(stage, [](const auto& path) { return !LiesIn("Contest_Scene/", path); });
  // The street has a hole below it.
  if (std::ranges::none_of(stage, IsFloor)) {
    stage.push_back(PartyCategoryExtensions::GetItemScenePrefabsName(ContestCategory::Floor, 1,
                                                                     EChallengeLocationType::Street));
  }
  std::erase_if(*scene->m_CurPlayerSkillData,
                [](const auto& move) { return move && !LiesIn("CameraAnim/", move->AniCameraPath); });
}

std::shared_ptr<GameVideoData> WithoutGaps(const GameVideoData& record) {
  auto copy = Copy(record);
  CompleteCrew(copy->m_CurCharacterData, copy->MyTeamRoleDatas);
  CompleteCrew(copy->OpponentCharacterData, copy->OpponentTeamRoleDatas);
  CompleteScene(copy->m_CurSceneData);
  CompleteScene(copy->OpponentSceneData);
  return copy;
}

void LoadHead(GameCharacterVideoData& leader) {
  if (leader.headpicPath.empty()) return;
  const std::string file = KvShot::GetTexturePersistentDataPath(leader.headpicPath);
  if (file.empty()) return;
  leader.challengeData->SetHead(leader.challengeData->roleGender, KvTool::GetSprite(file));
}

}  // namespace

// ---- The show

class GameRecordManage::Performance final : public DancePerformance {
 public:
  explicit Performance(GameRecordManage& view)
      : DancePerformance({.host = &view,
                          .scene = view.sceneRoot_->Host(),
                          .rigs = view.cameraAnimRoot_,
                          .effects = view.effectRoot_,
                          .camera = view.recordCamera_,
                          .places = view.places_,
                          .isDay = view.IsDay()},
                         {view.myTeam_, *view.record_->m_CurSceneData->m_CurPlayerSkillData},
                         {view.opponentTeam_, *view.record_->OpponentSceneData->m_CurPlayerSkillData}),
        view_(view),
        record_(*view.record_) {}

 protected:
  void ShowVs(bool isOn) override {
    view_.vsPanel_->Host().SetActive(isOn);
    if (!isOn) return;
    view_.vsPanel_->ShowCountry(*record_.m_CurCharacterData->challengeData,
                                *record_.OpponentCharacterData->challengeData);
  }
  void ShowTurn(Side side, const std::string& title) override {
    const auto& dancer = side == Side::Mine ? record_.m_CurCharacterData : record_.OpponentCharacterData;
    view_.turnPanel_->Host().SetActive(true);
    view_.turnPanel_->Play(title, *dancer->challengeData);
  }
  void HideTurn() override { view_.turnPanel_->Host().SetActive(false); }
  void StartMusic(Side side) override {
    if (side == Side::Mine) {
      view_.PlayMusic();
    } else {
      view_.PlayMusicOfOpponent();
    }
  }
  void StopMusic() override {
    if (view_.stageMusic_) PlayDanceCommonTool::FadeMusic(view_.stageMusic_);
    if (view_.musicManager_->MusicIsPlaying()) view_.musicManager_->MusicStop();
  }
  std::string OpponentName() const override {
    const GameChallengerData& opponent = *record_.OpponentCharacterData->challengeData;
    return opponent.challengerName(opponent.roleGender);
  }
  void OnTurnStarted(Side side) override {
    const auto& scene = side == Side::Mine ? record_.m_CurSceneData : record_.OpponentSceneData;
    StartEffects(side, *scene->m_CurPlayerEffectData);
  }
  void CheerMove() override {
    MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_08_applauded"
                                          : "sound_effect/contest_07_handclap");
  }

 private:
  GameRecordManage& view_;
  const GameVideoData& record_;
};

GameRecordManage::GameRecordManage() = default;
GameRecordManage::~GameRecordManage() = default;

// ---- Life

void GameRecordManage::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("recordRoot", recordRoot_);
  list("recordUI", recordUI_);
  list("sceneRoot", sceneRoot_);
  list("effectRoot", effectRoot_);
  list("cameraAnimRoot", cameraAnimRoot_);
  list("recordCamera", recordCamera_);
  list("pauseButton", pauseButton_);
  list("vsPanel", vsPanel_);
  list("turnPanel", turnPanel_);
  list("curtain", curtain_);
}

void GameRecordManage::AddListeners() {
  BackButtonView::AddListeners();
  Listen(buttonClickSignal_, &GameRecordManage::OnUIButtonClick);
}

void GameRecordManage::RemoveListeners() {
  CleanVideo();
  BackButtonView::RemoveListeners();
}

// ---- Beginning and end

void GameRecordManage::ShowVideo(const std::string& text, const std::string& name, bool isPopup) {
  if (text.empty()) return;
  const auto parsed = FromJson<GameVideoData>(text);
  if (!parsed) return Log::Error("The battle on record cannot be read: " + parsed.error);
  ShowVideo(parsed.record, name, isPopup);
}

void GameRecordManage::ShowVideo(const std::shared_ptr<GameVideoData>& record, const std::string& name,
                                 bool isPopup) {
  if (!record || IsVideoing()) return;
  record_ = WithoutGaps(*record);
  clipName_ = name;
  isPreview_ = isPopup;
  MivoAudio::PauseBgMusic(true);
  formerCamera_ = std::exchange(GameCameraAniControl::mainCamera, recordCamera_);
  recordRoot_->SetActive(true);
  if (isPreview_) {
    ShowInPopup(record);
    Run(PlayPreview());
  } else {
    ShowFullScreen();
    Run(PlayDance());
  }
  RecordVideoPlay.Raise();
}

void GameRecordManage::ShowFullScreen() {
  recordCamera_->SetTarget(nullptr);
  recordCamera_->SetDrawOrder(kAboveAll);
  SubscribeToBackButtonEvent();
  recordUI_->SetActive(true);
  vsPanel_->Host().SetActive(false);
  turnPanel_->Host().SetActive(false);
  pauseButton_->changeStatus(false);
  Tween::CancelAll(curtain_);
  Tween::Alpha(curtain_, 1, 0);
  // As in the battle, the audience is there all the time, also while no music plays.
  MivoAudio::PlaySound("sound_effect/contest_murmur", true);
}

void GameRecordManage::ShowInPopup(const std::shared_ptr<GameVideoData>& record) {
  const auto window =
      std::make_shared<RenderTarget>(kWindowWidth, kWindowHeight, 24, TextureFormat::Rgba32, 4);
  window->DrawOften();
  recordCamera_->SetTarget(window);
  recordCamera_->SetDrawOrder(kBelowAll);
  if (!popup_) popup_ = MivoMainController::ShowPopup<GameDanceVideoPopup>("Popup/Panel_VotePop");
  if (popup_) popup_->Watch(this, record, window);
}

Routine GameRecordManage::PlayDance() {
  constexpr float kCurtainTime = 0.4f;
  co_await NextFrame();
  CreateStage();
  co_await CreateTeam(Side::Mine);
  co_await CreateTeam(Side::Opponent);
  performance_ = std::make_unique<Performance>(*this);
  Tween::Alpha(curtain_, 0, kCurtainTime);
  co_await performance_->Play();
  CleanVideo();
}

// The crew stays in its last pose when the dance is shorter.
Routine GameRecordManage::PlayPreview() {
  co_await NextFrame();
  CreateStage();
  co_await CreateTeam(Side::Mine);
  performance_ = std::make_unique<Performance>(*this);
  if (popup_) popup_->StartTime();
  Run(performance_->PlayOwnTurn());
  co_await Seconds(GameDanceVideoPopup::PreviewTime);
  CleanVideo();
}

void GameRecordManage::CleanVideo() {
  if (!IsVideoing()) return;
  StopAll();
  performance_ = nullptr;
  UnSubscribeFromBackButtonEvent();
  Pause(false);
  StopMusic();
  MivoAudio::StopSound();
  MivoAudio::PauseBgMusic(false);

  GameCameraAniControl::ClearCameraAnim();
  GameCameraAniControl::mainCamera = formerCamera_;
  for (Ref<TeamControl>* team : {&myTeam_, &opponentTeam_}) {
    if (*team) (*team)->Clean();
    KvTool::DestroySceneObject(*team);
  }
  KvTool::RemoveAllChildren(sceneRoot_->Host());
  KvTool::RemoveAllChildren(effectRoot_->Host());
  KvTool::DestroySceneObject(places_);
  stageMusic_ = nullptr;
  recordUI_->SetActive(false);
  recordRoot_->SetActive(false);
  recordCamera_->SetTarget(nullptr);
  record_ = nullptr;
  clipName_.clear();
  // The whole program may be closing.
  if (MivoMainController::Instance()) MivoMainController::CleanResources();
  RecordVideoFinish.Raise();
}

// ---- Crews and stage

Routine GameRecordManage::CreateTeam(Side side) {
  const bool isMine = side == Side::Mine;
  GameCharacterVideoData& leader = isMine ? *record_->m_CurCharacterData : *record_->OpponentCharacterData;
  const ListOf<TeamRoleData>& members = isMine ? record_->MyTeamRoleDatas : record_->OpponentTeamRoleDatas;
  const auto tool = PlayDanceCommonTool::Instance();
  // Whoever has no crew yet goes with the stage when the player leaves.
  const Ref<Transform>& behindTheScenes = sceneRoot_;
  LoadHead(leader);
  const auto main = tool->CreateTempCharacter<MainDancerControl>(behindTheScenes, *leader.m_CurRoleData,
                                                                 leader.m_CurPlayerDressData);
  TeamControl::Dancers dancers;
  for (const auto& member : members) {
    co_await NextFrame();
    dancers.push_back(tool->CreateTeamRoleEntity<DummyDancerControl>(behindTheScenes, *member, true));
  }
  const Ref<TeamControl> team =
      TeamControl::InitData(main, std::move(dancers), recordRoot_->Transform(), "", false);
  (isMine ? myTeam_ : opponentTeam_) = team;
  team->SetShadows(kShadowStrength, kShadowHeight);
  team->PlayStandBy();
  co_await NextFrame();
}

void GameRecordManage::CreateStage() {
  places_ = PlayerPositionControl::CreatePlace(IsDay(), {sceneRoot_}, recordRoot_->Transform());
  for (std::string path : *record_->m_CurSceneData->m_CurDanceStageData) {
    if (const auto day = path.find("/day_"); day != std::string::npos && !IsDay())
      path.replace(day, 5, "/night_");
    const Ref<SceneObject> part = MivoLoad::InstantiateOrCreate(path, sceneRoot_);
    if (part->Get<SoundSource>()) stageMusic_ = part;
  }
}

// ---- Music

bool GameRecordManage::CanPlaySong() const {
  const GameSceneVideoData& scene = *record_->m_CurSceneData;
  return scene.m_havePickedSong && scene.m_PickedSongInfo &&
         (!scene.m_PickedSongInfo->IsSongFromAppleMusic || networkCheck_->HasInternetConnection());
}

void GameRecordManage::PlayMusic() {
  if (!CanPlaySong()) {
    if (stageMusic_) MivoAudio::PlayTargetSound(stageMusic_, true);
  } else if (MivoAudio::IsOn()) {
    musicManager_->MusicSetLoop(true);
    musicManager_->MusicPlayBySongInfo(record_->m_CurSceneData->m_PickedSongInfo);
  }
}

void GameRecordManage::PlayMusicOfOpponent() {
  KvTool::DestroySceneObject(stageMusic_);
  stageMusic_ = MivoLoad::Instantiate(
      PartyCategoryExtensions::GetItemScenePrefabsName(ContestCategory::Music, record_->OpponentMusicIndex,
                                                       EChallengeLocationType::Street),
      sceneRoot_);
  if (stageMusic_) MivoAudio::PlayTargetSound(stageMusic_, true);
}

void GameRecordManage::StopMusic() {
  if (musicManager_->MusicIsPlaying()) {
    musicManager_->MusicStop();
  } else if (stageMusic_) {
    MivoAudio::StopTargetSound(stageMusic_);
  }
}

// ---- Buttons and the back key

void GameRecordManage::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!IsVideoing()) return;
  const std::string key = button->ButtonKey();
  if (key == "VideoReturn") CleanVideo();
  if (key == "RecordPause") Pause(!isPaused_);
}

void GameRecordManage::Pause(bool isPause) {
  if (isPause == isPaused_) return;
  isPaused_ = isPause;
  pauseButton_->changeStatus(isPause);
  MivoAudio::PauseSound(isPause);
  MivoAudio::PauseOnAllTargets(isPause);
  if (isPause) songWasPlaying_ = musicManager_->MusicIsPlaying();
  if (!songWasPlaying_) return;
  if (isPause) {
    musicManager_->MusicPause();
  } else {
    musicManager_->MusicPlay();
  }
}

bool GameRecordManage::OnBackButtonPress() {
  if (MivoMainController::Instance()->TouchEnable()) CleanVideo();
  return true;
}

}  // namespace Game

#include "game/contest/GameMusicControl.h"

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "scenes-ui/SoundManager.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

Ref<GameMusicControl> instance;

}  // namespace

// ---- GameMusicModule

void GameMusicModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MusicManager>();
  Bind<MusicButtonSignal>();
  Bind<MusicSuccessPlaySignal>();
  Bind<MusicReceivedMusicStatusSignal>();
  Bind<MusicPickedSongSignal>();
  Bind<MusicUserDidCancelPickingSignal>();
  Bind<MusicSongPlayingFinishSignal>();
  Bind<MusicSongIsPreparedToPlaySignal>();
  Bind<MusicGetCountryCodeFinishedSignal>();
  Bind<MusicCheckAppleMusicsubscriptionFinishedSignal>();
}

// ---- GameMusicControl

void GameMusicControl::Members(MemberList& list) {
  GameView::Members(list);
  list("curMusicParent", curMusicParent_);
  list.Operation("PlayAnimBgMusic", &GameMusicControl::PlayAnimBgMusic);
  list.Operation("StopAnimBgMusic", &GameMusicControl::StopAnimBgMusic);
  list.Operation("PauseAnimBgMusic", &GameMusicControl::PauseAnimBgMusic);
  list.Operation("ChangeAudioVolume", &GameMusicControl::ChangeAudioVolume);
}

Ref<GameMusicControl> GameMusicControl::Instance() {
  return instance;
}

void GameMusicControl::OnRegister() {
  GameView::OnRegister();
  if (!instance) instance = Ref<GameMusicControl>(this);
}

void GameMusicControl::AddListeners() {
  GameView::AddListeners();
  Listen(pickedSongSignal_, &GameMusicControl::OnPickSongEvent);
  Listen(userDidCancelSongPicking_, &GameMusicControl::OnCancelSongPickEvent);
  Listen(songIsPreparedToPlaySignal_, &GameMusicControl::OnSongIsPreparedToPlay);
}

void GameMusicControl::OnPickSongEvent(std::shared_ptr<MusicSongInfo> song) {
  Log::Info("GameMusicControl->onPickSongEvent :  " + song->ToString());
  contestData_->havePickedSong = true;
  contestData_->pickedSongInfo = std::move(song);
  MivoAudio::StopBgMusic();
  modalityManager_->CloseAllModals();
  successPlaySignal_->Dispatch();
}

void GameMusicControl::OnCancelSongPickEvent(bool isAppleMusic) {
  Log::Info(std::string("GameMusicControl->onCancelSongPickEvent: apple music: ") +
            (isAppleMusic ? "True" : "False"));
}

void GameMusicControl::OnSongIsPreparedToPlay(bool success) {
  if (!success) ResumeDefaultMusic();
}

void GameMusicControl::ResumeDefaultMusic() {
  contestData_->currMusicModelName.clear();
  contestData_->havePickedSong = false;
  contestData_->pickedSongInfo = nullptr;
  PlayRecordMusic();
}

void GameMusicControl::PlayRecordMusic() {
  const bool isPicked = contestData_->havePickedSong;
  std::string& model = contestData_->currMusicModelName;
  if (model.empty()) model = isPicked ? "opera_stage_music_unSelect" : "opera_stage_music_01";
  if (!isPicked) return;
  musicManager_->MusicSetLoop(true);
  musicManager_->MusicPlayBySongInfo(contestData_->pickedSongInfo);
}

// ---- Music of animations

Ref<SoundSource> GameMusicControl::StageMusic() const {
  return curMusicParent_ ? curMusicParent_->Find<SoundSource>() : nullptr;
}

bool GameMusicControl::IsMuted() const {
  return soundManager_->IsLayerMuted(SoundLayer::Music);
}

void GameMusicControl::PlayAnimBgMusic() {
  if (IsMuted()) return;
  if (contestData_->havePickedSong) {
    musicManager_->MusicPlay();
    musicIsStopped_ = false;
  } else if (const auto music = StageMusic()) {
    music->SetVolume(1);
    if (music->Playing()) return;
    music->Stop();  // a paused one would go on
    music->Play();
  }
}

void GameMusicControl::StopAnimBgMusic(bool isAtOnce) {
  if (contestData_->havePickedSong) {
    musicManager_->MusicStop();
    musicIsStopped_ = true;
  } else if (!isAtOnce) {
    Tween::Value(Host(), 1, 0, 1, {this, &GameMusicControl::ChangeAudioVolume});
  } else if (const auto music = StageMusic()) {
    music->Stop();
  }
}

void GameMusicControl::ChangeAudioVolume(float volume) {
  const auto music = StageMusic();
  if (!music) return;
  music->SetVolume(volume);
  if (volume == 0 || IsMuted()) music->Stop();
}

void GameMusicControl::PauseAnimBgMusic(bool pause) {
  if (pause) {
    soundManager_->PauseSoundLayer(SoundLayer::Main);
  } else {
    soundManager_->UnPauseSoundLayer(SoundLayer::Main);
  }
  if (IsMuted()) return;
  if (contestData_->havePickedSong && !musicIsStopped_) {
    if (pause) {
      musicManager_->MusicPause();
    } else {
      musicManager_->MusicPlay();
    }
  } else if (const auto music = StageMusic()) {
    if (pause) {
      music->Pause();
    } else if (!music->Playing()) {
      music->Play();
    }
  }
}

// ---- AppleMusicSoundControl

void AppleMusicSoundControl::Members(MemberList& list) {
  GameUINormalButton::Members(list);
  list("icon", icon_);
  list("normalState", normalState_);
  list("pauseState", pauseState_);
}

void AppleMusicSoundControl::AddListeners() {
  GameUINormalButton::AddListeners();
  Listen(appleMusicSoundControl_, &AppleMusicSoundControl::SetIsPauseState);
}

void AppleMusicSoundControl::OnStarted() {
  GameUINormalButton::OnStarted();
  SetIsPauseState(false);
}

void AppleMusicSoundControl::OnClick() {
  GameUINormalButton::OnClick();
  appleMusicSoundControl_->Dispatch(!isPauseState_);
}

void AppleMusicSoundControl::SetIsPauseState(bool isPaused) {
  isPauseState_ = isPaused;
  if (icon_) icon_->SetSprite(isPaused ? pauseState_ : normalState_);
}

}  // namespace Game

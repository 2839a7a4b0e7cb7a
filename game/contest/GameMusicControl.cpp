#include "game/contest/GameMusicControl.h"

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "scenes-ui/SoundManager.h"
#include "studio/MivoAudio.h"

namespace Game {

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

void GameMusicModule::CleanSignals() {
  Unbind<MusicManager>();
  Unbind<MusicButtonSignal>();
  Unbind<MusicSuccessPlaySignal>();
  Unbind<MusicReceivedMusicStatusSignal>();
  Unbind<MusicPickedSongSignal>();
  Unbind<MusicUserDidCancelPickingSignal>();
  Unbind<MusicSongPlayingFinishSignal>();
  Unbind<MusicSongIsPreparedToPlaySignal>();
  Unbind<MusicGetCountryCodeFinishedSignal>();
  Unbind<MusicCheckAppleMusicsubscriptionFinishedSignal>();
  MivoModuleBase::CleanSignals();
}

// ---- GameMusicControl

void GameMusicControl::Members(MemberList& list) {
  GameView::Members(list);
  list("curMusicParent", curMusicParent);
  list.Operation("PlayAnimBgMusic", &GameMusicControl::PlayAnimBgMusic);
  list.Operation("StopAnimBgMusic", &GameMusicControl::StopAnimBgMusic);
  list.Operation("PauseAnimBgMusic", &GameMusicControl::PauseAnimBgMusic);
  list.Operation("ChangeAudioVolume", &GameMusicControl::ChangeAudioVolume);
}

void GameMusicControl::AddListeners() {
  GameView::AddListeners();
  pickedSongSignal->AddListener(this, &GameMusicControl::OnPickSongEvent);
  userDidCancelSongPicking->AddListener(this, &GameMusicControl::OnCancelSongPickEvent);
  songIsPreparedToPlaySignal->AddListener(this, &GameMusicControl::OnSongIsPreparedToPlay);
}

void GameMusicControl::RemoveListeners() {
  pickedSongSignal->RemoveListener(this, &GameMusicControl::OnPickSongEvent);
  userDidCancelSongPicking->RemoveListener(this, &GameMusicControl::OnCancelSongPickEvent);
  songIsPreparedToPlaySignal->RemoveListener(this, &GameMusicControl::OnSongIsPreparedToPlay);
  GameView::RemoveListeners();
}

void GameMusicControl::OnPickSongEvent(std::shared_ptr<MusicSongInfo> song) {
  Log::Error("GameMusicControl->onPickSongEvent :  " + song->ToString());
  contestData->havePickedSong = true;
  contestData->pickedSongInfo = std::move(song);
  MivoAudio::StopBgMusic();
  modalityManager->CloseAllModals();
  successPlaySignal->Dispatch();
}

void GameMusicControl::OnCancelSongPickEvent(bool isAppleMusic) {
  Log::Error(std::string("GameMusicControl->onCancelSongPickEvent: apple music: ") +
             (isAppleMusic ? "True" : "False"));
}

void GameMusicControl::OnSongIsPreparedToPlay(bool success) {
  if (!success) ResumeDefaultMusic();
}

void GameMusicControl::ResumeDefaultMusic() {
  contestData->currMusicModelName.clear();
  contestData->havePickedSong = false;
  contestData->pickedSongInfo = nullptr;
  PlayRecordMusic();
}

void GameMusicControl::PlayRecordMusic() {
  const bool isPicked = contestData->havePickedSong;
  std::string& model = contestData->currMusicModelName;
  if (model.empty()) model = isPicked ? "opera_stage_music_unSelect" : "opera_stage_music_01";
  if (!isPicked) return;
  musicManager->MusicSetLoop(true);
  musicManager->MusicPlayBySongInfo(contestData->pickedSongInfo);
}

// ---- Music of animations

Ref<SoundSource> GameMusicControl::StageMusic() const {
  return curMusicParent ? curMusicParent->Find<SoundSource>() : nullptr;
}

bool GameMusicControl::IsMuted() const {
  return soundManager->IsLayerMuted(SoundLayer::Music);
}

void GameMusicControl::PlayAnimBgMusic() {
  if (IsMuted()) return;
  if (contestData->havePickedSong) {
    musicManager->MusicPlay();
    m_MusicIsStopped = false;
  } else if (const auto music = StageMusic()) {
    music->SetVolume(1);
    if (music->Playing()) return;
    music->Stop();  // a paused one would go on
    music->Play();
  }
}

void GameMusicControl::StopAnimBgMusic(bool isAtOnce) {
  if (contestData->havePickedSong) {
    musicManager->MusicStop();
    m_MusicIsStopped = true;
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
    soundManager->PauseSoundLayer(SoundLayer::Main);
  } else {
    soundManager->UnPauseSoundLayer(SoundLayer::Main);
  }
  if (IsMuted()) return;
  if (contestData->havePickedSong && !m_MusicIsStopped) {
    if (pause) {
      musicManager->MusicPause();
    } else {
      musicManager->MusicPlay();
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
  list("icon", _icon);
  list("normalState", _normalState);
  list("pauseState", _pauseState);
}

void AppleMusicSoundControl::AddListeners() {
  GameUINormalButton::AddListeners();
  appleMusicSoundControl->AddListener(this, &AppleMusicSoundControl::SetIsPauseState);
}

void AppleMusicSoundControl::RemoveListeners() {
  appleMusicSoundControl->RemoveListener(this, &AppleMusicSoundControl::SetIsPauseState);
  GameUINormalButton::RemoveListeners();
}

void AppleMusicSoundControl::OnStarted() {
  GameUINormalButton::OnStarted();
  SetIsPauseState(false);
}

void AppleMusicSoundControl::OnClick() {
  GameUINormalButton::OnClick();
  appleMusicSoundControl->Dispatch(!_isPauseState);
}

void AppleMusicSoundControl::SetIsPauseState(bool isPaused) {
  _isPauseState = isPaused;
  if (_icon) _icon->SetSprite(isPaused ? _pauseState : _normalState);
}

}  // namespace Game

#include "game/contest/GameMusicControl.h"

#include "engine/core/Log.h"
#include "engine/core/Members.h"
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

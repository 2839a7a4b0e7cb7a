#include "scenes-ui/MusicManager.h"

#include <charconv>

#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"

namespace Orvane {
namespace {

bool IsTrue(const std::string& text) {
  return EqualsIgnoreCase(Trim(text), "true");
}

}  // namespace

// ---- MusicManager

void MusicManager::OnInjected() {
  const Ref<SceneObject> object = SceneObject::Create("iOSMusic");
  Scenes::KeepAlive(object);
  _musicManagerEvents = object->Add<MusicManagerEvents>();
}

void MusicManager::MusicPlayBySongInfo(const std::shared_ptr<MusicSongInfo>& songInfo) {
  if (songInfo && songInfo->IsSongFromAppleMusic) _musicManagerEvents->OnAppleMusicPlayingSuccess("false");
}

// ---- MusicManagerEvents

void MusicManagerEvents::Members(MemberList& list) {
  using M = MusicManagerEvents;
  GameView::Members(list);
  list.Operation("OnReceivedLocalMusicStatus", &M::OnReceivedStatus);
  list.Operation("OnReceivedAppleMusicStatus", &M::OnReceivedStatus);
  list.Operation("OnPickedSongFromLocalMusic", &M::OnPickedSongFromLocalMusic);
  list.Operation("OnPickedSongFromAppleMusic", &M::OnPickedSongFromAppleMusic);
  list.Operation("OnUserDidCancelPicking", &M::OnUserDidCancelPicking);
  list.Operation("OnUserDidCancelAppleMusic", &M::OnUserDidCancelAppleMusic);
  list.Operation("OnSongPlayingFinished", &M::OnSongPlayingFinished);
  list.Operation("OnAppleMusicPlayingSuccess", &M::OnAppleMusicPlayingSuccess);
  list.Operation("OnGetTheCountryCodeFinished", &M::OnGetTheCountryCodeFinished);
  list.Operation("OnCheckAppleMusicsubscription", &M::OnCheckAppleMusicsubscription);
}

void MusicManagerEvents::OnReceivedStatus(std::string status) {
  logger->Info("ReceivedLocalMusicStatus : " + status);
  int number = 0;
  const char* end = status.data() + status.size();
  if (std::from_chars(status.data(), end, number).ptr != end)
    return logger->Error("No music status: " + status);
  receivedMusicStatusSignal->Dispatch(static_cast<MusicStatus>(number));
}

void MusicManagerEvents::OnPicked(const std::string& songId, bool isAppleMusic) {
  logger->Info("OnSongPicked: " + songId + ", apple music: " + (isAppleMusic ? "True" : "False"));
  pickedSongSignal->Dispatch(MusicSongInfo::Create(songId, isAppleMusic));
}

void MusicManagerEvents::OnCancelled(bool isAppleMusic) {
  logger->Info(std::string("OnSongPickingCanceled: apple music: ") + (isAppleMusic ? "True" : "False"));
  userDidCancelSongPicking->Dispatch(isAppleMusic);
}

void MusicManagerEvents::OnSongPlayingFinished() {
  logger->Info("OnSongPlayingFinished. ");
  songPlayingFinishSignal->Dispatch();
}

void MusicManagerEvents::OnAppleMusicPlayingSuccess(std::string isPlaying) {
  logger->Info("OnAppleMusicPlayingSuccess: " + isPlaying);
  songIsPreparedToPlaySignal->Dispatch(IsTrue(isPlaying));
}

void MusicManagerEvents::OnGetTheCountryCodeFinished(std::string code) {
  logger->Info("OnGetTheCountryCodeFinished: " + code);
  getCountryCodeFinishedSignal->Dispatch(code);
}

void MusicManagerEvents::OnCheckAppleMusicsubscription(std::string isSubscribed) {
  logger->Info("OnCheckAppleMusicsubscription: " + isSubscribed);
  checkAppleMusicsubscriptionFinishedSignal->Dispatch(IsTrue(isSubscribed));
}

}  // namespace Orvane

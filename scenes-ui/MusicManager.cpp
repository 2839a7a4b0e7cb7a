/*
 * Passes news from the phone's player on to the game as signals. Calls arrive by the names
 * registered in Members, with at most one text as argument; the handlers log it, turn it into a
 * flag, a status or a MusicSongInfo where needed, and dispatch the matching signal. MusicManager
 * creates the object that receives these calls, and uses the same way in to answer a request to
 * play a streamed song.
 */
#include "scenes-ui/MusicManager.h"

#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"

namespace Orvane {
namespace {

// Case and surrounding blanks do not count: " True " gives true, while "1", "yes" and an empty
// text give false.
bool IsTrue(const std::string& text) {
  return EqualsIgnoreCase(Trim(text), "true");
}

}  // namespace

// ---- MusicManager

void MusicManager::OnInjected() {
  const Ref<SceneObject> object = SceneObject::Create("iOSMusic");
  // Has to outlast a change of scenes, as the manager keeps using the listener below without
  // checking it.
  Scenes::KeepAlive(object);
  musicManagerEvents_ = object->Add<MusicManagerEvents>();
}

void MusicManager::MusicPlayBySongInfo(const std::shared_ptr<MusicSongInfo>& songInfo) {
  // Takes the path of a real answer from the phone: the text "false" ends as a false on the
  // prepared signal. A null songInfo or a local song gets no answer.
  if (songInfo && songInfo->IsSongFromAppleMusic) musicManagerEvents_->OnAppleMusicPlayingSuccess("false");
}

// ---- MusicManagerEvents

void MusicManagerEvents::Members(MemberList& list) {
  using M = MusicManagerEvents;
  GameView::Members(list);
  // Both libraries report to one method, so listeners cannot tell from the signal which of them it
  // concerns.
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
  logger_->Info(Tag(), "ReceivedLocalMusicStatus : " + status);
  // The number is the position in MusicStatus: "0" is NotDetermined, "3" is Authorized. Text that
  // is no number is logged and sends no signal.
  const std::optional<std::int32_t> number = ParseInt32(status);
  if (!number) return logger_->Error(Tag(), "No music status: " + status);
  receivedMusicStatusSignal_->Dispatch(static_cast<MusicStatus>(*number));
}

void MusicManagerEvents::OnPicked(const std::string& songId, bool isAppleMusic) {
  logger_->Info(Tag(), "OnSongPicked: " + songId + ", apple music: " + (isAppleMusic ? "True" : "False"));
  pickedSongSignal_->Dispatch(MusicSongInfo::Create(songId, isAppleMusic));
}

void MusicManagerEvents::OnCancelled(bool isAppleMusic) {
  logger_->Info(Tag(),
                std::string("OnSongPickingCanceled: apple music: ") + (isAppleMusic ? "True" : "False"));
  userDidCancelSongPicking_->Dispatch(isAppleMusic);
}

void MusicManagerEvents::OnSongPlayingFinished() {
  logger_->Info(Tag(), "OnSongPlayingFinished. ");
  songPlayingFinishSignal_->Dispatch();
}

void MusicManagerEvents::OnAppleMusicPlayingSuccess(std::string isPlaying) {
  logger_->Info(Tag(), "OnAppleMusicPlayingSuccess: " + isPlaying);
  songIsPreparedToPlaySignal_->Dispatch(IsTrue(isPlaying));
}

void MusicManagerEvents::OnGetTheCountryCodeFinished(std::string code) {
  logger_->Info(Tag(), "OnGetTheCountryCodeFinished: " + code);
  getCountryCodeFinishedSignal_->Dispatch(code);
}

void MusicManagerEvents::OnCheckAppleMusicsubscription(std::string isSubscribed) {
  logger_->Info(Tag(), "OnCheckAppleMusicsubscription: " + isSubscribed);
  checkAppleMusicsubscriptionFinishedSignal_->Dispatch(IsTrue(isSubscribed));
}

}  // namespace Orvane

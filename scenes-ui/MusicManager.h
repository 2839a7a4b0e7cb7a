// The player's own music: songs picked from the device's library, played in place of the game's. Only some
// phones have a player for them; without one nothing is ever picked, and playing does nothing.
#pragma once

#include <memory>
#include <string>

#include "engine/injection/Signal.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/MusicSongInfo.h"

namespace Orvane {

// Whether the game may look into the library.
enum class MusicStatus { NotDetermined, Denied, Restricted, Authorized };
BOOST_DESCRIBE_ENUM(MusicStatus, NotDetermined, Denied, Restricted, Authorized)

struct MusicReceivedMusicStatusSignal : Signal<MusicStatus> {};
struct MusicPickedSongSignal : Signal<std::shared_ptr<MusicSongInfo>> {};
// True when the streaming service's picker was open.
struct MusicUserDidCancelPickingSignal : Signal<bool> {};
struct MusicSongPlayingFinishSignal : Signal<> {};
// Whether the song can be played.
struct MusicSongIsPreparedToPlaySignal : Signal<bool> {};
struct MusicGetCountryCodeFinishedSignal : Signal<std::string> {};
struct MusicCheckAppleMusicsubscriptionFinishedSignal : Signal<bool> {};

// Hears the phone's player, which calls these by their names on the object "iOSMusic", and tells the game.
class MusicManagerEvents : public GameView {
 public:
  void OnAppleMusicPlayingSuccess(std::string isPlaying);

  void Members(MemberList& list) override;

 private:
  void OnReceivedStatus(std::string status);
  void OnPickedSongFromLocalMusic(std::string songId) { OnPicked(songId, false); }
  void OnPickedSongFromAppleMusic(std::string songId) { OnPicked(songId, true); }
  void OnPicked(const std::string& songId, bool isAppleMusic);
  void OnUserDidCancelPicking() { OnCancelled(false); }
  void OnUserDidCancelAppleMusic() { OnCancelled(true); }
  void OnCancelled(bool isAppleMusic);
  void OnSongPlayingFinished();
  void OnGetTheCountryCodeFinished(std::string code);
  void OnCheckAppleMusicsubscription(std::string isSubscribed);

  Inject<MusicPickedSongSignal> pickedSongSignal_{this};
  Inject<MusicUserDidCancelPickingSignal> userDidCancelSongPicking_{this};
  Inject<MusicReceivedMusicStatusSignal> receivedMusicStatusSignal_{this};
  Inject<MusicSongPlayingFinishSignal> songPlayingFinishSignal_{this};
  Inject<MusicSongIsPreparedToPlaySignal> songIsPreparedToPlaySignal_{this};
  Inject<MusicGetCountryCodeFinishedSignal> getCountryCodeFinishedSignal_{this};
  Inject<MusicCheckAppleMusicsubscriptionFinishedSignal> checkAppleMusicsubscriptionFinishedSignal_{this};
};

class MusicManager : public Injectable {
 public:
  void OnInjected() override;

  bool MusicIsPlaying() const { return false; }
  void MusicPlay() {}
  void MusicStop() {}
  void MusicPause() {}
  void MusicSetLoop(bool /*loop*/) {}
  void MusicOpenAppSettings() {}
  // A song that has to be streamed cannot be played; this tells it at once.
  void MusicPlayBySongInfo(const std::shared_ptr<MusicSongInfo>& songInfo);

 private:
  Ref<MusicManagerEvents> musicManagerEvents_;
};

}  // namespace Orvane

// The player's own music in a battle: where the phone has a player for it, a picked song takes the place of
// the stage's.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/common/CommonWidgets.h"
#include "game/contest/ContestData.h"
#include "kernel/IModalityManager.h"
#include "scenes-ui/MusicManager.h"
#include "studio/modules/MivoModuleBase.h"

namespace Orvane {
class SoundManager;
}

namespace Game {

// The player's song begins: the stage's music must give way.
struct MusicSuccessPlaySignal : Signal<> {};
// The key of the button that was tapped.
struct MusicButtonSignal : Signal<std::string> {};

class GameMusicModule : public MivoModuleBase {
 protected:
  void InitSignals() override;
};

class GameMusicControl : public GameView {
 public:
  // The first one that there is, or none.
  static Ref<GameMusicControl> Instance();

  // ---- For animations: the player's song, or else the stage's. While music is off none of it begins.

  void PlayAnimBgMusic();
  // Or it fades away. The player's song always stops at once.
  void StopAnimBgMusic(bool isAtOnce);
  // Effects pause as well.
  void PauseAnimBgMusic(bool pause);
  // Of the stage's music. Without a volume it stops.
  void ChangeAudioVolume(float volume);

  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  void OnPickSongEvent(std::shared_ptr<MusicSongInfo> song);
  void OnCancelSongPickEvent(bool isAppleMusic);
  void OnSongIsPreparedToPlay(bool success);
  void ResumeDefaultMusic();
  void PlayRecordMusic();
  // None when the stage has no music.
  Ref<SoundSource> StageMusic() const;
  bool IsMuted() const;

  Inject<MusicManager> musicManager_{this};
  Inject<SoundManager> soundManager_{this};
  Inject<MusicSuccessPlaySignal> successPlaySignal_{this};
  Inject<IModalityManager> modalityManager_{this};
  Inject<ContestData> contestData_{this};
  Inject<MusicPickedSongSignal> pickedSongSignal_{this};
  Inject<MusicUserDidCancelPickingSignal> userDidCancelSongPicking_{this};
  Inject<MusicSongIsPreparedToPlaySignal> songIsPreparedToPlaySignal_{this};

  Ref<SceneObject> curMusicParent_;  // above the stage's music
  bool musicIsStopped_ = false;      // the player's song
};

// Switches the battle's music off and on. All such buttons show the same.
class AppleMusicSoundControl : public GameUINormalButton {
 public:
  bool IsPauseState() const { return isPauseState_; }
  void SetIsPauseState(bool isPaused);

  void OnStarted() override;
  void OnClick() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Inject<AppleMusicSoundSignal> appleMusicSoundControl_{this};

  Ref<Image> icon_;
  std::shared_ptr<Sprite> normalState_, pauseState_;
  bool isPauseState_ = false;
};

}  // namespace Game

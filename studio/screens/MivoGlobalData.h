// What all scenes share: where the player is and was. The game binds one object of a class of its own, as
// this type and as its own.
#pragma once

#include "engine/injection/Inject.h"
#include "studio/records/MivoGlobalRecordModel.h"
#include "studio/screens/MivoSceneID.h"

namespace Tamsel {

class MivoGlobalData : public Injectable {
 public:
  // The target of the latest change of scenes, from its beginning on.
  static inline MivoSceneID EnterSceneID = MivoSceneID::None;

  MivoSceneID curSceneID = MivoSceneID::None;
  MivoSceneID frontSceneID = MivoSceneID::None;  // the one before

  MivoSceneID CurSceneID() const { return curSceneID; }
  // The old one becomes the one before.
  void SetCurSceneID(MivoSceneID id) {
    frontSceneID = curSceneID;
    curSceneID = id;
  }
  MivoSceneID FrontSceneID() const { return frontSceneID; }
  // Kept for the game.
  MivoSceneID BackToSceneID() const { return backToSceneID_; }
  void SetBackToSceneID(MivoSceneID id) { backToSceneID_ = id; }

  // Whether the player has begun to play since the program started.
  static bool GamePlayIsStarted() { return gamePlayIsStarted_; }
  static void SetGamePlayIsStarted(bool isStarted) { gamePlayIsStarted_ = isStarted; }

  virtual void Init() { curSceneID = frontSceneID = MivoSceneID::None; }
  // No ad before the first scene that is played.
  virtual bool CanShowInterstitialBetweenScene(MivoSceneID prevSceneId, MivoSceneID /*nextSceneId*/) {
    return prevSceneId != MivoSceneID::CoverPage;
  }
  // Forgets what was unlocked for a while by watching a video.
  virtual void ClearRvRelease() {}

 protected:
  Inject<MivoGlobalRecordModel> globalRecordModel_{this};

 private:
  static inline bool gamePlayIsStarted_ = false;
  MivoSceneID backToSceneID_ = MivoSceneID::None;
};

}  // namespace Tamsel

// The start of the game itself: binds what all its scenes share, lists the scenes, and adds the modules that
// live for the whole run.
#pragma once

#include "engine/view/Overlay.h"
#include "game/Game.h"
#include "studio/screens/MivoStartModule.h"

namespace Game {

class GameStartModule : public MivoStartModule, public OverlayHandler {
 public:
  void StartGame() override;
  void OnOverlay() override;
  // For developers: wins one challenge after the other, without end.
  static Routine CompleteChallenge();

 protected:
  void InitSignals() override;
  void InitDatas() override;
  void InitObjects() override;
  void InitSubModules() override;
  void InitSceneModuleDatas() override;

 private:
  // Reads what characters can wear: the first scene shows one.
  static void InitRole();
};

}  // namespace Game

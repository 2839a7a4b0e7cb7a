// The signal and the state of the dance studio, for as long as it is open.
#pragma once

#include "engine/injection/Signal.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class GameDanceStudioSkillIconButton;

// A move was tapped.
struct GameDanceStudioSkillIconBtnClickSignal : Signal<Ref<GameDanceStudioSkillIconButton>> {};

class GameDanceStudioSceneModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterDanceStudioTypes();

}  // namespace Game

// The signals and the fixed data of the dress-up scene, for as long as it is open.
#pragma once

#include "engine/injection/Signal.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class MivoDressupCategoryButton;
class MivoDressupItemButton;

// A tab was chosen.
struct MivoDressupCategoryBtnClickSignal : Signal<Ref<MivoDressupCategoryButton>> {};
// The character has put something on or taken it off.
struct MivoDressupItemBtnClickSignal : Signal<Ref<MivoDressupItemButton>> {};

class MivoDressupSceneModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterDressupTypes();

}  // namespace Game

// The team club's signals, for as long as it is open. A friend is known by the number of their card, an
// outfit by the number of its tile; both count from 0.
#pragma once

#include "engine/injection/Signal.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

class GameTeamClubDressItem;
class GameTeamClubRoleItem;

// The friends pass by, and then one of them stands in front.
struct GameTeamClubRoleItemStartMove : Signal<> {};
struct GameTeamClubRoleItemEndMove : Signal<int> {};
// This friend is in view, or is not.
struct GameTeamClubRoleItemEnable : Signal<int, bool> {};
struct GameTeamClubRoletemClick : Signal<Ref<GameTeamClubRoleItem>> {};
struct GameTeamClubDressItemClickSignal : Signal<Ref<GameTeamClubDressItem>> {};
// Another friend stands in front, in this outfit.
struct GameTeamClubRoleChangeSignal : Signal<int, int> {};

class GameTeamClubSceneModuel : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterTeamClubTypes();

}  // namespace Game

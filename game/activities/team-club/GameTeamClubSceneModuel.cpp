#include "game/activities/team-club/GameTeamClubSceneModuel.h"

#include "game/activities/team-club/GameTeamClubButtons.h"
#include "game/activities/team-club/GameTeamClubColliderControl.h"
#include "game/activities/team-club/GameTeamClubManager.h"
#include "game/activities/team-club/GameTeamClubUIControl.h"

namespace Game {

void GameTeamClubSceneModuel::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<GameTeamClubRoleItemStartMove>();
  Bind<GameTeamClubRoleItemEndMove>();
  Bind<GameTeamClubRoleItemEnable>();
  Bind<GameTeamClubDressItemClickSignal>();
  Bind<GameTeamClubRoletemClick>();
  Bind<GameTeamClubRoleChangeSignal>();
}

void RegisterTeamClubTypes() {
  Types::Add<GameTeamClubColliderControl>("Game.GameTeamClubColliderControl");
  Types::Add<GameTeamClubDelateRoleButton>("Game.GameTeamClubDelateRoleButton");
  Types::Add<GameTeamClubDressItem>("Game.GameTeamClubDressItem");
  Types::Add<GameTeamClubManager>("Game.GameTeamClubManager");
  Types::Add<GameTeamClubRoleItem>("Game.GameTeamClubRoleItem");
  Types::Add<GameTeamClubSceneModuel>("Game.GameTeamClubSceneModuel");
  Types::Add<GameTeamClubUIControl>("Game.GameTeamClubUIControl");
}

}  // namespace Game

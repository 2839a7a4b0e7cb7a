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
  Types::AddAll<GameTeamClubColliderControl, GameTeamClubDelateRoleButton, GameTeamClubDressItem,
                GameTeamClubManager, GameTeamClubRoleItem, GameTeamClubSceneModuel, GameTeamClubUIControl>();
}

}  // namespace Game

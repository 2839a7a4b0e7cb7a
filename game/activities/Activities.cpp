/*
 * Gathers the registrations of the single activities behind one call, so that its caller needs
 * none of their headers.
 */
#include "game/activities/Activities.h"

#include "game/activities/clinic/ClinicSceneModule.h"
#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"
#include "game/activities/makeup/GameMakeupSceneModule.h"
#include "game/activities/photo/GamePhotoModule.h"
#include "game/activities/spa/SpaSceneModule.h"
#include "game/activities/team-club/GameTeamClubSceneModuel.h"

namespace Game {

// A new activity needs its include above and its call here, or this function passes it over.
void RegisterActivityTypes() {
  RegisterClinicTypes();
  RegisterDanceStudioTypes();
  RegisterDressupTypes();
  RegisterMakeupTypes();
  RegisterPhotoTypes();
  RegisterSpaTypes();
  RegisterTeamClubTypes();
}

}  // namespace Game

#include "game/activities/Activities.h"

#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"

namespace Game {

void RegisterActivityTypes() {
  RegisterDanceStudioTypes();
  RegisterDressupTypes();
}

}  // namespace Game

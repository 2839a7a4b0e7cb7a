#include "characters/Characters.h"

#include "characters/DressClothControl.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/LineRendererMove.h"
#include "characters/MivoAssetModule.h"
#include "characters/MivoMakeupControl.h"
#include "characters/MivoMakeupSceneModule.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"

namespace Tamsel {

void RegisterCharacterTypes() {
  Types::AddAll<DressClothControl, KvCharacterAnimation, LineRendererMove, MivoAssetControl, MivoAssetModule,
                MivoDressItemLoader, MivoDressStateModel, MivoMakeupControl, MivoMakeupSceneModule,
                MivoRoleBody, MivoRoleControl, MivoRoleDress, MivoRoleEntity, MivoRoleShadow>();
}

}  // namespace Tamsel

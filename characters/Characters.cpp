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
  Types::Add<DressClothControl>("Tamsel.DressClothControl");
  Types::Add<KvCharacterAnimation>("Tamsel.KvCharacterAnimation");
  Types::Add<LineRendererMove>("Tamsel.LineRendererMove");
  Types::Add<MivoAssetControl>("Tamsel.MivoAssetControl");
  Types::Add<MivoAssetModule>("Tamsel.MivoAssetModule");
  Types::Add<MivoDressItemLoader>("Tamsel.MivoDressItemLoader");
  Types::Add<MivoDressStateModel>("Tamsel.MivoDressStateModel");
  Types::Add<MivoMakeupControl>("Tamsel.MivoMakeupControl");
  Types::Add<MivoMakeupSceneModule>("Tamsel.MivoMakeupSceneModule");
  Types::Add<MivoRoleBody>("Tamsel.MivoRoleBody");
  Types::Add<MivoRoleControl>("Tamsel.MivoRoleControl");
  Types::Add<MivoRoleDress>("Tamsel.MivoRoleDress");
  Types::Add<MivoRoleEntity>("Tamsel.MivoRoleEntity");
  Types::Add<MivoRoleShadow>("Tamsel.MivoRoleShadow");
}

}  // namespace Tamsel

#include "characters/MivoAssetModule.h"

#include "characters/DressClothControl.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {

void MivoAssetModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoAssetLoadConfigHolderSignal>();
  Bind<MivoAssetLoadConfigHolderFinishSignal>();
  Bind<MivoAssetRequestDressItemHolderSignal>();
  Bind<MivoAssetRequestDressItemHolderFinishSignal>();
  Bind<DressClothStateSignal>();
}

void MivoAssetModule::InitDatas() {
  MivoModuleBase::InitDatas();
  Bind<MivoDressStateModel>();
}

void MivoAssetModule::InitObjects() {
  MivoModuleBase::InitObjects();
  assetControl_ = MivoLoad::GetOrAddComponent<MivoAssetControl>(Host());
  BindValue<MivoAssetControl>(assetControl_);
  roleControl_ = MivoLoad::GetOrAddComponent<MivoRoleControl>(Host());
  BindValue<MivoRoleControl>(roleControl_);
}

}  // namespace Tamsel

#include "characters/MivoAssetModule.h"

#include "characters/DressClothControl.h"
#include "studio/MivoLoad.h"

namespace Tamsel {

void MivoAssetModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoAssetLoadConfigHolderSignal>();
  Bind<MivoAssetLoadConfigHolderFinishSignal>();
  Bind<MivoAssetRequestDressItemHolderSignal>();
  Bind<MivoAssetRequestDressItemHolderFinishSignal>();
  Bind<DressClothStateSignal>();
}

void MivoAssetModule::CleanSignals() {
  Unbind<MivoAssetLoadConfigHolderSignal>();
  Unbind<MivoAssetLoadConfigHolderFinishSignal>();
  Unbind<MivoAssetRequestDressItemHolderSignal>();
  Unbind<MivoAssetRequestDressItemHolderFinishSignal>();
  Unbind<DressClothStateSignal>();
  MivoModuleBase::CleanSignals();
}

void MivoAssetModule::InitDatas() {
  MivoModuleBase::InitDatas();
  Bind<MivoDressStateModel>();
}

void MivoAssetModule::CleanDatas() {
  Unbind<MivoDressStateModel>();
  MivoModuleBase::CleanDatas();
}

void MivoAssetModule::InitObjects() {
  MivoModuleBase::InitObjects();
  assetControl_ = MivoLoad::GetOrAddComponent<MivoAssetControl>(Host());
  BindValue<MivoAssetControl>(assetControl_);
  roleControl_ = MivoLoad::GetOrAddComponent<MivoRoleControl>(Host());
  BindValue<MivoRoleControl>(roleControl_);
}

void MivoAssetModule::CleanObjects() {
  Unbind<MivoAssetControl>();
  Unbind<MivoRoleControl>();
  MivoModuleBase::CleanObjects();
}

}  // namespace Tamsel

#include "characters/MivoAssetControl.h"

#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"

namespace Tamsel {

void MivoAssetControl::AddListeners() {
  GameView::AddListeners();
  Listen(loadConfigSignal_, &MivoAssetControl::OnLoadConfig);
  Listen(requestItemSignal_, &MivoAssetControl::LoadItemHolderAssets);
}

void MivoAssetControl::LoadConfigData(const std::string& filePath) {
  if (!isReady_ && LoadConfigHolder(filePath.empty() ? DEFAULT_CONFIG_FILE_PATH : filePath)) {
    config_->LoadAsset();
    config_->LinkParent(nullptr);
    isReady_ = true;
  }
  if (!isReady_) {
    Log::Error(Format("[{0}<{1}>]->OnConfigHolderLoadFinish: FAILED !", Host().Name(), ClassName(*this)));
  }
  loadConfigFinishSignal_->Dispatch(isReady_);
}

bool MivoAssetControl::LoadConfigHolder(const std::string& assetPath) {
  const auto text = ResourceManager::Load<TextAsset>(assetPath);
  if (!text) {
    Log::Error(Format("GLOBAL CONFIG LOAD FAILED: config data NOT exists in path: [{0}].", assetPath));
    return false;
  }
  config_ = FromJson<MivoAssetConfigHolder>(text->Text()).record;
  if (!config_) Log::Error("GLOBAL CONFIG LOAD FAILED: config data parse failed!");
  return config_ != nullptr;
}

void MivoAssetControl::LoadItemHolderAssets(ListOf<MivoDressItemHolder> itemHolders, std::string requestId) {
  LoadSubHolderAssets(itemHolders);
  requestItemFinishSignal_->Dispatch(itemHolders, requestId);
}

}  // namespace Tamsel

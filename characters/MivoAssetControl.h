// Reads the dress configuration once, and loads the clothes that characters ask for.
#pragma once

#include <memory>
#include <string>

#include "characters/MivoAssetConfigHolder.h"
#include "characters/MivoAssetSignals.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {

class MivoAssetControl : public GameView {
 public:
  static constexpr char DEFAULT_CONFIG_FILE_PATH[] = "asset_config/config_asset_global";

  // None until it was read.
  const std::shared_ptr<MivoAssetConfigHolder>& ConfigHolder() const { return config_; }
  bool ConfigIsReady() const { return isReady_; }

  // Once it is ready, nothing is read again. Tells how it went by the finish signal.
  void LoadConfigData(const std::string& filePath);
  // Loads the clothes and answers with them.
  void LoadItemHolderAssets(ListOf<MivoDressItemHolder> itemHolders, std::string requestId);

 protected:
  void AddListeners() override;

 private:
  bool LoadConfigHolder(const std::string& assetPath);
  void OnLoadConfig(const std::string& filePath) { LoadConfigData(filePath); }

  Inject<MivoAssetLoadConfigHolderSignal> loadConfigSignal_{this};
  Inject<MivoAssetLoadConfigHolderFinishSignal> loadConfigFinishSignal_{this};
  Inject<MivoAssetRequestDressItemHolderSignal> requestItemSignal_{this};
  Inject<MivoAssetRequestDressItemHolderFinishSignal> requestItemFinishSignal_{this};

  std::shared_ptr<MivoAssetConfigHolder> config_;
  bool isReady_ = false;
};

}  // namespace Tamsel

// A tool for developers, in a scene of its own: sends the rows of a config table to the game server.
#pragma once

#include "data/CategoryConfigModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/IGameDB.h"
#include "data/ItemConfigModel.h"
#include "data/RankConfigModel.h"
#include "data/StoreConfigModels.h"
#include "data/TextConfigModel.h"
#include "engine/injection/Binder.h"
#include "online/ModelSyncService.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class UploadConfig : public GameView {
 public:
  template <class TConfigData>
  void UploadConfigModel(const ConfigModel<TConfigData>& model) {
    for (const auto& row : model.GetAllConfigs()) Run(modelSyncService->UploadConfig(row));
  }

  Inject<IGameDB> gameDB{this};
  Inject<ItemConfigModel> itemConfigModel{this};
  Inject<AchievementsConfigModel> achievementsConfigModel{this};
  Inject<LeaderboardConfigModel> leaderboardConfigModel{this};
  Inject<GeneralParameterConfigModel> generalParametersConfigModel{this};
  Inject<CategoryConfigModel> categoryConfigModel{this};
  Inject<TextConfigModel> textConfigModel{this};
  Inject<RankConfigModel> rankConfigModel{this};
  Inject<ModelSyncService> modelSyncService{this};
  Inject<Binder> injectionBinder{this};
};

}  // namespace Orvane

#include "data/CategoryConfigModel.h"
#include "data/CollectibleConfigModel.h"
#include "data/ConfigurationService.h"
#include "data/Data.h"
#include "data/EnergyStateModel.h"
#include "data/EventConfigModel.h"
#include "data/EventStateModel.h"
#include "data/GameStateModel.h"
#include "data/ItemGroupConfigModel.h"
#include "data/MatchStateModel.h"
#include "data/PlayerInfoService.h"
#include "data/RateUsStateModel.h"
#include "data/RequestStateModel.h"
#include "data/RewardStateModel.h"
#include "data/StoreConfigModels.h"
#include "data/TeamStateModel.h"
#include "data/TextConfigModel.h"
#include "data/TovoConfigModel.h"
#include "kernel/BindShared.h"

namespace Orvane {

void BindData(Binder& binder) {
  BindShared<ServerTime, ConfigurationService, PlayerInfoService, UpdateCurrencySignal,
             InsufficientCurrencySignal, CurrencyIncreasingSignal, CurrencyDecreasingSignal, RankUpSignal,
             TopScoreSignal>(binder);
  BindShared<GeneralParameterConfigModel, TovoConfigModel, ItemConfigModel, AchievementsConfigModel,
             LeaderboardConfigModel, CategoryConfigModel, ItemGroupConfigModel, TextConfigModel,
             RankConfigModel, CollectibleConfigModel, EventConfigModel, RewardConfigModel,
             RewardItemConfigModel>(binder);
  BindShared<GameStateModel, CurrencyStateModel, SettingsStateModel, InventoryStateModel, SocialStateModel,
             ProgressStateModel, LevelStateModel, RelationshipStateModel, RelationshipScoreStateModel,
             RequestStateModel, EventStateModel, MatchStateModel, RewardStateModel, RateUsStateModel,
             EnergyStateModel, TeamStateModel>(binder);
}

}  // namespace Orvane

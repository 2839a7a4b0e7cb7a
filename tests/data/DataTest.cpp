#include "tests/data/DataTest.h"

#include "data/CategoryConfigModel.h"
#include "data/CollectibleConfigModel.h"
#include "data/EnergyStateModel.h"
#include "data/EventConfigModel.h"
#include "data/EventStateModel.h"
#include "data/ItemGroupConfigModel.h"
#include "data/MatchStateModel.h"
#include "data/RateUsStateModel.h"
#include "data/RequestStateModel.h"
#include "data/RewardStateModel.h"
#include "data/StoreConfigModels.h"
#include "data/TeamStateModel.h"
#include "data/TextConfigModel.h"
#include "data/TovoConfigModel.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

class Runner : public Component, public IRoutineRunner {
 public:
  RoutineHandle StartRoutine(Routine method) override { return Run(std::move(method)); }
  void StopRoutine(const RoutineHandle& routine) override { Stop(routine); }
};

template <class... T>
void BindAll(Binder& binder) {
  (binder.Bind<T>().Singleton(), ...);
}

}  // namespace

void DataTest::BindModels() {
  binder->Bind<IRoutineRunner>().ToValue(Ref<IRoutineRunner>(SceneObject::Create("runner")->Add<Runner>()));
  binder->Bind<ISyncService>().ToValue(server);
  binder->Bind<ITovoAnalyticsProvider>().ToValue(server);
  binder->Bind<ISocialNetworkService>().To<NullSocialNetworkProvider>().Singleton();
  BindAll<SyncStatesSignal, SyncSharedStateSignal, SyncConfigsSignal, GamePausedSignal, GameQuitSignal,
          MatchStartSignal, MatchEndSignal, MatchScoreUpdatedSignal, FirstWinInLevelSignal,
          SocialProgressUpdatedSignal, SocialImageReadySignal, RelationshipsUpdateSignal,
          RequestReceivedSignal, TeamStateUpdatedSignal, EventConcludedSignal, CurrencyIncreasingSignal,
          CurrencyDecreasingSignal, UpdateCurrencySignal, InsufficientCurrencySignal, RankUpSignal,
          TopScoreSignal>(*binder);
  BindAll<AnalyticsService, PlayerInfoService, ServerTime>(*binder);
  BindAll<GeneralParameterConfigModel, TovoConfigModel, ItemConfigModel, AchievementsConfigModel,
          LeaderboardConfigModel, CategoryConfigModel, ItemGroupConfigModel, TextConfigModel, RankConfigModel,
          CollectibleConfigModel, EventConfigModel, RewardConfigModel, RewardItemConfigModel>(*binder);
  BindAll<CurrencyStateModel, SettingsStateModel, InventoryStateModel, SocialStateModel, ProgressStateModel,
          LevelStateModel, RelationshipStateModel, RelationshipScoreStateModel, RequestStateModel,
          EventStateModel, MatchStateModel, RewardStateModel, RateUsStateModel, EnergyStateModel,
          TeamStateModel>(*binder);
}

}  // namespace Orvane

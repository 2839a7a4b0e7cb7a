#include "tests/data/DataTest.h"

#include "data/Data.h"
#include "engine/scene/SceneObject.h"
#include "kernel/BindShared.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/LifeSignals.h"
#include "kernel/ModelSignals.h"

namespace Orvane {
namespace {

class Runner : public Component, public IRoutineRunner {
 public:
  RoutineHandle StartRoutine(Routine method) override { return Run(std::move(method)); }
  void StopRoutine(const RoutineHandle& routine) override { Stop(routine); }
};

}  // namespace

void DataTest::BindModels() {
  binder->Bind<IRoutineRunner>().ToValue(Ref<IRoutineRunner>(SceneObject::Create("runner")->Add<Runner>()));
  binder->Bind<ISyncService>().ToValue(server);
  binder->Bind<ITovoAnalyticsProvider>().ToValue(server);
  binder->Bind<ISocialNetworkService>().To<NullSocialNetworkProvider>().Singleton();
  BindShared<SyncStatesSignal, SyncSharedStateSignal, SyncConfigsSignal, GamePausedSignal, GameQuitSignal,
             MatchStartSignal, MatchEndSignal, MatchScoreUpdatedSignal, FirstWinInLevelSignal,
             SocialProgressUpdatedSignal, SocialImageReadySignal, RelationshipsUpdateSignal,
             RequestReceivedSignal, TeamStateUpdatedSignal, EventConcludedSignal>(*binder);
  BindData(*binder);
}

}  // namespace Orvane

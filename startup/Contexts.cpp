#include "startup/Contexts.h"

#include <algorithm>
#include <vector>

#include "data/Data.h"
#include "engine/core/Log.h"
#include "kernel/BindShared.h"
#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/IModalityManager.h"
#include "kernel/ISceneManager.h"
#include "kernel/LifeSignals.h"
#include "kernel/ModelSignals.h"
#include "kernel/StartFailure.h"
#include "network/Network.h"
#include "online/Online.h"
#include "online/RewardCommands.h"
#include "online/SocialCommands.h"
#include "publishing/PopupHandle.h"
#include "publishing/Publishing.h"
#include "publishing/PublishingCommands.h"
#include "scenes-ui/ObjectPool.h"
#include "scenes-ui/ScenesUi.h"
#include "startup/GameDbInitializer.h"
#include "startup/PopupCommands.h"
#include "startup/SceneManagerEvents.h"
#include "startup/SessionCommands.h"
#include "startup/StartCommands.h"

namespace Orvane {
namespace {

class BindingList {
 public:
  void Add(BaseContext::Bindings bindings) {
    if (!std::ranges::count(all_, bindings)) all_.push_back(bindings);
  }
  void Apply(Context& context) const {
    for (const BaseContext::Bindings bindings : all_) bindings(context);
  }

 private:
  std::vector<BaseContext::Bindings> all_;
};

BindingList mainBindings, gameBindings;

// Commands hang on a signal that is there already: a signal that the command binder has to make stays in its
// own context.
template <class Signal, class Command>
void BindCommand(Context& context) {
  context.Binder().Bind<Signal>().Singleton().CrossContext();
  context.Commands().Bind<Signal>().template To<Command>();
}

}  // namespace

void BaseContext::SendStartSignal() {
  Binder().Get<StartSignal>()->Dispatch();
}

void BaseContext::SendOnDestroySignal() {
  Binder().Get<OnDestroySignal>()->Dispatch();
}

// ---- The main context

void MainContext::AddBindings(Bindings bindings) {
  mainBindings.Add(bindings);
}

MainContext::MainContext(ContextView& view) : BaseContext(view), container_(GameApplication::Instance()) {
  BindLifeCycle();
  BindApplication();
  BindSocial();
  BindPublishing();
  BindModels();
  BindScenesUi(Binder());
  BindNetwork(Binder());
  Orvane::BindPublishing(Binder());
  BindOnline(Binder());
  mainBindings.Apply(*this);
}

void MainContext::BindLifeCycle() {
  Commands()
      .Bind<StartSignal>()
      .To<LoadBindingsCommand>()
      .To<SetupHalvoCommand>()
      .To<InitCommand>()
      .To<StartCommand>()
      .Once()
      .InSequence()
      .OnFailure(&StartFailure::ReportCaught);
  BindCommand<InitDoneSignal, InitDoneCommand>(*this);
  BindCommand<OnApplicationPauseSignal, OnApplicationPauseCommand>(*this);
  BindCommand<StartSceneSignal, StartSceneCommand>(*this);
  BindCommand<RequestOpenSettingsSignal, OpenSettingCommand>(*this);
  BindCommand<ExampleRequestOpenShopSignal, ExampleShopButtonCommand>(*this);
  BindShared<OnDestroySignal, SceneManagerEvents, SceneLoadedSignal, FirstSceneLoadedSignal, GamePausedSignal,
             GameResumedSignal, GameQuitSignal, FocusLostSignal, FocusGainedSignal, ModalOpenedSignal,
             ModalClosedSignal, NetworkConnectionChangedSignal, VibrationSignal, SoundManagerReadySignal>(
      Binder());
}

// What exists already, before anything can be injected.
void MainContext::BindApplication() {
  engine::Binder& binder = Binder();
  binder.Bind<ICoroutineFactory>().ToValue(container_->CoroutineFactory()).CrossContext();
  binder.Bind<ITaskFactory>().ToValue(container_->TaskFactory()).CrossContext();
  binder.Bind<IModalityManager>().ToValue(container_->ModalityManager()).CrossContext();
  binder.Bind<ISceneManager>().ToValue(container_->SceneManager()).CrossContext();
  binder.Bind<IAssetManager>().ToValue(container_->AssetManager()).CrossContext();
  binder.Bind<IGeneralDialogService>().ToValue(container_->GeneralDialog()).CrossContext();
  binder.Bind<ObjectPool>().ToValue(container_->GetComponent<ObjectPool>()).CrossContext();
  binder.Bind<IGameDB>()
      .ToValue(container_->ModuleContainer()->Get<GameDbInitializer>()->GameDB())
      .CrossContext();
  binder.Bind<Logger>().ToValue(Ref<Logger>(Log::Main())).CrossContext();
}

void MainContext::BindSocial() {
  BindCommand<SocialServiceAuthenticateSignal, SocialServiceAuthenticateCommand>(*this);
  BindCommand<RequestShowAchievementsSignal, ShowAchievementsCommand>(*this);
  BindCommand<RequestShowLeaderboardSignal, ShowLeaderboardButtonCommand>(*this);
  BindCommand<RelationshipsUpdateSignal, HandleRelationshipsUpdateCommand>(*this);
  BindCommand<RequestReceivedSignal, OnRequestReceivedCommand>(*this);
  BindCommand<SocialNetworkInitSignal, OnSocialNetworkInitCommand>(*this);
  BindCommand<SocialNetworkLoginCompletedSignal, SocialNetworkAuthenticateCommand>(*this);
  BindCommand<SocialNetworkAppRequestSignal, SocialNetworkAppRequestResultCommand>(*this);
  BindCommand<SocialNetworkServerVerificationCompleteSignal, HandleSocialServerVerificationCompleteCommand>(
      *this);
  // Nobody but the main context hears of it.
  Commands().Bind<SocialNetworkUserEmailReadySignal>().To<SocialNetworkUserEmailReadyCommand>();
  BindShared<SocialServiceEvents, SocialSyncStartedSignal, SocialSyncCompletedSignal,
             ReportSocialProgressSignal, RelationshipsScoresUpdateSignal, SocialNetworkPhotoSignal,
             SocialNetworkUserNameReadySignal, SocialImageReadySignal, SocialProgressUpdatedSignal>(Binder());
}

void MainContext::BindPublishing() {
  BindCommand<RequestAppShelfSignal, ShowAppShelfCommand>(*this);
  BindCommand<RequestRewardedAdsSignal, ShowRewardedAdsCommand>(*this);
  BindCommand<RewardedAdResultSignal, RewardedAdResultHandlerCommand>(*this);
  BindCommand<RequestBannersSignal, ShowBannersCommand>(*this);
  BindCommand<RequestInterstitialSignal, ShowInterstitialCommand>(*this);
  BindShared<HalvoSessionStartSignal, HalvoRestartAppSignal, RewardedAdReadySignal, RewardedAdWillShowSignal,
             RewardedAdClosedSignal, BannerAdsShownSignal, BannerAdsHiddenSignal, BannerAdsClosedSignal,
             BannerAdsWillDisplaySignal, PauseGameMusicSignal, InterstitialShownSignal,
             InterstitialDoneSignal, LocationLoadedSignal, LocationShownSignal, LocationClosedSignal,
             NotificationClickedSignal, NotificationsReceivedSignal>(Binder());
  Binder().Bind<IPopupHandle>().To<PopupHandle>();
}

void MainContext::BindModels() {
  BindData(Binder());
  Commands().Bind<CurrencyIncreasingSignal>().To<CurrencyIncreasingCommand>();
  Commands().Bind<CurrencyDecreasingSignal>().To<CurrencyDecreasingCommand>();
  BindCommand<OpenMysteryBoxSignal, CollectMysteryBoxCommand>(*this);
  BindCommand<DoubleUpMysteryBoxSignal, DoubleUpMysteryBoxCommand>(*this);
  BindCommand<CollectGameElementsSignal, CollectGameElementsCommand>(*this);
  BindShared<MysteryBoxOpenedSignal, RewardItemBoughtSignal, MatchStartSignal, MatchRestoreSignal,
             MatchEndSignal, MatchScoreUpdatedSignal, FirstWinInLevelSignal, ModelSyncStartSignal,
             ModelSyncCompletedSignal, ConnectionDisconnectedSignal, ServerResponseSignal, SyncStatesSignal,
             SyncSharedStateSignal, SyncConfigsSignal, UpdateItemsSignal, RestrictionsNotMetSignal,
             ConnectionAllowUserToSwitchUserSignal, EnergyChargeCompleteSignal, EnergyConsumedCompleteSignal,
             TimerLoopCompleteSignal, EventEndedSignal, EventConcludedSignal, TeamStateUpdatedSignal,
             TeamScoreUpdatedSignal, RankChangedSignal>(Binder());
  Binder().Bind<ConnectionAllowUserToStartNewGameSignal>().Singleton();
}

// ---- The game context

void GameContext::AddBindings(Bindings bindings) {
  gameBindings.Add(bindings);
}

GameContext::GameContext(ContextView& view) : BaseContext(view) {
  Binder().Bind<StartSignal>().Singleton();
  Binder().Bind<OnDestroySignal>().Singleton();
  BindPublishingToGame(Binder());
  // New signals, on which the game hangs commands of its own.
  Binder().Rebind<FirstSceneLoadedSignal>().Singleton().CrossContext();
  Commands().Bind<FirstSceneLoadedSignal>().To<FirstSceneLoadedCommand>().Once();
  Binder().Rebind<HalvoSessionStartSignal>().Singleton().CrossContext();
  gameBindings.Apply(*this);
}

}  // namespace Orvane

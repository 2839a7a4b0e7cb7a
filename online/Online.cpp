#include "online/Online.h"

#include "engine/core/Types.h"
#include "kernel/BindShared.h"
#include "online/CounterViews.h"
#include "online/EnergySystemService.h"
#include "online/EventSystemService.h"
#include "online/EventViews.h"
#include "online/ModelSyncService.h"
#include "online/OnlineButtons.h"
#include "online/RequestsManager.h"
#include "online/RestrictionVerifier.h"
#include "online/RewardService.h"
#include "online/SocialSync.h"
#include "online/SocialViews.h"
#include "online/StoreManager.h"
#include "online/TeamSyncService.h"
#include "online/TickerService.h"
#include "online/UploadConfig.h"

namespace Orvane {

void RegisterOnlineTypes() {
  Types::AddAll<SocialMapView, FacebookLoginButtonView, InviteFriendsButtonView, EnergyCounterView,
                MessagesView, EventAvailableView, EventCurentView, EventPlayerNameView, EventExtendedView,
                BuyItemButtonView, RewardButtonView, LeaderboardButtonView, MultiplayerButtonView,
                AndroidMultiplayerView, SendRequestView, UploadConfig>();
}

void BindOnline(Binder& binder) {
  // Like a connection handler: each user gets its own.
  binder.Bind<TeamSyncConnectionHandler>().CrossContext();
  binder.Bind<ISyncService>().To<ModelSyncService>().Also<ModelSyncService>().Singleton().CrossContext();
  binder.Bind<ISocialSync>().To<SocialSync>().Also<SocialSync>().Singleton().CrossContext();
  binder.Bind<ITeamSyncService>().To<TeamSyncService>().Singleton().CrossContext();
  binder.Bind<IStoreManager>().To<StoreManager>().Also<StoreManager>().Singleton().CrossContext();
  // Each is made when it is first asked for: a game that has no use for them does not pay for them.
  BindShared<RestrictionVerifier, RewardService, EnergySystemService, TickerService, EventSystemService,
             RequestsManager, RequestMultiplayerMatchSignal, RequestMultiplayerQuickMatchSignal,
             RequestMultiplayerInviteSignal, RequestMultiplayerWaitingRoomSignal>(binder);
}

}  // namespace Orvane

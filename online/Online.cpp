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
  Types::Add<SocialMapView>("Orvane.SocialMapView");
  Types::Add<FacebookLoginButtonView>("Orvane.FacebookLoginButtonView");
  Types::Add<InviteFriendsButtonView>("Orvane.InviteFriendsButtonView");
  Types::Add<EnergyCounterView>("Orvane.EnergyCounterView");
  Types::Add<MessagesView>("Orvane.MessagesView");
  Types::Add<EventAvailableView>("Orvane.EventAvailableView");
  Types::Add<EventCurentView>("Orvane.EventCurentView");
  Types::Add<EventPlayerNameView>("Orvane.EventPlayerNameView");
  Types::Add<EventExtendedView>("Orvane.EventExtendedView");
  Types::Add<BuyItemButtonView>("Orvane.BuyItemButtonView");
  Types::Add<RewardButtonView>("Orvane.RewardButtonView");
  Types::Add<LeaderboardButtonView>("Orvane.LeaderboardButtonView");
  Types::Add<MultiplayerButtonView>("Orvane.MultiplayerButtonView");
  Types::Add<AndroidMultiplayerView>("Orvane.AndroidMultiplayerView");
  Types::Add<SendRequestView>("Orvane.SendRequestView");
  Types::Add<UploadConfig>("Orvane.UploadConfig");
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

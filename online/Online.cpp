#include "online/Online.h"

#include "engine/core/Types.h"
#include "online/ConnectionHandler.h"
#include "online/ITeamSyncService.h"
#include "online/ModelSyncService.h"
#include "online/NetworkCheck.h"
#include "online/RewardService.h"
#include "online/SocialSync.h"
#include "online/SocialViews.h"

namespace Orvane {

void RegisterOnlineTypes() {
  Types::Add<SocialMapView>("Orvane.SocialMapView");
  Types::Add<FacebookLoginButtonView>("Orvane.FacebookLoginButtonView");
  Types::Add<InviteFriendsButtonView>("Orvane.InviteFriendsButtonView");
}

void BindOnline(Binder& binder) {
  // Requests of one handler wait for each other: each user gets its own.
  binder.Bind<ConnectionHandler>().CrossContext();
  binder.Bind<ISyncService>().To<ModelSyncService>().Also<ModelSyncService>().Singleton().CrossContext();
  binder.Bind<ISocialSync>().To<SocialSync>().Also<SocialSync>().Singleton().CrossContext();
  binder.Bind<ITeamSyncService>().To<NullTeamSyncService>().Singleton().CrossContext();
  binder.Bind<RewardService>().To<NullRewardService>().Singleton().CrossContext();
  binder.Bind<NetworkCheck>().Singleton().CrossContext();
}

}  // namespace Orvane

// Ads, analytics, the phone's stores and game services. All of it stands behind contracts: a build without
// the publisher's side runs with stand-ins, which never show anything.
//
// From the game down to the phone there are three layers. Providers (HalvoRewardedAdsProvider) give the game
// promises and signals. Services (HalvoRewardedAds), which HalvoMgr gives out, know the publisher's rules.
// Wrappers (QvPRewardedAds) call the phone. What the phone answers comes back through the hub,
// HalvoEventSystem.
//
// Nothing that names the player is handed down or logged here.
#pragma once

#include "engine/injection/Binder.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Makes the providers known that the table of bindings may name. Once, at the program's start.
void RegisterPublishingTypes();

// Binds what the folder offers to all contexts.
void BindPublishing(Binder& binder);
// What the game context binds in place of the framework's.
void BindPublishingToGame(Binder& binder);

}  // namespace Orvane

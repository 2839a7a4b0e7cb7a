// Ads, the more-apps shelf and notifications: what the game asks of the publishing side, and what comes back.
#pragma once

#include <memory>
#include <vector>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"

namespace Orvane {

class ApplicationLocation;
class GameElementData;
struct LocationResult;
struct NotificationData;

struct HalvoSessionStartSignal : Signal<> {};
struct HalvoRestartAppSignal : Signal<> {};

struct RequestAppShelfSignal : Signal<> {};

// The reward for watching.
struct RequestRewardedAdsSignal : Signal<std::shared_ptr<GameElementData>> {};
// Whether the video was watched to its end, and the reward that was asked for.
struct RewardedAdResultSignal : Signal<bool, std::shared_ptr<GameElementData>> {};
struct RewardedAdReadySignal : Signal<bool> {};
struct RewardedAdWillShowSignal : Signal<> {};
struct RewardedAdClosedSignal : Signal<bool> {};

struct RequestBannersSignal : Signal<> {};
struct BannerAdsShownSignal : Signal<> {};
struct BannerAdsHiddenSignal : Signal<> {};
struct BannerAdsWillDisplaySignal : Signal<> {};
struct BannerAdsClosedSignal : Signal<> {};

struct RequestInterstitialSignal : Signal<std::shared_ptr<ApplicationLocation>> {};
// It is on the screen, or could not be shown.
struct InterstitialShownSignal : Signal<std::shared_ptr<LocationResult>> {};
// It is over, or could not be shown.
struct InterstitialDoneSignal : Signal<std::shared_ptr<LocationResult>> {};

struct LocationLoadedSignal : Signal<std::shared_ptr<LocationResult>> {};
struct LocationShownSignal : Signal<std::shared_ptr<LocationResult>> {};
struct LocationClosedSignal : Signal<std::shared_ptr<LocationResult>> {};

// True round anything that plays music of its own; false afterwards.
struct PauseGameMusicSignal : Signal<bool> {};

struct NotificationClickedSignal : Signal<std::shared_ptr<NotificationData>> {};
struct NotificationsReceivedSignal : Signal<std::vector<std::shared_ptr<NotificationData>>> {};

}  // namespace Orvane

// Signing in to the phone's game service and to social networks, and what comes from there.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"

namespace engine {
class Texture;
}

namespace Orvane {

class RequestStateData;
enum class SocialNetwork;

// Success and a message, for these three.
struct SocialServiceAuthenticateSignal : Signal<bool, std::string> {};
struct SocialNetworkLoginCompletedSignal : Signal<bool, std::string> {};
struct SocialNetworkAppRequestSignal : Signal<bool, std::string> {};

// The phone's own screens.
struct RequestShowAchievementsSignal : Signal<> {};
struct RequestShowLeaderboardSignal : Signal<> {};

struct SocialNetworkInitSignal : Signal<> {};
// The game server has accepted the login.
struct SocialNetworkServerVerificationCompleteSignal : Signal<SocialNetwork> {};
struct SocialNetworkUserEmailReadySignal : Signal<std::string> {};
struct SocialNetworkUserNameReadySignal : Signal<std::string> {};
struct SocialNetworkPhotoSignal : Signal<std::string, std::shared_ptr<Texture>> {};

// Round a request that links a login to the player.
struct SocialSyncStartedSignal : Signal<> {};
struct SocialSyncCompletedSignal : Signal<> {};

// Whose picture has come.
struct SocialImageReadySignal : Signal<std::string> {};
struct SocialProgressUpdatedSignal : Signal<> {};
struct ReportSocialProgressSignal : Signal<> {};

struct RelationshipsUpdateSignal : Signal<> {};
// Of these players.
struct RelationshipsScoresUpdateSignal : Signal<std::set<std::string>> {};
struct RequestReceivedSignal : Signal<std::vector<std::shared_ptr<RequestStateData>>> {};

}  // namespace Orvane

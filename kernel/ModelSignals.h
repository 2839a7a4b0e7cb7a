// The sync with the game server, and what the stored models and the services on them announce.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/injection/Signal.h"
#include "kernel/LifeSignals.h"
#include "kernel/SocialSignals.h"

namespace Orvane {

class GameElementData;
class MatchStateData;
class NewSocialPlayerData;
struct RankChange;
enum class FlowDisconnectReason;

struct ModelSyncStartSignal : Signal<> {};
struct ModelSyncCompletedSignal : Signal<> {};
struct ConnectionDisconnectedSignal : Signal<FlowDisconnectReason> {};
struct ServerResponseSignal : Signal<std::string> {};
// The login belongs to another player.
struct ConnectionAllowUserToSwitchUserSignal : Signal<std::shared_ptr<NewSocialPlayerData>> {};
struct ConnectionAllowUserToStartNewGameSignal : Signal<std::shared_ptr<NewSocialPlayerData>> {};

// The server has replaced rows: of these states, these shared-state tables, these config tables.
struct SyncStatesSignal : Signal<std::vector<std::string>> {};
struct SyncSharedStateSignal : Signal<std::vector<std::string>> {};
struct SyncConfigsSignal : Signal<std::vector<std::string>> {};
struct UpdateItemsSignal : Signal<> {};

// What the player lacks.
struct RestrictionsNotMetSignal : Signal<std::vector<std::shared_ptr<GameElementData>>> {};

struct MatchStartSignal : Signal<std::shared_ptr<MatchStateData>> {};
struct MatchRestoreSignal : Signal<std::shared_ptr<MatchStateData>> {};
struct MatchEndSignal : Signal<> {};
// The score before the change.
struct MatchScoreUpdatedSignal : Signal<int> {};
// The level's number.
struct FirstWinInLevelSignal : Signal<int> {};

struct EnergyChargeCompleteSignal : Signal<> {};
struct EnergyConsumedCompleteSignal : Signal<> {};
// The timer's id.
struct TimerLoopCompleteSignal : Signal<std::string> {};
// The event's id, for these two.
struct EventEndedSignal : Signal<std::string> {};
struct EventConcludedSignal : Signal<std::string> {};

struct TeamStateUpdatedSignal : Signal<> {};
struct TeamScoreUpdatedSignal : Signal<int> {};
struct RankChangedSignal : Signal<std::shared_ptr<RankChange>> {};

}  // namespace Orvane

// The sync with the game server, and what the stored models and the services on them announce.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/injection/Signal.h"
#include "kernel/LifeSignals.h"
#include "kernel/SocialSignals.h"

namespace Orvane {

class MatchStateData;
struct RankChange;
enum class FlowDisconnectReason;

struct ModelSyncStartSignal : Signal<> {};
struct ModelSyncCompletedSignal : Signal<> {};
struct ConnectionDisconnectedSignal : Signal<FlowDisconnectReason> {};
struct ServerResponseSignal : Signal<std::string> {};

// The server has replaced rows: of these states, these shared-state tables, these config tables.
struct SyncStatesSignal : Signal<std::vector<std::string>> {};
struct SyncSharedStateSignal : Signal<std::vector<std::string>> {};
struct SyncConfigsSignal : Signal<std::vector<std::string>> {};
struct UpdateItemsSignal : Signal<> {};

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

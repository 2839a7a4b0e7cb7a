// Timed events: which one is on, whether the player takes part in it, and how the others do.
//
// The events are config rows; the player registers for one at the game server, which then keeps a score and
// puts the player into a leaderboard. Only one event is on at a time: of those that have not ended, the one
// that begins first.
#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <string>

#include "data/EventConfigModel.h"
#include "data/EventStateModel.h"
#include "data/ScoreData.h"
#include "engine/injection/Promise.h"
#include "network/ConnectionHandler.h"

namespace Orvane {

class IRoutineRunner;
class ModelSyncService;
class NetworkCheck;
class PlayerInfoService;
class RemoteImageService;
class ServerTime;

// What an event's screen shows now.
enum class EventDispatch { noInternet, showCurrent, showAvailable, noEvents, requestFailed };
BOOST_DESCRIBE_ENUM(EventDispatch, noInternet, showCurrent, showAvailable, noEvents, requestFailed)

struct EventLeaderboardData {
  int rank = -1;  // the player's; -1 when it is not known
  ListOf<LeaderboardPlayerData> leaderboardData;
};

class EventSystemService : public Injectable {
 public:
  void OnInjected() override { Init(); }
  void Init();

  // The event that is on, or nothing. A signal tells when it has ended.
  ListOf<EventConfigData> GetAvailableEvents();
  bool HaveAvailableEvents() { return !GetAvailableEvents().empty(); }
  // The same, if the player takes part in it and has not concluded it: the player's own record.
  ListOf<EventStateData> GetCurrentEvents();
  bool HaveCurrentEvents() { return !GetCurrentEvents().empty(); }
  // Those that have ended and that the player has not concluded yet.
  ListOf<EventStateData> GetEndedEvents() const;
  EventDispatch CheckEventState();

  Promise<std::shared_ptr<EventStateData>> RegisterToEvent(const std::string& eventID);
  // Never fails: without an answer there are no entries.
  Promise<EventLeaderboardData> GetTopLeaderboard(const std::string& eventID);
  Promise<EventLeaderboardData> GetRankAndNeighbours(const std::string& eventID);
  // Only a better score counts.
  void UpdateEventScore(const std::string& eventID, int score);

  // Empty for an event without levels.
  std::string GetRandomLevelForEvent(const std::string& eventID) const;
  // Negative once it has ended.
  TimeSpan TimeUntilEventEnds(const std::string& eventId) const;
  // The first format gets the days that are left. On the last day the second one gets hours, minutes and
  // seconds. Empty once the event has ended.
  std::string TimeUntilEventEndsFormatted(const std::string& eventId, const std::string& dailyTimeFormat,
                                          const std::string& intraDayTimeFormat) const;
  void LoadAvailableEventBannersToCache();

 private:
  using RequestType = ConnectionHandler::RequestType;
  using RequestResult = ConnectionHandler::RequestResult;

  void FindNextEvents();
  void Ask(RequestType type, const std::string& eventID, ConnectionHandler::Answer callback);
  std::shared_ptr<EventStateData> StoreRegistration(const std::string& response);

  Inject<ServerTime> serverTime_{this};
  Inject<EventConfigModel> eventConfigModel_{this};
  Inject<EventStateModel> eventStateModel_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<ConnectionHandler> connectionHandler_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<ModelSyncService> modelSyncService_{this};
  Inject<PlayerInfoService> playerInfoService_{this};
  Inject<RemoteImageService> remoteImageService_{this};
  Inject<SyncSharedStateSignal> syncSharedStateSignal_{this};
  Inject<EventEndedSignal> eventEndedSignal_{this};

  ListOf<EventConfigData> nextEvents_;  // those that have not ended, by their start
};

}  // namespace Orvane

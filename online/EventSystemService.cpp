#include "online/EventSystemService.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "data/PlayerInfoService.h"
#include "data/ServerTime.h"
#include "engine/core/JsonWriter.h"
#include "foundation/CoreLogger.h"
#include "foundation/StringLoggingExtensions.h"
#include "kernel/IRoutineRunner.h"
#include "network/NetworkCheck.h"
#include "network/RemoteImageService.h"
#include "online/ModelSyncService.h"

namespace Orvane {

// The server's two kinds of leaderboards; each fills its own members.
struct LeaderboardReply {
  ListOf<LeaderboardPlayerData> topLeaderboard, neighborsLeaderboard;
  std::optional<int> rank;

  void Members(MemberList& list) {
    list("topLeaderboard", topLeaderboard);
    list("neighborsLeaderboard", neighborsLeaderboard);
    list("rank", rank);
  }
};

namespace {

constexpr char kTable[] = "event_state";

const std::string& EventTag() {
  static const std::string tag = Colored("EventSystemService", Colors::blue);
  return tag;
}

// Answers name players: they are for developers.
void LogResponse(const char* handler, ConnectionHandler::RequestResult result, const std::string& response) {
  CoreLogger::LogDebug(EventTag(),
                       Format("{0} (result={1})\nresponse={2}", handler, EnumName(result), response));
}

ListOf<LeaderboardPlayerData> WithoutGaps(ListOf<LeaderboardPlayerData> entries) {
  std::erase(entries, nullptr);
  return entries;
}

}  // namespace

void EventSystemService::Init() {
  CoreLogger::RegisterModule(EventTag());
  FindNextEvents();
  LoadAvailableEventBannersToCache();
}

// ---- Which event is on

void EventSystemService::FindNextEvents() {
  const DateTime now = serverTime_->GetLocalTime();
  nextEvents_ = AllWhere(eventConfigModel_->GetAllConfigs(),
                         [&](const EventConfigData& event) { return event.endTime > now; });
  std::ranges::stable_sort(nextEvents_, {}, [](const auto& event) { return event->startTime.Ticks(); });
}

ListOf<EventConfigData> EventSystemService::GetAvailableEvents() {
  if (nextEvents_.empty()) return {};
  const DateTime now = serverTime_->GetLocalTime();
  if (nextEvents_.front()->endTime < now) {
    const std::string id = nextEvents_.front()->id;
    // Whoever hears of it may ask what is next.
    FindNextEvents();
    Log::Info(EventTag(), "Event ended : " + id);
    eventEndedSignal_->Dispatch(id);
  }
  if (nextEvents_.empty() || nextEvents_.front()->startTime >= now) return {};
  return {nextEvents_.front()};
}

ListOf<EventStateData> EventSystemService::GetCurrentEvents() {
  const auto available = GetAvailableEvents();
  if (available.empty()) return {};
  const auto current = FirstWhere(eventStateModel_->GetUnConcludedEvents(), [&](const EventStateData& event) {
    return event.id == available.front()->id;
  });
  return current ? ListOf<EventStateData>{current} : ListOf<EventStateData>{};
}

ListOf<EventStateData> EventSystemService::GetEndedEvents() const {
  return AllWhere(eventStateModel_->GetUnConcludedEvents(), [this](const EventStateData& event) {
    return eventConfigModel_->EventExists(event.id) && TimeUntilEventEnds(event.id) < TimeSpan();
  });
}

EventDispatch EventSystemService::CheckEventState() {
  if (!networkCheck_->HasInternetConnection()) return EventDispatch::noInternet;
  if (HaveCurrentEvents()) return EventDispatch::showCurrent;
  return HaveAvailableEvents() ? EventDispatch::showAvailable : EventDispatch::noEvents;
}

TimeSpan EventSystemService::TimeUntilEventEnds(const std::string& eventId) const {
  return eventConfigModel_->GetEventEndDate(eventId) - serverTime_->GetLocalTime();
}

std::string EventSystemService::TimeUntilEventEndsFormatted(const std::string& eventId,
                                                            const std::string& dailyTimeFormat,
                                                            const std::string& intraDayTimeFormat) const {
  const TimeSpan left = TimeUntilEventEnds(eventId);
  if (left < TimeSpan()) return "";
  if (left >= TimeSpan::FromDays(1)) return Format(dailyTimeFormat, left.Days());
  return Format(intraDayTimeFormat, left.Hours(), left.Minutes(), left.Seconds());
}

std::string EventSystemService::GetRandomLevelForEvent(const std::string& eventID) const {
  const auto levels = eventConfigModel_->GetLevels(eventID);
  return levels.empty() ? "" : GetRandomItem(levels);
}

void EventSystemService::LoadAvailableEventBannersToCache() {
  // Without a server everything stays on the device.
  if (!connectionHandler_->HasServer()) return;
  Log::Info(EventTag(), "Loading available event banners to cache...");
  for (const auto& event : GetAvailableEvents()) {
    for (const auto& asset : event->assets) {
      if (asset && asset->assetType == AssetType::ServerImage) remoteImageService_->LoadRemoteImage(*asset);
    }
  }
}

// ---- Taking part

void EventSystemService::Ask(RequestType type, const std::string& eventID,
                             ConnectionHandler::Answer callback) {
  routineRunner_->StartRoutine(connectionHandler_->SendRequest(type, std::move(callback), eventID));
}

Promise<std::shared_ptr<EventStateData>> EventSystemService::RegisterToEvent(const std::string& eventID) {
  const Promise<std::shared_ptr<EventStateData>> registered;
  Ask(RequestType::EventSystemRegistration, eventID,
      [self = Shared(this), registered](RequestResult result, const std::string& response) {
        LogResponse("HandleRegisterToEventResponse", result, response);
        if (result != RequestResult::Ok) {
          self->modelSyncService_->HandleErrorResponse(result, response);
          return registered.Reject(response);
        }
        const auto event = self->StoreRegistration(response);
        if (event) return registered.Resolve(event);
        Log::Error(EventTag(), "HandleRegisterToEventResponse : Could not load new registered event");
        registered.Reject("Could not load event");
      });
  return registered;
}

std::shared_ptr<EventStateData> EventSystemService::StoreRegistration(const std::string& response) {
  // A reply that is no such record must not reach the table: one bad row would stay there for good.
  const auto event = FromJson<EventStateData>(response);
  if (!event || event.record->id.empty()) return nullptr;
  const std::string& id = event.record->id;
  const std::string json = StandardJson(response);
  CoreLogger::LogDebug(EventTag(), Format("Saving sharedItem: table={0} id={1} data={2}", kTable, id,
                                          json.size() > 200 ? json.substr(0, 200) + "... TRUNCATED" : json));
  gameDB_->SaveSharedState(kTable, id, json);
  syncSharedStateSignal_->Dispatch({kTable});
  return eventStateModel_->GetEvent(id);
}

void EventSystemService::UpdateEventScore(const std::string& eventID, int score) {
  const auto event = eventStateModel_->GetEvent(eventID);
  if (!event || event->score >= score) return;
  event->score = score;
  eventStateModel_->SaveEvent(*event);
  Log::Info(EventTag(), Format("Updated Event:{0} score:{1}", eventID, score));
}

// ---- Leaderboards

Promise<EventLeaderboardData> EventSystemService::GetTopLeaderboard(const std::string& eventID) {
  const Promise<EventLeaderboardData> leaderboard;
  Ask(RequestType::GetTopLeaderboardRequest, eventID,
      [self = Shared(this), leaderboard](RequestResult result, const std::string& response) {
        LogResponse("HandleGetTopLeaderboardResponse", result, response);
        const auto reply = FromJson<LeaderboardReply>(response);
        if (result != RequestResult::Ok || !reply) return leaderboard.Resolve({});
        EventLeaderboardData top{-1, WithoutGaps(reply.record->topLeaderboard)};
        const std::string player = self->playerInfoService_->PlayerId();
        const auto own = FirstWhere(top.leaderboardData, [&](const LeaderboardPlayerData& entry) {
          return std::to_string(entry.playerId) == player;
        });
        if (own) top.rank = own->rank;
        leaderboard.Resolve(top);
      });
  return leaderboard;
}

Promise<EventLeaderboardData> EventSystemService::GetRankAndNeighbours(const std::string& eventID) {
  const Promise<EventLeaderboardData> leaderboard;
  Ask(RequestType::GetRankAndNeighboursRequest, eventID,
      [self = Shared(this), leaderboard](RequestResult result, const std::string& response) {
        LogResponse("HandleGetRankAndNeighboursResponse", result, response);
        if (result != RequestResult::Ok) {
          self->modelSyncService_->HandleErrorResponse(result, response);
          return leaderboard.Reject(response);
        }
        const auto reply = FromJson<LeaderboardReply>(response);
        if (!reply || !reply.record->rank) return leaderboard.Reject("The server's answer is incomplete");
        leaderboard.Resolve({*reply.record->rank, WithoutGaps(reply.record->neighborsLeaderboard)});
      });
  return leaderboard;
}

}  // namespace Orvane

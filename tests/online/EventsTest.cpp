// Timed events, from the banner to the leaderboard.
#include "data/ServerTime.h"
#include "data/SocialStateModel.h"
#include "online/EventSystemService.h"
#include "online/ModelSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class EventsTest : public OnlineTest {
 protected:
  // An event from one time to another, as the server's config has it.
  void Event(const std::string& id, const std::string& start, const std::string& end) {
    ContextsTest::Configure("event_config", id,
                            R"({"id":")" + id + R"(","startTime":")" + start + R"(","endTime":")" + end +
                                R"(","levels":["l1"]})");
  }
  // Summer is on, autumn follows.
  void Begin(const std::string& syncType = "Off") {
    OnlineTest::Configure(syncType);
    Start();
    if (syncType != "Off") {
      WaitFor([&] { return Get<ModelSyncService>().State() == ModelSyncService::SyncLoopState::Connected; },
              60);
    }
    Event("autumn", "09/01/2024 00:00:00", "10/01/2024 00:00:00");
    Event("summer", "06/01/2024 00:00:00", "07/01/2024 12:00:00");
    Event("spring", "03/01/2024 00:00:00", "04/01/2024 00:00:00");
    ItIs("2024-06-15T12:00:00");
  }
  void ItIs(const std::string& time) { Get<ServerTime>().Set(time); }
  void TakesPart(const std::string& event, const std::string& members = "") {
    Get<EventStateModel>();
    Get<IGameDB>().SaveSharedState("event_state", event, R"({"id":")" + event + "\"" + members + "}");
    Get<SyncSharedStateSignal>().Dispatch({"event_state"});
  }
  EventSystemService& Events() { return Get<EventSystemService>(); }

  template <class T>
  static std::vector<std::string> Ids(const ListOf<T>& events) {
    return Select(events, [](const auto& event) { return event->id; });
  }
  template <class T>
  std::pair<std::optional<T>, std::string> Outcome(const Promise<T>& promise) {
    std::pair<std::optional<T>, std::string> outcome;
    bool isSettled = false;
    promise.Then([&](const T& value) { isSettled = true, outcome.first = value; });
    promise.OnError([&](const std::string& error) { isSettled = true, outcome.second = error; });
    WaitFor([&] { return isSettled; }, 60);
    return outcome;
  }
};

TEST_F(EventsTest, FollowEachOther) {
  Begin();
  const auto ended = Listen<EventEndedSignal, std::string>();
  EXPECT_THAT(Ids(Events().GetAvailableEvents()), ElementsAre("summer"));
  EXPECT_THAT(Events().GetCurrentEvents(), IsEmpty());
  TakesPart("summer");
  EXPECT_THAT(Ids(Events().GetCurrentEvents()), ElementsAre("summer"));
  EXPECT_THAT(Events().GetEndedEvents(), IsEmpty());
  ItIs("2024-07-02T12:00:00");
  EXPECT_THAT(Events().GetAvailableEvents(), IsEmpty());
  EXPECT_THAT(Events().GetAvailableEvents(), IsEmpty());
  EXPECT_THAT(*ended, ElementsAre("summer"));
  EXPECT_THAT(Ids(Events().GetEndedEvents()), ElementsAre("summer"));
  ItIs("2024-09-02T12:00:00");
  EXPECT_THAT(Ids(Events().GetAvailableEvents()), ElementsAre("autumn"));
}

TEST_F(EventsTest, AConcludedEventIsOver) {
  Begin();
  TakesPart("summer", R"(,"isConcluded":true)");
  EXPECT_THAT(Events().GetCurrentEvents(), IsEmpty());
  EXPECT_TRUE(Events().HaveAvailableEvents());
}

TEST_F(EventsTest, OnlyABetterScoreCounts) {
  Begin();
  TakesPart("summer", R"(,"score":120)");
  const auto score = [this] { return Get<EventStateModel>().GetEventScore("summer"); };
  Events().UpdateEventScore("summer", 80);
  EXPECT_EQ(score(), 120);
  Events().UpdateEventScore("summer", 150);
  EXPECT_EQ(score(), 150);
  Events().UpdateEventScore("winter", 150);
  EXPECT_EQ(Events().GetRandomLevelForEvent("summer"), "l1");
  EXPECT_EQ(Events().GetRandomLevelForEvent("winter"), "");
}

TEST_F(EventsTest, ShowHowMuchTimeIsLeft) {
  Begin();
  const std::pair<const char*, const char*> cases[] = {{"2024-06-28T07:00:00", "3 days"},
                                                       {"2024-06-30T11:30:00", "1 days"},
                                                       {"2024-06-30T12:49:55", "23:10:05"},
                                                       {"2024-07-01T12:00:01", ""}};
  for (const auto& [now, text] : cases) {
    ItIs(now);
    EXPECT_EQ(Events().TimeUntilEventEndsFormatted("summer", "{0} days", "{0:00}:{1:00}:{2:00}"), text);
  }
}

// ---- With a server

TEST_F(EventsTest, APlayerTakesPart) {
  Begin("OnDemand");
  // The server sets the clock.
  Event("always", "01/01/2000 00:00:00", "01/01/2100 00:00:00");
  Get<SocialStateModel>().SetPlayerName("Zoé");
  WaitFor([&] { return Events().CheckEventState() == EventDispatch::showAvailable; });
  const auto registered = Outcome(Events().RegisterToEvent("always"));
  ASSERT_TRUE(registered.first) << registered.second;
  EXPECT_EQ((*registered.first)->playerName, "Zoé");
  EXPECT_EQ(Events().CheckEventState(), EventDispatch::showCurrent);
  const auto top = Outcome(Events().GetTopLeaderboard("always"));
  EXPECT_EQ(top.first->rank, 1);
  EXPECT_THAT(top.first->leaderboardData, SizeIs(1));
  const auto neighbours = Outcome(Events().GetRankAndNeighbours("always"));
  EXPECT_EQ(neighbours.first->rank, 1);
  EXPECT_EQ(Asked("/events/always/bucket/1/leaderboard/top"), 1) << "the bucket comes with the registration";
}

TEST_F(EventsTest, NonsenseFromTheServerIsNoEvent) {
  Begin("OnDemand");
  for (const char* nonsense : {"", "null", "[]", "{}", R"({"id":"summer","score":"many"})"}) {
    server.web.Answer("", {.body = nonsense});
    EXPECT_EQ(Outcome(Events().RegisterToEvent("summer")).second, "Could not load event") << nonsense;
    EXPECT_EQ(Outcome(Events().GetTopLeaderboard("summer")).first->rank, -1) << nonsense;
    EXPECT_NE(Outcome(Events().GetRankAndNeighbours("summer")).second, "") << nonsense;
  }
  EXPECT_THAT(Get<EventStateModel>().GetAllSharedState(), IsEmpty());
}

TEST_F(EventsTest, WithoutAServerThereIsNobodyToAsk) {
  Begin();
  EXPECT_EQ(Events().CheckEventState(), EventDispatch::noInternet);
  EXPECT_FALSE(Outcome(Events().RegisterToEvent("summer")).first);
  EXPECT_EQ(Outcome(Events().GetTopLeaderboard("summer")).first->rank, -1);
  EXPECT_THAT(server.web.Requests(), IsEmpty());
}

}  // namespace
}  // namespace Orvane

// Teams, which live on the game server.
#include "data/ServerTime.h"
#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "foundation/SequenceExtensions.h"
#include "online/ModelSyncService.h"
#include "online/TeamRecords.h"
#include "online/TeamSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TeamsTest : public OnlineTest {
 protected:
  TeamsTest() {
    server.AddTeam("7", "Stars & Co", "FR");
    server.AddTeam("8", "Moons", "DE");
    Configure("OnDemand");
    Start();
    WaitFor([&] { return Get<ModelSyncService>().State() == ModelSyncService::SyncLoopState::Connected; },
            60);
  }
  ITeamSyncService& Teams() { return Get<ITeamSyncService>(); }
  TeamStateModel& Own() { return Get<TeamStateModel>(); }

  // The value as a text, or why there is none.
  template <class T>
  std::string Outcome(const Promise<T>& promise) {
    std::optional<std::string> outcome;
    promise.Then([&](const T& value) { outcome = Text(value); });
    promise.OnError([&](const std::string& error) { outcome = "Error: " + error; });
    WaitFor([&] { return outcome.has_value(); }, 60);
    return outcome.value_or("");
  }
  static std::string Text(int value) { return std::to_string(value); }
  static std::string Text(const std::shared_ptr<TopData>& top) { return ArrayString(top->topTeams); }
  static std::string Text(const std::shared_ptr<TeamData>& team) { return team->teamInfo->name.value_or(""); }
  static std::string Text(const std::shared_ptr<TeamStateData>& member) {
    return member->playerName.value_or("") + " of " + member->teamInfo->name.value_or("");
  }
  template <class T>
  static std::string Text(const ListOf<T>& list) {
    return ArrayString(Select(list, [](const auto& each) { return Text(each); }));
  }
};

TEST_F(TeamsTest, AreFoundJoinedAndHelped) {
  const auto updates = Count<TeamStateUpdatedSignal>();
  const auto scores = Listen<TeamScoreUpdatedSignal, int>();
  Get<SocialStateModel>().SetPlayerName("Zoé & Co");
  EXPECT_EQ(Outcome(Teams().GetTeamsByName("Stars &")), "[Stars & Co]");
  EXPECT_EQ(Outcome(Teams().JoinTeam("7")), "Zoé & Co of Stars & Co");
  EXPECT_EQ(Own().GetTeamName(), "Stars & Co");
  EXPECT_EQ(*updates, 1);
  EXPECT_EQ(Outcome(Teams().GetTeamTopPlayers()), "[Zoé & Co of Stars & Co]");
  EXPECT_EQ(Outcome(Teams().UpdateTeamScore(40)), "40");
  EXPECT_EQ(Outcome(Teams().UpdateTeamScore(2)), "42");
  EXPECT_EQ(server.TeamScore("7"), 42);
  EXPECT_EQ(Outcome(Teams().GetTeamData("7")), "Stars & Co");
  EXPECT_THAT(*scores, ElementsAre(40, 42, 42));
  EXPECT_EQ(Outcome(Teams().RefreshTopIds()), "[7]");
  EXPECT_EQ(Outcome(Teams().GetTopTeams(true)), "[Stars & Co,Moons]");
}

// Each gets its own answer, though both go through one connection.
TEST_F(TeamsTest, ASearchAndAJoinAtOnce) {
  const auto found = Teams().GetTeamsByName("Moon");
  const auto joined = Teams().JoinTeam("7");
  EXPECT_EQ(Outcome(joined), " of Stars & Co");
  EXPECT_EQ(Outcome(found), "[Moons]");
}

TEST_F(TeamsTest, WithoutATeamNothingIsSent) {
  EXPECT_EQ(Outcome(Teams().UpdateTeamScore(40)),
            "Error: Error : Attempted to update team score before a team was joined");
  EXPECT_THAT(Outcome(Teams().RefreshTopIds()), testing::StartsWith("Error: "));
  EXPECT_EQ(Asked("/teams"), 0);
}

TEST_F(TeamsTest, ARefusalKeepsTheTeam) {
  Outcome(Teams().JoinTeam("7"));
  Outcome(Teams().UpdateTeamScore(1040));
  EXPECT_EQ(Outcome(Teams().GetTeamData("nobody's")), "Error: 1040") << "the last score that is known";
  server.web.Answer("/teams/8/players", {.status = 400, .body = "it is full"});
  EXPECT_EQ(Outcome(Teams().JoinTeam("8")), "Error: it is full");
  for (const char* nonsense : {"", "null", "[]", "{}", R"({"teamInfo":{"id":""}})", R"({"teamInfo":7})"}) {
    server.web.Answer("/teams/8/players", {.body = nonsense});
    EXPECT_THAT(Outcome(Teams().JoinTeam("8")), testing::StartsWith("Error: ")) << nonsense;
  }
  server.web.Answer("/teams/7/score", {.body = "{}"});
  EXPECT_THAT(Outcome(Teams().UpdateTeamScore(1)), testing::StartsWith("Error: "));
  EXPECT_EQ(Own().GetTeamId(), "7");
  EXPECT_EQ(QvPlayerPrefs::GetValue("TeamScore", 0), 1040);
}

// ---- What is sent

using Type = TeamSyncConnectionHandler::TeamRequestType;

struct TeamRequestCase {
  Type type;
  std::string teamId, sent;
};
class TeamRequestsTest : public TeamsTest, public testing::WithParamInterface<TeamRequestCase> {};

TEST_P(TeamRequestsTest, AreWhatTheServerExpects) {
  auto own = std::make_shared<TeamStateData>();
  own->teamInfo->id = "5?x";
  Own().SetState(own);
  Get<SocialStateModel>().SetPlayerName("A&b c");
  TeamSyncConnectionHandler::Subject subject{.score = 250, .name = "é &"};
  subject.team.id = GetParam().teamId;
  subject.team.teamInfo->name = "Étoiles";
  subject.team.teamInfo->countryId = "FR&x=1";
  const std::shared_ptr<TeamSyncConnectionHandler> handler = Main().Get<TeamSyncConnectionHandler>();
  std::optional<ConnectionHandler::RequestResult> result;
  const std::size_t before = server.web.Requests().size();
  application->StartCoroutine(handler->SendRequest(
      GetParam().type, [&](ConnectionHandler::RequestResult r, const std::string&) { result = r; }, subject));
  WaitFor([&] { return result.has_value(); }, 60);
  std::string sent;
  for (const WebServer::Request& request : server.web.Requests()) {
    if (!request.target.starts_with("/teams")) continue;
    EXPECT_EQ(request.headers.at("Content-Length"), std::to_string(request.body.size()));
    sent += request.method + " " + request.target + (request.body.empty() ? "" : " |" + request.body + "|");
  }
  EXPECT_EQ(sent, GetParam().sent);
  if (sent.empty()) EXPECT_EQ(server.web.Requests().size(), before);
}

constexpr char kPlayer[] = "?playerName=A%26b+c&playerImage=";

INSTANTIATE_TEST_SUITE_P(
    Kinds, TeamRequestsTest,
    testing::Values(
        TeamRequestCase{Type::AddTeam, "7",
                        std::string("POST /teams") + kPlayer +
                            R"( |{"id":"7","teamInfo":{"id":null,"name":"\u00c9toiles","fansCount":0,)"
                            R"("countryId":"FR&x=1","assets":[]},"fansCount":0,"score":0,"rankChange":0,)"
                            R"("properties":[]}|)"},
        TeamRequestCase{Type::JoinTeam, "7", std::string("POST /teams/7/players") + kPlayer + " | |"},
        TeamRequestCase{Type::JoinTeam, "..", ""},
        TeamRequestCase{Type::GetTeamsByName, "7", "GET /teams?query=%C3%A9+%26"},
        TeamRequestCase{Type::GetTeamLeaderboard, "7", "GET /teams/leaderboard?rankChange=False"},
        TeamRequestCase{Type::GetPlayersLeaderboard, "", "GET /teams//leaderboard"},
        TeamRequestCase{Type::GetTop, "7", "GET /teams/7/top?country=FR%26x=1"},
        TeamRequestCase{Type::GetTeam, "7/../8", "GET /teams/7%2F..%2F8"},
        TeamRequestCase{Type::UpdateScore, "7", "POST /teams/5%3Fx/score?score=250 | |"}),
    [](const auto& info) { return EnumName(info.param.type) + std::to_string(info.index); });

// ---- The daily reset

struct ResetCase {
  std::string name, resetTime, now, left;
};
class TeamResetTest : public ContextsTest, public testing::WithParamInterface<ResetCase> {};

TEST_P(TeamResetTest, ComesOnceADay) {
  Start();
  Configure("general_parameter_config", "TeamsResetTime",
            R"({"id":"TeamsResetTime","type":"string","value":")" + GetParam().resetTime + "\"}");
  Get<ServerTime>().Set("2024-05-01T" + GetParam().now + "Z");
  EXPECT_EQ(Get<ITeamSyncService>().TimeUntilNextTeamScoreReset().Text(), GetParam().left);
}

INSTANTIATE_TEST_SUITE_P(Times, TeamResetTest,
                         testing::Values(ResetCase{"Midnight", "00:00:00", "23:00:00", "01:00:00"},
                                         ResetCase{"Noon", "12:00:00", "11:59:59", "00:00:01"},
                                         ResetCase{"Now", "12:00:00", "12:00:00", "00:00:00"},
                                         ResetCase{"JustOver", "12:00:00", "12:00:01", "23:59:59"},
                                         ResetCase{"Unreadable", "soon", "22:00:00", "02:00:00"}),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Orvane

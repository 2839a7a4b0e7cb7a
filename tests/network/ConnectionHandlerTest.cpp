// What is sent to the game server, and what becomes of its answers.
#include "data/EventStateModel.h"
#include "data/SocialStateModel.h"
#include "engine/scene/Time.h"
#include "network/NetworkCheck.h"
#include "online/ModelSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Request = ConnectionHandler::RequestType;
using Result = ConnectionHandler::RequestResult;

// All requests are the test's own.
struct NoSync : ModelSyncService {
  Promise<> TryConnectToServer() override { return {}; }
};

class ConnectionHandlerTest : public OnlineTest {
 protected:
  ConnectionHandlerTest() {
    Configure("OnDemand", R"(,"clientVersion":2.5,"clientConfigVersion":["7"])");
    Start();
    Provide<ModelSyncService, NoSync>();
    handler = std::shared_ptr<ConnectionHandler>(Main().Get<ConnectionHandler>());
  }

  ConnectionHandler::Answer Note() {
    return [this](Result result, const std::string& text) {
      answers.push_back(EnumName(result) + (text.empty() ? "" : " " + text));
    };
  }
  void Run(Routine routine) { application->StartCoroutine(std::move(routine)); }
  std::string Send(Request type, const std::string& data = "", const SocialConnectData& login = {}) {
    const std::size_t before = answers.size();
    Run(handler->SendRequest(type, Note(), data, login, "ItemGroup"));
    WaitFor([&] { return answers.size() > before; }, 60);
    return answers.size() > before ? answers.back() : "";
  }

  std::shared_ptr<ConnectionHandler> handler;
  std::vector<std::string> answers;
};

// ---- Answers

struct AnswerCase {
  std::string name;
  WebAnswer answer;
  std::string result;
};

class AnswersTest : public ConnectionHandlerTest, public testing::WithParamInterface<AnswerCase> {};

TEST_P(AnswersTest, AreTold) {
  server.web.Answer("/version", GetParam().answer);
  EXPECT_EQ(Send(Request::GetVersion), GetParam().result);
}

const std::string kError = R"({"error":{"code":17}})";

INSTANTIATE_TEST_SUITE_P(
    Server, AnswersTest,
    testing::Values(
        AnswerCase{"Ok", {.status = 200, .body = "yes"}, "Ok yes"},
        AnswerCase{"Moved", {.status = 301, .headers = {{"Location", "/"}}}, "MovedPermanently"},
        AnswerCase{"Bad", {.status = 400, .body = "no"}, "BadRequest no"},
        AnswerCase{"Unauthorized", {.status = 401}, "UnAuthorized"},
        AnswerCase{"Missing", {.status = 404}, "NotFound"},
        AnswerCase{"Unheard", {.status = 204}, "InternalServerError"},
        AnswerCase{"ErrorInside", {.status = 200, .body = kError}, "OkWithErrorInside " + kError},
        AnswerCase{"OwnStatus", {.status = 200, .headers = {{"QvSTATUS", "17"}}}, "ClientUpdateRequired"},
        AnswerCase{"OwnContinue", {.status = 404, .headers = {{"qvstatus", "100"}}}, "Ok"},
        AnswerCase{"OwnNonsense", {.status = 404, .headers = {{"QvSTATUS", "fine"}}}, "NotFound"},
        AnswerCase{"OwnInvention", {.status = 200, .headers = {{"QvSTATUS", "418"}}}, "418"}),
    [](const auto& info) { return info.param.name; });

// ---- What goes wrong on the way

TEST_F(ConnectionHandlerTest, AsksAgainUntilThereIsAnAnswer) {
  for (const int status : {500, 500, 200}) server.web.Answer("/version", {.status = status, .body = "now"});
  EXPECT_EQ(Send(Request::GetVersion), "Ok now");
  server.web.Answer("/country", {.status = 404, .body = "no"});
  EXPECT_EQ(Send(Request::GetCountry), "NotFound no");
  EXPECT_EQ(Asked("/version"), 3);
  EXPECT_EQ(Asked("/country"), 1);
  server.web.Answer("/serverTime", {.status = 500});
  const double start = Time::Real();
  EXPECT_EQ(Send(Request::GetServerTime), "InternalServerError");
  EXPECT_EQ(Asked("/serverTime"), 3);
  EXPECT_GE(Time::Real() - start, 1) << "half a second in between";
  EXPECT_EQ(answers.size(), 3u);
}

TEST_F(ConnectionHandlerTest, ReadsNoAnswerWithoutAnEnd) {
  server.web.Answer("/version", {.body = std::string((64 << 20) + 1, 'x')});
  EXPECT_THAT(Send(Request::GetVersion), testing::StartsWith("InternalServerError "));
}

// Nobody may get the answer of the request before it.
TEST_F(ConnectionHandlerTest, TellsABrokenTransferFromASilentServer) {
  server.web.Answer("/country", {.body = "the answer of another"});
  Send(Request::GetCountry);
  server.web.Answer("/version", {.body = "one half and another", .drop = WebAnswer::Drop::WithinBody});
  const std::string broken = Send(Request::GetVersion);
  EXPECT_THAT(broken, testing::StartsWith("InternalServerError "));
  EXPECT_THAT(broken, testing::Not(HasSubstr("answer of another")));
  server.web.Answer("/version", {.drop = WebAnswer::Drop::BeforeAnswer});
  EXPECT_THAT(Send(Request::GetVersion), testing::StartsWith("CantReachServer ")) << "the check was answered";
  server.web.Answer("/", {.drop = WebAnswer::Drop::BeforeAnswer});
  EXPECT_THAT(Send(Request::GetVersion), testing::StartsWith("NoInternet "));
}

TEST_F(ConnectionHandlerTest, GivesEachRequestItsOwnAnswer) {
  server.web.Answer("/version", {.body = "first", .delay = std::chrono::milliseconds(50)});
  server.web.Answer("/country", {.body = "second"});
  Run(handler->SendRequest(Request::GetVersion, Note()));
  Run(handler->SendRequest(Request::GetCountry, Note()));
  WaitFor([&] { return answers.size() == 2; }, 60);
  EXPECT_THAT(answers, ElementsAre("Ok first", "Ok second"));
}

// ---- What is sent

struct RequestCase {
  Request type;
  std::string data, sent;
};

class RequestsTest : public ConnectionHandlerTest, public testing::WithParamInterface<RequestCase> {};

TEST_P(RequestsTest, AreWhatTheServerExpects) {
  QvPlayerPrefs::SetValue("playerId", "42");
  IGameDB& db = Get<IGameDB>();
  for (const char* key : {"lastStateUpdate", "lastConfigUpdate", "lastSharedStateUpdate"})
    db.SaveSyncInfo(key, "2024-01-01T12:00:00Z");
  db.SaveSyncInfo("maxProgress", "7");
  db.SaveSyncInfo("token", "secret");
  Get<SocialStateModel>().SetPlayerName("Zoé & Co");
  const SocialConnectData login{.network = SocialNetwork::PlayServices,
                                .email = "a@b.c",
                                .photoUrl = "http://x/?y=1",
                                .userName = "Zoé",
                                .userId = "g1&type=x",
                                .userToken = "t0ken",
                                .firstTimeConnect = true};
  Send(GetParam().type, GetParam().data, login);
  if (GetParam().sent.empty()) {
    EXPECT_THAT(server.web.Requests(), testing::IsEmpty());
    EXPECT_THAT(answers, ElementsAre("BadRequest"));
    return;
  }
  ASSERT_FALSE(server.web.Requests().empty());
  const WebServer::Request request = server.web.Requests().front();
  EXPECT_EQ(request.method + " " + request.target + (request.body.empty() ? "" : " |" + request.body + "|"),
            GetParam().sent);
  EXPECT_EQ(request.headers.at("Content-Length"), std::to_string(request.body.size()));
  EXPECT_EQ(request.headers.at("token"), "secret");
  EXPECT_EQ(request.headers.at("clientVersion"), "2.5");
  EXPECT_EQ(request.headers.at("clientConfigVersion"), "1.0");
  EXPECT_EQ(request.headers.at("Content-Type"), "application/json");
  for (const Line& line : GameTest::Logged()) {
    EXPECT_THAT(line.text, testing::Not(HasSubstr("secret")));
    EXPECT_THAT(line.text, testing::Not(HasSubstr("t0ken")));
  }
}

constexpr char kTimes[] = "lastStateUpdate=2024-01-01T12:00:00Z&lastConfigUpdate=2024-01-01T12:00:00Z&";

INSTANTIATE_TEST_SUITE_P(
    Kinds, RequestsTest,
    testing::Values(
        RequestCase{Request::Login, "", "POST /players/login?playerId=42&platform=Android | |"},
        RequestCase{
            Request::GetData, "",
            std::string("GET /players/42?") + kTimes + "lastSharedUpdate=2024-01-01T12:00:00Z&maxProgress=7"},
        RequestCase{
            Request::SyncData, R"({"a":"é"})",
            "POST /players/42?lastStateUpdate=2024-01-01T12:00:00Z&lastSharedUpdate=2024-01-01T12:00:00Z&"
            "maxProgress=7 |{\"a\":\"é\"}|"},
        RequestCase{
            Request::ConnectToSocialNetwork, "",
            "POST /players/42/socialstate?type=PlayServices&id=g1%26type=x&socialToken=t0ken&playerName="
            "Zo%C3%A9&playerEmail=a%40b.c&playerImage=http%3A%2F%2Fx%2F%3Fy%3D1 |FirstTimeConnect|"},
        RequestCase{Request::GetVersion, "", "GET /version"},
        RequestCase{Request::GetAvatar, "7", "GET /players/7/avatar"},
        RequestCase{Request::GetAvatar, "7/../8?x#y z", "GET /players/7%2F..%2F8%3Fx%23y%20z/avatar"},
        RequestCase{Request::GetAvatar, "..", ""}, RequestCase{Request::GetAvatar, "%2E%2e", ""},
        RequestCase{Request::GetAvatar, "7%2f..%2F8", ""}, RequestCase{Request::GetAvatar, "7%5c8", ""},
        RequestCase{Request::UploadConfig, "[1]", "POST /admin/gamedata/ItemGroup |[1]|"},
        RequestCase{Request::GetRelationshipsScores, "3", "GET /players/42/realtionshipsScore/3"},
        RequestCase{Request::PushNotificationData, "abc", "GET /players42pushToken?registerToken=abc"},
        RequestCase{Request::GetServerTime, "", "GET /serverTime"},
        RequestCase{Request::RefreshRelationships, "", "POST /players/42/refreshRelationships | |"},
        RequestCase{Request::EventSystemRegistration, "summer",
                    "POST /events/summer/players/42?playerName=Zo%C3%A9+%26+Co | |"},
        RequestCase{Request::GetTopLeaderboardRequest, "summer",
                    "GET /events/summer/bucket/0/leaderboard/top"},
        RequestCase{Request::GetRankAndNeighboursRequest, "a b",
                    "GET /events/a%20b/bucket/0/leaderboard/neighbors?score=0"},
        RequestCase{Request::GetCountry, "", "GET /country"}),
    [](const auto& info) { return EnumName(info.param.type) + std::to_string(info.index); });

TEST_F(ConnectionHandlerTest, SendsReportsOnceAndAtOnce) {
  server.web.Answer("/version", {.delay = std::chrono::milliseconds(100)});
  server.web.Answer("", {.status = 500});
  Run(handler->SendRequest(Request::GetVersion, Note()));
  Run(handler->SendAnalyticsReport(TovoAnalyticsEventType::LevelReport, R"({"level":7})", ""));
  Run(handler->SendAnalyticsReport(TovoAnalyticsEventType::CustomReport, "x", "own/place"));
  Run(handler->SendAnalyticsReport(TovoAnalyticsEventType::CustomReport, "x", ""));
  ASSERT_TRUE(server.web.WaitForRequests(3));
  EXPECT_TRUE(answers.empty()) << "they do not wait for others";
  RunFor(3);
  EXPECT_EQ(Asked("/analytics/levelReport"), 1);
  EXPECT_EQ(Asked("/own/place"), 1);
  EXPECT_EQ(Logged("Custom end point missing for a custom analytics report"), 1);
}

// ---- Where nothing is sent

TEST_F(ConnectionHandlerTest, ATableWithoutANameIsNotUploaded) {
  Run(handler->SendRequest(Request::UploadConfig, Note(), "[1]"));
  WaitFor([&] { return !answers.empty(); }, 60);
  EXPECT_THAT(answers, ElementsAre("BadRequest"));
  EXPECT_THAT(server.web.Requests(), testing::IsEmpty());
}

TEST_F(ConnectionHandlerTest, TokensAndNamesAreSentEncryptedOnly) {
  for (const char* address :
       {"http://127.evil.test/", "http://127.0.0.1:80@evil.test/", "http://evil.test?/"}) {
    WriteResource("Framework/Config/connection.json",
                  R"({"syncType":"OnDemand","server":")" + std::string(address) + "\"}");
    Kill();
    Start();
    Provide<ModelSyncService, NoSync>();
    handler = std::shared_ptr<ConnectionHandler>(Main().Get<ConnectionHandler>());
    ForgetLog();
    EXPECT_EQ(Send(Request::Login), "CantReachServer");
    const SocialConnectData withoutToken{.userName = "Zoé", .userId = "g1"};
    EXPECT_EQ(Send(Request::ConnectToSocialNetwork, "", withoutToken), "CantReachServer");
    Get<SocialStateModel>().SetPlayerName("Zoé");
    EXPECT_EQ(Send(Request::EventSystemRegistration, "summer"), "CantReachServer");
    EXPECT_EQ(Logged("The server's address is not encrypted"), 3);
  }
}

}  // namespace
}  // namespace Orvane

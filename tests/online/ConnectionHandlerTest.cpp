// What is sent to the game server, and what becomes of its answers.
#include "data/EventStateModel.h"
#include "data/SocialStateModel.h"
#include "online/ModelSyncService.h"
#include "online/NetworkCheck.h"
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
    Configure("OnDemand");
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
    testing::Values(AnswerCase{"Ok", {.status = 200, .body = "yes"}, "Ok yes"},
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

}  // namespace
}  // namespace Orvane

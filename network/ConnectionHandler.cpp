#include "network/ConnectionHandler.h"

#include <utility>

#include "data/IGameDB.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "foundation/CoreLogger.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringLoggingExtensions.h"
#include "kernel/GameApplication.h"
#include "network/NetworkCheck.h"

namespace Orvane {

struct ConnectionHandler::Reply {
  RequestResult result = RequestResult::BadRequest;
  std::string text;
  bool isFinal = false;  // the same would come out again
};

namespace {

using Result = ConnectionHandler::RequestResult;

constexpr char kHidden[] = "(hidden)";
// An answer without an end must not fill the memory.
constexpr std::size_t kLargestAnswer = 64 << 20;

const std::string& ConnectionTag() {
  static const std::string tag = Bold(Colored("ConnectionHandler", Colors::green));
  return tag;
}

// A version may also stand there as a number.
std::string ReadText(const DataElement& value, const char* otherwise = "") {
  const bool isText = value.DataType() == DataType::String || value.DataType() == DataType::Number;
  return isText ? value.As<std::string>() : otherwise;
}

bool IsWorthRepeating(Result result) {
  return result == Result::NoInternet || result == Result::CantReachServer ||
         result == Result::InternalServerError;
}

// What the server says of itself wins over what those on the way have made of it.
Result ReadStatus(const WebRequest& transfer) {
  const auto own = transfer.Headers().find("QvSTATUS");
  if (own != transfer.Headers().end()) {
    const auto status = ParseInt32(own->second);
    if (status) return *status == 100 ? Result::Ok : static_cast<Result>(*status);
  }
  switch (const auto status = static_cast<Result>(transfer.Status())) {
    case Result::Continue:
      return Result::Ok;
    case Result::Ok:
    case Result::MovedPermanently:
    case Result::BadRequest:
    case Result::UnAuthorized:
    case Result::NotFound:
    case Result::InternalServerError:
      return status;
    default:
      break;
  }
  Log::Info(ConnectionTag(), Format("Got response status: \"{0}\" (handling as internal server error)",
                                    transfer.Headers().find("NULL")->second));
  return Result::InternalServerError;
}

Result EvaluateRequestStatus(const WebRequest& transfer) {
  if (transfer.Text().find(R"({"error":{)") != std::string::npos) return Result::OkWithErrorInside;
  if (!transfer.Headers().empty()) return ReadStatus(transfer);
  Log::Info(
      ConnectionTag(),
      "Response has no headers, no error field, no server error item in message (can't identify status) - "
      "handling as CantReachServer");
  return Result::CantReachServer;
}

Routine Refuse(ConnectionHandler::Answer callback) {
  callback.CallGuarded(Result::NoInternet, "");
  co_return;
}

// Without the values of queries that end in "Token".
std::string WithoutTokens(std::string url) {
  constexpr std::string_view kKey = "Token=";
  for (std::size_t at = 0; (at = url.find(kKey, at)) != std::string::npos;) {
    at += kKey.size();
    const std::size_t end = std::min(url.find('&', at), url.size());
    if (end > at) url.replace(at, end - at, kHidden);
  }
  return url;
}

}  // namespace

// ---- Errors of the server

std::optional<ServerErrorData> ServerErrorData::Read(const std::string& reply, const std::string& key) {
  try {
    const DataElement error = DataElement::Parse(reply)[key];
    if (error.DataType() != DataType::Object) return std::nullopt;
    ServerErrorData data;
    data.message = error["message"].As<std::string>();
    data.type = error["type"].As<std::string>();
    data.code = ParseInt32(error["code"].As<std::string>()).value_or(0);
    data.title = error["title"].As<std::string>();
    data.when = error["when"].As<std::string>();
    return data;
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

std::string ServerErrorData::ToString() const {
  return Format("ServerErrorData: message={0} type={1} code={2} title={3} when={4}", message, type, code,
                title, when);
}

// ---- Sending

std::string ConnectionHandler::ServerUrl() {
  const DataElement settings = GameApplication::GetConfiguration("connection");
  const bool isOff = EqualsIgnoreCase(ReadText(settings["syncType"]), "Off");
  const std::string url = isOff ? "" : ReadText(settings["server"]);
  return url.empty() || url.ends_with('/') ? url : url + '/';
}

void ConnectionHandler::Init() {
  const DataElement settings = GameApplication::GetConfiguration("connection");
  url_ = ServerUrl();
  clientVersion_ = ReadText(settings["clientVersion"], "1.0");
  clientConfigVersion_ = ReadText(settings["clientConfigVersion"], "1.0");
}

std::string ConnectionHandler::FirstCharToUpper(const std::string& input) {
  if (input.empty()) throw std::invalid_argument("ARGH!");
  return Upper(input.substr(0, 1)) + input.substr(1);
}

std::string ConnectionHandler::PlayerId() const {
  return other_ ? other_->playerId : QvPlayerPrefs::GetValue("playerId", "0");
}

WebHeaders ConnectionHandler::SetHeaders(std::size_t bodyLength) {
  const std::string own = gameDB_ ? gameDB_->LoadSyncInfo("token") : "";
  return {{"token", other_ ? other_->token : own},
          {"clientVersion", clientVersion_},
          {"clientConfigVersion", clientConfigVersion_},
          {"Content-Length", std::to_string(bodyLength)},
          {"Content-Type", "application/json"}};
}

// Addresses hold names and e-mail addresses, bodies all that the player has: they are for developers.
void ConnectionHandler::LogRequest(const ServerRequest& request, const std::string& url,
                                   const WebHeaders& headers) const {
  std::string line = Format("SERVER REQUEST: {0}{1}info: \nUrl={2}\nHeaders: ", request.name,
                            request.loggedBody ? " (POST) " : " (GET) ", WithoutTokens(url));
  for (const auto& [name, value] : headers) {
    line += Format("\"{0}\"=\"{1}\" ", name, name == "token" && !value.empty() ? kHidden : value);
  }
  CoreLogger::LogDebug(ConnectionTag(), line + "\nBody: " + request.loggedBody.value_or("none"));
}

Routine ConnectionHandler::SendOnce(std::shared_ptr<ConnectionHandler> self,
                                    std::function<ServerRequest()> make, std::shared_ptr<Reply> reply) {
  *reply = {};
  ServerRequest request;
  try {
    request = make();
  } catch (const BadPathValue& error) {
    Log::Warning(ConnectionTag(), error.what());
    reply->isFinal = true;
    co_return;
  }
  const std::string url = self->url_ + request.path;
  const WebHeaders headers = self->SetHeaders(request.body ? request.body->size() : 0);
  if ((request.isSecret || !headers.at("token").empty()) && !url.starts_with("https://") &&
      !WebRequest::StaysHere(url)) {
    Log::Error(ConnectionTag(),
               "The server's address is not encrypted: nothing is sent there that holds a token");
    *reply = {Result::CantReachServer, "", true};
    co_return;
  }
  self->LogRequest(request, url, headers);
  WebRequest transfer =
      request.body ? WebRequest::Post(url, *request.body, headers) : WebRequest::Get(url, headers);
  transfer.SetLimit(kLargestAnswer);
  co_await transfer;
  reply->text = transfer.Error().empty() ? transfer.Text() : transfer.Error();
  if (transfer.Error().empty()) {
    reply->result = EvaluateRequestStatus(transfer);
  } else if (transfer.Received() > 0) {
    reply->result = Result::InternalServerError;
  } else {
    WebRequest check = WebRequest::Get(NetworkCheck::NetworkCheckUrl());
    check.SetLimit(kLargestAnswer);
    co_await check;
    const bool hasInternet = check.Received() > 0;
    Log::Info(ConnectionTag(),
              Format("Check internet connection result = {0}", hasInternet ? "True" : "False"));
    Log::Info(ConnectionTag(),
              hasInternet ? "Request result - can't reach server" : "Request result - no internet");
    reply->result = hasInternet ? Result::CantReachServer : Result::NoInternet;
  }
}

Routine ConnectionHandler::Run(std::shared_ptr<ConnectionHandler> self, std::string kind,
                               std::function<ServerRequest()> make, Answer callback) {
  const auto reply = std::make_shared<Reply>();
  {
    const Turns::Turn turn = self->turns_.Take();
    co_await turn;
    for (int sent = 1;; ++sent) {
      co_await SendOnce(self, make, reply);
      if (reply->isFinal || !IsWorthRepeating(reply->result)) break;
      if (sent == MaxRequestRetries) {
        Log::Info(ConnectionTag(), "Failed to perform request 3 times. Canceling request.");
        break;
      }
      co_await RealSeconds(RequestFailWaitTime);
      Log::Info(ConnectionTag(), Format("Request [{0}] failed with result [{1}] retrying #{2}", kind,
                                        EnumName(reply->result), sent));
    }
  }
  callback.CallGuarded(reply->result, reply->text);
}

Routine ConnectionHandler::Send(std::string kind, std::function<ServerRequest()> make, Answer callback) {
  if (!HasServer()) return Refuse(std::move(callback));
  return Run(Shared(this), std::move(kind), std::move(make), std::move(callback));
}

Routine ConnectionHandler::SendAnalyticsReport(TovoAnalyticsEventType eventType, std::string data,
                                               std::string customEndPoint) {
  if (eventType == TovoAnalyticsEventType::CustomReport && customEndPoint.empty()) {
    Log::Error(ConnectionTag(), "Custom end point missing for a custom analytics report");
    return {};
  }
  if (!HasServer()) return {};
  return SendOnce(
      Shared(this),
      [eventType, data, customEndPoint] { return BuildAnalyticsReport(eventType, data, customEndPoint); },
      std::make_shared<Reply>());
}

}  // namespace Orvane

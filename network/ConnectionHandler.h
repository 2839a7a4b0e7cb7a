// The client of the game server: JSON texts over the web, and one answer for each request, whatever happens.
//
// The requests of one handler are sent one after another. Each user has a handler of its own, so that nobody
// waits for others: an injected one is a new one. Without a server in the configuration "connection", or with
// its sync switched off, nothing is sent, and every answer is NoInternet.
//
// A token goes out encrypted only, except to a server on this machine.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/assets/WebRequest.h"
#include "engine/core/Event.h"
#include "engine/core/Members.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "kernel/ITovoAnalyticsProvider.h"
#include "network/ServerRequest.h"
#include "network/SocialConnectData.h"
#include "network/Turns.h"

namespace Orvane {

class EventStateModel;
class IGameDB;
class SocialStateModel;

// What the server says in place of an answer, under "error".
struct ServerErrorData {
  std::string message;
  std::string type;
  int code = 0;
  std::string title;
  std::string when;

  // None when the reply holds no such object.
  static std::optional<ServerErrorData> Read(const std::string& reply, const std::string& key = "error");

  void Members(MemberList& list);
  std::string ToString() const;
};

class ConnectionHandler : public Injectable {
 public:
  enum class RequestType : std::int32_t {
    Login = 1,
    GetData = 2,
    SyncData = 3,
    ConnectToSocialNetwork = 5,
    GetVersion = 6,
    GetAvatar = 7,
    UploadConfig = 8,
    GetRelationshipsScores = 9,
    PushNotificationData = 10,
    GetServerTime = 11,
    RefreshRelationships = 12,
    EventSystemRegistration = 13,
    GetTopLeaderboardRequest = 14,
    GetRankAndNeighboursRequest = 15,
    GetCountry = 16
  };
  BOOST_DESCRIBE_NESTED_ENUM(RequestType, Login, GetData, SyncData, ConnectToSocialNetwork, GetVersion,
                             GetAvatar, UploadConfig, GetRelationshipsScores, PushNotificationData,
                             GetServerTime, RefreshRelationships, EventSystemRegistration,
                             GetTopLeaderboardRequest, GetRankAndNeighboursRequest, GetCountry)
  // The server may send others.
  enum class RequestResult : std::int32_t {
    NoInternet = 0,
    OkWithErrorInside = 1,  // the reply holds a ServerErrorData
    CantReachServer = 2,
    ClientUpdateRequired = 17,
    Continue = 100,
    Ok = 200,
    MovedPermanently = 301,
    BadRequest = 400,
    UnAuthorized = 401,
    NotFound = 404,
    InternalServerError = 500
  };
  BOOST_DESCRIBE_NESTED_ENUM(RequestResult, NoInternet, OkWithErrorInside, CantReachServer,
                             ClientUpdateRequired, Continue, Ok, MovedPermanently, BadRequest, UnAuthorized,
                             NotFound, InternalServerError)
  // With the reply's text, or that of the error on the way.
  using Answer = Callback<RequestResult, std::string>;

  static constexpr int MaxRequestRetries = 3;  // how often a request is sent
  static constexpr float RequestFailWaitTime = 0.5f;

  void OnInjected() override { Init(); }
  // Reads the configuration. Called by hand for a handler that nobody injects; it then has no token.
  void Init();
  // From now on it asks as another player of the server, of whom nothing is here yet; "0" is a new one.
  void AskAs(std::string playerId, std::string token = "") {
    other_ = {std::move(playerId), std::move(token)};
  }

  // Requests that carry nothing but what the handler knows itself. Run the routine on any runner; the answer
  // comes before it ends. Until then it keeps the handler alive.
  virtual Routine SendRequest(RequestType type, Answer callback);
  // "data" is the id, table row or batch that the kind is about.
  Routine SendRequest(RequestType type, Answer callback, std::string data,
                      SocialConnectData socialConnectData = {}, std::string uploadTableName = "");
  // Sent once and past all others; nobody hears whether it has arrived. Only custom reports name their end
  // point.
  virtual Routine SendAnalyticsReport(TovoAnalyticsEventType eventType, std::string data,
                                      std::string customEndPoint);

  // The server's address from the configuration; empty when there is none or the sync is off.
  static std::string ServerUrl();
  // For the names that the server gives to tables. Throws when there is no first character.
  static std::string FirstCharToUpper(const std::string& input);
  // False when every answer will be NoInternet.
  bool HasServer() const { return !url_.empty(); }

 protected:
  // For further kinds of requests. "make" is called for each time that the request is sent, and may throw a
  // BadPathValue: then nothing is sent, and the answer is BadRequest. "kind" is for the log.
  Routine Send(std::string kind, std::function<ServerRequest()> make, Answer callback);

  // The player's id on the server, "0" before the first login.
  std::string PlayerId() const;

 private:
  struct Reply;
  static Routine Run(std::shared_ptr<ConnectionHandler> self, std::string kind,
                     std::function<ServerRequest()> make, Answer callback);
  static Routine SendOnce(std::shared_ptr<ConnectionHandler> self, std::function<ServerRequest()> make,
                          std::shared_ptr<Reply> reply);
  WebHeaders SetHeaders(std::size_t bodyLength);
  void LogRequest(const ServerRequest& request, const std::string& url, const WebHeaders& headers) const;

  // What each kind sends, in ServerRequestKinds.cpp.
  ServerRequest Build(RequestType type, const std::string& data, const SocialConnectData& socialConnectData,
                      const std::string& uploadTableName);
  ServerRequest BuildGetDataRequest();
  ServerRequest BuildSyncStateRequest(const std::string& data);
  ServerRequest BuildConnectToNetworkRequest(const SocialConnectData& data);
  ServerRequest BuildEventRegistrationRequest(const std::string& eventId);
  ServerRequest BuildTopLeaderboardRequest(const std::string& eventId);
  ServerRequest BuildRankAndNeighboursRequest(const std::string& eventId);
  static ServerRequest BuildAnalyticsReport(TovoAnalyticsEventType eventType, const std::string& data,
                                            const std::string& customEndPoint);

  Inject<IGameDB> gameDB_{this};
  Inject<SocialStateModel> socialStateModel_{this};
  Inject<EventStateModel> eventStateModel_{this};

  struct Account {
    std::string playerId, token;
  };

  std::optional<Account> other_;
  std::string url_;
  std::string clientVersion_ = "1.0", clientConfigVersion_ = "1.0";
  Turns turns_;
};

}  // namespace Orvane

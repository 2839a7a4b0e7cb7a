// Requests between players: invitations, gifts, asking for help.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/GeneralParameterConfigModel.h"
#include "data/GenericPropertyData.h"
#include "data/PlayerInfoService.h"
#include "data/RelationshipStateModel.h"
#include "data/ServerTime.h"
#include "data/SharedStateModel.h"
#include "kernel/ISocialNetworkService.h"

namespace Orvane {

enum class RequestType { invite, gift, askFor, failed };
BOOST_DESCRIBE_ENUM(RequestType, invite, gift, askFor, failed)

enum class RequestStatus { Sent, Received, Claimed, Expired };
BOOST_DESCRIBE_ENUM(RequestStatus, Sent, Received, Claimed, Expired)

class RequestStateData : public Stored<RequestStateData, ISharedData> {
 public:
  std::string id;
  std::string sender, receiver;                 // player ids
  std::optional<std::string> requestNetworkId;  // the sender at the social network
  RequestType type = RequestType::invite;
  RequestStatus status = RequestStatus::Sent;
  std::optional<ListOf<GenericPropertyData>> data;
  std::string createDate;  // by the server's clock: "2024-01-31T12:00:00", local

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "request_state"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// An id without a request is an error line, and none or false unless it says otherwise. What changes a
// request stores it at once.
class RequestStateModel : public SharedStateModel<RequestStateData> {
 public:
  // Requests to this player that were not looked at yet.
  bool HasNewRequests() const { return NewRequestsCount() > 0; }
  int NewRequestsCount() const { return static_cast<int>(NewRequests().size()); }

  bool RequestExists(const std::string& id, const std::shared_ptr<RequestStateData>& data) const;
  // A copy.
  std::shared_ptr<RequestStateData> GetAppRequestData(const std::string& id) const;
  std::optional<std::string> GetSender(const std::string& id) const;
  std::optional<std::string> GetReceiver(const std::string& id) const;
  std::optional<std::string> GetCreateDate(const std::string& id) const;
  // The type's name.
  std::optional<std::string> GetType(const std::string& id) const;
  // Expired for a missing one.
  RequestStatus GetStatus(const std::string& id) const;
  // failed for a missing one.
  RequestType GetRequestType(const std::string& id) const;
  // True for a missing one.
  bool CheckRequestStatus(const std::string& id, RequestStatus status) const;

  // One request to each player, and one notification to all of them. Always true.
  bool CreateAppRequest(const std::vector<std::string>& receiverIds, RequestType type);

  bool UpdateAppRequestStatus(const std::string& id, RequestStatus newStatus);
  void MarkReceivedRequest(const std::string& id) { SetStatus(id, RequestStatus::Received); }
  void ClaimReceivedRequest(const std::string& id) { SetStatus(id, RequestStatus::Claimed); }
  // Marks a request that has grown too old.
  bool HasRequestExpired(const std::string& id);

  bool IsPlayerID(const std::string& friendID) const;

 protected:
  bool ValidateAfterSync() override;

 private:
  // The stored request.
  std::shared_ptr<RequestStateData> FindRequest(const std::string& id) const;
  ListOf<RequestStateData> NewRequests() const;
  bool SetStatus(const std::string& id, RequestStatus status);
  std::string NewId(RequestType type) const;
  void Notify(RequestType type, const std::vector<std::string>& recipients);

  Inject<ServerTime> serverTime_{this};
  Inject<RequestReceivedSignal> requestReceivedSignal_{this};
  Inject<ISocialNetworkService> socialNetworkService_{this};
  Inject<RelationshipStateModel> relationshipStateModel_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<PlayerInfoService> playerInfoService_{this};
};

}  // namespace Orvane

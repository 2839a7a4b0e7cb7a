#include "data/RequestStateModel.h"

#include "engine/core/Random.h"

namespace Orvane {
namespace {

// A type's texts are general parameters, which may be missing.
struct NotificationTexts {
  const char *messageId, *message, *titleId, *title;
};

std::optional<NotificationTexts> TextsOf(RequestType type) {
  switch (type) {
    case RequestType::invite:
      return {{"InviteMessage", "Invite friends to play together!", "InviteTitle", "Invite friends"}};
    case RequestType::gift:
      return {{"SendGiftMessage", "Send gift to friends!", "SendGiftTitle", "Send gift"}};
    case RequestType::askFor:
      return {{"AskForHelpMessage", "Ask your friends for lives!", "AskForHelpTitle", "Ask friends"}};
    default:
      return std::nullopt;
  }
}

}  // namespace

void RequestStateData::Members(MemberList& list) {
  list("id", id);
  list("sender", sender);
  list("receiver", receiver);
  list("requestNetworkId", requestNetworkId);
  list("type", type);
  list("status", status);
  list("data", data);
  list("createDate", createDate);
}

std::string RequestStateData::ToLogString() const {
  return Format(
      "RequestStateData: Id: {0}, Sender: {1}, Receiver: {2}, Type: {3}, Status: {4}, CreateDate: {5}", id,
      sender, receiver, EnumName(type), EnumName(status), createDate);
}

bool RequestStateModel::RequestExists(const std::string& id,
                                      const std::shared_ptr<RequestStateData>& data) const {
  if (data) return true;
  Log::Error("RequestStateModel: RequestStateData for ID: " + id + " is does not exist!");
  return false;
}

std::shared_ptr<RequestStateData> RequestStateModel::FindRequest(const std::string& id) const {
  auto request = Find(id);
  return RequestExists(id, request) ? request : nullptr;
}

std::shared_ptr<RequestStateData> RequestStateModel::GetAppRequestData(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? request->Clone() : nullptr;
}

std::optional<std::string> RequestStateModel::GetSender(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? std::optional(request->sender) : std::nullopt;
}

std::optional<std::string> RequestStateModel::GetReceiver(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? std::optional(request->receiver) : std::nullopt;
}

std::optional<std::string> RequestStateModel::GetCreateDate(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? std::optional(request->createDate) : std::nullopt;
}

std::optional<std::string> RequestStateModel::GetType(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? std::optional(EnumName(request->type)) : std::nullopt;
}

RequestStatus RequestStateModel::GetStatus(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? request->status : RequestStatus::Expired;
}

RequestType RequestStateModel::GetRequestType(const std::string& id) const {
  const auto request = FindRequest(id);
  return request ? request->type : RequestType::failed;
}

bool RequestStateModel::CheckRequestStatus(const std::string& id, RequestStatus status) const {
  const auto request = FindRequest(id);
  return !request || request->status == status;
}

ListOf<RequestStateData> RequestStateModel::NewRequests() const {
  const std::string player = playerInfoService_->PlayerId();
  return AllWhere(items_, [&](const RequestStateData& request) {
    return request.receiver == player && request.status == RequestStatus::Sent;
  });
}

bool RequestStateModel::CreateAppRequest(const std::vector<std::string>& receiverIds, RequestType type) {
  std::vector<std::string> recipients;
  for (const std::string& receiver : receiverIds) {
    RequestStateData request;
    request.id = NewId(type);
    request.sender = playerInfoService_->PlayerId();
    request.receiver = receiver;
    request.requestNetworkId = socialNetworkService_->UserId();
    request.type = type;
    request.createDate = serverTime_->GetLocalTime().Text(kRecordTimePattern);
    const std::string networkId = relationshipStateModel_->GetFriendFBNetworkId(receiver);
    if (!networkId.empty()) recipients.push_back(networkId);
    Log::Info("RequestStateModel - AppReques of type " + EnumName(type) + " is sent from: " + request.sender +
              " to: " + receiver);
    Save(request);
  }
  Log::Info(Format("RequestStateModel - {0} recipients", recipients.size()));
  Notify(type, recipients);
  return true;
}

// Many requests may be made within one second, and one id must never stand for two of them.
std::string RequestStateModel::NewId(RequestType type) const {
  const std::string start = Format("{0:yyyyMMdd_hhmmss}_{1}_", DateTime::Now(), EnumName(type));
  int end = 999;
  for (int draws = 0;; ++draws) {
    if (draws == end) end = end * 10 + 9;
    const std::string id = start + std::to_string(Random::Int(100, end));
    if (!Find(id)) return id;
  }
}

void RequestStateModel::Notify(RequestType type, const std::vector<std::string>& recipients) {
  std::string message, title;
  if (const auto texts = TextsOf(type)) {
    message = generalParameterConfigModel_->GetString(texts->messageId, texts->message);
    title = generalParameterConfigModel_->GetString(texts->titleId, texts->title);
  }
  socialNetworkService_->FacebookNotificationRequest(message, title, std::nullopt, recipients);
}

bool RequestStateModel::SetStatus(const std::string& id, RequestStatus status) {
  const auto request = FindRequest(id);
  if (!request) return false;
  request->status = status;
  return Save(*request);
}

bool RequestStateModel::UpdateAppRequestStatus(const std::string& id, RequestStatus newStatus) {
  if (!FindRequest(id)) return false;
  Log::Info("RequestStateModel - AppRequest status update sent to: " + id +
            ". New status: " + EnumName(newStatus));
  return SetStatus(id, newStatus);
}

bool RequestStateModel::HasRequestExpired(const std::string& id) {
  const auto request = FindRequest(id);
  const auto created = request ? DateTime::Parse(request->createDate) : std::nullopt;
  if (!created) return false;
  const double hours = (serverTime_->GetLocalTime() - *created).TotalHours();
  if (hours <= generalParameterConfigModel_->GetInt("RequestExpirationTime", 0)) return false;
  SetStatus(id, RequestStatus::Expired);
  return true;
}

bool RequestStateModel::IsPlayerID(const std::string& friendID) const {
  const std::string player = playerInfoService_->PlayerId();
  Log::Info("RequestStateModel - Comparing friendID: " + friendID + " to playerID: " + player + "! ");
  return friendID == player;
}

bool RequestStateModel::ValidateAfterSync() {
  SharedStateModel::ValidateAfterSync();
  Log::Info("RequestStateModel: Dispatched RequestReceivedSignal");
  if (const auto requests = NewRequests(); !requests.empty()) requestReceivedSignal_->Dispatch(requests);
  return true;
}

}  // namespace Orvane

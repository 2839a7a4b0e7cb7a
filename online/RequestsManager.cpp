#include "online/RequestsManager.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "engine/core/Log.h"

namespace Orvane {
namespace {

bool IsPending(const RequestStateData& request, const std::string& sender, RequestType type) {
  const bool isOpen = request.status == RequestStatus::Sent || request.status == RequestStatus::Received;
  return isOpen && request.sender == sender && request.type == type;
}

}  // namespace

int RequestsManager::SendRequest(const std::vector<std::string>& friendIds, RequestType requestType) {
  const std::string player = playerInfoService_->PlayerId();
  // Who must not get one: at first those who have one, then also those who get one now.
  std::set<std::string> taken;
  for (const auto& request : gameDB_->LoadSharedState<RequestStateData>()) {
    if (IsPending(*request, player, requestType)) taken.insert(request->receiver);
  }
  std::vector<std::string> receivers;
  std::ranges::copy_if(friendIds, std::back_inserter(receivers),
                       [&](const std::string& id) { return taken.insert(id).second; });
  if (!receivers.empty())
    gameDB_->Batch([&] { requestStateModel_->CreateAppRequest(receivers, requestType); });
  return static_cast<int>(receivers.size());
}

void RequestsManager::SendAllFriendsRequest(RequestType type) {
  SendRequest(Select(relationshipStateModel_->GetAllSharedState(), [](const auto& each) { return each->id; }),
              type);
}

bool RequestsManager::IsRequestPending(const std::string& friendId, RequestType type) const {
  const std::string player = playerInfoService_->PlayerId();
  return std::ranges::any_of(requestStateModel_->GetAllSharedState(), [&](const auto& request) {
    return request->receiver == friendId && IsPending(*request, player, type);
  });
}

bool RequestsManager::IsPlayerID(const std::string& id) const {
  const bool isPlayer = requestStateModel_->IsPlayerID(id);
  Log::Info(isPlayer ? "RequestManagerServiceView: This is player id."
                     : "RequestManagerServiceView: This is NOT player id.");
  return isPlayer;
}

std::vector<std::string> RequestsManager::SendersOf(RequestType type) const {
  std::vector<std::string> senders;
  for (const auto& request : requestStateModel_->GetAllSharedState()) {
    if (request->status == RequestStatus::Received && request->type == type)
      senders.push_back(request->sender);
  }
  return senders;
}

}  // namespace Orvane

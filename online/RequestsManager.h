#pragma once

#include <string>
#include <vector>

#include "data/RequestStateModel.h"
#include "engine/injection/Inject.h"

namespace Orvane {

// Sends requests to friends, and none twice: while one of a kind waits for a friend's answer, that friend
// gets no other. The sync carries them to the game server; the social network tells the friends.
class RequestsManager : public Injectable {
 public:
  // To how many of these players a request was sent.
  int SendRequest(const std::vector<std::string>& friendIds, RequestType requestType);
  void SendAllFriendsRequest(RequestType type);
  // Whether the friend still has one of this kind from the player.
  bool IsRequestPending(const std::string& friendId, RequestType type) const;

  void UpdateRequestStatus(const std::string& id, RequestStatus newStatus) {
    requestStateModel_->UpdateAppRequestStatus(id, newStatus);
  }
  // True for a request that is missing.
  bool CheckStatus(const std::string& id, RequestStatus status) const {
    return requestStateModel_->CheckRequestStatus(id, status);
  }
  bool IsPlayerID(const std::string& id) const;

  // Who asks the player for help, and who has sent a gift.
  std::vector<std::string> RequestsReceivedMessages() const { return SendersOf(RequestType::askFor); }
  std::vector<std::string> RequestClaimMessages() const { return SendersOf(RequestType::gift); }

 private:
  std::vector<std::string> SendersOf(RequestType type) const;

  Inject<RequestStateModel> requestStateModel_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<PlayerInfoService> playerInfoService_{this};
  Inject<RelationshipStateModel> relationshipStateModel_{this};
};

}  // namespace Orvane

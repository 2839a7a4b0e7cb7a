#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "kernel/Module.h"
#include "network/ConnectionHandler.h"

namespace Orvane {

class IGeneralDialogService;

// Asks the game server whether it knows this version of the game, before the start goes on. When it does not,
// or cannot be reached, the player chooses between another try and playing without it. For games that are
// nothing without their server: the start waits for the player's answer. Without a server it asks nobody.
class GameConnector : public Module {
 public:
  enum class HandshakeLoopState { TryHandshake, DisconnectedOnHold, CanContinue };
  BOOST_DESCRIBE_NESTED_ENUM(HandshakeLoopState, TryHandshake, DisconnectedOnHold, CanContinue)

  std::string keyError = "error";  // where a reply holds what is wrong

  void Members(MemberList& list) override;

 protected:
  Routine ModuleInitializer() override;

 private:
  using RequestResult = ConnectionHandler::RequestResult;

  void HandleHandshakeResponse(RequestResult result, std::string response);
  void HandleErrorResponse(RequestResult result, const std::string& response);
  void ShowDialog(const std::string& title, const std::string& message);
  void TryAgain() { handshakeState_ = HandshakeLoopState::TryHandshake; }
  void Continue() { handshakeState_ = HandshakeLoopState::CanContinue; }

  Ref<IGeneralDialogService> dialogService_;
  HandshakeLoopState handshakeState_ = HandshakeLoopState::TryHandshake;
};

}  // namespace Orvane

#include "startup/GameConnector.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/ServiceResolver.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {
namespace {

constexpr int kUpdateRequired = 17;
constexpr char kMaintenance[] = "Server under maintenance";
constexpr char kMaintenanceMessage[] = "Server is under maintenance. Please try again in 1 hour.";

}  // namespace

void GameConnector::Members(MemberList& list) {
  Module::Members(list);
  list("keyError", keyError);
}

Routine GameConnector::ModuleInitializer() {
  Log::Info("Handshake Start ------------");
  dialogService_ = serviceResolver_->Get<IGeneralDialogService>();
  const auto server = std::make_shared<ConnectionHandler>();
  server->Init();
  handshakeState_ = server->HasServer() ? HandshakeLoopState::TryHandshake : HandshakeLoopState::CanContinue;
  while (handshakeState_ != HandshakeLoopState::CanContinue) {
    if (handshakeState_ == HandshakeLoopState::TryHandshake) {
      co_await server->SendRequest(ConnectionHandler::RequestType::GetVersion,
                                   {this, &GameConnector::HandleHandshakeResponse});
    } else {
      co_await RealSeconds(1);
    }
  }
  Log::Info("Handshake end ------------");
}

void GameConnector::HandleHandshakeResponse(RequestResult result, std::string response) {
  Log::Info(Format("HandleHandshakeResponse (result={0})\nresponse={1}", EnumName(result), ForLog(response)));
  if (result != RequestResult::Ok) return HandleErrorResponse(result, response);
  Log::Info("HandleGetVersionResponse - no update required");
  Continue();
}

void GameConnector::HandleErrorResponse(RequestResult result, const std::string& response) {
  Log::Info(Format("GameConnector.HandleErrorResponse (result={0})\nresponse: {1}", EnumName(result),
                   ForLog(response)));
  switch (result) {
    case RequestResult::NoInternet:
      return ShowDialog("Connection Error",
                        "Unable to connect with server. Check you internet connection and try again");
    case RequestResult::CantReachServer:
      return ShowDialog(kMaintenance, kMaintenanceMessage);
    case RequestResult::OkWithErrorInside:
      break;
    default:
      return ShowDialog("", "");
  }
  const auto error = ServerErrorData::Read(response, keyError);
  if (error) Log::Info("Handling server error message: " + ForLog(error->ToString()));
  if (!error || error->code != kUpdateRequired) return ShowDialog(kMaintenance, kMaintenanceMessage);
  ShowDialog(error->title, Format("You must update your game - update initiated (url={0}).", error->message));
}

void GameConnector::ShowDialog(const std::string& title, const std::string& message) {
  handshakeState_ = HandshakeLoopState::DisconnectedOnHold;
  const auto data = std::make_shared<GeneralDialogData>();
  data->title = title;
  data->message = message;
  data->hasCloseButton = false;
  data->buttons = {std::make_shared<DialogButtonData>("Retry", Callback<>(this, &GameConnector::TryAgain)),
                   std::make_shared<DialogButtonData>("Continue without handshake",
                                                      Callback<>(this, &GameConnector::Continue))};
  // Nobody could answer a dialog that is not there.
  if (!dialogService_ || !dialogService_->Show(data, true, false, false)) Continue();
}

}  // namespace Orvane

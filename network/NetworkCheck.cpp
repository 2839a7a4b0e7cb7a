#include "network/NetworkCheck.h"

#include <memory>

#include "data/GeneralParameterConfigModel.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Application.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/LifeSignals.h"
#include "network/ConnectionHandler.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {
namespace {

constexpr char kNetworkTag[] = "NetworkCheck";
constexpr float kCheckDelayTime = 5;
constexpr int kGreatestNumber = 99'999'999;
constexpr std::size_t kLargestSign = 1 << 20;  // the first byte says all

// From the general parameters; empty when they name none.
std::string ownUrl;

}  // namespace

// Whoever reaches the game's server has a connection. No other machine need know that somebody plays.
std::string NetworkCheck::NetworkCheckUrl() {
  if (!ownUrl.empty()) return ownUrl;
  const std::string server = ConnectionHandler::ServerUrl();
  return server.empty() ? "" : server + "?bundleId=" + Application::Id();
}

void NetworkCheck::Init() {
  ownUrl = generalParameterConfigModel_->GetString("NetworkCheckUrl", "");
  if (!ownUrl.empty() && Application::IsDevelopment())
    Log::Info(kNetworkTag, "Overriding default network check url with url: " + ownUrl);
  if (!NetworkCheckUrl().empty()) routineRunner_->StartRoutine(Poll(this));
}

// A number that is new each time keeps caches from answering in place of the server.
Routine NetworkCheck::Poll(Ref<NetworkCheck> self) {
  for (;;) {
    const int number = Random::Int(1, kGreatestNumber + 1);
    WebRequest request = WebRequest::Get(NetworkCheckUrl() + "?p=" + std::to_string(number));
    request.SetLimit(kLargestSign);
    co_await request;
    if (!self) co_return;
    const bool isConnected = request.Received() > 0;
    if (isConnected != self->isConnected_) {
      // The new answer holds already when others hear of it.
      self->isConnected_ = isConnected;
      self->networkConnectionChangedSignal_->Dispatch(isConnected);
    }
    co_await RealSeconds(kCheckDelayTime);
  }
}

bool NetworkCheck::HasInternetConnection() {
  return isConnected_ && !fakeNoNetworkConnection_;
}

void NetworkCheck::CheckInternetConnectionAsync(Callback<bool> callback) {
  routineRunner_->StartRoutine(CheckOnce(std::move(callback)));
}

Routine NetworkCheck::CheckOnce(Callback<bool> callback) {
  WebRequest request = WebRequest::Get(NetworkCheckUrl());
  request.SetLimit(kLargestSign);
  co_await request;
  callback(request.Error().empty() || request.Received() > kLargestSign);
}

void NetworkCheck::SetFakeNoConnection(bool fakeNoConnection) {
  Log::Info(kNetworkTag, fakeNoConnection ? "SetFakeNoConnection : True" : "SetFakeNoConnection : False");
  if (Application::IsDevelopment()) {
    fakeNoNetworkConnection_ = fakeNoConnection;
  } else {
    Log::Error(kNetworkTag, "Faking no connection is only allowed in development builds");
  }
}

void NetworkCheck::ShowNoConnectionPopup(const std::string& title, const std::string& message) {
  const auto data = std::make_shared<GeneralDialogData>();
  data->hasCloseButton = false;
  data->title = title;
  data->message = message;
  data->buttons.push_back(std::make_shared<BasicDialogButtonData>("OK"));
  genericDialog_->Show(data, true, false, false);
}

void NetworkCheck::ShowNoSocialServicePopup() {
  if (Application::Platform() == RuntimePlatform::Android) {
    ShowNoConnectionPopup("Not Connected to Google Play", "Login to Google Play through device settings");
  } else {
    ShowNoConnectionPopup("Not connected to Game Center", "Login to Game Center through device settings");
  }
}

}  // namespace Orvane

#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Whether the internet can be reached, and what the player is told when it cannot.
class NetworkCheck : public Injectable {
 public:
  // The last answer that is known, at once.
  virtual bool HasInternetConnection() = 0;
  virtual void CheckInternetConnectionAsync(Callback<bool> callback) = 0;
  virtual void ShowNoConnectionPopup(const std::string& title, const std::string& message) = 0;
  virtual void ShowNoSocialServicePopup() = 0;
  void ShowNoConnectionPopup() { ShowNoConnectionPopup("", "No internet Connection"); }
};

// For a game that stays on its device.
class NullNetworkCheck : public NetworkCheck {
 public:
  bool HasInternetConnection() override { return false; }
  void CheckInternetConnectionAsync(Callback<bool> callback) override { callback(false); }
  void ShowNoConnectionPopup(const std::string& /*title*/, const std::string& /*message*/) override {}
  void ShowNoSocialServicePopup() override {}
};

}  // namespace Orvane

#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace Orvane {

class GeneralParameterConfigModel;
class IGeneralDialogService;
class IRoutineRunner;
struct NetworkConnectionChangedSignal;

// Whether the internet can be reached, and what the player is told when it cannot. One small request every
// five seconds; a game without a server makes none, and stays offline.
class NetworkCheck : public Injectable {
 public:
  // The address that is asked: the general parameter "NetworkCheckUrl", or else the game server's. Empty when
  // there is none.
  static std::string NetworkCheckUrl();

  void OnInjected() override { Init(); }
  void Init();

  // The last answer, at once. False until the first one has come.
  virtual bool HasInternetConnection();
  // Asks now, and changes nothing else.
  void CheckInternetConnectionAsync(Callback<bool> callback);

  // For developers: there seems to be no connection. Refused in a build that ships.
  void SetFakeNoConnection(bool fakeNoConnection);
  bool IsFakingNoConnection() const { return fakeNoNetworkConnection_; }

  void ShowNoConnectionPopup() { ShowNoConnectionPopup("", "No internet Connection"); }
  virtual void ShowNoConnectionPopup(const std::string& title, const std::string& message);
  void ShowNoSocialServicePopup();

 private:
  static Routine Poll(Ref<NetworkCheck> self);
  static Routine CheckOnce(Callback<bool> callback);

  Inject<IGeneralDialogService> genericDialog_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<NetworkConnectionChangedSignal> networkConnectionChangedSignal_{this};

  bool isConnected_ = false;
  bool fakeNoNetworkConnection_ = false;
};

}  // namespace Orvane

#pragma once

#include "engine/injection/Inject.h"
#include "kernel/SocialSignals.h"
#include "publishing/ISocialService.h"

namespace Orvane {

// Tells once whether the player has signed in to the phone's game service.
class SocialServiceEvents : public Injectable {
 public:
  void OnInjected() override { Init(); }
  void OnAuthenticate(bool res);

 private:
  void Init();

  Inject<SocialServiceAuthenticateSignal> authenticateSignal_{this};
  Inject<ISocialService> socialService_{this};
};

}  // namespace Orvane

#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "engine/injection/Promise.h"
#include "network/ConnectionHandler.h"

namespace Orvane {

class IRoutineRunner;

// In which country the player is, as the game server sees it. Once it is known it is not asked for again.
class RegionalService : public Injectable {
 public:
  // Two capital letters. Fails with what the server said.
  Promise<std::string> GetCountryCode();
  Promise<std::string> RefreshCountryCode();
  // In English; "limitedLength" cuts long ones. Fails for a code that no country has.
  Promise<std::string> GetCountryName(bool limitedLength);

 private:
  void OnAnswer(const Promise<std::string>& code, ConnectionHandler::RequestResult result,
                const std::string& text);

  Inject<ConnectionHandler> connectionHandler_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<Logger> logger_{this};

  std::string countryCode_;
};

}  // namespace Orvane

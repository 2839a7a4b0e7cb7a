#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"
#include "publishing/ITovoAnalyticsProvider.h"

namespace Orvane {

// Talks to the game server: each request gets one answer, however often it has to be sent.
class ConnectionHandler : public Injectable {
 public:
  enum class RequestType : std::int32_t { GetCountry = 16 };
  enum class RequestResult : std::int32_t { NoInternet = 0, Ok = 200 };
  using Answer = Callback<RequestResult, std::string>;

  virtual Routine SendRequest(RequestType type, Answer callback) = 0;
  // Nobody hears whether it has arrived. Only custom reports name their end point.
  virtual Routine SendAnalyticsReport(TovoAnalyticsEventType eventType, std::string data,
                                      std::string customEndPoint) = 0;
};

// For a game without a server: nothing leaves the device.
class NullConnectionHandler : public ConnectionHandler {
 public:
  Routine SendRequest(RequestType /*type*/, Answer callback) override {
    callback(RequestResult::NoInternet, "");
    co_return;
  }
  Routine SendAnalyticsReport(TovoAnalyticsEventType /*eventType*/, std::string /*data*/,
                              std::string /*customEndPoint*/) override {
    co_return;
  }
};

}  // namespace Orvane

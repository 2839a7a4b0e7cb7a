// The base of tests that play against a game server: the application with both contexts, and a server of its
// own that can be made to misbehave. No frame passes before an answer, unless the server is told to be late.
#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/Preferences.h"
#include "engine/scene/FrameLoop.h"
#include "foundation/QvPlayerPrefs.h"
#include "network/ConnectionHandler.h"
#include "tests/startup/ContextsTest.h"
#include "tests/support/GameServer.h"

namespace Orvane {

class OnlineTest : public ContextsTest {
 protected:
  // Further members of the configuration, such as R"(,"syncLoopLength":3)". The address lacks its last
  // stroke, as when somebody types it.
  void Configure(const std::string& syncType, const std::string& more = "") {
    WriteResource("Framework/Config/connection.json", R"({"server":")" + server.web.Address("") +
                                                          R"(","syncType":")" + syncType + "\"" + more + "}");
  }
  using ContextsTest::Configure;

  // The program ends without a word, and is started again.
  void Kill() {
    FrameLoop::Shutdown();
    Resources::Reset();
    Preferences::Reload();
  }

  // Requests to the game server whose address begins so, without those that only look for a connection.
  int Asked(const std::string& start) const {
    int count = 0;
    for (const WebServer::Request& request : server.web.Requests())
      count += request.target.starts_with(start);
    return count;
  }

  GameServer server;
};

}  // namespace Orvane

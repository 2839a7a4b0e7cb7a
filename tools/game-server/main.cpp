// A game server on this machine, to play against: game-server [PORT]. It prints what the game sends, and
// keeps all in memory. A fault's name, typed while it runs, makes it misbehave until the next one: late,
// refuse, garble, loserequest, loseanswer, cutanswer, silence, none.
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <chrono>
#include <iostream>
#include <string>
#include <thread>

#include "engine/core/Enum.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "tests/support/GameServer.h"

namespace {

using engine::GameServer;

constexpr int kUsualPort = 8080;
constexpr std::size_t kLongestBody = 300;

// Returns when the program ends.
void Print(const GameServer& server) {
  for (std::size_t printed = 0;; std::this_thread::sleep_for(std::chrono::milliseconds(200))) {
    const auto requests = server.web.Requests();
    for (; printed < requests.size(); ++printed) {
      const auto& request = requests[printed];
      fmt::print("{} {} {}\n", request.method, request.target, engine::CutUtf16(request.body, kLongestBody));
    }
    std::fflush(stdout);
  }
}

void Obey(GameServer& server, const std::string& line) {
  for (const std::string& name : engine::EnumNames<GameServer::Fault>()) {
    if (!engine::EqualsIgnoreCase(name, engine::Trim(line))) continue;
    server.SetFault(*engine::ParseEnum<GameServer::Fault>(name));
    fmt::print("From now on: {}\n", name);
    return;
  }
  fmt::print("I know these: {}\n", fmt::join(engine::EnumNames<GameServer::Fault>(), " "));
}

}  // namespace

int main(int argc, char** argv) {
  const auto port = argc > 1 ? engine::ParseInt32(argv[1]) : kUsualPort;
  if (!port) return fmt::print(stderr, "game-server [PORT]\n"), 2;
  try {
    GameServer server(*port);
    server.lateness = std::chrono::seconds(7);  // longer than the game waits at its start
    fmt::print("The game server is at {}\n", server.Address());
    std::thread([&server] { Print(server); }).detach();
    for (std::string line; std::getline(std::cin, line);) Obey(server, line);
    // Without a keyboard it runs until it is stopped.
    for (;;) std::this_thread::sleep_for(std::chrono::hours(1));
  } catch (const std::exception& error) {
    fmt::print(stderr, "The server cannot start: {}\n", error.what());
    return 1;
  }
}

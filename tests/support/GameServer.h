// A game server for tests and for development, on this machine only. It keeps players with their records,
// config tables, teams, events and leaderboards in memory, and speaks the whole protocol of the game's
// client.
//
// It can be made to misbehave. All functions may be called at any time.
#pragma once

#include <boost/describe/enum.hpp>
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "tests/support/WebServer.h"

namespace engine {

class GameServer {
 public:
  enum class Fault {
    None,
    Late,         // answers after "lateness"
    Refuse,       // 500, without doing anything
    Garble,       // 200 with something that is no answer
    LoseRequest,  // hangs up without doing anything
    LoseAnswer,   // does what it was asked, then hangs up
    CutAnswer,    // does what it was asked, and hangs up in the middle of the answer
    Silence       // never answers
  };
  BOOST_DESCRIBE_NESTED_ENUM(Fault, None, Late, Refuse, Garble, LoseRequest, LoseAnswer, CutAnswer, Silence)

  explicit GameServer(int port = 0);
  ~GameServer() { web.Stop(); }

  // What the game's configuration names as "server".
  std::string Address() const { return web.Address(); }

  // Asked for every request, on threads of the server.
  void SetFaults(std::function<Fault(const WebServer::Request&)> choose);
  void SetFault(Fault fault) {
    SetFaults([fault](const auto&) { return fault; });
  }
  std::chrono::milliseconds lateness{100};

  // The JSON of a player's records by their ids.
  std::map<std::string, std::string> States(std::int64_t playerId) const;
  void SetState(std::int64_t playerId, const std::string& id, const std::string& json);
  std::vector<std::int64_t> Players() const;
  void AddTeam(const std::string& id, const std::string& name, const std::string& countryId);
  int TeamScore(const std::string& id) const;

  WebServer web;  // requests that have come, and answers of the test's own

 private:
  struct Row {
    std::string json;
    std::string change;  // when it came: a time that no other change has
  };
  using Rows = std::map<std::string, Row>;
  struct Player {
    std::set<std::string> tokens;
    std::string created, name, image, team;
    Rows states;
    std::map<std::string, Rows> tables;
    int maxProgress = 0;
    int score = 0;  // for the team
  };
  struct Team {
    std::string name, countryId;
    int score = 0;
  };
  struct Call;

  WebAnswer Handle(const WebServer::Request& request);
  WebAnswer Answer(const Call& call);
  WebAnswer AnswerPlayer(const Call& call);
  WebAnswer AnswerEvent(const Call& call);
  WebAnswer AnswerTeam(const Call& call);
  std::int64_t AddPlayer();
  WebAnswer Login(const Call& call);
  WebAnswer GetData(const Call& call, Player& player);
  WebAnswer SyncData(const Call& call, Player& player);
  WebAnswer Connect(const Call& call, std::int64_t playerId);
  std::string TeamJson(const std::string& id, bool isListed) const;
  std::string MemberJson(std::int64_t playerId) const;
  std::string NextChange();

  mutable std::mutex mutex_;  // of all that follows
  std::function<Fault(const WebServer::Request&)> faults_;
  std::map<std::int64_t, Player> players_;
  std::map<std::string, std::int64_t> accounts_;  // "Facebook/id": whose it is
  std::map<std::string, Rows> configs_;
  std::map<std::string, Team> teams_;
  std::int64_t lastPlayer_ = 0, lastChange_ = 0, lastToken_ = 0;
};

}  // namespace engine

#pragma once

#include <string>

#include "data/TeamStateModel.h"
#include "network/ConnectionHandler.h"

namespace Orvane {

// The part of the game server that keeps teams. What is promised of the other requests holds for these too.
class TeamSyncConnectionHandler : public ConnectionHandler {
 public:
  enum class TeamRequestType {
    AddTeam = 1,
    JoinTeam = 2,
    GetTeamsByName = 3,
    GetTeamLeaderboard = 4,
    GetPlayersLeaderboard = 5,
    GetTop = 6,
    GetTeam = 7,
    UpdateScore = 8
  };
  BOOST_DESCRIBE_NESTED_ENUM(TeamRequestType, AddTeam, JoinTeam, GetTeamsByName, GetTeamLeaderboard,
                             GetPlayersLeaderboard, GetTop, GetTeam, UpdateScore)

  // What a request is about. Each kind takes what it needs.
  struct Subject {
    int score = 0;          // to be added
    TeamData team = {};     // its id, its country
    std::string name = {};  // how the teams that are looked for begin
    bool flag = false;      // whether changes of rank are wanted
  };

  using ConnectionHandler::SendRequest;
  Routine SendRequest(TeamRequestType type, Answer callback, Subject subject);

 private:
  ServerRequest Build(TeamRequestType type, const Subject& subject) const;
  ServerRequest BuildAddTeamRequest(const TeamData& team) const;
  ServerRequest BuildJoinTeamRequest(const TeamData& team) const;
  ServerRequest BuildUpdateScoreRequest(int score) const;
  // For those that bring a player into a team.
  std::string AboutPlayer() const;

  Inject<TeamStateModel> teamStateModel_{this};
  Inject<SocialStateModel> socialStateModel_{this};
};

}  // namespace Orvane

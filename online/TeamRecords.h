// What the game server tells about teams, beside the teams themselves.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Record.h"
#include "foundation/Foundation.h"

namespace Orvane {

// The ids of the best players and teams of a country.
struct TopData {
  std::vector<std::string> topPlayers;
  std::vector<std::string> topTeams;

  void Members(MemberList& list) {
    list("topPlayers", topPlayers);
    list("topTeams", topTeams);
  }
};

// How the places in the leaderboards have changed.
struct RankChange {
  RankChange() = default;
  RankChange(int playerRank, int previousPlayerRank, int teamRank, int previousTeamRank)
      : teamRank(teamRank),
        previousTeamRank(previousTeamRank),
        playerRank(playerRank),
        previousPlayerRank(previousPlayerRank) {}

  int teamRank = 0, previousTeamRank = 0;
  int playerRank = 0, previousPlayerRank = 0;

  bool IsTeamRankChanged() const { return teamRank != previousTeamRank; }
  bool IsPlayerRankChanged() const { return playerRank != previousPlayerRank; }

  void Members(MemberList& list) {
    list("teamRank", teamRank);
    list("previousTeamRank", previousTeamRank);
    list("playerRank", playerRank);
    list("previousPlayerRank", previousPlayerRank);
  }
  std::string ToString() const { return ToJson(*this); }
};

}  // namespace Orvane

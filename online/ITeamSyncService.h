#pragma once

#include <memory>
#include <string>

#include "data/StoredData.h"
#include "engine/core/DateTime.h"
#include "engine/injection/Promise.h"

namespace Orvane {

class TeamData;
class TeamStateData;
struct RankChange;
struct TopData;

// Teams live on the game server. Without one, and whenever it refuses, promises fail with a reason.
class ITeamSyncService {
 public:
  virtual ~ITeamSyncService() = default;

  virtual Promise<ListOf<TeamData>> GetTeamsByName(const std::string& namePrefix) = 0;
  // The best teams, if wanted with the places that they have won.
  virtual Promise<ListOf<TeamData>> GetTopTeams(bool calcRankChanges) = 0;
  // The members of the player's team, the best first.
  virtual Promise<ListOf<TeamStateData>> GetTeamTopPlayers() = 0;
  // For a later version of the server: never settles.
  virtual Promise<std::shared_ptr<RankChange>> CheckRankChanges() = 0;
  virtual Promise<std::shared_ptr<TopData>> RefreshTopIds() = 0;

  // The player's team is then this one.
  virtual Promise<std::shared_ptr<TeamStateData>> JoinTeam(const std::string& teamId) = 0;
  // Fails with the last known score of a team, as a text.
  virtual Promise<std::shared_ptr<TeamData>> GetTeamData(const std::string& teamId) = 0;
  // With the team's new score.
  virtual Promise<int> UpdateTeamScore(int scoreToAdd) = 0;
  // Team scores begin anew once a day.
  virtual TimeSpan TimeUntilNextTeamScoreReset() = 0;
};

}  // namespace Orvane

#include "data/ScoreData.h"

#include "engine/core/Format.h"

namespace Orvane {

void ScoreData::Members(MemberList& list) {
  list("playerId", playerId);
  list("score", score);
}

std::string ScoreData::ToString() const {
  return Format("[ScoreData: playerId={0}, score={1}]", playerId, score);
}

void LeaderboardPlayerData::Members(MemberList& list) {
  list("playerId", playerId);
  list("score", score);
  list("rank", rank);
  list("playerName", playerName);
}

std::string LeaderboardPlayerData::ToString() const {
  return Format("[LeaderboardPlayerData: playerId={0}, score={1}, rank={2}, playerName={3}]", playerId, score,
                rank, playerName);
}

}  // namespace Orvane

// Scores of other players, as the game server sends them.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "data/StoredData.h"

namespace Orvane {

struct ScoreData {
  ScoreData() = default;
  ScoreData(const std::string& playerId, int score) : playerId(playerId), score(score) {}

  std::string playerId;
  int score = 0;

  void Members(MemberList& list);
  std::string ToString() const;
};

// One line of an event's leaderboard.
struct LeaderboardPlayerData {
  std::int64_t playerId = 0;
  int score = 0;
  int rank = 0;
  std::string playerName;

  void Members(MemberList& list);
  std::string ToString() const;
};

}  // namespace Orvane

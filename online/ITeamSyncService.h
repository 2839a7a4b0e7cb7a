#pragma once

#include "engine/core/Object.h"
#include "engine/injection/Promise.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Teams live on the game server.
class ITeamSyncService {
 public:
  virtual ~ITeamSyncService() = default;
  // With the team's new score.
  virtual Promise<int> UpdateTeamScore(int scoreToAdd) = 0;
};

// For a game without a server.
class NullTeamSyncService : public Object, public ITeamSyncService {
 public:
  Promise<int> UpdateTeamScore(int /*scoreToAdd*/) override {
    Promise<int> answer;
    answer.Reject("there is no game server");
    return answer;
  }
};

}  // namespace Orvane

#pragma once

#include "game/common/PoseAnimationData.h"

namespace Game {

// How friends in the team club move: another pose whenever one is asked for.
class TeamClubAnimationData final : public PoseAnimationData {
 public:
  explicit TeamClubAnimationData(bool isGirl);
  static const KvAnimation& Standby(bool isGirl);
  KvAnimation GetNextAnimData() override { return PoseData()[static_cast<std::size_t>(getRandomIndex())]; }
};

}  // namespace Game

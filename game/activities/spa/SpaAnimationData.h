#pragma once

#include "game/common/PoseAnimationData.h"

namespace Game {

// A face in the spa looks around, and then takes two breaths.
class SpaAnimationData final : public PoseAnimationData {
 public:
  explicit SpaAnimationData(bool isGirl);
};

}  // namespace Game

// How characters pose for a photo, alone and in two.
#pragma once

#include "game/common/PoseAnimationData.h"

namespace Game {

class GamePhotoGirlAnimationData final : public PoseAnimationData {
 public:
  explicit GamePhotoGirlAnimationData(bool isGirl);
};

class GamePhotoTwoCharacterAnimationData final : public PoseAnimationData {
 public:
  explicit GamePhotoTwoCharacterAnimationData(bool isGirl);
};

}  // namespace Game

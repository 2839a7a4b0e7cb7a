#include "game/activities/spa/SpaAnimationData.h"

#include "characters/AnimationConfig.h"

namespace Game {

using A = AnimationConfig;

SpaAnimationData::SpaAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::FACE_STANDBY : A::FACE_STANDBY_B, {isGirl ? A::FACE_SEE : A::FACE_SEE_B},
                        2) {
  BeginWithPose();
}

}  // namespace Game

#include "game/activities/photo/PhotoAnimationData.h"

#include "characters/AnimationConfig.h"

namespace Game {

using A = AnimationConfig;
using Poses = std::vector<KvAnimation>;

GamePhotoGirlAnimationData::GamePhotoGirlAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B,
                        isGirl ? Poses{A::MATCH_STANDBY, A::MATCH_POSE01, A::MATCH_POSE02, A::PHOTO_DANCE}
                               : Poses{A::MATCH_WIN_STANDBY_B, A::PHOTO_01_B, A::PHOTO_02_B, A::PHOTO_03_B,
                                       A::PHOTO_04_B, A::PHOTO_DANCE_B},
                        2) {}

GamePhotoTwoCharacterAnimationData::GamePhotoTwoCharacterAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B,
                        isGirl ? Poses{A::MATCH_PROVOCATION, A::MATCH_PROVOCATION02, A::MATCH_PROVOCATION03}
                               : Poses{A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION01_B,
                                       A::MATCH_PROVOCATION02_B, A::MATCH_PROVOCATION03_B},
                        1) {}

}  // namespace Game

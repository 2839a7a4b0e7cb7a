#include "game/activities/team-club/TeamClubAnimationData.h"

#include "characters/AnimationConfig.h"

namespace Game {

using A = AnimationConfig;
using Poses = std::vector<KvAnimation>;

TeamClubAnimationData::TeamClubAnimationData(bool isGirl)
    : PoseAnimationData(Standby(isGirl),
                        isGirl ? Poses{A::COM_POSE01, A::COM_POSE02, A::COM_POSE03, A::DU_HEAD, A::DU_JACKET,
                                       A::DU_NOT_SATISFIED, A::DU_PANTS, A::DU_SATISFIED}
                               : Poses{A::DU_BOTTOM_B, A::DU_NO_B, A::DU_OK_B, A::DU_SHOSE_B, A::DU_TOP_B},
                        0) {}

const KvAnimation& TeamClubAnimationData::Standby(bool isGirl) {
  return isGirl ? A::COM_STANDBY : A::DU_STANDBY_B;
}

}  // namespace Game

#include "game/contest/ContestAudienceAnimData.h"

#include "characters/AnimationConfig.h"
#include "game/activities/dressup/MivoDressupData.h"
#include "studio/values/MivoData.h"

namespace Game {

using A = AnimationConfig;
using Poses = std::vector<KvAnimation>;

ContestAudienceAnimData::ContestAudienceAnimData(KvAnimation basic, Poses poses)
    : basic_(std::move(basic)), poses_(std::move(poses)) {}

ContestAudienceAnimData::ContestAudienceAnimData(RoleGender gender)
    : ContestAudienceAnimData(gender == RoleGender::Female ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B,
                              gender == RoleGender::Female
                                  ? Poses{A::MATCH_PROVOCATION, A::MATCH_PROVOCATION01}
                                  : Poses{A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION04_B}) {}

KvAnimation ContestAudienceAnimData::GetNextAnimData() {
  if (randomCount_ > 0) {
    --randomCount_;
    return basic_;
  }
  randomCount_ = 2;
  return MivoData::GetRandomItem(poses_);
}

ContestJudgmentAnimData::ContestJudgmentAnimData()
    : ContestAudienceAnimData(A::MATCH_WIN_STANDBY_B, {A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION01_B}) {}

ContestPoseAnimData::ContestPoseAnimData(const MivoDressupData& clips)
    : PoseAnimationData(clips.CA_Dressup_Standby,
                        {clips.CA_Dressup_Pose1, clips.CA_Dressup_Pose2, clips.CA_Dressup_Pose3}, 1) {}

}  // namespace Game

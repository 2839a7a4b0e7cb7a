#include "game/common/PoseAnimationData.h"

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "engine/core/Random.h"

namespace Game {

using A = AnimationConfig;
using Poses = std::vector<KvAnimation>;

void PassTime(MivoRoleEntity& role, std::shared_ptr<ISceneAnimationData> moves, const KvAnimation& first) {
  const auto& animation = role.Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAnimationData(std::move(moves));
  animation->SetAutoSwithEnable(true);
  animation->Play(first);
}

PoseAnimationData::PoseAnimationData(KvAnimation standby, Poses poses, int idlesBetweenPoses)
    : standbyData_(std::move(standby)),
      poseData_(std::move(poses)),
      idlesBetween_(idlesBetweenPoses),
      playsNum_(idlesBetweenPoses) {}

KvAnimation PoseAnimationData::GetNextAnimData() {
  if (back_ || idlesBetween_ == 0) return standbyData_;
  if (playsNum_ > 0) {
    --playsNum_;
    return standbyData_;
  }
  playsNum_ = idlesBetween_;
  return poseData_[static_cast<std::size_t>(getRandomIndex())];
}

int PoseAnimationData::getRandomIndex() {
  const int count = static_cast<int>(poseData_.size());
  if (count < 2) return 0;
  int index = oldIndex_;
  while (index == oldIndex_) index = Random::Int(0, count);
  return oldIndex_ = index;
}

GameDressupAnimationData::GameDressupAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::COM_STANDBY : A::DU_STANDBY_B,
                        isGirl ? Poses{A::DU_HEAD, A::DU_JACKET, A::DU_PANTS}
                               : Poses{A::DU_BOTTOM_B, A::DU_NO_B, A::DU_OK_B, A::DU_SHOSE_B, A::DU_TOP_B},
                        0) {}

}  // namespace Game

#include "game/activities/spa/SpaAnimationData.h"

#include "characters/AnimationConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

namespace Game {
namespace {

constexpr int kBreaths = 2;

KvAnimation Any(const std::vector<KvAnimation>& clips) {
  return clips[static_cast<std::size_t>(Random::Int(0, static_cast<int>(clips.size())))];
}

}  // namespace

SpaAnimationData::SpaAnimationData(bool isGirl)
    : m_basicData{isGirl ? AnimationConfig::FACE_STANDBY : AnimationConfig::FACE_STANDBY_B},
      m_poseData{isGirl ? AnimationConfig::FACE_SEE : AnimationConfig::FACE_SEE_B} {
  Log::Error(std::string("SpaAnimationData : ") + (isGirl ? "True" : "False"));
}

KvAnimation SpaAnimationData::GetNextAnimData() {
  const bool looks = randomCount_ <= 0;
  randomCount_ = looks ? kBreaths : randomCount_ - 1;
  const KvAnimation next = Any(looks ? m_poseData : m_basicData);
  Log::Info("SpaAnimationData GetNextAnimData : " + next->AnimName);
  return next;
}

}  // namespace Game

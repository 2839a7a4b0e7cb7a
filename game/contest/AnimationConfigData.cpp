#include "game/contest/AnimationConfigData.h"

#include "game/progress/ConfigList.h"

namespace Game {

AnimationConfigData::AnimationConfigData()
    : animationConfig_(LoadConfigList<KvAnimationData>("Config/animConfig")) {}

KvAnimation AnimationConfigData::GetKvAnimationData(const std::string& key) const {
  return FirstWhere(animationConfig_, [&](const KvAnimationData& clip) { return clip.Key == key; });
}

}  // namespace Game

#include "game/contest/AnimationConfigData.h"

#include "game/progress/ConfigList.h"
#include "studio/values/MivoData.h"

namespace Game {

AnimationConfigData::AnimationConfigData()
    : animationConfig_(LoadConfigList<KvAnimationData>("Config/animConfig")) {}

KvAnimation AnimationConfigData::GetKvAnimationData(const std::string& key) const {
  return FirstWhere(animationConfig_, [&](const KvAnimationData& clip) { return clip.Key == key; });
}

KvAnimation AnimationConfigData::GetRandomKvAnimationData() const {
  return animationConfig_.empty() ? nullptr : MivoData::GetRandomItem(animationConfig_);
}

}  // namespace Game

#include "game/contest/ShownEffects.h"

#include "engine/core/Format.h"
#include "game/contest/ContestEffect.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/TeamControl.h"
#include "studio/sound/MivoAudio.h"

namespace Game {

void EffectClock::Tick() {
  if (Time::Scale() > 0) passed_ += Time::RealDelta();
}

bool ShownEffects::Show(ContestCategory category, int index, const TeamControl& team,
                        const Ref<Transform>& root, int time) {
  const bool isLight = category == ContestCategory::SceneLight;
  auto& [shown, end] =
      showEffectDic_[isLight ? "sceneLight" : Format("effect_{0}_{1}", static_cast<int>(category), index)];
  if (!isLight && time < end) return false;
  for (const auto& old : shown) {
    if (old) Destroy(old);
  }
  shown.clear();

  const auto add = [&](DummyDancerControl& dancer) {
    shown.push_back(PlayDanceCommonTool::CreateEffect(category, index, root));
    PlayDanceCommonTool::ShowEffect(shown.back(), dancer.Host().Transform());
    // A crew would sound three times as loud as one dancer.
    if (shown.size() > 1) MivoAudio::StopTargetSound(shown.back());
  };
  if (isLight || category == ContestCategory::BodyEffect) {
    team.ForEach(add);
  } else {
    add(*team.MainDancerControl());
  }
  const auto effect = shown.front()->Get<ContestEffect>();
  end = time + (effect ? effect->LiftTime() * 60.0 : 0);
  return true;
}

void ShownEffects::Clear() {
  for (const auto& [key, shown] : showEffectDic_) {
    for (const auto& object : shown.objects) {
      if (object) Destroy(object);
    }
  }
  showEffectDic_.clear();
}

}  // namespace Game

#include "game/contest/PlayerPositionControl.h"

#include "engine/core/Members.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

Ref<PlayerPositionControl> PlayerPositionControl::CreatePlace(bool isDay,
                                                              const std::vector<Ref<Transform>>& stageRoots,
                                                              const Ref<Transform>& parent) {
  // The stage begins nearer to the audience by day.
  constexpr float kDayDepth = -1.04f, kNightDepth = -1.9f;
  for (const auto& root : stageRoots) {
    MivoTransformExtensions::SetLocal_Z(*root, isDay ? kDayDepth : kNightDepth);
  }
  MivoLoad::InstantiateOrCreate(isDay ? "Scene/day_scene" : "Scene/night_scene", stageRoots.front());
  const auto positions = MivoLoad::InstantiateOrCreate<PlayerPositionControl>(
      isDay ? "playerposition_day" : "playerposition_night", parent);
  positions->Host().SetActive(false);
  return positions;
}

void PlayerPositionControl::Members(MemberList& list) {
  Component::Members(list);
  list("groupLeft", GroupLeft);
  list("groupRight", GroupRight);
}

}  // namespace Game

#include "game/contest/PlayDanceCommonTool.h"

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/motion/Tween.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "game/contest/ContestEffect.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameGlobalData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr char kMoves[] = "Animator/character_base";

}  // namespace

Ref<PlayDanceCommonTool> PlayDanceCommonTool::Instance() {
  if (!instance_) SceneObject::Create("PlayDanceCommonTool")->Add<PlayDanceCommonTool>();
  return instance_;
}

void PlayDanceCommonTool::OnCreated() {
  if (instance_) return Destroy(Host());
  instance_ = this;
}

Ref<MivoRoleEntity> PlayDanceCommonTool::CreateMember(const TeamRoleData& data, bool usesItsDress) {
  const auto role = usesItsDress ? GameCreateRoleTool::RestoreTeamRoleEntity(nullptr, &data)
                                 : GameCreateRoleTool::CreateTeamRoleEntity(nullptr, &data);
  role->Animation()->SetAnimatorController(kMoves);
  return role;
}

Ref<MivoRoleEntity> PlayDanceCommonTool::CreateTemp(const GameRoleDB& roleDB,
                                                    const std::vector<std::string>& dressIds) {
  const std::string id = MivoRoot::GetInstance<GameGlobalData>()->GetRoleConfigID(roleDB.roleID);
  const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(id, "temp", nullptr, false);
  role->Animation()->SetAnimatorController(kMoves);
  role->Animation()->SetAutoSwithEnable(false);
  role->Dress()->AddDressItem(dressIds);
  GameCreateRoleTool::FitClothes(*role, roleDB.roleID);
  GameCreateRoleTool::SetAllMakeupData(*role, roleDB);
  return role;
}

Ref<SceneObject> PlayDanceCommonTool::CreateEffect(ContestCategory category, int index,
                                                   const Ref<Transform>& effectParent) {
  using enum EChallengeLocationType;
  return MivoLoad::InstantiateOrCreate(
      PartyCategoryExtensions::GetItemScenePrefabsName(category, index, Street), effectParent);
}

void PlayDanceCommonTool::ShowEffect(const Ref<SceneObject>& curShowEffect,
                                     const Ref<Transform>& flowCharacter) {
  // What the audience does is right before the camera.
  if (const auto canvas = curShowEffect->Get<Canvas>()) canvas->SetCamera(GameCameraAniControl::mainCamera);
  KvTool::PlayParticle(*curShowEffect);
  if (curShowEffect->Get<SoundSource>()) MivoAudio::PlayTargetSound(curShowEffect, false);
  const auto effect = curShowEffect->Get<ContestEffect>();
  if (effect && effect->flowCharacter) effect->SetFlower(flowCharacter);
}

void PlayDanceCommonTool::FadeMusic(const Ref<SceneObject>& music) {
  const auto source = music->Find<SoundSource>(Scope::All);
  if (!source || !source->Playing()) return;
  const float volume = source->Volume();
  Tween::Value(music, volume, 0, 1, {source, &SoundSource::SetVolume}).OnEnd([music, source, volume] {
    MivoAudio::StopTargetSound(music);
    source->SetVolume(volume);
  });
}

}  // namespace Game

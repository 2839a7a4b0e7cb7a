/*
 * Turns the names in a character's configuration into lookups by id. Init finds the bones once and
 * keeps them, but keeps only the names of renderers, which GetRenderer looks up in the dress at
 * each call, so the answer follows what is worn. A wrong entry is logged and skipped, and the
 * others still count.
 */
#include "characters/MivoRoleBody.h"

#include <algorithm>

#include "characters/MivoRoleDress.h"
#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"

namespace Tamsel {

void MivoRoleBody::LogError(const char* where, const std::string& what) const {
  Log::Error(Format("[{0}<{1}>]->{2}: {3}", Host().Name(), ClassName(*this), where, what));
}

void MivoRoleBody::Init(const Ref<MivoRoleEntity>& owner) {
  MivoRoleUnitBase::Init(owner);
  const auto holder = owner->RoleHolder()->BodyHolder;
  if (!holder) {
    LogError("Init", "body holder or provider NOT exists!");
    return;
  }
  for (const auto& [idName, boneName] : holder->bodyBones) {
    const auto id = ParseEnum<MivoRoleBoneID>(idName);
    const Ref<Transform> bone = owner->Dress()->GetBone(boneName);
    if (!id) {
      LogError("InitBones", "bone id [" + idName + "] NOT exists!");
    } else if (!bone) {
      LogError("InitBones", "bone name [" + boneName + "] NOT exists!");
    } else {
      bones_[*id] = bone;
    }
  }
  for (const auto& [idName, rendererName] : holder->bodyRenderers) {
    const auto id = ParseEnum<MivoRoleRendererID>(idName);
    // Two ids may not share a renderer: the entry read first keeps the name, and a later one is
    // refused.
    const bool isTaken = std::ranges::any_of(
        renderers_, [&](const auto& renderer) { return renderer.second == rendererName; });
    if (!id) {
      LogError("InitRenderers", "renderer id [" + idName + "] NOT exists!");
    } else if (isTaken) {
      LogError("InitRenderers", "renderer name [" + rendererName + "] ALREADY exists!");
    } else {
      renderers_[*id] = rendererName;
    }
  }
}

Ref<Transform> MivoRoleBody::GetBone(MivoRoleBoneID boneId) const {
  // Searching with find leaves the map as it is, where the index operator would add an empty entry
  // for an unknown id.
  const auto found = bones_.find(boneId);
  return found == bones_.end() ? nullptr : found->second;
}

Ref<SkinRenderer> MivoRoleBody::GetRenderer(MivoRoleRendererID renderId) const {
  const auto found = renderers_.find(renderId);
  return found == renderers_.end() ? nullptr : Owner()->Dress()->GetRenderer(found->second);
}

}  // namespace Tamsel

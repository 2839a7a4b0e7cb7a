// Puts clothes on a doll: their meshes ride on the doll's own bones, found by name.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/view/Renderer.h"

namespace engine {

inline void Wear(SceneObject& doll, SceneObject& clothes) {
  for (const auto& skin : clothes.FindAll<SkinRenderer>(Scope::All)) {
    SkinRenderer::BoneList bones = skin->Bones();
    for (auto& bone : bones) bone = Ref<Transform>(doll.FindNamed(bone->Host().Name())->Transform());
    skin->SetBones(std::move(bones));
  }
}

}  // namespace engine

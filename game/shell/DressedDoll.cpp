#include "game/shell/DressedDoll.h"

#include "engine/core/Members.h"
#include "engine/view/Renderer.h"

void DressedDoll::Members(MemberList& list) {
  Component::Members(list);
  list("items", items_);
}

void DressedDoll::OnCreated() {
  for (const auto& item : items_) {
    if (item) Wear(item);
  }
}

// Clothes come with a skeleton of their own. They follow the doll's instead, joint by joint of the same name.
void DressedDoll::Wear(const std::shared_ptr<Template>& item) {
  const Ref<SceneObject> clothes = Instantiate(item);
  for (const auto& renderer : clothes->FindAll<SkinRenderer>(Scope::All)) {
    SkinRenderer::BoneList bones;
    for (const auto& bone : renderer->Bones()) {
      const Ref<SceneObject> joint = bone ? Host().FindNamed(bone->Host().Name()) : nullptr;
      bones.push_back(joint ? Ref<Transform>(joint->Transform()) : nullptr);
    }
    renderer->SetBones(std::move(bones));
    renderer->SetRootBone(Host().Transform());
    renderer->Host().SetParent(Host(), Keep::Nothing);
  }
  Destroy(clothes);
}

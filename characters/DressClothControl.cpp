#include "characters/DressClothControl.h"

#include <algorithm>

#include "characters/GameClothColliderData.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace Tamsel {

void DressClothControl::Members(MemberList& list) {
  GameView::Members(list);
  list("dressCloth", dressCloth_);
  list("modelName", modelName_);
}

void DressClothControl::OnStarted() {
  GameView::OnStarted();
  const Ref<SceneObject> skeleton = Host().Parent();
  if (!DressCloth() || !skeleton || modelName_.empty()) return;
  std::vector<Cloth::Limb> limbs;
  for (const ClothColliderData& data : GameClothColliderData().GetClothColliders(modelName_)) {
    const Ref<SceneObject> bone = skeleton->FindNamed(data.boneName);
    if (!bone) continue;
    const Vector3 centre(data.centerX, data.centerY, data.centerZ);
    limbs.push_back({bone->Transform(), centre, data.radius, data.height, std::clamp(data.direction, 0, 2)});
  }
  dressCloth_->SetLimbs(std::move(limbs));
}

const Ref<Cloth>& DressClothControl::DressCloth() {
  if (!dressCloth_) dressCloth_ = Host().Get<Cloth>();
  return dressCloth_;
}

void DressClothControl::ResetDressCloth() {
  if (!DressCloth() || !dressCloth_->Host().ActiveInHierarchy()) return;
  dressCloth_->SetEnabled(false);
  dressCloth_->SetEnabled(true);
}

Routine DressClothControl::ResetCloth() {
  if (!DressCloth() || !dressCloth_->Host().Active()) co_return;
  dressCloth_->SetEnabled(false);
  co_await EndOfFrame();
  if (dressCloth_) dressCloth_->SetEnabled(true);
}

void DressClothControl::OnActivated() {
  GameView::OnActivated();
  ResetDressCloth();
}

void DressClothControl::AddListeners() {
  GameView::AddListeners();
  Listen(dressClothStateSignal_, &DressClothControl::ResetDressCloth);
}

}  // namespace Tamsel

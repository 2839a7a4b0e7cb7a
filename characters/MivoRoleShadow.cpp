#include "characters/MivoRoleShadow.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Renderer.h"

namespace Tamsel {

void MivoRoleShadow::Members(MemberList& list) {
  Component::Members(list);
  list("followTarget", target_);
  list("followOffset", offset_);
  list("followFreezePosY", height_);
  list("followInLocalSpace", isLocal_);
  list("shadowSize", size_);
  list("shadowStrength", strength_);
  list("shadowStrengthProperty", strengthProperty_);
  list("shadowRenderQueue", queue_);
  list("shadowAngles", angles_);
  list("shadowAnglesInLocalSpace", areAnglesLocal_);
}

std::shared_ptr<Material> MivoRoleShadow::ShadowMaterial() const {
  const Ref<Renderer> renderer = Host().Get<Renderer>();
  return renderer ? renderer->OwnMaterial() : nullptr;
}

void MivoRoleShadow::OnActivated() {
  SetShadowSize(size_);
  SetShadowStrength(strength_);
  SetShadowRenderQueue(queue_);
}

void MivoRoleShadow::SetShadowSize(Vector3 size) {
  size_ = size;
  Host().Transform().SetLocalScale(size);
}

void MivoRoleShadow::SetShadowStrength(float strength) {
  strength_ = strength;
  const auto material = ShadowMaterial();
  if (!material || !material->Has(strengthProperty_)) return;
  Colour colour = material->Colour(strengthProperty_);
  colour.a = std::clamp(strength, 0.0f, 1.0f);
  material->SetColour(strengthProperty_, colour);
}

void MivoRoleShadow::SetShadowRenderQueue(int queue) {
  queue_ = queue;
  if (const auto material = ShadowMaterial()) material->SetQueue(queue);
}

void MivoRoleShadow::OnLateFrame() {
  Transform& own = Host().Transform();
  const Ref<SceneObject> parent = Host().Parent();
  if (!target_ && parent) target_ = parent->Transform();
  if (!target_) return;

  const bool followsParent = parent && target_ == Ref<Transform>(parent->Transform());
  Vector3 position = target_->Position();
  if (isLocal_ && parent) position = followsParent ? Vector3(0) : parent->Transform().ToLocal(position);
  position += offset_;
  if (height_) position.y = *height_;
  if (isLocal_ && parent) {
    own.SetLocalPosition(position);
  } else {
    own.SetPosition(position);
  }
  if (areAnglesLocal_) {
    own.SetLocalAngles(angles_);
  } else {
    own.SetAngles(angles_);
  }
}

}  // namespace Tamsel

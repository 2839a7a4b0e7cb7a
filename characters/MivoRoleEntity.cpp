#include "characters/MivoRoleEntity.h"

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "kernel/StartFailure.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {

void MivoRoleEntity::Init(const std::shared_ptr<MivoRoleHolder>& roleHolder) {
  roleHolder_ = roleHolder;
  // Calls OnDressReady once the first outfit is on, which is before this returns unless clothes are late.
  dress_ = Host().Add<MivoRoleDress>();
  dress_->Init(this);
}

void MivoRoleEntity::OnDressReady() {
  body_ = AddUnit<MivoRoleBody>();
  // Nobody would play with somebody who has lost it.
  for (const auto part : {MivoRoleRendererID::Head, MivoRoleRendererID::Body}) {
    const Ref<SkinRenderer> renderer = body_->GetRenderer(part);
    if (!renderer || !renderer->Mesh()) Orvane::StartFailure::ReportMissingFiles();
  }
  if (roleHolder_->enableShadow) {
    shadow_ = MivoLoad::Instantiate<MivoRoleShadow>(std::string("role/role_shadow"), Host().Transform(),
                                                    TransStayOption::Local);
    if (shadow_) shadow_->SetFollowTarget(body_->GetBone(MivoRoleBoneID::Root));
  }
  if (const Ref<SceneObject> parent = Host().Parent()) {
    MivoTransformExtensions::SetSelfAndChildLayer(Host().Transform(), parent->Layer());
  }
  isReady_ = true;
}

const Ref<KvCharacterAnimation>& MivoRoleEntity::Animation() {
  if (!animation_) {
    const Ref<Animator> animator = Host().Find<Animator>();
    if (animator) animation_ = MivoLoad::GetOrAddComponent<KvCharacterAnimation>(animator->Host());
  }
  return animation_;
}

}  // namespace Tamsel

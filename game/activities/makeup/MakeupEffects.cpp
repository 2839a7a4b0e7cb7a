#include "game/activities/makeup/MakeupEffects.h"

#include <optional>

#include "characters/MivoRoleBody.h"
#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "studio/objects/KvCollider.h"

namespace Game {
namespace {

std::optional<MakeupEffectState> EffectOf(MivoMakeupCategory category) {
  using C = MivoMakeupCategory;
  switch (category) {
    case C::Eyebrow:
      return MakeupEffectState::Girleyebrow;
    case C::Eyecolor:
    case C::Eyelash:
    case C::Eyeline:
    case C::Eyeshadow:
      return MakeupEffectState::GirlEye;
    case C::Cheek:
      return MakeupEffectState::GirlFace;
    case C::Eyecolor_Boy:
    case C::boy_earring:
    case C::boy_eyebrow:
      return MakeupEffectState::BoyEye;
    default:
      return std::nullopt;
  }
}

}  // namespace

void MakeupEffectItem::Members(MemberList& list) {
  Component::Members(list);
  list("state", state);
}

void MakeupEffectItem::Play() {
  if (const auto particles = Host().Get<Particles>()) particles->Play();
}

void MakeupEffectControl::Play(MivoMakeupCategory category) {
  const auto state = EffectOf(category);
  for (const auto& item : Host().FindAll<MakeupEffectItem>()) {
    if (item->state != state) continue;
    item->Play();
    return;
  }
}

void MakeUpParticleClearTag::Members(MemberList& list) {
  Component::Members(list);
  list("tag", tag);
}

void MakeupClearColliderTag::Members(MemberList& list) {
  Component::Members(list);
  list("tag", tag);
}

bool MakeupClearTool::IsTouchCollider(MakeupClearTag tag) {
  return GetTouchClearTag(tag, Input::PointerPosition()) != nullptr;
}

Ref<MakeupClearColliderTag> MakeupClearTool::GetTouchClearTag(MakeupClearTag tag, Vector2 screenPosition) {
  for (const auto& found :
       KvCollider::GetComponents<MakeupClearColliderTag>(Camera::Main(), screenPosition)) {
    if (found->tag == tag) return found;
  }
  return nullptr;
}

// ---- MakeupPaintingTip

void MakeupPaintingTip::OnActivated() {
  GameView::OnActivated();
  const auto& role = roleControl_->CurRole;
  headTrans_ = role ? role->Body()->GetBone(MivoRoleBoneID::Head) : nullptr;
  Follow();
  Show(true);
}

void MakeupPaintingTip::OnDeactivated() {
  Show(false);
  GameView::OnDeactivated();
}

void MakeupPaintingTip::OnFrame() {
  GameView::OnFrame();
  Follow();
}

void MakeupPaintingTip::Follow() {
  if (!headTrans_) return;
  Host().Transform().SetPosition(headTrans_->Position());
  Host().Transform().SetRotation(headTrans_->Rotation());
}

void MakeupPaintingTip::Show(bool isOn) {
  if (const auto marker = Host().Find<Renderer>(Scope::All)) marker->SetEnabled(isOn);
}

}  // namespace Game

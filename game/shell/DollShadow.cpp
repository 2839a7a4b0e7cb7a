#include "game/shell/DollShadow.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

void DollShadow::Members(MemberList& list) {
  Component::Members(list);
  list("doll", doll_);
}

void DollShadow::OnStarted() {
  picture_ = Host().Get<WorldSprite>();
  if (!doll_ || !picture_) return;
  const auto joint = [&](std::string_view name) {
    const Ref<SceneObject> found = doll_->FindNamed(name);
    return found ? Ref<Transform>(found->Transform()) : nullptr;
  };
  left_ = joint("Bip001 L Toe0");
  right_ = joint("Bip001 R Toe0");
  opacity_ = picture_->Colour().a;
  size_ = Host().Transform().LocalScale();
}

void DollShadow::OnLateFrame() {
  if (!left_ || !right_ || !picture_) return;
  const Vector3 left = left_->Position(), right = right_->Position();
  // The foot that carries the doll counts more.
  constexpr float kSole = 0.026f, kNear = 0.08f;
  const float leftHeight = std::max(left.y - kSole, 0.0f), rightHeight = std::max(right.y - kSole, 0.0f);
  const float share = (leftHeight + kNear) / (leftHeight + rightHeight + 2 * kNear);
  const Vector3 middle = glm::mix(left, right, share);
  const float air = std::min(leftHeight, rightHeight), fade = 1 / (1 + 5 * air);
  const float stance = std::min(glm::distance(left, right), 0.5f) * fade;

  Transform& own = Host().Transform();
  own.SetPosition({middle.x, own.Position().y, middle.z});
  own.SetLocalScale(size_ * fade + Vector3(0.6f * stance, 0, 0));
  Colour colour = picture_->Colour();
  colour.a = opacity_ * fade;
  picture_->SetColour(colour);
}

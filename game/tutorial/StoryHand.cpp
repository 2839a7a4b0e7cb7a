#include "game/tutorial/StoryHand.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/ui/Image.h"
#include "game/tutorial/KvGuideManager.h"

namespace Game {

void StoryHand::Members(MemberList& list) {
  Component::Members(list);
  list("mask", mask_);
}

void StoryHand::PointAt(const SceneObject& target, Vector2 offset, bool showMask, float alpha) {
  const Ref<SceneObject> before = target_;
  target_ = target.Transform().Host();
  offset_ = offset;
  Host().SetActive(true);
  Place(before == target_);
  mask_->SetActive(showMask);
  mask_->Get<Image>()->SetColour({0, 0, 0, std::max(alpha, 0.0f)});
}

// What it points at may still be on its way in. The hand stays on its side meanwhile, and rests once that
// does: a dancer's face that comes near must not send it to and fro.
void StoryHand::OnFrame() {
  if (target_ && target_->Transform().WorldMatrix() != seen_) Place(true);
}

void StoryHand::Place(bool keepsSide) {
  seen_ = target_->Transform().WorldMatrix();
  Transform& hand = Host().Transform();
  KvGuideManager::PointAt(hand, *target_, keepsSide);
  hand.SetLocalPosition(hand.LocalPosition() + Vector3(offset_, 0));
}

}  // namespace Game

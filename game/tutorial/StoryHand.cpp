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
  target_ = target.Transform().Host();
  offset_ = offset;
  Host().SetActive(true);
  Place(target.Transform().WorldMatrix());
  mask_->SetActive(showMask);
  mask_->Get<Image>()->SetColour({0, 0, 0, std::max(alpha, 0.0f)});
}

// What it points at may still be on its way in. Once that rests the hand does, too: a dancer's face that
// comes near must not send it to and fro.
void StoryHand::OnFrame() {
  if (target_ && target_->Transform().WorldMatrix() != seen_) Place(target_->Transform().WorldMatrix());
}

void StoryHand::Place(const Matrix& seen) {
  seen_ = seen;
  Transform& hand = Host().Transform();
  KvGuideManager::PointAt(hand, *target_);
  hand.SetLocalPosition(hand.LocalPosition() + Vector3(offset_, 0));
}

}  // namespace Game

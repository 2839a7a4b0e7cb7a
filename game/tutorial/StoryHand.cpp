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
  Place();
  mask_->SetActive(showMask);
  mask_->Get<Image>()->SetColour({0, 0, 0, std::max(alpha, 0.0f)});
}

// What it points at may still be on its way in.
void StoryHand::Place() {
  if (!target_) return;
  Transform& hand = Host().Transform();
  KvGuideManager::PointAt(hand, *target_);
  hand.SetLocalPosition(hand.LocalPosition() + Vector3(offset_, 0));
}

}  // namespace Game

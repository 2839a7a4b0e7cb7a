#include "game/activities/spa/SpaTrayView.h"

#include "engine/core/Members.h"
#include "game/activities/spa/Glide.h"

namespace Game {
namespace {

constexpr float kTrayTimePerUnit = 0.5f / 768;

}  // namespace

void SpaTrayView::Members(MemberList& list) {
  Component::Members(list);
  list("startPos", startPos_);
  list("targetPos", targetPos_);
  list("endPos", endPos_);
  list("iconPosTranses", iconPosTranses_);
}

void SpaTrayView::Show(Callback<> endAction) {
  Host().Transform().SetLocalPosition(startPos_);
  Move(targetPos_, std::move(endAction));
}

void SpaTrayView::Hide(Callback<> endAction) {
  Move(endPos_, std::move(endAction));
}

Ref<Transform> SpaTrayView::GetIconPosTrans(int index) const {
  const bool exists = index >= 0 && index < static_cast<int>(iconPosTranses_.size());
  return exists ? iconPosTranses_[static_cast<std::size_t>(index)] : nullptr;
}

void SpaTrayView::Move(Vector3 target, Callback<> endAction) {
  Stop(move_);
  move_ = Run(MoveTo(target, std::move(endAction)));
}

Routine SpaTrayView::MoveTo(Vector3 target, Callback<> endAction) {
  co_await Seconds(Glide(Host(), target, kTrayTimePerUnit));
  if (endAction) endAction();
}

}  // namespace Game

#include "game/activities/makeup/MakeupGesture.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"

namespace Game {
namespace {

constexpr int kTimes = 3;
constexpr float kRestTime = 5;
constexpr float kMoveTime = 0.5f, kStay = 0.7f, kPause = 0.2f;
constexpr float kKeepTime = 3;

}  // namespace

// ---- MakeupGestureMove

void MakeupGestureMove::Members(MemberList& list) {
  Component::Members(list);
  list("time", time_);
  list("sprites", sprites_);
  list("toPos", toPos);
}

void MakeupGestureMove::OnStarted() {
  image_ = Host().Get<Image>();
  oriPos_ = Host().Transform().Position();
}

void MakeupGestureMove::StartGesture(bool wait) {
  Stop(hand_);
  hand_ = Run(PlayAnimation(wait));
}

Routine MakeupGestureMove::PlayAnimation(bool wait) {
  if (wait) co_await Seconds(kRestTime);
  oriPos_ = Host().Transform().Position();
  for (;;) {
    for (int i = 0; i < kTimes; ++i) {
      Show(true);
      for (const auto& sprite : sprites_) {
        if (image_) image_->SetSprite(sprite);
        co_await Seconds(time_);
      }
      Tween::Move(Host(), toPos, kMoveTime);
      co_await Seconds(kStay);
      Show(false);
      Host().Transform().SetPosition(oriPos_);
      co_await Seconds(kPause);
    }
    co_await Seconds(kRestTime);
  }
}

void MakeupGestureMove::Stop() {
  Stop(hand_);
  Tween::CancelAll(Host());
  Host().Transform().SetPosition(oriPos_);
  Show(false);
}

// ---- MakeupGestureManager

void MakeupGestureManager::Members(MemberList& list) {
  GameView::Members(list);
  list("gestureMove", gestureMove_);
  list("eyeBrowPos", eyeBrowPos_);
  list("eyePos", eyePos_);
  list("lipPos", lipPos_);
  list("cheekPos", cheekPos_);
  list("paintPos", paintPos_);
}

void MakeupGestureManager::OnCategoryClick(const Ref<MakeupCategoryButton>& button) {
  InitTargetPosition(button->CategoryData()->Category);
  gestureMove_->StartGesture(true);
}

void MakeupGestureManager::InitTargetPosition(MivoMakeupCategory category) {
  using C = MivoMakeupCategory;
  const auto point = [&]() -> Ref<Transform> {
    switch (category) {
      case C::Eyebrow:
        return eyeBrowPos_;
      case C::Lipgloss:
      case C::Lipstick:
        return lipPos_;
      case C::Cheek:
        return cheekPos_;
      case C::Painting:
        return paintPos_;
      case C::Eyecolor:
      case C::Eyelash:
      case C::Eyeline:
      case C::Eyeshadow:
        return eyePos_;
      default:
        return nullptr;
    }
  }();
  if (point) gestureMove_->toPos = point->Position();
}

void MakeupGestureManager::OnSceneDown() {
  Stop(keepTime_);
  gestureMove_->Stop();
}

void MakeupGestureManager::OnSceneUP() {
  Stop(keepTime_);
  keepTime_ = Run(StartKeepTime());
}

Routine MakeupGestureManager::StartKeepTime() {
  gestureMove_->StartGesture(true);
  co_await Seconds(kKeepTime);
  InitStartPosition();
}

// Beside the item that lies at the manager's own height.
void MakeupGestureManager::InitStartPosition() {
  const float height = Host().Transform().Position().y;
  const auto nearest = std::ranges::min_element(itemDataList, {}, [height](const auto& item) {
    return std::abs(item->Host().Transform().Position().y - height);
  });
  if (nearest == itemDataList.end()) return;
  gestureMove_->Host().Transform().SetPosition((*nearest)->Host().Transform().Position());
}

}  // namespace Game

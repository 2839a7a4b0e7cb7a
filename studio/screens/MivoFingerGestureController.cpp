#include "studio/screens/MivoFingerGestureController.h"

#include "engine/core/Members.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"

namespace Tamsel {

void MivoFingerGestureController::Members(MemberList& list) {
  GameView::Members(list);
  list("forceEnable", ForceEnable);
}

void MivoFingerGestureController::OnRegister() {
  using Self = MivoFingerGestureController;
  GameView::OnRegister();
  enableGestureController_->AddListener(this, &Self::EnableGestureSignalEvent);
  recognizer_ = MivoLoad::GetOrAddComponent<Gestures>(Host());
  recognizer_->Tap().Add(this, &Self::OnSceneTap);
  recognizer_->Drag().Add(this, &Self::OnSceneDrag);
  recognizer_->Pinch().Add(this, &Self::OnScenePinch);
  recognizer_->Swipe().Add(this, &Self::OnSceneSwipe);
  recognizer_->TwoFingerDrag().Add(this, &Self::OnSceneTwoFingerDrag);
  recognizer_->Twist().Add(this, &Self::OnSceneTwist);
  recognizer_->FingerDown().Add(this, &Self::OnSceneDown);
  recognizer_->FingerUp().Add(this, &Self::OnSceneUp);
}

void MivoFingerGestureController::OnUnRegister() {
  using Self = MivoFingerGestureController;
  if (enableGestureController_) {
    enableGestureController_->RemoveListener(this, &Self::EnableGestureSignalEvent);
  }
  if (recognizer_) {
    recognizer_->Tap().Remove(this, &Self::OnSceneTap);
    recognizer_->Drag().Remove(this, &Self::OnSceneDrag);
    recognizer_->Pinch().Remove(this, &Self::OnScenePinch);
    recognizer_->Swipe().Remove(this, &Self::OnSceneSwipe);
    recognizer_->TwoFingerDrag().Remove(this, &Self::OnSceneTwoFingerDrag);
    recognizer_->Twist().Remove(this, &Self::OnSceneTwist);
    recognizer_->FingerDown().Remove(this, &Self::OnSceneDown);
    recognizer_->FingerUp().Remove(this, &Self::OnSceneUp);
  }
  GameView::OnUnRegister();
}

bool MivoFingerGestureController::EnableGesture() const {
  if (ForceEnable) return true;
  if (!enableGestures_ || modalityManager_->IsModalPresent()) return false;
  const Ref<MivoMainController>& controller = MivoMainController::Instance();
  return !controller || controller->TouchEnable();
}

template <class Signal, class Gesture>
void MivoFingerGestureController::Report(const Inject<Signal>& signal, const Gesture& gesture) const {
  if (EnableGesture()) signal->Dispatch(gesture);
}

void MivoFingerGestureController::OnSceneTap(const FingerGesture& gesture) const {
  Report(tapGestureSignal_, gesture);
}
void MivoFingerGestureController::OnSceneDrag(const DragGesture& gesture) const {
  Report(dragGestureSignal_, gesture);
}
void MivoFingerGestureController::OnSceneTwoFingerDrag(const DragGesture& gesture) const {
  Report(twoFingerDragGestureSignal_, gesture);
}
void MivoFingerGestureController::OnScenePinch(const PinchGesture& gesture) const {
  Report(pinchGestureSignal_, gesture);
}
void MivoFingerGestureController::OnSceneSwipe(const SwipeGesture& gesture) const {
  Report(swipeGestureSignal_, gesture);
}
void MivoFingerGestureController::OnSceneTwist(const TwistGesture& gesture) const {
  Report(twistGestureSignal_, gesture);
}
void MivoFingerGestureController::OnSceneDown(const FingerGesture& gesture) const {
  Report(downSignal_, gesture);
}
void MivoFingerGestureController::OnSceneUp(const FingerGesture& gesture) const {
  Report(upSignal_, gesture);
}

}  // namespace Tamsel

#pragma once

#include "kernel/IModalityManager.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/GestureSignals.h"

namespace Tamsel {

// Hands gestures on to the game, for as long as the scene may be touched. Those that come in between are
// lost.
class MivoFingerGestureController : public GameView {
 public:
  // Whatever else says no.
  bool ForceEnable = false;

  bool EnableGesture() const;
  void EnableGestureSignalEvent(bool enable) { enableGestures_ = enable; }

  void OnSceneTap(const FingerGesture& gesture) const;
  void OnSceneDrag(const DragGesture& gesture) const;
  void OnSceneTwoFingerDrag(const DragGesture& gesture) const;
  void OnScenePinch(const PinchGesture& gesture) const;
  void OnSceneSwipe(const SwipeGesture& gesture) const;
  void OnSceneTwist(const TwistGesture& gesture) const;
  void OnSceneDown(const FingerGesture& gesture) const;
  void OnSceneUp(const FingerGesture& gesture) const;

  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void OnUnRegister() override;

 private:
  template <class Signal, class Gesture>
  void Report(const Inject<Signal>& signal, const Gesture& gesture) const;

  Inject<TapGestureSignal> tapGestureSignal_{this};
  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<PinchGestureSignal> pinchGestureSignal_{this};
  Inject<SwipeGestureSignal> swipeGestureSignal_{this};
  Inject<TwoFingerDragGestureSignal> twoFingerDragGestureSignal_{this};
  Inject<TwistGestureSignal> twistGestureSignal_{this};
  Inject<DownEventSignal> downSignal_{this};
  Inject<UpEventSignal> upSignal_{this};
  Inject<EnableFingerGestureSignal> enableGestureController_{this};
  Inject<IModalityManager> modalityManager_{this};

  Ref<Gestures> recognizer_;
  bool enableGestures_ = true;
};

}  // namespace Tamsel

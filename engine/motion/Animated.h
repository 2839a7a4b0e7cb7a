// Animated: the base of components that write poses once a frame, after all handlers and routines. Use
// ClipPlayer or Animator.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Time.h"

namespace engine {

class Animated : public Component {
 public:
  void OnActivated() override;
  void OnDeactivated() override;

  // The animation's step of the frame.
  static void AnimateAll();

 protected:
  virtual void Animate() = 0;
  // Without work a component costs nothing. To be called whenever there is some.
  void Enlist();

 private:
  int place_ = -1;
};

// A moment of a clip, running with the game clock from where it was set. It meets the end in the same frame
// as a wait of equal length.
class Playhead {
 public:
  double Time() const { return time_; }
  void Set(double time) {
    time_ = time;
    Hold();
  }
  void Advance(float speed) {
    const double seconds = engine::Time::Clock() - clock_;
    time_ += seconds * speed;
    Hold();
  }
  // The time up to now does not count.
  void Hold() { clock_ = engine::Time::Clock(); }

 private:
  double time_ = 0, clock_ = 0;
};

}  // namespace engine

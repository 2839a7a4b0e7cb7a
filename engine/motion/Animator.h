// Animator: plays one state of a controller at a time, on characters, panels and stage objects. What is asked
// for while its object is inactive counts too, and shows once it is active.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/motion/Animated.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPose.h"

namespace engine {

class Animator : public Animated {
 public:
  // A new one begins with its start. Without any, the objects keep their last pose.
  const std::shared_ptr<AnimatorController>& Controller() const { return controller_; }
  void SetController(std::shared_ptr<AnimatorController> controller);

  // Cuts to the state, also to the one that already runs. An unknown one changes nothing.
  void Play(std::string_view state, float part = 0);
  void PlayAt(std::string_view state, float seconds);
  // Blends into the state, from the pose on screen. "length" is a fraction of the clip that is left.
  void Fade(std::string_view state, float length, float part = 0);
  // Plays the trigger's state.
  void SetTrigger(std::string_view name);

  // What was asked for last; empty before that.
  std::string State() const;
  // Time / length. A loop counts on: 2.5 is the middle of its third round.
  float Part() const;

  float Speed() const { return speed_; }
  void SetSpeed(float speed);
  // Goes on by so many seconds and writes the pose at once.
  void Advance(float seconds);

  void OnActivated() override;
  void Members(MemberList& list) override;

 protected:
  void Animate() override;

 private:
  void Begin(int state, float seconds);
  void CatchUp();
  void Write();

  std::shared_ptr<AnimatorController> controller_;
  int state_ = -1;
  std::shared_ptr<Clip> clip_;  // of the state, when it was last looked at
  Playhead head_, blend_;
  double blendLength_ = 0;  // 0 when nothing is blended
  float speed_ = 1;
  bool hasEnded_ = false;
  ClipPose pose_;
};

}  // namespace engine

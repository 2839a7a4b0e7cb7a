#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Animator::Members(MemberList& list) {
  Animated::Members(list);
  list.Property("controller", &Animator::Controller, &Animator::SetController);
  list.Property("speed", &Animator::Speed, &Animator::SetSpeed);
}

void Animator::SetController(std::shared_ptr<AnimatorController> controller) {
  controller_ = std::move(controller);
  state_ = -1;
  clip_ = nullptr;
  if (controller_ && controller_->Start() >= 0) Begin(controller_->Start(), 0);
}

void Animator::Begin(int state, float seconds) {
  state_ = state;
  clip_ = controller_->States()[static_cast<std::size_t>(state)].Clip();
  head_.Set(seconds);
  blendLength_ = 0;
  hasEnded_ = false;
  Enlist();
}

void Animator::Play(std::string_view state, float part) {
  const int place = controller_ ? controller_->Find(state) : -1;
  if (place < 0) return;
  Begin(place, 0);
  head_.Set(static_cast<double>(part) * clip_->Length());
}

void Animator::PlayAt(std::string_view state, float seconds) {
  const int place = controller_ ? controller_->Find(state) : -1;
  if (place >= 0) Begin(place, seconds);
}

void Animator::Fade(std::string_view state, float length, float part) {
  const float left = clip_ ? clip_->Length() : 0;
  const int place = controller_ ? controller_->Find(state) : -1;
  if (place < 0) return;
  Play(state, part);
  // The old clip may have been replaced just now, so its pose is taken from the objects.
  pose_.Keep(Host(), *clip_);
  blendLength_ = std::max(length, 0.0f) * left;
  blend_.Set(0);
}

void Animator::SetTrigger(std::string_view name) {
  const int place = controller_ ? controller_->Trigger(name) : -1;
  if (place >= 0) Begin(place, 0);
}

std::string Animator::State() const {
  return state_ < 0 ? "" : controller_->States()[static_cast<std::size_t>(state_)].name;
}

float Animator::Part() const {
  if (!clip_) return 0;
  const double length = clip_->Length();
  const double part = length > 0 ? head_.Time() / length : 1;
  return static_cast<float>(clip_->Loops() ? part : std::clamp(part, 0.0, 1.0));
}

void Animator::SetSpeed(float speed) {
  CatchUp();
  speed_ = speed;
}

void Animator::OnActivated() {
  head_.Hold();
  blend_.Hold();
  if (state_ >= 0) Enlist();
}

// While it is off, no time passes for it.
void Animator::CatchUp() {
  head_.Advance(IsOn() ? speed_ : 0);
  blend_.Advance(IsOn() ? std::abs(speed_) : 0);
}

void Animator::Advance(float seconds) {
  if (state_ < 0) return;
  CatchUp();
  head_.Set(head_.Time() + static_cast<double>(seconds) * speed_);
  blend_.Set(blend_.Time() + std::abs(static_cast<double>(seconds) * speed_));
  Write();
}

void Animator::Write() {
  const auto& clip = controller_->States()[static_cast<std::size_t>(state_)].Clip();
  if (clip != clip_) {
    // Replaced under the running state: a blend goes on from here to the new clip.
    clip_ = clip;
    blendLength_ = std::max(blendLength_ - blend_.Time(), 0.0);
    blend_.Set(0);
    if (blendLength_ > 0) pose_.Keep(Host(), *clip_);
  }
  const double length = clip_->Length(), time = head_.Time();
  const double shown = clip_->Loops() && length > 0 ? time - std::floor(time / length) * length : time;
  float share = 1;
  if (blendLength_ > 0) share = static_cast<float>(std::min(blend_.Time() / blendLength_, 1.0));
  if (share == 1) blendLength_ = 0;
  pose_.Write(Host(), *clip_, static_cast<float>(shown), share);
}

void Animator::Animate() {
  if (state_ < 0) return;
  CatchUp();
  Write();
  if (hasEnded_ || clip_->Loops() || !Time::Reached(head_.Time(), clip_->Length())) return;
  hasEnded_ = true;
  const std::string atEnd = controller_->States()[static_cast<std::size_t>(state_)].atEnd;
  if (!atEnd.empty() && !Host().Call(atEnd))
    Log::Warning(Describe() + ": nobody takes the call \"" + atEnd + "\"");
}

}  // namespace engine

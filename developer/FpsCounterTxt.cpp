#include "developer/FpsCounterTxt.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/Time.h"

namespace Orvane {

void FpsCounterTxt::Members(MemberList& list) {
  Component::Members(list);
  list("fpsUpdateInterval", fpsUpdateInterval);
}

void FpsCounterTxt::OnCreated() {
  text_ = Host().Get<Label>();
}

void FpsCounterTxt::OnFrame() {
  const float length = Time::Delta();
  if (length <= 0) return;  // the game is halted
  timeLeft_ -= length;
  sum_ += Time::Scale() / length;
  ++frames_;
  if (timeLeft_ > 0) return;
  text_->SetText(Format("{0:F2} FPS", sum_ / static_cast<float>(frames_)));
  sum_ = 0;
  frames_ = 0;
  timeLeft_ = fpsUpdateInterval;
}

}  // namespace Orvane

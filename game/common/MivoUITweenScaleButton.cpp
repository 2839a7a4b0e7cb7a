#include "game/common/MivoUITweenScaleButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"

namespace Game {

void MivoUITweenScaleButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("tweenScaleEnable", TweenScaleEnable);
  list("startAutomatically", startAutomatically);
  list("ignoreTimeScale", ignoreTimeScale);
  list("pingpongTime", pingpongTime);
  list("scaleRange", scaleRange);
}

void MivoUITweenScaleButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  if (startAutomatically && TweenScaleEnable) PlayTweenScale();
}

void MivoUITweenScaleButton::PlayTweenScale() {
  TweenScaleEnable = true;
  Pulse(scaleRange.From(), scaleRange.To());
}

// A finger lets go of the grown button: it shrinks first.
void MivoUITweenScaleButton::OnButtonPress(bool press) {
  MivoUINormalButton::OnButtonPress(press);
  if (!press && TweenScaleEnable) Pulse(scaleRange.To(), scaleRange.From());
}

void MivoUITweenScaleButton::Pulse(Vector3 from, Vector3 to) {
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(from);
  const Tween tween = Tween::Scale(Host(), to, pingpongTime).Ease(Ease::QuadInOut).PingPong();
  if (ignoreTimeScale) tween.RealTime();
}

}  // namespace Game

/*
 * Shows and hides a button that pops up and then pulses until it is hidden or clicked. InShow
 * makes a second Show or Hide do nothing, so the pop-up does not start over.
 */
#include "studio/widgets/MivoStartButton.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/screens/MivoMainController.h"

namespace Tamsel {

void MivoStartButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("inShow", InShow);
  list.Operation("Show", &MivoStartButton::Show);
  list.Operation("Hide", &MivoStartButton::Hide);
}

void MivoStartButton::Show() {
  if (InShow) return;
  InShow = true;
  Host().SetActive(true);
  PlayPingpong();
}

void MivoStartButton::Hide() {
  if (!InShow) return;
  InShow = false;
  // Sets the scale back to 1 before the object goes off, so that it is not left at a size from the
  // middle of the animation.
  StopPingpong();
  Host().SetActive(false);
}

void MivoStartButton::OnClick() {
  StopPingpong();
  MivoMainController::EnterScene(MivoSceneID::Map);
}

void MivoStartButton::PlayPingpong() {
  // A tween left from before would pull at the same scale.
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(0));
  Tween::Scale(Host(), Vector3(1), 0.8f)
      .Ease(Ease::ElasticOut)
      .RealTime()
      .OnEnd(this, &MivoStartButton::Breathe);
}

void MivoStartButton::Breathe() {
  // Goes from 1 to 1.1 in a second and back, over and over, until StopPingpong cancels it.
  Tween::Scale(Host(), Vector3(1.1f), 1).Ease(Ease::SineInOut).RealTime().PingPong();
}

void MivoStartButton::StopPingpong() {
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(1));
}

}  // namespace Tamsel

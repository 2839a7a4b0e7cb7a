#include "game/common/PopUp.h"

namespace Game {

Tween PopUp(const Ref<SceneObject>& object, float time, Ease ease) {
  Tween::CancelAll(object);
  object->SetActive(true);  // first: a button then learns its size, to which it comes back from each press
  object->Transform().SetLocalScale(Vector3(0));
  return Tween::Scale(object, Vector3(1), time).Ease(ease);
}

void PopUpAndPulse(const Ref<SceneObject>& button, float time, float pause) {
  PopUp(button, time, Ease::ElasticOut).OnEnd([button, pause] { Pulse(button, pause); });
}

void Pulse(const Ref<SceneObject>& button, float pause) {
  Tween::Scale(button, Vector3(1.1f), 1).Delay(pause).PingPong();
}

}  // namespace Game

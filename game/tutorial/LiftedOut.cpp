#include "game/tutorial/LiftedOut.h"

#include "engine/scene/SceneObject.h"

namespace Game {

void LiftedOut::Lift(SceneObject& object, const Ref<SceneObject>& parent) {
  const Ref<SceneObject> home = object.Parent();
  const Vector3 place = object.Transform().LocalPosition();
  object.SetParent(parent);
  if (const auto lifted = object.Get<LiftedOut>()) return Destroy(lifted);
  const auto lifted = object.Add<LiftedOut>();
  lifted->home_ = home->Transform();
  lifted->place_ = place;
}

Ref<SceneObject> LiftedOut::Home(const SceneObject& object) {
  const auto lifted = object.Get<LiftedOut>();
  return lifted && lifted->home_ ? Ref<SceneObject>(lifted->home_->Host()) : object.Parent();
}

void LiftedOut::OnResized() {
  if (home_) Host().Transform().SetPosition(home_->ToWorld(place_));
}

}  // namespace Game

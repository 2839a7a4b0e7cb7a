// The tray that comes for what is taken off the face, and leaves with it.
#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

class SpaTrayView : public Component {
 public:
  void Show(Callback<> endAction = {});
  void Hide(Callback<> endAction = {});
  // Where a thing lies on it; none for an index without a place.
  Ref<Transform> GetIconPosTrans(int index) const;

  void Members(MemberList& list) override;

 private:
  void Move(Vector3 target, Callback<> endAction);
  Routine MoveTo(Vector3 target, Callback<> endAction);

  Vector3 startPos_{0}, targetPos_{0}, endPos_{0};
  std::vector<Ref<Transform>> iconPosTranses_;
  RoutineHandle move_;
};

}  // namespace Game

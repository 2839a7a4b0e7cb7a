// Marks on a face, one for each place that a tool has to treat.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/Game.h"

namespace Game {

class SpaGuide : public Component {
 public:
  // Shows all but those of the finished places.
  void InitState(const std::vector<int>& finished);

  void Members(MemberList& list) override;

 private:
  std::vector<Ref<SceneObject>> icons_;
};

}  // namespace Game

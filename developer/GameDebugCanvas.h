// What developers of this game want at hand: the next task of the challenge is done at a touch.
#pragma once

#include "engine/ui/Label.h"
#include "game/Game.h"

namespace Game {

class GameDebugCanvas : public Component {
 public:
  // As if the player had finished the activity.
  void FinishTask();

  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Label> taskText_;  // which one is next
};

}  // namespace Game

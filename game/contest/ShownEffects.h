// The effects that are on the stage now. The player, an opponent and a replay set them off by the same rules:
// one that is still alive is not set off again, and a new light takes the place of the old one. How long they
// live is counted as their times are, or a replay with other frames would leave some out.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "game/progress/ContestCategory.h"

namespace Game {

class TeamControl;

// Counts the sixtieths of a second since a side began to dance, however many frames they take. It stands
// still while the game is paused.
class EffectClock {
 public:
  void Tick();
  int Now() const { return static_cast<int>(passed_ * 60 + 0.5); }

 private:
  double passed_ = 0;
};

class ShownEffects {
 public:
  // For this crew, below this root, at this time of the EffectClock. False when it is still alive.
  bool Show(ContestCategory category, int index, const TeamControl& team, const Ref<Transform>& root,
            int time);
  // They go.
  void Clear();

 private:
  struct Shown {
    std::vector<Ref<SceneObject>> objects;
    double end = 0;
  };
  std::map<std::string, Shown> showEffectDic_;
};

}  // namespace Game

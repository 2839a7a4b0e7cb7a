// The rewards at the end of an activity, shared by all scenes: their signals, and which scenes gave a star.
#pragma once

#include <algorithm>
#include <vector>

#include "game/progress/ProgressSignals.h"
#include "studio/modules/MivoModuleBase.h"

namespace Game {

// Of this run of the program.
class ProgressData : public Injectable {
 public:
  const std::vector<MivoSceneID>& SceneFinishStar() const { return scenes_; }
  // Each counts once.
  void AddSceneFinishStar(MivoSceneID scene) {
    if (std::ranges::count(scenes_, scene) == 0) scenes_.push_back(scene);
  }
  void CleanSceneFinishStar() { scenes_.clear(); }

 private:
  std::vector<MivoSceneID> scenes_;
};

class ProgressModule : public MivoModuleBase {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

class GameBounsModule : public MivoModuleBase {
 protected:
  void InitSignals() override;
};

}  // namespace Game

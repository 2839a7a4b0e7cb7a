// What must hold before a step of a story begins.
#pragma once

#include <memory>

#include "game/Game.h"
#include "game/ids/MivoSceneID.h"

namespace Game {

class GameGlobalData;

class FTUEStepCondition {
 public:
  virtual ~FTUEStepCondition() = default;
  virtual bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const = 0;
};

// The player is in this scene.
class FTUEStepSceneCondition final : public FTUEStepCondition {
 public:
  explicit FTUEStepSceneCondition(MivoSceneID curSceneId) : curSceneId_(curSceneId) {}
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;

 private:
  MivoSceneID curSceneId_;
};

// The player has climbed in the ranking and has not seen it yet.
class FTUEStepRankCondition final : public FTUEStepCondition {
 public:
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;
};

// The player has completed this scene so many times.
class FTUEStepSceneCompeteCondition final : public FTUEStepCondition {
 public:
  FTUEStepSceneCompeteCondition(MivoSceneID sceneID, int competeTime)
      : sceneID_(sceneID), competeTime_(competeTime) {}
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;

 private:
  MivoSceneID sceneID_;
  int competeTime_;
};

}  // namespace Game

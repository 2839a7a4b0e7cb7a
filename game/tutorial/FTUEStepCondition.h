// What must hold before a step of a story begins.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>

#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

class GameGlobalData;

enum class EConditionType { SceneCondition = 1, RankCondition, SceneCompeteCondition };
BOOST_DESCRIBE_ENUM(EConditionType, SceneCondition, RankCondition, SceneCompeteCondition)

class FTUEStepCondition {
 public:
  virtual ~FTUEStepCondition() = default;
  virtual EConditionType ConditionType() const = 0;
  virtual bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const = 0;
};

// The player is in this scene.
class FTUEStepSceneCondition final : public FTUEStepCondition {
 public:
  explicit FTUEStepSceneCondition(MivoSceneID curSceneId) : curSceneId_(curSceneId) {}
  EConditionType ConditionType() const override { return EConditionType::SceneCondition; }
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;

 private:
  MivoSceneID curSceneId_;
};

// The player has climbed in the ranking and has not seen it yet.
class FTUEStepRankCondition final : public FTUEStepCondition {
 public:
  EConditionType ConditionType() const override { return EConditionType::RankCondition; }
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;
};

// The player has completed this scene so many times.
class FTUEStepSceneCompeteCondition final : public FTUEStepCondition {
 public:
  FTUEStepSceneCompeteCondition(MivoSceneID sceneID, int competeTime)
      : sceneID_(sceneID), competeTime_(competeTime) {}
  EConditionType ConditionType() const override { return EConditionType::SceneCompeteCondition; }
  bool CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const override;

 private:
  MivoSceneID sceneID_;
  int competeTime_;
};

}  // namespace Game

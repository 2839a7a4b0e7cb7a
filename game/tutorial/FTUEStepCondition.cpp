#include "game/tutorial/FTUEStepCondition.h"

#include "game/progress/GameGlobalData.h"
#include "game/progress/RankCharacterDataView.h"

namespace Game {

bool FTUEStepSceneCondition::CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const {
  return globalData && globalData->CurSceneID() == curSceneId_;
}

bool FTUEStepRankCondition::CheckCondition(const std::shared_ptr<GameGlobalData>& /*globalData*/) const {
  return RankCharacterDataView::Instance()->IsLevelup();
}

bool FTUEStepSceneCompeteCondition::CheckCondition(const std::shared_ptr<GameGlobalData>& globalData) const {
  return globalData &&
         globalData->recordStateModel()->GetInt(std::string(EnumName(sceneID_))) >= competeTime_;
}

}  // namespace Game

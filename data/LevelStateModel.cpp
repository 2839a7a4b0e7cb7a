#include "data/LevelStateModel.h"

namespace Orvane {

void LevelStateData::Members(MemberList& list) {
  list("id", id);
  list("score", score);
  list("xpGained", xpGained);
  list("status", status);
  list("itemsInUse", itemsInUse);
  list("progress", progress);
  list("currenciesEarned", currenciesEarned);
  list("properties", properties);
}

std::string LevelStateData::ToLogString() const {
  return Format("LevelStateData: Id: {0}, Score: {1}, XpGained: {2}, Status: {3}", id, score, xpGained,
                EnumName(status));
}

std::shared_ptr<LevelStateData> LevelStateModel::GetLevel(const std::string& levelConfigId) const {
  if (auto level = GetSharedStateItem(levelConfigId)) return level;
  auto unplayed = std::make_shared<LevelStateData>();
  unplayed->id = levelConfigId;
  return unplayed;
}

std::shared_ptr<GameElementData> LevelStateModel::GetLevelProgress(const std::string& levelConfigId,
                                                                   const KeyName& key) const {
  const auto level = Find(levelConfigId);
  const auto entry = level ? GameElementListExtensions::Find(level->progress, key) : nullptr;
  return entry ? entry->Clone() : GameElementData::CreateState(key, 0);
}

}  // namespace Orvane

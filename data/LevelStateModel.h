// The best result of each level.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <optional>
#include <string>

#include "data/GameElementData.h"
#include "data/ItemData.h"
#include "data/SharedStateModel.h"

namespace Orvane {

enum class MatchStatus { Lost, Pause, Playing, Ready, Won };
BOOST_DESCRIBE_ENUM(MatchStatus, Lost, Pause, Playing, Ready, Won)

class LevelStateData : public Stored<LevelStateData, ISharedData> {
 public:
  std::optional<std::string> id;  // of the level's config
  int score = 0;
  int xpGained = 0;
  MatchStatus status = MatchStatus::Lost;  // at the end of that match
  ListOf<ItemData> itemsInUse;
  ListOf<GameElementData> progress;
  ListOf<GameElementData> currenciesEarned;
  ListOf<GameElementData> properties;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "level_state"; }
  std::string GetId() const override { return id.value_or(""); }
  std::string ToLogString() const override;
};

class LevelStateModel : public SharedStateModel<LevelStateData> {
 public:
  // A copy; for a level that was never played a new record, which is not stored.
  std::shared_ptr<LevelStateData> GetLevel(const std::string& levelConfigId) const;
  bool SetLevel(const LevelStateData& level) { return Save(level); }
  // A copy; a new one of 0 when there is none.
  std::shared_ptr<GameElementData> GetLevelProgress(const std::string& levelConfigId,
                                                    const KeyName& key) const;
};

}  // namespace Orvane

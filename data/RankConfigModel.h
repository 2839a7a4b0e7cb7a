// The ranks that the player reaches with experience.
#pragma once

#include <memory>
#include <string>

#include "data/ConfigModel.h"
#include "data/GameElementData.h"
#include "data/GenericPropertyData.h"

namespace Orvane {

class RankConfigData : public Stored<RankConfigData, IConfigData> {
 public:
  std::string id;
  int index = 0;  // the rank's number
  std::string name;
  int xp = 0;  // whoever has more than this has the rank
  std::string rankUpTextId;
  ListOf<GameElementData> restrictions;
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "rank_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

class RankConfigModel : public ConfigModel<RankConfigData> {
 public:
  // A copy, or none.
  std::shared_ptr<RankConfigData> GetRank(const std::string& id) const;
  // The stored row; none below the first rank.
  std::shared_ptr<RankConfigData> GetRankForXp(int xp) const;
  // The stored rows.
  ListOf<RankConfigData> GetRanks() const { return SortedBy(&RankConfigData::index); }

  // These throw AssertionFailed for an id without a row.
  std::string GetName(const std::string& id) const { return GetConfig(id)->name; }
  int GetXp(const std::string& id) const { return GetConfig(id)->xp; }
  std::string GetRankUpTextId(const std::string& id) const { return GetConfig(id)->rankUpTextId; }
  int GetIndex(const std::string& id) const { return GetConfig(id)->index; }
  ListOf<GameElementData> GetRestrictions(const std::string& id) const { return GetConfig(id)->restrictions; }
};

}  // namespace Orvane

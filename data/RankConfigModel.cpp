#include "data/RankConfigModel.h"

namespace Orvane {

void RankConfigData::Members(MemberList& list) {
  list("id", id);
  list("index", index);
  list("name", name);
  list("xp", xp);
  list("rankUpTextId", rankUpTextId);
  list("restrictions", restrictions);
  list("properties", properties);
}

std::string RankConfigData::ToLogString() const {
  return Format(
      "RankConfigData: Id:{0}, Name: {1}, Xp:{2}, RankUpTextId:{3}, "
      "Index:{4},Restrictions:{5},Properties:{6}",
      id, name, xp, rankUpTextId, index, ArrayString(restrictions), ArrayString(properties));
}

std::shared_ptr<RankConfigData> RankConfigModel::GetRank(const std::string& id) const {
  const auto rank = Find(id);
  return rank ? rank->Clone() : nullptr;
}

std::shared_ptr<RankConfigData> RankConfigModel::GetRankForXp(int xp) const {
  std::shared_ptr<RankConfigData> reached;
  for (const auto& rank : configs_) {
    // Of equal ones the last counts.
    if (rank->xp < xp && (!reached || rank->xp >= reached->xp)) reached = rank;
  }
  return reached;
}

}  // namespace Orvane

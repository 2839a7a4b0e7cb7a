#include "data/StoreConfigModels.h"

#include "engine/device/Application.h"

namespace Orvane {
namespace {

template <class Row>
auto Named(const std::string& name) {
  return [&name, store = LeaderboardConfigModel::GetStoreType()](const Row& row) {
    return row.name == name && (row.store == store || row.store == "all");
  };
}

}  // namespace

void LeaderboardConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("leaderboardId", leaderboardId);
  list("store", store);
}

std::string LeaderboardConfigData::ToLogString() const {
  return Format("{{ LeaderboardConfigData: id:{0} name:{1} leaderboardId:{2} store:{3}}}", id, name,
                leaderboardId, store);
}

void AchievementsConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("achievementId", achievementId);
  list("progress", progress);
  list("store", store);
}

std::string AchievementsConfigData::ToLogString() const {
  return Format("{{ Achievement: id:{0} name:{1} achievementId:{2}progress:{3} store:{4}}}", id, name,
                achievementId, progress, store);
}

std::string LeaderboardConfigModel::GetStoreType() {
  return Application::Platform() == RuntimePlatform::Android ? "google" : "ios";
}

std::string LeaderboardConfigModel::GetLeaderboardId(const std::string& leaderboardName) const {
  const auto row = FindWhere(Named<LeaderboardConfigData>(leaderboardName));
  return row ? row->leaderboardId : "";
}

std::string AchievementsConfigModel::GetAchievementId(const std::string& achievementName) const {
  const auto row = FindWhere(Named<AchievementsConfigData>(achievementName));
  return row ? row->achievementId : "";
}

}  // namespace Orvane

// The ids under which leaderboards and achievements are known to the platform's game services.
#pragma once

#include <string>

#include "data/ConfigModel.h"

namespace Orvane {

class LeaderboardConfigData : public Stored<LeaderboardConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;  // in the game
  std::string leaderboardId;
  std::string store;  // "google", "ios" or "all"

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "leaderboard_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

class AchievementsConfigData : public Stored<AchievementsConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;  // in the game
  std::string achievementId;
  int progress = 0;
  std::string store;  // "google", "ios" or "all"

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "achievement_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// The first row with the name that is for this platform or for all of them counts. Without one the id is
// empty.
class LeaderboardConfigModel : public ConfigModel<LeaderboardConfigData> {
 public:
  static std::string GetStoreType();
  std::string GetLeaderboardId(const std::string& leaderboardName) const;
};

class AchievementsConfigModel : public ConfigModel<AchievementsConfigData> {
 public:
  static std::string GetStoreType() { return LeaderboardConfigModel::GetStoreType(); }
  std::string GetAchievementId(const std::string& achievementName) const;
};

}  // namespace Orvane

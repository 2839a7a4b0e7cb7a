// The player's team and what the player has done for it.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "data/GenericPropertyData.h"
#include "data/StateModel.h"
#include "data/TeamInfo.h"

namespace Orvane {

// The server describes each member of a team so, too.
class TeamStateData : public Stored<TeamStateData, IStateData> {
 public:
  std::shared_ptr<TeamInfo> teamInfo = std::make_shared<TeamInfo>();
  std::int64_t id = 0;  // the player's
  int score = 0;        // the player's best one for the team
  int fansCount = 0;
  std::optional<std::string> playerName;
  std::optional<std::string> playerImage;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "teamState"; }
  std::string ToLogString() const override { return ToJson(*this); }
  // The copy has the same team.
  std::shared_ptr<TeamStateData> Clone() const { return std::make_shared<TeamStateData>(*this); }
};

class TeamStateModel : public StateModel<TeamStateData> {
 public:
  using Text = std::optional<std::string>;

  bool PlayerHasATeam() const { return !GetTeamId().value_or("").empty(); }
  Text GetTeamId() const { return Team().id; }
  Text GetTeamName() const { return Team().name; }
  Text GetTeamCountry() const { return Team().countryId; }

  int GetScore() const { return data_->score; }
  // Only a higher one counts.
  void SetScore(int score);
  Text GetPlayerName() const { return data_->playerName; }
  void SetPlayerName(const Text& name) { Set(data_->playerName, name); }

  // The model's own record.
  std::shared_ptr<TeamStateData> GetState() const { return data_; }
  void SetState(const std::shared_ptr<TeamStateData>& teamStateData);

 private:
  // A record from the server may lack its team.
  TeamInfo Team() const { return data_->teamInfo ? *data_->teamInfo : TeamInfo(); }
  void PerformAfterSync() override { teamStateUpdatedSignal_->Dispatch(); }

  Inject<TeamStateUpdatedSignal> teamStateUpdatedSignal_{this};
};

enum class TeamMedalType { gold, silver, bronze };
BOOST_DESCRIBE_ENUM(TeamMedalType, gold, silver, bronze)

// A team as the game server lists it.
class TeamData {
 public:
  TeamData() = default;
  TeamData(const std::string& teamId, const std::shared_ptr<TeamInfo>& teamInfo, int fansCount, int score,
           int rankChange, const ListOf<GenericPropertyData>& properties = {})
      : id(teamId),
        teamInfo(teamInfo),
        fansCount(fansCount),
        score(score),
        rankChange(rankChange),
        properties(properties) {}

  std::optional<std::string> id;
  std::shared_ptr<TeamInfo> teamInfo = std::make_shared<TeamInfo>();
  int fansCount = 0;
  int score = 0;
  int rankChange = 0;  // places won in the leaderboard
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list);
  std::string ToString() const { return ToJson(*this); }
  // The copy has the same team.
  std::shared_ptr<TeamData> Clone() const;

  // The property itself; a new one, which is not added, when there is none.
  std::shared_ptr<GenericPropertyData> GetProperty(const std::string& id) const;
  int GetMedals(TeamMedalType medalType) const;
};

}  // namespace Orvane

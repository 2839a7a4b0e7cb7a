// The player's crew: two dancers beside the character, chosen from six of the same gender. Which ones they
// are is stored; the six are made anew each time.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/progress/GameRoleDB.h"

namespace Game {

enum class TeamPosition { Left, Right };
BOOST_DESCRIBE_ENUM(TeamPosition, Left, Right)

struct TeamRoleData {
  std::shared_ptr<GameRoleDB> roleDB;
  int teamIndex = 0;                    // 0 to 5
  std::vector<std::string> dressItems;  // ids
  int age = 0;
  std::string infos;  // the text's key

  TeamRoleData() = default;
  TeamRoleData(GameRoleID roleId, std::string name, int teamIndex, std::vector<std::string> dressItems);

  void Members(MemberList& list);

  // One id counts once.
  void AddDress(const std::string& id);
  void AddMakeupData(MivoMakeupCategory category, int index) { roleDB->AddMakeupData(category, index); }
};

// Who can be in a crew, and what the team club offers them to wear.
class GameTeamClubRolesData {
 public:
  using DressSet = std::vector<std::string>;

  GameTeamClubRolesData();

  const ListOf<TeamRoleData>& GetRoleDatas(bool isGirl) const { return isGirl ? girls_ : boys_; }
  // Throws for an index outside 0 to 7.
  static const DressSet& GetDress(bool isGirl, int dressIndex);
  // The categories that go before a set is put on.
  static const std::vector<std::string>& GetRemoveDress(bool isGirl);

 private:
  ListOf<TeamRoleData> girls_, boys_;
};

class TeamData {
 public:
  void Members(MemberList& list);

  // Empties all places.
  void Clear();
  // -1 for an empty place. Whoever owns the record saves it.
  void SetIndex(TeamPosition position, bool isGirl, int index);
  int GetIndex(TeamPosition position, bool isGirl) const;
  // None for an empty place, and for a number that nobody has.
  std::shared_ptr<TeamRoleData> GetRole(TeamPosition position, bool isGirl) const;

  const ListOf<TeamRoleData>& GetRoleDatas(bool isGirl) const { return roles_.GetRoleDatas(isGirl); }
  static const std::vector<std::string>& GetDress(bool isGirl, int dressIndex) {
    return GameTeamClubRolesData::GetDress(isGirl, dressIndex);
  }
  static const std::vector<std::string>& GetRemoveDressCategory(bool isGirl) {
    return GameTeamClubRolesData::GetRemoveDress(isGirl);
  }

  bool HaveSelectTeamRole(RoleGender gender) const { return SelectTeamRoleCount(gender) > 0; }
  int SelectTeamRoleCount(RoleGender gender) const;

 private:
  int girlLeftRole_ = -1;
  int girlRightRole_ = -1;
  int boyLeftRole_ = -1;
  int boyRightRole_ = -1;
  GameTeamClubRolesData roles_;
};

}  // namespace Game

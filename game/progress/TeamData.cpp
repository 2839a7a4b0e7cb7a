#include "game/progress/TeamData.h"

#include <algorithm>

#include "game/progress/CrewDress.h"

namespace Game {
namespace {

using DressSet = GameTeamClubRolesData::DressSet;
using LeaderMakeup = std::vector<std::pair<MivoMakeupCategory, int>>;
using enum MivoMakeupCategory;

const std::vector<std::string> kGirlRemoved = {"girl_bottom",  "girl_top",      "girl_outfitter",
                                               "girl_shoes",   "girl_bracelet", "girl_headdress",
                                               "girl_glasses", "girl_hat"};
const std::vector<std::string> kBoyRemoved = {"boy_bottom",    "boy_top",    "boy_shoes", "boy_headdress",
                                              "boy_outfitter", "boy_helmet", "boy_hat"};

struct Dancer {
  const char* name;
  int age;
  std::vector<std::string> things;  // beside the clothes of the set with the same number
  LeaderMakeup makeup;
};

// The name is a part of the key under which a dancer's outfit is saved, so that each must stand once.
const std::vector<Dancer> kGirls = {
    {"Lily", 15, {"girl_hair_001"}, {{GirlHairColor, 5}, {GirlSkinColor, 0}}},
    {"Zoe", 14, {"girl_hair_002"}, {{Eyebrow, 1}, {Eyecolor, 1}, {GirlHairColor, 2}, {GirlSkinColor, 5}}},
    {"Maya", 13, {"girl_hair_003"}, {{Eyebrow, 2}, {Eyecolor, 2}, {GirlHairColor, 20}, {GirlSkinColor, 4}}},
    {"Ruby", 16, {"girl_hair_004"}, {{Eyebrow, 3}, {Eyecolor, 3}, {GirlHairColor, 9}, {GirlSkinColor, 1}}},
    {"Nina", 12, {"girl_hair_005"}, {{Eyebrow, 4}, {Eyecolor, 4}, {GirlHairColor, 13}, {GirlSkinColor, 2}}},
    {"Cleo", 15, {"girl_hair_006"}, {{Eyebrow, 5}, {Eyecolor, 5}, {GirlHairColor, 17}, {GirlSkinColor, 3}}},
};

const std::vector<Dancer> kBoys = {
    {"Max",
     15,
     {"boy_moustache_007", "boy_beards_005", "boy_hair_006"},
     {{boy_eyebrow, 7}, {BoyHairColor, 5}, {BoySkinColor, 0}}},
    {"Theo",
     14,
     {"boy_beards_008", "boy_hair_010"},
     {{boy_eyebrow, 4}, {Eyecolor_Boy, 1}, {BoyHairColor, 2}, {BoySkinColor, 5}}},
    {"Jay",
     13,
     {"boy_moustache_003", "boy_beards_002", "boy_hair_002"},
     {{boy_eyebrow, 5}, {Eyecolor_Boy, 2}, {BoyHairColor, 20}, {BoySkinColor, 4}}},
    {"Oscar",
     16,
     {"boy_moustache_001", "boy_beards_001", "boy_hair_003"},
     {{boy_eyebrow, 1}, {Eyecolor_Boy, 3}, {BoyHairColor, 9}, {BoySkinColor, 1}}},
    {"Finn",
     12,
     {"boy_moustache_006", "boy_hair_004"},
     {{boy_eyebrow, 3}, {Eyecolor_Boy, 4}, {BoyHairColor, 13}, {BoySkinColor, 2}}},
    {"Leo", 15, {"boy_hair_005"}, {{Eyecolor_Boy, 5}, {BoyHairColor, 17}, {BoySkinColor, 3}}},
};

ListOf<TeamRoleData> MakeRoles(bool isGirl) {
  ListOf<TeamRoleData> roles;
  for (const Dancer& dancer : isGirl ? kGirls : kBoys) {
    const int index = static_cast<int>(roles.size());
    const auto role =
        std::make_shared<TeamRoleData>(isGirl ? GameRoleID::Mivo : GameRoleID::Vade, dancer.name, index,
                                       GameTeamClubRolesData::GetDress(isGirl, index));
    for (const std::string& id : dancer.things) role->AddDress(id);
    role->age = dancer.age;
    role->infos = (isGirl ? "txt_crews_girl" : "txt_crews_boy") + std::to_string(index + 1);
    for (const auto& [category, item] : dancer.makeup) role->AddMakeupData(category, item);
    roles.push_back(role);
  }
  return roles;
}

}  // namespace

TeamRoleData::TeamRoleData(GameRoleID roleId, std::string name, int teamIndex,
                           std::vector<std::string> dressItems)
    : roleDB(std::make_shared<GameRoleDB>(roleId, std::move(name))),
      teamIndex(teamIndex),
      dressItems(std::move(dressItems)) {}

void TeamRoleData::Members(MemberList& list) {
  list("roleDB", roleDB);
  list("teamIndex", teamIndex);
  list("dressItems", dressItems);
  list("age", age);
  list("infos", infos);
}

void TeamRoleData::AddDress(const std::string& id) {
  if (std::ranges::count(dressItems, id) == 0) dressItems.push_back(id);
}

GameTeamClubRolesData::GameTeamClubRolesData() : girls_(MakeRoles(true)), boys_(MakeRoles(false)) {}

const DressSet& GameTeamClubRolesData::GetDress(bool isGirl, int dressIndex) {
  return (isGirl ? kGirlDress : kBoyDress).at(static_cast<std::size_t>(dressIndex));
}

const std::vector<std::string>& GameTeamClubRolesData::GetRemoveDress(bool isGirl) {
  return isGirl ? kGirlRemoved : kBoyRemoved;
}

void TeamData::Members(MemberList& list) {
  list("girlLeftRole", girlLeftRole_);
  list("girlRightRole", girlRightRole_);
  list("boyLeftRole", boyLeftRole_);
  list("boyRightRole", boyRightRole_);
}

void TeamData::Clear() {
  girlLeftRole_ = girlRightRole_ = boyLeftRole_ = boyRightRole_ = -1;
}

void TeamData::SetIndex(TeamPosition position, bool isGirl, int index) {
  if (position == TeamPosition::Left) {
    (isGirl ? girlLeftRole_ : boyLeftRole_) = index;
  } else {
    (isGirl ? girlRightRole_ : boyRightRole_) = index;
  }
}

int TeamData::GetIndex(TeamPosition position, bool isGirl) const {
  if (position == TeamPosition::Left) return isGirl ? girlLeftRole_ : boyLeftRole_;
  return isGirl ? girlRightRole_ : boyRightRole_;
}

std::shared_ptr<TeamRoleData> TeamData::GetRole(TeamPosition position, bool isGirl) const {
  const int index = GetIndex(position, isGirl);
  return FirstWhere(GetRoleDatas(isGirl),
                    [index](const TeamRoleData& role) { return role.teamIndex == index; });
}

int TeamData::SelectTeamRoleCount(RoleGender gender) const {
  const bool isGirl = gender == RoleGender::Female;
  return (GetIndex(TeamPosition::Left, isGirl) != -1) + (GetIndex(TeamPosition::Right, isGirl) != -1);
}

}  // namespace Game

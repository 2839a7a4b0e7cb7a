#include "game/progress/GameRoleStateModel.h"

namespace Game {

void GameRoleStateData::Members(MemberList& list) {
  list("curGameRoleId", curGameRoleId);
  list("roleDB", roleDB);
  list("roleBaiscDB", roleBaiscDB);
  list("selectRoleDB", selectRoleDB);
  list("roleDataDic", roleDataDic);
  list("TeamData", TeamData);
  list("girlTeamDress", girlTeamDress);
  list("boyTeamDress", boyTeamDress);
}

bool GameRoleStateModel::ValidateInit() {
  if (!data_->TeamData) data_->TeamData = std::make_shared<::Game::TeamData>();
  return true;
}

void GameRoleStateModel::UpdateRoleData(const std::string& roleId, const std::string& data) {
  data_->roleDataDic[roleId] = data;
  Save();
}

int GameRoleStateModel::GetRoleTeamDressIndex(bool isGirl, int memberIndex) const {
  const int* outfit = (isGirl ? data_->girlTeamDress : data_->boyTeamDress).Find(std::to_string(memberIndex));
  return outfit ? *outfit : memberIndex;
}

void GameRoleStateModel::SetRoleTeamDressIndex(bool isGirl, int memberIndex, int dressIndex) {
  (isGirl ? data_->girlTeamDress : data_->boyTeamDress)[std::to_string(memberIndex)] = dressIndex;
  Save();
}

}  // namespace Game

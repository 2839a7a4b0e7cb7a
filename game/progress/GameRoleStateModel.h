// The player's characters: which one is played, how each looks, and the crew.
#pragma once

#include <memory>
#include <string>

#include "data/StateModel.h"
#include "game/progress/TeamData.h"

namespace Game {

class GameRoleStateData : public Stored<GameRoleStateData, IStateData> {
 public:
  GameRoleID curGameRoleId = GameRoleID::Mivo;
  ListOf<GameRoleDB> roleDB;
  ListOf<GameRoleDB> roleBaiscDB;
  std::shared_ptr<GameRoleDB> selectRoleDB = std::make_shared<GameRoleDB>();
  TextMap<std::string> roleDataDic;
  std::shared_ptr<::Game::TeamData> TeamData = std::make_shared<::Game::TeamData>();
  // The outfit of each member of the crew, by the member's number.
  TextMap<int> girlTeamDress, boyTeamDress;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "GameRoleState"; }
  std::string ToLogString() const override { return "GameRoleStateData"; }
};

class GameRoleStateModel : public StateModel<GameRoleStateData> {
 public:
  GameRoleID curGameRoleId() const { return data_->curGameRoleId; }
  void SetCurGameRoleId(GameRoleID id) { Set(data_->curGameRoleId, id); }

  // The record's own parts. Whoever changes them calls PublicSave.
  ListOf<GameRoleDB>& roleDB() { return data_->roleDB; }
  ListOf<GameRoleDB>& roleBaiscDB() { return data_->roleBaiscDB; }
  const std::shared_ptr<GameRoleDB>& selectRoleDB() const { return data_->selectRoleDB; }
  TextMap<std::string>& roleDataDic() { return data_->roleDataDic; }
  const std::shared_ptr<::Game::TeamData>& TeamData() const { return data_->TeamData; }
  bool PublicSave() { return Save(); }
  // A text of any kind that belongs to a role.
  void UpdateRoleData(const std::string& roleId, const std::string& data);

  // A member of the crew wears the outfit of its own number until another is chosen.
  int GetRoleTeamDressIndex(bool isGirl, int memberIndex) const;
  void SetRoleTeamDressIndex(bool isGirl, int memberIndex, int dressIndex);

 protected:
  // What a server or an older version may have left out.
  bool ValidateInit() override;
  void PerformAfterSync() override { ValidateInit(); }
};

}  // namespace Game

#include "game/contest/ContestData.h"

#include "engine/core/Random.h"
#include "game/common/CharacterImageGraber.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/KvRandom.h"

namespace Game {

void ContestData::OnInjected() {
  const auto& record = globalData_->recordStateModel();
  FirstTimeFlowFinished = record->ShowCompleteTimes() > 0;
  WinNumber = record->contestWinCount();

  if (const auto& challenge = globalData_->m_curChallengeData) {
    OpponentChallengeData = challenge->GetChallengerData();
    ChallengeLocationData = challenge->GetLocationData();
  } else {
    OpponentChallengeData = std::make_shared<GameChallengerData>();
    OpponentChallengeData->Init();
    ChallengeLocationData = std::make_shared<GameChallengeLocationData>();
    using enum EChallengeLocationType;
    ChallengeLocationData->m_locationType = KvRandom::Bool() ? Street : Subway;
  }
  OpponentChallengeData->roleGender = globalData_->ConverseRoleGender();
}

void ContestData::InitMineData() {
  const RoleGender gender = globalData_->CurRoleGender();
  MineChallengeData = std::make_shared<GameChallengerData>();
  MineChallengeData->roleGender = gender;
  MineChallengeData->SetName(gender,
                             globalData_->recordStateModel()->GetRoleNameByRoleID(globalData_->GetRoleId()));
  MineChallengeData->SetHead(gender, CharacterImageGraber::Instance()->GrabSprite());
}

void ContestData::InitOpponentData() {
  const RoleGender gender = OpponentChallengeData->roleGender;
  OpponentEffectData = ContestGlobalData::GetRandomEffectList();
  OppoentGameSkillsDatas = contestGlobalData_->GetRandomAnimData(gender, 2);

  const auto& team = globalData_->gameRoleStateModel()->TeamData();
  OpponentTeamRoleDatas.clear();
  for (int i = team->SelectTeamRoleCount(Opposite(gender)); i > 0; --i) {
    const auto member = std::make_shared<TeamRoleData>();
    member->roleDB = std::make_shared<GameRoleDB>();
    member->roleDB->roleID = gender == RoleGender::Female ? GameRoleID::Mivo : GameRoleID::Vade;
    member->teamIndex = Random::Int(0, 6);
    member->dressItems = GameCreateRoleTool::GetRandomDressData(gender);
    OpponentTeamRoleDatas.push_back(member);
  }

  OpponentGameRoleDB = OpponentChallengeData->GetRoleDB(gender);
  OppoentDressData = OpponentChallengeData->challengerDress(gender);
}

void ContestData::InitOpponentMusic() {
  do {
    OpponentMusicIndex = Random::Int(1, PartyCategoryExtensions::GetCount(ContestCategory::Music) + 1);
  } while (OpponentMusicIndex == MineMusicIndex);
}

}  // namespace Game

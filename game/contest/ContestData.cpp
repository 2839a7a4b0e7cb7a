#include "game/contest/ContestData.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/common/CharacterImageGraber.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/values/KvRandom.h"

namespace Game {
namespace {

// Shares nothing with what others wear, as far as chance finds such an outfit.
std::vector<std::string> DressUnlike(const std::vector<std::string>& worn, RoleGender gender) {
  constexpr int kTries = 30;
  std::vector<std::string> dress;
  for (int i = 0; i < kTries; ++i) {
    dress = GameCreateRoleTool::GetRandomDressData(gender);
    if (std::ranges::find_first_of(dress, worn) == dress.end()) break;
  }
  return dress;
}

// Nobody in a crew is another's twin: colours far from each other, other eyes, another face.
std::shared_ptr<TeamRoleData> MakeMember(const GameChallengerData& leader, int face, int number) {
  constexpr int kFaces = 6, kHairColours = 21, kSkins = 6;
  const auto member = std::make_shared<TeamRoleData>();
  member->teamIndex = (face + number) % kFaces;
  member->roleDB = std::make_shared<GameRoleDB>();
  member->roleDB->roleID = leader.roleGender == RoleGender::Female ? GameRoleID::Mivo : GameRoleID::Vade;
  member->roleDB->SetColours((leader.SkinColorIndex + number * kSkins / 3) % kSkins,
                             (leader.hairColorIndex + number * kHairColours / 3) % kHairColours,
                             1 + member->teamIndex);
  return member;
}

}  // namespace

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

  OpponentGameRoleDB = OpponentChallengeData->GetRoleDB(gender);
  OppoentDressData = OpponentChallengeData->challengerDress(gender);

  const int members = globalData_->gameRoleStateModel()->TeamData()->SelectTeamRoleCount(Opposite(gender));
  const int face = Random::Int(0, 6);
  std::vector<std::string> worn = OppoentDressData;
  OpponentTeamRoleDatas.clear();
  for (int i = 1; i <= members; ++i) {
    const auto member = MakeMember(*OpponentChallengeData, face, i);
    member->dressItems = DressUnlike(worn, gender);
    worn.insert(worn.end(), member->dressItems.begin(), member->dressItems.end());
    OpponentTeamRoleDatas.push_back(member);
  }
}

void ContestData::InitOpponentMusic() {
  const int count = PartyCategoryExtensions::GetCount(ContestCategory::Music);
  do {
    OpponentMusicIndex = Random::Int(1, count + 1);
  } while (OpponentMusicIndex == MineMusicIndex && count > 1);
}

}  // namespace Game

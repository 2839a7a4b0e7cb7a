#include "game/activities/dance-studio/GameDanceStudioData.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "engine/core/Random.h"

namespace Game {
namespace {

constexpr DanceStudioSkillData kLevels[] = {{1, 2},  {2, 3},  {3, 3},  {4, 3},  {5, 3},  {6, 4},  {7, 4},
                                            {8, 4},  {9, 4},  {10, 4}, {11, 5}, {12, 5}, {13, 5}, {14, 5},
                                            {15, 5}, {16, 5}, {17, 5}, {18, 6}, {19, 6}, {20, 6}};
constexpr int kHighest = static_cast<int>(std::size(kLevels));

GameStudioAnimationData Move(SkillIcon icon, const std::string& clip) {
  return {std::make_shared<KvAnimationData>(clip, "", KvWrapMode::Once), icon};
}

}  // namespace

GameDanceStudioData::GameDanceStudioData()
    : gameStudioAnimationDatas_(
          {Move(SkillIcon::SkillIcon_Body, "study_rotate"), Move(SkillIcon::SkillIcon_Hand, "study_hand"),
           Move(SkillIcon::SkillIcon_Head, "study_jump"), Move(SkillIcon::SkillIcon_Foot, "study_leg")}) {}

int GameDanceStudioData::GetCurSkillLevel() const {
  return static_cast<int>(recordStateModel_->GYMLevel() + 0.5f);
}

const DanceStudioSkillData& GameDanceStudioData::GetStudioSkillData() const {
  return kLevels[std::clamp(GetCurSkillLevel(), 1, kHighest) - 1];
}

KvAnimation GameDanceStudioData::GetFaultAniData() const {
  return gameGlobalData_->CurRoleIsGirl() ? AnimationConfig::MATCH_LOSE02 : AnimationConfig::MATCH_LOSE01_B;
}

void GameDanceStudioData::GetDifficultAnimationData() {
  const int count = static_cast<int>(gameStudioAnimationDatas_.size());
  int index = Random::Int(0, count);
  if (index == fontSkillIndex_) index = (index + 1) % count;
  fontSkillIndex_ = index;
  m_CurStudioAnimationDatas.push_back(gameStudioAnimationDatas_[static_cast<std::size_t>(index)]);
}

void GameDanceStudioData::SetFinishStepData() {
  ++m_CurRounds;
  ++m_CurStep;
  for (const int rounds : {m_FirstStarRounds, m_SecondStarRounds, m_ThirdStarRounds}) {
    if (m_CurRounds >= rounds) m_CurStarCount = rounds;
  }
}

void GameDanceStudioData::Reset() {
  m_CurStudioAnimationDatas.clear();
  m_TryAgain = m_SkillIconCanTouch = false;
  m_CurRounds = m_CurStarCount = 0;
  m_CurStep = 1;
}

void GameDanceStudioData::ReduceLevel() {
  // Trainings raise it on and on, but far beyond the last row half a level less changes nothing.
  recordStateModel_->SetGYMLevel(std::min<float>(recordStateModel_->GYMLevel(), kHighest) - 0.5f);
}

}  // namespace Game

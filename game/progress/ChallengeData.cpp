#include "game/progress/ChallengeData.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "game/progress/GameGlobalData.h"
#include "studio/modules/MivoRoot.h"

namespace Game {

std::string GameChallengeLocationData::GetLocationBg() const {
  return m_locationType == EChallengeLocationType::Street ? "UI/location02" : "UI/location";
}

void GameTaskData::Members(MemberList& list) {
  list("m_sceneID", m_sceneID);
  list("m_taskName", m_taskName);
  list("m_complete", m_complete);
  list("m_taskComplete", m_taskComplete);
}

void ChallengeData::Members(MemberList& list) {
  list("m_locationData", m_locationData);
  list("m_challengerData", m_challengerData);
  list("m_taskDatas", m_taskDatas);
  list("m_isNew", m_isNew);
  list("m_id", m_id);
  list("m_rank", m_rank);
  list("m_winBattle", m_winBattle);
  list("m_totalBattles", m_totalBattles);
  list("m_nextID", m_nextID);
}

void ChallengeData::Init() {
  m_locationData = std::make_shared<GameChallengeLocationData>();
  m_locationData->m_locationType = createType();
  m_challengerData = std::make_shared<GameChallengerData>();
  m_challengerData->Init();
  m_isNew = true;
}

EChallengeLocationType ChallengeData::createType() {
  using enum EChallengeLocationType;
  static EChallengeLocationType last{};
  static int repeats = 0;
  const EChallengeLocationType drawn = Random::Float(0, 2) >= 1 ? Street : Subway;
  if (drawn == last) return ++repeats <= 2 ? drawn : drawn == Street ? Subway : Street;
  last = drawn;
  repeats = 0;
  return drawn;
}

void ChallengeData::CalculateValue(int index) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  const int wins = record->contestWinCount(), losses = record->contestLoseCount();
  m_rank = std::max(100 - 10 * wins, 1) + index % 3 + losses % 10;
  const int luck = Random::Int(-5, 5);
  const int more = Random::Int(0, 10);
  m_totalBattles = static_cast<int>(std::pow(static_cast<float>(wins), 1.5f) + 0.5f) + more + 2;
  // The better the place, the more of them are won.
  const auto percent = static_cast<float>(90 - 0.65 * m_rank + luck);
  m_winBattle = static_cast<int>(percent / 100 * static_cast<float>(m_totalBattles));
}

ListOf<GameTaskData> ChallengeData::Tasks() const {
  ListOf<GameTaskData> tasks = m_taskDatas;
  std::erase_if(tasks, [](const auto& task) { return !GameGlobalData::HasScene(task->m_sceneID); });
  return tasks;
}

void ChallengeData::ResetTaskComplete() {
  for (const auto& task : m_taskDatas) task->m_taskComplete = false;
}

void ChallengeData::ResetComplete() {
  for (const auto& task : m_taskDatas) task->m_complete = false;
}

bool ChallengeData::CheckTaskComplete() const {
  return !GetNextTask();
}

bool ChallengeData::CheckTaskComplete(MivoSceneID scene) const {
  const auto task = FirstWhere(m_taskDatas, [scene](const auto& item) { return item.m_sceneID == scene; });
  return task && task->m_complete;
}

bool ChallengeData::CheckHasTask(MivoSceneID scene) const {
  return std::ranges::any_of(m_taskDatas, [scene](const auto& task) { return task->m_sceneID == scene; });
}

void ChallengeData::SetComplete(MivoSceneID scene) {
  for (const auto& task : m_taskDatas) {
    if (task->m_sceneID != scene) {
      task->m_taskComplete = false;
    } else if (!task->m_complete) {
      task->m_complete = task->m_taskComplete = true;
    }
  }
}

void ChallengeData::SetAllComplete() {
  for (const auto& task : m_taskDatas) task->m_complete = true;
}

std::shared_ptr<GameTaskData> ChallengeData::GetNextTask() const {
  return GetNextTask(MivoSceneID::None);
}

std::shared_ptr<GameTaskData> ChallengeData::GetNextTask(MivoSceneID otherThan) const {
  return FirstWhere(Tasks(),
                    [&](const auto& task) { return !task.m_complete && task.m_sceneID != otherThan; });
}

}  // namespace Game

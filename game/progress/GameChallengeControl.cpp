#include "game/progress/GameChallengeControl.h"

#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/core/Number.h"
#include "engine/core/Random.h"
#include "kernel/ModelSignals.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"

namespace Game {
namespace {

constexpr int kAtEnd = 99;           // behind all that there can be
constexpr int kMostOpen = 3;         // challenges
constexpr int kChainEnd = 8;         // battles after which chance alone decides
constexpr int kLastIds[] = {9, 10};  // not in the chain: they come at its second and at its last battle

using Id = MivoSceneID;

struct ChallengeTemplate {
  int nextID;
  std::array<MivoSceneID, 3> tasks;  // None: no such task
};

// By their ids, from 1.
constexpr ChallengeTemplate kTemplates[] = {
    {2, {Id::DanceStudio, Id::DressUp, Id::None}},    {3, {Id::TeamClub, Id::Makeup, Id::DressUp}},
    {4, {Id::Makeup, Id::DanceStudio, Id::Photo}},    {5, {Id::DressUp, Id::TeamClub, Id::Makeup}},
    {6, {Id::DanceStudio, Id::Photo, Id::DressUp}},   {7, {Id::TeamClub, Id::DanceStudio, Id::Makeup}},
    {8, {Id::DressUp, Id::TeamClub, Id::Makeup}},     {9, {Id::DanceStudio, Id::DressUp, Id::Photo}},
    {10, {Id::DanceStudio, Id::Clinic, Id::DressUp}}, {2, {Id::Spa, Id::Makeup, Id::DressUp}},
};

bool IsLast(int id) {
  return std::ranges::count(kLastIds, id) > 0;
}

bool IsKnown(int id) {
  return id >= 1 && id <= static_cast<int>(std::size(kTemplates));
}

// The activity of the task with this number; None for any other key.
MivoSceneID TaskOf(const ChallengeData& challenge, const std::string& key) {
  const int index = ParseInt32(key).value_or(-1);
  const auto tasks = challenge.Tasks();
  const bool isTask = index >= 0 && index < static_cast<int>(tasks.size());
  return isTask ? tasks[static_cast<std::size_t>(index)]->m_sceneID : MivoSceneID::None;
}

std::shared_ptr<ChallengeData> Make(int id) {
  const ChallengeTemplate& source = kTemplates[id - 1];
  const auto data = std::make_shared<ChallengeData>();
  data->m_id = id;
  data->m_nextID = source.nextID;
  for (const MivoSceneID scene : source.tasks) {
    if (scene == MivoSceneID::None) continue;
    const auto task = std::make_shared<GameTaskData>();
    task->m_sceneID = scene;
    task->m_taskName =
        "txt_missions" + std::to_string(id) + "_" + std::to_string(data->m_taskDatas.size() + 1);
    data->m_taskDatas.push_back(task);
  }
  data->Init();
  return data;
}

// A stored one may have lost its opponent or its place: both are drawn anew.
void Complete(ChallengeData& challenge) {
  if (!challenge.GetLocationData() || !challenge.GetChallengerData()) challenge.Init();
}

}  // namespace

std::shared_ptr<GameChallengeControl> GameChallengeControl::Instance() {
  return MivoRoot::GetInstance<GameChallengeControl>();
}

void GameChallengeControl::OnInjected() {
  InitChallengeDataList();
  for (std::size_t i = 0; i < List().size(); ++i) List()[i]->CalculateValue(static_cast<int>(i));
  sceneCompleteSignal_->AddListener(this, &GameChallengeControl::OnSceneComplete);
  syncStatesSignal_->AddListener(this, &GameChallengeControl::OnStateSync);
}

// The models have read their records anew by now.
void GameChallengeControl::OnStateSync(const std::vector<std::string>& /*ids*/) {
  InitChallengeDataList();
  if (gameGlobalData_->m_curChallengeData) gameGlobalData_->m_curChallengeData = CurrentChallengeData();
}

void GameChallengeControl::InitChallengeDataList() {
  const auto& list = recordState_->ChallengeDataList();
  if (!list || list->empty()) {
    gameDB_->Batch([this] {
      const Challenge first = Make(1);
      recordState_->SetChallengeDataList({first});
      recordState_->SetCurChallengeData(first);
      recordState_->SetCurrAddChallengeID(first->m_nextID);
    });
    return;
  }
  const Challenge& stored = recordState_->CurChallengeData();
  for (const Challenge& item : *list) Complete(*item);
  if (!stored) return;
  Complete(*stored);
  // A stored record holds the current one twice. It is one again, or the map and the activities would see
  // different tasks done. Other versions note them in the current one alone.
  const auto open = std::ranges::find(List(), stored->m_id, [](const Challenge& item) { return item->m_id; });
  if (open == List().end() || *open == stored) return;
  *open = stored;
  SaveChallengeDatas();
}

// ---- The open ones

const ListOf<ChallengeData>& GameChallengeControl::ChallengeDatas() {
  const auto& list = recordState_->ChallengeDataList();
  if (!list || list->empty()) InitChallengeDataList();
  return List();
}

ListOf<ChallengeData> GameChallengeControl::OldChallengeDatas() {
  ListOf<ChallengeData> old = ChallengeDatas();
  std::erase_if(old, [](const Challenge& item) { return item->m_isNew; });
  return old;
}

GameChallengeControl::Challenge GameChallengeControl::CurrentChallengeData() {
  const auto control = Instance();
  return control ? control->recordState_->CurChallengeData() : nullptr;
}

bool GameChallengeControl::HasOpenTask(MivoSceneID place) {
  const Challenge challenge = CurrentChallengeData();
  return challenge && std::ranges::any_of(challenge->Tasks(), [place](const auto& task) {
           return !task->m_complete && (place == MivoSceneID::None || task->m_sceneID == place);
         });
}

void GameChallengeControl::SetChallengeData(const Challenge& data) {
  // Whoever asks may hold it from before the game server has replaced the record.
  const bool isOpen = std::ranges::count(List(), data) > 0;
  const Challenge open =
      isOpen ? data : FirstWhere(List(), [&](const ChallengeData& item) { return item.m_id == data->m_id; });
  const Challenge current = open ? open : data;
  gameGlobalData_->m_curChallengeData = current;
  recordState_->SetCurChallengeData(current);
}

int GameChallengeControl::GetChallengeIndex(int id) {
  const auto& list = List();
  const auto found = std::ranges::find(list, id, [](const Challenge& item) { return item->m_id; });
  return found == list.end() ? 0 : static_cast<int>(found - list.begin());
}

void GameChallengeControl::SaveChallengeDatas() {
  recordState_->SetChallengeDataList(List());
}

// ---- Tasks

void GameChallengeControl::OnSceneComplete(MivoSceneID sceneID) {
  const Challenge current = CurrentChallengeData();
  if (!current) return;
  current->SetComplete(sceneID);
  SaveChallengeDatas();
}

void GameChallengeControl::Follow(const ChallengeData& challenge, const std::string& key) {
  const bool isBattle = key == "Contest";
  if (isBattle && !challenge.CheckTaskComplete()) {
    MivoMainController::ShowPopup("TextDialog", IModalMaskType::Masked);
    return;
  }
  const MivoSceneID scene = isBattle ? MivoSceneID::Contest : TaskOf(challenge, key);
  const bool isHere = scene == MivoRoot::GetInstance<GameGlobalData>()->CurSceneID();
  if (scene != MivoSceneID::None && !isHere) MivoMainController::EnterScene(scene);
}

void GameChallengeControl::FollowNext() {
  Challenge next = FirstWhere(ChallengeDatas(), [](const auto& item) { return item.CheckTaskComplete(); });
  if (!next) next = CurrentChallengeData();
  if (!next) next = ChallengeDatas().front();
  SetChallengeData(next);
  Follow(*next, "Contest");
}

void GameChallengeControl::OnClickNextButton() {
  const Challenge current = CurrentChallengeData();
  if (!current || !current->CheckHasTask(gameGlobalData_->CurSceneID())) {
    MivoMainController::EnterScene(MivoSceneID::Map);
    return;
  }
  const auto task = current->GetNextTask();
  MivoMainController::EnterScene(task ? task->m_sceneID : MivoSceneID::Contest);
}

// ---- After a battle

void GameChallengeControl::SetChallengeComplete() {
  const Challenge current = CurrentChallengeData();
  if (!current || !current->CheckTaskComplete()) return;
  preChallengeData_ = current;
  auto& list = List();
  int index = kAtEnd;
  for (int i = static_cast<int>(list.size()) - 1; i >= 0 && index == kAtEnd; --i) {
    if (list[static_cast<std::size_t>(i)]->m_id == current->m_id) index = i;
  }
  if (index != kAtEnd) list.erase(list.begin() + index);
  gameDB_->Batch([&] { AddNewChallenge(index); });
}

void GameChallengeControl::AddNewChallenge(int index) {
  const int battles = recordState_->ShowCompleteTimes();
  if (battles > kChainEnd) {
    RandomNewTask(std::size(kTemplates), 2, kAtEnd);
  } else {
    if (battles < kChainEnd) AddChainChallenge(index);
    if (battles == 2) {
      const int pick = kLastIds[Random::Int(0, 2)];
      recordState_->SetHistoryAddChallengeID(pick);
      CreateChallenge(pick, index);
    } else if (battles == kChainEnd) {
      CreateChallenge(recordState_->HistoryAddChallengeID() == 9 ? 10 : 9, index);
    }
    std::ranges::stable_sort(List(), {}, [](const Challenge& item) { return item->m_id; });
  }
  const auto& list = List();
  if (list.size() < kMostOpen &&
      std::ranges::all_of(list, [](const auto& item) { return IsLast(item->m_id); })) {
    RandomNewTask(8, 1, index);
  }
  SetChallengeData(ChallengeDatas().front());
}

void GameChallengeControl::AddChainChallenge(int index) {
  const int id = recordState_->CurrAddChallengeID();
  CreateChallenge(id, index);
  if (IsKnown(id)) recordState_->SetCurrAddChallengeID(kTemplates[id - 1].nextID);
}

void GameChallengeControl::CreateChallenge(int id, int index) {
  auto& list = List();
  if (IsKnown(id)) {
    const Challenge data = Make(id);
    data->CalculateValue(GetChallengeIndex(id));
    const bool isInside = index >= 0 && index < static_cast<int>(list.size());
    list.insert(isInside ? list.begin() + index : list.end(), data);
  }
  SaveChallengeDatas();
}

void GameChallengeControl::RandomNewTask(int maxID, int minID, int index) {
  const int free = std::clamp(kMostOpen - static_cast<int>(List().size()), 0, kMostOpen);
  const float luck = Random::Float(0, 1);
  std::vector<int> pool;
  for (int id = minID; id <= maxID; ++id) {
    if (std::ranges::none_of(List(), [id](const Challenge& item) { return item->m_id == id; }))
      pool.push_back(id);
  }
  int first = -1;
  for (int i = free; i > 0; --i) {
    // Without any challenge the player could never battle again: the first one comes in any case.
    const bool isNeeded = List().empty();
    if (!isNeeded && static_cast<float>(i) / kMostOpen <= luck) continue;
    const int place = Random::Int(0, static_cast<int>(pool.size()));
    if (place != first) CreateChallenge(pool[static_cast<std::size_t>(place)], index);
    pool.erase(pool.begin() + place);
    if (first < 0) first = place;
  }
}

}  // namespace Game

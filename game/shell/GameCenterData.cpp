#include "game/shell/GameCenterData.h"

#include <algorithm>

#include "game/shell/MivoGcGpgsService.h"
#include "studio/MivoRoot.h"

namespace Game {

void GameCenterRecordData::Members(MemberList& list) {
  list("trophyDatasList", trophyDatasList);
  list("fashionDesignerAchievementsList", fashionDesignerAchievementsList);
  list("leagueAchievementList", leagueAchievementList);
  list("receivedClothesList", receivedClothesList);
  list("unreadRewards", unreadRewards);
  list("makeUpAchievementsList", makeUpAchievementsList);
  list("crewAchievementsList", crewAchievementsList);
  list("danceMoveAchievementList", danceMoveAchievementList);
  list("completeGymTime", completeGymTime);
  list("completeHairSalonTime", completeHairSalonTime);
  list("winTournamentTime", winTournamentTime);
  list("unreadAchievements", unreadAchievements);
  list("needAutoShowSuitCategory", needAutoShowSuitCategory);
  list("hasShowedFingerTip", hasShowedFingerTip);
}

std::string GameCenterRecordData::ToLogString() const {
  return "polishPopAchievementsListCount:" + std::to_string(fashionDesignerAchievementsList.size());
}

int GameCenterRecordModel::AddNew(std::vector<std::string> GameCenterRecordData::*ids,
                                  const std::string& id) {
  auto& list = (*data_).*ids;
  if (std::ranges::count(list, id) > 0) return 0;
  list.push_back(id);
  Save();
  return static_cast<int>(list.size());
}

// ---- GameCenterData

struct GameCenterData::Family {
  std::string_view name;
  struct {
    int count, fans;
  } steps[3];
};

namespace {

constexpr std::string_view kStepNames[] = {"_i", "_ii", "_iii"};
constexpr int kTrophies = 9;

}  // namespace

std::shared_ptr<GameCenterData> GameCenterData::Instance() {
  return MivoRoot::GetInstance<GameCenterData>();
}

void GameCenterData::OnInjected() {
  if (!recordModel->TrophyDatasList().empty()) return;
  ListOf<TrophyData> trophies;
  for (int i = 1; i <= kTrophies; ++i) trophies.push_back(std::make_shared<TrophyData>(TrophyData{i, 0}));
  recordModel->SetTrophyDatasList(trophies);
}

void GameCenterData::Reach(const Family& family, int count) {
  for (std::size_t i = 0; i < std::size(family.steps); ++i) {
    if (family.steps[i].count != count) continue;
    if (family.steps[i].fans > 0) _gameGlobalData->AddFans(family.steps[i].fans);
    const std::string name = "achievement_" + std::string(family.name) + std::string(kStepNames[i]);
    MivoGcGpgsService::Instance()->SetAchievementProgressByName(name, 100);
    Log::Error("Achievement " + name);
  }
}

void GameCenterData::AddGymCompleteTimes() {
  recordModel->SetCompleteGymTime(recordModel->CompleteGymTime() + 1);
  Reach({"fitnessfreak", {{2, 25}, {5, 50}, {20, 250}}}, recordModel->CompleteGymTime());
}

void GameCenterData::SetFashionDesignerAchievements(const std::string& itemId) {
  Reach({"fashionista", {{5, 25}, {25, 50}, {50, 100}}},
        recordModel->AddNew(&GameCenterRecordData::fashionDesignerAchievementsList, itemId));
}

void GameCenterData::SetCrewAchievements(const std::string& crewId) {
  Reach({"dreamteam", {{2, 25}, {4, 50}, {6, 100}}},
        recordModel->AddNew(&GameCenterRecordData::crewAchievementsList, crewId));
}

void GameCenterData::SetDanceAchievements(const std::string& danceID) {
  Reach({"choreographystar", {{3, 25}, {8, 50}, {16, 100}}},
        recordModel->AddNew(&GameCenterRecordData::danceMoveAchievementList, danceID));
}

void GameCenterData::SetMakeUpAchievements(const std::string& itemId) {
  Reach({"makeovermagician", {{5, 0}, {25, 0}, {50, 0}}},
        recordModel->AddNew(&GameCenterRecordData::makeUpAchievementsList, itemId));
}

}  // namespace Game

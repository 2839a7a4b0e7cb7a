#include "game/progress/GameCenterData.h"

#include <algorithm>

#include "game/progress/MivoGcGpgsService.h"
#include "studio/modules/MivoRoot.h"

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

bool GameCenterRecordModel::AddNew(Ids ids, const std::string& id) {
  auto& list = (*data_).*ids;
  if (std::ranges::count(list, id) > 0) return false;
  list.push_back(id);
  Save();
  return true;
}

// ---- GameCenterData

namespace {

struct Family {
  std::string_view name;
  std::array<int, 3> goals, fans;
  std::vector<std::string> GameCenterRecordData::*ids = nullptr;  // what has been counted; none for trainings
};

// In the order of the enumeration.
constexpr Family kFamilies[] = {
    {"fitnessfreak", {2, 5, 20}, {25, 50, 250}},
    {"fashionista", {5, 25, 50}, {25, 50, 100}, &GameCenterRecordData::fashionDesignerAchievementsList},
    {"dreamteam", {2, 4, 6}, {25, 50, 100}, &GameCenterRecordData::crewAchievementsList},
    {"choreographystar", {3, 8, 16}, {25, 50, 100}, &GameCenterRecordData::danceMoveAchievementList},
    {"makeovermagician", {5, 25, 50}, {0, 0, 0}, &GameCenterRecordData::makeUpAchievementsList},
};
constexpr std::string_view kStepNames[] = {"_i", "_ii", "_iii"};
constexpr int kTrophies = 9;

const Family& Of(AchievementFamily family) {
  return kFamilies[static_cast<std::size_t>(family)];
}

}  // namespace

std::shared_ptr<GameCenterData> GameCenterData::Instance() {
  return MivoRoot::GetInstance<GameCenterData>();
}

void GameCenterData::OnInjected() {
  if (!recordModel_->TrophyDatasList().empty()) return;
  ListOf<TrophyData> trophies;
  for (int i = 1; i <= kTrophies; ++i) trophies.push_back(std::make_shared<TrophyData>(TrophyData{i, 0}));
  recordModel_->SetTrophyDatasList(trophies);
}

AchievementProgress GameCenterData::ProgressOf(AchievementFamily family) const {
  const auto ids = Of(family).ids;
  return {ids ? recordModel_->CountOf(ids) : recordModel_->CompleteGymTime(), Of(family).goals};
}

void GameCenterData::Reach(AchievementFamily family, int count) {
  const auto& [name, goals, fans, ids] = Of(family);
  const auto goal = std::ranges::find(goals, count);
  if (goal == goals.end()) return;
  const auto step = static_cast<std::size_t>(goal - goals.begin());
  if (fans[step] > 0) gameGlobalData_->AddFans(fans[step]);
  const std::string achievement = "achievement_" + std::string(name) + std::string(kStepNames[step]);
  MivoGcGpgsService::Instance()->SetAchievementProgressByName(achievement, 100);
  Log::Info("Achievement " + achievement);
}

void GameCenterData::Count(AchievementFamily family, const std::string& id) {
  MivoRoot::GetInstance<IGameDB>()->Batch([&] {
    if (recordModel_->AddNew(Of(family).ids, id)) Reach(family, recordModel_->CountOf(Of(family).ids));
  });
}

void GameCenterData::AddGymCompleteTimes() {
  recordModel_->SetCompleteGymTime(recordModel_->CompleteGymTime() + 1);
  Reach(AchievementFamily::Training, recordModel_->CompleteGymTime());
}

void GameCenterData::SetFashionDesignerAchievements(const std::string& itemId) {
  Count(AchievementFamily::Clothes, itemId);
}

void GameCenterData::SetCrewAchievements(const std::string& crewId) {
  Count(AchievementFamily::Crew, crewId);
}

void GameCenterData::SetDanceAchievements(const std::string& danceID) {
  Count(AchievementFamily::Moves, danceID);
}

void GameCenterData::SetMakeUpAchievements(const std::string& itemId) {
  Count(AchievementFamily::Makeup, itemId);
}

}  // namespace Game

#include "game/contest/ContestGlobalData.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/contest/AnimationConfigData.h"
#include "game/progress/ConfigList.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/values/KvRandom.h"
#include "studio/values/MivoData.h"

namespace Game {
namespace {

constexpr int kBase = 1000;  // fans before bonuses
constexpr float kMostFans = 200000;

// Rises faster from battle to battle.
int Grow(int base, int finishedBattles, float luck) {
  const float power = 1 + 0.035f * static_cast<float>(finishedBattles + 1);
  return static_cast<int>(luck * std::min(kMostFans, std::pow(static_cast<float>(base), power)));
}

ListOf<GameSkillsData> LoadMoves(RoleGender gender) {
  return LoadConfigList<GameSkillsData>(gender == RoleGender::Female ? "Config/MoveConfig_girl"
                                                                     : "Config/MoveConfig_boy");
}

}  // namespace

void ContestGlobalData::OnInjected() {
  gameSkillsConfigDatasGirl_ = LoadMoves(RoleGender::Female);
  gameSkillsConfigDatasBoy_ = LoadMoves(RoleGender::Male);
}

bool ContestGlobalData::AllCanDance() {
  const AnimationConfigData clips;
  for (const RoleGender gender : {RoleGender::Female, RoleGender::Male}) {
    const auto moves = LoadMoves(gender);
    if (moves.empty()) return false;
    for (const auto& move : moves) {
      if (move && clips.GetKvAnimationData(move->AnimName)) continue;
      Log::Error("There is no dance \"" + (move ? move->AnimName : "") + "\"");
      return false;
    }
  }
  return true;
}

int ContestGlobalData::GetPlayerStarBonus(int bounsCount) {
  constexpr std::array kFirst{0, 350, 600, 800, 1000};
  if (bounsCount < std::ssize(kFirst)) return kFirst[static_cast<std::size_t>(std::max(bounsCount, 0))];
  return static_cast<int>(2500 / std::sqrt(static_cast<float>(bounsCount))) + 1000;
}

int ContestGlobalData::GetOpporenceStarBonus(int watchedVideos) {
  constexpr std::array kBonus{0, 200, 450, 680, 820};
  return kBonus[static_cast<std::size_t>(std::clamp(watchedVideos, 0, 4))];
}

// The tutorial tells how the first two battles end.
int ContestGlobalData::GetMyFunsNum(float& bounsRatio) const {
  const int bonus = GetPlayerStarBonus(globalData_->recordStateModel()->BounsCount());
  const int base = kBase + bonus;
  bounsRatio = static_cast<float>(bonus) / static_cast<float>(base);
  switch (const int finished = FinishedBattles()) {
    case 0:
      return 471;
    case 1:
      return 978;
    case 2:
      return Random::Int(1600, 1700);
    default:
      return Grow(base, finished, Random::Float(1, 1.04f));
  }
}

int ContestGlobalData::OpponentRvWatchTime() const {
  return FinishedBattles() + 1 < 15 ? 0 : Random::Int(1, 5);
}

int ContestGlobalData::GetOpponentFunsNum() const {
  constexpr std::array kFirst{734,  512,  1622,  2526,  2630,  4150,  5319,
                              8628, 8737, 14361, 14351, 23905, 38014, 30214};
  const int finished = FinishedBattles();
  if (finished < std::ssize(kFirst)) return kFirst[static_cast<std::size_t>(std::max(finished, 0))];
  const float luck = Random::Float(0.97f, 1.03f);
  return Grow(kBase + GetOpporenceStarBonus(OpponentRvWatchTime()), finished, luck);
}

ListOf<GameSkillsData> ContestGlobalData::GetRandomAnimData(RoleGender gender, int randomCount) const {
  const ListOf<GameSkillsData>& moves = GameSkillsConfigDatas(gender);
  ListOf<GameSkillsData> drawn;
  if (moves.empty()) return drawn;
  for (int i = 0; i < randomCount; ++i) drawn.push_back(MivoData::GetRandomItem(moves));
  return drawn;
}

ListOf<GameSceneEffectData> ContestGlobalData::GetRandomEffectList() {
  using enum ContestCategory;
  constexpr std::array kKinds{SceneEffect, SceneLight, BodyEffect, Interactive};
  constexpr int kLastFrame = 450;
  ListOf<GameSceneEffectData> effects;
  for (int time = 5; time < kLastFrame; time += KvRandom::Range(10, 60) + 1) {
    const ContestCategory kind = kKinds[static_cast<std::size_t>(Random::Int(0, 4))];
    const int index = KvRandom::Range(1, PartyCategoryExtensions::GetCount(kind) + 1);
    effects.push_back(std::make_shared<GameSceneEffectData>(time, kind, index));
  }
  return effects;
}

void ContestGlobalData::InitVideoData(GameVideoRecordModel& videos) {
  constexpr int kOthers = 99;
  if (!videos.RankVideoList().empty()) return;
  std::vector<std::string> shows;
  for (int i = 0; i < kOthers; ++i) shows.push_back(ToJson(RandomVideoData()));
  videos.SetRankVideoList(shows);
}

GameVideoData ContestGlobalData::RandomVideoData() {
  GameVideoData video;
  video.likeBase = std::make_shared<LikesBase>();
  video.m_CurCharacterData = std::make_shared<GameCharacterVideoData>();
  video.m_CurCharacterData->m_CurRoleData = GameRoleDB::RandomRoleDB(GameRoleID::Mivo);
  video.m_CurCharacterData->m_CurPlayerDressData = GameCreateRoleTool::GetRandomDressData(RoleGender::Female);
  video.m_CurSceneData = std::make_shared<GameSceneVideoData>();
  video.m_CurSceneData->m_CurDanceStageData = GetRandomStageData();
  video.m_CurSceneData->m_CurPlayerEffectData = GetRandomEffectList();
  return video;
}

std::vector<std::string> ContestGlobalData::GetRandomStageData() {
  using enum ContestCategory;
  std::vector<std::string> stage;
  for (const ContestCategory category : {Wall, Floor, Decorate, Music}) {
    const int index = Random::Int(1, PartyCategoryExtensions::GetCount(category) + 1);
    stage.push_back(
        PartyCategoryExtensions::GetItemScenePrefabsName(category, index, EChallengeLocationType::Street));
  }
  return stage;
}

}  // namespace Game

#include "game/contest/ContestGlobalData.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Random.h"
#include "game/progress/ConfigList.h"
#include "studio/KvRandom.h"
#include "studio/MivoData.h"

namespace Game {
namespace {

constexpr int kOwnBase = 1000;  // fans before bonuses
constexpr float kMostFans = 200000;

// Rises faster from battle to battle.
int Grow(int base, int finishedBattles, float luck) {
  const float power = 1 + 0.035f * static_cast<float>(finishedBattles + 1);
  return static_cast<int>(luck * std::min(kMostFans, std::pow(static_cast<float>(base), power)));
}

}  // namespace

void ContestGlobalData::OnInjected() {
  gameSkillsConfigDatasGirl_ = LoadConfigList<GameSkillsData>("Config/MoveConfig_girl");
  gameSkillsConfigDatasBoy_ = LoadConfigList<GameSkillsData>("Config/MoveConfig_boy");
}

int ContestGlobalData::GetPlayerStarBonus(int bounsCount) {
  constexpr std::array kFirst{0, 350, 600, 800, 1000};
  if (bounsCount < std::ssize(kFirst)) return kFirst[static_cast<std::size_t>(std::max(bounsCount, 0))];
  return static_cast<int>(2500 / std::sqrt(static_cast<float>(bounsCount))) + 1000;
}

// The tutorial tells how the first two battles end.
int ContestGlobalData::GetMyFunsNum(float& bounsRatio) const {
  const int bonus = GetPlayerStarBonus(globalData_->recordStateModel()->BounsCount());
  const int base = kOwnBase + bonus;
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
  constexpr std::array kBases{1000, 1200, 1450, 1680, 1820};
  return Grow(kBases[static_cast<std::size_t>(OpponentRvWatchTime())], finished, luck);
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

}  // namespace Game

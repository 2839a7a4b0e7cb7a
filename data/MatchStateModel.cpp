#include "data/MatchStateModel.h"

#include <cmath>

#include "engine/core/Number.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {

void LevelMatchData::Members(MemberList& list) {
  list("levelConfigId", levelConfigId);
  list("seed", seed);
}

std::string LevelMatchData::ToString() const {
  return Format("[LevelMatchData: LevelConfigId={0}, Seed={1}]", levelConfigId, seed);
}

void PlayerMatchData::Members(MemberList& list) {
  list("playerProfile", playerProfile);
  list("playerType", playerType);
  list("currenciesEarned", currenciesEarned);
  list("xpGained", xpGained);
  list("score", score);
  list("progress", progress);
  list("itemsInUse", itemsInUse);
  list("matchStatus", matchStatus);
  list("properties", properties);
  list("index", index);
  list("actions", actions);
}

void MatchStateData::Members(MemberList& list) {
  list("playersMatchData", playersMatchData);
  list("levelMatchData", levelMatchData);
}

std::shared_ptr<PlayerMatchData> MatchStateModel::Player() {
  auto& players = data_->playersMatchData;
  if (players.empty()) players.push_back(std::make_shared<PlayerMatchData>());
  return FirstWhere(players,
                    [](const PlayerMatchData& player) { return player.playerType == PlayerType::Local; });
}

Orvane::MatchStatus MatchStateModel::MatchStatus() {
  const auto player = Player();
  return player ? player->matchStatus : Orvane::MatchStatus::Lost;
}

// ---- Start and end

void MatchStateModel::StartMatchInLevelWithSeed(int seed, const std::string& levelConfigId) {
  if (seed == kAnySeed) {
    seed = static_cast<int>(
        Random::Generator(static_cast<std::uint64_t>(DateTime::UtcNow().Ticks())).Bits() >> 33);
  }
  if (!isLoaded_) {
    logger_.Error(
        "Cannot Start Match - Match data is empty, this means serialisation failed. Check the data in the "
        "DB");
  }
  if (MatchStatus() == Orvane::MatchStatus::Playing) {
    logger_.Error(Format(
        "MatchStateModel: Starting a match when the current match status is {0}, StartMatch was called "
        "multiple times without calling EndMatch",
        EnumName(MatchStatus())));
  }
  auto player = std::make_shared<PlayerMatchData>();
  player->itemsInUse = Clone(inventoryStateModel_->GetItemsInUse());
  player->playerProfile = socialStateModel_->GetState();
  player->matchStatus = Orvane::MatchStatus::Playing;
  data_->playersMatchData = {player};
  data_->levelMatchData = std::make_shared<LevelMatchData>();
  if (levelConfigId != kNoLevel) data_->levelMatchData->levelConfigId = levelConfigId;
  SetMatchSeed(seed);
  matchStartSignal_->Dispatch(data_->Clone());
}

void MatchStateModel::EndMatch(Orvane::MatchStatus matchStatus) {
  const auto player = Player();
  if (MatchStatus() != Orvane::MatchStatus::Playing && MatchStatus() != Orvane::MatchStatus::Pause) {
    logger_.Error(
        "Tried to end a match when status isnt Playing or Paused, make sure a match has been started.");
    return;
  }
  player->matchStatus = matchStatus;

  const auto levelId = GetLevel();
  const auto number = ParseInt32(levelId.value_or(""));
  const bool isWon = matchStatus == Orvane::MatchStatus::Won;
  const bool isFirstTime = levelStateModel_->GetLevel(levelId.value_or(""))->score == 0;
  const bool isFirstWin = isWon && number.value_or(0) > progressStateModel_->GetMaxLevel();
  analyticsService_->LevelReport(levelId, isWon, isFirstTime, isFirstWin, player->score);

  // A program that ends here must not keep one half of the result.
  gameDB_->Batch([&] {
    if (isWon && number) progressStateModel_->ReportLevel(*number);
    progressStateModel_->ReportScore(player->score, true);
    progressStateModel_->IncreaseXp(player->xpGained);
    for (const auto& progress : player->progress) {
      if (progress) progressStateModel_->IncreaseProgress(*progress);
    }
    if (levelId && !levelId->empty()) StoreLevelResult(*player);
  });
  matchEndSignal_->Dispatch();
  if (syncDataOnMatchEnd_) syncService_->SyncData();
  Save();
}

void MatchStateModel::StoreLevelResult(const PlayerMatchData& player) {
  const auto level = levelStateModel_->GetLevel(*GetLevel());
  if (!IsBetter(player, *level)) return;
  level->score = player.score;
  level->xpGained = player.xpGained;
  level->status = player.matchStatus;
  level->itemsInUse = player.itemsInUse;
  level->progress = player.progress;
  level->properties = player.properties;
  level->currenciesEarned = player.currenciesEarned;
  levelStateModel_->SetLevel(*level);
}

bool MatchStateModel::IsBetter(const PlayerMatchData& player, const LevelStateData& stored) {
  const bool hasScore = player.score >= stored.score;
  if (!leadingProgressType_) return hasScore;
  const int value = GetProgress(*leadingProgressType_)->value;
  const auto entry = GameElementListExtensions::Find(stored.progress, *leadingProgressType_);
  const int storedValue = entry ? entry->value : 0;
  return value > storedValue || (value == storedValue && hasScore);
}

// ---- During the match

std::shared_ptr<GameElementData> MatchStateModel::GetProgress(const KeyName& key) {
  const auto player = Player();
  const auto entry = player ? GameElementListExtensions::Find(player->progress, key) : nullptr;
  return entry ? entry->Clone() : GameElementData::CreateState(key, 0);
}

bool MatchStateModel::SetProgress(const KeyName& key, int value, bool setOnlyIfHigher) {
  const auto player = Player();
  if (!player) return false;
  const auto entry = GameElementListExtensions::Find(player->progress, key);
  if (!entry) {
    player->progress.push_back(GameElementData::CreateState(key, value));
    return true;
  }
  if (setOnlyIfHigher && value < entry->value) return false;
  *entry = GameElementData(GameElementType::State, key, value);
  return true;
}

bool MatchStateModel::IncreaseProgress(const KeyName& key, int value) {
  return SetProgress(key, AddAmounts(GetProgress(key)->value, value), false);
}

std::optional<std::string> MatchStateModel::GetLevel() const {
  return data_->levelMatchData ? data_->levelMatchData->levelConfigId : std::nullopt;
}

std::shared_ptr<LevelMatchData> MatchStateModel::GetLevelData() const {
  return data_->levelMatchData ? data_->levelMatchData->Clone() : std::make_shared<LevelMatchData>();
}

std::shared_ptr<PlayerMatchData> MatchStateModel::GetPlayer(const std::string& profileId) const {
  const auto player = FirstWhere(data_->playersMatchData, [&](const PlayerMatchData& player) {
    return player.playerProfile && player.playerProfile->playerId == profileId;
  });
  return player ? player->Clone() : nullptr;
}

bool MatchStateModel::SetPlayer(const std::shared_ptr<PlayerMatchData>& player) {
  for (auto& entry : data_->playersMatchData) {
    if (!entry || !entry->playerProfile || entry->playerProfile != player->playerProfile) continue;
    entry = player;
    return true;
  }
  return false;
}

bool MatchStateModel::IncreaseScore(int score) {
  return SetScore(AddAmounts(GetScore(""), score));
}

bool MatchStateModel::SetScore(int score) {
  const auto player = Player();
  if (!player) return false;
  if (score != player->score) matchScoreUpdateSignal_->Dispatch(player->score);
  player->score = score;
  return true;
}

int MatchStateModel::GetScore(const std::string& profileId) {
  const auto player = profileId.empty() ? Player() : GetPlayer(profileId);
  return player ? player->score : 0;
}

bool MatchStateModel::IncreaseXp(int deltaXp) {
  const auto player = Player();
  if (!player) return false;
  player->xpGained = AddAmounts(player->xpGained, deltaXp);
  return true;
}

bool MatchStateModel::IncreaseCurrencyEarned(const KeyName& key, int value) {
  const auto player = Player();
  if (!player) return false;
  const auto amount = GameElementData::CreateCurrency(key, value);
  currencyStateModel_->IncreaseCurrency(amount);
  GameElementListExtensions::Increase(player->currenciesEarned, amount);
  return true;
}

// ---- Random numbers

bool MatchStateModel::SetMatchSeed(int seed) {
  if (!data_->levelMatchData) data_->levelMatchData = std::make_shared<LevelMatchData>();
  data_->levelMatchData->seed = seed;
  random_.SetSeed(static_cast<std::uint64_t>(seed));
  return true;
}

int MatchStateModel::GetRandValue(int min, int max) {
  const double span = static_cast<double>(max) - min;
  return static_cast<int>(std::floor(random_.Next() * span + min));
}

float MatchStateModel::GetRandValue(float min, float max) {
  return static_cast<float>(random_.Next() * (double{max} - min) + min);
}

}  // namespace Orvane

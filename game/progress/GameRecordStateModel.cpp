#include "game/progress/GameRecordStateModel.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "game/progress/RankData.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

// For one list, which tells nobody's name twice, nor the player's.
class RankNames {
 public:
  explicit RankNames(const std::string& player)
      : left_(std::begin(RankData::GamePlayersName), std::end(RankData::GamePlayersName)) {
    left_.erase(player);
  }
  std::string Draw() {
    const auto name = std::next(left_.begin(), Random::Int(0, static_cast<int>(left_.size())));
    return std::string(left_.extract(name).value());
  }

 private:
  std::set<std::string_view> left_;
};

int FansOfPlace(int place) {
  return 9180 - 180 * place;
}

RankCharacterData MakeRow(int place, RankNames& names) {
  RankCharacterData row;
  row.Name = names.Draw();
  row.Level = place;
  row.avatarImage = Format("50head/{0:D2}", place);
  return row;
}

std::string NameOf(MivoSceneID scene) {
  return EnumName(scene);
}

}  // namespace

void GameRecordData::Members(MemberList& list) {
  list("appVersion", appVersion);
  list("totalTime", totalTime);
  list("totalSessionNum", totalSessionNum);
  list("firstRateUsByDance", firstRateUsByDance);
  list("showTimes", showTimes);
  list("finishedPhotoGestureTips", finishedPhotoGestureTips);
  list("firstMainEndRateUsUsed", firstMainEndRateUsUsed);
  list("dailyTime", dailyTime);
  list("firstMsgShowed", firstMsgShowed);
  list("firstMsgTwoNextShowed", firstMsgTwoNextShowed);
  list("dailyInvitationShoed", dailyInvitationShoed);
  list("firstEnterScenes", firstEnterScenes);
  list("firstChooseCharater", firstChooseCharater);
  list("firstChooseCountry", firstChooseCountry);
  list("isHasHat", isHasHat);
  list("curSceneId", curSceneId);
  list("stringKeyValueDic", stringKeyValueDic);
  list("intKeyValueDic", intKeyValueDic);
  list("floatKeyValueDic", floatKeyValueDic);
  list("boolKeyValueDic", boolKeyValueDic);
  list("durationTime", durationTime);
  list("scene_entry_count", scene_entry_count);
  list("homeGiftOpened", homeGiftOpened);
  list("homeGiftUsed", homeGiftUsed);
  list("homeGiftRemoved", homeGiftRemoved);
  list("flowStep", flowStep);
  list("showCompleteTimes", showCompleteTimes);
  list("m_missionID", m_missionID);
  list("m_curStepId", m_curStepId);
  list("m_curEventId", m_curEventId);
  list("m_doNotification", m_doNotification);
  list("m_hintBattle", m_hintBattle);
  list("m_hintDU", m_hintDU);
  list("m_hintMap", m_hintMap);
  list("m_hintMap1", m_hintMap1);
  list("m_lastContestWin", m_lastContestWin);
  list("m_lastContesGirltWin", m_lastContesGirltWin);
  list("m_needPlayBattle4FTUE", m_needPlayBattle4FTUE);
  list("m_skipFTUE", m_skipFTUE);
  list("m_ftueSceneID", m_ftueSceneID);
  list("dressupAchievementsList", dressupAchievementsList);
  list("leagueAchievementsList", leagueAchievementsList);
  list("contryCode", contryCode);
  list("currentStar", currentStar);
  list("maxStar", maxStar);
  list("characterFans", characterFans);
  list("lastCharacterFans", lastCharacterFans);
  list("characterLastIndex", characterLastIndex);
  list("countryScore", countryScore);
  list("countryLastIndex", countryLastIndex);
  list("changeRankForDance", changeRankForDance);
  list("girlFans", girlFans);
  list("boyFans", boyFans);
  list("skiIndex", skiIndex);
  list("skipolesIndex", skipolesIndex);
  list("isHasSki", isHasSki);
  list("isHasSkipoles", isHasSkipoles);
  list("skiUiStatusIndex", skiUiStatusIndex);
  list("skipolesUiStatusIndex", skipolesUiStatusIndex);
  list("curHairId", curHairId);
  list("curHatId", curHatId);
  list("cur_EarmuffsId", cur_EarmuffsId);
  list("playerCountry", playerCountry);
  list("isHaveSelectedCountry", isHaveSelectedCountry);
  list("isHaveSelectedCountry_2", isHaveSelectedCountry_2);
  list("makeupComplete", makeupComplete);
  list("dressupComplete", dressupComplete);
  list("equipmentComplete", equipmentComplete);
  list("styleLevel", styleLevel);
  list("styleProgress", styleProgress);
  list("fitnessLevel", fitnessLevel);
  list("fitnessProgress", fitnessProgress);
  list("danceLevel", danceLevel);
  list("danceProgress", danceProgress);
  list("challengeDatas", challengeDatas);
  list("currentChallengeData", currentChallengeData);
  list("currAddChallengeID", currAddChallengeID);
  list("historyAddChallengeID", historyAddChallengeID);
  list("roleNameDic", roleNameDic);
  list("contestWinCount", contestWinCount);
  list("contestLoseCount", contestLoseCount);
  list("m_gymLevel", m_gymLevel);
  list("bounsItemList", bounsItemList);
  list("bounsCount", bounsCount);
  list("freeSkiRecord", freeSkiRecord);
  list("permissionRequestFlag", permissionRequestFlag);
}

// The game adds to these numbers and raises them to powers: no stored one may come near the end of its type.
bool GameRecordStateModel::ValidateInit() {
  constexpr int kMostBattles = 1'000'000, kMostFans = 1'000'000'000, kHighestLevel = 1000;
  for (int* count :
       {&data_->showCompleteTimes, &data_->contestWinCount, &data_->contestLoseCount, &data_->bounsCount})
    *count = std::clamp(*count, 0, kMostBattles);
  for (int* fans : {&data_->girlFans, &data_->boyFans, &data_->characterFans, &data_->lastCharacterFans,
                    &data_->countryScore})
    *fans = std::clamp(*fans, 0, kMostFans);
  for (int* level : {&data_->styleLevel, &data_->fitnessLevel}) *level = std::clamp(*level, 0, kHighestLevel);
  for (float* level : {&data_->danceLevel, &data_->m_gymLevel})
    *level = std::clamp<float>(*level, -kHighestLevel, kHighestLevel);
  data_->currentStar = std::clamp(data_->currentStar, 0, std::max(0, data_->maxStar));
  return true;
}

void GameRecordStateModel::SetMissionID(int id) {
  logger_.Info("Mission  : \t " + std::to_string(id));
  Set(data_->m_missionID, id);
}

// A name that is part of another's would count for both; no two scenes have such names.
bool GameRecordStateModel::firstEnterScene(MivoSceneID scene) const {
  return data_->firstEnterScenes.find(NameOf(scene)) == std::string::npos;
}

void GameRecordStateModel::SetFirstEnteredScene(MivoSceneID scene, bool isFirst) {
  if (isFirst == firstEnterScene(scene)) return;
  const std::string entry = ";" + NameOf(scene);
  if (isFirst) {
    data_->firstEnterScenes.erase(data_->firstEnterScenes.find(entry), entry.size());
  } else {
    data_->firstEnterScenes += entry;
  }
  Save();
}

void GameRecordStateModel::SetFinishedPhotoGestureTips(const std::string& tip) {
  data_->finishedPhotoGestureTips += ";" + tip;
  Save();
}

void GameRecordStateModel::SetCurrentStar(int count) {
  Set(data_->currentStar, std::clamp(count, 0, std::max(0, data_->maxStar)));
}

void GameRecordStateModel::SetMaxStar(int count) {
  data_->maxStar = count;
  SetCurrentStar(data_->currentStar);
}

void GameRecordStateModel::SetCharacterFans(int count) {
  data_->lastCharacterFans = data_->characterFans;
  Set(data_->characterFans, count);
}

void GameRecordStateModel::SetRecordRoleName(GameRoleID role, const std::string& name) {
  Keep(data_->roleNameDic, EnumName(role), name);
}

std::string GameRecordStateModel::GetRoleNameByRoleID(GameRoleID role) const {
  const std::string* name = data_->roleNameDic.Find(EnumName(role));
  return name ? *name : MivoLocalization::Get(std::string(EnumName(role)));
}

bool GameRecordStateModel::HasKey(const std::string& key) const {
  return data_->stringKeyValueDic.Has(key) || data_->intKeyValueDic.Has(key) ||
         data_->floatKeyValueDic.Has(key) || data_->boolKeyValueDic.Has(key);
}

std::string GameRecordStateModel::CountryName() const {
  return MivoLocalization::Get(data_->contryCode);
}

int GameRecordStateModel::PlaceOfFans() const {
  int place = 1;
  while (place < kPlaces && FansOfPlace(place) >= data_->characterFans) ++place;
  return place;
}

void GameRecordStateModel::PutPlayer(RankCharacterData& row) const {
  row.isMy = true;
  row.Name = GetRoleNameByRoleID(roleState_->curGameRoleId());
  row.fansNum = data_->characterFans;
}

std::vector<RankCharacterData> GameRecordStateModel::RankItemDataList() const {
  std::vector<RankCharacterData> rows;
  RankNames names(GetRoleNameByRoleID(roleState_->curGameRoleId()));
  bool hasPlayer = false;
  for (int place = 1; place <= kPlaces; ++place) {
    RankCharacterData& row = rows.emplace_back(MakeRow(place, names));
    row.fansNum = FansOfPlace(place);
    if (hasPlayer || (row.fansNum >= data_->lastCharacterFans && place < kPlaces)) continue;
    hasPlayer = true;
    PutPlayer(row);
  }
  return rows;
}

std::vector<RankCharacterData> GameRecordStateModel::GetRandomRankList() const {
  std::vector<RankCharacterData> rows;
  RankNames names(GetRoleNameByRoleID(roleState_->curGameRoleId()));
  for (int place = 1; place <= kPlaces; ++place) {
    RankCharacterData& row = rows.emplace_back(MakeRow(place, names));
    row.isMy = place == kPlaces;
    row.fansNum = row.isMy ? data_->lastCharacterFans : 820 + 180 * place;
  }
  std::ranges::stable_sort(rows, std::greater(), &RankCharacterData::fansNum);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    rows[i].Level = static_cast<int>(i) + 1;
    if (rows[i].isMy) PutPlayer(rows[i]);
  }
  return rows;
}

}  // namespace Game

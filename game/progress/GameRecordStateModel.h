// The player's progress: tutorial, stars, skills, fans, battles and challenges. Every change writes the whole
// record at once.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/StateModel.h"
#include "game/progress/ChallengeData.h"
#include "game/progress/GameRoleStateModel.h"
#include "game/progress/RankCharacterData.h"

namespace Game {

// Members that nothing reads any more are still stored: older versions and servers know them.
class GameRecordData : public Stored<GameRecordData, IStateData> {
 public:
  std::string appVersion = "0.0.0";
  int totalTime = 0;
  int totalSessionNum = 0;
  bool firstRateUsByDance = false;
  int showTimes = 1;
  std::string finishedPhotoGestureTips;
  bool firstMainEndRateUsUsed = false;
  IsoDate dailyTime = DateTime::UtcNow();
  bool firstMsgShowed = false;
  bool firstMsgTwoNextShowed = false;
  bool dailyInvitationShoed = true;
  std::string firstEnterScenes;
  bool firstChooseCharater = true;
  bool firstChooseCountry = true;
  bool isHasHat = false;
  MivoSceneID curSceneId = MivoSceneID::None;
  TextMap<std::string> stringKeyValueDic;
  TextMap<int> intKeyValueDic;
  TextMap<float> floatKeyValueDic;
  TextMap<bool> boolKeyValueDic;
  int durationTime = 0;
  int scene_entry_count = 0;
  int homeGiftOpened = 0;
  int homeGiftUsed = 0;
  int homeGiftRemoved = 0;
  int flowStep = 0;
  int showCompleteTimes = 0;
  int m_missionID = 0;
  int m_curStepId = 0;
  int m_curEventId = 0;
  bool m_doNotification = false;
  bool m_hintBattle = false;
  bool m_hintDU = false;
  bool m_hintMap = false;
  bool m_hintMap1 = false;
  bool m_lastContestWin = false;
  bool m_lastContesGirltWin = false;
  bool m_needPlayBattle4FTUE = false;
  bool m_skipFTUE = false;
  MivoSceneID m_ftueSceneID = MivoSceneID::Map;
  std::vector<std::string> dressupAchievementsList;
  std::vector<std::string> leagueAchievementsList;
  std::string contryCode;
  int currentStar = 0;
  int maxStar = 3;
  int characterFans = 0;
  int lastCharacterFans = 0;
  int characterLastIndex = 50;
  int countryScore = 315;
  int countryLastIndex = 8;
  bool changeRankForDance = false;
  int girlFans = 0;
  int boyFans = 0;
  int skiIndex = 1;
  int skipolesIndex = 1;
  bool isHasSki = true;
  bool isHasSkipoles = true;
  int skiUiStatusIndex = 1;
  int skipolesUiStatusIndex = 1;
  std::string curHairId = "hair_001_001";
  std::optional<std::string> curHatId;
  std::optional<std::string> cur_EarmuffsId;
  int playerCountry = 0;
  bool isHaveSelectedCountry = false;
  bool isHaveSelectedCountry_2 = false;
  bool makeupComplete = false;
  bool dressupComplete = false;
  bool equipmentComplete = false;
  int styleLevel = 1;
  float styleProgress = 0.4f;
  int fitnessLevel = 1;
  float fitnessProgress = 0.3f;
  float danceLevel = 1;
  float danceProgress = 0.15f;
  std::optional<ListOf<ChallengeData>> challengeDatas;  // none until the first one is made
  std::shared_ptr<ChallengeData> currentChallengeData;
  int currAddChallengeID = 1;
  int historyAddChallengeID = 0;
  TextMap<std::string> roleNameDic;
  int contestWinCount = 0;
  int contestLoseCount = 0;
  float m_gymLevel = 1;
  std::vector<std::string> bounsItemList;
  int bounsCount = 0;
  int freeSkiRecord = 0;
  int permissionRequestFlag = 0;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "GameRecordState"; }
  std::string ToLogString() const override { return "GameRecordState: id=" + appVersion; }
};

class GameRecordStateModel : public StateModel<GameRecordData> {
 public:
  static constexpr int kPlaces = 50;  // of the fans ranking

  // ---- Tutorial

  // The player's place in the tutorial: see TutorialPosition.h.
  int MissionID() const { return data_->m_missionID; }
  void SetMissionID(int id);
  int CurStepID() const { return data_->m_curStepId; }
  void SetCurStepID(int id) { Set(data_->m_curStepId, id); }
  int CurEventID() const { return data_->m_curEventId; }
  void SetCurEventID(int id) { Set(data_->m_curEventId, id); }
  // Where it goes on after a new start.
  MivoSceneID FTUESceneID() const { return data_->m_ftueSceneID; }
  void SetFTUESceneID(MivoSceneID id) { Set(data_->m_ftueSceneID, id); }
  bool SkipFTUE() const { return data_->m_skipFTUE; }
  bool DoNotification() const { return data_->m_doNotification; }
  void SetDoNotification(bool isOn) { Set(data_->m_doNotification, isOn); }
  bool HintBattle() const { return data_->m_hintBattle; }
  void SetHintBattle(bool isShown) { Set(data_->m_hintBattle, isShown); }
  bool HintDU() const { return data_->m_hintDU; }
  void SetHintDU(bool isShown) { Set(data_->m_hintDU, isShown); }
  bool HintMap() const { return data_->m_hintMap; }
  void SetHintMap(bool isShown) { Set(data_->m_hintMap, isShown); }
  bool NeedPlayBattle4FTUE() const { return data_->m_needPlayBattle4FTUE; }
  // Reaches the disk with the next change of anything else.
  void SetNeedPlayBattle4FTUE(bool isNeeded) { data_->m_needPlayBattle4FTUE = isNeeded; }
  bool firstChooseCharater() const { return data_->firstChooseCharater; }
  void SetFirstChooseCharater(bool isFirst) { Set(data_->firstChooseCharater, isFirst); }
  bool FirstChooseCountry() const { return data_->firstChooseCountry; }
  void SetFirstChooseCountry(bool isFirst) { Set(data_->firstChooseCountry, isFirst); }
  int FlowStep() const { return data_->flowStep; }
  void SetFlowStep(int step) { Set(data_->flowStep, step); }

  // What the tutorial's hand points at. Not stored.
  std::string RecordFTUEButtonName;
  MivoSceneID RecordFtueSceneID = MivoSceneID::None;

  // ---- Scenes

  MivoSceneID CurSceneId() const { return data_->curSceneId; }
  void SetCurSceneId(MivoSceneID id) { Set(data_->curSceneId, id); }
  // Whether it is still to be entered for the first time.
  bool firstEnterScene(MivoSceneID scene) const;
  void SetFirstEnteredScene(MivoSceneID scene, bool isFirst);
  const std::string& EnteredScenesString() const { return data_->firstEnterScenes; }
  // Each one with a ";" before it.
  const std::string& GetFinishedPhotoGestureTips() const { return data_->finishedPhotoGestureTips; }
  void SetFinishedPhotoGestureTips(const std::string& tip);

  // ---- Stars and skills

  int currentStar() const { return data_->currentStar; }
  // Kept between 0 and the most there can be.
  void SetCurrentStar(int count);
  int maxStar() const { return data_->maxStar; }
  void SetMaxStar(int count);
  int styleLevel() const { return data_->styleLevel; }
  void SetStyleLevel(int level) { Set(data_->styleLevel, level); }
  float styleProgress() const { return data_->styleProgress; }
  void SetStyleProgress(float part) { Set(data_->styleProgress, part); }
  int fitnessLevel() const { return data_->fitnessLevel; }
  void SetFitnessLevel(int level) { Set(data_->fitnessLevel, level); }
  float fitnessProgress() const { return data_->fitnessProgress; }
  void SetFitnessProgress(float part) { Set(data_->fitnessProgress, part); }
  float danceLevel() const { return data_->danceLevel; }
  void SetDanceLevel(float level) { Set(data_->danceLevel, level); }
  float danceProgress() const { return data_->danceProgress; }
  void SetDanceProgress(float part) { Set(data_->danceProgress, part); }
  // Of the dance studio.
  float GYMLevel() const { return data_->m_gymLevel; }
  void SetGYMLevel(float level) { Set(data_->m_gymLevel, level); }

  // ---- Battles and fans

  // Battles finished.
  int ShowCompleteTimes() const { return data_->showCompleteTimes; }
  void SetShowCompleteTimes(int count) { Set(data_->showCompleteTimes, count); }
  int contestWinCount() const { return data_->contestWinCount; }
  void SetContestWinCount(int count) { Set(data_->contestWinCount, count); }
  int contestLoseCount() const { return data_->contestLoseCount; }
  void SetContestLoseCount(int count) { Set(data_->contestLoseCount, count); }
  bool LastContestWin() const { return data_->m_lastContestWin; }
  void SetLastContestWin(bool isWon) { Set(data_->m_lastContestWin, isWon); }
  bool LastContesGirltWin() const { return data_->m_lastContesGirltWin; }
  void SetLastContesGirltWin(bool hasGirlWon) { Set(data_->m_lastContesGirltWin, hasGirlWon); }
  int GirlFans() const { return data_->girlFans; }
  void SetGirlFans(int count) { Set(data_->girlFans, count); }
  int BoyFans() const { return data_->boyFans; }
  void SetBoyFans(int count) { Set(data_->boyFans, count); }

  // The player's fans in the ranking. The old number becomes the last one.
  int CharacterFans() const { return data_->characterFans; }
  void SetCharacterFans(int count);
  int LastCharacterFans() const { return data_->lastCharacterFans; }
  void SetLastCharacterFans(int count) { Set(data_->lastCharacterFans, count); }
  int CharacterLastIndex() const { return data_->characterLastIndex; }
  void SetCharacterLastIndex(int place) { Set(data_->characterLastIndex, place); }
  int CountryScore() const { return data_->countryScore; }
  void SetCountryScore(int score) { Set(data_->countryScore, score); }
  int CountryLastIndex() const { return data_->countryLastIndex; }
  void SetCountryLastIndex(int place) { Set(data_->countryLastIndex, place); }

  // A ranking of 50 made anew: names by chance, and the player where the last number of fans belongs.
  std::vector<RankCharacterData> RankItemDataList() const;
  // Another one, where the others have from 1000 fans on.
  std::vector<RankCharacterData> GetRandomRankList() const;
  // The place that the player's fans deserve now.
  int PlaceOfFans() const;

  // ---- Challenges

  // None until the first one was made.
  std::optional<ListOf<ChallengeData>>& ChallengeDataList() { return data_->challengeDatas; }
  void SetChallengeDataList(const ListOf<ChallengeData>& challenges) {
    Set(data_->challengeDatas, std::optional(challenges));
  }
  const std::shared_ptr<ChallengeData>& CurChallengeData() const { return data_->currentChallengeData; }
  void SetCurChallengeData(const std::shared_ptr<ChallengeData>& challenge) {
    Set(data_->currentChallengeData, challenge);
  }
  int CurrAddChallengeID() const { return data_->currAddChallengeID; }
  void SetCurrAddChallengeID(int id) { Set(data_->currAddChallengeID, id); }
  int HistoryAddChallengeID() const { return data_->historyAddChallengeID; }
  void SetHistoryAddChallengeID(int id) { Set(data_->historyAddChallengeID, id); }

  // ---- Names and bonuses

  // By the name of the role's id. Whoever changes it saves with SetRecordRoleName.
  const TextMap<std::string>& RecordRoleNameDic() const { return data_->roleNameDic; }
  void SetRecordRoleName(GameRoleID role, const std::string& name);
  std::string GetRoleNameByRoleID(GameRoleID role) const;

  // Keys of the items whose badge was used. Changes in place reach the disk with the next save.
  std::vector<std::string>& BounsItemList() { return data_->bounsItemList; }
  void SetBounsItemList(const std::vector<std::string>& keys) { Set(data_->bounsItemList, keys); }
  // Its bonus is used. To be stored with what it brings.
  void AddBounsItem(const std::string& key) {
    data_->bounsItemList.push_back(key);
    Save();
  }
  int BounsCount() const { return data_->bounsCount; }
  void SetBounsCount(int count) { Set(data_->bounsCount, count); }

  // ---- A free store of values by name, one map for each kind

  void SetData(const std::string& key, bool value) { Keep(data_->boolKeyValueDic, key, value); }
  void SetData(const std::string& key, int value) { Keep(data_->intKeyValueDic, key, value); }
  void SetData(const std::string& key, float value) { Keep(data_->floatKeyValueDic, key, value); }
  void SetData(const std::string& key, const std::string& value) {
    Keep(data_->stringKeyValueDic, key, value);
  }
  void SetData(const std::string& key, const char* value) { SetData(key, std::string(value)); }
  // False, 0 and empty without such a key.
  bool GetBool(const std::string& key) const { return Look(data_->boolKeyValueDic, key); }
  int GetInt(const std::string& key) const { return Look(data_->intKeyValueDic, key); }
  float GetFloat(const std::string& key) const { return Look(data_->floatKeyValueDic, key); }
  std::string GetString(const std::string& key) const { return Look(data_->stringKeyValueDic, key); }
  // Of any kind.
  bool HasKey(const std::string& key) const;

  // ---- What this version stores for others, and does not use itself

  const std::string& AppVersion() const { return data_->appVersion; }
  static bool AppIsNewInstalled() { return false; }
  // In the player's language.
  std::string CountryName() const;
  int totalTime() const { return data_->totalTime; }
  void SetTotalTime(int seconds) { Set(data_->totalTime, seconds); }
  int totalSessionNum() const { return data_->totalSessionNum; }
  void SetTotalSessionNum(int count) { Set(data_->totalSessionNum, count); }
  int showTimes() const { return data_->showTimes; }
  void SetShowTimes(int count) { Set(data_->showTimes, count); }
  int DurationTime() const { return data_->durationTime; }
  void SetDurationTime(int time) { Set(data_->durationTime, time); }
  int SceneEntryCount() const { return data_->scene_entry_count; }
  void SetSceneEntryCount(int count) { Set(data_->scene_entry_count, count); }
  DateTime nextDailyTime() const { return data_->dailyTime; }
  void SetNextDailyTime(DateTime time) { Set(data_->dailyTime, time); }
  bool firstMainEndRateUsUsed() const { return data_->firstMainEndRateUsUsed; }
  void SetFirstMainEndRateUsUsed(bool isUsed) { Set(data_->firstMainEndRateUsUsed, isUsed); }
  bool firstMsgShowed() const { return data_->firstMsgShowed; }
  void SetFirstMsgShowed(bool isShown) { Set(data_->firstMsgShowed, isShown); }
  bool firstNextTowMsgShowed() const { return data_->firstMsgTwoNextShowed; }
  void SetFirstNextTowMsgShowed(bool isShown) { Set(data_->firstMsgTwoNextShowed, isShown); }
  bool HintMap1() const { return data_->m_hintMap1; }
  void SetHintMap1(bool isShown) { Set(data_->m_hintMap1, isShown); }
  int HomeGiftOpened() const { return data_->homeGiftOpened; }
  void SetHomeGiftOpened(int count) { Set(data_->homeGiftOpened, count); }
  int HomeGiftUsed() const { return data_->homeGiftUsed; }
  void SetHomeGiftUsed(int count) { Set(data_->homeGiftUsed, count); }
  int HomeGiftRemoved() const { return data_->homeGiftRemoved; }
  void SetHomeGiftRemoved(int count) { Set(data_->homeGiftRemoved, count); }
  bool MakeupComplete() const { return data_->makeupComplete; }
  void SetMakeupComplete(bool isComplete) { Set(data_->makeupComplete, isComplete); }
  bool DressupComplete() const { return data_->dressupComplete; }
  void SetDressupComplete(bool isComplete) { Set(data_->dressupComplete, isComplete); }
  bool EquipmentComplete() const { return data_->equipmentComplete; }
  void SetEquipmentComplete(bool isComplete) { Set(data_->equipmentComplete, isComplete); }
  const std::vector<std::string>& dressupAchievementsList() const { return data_->dressupAchievementsList; }
  void SetDressupAchievementsList(const std::vector<std::string>& ids) {
    Set(data_->dressupAchievementsList, ids);
  }
  const std::vector<std::string>& leagueAchievementsList() const { return data_->leagueAchievementsList; }
  void SetLeagueAchievementsList(const std::vector<std::string>& ids) {
    Set(data_->leagueAchievementsList, ids);
  }
  const std::string& CountryCode() const { return data_->contryCode; }
  void SetCountryCode(const std::string& code) { Set(data_->contryCode, code); }
  int PlayerCountry() const { return data_->playerCountry; }
  void SetPlayerCountry(int index) { Set(data_->playerCountry, index); }
  bool IsHaveSelectedCountry() const { return data_->isHaveSelectedCountry; }
  void SetIsHaveSelectedCountry(bool isSelected) { Set(data_->isHaveSelectedCountry, isSelected); }
  bool IsHaveSelectedCountry_2() const { return data_->isHaveSelectedCountry_2; }
  void SetIsHaveSelectedCountry_2(bool isSelected) { Set(data_->isHaveSelectedCountry_2, isSelected); }
  bool ChangeRankForDance() const { return data_->changeRankForDance; }
  void SetChangeRankForDance(bool isChanged) { Set(data_->changeRankForDance, isChanged); }
  const std::string& CurHairID() const { return data_->curHairId; }
  void SetCurHairID(const std::string& id) { Set(data_->curHairId, id); }
  const std::optional<std::string>& Cur_HatID() const { return data_->curHatId; }
  void SetCur_HatID(const std::optional<std::string>& id) { Set(data_->curHatId, id); }
  const std::optional<std::string>& Cur_EarmuffsID() const { return data_->cur_EarmuffsId; }
  void SetCur_EarmuffsID(const std::optional<std::string>& id) { Set(data_->cur_EarmuffsId, id); }
  bool IsHasHat() const { return data_->isHasHat; }
  void SetIsHasHat(bool hasOne) { Set(data_->isHasHat, hasOne); }
  bool IsHasSki() const { return data_->isHasSki; }
  void SetIsHasSki(bool hasOne) { Set(data_->isHasSki, hasOne); }
  bool IsHasSkipoles() const { return data_->isHasSkipoles; }
  void SetIsHasSkipoles(bool hasOne) { Set(data_->isHasSkipoles, hasOne); }
  int SkiDressIndex() const { return data_->skiIndex; }
  void SetSkiDressIndex(int index) { Set(data_->skiIndex, index); }
  int SkiPolesDressIndex() const { return data_->skipolesIndex; }
  void SetSkiPolesDressIndex(int index) { Set(data_->skipolesIndex, index); }
  int SkiUiStatusIndex() const { return data_->skiUiStatusIndex; }
  void SetSkiUiStatusIndex(int index) { Set(data_->skiUiStatusIndex, index); }
  int SkiPolesUiStatusIndex() const { return data_->skipolesUiStatusIndex; }
  void SetSkiPolesUiStatusIndex(int index) { Set(data_->skipolesUiStatusIndex, index); }
  int FreeSkiRecord() const { return data_->freeSkiRecord; }
  void SetFreeSkiRecord(int record) { Set(data_->freeSkiRecord, record); }
  int PermissionRequestFlag() const { return data_->permissionRequestFlag; }
  void SetPermissionRequestFlag(int bits) { Set(data_->permissionRequestFlag, bits); }

 protected:
  bool ValidateInit() override;
  void PerformAfterSync() override { ValidateInit(); }

 private:
  template <class Value>
  void Keep(TextMap<Value>& map, const std::string& key, const Value& value) {
    map[key] = value;
    Save();
  }
  template <class Value>
  static Value Look(const TextMap<Value>& map, const std::string& key) {
    const Value* value = map.Find(key);
    return value ? *value : Value();
  }

  void PutPlayer(RankCharacterData& row) const;

  Inject<GameRoleStateModel> roleState_{this};
};

}  // namespace Game

// Counts what the player has done: trainings, clothes, crews, moves, makeup. At certain counts the phone's
// game service hears of an achievement, and most of them bring fans.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "data/StateModel.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

struct TrophyData {
  int Index = 0;
  int Trophycounts = 0;

  void Members(MemberList& list) {
    list("Index", Index);
    list("Trophycounts", Trophycounts);
  }
};

// Members that nothing reads any more are still stored: older versions and servers know them.
class GameCenterRecordData : public Stored<GameCenterRecordData, IStateData> {
 public:
  ListOf<TrophyData> trophyDatasList;
  std::vector<std::string> fashionDesignerAchievementsList;
  std::vector<std::string> leagueAchievementList;
  std::vector<std::string> receivedClothesList;
  std::vector<std::string> unreadRewards;
  std::vector<std::string> makeUpAchievementsList;
  std::vector<std::string> crewAchievementsList;
  std::vector<std::string> danceMoveAchievementList;
  int completeGymTime = 0;
  int completeHairSalonTime = 0;
  int winTournamentTime = 0;
  int unreadAchievements = 0;
  bool needAutoShowSuitCategory = false;
  bool hasShowedFingerTip = false;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "GameCenterRecord"; }
  std::string ToLogString() const override;
};

class GameCenterRecordModel : public StateModel<GameCenterRecordData> {
 public:
  const ListOf<TrophyData>& TrophyDatasList() const { return data_->trophyDatasList; }
  void SetTrophyDatasList(const ListOf<TrophyData>& trophies) { Set(data_->trophyDatasList, trophies); }

  // What has been counted, each id once.
  const std::vector<std::string>& FashionDesignerAchievementsList() const {
    return data_->fashionDesignerAchievementsList;
  }
  void SetFashionDesignerAchievementsList(const std::vector<std::string>& ids) {
    Set(data_->fashionDesignerAchievementsList, ids);
  }
  const std::vector<std::string>& MakeUpAchievementsList() const { return data_->makeUpAchievementsList; }
  void SetMakeUpAchievementsList(const std::vector<std::string>& ids) {
    Set(data_->makeUpAchievementsList, ids);
  }
  const std::vector<std::string>& CrewAchievementsList() const { return data_->crewAchievementsList; }
  void SetCrewAchievementsList(const std::vector<std::string>& ids) { Set(data_->crewAchievementsList, ids); }
  const std::vector<std::string>& DanceMoveAchievementList() const { return data_->danceMoveAchievementList; }
  void SetDanceMoveAchievementList(const std::vector<std::string>& ids) {
    Set(data_->danceMoveAchievementList, ids);
  }

  // Clothes that were won. Others of their kind stay locked.
  const std::vector<std::string>& ReceivedClothesList() const { return data_->receivedClothesList; }
  void SetReceivedClothesList(const std::vector<std::string>& ids) { Set(data_->receivedClothesList, ids); }
  // Those that the player has not tried on yet.
  const std::vector<std::string>& UnreadRewards() const { return data_->unreadRewards; }
  void SetUnreadRewards(const std::vector<std::string>& ids) { Set(data_->unreadRewards, ids); }
  bool NeedAutoShowSuitCategory() const { return data_->needAutoShowSuitCategory; }
  void SetNeedAutoShowSuitCategory(bool isNeeded) { Set(data_->needAutoShowSuitCategory, isNeeded); }

  int CompleteGymTime() const { return data_->completeGymTime; }
  void SetCompleteGymTime(int count) { Set(data_->completeGymTime, count); }

  // Kept for servers and other versions: this one counts none of them.
  const std::vector<std::string>& LeagueAchievementList() const { return data_->leagueAchievementList; }
  void SetLeagueAchievementList(const std::vector<std::string>& ids) {
    Set(data_->leagueAchievementList, ids);
  }
  int CompleteHairSalonTime() const { return data_->completeHairSalonTime; }
  void SetCompleteHairSalonTime(int count) { Set(data_->completeHairSalonTime, count); }
  int WinTournamentTime() const { return data_->winTournamentTime; }
  void SetWinTournamentTime(int count) { Set(data_->winTournamentTime, count); }
  int UnreadAchievements() const { return data_->unreadAchievements; }
  void SetUnreadAchievements(int count) { Set(data_->unreadAchievements, count); }
  bool HasShowedFingerTip() const { return data_->hasShowedFingerTip; }
  void SetHasShowedFingerTip(bool hasShown) { Set(data_->hasShowedFingerTip, hasShown); }

 private:
  friend class GameCenterData;

  using Ids = std::vector<std::string> GameCenterRecordData::*;
  // False when it was there already.
  bool AddNew(Ids ids, const std::string& id);
  int CountOf(Ids ids) const { return static_cast<int>(((*data_).*ids).size()); }
};

// What is counted: trainings, clothes tried on, dancers of the crew, moves, and makeup.
enum class AchievementFamily { Training, Clothes, Crew, Moves, Makeup };
BOOST_DESCRIBE_ENUM(AchievementFamily, Training, Clothes, Crew, Moves, Makeup)

enum class AchievementType { Fitness, Hair, Tournament, Dress, Rank };
BOOST_DESCRIBE_ENUM(AchievementType, Fitness, Hair, Tournament, Dress, Rank)

// One achievement: at so many points it is reached, and may bring something to wear.
struct AchievementData {
  std::string AchievementName;
  int TargetPoint = 0;
  std::string RewardDressName;
  Game::AchievementType AchievementType{};
};

struct AchievementProgress {
  int count = 0;
  std::array<int, 3> goals{};
};

class GameCenterData : public Injectable {
 public:
  // None before the game has bound it.
  static std::shared_ptr<GameCenterData> Instance();

  void OnInjected() override;

  void AddGymCompleteTimes();
  // Each id counts once.
  void SetFashionDesignerAchievements(const std::string& itemId);
  void SetCrewAchievements(const std::string& crewId);
  void SetDanceAchievements(const std::string& danceID);
  void SetMakeUpAchievements(const std::string& itemId);

  AchievementProgress ProgressOf(AchievementFamily family) const;

 private:
  // Each id counts once.
  void Count(AchievementFamily family, const std::string& id);
  void Reach(AchievementFamily family, int count);

  Inject<GameCenterRecordModel> recordModel_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
};

}  // namespace Game

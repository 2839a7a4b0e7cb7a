// How a battle has ended, and what that changes for good: fans, battles, challenges, the tutorial.
#pragma once

#include <algorithm>
#include <array>
#include <string>

#include "game/contest/ContestData.h"

namespace Game {

class ContestResult : public Injectable {
 public:
  struct Fans {
    int mine = 0, bonus = 0, theirs = 0;  // the bonus is a part of mine
  };

  static constexpr std::array kTrophies{3, 7, 12, 20, 30};  // the wins that bring one
  static bool BringsTrophy(int win) { return std::ranges::count(kTrophies, win) > 0; }
  // The record's key: there is one that the map has not shown yet.
  static constexpr char kNewTrophy[] = "NewTrophy";

  // Decides the battle and stores all that follows from it, as one change. Once a battle. The record keeps
  // the name.
  Fans CalculateScore(const std::string& contestName);

 private:
  Fans CountFans();
  void Finish(const std::string& contestName);
  void MoveTutorialOn();
  void CountCrew();

  Inject<IGameDB> gameDB_{this};
  Inject<ContestData> contestData_{this};
  Inject<ContestGlobalData> contestGlobalData_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GameRoleStateModel> roleStateModel_{this};
};

}  // namespace Game

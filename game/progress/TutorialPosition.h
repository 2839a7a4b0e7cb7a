// Where the player stands between the first start and the fourth battle. The progress record keeps it as a
// number (GameRecordStateModel::MissionID), and saved games hold these numbers.
//
// n is the story that comes next, or the one that a scene is telling; -n: story n has been told on the map.
#pragma once

#include "game/progress/GameRecordStateModel.h"

namespace Game {

enum class TutorialPosition {
  BeforeIntro = 0,
  IntroBegins = 1,
  PickCharacter = -2,
  ToTraining = 2,
  DressUp = 3,
  FirstBattle = 4,  // ahead, or danced just now
  SecondChallenge = -5,
  SecondChallengeTold = 5,  // by an earlier version
  SecondBattleDanced = 6,
  MapAfterSecondBattle = -6,
  ThirdBattleWon = 9,
  ThirdBattleLost = 10,
  MapAfterThirdBattle = -11,
  LaterBattles = 12,
};

inline TutorialPosition PositionOf(const GameRecordStateModel& record) {
  return static_cast<TutorialPosition>(record.MissionID());
}

inline bool IsFirstBattleAhead(const GameRecordStateModel& record) {
  return PositionOf(record) == TutorialPosition::FirstBattle;
}
// The first battle and its words are behind the player.
inline bool IsFirstPartOver(const GameRecordStateModel& record) {
  return record.MissionID() > 4 || record.MissionID() < -3;
}
// Three battles are.
inline bool IsTutorialOver(const GameRecordStateModel& record) {
  return record.MissionID() > 8;
}

inline void SetPosition(GameRecordStateModel& record, TutorialPosition position) {
  record.SetMissionID(static_cast<int>(position));
}

}  // namespace Game

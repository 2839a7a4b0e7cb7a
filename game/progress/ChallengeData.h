// The records of a challenge: some activities to finish, and then a dance battle against somebody, somewhere.
#pragma once

#include <memory>
#include <string>

#include "game/progress/GameChallengerData.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

enum class EChallengeLocationType { Subway = 1, Street = 2 };
BOOST_DESCRIBE_ENUM(EChallengeLocationType, Subway, Street)

struct GameChallengeLocationData {
  EChallengeLocationType m_locationType = EChallengeLocationType::Subway;

  void Members(MemberList& list) { list("m_locationType", m_locationType); }
  // The picture's path.
  std::string GetLocationBg() const;
};

struct GameTaskData {
  MivoSceneID m_sceneID = MivoSceneID::None;  // the activity that fulfils it
  std::string m_taskName;                     // the text's key
  bool m_complete = false;
  bool m_taskComplete = false;  // done just now: its tick has not been shown yet

  void Members(MemberList& list);
};

class ChallengeData {
 public:
  std::shared_ptr<GameChallengeLocationData> m_locationData;
  std::shared_ptr<GameChallengerData> m_challengerData;
  ListOf<GameTaskData> m_taskDatas;
  bool m_isNew = false;  // the player has not looked at it yet
  int m_id = 0;          // of the template from which it was made
  // The opponent's, as shown.
  int m_rank = 0;
  int m_winBattle = 0;
  int m_totalBattles = 0;
  int m_nextID = 0;

  void Members(MemberList& list);

  // Draws the opponent and the place.
  void Init();
  // The opponent's numbers, which rise with the player's battles. The index is the place in the open list.
  void CalculateValue(int index);

  const std::shared_ptr<GameChallengeLocationData>& GetLocationData() const { return m_locationData; }
  const std::shared_ptr<GameChallengerData>& GetChallengerData() const { return m_challengerData; }

  // The template that comes after this one's.
  int GetNextChallengeID() const { return m_nextID; }

  // Those that count. Nobody is asked for an activity that the game does not have.
  ListOf<GameTaskData> Tasks() const;
  void ResetTaskComplete();
  // All tasks are open again.
  void ResetComplete();
  bool CheckTaskComplete() const;
  bool CheckTaskComplete(MivoSceneID scene) const;
  bool CheckHasTask(MivoSceneID scene) const;
  void SetComplete(MivoSceneID scene);
  void SetAllComplete();
  // The first one that is open, or none.
  std::shared_ptr<GameTaskData> GetNextTask() const;
  // The same, but not in that scene.
  std::shared_ptr<GameTaskData> GetNextTask(MivoSceneID otherThan) const;

  // By chance, but when one was drawn three times running the other one follows.
  static EChallengeLocationType createType();
};

}  // namespace Game

// What the player works towards: up to three open challenges, one of which is the current one. Each is a few
// activities to finish, and then a dance battle; a battle that is over brings the next challenges.
//
// The progress record holds them all. There is one control a run; it has to exist before the first activity
// is complete, since it marks the tasks.
#pragma once

#include <memory>
#include <string>

#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"

namespace Game {

class GameChallengeControl : public Injectable {
 public:
  using Challenge = std::shared_ptr<ChallengeData>;

  // None before the game has bound it.
  static std::shared_ptr<GameChallengeControl> Instance();

  void OnInjected() override;

  // Never empty.
  const ListOf<ChallengeData>& ChallengeDatas();
  // Those that the player has looked at.
  ListOf<ChallengeData> OldChallengeDatas();
  // One of the open ones; none before the game has bound the control.
  static Challenge CurrentChallengeData();
  // Whether the current one has a task there that is still to do; or anywhere, when no place is given.
  static bool HasOpenTask(MivoSceneID place = MivoSceneID::None);
  // The one that was completed last in this run, or none.
  const Challenge& PreChallengeData() const { return preChallengeData_; }
  // Makes it the current one, for the next battle too.
  void SetChallengeData(const Challenge& data);

  // Where a button of a challenge's panel leads: "Contest" to the battle, a number to that task.
  static void Follow(const ChallengeData& challenge, const std::string& key);
  // To the battle that is ready, or on with the tasks of the current one, from anywhere.
  void FollowNext();
  // From an activity to the next task, to the battle when there is none left, or to the map.
  void OnClickNextButton();
  // Marks the tasks of an activity.
  void OnSceneComplete(MivoSceneID sceneID);
  // After a battle, won or lost. Nothing happens while a task is open.
  void SetChallengeComplete();

 private:
  ListOf<ChallengeData>& List() { return *recordState_->ChallengeDataList(); }
  void InitChallengeDataList();
  void OnStateSync(const std::vector<std::string>& ids);
  // The place of the first one made from this template; 0 without one.
  int GetChallengeIndex(int id);
  // An unknown id adds nothing.
  void CreateChallenge(int id, int index);
  void AddChainChallenge(int index);
  void AddNewChallenge(int index);
  void RandomNewTask(int maxID, int minID, int index);
  void SaveChallengeDatas();

  Inject<IGameDB> gameDB_{this};
  Inject<GameRecordStateModel> recordState_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoSceneCompleteSignal> sceneCompleteSignal_{this};
  Inject<SyncStatesSignal> syncStatesSignal_{this};

  Challenge preChallengeData_;
};

}  // namespace Game

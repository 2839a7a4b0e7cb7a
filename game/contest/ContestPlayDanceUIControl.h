// What lies over the show: the pause button, a bar with a cell for each of the player's moves, the effects to
// set off, and the titles. It keeps the effects that the player sets off, each with its frame.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "game/contest/ContestData.h"
#include "scenes-ui/GameView.h"

namespace Game {

class ContestEffectControl;
class TurnPanelControl;
class VSPanelControl;

class ContestPlayDanceUIControl : public GameView {
 public:
  // The player's turn begins: frames count from now on.
  void ShowProgress();
  void HideProgress();
  // How much of a move is over. Nothing happens without a cell for it.
  void SetProgress(int index, float percentage);

  void SetVsPanelEnable(bool enable, const std::shared_ptr<GameChallengerData>& myData,
                        const std::shared_ptr<GameChallengerData>& opponentData);
  void ShowTurn(const std::string& name, GameChallengerData& who);
  void HideTurn();
  // Three, two, one, go: a second each.
  Routine ShowCountDown();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnStep(ContestStep step);
  void InitProgress();
  Routine CountTime();
  void OnSelectEffect(ContestCategory category, int index);

  Inject<ContestStepControlSignal> stepSignal_{this};
  Inject<Game::ContestData> contestData_{this};

  Ref<SceneObject> pauseButton_, danceProgress_, selectEffectPanel_;
  Ref<Image> countDownImage_;
  Ref<ContestEffectControl> effectControl_;
  Ref<VSPanelControl> vsPanelControl_;
  Ref<TurnPanelControl> turnPanelControl_;
};

}  // namespace Game

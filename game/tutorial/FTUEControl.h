// Goes on with a story of several steps where the player has left it. Today's stories have a single step and
// are told anew, so no scene holds this.
#pragma once

#include <memory>

#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEStory.h"
#include "scenes-ui/GameView.h"
#include "studio/modules/MivoModuleBase.h"

namespace Game {

class FTUEControl : public GameView {
 public:
  // Before its first frame.
  void SetStory(std::shared_ptr<FTUEStory> story) { story_ = std::move(story); }
  // Nothing happens to a player who skips the tutorial.
  void SetSkipFTUE(bool isSkipping) { isSkipping_ = isSkipping; }

  // Starts the story's next step.
  void ProcessFTUE();
  // Keeps how far the player has come. After the last step the tutorial is over.
  void ToNextStep();

  void OnStarted() override;

 private:
  // What the player would have reached by playing it.
  void Complete(const FTUEStep& step);
  void Keep(const FTUEStep& step);
  void StoryEndAction(int storyId, int nextStoryId);
  void StepStartAction(int stepId);

  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<MivoGlobalRecordModel> globalRecordModel_{this};

  std::shared_ptr<FTUEStory> story_;
  bool isSkipping_ = false;
};

class FTUEModule : public MivoModuleBase {
 protected:
  void InitObjects() override;
};

// For developers. The game that ships takes it away before anybody sees it.
class SkipStoryButton : public GameView {
 public:
  void OnCreated() override;
};

}  // namespace Game

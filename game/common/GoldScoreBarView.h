// The gold bar on top of every activity. Points that arrive fill it; full, it ends the activity, once, by the
// three signals that ProgressSignals.h lists. What their listeners store is one change.
//
// A scene takes the template "ui/GoldScoreBar".
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GoldScoreBarView : public GameView {
 public:
  // Points that arrive.
  void setValue(int add);
  // Empties the bar. One that was full does not end the activity again.
  void resetHandler();
  // Ends the activity if there are enough points, even when the player has not seen them arrive.
  void Complete();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void Show(float part);

  Inject<IGameDB> gameDB_{this};
  Inject<GoldFlyToScoreBarFinishSignal> goldFlyToScoreBarFinishSignal_{this};
  Inject<GoldScoreBarResetSignal> goldScoreBarResetSignal_{this};
  Inject<GoldSocreBarCompleteSignal> goldScoreBarCompleteSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoSceneCompleteSignal> sceneCompleteSingal_{this};
  Inject<FinishedStarCompleteSignal> finishedStarCompleteSignal_{this};

  int maxValue_ = 100;  // points that fill it
  Ref<SceneObject> progress_;
  Ref<Image> imgPro_;  // that of the object above, unless the scene names one
  Ref<Label> textScore_;
  Ref<SceneObject> targetGold_;  // pops whenever points arrive
  Vector3 goldScale_{1};

  int value_ = 0;
  float target_ = 0;  // the part that is to be filled, and the way there in one frame
  float step_ = 0;
  bool isFinished_ = false;
};

}  // namespace Game

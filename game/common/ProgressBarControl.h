// The star bar: how many stars the player has, of how many. It can also hang over an object of the scene.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "game/progress/GameRecordStateModel.h"
#include "game/progress/ProgressSignals.h"
#include "scenes-ui/GameView.h"

namespace Game {

class ProgressBarControl : public GameView {
 public:
  // At once.
  void updateStatus(int cur, int max);
  // How full it is. Setting it leaves the numbers as they are.
  int progressPrecent() const { return percent_; }
  void SetProgressPrecent(int percent);
  // With a small letter it gets there in half a second, and then tells ProgressBarSignal. A later call takes
  // over.
  void setProgressPrecent(int cur, int max);
  void setProgressPrecent(int percent);
  // To what the record says.
  void UpdateProgeress();

  // Only a full bar can show it.
  void ShowFullAnim(bool show);

  // The object over which the bar hangs; none lets it rest.
  void SetFlowTransform(const Ref<Transform>& object);
  const Ref<Transform>& FlowTransform() const { return flowTransform_; }

  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  void updateImage(float value);
  void ShowNumbers(int cur, int max);
  Routine Animate(int percent);

  Inject<ProgressBarSignal> progressBarSignal_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};

  Ref<Image> progressMainImage_;
  Ref<Label> progressNum_;
  Ref<SceneObject> fullEffect_;
  Ref<Camera> uiCamera_, modelCamera_;  // of the bar, and of the object that it follows
  Vector3 offerset_{0};

  int percent_ = 0;
  Ref<Transform> flowTransform_;
  float distance_ = 0;  // of the object from its camera, when it was set
};

}  // namespace Game

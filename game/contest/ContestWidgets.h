// Small things that scenes of the contest can place on their objects.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// How many stars the player still needs before a locked scene opens.
class NoStarPopup : public MivoGenericPopupBase {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameRecordStateModel> stateModel_{this};
  Ref<Image> progressBar_;
  Ref<Label> progressText_;
};

// Where the next battle takes place. Hidden until somebody shows it, and before the first battle.
class ContestEventTipsControl : public GameView {
 public:
  void Show() { mainPanel_->SetActive(recordStateModel_->ShowCompleteTimes() > 0); }
  void Hide() { mainPanel_->SetActive(false); }
  void UpdateLabel(int eventCompleteTimes);

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameRecordStateModel> recordStateModel_{this};
  Ref<Label> eventText_;
  Ref<SceneObject> mainPanel_;
};

// Gives its renderer the flag of the player's country.
class FlagControl : public Component {
 public:
  void OnStarted() override;
};

// Looks at a target from all sides: the right mouse button turns it, the wheel goes nearer.
class MouseFollowRotation : public Component {
 public:
  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  // Within a full turn, and then within the limits.
  static float ClampAngle(float angle, float min, float max);

  Ref<Transform> target_;
  float xSpeed_ = 200, ySpeed_ = 200, speed_ = 10;
  float yMinLimit_ = -50, yMaxLimit_ = 50;  // degrees
  float distance_ = 2, minDistance_ = 2, maxDistance_ = 30;
  bool needDamping_ = true;
  float damping_ = 5;
  float x_ = 0, y_ = 0;  // yaw and pitch, in degrees
};

// ---- For developers. Nobody else sees them.

class DebugButtonControl : public Component {
 public:
  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> mainPlane_;
};

// Changes how many battles were won.
class DebugFunction : public GameView {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void OnAdd(Ref<MivoUINormalButton>) { Change(1); }
  void OnReduce(Ref<MivoUINormalButton>) { Change(-1); }
  void Change(int wins);

  Inject<GameRecordStateModel> recordStateModel_{this};
  Ref<MivoUINormalButton> addButton_, reduceButton_;
  Ref<Label> info_;
};

}  // namespace Game

// Small things that scenes of the contest can place on their objects.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/MivoGenericPopupBase.h"
#include "studio/MivoUINormalButton.h"

namespace Game {

// How many stars the player still needs before a locked scene opens.
class NoStarPopup : public MivoGenericPopupBase {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameRecordStateModel> stateModel{this};
  Ref<Image> progressBar;
  Ref<Label> progressText;
};

// Where the next battle takes place. Hidden until somebody shows it, and before the first battle.
class ContestEventTipsControl : public GameView {
 public:
  void Show() { mainPanel->SetActive(recordStateModel->ShowCompleteTimes() > 0); }
  void Hide() { mainPanel->SetActive(false); }
  void UpdateLabel(int eventCompleteTimes);

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameRecordStateModel> recordStateModel{this};
  Ref<Label> eventText;
  Ref<SceneObject> mainPanel;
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

  Ref<Transform> target;
  float xSpeed = 200, ySpeed = 200, mSpeed = 10;
  float yMinLimit = -50, yMaxLimit = 50;  // degrees
  float distance = 2, minDistance = 2, maxDistance = 30;
  bool needDamping = true;
  float damping = 5;
  float x = 0, y = 0;  // yaw and pitch, in degrees
};

// ---- For developers. Nobody else sees them.

class DebugButtonControl : public Component {
 public:
  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> _mainPlane;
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

  Inject<GameRecordStateModel> recordStateModel{this};
  Ref<MivoUINormalButton> addButton, reduceButton;
  Ref<Label> info;
};

}  // namespace Game

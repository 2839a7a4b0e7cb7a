// Where it hurts, as the interface shows it: a place with a collider that one kind of tool treats. While that
// tool is pressed its circle blinks, an arrow hops over it, and a hand shows the way.
#pragma once

#include <vector>

#include "engine/view/Camera.h"
#include "game/activities/clinic/ClinicData.h"
#include "scenes-ui/GameView.h"

namespace Game {

// Its object may have the children "circle" and "arrow".
class ClinicSickItemView : public GameView {
 public:
  GameClinicItemId ItemId() const { return itemId_; }
  // Comes from the case, to be seen with the next tips. None takes it away.
  void SetHand(const Ref<SceneObject>& hand) { hand_ = hand; }

  // How much of the wound is left, from 0 to 1.
  float WoundAlpha() const;
  void SetWoundAlpha(float alpha) const;
  // It is treated. Nothing touches it any more, even in this frame.
  void Leave();

  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void SetTipState(GameClinicItemId id, bool isOn);
  void HideTips();
  Routine StartTip();
  Routine StartArrow();
  Routine LeadHand(float from, float to, float time);

  Inject<ClinicData> clinicData_{this};
  Inject<ClinicTipsSignal> clinicTipsSignal_{this};

  GameClinicItemId itemId_ = GameClinicItemId::None;
  Ref<SceneObject> woundObj_;  // on the patient; the place stays on it
  float targetPos_ = 0;        // to which the arrow hops: its y
  float time_ = 0.5f;          // of a blink and of a hop

  Ref<SceneObject> circle_, arrow_, hand_;
  Vector3 arrowInitPos_{0}, handInitPos_{0};
};

// Gives one of the tool's places below it the hand.
class ClinicHandTipView : public GameView {
 public:
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void SetTipState(GameClinicItemId id);

  Inject<ClinicHandSignal> clinicHandSignal_{this};
  Ref<SceneObject> handTip_;
  Ref<ClinicSickItemView> chosen_;
};

// Goes to a bone of the patient as soon as there is one, and stays on it.
class ClinicWoundPosView : public Component {
 public:
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  std::string boneName_;
  Vector3 pos_{0}, rotate_{0};  // there
};

}  // namespace Game

// A tool in the clinic's case. The player drags it to where it hurts; once it has treated all its places it
// is done and gets a tick.
//
// Spray and cotton wipe wounds away while they are held there. Every other tool works by itself: it stays
// where it is, and no tool can be moved, until the patient has been through it.
#pragma once

#include "engine/scene/Template.h"
#include "game/activities/clinic/ClinicData.h"
#include "studio/widgets/MivoUIDragButton.h"

namespace Game {

class ClinicSickItemView;

class ClinicItemView : public MivoUIDragButton {
 public:
  GameClinicItemId ItemID() const { return itemID_; }

  void OnStarted() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnButtonPress(bool press) override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void OnKvDragStart(const PointerEvent& eventData) override;
  void OnKvDragMove(const PointerEvent& eventData) override;
  void OnKvDragEnd(const PointerEvent& eventData) override;
  void StopDrag(const PointerEvent& eventData) override;
  void OnMoveBackFinish() override;

 private:
  bool Wipes() const { return itemID_ == GameClinicItemId::Spray || itemID_ == GameClinicItemId::Cotton; }
  bool IsXray() const { return itemID_ == GameClinicItemId::Perspective; }
  bool IsCured() const { return cureSickCount_ >= sickCount_; }
  // Swallowed: the case stays empty.
  bool IsGone() const { return itemID_ == GameClinicItemId::Pill && IsCured(); }
  SceneObject& DragObject() const { return DragTrans().Host(); }

  // In the case, or else in the player's hand.
  void showNormalState(bool normalState);
  void UpdateDragState(bool canDrag);
  // The place that the tool touches; none when there is none of its own.
  Ref<ClinicSickItemView> TouchedPlace() const;
  // Whatever the tool touches now.
  void Treat();
  void OnHitCurePos(ClinicSickItemView& spot);
  void ClearScarAndHurtProgress(ClinicSickItemView& spot);
  void ShowBreak(const ClinicSickItemView& spot);
  void ShowUsed();
  void OnCompleted();
  Routine TellWin();
  static Routine WinAnimWaintTime(float time);

  Inject<ClinicData> clinicData_{this};
  Inject<ClinicTipsSignal> tipsSignal_{this};
  Inject<ClinicHandSignal> handSignal_{this};
  Inject<ClinicResetAnim> resetAnim_{this};
  Inject<ClinicPlayAnim> playAnim_{this};
  Inject<ClinicItemDragSignal> itemDragSignal_{this};
  Inject<ClinicItemDragStartSignal> dragStartSignal_{this};
  Inject<ClinicItemCompleteSignal> itemCompleteSignal_{this};
  Inject<ClinicPlayWinAnimSignal> playWinAnimSignal_{this};

  GameClinicItemId itemID_ = GameClinicItemId::None;
  Ref<SceneObject> mainShowIcon_;               // in the case
  Ref<SceneObject> completeObj_;                // the tick
  std::shared_ptr<Template> starParPerfab_;     // where a wound was
  std::shared_ptr<engine::Sprite> usedSprite_;  // how it looks once it was used; none for no change
  Vector3 offset_{0};                           // from its middle to the finger
  int sickCount_ = 1;                           // places to treat
  int speed_ = 5;                               // of a wound that goes: alpha a second
  // The X-ray's picture does not move with its frame: it lies over the patient, where the other one is.
  Ref<Transform> bounsPanel_, bounsPlace_;

  Ref<SceneObject> trigger_;  // the point that has to touch
  bool canDraged_ = true;
  bool isOnWayBack_ = false;
  Vector3 home_{0};  // when it set out
  int cureSickCount_ = 0;
};

}  // namespace Game

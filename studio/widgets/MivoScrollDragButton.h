// An item of a MivoScrollControl. A finger that moves along the list scrolls it; one that moves across it
// pulls the item out. Dropped over the list, the item goes back; elsewhere it stays, unless it always
// returns.
#pragma once

#include "studio/widgets/MivoScrollControl.h"
#include "studio/widgets/MivoUIDragButton.h"

namespace Tamsel {

class MivoScrollDragButton : public MivoUIDragButton {
 public:
  static constexpr float MinOffset = 2;  // pixels, squared: below it a way tells nothing

  // What the present finger does: None until it is decided.
  DragMoveType CurMoveType = DragMoveType::Both;
  // Where it landed. Its way counts from there: the first steps of a small finger tell little.
  Vector2 DragStartPos{0};
  // Always goes back.
  bool AutoBack = false;
  // A way steeper than this is vertical, in degrees.
  float MaxAngel = 45;

  // Off: drags are ignored altogether.
  void SetDragEnable(bool enable) { enableDrag_ = enable; }
  DragMoveType GetMoveType(Vector2 start, Vector2 end) const;
  // Whether an item that is dropped now goes back.
  bool EnableBack() const;
  // The pointer is over the list's frame.
  bool IsOutFrame() const;
  void InitStatus();
  Routine ScrollMoveBack(PointerEvent eventData);

  void OnPointerDown(const PointerEvent& event) override;
  void OnClick() override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnKvDragStart(const PointerEvent& eventData) override;
  void OnKvDragMove(const PointerEvent& eventData) override;
  void OnKvDragEnd(const PointerEvent& eventData) override;
  void OnMoveBackFinish() override;
  void AbandonDrag() override;
  // The item is being pulled out.
  virtual void OnStartDarg() {}

 private:
  bool MayBePulledOut() const { return enableMove_ || !scrollView_; }
  void Decide(const PointerEvent& eventData, Vector2 before);
  void PullOut(const PointerEvent& eventData);
  void Drop(const PointerEvent& eventData);
  void ReturnToParent();

  bool enableMove_ = true;                             // off: every drag scrolls the list
  DragMoveType defaultDragType_ = DragMoveType::Both;  // the way that pulls it out
  Ref<MivoScrollControl> scrollView_;
  bool enableSetPos_ = true;  // pulled out, it follows the finger
  Ref<SceneObject> startParent_;
  int startSiblingIndex_ = 0;
  bool enableDrag_ = true;
  bool isPulledOut_ = false;
  Vector2 pointer_{0};  // where the finger was last
};

}  // namespace Tamsel

// A button that a finger can drag away. Released, it goes back to where it was; touches are locked until it
// is there.
#pragma once

#include <boost/describe/enum.hpp>
#include <optional>
#include <utility>

#include "engine/motion/Ease.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

// Ways of a finger. None: it has not gone far enough yet to tell.
enum class DragMoveType { Both, Horizontal, Vertical, None };
BOOST_DESCRIBE_ENUM(DragMoveType, Both, Horizontal, Vertical, None)

class MivoUIDragButton : public MivoUINormalButton,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler {
 public:
  // From the first move of the finger until the button is back.
  bool InDrag() const { return inDrag_; }

  // Takes it to a place in its parent. A finger that drags it on the way has it at once.
  void FlyTo(Vector3 localPlace, float time, Ease ease);
  // Takes it from the finger that drags it: it is back at once.
  void PutBack();

  // Not while it is dragged: the click that follows a drag is none.
  bool IsTouchEnabled() const override;
  void OnButtonPress(bool press) override;
  // Tells nobody. Subclasses say what a click does.
  void OnClick() override;

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnStarted() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  virtual void OnKvDragStart(const PointerEvent& eventData);
  virtual void OnKvDragMove(const PointerEvent& eventData);
  virtual void OnKvDragEnd(const PointerEvent& eventData);
  virtual void StopDrag(const PointerEvent& eventData);
  virtual void OnMoveBackFinish();
  // Switched off or stopped while it is away, it is back at once.
  virtual void AbandonDrag();

  // What moves: the button itself, unless its template names something else.
  Transform& DragTrans() const;
  // To where the finger is, in its own plane.
  void FollowPointer(const PointerEvent& eventData);
  // Over, for the button: it may be pressed again.
  void EndDrag() { inDrag_ = false; }
  // It stays where it is now.
  void Settle() { isAway_ = false; }

  Routine MoveBack();
  void RunBack(Routine way) { back_ = Run(std::move(way)); }

 private:
  struct Way;

  Vector3 startPos_{0};       // in the world
  Vector3 startLocalPos_{0};  // where it returns to
  bool inDrag_ = false;
  bool isAway_ = false;        // from its place, or on its way back
  std::optional<int> finger_;  // that drags it; others do not count
  RoutineHandle back_;
  int flight_ = 0;  // its tween
  bool enableBackAnimation_ = false;
  Ref<Transform> dragTrans_;
};

}  // namespace Tamsel

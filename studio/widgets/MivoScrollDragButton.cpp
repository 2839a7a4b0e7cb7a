/*
 * Decides for each drag whether the finger scrolls the list or pulls the item out, and where the
 * item goes afterwards. A drag starts undecided, with CurMoveType at None; Decide compares the
 * finger's way with the one in which the list scrolls, and from then on moves go to the list or to
 * the item. At the end Drop lets a pulled item fly back, join the grid again or stay outside. The
 * list's grid is off from the start of the drag until one of these ends turns it on.
 */
#include "studio/widgets/MivoScrollDragButton.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

#include "engine/core/Members.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiRect.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {
namespace {

// For as long as it exists, the list's window does not cut the item.
struct Flight {
  explicit Flight(SceneObject& item) : open(MivoLoad::GetOrAddComponent<Unclipped>(item)) {}
  ~Flight() { Destroy(open); }
  const Ref<Unclipped> open;
};

}  // namespace

void MivoScrollDragButton::Members(MemberList& list) {
  MivoUIDragButton::Members(list);
  list("enableMove", enableMove_);
  list("defaultDragType", defaultDragType_);
  list("scrollView", scrollView_);
  list("maxAngel", MaxAngel);
  list("autoBack", AutoBack);
}

void MivoScrollDragButton::OnStarted() {
  MivoUIDragButton::OnStarted();
  if (!scrollView_) scrollView_ = Host().FindAbove<MivoScrollControl>();
  // Taken once, while the item still hangs in its grid; ReturnToParent brings it back there.
  startParent_ = DragTrans().Host().Parent();
}

void MivoScrollDragButton::InitStatus() {
  EndDrag();
  CurMoveType = DragMoveType::Both;
}

void MivoScrollDragButton::OnClick() {
  MivoUIDragButton::OnClick();
  // A tap also halts a list that is still gliding.
  if (scrollView_) scrollView_->StopMove();
}

// ---- What the finger wants

void MivoScrollDragButton::OnPointerDown(const PointerEvent& event) {
  DragStartPos = event.position;
  MivoUIDragButton::OnPointerDown(event);
}

DragMoveType MivoScrollDragButton::GetMoveType(Vector2 start, Vector2 end) const {
  if (defaultDragType_ == DragMoveType::Both) return DragMoveType::Both;
  const Vector2 way = glm::abs(end - start);
  if (glm::dot(way, way) <= MinOffset) return DragMoveType::None;
  // Both parts are positive, so the angle lies between 0 and 90. With MaxAngel at 45 a way of (10,
  // 4) has about 22 degrees and is horizontal, (3, 8) has about 69 and is vertical. A way of (1,
  // 1) has the square 2 and was turned away above.
  const float angle = glm::degrees(std::atan2(way.y, way.x));
  return angle > MaxAngel ? DragMoveType::Vertical : DragMoveType::Horizontal;
}

void MivoScrollDragButton::OnKvDragStart(const PointerEvent& eventData) {
  // A drag that is ignored here leaves InDrag() false, so its moves and its end do nothing either.
  if (!enableDrag_ || InDrag()) return;
  MivoUIDragButton::OnKvDragStart(eventData);
  CurMoveType = DragMoveType::None;
  isPulledOut_ = false;
  pointer_ = eventData.position;
  // Has to be read before PullOut, which changes parent and index.
  startSiblingIndex_ = DragTrans().Host().SiblingIndex();
  if (!scrollView_) return;
  scrollView_->InDrag = true;
  scrollView_->SetGridEnable(false);
  scrollView_->StopMove();
  if (!enableMove_) scrollView_->OnDragStart(eventData);
}

void MivoScrollDragButton::OnKvDragMove(const PointerEvent& eventData) {
  if (!InDrag()) return;
  const Vector2 before = std::exchange(pointer_, eventData.position);
  if (MayBePulledOut() && CurMoveType == DragMoveType::None) {
    Decide(eventData, before);
  } else if (isPulledOut_) {
    if (enableSetPos_) FollowPointer(eventData);
  } else if (scrollView_) {
    scrollView_->OnDrag(eventData);
  }
}

void MivoScrollDragButton::Decide(const PointerEvent& eventData, Vector2 before) {
  // Stays None while the way is too short, and the next move asks again. Scrolling is tested
  // first: in a vertical list with a horizontal defaultDragType_, a way up scrolls and a way to
  // the side pulls out.
  CurMoveType = GetMoveType(DragStartPos, eventData.position);
  if (!scrollView_) {
    // There is nothing to scroll: any way pulls it out.
    if (CurMoveType != DragMoveType::None) PullOut(eventData);
  } else if (CurMoveType == scrollView_->DragType()) {
    OnButtonPress(false);
    // On a slow phone the whole way of a quick finger may lie in this frame.
    scrollView_->OnDragStart({eventData.finger, before, eventData.move});
    scrollView_->OnDrag(eventData);
  } else if (CurMoveType == defaultDragType_) {
    PullOut(eventData);
  }
}

void MivoScrollDragButton::PullOut(const PointerEvent& eventData) {
  isPulledOut_ = true;
  SceneObject& moved = DragTrans().Host();
  if (scrollView_) moved.SetParent(scrollView_->DragRootObj());
  moved.SetSiblingIndex(moved.Parent() ? moved.Parent()->ChildCount() : 0);  // on top
  FollowPointer(eventData);
  OnStartDarg();
}

// ---- Where it goes when the finger lifts

bool MivoScrollDragButton::EnableBack() const {
  // Without a list there is no outside to stay in, so the item goes back.
  return !scrollView_ || !scrollView_->Enable_Stay_Outside || IsOutFrame();
}

bool MivoScrollDragButton::IsOutFrame() const {
  const Ref<Collider> frame = scrollView_ ? scrollView_->Collider() : nullptr;
  return frame && frame->Hit(SightLine(pointer_, uiCamera().Get()));
}

void MivoScrollDragButton::OnKvDragEnd(const PointerEvent& eventData) {
  if (!InDrag()) return;
  // Comes before Drop, since IsOutFrame looks from this place.
  pointer_ = eventData.position;
  if (isPulledOut_) {
    Drop(eventData);
  } else {
    Settle();
    if (scrollView_) {
      scrollView_->OnDragEnd(eventData);
      scrollView_->EndScroll();
    }
  }
  InitStatus();
  if (scrollView_) scrollView_->InDrag = false;
}

void MivoScrollDragButton::Drop(const PointerEvent& eventData) {
  isPulledOut_ = false;
  const bool isGoingBack = AutoBack || !enableSetPos_ || EnableBack();
  // Below this there is a list for certain: without one EnableBack() is true, and this branch is
  // taken.
  if (isGoingBack && (!scrollView_ || !scrollView_->Enable_Insert_Action)) {
    return RunBack(ScrollMoveBack(eventData));
  }
  Settle();
  if (isGoingBack) scrollView_->Insert(DragTrans().Host(), startSiblingIndex_);
  // Also when the item stays outside, as the others have to close its gap.
  scrollView_->UpdateGrid(true);
}

Routine MivoScrollDragButton::ScrollMoveBack(PointerEvent) {
  // The parent comes first: MoveBack flies to a local place, which is right only in the old
  // parent.
  ReturnToParent();
  const Flight flight(DragTrans().Host());
  co_await MoveBack();
}

void MivoScrollDragButton::ReturnToParent() {
  SceneObject& moved = DragTrans().Host();
  if (startParent_ && moved.Parent() != startParent_) moved.SetParent(startParent_);
  moved.SetSiblingIndex(startSiblingIndex_);
}

void MivoScrollDragButton::OnMoveBackFinish() {
  MivoUIDragButton::OnMoveBackFinish();
  if (scrollView_) scrollView_->SetGridEnable(true);
}

void MivoScrollDragButton::AbandonDrag() {
  // What is being destroyed keeps its place, or it would outlive what it hangs in.
  if (!Host().Going()) ReturnToParent();
  MivoUIDragButton::AbandonDrag();
  isPulledOut_ = false;
  InitStatus();
  if (!scrollView_) return;
  // The drag may end here without OnKvDragEnd, so the list is released here too.
  scrollView_->InDrag = false;
  scrollView_->SetGridEnable(true);
}

}  // namespace Tamsel

// A list that scrolls, and out of which its items can be dragged. It stands beside the ScrollView; below it
// lies the grid with the items:
//
//   List        ScrollView, MivoScrollControl
//     Window    ClipArea
//       Grid    GridLayout
//     Dragroot  made here: items that are dragged out hang in it, outside of the window that would cut them
//
// The grid's layout is off while items move by themselves.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollView.h"
#include "engine/view/Rays.h"
#include "studio/widgets/MivoUIDragButton.h"

namespace Tamsel {

class MivoScrollDragButton;

class MivoScrollControl : public Component {
 public:
  // An item that is dropped outside stays there.
  bool Enable_Stay_Outside = true;
  // An item that goes back takes its place among the others; off, it flies to its old place.
  bool Enable_Insert_Action = true;
  // One of its items is being dragged.
  bool InDrag = false;

  const Ref<SceneObject>& DragRootObj() const { return dragRootObj_; }
  const Ref<GridLayout>& GridGroup() const { return gridGroup_; }
  const Ref<ScrollView>& ScrollRect() const { return scrollRect_; }
  // Of the list's frame.
  Ref<engine::Collider> Collider();
  // The way in which it scrolls. One that does not scroll neither places nor sizes items.
  DragMoveType DragType() const;

  void StopMove();
  // Items hand their events on, so that a finger on them scrolls the list.
  void OnDragStart(const PointerEvent& eventData);
  void OnDrag(const PointerEvent& eventData);
  void OnDragEnd(const PointerEvent& eventData);

  void SetGridEnable(bool enable);
  // The finger has left its item where it was.
  void EndScroll();
  // Puts it among the items, where it lies now or at an index, and lets it fly there.
  void Insert(const Ref<SceneObject>& obj);
  void Insert(const Ref<SceneObject>& obj, int index);
  // To the place that the grid has for it.
  void MoveItem(const Ref<SceneObject>& obj, bool AniEnable);
  // Sizes the grid and moves all items to their places.
  void UpdateGrid(bool AniEnable);
  void UpdateGridNoAnction();
  // As large as its items need.
  void InitSize();
  void Clear();

  // Slides the old items out, fills the list by "LoadAction" and slides the new ones in. Run it on any
  // component; touches are locked until it ends, however that comes.
  Routine LoadItemList(Callback<> LoadAction);

  void OnCreated() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 private:
  struct Refill;

  static Routine RunRefill(Ref<MivoScrollControl> list, Callback<> load);
  Routine MoveItems(bool isAnimated);
  // Moves those children of the grid to their places for which the condition holds.
  void MoveWhere(const std::function<bool(const SceneObject&)>& moves, bool isAnimated);
  std::vector<Ref<MivoScrollDragButton>> Items() const;
  bool Scrolls() const;
  // Where the grid rests when the list shows its start.
  Vector3 StartOfGrid() const;

  Ref<ScrollView> scrollRect_;
  Ref<GridLayout> gridGroup_;
  Ref<SceneObject> dragRootObj_;
  Ref<engine::Collider> collider_;
  Ref<ColliderBox> ownCollider_;  // one that was made here, as large as the list
  RoutineHandle moveRoutine_;
};

}  // namespace Tamsel

/*
 * Sizes a grid to its items, lets them fly to their places and refills the list behind a slide.
 * The grid's own layout gives the places, but it has to be off while items fly or are dragged, or
 * it would set them back. So what turns it off is followed by a step that turns it on again: the
 * end of MoveItems, EndScroll, OnDeactivated or the item itself. InDrag is shared with the items,
 * which set it when a drag begins and clear it when the drag ends.
 */
#include "studio/widgets/MivoScrollControl.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiRect.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/TouchLock.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Tamsel {
namespace {

// Has to stay below kGridTime: a flight of 0.2 s is over when the grid takes hold after 0.3 s, so
// nothing jumps.
constexpr float kItemTime = 0.2f;  // for an item to take its place
constexpr float kGridTime = 0.3f;  // until the grid holds them again
constexpr float kSlideTime = 0.3f;
constexpr float kSlideWay = 768;  // out of sight

}  // namespace

void MivoScrollControl::Members(MemberList& list) {
  Component::Members(list);
  list("dragRootObj", dragRootObj_);
  list("enableStayOutside", Enable_Stay_Outside);
  list("enableInsertAction", Enable_Insert_Action);
}

void MivoScrollControl::OnCreated() {
  scrollRect_ = Host().Get<ScrollView>();
  gridGroup_ = Host().Find<GridLayout>(Scope::All);
  if (!dragRootObj_) dragRootObj_ = SceneObject::Create("Dragroot", Host());
  collider_ = Host().Get<ColliderBox>();
  // A box made here is kept in ownCollider_ too, and Collider() fits it to the list. One that the
  // object already had keeps its size.
  if (!collider_) collider_ = ownCollider_ = Host().Add<ColliderBox>();
}

// Its own collider has the size that the list has now: it may have got its place only after it was made.
Ref<engine::Collider> MivoScrollControl::Collider() {
  const UiRect* rect = UiRect::Of(Host());
  if (ownCollider_ && rect) {
    ownCollider_->SetSize(Vector3(rect->Size(), 1));
    ownCollider_->SetCentre(Vector3(rect->Area().Centre(), 1));
  }
  return collider_;
}

// What moved the items has ended with this: the grid places them when the list is back.
void MivoScrollControl::OnDeactivated() {
  InDrag = false;
  SetGridEnable(true);
}

// ---- Scrolling

DragMoveType MivoScrollControl::DragType() const {
  // A list that scrolls neither way counts as horizontal here too; Scrolls() is what tells it
  // apart.
  if (!scrollRect_ || !scrollRect_->Vertical()) return DragMoveType::Horizontal;
  return scrollRect_->Horizontal() ? DragMoveType::Both : DragMoveType::Vertical;
}

bool MivoScrollControl::Scrolls() const {
  return gridGroup_ && scrollRect_ && (scrollRect_->Horizontal() || scrollRect_->Vertical());
}

void MivoScrollControl::StopMove() {
  if (scrollRect_) scrollRect_->SetVelocity(Vector2(0));
}

void MivoScrollControl::OnDragStart(const PointerEvent& eventData) {
  if (scrollRect_) scrollRect_->OnBeginDrag(eventData);
}
void MivoScrollControl::OnDrag(const PointerEvent& eventData) {
  if (scrollRect_) scrollRect_->OnDrag(eventData);
}
void MivoScrollControl::OnDragEnd(const PointerEvent& eventData) {
  if (scrollRect_) scrollRect_->OnEndDrag(eventData);
}

// ---- Places of items

std::vector<Ref<MivoScrollDragButton>> MivoScrollControl::Items() const {
  if (!gridGroup_) return {};
  auto items = gridGroup_->Host().FindAll<MivoScrollDragButton>();
  // An item that is being destroyed can still hang in the grid, and it would count towards the
  // index of a new one.
  std::erase_if(items, [](const auto& item) { return item->Host().Going(); });
  return items;
}

void MivoScrollControl::SetGridEnable(bool enable) {
  if (gridGroup_) gridGroup_->SetEnabled(enable);
}

void MivoScrollControl::EndScroll() {
  // While MoveItems still waits, items may be flying, and it turns the grid on by itself. If it
  // ended during the drag, it left the grid off because of InDrag, and this makes up for it.
  if (moveRoutine_.Ended()) SetGridEnable(true);
}

void MivoScrollControl::Insert(const Ref<SceneObject>& obj, int index) {
  if (!Scrolls()) return;
  // The parent comes first, since the index counts among the grid's children.
  obj->SetParent(gridGroup_->Host());
  obj->SetSiblingIndex(index);
  // It comes from the scene: the list's window must not cut it on its way.
  const Ref<Unclipped> open = MivoLoad::GetOrAddComponent<Unclipped>(*obj);
  Tween::After(obj, kItemTime, [open] { Destroy(open); }).RealTime();
  MoveItem(obj, true);
}

void MivoScrollControl::Insert(const Ref<SceneObject>& obj) {
  if (!Scrolls()) return;
  const int axis = scrollRect_->Horizontal() ? 0 : 1;
  const float place = obj->Transform().Position()[axis];
  int index = 0;
  float nearest = INFINITY;
  // Behind each item that it has passed, up to the nearest.
  for (const auto& item : Items()) {
    const float other = item->Host().Transform().Position()[axis], distance = std::abs(other - place);
    // In a row with items at 0, 100, 200 and 300, something dropped at 220 finds distances of 220,
    // 120 and 20, each nearer than the last and each passed, so the index becomes 3. The item at
    // 300 is 80 away and is skipped.
    if (distance >= nearest) continue;
    nearest = distance;
    if (axis == 0 ? place > other : place < other) ++index;
  }
  Insert(obj, index);
}

void MivoScrollControl::MoveItem(const Ref<SceneObject>& obj, bool AniEnable) {
  MoveWhere([&](const SceneObject& child) { return &child == obj.Get(); }, AniEnable);
}

// The grid itself says where its children belong, so that none jumps when it takes them over.
void MivoScrollControl::MoveWhere(const std::function<bool(const SceneObject&)>& moves, bool isAnimated) {
  if (!Scrolls()) return;
  const auto& children = gridGroup_->Host().Children();
  std::vector<Vector3> before;
  for (const auto& child : children) before.push_back(child->Transform().LocalPosition());
  // Puts all children at their final places at once, even while the grid is off. The loop reads
  // each place as the target and sets the child back to where it was, so that a flight can start
  // from there.
  static_cast<Layout&>(*gridGroup_).Arrange();
  for (std::size_t i = 0; i < children.size(); ++i) {
    const bool isMoving = moves(*children[i]);
    // Without animation it simply stays where Arrange has put it.
    if (isMoving && !isAnimated) continue;
    Transform& transform = children[i]->Transform();
    const Vector3 place = transform.LocalPosition();
    transform.SetLocalPosition(before[i]);
    if (!isMoving) continue;
    // FlyTo remembers its tween, so a drag that begins meanwhile can cancel it. Other children get
    // a plain tween.
    if (const auto item = children[i]->Get<MivoUIDragButton>()) {
      item->FlyTo(place, kItemTime, Ease::QuadOut);
    } else {
      Tween::MoveLocal(*children[i], place, kItemTime).Ease(Ease::QuadOut).RealTime();
    }
  }
}

void MivoScrollControl::UpdateGrid(bool AniEnable) {
  // An earlier run that still waits would turn the grid on in the middle of the new flights.
  Stop(moveRoutine_);
  if (!IsOn()) return UpdateGridNoAnction();
  moveRoutine_ = Run(MoveItems(AniEnable));
}

Routine MivoScrollControl::MoveItems(bool isAnimated) {
  SetGridEnable(false);
  // The size comes before the places, which the grid works out within it.
  InitSize();
  MoveWhere([](const SceneObject& child) { return child.Active() && child.Get<MivoScrollDragButton>(); },
            isAnimated);
  co_await RealSeconds(kGridTime);
  // A drag that began during the wait needs the grid off; its end turns the grid on.
  if (!InDrag) SetGridEnable(true);
}

void MivoScrollControl::UpdateGridNoAnction() {
  SetGridEnable(false);
  InitSize();
  SetGridEnable(true);
}

void MivoScrollControl::InitSize() {
  if (!Scrolls()) return;
  const GridLayout& grid = *gridGroup_;
  UiRect& rect = *UiRect::Of(grid.Host());
  // Not all lists are of buttons that can be dragged out.
  const auto& children = grid.Host().Children();
  const int count = static_cast<int>(
      std::ranges::count_if(children, [](const auto& child) { return child->Active() && !child->Going(); }));
  const Vector2 cell = grid.CellSize(), spacing = grid.Spacing();
  const Edges& padding = grid.Padding();
  // Rounds up, so that a line that is only partly filled counts as well: 7 items with 3 in a line
  // give (7 + 2) / 3 = 3 lines.
  const auto lines = [count](int inLine) { return static_cast<float>((count + inLine - 1) / inLine); };
  if (scrollRect_->Horizontal()) {
    const float columns = lines(grid.ConstraintCount());
    rect.SetWidth(cell.x * columns + spacing.x * (columns - 1) +
                  static_cast<float>(padding.left + padding.right));
    return;
  }
  int columns = grid.ConstraintCount();
  if (grid.Constraint() != GridConstraint::Columns) {
    // As many as the grid puts into a row.
    const float free = rect.Width() - static_cast<float>(padding.left + padding.right) + spacing.x;
    // The last cell in a row has no spacing after it, so one spacing was added to the width: 320
    // wide with cells of 100 and spacing of 10 gives 330 / 110 = 3. The small extra keeps a
    // quotient such as 2.9999 from being cut to 2.
    columns = static_cast<int>(free / (cell.x + spacing.x) + 0.001f);
  }
  const float rows = lines(std::max(columns, 1));
  rect.SetHeight(cell.y * rows + spacing.y * (rows - 1) + static_cast<float>(padding.top + padding.bottom));
}

// ---- New items

void MivoScrollControl::Clear() {
  if (!gridGroup_) return;
  for (const auto& child : gridGroup_->Host().Children()) Destroy(*child);
  // One that a finger holds belongs to them.
  for (const auto& item : dragRootObj_->FindAll<MivoScrollDragButton>()) {
    // An item that lies in the drag root without being dragged stays there.
    if (item->InDrag()) Destroy(item->Host());
  }
}

Vector3 MivoScrollControl::StartOfGrid() const {
  const UiRect& grid = *UiRect::Of(gridGroup_->Host());
  const UiRect* window = grid.Parent() ? UiRect::Of(grid.Parent()->Host()) : nullptr;
  Vector3 place = grid.LocalPosition();
  if (!window) return place;
  const Rect frame = window->Area(), area = grid.Area();
  // Brings the upper edges together, wherever the pivot is: if the window's top is at 300 and the
  // grid's top is 500 above its own pivot, the grid rests at 300 - 500 = -200. Along a way that
  // does not scroll, the present place is kept.
  if (scrollRect_->Vertical()) place.y = frame.High().y - area.High().y;
  if (scrollRect_->Horizontal()) place.x = frame.x - area.x;
  return place;
}

// Whatever ends the refill, the list can be used afterwards.
struct MivoScrollControl::Refill {
  // The ScrollView is off so that it does not move the grid against the slide.
  explicit Refill(MivoScrollControl& list) : list(&list) { list.scrollRect_->SetEnabled(false); }
  ~Refill() {
    Tween::Cancel(slide);
    // The list may have been destroyed while the routine waited; then there is nothing to set
    // right. The touch lock is a member and goes after this body, so touches come back to a list
    // that is ready.
    if (!list || !list->gridGroup_ || !list->scrollRect_) return;
    list->gridGroup_->Host().Transform().SetLocalPosition(list->StartOfGrid());
    list->SetGridEnable(true);
    list->scrollRect_->SetEnabled(true);
  }

  // Down from here or back up to it.
  void Slide(float from, float to) {
    const Vector3 start = list->StartOfGrid();
    SceneObject& grid = list->gridGroup_->Host();
    // Starting from 0, the grid is left where the user has scrolled it to, so that it does not
    // jump before it slides out.
    if (from != 0) grid.Transform().SetLocalPosition(start - Vector3(0, from, 0));
    slide = Tween::MoveLocalY(grid, start.y - to, kSlideTime).RealTime().Id();
  }

  const TouchLock lock;
  const Ref<MivoScrollControl> list;
  int slide = 0;
};

Routine MivoScrollControl::LoadItemList(Callback<> LoadAction) {
  // Hands over a Ref instead of running on "this", as the routine may outlast the list. That is
  // why RunRefill checks it after each wait.
  return RunRefill(this, std::move(LoadAction));
}

// The list may go while somebody else runs this.
Routine MivoScrollControl::RunRefill(Ref<MivoScrollControl> list, Callback<> load) {
  if (!list || !list->scrollRect_ || !list->gridGroup_) co_return;
  Refill refill(*list);
  refill.Slide(0, kSlideWay);
  co_await RealSeconds(kSlideTime);
  if (!list) co_return;
  list->Clear();
  // Gives the destroyed items time to go before new ones are added.
  co_await EndOfFrame();
  if (!list) co_return;
  list->SetGridEnable(true);
  if (load) load();
  // The grid places the new items in this time; the slide back then reads StartOfGrid anew, as the
  // size may have changed.
  co_await EndOfFrame();
  if (!list) co_return;
  refill.Slide(kSlideWay, 0);
  co_await RealSeconds(kSlideTime);
}

}  // namespace Tamsel

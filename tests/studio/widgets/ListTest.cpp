#include <glm/trigonometric.hpp>

#include "engine/motion/Tween.h"
#include "engine/ui/Groups.h"
#include "studio/screens/TouchLock.h"
#include "tests/studio/WidgetTest.h"

namespace Tamsel {
namespace {

class ListTest : public WidgetTest {
 protected:
  // A list of the game at the right of the screen.
  void Fill(int count) {
    list = Show<MivoScrollControl>("ui/ItemList", {300, 0});
    AddItems(count);
    list->UpdateGridNoAnction();
    Frames(2);
  }
  void AddItems(int count) {
    for (int i = 0; i < count; ++i) {
      const auto item = Show<MivoScrollDragButton>("ui/ItemTile", Vector2(0), Grid());
      item->Host().SetName("Item " + std::to_string(i));
    }
  }

  Ref<SceneObject> Grid() const { return list->GridGroup()->Host(); }
  Ref<MivoScrollDragButton> Item(int index) const {
    return Grid()->Child(index)->Get<MivoScrollDragButton>();
  }
  std::vector<std::string> Order() const {
    std::vector<std::string> names;
    for (const auto& child : Grid()->Children()) names.push_back(child->Name().substr(5));
    return names;
  }
  bool IsOutside(const Ref<MivoScrollDragButton>& item) const {
    return item->Host().Parent() == list->DragRootObj();
  }

  // Presses the item and moves the finger that far, in a direction of so many degrees from the horizontal.
  Vector2 Pull(const Ref<MivoScrollDragButton>& item, float way, float degrees) {
    const Vector2 start = Play::PointOf(item->Host());
    const float angle = glm::radians(degrees);
    const Vector2 end = start + way * Vector2(-std::cos(angle), std::sin(angle));
    Play::Press(start);
    for (int i = 1; i <= 5; ++i) Play::Move(start + (end - start) * (static_cast<float>(i) / 5));
    return end;
  }

  Ref<MivoScrollControl> list;
};

TEST_F(ListTest, TheFingersWayDecidesBetweenScrollingAndPullingOut) {
  struct Case {
    float way, degrees;
    bool isPulledOut, isScrolled;
  };
  Fill(12);
  for (const Case& c : {Case{100, 0, true, false}, Case{100, 30, true, false}, Case{100, 45, true, false},
                        Case{100, 60, false, true}, Case{100, 90, false, true}, Case{1, 0, false, false},
                        // A small finger's first steps tell as much.
                        Case{15, 30, true, false}, Case{20, 60, false, true}}) {
    SCOPED_TRACE(testing::Message() << c.way << " pixels at " << c.degrees << " degrees");
    const auto item = Item(3);
    const float before = Grid()->Transform().LocalPosition().y;
    const Vector2 end = Pull(item, c.way, c.degrees);
    EXPECT_EQ(IsOutside(item), c.isPulledOut);
    EXPECT_EQ(Grid()->Transform().LocalPosition().y > before, c.isScrolled);
    Play::Release(end);
    RunFor(1);
    // Over the list, all of it ends as it was.
    EXPECT_EQ(Order()[3], "3");
    EXPECT_TRUE(list->GridGroup()->Enabled());
    list->ScrollRect()->SetPartY(1);
  }
}

TEST_F(ListTest, AFlickScrollsThoughOneFrameSeesAllOfIt) {
  Fill(12);
  const float before = Grid()->Transform().LocalPosition().y;
  const Vector2 start = Play::PointOf(Item(3)->Host());
  Play::Press(start);
  Play::Release(start + Vector2(0, 150));
  RunFor(1);
  EXPECT_GT(Grid()->Transform().LocalPosition().y, before + 150);
}

TEST_F(ListTest, AnItemFollowsTheFingerAndIsDroppedOrReturns) {
  Fill(6);
  const auto item = Item(1);
  int clicks = 0;
  item->OnClickEvent().Add([&](const auto&) { ++clicks; });
  Pull(item, 60, 0);
  Play::Move({300, 400});
  EXPECT_NEAR(Play::PointOf(item->Host()).x, 300, 0.5f);
  EXPECT_NEAR(Play::PointOf(item->Host()).y, 400, 0.5f);
  // Over the scene it stays, and the others close the gap.
  Play::Release({300, 400});
  RunFor(0.5);
  EXPECT_TRUE(IsOutside(item));
  EXPECT_THAT(Order(), testing::ElementsAre("0", "2", "3", "4", "5"));
  EXPECT_NEAR(Play::PointOf(item->Host()).x, 300, 0.5f);

  // Over the list it goes back to its old place.
  const auto other = Item(2);
  const Vector2 home = Play::PointOf(other->Host());
  Pull(other, 60, 0);
  Play::Move({812, 200});
  Play::Release({812, 200});
  EXPECT_TRUE(other->Host().Get<Unclipped>());
  RunFor(0.5);
  EXPECT_THAT(Order(), testing::ElementsAre("0", "2", "3", "4", "5"));
  EXPECT_NEAR(Play::PointOf(other->Host()).x, home.x, 0.5f);
  EXPECT_NEAR(Play::PointOf(other->Host()).y, home.y, 0.5f);
  EXPECT_FALSE(other->Host().Get<Unclipped>());

  // One that always returns does so from the scene as well.
  other->AutoBack = true;
  Pull(other, 400, 0);
  Play::Release({400, 400});
  RunFor(0.5);
  EXPECT_THAT(Order(), testing::ElementsAre("0", "2", "3", "4", "5"));
  EXPECT_EQ(clicks, 0);
}

// Whatever ends the way back, the game can be touched afterwards and the item is where it belongs.
TEST_F(ListTest, FliesToItsOldPlace) {
  Fill(6);
  list->Enable_Insert_Action = false;
  const auto item = Item(1);
  item->AutoBack = true;
  const Vector2 home = Play::PointOf(item->Host());
  Pull(item, 400, 0);
  Play::Release({400, 400});
  RunFor(1);
  EXPECT_THAT(Order(), testing::ElementsAre("0", "1", "2", "3", "4", "5"));
  EXPECT_NEAR(Play::PointOf(item->Host()).x, home.x, 0.5f);
  EXPECT_TRUE(controller->TouchEnable());
}

TEST_F(ListTest, WithoutAListAnItemFollowsAndFliesBack) {
  const auto item = Show<MivoScrollDragButton>("ui/ItemTile", {100, 50});
  Frames(1);
  const Vector2 home = Play::PointOf(item->Host());
  Pull(item, 100, 80);
  Play::Move({200, 300});
  EXPECT_NEAR(Play::PointOf(item->Host()).x, 200, 0.5f);
  Play::Release({200, 300});
  RunFor(1);
  EXPECT_NEAR(Play::PointOf(item->Host()).x, home.x, 0.5f);
  EXPECT_TRUE(controller->TouchEnable());
}

TEST_F(ListTest, MovesItemsExactlyToWhereTheGridHasThem) {
  struct Case {
    bool isHorizontal;
    GridConstraint constraint;
    int count;
    Edges padding;
    Vector2 pivot;
  };
  Fill(7);
  for (const Case& c : {Case{false, GridConstraint::Columns, 1, {}, {0, 1}},
                        Case{false, GridConstraint::Columns, 2, {10, 0, 20, 5}, {0, 1}},
                        Case{false, GridConstraint::Free, 1, {}, {0.5f, 0.5f}},
                        Case{true, GridConstraint::Rows, 1, {}, {0, 0}},
                        Case{true, GridConstraint::Rows, 3, {7, 7, 0, 0}, {0, 1}}}) {
    SCOPED_TRACE(testing::Message() << (c.isHorizontal ? "horizontal " : "vertical ") << c.count);
    list->ScrollRect()->SetHorizontal(c.isHorizontal);
    list->ScrollRect()->SetVertical(!c.isHorizontal);
    GridLayout& grid = *list->GridGroup();
    grid.SetConstraint(c.constraint);
    grid.SetConstraintCount(c.count);
    grid.SetPadding(c.padding);
    grid.SetSpacing({10, 6});
    UiRect::Of(grid.Host())->SetPivot(c.pivot);
    // From anywhere.
    for (const auto& child : Grid()->Children()) child->Transform().SetLocalPosition({5, 5, 0});
    list->UpdateGrid(true);
    RunFor(0.25);
    std::vector<Vector3> moved;
    for (const auto& child : Grid()->Children()) moved.push_back(child->Transform().LocalPosition());
    EXPECT_FALSE(grid.Enabled());
    RunFor(0.1);
    EXPECT_TRUE(grid.Enabled());
    for (std::size_t i = 0; i < moved.size(); ++i) {
      EXPECT_NEAR(glm::distance(Grid()->Children()[i]->Transform().LocalPosition(), moved[i]), 0, 0.01f) << i;
    }
  }
}

TEST_F(ListTest, IsAsLargeAsItsItemsNeed) {
  Fill(7);
  GridLayout& grid = *list->GridGroup();
  UiRect& rect = *UiRect::Of(grid.Host());
  grid.SetCellSize({90, 100});
  grid.SetSpacing({10, 10});
  grid.SetPadding({});
  grid.SetConstraintCount(3);
  list->InitSize();
  EXPECT_FLOAT_EQ(rect.Height(), 320);
  // As many columns as fit: what the grid puts into a row counts, or the last items could not be reached.
  grid.SetConstraint(GridConstraint::Free);
  list->InitSize();
  EXPECT_FLOAT_EQ(rect.Height(), 320);
  list->Clear();
  list->InitSize();
  EXPECT_FLOAT_EQ(rect.Height(), -10);
}

TEST_F(ListTest, InsertsAnItemWhereItLies) {
  Fill(4);
  list->GridGroup()->SetConstraintCount(1);
  list->UpdateGridNoAnction();
  Frames(1);
  const auto item = Item(0);
  Transform& moved = item->Host().Transform();
  moved.SetPosition(Grid()->Child(2)->Transform().Position() - Vector3(0, 0.2f, 0));
  item->Host().SetParent(list->DragRootObj());
  list->Insert(item->Host());
  EXPECT_THAT(Order(), testing::ElementsAre("1", "2", "0", "3"));
}

TEST_F(ListTest, IsFilledAnew) {
  Fill(6);
  list->ScrollRect()->SetPartY(0);
  bool isFilled = false;
  list->Run(list->LoadItemList([&] {
    isFilled = true;
    EXPECT_EQ(Grid()->ChildCount(), 0);
    AddItems(30);
    list->InitSize();
  }));
  EXPECT_FALSE(controller->TouchEnable());
  RunFor(0.35);
  EXPECT_TRUE(isFilled);
  EXPECT_FALSE(controller->TouchEnable());
  RunFor(0.35);
  EXPECT_TRUE(controller->TouchEnable());
  EXPECT_TRUE(list->ScrollRect()->Enabled());
  EXPECT_NEAR(Grid()->Transform().LocalPosition().y, 0, 0.1f);
  EXPECT_FLOAT_EQ(list->ScrollRect()->PartY(), 1);
}

// A second finger may choose another list while the first one holds an item.
TEST_F(ListTest, AnItemThatIsHeldGoesWithTheOthers) {
  Fill(4);
  const auto item = Item(1);
  Pull(item, 300, 0);
  ASSERT_TRUE(IsOutside(item));
  list->Run(list->LoadItemList([this] { AddItems(2); }));
  RunFor(1);
  EXPECT_FALSE(item);
  Play::Release({812, 400});
  EXPECT_EQ(Grid()->ChildCount(), 2);
  EXPECT_FALSE(list->InDrag);
}

// ---- Nothing locks the game

class Runner : public Component {};

// Begins something that locks touches, ends it in its middle in one of these ways, and wants the game back.
TEST_F(ListTest, TouchesComeBackWhateverEndsWhatLockedThem) {
  enum class End { Hide, SwitchOff, Destroy, DestroyNow, StopRoutine };
  struct Case {
    const char* what;
    std::function<Ref<Component>()> begin;
  };
  const std::vector<Case> cases = {
      {"a drag button on its way back",
       [&] {
         const auto object = Instantiate(Template::FromJson(R"({
           "name": "Tool", "rect": {},
           "components": [{"Image": {}}, {"MivoUIDragButton": {"enableBackAnimation": true}}]})",
                                                            "tool"));
         object->SetParent(canvas, Keep::Local);
         Frames(1);
         Play::Press(Play::PointOf(*object));
         Play::Move({200, 700});
         Play::Release({200, 700});
         return Ref<Component>(object->Get<MivoUIDragButton>());
       }},
      {"a list that is filled",
       [&] {
         Fill(3);
         list->Run(list->LoadItemList(nullptr));
         return Ref<Component>(list);
       }},
      {"a list that somebody else fills",
       [&] {
         Fill(3);
         const auto runner = SceneObject::Create("Runner")->Add<Runner>();
         runner->Run(list->LoadItemList(nullptr));
         return Ref<Component>(runner);
       }},
      {"an item that flies back",
       [&] {
         Fill(3);
         list->Enable_Insert_Action = false;
         const auto item = Item(0);
         item->AutoBack = true;
         Pull(item, 400, 0);
         Play::Release({300, 400});
         return Ref<Component>(item);
       }},
  };
  for (const Case& c : cases) {
    for (const End end : {End::Hide, End::SwitchOff, End::Destroy, End::DestroyNow, End::StopRoutine}) {
      SCOPED_TRACE(testing::Message() << c.what << ", way " << static_cast<int>(end));
      const Ref<Component> target = c.begin();
      const Ref<SceneObject> object = target->Host();
      EXPECT_FALSE(controller->TouchEnable());
      switch (end) {
        case End::Hide:
          object->SetActive(false);
          break;
        case End::SwitchOff:
          target->SetEnabled(false);
          break;
        case End::Destroy:
          Destroy(object);
          break;
        case End::DestroyNow:
          DestroyNow(object);
          break;
        case End::StopRoutine:
          target->StopAll();
          break;
      }
      RunFor(1);
      EXPECT_TRUE(controller->TouchEnable());
      if (const auto button = target.As<MivoUIDragButton>()) EXPECT_FALSE(button->InDrag());
      if (list && list->Host().ActiveInHierarchy()) {
        EXPECT_TRUE(list->ScrollRect()->Enabled());
        EXPECT_TRUE(list->GridGroup()->Enabled());
      }
      if (object) Destroy(object);
      if (list) Destroy(list->Host());
      Frames(1);
    }
  }
}

// The whole list goes while somebody else fills it.
TEST_F(ListTest, TouchesComeBackWhenTheListGoes) {
  for (const bool isHidden : {true, false}) {
    Fill(3);
    const auto runner = SceneObject::Create("Runner")->Add<Runner>();
    runner->Run(list->LoadItemList([] { FAIL() << "there is nothing to fill"; }));
    EXPECT_FALSE(controller->TouchEnable());
    if (isHidden) {
      // It goes on unseen, and is ready when it is back.
      list->Host().SetActive(false);
      Destroy(runner->Host());
      list->Host().SetActive(true);
      EXPECT_NEAR(Grid()->Transform().LocalPosition().y, 0, 0.1f);
    } else {
      Destroy(list->Host());
    }
    RunFor(1);
    EXPECT_TRUE(controller->TouchEnable());
  }
}

TEST_F(ListTest, AnItemThatIsHiddenWhileDraggedIsBackInItsPlace) {
  Fill(4);
  const auto item = Item(1);
  Pull(item, 300, 0);
  ASSERT_TRUE(IsOutside(item));
  list->Host().SetActive(false);
  Play::Release({10, 10});
  list->Host().SetActive(true);
  Frames(1);
  EXPECT_THAT(Order(), testing::ElementsAre("0", "1", "2", "3"));
  EXPECT_TRUE(item->IsTouchEnabled());
  EXPECT_FALSE(list->InDrag);
  // And it can be dragged again.
  Pull(item, 300, 0);
  EXPECT_TRUE(IsOutside(item));
  Play::Release({10, 10});
}

TEST_F(ListTest, AnItemBelongsToOneFinger) {
  Fill(4);
  const auto item = Item(1);
  Pull(item, 300, 0);
  Play::Move({300, 400});
  Play::Press(Play::PointOf(item->Host()), 1);
  Play::Move({600, 600}, 1);
  Play::Release({600, 600}, 1);
  EXPECT_NEAR(Play::PointOf(item->Host()).x, 300, 0.5f);
  EXPECT_TRUE(item->InDrag());
  Play::Release({300, 400});
  EXPECT_FALSE(item->InDrag());
}

}  // namespace
}  // namespace Tamsel

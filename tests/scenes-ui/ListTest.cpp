#include "scenes-ui/ListViews.h"

#include "engine/assets/Resources.h"
#include "engine/ui/Button.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SongView : public Component, public IGenericListData<std::string>, public IIdentifiable<std::string> {
 public:
  std::string name;
  void SetData(const std::string& data) override { name = data; }
  std::string GetId() const override { return name; }
  bool Identify(const std::string& id) const override { return id == name; }
};

using SongList = ToggleViewList<SongView, std::string>;
using SongPicks = GoToggleViewList<SongView, std::string>;

class ListTest : public ScenesUiTest {
 protected:
  ListTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (Types::Add<SongView>("Test.SongView"), Types::Add<SongList>("Test.SongList").Requires<ToggleGroup>(),
         Types::Add<SongPicks>("Test.SongPicks"), true);
    WriteResource("row.template.json", R"({ "name": "Row", "components":
                  [ { "SongView": {} }, { "Toggle": {} }, { "Button": {} }, { "GoToggle": {} } ] })");
    WriteResource("first.template.json", R"({ "extends": "row", "name": "First" })");
    WriteResource("list.template.json", R"({ "name": "List", "components": [
                  { "SongList": { "templateData": { "itemTemplatePath": "row" },
                                  "templateDataFirst": { "itemTemplate": "first" } } },
                  { "SongPicks": { "templateData": { "itemTemplate": "row" } } } ] })");
    Start();
    const Ref<SceneObject> object = Instantiate(Resources::Load<Template>("list"));
    list = object->Get<SongList>();
    picks = object->Get<SongPicks>();
  }

  template <class List>
  static std::vector<std::string> Names(const List& list) {
    std::vector<std::string> names;
    for (const auto& item : list->ItemList()) names.push_back(item->name);
    return names;
  }
  template <class List>
  static void Note(const List& list) {
    list->ToggleSelectedEvent.Add([](const Ref<SongView>& view) { trace.push_back(view->name); });
  }

  Ref<SongList> list;
  Ref<SongPicks> picks;
};

TEST_F(ListTest, LaysOutOneObjectForEachRecord) {
  list->ItemRemovedAction.Add([](const Ref<SongView>& view) { trace.push_back(view->name); });
  list->SetItems({"a", "b", "c"});
  EXPECT_EQ(list->itemObjectList[0]->Name(), "First(Clone)");
  EXPECT_EQ(list->itemObjectList[1]->Name(), "Row(Clone)");
  EXPECT_EQ(list->GetItemIndexById("c"), 2);
  EXPECT_FALSE(list->GetItemById("d"));
  list->RemoveItemById("b");
  list->RemoveItemAt(5);
  EXPECT_THAT(Names(list), ElementsAre("a", "c"));
  list->SetItems({"d"});
  EXPECT_THAT(trace, ElementsAre("b", "c", "a"));
  EXPECT_EQ(list->itemObjectList[0]->Name(), "First(Clone)");
  Frames(1);
  EXPECT_EQ(list->Host().ChildCount(), 1);
}

TEST_F(ListTest, SelectsOneToggleOfItsGroup) {
  Note(list);
  list->ToggleUnSelectedEvent.Add([](const Ref<SongView>& view) { trace.push_back("not " + view->name); });
  list->SetItems({"a", "b"});
  EXPECT_EQ(list->SelectedIndex(), -1);
  list->SelectItemByIndex(1, false);
  EXPECT_THAT(trace, IsEmpty());
  EXPECT_EQ(list->SelectedItem()->name, "b");
  list->SelectItemById("a", true);
  list->SelectItemById("nobody", true);
  EXPECT_THAT(trace, ElementsAre("a"));
  EXPECT_FALSE(list->itemObjectList[1]->Get<Toggle>()->On());

  list->Host().Get<ToggleGroup>()->SetAllowNone(true);
  list->itemObjectList[0]->Get<Toggle>()->SetOn(false);
  EXPECT_THAT(trace, ElementsAre("a", "not a"));
  EXPECT_EQ(list->SelectedIndex(), -1);
  list->SelectItemByIndex(0, true);
  trace.clear();
  list->SelectItemByIndex(1, false);
  EXPECT_THAT(trace, ElementsAre("not a")) << "the one that went off";
  EXPECT_EQ(list->SelectedItem()->name, "b");
  list->SelectItemByIndex(0, true);
  trace.clear();
  list->ResetSelected();
  EXPECT_THAT(trace, IsEmpty());
  EXPECT_FALSE(list->SelectedItem());
}

TEST_F(ListTest, OneOfItsSwitchesStaysOnWhateverIsClicked) {
  Note(picks);
  picks->SetItems({"a", "b"});
  const auto click = [this](std::size_t item) {
    picks->itemObjectList[item]->Get<Button>()->Clicked().Raise();
  };
  const auto isOn = [this](std::size_t item) { return picks->itemObjectList[item]->Get<GoToggle>()->IsOn(); };
  click(0);
  click(1);
  click(1);
  EXPECT_THAT(trace, ElementsAre("a", "b", "b"));
  EXPECT_FALSE(isOn(0));
  EXPECT_TRUE(isOn(1));
}

}  // namespace
}  // namespace Orvane

#include "engine/scene/Template.h"

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Members.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

enum class Side { Left, Right };
BOOST_DESCRIBE_ENUM(Side, Left, Right)

struct Slot {
  int number = 7;
  std::string text;
  void Members(MemberList& list) {
    list("number", number);
    list("text", text);
  }
};

class Sample : public Component {
 public:
  void Members(MemberList& list) override {
    Component::Members(list);
    list("side", side);
    list("tint", tint);
    list("steps", steps);
    list("slot", slot);
    list("target", target);
    list("others", others);
    list("groups", groups);
    list("happened", happened);
    list.Operation("OnText", &Sample::OnText);
    list.Operation("OnNothing", &Sample::OnNothing);
  }
  void OnText(const std::string& text) { heard.push_back(text); }
  void OnNothing() { heard.push_back("nothing"); }

  Side side = Side::Left;
  Colour tint;
  std::vector<float> steps{1};
  Slot slot;
  Ref<SceneObject> target;
  std::vector<Ref<Sample>> others;
  TextMap<std::vector<Ref<Sample>>> groups;
  Event<std::string> happened;
  std::vector<std::string> heard;
};

class TemplateTest : public GameTest {
 protected:
  TemplateTest() { Types::Add<Sample>("Sample"); }
  std::vector<std::string> Errors() {
    std::vector<std::string> errors;
    for (const Line& line : Logged()) {
      if (line.kind == LogKind::Error) errors.push_back(line.text);
    }
    return errors;
  }
};

TEST_F(TemplateTest, MembersOfAllKinds) {
  auto made = Template::FromJson(R"({
    "name": "root", "tag": "Player", "layer": 5, "transform": { "position": [1, 2, 3], "angles": [0, 90, 0] },
    "components": [ { "Sample": { "side": "Right", "tint": "#FF000080", "steps": [0.5, 2], "slot": { "text": "x" },
                                  "target": ".", "others": ["a", "a/b"],
                                  "happened": [ { "target": "a", "call": "OnText" },
                                                { "target": "a", "call": "OnText", "with": "fixed" },
                                                { "target": "a", "call": "OnNothing" } ] } } ],
    "children": [ { "name": "a", "active": false, "components": [ { "Sample": {} } ],
                    "children": [ { "name": "b", "components": [ { "Sample": {} } ] } ] } ] })",
                                 "test.json");
  ASSERT_TRUE(made);
  EXPECT_THAT(Errors(), ElementsAre());
  auto object = Instantiate(made);
  auto sample = object->Get<Sample>();
  EXPECT_EQ(object->Name(), "root(Clone)");
  EXPECT_EQ(object->Tag(), "Player");
  EXPECT_EQ(object->Transform().LocalAngles(), Vector3(0, 90, 0));
  EXPECT_EQ(sample->side, Side::Right);
  EXPECT_EQ(sample->tint, Colour(1, 0, 0, 128 / 255.0f));
  EXPECT_THAT(sample->steps, ElementsAre(0.5f, 2));
  EXPECT_EQ(sample->slot.number, 7) << "an absent member of a record keeps its default";
  EXPECT_EQ(sample->slot.text, "x");
  EXPECT_EQ(sample->target, object) << "references lead into the copy";
  auto a = object->Child("a")->Get<Sample>();
  EXPECT_THAT(sample->others, ElementsAre(a, object->Find<Sample>(Scope::All)->others[1]));
  EXPECT_EQ(sample->others[1]->Host().Name(), "b");
  sample->happened.Raise("value");
  EXPECT_THAT(a->heard, ElementsAre("value", "fixed", "nothing"));
}

TEST_F(TemplateTest, ChildrenStandOnTheirParentsLayer) {
  std::filesystem::create_directories(Folder() / "package/resources");
  Files::SetPackagedFolder(Folder() / "package");
  Files::Write(Folder() / "package/resources/button.template.json",
               R"({ "name": "button", "children": [ { "name": "icon" }, { "name": "glow", "layer": 2 } ] })");
  Resources::Reset();
  const auto made = Template::FromJson(R"({ "name": "root", "children": [
      { "name": "a", "extends": "button" }, { "name": "b", "extends": "button", "layer": 0 } ],
    "layer": 5 })",
                                       "test.json");
  ASSERT_TRUE(made);
  EXPECT_THAT(Errors(), ElementsAre());
  const auto layers = [&](std::string_view name) {
    const auto object = made->Root().Child(name);
    return std::vector{object->Layer(), object->Child("icon")->Layer(), object->Child("glow")->Layer()};
  };
  EXPECT_THAT(layers("a"), ElementsAre(5, 5, 2));
  EXPECT_THAT(layers("b"), ElementsAre(0, 0, 2));
  Files::SetPackagedFolder({});
}

TEST_F(TemplateTest, PathsMayStartAtTheirOwnObject) {
  const char* text = R"({ "name": "list", "children": [
    { "name": "grid" },
    { "name": "window", "components": [ { "Sample": { "target": "./grid", "others": ["./", "./grid/item", "grid"],
                                                      "happened": [ { "target": "./grid", "call": "OnNothing" } ] } } ],
      "children": [ { "name": "grid", "components": [ { "Sample": {} } ], "children": [
        { "name": "item", "components": [ { "Sample": {} } ] } ] } ] } ] })";
  const auto made = Template::FromJson(text, "test.json");
  ASSERT_TRUE(made);
  EXPECT_THAT(Errors(), ElementsAre(testing::HasSubstr("list/window: expected a Sample at \"grid\"")));
  const auto check = [](const SceneObject& list) {
    const auto window = list.Child("window"), grid = window->Child("grid");
    const auto sample = window->Get<Sample>();
    EXPECT_EQ(sample->target, grid);
    EXPECT_EQ(sample->others[0], sample);
    EXPECT_EQ(sample->others[1], grid->Child("item")->Get<Sample>());
    sample->happened.Raise("");
    EXPECT_THAT(grid->Get<Sample>()->heard, ElementsAre("nothing"));
  };
  check(made->Root());
  LoadScene(std::string(R"({ "objects": [)") + text + "] }");
  check(*Find("list"));
}

TEST_F(TemplateTest, ExtendsChangesWhatItNames) {
  std::filesystem::create_directories(Folder() / "package/resources/ui");
  Files::SetPackagedFolder(Folder() / "package");
  Files::Write(Folder() / "package/resources/ui/Base.template.json", R"({
    "name": "Base", "components": [ { "Sample": { "side": "Right", "slot": { "number": 1, "text": "base" } } } ],
    "children": [ { "name": "one", "components": [ { "Sample": { "target": "two" } } ] }, { "name": "two" } ] })");
  Files::Write(Folder() / "package/resources/ui/Circle.template.json", R"({ "extends": "ui/circle" })");
  auto made = Template::FromJson(R"({ "extends": "UI/base", "name": "Mine",
    "components": [ { "Sample": { "slot": { "number": 2 } } }, { "Sample": {} } ],
    "children": [ { "name": "two", "tag": "changed" }, { "name": "three" } ] })",
                                 "test.json");
  ASSERT_TRUE(made);
  EXPECT_THAT(Errors(), ElementsAre());
  const SceneObject& root = made->Root();
  EXPECT_EQ(root.ChildCount(), 3);
  EXPECT_EQ(root.Child("two")->Tag(), "changed");
  EXPECT_EQ(root.Child("one")->Get<Sample>()->target, root.Child("two"));
  const auto samples = root.GetAll<Sample>();
  ASSERT_EQ(samples.size(), 2u);
  EXPECT_EQ(samples[0]->side, Side::Right);
  EXPECT_EQ(samples[0]->slot.number, 2);
  EXPECT_EQ(samples[0]->slot.text, "base");
  EXPECT_EQ(samples[1]->slot.number, 7);

  EXPECT_FALSE(Resources::Load<Template>("ui/circle"));
  EXPECT_TRUE(HasLogged("needs itself"));
}

TEST_F(TemplateTest, ASmallFileCannotAskForMillionsOfObjects) {
  Files::SetPackagedFolder(Folder() / "package");
  const auto write = [&](int number, const std::string& children) {
    Files::Write(Folder() / ("package/resources/" + std::to_string(number) + ".template.json"),
                 std::string_view(R"({ "name": "root", "children": [)" + children + "] }"));
  };
  write(0, "");
  for (int i = 1; i <= 30; ++i) {
    const std::string child = R"({ "extends": ")" + std::to_string(i - 1) + "\" }";
    write(i, child + ", " + child);
  }
  Resources::Reset();
  EXPECT_TRUE(Resources::Load<Template>("10"));
  Resources::Load<Template>("30");
  EXPECT_TRUE(HasLogged("too many objects"));
}

// As when a prototype is destroyed by mistake, in place of its copy.
TEST_F(TemplateTest, WhatATemplateIsMadeOfStays) {
  auto made = Template::FromJson(R"({ "name": "root", "children": [ { "name": "child" } ] })", "test.json");
  Destroy(made->Root());
  DestroyNow(made->Root().Child("child"));
  Frames();
  EXPECT_EQ(Instantiate(made)->ChildCount(), 1);
  EXPECT_EQ(Count(LogKind::Error), 2);
}

TEST_F(TemplateTest, FaultsAreOneLineEachAndKeepTheDefaults) {
  auto made = Template::FromJson(R"({ "name": "root",
    "components": [
      { "Nonsense": { "a": [1, 2] } },
      { "Sample": { "sidee": "Right",
                    "side": "Up",
                    "steps": [1, "two"],
                    "slot": 5,
                    "target": "nowhere",
                    "others": ["twin", 3],
                    "happened": [ { "target": ".", "call": "OnMissing" } ] } } ],
    "children": [
      { "name": "gone", "extends": "no/such" },
      { "name": "twin" }, { "name": "twin" } ] })",
                                 "test.json");
  ASSERT_TRUE(made);
  using testing::HasSubstr;
  EXPECT_THAT(
      Errors(),
      ElementsAre(
          HasSubstr("test.json:3: root: expected a component type, got \"Nonsense\""),
          HasSubstr("test.json:4: root: unknown member \"sidee\" of Sample, which has: enabled, side, "),
          HasSubstr("test.json:5: root: side: expected one of the names of Side, got \"Up\""),
          HasSubstr("test.json:6: root: steps: expected a number, got \"two\""),
          HasSubstr("test.json:7: root: slot: expected an object, got 5"),
          HasSubstr("test.json:9: root: others: expected the path of an object, got 3"),
          HasSubstr("test.json:12: root/gone: expected a template, found none at \"no/such\""),
          HasSubstr("test.json:8: root: expected one object at \"nowhere\", found none"),
          HasSubstr("test.json:10: root: expected a component with the operation \"OnMissing\"")));
  auto sample = made->Root().Get<Sample>();
  EXPECT_EQ(sample->side, Side::Left);
  EXPECT_THAT(sample->steps, ElementsAre(1));
  EXPECT_EQ(made->Root().ChildCount(), 2);

  ForgetLog();
  EXPECT_FALSE(Template::FromJson("{ \"name\": \"x\",\n }", "broken.json"));
  EXPECT_TRUE(HasLogged("broken.json:2"));
}

// References are filled last, at places inside the values: no value may be read anew over them.
TEST_F(TemplateTest, AMemberThatComesTwiceIsAFault) {
  auto made = Template::FromJson(R"({ "name": "root", "components": [ { "Sample": {
    "others": [".", "."], "happened": [ { "target": ".", "call": "OnNothing" } ], "groups": { "a": [".", "."] },
    "others": ["."],
    "happened": [],
    "groups": { "a": [] } } }, { "Sample": {
    "groups": { "a": [".", "."], "b": ["."],
                "a": ["."] } } } ],
    "components": [ { "Sample": { "others": ["."] } } ] })",
                                 "test.json");
  using testing::HasSubstr;
  EXPECT_THAT(Errors(),
              ElementsAre(HasSubstr("test.json:3: root: the member \"others\" comes twice"),
                          HasSubstr("test.json:4: root: the member \"happened\" comes twice"),
                          HasSubstr("test.json:5: root: the member \"groups\" comes twice"),
                          HasSubstr("test.json:7: root: groups: expected each name once, got \"a\""),
                          HasSubstr("test.json:8: root: the member \"components\" comes twice")));
  const auto samples = made->Root().GetAll<Sample>();
  EXPECT_THAT(samples[0]->others, ElementsAre(samples[0], samples[0]));
  EXPECT_EQ(samples[0]->groups.At("a").size(), 2u);
  EXPECT_TRUE(samples[1]->groups.Empty());
}

TEST_F(TemplateTest, AFaultInTheMiddleLeavesAllRoundIt) {
  auto made = Template::FromJson(R"({ "name": "root", "layer": 32,
    "transform": [1, 2, 3],
    "components": [ 7, { "Sample": 5 },
      { "Sample": { "slot": { "number": "many", "text": "kept", "size": 1 }, "target": "a" } } ],
    "children": [ { "name": "a", "children": {} }, "b",
      { "name": "c", "components": [ { "Sample": { "target": "a" } } ] } ] })",
                                 "test.json");
  ASSERT_TRUE(made);
  using testing::HasSubstr;
  EXPECT_THAT(Errors(),
              ElementsAre(HasSubstr("test.json:1: root: layer: expected a whole number from 0 to 31"),
                          HasSubstr("test.json:2: root: transform: expected an object, got a list"),
                          HasSubstr("test.json:3: root: components: expected a component such as"),
                          HasSubstr("test.json:3: root: Sample: expected an object, got 5"),
                          HasSubstr("test.json:4: root: number: expected a whole number"),
                          HasSubstr("test.json:4: root: unknown member \"size\""),
                          HasSubstr("test.json:5: root/a: children: expected a list, got an object"),
                          HasSubstr("test.json:5: root: children: expected an object, got \"b\"")));
  const SceneObject& root = made->Root();
  const auto samples = root.GetAll<Sample>();
  ASSERT_EQ(samples.size(), 2u);
  EXPECT_EQ(samples[1]->slot.number, 7);
  EXPECT_EQ(samples[1]->slot.text, "kept");
  EXPECT_EQ(samples[1]->target, root.Child("a"));
  EXPECT_EQ(root.Child("c")->Get<Sample>()->target, root.Child("a"));
}

}  // namespace
}  // namespace engine

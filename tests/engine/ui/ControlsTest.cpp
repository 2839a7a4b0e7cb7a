#include <glm/geometric.hpp>

#include "engine/core/Text.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ControlsTest : public PlayTest {
 protected:
  ControlsTest() {
    canvas = SceneObject::Create("canvas");
    canvas->Add<Canvas>();
  }
  // On the canvas, whose middle is the origin.
  Ref<SceneObject> AddBox(const std::string& name, Vector2 place, Vector2 size,
                          Ref<SceneObject> parent = nullptr) {
    auto object = SceneObject::Create(name, parent ? parent : canvas);
    object->Add<Image>();
    UiRect::Of(*object)->SetExtraSize(size);
    UiRect::Of(*object)->SetOffset({place, 0});
    return object;
  }
  // In the middle, with its label.
  Ref<TextInput> AddField(float width) {
    auto field = AddBox("field", {0, 0}, {width, 60});
    auto label = SceneObject::Create("label", field)->Add<Label>();
    label->SetTouchable(false);
    UiRect::Of(label->Host())->SetExtraSize({width, 60});
    auto input = field->Add<TextInput>();
    input->SetLabel(label);
    return input;
  }
  std::vector<std::string> Take() { return std::exchange(trace, {}); }

  Ref<SceneObject> canvas;
  std::vector<std::string> trace;
};

TEST_F(ControlsTest, AButtonClicksWhileItMay) {
  auto parent = AddBox("parent", {0, 0}, {300, 300});
  auto group = parent->Add<FadeGroup>();
  auto button = AddBox("button", {0, 0}, {100, 100}, parent)->Add<Button>();
  int clicks = 0;
  button->Clicked().Add(Callback<>([&] { ++clicks; }));
  const auto tap = [&] {
    clicks = 0;
    Play::Tap(button->Host());
    return clicks;
  };
  EXPECT_EQ(tap(), 1);
  button->SetUsable(false);
  EXPECT_EQ(tap(), 0);
  button->SetUsable(true);
  group->SetUsable(false);
  EXPECT_EQ(tap(), 0);
  group->SetUsable(true);
  button->SetEnabled(false);
  EXPECT_EQ(tap(), 0);
  button->SetEnabled(true);
  EXPECT_EQ(tap(), 1);
}

TEST_F(ControlsTest, AGroupReportsWhatGoesOffFirst) {
  auto group = canvas->Add<ToggleGroup>();
  std::vector<Ref<Toggle>> toggles;
  for (int i = 0; i < 3; ++i) {
    auto toggle = AddBox(std::string(1, static_cast<char>('a' + i)), {i * 100, 0}, {80, 80})->Add<Toggle>();
    toggle->SetGroup(group);
    toggle->SetMark(AddBox("mark", {0, 0}, {20, 20}, toggle->Host()));
    toggle->Changed().Add(Callback<bool>(
        [this, toggle](bool on) { trace.push_back(toggle->Host().Name() + (on ? " on" : " off")); }));
    toggles.push_back(toggle);
  }
  EXPECT_FALSE(toggles[0]->Mark()->Active());
  Play::Tap(toggles[0]->Host());
  Play::Tap(toggles[1]->Host());
  EXPECT_THAT(Take(), ElementsAre("a on", "a off", "b on"));
  EXPECT_EQ(group->Active(), toggles[1]);
  EXPECT_FALSE(toggles[0]->Mark()->Active());
  EXPECT_TRUE(toggles[1]->Mark()->Active());

  Play::Tap(toggles[1]->Host());
  EXPECT_THAT(Take(), IsEmpty()) << "one must be on";
  group->SetAllowNone(true);
  Play::Tap(toggles[1]->Host());
  EXPECT_THAT(Take(), ElementsAre("b off"));
  group->SetAllowNone(false);
  toggles[2]->SetOn(true);
  group->AllOff();
  EXPECT_THAT(Take(), ElementsAre("c on", "c off"));
  EXPECT_FALSE(group->Active());

  toggles[0]->SetOn(true);
  canvas->SetActive(false);
  toggles[1]->SetOn(true);
  canvas->SetActive(true);
  EXPECT_THAT(Take(), ElementsAre("a on", "b on", "a off")) << "chosen while it was hidden";
}

TEST_F(ControlsTest, ADropDownLetsChoose) {
  auto field = AddBox("field", {0, -300}, {200, 50});
  auto label = SceneObject::Create("label", field)->Add<Label>();
  auto choice = field->Add<DropDown>();
  choice->Changed().Add(Callback<int>([this](int index) { trace.push_back(std::to_string(index)); }));
  EXPECT_EQ(choice->Chosen(), -1);
  choice->SetOptions({"one", "two", "three"});
  EXPECT_EQ(label->Text(), "one");

  Play::Tap(label->Host());
  ASSERT_TRUE(choice->List());
  Play::Tap(choice->List()->FindNamed("three"));
  EXPECT_THAT(Take(), ElementsAre("2"));
  EXPECT_EQ(label->Text(), "three");
  EXPECT_FALSE(choice->List());

  Play::Tap(field);
  const Vector2 row = Play::PointOf(*choice->List()->FindNamed("three"));
  EXPECT_TRUE(row.y > 0 && row.y < 768) << "the list stays on the screen";
  Play::Tap({50, 700});
  EXPECT_FALSE(choice->List()) << "a touch beside it closes it";
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(ControlsTest, ATextIsTyped) {
  auto input = AddField(400);
  auto label = input->Label();
  input->SetText("Ana");
  input->Ended().Add(Callback<std::string>([this](const std::string& text) { trace.push_back(text); }));
  Play::Type("x");
  EXPECT_EQ(input->Text(), "Ana") << "nobody is typing yet";

  // At most six bytes, no digits, and capitals at the start.
  input->SetValidator([](const std::string& text, int index, char32_t character) -> char32_t {
    if (text.size() >= 6 || (character >= '0' && character <= '9')) return 0;
    return index == 0 && character == 'z' ? 'Z' : character;
  });
  Play::Tap({512 + 190, 384});
  ASSERT_TRUE(input->Editing());
  Play::Type("é1<b>");
  EXPECT_EQ(label->Text(), "Anaé<") << "refused: a digit, and what is too long";
  EXPECT_FALSE(label->HasMarks());
  Play::PressKey(Key::Backspace);
  Play::PressKey(Key::Backspace);
  EXPECT_EQ(input->Text(), "Ana") << "a character goes as a whole";
  Play::PressKey(Key::Home);
  Play::Type("z");
  Play::PressKey(Key::Delete);
  Play::PressKey(Key::Right);
  Play::Type("i");
  EXPECT_EQ(input->Text(), "Znia");
  // Between the letters that were touched.
  const Vector2 place = label->UpperLeft() + label->Lines().Cursor(1);
  Play::Tap(Vector2(512, 384) + place);
  Play::Type("o");
  EXPECT_EQ(input->Text(), "Zonia");

  EXPECT_THAT(Take(), IsEmpty());
  Input::Simulate({}, {Key::Escape});
  for (int i = 0; i < 3; ++i) {
    Frames(1);
    EXPECT_FALSE(Input::KeyDown(Key::Escape) || Input::KeyUp(Key::Escape))
        << "it only puts the keyboard away";
  }
  EXPECT_FALSE(input->Editing());
  EXPECT_THAT(Take(), ElementsAre("Zonia"));
  Play::Tap(input->Host());
  Play::Tap({50, 50});
  EXPECT_FALSE(input->Editing()) << "a touch elsewhere ends it";
}

// As input methods write Korean, Japanese, Chinese and Vietnamese: a word changes until it is ready.
TEST_F(ControlsTest, AWordIsSeenWhileItIsMade) {
  auto input = AddField(400);
  auto label = input->Label();
  input->SetText("Anb");
  input->Begin();
  Play::PressKey(Key::Left);
  const auto make = [&](const std::string& unfinished, const std::string& typed = "") {
    Input::SimulateTyping(typed);
    Input::SimulateUnfinished(unfinished);
    Frames(2);
    return input->Text();
  };
  EXPECT_EQ(make("ni"), "Annib");
  EXPECT_EQ(make("nihon"), "Annihonb");
  EXPECT_EQ(make("日本"), "An日本b");
  EXPECT_EQ(make("", "日本"), "An日本b");
  EXPECT_EQ(make("x"), "An日本xb");
  EXPECT_EQ(make(""), "An日本b") << "given up";
  make("x");
  Input::Simulate({}, {Key::Left});
  EXPECT_EQ(make("", "x"), "An日本xb");
  EXPECT_EQ(make("y"), "An日本yxb") << "the key that finishes a word moves the cursor, too";
  Play::Tap(Vector2(512, 384) + label->UpperLeft() + label->Lines().Cursor(1));
  EXPECT_EQ(make("e"), "Aen日本yxb") << "so does a touch";
  input->End();
  Frames(2);
  EXPECT_EQ(input->Text(), "Aen日本yxb");
  input->Begin();
  EXPECT_EQ(make("", "!"), "Aen日本yxb!") << "what was open is no longer";
}

TEST_F(ControlsTest, ALongTextStaysInItsField) {
  auto input = AddField(200);
  auto label = input->Label();
  const auto cursor = [&](std::size_t place) {
    return label->UpperLeft().x + label->Lines().Cursor(place).x;
  };
  const std::string text = "a name that is much too long for it";
  input->Begin();
  Play::Type(text);
  EXPECT_EQ(label->Lines().LineCount(), 1);
  EXPECT_NEAR(cursor(text.size()), 97, 0.01f) << "its end is in sight";
  const auto picture = Play::Picture();
  for (const int x : {512 - 104, 512 + 104}) {
    for (int y = 384 - 20; y < 384 + 20; ++y) {
      EXPECT_EQ(picture->Pixel(x, y), picture->Pixel(0, 0)) << "nothing sticks out";
    }
  }
  const float before = cursor(text.size() - 1);
  Play::PressKey(Key::Left);
  EXPECT_EQ(cursor(text.size() - 1), before) << "the text rests while the cursor stays in sight";
  Play::PressKey(Key::Home);
  EXPECT_NEAR(cursor(0), -100, 0.01f);
  Play::PressKey(Key::End);
  input->End();
  EXPECT_NEAR(cursor(0), -100, 0.01f) << "at rest it shows its start";
}

class ScrollTest : public ControlsTest {
 protected:
  // A window of 300 x 400 onto 300 x 1000, which shows its upper end.
  ScrollTest() {
    window = AddBox("window", {0, 0}, {300, 400});
    view = window->Add<ScrollView>();
    content = UiRect::Of(*AddBox("content", {0, 0}, {300, 1000}, window));
    content->SetAnchorLow({0.5f, 1});
    content->SetAnchorHigh({0.5f, 1});
    content->SetPivot({0.5f, 1});
    view->SetContent(content);
  }
  float Scrolled() const { return content->Offset().y; }

  // In 0.12 s. Screens report fingers 120 times a second, and frames see what has come since the last one.
  static void Flick(Vector2 from, Vector2 to, double begin) {
    constexpr int kReports = 14;
    const double start = Time::Real() + begin;
    for (int next = 0; next <= kReports;) {
      std::vector<Touch> touches;
      for (; next <= kReports && start + next / 120.0 < Time::Real() + Time::RealDelta(); ++next) {
        const TouchPhase phase = next == 0          ? TouchPhase::Began
                                 : next == kReports ? TouchPhase::Ended
                                                    : TouchPhase::Moved;
        touches.push_back({0, from + (to - from) * (static_cast<float>(next) / kReports), phase});
      }
      Input::Simulate(touches);
      FrameLoop::Step();
    }
  }

  Ref<SceneObject> window;
  Ref<ScrollView> view;
  Ref<UiRect> content;
};

TEST_F(ScrollTest, FollowsTheFinger) {
  Screen::Simulate(2048, 1536);  // two pixels a unit
  Play::Press({1024, 600});
  Play::Move({1024, 620});
  EXPECT_NEAR(Scrolled(), 5, 0.01f) << "from where it was no tap any more";
  Play::Move({1124, 820});
  EXPECT_NEAR(Scrolled(), 105, 0.01f);
  EXPECT_NEAR(content->Offset().x, 0, 60) << "sideways it is held back, as there is nothing to see";
  EXPECT_NEAR(view->PartY(), 1 - 105 / 600.0f, 0.001f);
  Frames(60);
  Play::Release({1124, 820});
  Frames(45);
  EXPECT_NEAR(Scrolled(), 105, 0.01f) << "released at rest, it stays";
  EXPECT_NEAR(content->Offset().x, 0, 0.01f);
}

TEST_F(ScrollTest, AListDraggedByItsButtonsSelectsNothing) {
  auto button = AddBox("button", {0, 450}, {200, 80}, content->Host())->Add<Button>();
  button->Clicked().Add(Callback<>([this] { trace.push_back("click"); }));
  const Vector2 point = Play::PointOf(button->Host());
  Play::Drag(point, point + Vector2(0, 60));
  EXPECT_THAT(Take(), IsEmpty());
  EXPECT_NEAR(Scrolled(), 50, 0.1f) << "from where the drag began";
  Play::Tap(button->Host());
  EXPECT_THAT(Take(), ElementsAre("click"));
}

TEST_F(ScrollTest, TheWheelMovesTheNearestListUnderThePointer) {
  auto row = AddBox("row", {0, -200}, {200, 100}, content->Host());
  auto items = UiRect::Of(*AddBox("items", {200, 0}, {600, 100}, row));
  row->Add<ScrollView>()->SetContent(items);
  row->Get<ScrollView>()->SetVertical(false);
  const Vector2 onRow = Play::PointOf(*row), onList(512, 200), beside(10, 10);
  const auto after = [&](Vector2 point, float notches) {
    Play::TurnWheel(point, notches);
    Frames(60);
    return Scrolled();
  };
  EXPECT_NEAR(after(onRow, -1), 0, 0.01f);
  EXPECT_NEAR(items->Offset().x, 100, 0.01f);
  EXPECT_NEAR(after(onList, -0.5f), 50, 0.01f);
  EXPECT_NEAR(after(beside, -1), 50, 0.01f);
  EXPECT_NEAR(after(onList, -50), 600, 0.01f) << "no further than its end";
  Play::Press(onList);
  EXPECT_NEAR(after(onList, 1), 600, 0.01f) << "a finger holds it";
  Play::Release(onList);
  EXPECT_NEAR(after(onList, 1), 500, 0.01f);
}

TEST_F(ScrollTest, GlidesAndIsHeld) {
  view->SetHorizontal(false);
  auto button = AddBox("button", {0, 0}, {300, 1200}, content->Host())->Add<Button>();
  button->Clicked().Add(Callback<>([this] { trace.push_back("click"); }));
  const auto swing = [&] {
    Play::Press({512, 300});
    for (int i = 1; i <= 5; ++i) Play::Move({512 + i, 300 + i * 20});
    Play::Release({517, 400});
  };
  swing();
  const float released = Scrolled();
  Frames(10);
  EXPECT_GT(Scrolled(), released + 20);
  EXPECT_GT(view->Velocity().y, 100);
  EXPECT_EQ(content->Offset().x, 0);
  Play::Press({512, 300});
  const float held = Scrolled();
  Frames(10);
  EXPECT_EQ(Scrolled(), held) << "a finger holds it";
  Play::Release({512, 300});
  EXPECT_THAT(Take(), IsEmpty()) << "and means nothing else";
  Play::Tap({512, 300});
  EXPECT_THAT(Take(), ElementsAre("click"));
  swing();
  Frames(240);
  EXPECT_EQ(view->Velocity(), Vector2(0));
  EXPECT_LE(Scrolled(), 600.01f);
}

// On a slow phone most of its way, or all of it, lies in one frame.
TEST_F(ScrollTest, AFlickGoesFarWhateverTheFrames) {
  view->SetHorizontal(false);
  content->SetExtraSize({300, 4000});
  auto button = AddBox("button", {0, 0}, {300, 4000}, content->Host())->Add<Button>();
  button->Clicked().Add(Callback<>([this] { trace.push_back("click"); }));
  for (const auto& [rate, least] :
       {std::pair(60.0, 700), {30.0, 700}, {20.0, 700}, {12.0, 700}, {4.0, 300}}) {
    Time::Simulate(1 / rate);
    for (const double begin : {0.0, 0.4, 0.8}) {  // of a frame
      content->SetOffset({0, 0, 0});
      view->SetVelocity({0, 0});
      Frames(1);
      Flick({512, 300}, {512, 500}, begin / rate);
      RunFor(2);
      EXPECT_GT(Scrolled(), least) << rate << " frames a second, " << begin;
      EXPECT_THAT(Take(), IsEmpty()) << rate << " frames a second, " << begin;
    }
  }
}

TEST_F(ScrollTest, ComesBackInsideItsEnds) {
  struct {
    const char* name;
    float height, from, to;
  } const cases[] = {{"above the top", 1000, -200, 0},
                     {"below the end", 1000, 900, 600},
                     {"inside", 1000, 300, 300},
                     {"small content rests at its pivot", 100, 150, 0}};
  for (const bool isElastic : {true, false}) {
    view->SetElastic(isElastic);
    for (const auto& test : cases) {
      content->SetExtraSize({300, test.height});
      content->SetOffset({0, test.from, 0});
      view->SetEnabled(false);
      Frames(2);
      EXPECT_EQ(Scrolled(), test.from) << "switched off, it never touches its content";
      view->SetEnabled(true);
      Frames(60);
      EXPECT_NEAR(Scrolled(), test.to, 0.01f) << test.name;
    }
  }
}

TEST_F(ScrollTest, TakesEventsFromItsItems) {
  const PointerEvent start{0, {512, 384}, {0, 0}}, moved{0, {512, 444}, {0, 60}},
      other{1, {512, 900}, {0, 0}};
  view->OnDrag(moved);
  view->OnEndDrag(moved);
  Frames(1);
  EXPECT_EQ(Scrolled(), 0) << "nothing has begun";
  view->OnBeginDrag(start);
  view->OnDrag(moved);
  view->OnDrag(other);
  view->OnEndDrag(other);
  Frames(5);
  EXPECT_NEAR(Scrolled(), 60, 0.01f);
  view->OnEndDrag(moved);
  view->SetVelocity({0, 0});
  view->OnDrag(start);
  EXPECT_NEAR(Scrolled(), 60, 0.01f);

  // An item that is destroyed under the finger leaves a list that still works.
  auto item = AddBox("item", {0, -100}, {300, 100}, content->Host());
  auto hooks = item->Add<PointerHooks>();
  hooks->Add(PointerKind::BeginDrag,
             Callback<PointerEvent>([this](const PointerEvent& e) { view->OnBeginDrag(e); }));
  hooks->Add(PointerKind::Drag, Callback<PointerEvent>([this](const PointerEvent& e) { view->OnDrag(e); }));
  Play::Press(Play::PointOf(*item));
  Play::Move(Play::PointOf(*item) + Vector2(0, 20));
  Destroy(item);
  Play::Release({512, 384});
  content->SetOffset({0, -100, 0});
  Frames(60);
  EXPECT_NEAR(Scrolled(), 0, 0.01f);
}

TEST_F(ScrollTest, ShowsAPart) {
  view->SetVelocity({0, 500});
  view->SetPartY(0.25f);
  EXPECT_NEAR(Scrolled(), 450, 0.01f);
  EXPECT_NEAR(view->PartY(), 0.25f, 0.0001f);
  Frames(5);
  EXPECT_NEAR(Scrolled(), 450, 0.01f);
  // Also in a popup that has not begun to grow.
  window->Transform().SetLocalScale(Vector3(0));
  view->SetPartY(0.5f);
  Frames(5);
  EXPECT_NEAR(Scrolled(), 300, 0.01f);
}

}  // namespace
}  // namespace engine

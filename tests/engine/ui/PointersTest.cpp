#include "engine/ui/Pointers.h"

#include "engine/core/Enum.h"
#include "engine/scene/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum PointerKind;

std::vector<std::string> trace;

void Listen(const Ref<SceneObject>& object, const std::vector<PointerKind>& kinds) {
  for (const PointerKind kind : kinds) {
    auto hooks = object->Get<PointerHooks>() ? object->Get<PointerHooks>() : object->Add<PointerHooks>();
    hooks->Add(kind, Callback<PointerEvent>([name = object->Name(), kind](const PointerEvent& event) {
                 trace.push_back(name + " " + EnumName(kind) +
                                 (event.finger ? " " + std::to_string(event.finger) : ""));
               }));
  }
}

class PointersTest : public PlayTest {
 protected:
  // A list in the middle of the screen with an item inside; points are those of the screen.
  PointersTest() {
    trace.clear();
    canvas = SceneObject::Create("canvas");
    canvas->Add<Canvas>();
    list = AddBox("list", canvas, {512, 384}, {600, 600});
    item = AddBox("item", list, {512, 384}, {200, 100});
  }

  static Ref<SceneObject> AddBox(const std::string& name, const Ref<SceneObject>& parent, Vector2 middle,
                                 Vector2 size) {
    auto object = SceneObject::Create(name, parent);
    object->Add<Image>();
    auto& rect = *UiRect::Of(*object);
    rect.SetExtraSize(size);
    rect.SetPosition({middle, 0});
    return object;
  }

  std::vector<std::string> Take() { return std::exchange(trace, {}); }

  Ref<SceneObject> canvas, list, item;
};

struct TraceCase {
  const char* name;
  std::vector<PointerKind> item, list;
  std::vector<Vector2> way;  // pressed at the first point, released at the last
  std::vector<std::string> expected;
};

TEST_F(PointersTest, Traces) {
  const Vector2 start(512, 384), far(512, 420), aside(900, 384);
  const std::vector<PointerKind> button{Down, Up, Click}, drags{BeginDrag, Drag, EndDrag},
      everything{Down, Up, Click, BeginDrag, Drag, EndDrag};
  const TraceCase cases[] = {
      {"a tap", button, drags, {start, start}, {"item Down", "item Up", "item Click"}},
      {"the item takes the press, the list the click",
       {Down, Up},
       {Click},
       {start, start},
       {"item Down", "item Up", "list Click"}},
      {"without Down, the nearest with Click is pressed",
       {Up, Click},
       {},
       {start, start},
       {"item Up", "item Click"}},
      {"released elsewhere", button, {}, {start, aside, aside}, {"item Down", "item Up"}},
      {"travel up to the threshold is a tap",
       button,
       drags,
       {start, {512, 394}, {512, 394}},
       {"item Down", "item Up", "item Click"}},
      {"a list scrolled by its button selects nothing",
       button,
       drags,
       {start, {512, 395}, far, far, far},
       {"item Down", "list BeginDrag", "item Up", "list Drag", "list Drag", "list EndDrag"}},
      {"dragged itself, an item is clicked before its drag ends",
       everything,
       drags,
       {start, far, far},
       {"item Down", "item BeginDrag", "item Drag", "item Up", "item Click", "item EndDrag"}},
      {"dragged away, it is not clicked",
       everything,
       {},
       {start, aside, aside},
       {"item Down", "item BeginDrag", "item Drag", "item Up", "item EndDrag"}},
      {"a drag comes to where a quick finger lifts",
       everything,
       {},
       {start, far, aside},
       {"item Down", "item BeginDrag", "item Drag", "item Drag", "item Up", "item EndDrag"}},
      {"the whole drag of a quicker one lies there",
       everything,
       {},
       {start, aside},
       {"item Down", "item BeginDrag", "item Drag", "item Up", "item EndDrag"}},
      {"each kind has its own receiver",
       {Drag},
       {Down, Up, Click},
       {start, far, far},
       {"list Down", "list Up", "item Drag"}},
  };
  for (const TraceCase& test : cases) {
    for (const auto& object : {item, list}) {
      if (object->Get<PointerHooks>()) DestroyNow(object->Get<PointerHooks>());
    }
    Listen(item, test.item);
    Listen(list, test.list);
    Play::Press(test.way.front());
    for (std::size_t i = 1; i + 1 < test.way.size(); ++i) Play::Move(test.way[i]);
    Play::Release(test.way.back());
    EXPECT_EQ(Take(), test.expected) << test.name;
  }
}

TEST_F(PointersTest, EachFingerHasItsOwnOrder) {
  Listen(item, {Down, Up, Click});
  Listen(list, {BeginDrag, Drag, EndDrag});
  Play::Press({512, 384}, 0);
  Play::Press({300, 200}, 1);
  Play::Move({300, 260}, 1);
  Play::Release({512, 384}, 0);
  Play::Release({300, 260}, 1);
  EXPECT_THAT(Take(), ElementsAre("item Down", "list BeginDrag 1", "list Drag 1", "item Up", "item Click",
                                  "list EndDrag 1"));
}

// Small fingers roll as they press.
TEST_F(PointersTest, AFingerMayRollOffItsButton) {
  const UiRect& rect = *UiRect::Of(*item);
  const Vector2 inside = Play::PointOf(*item) + Vector2(rect.Width() / 2 - 4, 0);
  Listen(item, {Down, Up, Click});
  Listen(list, {Click});
  for (const float way : {8.0f, 30.0f}) {
    Play::Press(inside);
    Play::Move(inside + Vector2(way, 0));
    Play::Release(inside + Vector2(way, 0));
  }
  EXPECT_THAT(Take(), ElementsAre("item Down", "item Up", "item Click", "item Down", "item Up"));

  // Or the button goes away below it, on the list or with it.
  for (const auto& [moved, way] : {std::pair(item, 150.0f), std::pair(list, 5000.0f)}) {
    const Vector2 point = Play::PointOf(*item);
    Play::Press(point);
    moved->Transform().SetLocalPosition({way, 0, 0});
    Play::Release(point);
    EXPECT_THAT(Take(), ElementsAre("item Down", "item Up", "item Click")) << moved->Name();
  }
}

TEST_F(PointersTest, ATargetThatIsGoneGetsNothingMore) {
  const Vector2 point(512, 384), far(512, 450);
  const std::vector<PointerKind> everything{Down, Up, Click, BeginDrag, Drag, EndDrag};
  Listen(item, everything);
  Play::Press(point);
  Play::Move(far);
  item->SetActive(false);
  Play::Release(far);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item BeginDrag", "item Drag"));

  // Destroyed by a handler, it lives on for the rest of the frame.
  item->SetActive(true);
  item->Get<PointerHooks>()->Add(Up, Callback<PointerEvent>([this](const PointerEvent&) { Destroy(item); }));
  Play::Tap(point);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item Up"));
  EXPECT_FALSE(item);
}

// The button gives way to another at once. Small children tap on until they see that it has helped.
TEST_F(PointersTest, AHastyFingerMeansOneTap) {
  const Vector2 point(512, 384), beside(512 + 15, 384), far(512 + 90, 384);
  const auto tapOn = [&](Vector2 place, double pause = 0.3) {
    Play::Tap(place);
    RunFor(pause);
  };
  Listen(list, {Click});
  Listen(item, {Down, Up, Click, BeginDrag, Drag, EndDrag});
  auto top = AddBox("top", canvas, point, {200, 100});
  Listen(top, {Click});
  top->Get<PointerHooks>()->Add(Click, Callback<PointerEvent>([top](const PointerEvent&) {
                                  top->SetActive(false);
                                  Pointers::LetFingerRest();
                                }));
  tapOn(point);
  tapOn(beside);
  tapOn(point);
  EXPECT_THAT(Take(), ElementsAre("top Click"));
  EXPECT_TRUE(Pointers::IsOver(point)) << "what lies behind the interface gets nothing, either";
  tapOn(far, 0);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item Up", "item Click"));
  Play::Drag(point, far, 1);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item BeginDrag", "item Drag", "item Up", "item Click",
                                  "item EndDrag"));
  tapOn(point);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item Up", "item Click")) << "after it has rested";

  // What has come under a finger that taps on and on hears it in the end.
  top->SetActive(true);
  for (int i = 0; i < 12; ++i) tapOn(point);
  EXPECT_THAT(Take(), testing::Contains("item Click"));
}

// What a click brings may take longer to come than the finger, whose taps then arrive all at once.
TEST_F(PointersTest, AHastyFingerMeansOneTapOnASlowPhone) {
  const Vector2 point(512, 384);
  Listen(item, {Down, Up, Click});
  auto top = AddBox("top", canvas, point, {200, 100});
  Listen(top, {Click});
  top->Get<PointerHooks>()->Add(Click, Callback<PointerEvent>([top](const PointerEvent&) {
                                  top->SetActive(false);
                                  Pointers::LetFingerRest();
                                  Time::Skip(0.5);
                                }));
  Play::Tap(point);
  Play::Tap(point);
  EXPECT_THAT(Take(), ElementsAre("top Click"));
  RunFor(0.5);
  Play::Tap(point);
  EXPECT_THAT(Take(), ElementsAre("item Down", "item Up", "item Click")) << "after it has rested";
}

// It comes by itself: while the finger is up, and the other hand taps, or while a slow one is on the glass.
TEST_F(PointersTest, WhoeverTapsAboutMeansNothingThatComesMeanwhile) {
  const Vector2 point(512, 384), far(100, 100);
  Listen(item, {Click});
  for (const bool isDown : {false, true}) {
    item->SetActive(false);
    Play::Press(point);
    if (!isDown) Play::Release(point), Play::Tap(far);
    item->SetActive(true);
    Pointers::LetPlayerLook();
    if (isDown) RunFor(0.5), Play::Release(point);
    RunFor(0.2);
    Play::Tap(point);
    EXPECT_THAT(Take(), IsEmpty()) << isDown;
    RunFor(0.5);
    Play::Tap(point);
    EXPECT_THAT(Take(), ElementsAre("item Click")) << "after it has rested";
  }
}

TEST_F(PointersTest, WhoeverHasWaitedMeansWhatComes) {
  struct Player {
    Vector2 last;  // touch, so many seconds ago
    double ago;
    bool isHeard;
  };
  const Vector2 point(512, 384), far(100, 100);
  Listen(item, {Click});
  for (const Player& player : {Player{far, 0.5, false}, {point, 5, true}}) {
    item->SetActive(false);
    Play::Tap(player.last);
    RunFor(player.ago);
    item->SetActive(true);
    Pointers::LetPlayerLook();
    RunFor(0.2);
    Play::Tap(point);
    EXPECT_EQ(Take().size(), player.isHeard) << player.ago;
    RunFor(0.1);
    Play::Tap(point);
    EXPECT_THAT(Take(), ElementsAre("item Click")) << "now everybody has seen it";
  }
}

// The frame that brings it may take longer than a look at it.
TEST_F(PointersTest, WhoeverTapsAboutSeesWhatComesFirstOnASlowPhoneToo) {
  const Vector2 point(512, 384), far(100, 100);
  Listen(item, {Click});
  item->SetActive(false);
  Play::Tap(far);
  item->SetActive(true);
  Pointers::LetPlayerLook();
  Time::Skip(0.5);
  RunFor(0.2);
  Play::Tap(point);
  EXPECT_THAT(Take(), IsEmpty());
  RunFor(0.2);
  Play::Tap(point);
  EXPECT_THAT(Take(), ElementsAre("item Click"));
}

// Its memory stays until the end of the frame.
TEST_F(PointersTest, ACanvasThatIsGoneIsInNobodysWay) {
  auto front = SceneObject::Create("front");
  front->Add<Canvas>()->SetOrder(1);
  Listen(item, {Down, Up, Click});
  item->Get<PointerHooks>()->Add(Up, Callback<PointerEvent>([&](const PointerEvent& event) {
                                   if (event.finger == 0) DestroyNow(front);
                                 }));
  const Vector2 middle(512, 384);
  Input::Simulate({{0, middle, TouchPhase::Began}, {1, middle, TouchPhase::Began}});
  Frames(1);
  Input::Simulate({{0, middle, TouchPhase::Ended}, {1, middle, TouchPhase::Ended}});
  Frames(1);
  EXPECT_THAT(Take(),
              ElementsAre("item Down", "item Down 1", "item Up", "item Click", "item Up 1", "item Click 1"));
}

TEST_F(PointersTest, AMaskThatAppearsKeepsTheDragButTakesTheClick) {
  Listen(item, {Down, Up, Click, BeginDrag, Drag, EndDrag});
  auto mask = AddBox("mask", canvas, {512, 384}, {1024, 768});
  Listen(mask, {Down, Up, Click});
  mask->SetActive(false);
  Play::Press({512, 384});
  Play::Move({512, 400});
  mask->SetActive(true);
  item->SetParent(canvas);
  mask->SetSiblingIndex(99);
  Play::Move({512, 390});
  Play::Release({512, 390});
  EXPECT_THAT(Take(), ElementsAre("item Down", "item BeginDrag", "item Drag", "item Drag", "item Up",
                                  "item EndDrag"));
}

TEST_F(PointersTest, WhatIsTakenAwayIsLetGoWithoutAClick) {
  Listen(item, {Down, Up, Click, BeginDrag, Drag, EndDrag});
  const auto takeAway = {+[] { Pointers::SetEnabled(false); }, +[] { Input::Forget(); }};
  for (const auto& take : takeAway) {
    Play::Press({512, 384});
    Play::Move({512, 400});
    Take();
    take();
    Frames(1);
    EXPECT_THAT(Take(), ElementsAre("item Up", "item EndDrag"));
    // The finger that is still down means nothing any more.
    Pointers::SetEnabled(true);
    Play::Release({512, 384});
    EXPECT_THAT(Take(), IsEmpty());
  }
}

TEST_F(PointersTest, AThrowingHandlerLeavesTheOthersTheirEvents) {
  ExpectExceptions();
  auto bad = item->Add<PointerHooks>();
  bad->Add(Down, Callback<PointerEvent>([](const PointerEvent&) { throw std::runtime_error("torn"); }));
  Listen(item, {Click});
  Play::Tap(item);
  EXPECT_THAT(Take(), ElementsAre("item Click"));
}

TEST_F(PointersTest, Hits) {
  auto cover = AddBox("cover", list, {512, 384}, {200, 100});
  const Vector2 point(512, 384), edge(602, 384);
  const auto hit = [](Vector2 at) {
    const auto object = Pointers::Hit(at);
    return object ? object->Name() : "nothing";
  };
  auto& rect = *UiRect::Of(*cover);
  auto image = cover->Get<Image>();

  EXPECT_EQ(hit(point), "cover") << "later siblings lie on top";
  EXPECT_EQ(hit({100, 100}), "nothing");
  EXPECT_FALSE(Pointers::IsOver({100, 100}));
  image->SetColour({1, 1, 1, 0});
  image->SetFill(0);
  EXPECT_EQ(hit(point), "cover") << "what cannot be seen still catches touches";
  image->SetTouchable(false);
  EXPECT_EQ(hit(point), "item");
  image->SetTouchable(true);
  image->SetEnabled(false);
  EXPECT_EQ(hit(point), "item");
  image->SetEnabled(true);
  rect.SetLocalScale({0, 1, 1});
  EXPECT_EQ(hit(point), "item");
  rect.SetLocalScale({0.5f, 0.5f, 0});
  EXPECT_EQ(hit(point), "cover") << "depth does not matter";
  EXPECT_EQ(hit(edge), "item");
  rect.SetLocalScale(Vector3(1));

  auto group = cover->Add<FadeGroup>();
  group->SetOpacity(0);
  EXPECT_EQ(hit(point), "cover");
  group->SetTouchable(false);
  EXPECT_EQ(hit(point), "item");
  group->SetEnabled(false);
  EXPECT_EQ(hit(point), "cover");

  auto clip = list->Add<ClipArea>();
  UiRect::Of(*list)->SetExtraSize({100, 100});
  EXPECT_EQ(hit(point), "cover");
  EXPECT_EQ(hit(edge), "nothing");
  clip->SetEnabled(false);
  EXPECT_EQ(hit(edge), "cover");
}

TEST_F(PointersTest, CamerasDecideWhatTheyTouch) {
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->SetOrthographic(true);
  canvas->Get<Canvas>()->SetCamera(camera);
  auto other = SceneObject::Create("other");
  other->Add<Canvas>();
  auto top = AddBox("top", other, {512, 384}, {50, 50});
  item->SetLayer(5);
  EXPECT_EQ(Pointers::Hit({512, 384}), top) << "canvases without a camera lie over the others";
  // An item that hangs far before or behind its canvas is met all the same.
  for (const float depth : {-150.0f, 0.0f, 5000.0f}) {
    item->Transform().SetLocalPosition({0, 0, depth});
    EXPECT_EQ(Pointers::Hit({430, 384}), item) << depth;
  }
  camera->SetTouchLayers(~(1u << 5));
  EXPECT_EQ(Pointers::Hit({430, 384}), list);
  camera->SetTouchLayers(0);
  EXPECT_FALSE(Pointers::IsOver({430, 384}));
  camera->SetTouchLayers(Camera::kAllLayers);
  camera->SetViewport({0, 0, 0.5f, 1});
  EXPECT_FALSE(Pointers::IsOver({700, 384})) << "outside of its part of the screen";
  EXPECT_EQ(Pointers::Hit({256, 384}), item) << "where that part has its middle";
}

}  // namespace
}  // namespace engine

#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Members.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

using testing::ElementsAre;

const Colour kRed(1, 0, 0), kGreen(0, 1, 0);

MATCHER_P2(Near, x, y, "") {
  return std::abs(arg.x - x) < 0.01f && std::abs(arg.y - y) < 0.01f;
}

class CanvasTest : public PlayTest {
 protected:
  CanvasTest() { canvas = SceneObject::Create("canvas")->Add<Canvas>(); }

  static UiRect& AddBox(const SceneObject& parent, const std::string& name = "box") {
    return *SceneObject::Create(name, const_cast<SceneObject*>(&parent))->Add<UiRect>();
  }

  Ref<Canvas> canvas;
};

TEST_F(CanvasTest, ARectangleHangsOnItsParent) {
  // The canvas is 1024 x 768, its pivot in the middle.
  UiRect& rect = AddBox(canvas->Host());
  rect.SetAnchorLow({0.5f, 0});
  rect.SetAnchorHigh({1, 1});
  rect.SetPivot({0, 1});
  rect.SetExtraSize({-12, 32});
  rect.SetOffset({10, 5, 0});
  EXPECT_THAT(rect.Size(), Near(500, 800));
  EXPECT_THAT(rect.LocalPosition(), Near(10, 389)) << "from the parent's pivot";
  EXPECT_THAT(rect.Position(), Near(522, 773));
  EXPECT_THAT(rect.MarginLow(), Near(10, -27));
  EXPECT_THAT(rect.MarginHigh(), Near(-2, 5));

  rect.SetLocalPosition({0, 0, 3});
  EXPECT_EQ(rect.Offset(), Vector3(0, -384, 3));
  rect.SetWidth(100);
  EXPECT_THAT(rect.Size(), Near(100, 800));
  EXPECT_THAT(rect.LocalPosition(), Near(0, 0)) << "a new size grows away from the pivot";
  rect.SetMarginLow({0, 0});
  rect.SetMarginHigh({0, 0});
  EXPECT_THAT(rect.Size(), Near(512, 768));
  EXPECT_THAT(rect.Area().Centre(), Near(256, -384));

  // Without a rectangle above it, the size of the anchors is 0.
  UiRect& lonely = *SceneObject::Create("lonely")->Add<UiRect>();
  lonely.SetAnchorLow({0, 0});
  EXPECT_THAT(lonely.Size(), Near(100, 100));
}

TEST_F(CanvasTest, ACanvasThatGoesLeavesAPlainRectangle) {
  UiRect& box = AddBox(canvas->Host());
  box.SetAnchorLow({0, 0.5f});
  box.SetAnchorHigh({0, 0.5f});
  UiRect& rect = *UiRect::Of(canvas->Host());
  rect.SetExtraSize({100, 100});
  EXPECT_THAT(box.Position(), Near(0, 384));
  DestroyNow(canvas);
  EXPECT_THAT(rect.Size(), Near(100, 100));
  EXPECT_THAT(box.Position(), Near(462, 384));
}

TEST_F(CanvasTest, ANewRectangleLiesOnItsAnchors) {
  LoadScene(R"({"objects": [{"name": "top", "rect": {"pivot": [0, 1], "extraSize": [200, 100]}, "children": [
    {"name": "box", "rect": {"anchorLow": [1, 0], "anchorHigh": [1, 0]}}]}]})");
  UiRect& box = *UiRect::Of(*Find("top/box"));
  EXPECT_EQ(box.Offset(), Vector3(0));
  EXPECT_THAT(box.LocalPosition(), Near(200, -100));
  EXPECT_EQ(AddBox(box.Host()).Offset(), Vector3(0));
}

TEST_F(CanvasTest, APopupFillsTheCanvasThatItIsPutUnder) {
  UiRect& popup = *SceneObject::Create("popup")->Add<UiRect>();
  popup.SetAnchorLow({0, 0});
  popup.SetAnchorHigh({1, 1});
  popup.SetExtraSize({0, 0});
  popup.Host().SetParent(canvas->Host(), Keep::Local);
  EXPECT_THAT(popup.Size(), Near(1024, 768));
  Screen::Simulate(2000, 1000);
  EXPECT_THAT(popup.Size(), Near(1536, 768)) << "at once";
  Frames(1);
  EXPECT_THAT(popup.Position(), Near(1000, 500));
  EXPECT_THAT(popup.Scale(), Near(1000 / 768.0f, 1000 / 768.0f));
}

class Star : public Image {};

TEST_F(CanvasTest, TheGamesOwnElementsHaveRectanglesToo) {
  Types::Add<Star, Image>("Star");
  EXPECT_TRUE(UiRect::Of(SceneObject::Create("star")->Add<Star>()->Host()));
}

class Watcher : public Component {
 public:
  void OnCreated() override {
    size = UiRect::Of(Host())->Size();
    position = Host().Transform().Position();
  }
  Vector2 size;
  Vector3 position;
};

TEST_F(CanvasTest, RectanglesHaveTheirSizeAndPlaceInTheFirstHandler) {
  Types::Add<Watcher>("Watcher");
  LoadScene(R"({"objects": [
    {"name": "camera", "transform": {"position": [5, 0, 0]},
     "components": [{"Camera": {"orthographic": true}}]},
    {"name": "canvas", "components": [{"Canvas": {"camera": "camera"}}], "children": [
      {"name": "half", "rect": {"anchorLow": [0.5, 0], "anchorHigh": [1, 1], "extraSize": [0, 0]},
       "components": [{"Watcher": {}}]}]}]})");
  const auto watcher = Find("canvas/half")->Get<Watcher>();
  EXPECT_THAT(watcher->size, Near(512, 768));
  EXPECT_THAT(watcher->position, Near(5 + 10.0f / 768 * 256, 0));
  EXPECT_NEAR(watcher->position.z, 100, 0.001f);
}

TEST_F(CanvasTest, StandsUprightAcrossItsCamerasView) {
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->Host().Transform().SetLocalPosition({1, 2, 3});
  camera->Host().Transform().SetLocalAngles({20, 90, 0});
  camera->SetViewport({0.5f, 0, 0.5f, 1});
  canvas->SetDistance(10);
  canvas->SetCamera(camera);
  UiRect& corner = AddBox(canvas->Host());
  corner.SetAnchorLow({1, 1});
  corner.SetAnchorHigh({1, 1});
  EXPECT_THAT(canvas->Size(), Near(512, 768));
  const Vector3 onScreen = camera->WorldToScreen(corner.Position());
  EXPECT_THAT(onScreen, Near(1024, 768));
  EXPECT_NEAR(onScreen.z, 10, 0.001f);
  EXPECT_THAT(corner.FromScreen({1014, 748}, camera), Near(-10, -20));
  // It goes along with the camera, and back to the screen when it has none.
  camera->Host().Transform().SetLocalPosition({7, 8, 9});
  Canvas::UpdateAll();
  EXPECT_THAT(camera->WorldToScreen(corner.Position()), Near(1024, 768));
  canvas->SetCamera(nullptr);
  EXPECT_THAT(corner.Position(), Near(1024, 768));
  EXPECT_THAT(corner.FromScreen({1000, 700}, nullptr), Near(-24, -68));
}

TEST_F(CanvasTest, AllComeInTheOrderOfDrawing) {
  const auto add = [](const char* name, const Ref<Camera>& camera, int order, bool behind) {
    auto added = SceneObject::Create(name)->Add<Canvas>();
    added->SetCamera(camera);
    added->SetOrder(order);
    added->SetBehind(behind);
  };
  auto first = SceneObject::Create("first")->Add<Camera>(),
       second = SceneObject::Create("second")->Add<Camera>();
  first->SetDrawOrder(1);
  add("first high", first, 2, false);
  add("first low", first, 1, false);
  add("first behind", first, 3, true);
  add("second", second, 9, false);
  add("screen low", nullptr, -1, false);
  std::vector<std::string> names;
  for (const auto& each : Canvas::All()) names.push_back(each->Host().Name());
  EXPECT_THAT(names,
              ElementsAre("second", "first behind", "first low", "first high", "screen low", "canvas"));
}

struct GridCase {
  const char* name;
  GridConstraint constraint;
  int count;
  Vector2 fifth;  // where the fifth of seven cells has its middle, from the upper left corner
};

TEST_F(CanvasTest, GridsFillRowAfterRow) {
  UiRect& rect = AddBox(canvas->Host());
  rect.SetExtraSize({350, 600});
  rect.SetPivot({0, 1});
  auto grid = rect.Host().Add<GridLayout>();
  grid->SetPadding({5, 5, 20, 0});
  grid->SetSpacing({10, 30});
  std::vector<UiRect*> cells;
  for (int i = 0; i < 8; ++i) cells.push_back(&AddBox(rect.Host()));
  cells[1]->Host().SetActive(false);
  cells[5]->SetAnchorLow({0, 0});
  cells[5]->SetPivot({1, 0});
  const GridCase cases[] = {
      {"three fit, as the last needs no space behind it", GridConstraint::Free, 1, {165, -200}},
      {"columns", GridConstraint::Columns, 4, {55, -200}},
      {"rows", GridConstraint::Rows, 2, {55, -200}},
      {"one row", GridConstraint::Rows, 1, {495, -70}},
      {"never less than one", GridConstraint::Columns, 0, {55, -590}},
  };
  for (const GridCase& test : cases) {
    grid->SetConstraint(test.constraint);
    grid->SetConstraintCount(test.count);
    Canvas::UpdateAll();
    const Vector3 middle = rect.ToLocal(cells[5]->ToWorld({cells[5]->Area().Centre(), 0}));
    EXPECT_THAT(middle, Near(test.fifth.x, test.fifth.y)) << test.name;
    EXPECT_THAT(cells[5]->Size(), Near(100, 100)) << test.name;
  }
  grid->SetEnabled(false);
  cells[5]->SetLocalPosition({1, 2, 0});
  Canvas::UpdateAll();
  EXPECT_THAT(cells[5]->LocalPosition(), Near(1, 2)) << "free for tweens";
}

TEST_F(CanvasTest, LinesKeepTheSizesOfTheirChildren) {
  UiRect& rect = AddBox(canvas->Host());
  rect.SetExtraSize({400, 300});
  rect.SetPivot({0, 1});
  auto line = rect.Host().Add<LineLayout>();
  line->SetPadding({10, 0, 20, 0});
  line->SetSpacing(5);
  UiRect &first = AddBox(rect.Host()), &second = AddBox(rect.Host()), &third = AddBox(rect.Host());
  first.SetExtraSize({50, 40});
  second.Host().Add<PreferredSize>()->SetWidth(70);
  third.SetAnchorLow({0.5f, 0});
  third.SetAnchorHigh({0.5f, 1});
  third.SetExtraSize({30, 0});
  Canvas::UpdateAll();
  Canvas::UpdateAll();
  EXPECT_THAT(first.LocalPosition(), Near(35, -40));
  EXPECT_THAT(second.LocalPosition(), Near(100, -70));
  EXPECT_THAT(second.Size(), Near(70, 100));
  EXPECT_THAT(third.LocalPosition(), Near(155, -150)) << "it still stretches across";
  EXPECT_THAT(third.Size(), Near(30, 300));
  line->SetVertical(true);
  Canvas::UpdateAll();
  EXPECT_THAT(second.LocalPosition(), Near(45, -115));

  line->SetVertical(false);
  line->SetCentred(true);
  Destroy(third.Host());
  Canvas::UpdateAll();
  EXPECT_THAT(first.LocalPosition(), Near(167.5f, -160)) << "without the one that is about to go";
  EXPECT_THAT(second.LocalPosition(), Near(232.5f, -160));
}

// Colours of a few points tell what lies over what.
TEST_F(CanvasTest, DrawsInTheOrderOfTheHierarchy) {
  LoadScene(R"({"objects": [
    {"name": "camera", "components": [{"Camera": {"orthographic": true}}]},
    {"name": "canvas", "components": [{"Canvas": {"camera": "camera"}}], "children": [
      {"name": "red", "rect": {"extraSize": [400, 400], "offset": [0, 0, -200]},
       "components": [{"Image": {"colour": "#FF0000"}}, {"ClipArea": {}}], "children": [
         {"name": "green", "rect": {"extraSize": [600, 100]},
          "components": [{"Image": {"colour": "#00FF00"}}]}]},
      {"name": "faded", "rect": {"extraSize": [100, 300], "offset": [0, 0, 2000]},
       "components": [{"FadeGroup": {"opacity": 0.5}}], "children": [
         {"name": "blue", "rect": {"extraSize": [100, 300]},
          "components": [{"Image": {"colour": "#0000FF"}}]}]},
      {"name": "bar", "rect": {"extraSize": [100, 20], "offset": [0, 300, 0]},
       "components": [{"Image": {"fill": 0.25}}]},
      {"name": "clock", "rect": {"extraSize": [100, 100], "offset": [-400, 300, 0]},
       "components": [{"Image": {"fill": 0.7, "fillKind": "Radial"}}]},
      {"name": "back", "rect": {"extraSize": [100, 100], "offset": [400, 300, 0]},
       "components": [{"Image": {"fill": 0.3, "fillKind": "Radial", "clockwise": false}}]}]}]})");
  Frames(1);
  const auto picture = Play::Picture();
  struct {
    const char* name;
    int x, y;
    Colour32 colour;
  } const points[] = {{"red", 512 - 150, 384 + 150, {255, 0, 0, 255}},
                      {"green over its parent", 512 - 150, 384, {0, 255, 0, 255}},
                      {"green is cut", 512 - 250, 384, {0, 0, 0, 255}},
                      {"half of the later sibling's blue", 512, 384, {0, 128, 128, 255}},
                      {"a quarter of the bar", 512 - 30, 684, {255, 255, 255, 255}},
                      {"and no more", 512 - 20, 684, {0, 0, 0, 255}},
                      {"the clock runs from the top to the right", 112 + 40, 684 + 40, {255, 255, 255, 255}},
                      {"and on", 112 - 40, 684 - 40, {255, 255, 255, 255}},
                      {"but not all round", 112 - 20, 684 + 40, {0, 0, 0, 255}},
                      {"backwards it runs to the left", 912 - 40, 684 + 20, {255, 255, 255, 255}},
                      {"only", 912 + 20, 684 + 40, {0, 0, 0, 255}}};
  for (const auto& point : points) {
    const Colour32 seen = picture->Pixel(point.x, point.y).Bytes();
    EXPECT_NEAR(seen.r, point.colour.r, 2) << point.name;
    EXPECT_NEAR(seen.g, point.colour.g, 2) << point.name;
    EXPECT_NEAR(seen.b, point.colour.b, 2) << point.name;
  }
}

// A red frame round a green middle, stretched: the frame keeps its width.
TEST_F(CanvasTest, ABorderKeepsItsSize) {
  const auto texture = std::make_shared<Texture>(20, 20);
  for (int i = 0; i < 400; ++i) {
    const int x = i % 20, y = i / 20;
    texture->SetPixel(x, y, x < 3 || x >= 15 || y < 3 || y >= 19 ? kRed : kGreen);
  }
  UiRect& rect = AddBox(canvas->Host());
  rect.SetExtraSize({400, 300});
  const auto image = rect.Host().Add<Image>();
  image->SetSprite(std::make_shared<Sprite>(texture));
  image->SetBorder({4, 6, 2, 4});
  // What is seen of the frame from the middle to the left, right, top and bottom, and how wide the middle is.
  const auto measure = [&] {
    const auto picture = Play::Picture();
    const auto count = [&](int x, int stepX, int stepY, const Colour& wanted) {
      int found = 0;
      for (int y = 384; x >= 0 && y >= 0 && x < 1024 && y < 768; x += stepX, y += stepY)
        found += picture->Pixel(x, y) == wanted;
      return found;
    };
    return std::vector{count(512, -1, 0, kRed), count(512, 1, 0, kRed), count(512, 0, 1, kRed),
                       count(512, 0, -1, kRed), count(0, 1, 0, kGreen)};
  };
  EXPECT_THAT(measure(), ElementsAre(3, 5, 1, 3, 392));
  image->SetFill(0.75f);
  EXPECT_THAT(measure(), ElementsAre(3, 0, 1, 3, 297));
}

// The files of these pictures leave out clear edges, and most of a plain middle.
TEST_F(CanvasTest, TrimmedPicturesLookLikeWholeOnes) {
  Files::SetPackagedFolder(std::filesystem::absolute("package"));
  Resources::Reset();
  const struct {
    const char* picture;
    Vector2 size;
    FillKind kind;
    float fill;
  } cases[] = {{"ui/panels/panel-800x520", {820, 540}, FillKind::Horizontal, 1},
               {"ui/panels/panel-800x520", {820, 540}, FillKind::Horizontal, 0.6f},
               {"ui/panels/side-270x470", {270, 490}, FillKind::Vertical, 0.97f},
               {"ui/panels/bubble-440x120", {456, 136}, FillKind::Radial, 0.4f},
               {"ui/hand/1", {256, 256}, FillKind::Horizontal, 1},
               {"ui/hand/6", {256, 256}, FillKind::Radial, 0.7f}};
  UiRect& rect = AddBox(canvas->Host());
  const auto image = rect.Host().Add<Image>();
  for (const auto& [path, size, kind, fill] : cases) {
    rect.SetExtraSize(size);
    image->SetFillKind(kind);
    image->SetFill(fill);
    const auto trimmed = Resources::Load<Sprite>(path);
    const auto whole = std::make_shared<Sprite>(Resources::Load<Texture>(path));
    ASSERT_TRUE(trimmed->IsTrimmed()) << path;
    EXPECT_EQ(trimmed->Size(), whole->Size()) << path;
    image->SetSprite(trimmed);
    const std::vector<Colour32> seen = Play::Picture()->Pixels();
    image->SetSprite(whole);
    const std::vector<Colour32> expected = Play::Picture()->Pixels();
    int different = 0;
    for (std::size_t i = 0; i < seen.size(); ++i) {
      const auto differ = [](int a, int b) { return std::abs(a - b) > 8; };
      different += differ(seen[i].r, expected[i].r) || differ(seen[i].g, expected[i].g) ||
                   differ(seen[i].b, expected[i].b);
    }
    EXPECT_LT(different, 40) << path;
    EXPECT_GT(std::ranges::count(seen, seen[seen.size() / 2]), 1000) << path << " is not seen";
  }
  Files::SetPackagedFolder({});
}

TEST_F(CanvasTest, WhatFliesIsSeenOutsideItsList) {
  UiRect& list = AddBox(canvas->Host());
  list.Host().Add<ClipArea>();
  UiRect& item = AddBox(list.Host());
  item.SetOffset({200, 0, 0});
  item.Host().Add<Image>();
  EXPECT_EQ(Play::Picture()->Pixel(712, 384), Colour(0, 0, 0));
  const auto open = item.Host().Add<Unclipped>();
  EXPECT_EQ(Play::Picture()->Pixel(712, 384), Colour(1, 1, 1));
  open->SetEnabled(false);
  EXPECT_EQ(Play::Picture()->Pixel(712, 384), Colour(0, 0, 0));
}

TEST_F(CanvasTest, BehindAPopupTheSceneStandsStill) {
  const auto eye = SceneObject::Create("eye")->Add<Camera>();
  eye->SetOrthographic(true);
  eye->Host().Transform().SetPosition({0, 0, -50});
  const auto white = std::make_shared<Texture>(100, 100);
  white->SetPixels(std::vector<Colour32>(100 * 100, {255, 255, 255, 255}));
  const auto sprite = std::make_shared<Sprite>(white);
  const auto add = [&sprite](float x) {
    const auto thing = SceneObject::Create("thing")->Add<WorldSprite>();
    thing->SetSprite(sprite);
    thing->Host().Transform().SetPosition({x, 0, 0});
    return thing;
  };
  const auto dancer = add(0), friendly = add(3);
  UiRect& popup = AddBox(canvas->Host());
  popup.SetAnchorLow({0, 0});
  popup.SetAnchorHigh({1, 1});
  popup.SetExtraSize({0, 0});
  const auto veil = popup.Host().Add<Image>();
  veil->SetColour({0, 0, 0, 0.75f});
  const auto isDancerSeen = [] { return Play::Picture()->Pixel(512, 384).r > 0.2f; };

  EXPECT_TRUE(isDancerSeen());
  dancer->Host().Transform().SetPosition({-3, 0, 0});
  EXPECT_TRUE(isDancerSeen()) << "as the popup found it";
  friendly->Host().SetActive(false);
  EXPECT_FALSE(isDancerSeen()) << "something else stands there now";
  dancer->Host().Transform().SetPosition({0, 0, 0});
  EXPECT_FALSE(isDancerSeen());
  veil->SetColour({0, 0, 0, 0.5f});
  EXPECT_TRUE(isDancerSeen()) << "a thin veil hides nothing";
  veil->SetColour({0, 0, 0, 0.75f});
  EXPECT_TRUE(isDancerSeen());

  // The popup comes while a curtain hides the scene, or all but a gap.
  const auto curtain = SceneObject::Create("curtain")->Add<Camera>();
  curtain->SetLayers(0);
  curtain->SetDrawOrder(1);
  const auto draw = [&](CameraClear clear, const Rect& gap) {
    curtain->SetClear(clear);
    curtain->SetGap(gap);
    return isDancerSeen();
  };
  for (const auto& [clear, gap] :
       {std::pair(CameraClear::Colour, Rect(0, 0, 1, 1)), {CameraClear::Depth, Rect(0, 0, 0.1f, 1)}}) {
    popup.Host().SetActive(false);
    EXPECT_FALSE(draw(clear, gap));
    popup.Host().SetActive(true);
    EXPECT_FALSE(draw(clear, gap));
    EXPECT_TRUE(draw(CameraClear::Depth, {0, 0, 1, 1})) << "the curtain is open";
  }

  popup.Host().SetActive(false);
  dancer->Host().Transform().SetPosition({-3, 0, 0});
  EXPECT_FALSE(isDancerSeen()) << "the popup is gone";
}

TEST_F(CanvasTest, AnImageTakesTheSizeOfItsSprite) {
  UiRect& rect = AddBox(canvas->Host());
  rect.SetAnchorLow({0, 0});
  rect.SetAnchorHigh({1, 1});
  auto image = rect.Host().Add<Image>();
  image->SetSprite(std::make_shared<Sprite>(std::make_shared<Texture>(64, 64), Rect{8, 8, 40, 20}));
  image->UseSpriteSize();
  EXPECT_THAT(rect.Size(), Near(40, 20));
  image->Sprite()->Texture()->SetDensity(2);
  image->UseSpriteSize();
  EXPECT_THAT(rect.Size(), Near(20, 10)) << "a finer picture is no larger";
}

}  // namespace
}  // namespace engine

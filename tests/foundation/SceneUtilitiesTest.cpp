#include <cmath>
#include <limits>

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Screen.h"
#include "foundation/CameraUtils.h"
#include "foundation/ColorUtils.h"
#include "foundation/DataValue.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/RectTransformExtensions.h"
#include "foundation/ServerLoggerProvider.h"
#include "foundation/TaskQueue.h"
#include "foundation/TouchUtils.h"
#include "foundation/TreeUtils.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class HierarchyTest : public GameTest {
 protected:
  static Ref<Transform> Add(const char* name, const Ref<Transform>& parent = nullptr) {
    return SceneObject::Create(name, parent ? &parent->Host() : nullptr)->Transform();
  }
  static std::string Names(const std::vector<Ref<Transform>>& nodes) {
    std::string names;
    for (const auto& node : nodes) names += node->Host().Name();
    return names;
  }

  // P has Q and R, and S lies below Q.
  const Ref<Transform> p_ = Add("P"), q_ = Add("Q", p_), r_ = Add("R", p_), s_ = Add("S", q_);
};

TEST_F(HierarchyTest, FindsNodes) {
  const auto second = Add("S", r_);
  EXPECT_TRUE(FindNode(p_, "S", true) == s_);
  EXPECT_TRUE(FindNode(p_, "P", false) == p_);
  EXPECT_FALSE(FindNode(p_, "Q", false));
  EXPECT_FALSE(FindNode(p_, "s", true));
  EXPECT_TRUE(GetRoot(s_) == p_);
  EXPECT_EQ(GetPath(s_), "P\n\tQ\n\t\tS\n");
  EXPECT_EQ(PrintSkeleton(p_), " P\n\t Q\n\t\t S\n\t R\n\t\t S\n");
  EXPECT_EQ(Names(SelectSubtree(p_)), "PRSQS") << "the last child first";
}

TEST_F(HierarchyTest, ChangesSubtrees) {
  MoveToLayer(p_->Host(), 5);
  EXPECT_EQ(s_->Host().Layer(), 5);
  const auto added = AddMissingComponent<DestroySelf>(s_->Host());
  EXPECT_TRUE(AddMissingComponent<DestroySelf>(s_->Host()) == added);
  EXPECT_TRUE(GetComponentInImmediateChildren<DestroySelf>(q_->Host()) == added);
  EXPECT_EQ(GetComponentnsInSubtree<DestroySelf>(p_).size(), 1u);
  s_->Host().Call("KillPopup");
  Frames(1);
  EXPECT_FALSE(s_);
  RemoveAllChildren(p_);
  Frames(1);
  EXPECT_EQ(p_->Host().ChildCount(), 0);
}

TEST_F(HierarchyTest, AlignsAsFarAsTreesAreAlike) {
  const auto other = TreeOperations::Clone(p_, true);
  EXPECT_EQ(other->Host().Name(), "P");
  for (const auto& node : {other, GetChildren(other)[0], GetChildren(GetChildren(other)[0])[0]})
    node->SetLocalPosition({1, 2, 3});
  Add("T", GetChildren(other)[0]);
  AlignLocalTo(p_, other);
  EXPECT_EQ(p_->LocalPosition(), Vector3(1, 2, 3));
  EXPECT_EQ(q_->LocalPosition(), Vector3(1, 2, 3));
  EXPECT_EQ(s_->LocalPosition(), Vector3(0)) << "Q has one child, the other two";
}

TEST_F(HierarchyTest, FindsCommonAncestors) {
  const auto outside = Add("X");
  const LCAFinder finder(p_);
  EXPECT_EQ(Names(finder.EulerianPath()), "PQSQPRP");
  EXPECT_TRUE(finder.FindLCA(s_, r_) == p_);
  EXPECT_TRUE(finder.FindLCA(q_, s_) == q_);
  EXPECT_TRUE(finder.FindLCA(s_, s_) == s_);
  EXPECT_TRUE(finder.FindLCA({s_, q_, r_}) == p_);
  EXPECT_FALSE(finder.FindLCA({s_, outside, r_}));
}

TEST_F(HierarchyTest, KeepsTheLastOfEqualNames) {
  const auto second = Add("Q", p_);
  const TreeSnapshot snapshot(p_);
  EXPECT_EQ(snapshot.ToString(), " P\n\t Q\n\t R\n");
  EXPECT_FALSE(snapshot.Contains(q_));
  EXPECT_FALSE(snapshot.Contains("S"));
  EXPECT_TRUE(snapshot["Q"]->Root() == second);
}

// ---- Rectangles

class RectTest : public GameTest {};

TEST_F(RectTest, ResizesAndPlacesByThePivot) {
  RegisterUiTypes();
  const auto parent = Instantiate(Template::FromJson(
      R"({"name": "parent", "rect": {}, "children": [{"name": "rect", "rect": {}}]})", ""));
  const auto rect = parent->Child(0)->Get<UiRect>();
  SetSize(parent->Get<UiRect>(), {400, 200});
  for (const Vector2& pivot : {Vector2(0, 0), Vector2(0.5f, 0.5f), Vector2(1, 0.25f)}) {
    rect->SetPivot(pivot);
    rect->SetAnchorLow({0, 0});
    rect->SetAnchorHigh({1, 1});
    const Vector3 before = rect->LocalPosition();
    SetSize(rect, {60, 40});
    SetHeight(rect, 20);
    EXPECT_EQ(GetSize(rect), Vector2(60, 20));
    EXPECT_EQ(rect->LocalPosition(), before) << "the pivot stays";

    const auto corner = [&](Vector2 at) {
      return Vector2(rect->LocalPosition()) + (at - pivot) * GetSize(rect);
    };
    SetLeftBottomPosition(rect, {7, 9});
    EXPECT_EQ(corner({0, 0}), Vector2(7, 9));
    SetLeftTopPosition(rect, {7, 9});
    EXPECT_EQ(corner({0, 1}), Vector2(7, 9));
    SetRightBottomPosition(rect, {7, 9});
    EXPECT_EQ(corner({1, 0}), Vector2(7, 9));
    SetRightTopPosition(rect, {7, 9});
    EXPECT_EQ(corner({1, 1}), Vector2(7, 9));
  }
}

// ---- Touches

TEST_F(RectTest, TellsTouchesOfTheInterface) {
  RegisterUiTypes();
  Screen::Simulate(1024, 768);
  LoadScene(R"({"objects": [{"name": "Canvas", "rect": {}, "components": [{"Canvas": {}}], "children": [
    {"name": "Square", "rect": {"extraSize": [100, 100]}, "components": [{"Image": {}}, {"PointerHooks": {}}]}]}]})");
  int clicks = 0;
  AddTriggertListener(Find("Canvas/Square")->Get<PointerHooks>(), PointerKind::Click,
                      [&](const PointerEvent&) { ++clicks; });
  const auto touch = [&](Vector2 point, TouchPhase phase) {
    Input::Simulate({{0, point, phase}});
    Frames(1);
    return TouchUtils::IsTouchingUI();
  };
  EXPECT_TRUE(touch({512, 384}, TouchPhase::Began));
  touch({512, 384}, TouchPhase::Ended);
  EXPECT_EQ(clicks, 1);
  Frames(1);
  EXPECT_FALSE(touch({100, 100}, TouchPhase::Began));
  touch({100, 100}, TouchPhase::Ended);
  EXPECT_EQ(clicks, 1);
}

// ---- Colours, angles, values

TEST(ColorTest, ReadsAndWritesHexadecimalDigits) {
  EXPECT_EQ(ColorUtils::ColorToHex({255, 128, 0, 128}, false), "FF8000");
  EXPECT_EQ(ColorUtils::ColorToHex({255, 128, 0, 128}, true), "FF800080");
  EXPECT_EQ(ColorUtils::HexToColor("ff8000").Bytes(), (Colour32{255, 128, 0, 255}));
  EXPECT_EQ(ColorUtils::HexToColor("FF800080").Bytes(), (Colour32{255, 128, 0, 128}));
  EXPECT_THROW(ColorUtils::HexToColor("#FF8000"), std::invalid_argument);
}

TEST(ColorTest, KnowsHues) {
  const std::pair<Colour, float> hues[] = {
      {{1, 0, 0}, 360}, {{0, 1, 0}, 120}, {{0, 0, 1}, 240}, {{1, 1, 0}, 60}, {{0.5f, 0.5f, 0.5f}, 0}};
  for (const auto& [colour, hue] : hues) {
    EXPECT_EQ(ColorUtils::GetHue(colour), hue);
    const Hsv hsv = ColorUtils::ColorToHSV(colour);
    const Colour back = ColorUtils::ColorFromHSV(hsv.hue, hsv.saturation, hsv.value);
    EXPECT_NEAR(back.r, colour.r, 0.003f);
    EXPECT_NEAR(back.g, colour.g, 0.003f);
    EXPECT_NEAR(back.b, colour.b, 0.003f);
  }
  EXPECT_EQ(ColorUtils::ColorFromHSV(-30, 1, 1).Bytes(), (Colour32{255, 0, 128, 255}));
  EXPECT_EQ(ColorUtils::RGB2GRAY({1, 1, 1, 1}).Bytes(), (Colour32{183, 183, 183, 255}));
  EXPECT_EQ(ColorUtils::RGB2GRAYBlack({0, 0, 0, 1}).Bytes(), (Colour32{44, 44, 44, 255}));
  EXPECT_EQ(ColorUtils::Opposite({1, 1, 1, 1}), Colour(0, 0, 0, 1));
}

TEST(GeomTest, FoldsAngles) {
  const float endless = std::numeric_limits<float>::infinity();
  const std::pair<float, float> angles[] = {{725, 5},     {720, 360}, {-720, -360},      {360, 360},
                                            {-360, -360}, {-365, -5}, {endless, endless}};
  for (const auto& [angle, folded] : angles) EXPECT_EQ(GeomUtils::ClampDegrees(angle), folded);
  EXPECT_LE(std::abs(GeomUtils::ClampDegrees(1e30f)), 360);
}

TEST(ObjectTest, TellsNumbers) {
  EXPECT_TRUE(IsNumber(5));
  EXPECT_TRUE(IsNumber(Decimal()));
  EXPECT_FALSE(IsNumber(true));
  EXPECT_FALSE(IsNumber('5'));
  EXPECT_FALSE(IsNumber(std::any()));
}

TEST(ObjectTest, ListsReplacedClips) {
  struct Clip {
    std::string name;
    const std::string& Name() const { return name; }
  };
  const auto walk = std::make_shared<Clip>(Clip{"walk"}), dance = std::make_shared<Clip>(Clip{"dance"});
  const std::vector<std::pair<std::shared_ptr<Clip>, std::shared_ptr<Clip>>> pairs{
      {walk, dance}, {dance, nullptr}, {walk, walk}};
  EXPECT_EQ(GetDump(pairs), "walk => dance\ndance => null\nwalk => walk\n");
  EXPECT_THAT(GetActivePairs(pairs), ElementsAre(pairs[0]));
}

// ---- Cameras

class CameraTest : public GameTest {
 protected:
  CameraTest() {
    Screen::Simulate(200, 100);
    camera_ = SceneObject::Create("camera")->Add<Camera>();
    camera_->SetOrthographic(true);
    camera_->SetSize(5);  // it sees 20 x 10 units
    camera_->Host().Transform().SetPosition({0, 0, -10});
  }
  static Colour Middle(const std::shared_ptr<RenderTarget>& picture) {
    Texture pixels(picture->Width(), picture->Height());
    RenderTarget::SetActive(picture);
    pixels.ReadActive({0, 0, static_cast<float>(picture->Width()), static_cast<float>(picture->Height())});
    RenderTarget::SetActive(nullptr);
    return pixels.Pixel(picture->Width() / 2, picture->Height() / 2);
  }

  Ref<Camera> camera_;
};

TEST_F(CameraTest, StaysInsideTheBounds) {
  const Edges wide{{-15, 0, 0}, {15, 0, 0}, {0, 8, 0}, {0, -8, 0}};
  const Edges narrow{{-5, 0, 0}, {5, 0, 0}, {0, 2, 0}, {0, -2, 0}};
  const auto adjust = [&](const Edges& edges, float x, float y) {
    return CameraUtils::GetAdjustedWorldCenterPoint(camera_, edges, x, y);
  };
  EXPECT_EQ(adjust(wide, 1, -1), Vector2(1, -1));
  EXPECT_EQ(adjust(wide, 9, -9), Vector2(5, -3));
  EXPECT_EQ(adjust(narrow, 0, 0), Vector2(5, 3)) << "the left and the bottom edge count";
  EXPECT_EQ(adjust(narrow, 5, 3), Vector2(5, 3)) << "and the camera stays there";

  const Ref<Transform> transform = camera_->Host().Transform();
  transform->SetPosition({9, 9, -10});
  CameraUtils::FixCameraToBoundries(camera_, transform, wide, false, false);
  EXPECT_EQ(transform->Position(), Vector3(9, 9, -10));
  CameraUtils::FixCameraToBoundries(camera_, transform, wide, true, false);
  EXPECT_EQ(transform->Position(), Vector3(5, 9, -10));
}

TEST_F(CameraTest, Copies) {
  camera_->SetMain(true);
  camera_->Host().Add<SoundListener>();
  const Ref<Camera> clone = CameraUtils::CloneMainCamera();
  EXPECT_EQ(clone->Host().Name(), "camera_clone");
  EXPECT_FALSE(clone->Host().Get<SoundListener>()->Enabled());
  EXPECT_EQ(clone->Size(), 5);
}

TEST_F(CameraTest, Captures) {
  camera_->SetMain(true);
  camera_->SetClearColour({1, 0, 0, 1});
  std::shared_ptr<RenderTarget> picture;
  {
    CaptureCamera capture;
    capture.Capture();
    picture = capture.Texture();
  }
  EXPECT_EQ(picture->Width(), 200);
  EXPECT_EQ(Middle(picture), Colour(1, 0, 0, 1));
  EXPECT_FALSE(camera_->Target()) << "it goes on drawing where it did";
}

TEST_F(CameraTest, PassesThePictureThroughAMaterial) {
  camera_->SetClearColour({1, 0, 0, 1});
  const auto processor = camera_->Host().Add<ShaderProcessor>();
  const auto picture = std::make_shared<RenderTarget>(200, 100);
  camera_->SetTarget(picture);
  camera_->Render();
  EXPECT_EQ(Middle(picture), Colour(1, 0, 0, 1)) << "unchanged without one";

  // At its start, the cross-fade shows the old scene's picture only.
  processor->material = std::make_shared<Material>("CrossFade");
  processor->material->SetTexture("_tex1", Texture::White());
  processor->material->SetNumber("_startTime", 1);
  processor->material->SetNumber("_endTime", 2);
  processor->material->SetNumber("_now", 1);
  camera_->Render();
  EXPECT_EQ(Middle(picture), Colour(1, 1, 1, 1));
}

// ---- Templates

class FoundationTypesTest : public GameTest {};

TEST_F(FoundationTypesTest, AreFilledByTemplates) {
  RegisterFoundationTypes();
  const auto object = Instantiate(Template::FromJson(
      R"({"name": "application", "components": [
        {"TaskQueue": {"actionsPerIteration": 2, "exceptionHandling": "Raise", "autoStart": false}},
        {"ServerLoggerProvider": {"defaultServer": {"ip": "10.0.0.1", "port": 5}, "passthrough": false}}]})",
      "application"));
  EXPECT_EQ(Count(LogKind::Error), 0);
  const auto queue = object->Get<ITaskQueue>().As<TaskQueue>();
  EXPECT_EQ(queue->actionsPerIteration, 2);
  EXPECT_EQ(queue->exceptionHandling, ExceptionHandling::Raise);
  EXPECT_FALSE(queue->autoStart);
  EXPECT_EQ(object->Get<ServerLoggerProvider>()->GetServerAddress().ToString(), "10.0.0.1:5");
}

}  // namespace
}  // namespace Orvane

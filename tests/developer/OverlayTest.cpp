// The log for scenes that load, and the frame rate.
#include "developer/DebugLoadingView.h"
#include "engine/core/Text.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Label.h"
#include "studio/screens/MivoMainController.h"
#include "tests/support/ProgramTest.h"

namespace Orvane {
namespace {

class OverlayTest : public ProgramTest {
 protected:
  // On a scene without the game: it has to help when the game does not start.
  void Show() {
    Scenes::Load("Empty");
    Frames(2);
    Instantiate(Resources::Load<Template>("Debug/DebugLoadingView"));
    Frames(1);
    view = DebugLoadingView::Instance();
  }
  void Tap(const std::string& name) { Play::Tap(view->Host().FindNamed(name)); }
  std::string Text(const std::string& name) {
    return view->Host().FindNamed(name)->Find<Label>(Scope::All)->Text();
  }
  bool IsShown(const std::string& name) { return view->Host().FindNamed(name)->ActiveInHierarchy(); }
  static void Write(int lines) {
    for (int i = 0; i < lines; ++i) DebugLoadingView::SetText("line");
  }

  Ref<DebugLoadingView> view;
};

TEST_F(OverlayTest, WithoutOneNothingHappens) {
  DebugLoadingView::SetText("nobody reads it");
  DebugLoadingView::SetExtraLoadingInfo("nor this");
}

TEST_F(OverlayTest, FaultsOfTheProgramAreShownInColour) {
  Show();
  Log::Info("Quiet");
  Log::Warning("Slow");
  Log::Error("Scene:Error: no file");
  RunFor(1);
  Picture("overlay");
  const auto lines = Split(Text("Text"), "\n");
  ASSERT_GE(lines.size(), 2u);
  EXPECT_EQ(lines[0], "0.03:<color=#FFEB04>Slow</color>");
  EXPECT_TRUE(lines[1].starts_with("0.03:<color=#FF0000>:Error: no file: ")) << lines[1];
}

TEST_F(OverlayTest, OldPagesStayWithinReach) {
  Show();
  Write(101);
  EXPECT_FALSE(IsShown("Page"));
  Write(1);
  EXPECT_EQ(Text("Page"), "2/2");
  Write(101);
  EXPECT_EQ(Text("Page"), "3/3");
  Tap("Left");
  EXPECT_EQ(Text("Page"), "2/3");
  EXPECT_EQ(Split(view->CurrentDebugData(), "\n").size(), 102u);
  Tap("Right");
  EXPECT_EQ(Text("Page"), "3/3");
  Write(101 * 6);
  EXPECT_EQ(Text("Page"), "8/8") << "the oldest is gone";

  DebugLoadingView::SetText("What is being read");
  Write(101);
  Tap("Left");
  Write(101);
  EXPECT_TRUE(view->CurrentDebugData().find("What is being read") != std::string::npos);
  EXPECT_EQ(Text("Page"), "6/8");
}

TEST_F(OverlayTest, AFilterFindsLinesWhateverTheirCase) {
  Show();
  for (const char* line : {"an error", "fine", "Error two"}) DebugLoadingView::SetText(line);
  view->UpdateFilter("ERR");
  for (int i = 0; i < 2; ++i) view->ToggleLogPanel();
  EXPECT_EQ(Text("Text"), "0.02:an error\n0.02:Error two\n");
  view->SetColorFilter(true);
  view->UpdateFilter("ERR");
  EXPECT_EQ(Text("Text").substr(0, 44), "<color=#FFEB04>0.02:an error</color>\n0.02:fi");
  view->UpdateFilter("");
  EXPECT_EQ(Text("Text"), "0.02:an error\n0.02:fine\n0.02:Error two\n");
}

TEST_F(OverlayTest, ItStaysAndLeadsToEveryScene) {
  Open("CoverPage");
  Instantiate(Resources::Load<Template>("Debug/DebugLoadingView"));
  view = DebugLoadingView::Instance();
  Frames(1);
  Tap("Init");
  Frames(3);
  ASSERT_TRUE(view);
  ASSERT_EQ(Scenes::Name(), "Init");
  view->ToggleLogPanel();
  Play::Tap(Scenes::FindComponent<DropDown>()->Host());
  Frames(1);
  Picture("scene-list");
  Scenes::FindComponent<DropDown>()->SetChosen(1);
  WaitForScene("CoverPage");
}

TEST_F(OverlayTest, TheFrameRateIsShownUnlessTheGameIsHalted) {
  Scenes::Load("Empty");
  Frames(2);
  const Ref<SceneObject> text = SceneObject::Create("Rate");
  text->Add<Label>();
  text->Add(*Types::Find("FpsCounterTxt"));
  Time::SetScale(0);
  Frames(40);
  EXPECT_EQ(text->Get<Label>()->Text(), "");
  Time::SetScale(1);
  Frames(31);
  EXPECT_EQ(text->Get<Label>()->Text(), "60.00 FPS");
}

}  // namespace
}  // namespace Orvane

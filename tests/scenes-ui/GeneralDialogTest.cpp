#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "kernel/IGeneralDialogService.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/GeneralDialogData.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

struct ScoreSignal : Signal<int> {};

class GeneralDialogTest : public ScenesUiTest {
 protected:
  GeneralDialogTest() {
    WriteResource("GamePopups/GenericDialog.template.json", R"({
      "name": "Dialog",
      "components": [ { "AppModalView": {} }, { "UGuiGeneralDialog": {
        "closeBtn": "Close", "titleContainer": "Title", "messageContainer": "Message",
        "imageContainer": "Picture", "buttonsContainer": "Buttons", "buttonsLayeout": "Buttons/Row",
        "buttonTemplate": "DialogButton" } } ],
      "children": [
        { "name": "Close", "components": [
          { "Button": { "clicked": [ { "target": ".", "call": "OnCloseClick" } ] } } ] },
        { "name": "Title", "children": [ { "name": "Text", "components": [ { "Label": {} } ] } ] },
        { "name": "Message", "components": [ { "Label": {} } ] },
        { "name": "Picture", "children": [ { "name": "Old" } ] },
        { "name": "Buttons", "children": [ { "name": "Row" } ] } ] })");
    WriteResource("DialogButton.template.json",
                  R"({ "name": "Button", "components": [ { "Button": {} }, { "Label": {} } ] })");
    WriteResource("star.template.json", R"({ "name": "Star" })");
    Start();
  }

  Ref<SceneObject> Show(const GeneralDialogData& data, bool isCloseOnOutSideTap = false) {
    application->GeneralDialog()->Show(std::make_shared<GeneralDialogData>(data), true, isCloseOnOutSideTap,
                                       false);
    return PopupCanvas()->Child(PopupCanvas()->ChildCount() - 1);
  }
  static std::vector<std::string> Areas(const Ref<SceneObject>& dialog) {
    std::vector<std::string> names;
    for (const auto& area : dialog->Children()) {
      if (area->Active()) names.push_back(area->Name());
    }
    return names;
  }
  static void Click(const Ref<SceneObject>& button) { button->Get<Button>()->Clicked().Raise(); }
};

TEST_F(GeneralDialogTest, ShowsWhatItIsGiven) {
  const auto dialog = Show({});
  EXPECT_THAT(Areas(dialog), ElementsAre("Close", "Title", "Message"));
  EXPECT_EQ(dialog->Child("Title")->Find<Label>()->Text(), "Title");
  Click(dialog->Child("Close"));
  Frames(1);
  EXPECT_FALSE(Popups()->IsModalPresent());
  Show({});
  Play::PressKey(Key::Escape);
  EXPECT_FALSE(Popups()->IsModalPresent());

  GeneralDialogData data;
  data.title = "";
  data.message = "You won!";
  data.hasCloseButton = false;
  data.imageTemplatePath = "star";
  data.buttons = {std::make_shared<DialogButtonData>("Again", [] { trace.push_back("again"); }),
                  std::make_shared<BasicDialogButtonData>("Home")};
  const auto second = Show(data, true);
  Play::PressKey(Key::Escape);
  EXPECT_TRUE(second->Active()) << "it wants an answer";
  EXPECT_THAT(Areas(second), ElementsAre("Message", "Picture", "Buttons"));
  EXPECT_EQ(second->Child("Message")->Get<Label>()->Text(), "You won!");
  EXPECT_EQ(second->Child("Picture")->ChildCount(), 1);
  EXPECT_TRUE(second->Child("Picture")->Child("Star(Clone)"));
  const auto row = second->Child("Buttons")->Child("Row");
  EXPECT_EQ(row->Child(0)->Get<Label>()->Text(), "Again");
  EXPECT_EQ(row->Child(1)->Get<Label>()->Text(), "Home");
  Click(row->Child(0));
  EXPECT_THAT(trace, ElementsAre("again"));
  EXPECT_FALSE(Popups()->IsModalPresent());
}

TEST_F(GeneralDialogTest, BuildsItselfAnewFromOtherData) {
  GeneralDialogData data;
  data.title = "";
  data.imageTemplatePath = "star";
  data.buttons = {std::make_shared<BasicDialogButtonData>("One"),
                  std::make_shared<BasicDialogButtonData>("Two")};
  const auto dialog = Show(data);
  data = {};
  data.imageTemplatePath = "no such picture";
  data.buttons = {std::make_shared<BasicDialogButtonData>("Three")};
  dialog->Get<IModalDataReceiver<std::shared_ptr<GeneralDialogData>>>()->SetData(
      std::make_shared<GeneralDialogData>(data));
  Frames(1);
  EXPECT_THAT(Areas(dialog), ElementsAre("Close", "Title", "Message", "Buttons"));
  EXPECT_EQ(dialog->Child("Buttons")->Child("Row")->ChildCount(), 1);
  EXPECT_EQ(Logged("no such picture"), 2) << "by the asset manager too";
}

TEST_F(GeneralDialogTest, ClosesWhateverItsButtonDoes) {
  ScoreSignal signal;
  signal.AddListener([](int score) { trace.push_back(std::to_string(score)); });
  const std::shared_ptr<BasicDialogButtonData> kButtons[] = {
      std::make_shared<SignalDialogButtonData>("Score", Ref<SignalBase>(signal), std::vector<std::any>{7}),
      std::make_shared<SignalDialogButtonData>(), std::make_shared<DialogButtonData>(),
      std::make_shared<DialogButtonData>("Broken", [] { throw std::runtime_error("no network"); }),
      std::make_shared<DialogButtonData>("Next", [this] { Show({}); })};
  ExpectExceptions();
  for (const auto& button : kButtons) {
    GeneralDialogData data;
    data.buttons = {button};
    const auto dialog = Show(data);
    Click(dialog->Child("Buttons")->Child("Row")->Child(0));
    Frames(1);
    EXPECT_FALSE(dialog) << button->caption;
  }
  EXPECT_THAT(trace, ElementsAre("7"));
  EXPECT_TRUE(Popups()->IsModalPresent()) << "the dialog of the last button";
}

}  // namespace
}  // namespace Orvane

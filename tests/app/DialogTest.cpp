#include "engine/ui/Label.h"
#include "kernel/GameApplication.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/IModalityManager.h"
#include "scenes-ui/GeneralDialogData.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/support/ProgramTest.h"

namespace Orvane {
namespace {

using DialogTest = ProgramTest;

TEST_F(DialogTest, AsksThePlayer) {
  Open("CoverPage");
  std::string answer;
  const auto button = [&](const std::string& caption) {
    return std::make_shared<DialogButtonData>(caption, [&answer, caption] { answer = caption; });
  };
  const auto data = std::make_shared<GeneralDialogData>();
  data->buttons = {button("Try again"), button("Play on")};
  // The second time by the corner, the third by an answer again.
  for (const std::string expected : {"Play on", "", "Try again"}) {
    answer = "";
    GameApplication::Instance()->GeneralDialog()->Show(data, true, false, false);
    RunFor(0.6);
    const auto dialog = Find("GenericDialog(Clone)");
    const auto buttons = dialog->FindNamed("Buttons");
    Play::Tap(expected.empty() ? dialog->FindNamed("Close") : buttons->Child(expected == "Play on" ? 1 : 0));
    EXPECT_EQ(answer, expected);
    Frames(1);
    EXPECT_FALSE(dialog);
    EXPECT_FALSE(GameApplication::Instance()->ModalityManager()->IsModalPresent());
    EXPECT_FALSE(Scenes::Find("Popups/Mask")) << "found only while it is shown";
  }
}

// The framework that shows it knows keys only.
TEST_F(DialogTest, SpeaksThePlayersLanguage) {
  Open("CoverPage");
  Tamsel::MivoLocalization::SetLanguage("language_de");
  const auto data = std::make_shared<GeneralDialogData>();
  data->title = "txt_prompt_title_oh_no";
  data->message = "txt_prompt_info_not_saved";
  data->buttons.push_back(std::make_shared<BasicDialogButtonData>("txt_prompt_button_cancel"));
  GameApplication::Instance()->GeneralDialog()->Show(data, true, false, false);
  RunFor(0.6);
  std::vector<std::string> texts;
  for (const Ref<Label>& label : Find("GenericDialog(Clone)")->FindAll<Label>())
    texts.push_back(label->Text());
  Tamsel::MivoLocalization::Reset();
  EXPECT_THAT(texts, testing::ElementsAre("Oje!", testing::HasSubstr("nicht speichern"), "Nicht jetzt"));
}

}  // namespace
}  // namespace Orvane

#include "engine/core/Random.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

// Somebody very small has got hold of the phone, and taps wherever there is a button, at any moment. The game
// goes on, and takes touches once they leave it alone. New scenes are met as soon as the map leads there.
class ToddlerTest : public Both<ActivityTest> {
 protected:
  void TapAbout();

 private:
  static Rect Whole() {
    return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  }
  Vector2 AnyPoint() { return {random_.Int(0, Screen::Width()), random_.Int(0, Screen::Height())}; }

  Random::Generator random_{7};
};

void ToddlerTest::TapAbout() {
  auto buttons = Scenes::FindComponents<MivoUINormalButton>();
  std::erase_if(buttons, [](const auto& button) { return !Whole().Contains(Play::PointOf(button->Host())); });
  const int what = random_.Int(0, 10);
  if (what == 0) {
    Play::PressKey(Key::Escape);
  } else if (what == 1 || buttons.empty()) {
    Play::Drag(AnyPoint(), AnyPoint(), 5);
  } else {
    Play::Tap(buttons[static_cast<std::size_t>(random_.Int(0, static_cast<int>(buttons.size())))]->Host());
  }
  RunFor(random_.Float(0, 2));
}

TEST_P(ToddlerTest, FindsNoDeadEnd) {
  Open("CoverPage");
  Record().SetData("IntroEnterKey", true);
  Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  for (int i = 0; i < 60 && MivoMainController::Instance(); ++i) TapAbout();
  if (!MivoMainController::Instance()) return;  // they have closed it
  RunFor(20);
  Picture("toddler-" + std::string(EnumName(GetParam())));
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable()) << Scenes::Name();
}

INSTANTIATE_TEST_SUITE_P(GirlAndBoy, ToddlerTest, kBoth);

}  // namespace
}  // namespace Game

// A child who taps, drags, pinches, goes back and goes away as it comes, in every scene. An exception fails
// the test, and a bad access ends it.
#include <random>

#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class WildHandsTest : public ActivityTest {
 protected:
  void DoAnything();

 private:
  // The same numbers on every machine.
  int Dice(int sides) { return static_cast<int>(dice_() % static_cast<unsigned>(sides)); }
  Vector2 AnyPoint() {
    // Half of the time a button, since most of the screen does nothing.
    const auto buttons = Scenes::FindComponents<MivoUINormalButton>();
    if (!buttons.empty() && Dice(2) == 0) {
      return Play::PointOf(buttons[static_cast<std::size_t>(Dice(static_cast<int>(buttons.size())))]->Host());
    }
    return {static_cast<float>(Dice(Screen::Width())), static_cast<float>(Dice(Screen::Height()))};
  }

  std::minstd_rand dice_;
};

void WildHandsTest::DoAnything() {
  const Vector2 point = AnyPoint();
  switch (Dice(8)) {
    case 0:
      Play::Drag(point, AnyPoint());
      break;
    case 1:
      Play::Pinch(point, static_cast<float>(Dice(400)), static_cast<float>(Dice(400)));
      break;
    case 2:
      Play::PressKey(Key::Escape);
      break;
    case 3:  // away with a finger on the screen
      Play::Press(point);
      FrameLoop::SetPaused(true);
      FrameLoop::SetPaused(false);
      Input::Forget();
      break;
    case 4:
      Screen::Resize(Dice(2) == 0 ? 1024 : 1706, 768);
      break;
    default:
      for (int taps = 1 + Dice(3); taps > 0; --taps) Play::Tap(point);
  }
  Frames(Dice(20));
}

TEST_F(WildHandsTest, BreakNothing) {
  Open("CoverPage");
  Record().SetShowCompleteTimes(3);  // all buttons serve
  for (const auto& [scene, name] :
       {std::pair(MivoSceneID::Map, "Map"), std::pair(MivoSceneID::DressUp, "Dressup"),
        std::pair(MivoSceneID::DanceStudio, "DanceStudio"), std::pair(MivoSceneID::Makeup, "Makeup"),
        std::pair(MivoSceneID::Photo, "Photo"), std::pair(MivoSceneID::Clinic, "Clinic"),
        std::pair(MivoSceneID::Spa, "Spa"), std::pair(MivoSceneID::TeamClub, "TeamClub"),
        std::pair(MivoSceneID::Contest, "Contest")}) {
    SCOPED_TRACE(name);
    Enter(scene, name, GameRoleID::Mivo, kAfterTutorial);
    for (int i = 0; i < 30; ++i) DoAnything();
    // The game still answers: what was on its way comes to an end, and the next scene opens.
    WaitFor([] {
      return MivoMainController::Instance()->TouchEnable() && !MivoMainController::SceneSwitchControl();
    });
  }
}

}  // namespace
}  // namespace Game

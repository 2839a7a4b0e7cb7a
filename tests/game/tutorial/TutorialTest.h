// The base of the tutorial's tests: the whole game in a scene that has nothing but an interface. The places
// that a story names are made as the test needs them.
#pragma once

#include <string>
#include <vector>

#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/ProgramTest.h"

namespace Game {

class TutorialTest : public engine::ProgramTest {
 protected:
  static constexpr char kScene[] = "Tutorial test";

  TutorialTest();
  ~TutorialTest() override;

  void OpenScene() { Open(kScene); }
  // Starts it on the scene's own object.
  bool Start(const std::shared_ptr<FTUEStory>& story);
  // The object at the path, with all that is missing on the way.
  static Ref<SceneObject> Place(const std::string& path);

  // ---- What is said

  // Empty when nobody speaks.
  static std::string Spoken();
  void WaitForText() {
    WaitFor([] { return !Spoken().empty(); });
    RunFor(0.4);
  }
  // Anywhere on the screen.
  static void TapMask() { engine::Play::Tap({30, 30}); }
};

}  // namespace Game

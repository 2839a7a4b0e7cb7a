#include "app/Visit.h"

#include "engine/assets/Resources.h"
#include "engine/core/JsonReader.h"
#include "engine/scene/FrameLoop.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

class VisitTest : public ProgramTest {};

// An exception on the way, or in the scene, fails this test.
TEST_F(VisitTest, GoesToEveryScene) {
  const std::string scenes = Files::ReadText("package/scenes/scenes.json").value();
  JsonReader list(scenes);
  list.Next();
  int count = 0;
  while (list.Next() != JsonToken::ArrayEnd) {
    const std::string scene(list.Text());
    // These two start the game.
    if (scene == "Boot" || scene == "Startup") continue;
    SCOPED_TRACE(scene);
    const auto player = Files::PersistentFolder();
    {
      Visit visit(scene);
      EXPECT_NE(Files::PersistentFolder(), player);
      Scenes::Load(0);
      WaitFor(
          [&] {
            visit.OnFrame();
            return Scenes::Name() == scene;
          },
          30);
      RunFor(3);
      Picture("visit-" + scene);
      FrameLoop::Shutdown();
      Resources::Reset();
    }
    Files::SetPersistentFolder(player);
    ++count;
  }
  EXPECT_GE(count, 6);
}

}  // namespace
}  // namespace engine

#include "app/Visit.h"

#include <algorithm>
#include <array>

#include "engine/assets/Resources.h"
#include "engine/core/JsonReader.h"
#include "engine/scene/FrameLoop.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

class VisitTest : public ProgramTest {
 protected:
  static constexpr int kColumns = 16, kRows = 9;

  // Of scenes that show nothing by themselves.
  static bool IsEmpty(const std::string& scene) {
    return scene == "Empty" || scene == "Init" || scene == "SplashScreen";
  }

  // How many of the screen's cells change visibly within two seconds in which nobody touches anything.
  int LivingCells() {
    std::array<bool, kColumns * kRows> isAlive{};
    const std::vector<Colour32> first = Play::Picture()->Pixels();
    for (int look = 0; look < 4; ++look) {
      RunFor(0.5);
      const std::vector<Colour32> next = Play::Picture()->Pixels();
      for (int cell = 0; cell < kColumns * kRows; ++cell) {
        if (!isAlive[cell]) isAlive[cell] = Differs(first, next, cell % kColumns, cell / kColumns);
      }
    }
    return static_cast<int>(std::ranges::count(isAlive, true));
  }

 private:
  // A hundredth of its pixels by a twentieth of their light.
  static bool Differs(const std::vector<Colour32>& one, const std::vector<Colour32>& other, int column,
                      int row) {
    const int width = Screen::Width() / kColumns, height = Screen::Height() / kRows;
    int changed = 0;
    for (int y = row * height; y < (row + 1) * height; ++y) {
      for (int x = column * width; x < (column + 1) * width; ++x) {
        const Colour32 &a = one[y * Screen::Width() + x], &b = other[y * Screen::Width() + x];
        changed += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 38;
      }
    }
    return changed * 100 > width * height;
  }
};

// An exception on the way, or in the scene, fails this test.
TEST_F(VisitTest, GoesToEveryScene) {
  const std::string scenes = Files::ReadText("package/scenes/scenes.json").value();
  JsonReader list(scenes);
  list.Next();
  int count = 0;
  while (list.Next() != JsonToken::ArrayEnd) {
    const std::string scene(list.Text());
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
      if (!IsEmpty(scene)) EXPECT_GE(LivingCells(), kColumns * kRows / 3);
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

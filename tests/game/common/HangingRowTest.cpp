#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "game/Game.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

using HangingRowTest = ProgramTest;

TEST_F(HangingRowTest, FollowsItsCurve) {
  Open("Empty");
  const struct {
    std::string curve;
    std::vector<Vector2> places;
  } cases[] = {{R"("Garland": { "from": [-100, 50, 0], "to": [100, 70, 0], "sag": 20,)",
                {{-100, 50}, {0, 40}, {100, 70}}},
               {R"("Wreath": { "radius": 100,)", {{87, 50}, {0, -100}, {-87, 50}}}};
  for (const auto& row : cases) {
    const auto made = Instantiate(Template::FromJson(
        R"({ "name": "row", "rect": {}, "components": [{ )" + row.curve +
            R"( "thing": "ui/ClubFlag", "count": 3, "colours": ["#FF0000", "#00FF00"] }}] })",
        "row.json"));
    ASSERT_EQ(made->ChildCount(), 3) << row.curve;
    for (int i = 0; i < 3; ++i) {
      const Vector2 place(made->Child(i)->Transform().LocalPosition());
      EXPECT_LT(glm::distance(place, row.places[static_cast<std::size_t>(i)]), 1) << row.curve << i;
      EXPECT_EQ(made->Child(i)->Get<Image>()->Colour(), i == 1 ? Colour(0, 1, 0) : Colour(1, 0, 0));
    }
  }
}

}  // namespace
}  // namespace Game

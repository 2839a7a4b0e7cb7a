#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/view/Sprite.h"
#include "game/progress/ContestCategory.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

using ContestCategoryTest = ProgramTest;

// The package may have more than what ships, but nothing that stands only by day or has no picture in its
// list.
TEST_F(ContestCategoryTest, OffersTheWholeStage) {
  using P = PartyCategoryExtensions;
  using enum ContestCategory;
  struct Row {
    ContestCategory category;
    int shipped;
  };
  for (const auto& [category, shipped] : {Row{Wall, 4},
                                          {Decorate, 4},
                                          {Floor, 4},
                                          {Music, 10},
                                          {BodyEffect, 3},
                                          {SceneEffect, 4},
                                          {SceneLight, 3},
                                          {Interactive, 2}}) {
    const int count = P::GetCount(category);
    EXPECT_GE(count, shipped) << EnumName(category);
    for (int i = 1; i <= count; ++i) {
      const std::string byNight = P::GetItemScenePrefabsName(category, i, EChallengeLocationType::Subway);
      EXPECT_TRUE(Resources::Load<Template>(byNight)) << byNight;
      const std::string picture = P::GetItemSpritePath(category, i);
      EXPECT_TRUE(category >= BodyEffect || Resources::Load<Sprite>(picture)) << picture;
    }
  }
}

}  // namespace
}  // namespace Game

#include "game/activities/makeup/GameMakeupSceneManage.h"

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameMakeupData.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

class MakeupSceneTest : public ActivityTest {
 protected:
  static const Ref<MivoRoleEntity>& Role() { return MivoRoot::GetInstance<MivoRoleControl>()->CurRole; }
  static GameMakeupUIControl& Lists() { return *Scenes::FindComponents<GameMakeupUIControl>().front(); }
  static Ref<MakeupCategoryButton> Button(C category) {
    for (const auto& button : Lists().CategoryButtonList()) {
      if (button->CategoryData()->Category == category) return button;
    }
    return nullptr;
  }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Makeup, "Makeup", role, kAfterTutorial);
    RunFor(1);
  }
  // As a tap does, or the video that some categories want.
  void OpenCategory(C category) {
    const auto button = Button(category);
    ASSERT_TRUE(button) << EnumName(category);
    const auto lock = button->Host().Find<GameButtonStateControl>();
    lock ? lock->OnRvReleased() : Play::Tap(button->Host());
    RunFor(1.5);
  }
  static void TapItem(C category, int index) {
    const auto button = Lists().GetItemButton(category, index);
    ASSERT_TRUE(button) << EnumName(category) << index;
    Play::Tap(button->Host());
  }
};

TEST_F(MakeupSceneTest, Looks) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    Enter(role);
    std::vector<C> categories;
    for (const auto& button : Lists().CategoryButtonList())
      categories.push_back(button->CategoryData()->Category);
    for (const C category : categories) {
      OpenCategory(category);
      TapItem(category, 2);
      RunFor(1.5);
      Picture(EnumName(role) + "-" + EnumName(category));
    }
  }
}

}  // namespace
}  // namespace Game

// The base of tests that play an activity: a player whose tutorial is where the test wants it.
#pragma once

#include <algorithm>
#include <functional>
#include <string>

#include "characters/MivoRoleControl.h"
#include "game/common/ChallengePanel.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "tests/support/ProgramTest.h"

namespace Game {

class ActivityTest : public ProgramTest {
 protected:
  static constexpr int kAfterTutorial = 12;

  void Enter(MivoSceneID scene, const std::string& name, GameRoleID role, int mission) {
    if (!MivoMainController::Instance()) Open("CoverPage");
    const auto roles = MivoRoot::GetInstance<MivoRoleControl>();
    for (const GameRoleID other : {GameRoleID::Mivo, GameRoleID::Vade}) {
      const std::string id = Global().GetRoleConfigID(other);
      if (other != role) roles->DestoryMainRole(id, id);
    }
    Global().SetCurGameRoleId(role);
    Record().SetMissionID(mission);
    MivoMainController::EnterScene(scene);
    WaitForScene(name);
  }
  static void AskFor(MivoSceneID scene) {
    const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
    challenge->m_taskDatas.front()->m_sceneID = scene;
    Record().SetChallengeDataList({challenge});
    Record().SetCurChallengeData(challenge);
  }
  // The game goes into the background while the last action is still shown. Who comes back sees its end; or
  // the phone ends the game there. Either way the task is done, and what the activity counts is one more.
  void ExpectKeptByPause(const std::function<int()>& count) {
    const MivoSceneID scene = Global().CurSceneID();
    const int before = count();
    const auto expectDone = [&](const char* who) {
      EXPECT_TRUE(GameChallengeControl::Instance()->CurrentChallengeData()->CheckTaskComplete(scene)) << who;
      EXPECT_EQ(count(), before + 1) << who;
    };
    Input::Forget();
    FrameLoop::SetPaused(true);
    Remember("pause");
    FrameLoop::SetPaused(false);
    const auto tasks = Scenes::FindComponent<ChallengePanel>();
    WaitFor([&] { return tasks->Show(); });
    WaitFor([&] { return !tasks->Show(); });
    expectDone("who comes back");
    StartFrom("pause");
    expectDone("whose game was ended");
  }
  // A hand points at what could be done next.
  static bool IsGuided() {
    const auto drag = Scenes::FindComponent<KvGuideDrag>();
    return (drag && drag->Host().Active()) ||
           std::ranges::any_of(Scenes::FindComponents<KvGuideManager>(),
                               [](const auto& guide) { return guide->HandClick()->Active(); });
  }
};

// For what girls and boys meet alike: derive from Both<YourTest>, and instantiate it with kBoth.
template <class Test>
class Both : public Test, public testing::WithParamInterface<GameRoleID> {};
inline const auto kBoth = testing::Values(GameRoleID::Mivo, GameRoleID::Vade);

}  // namespace Game

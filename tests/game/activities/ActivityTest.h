// The base of tests that play an activity: a player whose tutorial is where the test wants it.
#pragma once

#include <cstdlib>
#include <string>

#include "characters/MivoRoleControl.h"
#include "game/progress/GameGlobalData.h"
#include "studio/MivoMainController.h"
#include "studio/MivoRoot.h"
#include "studio/MivoSceneSwitchControl.h"
#include "tests/support/ProgramTest.h"

namespace Game {

class ActivityTest : public ProgramTest {
 protected:
  static constexpr int kAfterTutorial = 12;

  static GameRecordStateModel& Record() { return *MivoRoot::GetInstance<GameRecordStateModel>(); }
  static GameGlobalData& Global() { return *MivoRoot::GetInstance<GameGlobalData>(); }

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
  void WaitForScene(const std::string& name, std::source_location place = std::source_location::current()) {
    WaitFor([&] { return Scenes::Name() == name && !MivoMainController::SceneSwitchControl(); }, 20, place);
  }
  // What the screen shows now, for whoever names a folder for pictures.
  static void Picture(const std::string& name) {
    if (const char* folder = std::getenv("PICTURES")) {
      Play::SaveScreen(std::filesystem::path(folder) / (name + ".png"));
    }
  }
};

// For what girls and boys meet alike: derive from Both<YourTest>, and instantiate it with kBoth.
template <class Test>
class Both : public Test, public testing::WithParamInterface<GameRoleID> {};
inline const auto kBoth = testing::Values(GameRoleID::Mivo, GameRoleID::Vade);

}  // namespace Game

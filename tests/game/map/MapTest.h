// The base of tests on the map, as the player finds it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "characters/KvCharacterAnimation.h"
#include "game/map/GameMapSceneManager.h"
#include "game/map/GameMapUI.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/support/ProgramTest.h"

namespace Game {

class MapTest : public ProgramTest {
 protected:
  static inline const std::string kBase = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";

  MapTest() { MivoGlobalData::SetGamePlayIsStarted(false); }

  static Ref<GameMapSceneManager> Map() { return Scenes::FindComponent<GameMapSceneManager>(); }

  // With the tutorial at this mission.
  void OpenMap(int mission) {
    Open("CoverPage");
    Record().SetData(IntroSceneManager::IntroEnterKey, true);
    Record().SetMissionID(mission);
    MivoMainController::EnterScene(MivoSceneID::Map);
    WaitForScene("Map");
  }
  void TapButton(const std::string& key) {
    if (const auto button = FindByKey<MivoUINormalButton>(key)) Play::Tap(button->Host());
  }
  // Waits until somebody speaks, and closes the text.
  void CloseTexts(int count) {
    for (int i = 0; i < count; ++i) {
      WaitFor([] { return MivoMainController::Instance()->TouchEnable() && FTUEDoDialogEvent::m_isRunning; });
      RunFor(1.9);
      Play::Tap({30, 30});
    }
  }
  // Whoever stands there would soon have moved by itself when the player asks for a pose, and asks once more.
  void ExpectWholePose(const Ref<MivoRoleEntity>& role, const std::function<void()>& ask) {
    const auto& animation = role->Animation();
    const auto standing =
        std::dynamic_pointer_cast<GameMapAnimationData>(animation->SceneAnimData())->StandbyData();
    const auto stands = [&] { return animation->CurrAnimData() == standing; };
    WaitFor([&] { return !stands(); }, 12);
    WaitFor(stands, 12);
    RunFor(5);
    ask();
    WaitFor([&] { return !stands(); }, 1);
    const auto pose = animation->CurrAnimData();
    const double end = Time::Now() + animation->GetCurAnimationClipLength();
    ask();
    RunFor(end - Time::Now() - 0.2);
    EXPECT_EQ(animation->CurrAnimData(), pose) << "it is cut off";
    WaitFor(stands, 5);
  }
  // What the player uses stands on the player's side.
  void ExpectButtonsBesideTheBorder() {
    const float border = Play::PointOf(*Find("Border/Post")).x, side = Global().CurRoleIsGirl() ? 1 : -1;
    for (const auto& button : Scenes::FindComponents<GameMapButton>()) {
      const float away = side * (Play::PointOf(button->Host()).x - border);
      EXPECT_GT(away * 768 / static_cast<float>(Screen::Height()), 60) << button->ButtonKey();
    }
  }
};

}  // namespace Game

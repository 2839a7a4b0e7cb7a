// Taps what the teacher in the dance studio shows.
#pragma once

#include <algorithm>

#include "engine/scene/Scenes.h"
#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "game/activities/dance-studio/GameDanceStudioUIControl.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/Play.h"

namespace Game {

struct DanceMoves {
  static GameDanceStudioData& Data() { return *MivoRoot::GetInstance<GameDanceStudioData>(); }

  static SceneObject& ButtonOf(SkillIcon icon) {
    const auto buttons = Scenes::FindComponents<GameDanceStudioSkillIconButton>();
    return (*std::ranges::find(buttons, icon, [](const auto& button) { return button->Icon(); }))->Host();
  }
  static void TapMove(SkillIcon icon) { Play::Tap(ButtonOf(icon)); }
  // The whole sequence. It has to be the player's turn.
  static void TapShownMoves() {
    const auto moves = Data().m_CurStudioAnimationDatas;
    for (const auto& move : moves) TapMove(move.m_Skill);
  }
};

}  // namespace Game

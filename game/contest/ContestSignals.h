// How the battle scene and its views talk: one signal leads through the steps of a battle, a few others tell
// what happens within one. They live as long as the scene.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/core/Object.h"
#include "engine/injection/Signal.h"
#include "game/Game.h"

namespace Game {

class GameDanceSelectSkillItemButton;
class GameDanceSkillListItemButton;

// The numbers are set in scenes.
enum class ContestStep {
  None,
  Start,
  SelectTournament,
  DesignStage,
  DesignDance,
  PlayDance,
  SaveVideo,
  ViewVideo,
  ShowFinalScore,
  GetPride,
  ShowStore
};
BOOST_DESCRIBE_ENUM(ContestStep, None, Start, SelectTournament, DesignStage, DesignDance, PlayDance,
                    SaveVideo, ViewVideo, ShowFinalScore, GetPride, ShowStore)

// What the referee says: something that waits for the player, or the result, after a countdown.
enum class DanceDialogType { DanceDialog_DanceVideo, DanceDialog_DanceResult };
BOOST_DESCRIBE_ENUM(DanceDialogType, DanceDialog_DanceVideo, DanceDialog_DanceResult)

// Only the scene's manager sends it. One step twice is one step.
struct ContestStepControlSignal : Signal<ContestStep> {};
// A move was used, for that place in the routine; none when all are full.
struct GameDanceSkillItemBtnClickSignal
    : Signal<Ref<GameDanceSkillListItemButton>, Ref<GameDanceSelectSkillItemButton>> {};
// The referee has finished.
struct GameTalkDialogCloseSignal : Signal<DanceDialogType> {};
struct GameSelectTournamentSignal : Signal<> {};
// True pauses the battle's music, false goes on with it.
struct AppleMusicSoundSignal : Signal<bool> {};

}  // namespace Game

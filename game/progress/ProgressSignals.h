// The signals between an activity and its reward: points fly into the gold bar, and a full bar ends the
// activity. Items with a bonus badge send it to the bonus counter.
#pragma once

#include "engine/core/Math.h"
#include "engine/injection/Signal.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

// So many coins, worth so many points.
struct GenerateStarSingal : Signal<int, int> {};
// Points that have arrived.
struct GoldFlyToScoreBarFinishSignal : Signal<int> {};
struct GoldScoreBarResetSignal : Signal<> {};
// The bar is full. These three come in this order; the second marks the scene's task as done.
struct GoldSocreBarCompleteSignal : Signal<> {};
struct MivoSceneCompleteSignal : Signal<MivoSceneID> {};
struct FinishedStarCompleteSignal : Signal<> {};

struct EndSceneSignal : Signal<MivoSceneID> {};
// Percent.
struct ProgressBarSignal : Signal<int> {};

// Where in the world a bonus begins its flight.
struct GenerateBounsSingal : Signal<Vector3> {};
// The tutorial points out items with a bonus.
struct FTUEShowEffectSignal : Signal<> {};

}  // namespace Game

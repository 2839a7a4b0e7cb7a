// The dance studio: its mirrors show both dancers once more.
#include "bench/Figure.h"
#include "bench/Game.h"

namespace {

const FrameFigure studio("studio", Milliseconds(9), [](benchmark::State& state) {
  if (!StartGame() || !EnterScene(MivoSceneID::DanceStudio, "DanceStudio"))
    return state.SkipWithError("the studio does not open");
  MeasureFrames(state);
  EndGame();
});

}  // namespace

// What a frame takes in rooms where nothing but the room itself moves. The studio's mirrors show both dancers
// once more.
#include "bench/Figure.h"
#include "bench/Game.h"

namespace {

FrameFigure Room(const char* name, double milliseconds, MivoSceneID id, const char* scene) {
  return {name, Milliseconds(milliseconds), [=](benchmark::State& state) {
            if (!StartGame() || !EnterScene(id, scene)) return state.SkipWithError("the room does not open");
            MeasureFrames(state);
            EndGame();
          }};
}

const FrameFigure rooms[] = {
    Room("studio", 9, MivoSceneID::DanceStudio, "DanceStudio"),
    Room("makeup-room", 9.6, MivoSceneID::Makeup, "Makeup"),
    Room("clinic-room", 9.4, MivoSceneID::Clinic, "Clinic"),
    Room("photo-room", 5.5, MivoSceneID::Photo, "Photo"),
    Room("dress-up", 7.1, MivoSceneID::DressUp, "Dressup"),
};

}  // namespace

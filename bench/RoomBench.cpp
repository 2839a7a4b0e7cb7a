// What a frame takes in rooms where nothing but the room itself moves. The studio's mirrors show both dancers
// once more.
#include "bench/FrameFigure.h"
#include "bench/Game.h"
#include "studio/screens/MivoMainController.h"

namespace {

FrameFigure Room(const char* name, const PlainFrame::Load& plain, MivoSceneID id, const char* scene) {
  return {name, {plain, [=] { return EnterScene(id, scene); }}};
}

const FrameFigure rooms[] = {
    Room("studio", {24300, 3.3}, MivoSceneID::DanceStudio, "DanceStudio"),
    Room("makeup-room", {24400, 5.1}, MivoSceneID::Makeup, "Makeup"),
    Room("clinic-room", {44100, 3.7}, MivoSceneID::Clinic, "Clinic"),
    Room("photo-room", {12900, 2}, MivoSceneID::Photo, "Photo"),
    Room("dress-up", {13400, 2.6}, MivoSceneID::DressUp, "Dressup"),
};

// The studio again, behind a popup.
const FrameFigure popup("popup", {{3000, 2.5}, [] {
                                    if (!EnterScene(MivoSceneID::DanceStudio, "DanceStudio")) return false;
                                    Tamsel::MivoMainController::ShowPopup("Panel_RateUSPop");
                                    return true;
                                  }});

}  // namespace

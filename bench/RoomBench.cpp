// What a frame takes in rooms where nothing but the room itself moves. The studio's mirrors show both dancers
// once more.
#include "bench/Game.h"
#include "studio/screens/MivoMainController.h"

namespace {

Figure Room(const char* name, MivoSceneID id, const char* scene) {
  return Frames(name, [=] { return EnterScene(id, scene); });
}

const Figure rooms[] = {
    Room("studio", MivoSceneID::DanceStudio, "DanceStudio"),
    Room("makeup-room", MivoSceneID::Makeup, "Makeup"),
    Room("clinic-room", MivoSceneID::Clinic, "Clinic"),
    Room("photo-room", MivoSceneID::Photo, "Photo"),
    Room("dress-up", MivoSceneID::DressUp, "Dressup"),
};

// The studio again, behind a popup.
const Figure popup = Frames("popup", [] {
  if (!EnterScene(MivoSceneID::DanceStudio, "DanceStudio")) return false;
  Tamsel::MivoMainController::ShowPopup("Panel_RateUSPop");
  return true;
});

}  // namespace

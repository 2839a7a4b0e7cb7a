// The tools of the clinic, and how they, the patient and the scene talk to each other.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/injection/Signal.h"
#include "game/Game.h"

namespace Game {

// Perspective is the X-ray.
enum class GameClinicItemId {
  None,
  Injector,
  Thermometer,
  Stethoscope,
  Pill,
  Spray,
  Cotton,
  IceBag,
  Perspective
};
BOOST_DESCRIBE_ENUM(GameClinicItemId, None, Injector, Thermometer, Stethoscope, Pill, Spray, Cotton, IceBag,
                    Perspective)

// Shows or hides where the tool belongs.
struct ClinicTipsSignal : Signal<GameClinicItemId, bool> {};
// A hand shows the way for this tool, or for None goes. Comes before the tips.
struct ClinicHandSignal : Signal<GameClinicItemId> {};
// True while a tool is in the player's hand: the patient keeps still.
struct ClinicResetAnim : Signal<bool> {};
// The tool works on the patient.
struct ClinicPlayAnim : Signal<GameClinicItemId> {};
// Whether tools can be moved.
struct ClinicItemDragSignal : Signal<bool> {};
struct ClinicItemDragStartSignal : Signal<> {};
struct ClinicItemCompleteSignal : Signal<> {};
// The last tool has helped.
struct ClinicPlayWinAnimSignal : Signal<> {};

}  // namespace Game

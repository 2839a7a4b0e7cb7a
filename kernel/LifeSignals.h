// What happens to the program as a whole: its start, its scenes and popups, and what the phone tells it.
//
// All signals of the framework are light to include: they name the records that they carry, and who
// dispatches or hears one includes the record's own header.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"

namespace Orvane {

// One for each context: the start-up chain runs on the first one.
struct StartSignal : Signal<> {};
struct InitDoneSignal : Signal<> {};
// One for each context, when its object goes.
struct OnDestroySignal : Signal<> {};

// Whether it is paused.
struct OnApplicationPauseSignal : Signal<bool> {};
struct GamePausedSignal : Signal<> {};
struct GameResumedSignal : Signal<float> {};
struct GameQuitSignal : Signal<> {};
struct FocusLostSignal : Signal<> {};
struct FocusGainedSignal : Signal<> {};

// These three carry the scene's name.
struct StartSceneSignal : Signal<std::string> {};
struct SceneLoadedSignal : Signal<std::string> {};
struct FirstSceneLoadedSignal : Signal<std::string> {};

// The popup's name, once it is fully open or closed.
struct ModalOpenedSignal : Signal<std::string> {};
struct ModalClosedSignal : Signal<std::string> {};
struct RequestOpenSettingsSignal : Signal<> {};

// Whether there is a network.
struct NetworkConnectionChangedSignal : Signal<bool> {};
struct VibrationSignal : Signal<> {};
struct SoundManagerReadySignal : Signal<> {};

}  // namespace Orvane

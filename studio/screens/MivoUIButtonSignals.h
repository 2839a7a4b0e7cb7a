// What buttons tell and are told.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "studio/screens/MivoUIButtonID.h"
#include "studio/values/MivoAlternativeProperty.h"

namespace Tamsel {

class MivoUINormalButton;

// Which button it is: a number or a text.
using MivoUIButtonIDProperty = MivoAlternativeProperty<MivoUIButtonID, std::string>;

// This button was clicked. All buttons report here; scenes and popups tell them apart by their id or key.
struct MivoUIButtonClickSignal : Signal<Ref<MivoUINormalButton>> {};

// Clicks the buttons of that id or key, for code that has no finger.
struct MivoUIButtonTriggerClickSignal : Signal<MivoUIButtonIDProperty> {};

}  // namespace Tamsel

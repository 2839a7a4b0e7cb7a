// The characters: what they can wear, how they move, and the painting of their faces. A scene gets one from
// the MivoRoleControl and works with its units: Dress, Body, Animation, Shadow.
#pragma once

#include "studio/Studio.h"

namespace Tamsel {

void RegisterCharacterTypes();

}  // namespace Tamsel

// What moves, turns, fades, pulses or follows: by itself, or told to in one line.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioMotionTypes();

}  // namespace Tamsel

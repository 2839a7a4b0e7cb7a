// What only developers and testers see: their switches, the frame rate, which build this is and how it was
// made.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioDebugTypes();

}  // namespace Tamsel

// Every text that the player reads: its table, the player's language, and labels that follow both.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioTextTypes();

}  // namespace Tamsel

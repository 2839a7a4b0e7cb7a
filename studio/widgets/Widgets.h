// What screens are furnished with: buttons for one purpose, lists whose items can be dragged out, badges of
// locks, the alert, and what keeps panels in their place.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioWidgetTypes();

}  // namespace Tamsel

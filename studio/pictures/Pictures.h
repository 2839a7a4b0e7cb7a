// Pictures of what cameras see, pictures from files, and how surfaces look: mirrors, shaders, what is drawn
// before what.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioPictureTypes();

}  // namespace Tamsel

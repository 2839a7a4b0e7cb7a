// Assets, whether they come with the program or in bundles from elsewhere: ResourceManager.h finds them,
// MivoLoad.h makes objects of them.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioResourceTypes();

}  // namespace Tamsel

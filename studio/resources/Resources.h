// Assets, whether they come with the program or in bundles from elsewhere: ResourceManager.h finds them,
// MivoLoad.h makes objects of them. modules/GameAssetPreInitSample.h brings all of it up when the program
// starts, modules/AssetConfigSignals.h asks for the dress configuration, and screens/MivoWait.h does
// something later: once a load is done, or after a time.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioResourceTypes();

}  // namespace Tamsel

// What outlives scenes: modules, which bring signals and records and take them back; the way to all that is
// bound (MivoRoot.h); and what loads the bundles when the program starts.
#pragma once

namespace Tamsel {

// Makes the folder's components known to scenes and templates.
void RegisterStudioModuleTypes();

}  // namespace Tamsel
